/*
 * Keeps the state of the town: areas with their tenants and rewards, and the parties assigned to
 * them. Parties are found by area id through GetAreaCorpIndex, while the editing methods take the
 * index in m_DispatchCorp. m_BaseDbid runs parallel to that list and remembers the members as
 * loaded, so edits can be undone with ClearDispatchCorp. Most area and tenant lookups fall back to
 * the first entry, whereas party lookups report a miss with null, -1 or an empty list.
 */
#include "data/player/OwnerTown.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"

void TownRewards::ClearReward() { m_RewardList.clear(); }
void TownRewards::SetReward(int32_t index, int32_t kind, int32_t value) {
    if (index < 0 || index >= REWARD_MAX) return;
    // Gaps are filled with a marker: setting index 2 on an empty list makes three entries, the
    // first two of them {-1, -1}.
    if (std::ssize(m_RewardList) <= index) m_RewardList.resize(size_t(index) + 1, {-1, -1});
    m_RewardList[index] = {kind, value};
}

ParamTennant* OwnerTennant::GetMasterParam() const { return GameParam::GetTennantFromDataId(m_ID); }
void OwnerTennant::SetClear() {
    ClearReward();
    m_ListId = -1;
}

OwnerArea::OwnerArea(int32_t list_id) : m_ListId(list_id) {
    m_OwnerTennant.reserve(TENANAT_MAX);
    for (int32_t i = 0; i < TENANAT_MAX; ++i) m_OwnerTennant.emplace_back(i);
}
void OwnerArea::SetDetailImageId(const std::vector<int32_t>& id_list) {
    m_DetailImageId.clear();
    std::copy_if(id_list.begin(), id_list.end(), std::back_inserter(m_DetailImageId),
                 [](int32_t id) { return id > 0; });
}
OwnerTennant* OwnerArea::GetTenant(int32_t list_id) {
    return &m_OwnerTennant[list_id >= 0 && list_id < TENANAT_MAX ? list_id : 0];
}
// Returns 0 for an unknown id as well, so a result of 0 does not prove a match;
// GetTenantFromDataId then yields the first tenant.
int32_t OwnerArea::GetTenantIndexByID(int32_t id) const {
    for (int32_t i = 0; i < TENANAT_MAX; ++i)
        if (m_OwnerTennant[i].m_ID == id) return i;
    return 0;
}
OwnerTennant* OwnerArea::GetTenantFromDataId(int32_t id) { return GetTenant(GetTenantIndexByID(id)); }
ParamArea* OwnerArea::GetMasterParam() const { return GameParam::GetAreaFromDataId(m_DataId); }
void OwnerArea::SetClear() {
    for (auto& tenant : m_OwnerTennant) tenant.SetClear();
    ClearReward();
    m_ListId = -1;
    m_EventFlag = false;
}

namespace {
using Members = std::array<int64_t, 5>;
Members MembersOf(const DispatchList& party) {
    return {party.ucharaId1, party.ucharaId2, party.ucharaId3, party.ucharaId4, party.ucharaId5};
}
template <class T>
bool Has(const std::vector<T>& list, int32_t index) {
    // Also turns down -1, the miss value of GetAreaCorpIndex, so callers can pass its result
    // straight on.
    return index >= 0 && index < static_cast<int32_t>(list.size());
}
}  // namespace

OwnerTown::OwnerTown() {
    for (int32_t i = 0; i < AREA_MAX; ++i) m_OwnerArea.emplace_back(i);
}
void OwnerTown::SetClear() {
    m_DispatchCorp.clear();
    for (auto& area : m_OwnerArea) area.SetClear();
    m_UnlockAreaNum = 0;
}

// The party is shared, not copied: changes the caller makes to it show up in this town's list.
std::shared_ptr<DispatchList> OwnerTown::GetDispatchCorp(int32_t id) const {
    const int32_t index = GetAreaCorpIndex(id);
    return index < 0 ? nullptr : m_DispatchCorp[index];
}
void OwnerTown::SetDispatchCorp(const std::vector<DispatchList>& corp) {
    m_DispatchCorp.clear();
    m_BaseDbid.clear();
    for (auto& party : corp) {
        // This copy can be edited later, while the ids in m_BaseDbid stay as loaded. Both lists
        // are pushed together to keep their indexes in step.
        m_DispatchCorp.push_back(std::make_shared<DispatchList>(party));
        m_BaseDbid.push_back(MembersOf(party));
    }
}
void OwnerTown::SetDispatchCorp(int32_t index, const Members& corp) {
    if (!Has(m_DispatchCorp, index)) return;
    DispatchList& party = *m_DispatchCorp[index];
    party.ucharaId1 = corp[0], party.ucharaId2 = corp[1], party.ucharaId3 = corp[2], party.ucharaId4 = corp[3],
    party.ucharaId5 = corp[4];
}
// Puts back the members the party was loaded with; it does not empty the slots unless they were
// empty then.
void OwnerTown::ClearDispatchCorp(int32_t index) {
    if (Has(m_BaseDbid, index)) SetDispatchCorp(index, m_BaseDbid[index]);
}
int32_t OwnerTown::GetAreaCorpIndex(int32_t id) const {
    for (size_t i = 0; i < m_DispatchCorp.size(); ++i)
        if (m_DispatchCorp[i]->areaId == id) return static_cast<int32_t>(i);
    return -1;
}
// True when the area has a party and all five of its slots are filled.
bool OwnerTown::IsAllCorp(int32_t id) const {
    const auto party = GetDispatchCorp(id);
    if (!party) return false;
    const Members members = MembersOf(*party);
    return std::all_of(members.begin(), members.end(), [](int64_t member) { return member > 0; });
}
bool OwnerTown::IsCorpUseTicket(int32_t id) const {
    const auto party = GetDispatchCorp(id);
    return party && party->itemUseFlg == 1;
}
int32_t OwnerTown::GetCorpTotalPower(int32_t index) const {
    // -1 means no such party, whereas a party without members gives 0.
    if (!Has(m_DispatchCorp, index)) return -1;
    int32_t sum = 0;
    for (int64_t id : MembersOf(*m_DispatchCorp[index]))
        if (id > 0) sum += GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->GetBattlePower(-1, true);
    return sum;
}
std::vector<int64_t> OwnerTown::GetDispatchCorpDbIdList(int32_t index) const {
    if (!Has(m_DispatchCorp, index)) return {};
    const Members members = MembersOf(*m_DispatchCorp[index]);
    // Empty slots stay in the list, so a position in it matches the party's slot.
    return {members.begin(), members.end()};
}
std::vector<int64_t> OwnerTown::GetDispatchCorpDbIdList_fromAreaId(int32_t id) const {
    return GetDispatchCorpDbIdList(GetAreaCorpIndex(id));
}

OwnerArea* OwnerTown::GetAreaOrNull(int32_t list_id) {
    return Has(m_OwnerArea, list_id) ? &m_OwnerArea[list_id] : nullptr;
}
OwnerArea* OwnerTown::GetArea(int32_t list_id) { return &m_OwnerArea[Has(m_OwnerArea, list_id) ? list_id : 0]; }
OwnerArea* OwnerTown::GetAreafromDataId(int32_t id) {
    for (auto& area : m_OwnerArea)
        if (area.m_DataId == id) return &area;
    return &m_OwnerArea[0];
}

// With no parties at all, any_of gives false.
bool OwnerTown::IsAnyDispatch() const {
    return std::any_of(m_DispatchCorp.begin(), m_DispatchCorp.end(),
                       [](auto& party) { return party->status != sDispatchStatus::WAIT; });
}
std::optional<std::vector<std::string>> OwnerTown::GetEventDetailPath() const {
    // The first area with its event flag set decides. Its result may be an empty list, which
    // differs from nullopt, returned when no area has the flag.
    for (auto& area : m_OwnerArea) {
        if (!area.m_EventFlag) continue;
        std::vector<std::string> paths;
        for (int32_t id : area.m_DetailImageId) paths.push_back("res_info_event_" + ToTextPadded(id, 8) + ".png");
        return paths;
    }
    return std::nullopt;
}
std::vector<CorpsCheck::Ids> OwnerTown::Decks() const {
    std::vector<Ids> decks;
    for (auto& party : m_DispatchCorp) decks.push_back(MembersOf(*party));
    return decks;
}
