#include "battle/core/BtlRun.h"

#include "battle/core/BtlCalcBattleMain.h"

auto RunBattle(const BtlRules& /*rules*/, BtlView& /*view*/, const BtlLaunch& /*launch*/, BtlSeeds /*seeds*/,
               BtlDriver& /*driver*/, float /*frameSec*/) -> BtlRunResult {
    NotBuilt("RunBattle");
    return {};
}
auto GetBattleHash(const BtlCalcBattleMain& /*battle*/) -> uint64_t {
    NotBuilt("GetBattleHash");
    return {};
}
