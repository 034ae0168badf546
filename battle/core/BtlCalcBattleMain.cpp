#include "battle/core/BtlCalcBattleMain.h"

BtlCalcBattleMain::BtlCalcBattleMain(BtlCalcCore& calcMain, int32_t kind, int32_t seed)
    : m_CalcMain(&calcMain),
      m_BattleKind(kind),
      m_Rand1(seed),
      m_Rand2(static_cast<int32_t>(static_cast<uint32_t>(seed) + 1)),
      m_Setting(std::make_unique<BtlCalcSetting>(*this)),
      m_MissionMain(*this) {
    for (auto& row : m_ActionList) row.fill(-1);
    m_QteChargeList.fill(-1);
    for (int32_t team = 0; team < TEAM_NUM; team++) m_TeamMain[team] = std::make_unique<BtlCalcTeamMain>(*this, team);
}

BtlCalcBattleMain::~BtlCalcBattleMain() = default;
auto BtlCalcBattleMain::InitAll() -> void { NotBuilt("BtlCalcBattleMain::InitAll"); }
auto BtlCalcBattleMain::ContInitStart(int32_t /*seed*/) -> void { NotBuilt("BtlCalcBattleMain::ContInitStart"); }
auto BtlCalcBattleMain::ContInitWaveStart() -> void { NotBuilt("BtlCalcBattleMain::ContInitWaveStart"); }
auto BtlCalcBattleMain::SetWinConType() -> void { NotBuilt("BtlCalcBattleMain::SetWinConType"); }
auto BtlCalcBattleMain::ContGameSpeedUpdate(bool /*pause*/, bool /*tutoStop*/) -> void {
    NotBuilt("BtlCalcBattleMain::ContGameSpeedUpdate");
}
auto BtlCalcBattleMain::ContWaveStartMain() -> void { NotBuilt("BtlCalcBattleMain::ContWaveStartMain"); }
auto BtlCalcBattleMain::ContWaveIntervalMain() -> void { NotBuilt("BtlCalcBattleMain::ContWaveIntervalMain"); }
auto BtlCalcBattleMain::ContBattleMain() -> int32_t {
    NotBuilt("BtlCalcBattleMain::ContBattleMain");
    return {};
}
auto BtlCalcBattleMain::ContBattleWaveResultCheck() -> void {
    NotBuilt("BtlCalcBattleMain::ContBattleWaveResultCheck");
}
auto BtlCalcBattleMain::ContBattleWaveResultConfirm() -> int32_t {
    NotBuilt("BtlCalcBattleMain::ContBattleWaveResultConfirm");
    return {};
}
auto BtlCalcBattleMain::ContWaveFinish() -> void { NotBuilt("BtlCalcBattleMain::ContWaveFinish"); }
auto BtlCalcBattleMain::ContInitContinue() -> void { NotBuilt("BtlCalcBattleMain::ContInitContinue"); }
auto BtlCalcBattleMain::ChkMvpUnitSelect() -> void { NotBuilt("BtlCalcBattleMain::ChkMvpUnitSelect"); }
auto BtlCalcBattleMain::SetMvpPointActionAdd(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*actionType*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetMvpPointActionAdd");
}
auto BtlCalcBattleMain::InitResultStart() -> void { NotBuilt("BtlCalcBattleMain::InitResultStart"); }
auto BtlCalcBattleMain::ContRelease() -> void { NotBuilt("BtlCalcBattleMain::ContRelease"); }
auto BtlCalcBattleMain::GetRandListReplay(std::span<int32_t> /*list*/) -> void {
    NotBuilt("BtlCalcBattleMain::GetRandListReplay");
}
