#include "features/gacha/GachaMoney.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/gacha/GachaLineup.h"
#include "game/UtilGame.h"

using Cost = MenuGacha2Types::eCostType;
using Lineup = MenuGacha2Types::sGachaList;

namespace {
// By cost type: what it is called, the word behind an amount, and its picture.
constexpr struct {
    int32_t name, unit;
    int32_t kind;
} MONEY[] = {{9, 136, eRewardKind::MAG_STONE},
             {9, 136, eRewardKind::MAG_STONE},
             {135, 138, eRewardKind::ITEM},
             {134, 137, eRewardKind::TOKU},
             {16, 136, eRewardKind::MEDAL}};
const auto& RowOf(int32_t costType) { return MONEY[std::clamp<int32_t>(costType, 0, Cost::MEDAL)]; }
constexpr int32_t SERIES_MAX = 10;
}  // namespace

GachaMoney GachaMoney::Of(const Lineup& lineup) { return {lineup.costType, lineup.itemId}; }

int32_t GachaMoney::Held() const {
    switch (costType) {
        case Cost::FREE_STONE:
            return GameUser::AllStone();
        case Cost::PAY_STONE:
            return std::max<int32_t>(GameUser::m_PayStone, 0);
        case Cost::ITEM:
            return GameUser::GetOwnerItemNumFromDbId(itemId);
        case Cost::TOKU:
            return std::max<int32_t>(GameUser::m_Toku, 0);
        case Cost::MEDAL:
            return GameUser::GetOwnerItemNumFromDbId(MEDAL_ITEM);
        default:
            return 0;
    }
}
std::string GachaMoney::Name() const {
    auto* item = costType == Cost::ITEM ? GameParam::GetItemFromDataIdOrNull(itemId) : nullptr;
    return item ? item->GetItemName() : ComMes(RowOf(costType).name);
}
std::string GachaMoney::Unit() const { return ComMes(RowOf(costType).unit); }
std::string GachaMoney::Amount(int64_t amount) const { return UtilGame::GetNumberMsgComma(amount) + Unit(); }
eRewardKind GachaMoney::Kind() const { return static_cast<eRewardKind>(RowOf(costType).kind); }
int32_t GachaMoney::Value() const { return costType == Cost::ITEM ? itemId : 0; }

GachaPrice GachaPrice::Of(const Lineup& lineup, int32_t held, bool again) {
    GachaPrice price;
    const bool victory = !again && lineup.singleGvgWinFlg == 1, first = !again && lineup.singleFirstFlg >= 1;
    price.single = first ? lineup.firstCost1 : victory ? lineup.gvgWinCost1 : lineup.cost1;
    price.draws = lineup.repeatCount;
    const int32_t left = lineup.IsBox() ? lineup.boxGachaData[0].boxCount : SERIES_MAX;
    const int32_t affordable = lineup.cost1 > 0 ? held / lineup.cost1 : 0;
    // A series may be as long as the tickets last; a lucky bag is bought whole.
    const bool partly = lineup.costType == Cost::ITEM || lineup.costType == Cost::TOKU;
    if (partly && lineup.gachaKind != MenuGacha2Types::eGachaType::LIMIT) {
        const int32_t fallback = lineup.costType == Cost::TOKU ? SERIES_MAX : 0;  // shown, and out of reach
        price.draws = std::min({affordable < 2 ? fallback : affordable, SERIES_MAX, left});
        price.series = price.draws == SERIES_MAX ? lineup.cost2 : price.draws * lineup.cost1;
    } else if (!again && lineup.seriesFirstFlg == 1) {
        price.series = lineup.firstCost2;
    } else if (!again && lineup.seriesGvgWinFlg == 1) {
        price.series = lineup.gvgWinCost2;
    } else if (left < SERIES_MAX) {
        price.draws = left;
        price.series = left * lineup.cost1;
    } else {
        price.series = lineup.cost2;
    }
    return price;
}

int32_t GachaPrice::Affordable(const Lineup& lineup, int32_t held) {
    const bool first = lineup.singleFirstFlg >= 1;
    if (held < (first ? lineup.firstCost1 : lineup.cost1)) return 0;
    if (lineup.cost1 < 1) return 1;
    return first ? 1 + (held - lineup.firstCost1) / lineup.cost1 : held / lineup.cost1;
}
