#include "features/missions/MissionRules.h"

#include <algorithm>
#include <set>

#include "data/GameClock.h"
#include "engine/base/Number.h"

using Com = MenuMission2Types::eComAchieveKbn;
using Tab = MissionLayoutFormTypes::eAchieveKbn;

namespace {
struct Kind {
    Tab tab;
    bool daily;
};
constexpr int32_t KINDS = 33;
constexpr Kind KIND[KINDS] = {{Tab::PERMANENT, false},
                              {Tab::PERMANENT, false},
                              {Tab::DAILY, true},
                              {Tab::EVENT, false},
                              {Tab::LEVEL_UP_EVENT, true},
                              {Tab::PERMANENT, true},
                              {Tab::ITEM_COLLECTION_EVENT, true},
                              {Tab::RAID_EVENT, true},
                              {Tab::SCRATCH_EVENT, true},
                              {Tab::GVG_EVENT, false},
                              {Tab::GVG_EVENT, true},
                              {Tab::CIRCLING_EVENT, true},
                              {Tab::LEVEL_UP_EVENT, false},
                              {Tab::ITEM_COLLECTION_EVENT, false},
                              {Tab::RAID_EVENT, false},
                              {Tab::SCRATCH_EVENT, false},
                              {Tab::CIRCLING_EVENT, false},
                              {Tab::CAMPAIGN_1, true},
                              {Tab::CAMPAIGN_1, false},
                              {Tab::CAMPAIGN_2, true},
                              {Tab::CAMPAIGN_2, false},
                              {Tab::RESERVE_1, true},
                              {Tab::RESERVE_1, false},
                              {Tab::RESERVE_2, true},
                              {Tab::RESERVE_2, false},
                              {Tab::RESERVE_3, true},
                              {Tab::RESERVE_3, false},
                              {Tab::RESERVE_4, true},
                              {Tab::RESERVE_4, false},
                              {Tab::SPECIAL_CAMPAIGN_1, true},
                              {Tab::SPECIAL_CAMPAIGN_1, false},
                              {Tab::RESERVE_5, true},
                              {Tab::RESERVE_5, false}};
static_assert(KINDS == Com::RESERVE_5_PERMANENT + 1);
const Kind& KindOf(int32_t kind) { return KIND[kind > 0 && kind < KINDS ? kind : 0]; }
}  // namespace

Tab MissionRules::AchieveKbnToTabKbn(int32_t kind) { return KindOf(kind).tab; }
bool MissionRules::IsDaily(int32_t kind) { return KindOf(kind).daily; }
bool MissionRules::IsCampaign(int32_t kind) {
    const Tab tab = KindOf(kind).tab;
    return tab == Tab::CAMPAIGN_1 || tab == Tab::CAMPAIGN_2 || tab == Tab::SPECIAL_CAMPAIGN_1;
}
int32_t MissionRules::PanelColour(int32_t kind) {
    if (kind == Com::PERMANENT) return 1;
    if (kind == Com::DAILY || IsCampaign(kind)) return 2;
    return kind > 3 && kind != 5 && kind < KINDS ? 3 : 0;
}

// --- Lists

MissionRules::Mission MissionRules::AchieveDtlListToMissionData(
    const NetAchieveGetAchieveList::sAchieveDtlList& entry) {
    auto mission = std::make_shared<sMissionData>();
    mission->id = entry.achieveId;
    mission->achieveContent = entry.achieveContent;
    mission->achieveKind = entry.achieveKind;
    mission->endDt = entry.endDt, mission->eventEndDt = entry.eventEndDt;
    mission->time = DateTimeExtension::GetRestTimeString_HH_MM(entry.endDt);
    mission->countNum = entry.qualityCount, mission->targetNum = entry.targetCount;
    mission->rewardId = entry.value, mission->rewardKind = entry.kind, mission->rewardNum = entry.count;
    mission->transitionType = static_cast<eSceneTranType>(entry.tranType);
    mission->tranId = entry.tranId;
    mission->gachaChanceId = entry.gachaChanceId, mission->displayFlg = entry.displayFlg;
    mission->achieveFlg = entry.achieveFlg == 1, mission->rewardFlg = entry.rewardFlg == 1;
    mission->newFlg = entry.newFlg == 1;
    if (entry.imageId != 0) mission->imageId = ToTextPadded(entry.imageId, 8);
    return mission;
}

MissionRules::Lists MissionRules::MakeLists(const Records& achieveList) {
    Lists lists;
    for (size_t i = 0; i < achieveList.size(); ++i) {
        auto& record = achieveList[i];
        if (i >= 2 && record.achieveDtlList.empty()) continue;
        sMissionList list{
            record.achieveKbn, record.achieveCount, record.newCount, {}, {}, AchieveKbnToTabKbn(record.achieveKbn)};
        for (int32_t index = 0; auto& entry : record.achieveDtlList) {
            auto mission = AchieveDtlListToMissionData(entry);
            mission->thisTab = static_cast<int32_t>(lists.size()) + 1;
            mission->listIndex = index++;
            mission->achieveKbn = record.achieveKbn;
            if (mission->imageId.empty())
                list.missionDataList.push_back(mission);
            else if (!list.compMission)
                list.compMission = mission;
        }
        lists.push_back(std::move(list));
    }
    return lists;
}

MissionRules::Lists MissionRules::SortCampaignMission(Lists lists) {
    if (lists.size() > 2)
        std::stable_partition(lists.begin() + 2, lists.end(), [](auto& list) { return IsCampaign(list.achieveKbn); });
    return lists;
}

// --- Tabs

std::vector<MissionRules::KbnData> MissionRules::MakeTabs(const Lists& lists) {
    std::vector<KbnData> tabs;
    const auto count = static_cast<int32_t>(lists.size());
    for (int32_t i = 0; i < count; ++i) {
        const int32_t index = i < 2 && count > 1 ? 1 - i : i;  // today's first
        auto& list = lists[static_cast<size_t>(index)];
        auto tab = std::ranges::find(tabs, list.tabKbn, &KbnData::achieveKbn);
        if (tab == tabs.end()) {
            tabs.push_back({list.tabKbn, list.count, 1, {index}});
            continue;
        }
        tab->arrayIndexList.push_back(index);
        tab->count += list.count;
        ++tab->linkListNum;
    }
    return tabs;
}

int32_t MissionRules::TabSearch(const std::vector<KbnData>& tabs, eBtnTab btnTab) {
    if (btnTab == eBtnTab::PERMANENT || btnTab == eBtnTab::DAILY) return btnTab;
    static constexpr Tab KINDS_OF[] = {
        Tab::CAMPAIGN_1,         Tab::CAMPAIGN_2,    Tab::LEVEL_UP_EVENT, Tab::ITEM_COLLECTION_EVENT,
        Tab::RAID_EVENT,         Tab::SCRATCH_EVENT, Tab::GVG_EVENT,      Tab::CIRCLING_EVENT,
        Tab::RESERVE_1,          Tab::RESERVE_2,     Tab::RESERVE_3,      Tab::RESERVE_4,
        Tab::SPECIAL_CAMPAIGN_1, Tab::RESERVE_5};
    const int32_t row = btnTab - eBtnTab::CAMPAIGN_DAILY_1;
    if (row < 0 || row >= static_cast<int32_t>(std::size(KINDS_OF))) return eBtnTab::PERMANENT;
    auto tab = std::ranges::find(tabs, KINDS_OF[row], &KbnData::achieveKbn);
    return tab == tabs.end() ? eBtnTab::PERMANENT : TabValue(static_cast<int32_t>(tab - tabs.begin()));
}

// --- Claims

MissionRules::Claim MissionRules::ClaimAll(const std::vector<Mission>& rows, int32_t& rewardKinds) {
    Claim claim;
    RewardGetData request;
    std::set<std::pair<int32_t, int32_t>> rewards;
    const auto close = [&] {
        if (!request.missionId.empty()) claim.push_back(std::exchange(request, {}));
    };
    for (auto& mission : rows) {
        if (!mission) close();
        if (!mission || !mission->IsClaimable()) continue;
        request.missionId.push_back(mission->id);
        request.achieveKbn = mission->achieveKbn;
        rewards.emplace(mission->rewardKind, mission->rewardId);
    }
    close();
    rewardKinds = static_cast<int32_t>(rewards.size());
    return claim;
}
