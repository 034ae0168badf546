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

auto BtlCalcUnitMain::SetClear() -> void { NotBuilt("BtlCalcUnitMain::SetClear"); }
auto BtlCalcUnitMain::InitParamData(BtlCalcUnitData* /*unitData*/, int32_t /*continueNum*/, bool /*continueFg*/)
    -> bool {
    NotBuilt("BtlCalcUnitMain::InitParamData");
    return {};
}
auto BtlCalcUnitMain::ContInitWaveStart(int32_t /*continueNum*/, bool /*continueFg*/) -> void {
    NotBuilt("BtlCalcUnitMain::ContInitWaveStart");
}
auto BtlCalcUnitMain::ContInitContinue() -> void { NotBuilt("BtlCalcUnitMain::ContInitContinue"); }
auto BtlCalcUnitMain::ContWaveStartMain() -> void { NotBuilt("BtlCalcUnitMain::ContWaveStartMain"); }
auto BtlCalcUnitMain::ContWaveIntervalMain() -> void { NotBuilt("BtlCalcUnitMain::ContWaveIntervalMain"); }
auto BtlCalcUnitMain::ContBeforeMain() -> void { NotBuilt("BtlCalcUnitMain::ContBeforeMain"); }
auto BtlCalcUnitMain::ContAfterMain() -> void { NotBuilt("BtlCalcUnitMain::ContAfterMain"); }
auto BtlCalcUnitMain::ContMain() -> void { NotBuilt("BtlCalcUnitMain::ContMain"); }
auto BtlCalcUnitMain::ExSkillState() const -> int32_t {
    NotBuilt("BtlCalcUnitMain::ExSkillState");
    return {};
}
auto BtlCalcUnitMain::SetCharaAnimeReq(int32_t /*anime*/, int32_t /*useType*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetCharaAnimeReq");
}
auto BtlCalcUnitMain::IsHeli() const -> bool {
    NotBuilt("BtlCalcUnitMain::IsHeli");
    return {};
}
auto BtlCalcUnitMain::PlayHeliBodyLoopSe() -> void { NotBuilt("BtlCalcUnitMain::PlayHeliBodyLoopSe"); }
auto BtlCalcUnitMain::StopBodyLoopSe() -> void { NotBuilt("BtlCalcUnitMain::StopBodyLoopSe"); }
auto BtlCalcUnitMain::InitAbility(bool /*load*/) -> void { NotBuilt("BtlCalcUnitMain::InitAbility"); }
auto BtlCalcUnitMain::UpdateUnitStat() -> void { NotBuilt("BtlCalcUnitMain::UpdateUnitStat"); }
auto BtlCalcUnitMain::UpdateParamAddBuff() -> void { NotBuilt("BtlCalcUnitMain::UpdateParamAddBuff"); }
