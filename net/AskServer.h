#pragma once
#include <algorithm>

#include "engine/base/Late.h"
#include "net/Command.h"
#include "net/GameNetGeneral.h"

// Sends a command from a screen, which rests until the reply is there. Only the asker hears it, and nobody when he is
// gone; a failure leads to the error page.
//
//   AskServer<NetEnqueteAnswer>({.enqueteId = id}, this, &Screen::Voted);
//   void Screen::Voted(const NetEnqueteAnswer::DecodeData& reply);   or without it
//
// What the command's line claims (CLAIMS) leads nowhere else: `refused` hears its code.
template <class C, class T, class F, class R = void (*)(int32_t)>
void AskServer(typename C::Keys keys, T* asker, F answered, R refused = nullptr) {
    static_assert(std::is_same_v<R, void (*)(int32_t)> == std::empty(C::CLAIMED), "`refused` hears what is claimed");
    auto stack = std::make_shared<Ref<MenuStackBase>>();
    auto send = [keys = std::move(keys)]() -> Ptr<GameNetPostBase> { return Send<C>(keys); };
    auto done = [stack, hear = Late(asker, std::move(answered))](GameNetPostBase& command) {
        MenuMan::MenuStackPop(*stack);
        hear(static_cast<C&>(command).data);
        return GameNetStepBase::eAccessStat::COMPLETE;
    };
    auto failed = [stack, hear = Late(asker, std::move(refused))](GameNetPostBase& command) {
        if (!std::ranges::count(C::CLAIMED, command.ResultCode())) return GameNetCallbacks::eFailure::ERROR_PAGE;
        MenuMan::MenuStackPop(*stack);
        hear(command.ResultCode());
        return GameNetCallbacks::eFailure::CLAIMED;
    };
    Ptr<MenuStackBase> made = New<GameNetGeneralStackBase>(GameNetCallbacks{send, done, failed});
    *stack = made;
    MenuMan::MenuStackPush(made);
}
