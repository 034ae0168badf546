#include "features/ranking/RankingRewardCell.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/events/ImageName.h"
#include "features/guild/RankingTitleLayout.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeUtil.h"
#include "ui/home/LatePicture.h"

using Type = RankingRewardCell::eRewardDispType;
using Value = RankingRewardCell::RankRewardValue;

namespace {
constexpr size_t COMING_IN = 7;  // as many as are seen at first
constexpr const char* PLATE = "img_m_guild_plate_rank_00";

bool IsRange(int32_t type) {
    return type == Type::RANKING || type == Type::GVG_WAR_RANKING || type == Type::PVP_RANKING;
}
bool IsTower(int32_t type) {
    return type == Type::TOWER_FIRST_ARRIVAL_REWARD_AMOUNT || type == Type::TOWER_FIRST_ARRIVAL_REWARD;
}
int32_t TextSize(int64_t rank, int32_t below100, int32_t below1000, int32_t below10000, int32_t above) {
    return rank < 100 ? below100 : rank < 1000 ? below1000 : rank < 10000 ? below10000 : above;
}
}  // namespace

bool Value::IsOwn() const {
    const bool within = startRank <= UserRankingNo && UserRankingNo <= endRank;
    if (m_type == Type::PVP_RANKING) return UserPvPLevel == PvPLevel && (within || (startRank == 0 && endRank == 0));
    if (m_type == Type::RANK) return UserRankingNo == rank;
    if (IsTower(m_type)) return rewardFlg;
    if (IsRange(m_type) || m_type == Type::MONTH_RANK) return within;
    return UserPoint >= point;
}

std::string RankingRewardCell::Title(const Value& reward) {
    const int64_t from = reward.startRank, to = reward.endRank;
    const std::string points = UtilGame::GetNumberMsgComma(reward.point);
    if (reward.m_type == Type::POINT) return ComMes(common_GvGTopRecordScoreValue_1, {points});
    if (reward.m_type == Type::KILL) return ComMes(common_BeatenSmall, {points, 22});
    if (reward.m_type == Type::CICLING) return ComMes(common_Laps, {points});
    if (reward.m_type == Type::MONTH_RANK)
        return to == 0 ? ComMes(common_RaidRankingMsg04)
                       : ComMes(common_PlacesSmall, {from, to, to < 1000000 ? TextSize(to / 10, 28, 24, 22, 20) : 18});
    if (!IsRange(reward.m_type)) return {};

    const bool pvp = reward.m_type == Type::PVP_RANKING;
    enum { ONE, RANGE, AND_BELOW } kind = from == to ? ONE : to > 0 ? RANGE : AND_BELOW;
    int32_t size = kind == ONE ? TextSize(to, 36, 28, 24, 22) : TextSize(to, pvp ? 28 : 36, 28, 24, 20);
    if (kind == AND_BELOW && to == 0) size = TextSize(from, 36, 28, 24, 22);
    if (kind == RANGE && from >= 10 && to < 100) size = 34;
    std::string text;
    if (pvp && reward.PvPLevel == 1)
        text = kind == ONE ? ComMes(common_PvPRankingRewardRange0_2, {from})
                           : ComMes(kind == RANGE ? common_PvPRankingRewardRange0 : common_PvPRankingRewardRange0_3,
                                    {from, to});
    else if (pvp)  // the other levels have names
        text = ComMes(reward.PvPLevel < 2 ? 2508 : 2509 + reward.PvPLevel, {from, to});
    else
        text = kind == RANGE ? ComMes(common_RaidRankingMsg02_3, {from, to})
                             : ComMes(kind == ONE ? common_RaidRankingMsg02 : common_RaidRankingMsg06, {from});
    return ComMes(common_TextSizeMsg, {size, text});
}

// --- Pieces

void RankingRewardCell::MakeCells(UiScrollList& list, std::shared_ptr<Rewards> rewards) {
    rewards->created = 0;
    list.Initialize<RankingRewardCell>(static_cast<int32_t>(rewards->values.size()), 1, 0, 0, 0, 0, rewards);
}
void RankingRewardCell::SetItems(UiScrollList& list, std::shared_ptr<const Rewards> rewards) {
    list.SetItemList(
        static_cast<int32_t>(rewards->values.size()),
        [rewards](int32_t i) -> ScrollValue { return std::shared_ptr<const Value>(rewards, &rewards->values[i]); },
        true);
}

void RankingRewardCell::Create(const ScrollValue& option) {
    auto& rewards = **option.Get<std::shared_ptr<Rewards>>();
    const Value& reward = rewards.values[rewards.created];
    m_ComesIn = rewards.created++ < COMING_IN;
    m_IsTower = reward.m_type == Type::TOWER_FIRST_ARRIVAL_REWARD_AMOUNT;
    const size_t slots = m_IsTower ? 0 : reward.rewardList.size();
    m_UiObject = CreateUi(m_IsTower ? LAYOUT_PATH_CELL_TOWER_TOP : LAYOUT_PATH_CELL_TOP);
    m_Pieces = {m_UiObject};
    while (m_Pieces.size() * PER_PIECE < slots) m_Pieces.push_back(CreateUi(LAYOUT_PATH_CELL_MID));
    for (size_t i = 0; i < slots; ++i) {
        m_Slots.push_back({New<CardILayout>(), New<CardItemLayout>()});
        m_Slots[i].card->SetLayout();
        m_Slots[i].icon->SetLayout();
    }
    if (reward.m_type == Type::MONTH_RANK) {
        m_HonorLayout = New<RankingTitleLayout>();
        m_HonorLayout->Create();
    }
}

bool RankingRewardCell::IsReady() {
    for (auto& piece : m_Pieces)
        if (!piece->ChkInitLayout()) return false;
    for (auto& slot : m_Slots)
        if (!slot.card->GetIsReadyLayout() || !slot.icon->GetIsReadyLayout()) return false;
    if (std::exchange(m_Attached, true)) return true;
    for (size_t i = 0; i < m_Slots.size(); ++i) {
        const auto place = static_cast<int32_t>(i % PER_PIECE);
        const std::string view = "sw_temp_res_card_i_" + ToText(place + 1) + "_res_card_i_" + ToTextPadded(place, 2);
        auto& piece = *m_Pieces[i / PER_PIECE];
        piece.SetAddView(m_Slots[i].card->RootLayout(), view);
        piece.SetAddView(m_Slots[i].icon->RootLayout(), view);
    }
    if (m_HonorLayout) m_HonorLayout->SetConnectView(m_UiObject, "sw_set_m_rank_gvg_rw_1_sub_c_parts_league_reward");
    return true;
}

void RankingRewardCell::Release() {
    for (auto& slot : std::exchange(m_Slots, {})) slot.card->ReleaseLayout(), slot.icon->ReleaseLayout();
    UtilGame::SafeRelease(m_HonorLayout);
    for (auto& piece : std::exchange(m_Pieces, {})) piece->SetRelease();
    m_UiObject = nullptr;
}

Vec2 RankingRewardCell::GetSize() {
    Vec2 size;
    for (auto& piece : m_Pieces) size = {SizeOf(m_UiObject).x - 2, size.y + SizeOf(piece).y};
    return size;
}
void RankingRewardCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    for (auto& piece : m_Pieces) {
        std::swap(m_UiObject, piece);  // the base connects m_UiObject
        RankingListCell::ConnectScroll(scrollSupport, offsetX, offsetY);
        std::swap(m_UiObject, piece);
    }
    Play(m_ComesIn ? "s_00" : "e_00", m_ComesIn ? "s_00" : "e_00");
}

void RankingRewardCell::Hide() {
    for (auto& piece : m_Pieces) piece->SetActive(false);
}
void RankingRewardCell::SetTouchActive(bool active) {
    for (auto& piece : m_Pieces) piece->SetRaycastTargetTemp(active);
}

// --- Animation

std::string RankingRewardCell::Layer(size_t piece) const {
    if (piece > 0) return "sub_m_rank_gvg_rw_2_set_m_rank_gvg_rw_2";
    return m_IsTower ? "sub_m_rank_tower_set_m_rank_gvg_rw_1" : "sub_m_rank_gvg_rw_1_set_m_rank_gvg_rw_1";
}
void RankingRewardCell::Play(const char* from, const char* to) {
    for (size_t i = 0; i < m_Pieces.size(); ++i) m_Pieces[i]->SetSibilingLayerAnime(Layer(i), from, to, false);
}
void RankingRewardCell::StartInAnim() {
    if (std::exchange(m_ComesIn, false)) Play("s_00", "e_00");
}
void RankingRewardCell::StartOutAnim() { Play("s_02", "e_02"); }

// --- What it shows

void RankingRewardCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* value = item.Get<std::shared_ptr<const Value>>();
    if (!value) return;
    const Value& reward = **value;
    const bool own = reward.IsOwn();
    for (size_t i = 0; i < m_Pieces.size(); ++i) {
        auto& piece = *m_Pieces[i];
        piece.SetActive(true);
        piece.SetTextureSlice("img_m_rank_list_01", own ? "img_m_rank_list_04" : "img_m_rank_list_01");
        UpdateOffset(scrollRect, piece.Root(), offsetX, offsetY);
        offsetY += SizeOf(m_Pieces[i]).y;
    }
    ShowTitle(reward);
    for (size_t i = 0; !m_IsTower && i < m_Pieces.size() * PER_PIECE; ++i)
        ShowReward(i, i < reward.rewardList.size() ? &reward.rewardList[i] : nullptr);
}

void RankingRewardCell::ShowTitle(const Value& reward) {
    auto& head = *m_UiObject;
    const bool medal = reward.m_type == Type::MONTH_RANK && reward.startRank == reward.endRank &&
                       reward.startRank >= 1 && reward.startRank <= 3;
    const bool plate = reward.m_type == Type::RANK || IsTower(reward.m_type);
    head.SetImageDisp(PLATE, medal || plate);
    if (medal) head.SetTextureSlice(PLATE, "img_m_rank_" + ToText(reward.startRank));
    if (plate)
        head.SetTextureSlice(PLATE, "img_m_guild_plate_rank_" +
                                        ToTextPadded(reward.m_type == Type::RANK ? reward.rank - 1 : reward.rank, 2));
    head.SetText(0, medal ? std::string() : Replace(Title(reward), "Pt", ""));  // the tab says what is counted
    if (m_HonorLayout) m_HonorLayout->SetTitle(reward.honorId, 0, 0);

    const bool won =
        reward.IsOwn() && !IsRange(reward.m_type) && reward.m_type != Type::RANK && reward.m_type != Type::MONTH_RANK;
    head.SetLayerDisp(
        m_IsTower ? "sw_set_m_rank_tower_anim_ms_mission_clear" : "sw_set_m_rank_gvg_rw_1_anim_ms_mission_clear", won);
    if (m_IsTower) {
        head.SetText(1, ToText(reward.point) + "pt以上");
        head.SetText(3, reward.rewardFlg ? "獲得済み" : "");
    }

    constexpr const char* LEAGUE = "img_c_parts_ico_league_reward";
    if (!m_League) head.SetImageDisp(LEAGUE, false);
    if (reward.m_type != Type::GVG_WAR_RANKING || !reward.DispHonor || reward.endRank > 16) return;
    const int64_t from = reward.startRank;
    const int64_t picture = from >= 1 && from <= 5 ? 500400 + from : from == 9 ? 500406 : 1;
    if (!m_League) m_League = New<LatePicture>();
    m_League->Show(&head, LEAGUE,
                   ImageNameExtension::Name(ImageName::Event::eFormat::LeagueReward, static_cast<int32_t>(picture)));
}

void RankingRewardCell::ShowReward(size_t slot, const RewardList* reward) {
    constexpr int32_t LONGEST_STAMP = 15;
    auto& piece = *m_Pieces[slot / PER_PIECE];
    const auto place = static_cast<int32_t>(slot % PER_PIECE);
    const std::string layer =
        slot < PER_PIECE ? "sw_set_m_rank_gvg_rw_1_set_m_rank_rw_" : "sw_set_m_rank_gvg_rw_2_set_m_rank_rw_";
    piece.SetLayerDisp(layer + ToText(place + 1), reward);
    std::string name, count;
    if (reward) {
        HomeUtil::SetItemText(static_cast<eRewardKind>(reward->kind), reward->value, reward->count, name, count);
        if (slot < PER_PIECE && reward->kind == eRewardKind::ITEM && Units(name) > LONGEST_STAMP)
            if (auto* item = GameParam::GetItemFromDataIdOrNull(reward->value);
                item && item->m_Param[ParamItem::TYPE] == eItemKind::STAMP)
                name = CutUnits(name, LONGEST_STAMP - 1) + "…";
        if (!name.empty()) count = ComMes(common_ItemNum, {count});
    }
    piece.SetText(2 * place + 1, name);
    piece.SetText(2 * place + 2, count);
    if (slot >= m_Slots.size()) return;
    auto& [card, icon] = m_Slots[slot];
    const bool chara = reward && reward->kind == eRewardKind::CHARA, item = reward && !chara;
    card->RootLayout()->SetActive(chara);
    icon->RootLayout()->SetActive(item);
    card->SetTouchCharaStatusOpen(chara);
    icon->SetTouchCharaStatusOpen(item && (reward->kind == eRewardKind::ITEM || reward->kind == eRewardKind::EQUIP));
    if (chara) card->SetUnitId(reward->value, CardILayout::eDispLeaderType::NONE, false);
    if (item && reward->kind == eRewardKind::EQUIP)
        icon->SetParamEquipId(reward->value, 1, UtilGame::IsValidEquipAbility(reward->value) ? 1 : 0);
    else if (item)
        icon->SetRewardItem(reward->kind, reward->value);
}
