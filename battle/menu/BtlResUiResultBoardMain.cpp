#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/menu/BtlResultBoard.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiKizunaDialog.h"

namespace {
using Int = GameBattle::eQuestInt;
using Item = BtlResultStatus::eRewardItem;

const BtlCalcUnitData* UnitOf(int32_t pos) { return SceneBtl::CalcMain()->m_BattleMain->Unit(0, pos).m_UnitData; }
}  // namespace

BtlResUiResultBoardMain::BtlResUiResultBoardMain() = default;
BtlResUiResultBoardMain::~BtlResUiResultBoardMain() = default;

BtlResUiResultBoardMain::Reward BtlResUiResultBoardMain::GetPrize(int32_t compItem) {
    bool first = compItem == eCompItem::FIRST_CLEAR;
    const auto& status = BtlResultBoard::Status();
    const auto& list = first ? status.m_FirstRewardList : status.m_CompRewardList;
    if (!list.empty()) return {list[0][Item::VALUE], list[0][Item::COUNT], list[0][Item::KIND]};
    const auto& ints = GameBattle::m_QuestListInt;
    if (first) return {ints[Int::CLEAR_REWARD_VALUE], ints[Int::CLEAR_REWARD_COUNT], ints[Int::CLEAR_REWARD_KIND]};
    return {ints[Int::COMP_REWARD_VALUE], ints[Int::COMP_REWARD_COUNT], ints[Int::COMP_REWARD_KIND]};
}

void BtlResUiResultBoardMain::ContInitLayout() {
    struct Main {
        const char* name;
        Anchor anchor;
    };
    static constexpr Main mains[] = {{"cc", Anchor::CENTER_CENTER}, {"cl", Anchor::LEFT_CENTER},
                                     {"bc", Anchor::CENTER_BOTTOM}, {"cr", Anchor::RIGHT_CENTER},
                                     {"tc", Anchor::CENTER_TOP},    {"tl", Anchor::LEFT_TOP}};
    for (size_t i = 0; i < m_UiObject.size(); i++)
        m_UiObject[i] =
            Load("m_result/root_m_result_unit_" + std::string(mains[i].name), Layer::NONE, i == 0, mains[i].anchor);
    for (auto& object : m_UiCharaObject) object = Load("m_result/sub_m_result_unit");
    m_UiFriendObject = Load("m_result/root_m_result_friend", Layer::OVER);
    m_UiFriendSubObject = Load("m_quest/sub_m_quest_helper_panel");
    m_UiLvupObject = Load("m_result/root_m_result_lvup", Layer::OVER);
    m_UiKizunaObject = Load("mw_kizuna/root_mw_kizuna");
    m_UiBgObject = Load("res_bg/root_res_bg_0000000", Layer::UI, true);
    m_UiRepeatBtnObject = Load("m_result/root_m_result_repeat_cc");
    m_RewardList = MergeRewards(BtlResultBoard::Status(), m_RewardSpecial);
    for (const auto& reward : m_RewardList) {
        m_UiRewardObject.push_back(Load("m_result/sub_m_result_get_item"));
        m_RewardBoostVipIcon.push_back(reward.vip ? Load("m_result/sub_m_result_vip_get_item") : nullptr);
    }
    for (auto& object : m_UiBoostObject) object = Load("c_parts/sub_c_parts_boost_s");
    for (auto& object : m_UiCompItemObject) object = Load("m_result/sub_m_result_get_comp");

    auto make = [](auto& card) {
        card = New<std::remove_pointer_t<decltype(card.Get())>>();
        card->SetLayout();
    };
    for (auto& card : m_CardIObject) make(card);
    for (auto& card : m_CardIRewardObject) make(card);
    for (auto& card : m_CardItemObject) make(card);
    make(m_CardIFriendObject);
}

// What the event's characters have added stands in rows of its own behind the drops.
std::vector<BtlResUiResultBoardMain::Reward> BtlResUiResultBoardMain::MergeRewards(const BtlResultStatus& status,
                                                                                   Special& special) {
    using Other = BtlOtherData;
    constexpr int32_t TRAINING_POINTS[] = {250, 241}, CIRCLING_POINT = 231;  // items
    std::vector<Reward> rewards;
    for (const auto& row : status.m_RewardList) {
        Reward reward{row[Item::VALUE], row[Item::COUNT], row[Item::KIND], row[Item::EVENT_CHARA],
                      row[Item::VIP_FLG] == 1};
        auto drop = std::ranges::find_if(rewards, [&](const Reward& kept) {
            return reward.eventChara > 0 && kept.eventChara <= 0 && kept.value == reward.value &&
                   kept.kind == reward.kind;
        });
        if (drop == rewards.end()) {
            rewards.push_back(reward);
            continue;
        }
        drop->count += reward.count;
        drop->eventChara = reward.eventChara;
        auto raise = [&](int32_t& most) { most = std::max(most, reward.count); };
        bool ticket = false;
        for (int32_t slot :
             {Other::RESULT_REWARD_SP_TICHET_START, Other::RESULT_REWARD_SP_TICHET_B, Other::RESULT_REWARD_SP_TICHET_C,
              Other::RESULT_REWARD_SP_TICHET_D, Other::RESULT_REWARD_SP_TICHET_END})
            ticket |= GameParam::GetBtlOtherData(slot) == reward.value;
        bool training = std::ranges::find(TRAINING_POINTS, reward.value) != std::end(TRAINING_POINTS);
        bool board = GameBattle::m_QuestListInt[Int::RETURN_SCENE] == GameBattle::eReturnScene::CIRCLING_EVENT &&
                     reward.value == CIRCLING_POINT;
        if (ticket) raise(special.ticketNum);
        if (training) raise(special.trainingPnt);
        if (board)
            raise(special.circlingPnt);
        else if (!ticket && !training)
            raise(special.num);
    }
    return rewards;
}

bool BtlResUiResultBoardMain::ChkCards() {
    auto ready = [](auto& card) { return card->GetIsReadyLayout(); };
    return std::ranges::all_of(m_CardIObject, ready) && std::ranges::all_of(m_CardIRewardObject, ready) &&
           std::ranges::all_of(m_CardItemObject, ready) && ready(m_CardIFriendObject);
}

void BtlResUiResultBoardMain::ContInitLayoutAfter() {
    // Only what is active gets ready.
    for (GameUiObject* hidden : {m_UiFriendObject.Get(), m_UiLvupObject.Get()}) hidden->SetActive(false);
    m_KizunaDialog = New<GameUiKizunaDialog>(m_UiKizunaObject, false);
    for (auto& card : m_CardItemObject) card->SetRaycastTarget(false);  // a touch anywhere goes on
    for (auto& card : m_CardIRewardObject) card->SetRaycastTarget(false);
    for (int32_t i = 0; i < UNIT_NUM; i++) {
        auto* unit = UnitOf(i);
        if (!unit) continue;
        if (unit->m_DbId < 0)
            m_CardIObject[i]->SetUnitId(unit->GetParam(BtlCalcUnitData::DATA_ID, true));
        else
            m_CardIObject[i]->SetUnitDbid(unit->m_DbId);
        m_CardIObject[i]->SetPicture();
    }
    const auto& helper = GameBattle::GetFriendParam(false);
    if (helper.m_ReserveUserId >= 0 && helper.m_CharaId > 0) {
        if (auto* unit = UnitOf(4))
            m_CardIFriendObject->SetExSkillStatus(
                BtlCalcUnitDataUtil::ConvertExSkillStateToCardILayoutStatus(unit->m_ExSkillState));
        m_CardIFriendObject->SetUnitId(helper.m_CharaId);
        m_CardIFriendObject->SetPicture();
    }
    for (int32_t i = 0; i < eCompItem::NUM; i++) {
        Reward prize = GetPrize(i);
        if (prize.kind != eRewardKind::CHARA) continue;
        m_CardIRewardObject[i]->SetUnitId(prize.value);
        m_CardIRewardObject[i]->SetPicture();
    }
}

void BtlResUiResultBoardMain::Destroy() {
    UtilGame::SafeReleaseArray(m_CardIObject);
    UtilGame::SafeReleaseArray(m_CardItemObject);
    UtilGame::SafeReleaseArray(m_CardIRewardObject);
    UtilGame::SafeRelease(m_CardIFriendObject);
    UtilGame::SafeRelease(m_KizunaDialog);
    BtlScreenRes::Destroy();
}
