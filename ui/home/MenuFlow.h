#pragma once
#include "engine/base/Late.h"
#include "framework/screen/MenuMan.h"
#include "framework/screen/MenuStackBase.h"
#include "net/CommandCom.h"

// How a screen goes from one thing to the next: it rests until something has ended, and
// then goes on.
template <class Base>
class MenuFlow : public Base {
public:
    using Base::Base;
    void ContMain() override {
        Base::ContMain();
        if (!m_Ended || !m_Ended()) return;
        m_Ended = nullptr;
        if (auto then = std::exchange(m_Then, nullptr)) then();
    }

protected:
    bool IsIdle() const { return !m_Ended; }
    void Until(std::function<bool()> ended, std::function<void()> then = {}) {
        m_Ended = std::move(ended), m_Then = std::move(then);
    }
    // A window, until the screen's own stack is the uppermost again.
    void Open(Ptr<MenuStackBase> window, std::function<void()> then = {}) {
        auto* own = MenuMan::m_MenuCurrent.Get();
        MenuMan::MenuStackPush(std::move(window));
        Until([own] { return MenuMan::m_MenuCurrent.Get() == own; }, std::move(then));
    }
    template <class Com, class F>
    Ptr<Com> Request(decltype(Com::m_Keys) keys, F done) {
        auto com = this->template ComCreate<Com>();
        com->m_Keys = std::move(keys);
        com->onSucceeded = Late(this, std::move(done));
        return com;
    }

private:
    std::function<bool()> m_Ended;
    std::function<void()> m_Then;
};
