#include "features/home/MenuHomeTabs.h"

#include "features/home/HomeResource.h"
#include "features/home/MenuHomeStack.h"
#include "framework/shell/GameManager.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonTypes.h"

using Wait = TutoCommandStepList::eTutoCommandStepDef;

void MenuHomeTabs::InitLayout() {
    auto* header = HomeResource::Instance();
    if (!header) return;
    if (SceneHome::GetNowScene() == SceneHome::SceneTab::SCENE_DISPATCH)  // which has no screen of its own yet
        return header->SetSubLayoutMode(HomeResource::eModeType::TRAVEL_CORP);
    header->SetSubLayoutMode(HomeResource::eModeType::MAP, MenuHomeStack::TownMode);
    if (!MenuHomeStack::TownMode) header->ChangeLayout(false);
}

void MenuHomeTabs::FormInsert() {
    MenuOneLayout::FormInsert();
    GameManager::AddAndroidBackTask(
        [self = Ref<MenuHomeTabs>(this)] {
            if (self) self->AskForTitle();
            return false;
        },
        true, BACK_TASK_ID);
}

void MenuHomeTabs::ContRelease() {
    GameManager::PopAndroidBackTask(BACK_TASK_ID);
    MenuOneLayout::ContRelease();
}

void MenuHomeTabs::ContMain() {
    MenuOneLayout::ContMain();
    GuideNewPlayer();
    if (!m_ChkBack_to_Title) return;
    auto answer = GameUiDialogMain::Instance()->GetDialogBtnTypeWithClose();
    if (answer == eUiBtnType::None) return;
    m_ChkBack_to_Title = false;
    if (answer == eUiBtnType::Yes) SceneHome::Transition(SceneHome::SceneTab::TITLE_SCENE);
}

void MenuHomeTabs::AskForTitle() {
    if (SceneHome::GetNowScene() != SceneHome::SceneTab::SCENE_HOME) return HomeResource::Instance()->ActPrevBotton();
    auto* dialog = GameUiDialogMain::Instance();
    if (GameTuto::Instance()->ChkPlay() || dialog->GetDialogOpen()) return;
    m_ChkBack_to_Title = true;
    dialog->SetDispDialogYesNo(GameUiDialogMain::eDialogSize::SIZE_S, "タイトルに戻りますか？");
}

// Starts the next tutorial that is open, and ends the one that waits for its end.
void MenuHomeTabs::GuideNewPlayer() {
    auto& tuto = *GameTuto::Instance();
    if (SceneHome::IsTransition() || GameSceneBase::ChkErrorRequest()) return;
    if (tuto.GetPlayId() == GameTuto::eTutoDef::NONE) {
        for (auto id : {GameTuto::eTutoDef::STEP_TUTO_FLAG001, GameTuto::eTutoDef::STEP_TUTO_FLAG003})
            if (tuto.SetStartReq(id)) return;
        return;
    }
    int32_t wait = tuto.GetStepScriptNeedInput();
    if (wait != Wait::STEP_GOTO_HOME_1_1 && wait != Wait::STEP_GOTO_HOME_1_3) return;
    if (tuto.ChkClear(tuto.GetPlayId()))
        tuto.SetStepScriptNext();
    else if (tuto.TutoClearAccessReq() == -1)
        tuto.SetClearAccessReq();
}

void MenuHomeTabs::OnButton(int32_t type) {
    constexpr int32_t AFTER_FIRST_BATTLE = 93;
    // Its quest cannot be chosen here yet: the tutorial goes on after the fight.
    if (GameTuto::Instance()->GetStepScriptNeedInput() == Wait::STEP_GOTO_BATTLE_1_1)
        return GameTuto::Instance()->SetStepScriptReq(AFTER_FIRST_BATTLE);
    using Tab = SceneHome::SceneTab;
    constexpr Tab TABS[] = {Tab::SCENE_QUEST,   Tab::SCENE_GUILD,   Tab::SCENE_GACHA,
                            Tab::SCENE_SHOP,    Tab::SCENE_FRIEND,  Tab::SCENE_DECK_EDIT,
                            Tab::SCENE_PRESENT, Tab::SCENE_MISSION, Tab::SCENE_CONFIG};
    int32_t place = type - eUiBtnType::Btn00;
    if (place >= 0 && place < static_cast<int32_t>(std::size(TABS))) SceneHome::Transition(TABS[place]);
}
