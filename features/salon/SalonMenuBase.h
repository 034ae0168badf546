#pragma once
#include "features/salon/data/SalonBaseInfo.h"
#include "features/salon/entrance/SalonFormTimeTable.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

class CardItemLayout;
class GameNetStepBase;
class Graphic;
class SalonFormEntrance;
class SalonFormTop;
class SalonMenuStackBase;
class UiDLTexture;

// The salon's menu: owns its layouts and pictures and leads from the entrance to the hostesses, to the talk and back.
// Two steps run each frame: the root step says which of the two screens is up, the other one carries what that asks
// for.
class SalonMenuBase : public MenuHomeBase {
public:
    static SalonBaseInfo* Info() { return m_SalonBaseInfo; }  // none before the first visit

    SalonMenuBase();
    ~SalonMenuBase() override;
    void ResInsert() override;
    bool MayLeave() override;
    bool Stands() override;
    void ContMain() override;
    void ContRelease() override;

    void CallbackFastTopBtn();  // a button is being pressed: header, bar and back key rest
    void SetBackBtnEnable(bool enable) { m_BackBtnEnable = enable; }
    void SetBarsTouch(bool enable) { m_BarsOff.Set(!enable); }
    void SetBarsHidden(bool hidden) { m_BarsHidden.Set(hidden); }

private:
    using Step = void (SalonMenuBase::*)();
    Ptr<SalonFwResBase> Load(const std::string& path, SalonFwResBase::AnchorPosition anchor,
                             SalonFwResBase::eCanvasType canvas);
    bool IsLoaded();
    void ShowCounts();
    void WatchWindows();
    void CallbackBackButton();

    // --- Root steps
    void UpdateSalonEntrance();
    void EntranceFormInit();
    void MakeSpineCamera();
    void HostessLoadInit();
    void UpdateSalonTopInit();
    void UpdateSalonTopWait();
    void UpdateSalonTopForm();
    void UpdateSalonTopMain();

    // --- What the screens ask for
    void UpdateMain();
    void UpdateDesignateSend();
    void UpdateDesignateWait();
    void SelectHostessCallback();
    void UpdateTalkBgWait();
    void UpdateWait();
    void UpdateTimeTableInit();
    void UpdateTimeTableWait();
    void UpdateTimeTableOpen();
    void UpdateTimeTableEnd();

    void StartFinish();

    static inline OfPlayer<Ptr<SalonBaseInfo>> m_SalonBaseInfo;
    SalonResList m_TopResList, m_LecResList;
    std::vector<Ptr<SalonFwResBase>> m_HostessResList;  // a panel for each working hostess
    Ptr<SalonFwResBase> m_BgRes;
    Ptr<SalonMenuStackBase> m_MenuStackBase;
    Ptr<SalonFormEntrance> m_FormEntrance;
    Ptr<SalonFormTop> m_FormTop;
    BackKey m_BackKey;
    HeaderAndBarOff m_BarsOff;
    HeaderAndBarHidden m_BarsHidden;  // from the choice of a hostess to the end of her talk
    Step m_RootUpdate = nullptr, m_Update = nullptr;
    bool m_HostessLoadStarted = false, m_FinishStarted = false, m_BackBtnEnable = false;
    Ptr<UiDLTexture> m_DlTexEntranceBg, m_DlTexTopBg, m_DlTexTalkBg;
    Ref<SceneObject> m_SpineCameraObject;
    Ref<Camera> m_MainCamera;
    uint32_t m_MainCameraClipSave = 0;
    float m_MainCameraDepthSave = 0;
    Ptr<CardItemLayout> m_CardImage, m_PointImage;
    Ptr<SalonFormTimeTable> m_TimeTableForm;
    Ptr<SalonFwResBase> m_TT_RootRes;
    SalonFormTimeTable::PanelList m_TT_PanelList;
    std::vector<Ref<Graphic>> m_BtnImageList;  // take no touches while another window is open
    bool m_WindowOpen = false;
    Ptr<GameNetStepBase> m_DesignateAccess;
};
