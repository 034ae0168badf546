#pragma once
#include "features/salon/framework/SalonFwBase.h"
#include "framework/screen/UiButtonTypes.h"

class CardItemLayout;
class SalonHostessInfo;
class SalonMenuBase;

// The hostesses who work today, side by side. A touch brings one to the front, a second one designates her. Its menu
// sends the request, opens the time table and starts the talk when the fields below say so.
class SalonFormTop : public SalonFwFormBase {
public:
    using PanelList = std::vector<Ptr<SalonFwResBase>>;

    SalonFormTop() { JobAdd(&SalonFormTop::JobExec); }
    Ptr<SalonFormTop> Setup(SalonResList topResList, PanelList hostessResList, SalonMenuBase* salonMain);
    bool IsInit() const { return m_Mode != MODE::INIT; }
    bool IsMainUpdate() const { return m_Update == &SalonFormTop::UpdateMain; }
    bool IsEnd() const { return m_Mode == MODE::IDLE; }

    void StartFadeIn() { m_FadeInFunc = &SalonFormTop::FadeInFunc; }
    void SetAttendance();  // fills the panels anew
    void HostessDraw(bool show);
    void TopButtonEnable(bool on);
    void UiOut();
    bool IsUiOut() const;
    void Release();
    void SetIsTimeTableOn(bool on);

    int32_t m_SelHostessId = -1;         // designated: the talk with her may begin
    int32_t m_HostessSelectIdSave = -1;  // whose designation is being asked about
    bool m_NetDesignate = false;         // wants the request; taken back when it has been answered
    bool m_IsTimeTableOn = false;
    bool m_ZoveradOut = false;    // the player is leaving
    bool m_BtnPressWait = false;  // a button is still being pressed
    Ptr<CardItemLayout> m_CardImage, m_PointImage;

private:
    using Step = void (SalonFormTop::*)();
    void JobExec() { Exec(&SalonFormTop::Init, &SalonFormTop::MainUpdate); }
    bool Init();
    bool MainUpdate();
    void AddPanels();
    void SetButtonCallbacks();
    GameUiObject& Top(const char* place) const { return SalonLayout(m_TopResList, place); }
    GameUiObject* PanelOf(const SalonHostessInfo& hostess) const;
    void DrawHostessInfo(const SalonHostessInfo& hostess);
    void UpdateHostess(SalonHostessInfo& hostess);
    void ForMoving(const std::function<void(GameUiObject&, const char* part)>& act) const;
    void ShowNotice(const std::string& text);

    // --- The steps
    void UpdateMain();
    void FadeInFunc();
    void FadeInWait();
    void AskToDesignate(const SalonHostessInfo& hostess);
    void DesignateAnswered(eUiBtnType answer);
    void UpdateDialogWait() {}
    void UpdateNetDesignateWait();
    void UpdateWait();
    void BackToMain();
    void UpdateAttendanceAnnounce();  // tells that others work today
    void UpdateShiftTableInit();

    void UpdateTutolialInit();
    void TutorialStep1_1();
    void TutorialStep1_2();
    void TutorialStep1_3();
    void TutorialEnd();

    void CallbackBtnClick(eUiBtnType type);
    void CallbackDesignate();
    void CallbackLadyCdAnimEnd(int32_t panelNo, eUiBtnType type);

    SalonResList m_TopResList;
    PanelList m_HostessResList;
    Ref<SalonMenuBase> m_SalonBase;
    Ref<CanvasRect> m_Row;
    Step m_Update = &SalonFormTop::UpdateMain, m_FadeInFunc = nullptr, m_UpdateTutorial = nullptr;
    std::map<int32_t, std::array<bool, 4>> m_ShiftTable;  // by hostess
    int32_t m_FrontHostessId = -1;
};
