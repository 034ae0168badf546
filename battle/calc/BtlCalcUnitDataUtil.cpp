#include "battle/calc/BtlCalcUnitDataUtil.h"

#include "battle/core/BtlCalcBattleMain.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "data/player/ScoutArenaGameUser.h"
#include "features/gvg/core/GvGUnitData.h"

namespace {
using Card = GameCardDataAdapter::SkillKind;
using ExState = BtlCalcDefine::eExSkillState;
constexpr int32_t SUPPORTS = OwnerChara::SUPPORT_CHARA_MAX;

BtlCalcUnitData* GetSlot(BtlCalcCore* calc, int32_t team, int32_t pos) {
    if (!calc || team < 0 || team >= BtlCalcDefine::TEAM_NUM || pos < 0 || pos >= BtlCalcDefine::UNIT_NUM)
        return nullptr;
    return calc->m_BattleMain->m_TeamMain[team]->m_UnitData[0][pos].get();
}

// The ids of the supports and what they add.
struct Supports {
    int32_t ids[SUPPORTS] = {}, hp = 0, attack = 0, defence = 0;
    template <class Add>
    void AddOne(int32_t place, int32_t id, Add&& add) {
        ids[place] = id;
        BtlCalcDefine::AddCount(hp, static_cast<int32_t>(add(ParamChara::HP)));
        BtlCalcDefine::AddCount(attack, static_cast<int32_t>(add(ParamChara::ATTACK)));
        BtlCalcDefine::AddCount(defence, static_cast<int32_t>(add(ParamChara::DEFENSE)));
    }
    void Write(BtlCalcUnitData& unit) const {
        unit.SetSupportCharaParamData(ids[0], ids[1], ids[2], ids[3], hp, attack, defence);
    }
};
}  // namespace

void BtlCalcUnitDataUtil::SetUnitDataCore(BtlCalcUnitData* unit, const GameCardDataAdapter* card, int32_t hp_now,
                                          int32_t damage_add, int32_t hp_add, bool isGvgHP0Unit) {
    const OwnerChara* chara = card ? card->POwnerChara() : nullptr;
    if (!unit || !chara) return;
    unit->m_LearnSkillCharaId = chara->UseLearnSkill() ? chara->LearnSkillCharaDataId() : -1;
    unit->SetUnitData(eCharaMasterType::NORMAL, chara->DbId(), chara->DataID(), chara->Level(), chara->AwakeNum(),
                      chara->LimitBreakNum(), hp_add, hp_now, "", damage_add, isGvgHP0Unit);

    static constexpr std::pair<int32_t, Card> skills[] = {{eSkillKind::OUGI, Card::OUGI},
                                                          {eSkillKind::HEAT, Card::HEATACTION},
                                                          {eSkillKind::HEAT_B, Card::HEATACTIONB},
                                                          {eSkillKind::SKILL_ATTACK, Card::SKILLATTACK},
                                                          {eSkillKind::LEADER, Card::LEADERSKILL},
                                                          {eSkillKind::LEADER_B, Card::LEADERSKILLB},
                                                          {eSkillKind::LEADER_C, Card::LEADERSKILLC}};
    for (auto [kind, cardKind] : skills) SetSkillId(unit, kind, card, cardKind);
    if (const auto* boss = GameParam::GetPvPBossCharaFromCharaIdOrNull(chara->DataID()))
        for (int32_t i = 0; i < 3; i++) {
            int32_t id = boss->GetParam(ParamPvPBossChara::BOSS_SKILL_ID_A + i);
            if (GameParam::GetAbilityFromDataIdOrNull(id)) unit->SetSkillId(eSkillKind::PVP_BOSS_SKILL_A + i, id, 1);
        }
    static constexpr Card abilities[] = {Card::ABILITYA, Card::ABILITYB, Card::ABILITYC, Card::ABILITYD,
                                         Card::ABILITYE};
    for (int32_t i = 0; i < 5; i++) SetAbilityId(unit, i, card, abilities[i]);

    unit->m_ExSkillState = card->AllMaxExSkill()       ? ExState::FullMax
                           : card->AnyReleaseExSkill() ? ExState::Middle
                           : card->HaveExSkill()       ? ExState::Open
                                                       : ExState::None;
    if (chara->UseLearnSkill()) {
        const auto& learned = card->GetCardExSkillData(Card::SKILLATTACK_LEARN);
        unit->m_LearnExSkillState = learned.Level >= 1 && learned.Level == learned.MaxLevel ? ExState::FullMax
                                    : learned.IsReleaseSkill                                ? ExState::Middle
                                    : learned.HaveExSkill                                   ? ExState::Open
                                                                                            : ExState::None;
    }
    unit->UpdateBattlePower();
}

void BtlCalcUnitDataUtil::SetUnitData(BtlCalcCore* calc, int32_t team_no, int32_t pos_no, int64_t dbid,
                                      int32_t damage_add, int32_t hp_add) {
    auto* unit = GetSlot(calc, team_no, pos_no);
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(dbid);
    if (!unit || !card || !card->POwnerChara()) return;
    auto& chara = *card->POwnerChara();

    int32_t id[3], level[3], ability[3];
    std::array<int32_t, 9> potentials{};
    for (int32_t slot = 0; slot < 3; slot++) {
        const auto* equip = GameUser::GetOwnerEquipFromDataIdOrNull(chara.UserEquipId()[slot]);
        GetEquipParam(id[slot], level[slot], ability[slot], equip);
        for (int32_t i = 0; i < 3 && equip; i++)
            potentials[slot * 3 + i] = equip->GetParam(OwnerEquip::POTENTIAL_ABILITY1 + i);
    }
    unit->SetEquipData(id[0], id[1], id[2], level[0], level[1], level[2], ability[0], ability[1], ability[2]);
    unit->SetEquipPotentialAbilityData(potentials);

    Supports supports;
    const auto& list = chara.UserSupportCharaList();
    for (int32_t i = 0; i < std::min(static_cast<int32_t>(list.size()), SUPPORTS); i++) {
        if (list[i].userCharaId == 0) continue;
        const auto& support = *GameUser::GetOwnerCharaFromDbId(list[i].userCharaId)->POwnerChara();
        supports.AddOne(i, list[i].mCharaId, [&](int32_t item) {
            return support.GetSupportParamAddLv(i, support.GetMasterParam(ParamChara::ATK_TYPE), item, support.Level(),
                                                support.AwakeNum(), support.LimitBreakNum(), true);
        });
    }
    supports.Write(*unit);
    SetUnitDataCore(unit, card, -1, damage_add, hp_add, false);
}

void BtlCalcUnitDataUtil::SetScoutArenaUnitData(BtlCalcCore* calc, int32_t team_no, int32_t pos_no, int64_t dbid,
                                                int32_t damage_add, int32_t hp_add) {
    SetUnitDataCore(GetSlot(calc, team_no, pos_no), ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(dbid), -1,
                    damage_add, hp_add, false);
}

void BtlCalcUnitDataUtil::SetUnitData(BtlCalcCore* calc, int32_t team_no, int32_t pos_no, const UserCharaList* list,
                                      int32_t hp_now, int32_t hp_add, bool isGvgHP0Unit) {
    auto* unit = GetSlot(calc, team_no, pos_no);
    if (!unit || !list) return;
    GameCardDataAdapter card(std::make_shared<OwnerChara>(0));
    card.SetParam(*list);
    auto& chara = *card.POwnerChara();
    chara.m_DbId = list->userCharaId;

    const UserCharaEquipList* equips[] = {&list->equipId1, &list->equipId2, &list->equipId3};
    unit->SetEquipData(equips[0]->mEquipId, equips[1]->mEquipId, equips[2]->mEquipId, equips[0]->equipLevel,
                       equips[1]->equipLevel, equips[2]->equipLevel, equips[0]->equipAbilityLevel,
                       equips[1]->equipAbilityLevel, equips[2]->equipAbilityLevel);
    std::array<int32_t, 9> potentials{};
    for (int32_t slot = 0; slot < 3; slot++) {
        const auto& from = equips[slot]->potentialAbilityList;
        for (int32_t i = 0; i < 3 && from.size() > 2; i++) potentials[slot * 3 + i] = from[i].mAbilityId;
    }
    unit->SetEquipPotentialAbilityData(potentials);

    Supports supports;  // without any the slot's last unit's must go, too
    const auto* master = GameParam::GetCharaFromDataId(list->mCharaId);
    for (int32_t i = 0; i < std::min(static_cast<int32_t>(list->supportCharaList.size()), SUPPORTS); i++) {
        const auto& support = list->supportCharaList[i];
        if (support.mCharaId != 0)
            supports.AddOne(i, support.mCharaId,
                            [&](int32_t item) { return master->GetSupportParamAdd(item, i, support); });
    }
    supports.Write(*unit);
    SetUnitDataCore(unit, &card, hp_now, 0, hp_add, isGvgHP0Unit);
}

void BtlCalcUnitDataUtil::SetUnitDataForHelper(BtlCalcCore* calc, int32_t team_no, int32_t pos_no,
                                               const UserCharaList* list) {
    if (!list) return;
    UserCharaList helper = *list;
    helper.userCharaId = -1;
    SetUnitData(calc, team_no, pos_no, &helper, -1, 0, false);
}

void BtlCalcUnitDataUtil::SetUnitData(BtlCalcCore* calc, int32_t team_no, int32_t pos_no, const sUnitInfo* unit,
                                      const sUnitSkillInfo* skill) {
    if (!calc || !unit || !skill) return;
    UserCharaList list;
    list.userCharaId = unit->ID;
    list.mCharaId = unit->CHARA_ID;
    list.awaken = unit->AWAKE;
    list.transcends = unit->LIMIT;
    list.level = unit->LEVEL;
    list.levelMax = GetUnitLevelMax(unit->CHARA_ID, unit->LIMIT);
    list.learnSkillEnableFlg = skill->LEARN_SKILL_ATK_ID > 0;
    list.learnSkillAttackId = skill->LEARN_SKILL_ATK_ID;
    list.learnMCharacterId = skill->LEARN_CHARA_ID;
    const auto* learned =
        skill->LEARN_SKILL_ATK_ID >= 1 ? GameParam::GetCharaFromDataIdOrNull(skill->LEARN_CHARA_ID) : nullptr;
    list.learnSkillExtraFlg = learned && skill->LEARN_SKILL_ATK_ID != learned->GetParam(ParamChara::SKILL_ATTACK_ID);
    int32_t extraLevel = list.learnSkillExtraFlg ? skill->LEARN_SKILL_ATK_LV : 0;
    int32_t normalLevel = list.learnSkillExtraFlg ? 0 : skill->LEARN_SKILL_ATK_LV;
    list.normalSkillList = CreateUserCharaSkillList(skill->HEAT, skill->HEAT2, skill->SKILL_ATk, skill->LEADER,
                                                    skill->OUGI, skill->ABI_1, skill->ABI_2, skill->ABI_3, normalLevel);
    list.extraSkillList =
        CreateUserCharaSkillList(skill->EX_HEAT, skill->EX_HEAT2, skill->EX_SKILL_ATk, skill->EX_LEADER, skill->EX_OUGI,
                                 skill->EX_ABI_1, skill->EX_ABI_2, skill->EX_ABI_3, extraLevel);
    list.equipId1 = createUserCharaEquipList(unit, 0);
    list.equipId2 = createUserCharaEquipList(unit, 1);
    list.equipId3 = createUserCharaEquipList(unit, 2);
    if (!unit->SUPPORT_CHARACTER.empty()) {
        std::vector<UserSupportCharaList> supports;
        for (const auto& from : unit->SUPPORT_CHARACTER) {
            auto& to = supports.emplace_back();
            if (from.CHARA_ID == 0) continue;
            to.mCharaId = from.CHARA_ID;
            to.awaken = from.AWAKE;
            to.transcends = from.LIMIT;
            to.level = from.LEVEL;
        }
        list.supportCharaList = std::move(supports);
    }
    SetUnitData(calc, team_no, pos_no, &list, unit->HP_NOW, 0, false);
}

void BtlCalcUnitDataUtil::GetEquipParam(int32_t& eqid, int32_t& eqlv, int32_t& eqab, const OwnerEquip* equip) {
    eqid = equip ? equip->GetParam(OwnerEquip::DATA_ID) : -1;
    eqlv = equip ? equip->GetParam(OwnerEquip::LEVEL) : 1;
    eqab = equip ? equip->GetParam(OwnerEquip::ABILITY_LVL) : 0;
}

void BtlCalcUnitDataUtil::GetEquipParam(int32_t& eqid, int32_t& eqlv, int32_t& eqab, std::array<int32_t, 3>& potenabil,
                                        const sUnitInfo* unit, int32_t equip_idx) {
    sEquipInfo equip{.LEVEL = 1};
    if (unit && equip_idx >= 0 && equip_idx < static_cast<int32_t>(unit->EQUIP.size())) equip = unit->EQUIP[equip_idx];
    eqid = equip.ID;
    eqlv = equip.LEVEL;
    eqab = equip.ABILITY_LEVEL;
    potenabil = {equip.POTENTIAL_ABILITY_1, equip.POTENTIAL_ABILITY_2, equip.POTENTIAL_ABILITY_3};
}

void BtlCalcUnitDataUtil::SetSkillId(BtlCalcUnitData* unit, int32_t btl_skill_kind, const GameCardDataAdapter* card,
                                     Card kind) {
    if (!unit || !card) return;
    const auto& skill = card->GetCardSkillData(kind, true);
    unit->SetSkillId(btl_skill_kind, skill.Id, skill.Level);
}

void BtlCalcUnitDataUtil::SetAbilityId(BtlCalcUnitData* unit, int32_t ability_idx, const GameCardDataAdapter* card,
                                       Card kind) {
    if (!unit || !card) return;
    const auto& skill = card->GetCardSkillData(kind, true);
    unit->SetAbilityId(ability_idx, skill.Id, skill.Level);
}

UserCharaSkillList BtlCalcUnitDataUtil::CreateUserCharaSkillList(int32_t heat_lvl, int32_t heat2_lvl, int32_t skill_lvl,
                                                                 int32_t leader_skill_lvl, int32_t ougi_lvl,
                                                                 int32_t abi_a_lvl, int32_t abi_b_lvl,
                                                                 int32_t abi_c_lvl, int32_t learn_skill_lvl) {
    UserCharaSkillList list;
    list.heatActionSkillLv = heat_lvl;
    list.heatActionSkill2Lv = heat2_lvl;
    list.skillAttackLv = skill_lvl;
    list.leaderAbilityLv = leader_skill_lvl;
    list.secretSkillLv = ougi_lvl;
    list.abilityALv = abi_a_lvl;
    list.abilityBLv = abi_b_lvl;
    list.abilityCLv = abi_c_lvl;
    list.learnSkillAttackLv = learn_skill_lvl;
    return list;
}

UserCharaEquipList BtlCalcUnitDataUtil::createUserCharaEquipList(const sUnitInfo* unit, int32_t equip_idx) {
    UserCharaEquipList list;
    std::array<int32_t, 3> potentials;
    list.userEquipId = -1;
    GetEquipParam(list.mEquipId, list.equipLevel, list.equipAbilityLevel, potentials, unit, equip_idx);
    std::vector<UserEquipPotentialAbilityList> abilities(3);
    for (int32_t i = 0; i < 3; i++) abilities[i].mAbilityId = potentials[i];
    list.potentialAbilityList = std::move(abilities);
    return list;
}

int32_t BtlCalcUnitDataUtil::GetUnitLevelMax(int32_t chara_id, int32_t limit_break) {
    const auto* chara = GameParam::GetCharaFromDataId(chara_id);
    if (limit_break < 0) limit_break = chara->GetParam(ParamChara::LIMIT_BREAK_MAX);
    return GameParam::GetUnitLevelMaxParam(chara->GetParam(ParamChara::RARITY), limit_break);
}

int32_t BtlCalcUnitDataUtil::ConvertExSkillStateToCardILayoutStatus(int32_t ex_skill_state) {
    return ex_skill_state >= ExState::Open && ex_skill_state <= ExState::FullMax ? ex_skill_state - ExState::Open : -1;
}
