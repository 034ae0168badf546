#pragma once
#include <array>

#include "features/gacha/MenuGachaPerformanceTypes.h"

// How likely each effect of the show is, in percent: the shipped file "Others/GachaEffectRateSetting.rates".
struct GachaEffectRateSetting {
    struct sRareChangeData {
        int32_t rare = 0, rate = 0;  // what the ball shows first
        void each(auto&& f) { f("rare, rate", rare, rate); }
    };
    struct sRare {
        int32_t message_white = 100, message_red = 0;
        int32_t cutin_hot = 0, cutin_red = 100, cutin_green = 0, cutin_blue = 0, cutin_rainbow = 0, cutin_ur = 0;
        int32_t discharge_red = 100, discharge_green = 0, discharge_rainbow = 0, discharge_ur = 0;  // the rest is blue
        std::vector<sRareChangeData> touch_rarity_change;
        void each(auto&& f) {
            f("message_white, message_red, cutin_hot, cutin_red, cutin_green, cutin_blue, cutin_rainbow, cutin_ur",
              message_white, message_red, cutin_hot, cutin_red, cutin_green, cutin_blue, cutin_rainbow, cutin_ur);
            f("discharge_red, discharge_green, discharge_rainbow, discharge_ur, touch_rarity_change", discharge_red,
              discharge_green, discharge_rainbow, discharge_ur, touch_rarity_change);
        }
    };
    std::vector<sRare> rare_rate_list;                         // by eRareType
    std::vector<int32_t> confirm_production, noise_production;  // by eConfirmProductionType, eNoiseProductionType
    void each(auto&& f) {
        f("rare_rate_list, confirm_production, noise_production", rare_rate_list, confirm_production, noise_production);
    }
    static std::shared_ptr<const GachaEffectRateSetting> Load();
};

// What the dice make of a draw: how it is shown, never what it is.
struct GachaProduction : MenuGachaPerformanceTypes {
    ENUM(eConfirmProductionType, NONE = -1, SSR_PICKUP, VEZ_1, MORE_THAN_2_VEZ, VEZ_PICKUP, UR_1, MORE_THAN_2_UR,
         UR_PICKUP);
    ENUM(eNoiseProductionType, N, R, SR, SSR, SSR_PICKUP, VEZ_1, MORE_THAN_2_VEZ, VEZ_PICKUP, UR_1, MORE_THAN_2_UR,
         UR_PICKUP);
    static constexpr int32_t NOISE_MAX_COUNT = 3;
    using Dice = std::function<int32_t()>;  // 0 to 99
    using Balls = std::vector<eRareType>;

    // Of what is in the balls. `productions` off: neither noise nor breaking glass.
    static GachaProduction Roll(const Balls& balls, const GachaEffectRateSetting& rates, bool productions,
                                const Dice& dice);
    static eConfirmProductionType RareTypeToConfirmType(int32_t rareType, int32_t count);
    static eNoiseProductionType RareTypeToNoiseType(int32_t rareType, int32_t count);

    bool HasConfirm() const;

    int32_t message = 0;  // before the lever: white, red, gold
    bool cutin = false;
    eEffectColor cutin02 = eEffectColor::NONE, discharge = eEffectColor::BLUE;
    std::array<eProductionKind, eConfirmProductionTiming::NUM> kinds{};
    Balls first;  // as the balls look until they are touched

private:
    void ProductionLottery(int32_t highest, int32_t count, const GachaEffectRateSetting& rates, const Dice& dice);
    void RarityChange(const Balls& balls, int32_t highest, const GachaEffectRateSetting& rates, const Dice& dice);
};
