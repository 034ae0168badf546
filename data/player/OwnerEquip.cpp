/*
 * Fills an equipment slot from a UserEquipList record and answers questions about it by combining
 * the slot's own level with the master data. SetParamAccess writes the data id into m_Param, and
 * GetMasterParam uses that id for the lookup behind each skill, effect and ability query, so the
 * slot has to be filled first.
 */
#include "data/player/OwnerEquip.h"

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"

void OwnerEquip::SetParam(int32_t item, int32_t value) {
    m_Param[item] = value;
    // Keeps the 64-bit wearer id in step with its 32-bit entry in m_Param.
    if (item == USER_CHARACTER_ID) m_UserCharacterId = value;
}

void OwnerEquip::SetParamAccess(const UserEquipList& prm) {
    m_userEquipId = prm.userEquipId;
    m_Param[DATA_ID] = prm.equipId;
    m_Param[EXP] = static_cast<int32_t>(prm.exp);
    m_Param[EXP_NEXT] = static_cast<int32_t>(prm.expNext);
    m_Param[LEVEL] = prm.level;
    m_Param[FAVORITE] = prm.favorite;
    m_Param[USER_CHARACTER_ID] = static_cast<int32_t>(prm.userCharacterId);
    m_UserCharacterId = prm.userCharacterId;
    m_Param[ABILITY_LVL] = prm.abilityLevel;
    // All or nothing: with two abilities in the list the three entries become 0, 0, 0 instead of
    // being partly filled, and a fourth ability would be ignored.
    const bool complete = prm.potentialAbilityList.size() >= 3;
    for (size_t i = 0; i < 3; ++i)
        m_Param[POTENTIAL_ABILITY1 + i] = complete ? prm.potentialAbilityList[i].mAbilityId : 0;
    m_GetTime = prm.acquisitionDt;
}

ParamEquip* OwnerEquip::GetMasterParam() const { return GameParam::GetEquipFromEquipId(m_Param[DATA_ID]); }
int32_t OwnerEquip::GetEquipSkillParam(int32_t skill_No, int32_t Type, int32_t inlevel) const {
    return GetMasterParam()->GetEquipSkillParam(skill_No, Type, inlevel == -1 ? m_Param[LEVEL] : inlevel);
}
std::string OwnerEquip::GetEquipSkillParamString(int32_t skill_No, int32_t Type, int32_t level,
                                                 const std::string& plusString) const {
    return GetMasterParam()->GetEquipSkillParamString(skill_No, level == -1 ? m_Param[LEVEL] : level, Type, plusString);
}
int32_t OwnerEquip::GetEquipEffectType(int32_t skill_No) const {
    return GetMasterParam()->GetParam(skill_No == 0 ? ParamEquip::EFF_A_TYPE : ParamEquip::EFF_B_TYPE);
}
int32_t OwnerEquip::GetAbilityMaxLevel() const { return GetMasterParam()->GetParam(ParamEquip::ABILITY_LEVEL_MAX); }
