#pragma once
// Battles written down as text, for fights without a screen: master records, teams, waves, seeds and the player's
// inputs.
#include "battle/core/BtlRun.h"

class Json;

struct BtlRunInput {
    float m_Sec;
    std::string m_What;  // heat, power, skill, target, ally, item, stock
    int32_t m_UnitPos, m_TargetPos;
};

class BtlRunCase : public BtlDriver {
public:
    struct Unit {
        int32_t m_Id = -1, m_Level = 1, m_Hp = -1;
        bool m_Boss = false;
    };
    using Team = std::array<Unit, BtlCalcDefine::UNIT_NUM>;

    std::string m_Name;
    std::shared_ptr<const BtlRules> m_Rules;
    BtlLaunch m_Launch;
    BtlSeeds m_Seeds;
    float m_LimitSec = 270;
    Team m_Player;
    std::vector<Team> m_WaveList;
    std::vector<std::array<int32_t, 2>> m_WinCondList;
    std::vector<BtlRunInput> m_InputList;
    int32_t m_QtePer = 100, m_ContinueMax = 0;
    std::vector<int32_t> m_ItemGroupList;  // by wave
    // What must come out, as "result", "wave", or a count of BtlCalcCollectDataCont such as "0.1.HeatActionInvoke"
    // (side, position), with the least and the most.
    struct Expected {
        std::string m_What;
        int64_t m_Min, m_Max;
    };
    std::vector<Expected> m_ExpectedList;

    // Of the last run.
    std::string m_Statistics;
    std::vector<std::string> m_Unexpected;

    BtlRunResult Run(float frameSec = 1.0f / 30);
    void SetUp(BtlCalcCore& calc) override;
    void Frame(BtlCalcBattleMain& battle) override;
    bool Continue(BtlCalcBattleMain& battle) override { return battle.m_ContinueNum < m_ContinueMax; }
    void Finish(BtlCalcBattleMain& battle) override;

private:
    size_t m_InputNo = 0;
    int32_t m_QteActionNum = -1;
};

// Raises FormatError for what it does not know.
std::vector<BtlRunCase> LoadBattleFile(const std::string& path);
