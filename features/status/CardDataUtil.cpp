#include "features/status/CardDataUtil.h"

#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "net/Records.h"
#include "ui/GameUiObject.h"

int32_t CardDataUtil::GetExSkillStatus(const GameCardDataAdapter& adapter) {
    if (!adapter.m_HaveExSkill) return -1;
    if (!adapter.m_AnyReleaseExSkill) return 0;
    return adapter.m_AllMaxExSkill ? 2 : 1;
}

std::shared_ptr<GameCardDataAdapter> CardDataUtil::GetUserChara2CardDataAdapter(const UserCharaList& userChara) {
    auto adapter = std::make_shared<GameCardDataAdapter>(std::make_shared<OwnerChara>(0));
    adapter->SetParam(userChara);
    return adapter;
}

UserCharaSkillList CardDataUtil::CreateUserCharaSkillList(int32_t heat_lvl, int32_t heat2_lvl, int32_t skill_lvl,
                                                          int32_t leader_skill_lvl, int32_t ougi_lvl, int32_t abi_a_lvl,
                                                          int32_t abi_b_lvl, int32_t abi_c_lvl) {
    UserCharaSkillList levels;
    levels.heatActionSkillLv = heat_lvl, levels.heatActionSkill2Lv = heat2_lvl, levels.skillAttackLv = skill_lvl;
    levels.leaderAbilityLv = leader_skill_lvl, levels.secretSkillLv = ougi_lvl;
    levels.abilityALv = abi_a_lvl, levels.abilityBLv = abi_b_lvl, levels.abilityCLv = abi_c_lvl;
    levels.abilityDLv = levels.abilityELv = 0;
    return levels;
}
UserCharaEquipList CardDataUtil::CreateEquipList(int32_t equId, int32_t equLv, int32_t eqAbLv) {
    UserCharaEquipList equip;
    equip.userEquipId = -1, equip.mEquipId = equId, equip.equipLevel = equLv, equip.equipAbilityLevel = eqAbLv;
    return equip;
}

std::shared_ptr<GameCardDataAdapter> CardDataUtil::GetReserveUnit2CardDataAdapter(const MenuQuest2Types::sReserveUnitList& reserve) {
    UserCharaList unit;
    unit.userCharaId = -1, unit.mCharaId = reserve.mCharaId;
    unit.awaken = reserve.awaken, unit.transcends = reserve.transcends;
    unit.level = reserve.level, unit.levelMax = reserve.levelMax;
    unit.normalSkillList = CreateUserCharaSkillList(reserve.heatActionSkillLv, reserve.heatActionSkill2Lv, reserve.skillAttackLv,
                                                    reserve.leaderAbilityLv, 1, reserve.abilityALv, reserve.abilityBLv,
                                                    reserve.abilityCLv);
    unit.extraSkillList = CreateUserCharaSkillList(reserve.ExHeatActionSkillLv, reserve.ExHeatActionSkill2Lv,
                                                   reserve.ExSkillAttackLv, reserve.ExLeaderAbilityLv, reserve.ExOugiLv,
                                                   reserve.ExAbilityALv, reserve.ExAbilityBLv, reserve.ExAbilityCLv);
    unit.equipId1 = CreateEquipList(reserve.mEquipId1, reserve.equipLevel1, reserve.equipAbilityLevel1);
    unit.equipId2 = CreateEquipList(reserve.mEquipId2, reserve.equipLevel2, reserve.equipAbilityLevel2);
    unit.equipId3 = CreateEquipList(reserve.mEquipId3, reserve.equipLevel3, reserve.equipAbilityLevel3);
    unit.supportCharaList = reserve.supportCharaList;
    return GetUserChara2CardDataAdapter(unit);
}

CardDataUtil::Box CardDataUtil::SetCurrentLearnSkillLayout(Box obj, int64_t, CardILayout*, bool) {
    NotBuilt("CardDataUtil::SetCurrentLearnSkillLayout");
    return obj;
}
CardDataUtil::Box CardDataUtil::SetCurrentLearnSkillLayout(Box obj, CardILayout*, bool, int32_t, int32_t, int32_t, int32_t, int32_t) {
    NotBuilt("CardDataUtil::SetCurrentLearnSkillLayout");
    return obj;
}
CardDataUtil::Box CardDataUtil::SetNextLearnSkillLayout(Box obj, int64_t, CardILayout*, bool) {
    NotBuilt("CardDataUtil::SetNextLearnSkillLayout");
    return obj;
}
CardDataUtil::Box CardDataUtil::SetCurrentBtlSkillLayout(Box obj, int64_t) {
    NotBuilt("CardDataUtil::SetCurrentBtlSkillLayout");
    return obj;
}
