#pragma once
#include "battle/menu/BtlResultSteps.h"
#include "battle/menu/BtlScreen.h"

class BtlComContinueAccess;
class CardItemLayout;

// After a lost battle: the logo and, where the battle allows it, the choice to go on for an item or stones.
class BtlResultLogoLose : public BtlScreenSteps, public BtlResultLogoLoseTypes {
public:
    static constexpr float WIN_LOGO_DISP_SEC = 3;
    bool m_FinishAnimFg = false, m_ContinueReq = false, m_RetireReq = false;

    void SetContinueReq() { m_ContinueReq = true; }
    void SetRetireReq() { m_RetireReq = true; }
    void SetFinishAnim() { m_FinishAnimFg = true; }
    void ContMain() override;

private:
    void ContContinue();
    // The request for the continuation; a battle that the server does not know needs none.
    bool m_AccessReq = false;
    bool m_AccessEndFg = false;
    friend class BtlMenuLogoLoseMain;
};

class BtlResUiLogoLoseMain : public BtlScreenRes {
public:
    BtlResUiLogoLoseMain();
    ~BtlResUiLogoLoseMain() override;
    void Destroy() override;
    Ptr<GameUiObject> m_UiObject;
    Ptr<CardItemLayout> m_CardItemObject;  // what a continuation costs
    bool m_NoButtonFg = true, m_TimeUpFg = false;
    const char* m_InOutLayer = "";

protected:
    void ContInitLayout() override;
    bool ChkCards() override;
};

class BtlFormUiLogoLoseMain : public BtlScreenForm, public BtlResultLogoLoseTypes {
public:
    ENUM(eStepForm, NONE = -1, INIT_START, CONT_WAIT, FINISH, DISP_DIALOG, DISP_SHOP);
    static constexpr float LOGO_AUTO_ERASE_SEC = 2;
    static constexpr int32_t CONTINUE_ITEM_NEED_NUM = 1;
    BtlFormUiLogoLoseMain(Ptr<BtlResultLogoLose> steps, Ptr<BtlResUiLogoLoseMain> res);

    Ptr<BtlResultLogoLose> m_ResultLogoLose;
    Ptr<BtlResUiLogoLoseMain> m_ResUiLogoLoseMain;
    bool m_ShortageDiaFlg = false;       // the player can't pay
    bool m_DialogButtonInputFg = false;  // a choice is being dealt with; others are ignored

private:
    void ContInitStart() override;
    void ContForm() override;
    void InitButtons();
    void SetMagStoneData();
    void ContWait();
    void AskRetire();
    void OnButton(int32_t type);
    void SetChoice(bool open);
};

class BtlMenuLogoLoseMain : public BtlScreenMenu<BtlResultLogoLose, BtlResUiLogoLoseMain, BtlFormUiLogoLoseMain> {
public:
    ~BtlMenuLogoLoseMain() override;
    void SetContinueReq();
    bool ChkContinueAccessFinish() const;
    Ptr<BtlComContinueAccess> m_ComContinueAccess;
    bool m_FirstFg = true;

protected:
    void ContUpdate() override;

private:
    bool ContTowerLost();
};
