#include "battle/core/BtlCalcCore.h"

#include "battle/core/BtlCalcBattleMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;

BtlCalcCore::BtlCalcCore(const BtlRules& rules, BtlView& view, const BtlLaunch& launch, int32_t seed)
    : BtlLaunch(launch), m_Rules(rules), m_View(view) {
    m_BattleMain = std::make_unique<BtlCalcBattleMain>(*this, m_BattleKind, seed);
}

BtlCalcCore::~BtlCalcCore() = default;

BtlCalcUnitData* BtlCalcCore::GetUnitData(int32_t teamNo, int32_t unitPos) const {
    int32_t row = teamNo == eTeamNo::ENEMY && !IsBattleKind({eBattleKind::ARENA, eBattleKind::GVG})
                      ? m_BattleMain->m_Setting->m_WaveNo - 1
                      : 0;
    auto& rows = m_BattleMain->m_TeamMain[teamNo]->m_UnitData;
    return rows[std::clamp<int32_t>(row, 0, static_cast<int32_t>(rows.size()) - 1)][unitPos].get();
}

bool BtlCalcCore::ChkTheaterWaveNo(int32_t waveNo) const {
    return waveNo >= 0 && waveNo < BtlCalcDefine::WAVE_NUM && m_EventScriptName[waveNo].size() > 1;
}

void BtlCalcCore::SetMvpUnitPos(int32_t unitPos) {
    m_MvpUnitPos = unitPos;
    m_View.SetMvpUnitPos(unitPos);
}

void BtlCalcCore::SetResultData(int32_t result) {
    m_BattleMain->m_Setting->m_Result = result;
    if (IsBattleKind({eBattleKind::GVG, eBattleKind::PvP, eBattleKind::SCOUT_ARENA})) {
        auto& teams = m_ResultData.m_TeamData;
        for (int32_t i = 0; i < BtlCalcDefine::TEAM_NUM; i++) {
            auto &own = teams[i], &other = teams[i ^ 1];
            const auto &ownTeam = *m_BattleMain->m_TeamMain[i], &otherTeam = *m_BattleMain->m_TeamMain[i ^ 1];
            other.m_KillNum = 0;
            own.m_TotalDamage = 0;
            for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
                auto& unit = own.m_UnitData[pos];
                unit.m_HpEnd = ownTeam.m_UnitMain[pos]->m_HpNow;
                if (unit.m_Id > 0 && unit.m_HpStart > 0 && unit.m_HpEnd < 1) other.m_KillNum++;
            }
            for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
                const auto& victim = other.m_UnitData[pos];
                int32_t damage = otherTeam.m_UnitReDamage[pos];
                if (victim.m_Id > 0) damage = std::min(damage, victim.m_HpStart);
                BtlCalcDefine::AddCount(own.m_TotalDamage, damage);
            }
            own.m_MaxDamage = otherTeam.m_MaxReDamage;
            own.m_HeatGauge = ToInt(ownTeam.m_HeatGaugeNow);
            own.m_AttackNum = ownTeam.m_NormalAttackNum;
            own.m_SkillAttackNum = ownTeam.m_SkillAttackNum;
            own.m_HeatActionNum = ownTeam.m_HeatActionNum;
        }
    }
    m_View.SetResultData(result);
}

void BtlCalcCore::SetResultUnitStartData(int32_t teamNo, int32_t unitPos, int64_t dbId, int32_t hpStart) {
    auto& unit = m_ResultData.m_TeamData[teamNo].m_UnitData[unitPos];
    unit.m_Id = dbId;
    unit.m_HpStart = hpStart;
}

void BtlCalcCore::SetResultStartHeatGauge(int32_t teamNo, int32_t gauge) {
    m_ResultData.m_TeamData[teamNo].m_StartHeatGauge = gauge;
}

// The opening abilities of a wave's first frame show nothing.
void BtlCalcCore::SetEffectBuffStartReq(int32_t teamNo, int32_t unitPos, int32_t effect, int32_t valueFix,
                                        int32_t valueLevel) {
    if (m_BattleMain->m_CntWaveStart != 0)
        m_View.SetEffectBuffStartReq(teamNo, unitPos, effect, valueFix, valueLevel, false);
}

void BtlCalcCore::SetEffectBuffStartFailedReq(int32_t teamNo, int32_t unitPos, int32_t effect) {
    static constexpr int32_t shown[] = {BUFF_PARALYSIS, BUFF_BLEEDING,      BUFF_BRUISE,     BUFF_CONFUSION,
                                        BUFF_SEALED,    BUFF_NONE_RECOVERY, BUFF_RESTRANINT, BUFF_FASCINATION,
                                        BUFF_SLEEP,     BUFF_DARKNESS,      BUFF_DISEASE,    BUFF_FEAR,
                                        BUFF_DRUNK};
    if (m_BattleMain->m_CntWaveStart != 0 && std::find(std::begin(shown), std::end(shown), effect) != std::end(shown))
        m_View.SetEffectBuffStartReq(teamNo, unitPos, effect, -1, -1, true);
}

void BtlCalcCore::SetEffectRecoverStartReq(int32_t teamNo, int32_t unitPos, int32_t size, int32_t hp) {
    const auto& unit = m_BattleMain->Unit(teamNo, unitPos);
    bool none = hp < 0 || unit.ChkBuffEffect(BUFF_NO_RECOVERY) || unit.ChkBuffEffect(BUFF_NONE_RECOVERY);
    m_View.SetEffectRecoverStartReq(teamNo, unitPos, size, none ? 0 : hp);
}

void BtlCalcCore::SetUnitPanelEffectReq2(int32_t teamNo, int32_t unitPos, int32_t effectType) {
    m_View.SetUnitPanelEffectReq(teamNo, unitPos, m_ConvEffectType[effectType]);
}

void BtlCalcCore::SetEffectHeatGaugeDownReq(int32_t teamNo, int32_t add) {
    if (teamNo == eTeamNo::ENEMY || add >= 0) return;
    const auto& team = *m_BattleMain->m_TeamMain[teamNo];
    float gauge = team.m_HeatGaugeNow;
    if (gauge < 100 || (gauge + add) * 0.01f == team.m_HeatGaugeNumber) return;
    m_HeatGaugeDownEffReq = true;
    float rest = gauge + team.m_HeatGaugeUseReq + add;
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
        const auto& unit = *team.m_UnitMain[pos];
        if (!unit.m_UnitAliveFg) continue;
        float use = static_cast<float>(unit.GetHeatActionGaugeUse(unit.m_PowerUpHeatFg));
        if (unit.m_HeatActionPosiFg ? rest < -use : team.m_HeatGaugeUsePosNo == pos && rest < 0)
            m_HeatActionKillEffReq[pos] = true;
    }
    m_View.SetPlaySe(eSe::HACT_GAUGE_DOWN, 0);
}

void BtlCalcCore::SetAbilityPanelReq(int32_t teamNo, int32_t unitPos, int32_t abilityNo, int32_t equipNo, int32_t level,
                                     bool equipFg) {
    if (equipNo > 0 || teamNo != eTeamNo::PLAYER) return;
    const auto* data = m_BattleMain->Unit(teamNo, unitPos).m_UnitData;
    if (!data) return;
    for (int32_t i = 0; i < 3; i++)
        if (data->GetAbilityParam(BtlCalcUnitData::LEADER_SKILL_A_ID + i) == abilityNo) return;
    m_View.SetPlayerPanelAbilityReq(unitPos, abilityNo, -1, level, equipFg);
}

void BtlCalcCore::SetAbilityPanelBuffImmortalityReq(int32_t teamNo, int32_t unitPos) {
    if (teamNo == eTeamNo::PLAYER) m_View.SetAbilityPanelBuffImmortalityReq(unitPos);
}

void BtlCalcCore::SetPlaySkillVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType, int32_t skillId) {
    if (voiceType != eVoiceType::BTL_SKILL_ATK && voiceType != eVoiceType::BTL_HACT_ATK) return;
    switch (m_Rules.m_Skill.Get(skillId)->GetParam(BtlSkillRecord::ROUGHLY)) {
        case eSkillRoughly::ATK_DAMAGE_SOLO:
        case eSkillRoughly::ATK_DAMAGE_RANGE:
        case eSkillRoughly::ATK_OTHER:
        case eSkillRoughly::PARAM_ENEMY_DEBUFF:
        case eSkillRoughly::PROVOCATION:
            break;
        default:
            voiceType++;
            break;  // the support voice of the same family
    }
    m_View.SetPlayVoice(teamNo, unitPos, voiceType);
}

void BtlCalcCore::InitBattleSkipCorpsData() {
    int32_t low = GetBtlOtherDataList(BtlOtherData::GVG_DUMMY_CHARA_ID_LOW),
            high = GetBtlOtherDataList(BtlOtherData::GVG_DUMMY_CHARA_ID_HIGH);
    for (const auto& unit : m_UnitSet) {
        const auto& set = unit.m_Param;
        int32_t id = set[BtlCalcUnitSet::DATA_ID];
        if (id <= 0) continue;
        if (unit.m_TeamNo == eTeamNo::ENEMY && id >= low && id <= high) m_BattleMain->m_GvGKachikomiFg = true;
        m_BattleMain->m_TeamMain[unit.m_TeamNo]->m_UnitData[0][unit.m_SetPosNo]->SetUnitData(
            set[BtlCalcUnitSet::MASTER_TYPE], -1, id, set[BtlCalcUnitSet::LEVEL], set[BtlCalcUnitSet::AWAKE_NUM],
            set[BtlCalcUnitSet::LIMIT_BREAK_NUM], 0, set[BtlCalcUnitSet::HP_OVER], "", 0);
    }
}

void BtlCalcCore::InitBattleReplayCorpsData(const BtlCalcReplayData& log) {
    m_UnitSet.clear();
    for (int32_t team = 0; team < BtlCalcDefine::TEAM_NUM; team++)
        for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++)
            m_UnitSet.emplace_back(static_cast<eTeamNo>(team), pos).m_Param = log.m_UnitData[team][pos];
    InitBattleSkipCorpsData();
}
