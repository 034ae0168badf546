#include "data/player/OwnerCorps.h"

#include "data/Records.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/ScoutArenaGameUser.h"

namespace {
constexpr int32_t DECKS = 5;
std::vector<CorpsData> MakeDecks() {
    std::vector<CorpsData> decks;
    for (int32_t i = 0; i < DECKS; ++i) decks.emplace_back(i);
    return decks;
}
// Numbers of decks come from replies and from screens.
int32_t DeckNo(int32_t no) { return no >= 0 && no < DECKS ? no : 0; }

// The sum over a deck's cards; one that is gone counts as the first card of the store.
template <class F>
int32_t SumCards(const std::array<int64_t, 5>& ids, bool scoutArena, F value) {
    uint32_t sum = 0;
    for (int64_t id : ids)
        if (id > 0)
            sum += static_cast<uint32_t>(value(
                *(scoutArena ? ScoutArenaGameUser::GetOwnerCharaFromDbId(id) : GameUser::GetOwnerCharaFromDbId(id))
                     ->POwnerChara()));
    return static_cast<int32_t>(sum);
}
int32_t Cost(const OwnerChara& chara) { return chara.GetCharaCost(); }
}  // namespace

void CorpsData::SetClear(bool isSetCorpsName) {
    m_CharaDbId.fill(0);
    m_CorpsName = isSetCorpsName ? DefaultCorpsName(m_ListId) : "";
    m_HeatActionId = 0;
}
void CorpsData::SetTotalPowerUpdate(bool scout_arena_flg) {
    m_TotalPower = SumCards(m_CharaDbId, scout_arena_flg, [](auto& chara) { return chara.GetBattlePower(-1, true); });
}
void CorpsData::SetCorpBattleCost(bool scout_arena_flg) { m_BattleCost = SumCards(m_CharaDbId, scout_arena_flg, Cost); }
int32_t CorpsData::GetCorpBattleCost() const { return SumCards(m_CharaDbId, false, Cost); }
void CorpsData::SetCorps(const CorpsList& data, int32_t members) {
    m_CorpsName = data.corpsNm.empty() ? DefaultCorpsName(m_ListId) : data.corpsNm;
    const int64_t ids[] = {data.ucharaId1, data.ucharaId2, data.ucharaId3, data.ucharaId4, data.ucharaId5};
    std::copy(ids, ids + members, m_CharaDbId.begin());
}

OwnerCorps::OwnerCorps() : m_CorpsList(MakeDecks()) {}
void OwnerCorps::SetClear() {
    for (auto& deck : m_CorpsList) deck.SetClear(false);
}
int32_t OwnerCorps::GetActiveTotalPower() const { return m_CorpsList[DeckNo(m_ActiveDataNo)].m_TotalPower; }
int64_t OwnerCorps::GetLeaderDbId(int32_t corps_no) const {
    const CorpsData& deck = m_CorpsList[DeckNo(corps_no)];
    return deck.m_CharaDbId[DeckNo(deck.m_LeaderPos)];
}
void OwnerCorps::SetCorpsListAccess(const std::vector<CorpsDataList>& list) {
    if (list.empty()) return;
    m_ActiveDataNo = GameUser::m_SelectCorpsNo = DeckNo(list.front().activeNo);
    for (auto& deck : m_CorpsList) deck.SetClear(true);
    for (auto& data : list.front().corpsList) SetCorpsDataAccess(data);
}
void OwnerCorps::SetCorpsDataAccess(const ::CorpsList& data) {
    if (data.corpsNo != DeckNo(data.corpsNo)) return;
    CorpsData& deck = m_CorpsList[data.corpsNo];
    deck.SetCorps(data, 4);
    deck.SetTotalPowerUpdate(false);
}
std::vector<CorpsCheck::Ids> OwnerCorps::Decks() const {
    std::vector<Ids> decks;
    for (auto& deck : m_CorpsList) decks.push_back(deck.m_CharaDbId);
    return decks;
}
int32_t OwnerCorps::CharaId(const GameCardDataAdapter& card) const { return card.POwnerChara()->DataID(); }

PvpDecks::PvpDecks(int32_t members, bool scoutArena, int32_t& selectedRaid, int32_t& selectedInterCept)
    : m_Members(members),
      m_ScoutArena(scoutArena),
      m_SelectedRaid(selectedRaid),
      m_SelectedInterCept(selectedInterCept) {
    for (auto& set : m_CorpsList) set.m_CorpsList = MakeDecks();
}
GameOwnerPvpCorps::GameOwnerPvpCorps()
    : PvpDecks(CORPS_UNIT_MAX, false, GameUser::m_SelectPvpRaidCorpsNo, GameUser::m_SelectPvpInterCeptCorpsNo) {}
GameOwnerScoutArenaCorps::GameOwnerScoutArenaCorps()
    : PvpDecks(CORPS_UNIT_MAX, true, ScoutArenaGameUser::m_SelectScoutArenaRaidCorpsNo,
               ScoutArenaGameUser::m_SelectScoutArenaInterCeptCorpsNo) {}

void PvpDecks::SetClear() {
    for (auto& set : m_CorpsList)
        for (auto& deck : set.m_CorpsList) deck.SetClear(false);
}
void PvpDecks::SetCorpsListAccess(const std::vector<PvpCorpsList>& list) {
    if (list.empty()) return;
    m_ActiveRaidDataNo = m_SelectedRaid = DeckNo(list[0].activeNo);
    m_ActiveInterCeptDataNo = m_SelectedInterCept = list.size() > 1 ? DeckNo(list[1].activeNo) : 0;
    for (auto& set : m_CorpsList)
        for (auto& deck : set.m_CorpsList) deck.SetClear(true);
    for (size_t type = 0; type < list.size(); ++type)
        for (auto& data : list[type].corpsList) SetCorpsDataAccess(static_cast<int32_t>(type), data);
}
void PvpDecks::SetCorpsDataAccess(int32_t type, const ::CorpsList& data, int32_t) {
    if (type < 0 || type >= CORPS_LIST_TYPE_MAX || data.corpsNo != DeckNo(data.corpsNo)) return;
    CorpsData& deck = m_CorpsList[type].m_CorpsList[data.corpsNo];
    deck.SetCorps(data, m_Members);
    deck.SetTotalPowerUpdate(m_ScoutArena);
    deck.SetCorpBattleCost(m_ScoutArena);
}
std::vector<CorpsCheck::Ids> PvpDecks::Decks() const {
    std::vector<Ids> decks;
    for (auto& set : m_CorpsList)
        for (auto& deck : set.m_CorpsList) decks.push_back(deck.m_CharaDbId);
    return decks;
}
GameCardDataAdapter* PvpDecks::Card(int64_t dbId) const {
    return m_ScoutArena ? ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(dbId)
                        : GameUser::GetOwnerCharaFromDbIdOrNull(dbId);
}
