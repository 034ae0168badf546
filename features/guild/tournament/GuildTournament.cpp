#include "features/guild/tournament/GuildTournament.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "engine/base/Number.h"

GuildTournament::GuildTournament(const Records& records) {
    constexpr int32_t SLOTS = BLOCKS * PLACES;
    std::map<int64_t, size_t> slots;
    for (const auto& record : records) {
        if (record.round != 1 || record.position < 1 || record.position > SLOTS) continue;
        const auto slot = static_cast<size_t>(record.position - 1);
        m_Rounds[0][slot] = record;
        if (record.guildId > 0) slots[record.guildId] = slot;
    }
    for (const auto& record : records)
        if (auto found = slots.find(record.guildId);
            found != slots.end() && record.round >= 1 && record.round <= 2 * ROUNDS)
            m_Rounds[size_t(record.round - 1)][found->second] = record;
}

// --- Who stands where

int32_t GuildTournament::Slot(int32_t page, int32_t place) const {
    if (page != FINAL) return page * PLACES + place;
    for (int32_t slot = place * PLACES; slot < (place + 1) * PLACES; ++slot)
        if (m_Rounds[ROUNDS][size_t(slot)]) return slot;
    return -1;
}
const GuildTournament::Record* GuildTournament::Find(int32_t page, int32_t round, int32_t place) const {
    const int32_t slot = Slot(page, place);
    if (slot < 0) return nullptr;
    const auto& record = m_Rounds[size_t(round + (page == FINAL ? ROUNDS : 0))][size_t(slot)];
    return record ? &*record : nullptr;
}
const GuildTournament::Record* GuildTournament::Decided(int32_t page, int32_t round, int32_t place) const {
    const auto* record = Find(page, round, place);
    return record && record->result != UNPLAYED ? record : nullptr;
}
const GuildTournament::Record* GuildTournament::Guild(int32_t page, int32_t place) const {
    for (int32_t round = ROUNDS - 1; round > 0; --round)
        if (auto* record = Decided(page, round, place)) return record;
    return Find(page, 0, place);
}
bool GuildTournament::IsKnown(int32_t page) const {
    if (page == FINAL) return std::ranges::any_of(m_Rounds[ROUNDS], [](auto& record) { return record.has_value(); });
    return std::ranges::all_of(std::span(m_Rounds[0]).subspan(size_t(page * PLACES), PLACES),
                               [](auto& record) { return record && record->guildId > 0; });
}
bool GuildTournament::IsComplete() const {
    for (int32_t page = 0; page < FINAL; ++page)
        if (!IsKnown(page)) return false;
    return true;
}

// --- Matches

std::optional<GuildTournament::Match> GuildTournament::FindMatch(int32_t page, int32_t round, int32_t match) const {
    const int32_t half = 1 << round;
    Match guilds{};
    for (int32_t place = 0; place < 2 * half; ++place)
        if (auto* record = Decided(page, round, match * 2 * half + place)) guilds[size_t(place / half)] = record;
    if (!guilds[0] || !guilds[1]) return {};
    return guilds;
}

// Each side has a line from every guild (01 to 04), two that go on from the pairs (05, 06) and one to the middle (07).
std::set<std::string> GuildTournament::Lines(int32_t page) const {
    std::set<std::string> lines;
    for (int32_t place = 0; place < PLACES; ++place) {
        const std::string side = place < PLACES / 2 ? "l_" : "r_", pair = place % 4 < 2 ? "05" : "06";
        const auto won = [&](int32_t round) {
            auto* record = Decided(page, round, place);
            return record && record->result == WON;
        };
        const auto light = [&](const std::string& line) { lines.insert(side + line); };
        if (won(0)) {
            const std::string own = ToTextPadded(place % 4 + 1, 2);
            light(own + "_a"), light(own + "_b"), light(pair + "_a");
        }
        if (won(1)) light(pair + "_a"), light(pair + "_b"), light("07_a");
    }
    for (int32_t place = 0; place < PLACES; ++place)
        if (auto* record = Decided(page, ROUNDS - 1, place); record && record->result == WON) {
            lines.erase(place < PLACES / 2 ? "r_07_a" : "l_07_a");
            lines.insert("08");
        }
    return lines;
}

// --- An invented one

GuildTournament::Records GuildTournament::CreateDummyList() {
    // Who wins by the order of the guilds that are left; afterwards every second one does.
    static constexpr std::string_view WINNERS[] = {"21122112", "21121221", "12212112", "21121212", "1221", "12"};
    Records list;
    for (int32_t i = 1; i <= BLOCKS * PLACES; ++i)
        list.push_back({.leagueZone = 1,
                        .round = 1,
                        .position = i,
                        .leagueRank = i,
                        .guildId = 1000 * i,
                        .guildName = "ダミーギルド" + ToText(i),
                        .emblemId = 114,
                        .corpsForce = 2000 * i,
                        .bossMCharaId = 87,
                        .result = UNPLAYED,
                        .scheduleId = 7777,
                        .roomId = 8888});
    size_t first = 0;
    for (std::string_view winners : WINNERS) {
        const size_t end = list.size();
        for (size_t i = first; i < end; ++i) {
            const size_t k = i - first;
            list[i].result = k < winners.size() ? winners[k] - '0' : static_cast<int32_t>(k % 2) + 1;
            if (list[i].result != WON || list[i].round == 2 * ROUNDS) continue;
            Record next = list[i];
            next.result = UNPLAYED;
            ++next.round;
            list.push_back(next);
        }
        first = end;
    }
    return list;
}
