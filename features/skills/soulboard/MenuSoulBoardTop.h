#pragma once
#include "features/skills/MenuSoulBoardTopTypes.h"
#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "features/skills/soulboard/MenuSBUnitWindow.h"
#include "features/skills/soulboard/SoulBoardPanels.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "net/CommandCom.h"
#include "net/commands/Character.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"

class ExtraWindowForm;
class ExtraWindowRes;
class SoulBoardTopForm;
class SoulBoardTopRes;

// The soul board's screen: fetches the board of the card that the opener names.
class MenuStackSoulBoardTop : public MenuStackBase, public MenuStackSoulBoardTopTypes {
public:
    void ComInsert() override;
    void MenuInsert() override;

private:
    Ptr<CommandCom<NetCharacterGetSoulBoard>> m_SoulBdCom;
};

// Serves the board's form: asks the player, sends what he wants, and shows what came of it.
class MenuSoulBoardTop : public MenuHomeBase, public MenuSoulBoardTopTypes {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    bool Stands() override { return m_Stands; }
    SoulBoardTopForm* Form() const { return m_SoulBdForm; }

    int64_t m_CurUnitDbId = -1;  // -1: there is no such card, and the way leads back
    NetCharacterGetSoulBoard::DecodeData m_Board;

private:
    using Board = NetCharacterGetSoulBoard::DecodeData;
    using Opened = NetCharacterOpenSoulBoard::DecodeData;
    using Raised = NetCharacterCharacterLevelUp::DecodeData;
    void SetHeaderActions();
    void ListenToEquipment();
    void ContTutorial();
    void TutorialRaised();
    void ChangeUnit();
    void LevelUp();
    void LevelUpDone(const Raised& reply, bool success, int32_t code);
    void Show(eSoulBoardAnimeNo anime, MenuSBUnitWindow::Step step);  // then the window about it
    void ShowStep(MenuSBUnitWindow::Step step);
    MenuSBUnitWindow::eUnlockSkillType LearnedByAwaking() const;
    void OpenPanel(bool byCard);
    void AskForBreak();
    void Answered(eUiBtnType answer);
    void Access();
    void PanelDone(const Opened& reply, bool success, int32_t code);
    void GetSoulBoard();
    void BoardDone(const Board& reply, bool success, int32_t code);
    void SelectCard();

    Ptr<SoulBoardTopRes> m_SoulBdRes;
    Ptr<SoulBoardTopForm> m_SoulBdForm;
    Ptr<ExtraWindowRes> m_ExtraWinRes;
    Ptr<ExtraWindowForm> m_ExtraWinForm;
    int32_t m_OpeningPanelNo = -1;   // which the player touched, whatever he looks at meanwhile
    int64_t m_SelectLBUnitDbId = 0;  // the card that a break uses up; 0: it takes items
    HeaderBack m_HeaderBack;
    HeaderAndBarOff m_BarsOff;
    bool m_Started = false, m_Stands = false;
    UnitStatusWatch m_Status;
    bool m_IsTutorial = false, m_IsAsking = false, m_WaitsForReport = false;
};
