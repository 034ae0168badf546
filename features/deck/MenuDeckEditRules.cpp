// Who may stand where, and the best deck that the player's cards make.
#include <algorithm>

#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/DeckEditForm.h"
#include "features/deck/MenuDeckEdit2.h"

using Limit = CardListLayoutFormTypes::eLimitType;

namespace {
const OwnerChara* OwnerOf(int64_t dbid) {
    auto* card = dbid > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(dbid) : nullptr;
    return card ? card->POwnerChara() : nullptr;
}
int32_t LearnedId(const OwnerChara& chara) { return chara.UseLearnSkill() ? chara.LearnSkillCharaDataId() : -1; }
bool IsNoFighter(const OwnerChara& chara) { return chara.GetMasterParam(ParamChara::CARD_TYPE) != 0; }
bool IsSame(const OwnerChara& a, const OwnerChara& b) {
    return MenuDeckEdit2::isSameChara_SameSkill(a.DataID(), LearnedId(a), b.DataID(), LearnedId(b));
}
bool HasSameSupport(const OwnerChara& a, const OwnerChara& b) {
    return MenuDeckEdit2::isSameChara_SupportCharac(a.DataID(), b.DataID(), a.m_SupportCharaList, b.m_SupportCharaList);
}
}  // namespace

// --- Questions of the card list

CardList MenuDeckEdit2::ToStrengthen() {
    return {.use = CardList::eUseListType::STRANGE, .limits = &CallbackUnitSelectFilter};
}
int32_t MenuDeckEdit2::CallbackUnitSelectFilter(int64_t dbid) {
    if (dbid < 0) return 1;
    auto* chara = OwnerOf(dbid);
    return chara && IsNoFighter(*chara);
}

int32_t MenuDeckEdit2::CallbackCharaSelectBefore(int64_t dbid) const {
    const OwnerChara* offered = OwnerOf(dbid);
    if (!offered) return dbid < 0 ? Limit::OTHER : 0;
    const DeckEditCorps corps = Corps();
    int32_t flags = 0;
    for (int32_t place = 0; corps && place < 5; ++place) {
        const int64_t id = corps.Id(place);
        // The leader goes to no empty place.
        if (id == dbid)
            flags |= place > 0 || corps.Id(std::max(m_ChangeCharaNo, 0)) > 0 ? Limit::CORPS_SELECT : Limit::CORPS_MAIN1;
        const OwnerChara* member = place == m_ChangeCharaNo ? nullptr : OwnerOf(id);
        if (member && IsSame(*offered, *member)) {
            flags |= Limit::CORPS_SAME_CHARA;
            break;
        }
        if (member && HasSameSupport(*member, *offered)) {
            flags |= Limit::SUPPORT;
            break;
        }
        if (offered->JobType() >= 1) flags |= Limit::AREA_CHARACTER_ANY_JOB;
        if (IsNoFighter(*offered)) flags |= Limit::OTHER;
    }
    if (m_EditType == DeckEditType::STORY || m_EditType == DeckEditType::TOWER)
        for (int32_t no = 0; no < DeckEditCorps::CORPS_LIST_MAX; ++no)
            if (std::ranges::count(*DeckEditCorps(m_EditType, no).m_CharaDbId, dbid)) flags |= Limit::CORPS_OTHER;
    if (CharacterUtils::IsSetSupportDeck(dbid)) flags |= Limit::SUPPORT;
    return flags;
}

int32_t MenuDeckEdit2::CallbackOrgUnitSelectFilterMulti(int64_t dbid) const {
    const OwnerChara* chara = OwnerOf(dbid);
    if (dbid < 0 || (chara && IsNoFighter(*chara))) return Limit::OTHER;
    if (chara && chara->JobType() >= 1) return Limit::AREA_CHARACTER_ANY_JOB;
    return CharacterUtils::IsSetSupportDeck(dbid) ? Limit::SUPPORT : 0;
}

bool MenuDeckEdit2::OnSelectUnit(const std::vector<int64_t>& selectDbIdList, int64_t dbId) const {
    const OwnerChara* chara = OwnerOf(dbId);
    return chara && std::ranges::none_of(selectDbIdList, [&](int64_t id) {
               auto* chosen = OwnerOf(id);
               return chosen &&
                      chosen->GetMasterParam(ParamChara::DATA_ID) == chara->GetMasterParam(ParamChara::DATA_ID);
           });
}

// --- Changing the deck

void MenuDeckEdit2::ChangeMembers(const std::vector<int64_t>& cards) {
    auto& ids = *Corps().m_CharaDbId;
    for (size_t place = 0; place < ids.size(); ++place)
        ids[place] = place < cards.size() ? std::max<int64_t>(cards[place], 0) : 0;
}
// Who is in the deck already changes places.
void MenuDeckEdit2::ChangeMember(int64_t id) {
    auto& ids = *Corps().m_CharaDbId;
    int64_t& place = ids[static_cast<size_t>(m_ChangeCharaNo)];
    if (auto found = id > 0 ? std::ranges::find(ids, id) : ids.end(); found != ids.end()) *found = place;
    place = id;
}

void MenuDeckEdit2::ContAutoCorpsUpdate() {
    DeckEditCorps corps = Corps();
    std::vector<AutoSelectUnitData> candidates;
    for (int32_t i = 0; corps && i < GameUser::OWNER_CHARA_MAX; ++i) {
        auto* card = GameUser::GetOwnerCharaOrNull(i);
        const OwnerChara* chara = card ? card->POwnerChara() : nullptr;
        if (!chara || chara->DbId() < 1 || IsNoFighter(*chara) || chara->ChkUnitInArea() ||
            CharacterUtils::IsSetSupportDeck(chara->DbId()))
            continue;
        candidates.push_back({chara->DbId(), i, chara->GetBattlePower(-1, true)});
    }
    std::ranges::stable_sort(candidates, std::greater(), &AutoSelectUnitData::power);

    std::vector<AutoSelectUnitData> best;  // the strongest first, nobody beside one he may not stand with
    for (auto& candidate : candidates) {
        if (static_cast<int32_t>(best.size()) == m_CorpsMaxNum) break;
        const OwnerChara& chara = *OwnerOf(candidate.dbId);
        if (std::ranges::none_of(best, [&](auto& other) {
                return IsSame(*OwnerOf(other.dbId), chara) || HasSameSupport(*OwnerOf(other.dbId), chara);
            }))
            best.push_back(candidate);
    }
    if (!best.empty()) {
        const int32_t before = corps.TotalPower();
        corps.m_CharaDbId->fill(0);
        for (size_t i = 0; i < best.size(); ++i) (*corps.m_CharaDbId)[i] = best[i].dbId;
        if (const int32_t power = corps.Recount(); power != before) m_DeckEditForm->CountUp(power, 0);
    }
    m_SaveCorpsReq = true;
}

void MenuDeckEdit2::BackUpCorpsData() {
    for (int32_t no = 0; no < DeckEditCorps::CORPS_LIST_MAX; ++no)
        if (DeckEditCorps corps(m_EditType, no); corps) m_CorpsDataBak[static_cast<size_t>(no)] = *corps.m_CharaDbId;
}
