#pragma once
#include "features/raid/NetRaidCache.h"

class GameUiObject;
class UiDLTexture;

// What the raid's screens share, and others that tell of a raid.
struct UtilRaid {
    // The icon of an item; of the raid's ticket without one.
    static void SetBobticketItemIcon(GameUiObject* uiObj, const std::string& layerName, bool useFlag,
                                     const std::string& layerParentName = {}, int32_t itemId = -1);
    static std::string GetBobticketItemName();
    static int32_t GetTotalCost(int32_t corpsNo);
    static int32_t GetDropUpRate(int32_t corpsNo);              // in percent, what that deck adds
    static std::string GetRewardStr(const RewardList& reward);  // its name and how many of it
    static void PlayRaidBgm();
    static bool CheckTransitionSign();  // while one screen takes the place of another
    static std::vector<int32_t> BoostTypes(const RaidEventList& event);
    static std::string GetRaidEventCostText(int32_t now, int32_t max);
    static void ShowCost(GameUiObject& ui, int32_t textId, const std::string& gaugeAnimExId);
    // What restores the raid's strength; `needed`: of it.
    static void OpenRecovery(int32_t needed, std::function<void()> used);
    // A place behind the raid; shown for as long as the answer is kept.
    static Ptr<UiDLTexture> LoadBackground(GameUiObject& ui, int32_t number);
    // Once the loading picture hides everything. Whoever takes its place uncovers the screen.
    static void Covered(std::function<void()> then);

    struct Boss {
        ENUM(eWakuKind, CALL, RELIEF, SALLY);
        static const char* GetTextureSliceName(eWakuKind wakuKind, int32_t rarity);
        static void SetTextureSlice_FindUser(GameUiObject* uiObj, int64_t findUserId);
        static void SetHp(GameUiObject* uiObj, int32_t textId, const std::string& gaugeAnimExId, int64_t hp_now,
                          int64_t hp_max);
        static void SetHp(GameUiObject* uiObj, int32_t textId, const std::string& gaugeAnimExId,
                          const RaidBossList& boss);
        static void SetText_ReliefCount(GameUiObject* uiObj, int32_t textId, int32_t count,
                                        const std::string& imageLayerName = {});
    };
};
