/*
 * Picks, frame by frame, what one team's units do and whom they attack. ContMain clears the
 * pending choice, then runs the routine for the team's AI level, or follows the replay log when
 * there is one. Outside a replay, plain attacks are left in m_ActionUnitPos, m_ActionType and
 * m_TargetUnitPos for ContMain to file at its end, while skill attacks and heat actions are
 * requested from the battle on the spot. Targets are read from the opposing team, so InitAll has
 * to run before ContMain, and ContInitWaveStart clears the state that belongs to a single wave.
 */
#include "battle/core/BtlCalcCpuMain.h"

#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcHeatActionAI.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Target = BtlCalcCpuMain::eAiAtkTargetType;
using Pattern = BtlCalcDefine::eAiTypePatternItem;

// Keeps bare pointers to the team and to its BtlCalcCore, so both must outlive this object.
BtlCalcCpuMain::BtlCalcCpuMain(BtlCalcTeamMain& teamMain) : m_CalcMain(teamMain.m_CalcMain), m_TeamMain(&teamMain) {}

// Stands here and not in the header because m_btlCalcHeatActionPvPAI is a unique_ptr to a type
// that the header only forward-declares; deleting it needs the full type.
BtlCalcCpuMain::~BtlCalcCpuMain() = default;

void BtlCalcCpuMain::InitAll() { m_OpTeamMain = &m_TeamMain->OpTeam(); }

// Wipes the scores, the enemies' heat clocks and use counts, and the latch of the special target
// pattern. m_AutoHACoolTimeForDrunk is left as it is, so a wait begun in one wave runs on in the
// next.
void BtlCalcCpuMain::ContInitWaveStart() {
    m_SecHeatAiInterval = 0;
    m_AiTypePatternSpFg = false;
    for (auto& row : m_HeatAiSkillScore) row[eScoreItem::SCORE] = 0;
    for (auto& state : m_EnemyContData) state.SetClear();
    // The PvP chooser is built anew for each wave. Other battle kinds leave the pointer alone, and
    // ContAiAutoMain takes the scoring path for them.
    if (m_CalcMain->IsBattleKind({eBattleKind::PvP, eBattleKind::SCOUT_ARENA}))
        m_btlCalcHeatActionPvPAI =
            std::make_unique<BtlCalcHeatActionPvPRandomOnceAndHeatGaugeOrMoreAI>(*m_TeamMain, *m_CalcMain);
}

void BtlCalcCpuMain::ContMain() {
    auto& battle = *m_TeamMain->m_BattleMain;
    int32_t level = m_TeamMain->m_AiLevel;
    // An m_ActionType of -1 means that no plain attack was chosen. Without this reset, the last
    // frame's choice would be filed again below.
    m_ActionUnitPos = m_TargetUnitPos = m_ActionType = -1;
    // Stands outside the gate below, so skill attacks for the battle start are requested even
    // during a cut-in wait or an action freeze.
    if (level == eAiLevel::SEMI || level == eAiLevel::AUTO) ContSpBattleStartBSAction();
    if (!battle.m_WaveAfterCutinWaitFg && !battle.m_BtlItemCutinFg && battle.m_ActionFreezeRestSec <= 0) {
        // The replay files its own entry, so it returns before the target update and the request
        // at the end.
        if (m_CalcMain->ChkBtlReplay()) return ContAiReplayMain();
        if (level == eAiLevel::SEMI) ContAiSemiMain();
        if (level == eAiLevel::MANUAL) ContAiManualMain();
        if (level == eAiLevel::AUTO) ContAiAutoMain();
        if (level == eAiLevel::ENEMY) ContAiEnemyMain();
        // These two levels publish their target for the team, -1 if no plain attack was chosen.
        // SEMI and MANUAL must leave the entry alone, because ContAiPlayerMain reads its target
        // from there.
        if (level == eAiLevel::AUTO || level == eAiLevel::ENEMY)
            battle.m_TargetUnitPos[m_TeamMain->m_TeamNo] = m_TargetUnitPos;
    }
    if (m_ActionType == -1) return;
    // The unit is marked only if the battle accepts the entry. ContAiNormalAttackCheck wants
    // m_CpuActionTypeReq at -1, so a refused attack can be tried again in a later frame.
    if (battle.SetActionListReq(m_TeamMain->m_TeamNo, m_ActionUnitPos, m_ActionType, m_TargetUnitPos))
        m_TeamMain->m_UnitMain[m_ActionUnitPos]->SetCpuActionTypeReq(m_ActionType);
}

// Confusion does not stop a plain attack, though it stops a skill attack in
// ContAiSkillAttackCheck; BUFF_RESTRANINT is listed here and not there.
bool BtlCalcCpuMain::ContAiNormalAttackCheck(int32_t unitPos) const {
    const auto& unit = *m_TeamMain->m_UnitMain[unitPos];
    return unit.m_UnitAliveFg && unit.m_CpuActionTypeReq == -1 && unit.m_ActGaugeFullFg &&
           !m_TeamMain->m_BattleMain->HeatActionProhibit() &&
           !unit.ChkBuffEffectAny({BUFF_PARALYSIS, BUFF_RESTRANINT, BUFF_SLEEP});
}

// Tells whether the unit can use its skill attack and picks the target along the way. targetPos is
// -1 whenever the result is false. A success without a provoking opponent makes a random draw, so
// this is not a free query.
bool BtlCalcCpuMain::ContAiSkillAttackCheck(int32_t unitPos, int32_t& targetPos) {
    targetPos = -1;
    const auto& unit = *m_TeamMain->m_UnitMain[unitPos];
    if (!unit.m_SkillAttackPosiFg || !unit.m_UnitData ||
        unit.ChkBuffEffectAny({BUFF_PARALYSIS, BUFF_CONFUSION, BUFF_SLEEP}))
        return false;
    int32_t skillId = unit.m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true);
    // Usable skill ids start at 1; anything lower must not reach the look-up below.
    if (skillId < 1) return false;
    int32_t roughly = m_CalcMain->m_Rules.m_Skill.Get(skillId)->GetParam(BtlSkillRecord::ROUGHLY);
    int32_t provoking = m_TeamMain->m_BattleMain->m_ProvocationUnitPos[m_TeamMain->m_OpTeamNo];
    // Provocation draws only these three kinds of skill. Any other kind, ATK_DAMAGE_RANGE among
    // them, goes to the weighted draw even while an opponent provokes.
    bool drawn = roughly == eSkillRoughly::ATK_DAMAGE_SOLO || roughly == eSkillRoughly::ATK_OTHER ||
                 roughly == eSkillRoughly::PARAM_ENEMY_DEBUFF;
    targetPos = drawn && provoking >= 0 ? provoking : GetRandomUnitPos(*m_OpTeamMain);
    return true;
}

// Each unit that passes the check gets its request, whereas the scans further down stop at the
// first unit that acts.
void BtlCalcCpuMain::ContSpBattleStartBSAction() {
    int32_t target;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++)
        if (ContAiSkillAttackCheck(pos, target)) m_TeamMain->m_UnitMain[pos]->SetSqBattleStartBSActionReq(target);
}

// The player's units make their plain attacks themselves, and those skill attacks that `takes` says.
template <class F>
void BtlCalcCpuMain::ContAiPlayerMain(F takes) {
    auto& battle = *m_TeamMain->m_BattleMain;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        // A true result ends the scan, so a unit that `takes` claims keeps those in later
        // positions from attacking in this frame.
        if (takes(*m_TeamMain->m_UnitMain[pos], pos)) break;
        if (ContAiNormalAttackCheck(pos)) {
            m_ActionUnitPos = pos, m_ActionType = eActionType::ATTRIBUTE;
            m_TargetUnitPos = battle.m_TargetUnitPos[eTeamNo::PLAYER];
            break;
        }
    }
    // The loop is left by break and not by return so that this runs whatever was chosen; the
    // countdown behind it moves only when called.
    ContCheckAutoHeatForDrunkBuff();
}

void BtlCalcCpuMain::ContAiSemiMain() {
    auto& battle = *m_TeamMain->m_BattleMain;
    ContAiPlayerMain([&](const BtlCalcUnitMain& unit, int32_t pos) {
        // While start-of-battle skill attacks are still counted nothing is requested, but the unit
        // is claimed all the same and waits with its skill.
        if (unit.m_SkillAttackPosiFg && battle.GetSpBattleStartBSActionCount() < 1)
            battle.SetActionReq(eTeamNo::PLAYER, pos, eActionType::SKILL_ATTACK, -1, false);
        return unit.m_SkillAttackPosiFg;
    });
}

void BtlCalcCpuMain::ContAiManualMain() {
    auto& battle = *m_TeamMain->m_BattleMain;
    ContAiPlayerMain([&](const BtlCalcUnitMain& unit, int32_t pos) {
        // On manual, only a fascinated or drunk unit uses its skill attack unasked. For the others
        // the lambda returns false and the plain attack check follows.
        const bool itself = unit.m_SkillAttackPosiFg && (unit.ChkAbnormalStateCheck(eAbnormalStateType::FASCINATION) ||
                                                         unit.ChkSpeciallEffStateCheck(eSpecialEffectType::DRUNK));
        if (itself) battle.SetActionReq(eTeamNo::PLAYER, pos, eActionType::SKILL_ATTACK, -1, false);
        return itself;
    });
}

// Makes two separate choices per call: one heat action for the team, then the first unit able to
// make a skill or plain attack. A skill attack is requested here and leaves m_ActionType at -1, so
// ContMain files nothing for it.
void BtlCalcCpuMain::ContAiAutoMain() {
    auto& battle = *m_TeamMain->m_BattleMain;
    int32_t team = m_TeamMain->m_TeamNo, target = -1;
    bool powerUp = false;
    int32_t heatPos;
    if (m_CalcMain->IsBattleKind({eBattleKind::PvP, eBattleKind::SCOUT_ARENA})) {
        // On this path target stays -1, since the chooser reports only the unit and powerUp.
        heatPos = m_btlCalcHeatActionPvPAI ? m_btlCalcHeatActionPvPAI->CheckCanActivateHeatAction(powerUp) : -1;
        if (heatPos >= 0) m_btlCalcHeatActionPvPAI->SetPowerUpHeatActionFlgByRand();
    } else {
        heatPos = ContAiAutoHeatActionCheck(target, powerUp);
    }
    // A unit whose plain or skill attack is already listed gets no heat action while that entry
    // stands.
    if (heatPos >= 0 && !battle.CheckActionListEntry(team, heatPos, eActionType::ATTRIBUTE) &&
        !battle.CheckActionListEntry(team, heatPos, eActionType::SKILL_ATTACK))
        battle.SetActionReq(team, heatPos, eActionType::HEAT_ACTION, target, powerUp);

    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        // The check overwrites target, so the heat action has to be requested before this loop.
        // With m_HeatActionFg set, the unit goes on to the plain attack check instead.
        if (ContAiSkillAttackCheck(pos, target) && !battle.CheckActionListEntry(team, pos, eActionType::ATTRIBUTE) &&
            !m_TeamMain->m_HeatActionFg) {
            // The skill is held back while start-of-battle actions are counted, yet the return
            // below still applies: the unit waits and makes no plain attack meanwhile.
            if (battle.GetSpBattleStartBSActionCount() < 1)
                battle.SetActionReq(team, pos, eActionType::SKILL_ATTACK, target, false);
            return;
        }
        if (ContAiNormalAttackCheck(pos)) {
            m_ActionUnitPos = pos, m_ActionType = eActionType::ATTRIBUTE;
            m_TargetUnitPos = GetAiAtkTargetMain(pos);
            return;
        }
    }
}

// The log's next action, when its time has come. The HP that it starts from are the log's.
void BtlCalcCpuMain::ContAiReplayMain() {
    using Log = BtlCalcReplayData;
    // This order decides which entry goes first when several of one unit are due.
    constexpr std::pair<int32_t, int32_t> kinds[] = {{Log::eReplayActionType::HEAT_ACTION, eActionType::HEAT_ACTION},
                                                     {Log::eReplayActionType::SKILL_ATTACK, eActionType::SKILL_ATTACK},
                                                     {Log::eReplayActionType::ATT_ATTACK, eActionType::ATTRIBUTE}};
    auto& battle = *m_TeamMain->m_BattleMain;
    auto& log = battle.m_ReplayCont;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++)
        for (auto [logged, action] : kinds) {
            float sec;
            int32_t target;
            // An entry is due once m_SkipStartSec has reached its logged second: with 12.5 logged,
            // 12.4 still waits and 12.5 goes.
            if (!log.GetNextSkillActionData(sec, target, m_TeamMain->m_TeamNo, pos, logged) ||
                battle.m_SkipStartSec < sec)
                continue;
            // Both teams are checked under the action number read before SetBattleLogPosNext moves
            // the log on. A number of 0 or less skips the check.
            if (int32_t last = log.GetLastActionParam(Log::eLogItem::ACTION_NUM); last > 0)
                for (int32_t team = 0; team < TEAM_NUM; team++)
                    for (int32_t unit = 0; unit < UNIT_NUM; unit++) log.ContReplayHpCheck(last, team, unit);
            log.SetBattleLogPosNext();
            auto& unit = *m_TeamMain->m_UnitMain[pos];
            // The skill id is read after the log has stepped on, so keep this order. The flag is
            // set only for a heat action whose id matches the unit's GetHeatActionSkillId2, and
            // becomes false for anything else.
            unit.m_PowerUpHeatFg =
                action == eActionType::HEAT_ACTION && unit.m_UnitData &&
                log.GetLastActionParam(Log::eLogItem::SKILL_ID) == unit.m_UnitData->GetHeatActionSkillId2(true);
            battle.SetActionListReq(m_TeamMain->m_TeamNo, pos, action, target);
            return;
        }
}

// The first unit in position order that acts ends the scan. The heat clocks of the units behind it
// stand still in that frame, since ContAiEnemyHeatActionCheck is what moves them.
void BtlCalcCpuMain::ContAiEnemyMain() {
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        if (ContAiEnemyHeatActionCheck(pos)) return;
        if (ContAiNormalAttackCheck(pos)) {
            m_ActionUnitPos = pos, m_ActionType = eActionType::ATTRIBUTE;
            m_TargetUnitPos = GetAiAtkTargetMain(pos);
            return;
        }
    }
}

// A drunk unit ready for both versions is listed twice and so has two chances: next to one unit
// that is ready for the plain version only, it is picked two times in three.
std::vector<BtlCalcCpuMain::EnableAutoHeatList> BtlCalcCpuMain::GetEnableAutoHeatList() {
    std::vector<EnableAutoHeatList> list;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        auto& unit = *m_TeamMain->m_UnitMain[pos];
        if (!unit.ChkSpeciallEffStateCheck(eSpecialEffectType::DRUNK)) {
            // Takes back the mark set by ContCheckAutoHeatForDrunkBuff once the unit is no longer
            // drunk.
            unit.m_AutoHeatReqByDrunk = false;
            continue;
        }
        if (unit.m_HeatActionPosiFg) list.push_back({pos, false});
        if (unit.m_PowerUpHeatActionPosiFg && unit.m_UnitData &&
            unit.m_UnitData->GetMasterParam(BtlCharaRecord::RARITY) > 4)
            list.push_back({pos, true});
    }
    return list;
}

// Each call takes one frame off the team's wait, so calling it twice in a frame would halve the
// wait. It gives -1 while waiting or when no unit is ready. An empty list does not restart the
// wait, so the next unit to become ready goes at once.
int32_t BtlCalcCpuMain::PickAutoHeatForDrunk(bool& powerUp) {
    auto& battle = *m_TeamMain->m_BattleMain;
    m_AutoHACoolTimeForDrunk -= battle.m_BattleSpeedSec;
    if (m_AutoHACoolTimeForDrunk > 0) return -1;
    auto list = GetEnableAutoHeatList();
    if (list.empty()) return -1;
    const auto& picked = list[battle.GetRandRange(0, static_cast<int32_t>(list.size()) - 1)];
    // The table value is in milliseconds: 1500 gives 1.5 seconds. The wait restarts with the pick
    // itself, whatever becomes of the action.
    m_AutoHACoolTimeForDrunk =
        static_cast<float>(m_CalcMain->GetBtlOtherDataList(BtlOtherData::AUTO_HEAT_TERM_FOR_DRUNK)) * 0.001f;
    powerUp = picked.m_IsPowerUp;
    return picked.m_UnitPos;
}

// Requests the player's action itself, whereas CheckEnemyAutoHeatForDrunkBuff hands the enemy's
// pick back to its caller.
void BtlCalcCpuMain::ContCheckAutoHeatForDrunkBuff() {
    if (m_TeamMain->m_TeamNo != eTeamNo::PLAYER) return;
    bool powerUp = false;
    int32_t pos = PickAutoHeatForDrunk(powerUp);
    if (pos < 0) return;
    m_TeamMain->m_BattleMain->SetActionReq(eTeamNo::PLAYER, pos, eActionType::HEAT_ACTION, -1, powerUp);
    m_TeamMain->m_UnitMain[pos]->m_AutoHeatReqByDrunk = true;
}

int32_t BtlCalcCpuMain::CheckEnemyAutoHeatForDrunkBuff(bool& powerUp) {
    return m_TeamMain->m_TeamNo == eTeamNo::ENEMY ? PickAutoHeatForDrunk(powerUp) : -1;
}

// The lowest priority number of 0 or more wins, the first unit among equals: of 2, 0 and -1 it is
// the one with 0. If that unit's heat action is not ready the answer is -1; the next in priority
// is not tried.
int32_t BtlCalcCpuMain::CheckEnemyForceInvokeHeatAction(bool& powerUp) const {
    if (m_TeamMain->m_TeamNo != eTeamNo::ENEMY) return -1;
    const BtlCalcUnitMain* first = nullptr;
    for (const auto& unit : m_TeamMain->m_UnitMain)
        if (unit->m_ForceInvokeHeatActionPriority >= 0 &&
            (!first || unit->m_ForceInvokeHeatActionPriority < first->m_ForceInvokeHeatActionPriority))
            first = unit.get();
    if (!first) return -1;
    powerUp = first->m_ForceInvokeHeatActionPowerUp;
    return (powerUp ? first->m_PowerUpHeatActionPosiFg : first->m_HeatActionPosiFg) ? first->m_SetPosNo : -1;
}

// --- Whom to attack

int32_t BtlCalcCpuMain::PickRandom(const std::vector<int32_t>& positions) {
    // An empty list ends before a draw is made. The upper bound of the draw can itself come up,
    // hence the size less one.
    if (positions.empty()) return -1;
    return positions[m_TeamMain->m_BattleMain->GetRandRangeReplay(0, static_cast<int32_t>(positions.size()) - 1)];
}

// With exclude set, units flagged as impossible targets are left out, unless nobody would remain;
// then any living opponent may come up. It gives -1 only when no opponent lives.
int32_t BtlCalcCpuMain::GetAiAtkTargetRandom(bool exclude) {
    const auto& impossible = m_TeamMain->m_BattleMain->m_ImpossibleTargetUnitFg[m_TeamMain->m_OpTeamNo];
    std::vector<int32_t> alive, possible;
    for (const auto& unit : m_OpTeamMain->m_UnitMain) {
        if (!unit->m_UnitAliveFg) continue;
        alive.push_back(unit->m_SetPosNo);
        if (!impossible[unit->m_SetPosNo]) possible.push_back(unit->m_SetPosNo);
    }
    return PickRandom(exclude && !possible.empty() ? possible : alive);
}

// Turns one rule of the AI pattern into a position, or -1 if no living opponent fits, so that the
// caller can go on to its next choice. RANDOM has no case of its own: its -1 leads
// GetAiAtkTargetMain to the random draw.
int32_t BtlCalcCpuMain::GetAiAtkTargetFromType(int32_t unitPos, int32_t type, int32_t value, bool& final) {
    final = false;
    auto& opponents = *m_OpTeamMain;
    auto pickAmong = [&](auto&& test) {
        std::vector<int32_t> list;
        for (const auto& unit : opponents.m_UnitMain)
            if (unit->m_UnitAliveFg && unit->m_UnitData && test(*unit->m_UnitData)) list.push_back(unit->m_SetPosNo);
        return PickRandom(list);
    };
    auto param = [&](int32_t item, int32_t wanted) {
        return pickAmong([=](const BtlCalcUnitData& data) { return data.GetParam(item, true) == wanted; });
    };
    // The living unit with the highest value above the bound, the first of equals.
    auto highest = [&](int32_t bound, auto&& measure) {
        int32_t best = -1;
        for (const auto& unit : opponents.m_UnitMain)
            if (unit->m_UnitAliveFg && unit->m_UnitData && measure(*unit) > bound)
                bound = measure(*unit), best = unit->m_SetPosNo;
        return best;
    };
    int32_t last = opponents.m_LastActionUnitPos, lastType = opponents.m_LastActionType;
    bool lastAlive = last >= 0 && opponents.m_UnitMain[last]->m_UnitAliveFg;
    switch (type) {
        case Target::MALE:
            return param(BtlCalcUnitData::GENDER, eGender::MALE);
        case Target::FEMALE:
            return param(BtlCalcUnitData::GENDER, eGender::FEMALE);
        case Target::ATTRIBUTE:
            return param(BtlCalcUnitData::TYPE, value);
        case Target::CHARA_NAME:
            return pickAmong(
                [=](const BtlCalcUnitData& data) { return data.GetMasterParam(BtlCharaRecord::PERSONAL_ID) == value; });
        case Target::CHARA_DAMAGE_HIGH:
            // The bound of 0 leaves out unhurt units, so the rule gives -1 when nobody has lost
            // HP.
            return highest(0, [](const BtlCalcUnitMain& unit) { return unit.GetMaxHP() - unit.GetHpNow(); });
        case Target::WEAK_ATT: {
            const auto& data = *m_TeamMain->m_UnitMain[unitPos]->m_UnitData;
            return param(BtlCalcUnitData::TYPE, GetDamageStatWeak(data.GetParam(BtlCalcUnitData::TYPE, true)));
        }
        case Target::LEADER:
            // The leader is whoever stands at position 0.
            return opponents.m_UnitMain[0]->m_UnitAliveFg ? 0 : -1;
        case Target::CHARA_ATK_HIGH:
            return highest(0, [](const BtlCalcUnitMain& unit) {
                return unit.m_UnitData->GetParam(BtlCalcUnitData::ATTACK, true);
            });
        case Target::CHARA_HP_LOW:
            // The sign is turned so that the highest value is the lowest HP: of 300 and 120, -120
            // beats -300. The bound has to be this low for negative values to pass.
            return highest(std::numeric_limits<int32_t>::min(),
                           [](const BtlCalcUnitMain& unit) { return -unit.GetHpNow(); });
        case Target::COUNTER_ATK:
            return lastAlive && lastType == eActionType::ATTRIBUTE ? last : -1;
        case Target::COUNTER_SKILL:
            if (!lastAlive) return -1;
            // The unit to be countered cannot be targeted, so another is drawn at once; final
            // keeps GetAiAtkTargetMain from testing the result and drawing again.
            if (lastType == eActionType::SKILL_ATTACK &&
                m_TeamMain->m_BattleMain->m_ImpossibleTargetUnitFg[m_TeamMain->m_OpTeamNo][last]) {
                final = true;
                return GetAiAtkTargetRandom(true);
            }
            return lastType == eActionType::SKILL_ATTACK || lastType == eActionType::HEAT_ACTION ? last : -1;
        default:
            return -1;
    }
}

// A provoking opponent comes before everything else, then the unit's AI pattern, then a random
// living opponent. A choice from the last two that is flagged as impossible is drawn again among
// the possible ones.
int32_t BtlCalcCpuMain::GetAiAtkTargetMain(int32_t unitPos) {
    auto& battle = *m_TeamMain->m_BattleMain;
    const auto& unit = *m_TeamMain->m_UnitMain[unitPos];
    if (int32_t provoking = battle.m_ProvocationUnitPos[m_TeamMain->m_OpTeamNo]; provoking >= 0) return provoking;

    int32_t listNo = unit.m_UnitData ? unit.m_UnitData->GetMasterParam(BtlCharaRecord::AI_PATTERN) : -1;
    const auto& row = m_CalcMain->m_Rules.GetBtlAiPatternList(listNo);
    // The flag is shared: once one unit meets its special terms, the whole team uses its special
    // rules until the next wave. The value is a head count or a percentage; 30 holds from an
    // m_HpPer of 0.3 downwards.
    if (!m_AiTypePatternSpFg) {
        int32_t terms = row[Pattern::ATK_SP_TERMS_TYPE], value = row[Pattern::ATK_SP_TERMS_VALUE];
        m_AiTypePatternSpFg =
            (terms == eAiSpAtkTargetTypeTerms::UNIT_NUMBER && m_TeamMain->m_AliveUnitNum <= value) ||
            (terms == eAiSpAtkTargetTypeTerms::HP_UNDER && unit.m_HpPer <= static_cast<float>(value) * 0.01f);
    }
    bool final = false;
    int32_t target = -1;
    // The special rule has no second choice as A has B, so a miss goes straight to the random
    // draw.
    if (m_AiTypePatternSpFg) {
        target = GetAiAtkTargetFromType(unitPos, row[Pattern::ATK_SP_TYPE], row[Pattern::ATK_SP_VALUE], final);
    } else {
        target = GetAiAtkTargetFromType(unitPos, row[Pattern::ATK_TYPE_A], row[Pattern::ATK_VALUE_A], final);
        if (target < 0)
            target = GetAiAtkTargetFromType(unitPos, row[Pattern::ATK_TYPE_B], row[Pattern::ATK_VALUE_B], final);
    }
    if (final) return target;
    if (target < 0) target = GetAiAtkTargetRandom(false);
    if (target >= 0 && battle.m_ImpossibleTargetUnitFg[m_TeamMain->m_OpTeamNo][target])
        target = GetAiAtkTargetRandom(true);
    return target;
}

// Draws a living unit by weight, 100 plus its BUFF_PROVOCATION level, or gives -1 if nobody lives.
// With weights 100, 100 and 150 the draw goes up to 350: a 180 exceeds the first 100, and the 80
// left over falls to the second unit.
int32_t BtlCalcCpuMain::GetRandomUnitPos(const BtlCalcTeamMain& team) {
    std::array<int32_t, UNIT_NUM> weight{};
    int32_t total = 0, last = -1;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& unit = *team.m_UnitMain[pos];
        if (!unit.m_UnitAliveFg) continue;
        weight[pos] = 100;
        AddCount(weight[pos], unit.GetBuffLevel(BUFF_PROVOCATION));
        AddCount(total, weight[pos]);
        last = pos;
    }
    // The total is 0 when the levels cancel out the weights or when nobody lives. In the first
    // case the living units all count alike.
    if (total == 0)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++)
            if (team.m_UnitMain[pos]->m_UnitAliveFg) total += weight[pos] = 100;
    int32_t draw = m_TeamMain->m_BattleMain->GetRandRangeReplay(0, total);
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        if (!team.m_UnitMain[pos]->m_UnitAliveFg) continue;
        if (weight[pos] >= draw) return pos;
        draw -= weight[pos];
    }
    return last;
}

// Uses neither the AI pattern nor the impossible-target flags, unlike GetAiAtkTargetMain, and its
// arguments have no influence on the result.
int32_t BtlCalcCpuMain::GetAiEnemyNormalAttackTarget(int32_t /*unitPos*/, bool /*heatAction*/) {
    int32_t provoking = m_TeamMain->m_BattleMain->m_ProvocationUnitPos[m_TeamMain->m_OpTeamNo];
    return provoking >= 0 ? provoking : GetRandomUnitPos(*m_OpTeamMain);
}
