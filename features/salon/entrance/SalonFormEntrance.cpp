#include "features/salon/entrance/SalonFormEntrance.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/scene/SceneObject.h"
#include "features/home/MenuHomeStack.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/data/SalonNetData.h"
#include "game/GameManager.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Form = SalonFormEntrance;
using Size = GameUiDialogMain::eDialogSize;

constexpr const char *PANEL = "sw_anim_m_guild_club_lec_talk_pnl_pnl",
                     *NEXT = "sw_anim_m_guild_club_lec_next_img_m_guild_club_lec_next_eff_02",
                     *TOP_LEFT = "root_m_guild_club_top_tl_sw_set_m_guild_club_top_tl",
                     *TIME_TABLE = "root_m_guild_club_top_tr_con_btn_02";
enum { SPEAKER = 3, LINE = 4 };  // texts of the talk panel
enum eMessage : int32_t {
    GVG_LOCKED = 1579,
    BOY_NAME = 1599,
    BOY_FIRST_LINE,
    BOY_NOBODY,
    BOY_TICKET,
    BOY_AGAIN,
    BOY_ENOUGH,
    BOY_FIRST_TIME,
    BOY_VICTORY,
    BOY_DEFEAT,
    ASK_AGAIN
};
constexpr float FADE_IN_SEC = 0.15f, FADE_OUT_SEC = 1;

// Once, or standing still when both labels are one.
void Play(GameUiObject& layout, const char* part, const char* from, const char* to, bool loop = false) {
    layout.SetLayerAnime(part, from, to, loop);
}
bool CanDesignate() { return Form::CheckPlayCicket() != 0 || SalonNetData::CheckFirstHostess(-1); }
}  // namespace

bool SalonFormEntrance::IsTutorial() { return GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG010); }

int32_t SalonFormEntrance::CheckPlayCicket() {
    auto row = GameParam::GetSalonHostessLectureData(1);
    return row ? GameUser::GetOwnerItemNumFromDbId(row[GameParam::eSalonHostessLecture::ITEM]) : 0;
}

Ptr<SalonFormEntrance> SalonFormEntrance::Setup(SalonResList lecResList, SalonResList topResList,
                                                SalonMenuBase* salonMain) {
    m_LecResList = std::move(lecResList);
    m_TopResList = std::move(topResList);
    m_SalonBase = salonMain;
    m_UnlockGVG = false;
    return this;
}

void SalonFormEntrance::Destroy() {
    Release();
    SalonFwFormBase::Destroy();
}
void SalonFormEntrance::Release() { m_SpineModData.Release(); }

void SalonFormEntrance::JobExec() { Exec(&SalonFormEntrance::IsInit, &SalonFormEntrance::MainUpdate); }

bool SalonFormEntrance::IsInit() {
    SetUiEnable(false);
    InfoPanelDisp(false);
    AddTalkArea();
    Top("TR").SetBtnText(eUiBtnType::Btn02, UiMes(ui_SalonTimetable));
    SetButtonCallbacks();
    for (auto& [place, loader] : m_TopResList)
        for (auto& button : loader->UiObject()->ButtonList())
            if (button) button->SetOnClickSeReq(-1);  // the screens play their own
    AddItemCards();
    m_Banner.m_BannerDisp = [this](bool shown) { BannerDisp(shown); };
    m_Banner.Init(Top("TL"), SalonNetData::NetSalonInfo()->bannerList);
    if (SalonNetData::NetSalonInfo()->gvgRankBefore < 1)
        SetGVGRelation(eFlowerType::WIN);
    else
        m_Update = &Form::UpdateOwnerSpineInitWait;
    return true;
}

bool SalonFormEntrance::MainUpdate() {
    if (GameSceneBase::ChkErrorAccess()) m_End = true;
    if (m_End) return false;
    m_Banner.Update();
    (this->*m_Update)();
    return true;
}

// --- Parts of the screen

// Invisible, over everything: a touch anywhere goes on with the talk.
void SalonFormEntrance::AddTalkArea() {
    auto* panel = Lec("BC").Root()->FindBelow("pnl (AbsoluteLayout)");
    if (!panel || m_TextTouchAreaImage) return;
    auto* area = SceneObject::CreateRect("screen touch e", panel);
    area->GetRect()->SetAnchoredPosition({310.5f, 161});
    area->GetRect()->SetSizeDelta({2 * 1334, 2 * 750});
    m_TextTouchAreaImage = area->Add<RawImageEx>();
    m_TextTouchAreaImage->SetColor({0, 0, 0, 0});
    SetTalkTouch(false);
    area->Add<EventTrigger>()->Add(ePointerEvent::CLICK, [self = Ref<Form>(this)](auto&) {
        if (self) self->CallbackTalkNext();
    });
}
void SalonFormEntrance::SetTalkTouch(bool enable) {
    if (m_TextTouchAreaImage) m_TextTouchAreaImage->SetRaycastTarget(enable);
}

void SalonFormEntrance::SetButtonCallbacks() {
    const auto call = [self = Ref<Form>(this)](void (Form::*act)(eUiBtnType)) {
        return [self, act](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
            if (self) (self->*act)(args.BtnType());
        };
    };
    for (auto* place : {"TL", "TR"})
        Top(place).SetButtonCallbackAll({}, call(&Form::CallbackBtnEndAnim), call(&Form::CallbackBtnClick));
}

void SalonFormEntrance::AddItemCards() {
    Top("TL").SetAddView(m_CardImage->RootLayout(), "sw_temp_res_card_item_00_res_card_item_00");
    Top("TL").SetAddView(m_PointImage->RootLayout(), "sw_temp_res_card_item_01_res_card_item_01");
}

void SalonFormEntrance::SetSpeaker(int32_t message) {
    Lec("BC").SetText(SPEAKER, "<color=#000000>" + ComMes(message) + "</color>");
}
void SalonFormEntrance::SetNamePlate(bool talking) {
    if (talking) Lec("BC").SetLayerDisp("sw_set_m_guild_club_lec_talk_pnl_img_m_guild_club_lec_name_00", false);
    Lec("BC").SetTextureSlice("img_m_guild_club_lec_name_01",
                              talking ? "img_m_guild_club_lec_name_02" : "img_m_guild_club_lec_name_01");
}

void SalonFormEntrance::ShowHomeBars() {
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(true);
}

void SalonFormEntrance::BannerDisp(bool flg) {
    Top("TL").SetLayerDisp(SalonBanner::FRAME, flg);
    if (!flg) return;
    if (IsTutorial())
        Top("TL").SetBtnRaycastTarget("con_btn_13", false);
    else if (!GameTuto::Instance()->ChkClear(GameTuto::eTutoDef::STEP_TUTO_FLAG013))
        m_UnlockGVG = true;
}

void SalonFormEntrance::TopButtonEnable(bool flg) {
    if (m_SalonBase) m_SalonBase->SetBarsTouch(flg);
    Top("TR").SetBtnRaycastTarget("con_btn_02", flg);
    Top("TL").SetBtnRaycastTarget("con_btn_13", flg && !IsTutorial());
    SetTalkTouch(flg);
    if (flg && m_SalonBase) m_SalonBase->SetBackBtnEnable(true);
}

void SalonFormEntrance::InfoPanelDisp(bool flg) { Top("TL").SetActive(flg); }

// False: only what the entrance needs. True: everything that the hostesses' row and the talk will use.
void SalonFormEntrance::SetUiEnable(bool flg) {
    enum eShow { FLG, SHOWN, HIDDEN };
    static constexpr struct {
        bool top;
        const char* place;
        const char* part;
        eShow show;
    } PARTS[] = {
        {true, "BC", "root_m_guild_club_top_bc_m_guild_club_ch_00_bc_02", FLG},
        {true, "BC", "root_m_guild_club_top_bc_m_guild_club_ch_00_bc_01", FLG},
        {true, "BC", "root_m_guild_club_top_bc_m_guild_club_ch_00_bc_00", FLG},
        {true, "BC", "root_m_guild_club_top_bc_anim_m_guild_club_arrow", FLG},
        {true, "TR", "root_m_guild_club_top_tr_con_btn_02", SHOWN},
        {true, "TL", "sw_set_m_guild_club_top_tl_set_m_guild_club_pt", SHOWN},
        {false, "BC2", "root_m_guild_club_lec_bc2_anim_m_guild_club_lec_eff", FLG},
        {false, "CL", "root_m_guild_club_lec_cl_anim_m_guild_club_gage_01", FLG},
        {false, "CL", "root_m_guild_club_lec_cl_anim_m_guild_club_time", FLG},
        {false, "CL", "root_m_guild_club_lec_cl_anim_m_guild_club_gage_eff_02", HIDDEN},
        {false, "CL", "root_m_guild_club_lec_cl_anim_m_guild_club_gage_eff_03", HIDDEN},
        {false, "BC", "root_m_guild_club_lec_bc_anim_guild_club_lec_talk_pnl", SHOWN},
        {false, "BC", "root_m_guild_club_lec_bc_anim_m_guild_club_lec_pre", FLG},
        {false, "BC1", "root_m_guild_club_lec_bc1_anim_m_guild_club_lec_talk", FLG},
        {false, "BC1", "root_m_guild_club_lec_bc1_anim_m_guild_club_lec_timeover", FLG},
        {false, "BC1", "root_m_guild_club_lec_bc1_anim_m_guild_club_lec_bad", FLG},
        {false, "BC1", "root_m_guild_club_lec_bc1_anim_m_guild_club_lec_good", FLG},
        {false, "BC1", "root_m_guild_club_lec_bc1_anim_m_guild_club_lec_excellent", FLG},
        {false, "TR", "root_m_guild_club_lec_tr_anim_m_guild_club_lec_menu", FLG},
        {false, "TL", "root_m_guild_club_lec_tl_con_btn_12", FLG},
    };
    for (auto& [place, loader] : m_TopResList) loader->UiObject()->SetActive(place != "TL2");
    for (auto& [place, loader] : m_LecResList) loader->UiObject()->SetActive(true);
    for (auto& part : PARTS)
        (part.top ? Top(part.place) : Lec(part.place))
            .SetLayerDisp(part.part, part.show == FLG ? flg : part.show == SHOWN);
    BannerDisp(false);
    InfoPanelDisp(false);
}

void SalonFormEntrance::TalkPanelIn() {
    Lec("BC").SetLayerDisp("sw_anim_m_guild_club_lec_talk_pnl_anim_guild_club_lec_next", true);
    Play(Lec("BC"), PANEL, "go_in_01", "st_in_01");
    Play(Lec("BC"), NEXT, "lo_go", "lo_en", true);
}
void SalonFormEntrance::UiIn() {
    TalkPanelIn();
    Play(Top("TL"), TOP_LEFT, "s_00", "e_00");
    Play(Top("TR"), TIME_TABLE, "s_00", "e_00");
}
void SalonFormEntrance::UiOut() {
    Lec("BC").SetAnimeSpeed(2);
    Play(Lec("BC"), PANEL, "go_out_01", "st_out_01");
    Play(Top("TL"), TOP_LEFT, "s_02", "e_02");
    Play(Top("TR"), TIME_TABLE, "s_02", "e_02");
}
bool SalonFormEntrance::IsUiOut() const {
    const auto plays = [](GameUiObject& layout, const char* part) {
        return layout.GetActive() && IsMoving(layout, part);
    };
    return !plays(Lec("BC"), PANEL) && !plays(Top("TL"), TOP_LEFT) && !plays(Top("TR"), TIME_TABLE);
}

// --- The door keeper's greeting

void SalonFormEntrance::UpdateSpineInitWait() {
    if (!m_SpineModData.Load(GameDefine::SPINE_ID_CABA_BOY)) return;
    const int32_t result = SalonNetData::NetSalonInfo()->sallyStatus;
    SalonMenuBase::Info()->m_FormBg->SetFlowerImage(result == 1 ? eFlowerType::WIN : eFlowerType::HIDE);
    m_BoyMessageList = {ComMes(BOY_FIRST_LINE)};
    if (result == 1) m_BoyMessageList.push_back(ComMes(BOY_VICTORY));
    if (result == 2 || result == 3) m_BoyMessageList.push_back(ComMes(BOY_DEFEAT));
    m_BoyMessageList.push_back(ComMes(CheckPlayCicket() != 0                ? BOY_TICKET
                                      : SalonNetData::CheckFirstHostess(-1) ? BOY_FIRST_TIME
                                                                            : BOY_NOBODY));
    if (IsTutorial()) m_UpdateTutorial = &Form::UpdateTutolialInit;
    m_Update = &Form::FadeInFunc;
}

void SalonFormEntrance::SetBoyText() {
    if (m_BoyMessageList.empty()) return;
    Lec("BC").SetText(LINE, m_BoyMessageList.front());
    m_BoyMessageList.erase(m_BoyMessageList.begin());
}

void SalonFormEntrance::FadeInFunc() {
    if (--m_StartWait > 0) return;
    GameManager::FadeIn(FADE_IN_SEC);
    GameSound::Instance()->PlayBgm(eBgm::CONF_CABA_MANAGE);
    ShowHomeBars();
    Play(Lec("BC"), PANEL, "go_in_01", "go_in_01");
    Play(Lec("BC"), NEXT, "lo_go", "lo_go");
    SetNamePlate(true);
    SetSpeaker(BOY_NAME);
    SetBoyText();
    Play(Top("TL"), TOP_LEFT, "s_00", "s_00");
    Play(Top("TR"), TIME_TABLE, "s_00", "s_00");
    TopButtonEnable(true);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    m_Update = &Form::UpdateFadeInWait;
}

void SalonFormEntrance::UpdateFadeInWait() {
    if (GameManager::IsFadeAll()) return;
    UiIn();
    TopButtonEnable(true);
    m_Update = &Form::UpdateFirstMessage;
}

void SalonFormEntrance::UpdateFirstMessage() {
    if (m_UpdateTutorial) (this->*m_UpdateTutorial)();
}

void SalonFormEntrance::CallbackTalkNext() {
    if (IsTopScene() || m_IsTimeTableOn || m_IsBannerTouch) return;
    if (m_Update == &Form::UpdateRetryMessage) {
        SetTalkTouch(false);
        m_Update = &Form::UpdateDialogWait;
        Ask(
            [](auto& dialog) {
                dialog.SetDispDialogYesNo(eDialogSize::SIZE_S, ComMes(ASK_AGAIN), {},
                                          GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM));
                dialog.SetYesSe(eSeSys::CABA_DEC);
            },
            this,
            [this](eUiBtnType answer) {
                if (answer != eUiBtnType::Yes) InitZoveradOut();
                InitFadeOut();
            });
    } else if (m_Update == &Form::UpdateFirstMessage) {
        GameSound::Instance()->PlaySeSys(eSeSys::CABA_KAIWA_DEC);
        if (IsTutorial() && m_TutoStep <= eTutoStep::TUTO_STEP_1) {
            m_TutoStep = eTutoStep::TUTO_STEP_1;
            return;
        }
        SetBoyText();
        if (m_BoyMessageList.empty()) m_Update = &Form::UpdatSecondMessage;
    } else if (m_Update == &Form::UpdateOwnerMessage) {
        m_Update = &Form::UpdateOwnerRewardInit;
    } else if (m_Update == &Form::UpdatSecondMessage) {
        if (!CanDesignate()) InitZoveradOut();
        InitFadeOut();
    }
}

// --- On to the hostesses, or home

void SalonFormEntrance::InitZoveradOut() {
    m_ZoveradOut = true;
    Top("TR").SetButtonEnableTouchAndGray(eUiBtnType::Btn02, false);
    Top("TL").SetButtonEnableTouchAndGray(eUiBtnType::Btn13, false);
    TopButtonEnable(false);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

void SalonFormEntrance::InitFadeOut() {
    UiOut();
    GameManager::FadeOut(FADE_OUT_SEC);
    m_Update = &Form::UpdateFadeOutWait;
}

void SalonFormEntrance::UpdateFadeOutWait() {
    if (GameManager::IsFading()) return;
    SetTalkTouch(false);
    if (m_ZoveradOut) {
        SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
        m_End = true;
        return;
    }
    Play(Lec("BC"), PANEL, "st_wait", "st_wait");
    SetNamePlate(false);
    Lec("BC").SetText(LINE, "");
    SetUiEnable(true);
    m_SpineModData.SetActive(false);
    for (auto& [place, loader] : m_LecResList) loader->UiObject()->SetActive(false);
    if (IsTutorial()) GameTuto::Instance()->SetStepScriptNext();
    m_Update = &Form::UpdateTopScene;
}

void SalonFormEntrance::Finish() {
    if (m_IsTimeTableOn || m_DisableFinish) return;
    InitZoveradOut();
    InitFadeOut();
}

// --- Back from a talk

void SalonFormEntrance::ReStartInit() {
    if (IsTutorial()) {
        GameTuto::Instance()->SetClearFg(GameTuto::eTutoDef::STEP_TUTO_FLAG010, GameTuto::eClearFg::CLEAR);
        MenuHomeStack::TownMode = false;
        SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
        m_End = true;
        return;
    }
    GameManager::FadeIn(FADE_IN_SEC);
    SetUiEnable(false);
    m_SpineModData.SetActive(true);
    SetSpeaker(BOY_NAME);
    m_Update = &Form::UpdateRetFadeInWait;
    SetButtonCallbacks();
    SetNamePlate(true);
    SetGVGRelation(eFlowerType::WIN);
    for (auto* list : {&m_TopResList, &m_LecResList})
        for (auto& [place, loader] : *list) loader->UiObject()->SetAnimeSpeed(1);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    AddItemCards();
    m_Banner.Again();
    SetTalkTouch(true);
    if (m_SalonBase) m_SalonBase->SetBackBtnEnable(true);
}

void SalonFormEntrance::UpdateRetFadeInWait() {
    const bool again = CanDesignate();
    Lec("BC").SetText(LINE, ComMes(again ? BOY_AGAIN : BOY_ENOUGH));
    m_Update = again ? &Form::UpdateRetryMessage : &Form::UpdatSecondMessage;
    UiIn();
}

// --- The buttons above

void SalonFormEntrance::CallbackBtnClick(eUiBtnType type) {
    if (m_SalonBase) m_SalonBase->CallbackFastTopBtn();
    if (type == eUiBtnType::Btn02 && !m_IsBannerTouch) {
        GameSound::Instance()->PlaySeSys(eSeSys::CABA_DEC);
        TopButtonEnable(false);
        m_IsTimeTableOn = true;
    }
    if (type != eUiBtnType::Btn13 || m_IsTimeTableOn) return;
    if (m_UnlockGVG) {
        TopButtonEnable(false);
        return TellGvGLocked();
    }
    GameSound::Instance()->PlaySeSys(eSeSys::CABA_DEC);
    const BannerList* shown = m_Banner.Shown();
    if (!shown) return TopButtonEnable(true);
    UtilGame::BannerTransition(*shown, [this] {
        TopButtonEnable(false);
        UiOut();
        if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
        m_IsBannerTouch = true;
    });
    // A page of the web, or the notice that the way is closed: the salon goes on behind it.
    if (!m_IsBannerTouch) TopButtonEnable(true);
}

void SalonFormEntrance::CallbackBtnEndAnim(eUiBtnType type) {
    if (type == eUiBtnType::Btn02 && !m_IsBannerTouch) m_IsTimeTableDisp = true;
}
void SalonFormEntrance::EndTimeTable() {
    m_IsTimeTableDisp = m_IsTimeTableOn = false;
    TopButtonEnable(true);
}

void SalonFormEntrance::TellGvGLocked() {
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogOk(eDialogSize::SIZE_S, ComMes(GVG_LOCKED), {},
                                   GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM));
            dialog.SetOkSe(eSeSys::CABA_DEC);
        },
        this,
        [this, before = std::exchange(m_Update, &Form::UpdateDialogWait)] {
            TopButtonEnable(true);
            m_Update = before;
        });
}

// --- The first visit

void SalonFormEntrance::UpdateTutolialInit() {
    TopButtonEnable(false);
    SetTalkTouch(true);
    m_TutoStep = eTutoStep::BOY_FIRST;
    m_UpdateTutorial = &Form::TutorialStep1_1;
}
void SalonFormEntrance::TutorialStep1_1() {
    if (m_TutoStep != eTutoStep::TUTO_STEP_1) return;
    Play(Lec("BC"), PANEL, "go_out_01", "st_out_01");
    GameTuto::Instance()->SetStepScriptNext();
    m_UpdateTutorial = &Form::TutorialStep1_2;
}
void SalonFormEntrance::TutorialStep1_2() {
    constexpr int32_t STEP_ZOVERAD_ATTENDANCE = 100;
    if (GameTuto::Instance()->GetStepScriptNeedInput() != STEP_ZOVERAD_ATTENDANCE) return;
    SetBoyText();
    Play(Lec("BC"), PANEL, "go_in_01", "st_in_01");
    if (m_BoyMessageList.empty()) m_Update = &Form::UpdatSecondMessage;
    m_TutoStep = eTutoStep::BOY_SECOND;
    GameTuto::Instance()->SetStepScriptNext();
    m_UpdateTutorial = nullptr;
}
