#pragma once
#include "game/BackKey.h"
#include "ui/MenuUseItemGaugeWindowStack.h"
#include "ui/UseCountWindow.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class UseItemGaugeWindowRes : public HomeResBase {
public:
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    Ptr<GameUiObject> m_UseLayout;
    Ptr<CardItemLayout> m_UseItemLayout;
};

class UseItemGaugeWindowForm : public HomeForm<UseItemGaugeWindowRes>, public UseItemGaugeTypes {
public:
    ENUM(eStep, DIALOG_INIT, DIALOG_OPEN, DIALOG_WAIT, COM, COM_END, END);
    using Access = std::function<void(int32_t, int32_t, int32_t, std::function<void()> completed)>;

    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    void UpdateAct() { m_Step = eStep::COM_END; }
    void SetFailed() { m_FailedFlag = true; }
    void Open();
    void Close();
    GameUiObject& Window() { return *m_Res->m_UseLayout; }

    Access NetBossLevelUpAccess;  // rarity, item, count
    Access NetScratchDrawAccess;  // event, kind, count
    const Ptr<UseCountWindow> m_Count = New<UseCountWindow>();
    sArgument Argument;
    std::function<void(bool)> closeAction;
    bool ItemUsed = false;

private:
    using UseLayoutTextId = UseCountWindow::UseLayoutTextId;
    const char* ParamName() const { return Argument.UseType == eUseType::RAID ? "ボスのレベル" : "引ける回数"; }
    int32_t CalcMaxUseNum() const;
    void ShowTexts();
    void Confirm();
    void Cancel();

    BackKey m_BackKey;
    int32_t m_HaveNum = 0, m_NowValue = 0, m_MaxValue = 0, m_UseNeedNum = 1, m_Offset = 0;
    eStep m_Step = eStep::DIALOG_INIT;
    bool m_ExitFlag = false, m_ConfirmFlag = false, m_FailedFlag = false;
};

class MenuUseItemGaugeWindow : public MenuHomeBase, public UseItemGaugeTypes {
public:
    void ResInsert() override;
    void FormInsert() override;

    Ref<MenuUseItemGaugeWindowStack> m_Stack;  // which has the opener's argument

private:
    template <class C>
    Ptr<C> Send(const std::function<void()>& completed);
    Ptr<UseItemGaugeWindowRes> m_Res;
    Ptr<UseItemGaugeWindowForm> m_Form;
};
