// What tutorials do on the quest map.
#include <algorithm>

#include "features/quest/MenuQuest2.h"
#include "features/quest/QuestSelectPanelForm.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/GameUiObject.h"

using Tuto = GameTuto::eTutoDef;
using Step = TutoCommandStepList::eTutoCommandStepDef;
using Kind = QuestSelectRes::eTopLayoutKind;

void MenuQuest2::ContTutorial() {
    auto& tuto = *GameTuto::Instance();
    if (!tuto.ChkPlay() || !tuto.IsReady() || IsMoving()) return;
    const int32_t step = tuto.GetStepScriptNeedInput();
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG002)) {
        // From here to the first fight of one's own: one folder, then one quest can be touched.
        if (step == Step::STEP_GOTO_QUEST_1_2) tuto.SetStepScriptNext();
        if (step == Step::STEP_OPEN_QUEST_FOLDER_1_2)
            for (auto& form : m_Titles) form->SetActive(true), form->SetBtnEnable(true);
        return;
    }
    if (!tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG005)) return;
    // The board is explained as far as its panels are there: the script has a passage for each kind of board.
    const int32_t kind = m_Res->m_TopLayoutKind;
    const auto goOn = [&](int32_t skip) {
        tuto.SetStepScriptNext();
        if (skip > 0) tuto.SetStepScriptReq(tuto.GetStepScript() + skip);
    };
    switch (step) {
        case Step::STEP_T005_GOTO_QUEST:
            m_Form->SetActive(true);
            for (auto& form : m_Panels) form->SetActive(true);
            return goOn(0);
        case Step::STEP_T005_TOP_PANEL_01:
            return goOn(kind == Kind::NO_VASK_AND_EVENT ? 10
                        : kind == Kind::NO_VASK         ? 5
                        : kind == Kind::NO_EVENT        ? 15
                                                        : 0);
        case Step::STEP_T005_TOP_PANEL_02:
            return goOn(kind == Kind::NO_VASK ? 0 : 15);
        case Step::STEP_T005_TOP_PANEL_03:
            return goOn(kind == Kind::NO_VASK_AND_EVENT ? 0 : 10);
        case Step::STEP_T005_TOP_PANEL_04:
            return goOn(kind == Kind::NO_EVENT ? 0 : 5);
        case Step::STEP_T005_TOP_PANEL_END: {
            auto& panel = *m_Res->m_TopPanelObj[QuestSelectForm::eTopPanelArrangement::SUB];
            panel.SetLayerColor("sub_m_quest_panel_s_btn_m_quest_top_menu_00", {1, 1, 1, 1});
            panel.SetButtonForceOff(eUiBtnType::Btn00, true);
            panel.SetButtonEnableTouch(eUiBtnType::Btn00, true);
            return goOn(0);
        }
        default:
            return;
    }
}

// The guide's own quests open by themselves.
void MenuQuest2::ChooseGuidance() {
    if (m_Tab != eTabKind::SUB || !GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG005)) return;
    GameTuto::Instance()->SetStepScriptNext();
    auto& parts = Difficulty()->userQuestPartList;
    const auto guidance = std::ranges::find(parts, int32_t(eTabId::GUIDANCE), &sUserQuestPartList::mPartId);
    if (guidance == parts.end()) return;
    m_Part = m_SubTabIndex[static_cast<size_t>(m_Tab)] = static_cast<int32_t>(guidance - parts.begin());
    if (auto& folders = (*guidance)->userQuestFolderList; !folders.empty()) m_OpenFolder = folders[0]->mFolderId;
}
Task MenuQuest2::GuideToQuests() {
    co_await RollPanels("s_00", "e_00");
    GameTuto::Instance()->SetStepScriptNext();
}
