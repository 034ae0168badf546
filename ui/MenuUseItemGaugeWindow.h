#pragma once
#include "features/home/HomeFormBase.h"
#include "features/home/HomeResBase.h"
#include "framework/screen/MenuHomeBase.h"
#include "ui/MenuUseItemGaugeWindowStack.h"

class CardItemLayout;
struct PointerData;

class UseItemGaugeWindowRes : public HomeResBase {
public:
    static constexpr const char* USE_WINDOW = "Layout/c_win/root_c_win_use_layout_root";
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    Ptr<GameUiObject> m_UseLayout;
    Ptr<CardItemLayout> m_UseItemLayout;
};

class UseItemGaugeWindowForm : public HomeFormBase, public UseItemGaugeTypes {
public:
    ENUM(eStep, DIALOG_INIT, DIALOG_OPEN, DIALOG_WAIT, COM, COM_END, END);
    static constexpr int32_t SLIDE_LIMIT_LEFT = 466, SLIDE_LIMIT_RIGHT = 874;  // units of the layouts
    using Access = std::function<void(int32_t, int32_t, int32_t, std::function<void()> completed)>;

    void SetRootLayout(ResBase* res) override { m_ResBase = As<UseItemGaugeWindowRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    void CallbackUseBtnAnimEnd(eUiBtnType type);
    void CallBackBtnUpdate_PlusMinus(UiButtonTypes::eState state, int32_t id);  // -1 minus, +1 plus
    void SlideGauge(float x);                                                   // units of the layouts, from the left
    void UpdateAct() { m_Step = eStep::COM_END; }
    void SetFailed() { m_FailedFlag = true; }
    void Open();
    void Close();
    int32_t UseNum() const { return m_UseNum; }
    int32_t MaxUseNum() const { return m_MaxUseNum; }

    Access NetBossLevelUpAccess;  // rarity, item, count
    Access NetScratchDrawAccess;  // event, kind, count
    Ptr<UseItemGaugeWindowRes> m_ResBase;
    sArgument Argument;
    std::function<void(bool)> closeAction;
    bool ItemUsed = false;

private:
    ENUM(UseLayoutTextId, TITLE, ITEM_NAME, TEXT_ID_2, TEXT_ID_3, TEXT_ID_5 = 5, TEXT_ID_6, TEXT_ID_8 = 8,
         TEXT_ID_10 = 10, TEXT_ID_11);
    static constexpr int32_t BACK_TASK_ID = 1003;
    GameUiObject& Window() { return *m_ResBase->m_UseLayout; }
    const char* ParamName() const { return Argument.UseType == eUseType::RAID ? "ボスのレベル" : "引ける回数"; }
    void CalcMaxUseNum();
    void SetUseNum(int32_t num);
    void ShowTexts();
    void ShowButtons();
    void Enable(eUiBtnType type, bool enable);
    void Leave(bool confirmed, eStep step);
    void PopBackTask();

    float m_TapTime = 0;
    int32_t m_UseNum = 1, m_HaveNum = 0, m_NowValue = 0, m_MaxValue = 0, m_UseNeedNum = 1, m_MaxUseNum = 0,
            m_Offset = 0;
    UiButtonTypes::eState m_TapState[2]{};
    eStep m_Step = eStep::DIALOG_INIT;
    bool m_ExitFlag = false, m_ConfirmFlag = false, m_FailedFlag = false, m_AndroidBackTaskFlag_Use = false;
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
