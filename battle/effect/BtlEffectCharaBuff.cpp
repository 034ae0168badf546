#include "battle/effect/BtlEffectCharaBuff.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/core/BtlCalcUnitMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/panel/BtlUiDamage.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "presentation/EffectDefine.h"
#include "presentation/EffectManager.h"

namespace {
using Eff = EffectDefine;
using Item = BtlCalcDefine::eSkillEffItem;
using Se = eSeBattle;
using Text = BtlUiDamage::eStatEffType;
using Abnormal = eAbnormalStateType;
using Special = eSpecialEffectType;
using Step = BtlCalcMain::eStepMain;

// --- What begins

struct Begin {
    int32_t item;
    eSeBattle se;
    int32_t effect = -1;
    int32_t text = -1;  // over the unit, unless it failed
    int32_t line = -1;  // below it, likewise
    bool playerLine = false;
};
const Begin BEGINS[] = {
    {Item::PARALYSIS, Se::DEBUFF_SET, Eff::EFF_BTL_FREEZE_01},
    {Item::FAINT, Se::STATUS_PIYO},
    {Item::PROVOCATION, Se::COND_PROVOKE, Eff::EFF_BTL_PROVOCATION_01},
    {Item::BUFF_PROVOCATION, Se::COND_PROVOKE, Eff::EFF_BTL_PROVOCATION_01},
    {Item::CONFUSION, Se::DEBUFF_SET, Eff::EFF_BTL_CONFUSION_01},
    {Item::HP_TIME_DAMAGE_PER, Se::COND_BLEED, Eff::EFF_BTL_BLEEDING_01},
    {Item::HP_TIME_DAMAGE_NUMBER, Se::COND_BRUISE, Eff::EFF_BTL_BRUISE_01},
    {Item::HEAT_GAUGE_UP_RE_ATTACK_PER, Se::COND_COWARD},
    {Item::BUFF_COWARDICE, Se::COND_COWARD},
    {Item::BUFF_REFLECTION, Se::BUFF_SET, Eff::EFF_BTL_AT_HIT_COUNTER},
    {Item::BUFF_HEAT_GAUGE_ADD_PER, Se::BUFF_SET, Eff::EFF_BTL_HACTG_CHARGE_UP},
    {Item::BUFF_IMMORTALITY, Se::BUFF_SET, Eff::EFF_BTL_LETHAL_DAMAGE_CUT},
    {Item::BUFF_IMMORTALITY_TYPE2, Se::BUFF_SET, Eff::EFF_BTL_LETHAL_DAMAGE_CUT},
    {Item::BUFF_COUNTER_DAMAGE, Se::BUFF_SET, Eff::EFF_BTL_BUF_ATTACK_UP_M},
    {Item::BUFF_STATE_ABNORMAL_PER_UP, Se::BUFF_SET, Eff::EFF_BTL_DEBUF_SUC_UP},
    {Item::BUFF_PARALYSIS, Se::STATUS_PARALYSIS, Eff::EFF_BTL_FREEZE_01, Text::PARALYSIS, Eff::EFF_BTL_DEBUF_LINE03,
     true},
    {Item::BUFF_BLEEDING, Se::COND_BLEED, Eff::EFF_BTL_BLEEDING_01, Text::BLEEDING, Eff::EFF_BTL_DEBUF_LINE02},
    {Item::BUFF_BRUISE, Se::COND_BRUISE, Eff::EFF_BTL_BRUISE_01, Text::BRUISE, Eff::EFF_BTL_DEBUF_LINE02},
    {Item::BUFF_CONFUSION, Se::COND_CONFUSE, Eff::EFF_BTL_CONFUSION_01, Text::CONFUSION, Eff::EFF_BTL_DEBUF_LINE03,
     true},
    {Item::BUFF_SEALED, Se::COND_SEAL, Eff::EFF_BTL_BIND, Text::SEALED, Eff::EFF_BTL_DEBUF_LINE03, true},
    {Item::BUFF_NONE_RECOVERY, Se::DEBUFF_SET, Eff::EFF_BTL_DEBUF_NONE_RECOVERY, Text::NONE_RECOVERY,
     Eff::EFF_BTL_DEBUF_LINE02},
    {Item::BUFF_INVINCIBLE, Se::BUFF_SET, Eff::EFF_BTL_NO_DAMAGE},
    {Item::BUFF_FRACTURE, Se::COND_BONE, Eff::EFF_BTL_BROKENBONE00_OS, Text::FRACTURE},
    {Item::BUFF_FRACTURE2, Se::COND_BONE, Eff::EFF_BTL_BROKENBONE00_OS, Text::FRACTURE},
    {Item::BUFF_ABNORMAL_STATE_PROTECT, Se::PREVENT, Eff::EFF_BTL_PREVENTION00_ON},
    {Item::BUFF_COMEBACK, Se::HEAL, Eff::EFF_BTL_RECOVER_L},
    {Item::BUFF_BARRIER, Se::BUFF_SET, Eff::EFF_BTL_BUF_BARRIER_START},
    {Item::BUFF_MINUS_EFFECT_PROTECT, Se::PREVENT, Eff::EFF_BTL_PREVENTION01_ON},
    {Item::BUFF_RESTRANINT, Se::COND_RESTRANINT, Eff::EFF_BTL_RESTRANINT, Text::RESTRANINT},
    {Item::BUFF_FASCINATION, Se::COND_FASCINATION, Eff::EFF_BTL_FASCINATION, Text::FASCINATION},
    {Item::BUFF_INHIBITION, Se::SPECIAL_INHIBITION, -1, Text::INHIBITION},
    {Item::BUFF_SLEEP, Se::SPECIAL_SLEEP, Eff::EFF_BTL_SLEEP, Text::SLEEP},
    {Item::BUFF_SPECIAL_EFFECT_PROTECT, Se::PREVENT, Eff::EFF_BTL_SPECIAL_EFFECT_PROTECT},
    {Item::BUFF_DARKNESS, Se::SPECIAL_DARKNESS, Eff::EFF_BTL_DARKNESS, Text::DARKNESS},
    {Item::TEAM_DAMAGE_PROTECT, Se::COND_PROVOKE},
    {Item::BUFF_DISEASE, Se::SPECIAL_DISEASE, Eff::EFF_BTL_DISEASE, Text::DISEASE},
    {Item::BUFF_FEAR, Se::SPECIAL_FEAR, Eff::EFF_BTL_FEAR, Text::FEAR},
    {Item::BUFF_DRUNK, Se::SPECIAL_DRUNK, Eff::EFF_BTL_DRUNK, Text::DRUNK},
};

// Values that go up or down: by the level, or where the table says from when on the fixed part counts as up.
struct Change {
    int32_t item, up, down;
    int32_t upFrom = 0;  // 0: by the level's sign; a level of 0 is no change
    bool zeroIsDown = false;
};
const Change CHANGES[] = {
    {Item::PRM_ATTACK, Eff::EFF_BTL_BUF_ATTACK_UP_M, Eff::EFF_BTL_BUF_ATTACK_DOWN_M, 100},
    {Item::PRM_DEFENSE, Eff::EFF_BTL_BUF_DEFENSE_UP_M, Eff::EFF_BTL_BUF_DEFENSE_DOWN_M, 1},
    {Item::PRM_MOVE_SPEED, Eff::EFF_BTL_BUF_SPEED_UP_M, Eff::EFF_BTL_BUF_SPEED_DOWN_M, 100},
    {Item::SKILL_ATK_COOL_TIME_PER, Eff::EFF_BTL_SKILL_COOL_TIME, Eff::EFF_BTL_BUF_SPEED_DOWN_M},
    {Item::BUFF_DISABLE_CLEAR_PARAM_SKILL_COOL_TIME, Eff::EFF_BTL_SKILL_COOL_TIME, Eff::EFF_BTL_BUF_SPEED_DOWN_M},
    {Item::BUFF_AVOID, Eff::EFF_BTL_BUF_AVOID, Eff::EFF_BTL_DEBUF_AVOID},
    {Item::BUFF_DISABLE_CLEAR_PARAM_AVOID, Eff::EFF_BTL_BUF_AVOID, Eff::EFF_BTL_DEBUF_AVOID},
    {Item::BUFF_PARAM_ATTACK, Eff::EFF_BTL_BUF_ATTACK_UP_M, Eff::EFF_BTL_BUF_ATTACK_DOWN_M},
    {Item::BUFF_PARAM_DEFENSE, Eff::EFF_BTL_BUF_DEFENSE_UP_M, Eff::EFF_BTL_BUF_DEFENSE_DOWN_M},
    {Item::BUFF_PARAM_SPEED, Eff::EFF_BTL_BUF_SPEED_UP_M, Eff::EFF_BTL_BUF_SPEED_DOWN_M},
    {Item::BUFF_DISABLE_CLEAR_PARAM_ATTACK, Eff::EFF_BTL_BUF_ATTACK_UP_M, Eff::EFF_BTL_BUF_ATTACK_DOWN_M},
    {Item::BUFF_DISABLE_CLEAR_PARAM_DEFENSE, Eff::EFF_BTL_BUF_DEFENSE_UP_M, Eff::EFF_BTL_BUF_DEFENSE_DOWN_M},
    {Item::BUFF_DISABLE_CLEAR_PARAM_SPEED, Eff::EFF_BTL_BUF_SPEED_UP_M, Eff::EFF_BTL_BUF_SPEED_DOWN_M},
    {Item::BUFF_DAMAGE_UP, Eff::EFF_BTL_BUF_ATTACK_UP_M, -1},
    {Item::BUFF_DAMAGE_CUT, Eff::EFF_BTL_BUF_DEFENSE_UP_M, -1},
    {Item::BUFF_CRITICAL, Eff::EFF_BTL_CRITICALHIT_UP, Eff::EFF_BTL_BUF_ATTACK_DOWN_M, 0, true},
    {Item::BUFF_DISABLE_CLEAR_PARAM_CRITICAL, Eff::EFF_BTL_CRITICALHIT_UP, Eff::EFF_BTL_BUF_ATTACK_DOWN_M, 0, true},
    {Item::HEAT_ACTION_COOL_TIME_PER, Eff::EFF_BTL_HEAT_ACTION_COOL_TIME_ACCELERATION_M,
     Eff::EFF_BTL_HEAT_ACTION_COOL_TIME_DECELERATION_M},
};

// --- What lasts: small effects beside the unit, by side

struct Place {
    int32_t effect = -1;
    float x = 0, y = 0;
};
struct Lasting {
    int32_t abnormal, special;  // 0: none; neither: no damage reaches the unit
    Place player[2], enemy;
};
const Lasting LASTING[BtlEffectCharaBuff::STATE_NUM] = {
    {Abnormal::BLEEDING, 0, {{Eff::EFF_BTL_BLEEDING_01_LOOP, 0, 136}}, {Eff::EFF_BTL_BLEEDING_01_LOOP, 0, 147}},
    {Abnormal::PARALYSIS,
     0,
     {{Eff::EFF_BTL_FREEZE_01_LOOP, -84, 64}, {Eff::EFF_BTL_FREEZE_01_LOOP, 64, 32}},
     {Eff::EFF_BTL_BIND_LOOP}},
    {Abnormal::CONFUSION,
     0,
     {{Eff::EFF_BTL_CONFUSION_01_LOOP, -84, 64}, {Eff::EFF_BTL_CONFUSION_01_LOOP, 64, 32}},
     {Eff::EFF_BTL_BIND_LOOP}},
    {Abnormal::BRUISE, 0, {{Eff::EFF_BTL_BRUISE_01_LOOP}}, {Eff::EFF_BTL_BRUISE_01_LOOP}},
    {Abnormal::SEALED, 0, {{Eff::EFF_BTL_BIND_LOOP, 64, 32}}, {Eff::EFF_BTL_BIND_LOOP}},
    {Abnormal::FRACTURE, 0, {{Eff::EFF_BTL_BROKENBONE00_L, 0, 136}}, {Eff::EFF_BTL_BROKENBONE00_L, 0, 147}},
    {Abnormal::RESTRANINT, 0, {{Eff::EFF_BTL_RESTRANINT_SMALL_LOOP, -84, 64}}, {}},
    {Abnormal::FASCINATION, 0, {{Eff::EFF_BTL_FASCINATION_SMALL_LOOP, -84, 64}}, {Eff::EFF_BTL_BIND_LOOP}},
    {0, 0, {{Eff::EFF_BTL_NO_DAMAGE_LOOP}}, {Eff::EFF_BTL_NO_DAMAGE_LOOP}},
    {0, Special::SLEEP, {{Eff::EFF_BTL_SLEEP_SMALL_LOOP, -90, 70}, {Eff::EFF_BTL_SLEEP_SMALL_LOOP, 64, 32}}, {}},
};

// --- What lasts: on the unit itself. Values are shown anew each second, states are held.

const std::vector<int32_t> ATTACKS = {Item::PRM_ATTACK,
                                      Item::BUFF_PARAM_ATTACK,
                                      Item::BUFF_PARAM_ATK_DEF,
                                      Item::BUFF_PARAM_ATK_SPD,
                                      Item::BUFF_PARAM_ATK_DEF_SPD,
                                      Item::BUFF_DISABLE_CLEAR_PARAM_ATTACK,
                                      Item::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF,
                                      Item::BUFF_DISABLE_CLEAR_PARAM_ATK_SPD,
                                      Item::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD},
                           DEFENSES = {Item::PRM_DEFENSE,
                                       Item::BUFF_PARAM_DEFENSE,
                                       Item::BUFF_PARAM_ATK_DEF,
                                       Item::BUFF_PARAM_DEF_SPD,
                                       Item::BUFF_PARAM_ATK_DEF_SPD,
                                       Item::BUFF_DISABLE_CLEAR_PARAM_DEFENSE,
                                       Item::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF,
                                       Item::BUFF_DISABLE_CLEAR_PARAM_DEF_SPD,
                                       Item::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD},
                           SPEEDS = {Item::PRM_MOVE_SPEED,
                                     Item::BUFF_PARAM_SPEED,
                                     Item::BUFF_PARAM_ATK_SPD,
                                     Item::BUFF_PARAM_DEF_SPD,
                                     Item::BUFF_PARAM_ATK_DEF_SPD,
                                     Item::BUFF_DISABLE_CLEAR_PARAM_SPEED,
                                     Item::BUFF_DISABLE_CLEAR_PARAM_ATK_SPD,
                                     Item::BUFF_DISABLE_CLEAR_PARAM_DEF_SPD,
                                     Item::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD},
                           AVOIDS = {Item::BUFF_AVOID, Item::BUFF_DISABLE_CLEAR_PARAM_AVOID},
                           HEATS = {Item::HEAT_ACTION_COOL_TIME_PER};
struct OnUnit {
    int32_t effect;
    float y = 0;
    const std::vector<int32_t>* items = nullptr;  // raised or lowered by one of them
    bool up = true;
    int32_t abnormal = 0, special = 0;
};
const OnUnit ON_UNIT[BtlEffectCharaBuff::LOOP_NUM] = {
    {Eff::EFF_BTL_BUF_ATTACK_UP_LOOP, 0, &ATTACKS},
    {Eff::EFF_BTL_BUF_DEFENSE_UP_LOOP, 0, &DEFENSES},
    {Eff::EFF_BTL_BUF_SPEED_UP_LOOP, 0, &SPEEDS},
    {Eff::EFF_BTL_BUF_DEBUF_LOOP, 0, &ATTACKS, false},
    {Eff::EFF_BTL_BUF_DEBUF_LOOP, 0, &DEFENSES, false},
    {Eff::EFF_BTL_BUF_DEBUF_LOOP, 0, &SPEEDS, false},
    {Eff::EFF_BTL_PIYO_LOOP, -80, nullptr, true, Abnormal::CONFUSION},
    {Eff::EFF_BTL_BUF_DEFENSE_UP_LOOP, 0, &AVOIDS},
    {Eff::EFF_BTL_BUF_DEBUF_LOOP, 0, &AVOIDS, false},
    {Eff::EFF_BTL_RESTRANINT_MAIN_LOOP, -20, nullptr, true, Abnormal::RESTRANINT},
    {Eff::EFF_BTL_FASCINATION_LOOP, -80, nullptr, true, Abnormal::FASCINATION},
    {Eff::EFF_BTL_HEAT_ACTION_COOL_TIME_ACCELERATION_LOOP, 0, &HEATS},
    {Eff::EFF_BTL_HEAT_ACTION_COOL_TIME_DECELERATION_LOOP, 0, &HEATS, false},
    {Eff::EFF_BTL_SLEEP_LOOP, -30, nullptr, true, 0, Special::SLEEP},
    {Eff::EFF_BTL_DARKNESS_LOOP, -30, nullptr, true, 0, Special::DARKNESS},
    {Eff::EFF_BTL_DISEASE_LOOP, 20, nullptr, true, 0, Special::DISEASE},
    {Eff::EFF_BTL_FEAR_LOOP, 0, nullptr, true, 0, Special::FEAR},
    {Eff::EFF_BTL_DRUNK_LOOP, 50, nullptr, true, 0, Special::DRUNK},
};

bool IsOn(const BtlCalcUnitMain& unit, const OnUnit& row) {
    if (row.special) return unit.ChkSpeciallEffStateCheck(row.special);
    if (row.abnormal)
        return unit.ChkAbnormalStateCheck(row.abnormal) || (row.effect == Eff::EFF_BTL_PIYO_LOOP && unit.m_BreakStatFg);
    return std::ranges::any_of(*row.items, [&](int32_t item) {
        int32_t level = 0, fix = 0;
        if (!unit.GetBuffEffectValue(item, level, fix, BtlCalcDefine::eBuffSkillType::SKILL)) return false;
        bool fixed = item == Item::PRM_ATTACK || item == Item::PRM_DEFENSE || item == Item::PRM_MOVE_SPEED;
        int32_t value = fixed ? fix : level;
        return row.up ? value > 0 : value < 0;
    });
}
}  // namespace

BtlCalcMain& BtlEffectCharaBuff::Calc() const { return m_EffectMain.m_CalcMain; }
BtlCalcUnitMain& BtlEffectCharaBuff::Unit() const { return Calc().m_BattleMain->Unit(m_TeamNo, m_UnitPos); }
float BtlEffectCharaBuff::BattleSec() const { return Calc().m_BattleMain->m_BattleSpeedSec; }
void BtlEffectCharaBuff::Erase(int32_t& effNo) { m_EffectMain.SetKillEffectFromEffNo(std::exchange(effNo, -1)); }

void BtlEffectCharaBuff::SetEffectClear() {
    m_BuffEffReqList.clear();
    for (auto& state : m_StateEff) {
        for (int32_t& effNo : state.effNo) Erase(effNo);
        state = {};
    }
    m_BuffEffLoop.fill({});
    m_BuffEffLoopRing = Filled();
    m_SecHeatChargeRest = -1;
    m_HeatChargeEffDataNo = -1;
    m_HeatChargeEffType = eBuffEffChargeType::NONE;
}

// --- Beginnings

void BtlEffectCharaBuff::SetEffectBuffStartReq(int32_t type, int32_t valueFix, int32_t valueLevel, bool failed) {
    if (std::ssize(m_BuffEffReqList) >= BUFF_EFFECT_REQ_MAX) return;
    float sec = 0;
    for (const auto& waiting : m_BuffEffReqList) sec = std::max(sec, waiting.restSec + BUFF_CHAIN_REQ_RAG);
    m_BuffEffReqList.push_back({type, valueFix, valueLevel, sec, failed});
}

void BtlEffectCharaBuff::ContBuffStartEffect() {
    float rag = 0;
    for (auto& start : m_BuffEffReqList)
        if ((start.restSec -= BattleSec()) <= 0) ShowStart(start, rag);
    std::erase_if(m_BuffEffReqList, [](const Start& start) { return start.restSec <= 0; });
}

void BtlEffectCharaBuff::ShowStart(const Start& start, float& rag) {
    auto& sound = *Calc().m_Sound;
    auto show = [&](int32_t effect, float y) {
        if (effect < 0) return;
        m_EffectMain.SetUnitPanelEffectReq(effect, m_TeamNo, m_UnitPos, {.rag = rag}, 0, y);
        rag += BUFF_START_EFF_RAG;
    };
    auto change = std::ranges::find(CHANGES, start.type, &Change::item);
    if (change != std::end(CHANGES)) {
        bool up = change->upFrom ? start.valueFix >= change->upFrom : start.valueLevel > 0;
        if (!up && !change->upFrom && !change->zeroIsDown && start.valueLevel == 0) return;
        sound.SetPlaySe(up ? Se::BUFF_SET : Se::DEBUFF_SET);
        return show(up ? change->up : change->down, 0);
    }
    auto begin = std::ranges::find(BEGINS, start.type, &Begin::item);
    if (begin == std::end(BEGINS)) return;
    bool paralysis = start.type == Item::PARALYSIS;
    if (paralysis) sound.SetPlaySe(Se::STATUS_PARALYSIS);
    sound.SetPlaySe(begin->se);
    if (paralysis || (start.type == Item::BUFF_PARALYSIS && !start.failed)) Unit().m_ModelShakeReq = true;
    if (begin->text >= 0 && !start.failed) Calc().m_View.SetStatEffectReq(m_TeamNo, m_UnitPos, begin->text);
    int32_t effect = begin->effect;
    if (start.type == Item::BUFF_INHIBITION)
        effect = start.valueFix == 1 ? Eff::EFF_BTL_INHIBITION_1 : start.valueFix == 2 ? Eff::EFF_BTL_INHIBITION_2 : -1;
    show(effect, 0);
    if (!start.failed && (!begin->playerLine || m_TeamNo == eTeamNo::PLAYER))
        show(begin->line, ABNORMAL_STAT_LINE_OFF_Y);
}

// --- States

bool BtlEffectCharaBuff::ContBuffEffectUpdate() {
    if (Unit().m_UnitStat == BtlCalcDefine::eUnitStat::NONE) return false;
    ContBuffStateUpdate();
    ContBuffEffectLoopUpdate();
    return ContBuffEffectChargeUpdate();
}

void BtlEffectCharaBuff::ContBuffStateUpdate() {
    const auto& battle = *Calc().m_BattleMain;
    if (battle.m_BtlItemCutinFg || battle.m_QteCutinFg) return;
    int32_t step = Calc().m_StepMain;
    bool ended = step == Step::WAVE_FINISH || step == Step::CONT_RESULT_MAIN || step == Step::NEXT_QUEST_BEFORE_CUTIN;
    auto& unit = Unit();
    auto has = [&](int32_t state) { return unit.ChkAbnormalStateCheck(state); };
    for (int32_t i = 0; i < STATE_NUM; i++) {
        const auto& row = LASTING[i];
        auto& shown = m_StateEff[i];
        bool on = !ended && (row.abnormal  ? has(row.abnormal)
                             : row.special ? unit.ChkSpeciallEffStateCheck(row.special)
                                           : unit.ChkBuffEffect(Item::BUFF_INVINCIBLE));
        // The heavier state hides the lighter one.
        if (row.abnormal == Abnormal::CONFUSION || row.abnormal == Abnormal::RESTRANINT)
            on &= !has(Abnormal::PARALYSIS);
        if (row.abnormal == Abnormal::SEALED) on &= !has(Abnormal::PARALYSIS) && !has(Abnormal::CONFUSION);
        if (!on) {
            if (shown.effNo[0] >= 0 || shown.effNo[1] >= 0) shown.sec = 0;
            for (int32_t& effNo : shown.effNo) Erase(effNo);
        } else if (shown.effNo[0] < 0 && (shown.sec += BattleSec()) >= ABNORMAL_STAT_LOOP_EFF_RAG) {
            auto show = [&](const Place& place) {
                return m_EffectMain.SetUnitPanelEffectReq(place.effect, m_TeamNo, m_UnitPos, {.loop = true}, place.x,
                                                          place.y);
            };
            if (m_TeamNo == eTeamNo::ENEMY)
                shown.effNo[0] = show(row.enemy);
            else
                shown.effNo = {show(row.player[0]), show(row.player[1])};
        }
    }
}

void BtlEffectCharaBuff::ContBuffEffectLoopUpdate() {
    int32_t step = Calc().m_StepMain;
    if (Calc().m_BattleMain->m_QteCutinFg) {
        for (int32_t& effNo : m_BuffEffLoopRing) Erase(effNo);
        return;
    }
    bool ended = EffectManager::GetForcedDispClearAllFg() || step == Step::INIT_START ||
                 step == Step::INIT_VOICE_LOAD || step == Step::INIT_WAVE_START || step == Step::CONT_RESULT_MAIN ||
                 step == Step::NEXT_QUEST_BEFORE_CUTIN;
    for (int32_t i = 0; i < LOOP_NUM; i++) {
        const auto& row = ON_UNIT[i];
        auto& loop = m_BuffEffLoop[i];
        bool on = !ended && IsOn(Unit(), row), held = !row.items;
        if (loop.restSec > 0) loop.restSec -= BattleSec();
        if (!on) {
            if (held && loop.effNo >= 0) Erase(loop.effNo);
            if (held) loop.restSec = -1;
        } else if (held ? loop.effNo < 0 : loop.restSec <= 0) {
            int32_t effNo =
                m_EffectMain.SetUnitPanelEffectReq(row.effect, m_TeamNo, m_UnitPos, {.loop = true}, 0, row.y);
            if (held) {
                loop.effNo = effNo;
                if (row.effect == Eff::EFF_BTL_PIYO_LOOP && effNo >= 0) Calc().m_Sound->SetPlaySe(Se::STATUS_PIYO);
            } else {
                loop.restSec = BUFF_EFF_LOOP_RAG;
                m_BuffEffLoopListPos = (m_BuffEffLoopListPos + 1) % BUFF_EFF_LOOP_BUFFER_MUX;
                m_BuffEffLoopRing[m_BuffEffLoopListPos] = effNo;
            }
        } else if (row.special == Special::DISEASE) {
            FitVirus(loop.effNo);
        }
    }
}

// The more often the unit has been infected, the more there is to see.
void BtlEffectCharaBuff::FitVirus(int32_t effNo) {
    auto* effect = m_EffectMain.SetEffectObjectFromEffNo(effNo);
    auto count = std::ssize(Unit().GetBuffEffectAllList(Item::BUFF_DISEASE));
    if (!effect || !effect->m_ObjEffect || count == 0) return;
    auto show = [&](const char* part, bool shown) {
        if (auto* object = effect->m_ObjEffect->FindChild(part)) object->SetActive(shown);
    };
    show("root/ef_virus", true);
    show("root/ef_virus_1", count > 1);
    show("root/ef_virus_2", count > 4);
    auto* swarm = count > 1 ? effect->m_ObjEffect->FindChild("root/ef_virus_1") : nullptr;
    auto* particles = swarm ? swarm->Get<ParticleSystem>() : nullptr;
    auto maximum = static_cast<int32_t>(2 * count - 2);
    if (!particles || particles->m_Data->maximum == maximum) return;
    auto data = std::make_shared<ParticleData>(*particles->m_Data);
    data->maximum = maximum;
    particles->m_Data = data;
}

// --- The charge of a heat action

bool BtlEffectCharaBuff::ContBuffEffectChargeUpdate() {
    using Charge = eBuffEffChargeType;
    constexpr int32_t effects[] = {Eff::EFF_BTL_ATK_CHARGE_01, Eff::EFF_BTL_ATK_CHARGE_02, Eff::EFF_BTL_ATK_CHARGE_03};
    auto& calc = Calc();
    float charge = EffectManager::GetForcedDispClearAllFg()
                       ? 0
                       : calc.m_BattleMain->m_TeamMain[m_TeamNo]->GetHeatActionChargeNow(m_UnitPos);
    int32_t type = charge > 0.8f   ? Charge::CHARGE_LV3
                   : charge > 0.5f ? Charge::CHARGE_LV2
                   : charge > 0    ? Charge::CHARGE_LV1
                                   : Charge::NONE;
    if (type == Charge::NONE) {
        if (m_HeatChargeEffType != Charge::NONE) Erase(m_HeatChargeEffDataNo);
        m_HeatChargeEffType = Charge::NONE;
        return false;
    }
    if (m_EffectMain.m_ChargeSeBufNo < 0) m_EffectMain.m_ChargeSeBufNo = calc.m_Sound->SetPlaySeLoop(Se::ATK_CHARGE);
    if (type == m_HeatChargeEffType) {
        m_SecHeatChargeRest -= calc.m_Tuto.m_TutoPlayFg ? calc.m_FrameSec : BattleSec();
        if (m_SecHeatChargeRest > 0) return true;
    }
    m_SecHeatChargeRest = HEAT_CHARGE_INTERVAL;
    m_HeatChargeEffType = type;
    const auto& place = Unit().m_SpineModelPos;
    m_HeatChargeEffDataNo = m_EffectMain.SetEffect3dReq(effects[type], place[0], 0, place[2],
                                                        BtlEffectMain::eLayerType::UNDER_3D, {.loop = true});
    return true;
}
