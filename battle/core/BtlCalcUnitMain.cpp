#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

BtlCalcUnitMain::BtlCalcUnitMain(BtlCalcTeamMain& teamMain, int32_t setPosNo)
    : m_CalcMain(teamMain.m_CalcMain),
      m_BattleMain(teamMain.m_BattleMain),
      m_TeamMain(&teamMain),
      m_SetPosNo(setPosNo),
      m_TeamNo(teamMain.m_TeamNo),
      m_UnitSkill(*this) {
    constexpr int32_t LEADER = 3, BOSS = 3, OWN = 8, EQUIP = 3, POTENTIAL = 9;
    constexpr int32_t NUM = LEADER + BOSS + OWN + EQUIP + POTENTIAL;
    m_Ability.reserve(NUM);
    for (int32_t i = 0; i < NUM; i++) m_Ability.emplace_back(*this, i >= LEADER + BOSS + OWN);
    auto rest = std::span(m_Ability);
    auto take = [&](size_t count) {
        auto part = rest.first(count);
        rest = rest.subspan(count);
        return part;
    };
    m_UnitLeaderAbility = take(LEADER);
    m_UnitBossAbility = take(BOSS);
    m_UnitAbility = take(OWN);
    m_UnitEquipAbility = take(EQUIP);
    m_UnitEquipPotentialAbility = take(POTENTIAL);
    m_DamageList.fill({});
    m_HpRecoverList.fill({});
    for (auto& entry : m_BuffEffectList) entry.fill(0), entry[eBuffListItem::EFFECT] = -1;
    m_BuffActivateEffectList.fill({-1, 0});
}

BtlCalcUnitMain::~BtlCalcUnitMain() = default;

void BtlCalcUnitMain::SetClear() {
    m_UnitStat = m_UnitStatReq = eUnitStat::NONE;
    m_CpuActionTypeReq = -1;
    if (m_TeamNo == eTeamNo::ENEMY || m_BattleMain->m_Setting->m_WaveNo <= 1) SetBuffEffectClear();
    StopBodyLoopSe();
}

bool BtlCalcUnitMain::InitParamData(BtlCalcUnitData* unitData, int32_t continueNum, bool continueFg) {
    bool firstWave = m_BattleMain->m_Setting->m_WaveNo <= 1;
    bool enemy = m_TeamNo == eTeamNo::ENEMY;
    bool enemyAi = m_TeamMain->m_AiLevel == eAiLevel::ENEMY;

    SetClear();
    m_UnitData = unitData && !unitData->IsEmpty() ? unitData : nullptr;
    if (!m_UnitData) return false;

    m_HpAddMax = m_HpAddMaxReq = 0;
    InitHpMax(continueNum > 0 && !enemy);
    if (enemyAi) m_BreakGaugeMax = m_UnitData->GetParam(BtlCalcUnitData::BREAK_GAUGE, true);
    if (enemy || firstWave) {
        m_UnitLastActionFg = false;  // of the slot's last unit; it would keep the HP at 0
        m_TemporaryHpMax = 0;
        SetHpNow(GetMaxHP());
        SetHpAdd(-m_UnitData->m_HpMinus);
        if (!continueFg) {
            m_DeadNum = m_ComebackNum = 0;
            m_SecSkillAttackCool = m_SecSkillAttackCoolMax = m_SecHeatActionCool = m_SecHeatActionCoolMax = 0;
        }
    } else {
        ContNowHpCheck();
    }

    const auto& skills = m_CalcMain->m_Rules.m_Skill;
    const auto* skillAttack = skills.GetOrNull(m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true));
    m_SkillAttackNeed = skillAttack ? -skillAttack->GetParam(BtlSkillRecord::HEAT_GAUGE) : 9999;
    const auto* heatAction = skills.GetOrNull(m_UnitData->GetHeatActionSkillId(false));
    m_SecHeatActionChargeMax = heatAction ? heatAction->GetParam(BtlSkillRecord::CHARGE_TIME) / 1000.0f : 0;
    if (enemyAi) m_UnitData->GetHeatActionTiming(m_EnemyAiHeatActionTiming1, m_EnemyAiHeatActionTiming2);
    m_AttackGaugeMax = ATK_GAUGE_MAX;
    m_ActGaugeMax = ACT_GAUGE_MAX;
    InitActGaugeAddNormalAtk();
    InitAbility(enemy || firstWave || continueFg, continueFg);

    m_BossFg = m_UnitData->m_BossFg;
    m_GuardBossFg = m_BattleMain->m_WinTermsType == eBattleWaveWinTerms::GUARD_BOSS && m_BossFg;
    m_GuardBossHideFg = m_GuardBossFg;
    m_UnitStatReq = eUnitStat::NORMAL;
    m_AbnormalState = m_SpecialEffState = 0;
    m_UnitLastActionSec = 0;
    for (auto& row : m_DamageList) {
        row[eDamageListItem::DAMAGE] = row[eDamageListItem::STAT] = -1;
        row[eDamageListItem::GET_DAMAGE] = 0;
    }
    m_HpRecoverList.fill({-1, 0, 0});
    // A continue keeps the numbers; the rows still unread are gone.
    m_DamageGetListNo = m_DamageLastListNo + 1;
    m_HpRecoverGetListNo = m_HpRecoverLastListNo + 1;
    ContSkillAttackPosiCheck();

    if (m_CalcMain->IsBattleKind({eBattleKind::SCOUT_ARENA}) && !enemy) {
        static constexpr int32_t guildBuffs[] = {
            eSkillEffItem::BUFF_DISABLE_CLEAR_PARAM_ATTACK, eSkillEffItem::BUFF_DISABLE_CLEAR_PARAM_DEFENSE,
            eSkillEffItem::BUFF_DISABLE_CLEAR_PARAM_CRITICAL, eSkillEffItem::BUFF_DISABLE_CLEAR_PARAM_SKILL_COOL_TIME};
        for (int32_t i = 0; i < 4; i++)
            SetBuffEffectList({.skillSys = eSkillSys::ABILITY,
                               .effect = guildBuffs[i],
                               .restMilli = 10000000,
                               .valueFix = 0,
                               // -1 stands for a buff that no reply gave.
                               .valueLevel = std::max(m_TeamMain->m_GuildBuffList[i], 0),
                               .teamNo = m_TeamNo,
                               .unitPos = m_SetPosNo,
                               .abilityId = -2});
    }
    return true;
}

void BtlCalcUnitMain::InitHpMax(bool continued) {
    // Abilities may have taken away more than there is.
    m_HpMax = std::max(m_UnitData->GetParam(BtlCalcUnitData::HP, true),
                       std::min(m_UnitData->GetParam(BtlCalcUnitData::HP, false), 1));
    if (continued)
        AddCount(m_HpMax,
                 MulDiv(m_HpMax, m_CalcMain->GetBtlOtherDataList(BtlOtherData::CONTINUE_CHARA_HP_MAX_PER), 100));
}

void BtlCalcUnitMain::InitAbility(bool load, bool continueFg) {
    bool leads = m_SetPosNo == 0 || m_SetPosNo == m_TeamMain->m_FriendUnitPosNo;
    using Data = BtlCalcUnitData;
    if (load) {
        auto fill = [&](std::span<BtlCalcUnitAbility> abilities, int32_t id, int32_t level, bool potential = false) {
            for (size_t i = 0; i < abilities.size(); i++) {
                int32_t item = static_cast<int32_t>(i);
                abilities[i].SetAbilityData(m_UnitData->GetAbilityParam(id + item),
                                            potential ? 1 : m_UnitData->GetAbilityParam(level + item), potential);
            }
        };
        // Of the slot's last unit, which may have led.
        for (auto abilities : {m_UnitLeaderAbility, m_UnitBossAbility})
            for (auto& ability : abilities) ability.SetAbilityDataClear();
        if (m_TeamNo == eTeamNo::ENEMY && m_CalcMain->IsBattleKind({eBattleKind::PvP})) {
            if (m_UnitData->m_BossFg) fill(m_UnitBossAbility, Data::PVP_BOSS_SKILL_ID_A, Data::PVP_BOSS_SKILL_LEVEL_A);
        } else if (leads) {
            fill(m_UnitLeaderAbility, Data::LEADER_SKILL_A_ID, Data::LEADER_SKILL_A_LEVEL);
        }
        fill(m_UnitAbility.first(5), Data::ABILITY_A_ID, Data::ABILITY_A_LEVEL);
        for (int32_t i = 0; i < 3; i++)
            m_UnitAbility[5 + i].SetEquipAbilityData(m_UnitData->GetAbilityParam(Data::EQUIP_A_ID + i),
                                                     m_UnitData->GetAbilityParam(Data::EQUIP_A_LEVEL + i));
        fill(m_UnitEquipAbility, Data::ABILITY_EQUIP_A_ID, Data::ABILITY_EQUIP_A_LEVEL);
        fill(m_UnitEquipPotentialAbility, Data::WEAPON_POTENTIAL_A_ID, 0, true);
        for (auto& ability : m_Ability) {
            ability.m_OldEventsFg = continueFg || m_BattleMain->m_Setting->m_WaveNo > 1;
            if (!continueFg) ability.SetNewUnitStart();
        }
        return;
    }
    for (auto& ability : m_Ability) ability.SetNewEnemyStart();
    // Later waves keep the abilities; those that aim at the enemies fire again for the new ones.
    auto rearm = [](std::span<BtlCalcUnitAbility> abilities) {
        using Item = BtlCalcUnitAbility::eAbilityDataItem;
        for (auto& ability : abilities) {
            if (ability.TriggerTYPE() != eTriggerType::NONE) continue;
            const auto& data = ability.GetAbilityData();
            // Effect B has the targets of effect A unless it has its own.
            const int32_t targets[] = {
                data[Item::TARGET_TYPE],
                data[data[Item::USE_TARGET_EFF_B] == 1 ? Item::TARGET_TYPE_EFF_B : Item::TARGET_TYPE]};
            for (int32_t i = 0; i < ABILITY_EFF_NUM; i++)
                if (BtlCalcSkillData::GetFromSkillTargetToTeamNo(targets[i]) == eTeamNo::ENEMY)
                    ability.ReqReawakeAbility(i);
        }
    };
    if (leads) rearm(m_UnitLeaderAbility);
    rearm(m_UnitAbility);
    rearm(m_UnitEquipAbility);
    rearm(m_UnitEquipPotentialAbility);
}

void BtlCalcUnitMain::ContInitWaveStart(int32_t continueNum, bool continueFg) {
    int32_t waveNo = m_BattleMain->m_Setting->m_WaveNo;
    bool exists = InitParamData(m_CalcMain->GetUnitData(m_TeamNo, m_SetPosNo), continueNum, continueFg);
    if (!exists || m_HpNow < 1) {
        m_UnitAliveFg = false;
        m_DisableAbility = true;
        m_UnitStatReq = exists ? eUnitStat::DEAD : eUnitStat::NONE;
    } else {
        m_DisableAbility = false;
        m_UnitAliveFg = true;
        m_UnitStatReq = eUnitStat::NORMAL;
        PlayHeliBodyLoopSe();
        m_UnitLastActionFg = false;
        if (m_TeamNo == eTeamNo::ENEMY || waveNo <= 1) {
            SetAttackGaugeClear();
            if (!continueFg) {
                auto coolSec = [&](int32_t skillId) {
                    const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(skillId);
                    return skill ? std::max(skill->GetParam(BtlSkillRecord::COOL_TIME) / 1000.0f, 0.0f) : 0.0f;
                };
                int32_t start = m_UnitData->GetParam(BtlCalcUnitData::ACT_GAUGE_START_PER, true);
                m_ActGaugeNow = static_cast<float>(std::max(start, 0));
                m_ActGaugeFullFg = false;
                m_SecSkillAttackCool = m_SecSkillAttackCoolMax =
                    coolSec(m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true));
                m_SecHeatActionCoolMax = coolSec(m_UnitData->GetHeatActionSkillId(false));
                m_SecHeatActionCool = 0;
            }
            if (m_TeamMain->m_AiLevel != eAiLevel::ENEMY && waveNo <= 1) SetSkillAttackCoolStartRandom();
            ContSkillAttackPosiCheck();
        } else {
            if (m_ActGaugeNow >= m_ActGaugeMax) m_ActGaugeNow = m_ActGaugeMax - 0.01f;
            m_CpuActionTypeReq = -1;
            SetBuffClear(eBuffClearTargetType::Minus, false, true);
            SetBuffClear(eBuffClearTargetType::Abnormal, false, true);
        }
        SetCharaAnimeReq(eCharaAnimeItem::NONE);
    }

    m_SecBreakStatRest = 0;
    m_BreakGaugeNow = 0;
    m_BreakStatFg = false;
    ContAbnormalStateCheck();
    ContSpecialEffStateCheck();
    SetHeatActionCancel();

    if (!continueFg && waveNo <= 1) {
        CounterNum = AvoidNum = ReflectionNum = AttackCount = NormalAttackCount = DamageCount = TeamProtectDamageCount =
            UsePlusBuffNum = m_HealNum = m_HealBySkillNum = 0;
        m_HealAddOldTime = m_HealBySkillAddOldTime = -1;  // the battle's clock begins again
        ClearAbnormalStateNum.fill(0);
        ClearMinusBuffNumForVerOneTime.fill(0);
        m_ClearSpecialEffectNum.fill(0);
        m_IsFirstBSFg = true;
    }

    m_SecCharaAnimeReq = m_SecApparentDeath = 0;
    m_NextActionHeatGaugePer = 0;
    m_BreakNum = 0;
    m_HeatActionChargeFg = m_ParalysisFg = m_BreakFeverFg = m_AttackGaugeFullFg = m_ActGaugeFullFg = m_SkillAttackFg =
        m_SkillAttackCutinReq = m_AttributeAttackFg = m_HeatActionPosiFg = m_PowerUpHeatFg = false;
    m_ActionTargetPos = m_HeatActionTargetPosReq = m_ActionTypeReq = m_ForceInvokeHeatActionPriority = -1;
    if (!continueFg) {
        m_DamageLastListNo = m_HpRecoverLastListNo = -1;
        m_DamageGetListNo = m_HpRecoverGetListNo = 0;
    }
}

void BtlCalcUnitMain::ContInitContinue() {
    if (!m_UnitData) return;
    InitHpMax(true);
    m_UnitLastActionFg = false;
    SetHpNow(GetMaxHP());
    m_UnitAliveFg = true;
    m_DisableAbility = false;
    m_UnitStatReq = eUnitStat::NORMAL;
    ContSkillAttackCoolUpdate();
    ContSkillAttackPosiCheck();
    SetCharaAnimeReq(eCharaAnimeItem::CONTINUE);
    m_CalcMain->m_View.SetEffectRevivalStartReq(m_TeamNo, m_SetPosNo);
}

void BtlCalcUnitMain::ContWaveStartMain() {
    if (m_CalcMain->m_CntStepMain == 0 && m_BossFg) SetCharaAnimeReq(eCharaAnimeItem::PROVOCATION);
}

void BtlCalcUnitMain::ContWaveIntervalMain() { UpdateUnitStat(); }

void BtlCalcUnitMain::UpdateUnitStat() {
    if (m_UnitStatReq != m_UnitStat) {
        m_UnitStat = m_UnitStatReq;
        m_CntUnitStat = -1;
    }
    AddCount(m_CntUnitStat, 1);
    m_SecUnitStat = m_CntUnitStat == 0 ? 0 : m_SecUnitStat + m_BattleMain->m_BattleSpeedSec;
}

void BtlCalcUnitMain::ContBeforeMain() {
    UpdateUnitStat();
    m_ParalysisFg = false;
    m_HpPerOld = m_HpPer;
    ContEffectAbilityActivateUpdate();
    if (m_TeamMain->m_AiLevel != eAiLevel::ENEMY)
        m_HeatActionChargeFg =
            m_TeamMain->m_SecHeatActionChargeNow > 0 && m_TeamMain->m_HeatActionUnitPosReq == m_SetPosNo;
    else
        m_HeatActionChargeFg = (m_SecHeatActionChargeNow > 0 && m_SecHeatActionChargeStart > 0.01f) ||
                               (m_HeatActionChargeFg &&
                                m_BattleMain->CheckActionListEntry(m_TeamNo, m_SetPosNo, eActionType::HEAT_ACTION));

    if (m_UnitStat != eUnitStat::NONE) {
        bool frozen = m_BattleMain->m_ActionFreezeRestSec > 0;
        bool runs = IsAliveStat() && !frozen;
        if (runs) UpdateParamAddBuff();
        ContAbilityActivateCheck();
        ContBuffEffectUpdate();
        if (runs) {
            ContAbnormalStateCheck();
            ContSpecialEffStateCheck();
        }
        ContHeatActionPosiCheck();
        if (runs) {
            SetActGaugeAddRealtime();
            ContBreakStatUpdate();
            ContSkillAttackCoolUpdate();
        }
        if (runs || IsDead()) ContSkillAttackPosiCheck();
    }
    m_UnitSkill.SetSkillEffDataClear();
}

void BtlCalcUnitMain::UpdateParamAddBuff() {
    auto raised = [&](int32_t item, float rate) {
        int32_t value = m_UnitData->GetParam(item, true);
        AddCount(value, ToInt(static_cast<float>(value) * rate));
        return value;
    };
    m_ParamAtkAddBuff = raised(BtlCalcUnitData::ATTACK, GetBuffEffectAttackPow());
    m_ParamDefAddBuff = raised(BtlCalcUnitData::DEFENSE, GetBuffEffectDefensePow());
    m_ParamSpAddBuff = raised(BtlCalcUnitData::ACT_GAUGE_SPEED, GetBuffEffectSpeedPow());
}

void BtlCalcUnitMain::ContAfterMain() { ContBuffEffectRealtimeDelete(); }

void BtlCalcUnitMain::ContMain() {
    if (m_UnitStat == eUnitStat::NONE) return;
    bool beforeActivation = m_BattleMain->m_ActionFreezeRestSec > 0 && m_BattleMain->m_ActionActivateRestSec > 0;
    ContAbilityUpdate();
    if (IsAliveStat()) {
        if (!beforeActivation) ContHpRecoverCheck();
        if (!beforeActivation || m_BattleMain->m_ActionQteType == BtlCalcBattleMain::eActionQteType::DIRECT)
            ContHpDamageCheck();
        m_AttackGaugeFullFg = m_AttackGaugeNow >= m_AttackGaugeMax;
        m_ActGaugeFullFg = m_ActGaugeNow >= m_ActGaugeMax && !m_UnitLastActionFg;
        return;
    }
    if (!beforeActivation) ContHpRecoverCheck();
    if (m_UnitStat == eUnitStat::APPARENT_DEATH) ContApparentDeathUpdate();
    if (m_HpNow > 0)
        SetRevivalDeadStart();
    else
        m_UnitAliveFg = false;
}

int32_t BtlCalcUnitMain::ExSkillState() const {
    return m_UnitData ? m_UnitData->m_ExSkillState : int32_t{eExSkillState::None};
}

void BtlCalcUnitMain::SetCharaAnimeReq(int32_t anime, int32_t useType) {
    m_CharaAnimeReq = anime;
    m_SecCharaAnimeReq = 0;
    m_DamageSkillUseType = useType;
}

bool BtlCalcUnitMain::IsHeli() const { return m_UnitData && m_UnitData->GetSpineNo() == HELI_SPINE_NO; }

void BtlCalcUnitMain::PlayHeliBodyLoopSe() {
    if (IsHeli() && m_BodyLoopSeBufNo < 0)
        m_BodyLoopSeBufNo = m_CalcMain->m_View.SetPlaySeLoop(BtlCalcCore::eSe::HELI_FLYING_LOOP, 0.7f);
}

void BtlCalcUnitMain::StopBodyLoopSe() {
    if (m_BodyLoopSeBufNo >= 0) m_CalcMain->m_View.SetStopSeLoop(m_BodyLoopSeBufNo);
    m_BodyLoopSeBufNo = -1;
}
