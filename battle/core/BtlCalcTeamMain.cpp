#include "battle/core/BtlCalcTeamMain.h"

#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcTypeJudgeData.h"

BtlCalcTeamMain::BtlCalcTeamMain(BtlCalcBattleMain& battleMain, int32_t teamNo)
    : m_CalcMain(battleMain.m_CalcMain), m_BattleMain(&battleMain), m_TeamNo(teamNo), m_OpTeamNo(teamNo ^ 1) {
    m_OugiList.fill({-1, 0});
    m_BtlItemSkillList.fill({-1, 1, -1});
    m_GuildBuffList.fill(-1);
    m_CpuMain = std::make_unique<BtlCalcCpuMain>(*this);
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) m_UnitMain[pos] = std::make_unique<BtlCalcUnitMain>(*this, pos);
    bool player = teamNo == eTeamNo::PLAYER;
    m_UnitData.resize(player ? 1 : WAVE_NUM);
    for (int32_t row = 0; row < static_cast<int32_t>(m_UnitData.size()); row++)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++)
            m_UnitData[row][pos] = std::make_unique<BtlCalcUnitData>(*this, teamNo, player ? 0 : row + 1, pos);

    if (!player && m_CalcMain->m_GvGBossBattleFg)
        m_AiLevel = eAiLevel::NONE;
    else if (m_CalcMain->m_BattleSkipFg || m_CalcMain->ChkBtlReplay())
        m_AiLevel = !player && m_CalcMain->m_BattleKind == eBattleKind::RAID ? eAiLevel::ENEMY : eAiLevel::AUTO;
    else if (player)
        m_AiLevel =
            m_CalcMain->m_BtlAutoRepeatFg ? eAiLevel::SEMI : std::clamp<int32_t>(m_CalcMain->m_OptionBtlAuto, 0, 2);
    else
        m_AiLevel = m_CalcMain->IsBattleKind({eBattleKind::GVG, eBattleKind::PvP, eBattleKind::SCOUT_ARENA})
                        ? eAiLevel::AUTO
                        : eAiLevel::ENEMY;
}

BtlCalcTeamMain::~BtlCalcTeamMain() = default;

BtlCalcTeamMain& BtlCalcTeamMain::OpTeam() const { return *m_BattleMain->m_TeamMain[m_OpTeamNo]; }

void BtlCalcTeamMain::InitAll() {
    bool pvp = m_CalcMain->IsBattleKind({eBattleKind::PvP});
    auto constant = [&](int32_t item, int32_t pvpItem) {
        return m_CalcMain->GetBtlOtherDataList(pvp ? pvpItem : item);
    };
    m_HeatGaugeMax = static_cast<float>(constant(BtlOtherData::HEAT_GAUGE_MAX, BtlOtherData::PVP_HEAT_GAUGE_MAX));
    m_AtkDamageWeakPer = constant(BtlOtherData::ATK_WEAK_HP_DAMAGE_PER, BtlOtherData::PVP_ATK_WEAK_HP_DAMAGE_PER);
    m_AtkDamageResistPer = constant(BtlOtherData::ATK_RESIST_HP_DAMAGE_PER, BtlOtherData::PVP_ATK_RESIST_HP_DAMAGE_PER);
    SetHeatActionGaugeNow(0);
    m_HeatGaugeUseReq = 0;
    m_HeatGaugeUsePosNo = -1;
    m_DeadUnitNum = m_AliveUnitNum = m_DeadOrNonParticipationUnitNum = m_ForceInvokeHeatActionPriority = 0;
    m_MaxReDamage = m_NormalAttackNum = m_SkillAttackNum = m_HeatActionNum = 0;
    m_UnitReDamage.fill(0);
    m_HeatActionFg = m_BtlItemSkillFg = m_TutoChargeFg = false;
    m_BtlItemSkillList.fill({-1, 1, -1});
    m_CpuMain->InitAll();
}

void BtlCalcTeamMain::ContInitStart() { m_CpuMain->ContInitStart(); }

void BtlCalcTeamMain::ContRelease() { m_CpuMain->ContRelease(); }

void BtlCalcTeamMain::ContInitWaveStart() {
    int32_t waveNo = m_BattleMain->m_Setting->m_WaveNo;
    bool pvp = m_CalcMain->IsBattleKind({eBattleKind::PvP});
    m_GvGDamagePer = 1;
    for (auto& unit : m_UnitMain) unit->ContInitWaveStart(m_BattleMain->m_ContinueNum, false);
    if (m_TeamNo == eTeamNo::ENEMY || waveNo <= 1) SetKnownDead();
    m_CpuMain->ContInitWaveStart();
    m_HeatGaugeAuto = static_cast<float>(m_CalcMain->GetBtlOtherDataList(pvp ? BtlOtherData::PVP_HEAT_GAUGE_AUTO_DEC
                                                                             : BtlOtherData::HEAT_GAUGE_AUTO_DEC)) /
                      60;
    if (m_TeamNo == eTeamNo::ENEMY && m_AiLevel == eAiLevel::ENEMY) {
        SetHeatActionGaugeNow(0);
        if (!m_CalcMain->IsBattleKind({eBattleKind::ARENA})) {
            m_HeatGaugeAuto = 10;
            SetHeatActionGaugeNow(m_HeatGaugeMax);
        }
    }
    auto& field = m_BtlItemSkillList[eBtlItemType::FIELD];
    field[eBtlItemItem::SKILL_ID] = -1;
    field[eBtlItemItem::SKILL_LEVEL] = 1;
    if (m_CalcMain->IsBattleKind({eBattleKind::GVG})) InitGvGWave();
    if (m_TeamNo == eTeamNo::PLAYER && waveNo == 1 && m_CalcMain->m_DungeonHeatGauge >= 0)
        SetHeatActionGaugeNow(static_cast<float>(m_CalcMain->m_DungeonHeatGauge));

    m_HeatGaugeUseReq = m_SecHeatActionChargeNow = 0;
    m_HeatActionUnitPosReq = m_HeatActionTargetPosReq = m_LastActionUnitPos = m_HeatGaugeUsePosNo = m_LastActionType =
        -1;
    m_HeatActionFg = m_BtlItemSkillFg = m_TeamExtinctionPreFg = false;
    // The opening abilities ask for these before the first frame counts them.
    CountUnits();
    m_BattlePower = 0;
    for (auto& unit : m_UnitMain) {
        if (!unit->m_UnitData) continue;
        unit->UpdateParamAddBuff();
        m_BattlePower += unit->m_UnitData->m_BattlePower;
    }
}

void BtlCalcTeamMain::CountUnits() {
    m_AliveUnitNum = m_DeadUnitNum = 0;
    for (auto& unit : m_UnitMain)
        if (unit->m_UnitData) (unit->m_UnitAliveFg ? m_AliveUnitNum : m_DeadUnitNum)++;
}

void BtlCalcTeamMain::InitGvGWave() {
    if (m_TeamNo == eTeamNo::ENEMY) {
        int32_t gauge = m_BattleMain->GetRandRange(
            m_CalcMain->GetBtlOtherDataList(BtlOtherData::GVG_BTL_ENEMY_HEAT_GAUGE_RANGE_LOW),
            m_CalcMain->GetBtlOtherDataList(BtlOtherData::GVG_BTL_ENEMY_HEAT_GAUGE_RANGE_HIGH));
        SetHeatActionGaugeNow(static_cast<float>(gauge));
        return m_CalcMain->SetResultStartHeatGauge(m_TeamNo, gauge);
    }
    SetHeatActionGaugeNow(static_cast<float>(m_CalcMain->m_GvGHeatGauge));
    m_CalcMain->SetResultStartHeatGauge(m_TeamNo, m_CalcMain->m_GvGHeatGauge);

    using Kachikomi = BtlCalcCore::eGvGKachikomiType;
    int32_t type = m_CalcMain->m_GvGKachikomiType;
    if (m_CalcMain->m_GvGBossBattleFg && (type == Kachikomi::CHANCE_OUGI || type == Kachikomi::CHANCE))
        m_GvGDamagePer +=
            static_cast<float>(m_CalcMain->GetBtlOtherDataList(BtlOtherData::GVG_BTL_KACHIKOMI_DAMAGE_PER) - 100) *
            0.01f;
    auto addOugi = [&](int32_t id, int32_t level) {
        const auto* ougi = id >= 0 && level >= 1 ? m_CalcMain->m_Rules.m_Ougi.GetOrNull(id) : nullptr;
        if (!ougi || (type != Kachikomi::CHANCE_OUGI && type != Kachikomi::OUGI)) return;
        if (ougi->GetParam(BtlOugiRecord::EFFECT_TYPE) == eOugiEffType::GVG_SCORE)
            m_GvGDamagePer += static_cast<float>(ougi->GetParamAddLevel(level)) * 0.01f;
        if (ougi->GetParam(BtlOugiRecord::EFFECT2_TYPE) == eOugiEffType::GVG_SCORE)
            m_GvGDamagePer += static_cast<float>(ougi->GetParam2AddLevel(level)) * 0.01f;
    };
    addOugi(m_CalcMain->m_GvGKachikomiOugiId, m_CalcMain->m_GvGKachikomiOugiLevel);
    for (const auto& [id, level] : m_OugiList) {
        if (id == -1) break;
        addOugi(id, level);
    }
}

void BtlCalcTeamMain::ContInitContinue() {
    for (auto& unit : m_UnitMain) {
        unit->ContInitWaveStart(m_BattleMain->m_ContinueNum + 1, true);
        unit->ContInitContinue();
    }
    SetKnownDead();
    for (auto* team : {this, &OpTeam()})
        for (auto& unit : team->m_UnitMain)
            for (auto& ability : unit->m_Ability) ability.SetNoneFallen(team == this);
    SetHeatActionGaugeUseReqClear();
}

// Only now does every slot hold its new unit.
void BtlCalcTeamMain::SetKnownDead() {
    int32_t num = GetFallenNum();
    for (auto& unit : m_UnitMain)
        for (auto& ability : unit->m_Ability) ability.SetKnownDead(num);
}

void BtlCalcTeamMain::ContBuffEffectClear() {
    for (auto& unit : m_UnitMain)
        if (!unit->IsDead()) unit->SetBuffEffectClearByPlayer();
}

void BtlCalcTeamMain::ContWaveStartMain() {
    for (auto& unit : m_UnitMain) unit->ContWaveStartMain();
}

void BtlCalcTeamMain::ContWaveIntervalMain() {
    for (auto& unit : m_UnitMain) unit->ContWaveIntervalMain();
}

void BtlCalcTeamMain::ContOpeningMainStart(int32_t priority) {
    for (auto& unit : m_UnitMain) unit->ContOpeningAbilityActivateCheckAndUpdate(priority);
}

void BtlCalcTeamMain::ContOpeningMainEnd() {
    for (auto& unit : m_UnitMain) unit->ContOpeningAbilityEnd();
}

void BtlCalcTeamMain::InitResultStart() {
    for (auto& unit : m_UnitMain) unit->InitResultStart();
}

void BtlCalcTeamMain::ContBeforeMain() {
    for (auto& unit : m_UnitMain) unit->ContBeforeMain();
    CountUnits();
    if (m_BattleMain->m_WinTermsType == eBattleWaveWinTerms::GUARD_BOSS)
        for (auto& unit : m_UnitMain)
            if (unit->m_GuardBossFg) unit->m_GuardBossHideFg = m_AliveUnitNum != 1;

    bool four =
        m_CalcMain->IsBattleKind({eBattleKind::PvP}) ||
        (m_TeamNo == eTeamNo::PLAYER && m_CalcMain->IsBattleKind({eBattleKind::QUEST}) && m_FriendUnitPosNo < 0);
    m_DeadOrNonParticipationUnitNum = 0;
    for (int32_t pos = 0; pos < (four ? UNIT_NUM - 1 : UNIT_NUM); pos++)
        m_DeadOrNonParticipationUnitNum += m_UnitMain[pos]->IsDeadOrNonParticipation();
    for (auto& unit : m_UnitMain) unit->ContAfterMain();
}

void BtlCalcTeamMain::ResetFlags() {
    for (auto& unit : m_UnitMain) {
        unit->CounterFlag = unit->AvoidFlag = unit->ReflectionFlag = unit->ClearAbnormalStateFlag =
            unit->m_ClearSpecialEffectFlag = false;
        unit->MoveTakenDamageSelf();
    }
}

void BtlCalcTeamMain::ContMain() {
    if (m_HeatGaugeAuto != 0) SetHeatActionGaugeNow(m_HeatGaugeNow + m_HeatGaugeAuto * m_BattleMain->m_BattleSpeedSec);
    if (m_HeatGaugeUseReq != 0 && (m_HeatGaugeUsePosNo < 0 || !m_UnitMain[m_HeatGaugeUsePosNo]->m_UnitAliveFg))
        SetHeatActionGaugeUseReqClear();
    ContHeatActionCharge();
    m_CpuMain->ContMain();
    for (auto& unit : m_UnitMain) unit->ContMain();

    // No side lives on last actions alone.
    auto lasts = [](auto& unit) { return unit->m_UnitAliveFg && unit->m_UnitLastActionFg; };
    int32_t lastNum = static_cast<int32_t>(std::count_if(m_UnitMain.begin(), m_UnitMain.end(), lasts));
    if (lastNum > 0 && lastNum >= m_AliveUnitNum)
        for (auto& unit : m_UnitMain)
            if (lasts(unit)) unit->SetHpNow(0);
    ChkTeamExtinctionPre();
}

void BtlCalcTeamMain::SetOugiData(int32_t row, int32_t ougiId, int32_t level) {
    if (row >= 0 && row < OUGI_ACTIVATE_MAX) m_OugiList[row] = {ougiId, level};
}

void BtlCalcTeamMain::SetGuildBuffData(int32_t type, int32_t value) {
    if (type >= 0 && type < eGuildBuffListType::NUM) m_GuildBuffList[type] = value;
}

void BtlCalcTeamMain::SetHeatActionGaugeNow(float value) {
    float one = static_cast<float>(m_CalcMain->GetBtlOtherDataList(BtlOtherData::HEAT_GAUGE_ONE));
    m_HeatGaugeNow = std::clamp(value, 0.0f, std::max(m_HeatGaugeMax, 0.0f));
    m_HeatGaugeNumber = one == 0 ? 0 : m_HeatGaugeNow / one;
    m_HeatGaugeFraction = m_HeatGaugeNow - static_cast<float>(ToInt(m_HeatGaugeNumber)) * one;
    m_HeatGaugePer = one == 0 ? 0 : m_HeatGaugeFraction / one;
}

void BtlCalcTeamMain::SetHeatActionGaugeAdd(float amount) {
    float rate = m_CalcMain->IsBattleKind({eBattleKind::PvP})
                     ? static_cast<float>(m_CalcMain->GetBtlOtherDataList(BtlOtherData::PVP_HEAT_GAUGE_PER)) / 100
                     : 1;
    SetHeatActionGaugeAddCom(amount, rate);
}

void BtlCalcTeamMain::SetHeatActionGaugeAdd_NoCorrect(float amount) { SetHeatActionGaugeAddCom(amount, 1); }

void BtlCalcTeamMain::SetHeatActionGaugeAddCom(float amount, float rate) {
    if (m_CalcMain->m_View.ChkPlayId(BtlCalcCore::eTutoId::STEP_TUTO_FLAG001)) amount *= 1.5f;
    SetHeatActionGaugeNow(m_HeatGaugeNow + (amount > 0 ? amount * rate : amount));
}

void BtlCalcTeamMain::SetHeatActionGaugeUseReqAdd(float amount, int32_t unitPos) {
    // Never above 0: a heat action that is given up was cancelled before it is paid for.
    m_HeatGaugeUseReq = std::min(m_HeatGaugeUseReq + amount, 0.0f);
    m_HeatGaugeUsePosNo = unitPos;
}

void BtlCalcTeamMain::SetHeatActionGaugeUseReqClear() {
    m_HeatGaugeUseReq = 0;
    m_HeatGaugeUsePosNo = -1;
    m_HeatActionFg = false;
}

void BtlCalcTeamMain::SetHeatActionReq(int32_t unitPos, int32_t targetPos, bool powerUp) {
    auto& unit = *m_UnitMain[unitPos];
    int32_t skillId = unit.m_UnitData->GetHeatActionSkillId(powerUp);
    const auto* skill = skillId >= 1 ? m_CalcMain->m_Rules.m_Skill.GetOrNull(skillId) : nullptr;
    if (!skill) return;
    m_HeatActionUnitPosReq = unitPos;
    m_HeatActionTargetPosReq = targetPos;
    m_SecHeatActionChargeMax = static_cast<float>(skill->GetParam(BtlSkillRecord::CHARGE_TIME)) / 1000;
    if (m_CalcMain->m_View.ChkPlayId(BtlCalcCore::eTutoId::STEP_TUTO_FLAG002)) {
        if (!m_TutoChargeFg) m_SecHeatActionChargeMax /= 2;
        m_TutoChargeFg = true;
    } else if (m_AiLevel != eAiLevel::ENEMY) {
        m_SecHeatActionChargeMax = 0;
    }
    m_SecHeatActionChargeNow = m_SecHeatActionChargeMax > 0 ? m_SecHeatActionChargeMax : 0.01f;

    int32_t cost = skill->GetParam(BtlSkillRecord::HEAT_GAUGE);
    int32_t level, fix;
    if (unit.GetBuffEffectValue(eSkillEffItem::USE_HEAT_GAUGE_BUFF, level, fix))
        cost = std::clamp(cost + level, -1000, 0);
    SetHeatActionGaugeUseReqAdd(static_cast<float>(cost), unitPos);
    unit.SetHeatActionChargeStart();
    m_HeatActionFg = true;
}

void BtlCalcTeamMain::SetHeatActionCancel(int32_t unitPos) {
    m_HeatActionUnitPosReq = m_HeatActionTargetPosReq = -1;
    m_SecHeatActionChargeNow = 0;
    SetHeatActionGaugeUseReqClear();
    m_UnitMain[unitPos]->SetHeatActionCancel();
}

void BtlCalcTeamMain::ContHeatActionCharge() {
    if (m_AiLevel == eAiLevel::NONE) return;
    if (m_AiLevel == eAiLevel::ENEMY) {
        for (auto& unit : m_UnitMain)
            if (unit->ContHeatActionChargeUpdate()) return;
        return;
    }
    if (m_SecHeatActionChargeNow <= 0 || m_HeatActionUnitPosReq < 0) return;
    auto& unit = *m_UnitMain[m_HeatActionUnitPosReq];
    if (unit.ChkBuffEffectAny(
            {eSkillEffItem::PARALYSIS, eSkillEffItem::BUFF_PARALYSIS, eSkillEffItem::FAINT, eSkillEffItem::BUFF_SLEEP}))
        return;
    m_SecHeatActionChargeNow -= m_BattleMain->m_BattleSpeedSec;
    if (m_SecHeatActionChargeNow > 0) {
        m_HeatActionChargePer =
            m_SecHeatActionChargeMax > 0 ? 1 - m_SecHeatActionChargeNow / m_SecHeatActionChargeMax : 0;
        return;
    }
    m_HeatActionChargePer = 0;
    m_BattleMain->SetActionListReq(m_TeamNo, m_HeatActionUnitPosReq, eActionType::HEAT_ACTION,
                                   m_HeatActionTargetPosReq);
    unit.SetBreakStatClear(false);
    m_HeatActionUnitPosReq = m_HeatActionTargetPosReq = -1;
}

bool BtlCalcTeamMain::ChkHeatActionChargeNow(int32_t unitPos) const {
    return m_AiLevel == eAiLevel::ENEMY ? m_UnitMain[unitPos]->m_HeatActionFg : m_HeatActionUnitPosReq == unitPos;
}

float BtlCalcTeamMain::GetHeatActionChargeNow(int32_t unitPos) const {
    return m_AiLevel == eAiLevel::ENEMY ? m_UnitMain[unitPos]->m_HeatActionChargePer : m_HeatActionChargePer;
}

void BtlCalcTeamMain::SetForceInvokeHeatAction(int32_t unitPos, bool powerUp) {
    if (m_TeamNo != eTeamNo::ENEMY) return;
    AddCount(m_ForceInvokeHeatActionPriority, 1);
    m_UnitMain[unitPos]->SetForceInvokeHeatActionPriority(m_ForceInvokeHeatActionPriority, powerUp);
}

int32_t BtlCalcTeamMain::SetActionActivateReq(int32_t unitPos, int32_t actionType, int32_t targetPos) {
    if (unitPos < 0) return targetPos;
    if (!IsCounter(actionType)) {
        if (m_AiLevel == eAiLevel::MANUAL || m_AiLevel == eAiLevel::SEMI)
            targetPos = m_BattleMain->m_TargetUnitPos[m_TeamNo];
        else if (m_AiLevel == eAiLevel::ENEMY && actionType == eActionType::HEAT_ACTION)
            targetPos = m_CpuMain->GetAiEnemyNormalAttackTarget(unitPos, true);
    }
    const auto& opponents = OpTeam().m_UnitMain;
    if (targetPos < 0 || !opponents[targetPos]->m_UnitAliveFg) {
        targetPos = -1;
        for (int32_t pos = 0; pos < UNIT_NUM && targetPos < 0; pos++)
            if (opponents[pos]->m_UnitAliveFg) targetPos = pos;
    }
    m_UnitMain[unitPos]->SetActionActivateReq(actionType, targetPos);
    return targetPos;
}

void BtlCalcTeamMain::SetActionActivate(int32_t unitPos, int32_t skillId, int32_t skillLevel, float per) {
    if (unitPos >= 0) m_UnitMain[unitPos]->SetActionActivate(skillId, skillLevel, per);
}

void BtlCalcTeamMain::SetTatalReDamageAdd(int32_t damage, int32_t unitPos) {
    AddCount(m_UnitReDamage[unitPos], damage);
    m_MaxReDamage = std::max(m_MaxReDamage, damage);
}

void BtlCalcTeamMain::SetPlayerAiLevelChange() {
    m_AiLevel = m_AiLevel == eAiLevel::SEMI ? eAiLevel::MANUAL : eAiLevel::SEMI;
    m_CalcMain->m_View.SetOptionBtlAuto(m_AiLevel);
}

bool BtlCalcTeamMain::ChkTeamExtinctionPre() {
    m_TeamExtinctionPreFg =
        std::none_of(m_UnitMain.begin(), m_UnitMain.end(), [](auto& unit) { return unit->ChkAliveAddDamage(); });
    return m_TeamExtinctionPreFg;
}

namespace {
template <class Test>
int32_t CountAlive(const BtlCalcTeamMain& team, Test&& test) {
    return static_cast<int32_t>(std::count_if(team.m_UnitMain.begin(), team.m_UnitMain.end(), [&](auto& unit) {
        return unit->m_UnitData && !unit->IsDeadOrNonParticipation() && test(*unit->m_UnitData);
    }));
}
}  // namespace

int32_t BtlCalcTeamMain::GetAliveTargetAttributeNum(int32_t value) const {
    return CountAlive(*this, [=](auto& data) { return BtlCalcTypeJudgeData::IsMatchAttributeCondition(value, data); });
}

int32_t BtlCalcTeamMain::GetAliveTargetAtkTypeNum(int32_t value) const {
    return CountAlive(*this, [=](auto& data) { return BtlCalcTypeJudgeData::IsMatchAttackTypeCondition(value, data); });
}

int32_t BtlCalcTeamMain::GetAliveTargetGenderNum(int32_t value) const {
    return CountAlive(*this, [=](auto& data) { return BtlCalcTypeJudgeData::IsMatchGenderCondition(value, data); });
}

int32_t BtlCalcTeamMain::GetFallenNum() const {
    return static_cast<int32_t>(std::count_if(m_UnitMain.begin(), m_UnitMain.end(), [](const auto& unit) {
        return unit->m_UnitData && !unit->m_UnitAliveFg;
    }));
}
