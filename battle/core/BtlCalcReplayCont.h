#pragma once
// A fight in few numbers: who acted when on whom, and the HP left after it. A fight computed without a screen (skip)
// writes it, another one can be driven by it (replay). The game's own fights do neither.
#include <array>

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlCalcUnitSet.h"

class BtlCalcBattleMain;

class BtlCalcReplayData : public BtlCalcDefine {
public:
    static constexpr int32_t BATTLE_LOG_MAX = 80;  // rows
    static constexpr int32_t BATTLE_LOG_TURN_MAX =
        68;  // the fight ends; the rest is for what the last frame still adds
    ENUM(eReplayResultType, NONE, WIN_TEAM_A, WIN_TEAM_B, TURN_OVER);
    ENUM(eReplayActionType, NONE, START, FINISH, ATT_ATTACK, SKILL_ATTACK, HEAT_ACTION, BUFF);
    ENUM(eLogItem, ACTION_NUM, ACTION_TYPE, TEAM_NO, UNIT_POS, TARGET_POS, SKILL_ID, BATTLE_SEC, REST_HP_A1, REST_HP_A2,
         REST_HP_A3, REST_HP_A4, REST_HP_A5, REST_HP_B1, REST_HP_B2, REST_HP_B3, REST_HP_B4, REST_HP_B5, NUM);
    template <class T>
    using PerUnit = std::array<std::array<T, UNIT_NUM>, TEAM_NUM>;
    using PerTeam = std::array<int32_t, TEAM_NUM>;
    using Row = std::array<int32_t, eLogItem::NUM>;

    BtlCalcReplayData();
    static int32_t HpItem(int32_t teamNo, int32_t unitPos) {
        return eLogItem::REST_HP_A1 + teamNo * UNIT_NUM + unitPos;
    }

    std::array<Row, BATTLE_LOG_MAX> m_BattleLogData{};
    PerUnit<std::array<int32_t, BtlCalcUnitSet::PARAM_ITEM_NUM>> m_UnitData{};
    PerUnit<int32_t> m_ResultUnitHp{}, m_UnitDamage{};
    PerTeam m_TeamKillUnitNum{}, m_TeamTotalDamage{}, m_TeamMaxDamage{}, m_TeamGvGStyle{}, m_TeamMemberNum{},
        m_TeamHeatGauge{}, m_TeamHeatActionNum{}, m_TeamSkillAttackNum{}, m_TeamNormalAttackNum{};
    int32_t m_RandSeed = 0;
    int32_t m_BattleLogPos = 0;  // the row that is written, and in the end their number
    int32_t m_ResultType = eReplayResultType::NONE;
};

class BtlCalcReplayCont : public BtlCalcDefine {
public:
    using Data = BtlCalcReplayData;
    using Item = Data::eLogItem;
    explicit BtlCalcReplayCont(BtlCalcBattleMain& battle) : m_BattleMain(&battle) {}
    Data m_ReplayData;

    // --- Writing
    void ContInitSaveStart(int32_t seed, Data::PerTeam styles, Data::PerTeam members);
    void SetActivateSkill(int32_t skillId, int32_t teamNo, int32_t unitPos, int32_t target, float battleSec,
                          int32_t actionNum, int32_t actionType);
    void SetActivateSkillOverTargetPos(int32_t target) { Row()[Item::TARGET_POS] = target; }
    void SetRestHpData(int32_t teamNo, int32_t unitPos, int32_t hp);
    void SetDeadData(int32_t teamNo, int32_t unitPos) { SetRestHpData(teamNo, unitPos, 0); }
    void SetDeadDataByBuff(int32_t teamNo, int32_t unitPos, float battleSec);
    bool ChkBattleTurnOver() const { return m_ReplayData.m_BattleLogPos >= Data::BATTLE_LOG_TURN_MAX; }
    void SetBattleResult(int32_t winTeam);  // 2: neither

    // --- Reading
    void ContInitReplayStart(const Data& log);
    bool GetNextSkillActionData(float& sec, int32_t& target, int32_t teamNo, int32_t unitPos, int32_t replayType) const;
    float ChkNextSkillActionData(int32_t replayType) const;  // its time, or -1
    int32_t GetLastActionParam(int32_t column) const;
    void SetBattleLogPosNext() { m_BattleLogPos = std::min(m_BattleLogPos + 1, Data::BATTLE_LOG_MAX - 1); }
    void ContReplayHpCheck(int32_t actionNum, int32_t teamNo, int32_t unitPos);
    bool ChkReplayBattleTurnOver() const;
    bool ChkLogEnd() const { return ChkNextSkillActionData(Data::eReplayActionType::FINISH) >= 0; }
    // Its HP run out before the log's next row.
    bool ChkDead(int32_t teamNo, int32_t unitPos) const {
        return GetLastActionParam(Data::HpItem(teamNo, unitPos)) < 1;
    }
    void ContReplaySkip();  // to the end at once
    void ContReplayMain();  // each frame: what no action did

private:
    Data::Row& Row() { return m_ReplayData.m_BattleLogData[m_ReplayData.m_BattleLogPos]; }
    const Data::Row& Next() const { return m_ReplayData.m_BattleLogData[m_BattleLogPos]; }
    void AddRow(int32_t actionNum, int32_t type, int32_t teamNo, int32_t unitPos, int32_t target, int32_t skillId,
                float battleSec);
    void SetHp(const Data::Row& row, int32_t teamNo, int32_t unitPos);
    void SetAllHp(const Data::Row& row);

    BtlCalcBattleMain* m_BattleMain;
    int32_t m_BattleLogPos = 0;
};
