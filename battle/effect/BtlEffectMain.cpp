/*
 * Puts a battle's effects on the screen through a table of requests. A caller's request takes a
 * free slot and gets a number, waits out its delay in battle time, and is then turned into an
 * object by the EffectManager. The number is the caller's only handle for moving, pausing or
 * ending the effect later. ContMain drives all of this once a frame: it lets the units' buff
 * objects make their requests, starts those that are due, and frees the slots of effects that have
 * ended. The weather runs beside the table, as one layout with its own name and start flag.
 */
#include "battle/effect/BtlEffectMain.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/effect/BtlEffectCharaBuff.h"
#include "battle/effect/BtlSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "engine/base/Random.h"
#include "framework/util/UtilMath.h"
#include "game/UtilGame.h"
#include "presentation/EffectDefine.h"
#include "presentation/EffectManager.h"
#include "story/GameEventScriptDefine.h"
#include "ui/GameUiObject.h"

namespace {
using Eff = EffectDefine;
using Item = BtlCalcDefine::eSkillEffItem;
using Layer = BtlEffectMain::eLayerType;
// LINE_RAG parts the traces of one attack, DEAD_RAG delays a death, HIT_RANGE is how far a hit may
// lie from the unit on either axis, and OVERLAP_RANGE is how near two places must be to count as
// the same.
constexpr float LINE_RAG = 0.1f, DEAD_RAG = 0.25f, HIT_RANGE = 100, OVERLAP_RANGE = 5;

// The layouts of the weathers, by their place among the effects of a story.
constexpr const char* WEATHERS[] = {"lenz",      "lenz_dirt", "",         "glass_01", "glass_02", "rain_01",
                                    "rain_02",   "snow",      "smoke_01", "smoke_02", "smoke_03", "splash_01",
                                    "splash_02", "splash_03", "thund_01", "thund_02", "focus"};

// How long the trace between two places is: short, middle, long. By the player's, then the enemy's place.
constexpr int32_t TRACE_LENGTH[5][5] = {
    {1, 1, 2, 0, 2}, {1, 0, 1, 1, 2}, {0, 1, 1, 1, 1}, {1, 1, 0, 2, 1}, {1, 2, 1, 2, 0}};
// The row is picked by a bool, so 0 is the player attacking and 1 the enemy; the column is the
// value from TRACE_LENGTH.
constexpr int32_t TRACES[2][3] = {
    {Eff::EFF_BTL_AT_SLASH_P_01_SHORT, Eff::EFF_BTL_AT_SLASH_P_01_MIDDLE, Eff::EFF_BTL_AT_SLASH_P_01_LONG},
    {Eff::EFF_BTL_AT_SLASH_E_01_SHORT, Eff::EFF_BTL_AT_SLASH_E_01_MIDDLE, Eff::EFF_BTL_AT_SLASH_E_01_LONG}};

// The mark of a hit: by the kind of skill, then whether the blow was usual, strong or weak against its target.
constexpr int32_t HITS[3][3] = {
    {Eff::EFF_BTL_AT_HIT_BLOW_NORMAL, Eff::EFF_BTL_AT_HIT_BLOW_WEAK, Eff::EFF_BTL_AT_HIT_BLOW_RESIST},
    {Eff::EFF_BTL_AT_HIT_SKILL_NORMAL, Eff::EFF_BTL_AT_HIT_SKILL_WEAK, Eff::EFF_BTL_AT_HIT_SKILL_RESIST},
    {Eff::EFF_BTL_AT_HIT_HEAT_NORMAL, Eff::EFF_BTL_AT_HIT_HEAT_WEAK, Eff::EFF_BTL_AT_HIT_HEAT_RESIST}};

// What raises several values at once is shown as one effect each.
struct Combined {
    int32_t effect;
    std::vector<int32_t> parts;
};
// An effect that is not listed here goes to the unit's buff object as it is.
const Combined COMBINED[] = {
    {Item::BUFF_PARAM_ATK_DEF, {Item::BUFF_PARAM_ATTACK, Item::BUFF_PARAM_DEFENSE}},
    {Item::BUFF_PARAM_ATK_SPD, {Item::BUFF_PARAM_ATTACK, Item::BUFF_PARAM_SPEED}},
    {Item::BUFF_PARAM_DEF_SPD, {Item::BUFF_PARAM_DEFENSE, Item::BUFF_PARAM_SPEED}},
    {Item::BUFF_PARAM_ATK_DEF_SPD, {Item::BUFF_PARAM_ATTACK, Item::BUFF_PARAM_DEFENSE, Item::BUFF_PARAM_SPEED}},
    {Item::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF,
     {Item::BUFF_DISABLE_CLEAR_PARAM_ATTACK, Item::BUFF_DISABLE_CLEAR_PARAM_DEFENSE}},
    {Item::BUFF_DISABLE_CLEAR_PARAM_ATK_SPD,
     {Item::BUFF_DISABLE_CLEAR_PARAM_ATTACK, Item::BUFF_DISABLE_CLEAR_PARAM_SPEED}},
    {Item::BUFF_DISABLE_CLEAR_PARAM_DEF_SPD,
     {Item::BUFF_DISABLE_CLEAR_PARAM_DEFENSE, Item::BUFF_DISABLE_CLEAR_PARAM_SPEED}},
    {Item::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD,
     {Item::BUFF_DISABLE_CLEAR_PARAM_ATTACK, Item::BUFF_DISABLE_CLEAR_PARAM_DEFENSE,
      Item::BUFF_DISABLE_CLEAR_PARAM_SPEED}},
};
}  // namespace

// Each buff object keeps a reference to this one and sends its requests through it, so none may
// outlive it.
BtlEffectMain::BtlEffectMain(BtlCalcMain& calcMain) : m_CalcMain(calcMain) {
    for (int32_t team = 0; team < 2; team++)
        for (int32_t pos = 0; pos < 5; pos++) m_CharaBuff[team][pos] = New<BtlEffectCharaBuff>(*this, team, pos);
}
BtlEffectMain::~BtlEffectMain() = default;

BtlCalcUnitMain& BtlEffectMain::Unit(int32_t teamNo, int32_t unitPos) const {
    return m_CalcMain.m_BattleMain->Unit(teamNo, unitPos);
}

void BtlEffectMain::SetRelease() {
    // ContMain sets this speed from the battle's setting in each frame; it belongs to the
    // EffectManager, so without the reset it would stay after the battle.
    EffectManager::SetEffectSpeed(1);
    ReleaseBgEffect();
}

// --- Requests

int32_t BtlEffectMain::SetReq(EffRequest request) {
    // A type of -1 marks a free slot, which is why a request with a negative type is refused. With
    // a full table the request is dropped. Both cases return -1, a number that the methods taking
    // one ignore.
    auto free = std::ranges::find(m_EffRequest, -1, &EffRequest::m_EffectType);
    if (free == m_EffRequest.end() || request.m_EffectType < 0) return -1;
    // Numbers count up and are not tied to the slot, so a number kept from an ended effect does
    // not match the next one in the same slot.
    request.m_EffectNo = m_EffectNo++;
    *free = std::move(request);
    return free->m_EffectNo;
}

int32_t BtlEffectMain::SetEffectCanvasReq(int32_t type, float x, float y, int32_t layer, const BtlEffectLook& look) {
    return SetReq({.m_PosX = x, .m_PosY = y, .m_Look = look, .m_EffectType = type, .m_LayerType = layer});
}

int32_t BtlEffectMain::SetEffect3dReq(int32_t type, float x, float y, float z, int32_t layer,
                                      const BtlEffectLook& look) {
    constexpr float UNDER_Y = 1000;  // the lower field lies above the other one
    // The shift is built into the stored position. SetEffectPosFromEffNo does not add it, so
    // whoever moves such an effect later has to include it in y.
    if (layer == Layer::UNDER_3D) y += UNDER_Y;
    return SetReq({.m_PosX = x, .m_PosY = y, .m_PosZ = z, .m_Look = look, .m_EffectType = type, .m_LayerType = layer});
}

int32_t BtlEffectMain::SetEnemyModelEffect3dReq(int32_t type, int32_t unitPos, bool low) {
    // Only x and z come from the model; the height is 0, or 1000 on the lower field after the
    // shift.
    const auto& place = Unit(eTeamNo::ENEMY, unitPos).m_SpineModelPos;
    return SetEffect3dReq(type, place[0], 0, place[2], low ? Layer::UNDER_3D : Layer::ON_3D, {});
}

int32_t BtlEffectMain::SetUnitPanelEffectReq(int32_t type, int32_t teamNo, int32_t unitPos, const BtlEffectLook& look,
                                             float offX, float offY, float rangeX, float rangeY) {
    // The place is read now and not when the effect starts, so a delayed effect appears where the
    // unit was at the time of the request. Offset and scatter are added once, and a range of 0
    // scatters nothing.
    const auto& place = Unit(teamNo, unitPos).m_EffectBasePos;
    auto scatter = [](float range) { return range > 0 ? RandomFloat(-range, range) : 0; };
    return SetEffectCanvasReq(type, place[0] + offX + scatter(rangeX), place[1] + offY + scatter(rangeY),
                              Layer::ON_CANVAS_UI, look);
}

template <class F>
void BtlEffectMain::ForNumber(int32_t effNo, F act) {
    // Acts only on a request that has been started, since before that there is no object. The test
    // of the type keeps out empty slots, whatever number they hold.
    if (effNo < 0) return;
    for (auto& request : m_EffRequest)
        if (request.m_EffectNo == effNo && request.m_EffectType >= 0 && request.m_Object) act(request);
}

void BtlEffectMain::SetKillEffectFromEffNo(int32_t effNo) {
    // A started effect is only asked to end; its slot stays taken until ContMain finds the object
    // gone. One that still waits has no object, so the second loop empties its slot and it never
    // appears.
    ForNumber(effNo, [](EffRequest& request) { request.m_Object->SetEraseReq(); });
    for (auto& request : m_EffRequest)
        if (effNo >= 0 && request.m_EffectNo == effNo && !request.m_Object) request = {};  // it waits for its delay
}
// Null for -1, for an unknown number and for a request that has not started yet.
EffectObject* BtlEffectMain::SetEffectObjectFromEffNo(int32_t effNo) {
    EffectObject* found = nullptr;
    ForNumber(effNo, [&](EffRequest& request) { found = request.m_Object; });
    return found;
}
// False also while the request waits for its delay, so false alone does not tell that the effect
// is over.
bool BtlEffectMain::ChkEffectAliveFromEffNo(int32_t effNo) {
    auto* effect = SetEffectObjectFromEffNo(effNo);
    return effect && effect->ChkAlive();
}
// A request that still waits is not moved and starts at the place it was made with.
void BtlEffectMain::SetEffectPosFromEffNo(int32_t effNo, float x, float y, float z) {
    ForNumber(effNo, [&](EffRequest& request) { request.m_Object->SetPos(x, y, z); });
}
void BtlEffectMain::SetEffectPosOnCanvasFromEffNo(int32_t effNo, float x, float y) {
    ForNumber(effNo, [&](EffRequest& request) { EffectManager::SetEffectPosOnCanvas(request.m_Object, x, y); });
}
void BtlEffectMain::SetEffectPause(int32_t effNo, bool pause) {
    // Going on restores the speed from the request's look, not plain 1. A waiting request is not
    // touched, and its delay runs on.
    ForNumber(effNo, [&](EffRequest& request) { request.m_Object->SetPlaySpeed(pause ? 0 : request.m_Look.speed); });
}

void BtlEffectMain::SetRagEffectClearAll() {
    // The delay is counted down in place, so one above 0 means that the request has not started;
    // effects on the screen stay. A request without delay that ContMain has not reached yet stays
    // too.
    for (auto& request : m_EffRequest)
        if (request.m_Look.rag > 0) request = {};
}
void BtlEffectMain::SetEffectKillLoopOther() {
    for (auto& request : m_EffRequest) {
        // Spares loops and whatever still waits. m_DispReq is set only once there is an object, so
        // the object needs no test. The slot is freed at once, and the number no longer reaches
        // the fading effect.
        if (!request.m_DispReq || request.m_Look.loop) continue;
        request.m_Object->SetEraseReq();
        request = {};
    }
}
// The numbers go on: one that somebody has kept must not end a new effect.
void BtlEffectMain::SetEffectClear() {
    // This only forgets the requests; objects already on the screen are deleted by the
    // EffectManager call that ContMain makes first.
    m_EffRequest.fill({});
    for (auto& team : m_CharaBuff)
        for (auto& buff : team) buff->SetEffectClear();
}

// --- Each frame

void BtlEffectMain::ContMain() {
    auto& battle = *m_CalcMain.m_BattleMain;
    // While a tower battle waits in this step nothing moves on: delays stand still and a wanted
    // clearing is left for later.
    if (m_CalcMain.GetBattleKind() == eBattleKind::TOWER &&
        m_CalcMain.m_StepMain == BtlCalcMain::eStepMain::CONT_CONTINUE_MAIN)
        return;
    // Comes before the loop over the requests, so that what the buffs ask for without delay starts
    // in this same frame.
    ContUnitBuffEffect();
    UpdateBgEffect();
    for (auto& request : m_EffRequest) {
        // With a delay of 0.25 and steps of 0.1 the rest goes 0.15, 0.05, -0.05, and the effect
        // starts in the third frame. m_DispReq keeps it from being started again in the next one.
        if (request.m_Look.rag > 0) request.m_Look.rag -= battle.m_BattleSpeedSec;
        if (request.m_Look.rag <= 0 && request.m_EffectType >= 0 && !request.m_DispReq) SetEffectStart(request);
    }
    // The exchange takes the wish back, so it is carried out once. Coming after the starts, it
    // also removes what was started in this frame.
    if (std::exchange(m_ClearAllReq, false)) {
        EffectManager::SetEffectDeleteAll();
        SetEffectClear();
    }
    // Frees the slots of effects that have ended by themselves or on request; without this the
    // table would fill up and SetReq would refuse new ones.
    for (auto& request : m_EffRequest)
        if (request.m_DispReq && !request.m_Object->ChkObjNotNull()) request = {};
    EffectManager::SetEffectSpeed(battle.m_Setting->m_PlaySpeedRate);
}

void BtlEffectMain::SetEffectStart(EffRequest& request) {
    const auto& look = request.m_Look;
    float x = request.m_PosX, y = request.m_PosY;
    auto turn = [&] { return Quat::RotZ(look.euler); };
    int32_t type = request.m_EffectType;
    switch (request.m_LayerType) {
        case Layer::ON_CANVAS_UI:
            request.m_Object = EffectManager::SetEffectReqOnCanvas(type, x, y, look.euler, look.scale);
            break;
        case Layer::UNDER_CANVAS_UI:
            request.m_Object = EffectManager::SetEffectReqUnderCanvas(type, x, y, look.euler, look.scale);
            break;
        // This layer is given no scale, so the look's scale has no effect here.
        case Layer::SPINE:
            request.m_Object = EffectManager::SetEffectReqSpine(type, {x, y, request.m_PosZ}, turn());
            break;
        // Both 3D layers come here; the last argument tells the lower field from the upper one.
        default:
            request.m_Object = EffectManager::SetEffectReq(type, {x, y, request.m_PosZ}, turn(), look.scale,
                                                           request.m_LayerType == Layer::UNDER_3D);
    }
    if (!request.m_Object) {  // nobody has drawn it: it would be tried for ever
        request = {};
        return;
    }
    request.m_Object->SetPlaySpeed(look.speed);
    request.m_DispReq = true;
}

void BtlEffectMain::ContUnitBuffEffect() {
    for (auto& team : m_CharaBuff)
        for (auto& buff : team) buff->ContBuffStartEffect();
    bool charges = false;
    // The |= calls the update for every unit. A short-circuiting || would stop updating the rest
    // as soon as one unit charges.
    for (auto& team : m_CharaBuff)
        for (auto& buff : team) charges |= buff->ContBuffEffectUpdate();
    // The units share one charging sound, so it ends only when none of them charges any more.
    // Setting the number to -1 makes the stop happen once.
    if (!charges && m_ChargeSeBufNo >= 0) m_CalcMain.m_Sound->SetStopSeLoop(std::exchange(m_ChargeSeBufNo, -1));
}

// --- The weather

void BtlEffectMain::SetUpBgEffect(const std::string& name) {
    // The same weather again is left running instead of starting over.
    if (name == m_currentEffectName) return;
    // Comes before the name is checked, so an empty or unknown name ends the present weather.
    ReleaseBgEffect();
    const auto& names = GameEventScriptDefine::m_EffectAnimType;
    auto found = std::ranges::find(names, name);
    auto type = found - names.begin();
    // The order matters: the place is tested against the table's size before the table is read at
    // it. An empty layout name means that there is nothing to show.
    if (name.empty() || found == names.end() || type >= std::ssize(WEATHERS) || !*WEATHERS[type]) return;
    m_currentEffectName = name;
    m_bgEffectType = static_cast<int32_t>(type);
    m_currentEffectObj = GameUiObject::Create("Layout/adv/root_adv_ef_" + std::string(WEATHERS[type]) + "_layout_root",
                                              GameUiObject::eCanvasType::UI);
    // The layout may not be ready yet, so UpdateBgEffect does the rest once it is.
    m_BgEffStart = true;
}

void BtlEffectMain::UpdateBgEffect() {
    // The flag is tested first because without a weather there may be no object to ask.
    if (!m_BgEffStart || !m_currentEffectObj->ChkInitLayout()) return;
    m_BgEffStart = false;
    m_currentEffectObj->SetActive(true);
    if (auto* root = m_currentEffectObj->Root()) root->SetSiblingIndex(0);  // behind the canvas's other layouts
    // The place found in m_EffectAnimType is used here as well, so that list, WEATHERS and
    // m_EffectAnimName must keep the same order.
    for (const auto& layer : GameEventScriptDefine::m_EffectAnimName[m_bgEffectType])
        m_currentEffectObj->SetSibilingLayerAnime(layer, "s_00", "e_00", true);
}

void BtlEffectMain::ReleaseBgEffect() {
    UtilGame::SafeRelease(m_currentEffectObj);
    // Without clearing the name, asking for the same weather again would do nothing; without
    // dropping the flag, UpdateBgEffect would use the released layout.
    m_currentEffectName.clear();
    m_BgEffStart = false;
}

// --- Attacks and hits

void BtlEffectMain::SetEffectAttackReq(int32_t teamNo, int32_t unitPos, int32_t actionType, int32_t skillId,
                                       float addRag) {
    using Action = BtlCalcDefine::eActionType;
    const auto* skill = GameParam::GetSkillFromDataIdOrNull(skillId);
    if (!skill) return;
    int32_t roughly = skill->GetParam(ParamSkill::ROUGHLY);
    const auto& attacker = Unit(teamNo, unitPos);
    bool enemy = teamNo == eTeamNo::ENEMY;
    if (roughly == 1) {  // over the whole side
        bool skillAttack = actionType == Action::SKILL_ATTACK ||
                           actionType == Action::SKILL_ATTACK_FROM_ABI_WITH_MOTION ||
                           actionType == Action::SKILL_ATTACK_FROM_ABI_WITHOUT_MOTION;
        // Added to the caller's delay: with addRag 0.5, an enemy's attack that is none of the
        // three skill kinds shows after 0.8, a player's after 2.5.
        float rag = skillAttack ? 0 : enemy ? 0.3f : 2;
        SetEffectCanvasReq(Eff::EFF_BTL_AT_ALLRANGE_01, 667, enemy ? 600 : 330, Layer::ON_CANVAS_UI,
                           {.rag = addRag + rag});
        return;
    }
    if (roughly != 0 && roughly != 2) return;
    float rag = addRag;
    for (const auto& target : attacker.m_UnitSkill.m_RandTarList[0]) {
        if (target[0] <= 0) continue;  // none, or of the own side
        int32_t pos = target[1];
        const auto &from = attacker.m_EffectBasePos, &to = Unit(1 - teamNo, pos).m_EffectBasePos;
        // The table goes by the player's place first, so the indices swap with the side. A player
        // at 0 against an enemy at 2 reads [0][2] = 2, long; an enemy at 0 against a player at 2
        // reads [2][0] = 0, short.
        int32_t length = enemy ? TRACE_LENGTH[pos][unitPos] : TRACE_LENGTH[unitPos][pos];
        // The trace lies at the target, and its angle is taken from the direction back to the
        // attacker.
        SetEffectCanvasReq(TRACES[enemy][length], to[0], to[1], Layer::ON_CANVAS_UI,
                           {.rag = rag, .euler = UtilMath::ConvVecToEuler(from[1] - to[1], from[0] - to[0])});
        // Only targets that are shown move the delay on, so skipped ones leave no gap: the third
        // trace comes 0.2 after the first.
        rag += LINE_RAG;
    }
}

bool BtlEffectMain::CheckOverlap(int32_t type, const BtlCalcUnitMain& unit) const {
    // Looks at waiting requests as well as shown ones, and compares them with the unit's own
    // place. A mark that was scattered further than 5 on either axis therefore does not count.
    return std::ranges::any_of(m_EffRequest, [&](const EffRequest& request) {
        return request.m_EffectType == type && std::abs(request.m_PosX - unit.m_EffectBasePos[0]) <= OVERLAP_RANGE &&
               std::abs(request.m_PosY - unit.m_EffectBasePos[1]) <= OVERLAP_RANGE;
    });
}

void BtlEffectMain::SetEffectDamageReq(int32_t teamNo, int32_t unitPos, int32_t skillId, int32_t stat, bool critical,
                                       int32_t cutPer) {
    using Stat = BtlCalcDefine::eDamageStat;
    using Use = eSkillUseType;
    constexpr int32_t FINISHING_SKILL = 1745;
    const auto* skill = skillId > 0 ? GameParam::GetSkillFromDataIdOrNull(skillId) : nullptr;
    if (!skill || stat == Stat::AVOID || stat == Stat::MISS || stat == Stat::COUNTER) return;
    // One offset is drawn for the whole hit, so that its marks lie on top of each other.
    float x = RandomFloat(-HIT_RANGE, HIT_RANGE), y = RandomFloat(-HIT_RANGE, HIT_RANGE);
    // Takes x and y by reference, so setting them to 0 further down also centres the marks that
    // follow.
    auto mark = [&](int32_t type) { SetUnitPanelEffectReq(type, teamNo, unitPos, {}, x, y); };
    // Shown alone and without the offset, whatever the skill's other values are.
    if (stat == Stat::DEATH) {
        SetUnitPanelEffectReq(Eff::EFF_BTL_DEATH_01, teamNo, unitPos);
        return;
    }
    int32_t roughly = skill->GetParam(ParamSkill::ROUGHLY);
    if (roughly < 0 || roughly > 1) return;
    int32_t use = skill->GetParam(ParamSkill::USE_TYPE);
    // 2 for a heat action, 1 for the three uses named below, 0 for everything else; the bool
    // becomes the number.
    int32_t kind = use == Use::BTL_HEAT_ACTION
                       ? 2
                       : use == Use::BTL_SKILL_ATTACK || use == Use::BTL_SKILL_DROP_ITEM || use == Use::BTL_ABILITY;
    const auto& unit = Unit(teamNo, unitPos);
    // A unit without data counts as gender 0 and so can get the splash below.
    int32_t gender = unit.m_UnitData ? unit.m_UnitData->GetParam(BtlCalcUnitData::GENDER, true) : 0;
    if (!skill->GetAttackAttributeZan()) {
        // Gender 1 has one mark for all cases. Otherwise a heat action with the stat WEAK reads
        // HITS[2][1], EFF_BTL_AT_HIT_HEAT_WEAK.
        int32_t type = gender == 1 ? static_cast<int32_t>(Eff::EFF_BTL_AT_HIT_BLOW_F_NORMAL)
                                   : HITS[kind][stat == Stat::WEAK     ? 1
                                                : stat == Stat::RESIST ? 2
                                                                       : 0];
        if (!CheckOverlap(type, unit)) x = y = 0;  // only a second one of its kind stands beside
        mark(type);
    }
    if (kind > 0 && gender == 0) mark(Eff::EFF_BTL_AT_HIT_BLOODSPLASH);
    if (cutPer >= 100) mark(Eff::EFF_BTL_AT_HIT_BLOW_DIRECT);
    if (critical) mark(Eff::EFF_BTL_AT_CRITICAL);
    if (skillId == FINISHING_SKILL) SetUnitPanelEffectReq(Eff::EFF_BTL_ENEMY_DEAD, teamNo, unitPos, {.rag = DEAD_RAG});
}

void BtlEffectMain::SetEffectBuffStartReq(int32_t teamNo, int32_t unitPos, int32_t effect, int32_t valueFix,
                                          int32_t valueLevel, bool failed) {
    // Outside the main step of the battle a buff's start is dropped, not kept for later.
    if (m_CalcMain.m_StepMain != BtlCalcMain::eStepMain::CONT_BATTLE_MAIN) return;
    auto& buff = *m_CharaBuff[teamNo][unitPos];
    auto combined = std::ranges::find(COMBINED, effect, &Combined::effect);
    if (combined == std::end(COMBINED)) return buff.SetEffectBuffStartReq(effect, valueFix, valueLevel, failed);
    // Each part is a request of its own with the same values, so the unit's buff object spaces
    // them out. A triple one can use three of its BUFF_EFFECT_REQ_MAX places.
    for (int32_t part : combined->parts) buff.SetEffectBuffStartReq(part, valueFix, valueLevel, failed);
}

// --- Moments

void BtlEffectMain::SetMoment(int32_t type, int32_t teamNo, int32_t unitPos, int32_t se, float rag, float offY) {
    // The delay holds back only the effect; the sound plays at once, and a negative se plays none.
    SetUnitPanelEffectReq(type, teamNo, unitPos, {.rag = rag}, 0, offY);
    if (se >= 0) m_CalcMain.m_Sound->SetPlaySe(se);
}
void BtlEffectMain::SetEffectDeadReq(int32_t teamNo, int32_t unitPos) {
    bool gvg = m_CalcMain.GetBattleKind() == eBattleKind::GVG;
    SetMoment(gvg ? Eff::EFF_GVG_ENEMY_DEAD : Eff::EFF_BTL_ENEMY_DEAD, teamNo, unitPos, eSeBattle::NONE, DEAD_RAG);
}
void BtlEffectMain::SetEffectRecoverStartReq(int32_t teamNo, int32_t unitPos, int32_t size) {
    // Any size other than 0 gives the large effect.
    SetMoment(size != 0 ? Eff::EFF_BTL_RECOVER_L : Eff::EFF_BTL_RECOVER_S, teamNo, unitPos, eSeBattle::HEAL);
}
void BtlEffectMain::SetEffectReleaseRestranintReq(int32_t teamNo, int32_t unitPos) {
    SetMoment(Eff::EFF_BTL_BREAK_RESTRANINT, teamNo, unitPos, eSeBattle::RELEASE_RESTRANINT, 0, -20);
}
void BtlEffectMain::SetEffectInhibitionStartReq(int32_t teamNo, int32_t unitPos, int32_t kind) {
    // Another kind gives -1, which SetReq refuses, so there is no effect, though the sound still
    // plays.
    int32_t type = kind == 1 ? Eff::EFF_BTL_INHIBITION_1 : kind == 2 ? Eff::EFF_BTL_INHIBITION_2 : -1;
    SetMoment(type, teamNo, unitPos, eSeBattle::SPECIAL_INHIBITION);
}
void BtlEffectMain::SetEffectEnemyBreakReq(int32_t teamNo, int32_t unitPos) {
    SetMoment(Eff::EFF_BTL_PIYO, teamNo, unitPos, eSeBattle::NONE);
}
void BtlEffectMain::SetEffectRevivalStartReq(int32_t teamNo, int32_t unitPos) {
    SetMoment(Eff::EFF_BTL_REVIVE, teamNo, unitPos, eSeBattle::REVIVE);
}
// This and the two protections after it share one sound and differ only in the effect.
void BtlEffectMain::SetEffectAbnormalStateProtectStartReq(int32_t teamNo, int32_t unitPos) {
    SetMoment(Eff::EFF_BTL_PREVENTION00_ON, teamNo, unitPos, eSeBattle::PREVENT);
}
void BtlEffectMain::SetEffectMinusEffectProtectStartReq(int32_t teamNo, int32_t unitPos) {
    SetMoment(Eff::EFF_BTL_PREVENTION01_ON, teamNo, unitPos, eSeBattle::PREVENT);
}
void BtlEffectMain::SetEffectSpecialEffectProtectStartReq(int32_t teamNo, int32_t unitPos) {
    SetMoment(Eff::EFF_BTL_SPECIAL_EFFECT_PROTECT, teamNo, unitPos, eSeBattle::PREVENT);
}
