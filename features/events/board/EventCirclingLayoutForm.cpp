#include "features/events/board/EventCirclingLayoutForm.h"

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/ranking/NetRankingCache.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "ui/UiBadges.h"
#include "ui/home/HomeUtil.h"

using Form = EventCirclingLayoutForm;
using Btn = eUiBtnType_;
using Format = ImageName::Event::eFormat;

namespace {
constexpr const char *DICE_GLOW = "sw_set_m_event_rote_br_sw_anim_m_event_rote_dice0_ef",
                     *INFO_TEXT = "sw_set_m_event_rote_tl_sw_set_m_event_rote_infotxt",
                     *BALLOON = "sw_anim_m_event_rote_orbset_set_m_event_rote_orbnum",
                     *WEAK_BAND = "sub_m_event_rote_obi_img_m_travel_event_obi_04",
                     *STRONG_BAND = "sub_m_event_rote_obi2_img_m_travel_event_obi_set_04_b";
std::string Digits(const char* slice, int32_t number) { return slice + ToTextPadded(number, 2); }
ParamPerson* HostPerson(const UserQuestOpList& event) {
    auto* chara = GameParam::GetCharaFromDataIdOrNull(event.mCharaId);
    return chara ? chara->GetPerson(true) : nullptr;
}
}  // namespace

Form::EventCirclingLayoutForm() = default;
Form::~EventCirclingLayoutForm() = default;

bool Form::IsRunning(DateTime end) { return end > GameClock::ServerNow(); }

void Form::Setup(MenuEventBase::Event_t& event, int32_t dispMode, bool closed) {
    m_questOpData = &event, m_DispMode = dispMode, m_IsClose = closed;
}

// --- Setting up

void Form::ContInitStart() {
    auto& event = *m_questOpData;
    if (auto* host = m_Res->SpineObj()) {
        host->SetDepth(SPINE_DEPTH);
        host->SetAlpha(IsInfo() ? 1 : 0);
        host->SetActiveFg(true);
    }
    if (auto* person = HostPerson(event); person && !person->GetVoiceFileName().empty())
        GameSound::Instance()->LoadVoice(person->GetVoiceFileName(), VOICE_ID);
    AddDice();
    auto& corner = Ui(eUI::TL);
    Ui(eUI::CC7).SetText(0, ComMes(common_CyclingBonusTime));
    Ui(eUI::CC8).SetText(0, ComMes(common_CyclingBoostTime));
    corner.SetText(1, UtilEvent::GetPeriodStr_To(event.eventEndDt));
    for (int32_t text : {2, 3, 4}) corner.SetText(text, "");
    corner.SetBtnText(Btn::Btn05, UiMes(ui_RankingBtn002));
    UpDateAchieveText(event.achieveClearCount, event.achieveRewardCount, event.achieveCount);
    Ui(eUI::BC).SetBtnText(Btn::Btn03, UiMes(ui_RoteLapReward));
    m_Res->LoadPicture(eUI::BL, ImageNameExtension::EventGachaBannerName(event), {"gacha", "gacha_chance"});
    m_Res->LoadPicture(eUI::BL, ImageNameExtension::EventShopBannerName(event), {"shop"});
    m_Res->LoadPicture(eUI::BC, "res_mtrl_event_rw_" + ToTextPadded(event.imageId2, 8) + ".png",
                       {"res_mtrl_event_rw_00600300"});
    ShowItem(event.itemId1, "res_item", 0);
    ShowItem(event.itemId2, "res_item_2", 2);
    UpdateCriclingNum();
    StartBonusDisplay();
    UpDateEventItemHaveText();
    Ui(eUI::CC5).SetText(0, ComMes(common_CyclingBranch));
    DiceBtnTextUpdate();
    ChangeLayout();
    m_InitEnd = true;
    m_TouchOn.fill(true);
    ApplyTouch();
}

void Form::ShowItem(int32_t itemId, const char* image, int32_t text) {
    auto& ui = Ui(eUI::BC1);
    ui.SetImageDisp(image, itemId > 0);
    if (itemId > 0) HomeUtil::GetRewardTexture(eRewardKind::ITEM, itemId, ui.GetRawImageEx(image));
    ui.SetTextBestFit(text, true);
}

void Form::ContRelease() {
    StopGaugeSound();
    auto* sound = GameSound::Instance();
    if (m_DiceLoopSeNo >= 0) sound->StopSeEventLoop(std::exchange(m_DiceLoopSeNo, -1));
    UtilGame::SafeRelease(m_UiNoticeLayout);
    if (auto effect = std::exchange(m_ScreenEffectObj, nullptr)) effect->SetDestroy();
    sound->UnloadVoiceFile(VOICE_ID);
    HomeForm::ContRelease();
}

void Form::SetActive(bool active) {
    m_Active = active;
    ApplyTouch();
}
void Form::SetControls(bool on) {
    m_ControlsOn = on;
    ApplyTouch();
}
void Form::ApplyTouch() {
    if (!m_InitEnd || !m_Res || !m_Res->IsThere()) return;
    for (size_t i = 0; i < eUI::NUM; ++i) {
        const bool control = i >= eUI::BL && i <= eUI::BC, on = m_Active && (m_ControlsOn || !control);
        if (std::exchange(m_TouchOn[i], on) != on) Ui(static_cast<eUI>(i)).SetRaycastTargetTemp(on);
    }
}
void Form::SetDispActive(bool on) {
    m_Res->SetDispActive(on);
    if (auto* host = m_Res->SpineObj()) host->SetCameraEnabled(on);
    if (m_ScreenEffectObj) m_ScreenEffectObj->SetForcedDispClearReq(!on);
    if (on && m_Mode != MODE::DICE_THROW) Ui(eUI::CC3).SetActive(false);
    // What lies over all else only while it is played.
    if (on && m_Mode != MODE::WAIT_BONUS_ANIME) Ui(eUI::CC7).SetActive(false);
    if (on && m_Mode != MODE::WAIT_BOOST_ANIME) Ui(eUI::CC8).SetActive(false);
    if (on) Ui(eUI::AUTO_STOP).SetActive(false);
}

// --- Each frame

void Form::ContWaitMain() {
    m_Touched = m_Tap.Step();
    if (auto* host = m_Res->SpineObj()) host->ContMain();
    switch (m_Mode) {
        case MODE::UPDATE:
            TouchHost();
            if (m_CircleBonusPoint != m_CircleBonusPointBak) SetGauge();
            break;
        case MODE::DICE_THROW:
            ContDice();
            break;
        case MODE::WAIT_BONUS_ANIME:
            Ui(eUI::CC7).ContTaskUpdate();
            break;
        case MODE::WAIT_BOOST_ANIME:
            Ui(eUI::CC8).ContTaskUpdate();
            break;
        case MODE::CHANGE_LAYOUT:
            if (Ui(eUI::BR).ChkInOutAnimPlayingAll()) break;
            m_Mode = MODE::UPDATE;
            ChangeLayout();
            AnimTemporalIn();
            break;
    }
    DiceBtnTextUpdate();
    ContBoost();
    ContBonusTime();
    ContChance();
    if (m_GaugeUpSeID >= 0 && !Ui(eUI::TC).ChkLayerAnimePlayingSibling("sw_anim_m_event_rote_bonusgauge_gauge_bar"))
        StopGaugeSound();
}

void Form::TouchHost() {
    constexpr int32_t RARE = 3, HOME_VOICE = eVoice::TALK_HOME_LOW - 1;
    auto* host = m_Res->SpineObj();
    auto* input = InputManager::Instance();
    auto* touch = input ? input->GetTouchInfo(0) : nullptr;
    if (!touch || !touch->IsBegan() || !IsInfo() || !m_SpineVoicePlayFlg || !host || host->IsSetNextAnim() ||
        GameSound::Instance()->ChkVoicePlay(eVoice::NONE, VOICE_ID) || !host->CheckSpineCollider(touch->position))
        return;
    using Use = GameUiSpine::eSpineAnimType;
    const bool provoke = m_NextPlayAnim == eSpineAnim::PROVOCATE;
    host->SetAnimeName(provoke ? "50_prv" : "10_atk", false, Use::BATTLE, provoke ? "10_sml" : "20_ang");
    host->SetNextAnimeName("00_wait", true, Use::MENU, "00_nml");
    auto* chara = GameParam::GetCharaFromDataIdOrNull(m_questOpData->mCharaId);
    const bool rare = chara && chara->GetParam(ParamChara::RARITY) >= RARE;
    m_NextPlayAnim = rare && !provoke ? eSpineAnim::PROVOCATE : eSpineAnim::ATACK;
    if (auto* person = HostPerson(*m_questOpData))
        GameSound::Instance()->PlayVoice(static_cast<eVoice>(HOME_VOICE + std::clamp(person->m_KizunaLevelNow, 1, 3)),
                                         VOICE_ID);
}

// --- Coming and going

namespace {
// How a part moves on the two pages: + in, - out, x away at once, . not at all. In the order of IN, OUT, TEMPORAL_OUT,
// TEMPORAL_IN; the second letter is that of EXPLORE.
struct Movement {
    Form::eUI part;
    const char* ways[4];
};
constexpr Movement MOVEMENTS[] = {{Form::eUI::CC, {"++", "--", "..", ".."}}, {Form::eUI::BL, {"+x", "-x", "-x", "+x"}},
                                  {Form::eUI::BC, {"+x", "-x", "-x", "+x"}}, {Form::eUI::BC1, {"++", "--", "--", "++"}},
                                  {Form::eUI::BR, {"++", "--", "--", "++"}}, {Form::eUI::TR, {"++", "--", "--", "++"}},
                                  {Form::eUI::TL, {"+x", "-x", "-x", "+x"}}, {Form::eUI::TC, {"++", "--", "-.", "++"}},
                                  {Form::eUI::CL, {"+-", "-x", "--", "+x"}}, {Form::eUI::CR, {"+-", "-x", "--", "+x"}}};
}  // namespace

void Form::Move(eMove move) {
    for (auto& [part, ways] : MOVEMENTS) {
        if (m_IsClose && part == eUI::BL && move == eMove::IN && IsInfo()) continue;
        switch (ways[move][m_DispMode]) {
            case '+':
                Ui(part).SetInOutAnimReq("s_00", "e_00");
                break;
            case '-':
                Ui(part).SetInOutAnimReq("s_02", "e_02");
                break;
            case 'x':
                Ui(part).SetInOutAnimReq("e_02", "e_02");
                break;
        }
    }
    const bool in = move == eMove::IN || move == eMove::TEMPORAL_IN;
    ShowExplore(in && IsInfo() && !m_IsClose);
    if (!in || !IsInfo()) return;
    auto& corner = Ui(eUI::TL);
    corner.SetLayerDisp(INFO_TEXT, m_IsClose);
    if (!m_IsClose) return;
    Ui(eUI::BR).SetLayerDisp(BALLOON, false);
    corner.SetText(6, ComMes(common_General_CloseEvent_Msg, {m_questOpData->endDt.ToText("MM/dd HH:mm")}));
    Ui(eUI::BR).SetButtonEnableTouchAndGray(Btn::Btn00, false);
    corner.SetButtonEnableTouchAndGray(Btn::Btn02, false);
}
void Form::ShowExplore(bool shown) {
    auto& ui = Ui(eUI::BR);
    ui.SetLayerDisp(DICE_GLOW, shown);
    if (!shown) return;
    ui.SetLayerAnime("sw_anim_m_event_rote_dice0_ef_btn_m_event_rote_dice0", "lo_go", "lo_en", true);
    ui.SetLayerAnime("sw_anim_m_event_rote_dice0_ef_btn_m_event_rote_dice0_ef", "lo_go", "lo_en", true);
}

void Form::AnimTemporalOut() {
    if (std::exchange(m_OutUiObjectFlg, true)) return;
    Move(eMove::TEMPORAL_OUT);
    if (auto* host = m_Res->SpineObj(); host && IsInfo())
        host->MoveSpineAnim({}, {MOVE_SPINE_VALUE, 0, 0}, MOVE_SPINE_TIME, false);
}
void Form::AnimTemporalIn() {
    if (!std::exchange(m_OutUiObjectFlg, false)) return;
    Move(eMove::TEMPORAL_IN);
    if (auto* host = m_Res->SpineObj(); host && IsInfo())
        host->MoveSpineAnim({MOVE_SPINE_VALUE, 0, 0}, {}, MOVE_SPINE_TIME, true);
}

void Form::ChangeDispMode(int32_t mode) {
    AnimTemporalOut();
    m_Mode = MODE::CHANGE_LAYOUT;
    m_DispMode = mode;
}

void Form::ChangeLayout() {
    const bool info = IsInfo(), autoPlay = GameOption::m_CirclingAutoPlayFlg;
    const auto show = [&](eUI part, int32_t button, bool shown) {
        Ui(part).SetButtonVisible(static_cast<eUiBtnType>(button), shown);
    };
    show(eUI::BL, Btn::Btn01, info && m_questOpData->chanceFlg != 1);
    show(eUI::BL, Btn::Btn02, info && m_questOpData->chanceFlg == 1);
    show(eUI::TR, Btn::Btn02, !info);
    show(eUI::BR, Btn::Btn00, info);
    for (int32_t button : {Btn::Btn01, Btn::Btn02, Btn::Btn03}) show(eUI::BR, button, !info);
    show(eUI::BR, Btn::Btn04, !info && autoPlay);
    show(eUI::BR, Btn::Btn05, !info && !autoPlay);
    Ui(eUI::BR).SetLayerDisp("double_dice_num", !info);
    UpdateStaminaBalloon();
}

// --- Texts

void Form::UpDateAchieveText(int32_t clear, int32_t reward, int32_t max) {
    m_questOpData->achieveClearCount = clear, m_questOpData->achieveRewardCount = reward,
    m_questOpData->achieveCount = max;
    Ui(eUI::TL).SetText(0, ComMes(common_NowAndMax, {clear + reward, max}));
    if (reward < 1)
        UtilGame::SafeRelease(m_UiNoticeLayout);
    else if (!m_UiNoticeLayout)
        m_UiNoticeLayout =
            UiNoticeLayout::Create(&Ui(eUI::TL), "temp_c_parts_notice", UiNoticeLayout::eUseType::EXCLAMATION);
}

void Form::UpDateEventItemHaveText() {
    const auto owned = [](int32_t id) { return GameUser::GetOwnerItemNumFromDbId(id); };
    Ui(eUI::BR).SetButtonEnableTouchAndGray(Btn::Btn03, owned(eItemList::DOUBLE_DICE) > 0);
    auto* dice = GameUser::GetOwnerItemFromDbIdOrNull(eItemList::DOUBLE_DICE);
    Ui(eUI::BR).SetText(2, dice ? dice->GetHaveNumText() : "0");
    auto& items = Ui(eUI::BC1);
    std::string second = "0";
    for (auto [id, text] : {std::pair{m_questOpData->itemId1, 0}, {m_questOpData->itemId2, 2}}) {
        const bool known = id > 0 && GameParam::GetItemFromDataIdOrNull(id);
        const std::string count = known ? UtilGame::GetNumberMsgComma(owned(id)) : "";
        items.SetText(text, count);
        items.SetText(text + 1, known ? ComMes(common_HeldCount) : "");
        if (known && text == 2) second = count;
    }
    Ui(eUI::TL).SetText(5, second);
    Ui(eUI::TL).SetTextBestFit(5, true);
}

void Form::UpdateRankingText() {
    auto* cache = NetRankingCache::Instance();
    if (!cache) return;
    std::string missing = "-";
    for (auto& reward : cache->m_arrivalRewardList)
        if (reward.point > cache->m_point) {
            missing = ToText(reward.point - cache->m_point);
            break;
        }
    auto& corner = Ui(eUI::TL);
    corner.SetText(2, cache->m_rank < 1 ? "-" : ToText(cache->m_rank));
    corner.SetText(3, ComMes(common_RaidTop_TotalRaidPoint, {cache->m_point}));
    corner.SetText(4, ComMes(common_RaidTop_TotalRaidPointReward, {missing}));
    corner.SetTextBestFit(0, true);
}

void Form::UpdateCriclingNum() {
    constexpr const char* SLICE = "img_m_event_rote_rotenum_";
    const int32_t lap = m_questOpData->circle + 1;
    auto& ui = Ui(eUI::BC);
    for (auto [place, unit] : {std::pair{"img_m_event_rote_rotenum_100", 100},
                               {"img_m_event_rote_rotenum_010", 10},
                               {"img_m_event_rote_rotenum_001", 1}}) {
        ui.SetImageDisp(place, lap >= unit);
        ui.SetTextureSlice(place, Digits(SLICE, lap / unit % 10));
    }
}

// The first laps cost little; the balloon tells that.
void Form::UpdateStaminaBalloon() {
    constexpr int32_t LAPS = 99, COST = 4;
    constexpr const char* NUMBER = "img_m_event_rote_orbnum_";
    const int32_t lap = m_questOpData->circle + 1, cost = m_questOpData->circleCost;
    auto& ui = Ui(eUI::BR);
    const bool shown = IsInfo() && !m_IsClose && lap <= LAPS && cost >= 0 && cost <= COST;
    ui.SetLayerDisp(BALLOON, shown);
    if (!shown) return;
    const bool single = lap < 10;
    for (auto [view, on] : {std::pair{"00_a", single}, {"00_b", !single}, {"01_b", !single}})
        ui.SetLayerDisp(std::string("sw_set_m_event_rote_orbnum_img_m_event_rote_orbnum_") + view, on);
    ui.SetTextureSlice("img_m_event_rote_orbnum_00_a", Digits(NUMBER, lap));
    ui.SetTextureSlice("img_m_event_rote_orbnum_00_b", Digits(NUMBER, lap % 10));
    ui.SetTextureSlice("img_m_event_rote_orbnum_01_b", Digits(NUMBER, lap / 10));
    ui.SetTextureSlice("img_m_event_rote_stmnum_00", Digits("img_m_event_rote_stmnum_", cost));
    ui.SetLayerAnime(BALLOON, "s_00", "e_00", true);
}

void Form::DiceBtnTextUpdate() {
    const bool lacks = GameUser::m_Stamina < m_questOpData->circleCost;
    const int32_t colour = lacks ? 2 : 1;
    if (std::exchange(m_StaminaStringSetFlg, colour) == colour) return;
    const std::string cost = ToText(m_questOpData->circleCost);
    Ui(eUI::BR).SetBtnText(
        Btn::Btn01, ComMes(common_CyclingDice, {(lacks ? "<color=#ff0000>" : "<color=#ffffff>") + cost + "</color>"}));
}

void Form::BranchSelectTextLayoutInOut(bool in) {
    Ui(eUI::CC5).SetInOutAnimReq(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
}

// --- Enemies ahead

const char* Form::WarningLayer() const {
    return m_QuestStartType == eQuestStartType::STRONG_ENEMY ? STRONG_BAND : WEAK_BAND;
}
void Form::StartBattleWarningAnime(eQuestStartType type) {
    constexpr int32_t CUE = 1;
    UpDateEventItemHaveText();
    m_QuestStartType = type;
    auto* sound = GameSound::Instance();
    sound->PlayVoice(GameMessage::GetCycleMes(CUE), VOICE_ID);
    const bool strong = type == eQuestStartType::STRONG_ENEMY;
    Ui(strong ? eUI::CC9 : eUI::CC6).SetLayerAnime(WarningLayer(), "logo_act", "loen_act", false);
    if (strong)
        sound->PlaySeEvent(eSeEvent::EVENT_CMN_026_ALART_POWERFUL_ENEMY);
    else
        sound->PlaySeSys(eSeSys::PENDAR_WARNING);
}
void Form::StopBattleWarningAnime() {
    const bool strong = m_QuestStartType == eQuestStartType::STRONG_ENEMY;
    Ui(strong ? eUI::CC9 : eUI::CC6).SetLayerAnime(WarningLayer(), "loen_act", "loen_act", false);
}
bool Form::IsPlayingBattleWarningAnime() const {
    const bool strong = m_QuestStartType == eQuestStartType::STRONG_ENEMY;
    return Ui(strong ? eUI::CC9 : eUI::CC6).ChkLayerAnimePlaying(WarningLayer());
}
