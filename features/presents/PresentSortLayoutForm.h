#pragma once
#include "features/presents/MenuPresent2Types.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeResBase.h"

class MenuPresentSort;
class PresentSortLayoutForm;

// The window that leaves kinds of presents out of the received ones. Whoever opens it takes it away when it has
// finished.
class MenuPresentSortStack : public MenuStackBase {
public:
    explicit MenuPresentSortStack(std::function<void(Ptr<MenuPresentSort>)> setMenuFunc)
        : SetMenuFunc(std::move(setMenuFunc)) {}
    void MenuInsert() override;

private:
    std::function<void(Ptr<MenuPresentSort>)> SetMenuFunc;
};

class PresentSortLayoutRes : public HomeResBase {
public:
    void ContLoad() override {
        m_UiObject = CreateUI("Layout/mw_sort/root_mw_sort_present_layout_root", eCanvasType::NONE, true);
    }
    Ptr<GameUiObject> m_UiObject;
};

class MenuPresentSort : public MenuBase, public PresentSortLayoutFormTypes {
public:
    ENUM(JOB_MODE, IDLE, FINISH);
    void ResInsert() override { m_PresentSortRes = ResCreate<PresentSortLayoutRes>(); }
    void FormInsert() override;
    void OpenWindow();
    JOB_MODE JobMode() const { return m_JobMode; }

    std::function<void(Ptr<FilterData>)> FilterChange;   // with what was decided
    std::function<Ptr<FilterData>()> GetFilterDataFunc;  // what is edited

private:
    void JobExec();
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    Ptr<PresentSortLayoutRes> m_PresentSortRes;
    Ptr<PresentSortLayoutForm> m_PresentSortForm;
};

class PresentSortLayoutForm : public FormBase, public PresentSortLayoutFormTypes {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE, FINISH);
    PresentSortLayoutForm() { JobAdd(&PresentSortLayoutForm::JobExec); }
    void Setup(Ptr<GameUiObject> obj) { m_UiObj = std::move(obj); }
    void SetActive(bool active) override;
    void WindowOpen();
    MODE Mode() const { return m_Mode; }

    // A kind stands for itself; all of them go when ALL comes, and ALL goes when one comes.
    static void BtnOnOffSet(FilterValues& data, eFilter filter, bool onFlg);
    static void SetExcluded(FilterValues& data);  // from the flags

    std::function<void(Ptr<FilterData>)> FilterChangeFunc;
    std::function<Ptr<FilterData>()> GetFilterDataFunc;

private:
    void JobExec();
    void PanelInitLayout();
    void ShowFlags();
    void CallBackBtnDecideLayout(eUiBtnType type);
    void WindowClose();

    Ptr<GameUiObject> m_UiObj;
    Ptr<FilterData> m_NowFilterData;
    MODE m_Mode = MODE::INIT;
    bool m_Closing = false;
};
