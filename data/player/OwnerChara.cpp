/*
 * Keeps one card the player owns and answers questions about its stats, skills, equipment and
 * battle power. SetParamAccess takes the server's record and spreads it, by way of constant
 * tables, over the integer arrays m_Param, m_SkillParam and m_AbilityParam. The getters read those
 * arrays and go to GameParam for master rows and to GameUser for worn equipment. Some skills and
 * abilities have an extra slot beside the normal one, and it wins once its level is above 0. Until
 * a record has been applied m_Chara is null and the stat getters return 0.
 */
#include "data/player/OwnerChara.h"

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"

OwnerChara::OwnerChara(int32_t list_id) : m_ListId(list_id) { SetClear(); }
OwnerChara::~OwnerChara() = default;
OwnerChara::OwnerChara(const OwnerChara&) = default;
OwnerChara& OwnerChara::operator=(const OwnerChara&) = default;

// Marks the slot empty by its ids and the null master row alone: levels, equipment ids and the
// rest keep their old values, so look at the id or at m_Chara before using another item.
void OwnerChara::SetClear() {
    m_DbId = -1;
    // Goes up with each write of m_DbId, here and in SetParamAccess, even if the id comes out the
    // same.
    ++s_DbIdChanges;
    m_Param[DATA_ID] = -1;
    m_Chara = nullptr;
    for (auto& slot : m_SkillParam) slot[SKILL_DATA_ID] = -1;
    for (auto& slot : m_AbilityParam) slot[ABILITY_DATA_ID] = -1;
}

// DATA_ID has to go through here, since this also finds the master row; written straight into
// m_Param it would leave m_Chara on the former character. item is used as an index without a
// check.
void OwnerChara::SetParam(int32_t item, int32_t value) {
    m_Param[item] = value;
    if (item == DATA_ID) m_Chara = GameParam::GetCharaFromDataId(value);
}

int32_t OwnerChara::GetMasterParam(int32_t item) const { return m_Chara ? m_Chara->GetParam(item) : 0; }
int32_t OwnerChara::GetCharaCost() const { return GetMasterParam(ParamChara::NEED_BP); }

// ---- Applying a reply

namespace {
using Levels = int32_t UserCharaSkillList::*;
using ExId = int32_t GameParamExSkill::*;

// Where each skill slot has its id and its level from. `learned`: from the character whose skill attack was learned.
struct Slot {
    // Column of ParamChara that holds the id, or -1 when the id comes from the extra-skill row.
    // The sign also decides which of the reply's two level lists is read.
    int32_t master;
    ExId extra;
    Levels level;
    bool learned = false;
};
// Row i fills m_SkillParam[i], and IsOtherTable reads the same i as an eSkillKind, so the rows
// must stay in the order of that enum. The three leader rows share one level, and SKILL_ATTACK_ID
// stands twice: once for the card's own character and once for the one it learned from.
constexpr Slot SKILL_SLOTS[] = {
    {ParamChara::OUGI_ID, nullptr, &UserCharaSkillList::secretSkillLv},
    {ParamChara::OUGI_2_ID, nullptr, &UserCharaSkillList::secretSkill2Lv},
    {ParamChara::HEAT_ACTION_ID, nullptr, &UserCharaSkillList::heatActionSkillLv},
    {ParamChara::HEAT_ACTION_B_ID, nullptr, &UserCharaSkillList::heatActionSkill2Lv},
    {ParamChara::SKILL_ATTACK_ID, nullptr, &UserCharaSkillList::skillAttackLv},
    {ParamChara::LEADER_SKILL_ID, nullptr, &UserCharaSkillList::leaderAbilityLv},
    {ParamChara::LEADER_SKILL_B_ID, nullptr, &UserCharaSkillList::leaderAbilityLv},
    {ParamChara::LEADER_SKILL_C_ID, nullptr, &UserCharaSkillList::leaderAbilityLv},
    {ParamChara::SKILL_ATTACK_ID, nullptr, &UserCharaSkillList::learnSkillAttackLv, true},
    {-1, &GameParamExSkill::OugiID, &UserCharaSkillList::secretSkillLv},
    {-1, &GameParamExSkill::HeatActionID, &UserCharaSkillList::heatActionSkillLv},
    {-1, &GameParamExSkill::HeatAction2ID, &UserCharaSkillList::heatActionSkill2Lv},
    {-1, &GameParamExSkill::SkillAttackID, &UserCharaSkillList::skillAttackLv},
    {-1, &GameParamExSkill::LeaderSkillID, &UserCharaSkillList::leaderAbilityLv},
    {-1, &GameParamExSkill::SkillAttackID, &UserCharaSkillList::learnSkillAttackLv, true},
};
// Row i fills m_AbilityParam[i]. The getters reach an extra version by adding eAbilityKind::EXA to
// the index, so the extra rows must keep the order A, B, C. The last two rows name no id, so their
// slots get -1 and level 0 whatever level the reply gives.
constexpr Slot ABILITY_SLOTS[] = {
    {ParamChara::ABILITY_ID_A, nullptr, &UserCharaSkillList::abilityALv},
    {ParamChara::ABILITY_ID_B, nullptr, &UserCharaSkillList::abilityBLv},
    {ParamChara::ABILITY_ID_C, nullptr, &UserCharaSkillList::abilityCLv},
    {ParamChara::ABILITY_ID_D, nullptr, &UserCharaSkillList::abilityDLv},
    {ParamChara::ABILITY_ID_E, nullptr, &UserCharaSkillList::abilityELv},
    {-1, &GameParamExSkill::AbilityAID, &UserCharaSkillList::abilityALv},
    {-1, &GameParamExSkill::AbilityBID, &UserCharaSkillList::abilityBLv},
    {-1, &GameParamExSkill::AbilityCID, &UserCharaSkillList::abilityCLv},
    {-1, nullptr, &UserCharaSkillList::abilityDLv},
    {-1, nullptr, &UserCharaSkillList::abilityELv},
};

// Items of a slot that are copies of columns of its master row; some are taken at the slot's level.
struct Copy {
    int8_t item, column;
    bool atLevel = false;
};
// The items marked true are worked out for the slot's level at the time it is filled. Changing
// SKILL_LEVEL alone would leave them at the old level.
constexpr Copy SKILL_ITEMS[] = {{OwnerChara::SKILL_NO, ParamSkill::SKILL_NO},
                                {OwnerChara::SKILL_ROUGHLY, ParamSkill::ROUGHLY},
                                {OwnerChara::SKILL_EFF_A_TARGET_TYPE, ParamSkill::EFF_A_TARGET_TYPE},
                                {OwnerChara::SKILL_EFF_A_TARGET_VALUE, ParamSkill::EFF_A_TARGET_VALUE},
                                {OwnerChara::SKILL_EFF_A_TARGET_MAX, ParamSkill::EFF_A_TARGET_MAX},
                                {OwnerChara::SKILL_EFF_A_TYPE, ParamSkill::EFF_A_TYPE},
                                {OwnerChara::SKILL_EFF_A_VALUE_FIX, ParamSkill::EFF_A_VALUE_FIX},
                                {OwnerChara::SKILL_EFF_A_VALUE_LV, ParamSkill::EFF_A_VALUE_LV, true},
                                {OwnerChara::SKILL_EFF_B_TARGET_TYPE, ParamSkill::EFF_B_TARGET_TYPE},
                                {OwnerChara::SKILL_EFF_B_TARGET_VALUE, ParamSkill::EFF_B_TARGET_VALUE},
                                {OwnerChara::SKILL_EFF_B_TARGET_MAX, ParamSkill::EFF_B_TARGET_MAX},
                                {OwnerChara::SKILL_EFF_B_TYPE, ParamSkill::EFF_B_TYPE},
                                {OwnerChara::SKILL_EFF_B_VALUE_FIX, ParamSkill::EFF_B_VALUE_FIX},
                                {OwnerChara::SKILL_EFF_B_VALUE_LV, ParamSkill::EFF_B_VALUE_LV, true}};
constexpr Copy ABILITY_ITEMS[] = {{OwnerChara::ABILITY_NO, ParamAbility::ABILITY_NO},
                                  {OwnerChara::ABILITY_SLOT_TYPE, ParamAbility::SLOT_TYPE},
                                  {OwnerChara::ABILITY_ROUGHLY, ParamAbility::ROUGHLY},
                                  {OwnerChara::ABILITY_EFF_TARGET_TYPE, ParamAbility::TARGET_TYPE},
                                  {OwnerChara::ABILITY_EFF_TARGET_VALUE, ParamAbility::TARGET_VALUE},
                                  {OwnerChara::ABILITY_EFF_TARGET_MAX, ParamAbility::TARGET_MAX},
                                  {OwnerChara::ABILITY_EFF_TRIGGER_TYPE, ParamAbility::TRIGGER_TYPE},
                                  {OwnerChara::ABILITY_EFF_TRIGGER_VALUE, ParamAbility::TRIGGER_VALUE},
                                  {OwnerChara::ABILITY_EFF_A_TYPE, ParamAbility::EFF_A_TYPE},
                                  {OwnerChara::ABILITY_EFF_A_VALUE_FIX, ParamAbility::EFF_A_VALUE_FIX},
                                  {OwnerChara::ABILITY_EFF_A_VALUE_LV, ParamAbility::EFF_A_VALUE_LV1, true},
                                  {OwnerChara::ABILITY_EFF_B_TYPE, ParamAbility::EFF_B_TYPE},
                                  {OwnerChara::ABILITY_EFF_B_VALUE_FIX, ParamAbility::EFF_B_VALUE_FIX},
                                  {OwnerChara::ABILITY_EFF_B_VALUE_LV, ParamAbility::EFF_B_VALUE_LV1, true}};

// Id and level stand at the same places in both kinds of slot.
static_assert(int{OwnerChara::SKILL_DATA_ID} == int{OwnerChara::ABILITY_DATA_ID} &&
              int{OwnerChara::SKILL_LEVEL} == int{OwnerChara::ABILITY_LEVEL});
// id is stored even when no master row was found, so SetParamAccess can still look for it in
// another table. The level then becomes 0, which for an extra slot means not in force.
template <class S, class M, size_t N>
void FillSlot(S& slot, int32_t id, int32_t level, const M* master, const Copy (&items)[N]) {
    slot[OwnerChara::SKILL_DATA_ID] = id;
    slot[OwnerChara::SKILL_LEVEL] = master ? level : 0;
    if (!master) return;  // the other items stay
    for (const Copy& copy : items)
        slot[copy.item] = copy.atLevel ? master->GetParamAddLevel(copy.column, level) : master->GetParam(copy.column);
}
void FillSkill(std::array<int32_t, OwnerChara::SKILL_PARAM_ITEM_NUM>& slot, int32_t id, int32_t level) {
    FillSlot(slot, id, level, id < 1 ? nullptr : GameParam::GetSkillFromDataIdOrNull(id), SKILL_ITEMS);
}
void FillAbility(std::array<int32_t, OwnerChara::ABILITY_PARAM_ITEM_NUM>& slot, int32_t id, int32_t level) {
    FillSlot(slot, id, level, id < 1 ? nullptr : GameParam::GetAbilityFromDataIdOrNull(id), ABILITY_ITEMS);
}

// Secret and leader skills have ids of other tables.
bool IsOtherTable(size_t kind, int32_t id) {
    switch (kind) {
        case eSkillKind::OUGI:
        case eSkillKind::OUGI2:
        case eSkillKind::EXOUGI:
            return id >= 1 && GameParam::GetOugiFromDataIdOrNull(id);
        case eSkillKind::LEADER:
        case eSkillKind::LEADER_B:
        case eSkillKind::LEADER_C:
        case eSkillKind::EXLEADER:
            return id >= 1 && GameParam::GetAbilityFromDataIdOrNull(id);
        default:
            return false;
    }
}

// Takes the first match; null is the normal answer for a character without extra skills. The
// pointer leads into the master buffer.
const GameParamExSkill* ExtraRow(int32_t charaId) {
    for (auto& row : GameParam::m_ParamExSkillBuf)
        if (row.CharaID == charaId) return &row;
    return nullptr;
}
}  // namespace

// Copies the record, because the other overload keeps what it is given and may write to its
// support list.
void OwnerChara::SetParamAccess(const UserCharaList& prm) { SetParamAccess(std::make_shared<UserCharaList>(prm)); }

// reply must not be null. The card holds on to it, since GetBattlePower reads the supports from
// it, so a caller who changes the same object later changes the card too.
void OwnerChara::SetParamAccess(std::shared_ptr<UserCharaList> reply) {
    m_CharaList = std::move(reply);
    UserCharaList& prm = *m_CharaList;
    // Comes first because it sets m_Chara, from which idOf and the boss search below read.
    SetParam(DATA_ID, prm.mCharaId);
    // Has to be worked out before m_DbId is overwritten; the support list at the end depends on
    // it.
    const bool otherCard = m_DbId != prm.userCharaId;
    m_DbId = prm.userCharaId;
    ++s_DbIdChanges;

    static constexpr struct {
        int32_t item;
        int32_t UserCharaList::*from;
    } params[] = {{LEVEL, &UserCharaList::level},
                  {LEVEL_MAX, &UserCharaList::levelMax},
                  {AWAKE_NUM, &UserCharaList::awaken},
                  {LIMIT_BREAK_NUM, &UserCharaList::transcends},
                  {FAVORITE_FLAG, &UserCharaList::favorite},
                  {LEARN_SKILL_CHARA_DATA_ID, &UserCharaList::learnMCharacterId},
                  {USE_LEARN_SKILL, &UserCharaList::learnSkillEnableFlg},
                  {USE_OUGI2_SKILL, &UserCharaList::secretSkill2EnableFlg},
                  {KIZUNA_POINT, &UserCharaList::bondPoint},
                  {PANEL_OPEN_NUM, &UserCharaList::openedPanelCount}};
    for (auto& param : params) m_Param[param.item] = prm.*param.from;
    m_Param[KIZUNA_LEVEL] = static_cast<int16_t>(prm.bondLevel);

    const GameParamExSkill* own = ExtraRow(prm.mCharaId);
    // Copied for GetExMaxAbilityLevel, which needs the row after this call has ended; emptied when
    // the new character has no extra row.
    exSkill = own ? std::optional(*own) : std::nullopt;
    const ParamChara* learnedChara = GameParam::GetCharaFromDataIdOrNull(prm.learnMCharacterId);
    const GameParamExSkill* learnedExtra = ExtraRow(prm.learnMCharacterId);
    // Gives -1 whenever a source is missing. If no learned character is found, for instance, the
    // slot for the learned skill attack gets id -1, and FillSkill turns that into level 0 even if
    // the reply has a level.
    auto idOf = [&](const Slot& slot) {
        if (slot.master >= 0) {
            const ParamChara* chara = slot.learned ? learnedChara : m_Chara;
            return chara ? chara->GetParam(slot.master) : -1;
        }
        const GameParamExSkill* row = slot.learned ? learnedExtra : own;
        return row && slot.extra ? row->*slot.extra : -1;
    };
    // The same member is read from one of two lists: abilityALv comes from normalSkillList for the
    // row with ABILITY_ID_A and from extraSkillList for the row with AbilityAID.
    auto levelOf = [&](const Slot& slot) {
        return (slot.master >= 0 ? prm.normalSkillList : prm.extraSkillList).*slot.level;
    };
    for (size_t i = 0; i < std::size(SKILL_SLOTS); ++i) {
        const int32_t id = idOf(SKILL_SLOTS[i]), level = levelOf(SKILL_SLOTS[i]);
        FillSkill(m_SkillParam[i], id, level);
        // FillSkill sets level 0 for an id that the skill table lacks. For secret and leader
        // skills found in their own table the reply's level is put back, else GetCurrentSkillId
        // would pass over their extra versions.
        if (IsOtherTable(i, id)) m_SkillParam[i][SKILL_LEVEL] = level;
    }
    for (size_t i = 0; i < std::size(ABILITY_SLOTS); ++i)
        FillAbility(m_AbilityParam[i], idOf(ABILITY_SLOTS[i]), levelOf(ABILITY_SLOTS[i]));
    // The boss row names up to three abilities, and their ids go into skill slots at level 1. The
    // loop counts up from BOSS_SKILL_ID_A and PVP_BOSS_SKILL_A, so both sets of three have to be
    // consecutive.
    if (const ParamPvPBossChara* boss =
            GameParam::GetPvPBossCharaFromCharaIdOrNull(GetMasterParam(ParamChara::DATA_ID)))
        for (int32_t i = 0; i < 3; ++i)
            if (const ParamAbility* ability =
                    GameParam::GetAbilityFromDataIdOrNull(boss->GetParam(ParamPvPBossChara::BOSS_SKILL_ID_A + i)))
                FillSkill(m_SkillParam[eSkillKind::PVP_BOSS_SKILL_A + i], ability->GetParam(ParamAbility::DATA_ID), 1);

    // The reply has three equipment ids; the last two places get -1. Ids are kept rather than
    // pointers, so a refilled equipment pool can't leave a dangling one.
    m_userEquipIdList = {prm.equipId1.userEquipId, prm.equipId2.userEquipId, prm.equipId3.userEquipId, -1, -1};
    m_AcquisitionDt = prm.acquisitionDt;
    // Judged once, when the reply is applied: a card got 11 hours ago is new, one got 13 hours ago
    // isn't, and the flag doesn't lapse before the next reply. A time later than Now() gives
    // negative hours and counts as new.
    m_ScoutArenaNewCharaFlg = (DateTime::Now() - prm.acquisitionDt).TotalHours() <= 12.0;

    const ReplyList<::UserSupportCharaList>& supports = prm.supportCharaList;
    if (!supports.IsPresent()) {  // the card's supports stay
        // If card 71 takes the place of card 70 and its reply has no support list, the supports of
        // 70 must go, or 71 would get their bonuses.
        if (otherCard) m_SupportCharaList.clear();
        return;
    }
    // A list that was sent empty becomes SUPPORT_CHARA_MAX default entries. This happens in the
    // kept reply, which GetBattlePower reads, and m_SupportCharaList then copies the same entries.
    if (prm.supportCharaList.empty()) prm.supportCharaList.resize(SUPPORT_CHARA_MAX);
    m_SupportCharaList.assign(prm.supportCharaList.begin(), prm.supportCharaList.end());
}

// ---- Equipment

OwnerEquip* OwnerChara::GetOwnerEquipParam(int32_t slot) const {
    // Searches by id at each call, so a piece that has left the pool reads as nothing worn. slot
    // isn't checked and must be within m_userEquipIdList.
    return GameUser::GetOwnerEquipFromDataIdOrNull(m_userEquipIdList[slot]);
}
int32_t OwnerChara::GetOwnerEquipParam(int32_t slot, int32_t item) const {
    const OwnerEquip* equip = GetOwnerEquipParam(slot);
    return equip ? equip->GetParam(item) : 0;
}
ParamEquip* OwnerChara::GetEquipParam(int32_t slot) const {
    const OwnerEquip* equip = GetOwnerEquipParam(slot);
    return equip ? equip->GetMasterParam() : nullptr;
}
int32_t OwnerChara::GetEquipParam(int32_t slot, int32_t item) const {
    const ParamEquip* equip = GetEquipParam(slot);
    return equip ? equip->GetParam(item) : 0;
}

// ---- Versions in force

namespace {
// The slot of a skill's extra version; itself when there is none.
int32_t ExtraSkillSlot(int32_t kind) {
    // Kinds not listed, such as OUGI2 or LEADER_B, map to themselves, so callers need no special
    // case: whichever way they choose, they end in the same slot.
    switch (kind) {
        case eSkillKind::OUGI:
            return eSkillKind::EXOUGI;
        case eSkillKind::HEAT:
            return eSkillKind::EXHEAT;
        case eSkillKind::HEAT_B:
            return eSkillKind::EXHEAT_B;
        case eSkillKind::SKILL_ATTACK:
            return eSkillKind::EXSKILL_ATTACK;
        case eSkillKind::LEADER:
            return eSkillKind::EXLEADER;
        case eSkillKind::SKILL_ATTACK_LEARN:
            return eSkillKind::EXSKILL_ATTACK_LEARN;
        default:
            return kind;
    }
}
constexpr int32_t EX_ABILITIES = 3;  // abilities A to C have extra versions
bool HasExtra(int32_t ability) { return ability >= 0 && ability < EX_ABILITIES; }
}  // namespace

// With HEAT at level 10 and EXHEAT at level 1 the result is EXHEAT's id; with EXHEAT at 0 it is
// HEAT's. Negative kinds and those beyond SKILL_ATTACK_LEARN give -1.
int32_t OwnerChara::GetCurrentSkillId(int32_t kind, int32_t) const {
    if (kind < 0 || kind > eSkillKind::SKILL_ATTACK_LEARN) return -1;
    const int32_t extra = ExtraSkillSlot(kind);
    return m_SkillParam[m_SkillParam[extra][SKILL_LEVEL] > 0 ? extra : kind][SKILL_DATA_ID];
}
// The extra level replaces the normal one and isn't added to it: normal 10 and extra 2 give 2. For
// a refused kind both calls return -1, and so does this.
int32_t OwnerChara::GetCurrentSkillLevel(int32_t kind, int32_t item) const {
    const int32_t extra = GetCurrentSkillLevel(kind, item, true);
    return extra > 0 ? extra : GetCurrentSkillLevel(kind, item, false);
}
// LEADER_B and LEADER_C are refused here though GetCurrentSkillId accepts them; their rows in
// SKILL_SLOTS take the same level from the reply as LEADER.
int32_t OwnerChara::GetCurrentSkillLevel(int32_t kind, int32_t, bool isEx) const {
    if (kind < 0 || kind > eSkillKind::SKILL_ATTACK_LEARN || kind == eSkillKind::LEADER_B ||
        kind == eSkillKind::LEADER_C)
        return -1;
    return m_SkillParam[isEx ? ExtraSkillSlot(kind) : kind][SKILL_LEVEL];
}

int32_t OwnerChara::GetCurrentAbilityId(int32_t index) const {
    if (!HasExtra(index)) return -1;
    const int32_t extra = index + eAbilityKind::EXA;
    return m_AbilityParam[m_AbilityParam[extra][ABILITY_LEVEL] >= 1 ? extra : index][ABILITY_DATA_ID];
}
int32_t OwnerChara::GetCurrentAbilityLevel(int32_t index) const {
    const int32_t extra = GetCurrentAbilityLevel(index, true);
    return extra >= 1 ? extra : GetCurrentAbilityLevel(index, false);
}
int32_t OwnerChara::GetCurrentAbilityLevel(int32_t index, bool isEx) const {
    return HasExtra(index) ? m_AbilityParam[isEx ? index + eAbilityKind::EXA : index][ABILITY_LEVEL] : -1;
}
// maxLevel is the caller's limit for the normal version. For index 0 with maxLevel 6 the result is
// 6 while EXA is at level 0, and MaxAblityALevel from the extra row once EXA has reached 1.
int32_t OwnerChara::GetCurrentMaxAbilityLevel(int32_t index, int32_t maxLevel) const {
    if (!HasExtra(index)) return -1;
    return GetCurrentAbilityLevel(index, true) < 1 ? maxLevel : GetExMaxAbilityLevel(index + eAbilityKind::EXA);
}
// Expects a slot from EXA to EXC, not an index from 0; anything else gives 1. Without a kept extra
// row the limit is 0.
int32_t OwnerChara::GetExMaxAbilityLevel(int32_t slot) const {
    if (!HasExtra(slot - eAbilityKind::EXA)) return 1;
    if (!exSkill) return 0;
    return slot == eAbilityKind::EXA   ? exSkill->MaxAblityALevel
           : slot == eAbilityKind::EXB ? exSkill->MaxAblityBLevel
                                       : exSkill->MaxAblityCLevel;
}
// Each panel of that type on the character's board adds a level to the first one: four panels give
// a maximum of 5.
int32_t OwnerChara::GetNormalAbilityMaxLevel(int32_t panelType) const {
    return 1 + GameParam::GetSoulBoardPanelNum(GetMasterParam(ParamChara::SOULBOARD), panelType);
}

// ---- Names and texts

namespace {
// These two slots hold ids of the secret-skill table, so names and texts have to be fetched there
// and not from the skill table.
bool IsOugi(int32_t slot) { return slot == eSkillKind::OUGI || slot == eSkillKind::OUGI2; }
}  // namespace

std::string OwnerChara::GetSkillName(int32_t slot) const {
    const int32_t id = m_SkillParam[slot][SKILL_DATA_ID];
    if (id < 0) return "";
    return IsOugi(slot) ? GameParam::GetOugi(id)->GetName() : GameParam::GetSkillFromDataId(id)->GetName();
}
std::string OwnerChara::GetSkillContentText(int32_t slot) const {
    const int32_t id = m_SkillParam[slot][SKILL_DATA_ID];
    if (id <= 0) return "";
    if (IsOugi(slot)) return GameParam::GetOugi(id)->GetContent(1);
    const ParamSkill* skill = GameParam::GetSkillFromDataIdOrNull(id);
    return skill ? skill->GetContentText(std::max(m_SkillParam[slot][SKILL_LEVEL], 1)) : "";
}
std::string OwnerChara::GetLeaderAbilityContentTextCut(int32_t length) const {
    auto& slot = m_SkillParam[eSkillKind::LEADER];
    const ParamAbility* ability = GameParam::GetLeaderAbilityFromDataIdOrNull(slot[SKILL_DATA_ID]);
    return ability && slot[SKILL_DATA_ID] >= 0
               ? ability->GetContentTextwithLengthCut(std::max(slot[SKILL_LEVEL], 1), length)
               : "";
}
std::string OwnerChara::GetAbilityName(int32_t slot) const {
    const int32_t id = m_AbilityParam[slot][ABILITY_DATA_ID];
    const ParamAbility* ability = id < 1 ? nullptr : GameParam::GetAbilityFromDataIdOrNull(id);
    return ability ? ability->GetName() : "";
}
std::string OwnerChara::GetAbilityContentText(int32_t slot, int32_t level) const {
    const int32_t id = m_AbilityParam[slot][ABILITY_DATA_ID];
    const ParamAbility* ability = id < 1 ? nullptr : GameParam::GetAbilityFromDataIdOrNull(id);
    // A negative level asks for the slot's own. A passed 0 doesn't, and is raised to 1 below, as
    // is a slot still at level 0.
    if (level < 0) level = m_AbilityParam[slot][ABILITY_LEVEL];
    return ability ? ability->GetContentText(std::max(level, 1), false) : "";
}

// ---- Stats and battle power

int32_t OwnerChara::GetParamAddLevel(int32_t item, int32_t level, int32_t awake, int32_t limit, bool equip,
                                     bool support) const {
    if (!m_Chara) return 0;
    // Level counts from 1, so anything below means the card's own level. Awakening and limit break
    // can truly be 0, so there just negative values mean the current ones: awake 0 asks for the
    // unawakened card.
    int32_t value = m_Chara->GetParamAddLevel(item, level < 1 ? Level() : level, awake < 0 ? AwakeNum() : awake,
                                              limit < 0 ? LimitBreakNum() : limit);
    // Equipment is worked out on the levelled value before the supports are added, so supports
    // don't raise the equipment bonus.
    if (equip) value += GetEquipAddParam(item, value);
    for (size_t i = 0; support && i < m_SupportCharaList.size(); ++i)
        if (m_SupportCharaList[i].userCharaId != 0)
            value += m_Chara->GetSupportParamAdd(item, static_cast<int32_t>(i), m_SupportCharaList[i]);
    return value;
}
// Takes the pieces and their levels from the caller instead of from what the card wears; empty
// lists add 0. A support counts here by its mCharaId, not its userCharaId.
int32_t OwnerChara::GetParamAddLevelByMaterId(int32_t item, int32_t level, int32_t awake, int32_t limit, bool support,
                                              const std::vector<ParamEquip*>& equipList,
                                              const std::vector<int32_t>& equipLvList) const {
    if (!m_Chara) return 0;
    int32_t value = GetParamAddLevel(item, level, awake, limit, false, false);
    value += GetEquipAddParamByMasterId(item, value, equipList, equipLvList);
    for (size_t i = 0; support && i < m_SupportCharaList.size(); ++i)
        if (m_SupportCharaList[i].mCharaId != 0)
            value += m_Chara->GetSupportParamAdd(item, static_cast<int32_t>(i), m_SupportCharaList[i]);
    return value;
}

// Both vectors grow together, so entry i of each belongs to the same piece even when a slot in the
// middle is empty: with the first and third worn they have two entries.
int32_t OwnerChara::GetEquipAddParam(int32_t item, int32_t base_prm) const {
    std::vector<ParamEquip*> equips;
    std::vector<int32_t> levels;
    for (int32_t slot = USER_EQUIP_ID_1; slot <= USER_EQUIP_ID_3; ++slot)
        if (const OwnerEquip* equip = GetOwnerEquipParam(slot)) {
            equips.push_back(equip->GetMasterParam());
            levels.push_back(equip->GetParam(OwnerEquip::LEVEL));
        }
    return GetEquipAddParamByMasterId(item, base_prm, equips, levels);
}
int32_t OwnerChara::GetEquipAddParamByMasterId(int32_t item, int32_t base_prm,
                                               const std::vector<ParamEquip*>& equipList,
                                               const std::vector<int32_t>& equipLvList) const {
    int32_t sum = 0;
    for (size_t i = 0; i < equipList.size() && i < equipLvList.size(); ++i) {
        if (!equipList[i]) continue;
        int32_t hp, attack, defense, speed;
        // The four bases are all base_prm, since just the result that matches item is used. Each
        // piece starts from the same base, so bonuses add up without compounding: two pieces that
        // each yield 100 on a base of 1000 give 200.
        equipList[i]->GetEffectAddParam(hp, attack, defense, speed, equipLvList[i], base_prm, base_prm, base_prm,
                                        base_prm, -1);
        sum += item == ParamChara::HP                ? hp
               : item == ParamChara::ATTACK          ? attack
               : item == ParamChara::DEFENSE         ? defense
               : item == ParamChara::ACT_GAUGE_SPEED ? speed
                                                     : 0;
    }
    return sum;
}

// Can answer what the power would be after one change: ajust_kind names the value to replace and
// ajust_level its new figure, while the rest stay as the card has them. A kind outside eAjustKind,
// such as -1, changes nothing.
int32_t OwnerChara::GetBattlePower(int32_t level, bool equip, int32_t ajust_kind, int32_t ajust_level) const {
    if (!m_Chara) return 0;
    auto skill = [&](int32_t slot) { return m_SkillParam[slot][SKILL_LEVEL]; };
    auto ability = [&](int32_t slot) { return m_AbilityParam[slot][ABILITY_LEVEL]; };
    // In the order of eAjustKind.
    int32_t values[eAjustKind::NUM] = {level >= 0 ? level : Level(),
                                       AwakeNum(),
                                       LimitBreakNum(),
                                       skill(eSkillKind::HEAT),
                                       skill(eSkillKind::SKILL_ATTACK),
                                       ability(eAbilityKind::A),
                                       ability(eAbilityKind::B),
                                       ability(eAbilityKind::C),
                                       ability(eAbilityKind::D),
                                       ability(eAbilityKind::E)};
    // id -1 at level 1 stands for no piece and is what the master row gets for empty slots or when
    // equip is false.
    struct {
        int32_t id = -1, level = 1;
    } worn[3];
    for (int32_t slot = 0; equip && slot < 3; ++slot)
        if (const OwnerEquip* piece = GetOwnerEquipParam(slot))
            worn[slot] = {piece->GetParam(OwnerEquip::DATA_ID), piece->GetParam(OwnerEquip::LEVEL)};
    if (ajust_kind >= 0 && ajust_kind < eAjustKind::NUM) values[ajust_kind] = ajust_level;
    if (ajust_kind == eAjustKind::AWAKE) {
        // Some awakenings also open an ability.
        const int32_t opened = GameParam::GetAwakeStrenghDataFromRarity(GetMasterParam(ParamChara::RARITY), ajust_level,
                                                                        GameParam::eAwakeStrenghtItem::STRENGHT_TYPE) -
                               5;
        // A STRENGHT_TYPE of 5, 6 or 7 opens ability A, B or C: 6 gives opened 1, so the entry at
        // ABILITY_1 + 1 is counted at level 1. Other types fall outside the range, and an ability
        // without an id stays as it was.
        if (opened >= 0 && opened < 3 && m_AbilityParam[opened][ABILITY_DATA_ID] >= 1)
            values[eAjustKind::ABILITY_1 + opened] = 1;
    }
    // Null until a reply has been applied, and otherwise a pointer into that reply, not a copy.
    // Supports are passed on whatever equip says.
    const std::vector<::UserSupportCharaList>* supports = m_CharaList ? &m_CharaList->supportCharaList : nullptr;
    return m_Chara->GetBattlePower(
        values[0], values[1], values[2], values[3], values[4], values[5], values[6], values[7], values[8], values[9],
        worn[0].id, worn[0].level, worn[1].id, worn[1].level, worn[2].id, worn[2].level, skill(eSkillKind::EXHEAT),
        skill(eSkillKind::EXSKILL_ATTACK), ability(eAbilityKind::EXA), ability(eAbilityKind::EXB),
        ability(eAbilityKind::EXC), skill(eSkillKind::EXOUGI), skill(eSkillKind::EXLEADER), supports);
}

// Starts from the card's bare stats, without equipment or its own supports. A level below 1 and a
// negative awakening or limit break mean the card's present ones, as in GetParamAddLevel.
int64_t OwnerChara::GetSupportParamAddLv(int32_t pos, int32_t atkType, int32_t item, int32_t level, int32_t awakeNum,
                                         int32_t limitBreakNum, bool) const {
    return CharacterUtils::GetSupportAdd(atkType, item, pos,
                                         GetParamAddLevel(item, level, awakeNum, limitBreakNum, false, false));
}
