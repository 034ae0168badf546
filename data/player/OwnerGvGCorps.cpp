/*
 * Manages the five guild battle decks and rates the two sides of each. OwnerGvGCorps::SetCorps
 * clears the decks and passes the records of a reply to GvGCorps::SetCorps, which stores the card
 * ids and has UpdateEvaluate turn them into totals and ranks. Cards are held as database ids and
 * looked up in GameUser when needed, so a card that is not found is left out of the sums. The
 * selected deck number lives in GameUser.
 */
#include "data/player/OwnerGvGCorps.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"

const std::array<const char*, OwnerGvGCorps::eRank::NUM> OwnerGvGCorps::RANK_NAME_LIST = {
    "S+", "S", "S-", "A", "A-", "B+", "B", "B-", "C+", "C", "C-", "D+", "D", "D-", "E+", "E", "E-", "F+", "F", "F-"};
// By rank; a value reaches a rank when it is at least this. Totals of a side, and its average speed.
const GvGCorps::Thresholds GvGCorps::RANK_THRESHOLD_LIST_HP = {132110, 128482, 124853, 117596, 110339, 103083, 95826,
                                                               88569,  81312,  77683,  74055,  70427,  66798,  59541,
                                                               52284,  45028,  37771,  30514,  23257,  16000};
const GvGCorps::Thresholds GvGCorps::RANK_THRESHOLD_LIST_ATK = {34400, 33442, 32484, 30569, 28653, 26738, 24822,
                                                                22906, 20991, 20033, 19075, 18117, 17159, 15244,
                                                                13328, 11413, 9497,  7581,  5666,  3750};
const GvGCorps::Thresholds GvGCorps::RANK_THRESHOLD_LIST_DEF = {20640, 20065, 19491, 18341, 17192, 16043, 14893,
                                                                13744, 12594, 12020, 11445, 10870, 10296, 9146,
                                                                7997,  6848,  5698,  4549,  3399,  2250};
const GvGCorps::Thresholds GvGCorps::RANK_THRESHOLD_LIST_SPD = {720, 711, 701, 683, 664, 645, 626, 608, 589, 579,
                                                                570, 561, 551, 533, 514, 495, 476, 458, 439, 420};

namespace {
// An out-of-range number falls back to deck 0, so the lookups that use it get an index between 0
// and 4.
int32_t DeckNo(int32_t no) { return no >= 0 && no < OwnerGvGCorps::CORPS_LIST_MAX ? no : 0; }
// Null for an empty slot (id 0 or less) or a card that GameUser does not find; callers have to
// check.
const OwnerChara* CardOf(int64_t dbId) {
    const GameCardDataAdapter* card = dbId > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(dbId) : nullptr;
    return card ? card->POwnerChara() : nullptr;
}
// Thresholds must run from highest to lowest, since the first one reached wins. An HP total of
// 100000 misses 103083 at index 5 but reaches 95826 at index 6, which is "B".
int32_t RankOf(const GvGCorps::Thresholds& thresholds, int32_t value) {
    auto reached = std::find_if(thresholds.begin(), thresholds.end(), [&](int32_t least) { return least <= value; });
    // Below the last threshold find_if returns end, index 20; the clamp turns that into F_M, 19,
    // so the result can index RANK_NAME_LIST.
    return static_cast<int32_t>(std::min<ptrdiff_t>(reached - thresholds.begin(), OwnerGvGCorps::eRank::F_M));
}
}  // namespace

void GvGCorps::Param::CalcRank() {
    Rank = RankHP = RankAttack = RankDefense = RankSpeed = 0;
    // Avoids dividing by zero below. The ranks of an empty side stay 0, the same index as S+, so
    // UnitNum is needed to tell the two apart.
    if (UnitNum < 1) return;
    RankHP = RankOf(RANK_THRESHOLD_LIST_HP, TotalHP);
    RankAttack = RankOf(RANK_THRESHOLD_LIST_ATK, TotalAttack);
    RankDefense = RankOf(RANK_THRESHOLD_LIST_DEF, TotalDefense);
    // Speed is rated per card: a total of 3000 from five cards gives 600, which misses 608 and
    // reaches 589, index 8 or "C+".
    RankSpeed = RankOf(RANK_THRESHOLD_LIST_SPD, TotalSpeed / UnitNum);
    // Integer division drops the remainder, which leans towards the better rank: 6, 6, 7 and 8 add
    // up to 27 and give 6.
    Rank = (RankHP + RankAttack + RankDefense + RankSpeed) / 4;
}

// Rebuilds both sides from m_CharaDbId, so it has to run after a change to the card ids. The
// resets keep earlier totals from being added again.
void GvGCorps::UpdateEvaluate() {
    m_ParamAttack.Reset();
    m_ParamDefense.Reset();
    for (int32_t i = 0; i < OwnerGvGCorps::CORPS_UNIT_MAX; ++i) {
        const OwnerChara* chara = CardOf(m_CharaDbId[i]);
        if (!chara) continue;
        Param& side = GetParamFromCorpType(GetUnitCorpType(i));
        auto stat = [&](int32_t item) { return chara->GetParamAddLevel(item, -1, -1, -1, true, true); };
        side.TotalBP += stat(ParamChara::NEED_BP);
        side.TotalHP += stat(ParamChara::HP);
        side.TotalAttack += stat(ParamChara::ATTACK);
        side.TotalDefense += stat(ParamChara::DEFENSE);
        side.TotalSpeed += stat(ParamChara::ACT_GAUGE_SPEED);
        ++side.UnitNum;
    }
    m_ParamAttack.CalcRank();
    m_ParamDefense.CalcRank();
}

void GvGCorps::SetClear(bool isSetCorpsName) {
    m_CharaDbId.fill(0);
    m_CorpsName = isSetCorpsName ? DefaultCorpsName(m_ListId) : "";
    m_HeatActionId = 0;
}
void GvGCorps::SetCorps(const GvGCorpsData& data) {
    m_CorpsName = data.corpsNm.empty() ? DefaultCorpsName(m_ListId) : data.corpsNm;
    m_CharaDbId = {data.ucharaId1, data.ucharaId2, data.ucharaId3, data.ucharaId4, data.ucharaId5,
                   data.ucharaId6, data.ucharaId7, data.ucharaId8, data.ucharaId9, data.ucharaId10};
    UpdateEvaluate();
}
// Takes over the cards alone; the name, list number and heat action of this deck stay.
void GvGCorps::CopyCorps(const GvGCorps& data) {
    m_CharaDbId = data.m_CharaDbId;
    UpdateEvaluate();
}
void GvGCorps::SetChara(const std::vector<int64_t>& charaDbIdList) {
    // A short list empties the slots after its end, and ids past the tenth are ignored.
    for (size_t i = 0; i < m_CharaDbId.size(); ++i) m_CharaDbId[i] = i < charaDbIdList.size() ? charaDbIdList[i] : 0;
    UpdateEvaluate();
}
void GvGCorps::SetChara(eCorpType corpType, const std::vector<int64_t>& charaDbIdList) {
    // Counts positions in the list apart from the slots: for DEFENCE with ids 11 and 12, slot 5
    // gets 11, slot 6 gets 12, slots 7-9 become 0 and slots 0-4 stay untouched.
    size_t next = 0;
    for (int32_t i = 0; i < OwnerGvGCorps::CORPS_UNIT_MAX; ++i)
        if (GetUnitCorpType(i) == corpType) m_CharaDbId[i] = next < charaDbIdList.size() ? charaDbIdList[next++] : 0;
    UpdateEvaluate();
}
void GvGCorps::SetChara(int32_t index, int64_t charaDbId) {
    if (index >= 0 && index < OwnerGvGCorps::CORPS_UNIT_MAX) m_CharaDbId[index] = charaDbId;
    UpdateEvaluate();
}

// The leader is the first slot of a side, slot 0 or 5. ALL gives the attack leader and NONE gives
// 0, which also comes back for an empty slot.
int64_t GvGCorps::GetLeaderCharaId(eCorpType type) const {
    return type == eCorpType::NONE
               ? 0
               : m_CharaDbId[type == eCorpType::DEFENCE ? OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE : 0];
}
int32_t GvGCorps::GetTotalBattlePower(eCorpType type) const {
    int32_t sum = 0;
    for (int64_t id : GetUnitDbIdListForGvG(type))
        if (const OwnerChara* chara = CardOf(id)) sum += chara->GetBattlePower(-1, true);
    return sum;
}
int32_t GvGCorps::GetTotalCost(eCorpType type) const {
    int32_t sum = 0;
    for (int64_t id : GetUnitDbIdListForGvG(type))
        if (const OwnerChara* chara = CardOf(id)) sum += chara->GetCharaCost();
    return sum;
}
std::vector<int64_t> GvGCorps::GetUnitDbIdListForGvG() const {
    std::vector<int64_t> ids;
    for (int64_t id : m_CharaDbId)
        if (id > 0) ids.push_back(id);
    return ids;
}
// Sides are matched exactly and GetUnitCorpType knows just ATTACK and DEFENCE, so ALL gives an
// empty list here; the overload without a side returns the cards of both.
std::vector<int64_t> GvGCorps::GetUnitDbIdListForGvG(eCorpType corpType) const {
    std::vector<int64_t> ids;
    for (int32_t i = 0; i < OwnerGvGCorps::CORPS_UNIT_MAX; ++i)
        if (m_CharaDbId[i] > 0 && GetUnitCorpType(i) == corpType) ids.push_back(m_CharaDbId[i]);
    return ids;
}
GvGCorps::eCorpType GvGCorps::GetUnitCorpTypeFromDbId(int64_t dbId) const {
    auto found = std::find(m_CharaDbId.begin(), m_CharaDbId.end(), dbId);
    return found == m_CharaDbId.end() ? eCorpType::NONE
                                      : GetUnitCorpType(static_cast<int32_t>(found - m_CharaDbId.begin()));
}

OwnerGvGCorps::OwnerGvGCorps() {
    for (int32_t i = 0; i < CORPS_LIST_MAX; ++i) m_CorpsList.emplace_back(i);
}
OwnerGvGCorps::~OwnerGvGCorps() = default;

GvGCorps* OwnerGvGCorps::Corps() { return GetCorps(GameUser::m_SelectGvGCorpsNo); }
GvGCorps* OwnerGvGCorps::GetCorps(int32_t SelectCorpsIndex) { return &m_CorpsList[DeckNo(SelectCorpsIndex)]; }
void OwnerGvGCorps::SetClear() {
    for (auto& deck : m_CorpsList) deck.SetClear(false);
}
void OwnerGvGCorps::SetCorps(const std::vector<GvgCorpsList>& gvgCorpsList) {
    // An empty reply leaves the decks and the selection as they were.
    if (gvgCorpsList.empty()) return;
    const GvgCorpsList& reply = gvgCorpsList.front();
    m_ActiveDataNo = DeckNo(reply.activeNo);
    // Clearing first leaves decks that the reply does not cover without cards and with their
    // default names.
    for (auto& deck : m_CorpsList) deck.SetClear(true);
    for (size_t i = 0; i < std::min(reply.corpsList.size(), m_CorpsList.size()); ++i)
        m_CorpsList[i].SetCorps(reply.corpsList[i]);
    GameUser::m_SelectGvGCorpsNo = m_ActiveDataNo;
}

bool OwnerGvGCorps::CheckCharacterCoop(eCorpType corpType, int64_t chara_dbid) const {
    for (int32_t i = 0; i < CORPS_LIST_MAX; ++i)
        if (CheckCharacterCoop(corpType, chara_dbid, i)) return true;
    return false;
}
bool OwnerGvGCorps::CheckCharacterCoop(eCorpType corpType, int64_t chara_dbid, int32_t corpsNo) const {
    const GvGCorps& deck = m_CorpsList[DeckNo(corpsNo)];
    for (int32_t i = 0; i < CORPS_UNIT_MAX; ++i)
        if (GvGCorps::GetUnitCorpType(i) == corpType && deck.m_CharaDbId[i] == chara_dbid) return true;
    return false;
}

bool OwnerGvGCorps::CheckSameCardCharacter(eCorpType corpType, int64_t chara_dbid) const {
    for (int32_t i = 0; i < CORPS_LIST_MAX; ++i)
        if (CheckSameCardCharacter(corpType, chara_dbid, i)) return true;
    return false;
}
// Compares the card with the members of one side of one deck, where one of the two CharacterUtils
// checks is enough for a match. A card that is not found gives false.
bool OwnerGvGCorps::CheckSameCardCharacter(eCorpType corpType, int64_t chara_dbid, int32_t corpsNo) const {
    const OwnerChara* added = CardOf(chara_dbid);
    if (!added) return false;
    // -1 takes the place of the skill's data id when a card uses no learned skill.
    auto learned = [](const OwnerChara& chara) { return chara.UseLearnSkill() ? chara.LearnSkillCharaDataId() : -1; };
    for (int64_t id : m_CorpsList[DeckNo(corpsNo)].GetUnitDbIdListForGvG(corpType)) {
        const OwnerChara* member = CardOf(id);
        if (member && (CharacterUtils::isSameChara_SameSkill(added->DataID(), learned(*added), member->DataID(),
                                                             learned(*member)) ||
                       CharacterUtils::isSameChara_SupportCharac(
                           member->DataID(), added->DataID(), member->m_SupportCharaList, added->m_SupportCharaList)))
            return true;
    }
    return false;
}
std::vector<CorpsCheck::Ids> OwnerGvGCorps::Decks() const {
    std::vector<Ids> decks;
    for (auto& deck : m_CorpsList) decks.push_back(deck.m_CharaDbId);
    return decks;
}
