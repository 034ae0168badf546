#include "features/gacha/GachaLayoutForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "features/gacha/GachaGauge.h"
#include "features/gacha/GachaMoney.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/layout/ViewBase.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardRank.h"
#include "ui/ComInput.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Part = GachaTopBaseLayoutRes::eLayoutAnchorPos;

// --- The layouts

void GachaTopBaseLayoutRes::ContLoad() {
    constexpr int32_t BEHIND = -3;  // the layouts
    using A = AnchorPosition;
    static constexpr std::pair<const char*, int32_t> PARTS[] = {{"bl", A::LEFT_BOTTOM},  {"fr", A::RIGHT_TOP},
                                                                {"br", A::RIGHT_BOTTOM}, {"tr", A::RIGHT_TOP},
                                                                {"cr", A::RIGHT_TOP},    {"tl", A::LEFT_TOP}};
    auto place = CreateUI("Layout/res_bg/root_res_bg_0000001_layout_root", eCanvasType::BOTTOM);
    m_BgTexture = New<UiDLTexture>();
    m_BgTexture->LoadAsyncBG("res_bg_0000402_set", [place](UiDLTexture* picture) {
        picture->GetTextureData(place->GetRawImageEx("res_bg"), "");
    });
    for (size_t i = 0; i < m_UiObject.size(); ++i) {
        const std::string name = std::string("root_m_gacha_") + PARTS[i].first;
        const bool panels = i == eLayoutAnchorPos::fr;
        m_UiObject[i] = GachaRes::Part(name, eCanvasType::UI, static_cast<A>(PARTS[i].second), panels);
    }
    m_CostIcon = New<CardItemLayout>();
    m_CostIcon->SetLayout();
    for (auto& card : m_BoxPickup) card.Load(RewardCard::eFrame::SHOWN);
    m_Guide.Load(GUIDE, BEHIND);
    GameSound::Instance()->LoadVoice("gv_gacha", GachaLayoutForm::VOICE_ID);
}
bool GachaTopBaseLayoutRes::IsResReady() {
    if (!m_Ready)
        m_Ready =
            m_Guide.IsReady("menu_gacha") && !ComImageLoad::IsAccess(ComImageLoad::PATIENCE) && m_BgTexture->IsLoaded();
    return m_Ready && HomeResBase::IsResReady();
}
void GachaTopBaseLayoutRes::ContInit() {
    auto& bl = Ui(Part::bl);
    bl.SetAddLayout("res_card_item_00", m_CostIcon->RootLayout());
    for (size_t i = 0; i < BOX_PICKUP_NUM; ++i)
        m_BoxPickup[i].AddTo(bl, "set_m_gacha_box_box_pickup_" + std::to_string(i));
    for (size_t i = 0; i < m_UiObject.size(); ++i) {
        static constexpr const char* NAMES[] = {"bl", "fr", "br", "tr", "cr", "tl"};
        m_UiObject[i]->SetInOutLayer(std::string("root_m_gacha_") + NAMES[i] + "_set_m_gacha_" + NAMES[i]);
    }
}
void GachaTopBaseLayoutRes::Destroy() {
    if (m_CostIcon) GameSound::Instance()->UnloadVoiceFile(GachaLayoutForm::VOICE_ID);
    UtilGame::SafeRelease(m_CostIcon);
    for (auto& card : m_BoxPickup) card.Release();
    m_Guide.Release();
    UtilGame::SafeRelease(m_BgTexture);
    GachaRes::Destroy();
    m_UiObject = {};
}

// --- The form

void GachaLayoutForm::ContInitStart() {
    m_Res->ForLayouts([this](GameUiObject& part) {
        part.SetActive(true);
        part.AfterClick(Late(this, [this](eUiBtnType type) {
            if (PushBtnFunc) PushBtnFunc(type);
        }));
    });
    m_Res->Ui(Part::tl).SetBtnText(eUiBtnType::Btn05, UiMes(ui_GachaHistory));
    for (auto arrow : {eUiBtnType::Btn00, eUiBtnType::Btn01})
        if (auto* button = m_Res->Ui(Part::cr).GetButton(arrow)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    m_Res->m_CostIcon->SetRenderFlgRare(false);
    m_Res->m_CostIcon->SetRaycastTarget(false);
    for (auto type : {eUiBtnType::Btn06, eUiBtnType::Btn07}) m_Res->Ui(Part::br).SetButtonVisible(type, false);
    for (const char* arrow : {"sw_anim_m_gacha_arrow_up", "sw_anim_m_gacha_arrow_down"})
        m_Res->Ui(Part::br).SetLayerAnime(arrow, "logo_act", "loen_act", true);
    m_Res->Ui(Part::cr).SetSibilingLayerAnime("set_m_gacha_cr_con_btn_00", "logo_act", "loen_act", true);
    SetInAnim();
    m_Res->m_Guide.SpineMoveIn();
    if (m_Lineup) InfoUpdate(m_Lineup);
}

bool GachaLayoutForm::IsChanceTime(const MenuGacha2Types::sGachaList& lineup) {
    return lineup.chanceExecCount < lineup.chanceMaxCount && GameClock::ServerNow() <= lineup.chanceEndDt;
}

void GachaLayoutForm::InfoUpdate(Lineup lineup) {
    m_Lineup = std::move(lineup);
    if (!IsReady() && !m_Res) return;
    const auto money = GachaMoney::Of(*m_Lineup);
    auto& bl = m_Res->Ui(Part::bl);
    m_ChanceTimeFlg = IsChanceTime(*m_Lineup);
    RestGauge();
    m_GageTo = GachaGauge::Rate(m_Lineup->totalScout, m_Lineup->scoutCost);
    m_Res->m_CostIcon->SetRewardItem(money.Kind(), money.Value());
    m_Res->m_CostIcon->SetPicture();
    bl.SetText(23, money.Name());
    bl.SetLayerDisp("root_m_gacha_bl_set_m_gacha_ct_01", m_ChanceTimeFlg);
    HaveCardTextUpdate();
    ShowGauge();
    ShowBox();
    ShowTimes();
}

void GachaLayoutForm::HaveCardTextUpdate() {
    if (!m_Res || !m_Lineup) return;
    CharacterUtils::UpdateCharaHaveNumText(m_Res->Ui(Part::tl), 8, GameUser::GetHaveCharaNum());
    m_Res->Ui(Part::bl).SetText(24, UtilGame::GetNumberMsgComma(GachaMoney::Of(*m_Lineup).Held()));
}

void GachaLayoutForm::ShowGauge() {
    auto& bl = m_Res->Ui(Part::bl);
    const bool shown = m_Lineup->scoutMax >= 1 && m_Lineup->scoutCost >= 1;
    bl.SetLayerDisp("root_m_gacha_bl_set_m_gacha_scout", shown);
    bl.SetButtonVisible(eUiBtnType::Btn04, shown);
    GachaGauge::ShowFrame(bl, m_Lineup->scoutImageId, shown);
    GachaGauge::Show(bl, m_GageTo);
    bl.SetText(10, GachaGauge::Percent(m_GageTo));
    const int32_t rate = m_Lineup->increaseRate;
    bl.SetText(27, rate < 1 ? "" : "×" + std::to_string(rate / 100) + "." + std::to_string(rate % 100 / 10));
    bl.SetLayerDisp("root_m_gacha_bl_set_scout_magnification", shown && rate > 0);
}

// The rarest come first; of equal ones the later.
void GachaLayoutForm::ShowBox() {
    auto& bl = m_Res->Ui(Part::bl);
    const bool box = m_Lineup->IsBox();
    bl.SetLayerDisp("root_m_gacha_bl_set_m_gacha_box", box);
    const auto reset = [&] {
        const auto& state = m_Lineup->boxGachaData[0];
        return state.boxResetKind != MenuGacha2Types::eBoxGachaKind::ONCE_ONLY && state.boxGachaResetPropriety == 1;
    };
    bl.SetButtonVisible(eUiBtnType::Btn08, box && reset());
    if (!box) return;
    const auto& state = m_Lineup->boxGachaData[0];
    auto pickups = state.boxGachaPickupList;
    const auto rank = [](const BoxGachaPickupList& one) {
        return std::pair(GachaRarityOf(one.kind, one.value), one.value);
    };
    std::ranges::stable_sort(pickups, std::greater{}, rank);
    for (size_t i = 0; i < GachaTopBaseLayoutRes::BOX_PICKUP_NUM; ++i) {
        auto& card = m_Res->m_BoxPickup[i];
        const auto* one = i < pickups.size() ? &pickups[i] : nullptr;
        bl.SetText(35 + static_cast<int32_t>(i),
                   one ? ComMes(common_BoxRestOf, {one->remainCount, one->maxCount}) : "");
        if (!one) {
            card.Hide();
            continue;
        }
        const bool chara = one->kind == eRewardKind::CHARA;
        card.Show(one->kind, one->value);
        card.SetNumber(chara ? "" : "×" + std::to_string(one->count));
        if (auto* param = chara ? GameParam::GetCharaFromDataIdOrNull(one->value) : nullptr)
            CardRank(*param, one->awaken).Draw(card.Character(), CardRank::eSize::ICON);
    }
    // A single one has room for its name.
    const auto* only = pickups.size() == 1 ? &pickups.front() : nullptr;
    const bool isChara = only && only->kind == eRewardKind::CHARA;
    const auto* person = isChara ? GameParam::GetCharaFromDataIdOrNull(only->value) : nullptr;
    bl.SetText(31, only ? GameParam::GetRewardNameFromRewardKind(only->kind, only->value, true) : "");
    bl.SetText(32, person && person->GetTitleName() != "0" ? person->GetTitleName() : "");
    bl.SetText(38, ComMes(common_BoxRestOf, {state.boxCount, state.maxBoxCount}));
    bl.SetText(39, "残り");
}

// How long the offer and the chance last.
void GachaLayoutForm::ShowTimes() {
    auto& bl = m_Res->Ui(Part::bl);
    const TimeSpan rest = m_Lineup->effectiveTime - GameClock::ServerNow();
    const bool shown = rest.ticks > 0;
    constexpr const char* REST = "root_m_gacha_bl_set_m_gacha_limit";
    bl.SetLayerDisp(REST, shown);
    // Where there is neither gauge nor box it takes their place.
    if (auto* place = bl.GetViewbase(REST)) place->SetMoveY(m_Lineup->scoutMax < 1 && !m_Lineup->IsBox() ? 130 : 0);
    const int32_t hours = static_cast<int32_t>(rest.TotalHours());
    bl.SetText(26, !shown      ? ""
                   : hours < 1 ? ComMes(common_MinutesSeconds, {rest.Minutes(), rest.Seconds()})
                               : ComMes(common_HoursMinutes, {hours, rest.Minutes()}));
    if (!m_ChanceTimeFlg) return;
    const TimeSpan chance = m_Lineup->chanceEndDt - GameClock::ServerNow();
    if (chance.ticks > 0)
        return bl.SetText(25, ComMes(common_GachaReaminTime, {DateTimeExtension::ToStringHHMMSS(chance)}));
    m_ChanceTimeFlg = false;
    bl.SetLayerDisp("root_m_gacha_bl_set_m_gacha_ct_01", false);
    if (ChanceTimeEndFunc) ChanceTimeEndFunc();
}

void GachaLayoutForm::StartGaugeAnim(int32_t before, int32_t after) {
    if (!m_Lineup || m_Lineup->scoutCost < 1) return;
    m_GageFrom = GachaGauge::Rate(before, m_Lineup->scoutCost);
    m_GageTo = GachaGauge::Rate(after, m_Lineup->scoutCost);
    m_GageSec = 0;
    m_Res->Ui(Part::bl).SetLayerAnime("sw_anim_m_gacha_scout_gage_star", "s_00", "e_00", true);
}

void GachaLayoutForm::ContWaitMain() {
    m_Res->m_Guide.SpineMoveUpdate();
    if (!m_Lineup) return;
    ShowTimes();
    ContGuide();
    ContArrows();
    if (m_GageSec < 0) return;
    m_GageSec += GameUpdate::GetFrameSec();
    const float part = std::min(m_GageSec / GAGE_SEC, 1.0f), rate = m_GageFrom + (m_GageTo - m_GageFrom) * part;
    auto& bl = m_Res->Ui(Part::bl);
    GachaGauge::Show(bl, rate);
    bl.SetText(10, GachaGauge::Percent(rate));
    if (part >= 1) RestGauge();
}
void GachaLayoutForm::RestGauge() {
    m_GageSec = -1;
    m_Res->Ui(Part::bl).SetLayerAnime("sw_anim_m_gacha_scout_gage_star", "st_wait", "st_wait", false);
}

void GachaLayoutForm::ContGuide() {
    if (!m_WaitFlg) return;
    m_SpineWaitSec += GameUpdate::GetFrameSec();
    if (m_SpineWaitSec >= TOUCH_WAIT_SEC && ComInput::Instance()->ChkTouchNow() && m_Res->m_Guide.IsTouched())
        SpineCharaAnimUpdate(eSpineCharaBehavior::TOUTCH_00);
    else if (m_SpineWaitSec > SPINE_WAIT_SECOND)
        SpineCharaAnimUpdate(eSpineCharaBehavior::WAIT_00);
}

void GachaLayoutForm::SpineCharaAnimUpdate(eSpineCharaBehavior behaviour) {
    static constexpr struct {
        const char *motion, *skin, *voice;
    } REACTIONS[] = {{"10_atk", "10_sml", "gacha_st"},
                     {"10_atk", "10_sml", "gacha_tlk"},
                     {"30_dmg", "40_srw", "gacha_tlk"},
                     {"30_dmg", "30_spr", "gacha_tlk"},
                     {"10_atk", "10_sml", "gacha_ed"}};
    auto& sound = *GameSound::Instance();
    if (behaviour != eSpineCharaBehavior::END_00 && sound.IsEnableVoice(VOICE_ID)) return;
    m_SpineWaitSec = 0;
    const auto& reaction = REACTIONS[behaviour];
    m_Res->m_Guide.React(reaction.motion, reaction.skin);
    sound.PlayVoice(reaction.voice, VOICE_ID);
}

// Where more panels are than the screen shows, an arrow leads to them while it is held.
void GachaLayoutForm::ContArrows() {
    constexpr float SCROLL_SPEED = 600, END = 0.005f;  // a second; a part of the way
    const auto* list = m_Res->Ui(Part::fr).UiBase()->ScrollSp();
    auto& area = *list->m_scrollRect;
    const float way = area.m_Content->Size().y - list->RangeSize().y;
    const auto lead = [&](eUiBtnType type, bool& shown, bool more, float up) {
        auto& ui = m_Res->Ui(Part::br);
        if (std::exchange(shown, more) != more) ui.SetButtonVisible(type, more);
        if (more && ui.GetButton(type)->State() == UiButtonTypes::eState::DownIdle)
            area.SetVerticalPosition(std::clamp(
                area.NormalizedPosition().y + up * SCROLL_SPEED * GameUpdate::GetFrameSec() / way, 0.0f, 1.0f));
    };
    const float at = area.NormalizedPosition().y;
    lead(eUiBtnType::Btn06, m_ArrowUp, way > 1 && at < 1 - END, 1);
    lead(eUiBtnType::Btn07, m_ArrowDown, way > 1 && at > END, -1);
}
