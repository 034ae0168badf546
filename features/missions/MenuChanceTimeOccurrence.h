#pragma once
#include "features/gacha/MenuGacha2Types.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HomeResBase.h"

class ChanceTimeOccurrenceForm;
class ChanceTimeOccurrenceRes;
class MenuChanceTimeOccurrence;

// Tells that a chance time of the lantern draw has begun. Push it over any screen; OK leads back there, the other
// button to the draw.
class MenuChanceTimeOccurrenceStack : public MenuStackBase {
public:
    using Action = std::function<void()>;
    MenuChanceTimeOccurrenceStack(std::function<void(Ptr<MenuChanceTimeOccurrence>)> getMenuFunc, Action closeFunc)
        : GetMenuFunc(std::move(getMenuFunc)), CloseFunc(std::move(closeFunc)) {}
    void MenuInsert() override;
    std::function<void(Ptr<MenuChanceTimeOccurrence>)> GetMenuFunc;
    Action CloseFunc;
};

class MenuChanceTimeOccurrence : public MenuBase {
public:
    ENUM(JOB_MODE, IDLE, CLOSE_WAIT, FINISH);
    void ResInsert() override;
    void FormInsert() override;
    void Release();
    void SetGachaTranType(int32_t type) { m_GahcaTranType = type; }
    void SetGachaId(int32_t id) { m_GachaId = id; }

    std::function<void()> CloseFunc;
    Ref<MenuStackBase> m_Stack;

private:
    void JobExec();
    void PushOkBtn() { m_JobMode = JOB_MODE::CLOSE_WAIT; }
    void PushGachaBtn();
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    BackKey m_BackKey;
    int32_t m_GahcaTranType = 0, m_GachaId = -1;
    Ptr<ChanceTimeOccurrenceRes> m_ChanceTimeRes;
    Ptr<ChanceTimeOccurrenceForm> m_ChanceTimeForm;
};

class ChanceTimeOccurrenceRes : public HomeResBase {
public:
    static constexpr const char* WINDOW_LAYOUT = "Layout/ms_chance/root_ms_chance_layout_root";
    void ContLoad() override { m_UiObject = CreateUI(WINDOW_LAYOUT, eCanvasType::OVER); }
    void ContInit() override { m_UiObject->SetRaycastTarget("layer", true, "black"); }
    GameUiObject* UiObject() const { return m_UiObject; }
    Ptr<GameUiObject> m_UiObject;
};

class ChanceTimeOccurrenceForm : public FormBase {
public:
    ENUM(MODE, INIT, IN_ANIM_WAIT, IDLE);
    ChanceTimeOccurrenceForm() { JobAdd(&ChanceTimeOccurrenceForm::JobExec); }
    void Setup(Ptr<ChanceTimeOccurrenceRes> res) { m_Res = std::move(res); }
    bool IsReady() const { return m_Mode == MODE::IDLE; }
    void SetActive(bool active) override;
    void CallBackBtnDecideLayout(eUiBtnType type);
    std::function<void()> PushGachaBtnFunc, PushOKBtnFunc;

private:
    void JobExec();
    void InitLayout();
    Ptr<ChanceTimeOccurrenceRes> m_Res;
    MODE m_Mode = MODE::INIT;
};
