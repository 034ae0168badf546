#include "features/salon/top/SalonFormTop.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/scene/SceneObject.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/data/SalonResourceLoad.h"
#include "framework/layout/ViewBase.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/CardItemLayout.h"
#include "presentation/ModSpine.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Form = SalonFormTop;
using Size = GameUiDialogMain::eDialogSize;
using Tuto = GameTuto::eTutoDef;
using eSpineStep = SalonHostessInfo::eSpineStep;

constexpr const char *PANEL = "sub_m_guild_club_ch_00_bc_set_m_guild_club_ch_00_bc",
                     *DESIGNATE = "sw_set_m_guild_club_ch_00_bc_con_btn_01",
                     *QUESTS = "sw_set_m_guild_club_ch_00_bc_con_btn_02",
                     *QUESTS_GLOW = "sw_set_m_guild_club_ch_00_bc_anim_m_guild_club_btn_ef",
                     *FIRST_ICON = "sw_set_m_guild_club_ch_00_bc_img_m_guild_club_firsticon",
                     *FIRST_GLOW = "sw_set_m_guild_club_ch_00_bc_anim_m_guild_club_firstplay_ef",
                     *POINTS = "root_m_guild_club_top_02_tl_set_m_guild_club_pt";
enum eMessage : int32_t { NOT_NOW = 1582, NO_CARD = 1586, USE_CARD = 1594, FIRST_TIME = 1596 };
constexpr int32_t CARD_ITEM = 47;

std::vector<Ptr<SalonHostessInfo>>& Hostesses() { return SalonMenuBase::Info()->m_AllHostessList; }
SalonHostessInfo* ByPlace(int32_t drawNo) {
    for (auto& hostess : Hostesses())
        if (hostess->m_TopDrawNo == drawNo) return hostess;
    return nullptr;
}
bool IsTutorial() { return GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG010); }

// The part of the way from this level to the next.
float IntimacyRate(int32_t intimacy) {
    using Row = GameParam::eSalonHostessLevelData;
    auto now = SalonNetData::GetLevelData_from_Intimacy(intimacy);
    auto next = now ? SalonNetData::GetLevelData_from_Level(now[Row::LEVEL] + 1) : nullptr;
    if (!next || next[Row::INTIMACY_POINT] <= now[Row::INTIMACY_POINT]) return 1;
    const float rate = static_cast<float>(intimacy - now[Row::INTIMACY_POINT]) /
                       static_cast<float>(next[Row::INTIMACY_POINT] - now[Row::INTIMACY_POINT]);
    return std::clamp(rate, 0.0f, 1.0f);
}
}  // namespace

Ptr<SalonFormTop> SalonFormTop::Setup(SalonResList topResList, PanelList hostessResList, SalonMenuBase* salonMain) {
    m_TopResList = std::move(topResList);
    m_HostessResList = std::move(hostessResList);
    m_SalonBase = salonMain;
    return this;
}

GameUiObject* SalonFormTop::PanelOf(const SalonHostessInfo& hostess) const {
    for (auto& loader : m_HostessResList)
        if (loader->PanelNo() == hostess.m_TopDrawNo) return loader->UiObject();
    return nullptr;
}

// --- Building

bool SalonFormTop::Init() {
    for (auto& [place, loader] : m_TopResList) {
        loader->UiObject()->SetRaycastTargetOffOtherButton();
        loader->UiObject()->SetActive(true);
    }
    Top("TL2").SetLayerDisp(POINTS, false);
    SetButtonCallbacks();
    for (auto& hostess : Hostesses())
        hostess->m_UpdateSpine = [self = Ref<Form>(this)](SalonHostessInfo& info) {
            if (self) self->UpdateHostess(info);
        };
    AddPanels();
    SetAttendance();
    if (IsTutorial()) m_UpdateTutorial = &Form::UpdateTutolialInit;
    StartFadeIn();
    return true;
}

void SalonFormTop::SetButtonCallbacks() {
    for (auto* place : {"BC", "TR"})
        Top(place).OnClick([self = Ref<Form>(this)](auto*, auto& args) {
            if (self) self->CallbackBtnClick(args.BtnType());
        });
}

// A row that can be moved sideways. The first hostess stands in the middle.
void SalonFormTop::AddPanels() {
    constexpr Vec2 VIEW{1200, 546};
    constexpr float HEIGHT = 800;
    auto* place = Top("BC").Root()->FindBelow("m_guild_club_ch_00_bc_00 (AbsoluteLayout)");
    if (!place) return;
    const auto add = [](const char* name, SceneObject* parent, Vec2 size) {
        auto* object = SceneObject::CreateRect(name, parent);
        object->GetRect()->SetAnchors({0, 0.5f});
        object->GetRect()->SetPivot({0, 0.5f});
        object->GetRect()->SetSizeDelta(size);
        return object;
    };
    auto* view = add("scr", place, VIEW);
    const auto count = static_cast<float>(m_HostessResList.size());
    auto* range = add("Range", view, {SalonDefine::HOSTESS_TOP_X_OFFSET * count, HEIGHT});
    auto* area = view->Add<ScrollArea>();
    area->m_Content = m_Row = range->GetRect();
    area->m_Vertical = area->m_Elastic = false;
    for (size_t i = 0; i < m_HostessResList.size(); ++i) {
        GameUiObject& panel = *m_HostessResList[i]->UiObject();
        const int32_t no = m_HostessResList[i]->PanelNo();
        const int32_t column = no == 0 ? 1 : no == 1 ? 0 : static_cast<int32_t>(i);
        auto* root = panel.Root();
        root->SetName(root->Name() + ToTextPadded(no, 2));
        root->SetParent(range);
        root->GetRect()->SetAnchors({0, 0});
        root->GetRect()->SetPivot({0, 0});
        root->SetLocalScale(1);
        root->GetRect()->SetAnchoredPosition(
            {SalonDefine::HOSTESS_TOP_X_OFFSET * static_cast<float>(column), SalonDefine::HOSTESS_TOP_Y_OFFSET});
        for (int32_t text = 0; text < 3; ++text) panel.SetText(text, "");
        panel.SetBtnText(eUiBtnType::Btn01, GameMessage::GetUiMes(ui_SalonInvite));
        panel.SetBtnText(eUiBtnType::Btn02, GameMessage::GetUiMes(ui_SalonGoOut));
        panel.SetButtonCallbackAll(
            {},
            [self = Ref<Form>(this)](auto*, auto& args) {
                if (self) self->CallbackLadyCdAnimEnd(args.Id(), args.BtnType());
            },
            [self = Ref<Form>(this)](auto*, auto&) {
                if (self) self->CallbackDesignate();
            },
            no);
        panel.SetRaycastTargetOffOtherButton();
        for (auto& button : panel.ButtonList())
            if (button) button->SetOnClickSeReq(-1);
        panel.SetLayerDisp(FIRST_ICON, false);
        panel.SetLayerDisp(FIRST_GLOW, false);
        panel.SetActive(false);
    }
}

void SalonFormTop::SetAttendance() {
    m_FrontHostessId = Hostesses().empty() ? -1 : Hostesses().front()->m_HostessId;
    for (auto& hostess : Hostesses()) {
        GameUiObject* panel = PanelOf(*hostess);
        if (!panel) continue;
        panel->SetActive(false);
        hostess->UpdateDesignate();
        hostess->InitToqSceneSpineTransform();
        if (hostess->m_Attribute > ParamSalonHostess::eAttribute::NONE &&
            hostess->m_Attribute < ParamSalonHostess::eAttribute::NUM) {
            hostess->m_FontColor = "<color=#000000>";
            panel->SetTextureSlice("img_m_guild_club_frm_00", "img_m_guild_club_frm_00");
        }
        DrawHostessInfo(*hostess);
        auto* entry = SalonNetData::GetWorkingHostessInfo(hostess->m_HostessId);
        const bool first = entry && entry->firstFlg > 0;
        for (auto* part : {QUESTS, QUESTS_GLOW}) panel->SetLayerDisp(part, !hostess->m_Designate);
        for (auto* part : {FIRST_ICON, FIRST_GLOW}) panel->SetLayerDisp(part, first);
        if (first) panel->SetLayerAnime("sw_anim_m_guild_club_firstplay_eff_kira_07", "lo_go", "lo_en", true);
        if (!hostess->m_Designate)
            panel->SetLayerAnime("sw_anim_m_guild_club_btn_ef_ef_kira_07", "lo_go", "lo_en", true);
    }
    m_Update = &Form::UpdateMain;
}

void SalonFormTop::DrawHostessInfo(const SalonHostessInfo& hostess) {
    GameUiObject* panel = PanelOf(hostess);
    if (!panel) return;
    panel->SetText(0, hostess.m_FontColor + hostess.m_Name + "</color>");
    panel->SetText(1, "Lv." + hostess.m_FontColor + ToText(hostess.m_Level) + "</color>");
    panel->SetSibilingLayerAnimeLabelPer("sw_anim_m_guild_club_gage_lv_gage_m_guild_club_lv_cover", "s_00", "e_00",
                                         IntimacyRate(hostess.m_Intimacy));
}

// --- Coming and going

void SalonFormTop::ForMoving(const std::function<void(GameUiObject&, const char* part)>& act) const {
    act(Top("BC"), "root_m_guild_club_top_bc_m_guild_club_ch_00_bc_02");
    for (auto& hostess : Hostesses())
        if (auto* panel = PanelOf(*hostess)) act(*panel, PANEL);
    act(Top("TL2"), POINTS);
    act(Top("TR"), "root_m_guild_club_top_tr_con_btn_02");
}

void SalonFormTop::FadeInFunc() {
    GameManager::FadeIn(SceneHome::GetNowScene(), GameManager::FADE_SEC_DEFAULT);
    for (auto& [place, loader] : m_TopResList) loader->UiObject()->SetActive(place != "TL");
    Top("TL2").SetLayerDisp(POINTS, true);
    SetButtonCallbacks();
    for (auto& hostess : Hostesses())
        if (auto* panel = PanelOf(*hostess)) {
            panel->SetLayerAnime(PANEL, "s_00", "s_00", false);
            panel->SetActive(true);
        }
    Top("TL2").SetLayerAnime(POINTS, "s_00", "s_00", false);
    HostessDraw(true);
    Top("TL2").SetAddView(m_CardImage->RootLayout(), "sw_temp_res_card_item_00_res_card_item_00");
    Top("TL2").SetAddView(m_PointImage->RootLayout(), "sw_temp_res_card_item_01_res_card_item_01");
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(true);
    m_FadeInFunc = &Form::FadeInWait;
}

void SalonFormTop::FadeInWait() {
    if (GameManager::IsFading()) return;
    ForMoving([](auto& layout, auto* part) { layout.SetLayerAnime(part, "s_00", "e_00", false); });
    TopButtonEnable(true);
    m_FadeInFunc = nullptr;
}

void SalonFormTop::UiOut() {
    ForMoving([](auto& layout, auto* part) { layout.SetLayerAnime(part, "s_02", "e_02", false); });
}
bool SalonFormTop::IsUiOut() const {
    bool out = true;
    ForMoving([&](auto& layout, auto* part) {
        if (layout.GetActive() && layout.GetLayerDisp(part) && IsMoving(layout, part)) out = false;
    });
    return out;
}

void SalonFormTop::HostessDraw(bool show) {
    for (auto& hostess : Hostesses())
        if (hostess->m_SpineModData) hostess->m_SpineModData->SetActive(show);
}
void SalonFormTop::Release() {
    for (auto& hostess : Hostesses()) hostess->SpineDelete();
}

void SalonFormTop::TopButtonEnable(bool on) {
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(on);
    if (m_SalonBase) m_SalonBase->SetBarsTouch(on);
    Top("TR").SetBtnRaycastTarget("con_btn_02", on);
    for (auto& loader : m_HostessResList)
        for (auto* button : {"btn_m_guild_club_dummy", "con_btn_01", "con_btn_02"})
            loader->UiObject()->SetBtnRaycastTarget(button, on);
}

void SalonFormTop::SetIsTimeTableOn(bool on) {
    m_IsTimeTableOn = on;
    if (!on) TopButtonEnable(true);
}

// --- Each frame

bool SalonFormTop::MainUpdate() {
    if (GameSceneBase::ChkErrorAccess()) m_End = true;
    if (m_End) return false;
    for (auto* arrow : {"sw_anim_m_guild_club_arrow_con_btn_13", "sw_anim_m_guild_club_arrow_con_btn_14"})
        Top("BC").SetLayerDisp(arrow, false);
    for (auto& hostess : Hostesses()) hostess->m_UpdateSpine(*hostess);
    if (m_UpdateTutorial) (this->*m_UpdateTutorial)();
    (this->*m_Update)();
    return true;
}

void SalonFormTop::UpdateHostess(SalonHostessInfo& hostess) {
    switch (hostess.m_SpineStep) {
        case eSpineStep::INIT: {
            auto& info = *SalonMenuBase::Info();
            auto model = info.m_HostessDlImageList.find(hostess.m_HostessId);
            if (model == info.m_HostessDlImageList.end()) break;
            if (SceneObject* made = model->second->SpineObject())
                hostess.m_SpineStep = hostess.InitSpine(made) ? eSpineStep::WAIT : eSpineStep::INIT;
            else if (info.m_ImageResource && info.m_ImageResource->IsLoaded())
                hostess.m_SpineStep = eSpineStep::MAIN;  // there is no such model
            break;
        }
        case eSpineStep::WAIT:
            if (!hostess.InitSpineWait()) break;
            hostess.InitToqSceneSpineTransform();
            hostess.m_SpineStep = eSpineStep::MAIN;
            break;
        default:
            DrawHostessInfo(hostess);
            hostess.UpdateMotionChange();
    }
}

void SalonFormTop::UpdateMain() {
    if (m_FadeInFunc) (this->*m_FadeInFunc)();
    for (auto& hostess : Hostesses()) {
        GameUiObject* panel = PanelOf(*hostess);
        hostess->SetDrawPosition(m_FrontHostessId, m_Row ? m_Row->AnchoredPosition().x : 0);
        if (!panel) continue;
        const bool front = std::abs(hostess->m_PositionScale - 1) < 1e-5f;
        panel->SetLayerDisp(DESIGNATE, front);
        for (auto* part : {QUESTS, QUESTS_GLOW}) panel->SetLayerDisp(part, front && !hostess->m_Designate);
        if (auto* view = panel->GetViewbase(PANEL)) {
            const float step = GameUpdate::GetFrameSec(), scale = hostess->m_PositionScale;
            const float next = view->ScaleX() + std::clamp(scale - view->ScaleX(), -step, step);
            view->SetScaleX(next);
            view->SetScaleY(next);
        }
    }
}

// --- Touches

void SalonFormTop::CallbackBtnClick(eUiBtnType type) {
    if (m_SalonBase) m_SalonBase->CallbackFastTopBtn();
    m_BtnPressWait = false;  // nothing waits for this button's animation
    if (!IsMainUpdate() || m_IsTimeTableOn) return;
    GameSound::Instance()->PlaySeSys(eSeSys::CABA_DEC);
    TopButtonEnable(type != eUiBtnType::Btn02);
    m_IsTimeTableOn = type == eUiBtnType::Btn02;
}

void SalonFormTop::CallbackDesignate() {
    if (m_SalonBase) m_SalonBase->CallbackFastTopBtn();
}

void SalonFormTop::UpdateAttendanceAnnounce() {
    ShowQuestion({.text = ComMes(common_SalonHostChanged), .title = ComMes(common_SalonNews), .buttons = eAsk::OK});
    BackToMain();
}
void SalonFormTop::UpdateShiftTableInit() {
    m_ShiftTable.clear();
    for (auto& hostess : SalonMenuBase::Info()->m_AllHostessList)
        if (hostess->m_HostessId > 0) m_ShiftTable[hostess->m_HostessId] = {};
}
// Then he is back among the hostesses.
void SalonFormTop::ShowNotice(const std::string& text) {
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogOk(eDialogSize::SIZE_S, text, {},
                                   GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM));
            dialog.SetOkSe(eSeSys::CABA_DEC);
        },
        this, &Form::BackToMain);
    m_Update = &Form::UpdateDialogWait;
}

void SalonFormTop::CallbackLadyCdAnimEnd(int32_t panelNo, eUiBtnType type) {
    if (m_IsTimeTableOn || m_ZoveradOut) return;
    m_BtnPressWait = false;
    if (m_SelHostessId != -1 || !IsMainUpdate()) return;
    if (IsTutorial() && m_UpdateTutorial && m_UpdateTutorial != &Form::TutorialStep1_3) return;
    GameSound::Instance()->PlaySeSys(eSeSys::CABA_DEC);
    if (type == eUiBtnType::Btn02) {
        using Quest = MenuQuest2Types;
        SceneHome::Transition(
            SceneHome::SceneTab::SCENE_QUEST,
            New<Quest::QuestArgumentInfo>(Quest::eTabKind::SUB, "", -1, SalonDefine::DATE_QUEST_PART_ID, false));
        return TopButtonEnable(false);
    }
    SalonMenuBase::Info()->SetTouchTopPanel(panelNo);
    SalonHostessInfo* hostess = ByPlace(panelNo);
    if (!hostess) return TopButtonEnable(true);
    const int32_t id = hostess->m_HostessId;
    if (id != m_FrontHostessId || hostess->m_SpineStep != eSpineStep::MAIN) {
        m_FrontHostessId = id;
        return TopButtonEnable(true);
    }
    TopButtonEnable(false);
    if (hostess->Card() <= 0 && !SalonNetData::CheckFirstHostess(id)) {
        return ShowNotice(ComMes(NO_CARD));
    }
    m_HostessSelectIdSave = id;
    hostess->m_Designate ? AskToDesignate(*hostess) : ShowNotice(ComMes(NOT_NOW, {hostess->m_Name}));
}

// --- Designating

void SalonFormTop::AskToDesignate(const SalonHostessInfo& hostess) {
    Ask(
        [&](auto& dialog) {
            if (!SalonNetData::CheckFirstHostess(hostess.m_HostessId))
                dialog.SetDispDialogUse(eRewardKind::ITEM, CARD_ITEM, 1, ComMes(USE_CARD, {hostess.m_Name}), {}, {});
            else
                dialog.SetDispDialogYesNo(eDialogSize::SIZE_M, ComMes(FIRST_TIME, {hostess.m_Name}), {},
                                          GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM));
            dialog.SetYesSe(eSeSys::CABA_DEC);
            if (IsTutorial()) dialog.SetButtonDisable(GameUiDialogMain::eBtnType::NO);
        },
        this, &Form::DesignateAnswered);
    m_Update = &Form::UpdateDialogWait;
}
void SalonFormTop::DesignateAnswered(eUiBtnType answer) {
    if (answer != eUiBtnType::Yes) return BackToMain();
    m_NetDesignate = true;
    m_SelHostessId = m_HostessSelectIdSave;
    GameSound::Instance()->PlaySeSys(eSeSys::CABA_CHOOSE);
    m_Update = &Form::UpdateNetDesignateWait;
}

void SalonFormTop::UpdateNetDesignateWait() {
    if (m_NetDesignate) return;
    SalonNetData::SetFirstHostess(m_SelHostessId);
    m_HostessSelectIdSave = -1;
    UiOut();
    m_Update = &Form::UpdateWait;
}

// The talk is on its way.
void SalonFormTop::UpdateWait() {
    if (m_SalonBase) m_SalonBase->SetBarsHidden(true);
}

void SalonFormTop::BackToMain() {
    m_HostessSelectIdSave = -1;
    TopButtonEnable(true);
    m_Update = &Form::UpdateMain;
}

// --- The first visit

void SalonFormTop::UpdateTutolialInit() {
    TopButtonEnable(false);
    m_UpdateTutorial = &Form::TutorialStep1_1;
}
void SalonFormTop::TutorialStep1_1() {
    if (m_FadeInFunc) return;
    GameTuto::Instance()->SetStepScriptNext();
    m_UpdateTutorial = &Form::TutorialStep1_2;
}
void SalonFormTop::TutorialStep1_2() {
    constexpr int32_t STEP_ZOVERAD_ATTENDANCE = 100;
    if (GameTuto::Instance()->GetStepScriptNeedInput() != STEP_ZOVERAD_ATTENDANCE) return;
    if (GameTuto::Instance()->SetClearAccessReq(Tuto::STEP_TUTO_FLAG010))
        m_UpdateTutorial = &Form::TutorialStep1_3;
    else
        TutorialEnd();
}
void SalonFormTop::TutorialStep1_3() {
    if (GameTuto::Instance()->ChkClearAccessComp()) TutorialEnd();
}
void SalonFormTop::TutorialEnd() {
    TopButtonEnable(true);
    m_UpdateTutorial = nullptr;
    GameTuto::Instance()->SetPlayFinish();
}
