/*
 * Loads and sums up the five-card decks of the raid and tower events. Both owners clear their
 * decks before they fill them from a reply, but place them differently: OwnerRaidCorps goes by
 * position in the list, OwnerTowerCorps by the deck number in the record. The selected deck number
 * is written to GameUser. Card sums resolve the stored database ids through GameUser at the time
 * of the call.
 */
#include "data/player/OwnerRaidCorps.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"

namespace {
template <class D>
std::vector<D> MakeDecks() {
    std::vector<D> decks;
    // Each deck is built from its index, which becomes its list id.
    for (int32_t i = 0; i < 5; ++i) decks.emplace_back(i);
    return decks;
}
// Numbers outside 0-4 become 0. SetCorpsDataAccess also uses this as a range check, by comparing
// the result with its input.
int32_t DeckNo(int32_t no) { return no >= 0 && no < 5 ? no : 0; }
std::array<int64_t, 5> Members(const CorpsList& data) {
    return {data.ucharaId1, data.ucharaId2, data.ucharaId3, data.ucharaId4, data.ucharaId5};
}
template <class D>
std::vector<CorpsCheck::Ids> IdsOf(const std::vector<D>& list) {
    std::vector<CorpsCheck::Ids> decks;
    for (auto& deck : list) decks.push_back(deck.m_CharaDbId);
    return decks;
}
}  // namespace

GameCardDataAdapter* EventCorpsData::GetOwnerChara(int32_t in_index) const {
    // The range test has to come first, as the last condition reads the array.
    if (in_index < 0 || in_index >= static_cast<int32_t>(m_CharaDbId.size()) || m_CharaDbId[in_index] < 1)
        return nullptr;
    return GameUser::GetOwnerCharaFromDbIdOrNull(m_CharaDbId[in_index]);
}
void EventCorpsData::SetClear(bool isSetCorpsName) {
    m_CorpsName = isSetCorpsName ? DefaultCorpsName(m_ListId) : "";
    m_CharaDbId.fill(0);
}
void EventCorpsData::SetChara(const std::vector<int64_t>& charaDbIdList) {
    for (size_t i = 0; i < m_CharaDbId.size(); ++i) m_CharaDbId[i] = i < charaDbIdList.size() ? charaDbIdList[i] : 0;
}
void EventCorpsData::SetChara(int32_t index, int64_t charaDbId) {
    if (index >= 0 && index < static_cast<int32_t>(m_CharaDbId.size())) m_CharaDbId[index] = charaDbId;
}
int32_t EventCorpsData::GetTotalBattlePower() const {
    int32_t sum = 0;
    for (int32_t i = 0; i < 5; ++i)
        if (const GameCardDataAdapter* card = GetOwnerChara(i)) sum += card->POwnerChara()->GetBattlePower(-1, true);
    return sum;
}

int32_t RaidCorpsData::GetTotalCost() const {
    int32_t sum = 0;
    for (int32_t i = 0; i < 5; ++i)
        if (const GameCardDataAdapter* card = GetOwnerChara(i)) sum += card->POwnerChara()->GetCharaCost();
    return sum;
}
int32_t RaidCorpsData::GetToalCost() const {
    int32_t sum = 0;
    for (int64_t id : m_CharaDbId)
        if (id > 0) sum += GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->GetCharaCost();
    return sum;
}
void RaidCorpsData::SetCorps(const CorpsList& corps) {
    // The record's number replaces the list id given at construction.
    m_ListId = corps.corpsNo;
    m_CorpsName = corps.corpsNm;
    m_CharaDbId = Members(corps);
}

// The sum is stored, not worked out on reading, so it has to be refreshed after the cards change;
// SetCorpsDataAccess does this itself.
void TowerCorpsData::SetTotalPowerUpdate() {
    m_TotalPower = 0;
    for (int64_t id : m_CharaDbId)
        if (id > 0) m_TotalPower += GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->GetBattlePower(-1, true);
}

OwnerRaidCorps::OwnerRaidCorps() : m_CorpsList(MakeDecks<RaidCorpsData>()) {}
void OwnerRaidCorps::SetClear() {
    for (auto& deck : m_CorpsList) deck.SetClear(false);
}
void OwnerRaidCorps::SetCorps(const std::vector<RaidCorpsList>& list) {
    // Done before the test for an empty list, so an empty reply leaves cleared decks with default
    // names and deck 0 selected.
    for (auto& deck : m_CorpsList) deck.SetClear(true);
    GameUser::m_SelectRaidCorpsNo = list.empty() ? 0 : DeckNo(list.front().activeNo);
    if (list.empty()) return;
    auto& decks = list.front().corpsList;
    for (size_t i = 0; i < std::min(decks.size(), m_CorpsList.size()); ++i) m_CorpsList[i].SetCorps(decks[i]);
}
std::vector<CorpsCheck::Ids> OwnerRaidCorps::Decks() const { return IdsOf(m_CorpsList); }

OwnerTowerCorps::OwnerTowerCorps() : m_CorpsList(MakeDecks<TowerCorpsData>()) {}
void OwnerTowerCorps::SetClear() {
    for (auto& deck : m_CorpsList) deck.SetClear(false);
}
void OwnerTowerCorps::SetCorps(const std::vector<TowerCorpsList>& list) {
    for (auto& deck : m_CorpsList) deck.SetClear(true);
    GameUser::m_SelectTowerCorpsNo = 0;
    if (list.empty()) return;
    m_ActiveDataNo = GameUser::m_SelectTowerCorpsNo = DeckNo(list.front().activeNo);
    for (auto& data : list.front().corpsList) SetCorpsDataAccess(data);
}
void OwnerTowerCorps::SetCorpsDataAccess(const ::CorpsList& in_data) {
    // Drops a record with a bad number rather than letting it overwrite deck 0: 7 becomes 0, which
    // differs from 7, while 3 stays 3.
    if (in_data.corpsNo != DeckNo(in_data.corpsNo)) return;
    TowerCorpsData& deck = m_CorpsList[in_data.corpsNo];
    // An empty name in the record would wipe out the default that SetClear gave, hence the second
    // fallback.
    deck.m_CorpsName = in_data.corpsNm.empty() ? DefaultCorpsName(in_data.corpsNo) : in_data.corpsNm;
    deck.m_CharaDbId = Members(in_data);
    deck.SetTotalPowerUpdate();
}
std::vector<CorpsCheck::Ids> OwnerTowerCorps::Decks() const { return IdsOf(m_CorpsList); }
