#pragma once
#include "framework/screen/MenuMan.h"

// A job over a screen, which rests until it is ready; then the stack goes, and `done` hears of it.
//     MenuMan::MenuStackPush(New<ComStack>(com, Late(this, &Screen::Answered)));
class ComStack : public MenuStackBase {
public:
    ComStack(Ptr<ComBase> com, std::function<void()> done) : m_Com(std::move(com)), m_Done(std::move(done)) {}
    void ComInsert() override { ComAdd(m_Com); }
    void MenuStackInit() override {
        Ptr<ComStack> held = this;
        MenuMan::MenuStackPop(this);
        m_Done();
    }

private:
    const Ptr<ComBase> m_Com;
    const std::function<void()> m_Done;
};
