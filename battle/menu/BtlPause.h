#pragma once
#include <array>

#include "battle/menu/BtlScreen.h"

class BtlCalcUnitData;
class BtlComAccess;
class CardILayout;

// The pause menu: the quest, its goals, the leaders' abilities and the units' skills; the player goes on or gives up.
class BtlPauseMain : public BtlScreenSteps {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT_MENU, CONT_WAIT_ERASE, FINISH_ALL, CONT_WAIT_ACCESS_EV1,
         CONT_WAIT_ACCESS_PVP, CONT_WAIT_ACCESS_SCOUT_ARENA, NUM);
    // Of the report that some battles send before they are given up.
    ENUM(eStepAccessEv1, NONE = -1, REQUEST, CONT_WAIT_ACCESS, FINISH, NUM);
    bool m_FinishAnimFg = false, m_ContinueReq = false, m_RetireReq = false;
    eStepAccessEv1 m_StepAccess = eStepAccessEv1::NONE;

    void SetContinueReq() { m_ContinueReq = true; }
    void SetRetireReq() { m_RetireReq = true; }
    void SetFinishAnim() { m_FinishAnimFg = true; }
    void ContMain() override;

private:
    void ContStep();
};

class BtlResUiPauseMain : public BtlScreenRes {
public:
    BtlResUiPauseMain();
    ~BtlResUiPauseMain() override;
    void Destroy() override;
    Ptr<GameUiObject> m_UiObject, m_UiSubObject;  // the window, the box of the leaders' abilities
    std::array<Ptr<GameUiObject>, 5> m_UiSkillObject;
    std::array<Ptr<CardILayout>, 5> m_CardIObject;  // none in an empty slot

protected:
    void ContInitLayout() override;
    bool ChkCards() override;
};

class BtlFormUiPauseMain : public BtlScreenForm {
public:
    ENUM(ePageType, MISSION, HEAT_ACTION, SKILL_ATTACK, NUM);
    BtlFormUiPauseMain(Ptr<BtlPauseMain> steps, Ptr<BtlResUiPauseMain> res);

    Ptr<BtlPauseMain> m_PauseMain;
    Ptr<BtlResUiPauseMain> m_ResUiPauseMain;
    int32_t m_DispPageNo = ePageType::MISSION, m_DispPageNoReq = ePageType::MISSION;
    bool m_RetireDialogFg = false;

private:
    void ContInitStart() override;
    void ContForm() override;
    void InitUnits();
    void InitTexts();
    void InitMissions();
    void InitLeaderAbilities();
    void SetPageDispStart();
    void OnButton(int32_t type);
    void OnExit();
};

class BtlMenuPauseMain : public BtlScreenMenu<BtlPauseMain, BtlResUiPauseMain, BtlFormUiPauseMain> {
public:
    ~BtlMenuPauseMain() override;
    Ptr<ComBase> m_EndAccess;

protected:
    void ContUpdate() override;

private:
    void ContAccess();
};
