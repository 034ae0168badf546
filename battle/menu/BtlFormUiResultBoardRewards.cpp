// The result board's cells of what was won, the goals, and the prizes of a first clear and of full completion.
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcMissionMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/menu/BtlResultBoard.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/raid/PointReward.h"
#include "features/ranking/NetRankingCache.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"

namespace {
using Int = GameBattle::eQuestInt;
using Scene = GameBattle::eReturnScene;
using Res = BtlResUiResultBoardMain;
enum { BONUS_NOTE = 12, COMP_MISSION_1 = 3 };
constexpr auto OPEN = "sw_anim_result_item_open_temp_res_card_item_00",
               PRIZE = "sw_anim_result_comp_open_img_result_get_logo_01",
               SPECIALLY = "sub_m_result_get_item_sw_anim_m_result_specially_eff";
constexpr Color GREY{0.5f, 0.5f, 0.5f, 1};

std::string CountText(const Res::Reward& reward) {
    return reward.kind == eRewardKind::MONEY ? UtilGame::GetNumberMsgComma(reward.count)
                                             : ComMes(common_ItemNum, {reward.count});
}
std::string Colored(const std::string& color, const std::string& text) {
    return "<color=" + color + ">" + text + "</color>";
}
void PlaySe() { SceneBtl::CalcMain()->m_Sound->SetPlaySe(eSeBattle::RESULT_GET); }
}  // namespace

void BtlFormUiResultBoardMain::ContInitRewardItem() {
    auto& res = *m_ResUiResultBoardMain;
    auto& right = Ui(Layout::CR);
    InitRewardNote();
    if (res.m_RewardList.empty()) return;
    auto shown = std::min<int32_t>(static_cast<int32_t>(res.m_RewardList.size()), Res::REWARD_DISP_MAX);
    for (int32_t i = 0; i < shown; i++) {
        const auto& reward = res.m_RewardList[i];
        auto& cell = *res.m_UiRewardObject[i];
        auto& card = *res.m_CardItemObject[Res::eCompItem::NUM + i];
        cell.SetAddLayout("res_card_item_00", card.RootLayout());
        card.SetRewardItem(reward.kind, reward.value);
        if (auto* vip = res.m_RewardBoostVipIcon[i].Get()) {
            cell.SetAddLayout("res_card_item_00", vip);
            vip->SetLayerAnime("sub_m_result_vip_get_item_layout_root", "s_00", "e_00", true);
        }
        bool boosted = reward.eventChara > 0 || m_RewardBoostFg;
        cell.SetText(0, boosted ? Colored("#ff9a48", CountText(reward)) : CountText(reward));
        cell.SetTextBestFit(0, true);
        cell.SetLayerDisp(SPECIALLY, false);
        cell.SetLayerAnime(OPEN, "s_00", "s_00", false);
        cell.SetLayerDisp("sub_m_result_get_item_anim_result_item_open", false);
        cell.SetLayerDisp("sub_m_result_get_item_con_txto_00", false);
        right.SetAddView(&cell,
                         "sw_set_m_result_get_m_result_get_item_" + std::string(i < 9 ? "0" : "") + ToText(i + 1));
    }
    if (auto* ranking = NetRankingCache::Instance()) PointRewardForm::OpenEvent(ranking->m_eventArrivalRewardList);
}

// How much the event's characters have added.
void BtlFormUiResultBoardMain::InitRewardNote() {
    const auto& most = m_ResUiResultBoardMain->m_RewardSpecial;
    int32_t training = most.trainingPnt, board = most.circlingPnt, ticket = most.ticketNum, other = most.num;
    std::string note;
    if (training > 0)
        note = other ? ComMes(common_BattleResultRewardBonus7, {training, other})
                     : ComMes(common_BattleResultRewardBonus6, {training});
    else if (board > 0)
        note = other ? ComMes(common_BattleResultRewardBonus3, {board, other})
                     : ComMes(common_BattleResultRewardBonus2, {board});
    else if (other && ticket > 0)
        note = ComMes(common_BattleResultRewardBonus5, {other, ticket});
    else if (ticket > 0)
        note = ComMes(common_BattleResultRewardBonus4, {ticket});
    else if (other)
        note = ComMes(common_BattleResultRewardBonus, {other});
    auto& object = Ui(Layout::CR);
    object.SetText(BONUS_NOTE, note);
    for (const char* layer : {"img_result_specially_pnl", "con_txto_12"})
        object.SetLayerDisp("sw_set_m_result_get_" + std::string(layer), !note.empty());
}

void BtlFormUiResultBoardMain::ContRewardItemUpdate() {
    auto& res = *m_ResUiResultBoardMain;
    int32_t last = std::min<int32_t>(static_cast<int32_t>(res.m_RewardList.size()), Res::REWARD_DISP_MAX) - 1;
    if (last < 0 || m_StepMainSec < REWARD_DISP_START_SEC) return;
    int32_t now = std::min(ToInt((m_StepMainSec - REWARD_DISP_START_SEC) / REWARD_DISP_RAG_SEC), last);
    if (now > m_RewardDispNum) PlaySe();
    m_RewardDispNum = now;
    for (int32_t i = 0; i <= now; i++) {
        auto& cell = *res.m_UiRewardObject[i];
        int32_t& state = m_RewardItemAnimeList[i];
        if (state == 0) {
            cell.SetLayerDisp("sub_m_result_get_item_anim_result_item_open", true);
            cell.SetLayerDisp("sub_m_result_get_item_con_txto_00", true);
            cell.SetLayerAnime(OPEN, "s_00", "e_00", false);
            state = 1;
        } else if (state == 1 && !cell.ChkLayerAnimePlaying(OPEN)) {
            state = 2;
            if (res.m_RewardList[i].eventChara <= 0) continue;
            cell.SetLayerDisp(SPECIALLY, true);
            cell.SetLayerAnime("sw_anim_m_result_specially_eff_img_m_result_specially_eff3_3", "s_00", "e_00", true);
        }
    }
}

// True when the goal has been reached, now or before.
bool BtlFormUiResultBoardMain::ContInitCompleteMission(int32_t list_no) {
    auto& battle = *SceneBtl::CalcMain()->m_BattleMain;
    const auto& mission = battle.m_Setting->m_CompMissionList[list_no];
    bool used = mission.m_MissionId > 0,
         clear = used && (mission.m_ClearFg || battle.m_MissionMain.m_Data[list_no].m_ClearFg);
    auto& object = Ui(Layout::CL);
    std::string slot = "img_result_icon_quest_" + ToText(list_no + 1);
    object.SetTextureSlice(slot, !used   ? "img_result_icon_quest_off_gray"
                                 : clear ? "img_result_icon_quest_on"
                                         : "img_result_icon_quest_off");
    object.SetText(COMP_MISSION_1 + list_no,
                   used ? GameParam::GetQuestMissionText(mission.m_MissionId, mission.m_MissionValue, true)
                        : ComMes(common_BattleResultMissionNone));
    object.SetTextBestFit(COMP_MISSION_1 + list_no, true);
    return clear;
}

void BtlFormUiResultBoardMain::ContInitFirstOrCompReward(int32_t type) {
    ENUM(eLook, NOTHING, OPENS, OPEN, GREYED);
    bool first = type == Res::eCompItem::FIRST_CLEAR;
    const auto& status = BtlResultBoard::Status();
    Res::Reward prize = Res::GetPrize(type);
    eLook look = !(first ? status.m_FirstRewardList : status.m_CompRewardList).empty() ? eLook::OPENS
                 : first ? (GameBattle::m_QuestListInt[Int::RETURN_SCENE] == Scene::CIRCLING_EVENT ? eLook::NOTHING
                                                                                                   : eLook::OPEN)
                 : m_MissionCompFg ? eLook::OPEN
                                   : eLook::GREYED;
    if (look != eLook::OPENS && (prize.kind < 1 || prize.count < 1)) look = eLook::NOTHING;

    auto& res = *m_ResUiResultBoardMain;
    auto &left = Ui(Layout::CL), &panel = *res.m_UiCompItemObject[type];
    std::string number = first ? "02" : "01", layer = "sub_m_result_get_comp_";
    int32_t name = first ? 14 : 6;
    left.SetLayerDisp("sw_set_m_result_cap_cl_img_result_comp_logo_" + number, false);
    left.SetLayerDisp("sw_set_m_result_comp_img_txt_m_quest_clear_" + number, look == eLook::OPEN);
    left.SetAddView(&panel, "sw_set_m_result_comp_sub_m_result_get_comp_" + number);
    if (look == eLook::NOTHING) {
        for (const char* part :
             {"temp_res_card_item_00", "anim_result_comp_open", "con_txto_00", "anim_m_quest_reward_fr"})
            panel.SetLayerDisp(layer + part, false);
        left.SetText(name, ComMes(first ? common_BattleResultFirstRewardNone : common_BattleResultCompRewardNone));
        return;
    }
    panel.SetLayerDisp(layer + "res_card_item_fr_00", false);
    left.SetText(name, GameParam::GetRewardNameFromRewardKind(prize.kind, prize.value, true));
    bool greyed = look == eLook::GREYED;
    auto& card = *res.m_CardItemObject[type];
    if (prize.kind == eRewardKind::CHARA) {
        panel.SetAddView(
            res.m_CardIRewardObject[type]->RootLayout(),
            greyed ? "sw_temp_res_card_item_01_res_card_item_00" : "sw_temp_res_card_item_00_res_card_item_00");
        panel.SetText(0, "");
    } else {
        panel.SetAddView(card.RootLayout(), "sw_temp_res_card_item_00_res_card_item_00");
        card.SetRewardItem(prize.kind, prize.value);
        card.SetRenderFlgRare(false);
        panel.SetText(0, greyed ? Colored("#808080", CountText(prize)) : CountText(prize));
    }
    auto& step = m_CompItemEffStep[type];
    if (greyed) {
        panel.SetLayerColor(layer + "anim_m_quest_reward_fr", GREY);
        card.RootLayout()->SetLayerColor("sub_res_card_item_res_item", GREY);
        panel.SetLayerColor(layer + "con_txt_00", GREY);
        panel.SetLayerAnime("sw_anim_m_quest_reward_fr_img_result_get_logo_00", "s_00", "e_00", true);
        panel.SetLayerDisp(layer + "anim_result_comp_open", false);
        return;
    }
    panel.SetLayerDisp(layer + "anim_m_quest_reward_fr", false);
    bool open = look == eLook::OPEN;
    panel.SetLayerAnime(PRIZE, open ? "e_00" : "s_00", open ? "e_00" : "s_00", open);
    if (open) panel.SetLayerColor(layer + "anim_result_comp_open", GREY);
    step = open ? eCompItemStep::NO_ANIME : eCompItemStep::BEFORE;
}

void BtlFormUiResultBoardMain::ContCompItemUpdate() {
    constexpr float OPEN_SEC[] = {1.5f, 2};
    for (int32_t i = 0; i < Res::eCompItem::NUM; i++) {
        auto& panel = *m_ResUiResultBoardMain->m_UiCompItemObject[i];
        auto& step = m_CompItemEffStep[i];
        if (step == eCompItemStep::BEFORE && m_StepMainSec >= OPEN_SEC[i]) {
            panel.SetLayerAnime(PRIZE, "s_00", "e_00", false);
            PlaySe();
            step = eCompItemStep::STEP1;
        } else if (step == eCompItemStep::STEP1 && !panel.ChkLayerAnimePlaying(PRIZE)) {
            panel.SetLayerAnime(PRIZE, "s_01", "e_01", true);
            step = eCompItemStep::NO_ANIME;
        }
    }
}
