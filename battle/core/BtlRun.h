#pragma once
// Runs a whole battle without a screen, as fast as it goes.
#include "battle/core/BtlCalcBattleMain.h"

struct BtlSeeds {
    int32_t m_Construct = 0;  // of the last touch: x + y when the calculator was made,
    int32_t m_Start = 0;      // and x when the battle started
};

// Makes the calls that a player's screen would make.
struct BtlDriver {
    virtual ~BtlDriver() = default;
    // Fills the units of every wave and the settings, as a start request does.
    virtual void SetUp(BtlCalcCore& calc) = 0;
    // Before each frame of the fight.
    virtual void Frame(BtlCalcBattleMain& /*battle*/) {}
    // The player lost: true buys a continue.
    virtual bool Continue(BtlCalcBattleMain& /*battle*/) { return false; }
    virtual void Finish(BtlCalcBattleMain& /*battle*/) {}
};

struct BtlRunResult {
    int32_t m_Result = eBattleResult::NONE;
    int32_t m_WaveNo = 0;
    int32_t m_FrameNum = 0;
    float m_BattleSec = 0;
    uint64_t m_Hash = 0;               // of the whole state at the end
    std::vector<uint64_t> m_HashList;  // one for every second of battle time
    BtlCalcResultData m_ResultData;
};

BtlRunResult RunBattle(const BtlRules& rules, BtlView& view, const BtlLaunch& launch, BtlSeeds seeds, BtlDriver& driver,
                       float frameSec = 1.0f / 30);
// The same on a calculator that may have fought before, as a retry does.
BtlRunResult RunBattle(BtlCalcCore& calc, int32_t startSeed, BtlDriver& driver, float frameSec = 1.0f / 30);
// Of everything that decides how the fight goes on.
uint64_t GetBattleHash(const BtlCalcBattleMain& battle);
