#include "features/deck/MenuDeckEditStack.h"

#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/skills/MenuUiKizunaLevelUp.h"
#include "features/status/StatusWindows.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"

using Argument = MenuDeckEdit2::sDeckEditTypeTransitionArgument;

void MenuDeckEditStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuUiKizunaLevelUp>();
    MenuCreate<MenuUiStatusUnit>();
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiStatusItem>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    auto menu = MenuCreate<MenuDeckEdit2>();
    if (auto argument = SceneHome::NowSceneArgment()) {
        auto* quest = As<MenuQuest2Types::QuestArgumentInfo>(argument);
        auto* chosen = As<Argument>(quest ? quest->m_DeckEditArgument : argument);
        m_EditType = chosen ? chosen->editType : DeckEditTypes::DeckEditType::STORY;
    }
    menu->SetEditType(m_EditType);
    menu->SetBoostDispFlg(m_BoostDispFlg);
    if (ReturnMenuFunc) ReturnMenuFunc(menu);
}
