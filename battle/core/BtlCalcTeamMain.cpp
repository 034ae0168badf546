#include "battle/core/BtlCalcTeamMain.h"

#include "battle/core/BtlCalcBattleMain.h"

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

    if (player)
        m_AiLevel =
            m_CalcMain->m_BtlAutoRepeatFg ? eAiLevel::SEMI : std::clamp<int32_t>(m_CalcMain->m_OptionBtlAuto, 0, 2);
    else if (m_CalcMain->IsBattleKind({eBattleKind::GVG, eBattleKind::PvP, eBattleKind::SCOUT_ARENA}))
        m_AiLevel = m_CalcMain->m_GvGBossBattleFg ? eAiLevel::NONE : eAiLevel::AUTO;
    else
        m_AiLevel = eAiLevel::ENEMY;
}

BtlCalcTeamMain::~BtlCalcTeamMain() = default;

BtlCalcTeamMain& BtlCalcTeamMain::OpTeam() const { return *m_BattleMain->m_TeamMain[m_OpTeamNo]; }

auto BtlCalcTeamMain::InitAll() -> void { NotBuilt("BtlCalcTeamMain::InitAll"); }
auto BtlCalcTeamMain::ContInitStart() -> void { NotBuilt("BtlCalcTeamMain::ContInitStart"); }
auto BtlCalcTeamMain::ContRelease() -> void { NotBuilt("BtlCalcTeamMain::ContRelease"); }
auto BtlCalcTeamMain::ContInitWaveStart() -> void { NotBuilt("BtlCalcTeamMain::ContInitWaveStart"); }
auto BtlCalcTeamMain::ContInitContinue() -> void { NotBuilt("BtlCalcTeamMain::ContInitContinue"); }
auto BtlCalcTeamMain::ContBuffEffectClear() -> void { NotBuilt("BtlCalcTeamMain::ContBuffEffectClear"); }
auto BtlCalcTeamMain::ContWaveStartMain() -> void { NotBuilt("BtlCalcTeamMain::ContWaveStartMain"); }
auto BtlCalcTeamMain::ContWaveIntervalMain() -> void { NotBuilt("BtlCalcTeamMain::ContWaveIntervalMain"); }
auto BtlCalcTeamMain::ContOpeningMainStart(int32_t /*priority*/) -> void {
    NotBuilt("BtlCalcTeamMain::ContOpeningMainStart");
}
auto BtlCalcTeamMain::ContOpeningMainEnd() -> void { NotBuilt("BtlCalcTeamMain::ContOpeningMainEnd"); }
auto BtlCalcTeamMain::InitResultStart() -> void { NotBuilt("BtlCalcTeamMain::InitResultStart"); }
auto BtlCalcTeamMain::ContBeforeMain() -> void { NotBuilt("BtlCalcTeamMain::ContBeforeMain"); }
auto BtlCalcTeamMain::ResetFlags() -> void { NotBuilt("BtlCalcTeamMain::ResetFlags"); }
auto BtlCalcTeamMain::ContMain() -> void { NotBuilt("BtlCalcTeamMain::ContMain"); }
auto BtlCalcTeamMain::SetOugiData(int32_t /*row*/, int32_t /*ougiId*/, int32_t /*level*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetOugiData");
}
auto BtlCalcTeamMain::SetGuildBuffData(int32_t /*type*/, int32_t /*value*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetGuildBuffData");
}
auto BtlCalcTeamMain::SetHeatActionGaugeNow(float /*value*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionGaugeNow");
}
auto BtlCalcTeamMain::SetHeatActionGaugeAdd(float /*amount*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionGaugeAdd");
}
auto BtlCalcTeamMain::SetHeatActionGaugeAdd_NoCorrect(float /*amount*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionGaugeAdd_NoCorrect");
}
auto BtlCalcTeamMain::SetHeatActionGaugeAddCom(float /*amount*/, float /*rate*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionGaugeAddCom");
}
auto BtlCalcTeamMain::SetHeatActionGaugeUseReqAdd(float /*amount*/, int32_t /*unitPos*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionGaugeUseReqAdd");
}
auto BtlCalcTeamMain::SetHeatActionGaugeUseReqClear() -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionGaugeUseReqClear");
}
auto BtlCalcTeamMain::SetHeatActionReq(int32_t /*unitPos*/, int32_t /*targetPos*/, bool /*powerUp*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionReq");
}
auto BtlCalcTeamMain::SetHeatActionCancel(int32_t /*unitPos*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetHeatActionCancel");
}
auto BtlCalcTeamMain::ChkHeatActionChargeNow(int32_t /*unitPos*/) const -> bool {
    NotBuilt("BtlCalcTeamMain::ChkHeatActionChargeNow");
    return {};
}
auto BtlCalcTeamMain::GetHeatActionChargeNow(int32_t /*unitPos*/) const -> float {
    NotBuilt("BtlCalcTeamMain::GetHeatActionChargeNow");
    return {};
}
auto BtlCalcTeamMain::SetForceInvokeHeatAction(int32_t /*unitPos*/, bool /*powerUp*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetForceInvokeHeatAction");
}
auto BtlCalcTeamMain::SetActionActivateReq(int32_t /*unitPos*/, int32_t /*actionType*/, int32_t /*targetPos*/)
    -> int32_t {
    NotBuilt("BtlCalcTeamMain::SetActionActivateReq");
    return {};
}
auto BtlCalcTeamMain::SetActionActivate(int32_t /*unitPos*/, int32_t /*skillId*/, int32_t /*skillLevel*/, float /*per*/)
    -> void {
    NotBuilt("BtlCalcTeamMain::SetActionActivate");
}
auto BtlCalcTeamMain::SetTatalReDamageAdd(int32_t /*damage*/, int32_t /*unitPos*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetTatalReDamageAdd");
}
auto BtlCalcTeamMain::SetPlayerAiLevelChange() -> void { NotBuilt("BtlCalcTeamMain::SetPlayerAiLevelChange"); }
auto BtlCalcTeamMain::ChkTeamExtinctionPre() -> bool {
    NotBuilt("BtlCalcTeamMain::ChkTeamExtinctionPre");
    return {};
}
auto BtlCalcTeamMain::GetAliveTargetAttributeNum(int32_t /*value*/) const -> int32_t {
    NotBuilt("BtlCalcTeamMain::GetAliveTargetAttributeNum");
    return {};
}
auto BtlCalcTeamMain::GetAliveTargetAtkTypeNum(int32_t /*value*/) const -> int32_t {
    NotBuilt("BtlCalcTeamMain::GetAliveTargetAtkTypeNum");
    return {};
}
auto BtlCalcTeamMain::GetAliveTargetGenderNum(int32_t /*value*/) const -> int32_t {
    NotBuilt("BtlCalcTeamMain::GetAliveTargetGenderNum");
    return {};
}
auto BtlCalcTeamMain::InitGvGWave() -> void { NotBuilt("BtlCalcTeamMain::InitGvGWave"); }
auto BtlCalcTeamMain::ContHeatActionCharge() -> void { NotBuilt("BtlCalcTeamMain::ContHeatActionCharge"); }
