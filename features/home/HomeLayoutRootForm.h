#pragma once
#include "features/home/HomeLoginBonus.h"
#include "features/home/TownCamera.h"
#include "framework/util/NewShape.h"
#include "game/BackKey.h"
#include "scenes/SceneHome.h"
#include "ui/TurningPanels.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeUtil.h"

class HomeBannerWindow;
class HomePass;
class UiBoostDtlLayout;
class UiBoostSLayout;

// The home screen: the town behind, the player's figure, the buttons in the corners, the icons over the town, the
// banners and the daily bonus. Its menu gives it the server's reply and leads it through what an arrival brings.
class HomeLayoutRootForm : public HomeFormBase {
public:
    using Root = HomeLayoutRootRes::eRoot;
    using Icon = HomeLayoutRootRes::eIcon;
    using Type = eUiBtnType;
    using Tab = SceneHome::SceneTab;
    static constexpr float SPINE_MOVE_SEC = 0.15f;
    static constexpr int32_t VOICE_ID = 0, WAIT_LOADING_FINISH_COUNT = 3;
    ENUM(eSpineAnim, NONE = -1, ATACK, PROVOCATE, NUM);
    ENUM(eMapInOut, NONE, IN, IN_END, OUT, OUT_END);
    ENUM(eBoostType, STRENGTH, DISPATCH, GVG, QUEST, SALON, EVENT, ADVENT, NUM);
    ENUM(eLayoutStep, NONE, RES_CREATE, INIT_LAYOUT);
    ENUM(eUnityType, NORMAL, QUALIFYING, TOURNAMENT);

    HomeLayoutRootForm();
    ~HomeLayoutRootForm() override;
    void Destroy() override;
    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_HomeLayout = As<HomeLayoutRootRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    bool Stands() override { return m_Stands; }

    bool IsReady() const { return m_ReadyFlag; }
    bool GetAfterLayoutReady() const;
    void SetLoadingFinishWaitFlg() { m_LoadingFinishWait = true; }
    void SetChkBackTitle();
    void ClearStopUpdateFlg();
    void SetButtonEnableTouchOff(UiButtonAnimeBase* on_button);
    void SetHomeLayoutRaycast(bool active);
    void FreeTouch();  // what a button that was touched had blocked
    void AllLayoutInOutAnim(bool is_open);
    void SetInOutHomeLayoutAnim(bool is_open, bool no_anim);

    // --- The tutorial leaves one button at a time
    static bool IsDispatchTutorial();
    void SetTutorialMark(bool tutorialMarkFlg);
    void SetTutorialStartInput();
    void SetTutorialInput_LegionTutorial();
    void SetTutorialInput(int32_t step);

    // --- The daily bonus
    void InitLoginBonus() { m_LoginBonus = New<HomeLoginBonus>(m_HomeLayout, *m_MenuButton); }
    void SetBonusLayoutVariable(int32_t bg_id, int32_t unit_id, int32_t days,
                                std::vector<HomeLoginBonus::Bonus> reward_list, const std::string& message) {
        m_LoginBonus->SetBonusLayoutVariable(bg_id, unit_id, days, std::move(reward_list), message);
    }
    bool CheckLoginBonusMove() { return m_LoginBonus->CheckLoginBonusMove(); }
    void NextLoginBonusStep() { m_LoginBonus->NextLoginBonusStep(); }
    void CloseLogboLayout() {
        if (m_LoginBonus) m_LoginBonus->CloseLogboLayout();
    }

    // --- The town's camera
    bool GetCameraMoveFlag() const { return m_Camera.IsFlying(); }
    TownCamera::sCameraArgument& MoveCameraInit(float seconds);
    void MoveTownCamera() { MoveToTown(false); }
    void MoveShrineCamera() { MoveToTown(true); }
    void MoveHomeCamera();
    void MoveCameraTransit(Vec3 target_pos, int32_t tran_type = 0);
    bool MoveQuestCamera();  // to the quest's place; true: its story may begin
    void ChangeTownMode(bool is_town, bool no_anim);

    // --- Icons, corners and timers
    void SetSalonBoost();
    void SetCheerBtnActive(bool active);
    void SetVipIcon(int32_t duplicateNum);
    void SetVipPassRemainingDays(int32_t remainingDays);
    void UpdateVip();  // both, from the player's passes
    void SetGvGReamingTime(DateTime time, bool is_fighting, int32_t unity_type);
    void SetLegionButton(int32_t legion);
    void SetLegionPoint();
    void SetTextLimitTime(TimeSpan limitTime);
    void UpdateIcon();

    // Set by the menu right after the making.
    std::function<void()> UpdateHomeAccess, CheerAccess, OpenQuestDetailLayout;
    std::vector<BannerList> m_DispInitBannerList;
    bool m_IsTutorial = false, m_DispBeginnerIconFlag = false;
    bool m_ChkBack_to_Title = false;
    Ref<HomeLayoutRootRes> m_HomeLayout;
    Ptr<HomePass> m_Pass;

private:
    using Layout = GameUiObject;
    Layout& Corner(Root which) const { return *m_HomeLayout->m_RootHomeLayout[which]; }
    bool HasLayouts() const { return m_HomeLayout && m_HomeLayout->m_RootHomeLayout[0]; }
    template <class F>
    void ForCorners(F act) const {
        if (m_HomeLayout)
            for (auto& layout : m_HomeLayout->m_RootHomeLayout)
                if (layout) act(*layout);
    }
    template <class F>
    void ForIcons(F act) const {  // the large ones and the others
        if (m_HomeLayout)
            for (auto* icons : {&m_HomeLayout->m_MapIcon, &m_HomeLayout->m_miniMapIcon})
                for (auto& icon : *icons)
                    if (icon) act(*icon);
    }
    UiButtonAnimeBase* Button(Root which, Type type) const { return Corner(which).GetButton(type); }
    void CloseGuildCorner();
    void CallAtAnimEnd(Layout& layout, void (HomeLayoutRootForm::*act)(int32_t));

    // Setting up
    void InitCamera();
    void InitCorners();
    void InitBoosts();
    void InitMapIcons();
    void InitEventIcons(const std::vector<BannerList>& banners);
    void InitSmallBanners();
    void InitShopBanners(const std::vector<BannerList>& banners);
    void ShowEventIcon(Icon icon, const BannerList& banner, int32_t caption);
    void LoadIconImage(const char* pattern, int32_t id, Ptr<Layout> icon, std::vector<std::string> places,
                       std::string button = {});
    void InitTownBanner(const std::vector<BannerList>& banners);
    void InitMode();

    // Each frame
    void ContArrivalFade();
    void ContTutorial();
    void PlaceFigure();
    void ContFigure();
    void ContAvatar();
    void ContWindows();

    // The camera
    void MoveToTown(bool shrine);
    void CloseForFlight();
    void PlayTownBanner(bool is_in, bool no_anim);
    void BackFromTown();
    BackKey m_TownBackKey, m_OtherBackKey;  // of the town's view and of the window with more buttons
    HeaderBack m_TownHeaderBack;
    HeaderAndBarHidden m_BarHidden{HeaderAndBarHidden::BAR}, m_ChatHidden{HeaderAndBarHidden::CHAT};  // it leaves
    HeaderAndBarOff m_BarsOff;  // while the camera flies, or something is about to open
    void SetIconPosition();

    // Icons and corners
    Vec3 IconPlace(int32_t icon) const;
    void ManagerIconLoopAnim();
    void PlayIcons(std::array<Ptr<Layout>, HomeLayoutRootRes::ICON_NUM>& icons, eMapInOut& state, bool in_view);
    void CheckReturnDispatch();
    void CheckGvGTime();
    void ShopIconSetting();
    void CallbackTravelIconClick();
    void CallbackIconAnimEnd(int32_t icon, int32_t tran_type);
    void OpenFromIcon(int32_t icon, Tab tab, SceneHome::Argument argument = {}, int32_t tran_type = 0);
    void GoToTown(bool shrine);
    void CallbackHomeBtnOnClick(int32_t type);
    void CallbackHomeBtnAnimEnd(int32_t type);
    void CallbackHomeTRLayoutAnimEnd(int32_t type);
    void CallbackOtherLayoutAnimEnd(int32_t type);

    // Banners
    void InitBannerAnim();
    void SetBannerImage(int32_t panel, const HomeBanner& data);
    void CheckBanner();
    void TapBanner();
    void OpenBannerWindow();
    void CallbackTownBannerAnimEnd(int32_t type);

    std::optional<BannerList> m_TownBanner;
    int32_t m_EventTranType = -1, m_AdventId = 0, m_ShopTransTab = 0;
    TownCamera m_Camera{[this] { SetIconPosition(); }};
    NewShape m_NewShape{[this] { SetIconPosition(); }};
    eLayoutStep m_OtherLayoutStep = eLayoutStep::NONE;
    TurningPanels m_Banners;
    Ptr<HomeBannerWindow> m_BannerWindow;
    std::array<Ptr<UiNoticeLayout>, 2> m_DispathNotice, m_ShrineNotice;
    std::array<Ptr<UiBoostSLayout>, eBoostType::NUM> m_BoostLayout;
    std::array<Ptr<UiBoostSLayout>, HomeLayoutRootRes::ICON_NUM> m_IconBoostLayout;
    Ptr<UiBoostDtlLayout> m_BoostGvGLayout;
    Tab m_TranScene = Tab::NONE;
    SceneHome::Argument m_TranArgument;
    bool m_ReadyFlag = false, m_DispatchMapIconDispFlg = false;
    bool m_StopUpdateFlg = true, m_StartEventScriptFlag = false, m_IsFigureNew = false;
    int32_t m_QuestPosition = 0;
    eMapInOut m_miniMapInOut = eMapInOut::NONE, m_MapInOut = eMapInOut::NONE;
    bool m_Stands = false, m_LoadingFinishWait = false, m_OpenPlayerStatusFlg = false;
    int32_t m_WaitLoadingFinishCnt = 0;
    HomeUtil::Digits m_GvGTimeNumber;
    DateTime m_GvGTargetTime;
    TimeSpan m_GvGPrevReamingTime;
    bool m_IsGvGUnity = false;
    Ptr<HomeLoginBonus> m_LoginBonus;
    eSpineAnim m_NextPlayAnim = eSpineAnim::ATACK;
};
