#include "features/dispatch/DispatchTown.h"

#include <algorithm>
#include <cmath>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/dispatch/DispatchTutorial.h"
#include "story/GameTuto.h"

bool OwnerTown::IsOpenEvent() const {
    if (GameTuto::Instance() && GameTuto::Instance()->ChkPlay()) return false;
    return std::any_of(m_OwnerArea.begin(), m_OwnerArea.end(), [](auto& area) { return area.m_EventFlag; });
}

namespace DispatchTown {
void TakeAreas(const std::vector<NetAreaGetDispatchList::sUserAreaList>& areas) {
    auto& town = GameUser::Town();
    for (auto& area : town.m_OwnerArea) {
        area.SetClear();
        area.m_DataId = -1;
        for (auto& store : area.m_OwnerTennant) store.m_ID = -1;
    }
    town.m_UnlockAreaNum = static_cast<int32_t>(std::min(areas.size(), town.m_OwnerArea.size()));
    for (size_t i = 0; i < static_cast<size_t>(town.m_UnlockAreaNum); ++i) {
        const auto& from = areas[i];
        auto& to = town.m_OwnerArea[i];
        to.m_AreaName = from.areaName, to.m_DataId = from.areaId, to.m_AreaRank = from.areaLevel;
        to.m_TotalInvestment = from.poolFunds, to.m_UnlockFlag = from.unlockFlg;
        to.m_ReturnUseDownFlg = from.returnUseDownFlg == 1, to.m_RewardCountUpFlg = from.rewardCountUpFlg == 1;
        to.m_RewardRateUpFlg = from.rewardRateUpFlg == 1, to.m_EventFlag = from.areaType == 1;
        to.m_EndDt = from.endDt;
        to.m_MissionMax = from.achieveCount, to.m_MissionNow = from.achieveClearCount + from.achieveRewardCount;
        to.m_InvestItemId = from.lvUpItemId, to.m_InvestType = from.lvUpType, to.m_DispatchNum = from.dispatchNum;
        to.SetDetailImageId(
            {from.detailImageId1, from.detailImageId2, from.detailImageId3, from.detailImageId4, from.detailImageId5});
        int32_t slot = 0;
        for (auto& reward : from.areaRewardList) to.SetReward(slot++, reward.kind, reward.value);
        for (size_t s = 0; s < std::min(from.storeList.size(), to.m_OwnerTennant.size()); ++s) {
            const auto& store = from.storeList[s];
            auto& shown = to.m_OwnerTennant[s];
            shown.m_ID = store.storeId, shown.m_UnlockFlag = store.unlockFlg;
            shown.m_UnlockAreaLevel = store.unlockAreaLevel;
            shown.SetReturnUseDownRate(store.returnUseDownRate);
            shown.m_RewardCountUpFlg = store.rewardCountUpFlg == 1;
            shown.m_RewardRateUpFlg = store.rewardRateUpFlg == 1;
            slot = 0;
            for (auto& reward : store.storeRewardList) shown.SetReward(slot++, reward.kind, reward.value);
        }
    }
}

// --- What there is

std::span<OwnerArea> Areas() {
    auto& town = GameUser::Town();
    const int32_t most = town.IsOpenEvent() ? EVENT_PANELS : PANELS;
    return {town.m_OwnerArea.data(), static_cast<size_t>(std::clamp(town.m_UnlockAreaNum, 0, most))};
}
OwnerArea* FindArea(int32_t id) {
    const auto areas = Areas();
    auto found = std::ranges::find(areas, id, &OwnerArea::m_DataId);
    return found == areas.end() || id < 0 ? nullptr : &*found;
}
std::span<OwnerTennant> StoresOf(OwnerArea& area) {
    auto& all = area.m_OwnerTennant;
    const auto first = all.begin(), last = std::find_if(first, first + STORES, [](auto& s) { return s.m_ID < 1; });
    return {first, last};
}
OwnerTennant* FindStore(OwnerArea& area, int32_t id) {
    const auto stores = StoresOf(area);
    auto found = std::ranges::find(stores, id, &OwnerTennant::m_ID);
    return found == stores.end() ? nullptr : &*found;
}
int32_t FirstStore(OwnerArea& area, int32_t last) {
    if (auto* store = FindStore(area, last); store && store->GetUnlockFlag()) return last;
    const auto stores = StoresOf(area);
    auto open = std::ranges::find_if(stores, &OwnerTennant::GetUnlockFlag);
    return open == stores.end() ? 0 : open->m_ID;
}
bool IsOver(const OwnerArea& area, DateTime now) {
    return !DateTimeExtension::isDefaultValue(area.m_EndDt) && area.m_EndDt <= now;
}

bool IsOpen(const OwnerArea& area) {
    return DispatchTutorial::IsPlaying() ? area.m_DataId == DispatchTutorial::FIRST_AREA : area.IsUnlock();
}
bool IsHome(const Party& party) { return party && party->status == Status::WAIT; }
bool IsBack(const Party& party) {
    return party && (party->status == Status::RETURN || party->status == Status::TROUBLE);
}
bool Arrives(DispatchList& party, DateTime now) {
    if (party.status != Status::DISPATCH || party.endDt >= now || DispatchTutorial::IsPlaying()) return false;
    party.status = Status::RETURN;
    return true;
}
std::vector<int32_t> DueAreas(int32_t first) {
    std::vector<int32_t> due;
    for (auto& area : Areas())
        if (area.IsUnlock() && IsBack(GameUser::Town().GetDispatchCorp(area.m_DataId)))
            due.insert(area.m_DataId == first ? due.begin() : due.end(), area.m_DataId);
    return due;
}
void ForgetMembers(int32_t area) {
    auto& town = GameUser::Town();
    town.ClearDispatchCorp(town.GetAreaCorpIndex(area));
}

// --- The way back

// The server reckons in single precision, too: 10 % off 10 stones are 8.
std::optional<int32_t> ReturnPrice(int32_t minutes, int32_t unit, int32_t off, int32_t mostOff) {
    if (unit < 1) return std::nullopt;
    const float part = static_cast<float>(100 - std::min(off, mostOff)) / 100;
    return static_cast<int32_t>(std::ceil(static_cast<double>(minutes) / unit) * static_cast<double>(part));
}
std::optional<int32_t> ReturnPrice(const DispatchList& party) {
    auto* area = FindArea(party.areaId);
    auto* store = area ? FindStore(*area, party.storeId) : nullptr;
    return ReturnPrice(GameParam::GetTennantFromDataId(party.storeId)->GetParam(ParamTennant::NEED_TIME),
                       GameDefine::DispatchReturnUseMinute(), store ? store->GetReturnUseDownRate() : 0,
                       GameDefine::MaxBoostReturnUseSubRate());
}
int32_t ReturnItem() {
    constexpr int32_t DISPATCH_RETURN = 25;
    for (auto& item : GameParam::m_ParamItem)
        if (item.GetParam(ParamItem::TYPE) == DISPATCH_RETURN) return item.GetParam(ParamItem::DATA_ID);
    return 0;
}

// --- Texts

std::string TimeText(int32_t minutes) {
    const int32_t hours = minutes / 60, rest = minutes % 60;
    return (hours > 0 ? ComMes(common_Hours, {hours}) : "") + (rest > 0 ? ComMes(common_Minutes, {rest}) : "");
}
std::string Countdown(TimeSpan left) {
    const int64_t seconds = std::max<int64_t>(static_cast<int64_t>(left.TotalSeconds()), 0);
    return ToText(seconds / 3600) + ":" + ToTextPadded(seconds / 60 % 60, 2) + ":" + ToTextPadded(seconds % 60, 2);
}
const char* GradeName(int32_t grade) {
    static constexpr const char* TOWN_RANK[] = {"なし", "E", "D", "C", "B", "A", "AA", "AAA", "S", "SS", "SSS"};
    return TOWN_RANK[std::clamp<int32_t>(grade, 0, std::ssize(TOWN_RANK) - 1)];
}
int32_t RewardPlace(int32_t reward, int32_t count) {
    constexpr int32_t ROW = 8;
    return reward + 1 + ROW / 2 - count / 2 + (count % 2 ? ROW - 1 : 0);
}

// --- The ranks of an area

int32_t RankMax(const ParamArea& area) {
    int32_t rank = 2;
    while (rank < ParamArea::AREA_LEVEL_MAX && area.GetLvUpParam(rank, ParamArea::LVUP_NEED_FUNDS) >= 1) ++rank;
    return rank - 1;
}
int32_t NextRank(const ParamArea& area, int32_t rank, int32_t column) {
    constexpr int32_t LAST = 14;
    for (int32_t next = rank; next <= LAST; ++next)
        if (area.GetLvUpParam(next, column) > area.GetLvUpParam(rank, column)) return next;
    return 0;
}

std::vector<sTownReward> RewardsOf(const TownRewards& place) {
    std::vector<sTownReward> rewards;
    for (auto& reward : place.m_RewardList)
        if (reward.kind >= 0 && reward.value >= -1 && std::ranges::none_of(rewards, [&](auto& known) {
                return known.kind == reward.kind && known.value == reward.value;
            }))
            rewards.push_back(reward);
    return rewards;
}
}  // namespace DispatchTown
