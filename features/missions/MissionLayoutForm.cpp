#include "features/missions/MissionLayoutForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/missions/MissionRules.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollListBase.h"

using Place = MissionLayoutRes::eLayoutAnchorPos;
using Btn = eUiBtnType_;

// --- The layouts

void MissionLayoutRes::ContLoad() {
    static constexpr std::pair<const char*, AnchorPosition> PARTS[] = {{"br", AnchorPosition::RIGHT_BOTTOM},
                                                                       {"bc", AnchorPosition::CENTER_BOTTOM},
                                                                       {"tr", AnchorPosition::RIGHT_TOP},
                                                                       {"cr", AnchorPosition::RIGHT_CENTER},
                                                                       {"fr", AnchorPosition::RIGHT_TOP}};
    m_BgObj = CreateBackground(eCanvasType::BOTTOM);
    m_BgTcObj = CreateUI("Layout/ms_mission/root_ms_mission_bg_tc_layout_root", eCanvasType::BOTTOM, false,
                         AnchorPosition::CENTER_TOP);
    for (size_t i = m_UiObject.size(); i-- > 0;)  // the first one in front
        m_UiObject[i] = CreateUI("Layout/ms_mission/root_ms_mission_" + std::string(PARTS[i].first) + "_layout_root",
                                 eCanvasType::UI, true, PARTS[i].second, true);
    m_CompPanel = CreateUI("Layout/ms_mission/sub_ms_mission_panel_b_layout_root", eCanvasType::NONE);
    m_EffectObj = CreateUI("Layout/c_win/sub_c_win_btn_ef_s_layout_root", eCanvasType::NONE);
    for (auto& title : m_TitlePanel)
        title = CreateUI("Layout/ms_mission/sub_ms_mission_title_layout_root", eCanvasType::NONE);
    m_Chara.Load(m_SpineId);
}

bool MissionLayoutRes::IsResReady() {
    if (m_mode == MODE::WAIT || !m_Chara.IsReady("menu_mission")) return false;
    if (!std::exchange(m_Arranged, true)) {
        for (auto [part, layer] : {std::pair{m_UiObject[Place::bc].Get(), "root_ms_mission_bc_img_ms_mission_obi_2"},
                                   {m_UiObject[Place::tr].Get(), "root_ms_mission_tr_set_ms_mission_hd"},
                                   {m_UiObject[Place::br].Get(), "root_ms_mission_br_con_btn_04"},
                                   {m_BgTcObj.Get(), "root_ms_mission_bg_tc_img_ms_mission_obi_1"}}) {
            part->SetInOutLayer(layer);
            part->SetInOutAnimReq("s_00", "s_00");
        }
        TitleSize = UiScrollCell::SizeOf(m_TitlePanel[0]);
    }
    return HomeResBase::IsResReady();
}

void MissionLayoutRes::Destroy() {
    m_Chara.Release();
    HomeResBase::Destroy();
    m_UiObject = {}, m_TitlePanel = {};
    m_BgObj = m_BgTcObj = m_CompPanel = m_EffectObj = nullptr;
}

// --- The form

void MissionLayoutForm::JobExec() {
    if (!m_MissionRes || !m_MissionRes->m_BgObj) return;
    m_MissionRes->m_Chara.SpineMoveUpdate();
    if (m_Mode == MODE::INIT) {
        Ui(Place::tr).AfterClick(Late(this, &MissionLayoutForm::CallBackBtnDecideTRLayout));
        Ui(Place::br).AfterClick([self = Ref(this)](auto*, auto& args) {
            if (!self || args.BtnType() != Btn::Btn04) return;
            self->SetMissionData({});
            if (self->PushAllGet) self->PushAllGet();
        });
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT) {
        InitializeLayout();
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::IDLE) {
        SecretaryWait();
    }
}

void MissionLayoutForm::InitializeLayout() {
    GameSound::Instance()->LoadVoice(SECRETARY_VOICE_FILE, VOICE_ID);
    for (int32_t i = 0; i < TAB_NUM; ++i)
        if (auto* tab = Ui(Place::tr).GetButton(static_cast<eUiBtnType>(Btn::Btn00 + i)))
            tab->SetOnClickSeReq(eSeSys::TAB_SELECT);
    Ui(Place::br).SetBtnText(eUiBtnType::Btn04, UiMes(ui_ReceiveAll));
    TabTextureSet();
    for (auto* part : {&Ui(Place::bc), &Ui(Place::tr), &Ui(Place::br), m_MissionRes->m_BgTcObj.Get()})
        part->SetInOutAnimReq("s_00", "e_00");
    m_MissionRes->m_Chara.SpineMoveIn();
    SecretaryUpdate(eSecretaryBehavior::START_00);
}

void MissionLayoutForm::SetMissionData(const Missions& rows) {
    const bool any = std::ranges::any_of(rows, [](auto& mission) { return mission && mission->IsClaimable(); });
    Ui(Place::br).SetButtonForceOff(eUiBtnType::Btn04, any);
}
void MissionLayoutForm::SetScrollText(const std::string& text) { Ui(Place::cr).SetText(0, text); }

void MissionLayoutForm::SetActive(bool active) {
    m_Active = active;
    if (!m_MissionRes) return;
    for (auto& part : m_MissionRes->m_UiObject)
        if (part) part->SetRaycastTargetTemp(active);
}
void MissionLayoutForm::SetOutAnim() {
    for (auto* part : {&Ui(Place::bc), &Ui(Place::tr), &Ui(Place::br), m_MissionRes->m_BgTcObj.Get()})
        part->SetInOutAnimReq("s_02", "e_02");
    m_MissionRes->m_Chara.SpineMoveOut();
}
void MissionLayoutForm::Destroy() {
    m_Mode = MODE::END;
    FormBase::Destroy();
    if (std::exchange(m_MissionRes, nullptr)) GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
}

// --- Tabs

void MissionLayoutForm::InitKbnList(const MenuMission2Types::Lists& lists) {
    KbnList = MissionRules::MakeTabs(lists);
    if (!Tab()) m_NowTab = eBtnTab::DAILY, m_TabScrollValue = 0;  // its missions are over
    if (m_Mode == MODE::IDLE) TabTextureSet();
}
void MissionLayoutForm::TabSearchSet(eBtnTab btnTab) {
    m_NowTab = MissionRules::TabSearch(KbnList, btnTab);
    m_TabScrollValue = MissionRules::TabPlace(m_NowTab) / TAB_NUM * TAB_NUM;
}
const MissionLayoutForm::KbnData* MissionLayoutForm::Tab() const {
    const auto place = static_cast<size_t>(MissionRules::TabPlace(m_NowTab));
    return place < KbnList.size() ? &KbnList[place] : nullptr;
}

void MissionLayoutForm::TabTextureSet() {
    static constexpr std::pair<eAchieveKbn, int32_t> LABELS[] = {
        {eAchieveKbn::PERMANENT, 55},           {eAchieveKbn::DAILY, 56},
        {eAchieveKbn::LEVEL_UP_EVENT, 58},      {eAchieveKbn::ITEM_COLLECTION_EVENT, 59},
        {eAchieveKbn::SCRATCH_EVENT, 60},       {eAchieveKbn::GVG_EVENT, 61},
        {eAchieveKbn::RAID_EVENT, 62},          {eAchieveKbn::CIRCLING_EVENT, 346},
        {eAchieveKbn::CAMPAIGN_1, 349},         {eAchieveKbn::CAMPAIGN_2, 349},
        {eAchieveKbn::SPECIAL_CAMPAIGN_1, 349}, {eAchieveKbn::RESERVE_1, 353},
        {eAchieveKbn::RESERVE_2, 354},          {eAchieveKbn::RESERVE_3, 355},
        {eAchieveKbn::RESERVE_4, 356},          {eAchieveKbn::RESERVE_5, 357}};
    auto& bar = Ui(Place::tr);
    const auto count = static_cast<int32_t>(KbnList.size());
    for (int32_t i = 0; i < TAB_NUM; ++i) {
        const auto type = static_cast<eUiBtnType>(Btn::Btn00 + i);
        auto* button = bar.GetButton(type);
        if (!button) continue;
        const int32_t place = m_TabScrollValue + i;
        button->SetVisible(place < count);
        if (place >= count) continue;
        auto label = std::ranges::find(LABELS, KbnList[static_cast<size_t>(place)].achieveKbn,
                                       [](auto& row) { return row.first; });
        if (label != std::end(LABELS)) bar.SetBtnText(type, UiMes(label->second));
        const bool on = place == MissionRules::TabPlace(m_NowTab);
        for (const char* face : {"btn", "btn_ef"})
            bar.SetTextureSlice("layer", on ? "btn_ms_mission_tab_on" : "btn_ms_mission_tab_off", face,
                                "con_btn_" + ToTextPadded(i, 2));
        button->SetEnableTouch(!on);
    }
    for (auto [type, name, more] : {std::tuple{Btn::Btn05, "con_btn_05", m_TabScrollValue + TAB_NUM < count},
                                    {Btn::Btn06, "con_btn_06", m_TabScrollValue > 0}}) {
        auto* arrow = bar.GetButton(type);
        if (!arrow) continue;
        arrow->SetVisible(more);
        if (more) bar.SetLayerAnime("sw_anim_ms_mission_arrow_" + std::string(name), "logo_act", "loen_act", true);
    }
}

void MissionLayoutForm::SetTabScroll(int32_t first) {
    m_TabScrollValue = std::max(first, 0);
    TabTextureSet();
}
void MissionLayoutForm::NewBadgeAddLayout(GameUiObject* badge, int32_t num) {
    Ui(Place::tr).SetAddLayout("c_parts_notice_0" + ToText(num), badge);
}

void MissionLayoutForm::CallBackBtnDecideTRLayout(eUiBtnType type) {
    if (type >= Btn::Btn00 && type < Btn::Btn00 + TAB_NUM) return Choose(m_TabScrollValue + type - Btn::Btn00);
    if (type != Btn::Btn05 && type != Btn::Btn06) return;
    m_TabScrollValue = std::max(m_TabScrollValue + (type == Btn::Btn05 ? TAB_NUM : -TAB_NUM), 0);
    if (TabScrollUpdateFunc) TabScrollUpdateFunc();
    Choose(m_TabScrollValue);
}
void MissionLayoutForm::Choose(int32_t place) {
    m_NowTab = MissionRules::TabValue(place);
    TabTextureSet();
    if (TabChangeUpdate) TabChangeUpdate(m_NowTab);
}

// --- Panels without cells

void MissionLayoutForm::BeginAddView() {
    auto& support = *Ui(Place::fr).UiBase()->ScrollSp();
    support.RemoveAllView();
    support.BeginAddView();
}
void MissionLayoutForm::AddPanel(GameUiObject& panel) {
    constexpr Vec2 SIZE{560, 112};
    Ui(Place::fr).UiBase()->ScrollSp()->AddViewV(panel.Root(), SIZE.x, SIZE.y);
}
void MissionLayoutForm::EndAddView() {
    constexpr float MARGIN = 70;
    auto& support = *Ui(Place::fr).UiBase()->ScrollSp();
    support.EndAddView();
    SetScrollText(support.ContentHeight() <= 0 ? ComMes(common_NoMissions) : "");
    support.SetContentHeight(support.ContentHeight() + MARGIN);
}

// --- The new ones of a tab

Ptr<MissionNewBadgeRes> MissionNewBadgeRes::Setup(const std::string& path) {
    m_UiObject = CreateUI(path, eCanvasType::NONE);
    return this;
}
void MissionNewBadgeForm::Setup(Ptr<MissionNewBadgeRes> res) {
    m_Res = std::move(res);
    m_Res->m_UiObject->SetInOutLayer("sub_c_parts_notice_set_c_parts_notice_txt");
    SetNewNum(0);
}
void MissionNewBadgeForm::SetNewNum(int32_t num) {
    m_Res->m_UiObject->SetText(0, num);
    m_Res->m_UiObject->SetActive(num > 0);
}
void MissionNewBadgeForm::SetActive(bool active) {
    if (m_Res) m_Res->m_UiObject->SetRaycastTargetTemp(active);
}
void MissionNewBadgeForm::Destroy() {
    FormBase::Destroy();
    if (auto res = std::exchange(m_Res, nullptr)) res->Destroy();
}

// --- The secretary

void MissionLayoutForm::SecretaryUpdate(eSecretaryBehavior behavior) {
    static constexpr struct {
        const char *motion, *skin;
        int32_t voice = -1;
    } REACTIONS[] = {{"10_atk", "10_sml", eVoice::TALK_HOME_LOW},
                     {"30_dmg", "30_spr"},
                     {"30_dmg", "30_spr"},
                     {"30_dmg", "10_sml"},
                     {"30_dmg", "00_nml", eVoice::TALK_HOME_HIGH}};
    m_SpineWaitSec = 0;
    auto& reaction = REACTIONS[behavior];
    m_MissionRes->m_Chara.React(reaction.motion, reaction.skin);
    if (reaction.voice >= 0) GameSound::Instance()->PlayVoice(static_cast<eVoice>(reaction.voice), VOICE_ID);
}
void MissionLayoutForm::SecretaryWait() {
    m_SpineWaitSec += Clock::FrameSeconds();
    if (m_SpineWaitSec >= TOUCH_WAIT_SEC && m_Active && m_MissionRes->m_Chara.IsTouched())
        SecretaryUpdate(eSecretaryBehavior::TOUTCH_00);
    else if (m_SpineWaitSec > SECRETARY_WAIT_SECOND)
        SecretaryUpdate(eSecretaryBehavior::WAIT_00);
}
