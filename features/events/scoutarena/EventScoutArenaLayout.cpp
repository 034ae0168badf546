#include "features/events/scoutarena/EventScoutArenaLayout.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "features/events/ImageName.h"
#include "features/events/NetScoutArenaCache.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/events/UtilEvent.h"
#include "features/gacha/MenuGachaSelectCard.h"
#include "features/ranking/NetRankingCache.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeUtil.h"

using Res = EventScoutArenaLayoutRes;
using Form = EventScoutArenaLayoutForm;
using Part = Res::ePart;
using Btn = eUiBtnType;
using Format = ImageName::Event::eFormat;

namespace {
using Layer = GameUiObject::eCanvasType;
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000001", nullptr, Layer::BOTTOM},
    {"m_event_scout_top/root_m_event_scout_tl", "root_m_event_scout_tl_img_m_event_scout_title"},
    {"m_event_scout_top/root_m_event_scout_tr", "root_m_event_scout_tr_con_btn_01"},
    {"m_event_scout_top/root_m_event_scout_bl", "root_m_event_scout_bl_set_m_event_scout_tlbtn"},
    {"m_event_scout_top/root_m_event_scout_br", "root_m_event_scout_br_set_m_event_scout_r"}};
static_assert(std::size(PARTS) == Part::NUM);

constexpr struct {
    int32_t part, button, press;
    bool afterwards = false;  // also when the event has ended
} BUTTONS[] = {
    {Part::BL, Btn::Btn01, Form::ePress::MISSION, true},    {Part::BL, Btn::Btn02, Form::ePress::SHOP, true},
    {Part::BL, Btn::Btn03, Form::ePress::OWN_REWARD, true}, {Part::BL, Btn::Btn04, Form::ePress::GUILD_REWARD, true},
    {Part::BL, Btn::Btn05, Form::ePress::RANKING, true},    {Part::BL, Btn::Btn06, Form::ePress::GACHA},
    {Part::BL, Btn::Btn07, Form::ePress::DECK_EDIT},        {Part::BR, Btn::Btn31, Form::ePress::RECOVERY_COST},
    {Part::BR, Btn::Btn30, Form::ePress::GUILD_BUFF},       {Part::BR, Btn::Btn32, Form::ePress::BATTLE_START},
    {Part::BR, Btn::Btn01, Form::ePress::RESET_OP_LIST},    {Part::BR, Btn::Btn02, Form::ePress::GOLD_SCOUT},
    {Part::BR, Btn::Btn03, Form::ePress::SILVER_SCOUT},     {Part::TR, Btn::Btn01, Form::ePress::INFORMATION}};

ScoutArenaMgr& Arena() { return *ScoutArenaMgr::Instance(); }
const NetScoutArenaCache& Cache() { return *NetScoutArenaCache::Instance(); }
void SetFit(GameUiObject& part, int32_t text, const std::string& words) {
    part.SetText(text, words);
    part.SetTextBestFit(text, true);
}
}  // namespace

// --- Layouts

Res::EventScoutArenaLayoutRes() : PartsRes(PARTS) {}
Res::~EventScoutArenaLayoutRes() = default;

void Res::ContLoad() {
    PartsRes::ContLoad();
    auto* chara = GameParam::GetCharaFromDataIdOrNull(m_Event->mCharaId);
    m_Host = New<EventUiSpine>();
    m_Host->Create(chara ? chara->GetSpineNo() : 0, "event_raid_top");
    m_Host->InitLoadJob(*this);
    m_BgTexture = New<UiDLTexture>();
    m_BgTexture->LoadAsyncBG(ImageNameExtension::Name(Format::Bg, m_Event->imageId1));
}
bool Res::IsResReady() { return PartsRes::IsResReady() && m_Host->IsReady() && m_BgTexture->IsLoaded(); }
void Res::Destroy() {
    UtilGame::SafeRelease(m_Host);
    PartsRes::Destroy();
}

// --- The form

Form::EventScoutArenaLayoutForm() = default;
Form::~EventScoutArenaLayoutForm() = default;

void Form::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}

void Form::ContInitStart() {
    for (int32_t part : {Part::TR, Part::BL, Part::BR})
        Ui(Part(part)).AfterClick(Late(this, [this, part](eUiBtnType type) {
            for (auto& row : BUTTONS)
                if (row.part == part && row.button == type && OnClick && (row.afterwards || !m_EventEndFlag))
                    return OnClick(ePress(row.press));
        }));
    SetTexts();
    SetPictures();
    if (m_ConnectObject) Ui(Part::BR).SetAddLayout("c_parts_boost_dtl", m_ConnectObject);
    UpdateRankingText(false);
    UpdateGuildBuffStr();
    UpdateBonusValue(Cache().m_Reply.currentWinBonus);
    UpdateUserItem();
    UpdateSelectedCorps();
    ShowCost();
    ShowRestTime();
    SetResetEnable(Arena().CanResetOpList());
    m_UiNoticeLayout = UtilEvent::InitAchieveNotice(&Ui(Part::BL), *m_questOpData);
    Ui(Part::BR).SetLayerDisp("root_m_event_scout_br_sw_set_m_event_scout_infotxt", m_EventEndFlag);
    if (m_EventEndFlag) ShowEnd();
    m_Opponents = New<ArenaOpponents>(
        eArena::SCOUT, +[]() -> const ReplyList<PvpOpList>& { return Cache().m_Reply.pvpOpList; }, Ui(Part::BR));
    m_Opponents->OnChoose = OnClickCell;
    m_Res->MoveIn();
}

void Form::SetTexts() {
    const auto& event = *m_questOpData;
    auto &bl = Ui(Part::BL), &br = Ui(Part::BR);
    for (auto [button, words] : {std::pair{Btn::Btn03, 318}, {Btn::Btn04, 319}, {Btn::Btn05, 306}})
        bl.SetBtnText(button, UiMes(words));
    bl.SetText(8, ComMes(common_NowAndMax, {event.achieveClearCount + event.achieveRewardCount, event.achieveCount}));
    Ui(Part::TR).SetText(0, UtilEvent::GetPeriodStr_To(event.eventEndDt));
    SetFit(br, 1, ComMes(common_Name014));
    if (auto* words = br.GetText(1)) words->SetItalic(true);
    br.SetText(40, Cache().m_Reply.attackCost);
}

void Form::SetPictures() {
    const auto& event = *m_questOpData;
    DiruzorOrizivUtil::UiSetBgTexture(&Ui(Part::BG), m_Res->m_BgTexture);
    Arena().m_TitleTextureId = event.imageId2;
    const auto late = [this](Part part, const std::string& file, const char* view, const char* parent) {
        Ui(part).SetImageDisp(view, false, parent);
        ComImageLoad::SetRequest(file, Late(this, [this, part, view, parent](const TexturePtr& image) {
                                     if (!image || !m_Res || !m_Res->IsThere()) return;
                                     Ui(part).SetTextureChange(view, image, parent);
                                     Ui(part).SetImageDisp(view, true, parent);
                                 }));
    };
    late(Part::TL, ImageNameExtension::Name(Format::Logo, event.imageId2), "layer", "img_m_event_scout_title");
    late(Part::BL, ImageNameExtension::EventGachaBannerName(event), "layer", "btn_img");
    for (auto [image, item] : {std::pair{"temp_res_item_00", event.itemId2},
                               {"temp_res_item_01", event.itemId1},
                               {"temp_res_item_02", event.itemId2},
                               {"temp_res_item_03", event.itemId1}})
        HomeUtil::GetRewardTexture(eRewardKind::ITEM, item, Ui(Part::BR).GetRawImageEx(image));
    Ui(Part::BL).SetImageDisp("temp_res_item_04", event.itemId3 > 0);
    if (event.itemId3 < 1) return Ui(Part::BL).SetText(9, "");
    HomeUtil::GetRewardTexture(eRewardKind::ITEM, event.itemId3, Ui(Part::BL).GetRawImageEx("temp_res_item_04"));
    SetFit(Ui(Part::BL), 9, UtilEvent::GetPointNumStr(event.itemId3));
}

void Form::ShowEnd() {
    auto &bl = Ui(Part::BL), &br = Ui(Part::BR);
    br.SetButtonVisible(Btn::Btn32, false);
    br.SetText(40, "");
    for (const char* view : {"top_bonus", "top_cost"})
        br.SetLayerDisp("root_m_event_scout_br_set_m_event_scout_" + std::string(view), false);
    bl.SetLayerDisp("root_m_event_scout_bl_set_m_event_scout_tlbtn", false);
    br.SetText(9, ComMes(common_General_CloseEvent_Msg, {m_questOpData->endDt.ToText("MM/dd HH:mm")}));
    bl.SetButtonVisible(Btn::Btn06, false);
    br.SetButtonVisible(Btn::Btn30, false);
    for (Btn button : {Btn::Btn02, Btn::Btn03}) br.SetButtonEnableTouchAndGray(button, false);
    Ui(Part::TR).SetButtonEnableTouchAndGray(Btn::Btn01, false);
}

void Form::ContWaitMain() {
    m_Opponents->Cont();
    // Lists of characters lie behind whoever stands in the scene.
    if (auto* host = m_Res->SpineObj()) {
        host->ContMain();
        host->SetCameraEnabled(!FillsScreen::IsAny() && !MenuMan::FindStackType<MenuGachaSelectCardStack>());
    }
}
void Form::ContRelease() {
    UtilGame::SafeRelease(m_UiNoticeLayout);
    UtilGame::SafeRelease(m_Opponents);
    HomeForm::ContRelease();
}

// --- What changes

void Form::BattleStartButtonActive() {
    const bool chosen = Arena().EnableBattleStart() && Arena().HasFighters();
    if (auto* button = Ui(Part::BR).GetButton(Btn::Btn32)) button->ForceOff(chosen);
}
void Form::ShowCost() {
    SetFit(Ui(Part::BR), 5, ComMes(common_NowAndMax02, {Arena().m_BattleCost, Arena().m_MaxBattleCost}));
    DiruzorOrizivUtil::UiSetGaugeAnim(&Ui(Part::BR), "sw_anim_cost_timegauge_gage_m_gvg_hp_bar", "go_in", "st_in",
                                      Arena().CostRate());
    BattleStartButtonActive();
}
void Form::ShowRestTime() { SetFit(Ui(Part::BR), 6, Arena().CostRestText()); }
void Form::UpdateGuildBuffStr() {
    SetFit(Ui(Part::BR), 0, UiMes(ui_ScoutArena_GuildBuff_Status, {Cache().m_BuffMembers, Cache().m_Members}));
}
void Form::UpdateBonusValue(int32_t winBonus) {
    Ui(Part::BR).SetText(16, UiMes(ui_ScoutArena_ChainBonus01, {winBonus}));
}
void Form::SetResetEnable(bool enable) {
    if (auto* button = Ui(Part::BR).GetButton(Btn::Btn01)) button->ForceOff(enable);
}

void Form::UpdateUserItem() {
    for (auto [text, item] : {std::pair{7, m_questOpData->itemId1}, {8, m_questOpData->itemId2}}) {
        auto* owned = GameUser::GetOwnerItemFromDbIdOrNull(item);
        Ui(Part::BR).SetText(text - 5, ComMes(common_HaveNum));
        Ui(Part::BR).SetText(text, m_EventEndFlag ? "-" : owned ? owned->GetHaveNumText() : "0");
    }
}
void Form::UpdateSelectedCorps() {
    Ui(Part::BL).SetText(0, Arena().GetInterceptCorpData().m_CorpsName);
    Ui(Part::BL).SetText(1, Arena().GetRaidCorpData().m_CorpsName);
    BattleStartButtonActive();
}

void Form::UpdateRankingText(bool isGuildRank) {
    m_IsGuildRank = isGuildRank;
    auto* cache = NetRankingCache::Instance();
    if (!cache) return;
    const int32_t rank = isGuildRank ? m_GuildRank : cache->m_rank;
    const int64_t point = isGuildRank ? m_GuildPoint : cache->m_point;
    const auto& rewards = isGuildRank ? cache->m_guildArrivalRewardList : cache->m_arrivalRewardList;
    const auto next = std::ranges::find_if(rewards, [point](auto& reward) { return reward.point > point; });
    auto& ui = Ui(Part::BL);
    ui.SetText(5, UiMes(isGuildRank ? ui_RankingBtn015 : ui_RankingBtn014));
    ui.SetText(2, rank < 1 ? "-" : ToText(rank));
    ui.SetText(3, ComMes(common_RaidTop_TotalRaidPoint, {point}));
    ui.SetText(
        4, ComMes(common_RaidTop_TotalRaidPointReward, {next == rewards.end() ? "-" : ToText(next->point - point)}));
}
