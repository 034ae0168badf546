#include "features/gacha/GachaRates.h"

#include <algorithm>

#include "data/master/ParamItem.h"
#include "engine/base/Number.h"

namespace {
using Row = GachaRates::Row;
using Table = GachaRates::Table;

// A reward of several kinds of draws is one row.
Row& RowOf(Table& table, int32_t kind, int32_t value) {
    auto found = std::ranges::find_if(table.rows, [&](auto& row) { return row.kind == kind && row.value == value; });
    if (found != table.rows.end()) return *found;
    table.rows.push_back({.kind = kind, .value = value});
    return table.rows.back();
}

template <class Featured>
void Sort(Table& table, Featured isFeatured) {
    for (auto& row : table.rows) row.featured = isFeatured(row);
    const auto rank = [](const Row& row) {
        return std::tuple(row.featured, GachaRarityOf(row.kind, row.value), row.rates[0], row.rates[1], row.rates[3]);
    };
    std::ranges::stable_sort(table.rows, std::greater{}, rank);
}

template <class Entries, class SetRates>
Table Read(const Entries& entries, SetRates setRates) {
    constexpr int32_t KINDS_MAX = 4;
    Table table;
    for (auto& entry : entries) {
        if (entry.targetType < 1 || entry.targetType > KINDS_MAX) continue;
        const auto kind = static_cast<size_t>(entry.targetType - 1);
        if (table.columns.size() <= kind) table.columns.resize(kind + 1);
        table.columns[kind].count = entry.count;
        for (auto& rarity : entry.rarityList) {
            table.columns[kind].rates.push_back(rarity.rarityRate);
            for (auto& reward : rarity.rewardList) setRates(RowOf(table, reward.kind, reward.value), kind, reward);
        }
    }
    if (table.columns.size() == KINDS_MAX && table.columns.back().rates.empty()) table.columns.pop_back();
    return table;
}

// Its columns are what is likely now, and what was with the full box.
Table ReadBox(const ReplyList<NetGachaGetRate::sBoxGachaRateList>& entries) {
    constexpr int32_t BOX_TARGET = 5;
    Table table;
    for (auto& entry : entries) {
        if (entry.targetType != BOX_TARGET) continue;
        table.columns.assign(2, {});
        for (auto& rarity : entry.rarityList) {
            table.columns[0].rates.push_back(rarity.rarityRateNow);
            table.columns[1].rates.push_back(rarity.rarityRateTotal);
            for (auto& reward : rarity.rewardList) {
                Row& row = RowOf(table, reward.kind, reward.value);
                row.rates[0] = reward.rateNow, row.rates[1] = reward.rateTotal;
                row.maxCount = reward.maxCount, row.remainCount = reward.count;
            }
        }
    }
    return table;
}
}  // namespace

const GachaRates::Column& GachaRates::Table::At(size_t which) const {
    static const Column NOTHING;
    return which < columns.size() ? columns[which] : NOTHING;
}

GachaRates::GachaRates(const NetGachaGetRate::DecodeData& reply, const MenuGacha2Types::sGachaList& lineup) {
    const auto setRate = [](Row& row, size_t kind, auto& reward) { row.rates[kind] = reward.rate; };
    normal = Read(reply.gachaRateList, setRate);
    chance = Read(reply.gachaChanceRateList, setRate);
    box = ReadBox(reply.boxGachaRateList);
    // A single draw; then the two parts of a series as they are now, and as they usually are.
    unregistered = Read(reply.unregisteredCharaGachaRateList, [](Row& row, size_t kind, auto& reward) {
        if (kind == 0) row.rates[0] = reward.normalRate;
        if (kind == 1 || kind == 2) row.rates[kind] = reward.adjustRate, row.rates[kind + 2] = reward.normalRate;
    });

    const auto isFeatured = [&](const Row& row) {
        return row.kind == eRewardKind::CHARA && std::ranges::any_of(lineup.pickupCharaList, [&](auto& one) {
                   return one.mCharacterId == row.value && one.pickUpProductionFlg == 1;
               });
    };
    for (Table* table : {&normal, &chance, &unregistered}) Sort(*table, isFeatured);
    Sort(box, [&](const Row& row) {
        return lineup.IsBox() && std::ranges::any_of(lineup.boxGachaData[0].boxGachaPickupList, [&](auto& one) {
                   return one.kind == row.kind && one.value == row.value;
               });
    });
}

std::string GachaRates::Text(int32_t rate, const char* percent) {
    if (rate < 0) return "-";
    std::string text = std::to_string(rate / 100);
    if (rate % 100 != 0) text += "." + ToTextPadded(rate % 100, 2);
    if (rate % 100 != 0 && rate % 10 == 0) text.pop_back();
    return text + percent;
}
