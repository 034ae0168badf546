#include "data/player/VipUtils.h"

#include <algorithm>
#include <set>

#include "data/GameClock.h"
#include "data/GameDefine.h"

bool VipUtils::HasCampaign(const std::vector<VipCampaignList>& vipCampaignList) {
    const DateTime now = GameClock::ServerNow();
    return std::ranges::any_of(vipCampaignList,
                               [&](auto& campaign) { return campaign.startDt <= now && now < campaign.endDt; });
}
bool VipUtils::HasDispatchVipEffect(const Effects& vipEffectList) {
    using Type = VipSettings::VipEffectType;
    return std::ranges::any_of(vipEffectList, [](auto& effect) {
        return effect.effectType >= Type::VipEffectTypeQuestRewardUp &&
               effect.effectType <= Type::VipEffectTypeDispatchTimeDown;
    });
}
bool VipUtils::IsActive(const Effects& vipEffectList, int32_t vipId) {
    const DateTime now = GameClock::ServerNow();
    return std::ranges::any_of(vipEffectList, [&](auto& one) { return one.vipId == vipId && one.limitDt > now; });
}
bool VipUtils::IsActiveEffect(const Effects& vipEffectList, int32_t vipId, int32_t vipEffectType) {
    const DateTime now = GameClock::ServerNow();
    return std::ranges::any_of(vipEffectList, [&](auto& one) {
        return one.vipId == vipId && one.effectType == vipEffectType && one.limitDt > now;
    });
}
int32_t VipUtils::GetEffectMinVipId(const Effects& vipEffectList) {
    auto least = std::ranges::min_element(vipEffectList, {}, &VipEffectList::vipId);
    return least == vipEffectList.end() ? 0 : least->vipId;
}

int32_t VipUtils::GetOverlapNum(const Effects& vipEffectList) {
    const DateTime now = GameClock::ServerNow();
    std::set<int32_t> running;
    for (auto& effect : vipEffectList)
        if (effect.limitDt >= now) running.insert(effect.vipId);
    return static_cast<int32_t>(running.size());
}

int32_t VipUtils::GetOverlapDaysByVipId(const Effects& vipEffectList, int32_t vipId) {
    auto found = std::ranges::find(vipEffectList, vipId, &VipEffectList::vipId);
    return found == vipEffectList.end() ? 0 : (found->limitDt - GameClock::ServerNow()).Days();
}

DateTime VipUtils::GetLimitDateByVipId(const Effects& vipEffectList, int32_t vipId) {
    auto found = std::ranges::find(vipEffectList, vipId, &VipEffectList::vipId);
    return found == vipEffectList.end() ? DateTime() : found->limitDt;
}

int32_t VipUtils::GetMinOverlapDays(const Effects& vipEffectList) {
    if (vipEffectList.empty()) return -1;
    const DateTime now = GameClock::ServerNow();
    int32_t days = GameDefine::VipEffectPeriodMax();
    for (auto& effect : vipEffectList)
        if (effect.limitDt > now) days = std::min(days, GetOverlapDaysByVipId(vipEffectList, effect.vipId));
    return days;
}

int32_t VipUtils::GetCardAdditionalCapacity(const Effects& vipEffectList) {
    int32_t sum = 0;
    for (auto& effect : vipEffectList)
        if (effect.effectType == VipSettings::VipEffectType::VipEffectTypeCharacterCharge) sum += effect.effectValue;
    return sum;
}

bool VipUtils::IsVipEffectExpired(const Effects& vipEffectList, int32_t vipEffectType) {
    const DateTime now = GameClock::ServerNow();
    return std::ranges::any_of(
        vipEffectList, [&](auto& effect) { return effect.effectType == vipEffectType && effect.limitDt < now; });
}

bool VipUtils::HasQuestVipEffect(const Effects& vipEffectList) {
    using T = VipSettings::VipEffectType;
    static constexpr int32_t TYPES[] = {T::VipEffectTypeBondPointUp, T::VipEffectTypeExpUpUnder100,
                                        T::VipEffectTypeUseStaminaDown, T::VipEffectTypeQuestRewardUp,
                                        T::VipEffectTypeExpBoost};
    return std::ranges::any_of(
        vipEffectList, [](auto& effect) { return std::ranges::find(TYPES, effect.effectType) != std::end(TYPES); });
}
bool VipUtils::HasVipCostDownEffect(const Effects& vipEffectList) {
    return std::ranges::find(vipEffectList, int32_t(VipSettings::VipEffectType::VipEffectTypeUseStaminaDown),
                             &VipEffectList::effectType) != vipEffectList.end();
}
