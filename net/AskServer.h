#pragma once
#include "engine/base/Late.h"
#include "net/Command.h"
#include "net/GameNetGeneral.h"

// Sends a command from a screen, which rests until the reply is there. Only the asker hears it, and nobody when he is
// gone; a failure leads to the error page.
//
//   AskServer<NetEnqueteAnswer>({.enqueteId = id}, this, &Screen::Voted);
//   void Screen::Voted(const NetEnqueteAnswer::DecodeData& reply);   or without it
template <class C, class T, class F>
void AskServer(typename C::Keys keys, T* asker, F answered) {
    auto stack = std::make_shared<Ref<MenuStackBase>>();
    auto send = [keys = std::move(keys)]() -> Ptr<GameNetPostBase> { return Send<C>(keys); };
    auto done = [stack, hear = Late(asker, std::move(answered))](GameNetPostBase& command) {
        MenuMan::MenuStackPop(*stack);
        hear(static_cast<C&>(command).data);
        return GameNetStepBase::eAccessStat::COMPLETE;
    };
    Ptr<MenuStackBase> made =
        New<GameNetGeneralStackBase>(GameNetCallbacks{send, done, [](GameNetPostBase&) { return -1; }});
    *stack = made;
    MenuMan::MenuStackPush(made);
}
