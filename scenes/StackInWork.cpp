#include "scenes/StackInWork.h"

#include <map>

#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeFade.h"
#include "ui/home/HomeResource.h"

void MenuOneLayout::ResInsert() {
    m_UiObject = GameUiObject::Create(m_Path, GameUiObject::eCanvasType::UI, true);
    m_UiObject->SetActive(false);
    MenuHomeBase::ResInsert();
}

void MenuOneLayout::ContMain() {
    if (!m_Started || !m_UiObject) return;
    m_UiObject->SetActive(true);
    if (!m_UiObject->ChkInitLayout()) return;
    if (!std::exchange(m_Shown, true)) {
        InitLayout();
        m_MenuButton->AddButton(m_UiObject, {},
                                [this](UiButtonAnimeBase* button, auto&) { OnButton(button->UiBtnType()); }, {});
        GameManager::FadeIn();
    }
    // The next switch may have begun already; then its cover stays.
    if (m_Uncovered || SceneHome::GetNextScene() != SceneHome::SceneTab::NONE) return;
    HomeFade::FadeOut();
    m_Uncovered = GameUiLoadingMain::Instance()->SetLoadingFinish();
}

void MenuOneLayout::ContRelease() {
    if (m_UiObject) std::exchange(m_UiObject, nullptr)->SetRelease();
}

// --- The screen without a feature

bool MenuInWork::IsAbove() { return !MenuMan::m_MenuStackTbl.empty(); }

void MenuInWork::FormInsert() {
    MenuOneLayout::FormInsert();
    if (!IsAbove()) return;
    m_UiObject->SetCanvasType(GameUiObject::eCanvasType::OVER);  // the screen below stays as it is
    m_BackKey.Set(Late(this, &MenuInWork::Back));
}

void MenuInWork::ContRelease() {
    m_BackKey.Clear();
    MenuOneLayout::ContRelease();
}

// What the header calls the tab.
static HomeResource::eModeType HeaderMode() {
    using Tab = SceneHome::SceneTab;
    using Mode = HomeResource::eModeType;
    static const std::map<int32_t, Mode> MODES{{Tab::SCENE_QUEST, Mode::QUEST_TOP},
                                               {Tab::SCENE_GUILD, Mode::GUILD},
                                               {Tab::SCENE_GACHA, Mode::GACHA},
                                               {Tab::SCENE_SHOP, Mode::SHOP},
                                               {Tab::SCENE_FRIEND, Mode::FRIEND},
                                               {Tab::SCENE_DECK_EDIT, Mode::ORG},
                                               {Tab::SCENE_ALL_LIST, Mode::LIST},
                                               {Tab::SCENE_PRESENT, Mode::PRESENT},
                                               {Tab::SCENE_MISSION, Mode::MISSION},
                                               {Tab::SCENE_CONFIG, Mode::OPTION},
                                               {Tab::SCENE_GUILD_SALON, Mode::SALON},
                                               {Tab::SCENE_GVG_TOP, Mode::GVG_TOP},
                                               {Tab::SCENE_GVG_ORG, Mode::GVG_ORG},
                                               {Tab::SCENE_RAID, Mode::RAID},
                                               {Tab::SCENE_RAID_ORG, Mode::RAID_ORG},
                                               {Tab::SCENE_NOTE, Mode::NOTE},
                                               {Tab::SCENE_POP_VOTE, Mode::SELECTION},
                                               {Tab::SCENE_DISPATCH, Mode::TRAVEL_CORP},
                                               {Tab::SCENE_CHARACTER_TOP, Mode::UNIT_TOP},
                                               {Tab::SCENE_SCRATCH_GAME, Mode::SCRATCH},
                                               {Tab::SCENE_PANEL_MISSION, Mode::BEGINNER_MISSION},
                                               {Tab::SCENE_EQUIP_LIST, Mode::EQUIP_SELECT},
                                               {Tab::SCENE_BOSS_SELECT, Mode::BOSS_CHANGE},
                                               {Tab::SCENE_EQUIP_CHANGE, Mode::EQUIP},
                                               {Tab::SCENE_EQUIP_STRENGHTEN, Mode::EQUIP_STRENG},
                                               {Tab::SCENE_BATTING_CAGE, Mode::BATTING},
                                               {Tab::SCENE_LEGION_TOP, Mode::LEGION},
                                               {Tab::SCENE_LEGION_RANKING, Mode::LEGION_RANKING},
                                               {Tab::SCENE_LEGION_TASK, Mode::LEGION_TASK},
                                               {Tab::SCENE_LEGION_COLLECTION, Mode::LEGION_COLLECTION},
                                               {Tab::SCENE_CLEAR_ORG, Mode::CLEAR_ORG},
                                               {Tab::SCENE_LEGION_SELECT, Mode::LEGION_SELECT},
                                               {Tab::SCENE_PVP_TOP, Mode::PVP_TOP},
                                               {Tab::SCENE_PVP_RANKING, Mode::PVP_RANKING},
                                               {Tab::SCENE_SHRINE, Mode::SHRINE},
                                               {Tab::SCENE_SUPPORT_SELECTION, Mode::SUPPORT_SELECTION},
                                               {Tab::SCENE_TOWER_TOP, Mode::TOWER},
                                               {Tab::SCENE_CROPRO_TOP, Mode::CROPRO}};
    auto found = MODES.find(SceneHome::GetNowScene());
    return found == MODES.end() ? Mode::EVENT : found->second;
}

void MenuInWork::InitLayout() {
    m_UiObject->SetText(0, m_Title);
    if (auto* header = HomeResource::Instance(); header && !IsAbove()) header->SetSubLayoutMode(HeaderMode());
}
void MenuInWork::OnButton(int32_t) { Back(); }
void MenuInWork::Back() {
    auto left = m_Left;
    if (IsAbove())
        MenuMan::MenuStackPop();
    else
        SceneHome::PrevTransition();
    if (left) left();
}

void StackInWork::MenuInsert() {
    CreateHeaderAndBar(*this);
    auto menu = MenuCreate<MenuInWork>();
    menu->m_Title = m_Title;
    menu->m_Left = m_Left;
}
