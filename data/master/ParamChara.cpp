/*
 * Derives what a unit shows and how strong it is from its master row, and keeps the bond state of
 * the persons behind the units. The GetBattlePower overloads unpack different kinds of unit data
 * and end in the long one, which scales the stats with GetParamAddLevel, adds equipment and
 * supports, and weighs the sum with constants from the battle table. The bond methods keep a
 * current and an old level and point total, so a gain can be reported once. The GameParam
 * functions at the end pass received lists on to the persons.
 */
#include "data/master/ParamChara.h"

#include <cmath>

#include "battle/core/BtlMasterEnums.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

// Use this rather than writing m_Param for the three id columns, since it also counts id changes
// and refreshes the person pointers. An index out of range is ignored. A sub id of 0 or less is
// stored without a lookup and leaves m_SubPerson as it was.
void ParamChara::SetParam(int32_t item, int32_t param) {
    if (item < 0 || item >= static_cast<int32_t>(m_Param.size())) return;
    m_Param[item] = param;
    if (item == DATA_ID) ++s_IdChanges;
    if (item == PERSONAL_ID) SetParamPerson();
    if (item == PERSONAL_SUB_ID && param > 0) SetParamSubPerson();
}

// The bulk copy skips the side effects of SetParam, so the id columns pass through it afterwards.
// A short row leaves the later columns as they were; surplus cells are dropped.
void ParamChara::SetRow(std::span<const int32_t> row) {
    std::copy_n(row.begin(), std::min(row.size(), m_Param.size()), m_Param.begin());
    for (int32_t item : {DATA_ID, PERSONAL_ID, PERSONAL_SUB_ID}) SetParam(item, m_Param[item]);
}

// The person is looked up when the id is set, so persons must be loaded before the units that
// refer to them.
void ParamChara::SetParamPerson() { m_Person = GameParam::GetPersonFromDataId(m_Param[PERSONAL_ID]); }
void ParamChara::SetParamSubPerson() { m_SubPerson = GameParam::GetPersonFromDataId(m_Param[PERSONAL_SUB_ID]); }

std::string ParamChara::GetFullName() const { return m_Person ? m_Person->m_FullName : ""; }
// A no-break space keeps the name from being wrapped at its spaces.
std::string ParamChara::GetCardName() const { return Replace(m_CardName, " ", "\u00A0"); }

namespace {
// Ids up to 99999 are replaced by 1399999. Id 1200100 with kind "spn" gives the model spn1200100,
// to which the spine variant adds "_set" for the asset.
void ModelName(std::string& asset, std::string& model, const char* kind, int32_t spine_id) {
    model = kind + ToTextPadded(spine_id > 99999 ? spine_id : 1399999, 7);
    asset = model;
}
}  // namespace

// Returns the texture number as stored, even where the names were built from the replacement id.
int32_t ParamChara::GetSpineName(std::string& asset, std::string& model) const {
    GetSpineNameFromSpineNo(asset, model, GetParamTexture());
    return GetParamTexture();
}
void ParamChara::GetSpineNameFromSpineNo(std::string& asset, std::string& model, int32_t spine_id) {
    ModelName(asset, model, "spn", spine_id);
    asset += "_set";
}
void ParamChara::GetCardNameFromSpineNo(std::string& asset, std::string& model, int32_t spine_id) {
    ModelName(asset, model, "crd", spine_id);
}

// Names start at message 40 and descriptions at 44, so only the types 0 to 3 fit between them.
std::string ParamChara::GetBattleTypaeName() const { return GameMessage::GetComMes(40 + m_Param[ATK_TYPE]); }
std::string ParamChara::GetBattleTypaeContent() const { return GameMessage::GetComMes(44 + m_Param[ATK_TYPE]); }
std::string ParamChara::GetRarityString() const {
    // Indexed by rarity. The message ids are not consecutive, so they cannot be computed from a
    // base: rarity 4 reads message 2612.
    static constexpr int32_t messages[] = {71, 72, 73, 74, 2612, 2714};
    int32_t rarity = m_Param[RARITY];
    return rarity >= 0 && rarity < 6 ? GameMessage::GetComMes(messages[rarity]) : "";
}

int32_t ParamChara::GetCharaLevelUpParam(int32_t level, int32_t item) const {
    return GameParam::GetCharaLevelUpParam(level, item);
}
int32_t ParamChara::GetCharaLimitBreakParamAdd(int32_t rare, int32_t limit, int32_t item) const {
    return GameParam::GetUnitLimitBreakParam(rare, limit, item);
}
int32_t ParamChara::GetCharaAwakenDataFromAwakeType(int32_t awakeType, int32_t awakeNum, int32_t item) const {
    return GameParam::GetCharaAwakenDataFromAwakeType(awakeType, awakeNum, item);
}

// Only HP, attack, defense and speed are scaled. Level and awakening add ten-thousandths, the
// second on top of the first, and the limit break adds a flat amount. HP 1000 with a level rate of
// 500, an awakening rate of 1000 and a limit break of 30 goes 1050, 1155, 1185. Speed takes the
// limit break alone.
int32_t ParamChara::GetParamAddLevel(int32_t item, int32_t level, int32_t awake, int32_t limit) const {
    using eAwake = GameParam::eCharaAwakenListItem;
    using eLimit = GameParam::eCharaLimitBreakItem;
    if (item != HP && item != ATTACK && item != DEFENSE && item != ACT_GAUGE_SPEED) return Column(item);
    // Single precision in this very order: the results are compared with the server's.
    float value = static_cast<float>(m_Param[item]);
    if (item != ACT_GAUGE_SPEED) {
        if (int32_t add = GameParam::GetCharaLevelUpParam(level, GameParam::eCharaLevelUpParamListItem::PARAM_ADD);
            add >= 1)
            value = value * static_cast<float>(add) / 10000 + value;
        int32_t column = item == HP ? eAwake::ADD_HP : item == ATTACK ? eAwake::ADD_ATTACK : eAwake::ADD_DEFENCE;
        if (int32_t add = GameParam::GetCharaAwakenDataFromAwakeType(m_Param[AWAKE_TYPE], awake, column); add >= 1)
            value = value + value * static_cast<float>(add) / 10000;
    }
    if (limit >= 1) {
        int32_t column = item == HP        ? eLimit::ADD_HP
                         : item == ATTACK  ? eLimit::ADD_ATTACK
                         : item == DEFENSE ? eLimit::ADD_DEFENSE
                                           : eLimit::ADD_SPEED;
        value = value + static_cast<float>(GameParam::GetUnitLimitBreakParam(m_Param[RARITY], limit, column));
    }
    return ToInt(value);
}

// The support's stat is worked out at its own level, awakening and limit break. The attack type
// passed on is the support's too, not that of this unit. An empty slot or another stat adds 0.
int32_t ParamChara::GetSupportParamAdd(int32_t item, int32_t pos, const UserSupportCharaList& support) const {
    if (support.mCharaId <= 0 || (item != HP && item != ATTACK && item != DEFENSE)) return 0;
    const ParamChara* chara = GameParam::GetCharaFromDataId(support.mCharaId);
    int32_t value = chara->GetParamAddLevel(item, support.level, support.awaken, support.transcends);
    return CharacterUtils::GetSupportAdd(chara->m_Param[ATK_TYPE], item, pos, value);
}

// Power of the bare unit: no skills, abilities or supports, and equipment id -1, which the long
// overload skips.
int32_t ParamChara::GetBattlePower(int32_t level) const {
    return GetBattlePower(level, 0, 0, 0, 0, 0, 0, 0, 0, 0, -1, 1, -1, 1, -1, 1, 0, 0, 0, 0, 0, 0, 0, nullptr);
}

namespace {
struct Worn {
    int32_t id, level;
};
// For the player's own gear the master id and level come from the owned item, found by its user
// id; otherwise the record already carries both.
Worn WornEquip(const UserCharaEquipList& equip, bool own) {
    if (!own) return {equip.mEquipId, equip.equipLevel};
    const OwnerEquip* owned = GameUser::GetOwnerEquipFromDataIdOrNull(equip.userEquipId);
    if (!owned) return {0, 0};
    return {owned->GetMasterParam()->GetParam(ParamEquip::DATA_ID), owned->GetParam(OwnerEquip::LEVEL)};
}
// Unpacks the record into the long argument list. Without `lastAbilities` the fourth and fifth
// ability count as not learned; reserved units include them, the other callers do not.
int32_t PowerOf(const ParamChara& chara, const UserCharaList& data, bool ownEquip, bool lastAbilities,
                const std::vector<UserSupportCharaList>& supports) {
    auto &normal = data.normalSkillList, &extra = data.extraSkillList;
    Worn worn[] = {WornEquip(data.equipId1, ownEquip), WornEquip(data.equipId2, ownEquip),
                   WornEquip(data.equipId3, ownEquip)};
    return chara.GetBattlePower(data.level, data.awaken, data.transcends, normal.heatActionSkillLv,
                                normal.skillAttackLv, normal.abilityALv, normal.abilityBLv, normal.abilityCLv,
                                lastAbilities ? normal.abilityDLv : 0, lastAbilities ? normal.abilityELv : 0,
                                worn[0].id, worn[0].level, worn[1].id, worn[1].level, worn[2].id, worn[2].level,
                                extra.heatActionSkillLv, extra.skillAttackLv, extra.abilityALv, extra.abilityBLv,
                                extra.abilityCLv, extra.secretSkillLv, extra.leaderAbilityLv, &supports);
}
}  // namespace

int32_t ParamChara::GetBattlePower(const RsvUnitList& rsvUnit) const {
    return PowerOf(*this, rsvUnit.charaList, false, true, rsvUnit.charaList.supportCharaList);
}
int32_t ParamChara::GetBattlePower(const UserCharaList& data, bool load_my_equip_data) const {
    return PowerOf(*this, data, load_my_equip_data, false, data.supportCharaList);
}
// Shows the power with one support swapped. The list is copied, so `data` stays unchanged, and an
// empty list is first widened to give `index` a slot. A negative card id means no swap, and an
// index out of range leaves the supports as they are.
int32_t ParamChara::GetBattlePower(const UserCharaList& data, int32_t index, int64_t supportCardId,
                                   bool load_my_equip_data) const {
    if (supportCardId < 0) return GetBattlePower(data, load_my_equip_data);
    std::vector<UserSupportCharaList> supports = data.supportCharaList;
    if (supports.empty()) supports.resize(OwnerChara::SUPPORT_CHARA_MAX);
    if (index >= 0 && index < static_cast<int32_t>(supports.size())) {
        const OwnerChara& card = *GameUser::GetOwnerCharaFromDbId(supportCardId)->POwnerChara();
        // Resets the slot before filling it, so nothing of the former support stays behind.
        UserSupportCharaList& support = supports[index] = {};
        support.userCharaId = supportCardId;
        support.mCharaId = card.DataID();
        support.awaken = card.AwakeNum();
        support.level = card.Level();
        support.transcends = card.LimitBreakNum();
    }
    return PowerOf(*this, data, load_my_equip_data, false, supports);
}

int32_t ParamChara::GetBattlePower(int32_t level, int32_t awake, int32_t limit, int32_t heat_lv, int32_t skill_lv,
                                   int32_t ab1, int32_t ab2, int32_t ab3, int32_t ab4, int32_t ab5, int32_t eqid1,
                                   int32_t eqlv1, int32_t eqid2, int32_t eqlv2, int32_t eqid3, int32_t eqlv3,
                                   int32_t exHeat_lv, int32_t exSkill_lv, int32_t exAb1Lv, int32_t exAb2Lv,
                                   int32_t exAb3Lv, int32_t exOugiLv, int32_t exLeaderSkillLv,
                                   const std::vector<UserSupportCharaList>* supportCharaList) const {
    auto weight = [](int32_t slot) { return static_cast<float>(GameParam::GetBtlOtherData(slot)); };
    const int32_t hp = GetParamAddLevel(HP, level, awake, limit),
                  attack = GetParamAddLevel(ATTACK, level, awake, limit),
                  defense = GetParamAddLevel(DEFENSE, level, awake, limit),
                  speed = GetParamAddLevel(ACT_GAUGE_SPEED, level, awake, limit);
    // The totals are kept apart from the bare stats because equipment bonuses are computed from
    // the bare ones. One item thus does not raise the bonus of the next.
    int32_t hpAll = hp, attackAll = attack, defenseAll = defense, speedAll = speed, abilities = 0;
    const int32_t rank1 = GameParam::GetBtlOtherData(BtlOtherData::POW_CALC_ABI_RANK1);
    const int32_t rank2 = GameParam::GetBtlOtherData(BtlOtherData::POW_CALC_ABI_RANK2);

    for (Worn worn : {Worn{eqid1, eqlv1}, Worn{eqid2, eqlv2}, Worn{eqid3, eqlv3}}) {
        if (worn.id < 0) continue;
        const ParamEquip* equip = GameParam::GetEquipFromEquipId(worn.id);
        int32_t hpAdd, attackAdd, defenseAdd, speedAdd;
        equip->GetEffectAddParam(hpAdd, attackAdd, defenseAdd, speedAdd, worn.level, hp, attack, defense, speed, -1);
        hpAll += hpAdd, attackAll += attackAdd, defenseAll += defenseAdd, speedAll += speedAdd;
        if (equip->GetParam(ParamEquip::ABILITY_ID) >= 1) abilities += rank1;
    }
    if (supportCharaList)
        for (size_t i = 0; i < supportCharaList->size(); ++i) {
            const UserSupportCharaList& support = (*supportCharaList)[i];
            // Skipped slots still count in `i`, so a support keeps its position for
            // GetSupportParamAdd.
            if (support.userCharaId <= 0 && support.mCharaId < 1) continue;
            hpAll += GetSupportParamAdd(HP, static_cast<int32_t>(i), support);
            attackAll += GetSupportParamAdd(ATTACK, static_cast<int32_t>(i), support);
            defenseAll += GetSupportParamAdd(DEFENSE, static_cast<int32_t>(i), support);
        }

    const float perLevel = weight(BtlOtherData::POW_CALC_SKILL_LVL);
    // An extra level replaces the normal skill instead of adding to it. With a level weight of 500
    // and a base of 1000, a normal level of 10 gives (1 + 0.5) * 1000 = 1500.
    auto skillPower = [&](int32_t extraLevel, int32_t normalLevel) {
        if (extraLevel > 0)
            return (1 + static_cast<float>(extraLevel) * perLevel * 0.0001f) *
                   weight(BtlOtherData::POW_CALC_EXSKILL_BASE);
        if (normalLevel >= 1)
            return (1 + static_cast<float>(normalLevel) * perLevel * 0.0001f) *
                   weight(BtlOtherData::POW_CALC_SKILL_BASE);
        return 0.0f;
    };
    // Abilities score by being learned, not by level: rank2 for an extra one, otherwise rank1,
    // never both. The last two have no extra form.
    for (auto [normalLevel, extraLevel] : {std::pair{ab1, exAb1Lv}, {ab2, exAb2Lv}, {ab3, exAb3Lv}, {ab4, 0}, {ab5, 0}})
        abilities += extraLevel >= 1 ? rank2 : normalLevel >= 1 ? rank1 : 0;

    const float hpPower = static_cast<float>(hpAll) * weight(BtlOtherData::POW_CALC_DEF_HP) * 0.01f;
    const float attackPower = static_cast<float>(attackAll) * weight(BtlOtherData::POW_CALC_ATK_ATK) * 0.01f;
    const float defenseShare = static_cast<float>(defenseAll) * weight(BtlOtherData::POW_CALC_DEF_DEF) * 0.0001f;
    const float speedShare = static_cast<float>(speedAll) * weight(BtlOtherData::POW_CALC_ATK_SPD) * 0.0001f;
    // Defense multiplies the HP part and speed the attack part. HP 1000 at weight 100 gives 1000;
    // defense 200 at weight 50 gives a share of 1, which doubles it to 2000. The terms below are
    // added one by one, since another grouping of float sums can change the final integer.
    float total = (hpPower + hpPower * defenseShare) + (attackPower + attackPower * speedShare);
    total = total + skillPower(exHeat_lv, heat_lv);
    total = total + skillPower(exSkill_lv, skill_lv);
    total = total + static_cast<float>(abilities);
    total = total + (exOugiLv >= 1 ? weight(BtlOtherData::POW_CALC_EXOUGI_BASE) : 0.0f);
    total = total + (exLeaderSkillLv >= 1 ? weight(BtlOtherData::POW_CALC_EXLEADERSKILL_BASE) : 0.0f);
    return ToInt(total);
}

// ---- Bonds

void ParamPerson::SetKizunaClear() {
    // An old value of -1 means none was recorded yet; SetKizunaParamAccess tests for it.
    m_KizunaLevelMax = KIZUNA_LEVEL_MAX;
    m_KizunaLevelNow = 1, m_KizunaLevelOld = -1;
    m_KizunaPointNow = 0, m_KizunaPointOld = -1;
}
void ParamPerson::SetClear() {
    ParamRecord::SetClear();
    SetKizunaClear();
    m_PersonGroupLevel = 0;
}
// `list.point` counts within the level, so the total of the level is added: a level total of 300
// and 40 points store 340. The old values are taken only the first time. Later calls leave them,
// and the gain stays visible until GetKizunaLevelUpAccess reads it.
void ParamPerson::SetKizunaParamAccess(const UserBondList& list) {
    m_KizunaLevelNow = list.level;
    if (m_KizunaLevelOld < 0) m_KizunaLevelOld = m_KizunaLevelNow;
    m_KizunaPointNow = GameParam::GetBondLevelTotalPoint(m_KizunaLevelNow) + list.point;
    if (m_KizunaPointOld < 0) m_KizunaPointOld = m_KizunaPointNow;
    m_KizunaLevelMax = KIZUNA_LEVEL_MAX;
    m_PersonGroupLevel = list.charaGroupLevel;
}
// With `old` set, the old values follow the new ones and no level-up is left to report.
void ParamPerson::SetKizunaPointOverwrite(int32_t level, int32_t point, bool old) {
    m_KizunaLevelNow = level;
    m_KizunaPointNow = point + GameParam::GetBondLevelTotalPoint(level);
    if (old) m_KizunaPointOld = m_KizunaPointNow, m_KizunaLevelOld = m_KizunaLevelNow;
}
// Takes both sides of the gain from the list. At the top level the points within the level are
// dropped, and if the person was there before as well, old and new totals are made equal so that
// no gain shows.
void ParamPerson::SetKizunaLevelUpAccess(const CharaBondList& list) {
    m_KizunaLevelMax = KIZUNA_LEVEL_MAX;
    m_KizunaLevelNow = list.levelAfter;
    m_KizunaLevelOld = list.levelBefore;
    const bool full = m_KizunaLevelNow >= m_KizunaLevelMax;
    m_KizunaPointNow = GameParam::GetBondLevelTotalPoint(m_KizunaLevelNow) + (full ? 0 : list.pointAfter);
    m_KizunaPointOld = full && m_KizunaLevelOld >= m_KizunaLevelMax
                           ? m_KizunaPointNow
                           : GameParam::GetBondLevelTotalPoint(m_KizunaLevelOld) + list.pointBefore;
}
// Reading uses up the gain: the old values move up to the current ones, so a second call without
// new data returns false. The old total must be handed out before that. `reward` comes back empty
// in every case.
bool ParamPerson::GetKizunaLevelUpAccess(int32_t& level, int32_t& level_max, int32_t& point_new, int32_t& point_old,
                                         std::string& reward) {
    level = m_KizunaLevelNow, level_max = m_KizunaLevelMax;
    point_new = m_KizunaPointNow, point_old = m_KizunaPointOld;
    reward.clear();
    const int32_t before = m_KizunaLevelOld;
    m_KizunaLevelOld = m_KizunaLevelNow, m_KizunaPointOld = m_KizunaPointNow;
    return before < m_KizunaLevelNow && before < m_KizunaLevelMax;
}

// The group number serves as the person's data id. Negative or unknown numbers are passed over and
// the rest of the list still applies.
void GameParam::SetKizunaLevelUpListAccess(const std::vector<CharaBondList>& list) {
    for (auto& bond : list)
        if (ParamPerson* person = bond.charaGroupNo < 0 ? nullptr : GetPersonFromDataIdOrNull(bond.charaGroupNo))
            person->SetKizunaLevelUpAccess(bond);
}
void GameParam::SetKizunaParamListAccess(const std::vector<UserBondList>& list) {
    for (auto& bond : list)
        if (ParamPerson* person = bond.charaGroupNo < 0 ? nullptr : GetPersonFromDataIdOrNull(bond.charaGroupNo))
            person->SetKizunaParamAccess(bond);
}
// A unit whose master row is not found counts as power 0.
int32_t GameParam::GetRsvUnitBattlePower(const RsvUnitList& unit) {
    const ParamChara* chara = GetCharaFromDataIdOrNull(unit.charaList.mCharaId);
    return chara ? chara->GetBattlePower(unit) : 0;
}
