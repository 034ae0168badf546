#pragma once
#include "framework/screen/MenuMan.h"
#include "framework/screen/MenuStackBase.h"
#include "net/ApplyReply.h"
#include "net/CommandCom.h"
#include "ui/home/MenuHomeBase.h"

// Sends one of the board's commands over the screen that asks, and takes the reply into the player's state. A refusal
// that the command claims is told to the player here; then the asker hears of it. Any other failure leads to the error
// page, and nobody is called.
//
//   MenuMan::MenuStackPush(New<SoulBoardAccess<NetCharacterOpenSoulBoard>>(keys, Late(this, &Menu::Opened)));
template <class C>
class SoulBoardAccess : public MenuStackBase {
public:
    using Decide = std::function<void(const typename C::DecodeData& reply, bool inSuccess, int32_t inErrorCode)>;
    SoulBoardAccess(typename C::Keys keys, Decide decide) : m_Keys(std::move(keys)), m_Decide(std::move(decide)) {}
    void MenuInsert() override { MenuCreate<Menu>()->m_Stack = this; }

    bool m_TellsRefusal = true;  // false: the asker does it

private:
    class Com : public CommandCom<C> {
    public:
        void OnSucceeded() override {
            ApplyReply(this->m_DecodeData);
            CommandCom<C>::OnSucceeded();
        }
    };
    class Menu : public MenuHomeBase {
    public:
        void ComInsert() override {
            if (!m_Stack) return;
            m_Com = ComCreate<Com>();
            m_Com->m_Keys = m_Stack->m_Keys;
            m_Com->m_TellsRefusal = m_Stack->m_TellsRefusal;
        }
        void ContMain() override {
            if (!m_Com || !m_Com->IsReady() || !m_Com->IsCloseErrorDialog()) return;
            const auto com = std::exchange(m_Com, nullptr);
            const Ptr<SoulBoardAccess> stack(m_Stack.Get());
            MenuMan::MenuStackPop(stack);
            if (stack && stack->m_Decide) stack->m_Decide(com->m_DecodeData, com->SuccessFg(), com->ErrorCode());
        }
        Ref<SoulBoardAccess> m_Stack;

    private:
        Ptr<Com> m_Com;
    };
    typename C::Keys m_Keys;
    Decide m_Decide;
};
