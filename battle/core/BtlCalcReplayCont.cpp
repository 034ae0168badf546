/*
 * Records a battle as a log of rows and plays such a log back. Writing starts with
 * ContInitSaveStart; each action then opens a row through AddRow, SetRestHpData enters the HP that
 * follow from it, and SetBattleResult adds the totals and the closing row. Reading starts with
 * ContInitReplayStart, after which the queries look at the next row without consuming it and SetHp
 * brings the units to the logged HP. The writing position lives inside m_ReplayData, the reading
 * position in this class's own m_BattleLogPos.
 */
#include "battle/core/BtlCalcReplayCont.h"

#include <algorithm>

#include "battle/core/BtlCalcBattleMain.h"

using Type = BtlCalcReplayData::eReplayActionType;
using Result = BtlCalcReplayData::eReplayResultType;

BtlCalcReplayData::BtlCalcReplayData() {
    for (auto& team : m_UnitData)
        for (auto& unit : team) unit[BtlCalcUnitSet::DATA_ID] = -1;
    // -1 keeps an unset result apart from a unit that ended with 0 HP.
    for (auto& team : m_ResultUnitHp) team.fill(-1);
}

// --- Writing

void BtlCalcReplayCont::ContInitSaveStart(int32_t seed, Data::PerTeam styles, Data::PerTeam members) {
    // Must come first, since it wipes the whole previous log including the position.
    auto& data = m_ReplayData = {};
    Row()[Item::ACTION_TYPE] = Type::START;
    data.m_RandSeed = seed;
    data.m_TeamGvGStyle = styles;
    data.m_TeamMemberNum = members;
    for (const auto& unit : m_BattleMain->m_CalcMain->m_UnitSet)
        data.m_UnitData[unit.m_TeamNo][unit.m_SetPosNo] = unit.m_Param;
}

void BtlCalcReplayCont::AddRow(int32_t actionNum, int32_t type, int32_t teamNo, int32_t unitPos, int32_t target,
                               int32_t skillId, float battleSec) {
    auto row = Row();  // with the HP so far
    const int32_t items[] = {actionNum, type, teamNo, unitPos, target, skillId, ToInt(battleSec * 1000)};
    // Fills the leading columns, so the order of the items has to follow the Item columns. Time is
    // stored in milliseconds.
    std::ranges::copy(items, row.begin());
    // When the log is full the position stays on the last row, which later actions then overwrite.
    m_ReplayData.m_BattleLogPos = std::min(m_ReplayData.m_BattleLogPos + 1, Data::BATTLE_LOG_MAX - 1);
    Row() = row;
}

void BtlCalcReplayCont::SetActivateSkill(int32_t skillId, int32_t teamNo, int32_t unitPos, int32_t target,
                                         float battleSec, int32_t actionNum, int32_t actionType) {
    auto& data = m_ReplayData;
    bool skill = actionType == eActionType::SKILL_ATTACK, heat = actionType == eActionType::HEAT_ACTION;
    // Any action that is neither a skill nor a heat action is logged and counted as a normal
    // attack.
    AddRow(actionNum,
           skill  ? Type::SKILL_ATTACK
           : heat ? Type::HEAT_ACTION
                  : Type::ATT_ATTACK,
           teamNo, unitPos, target, skillId, battleSec);
    (skill ? data.m_TeamSkillAttackNum : heat ? data.m_TeamHeatActionNum : data.m_TeamNormalAttackNum)[teamNo]++;
}

void BtlCalcReplayCont::SetRestHpData(int32_t teamNo, int32_t unitPos, int32_t hp) {
    auto& data = m_ReplayData;
    // Once a result is set, the log's HP and damage figures are closed.
    if (data.m_ResultType != Result::NONE) return;
    int32_t item = Data::HpItem(teamNo, unitPos);
    Row()[item] = hp;
    // The opening row holds the starting HP, with no earlier row to compare against.
    if (data.m_BattleLogPos == 0) return;
    // Measured against the row before: 1000 there and 700 now is a drop of 300. Healing gives a
    // negative value and is not counted as damage.
    int32_t drop = data.m_BattleLogData[data.m_BattleLogPos - 1][item] - hp;
    if (drop < 0) return;
    AddCount(data.m_UnitDamage[teamNo][unitPos], drop);
    // teamNo ^ 1 swaps 0 and 1, crediting the opposing team.
    data.m_TeamMaxDamage[teamNo ^ 1] = std::max(data.m_TeamMaxDamage[teamNo ^ 1], drop);
}

void BtlCalcReplayCont::SetDeadDataByBuff(int32_t teamNo, int32_t unitPos, float battleSec) {
    // No unit acts here, so the team, unit, target and skill columns hold -1.
    AddRow(0, Type::BUFF, -1, -1, -1, -1, battleSec);
    SetDeadData(teamNo, unitPos);
}

void BtlCalcReplayCont::SetBattleResult(int32_t winTeam) {
    auto& data = m_ReplayData;
    // A finished log's position is one past its last row, so the final HP are at position - 1; max
    // covers an empty log.
    if (m_BattleMain->m_CalcMain->ChkBtlReplay()) SetAllHp(data.m_BattleLogData[std::max(data.m_BattleLogPos - 1, 0)]);
    for (int32_t team = 0; team < TEAM_NUM; team++)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++)
            data.m_ResultUnitHp[team][pos] = m_BattleMain->Unit(team, pos).m_HpNow;
    // The totals and the closing row are written only for a skipped battle; otherwise just the
    // remaining HP are kept.
    if (!m_BattleMain->m_CalcMain->m_BattleSkipFg) return;

    data.m_ResultType = winTeam == 0 ? Result::WIN_TEAM_A : winTeam == 1 ? Result::WIN_TEAM_B : Result::TURN_OVER;
    const auto& first = data.m_BattleLogData[0];
    for (int32_t team = 0; team < TEAM_NUM; team++) {
        data.m_TeamHeatGauge[team] = ToInt(m_BattleMain->m_TeamMain[team]->m_HeatGaugeNow);
        for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
            int32_t item = Data::HpItem(team, pos);
            // A kill needs a unit that began with HP and now has none, so empty places do not
            // count.
            if (first[item] > 0 && Row()[item] < 1) data.m_TeamKillUnitNum[team ^ 1]++;
            int32_t& damage = data.m_UnitDamage[team][pos];
            // Damage that was healed and dealt again can exceed the starting HP; 1300 against a
            // start of 1000 is cut to 1000 before it enters the team total.
            damage = std::min(damage, first[item]);
            AddCount(data.m_TeamTotalDamage[team ^ 1], damage);
        }
    }
    // The result type travels in the skill id column, where ChkReplayBattleTurnOver reads it.
    AddRow(0, Type::FINISH, -1, -1, -1, data.m_ResultType, m_BattleMain->m_SkipStartSec);
    // Steps past the closing row, so the position now equals the number of rows.
    data.m_BattleLogPos++;
}

// --- Reading

void BtlCalcReplayCont::ContInitReplayStart(const Data& log) {
    m_ReplayData = log;
    // Row 0 is the START row and holds no action.
    m_BattleLogPos = 1;
}

bool BtlCalcReplayCont::GetNextSkillActionData(float& sec, int32_t& target, int32_t teamNo, int32_t unitPos,
                                               int32_t replayType) const {
    const auto& row = Next();
    bool found = row[Item::ACTION_TYPE] == replayType && row[Item::TEAM_NO] == teamNo && row[Item::UNIT_POS] == unitPos;
    sec = found ? static_cast<float>(row[Item::BATTLE_SEC]) / 1000 : 0;
    target = found ? row[Item::TARGET_POS] : -1;
    return found;
}

float BtlCalcReplayCont::ChkNextSkillActionData(int32_t replayType) const {
    // -1 means that the next row is of another type, since 0 is a valid time.
    return Next()[Item::ACTION_TYPE] == replayType ? static_cast<float>(Next()[Item::BATTLE_SEC]) / 1000 : -1;
}

int32_t BtlCalcReplayCont::GetLastActionParam(int32_t column) const {
    // The row before the reading position, or 0 if there is none.
    return m_BattleLogPos > 0 ? m_ReplayData.m_BattleLogData[m_BattleLogPos - 1][column] : 0;
}

void BtlCalcReplayCont::SetHp(const Data::Row& row, int32_t teamNo, int32_t unitPos) {
    auto& unit = m_BattleMain->Unit(teamNo, unitPos);
    int32_t hp = row[Data::HpItem(teamNo, unitPos)], before = unit.m_HpNow;
    // Without a change nothing is triggered, so applying the same row again has no effect.
    if (!unit.m_UnitData || hp == before) return;
    // Comes before the HP are written, so the logged value is the one that stands.
    if (hp > 0 && !unit.m_UnitAliveFg) unit.SetRevivalDeadStart();
    unit.m_UnitLastActionFg = false;
    // With a maximum of 1000, a logged 1200 raises m_HpMax by 200.
    unit.m_HpMax += std::max(hp - unit.GetMaxHP(), 0);  // a buff had raised it
    unit.m_HpNow = hp;
    unit.ContNowHpCheck();
    // Positive for damage, negative for healing.
    unit.SetDamageAdjust(before - hp);
    // The five -1 say that no killing skill is known.
    if (hp == 0 && unit.m_UnitAliveFg && unit.SetDeadStart({-1, -1, -1, -1, -1}, true))
        unit.SetCharaAnimeReq(BtlCalcUnitMain::eCharaAnimeItem::DEAD);
}

void BtlCalcReplayCont::SetAllHp(const Data::Row& row) {
    for (int32_t team = 0; team < TEAM_NUM; team++)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++) SetHp(row, team, pos);
}

void BtlCalcReplayCont::ContReplayHpCheck(int32_t actionNum, int32_t teamNo, int32_t unitPos) {
    // The first row with this number decides; without one the unit is left as it is.
    for (const auto& row : m_ReplayData.m_BattleLogData)
        if (row[Item::ACTION_NUM] == actionNum) return SetHp(row, teamNo, unitPos);
}

bool BtlCalcReplayCont::ChkReplayBattleTurnOver() const {
    return Next()[Item::ACTION_TYPE] == Type::FINISH && Next()[Item::SKILL_ID] == Result::TURN_OVER;
}

void BtlCalcReplayCont::ContReplayMain() {
    for (int32_t type : {Type::BUFF, Type::FINISH}) {
        float sec = ChkNextSkillActionData(type);
        // Skips a type that is not next in the log and one whose time has not been reached.
        if (sec < 0 || m_BattleMain->m_SkipStartSec < sec) continue;
        SetAllHp(Next());
        // Moving on lets a FINISH row right behind a BUFF row be handled in the same call. The
        // FINISH row itself is not consumed.
        if (type == Type::BUFF) SetBattleLogPosNext();
    }
}

void BtlCalcReplayCont::ContReplaySkip() {
    const auto& log = m_ReplayData.m_BattleLogData;
    auto end = std::ranges::find(log, Type::FINISH, [](const Data::Row& row) { return row[Item::ACTION_TYPE]; });
    // Jumps to the HP of the row before FINISH, or to the opening row when FINISH is absent or
    // comes first.
    SetAllHp(end == log.begin() || end == log.end() ? log[0] : *(end - 1));
}
