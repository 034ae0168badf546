#pragma once
#include "framework/screen/MenuStackBase.h"
#include "net/CommandCom.h"
#include "net/commands/Character.h"
#include "ui/home/MenuHomeBase.h"

// Opens or raises an extra skill on the server, over the screen that asks. Failures that the player can cause are told
// to him here; then the opener hears of them.
class MenuStackOpenExtraSkillAccess : public MenuStackBase {
public:
    using Decide = std::function<void(bool inSuccess, int32_t inErrorCode)>;
    void MenuInsert() override;

    int64_t m_CharaId = -1, m_ExtraSkillId = -1;
    int64_t m_useCharaId = -1;  // the card that is used up; 0: an item
    int16_t m_useItem = 1;
    int64_t m_UseMoney = 0;
    Decide DecideFunc;
};

class OpenExtraSkillCom : public CommandCom<NetCharacterOpenExtraSkill> {
public:
    void OnSucceeded() override;
};

class MenuOpenExtraSkillAccess : public MenuHomeBase {
public:
    void ComInsert() override;
    void ContMain() override;

    Ref<MenuStackOpenExtraSkillAccess> m_Stack;

private:
    Ptr<OpenExtraSkillCom> m_Com;
};
