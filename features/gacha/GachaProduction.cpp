#include "features/gacha/GachaProduction.h"

#include <algorithm>

#include "engine/scene/RecordAsset.h"

using Kind = GachaProduction::eProductionKind;
using Timing = GachaProduction::eConfirmProductionTiming;
using Rare = GachaProduction::eRareType_;

std::shared_ptr<const GachaEffectRateSetting> GachaEffectRateSetting::Load() {
    ResourceStore::AddMaker(".rates", &MakeRecordAsset<GachaEffectRateSetting>);
    auto shipped = ResourceStore::Load("Others/GachaEffectRateSetting").As<GachaEffectRateSetting>();
    auto rates = shipped ? std::make_shared<GachaEffectRateSetting>(*shipped) : std::make_shared<GachaEffectRateSetting>();
    rates->rare_rate_list.resize(Rare::NUM);
    rates->confirm_production.resize(GachaProduction::eConfirmProductionType::UR_PICKUP + 1);
    rates->noise_production.resize(GachaProduction::eNoiseProductionType::UR_PICKUP + 1);
    return rates;
}

namespace {
// Above SSR both kinds of signs tell the same draws apart.
template <class T>
T SignOf(std::array<T, 4> upToSSR, int32_t rareType, int32_t count) {
    if (rareType < static_cast<int32_t>(upToSSR.size())) return upToSSR[static_cast<size_t>(rareType)];
    const T above[] = {count < 2 ? T::VEZ_1 : T::MORE_THAN_2_VEZ, count < 2 ? T::UR_1 : T::MORE_THAN_2_UR,
                       T::SSR_PICKUP, T::VEZ_PICKUP, T::UR_PICKUP};
    return above[static_cast<size_t>(rareType) - upToSSR.size()];
}
}  // namespace

GachaProduction::eConfirmProductionType GachaProduction::RareTypeToConfirmType(int32_t rareType, int32_t count) {
    using T = eConfirmProductionType;
    return SignOf<T>({T::NONE, T::NONE, T::NONE, T::NONE}, rareType, count);
}
GachaProduction::eNoiseProductionType GachaProduction::RareTypeToNoiseType(int32_t rareType, int32_t count) {
    using T = eNoiseProductionType;
    return SignOf<T>({T::N, T::R, T::SR, T::SSR}, rareType, count);
}

GachaProduction GachaProduction::Roll(const Balls& balls, const GachaEffectRateSetting& rates, bool productions,
                                      const Dice& dice) {
    GachaProduction made;
    if (balls.empty()) return made;
    const int32_t highest = *std::ranges::max_element(balls);
    const auto count = static_cast<int32_t>(std::ranges::count(balls, highest));
    const auto& row = rates.rare_rate_list[size_t(highest)];
    // The first of these bands in which the roll falls.
    const auto band = [&](std::initializer_list<std::pair<int32_t, eEffectColor>> bands, eEffectColor otherwise) {
        int32_t roll = dice();
        for (auto [rate, colour] : bands)
            if ((roll -= rate) < 0) return colour;
        return otherwise;
    };
    using C = eEffectColor;
    made.cutin = dice() < row.cutin_hot;
    if (made.cutin)
        made.cutin02 = band({{row.cutin_ur, C::UR},
                             {row.cutin_rainbow, C::RAINBOW},
                             {row.cutin_red, C::RED},
                             {row.cutin_green, C::GREEN},
                             {row.cutin_blue, C::BLUE}},
                            C::NONE);
    made.discharge = band({{row.discharge_ur, C::UR},
                           {row.discharge_rainbow, C::RAINBOW},
                           {row.discharge_red, C::RED},
                           {row.discharge_green, C::GREEN}},
                          C::BLUE);
    const int32_t roll = dice();
    made.message = roll < row.message_white ? 0 : roll < row.message_white + row.message_red ? 1 : 2;
    if (productions) made.ProductionLottery(highest, count, rates, dice);
    made.RarityChange(balls, highest, rates, dice);
    return made;
}

void GachaProduction::ProductionLottery(int32_t highest, int32_t count, const GachaEffectRateSetting& rates,
                                        const Dice& dice) {
    const int32_t confirm = RareTypeToConfirmType(highest, count);
    const int32_t noiseRate = rates.noise_production[size_t(RareTypeToNoiseType(highest, count))];
    const auto confirmed = [&] { return confirm >= 0 && dice() < rates.confirm_production[size_t(confirm)]; };
    const bool low = highest <= Rare::SR, top = highest == Rare::UR || highest == Rare::UR_2;
    int32_t noises = 0;
    for (int32_t timing = 0; timing < Timing::NUM; ++timing) {
        auto& kind = kinds[size_t(timing)];
        if (!cutin && (timing == Timing::CUTIN || timing == Timing::CUTIN_2)) continue;
        if (!low && confirmed()) {
            kind = Kind::CONFIRM;
            return;
        }
        if (dice() >= noiseRate) continue;
        ++noises;
        if (low && noises >= NOISE_MAX_COUNT) return;
        if (top && (noises >= NOISE_MAX_COUNT || confirmed())) {
            kind = Kind::FROM_NOISE_TO_CONFIRM;
            return;
        }
        kind = Kind::NOISE;
    }
}

void GachaProduction::RarityChange(const Balls& balls, int32_t highest, const GachaEffectRateSetting& rates,
                                   const Dice& dice) {
    first = balls;
    if (highest <= Rare::R) return;
    const Kind last = kinds[Timing::RESULT];
    if (last == Kind::CONFIRM || last == Kind::FROM_NOISE_TO_CONFIRM) {  // all look plain before the glass breaks
        bool found = false;
        for (auto& ball : first)
            ball = ball >= Rare::SSR && !std::exchange(found, true) ? eRareType::SR : std::min(ball, eRareType::R);
        return;
    }
    for (auto& ball : first) {
        if (ball < Rare::SR) continue;
        int32_t roll = dice();
        for (auto& change : rates.rare_rate_list[size_t(ball)].touch_rarity_change)
            if ((roll -= change.rate) < 0) {
                ball = static_cast<eRareType>(std::clamp<int32_t>(change.rare, 0, ball));
                break;
            }
    }
}

bool GachaProduction::HasConfirm() const {
    return std::ranges::any_of(kinds, [](auto kind) { return kind == Kind::CONFIRM || kind == Kind::FROM_NOISE_TO_CONFIRM; });
}
