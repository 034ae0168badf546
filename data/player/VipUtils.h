#pragma once
#include "data/Records.h"
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

struct VipSettings {
    static constexpr int32_t VipPassItemKind = 44;
    static std::vector<std::string> TutorialBannerPaths() {
        return {"res_banner_tutorial_vip_01.png", "res_banner_tutorial_vip_02.png", "res_banner_tutorial_vip_03.png"};
    }
    ENUM(VipEffectType, None, VipEffectTypeGacha, VipEffectTypeLoginBonus, VipEffectTypeCharacterCharge,
         VipEffectTypeBondPointUp, VipEffectTypeExpUpUnder100, VipEffectTypeUseStaminaDown, VipEffectTypeQuestRewardUp,
         VipEffectTypeDispatch, VipEffectTypeDispatchTimeDown, VipEffectTypeShopLineup, VipEffectTypeExpBoost,
         VipEffectTypePvpDefense);
};

// What the player's VIP passes amount to. Their list names each effect of each pass.
class VipUtils {
public:
    using Effects = std::vector<VipEffectList>;
    static bool HasCampaign(const std::vector<VipCampaignList>& vipCampaignList);
    static bool HasDispatchVipEffect(const Effects& vipEffectList);
    static bool IsActive(const Effects& vipEffectList, int32_t vipId);
    static bool IsActiveEffect(const Effects& vipEffectList, int32_t vipId, int32_t vipEffectType);
    static int32_t GetEffectMinVipId(const Effects& vipEffectList);  // also of those that have ended
    static int32_t GetOverlapNum(const Effects& vipEffectList);      // passes that run
    static int32_t GetOverlapDaysByVipId(const Effects& vipEffectList, int32_t vipId);
    static DateTime GetLimitDateByVipId(const Effects& vipEffectList, int32_t vipId);
    static int32_t GetMinOverlapDays(const Effects& vipEffectList);  // -1 without any effect
    static int32_t GetCardAdditionalCapacity(const Effects& vipEffectList);
    static bool IsVipEffectExpired(const Effects& vipEffectList, int32_t vipEffectType);
    // Marks on quests; they stay as long as the list names the effect.
    static bool HasQuestVipEffect(const Effects& vipEffectList);
    static bool HasVipCostDownEffect(const Effects& vipEffectList);
};
