#include "features/skills/MenuStackOpenExtraSkillAccess.h"

#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"

void MenuStackOpenExtraSkillAccess::MenuInsert() { MenuCreate<MenuOpenExtraSkillAccess>()->m_Stack = this; }

void OpenExtraSkillCom::OnSucceeded() {
    ApplyReply(m_DecodeData);
    CommandCom::OnSucceeded();
}

void MenuOpenExtraSkillAccess::ComInsert() {
    if (!m_Stack) return;
    m_Com = ComCreate<OpenExtraSkillCom>();
    m_Com->m_Keys = {.userCharacterId = m_Stack->m_CharaId,
                     .strengthId = m_Stack->m_ExtraSkillId,
                     .useFunds = static_cast<int32_t>(m_Stack->m_UseMoney),
                     .materialId = m_Stack->m_useCharaId,
                     .userItem = m_Stack->m_useItem};
}

void MenuOpenExtraSkillAccess::ContMain() {
    if (!m_Com || !m_Com->IsReady() || !m_Com->IsCloseErrorDialog()) return;
    const auto com = std::exchange(m_Com, nullptr);
    const Ptr<MenuStackOpenExtraSkillAccess> stack(m_Stack.Get());
    if (stack && stack->DecideFunc) stack->DecideFunc(com->SuccessFg(), com->ErrorCode());
    MenuMan::MenuStackPop(stack);
}
