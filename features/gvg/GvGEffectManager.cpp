/*
 * Shows the effects of the guild battle screen and plays the sounds that go with them. The form's
 * Start methods build an effect object and hand it to the manager, which the form's job updates.
 * An object waits in Start until it is ready, requests its engine effect, stays in Execute while
 * that lives and is dropped from the list after End. The boss aura differs: it renews its engine
 * effect on a timer. Without a manager, no effect object is added.
 */
#include "features/gvg/GvGEffectManager.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "engine/base/Clock.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/battle/MenuGvGBtlFormKachikomiEffect.h"
#include "features/gvg/battle/MenuGvGBtlParam.h"
#include "presentation/EffectManager.h"
#include "ui/GameUiObject.h"

namespace {
// SOUND_ONLY differs from -1 in the table below: 0 still plays the sound but draws no mark, -1
// does neither.
constexpr int32_t EFF_BOSS_AURA = 147, EFF_RECOVERY = 159, EFF_GAUGE_DAMAGE = 160, EFF_UNIT_RECOVERY = 164,
                  EFF_HEAT_ATTACK = 165, ATTACK_UP = 37, DEFENCE_UP = 39, OTHER_UP = 166, SOUND_ONLY = 0;
constexpr float BOSS_AURA_SEC = 3;

// What a special move's effect of a type shows over the cards of both corps; -1 nothing.
struct OugiMark {
    int32_t type, attacker, defender;
};
using Eff = eOugiEffType;
// A type without a row is treated as -1 for both corps. DRAW_IN, for example, leaves the attackers
// alone and puts OTHER_UP over the defenders.
constexpr OugiMark OUGI_MARKS[] = {{Eff::BTL_PARAM_ATK, ATTACK_UP, ATTACK_UP},
                                   {Eff::BTL_PARAM_DEF, DEFENCE_UP, DEFENCE_UP},
                                   {Eff::KACHIKOMI_ATK, ATTACK_UP, ATTACK_UP},
                                   {Eff::POINT_UP, OTHER_UP, SOUND_ONLY},
                                   {Eff::BTL_POINT_UP, OTHER_UP, SOUND_ONLY},
                                   {Eff::BTL_PARAM_ATK_DEF, ATTACK_UP, ATTACK_UP},
                                   {Eff::BASE_DEF_IN_CHANCE_TIME, DEFENCE_UP, DEFENCE_UP},
                                   {Eff::GVG_SCORE, SOUND_ONLY, SOUND_ONLY},
                                   {Eff::DRAW_IN, -1, OTHER_UP},
                                   {Eff::COMBO_UP, OTHER_UP, -1},
                                   {Eff::BTL_PARAM_ATK2, ATTACK_UP, ATTACK_UP},
                                   {Eff::BTL_PARAM_DEF2, -1, DEFENCE_UP},
                                   {Eff::BTL_PARAM_ATK_DEF2, ATTACK_UP, DEFENCE_UP},
                                   {Eff::POINT_BY_COMBO, OTHER_UP, -1},
                                   {Eff::ACCURACY_UP, OTHER_UP, -1},
                                   {Eff::KACHIKOMI_POINT_DOWN, -1, DEFENCE_UP},
                                   {Eff::COMBO_UP2, OTHER_UP, -1},
                                   {Eff::POINT_GROWS_BY_COMBO, OTHER_UP, -1},
                                   {Eff::GUILD_DEF_COMBO_UP, -1, DEFENCE_UP}};

void AddOnCanvas(int32_t id, Vec2 pos, float scale = 1) {
    if (!GvGEffectManager::Instance()) return;
    auto effect = New<GvGEffectOnCanvObj>();
    effect->Set(id, pos, scale);
    GvGEffectManager::Instance()->Add(effect);
}
// Handles one corps, looking at up to two effects of the move. The sound belongs to an effect, not
// to a card: it plays once for each effect that has a mark or SOUND_ONLY, even if no unit stands.
void ShowOugiMarks(const ParamOugi& ougi, int32_t corps) {
    using P = ParamOugi::eParam;
    using Corps = OwnerGvGCorps::eCorpType;
    using Target = eOugiEffTarget;
    auto& param = *MenuGvGBtlParam::Instance();
    const bool attacks = corps == Corps::ATTACK;
    const auto& cards = attacks ? param.m_AttackerUnitCardEffPos : param.m_DefenderUnitCardEffPos;
    for (auto [target, type] : {std::pair{P::EFFECT_TARGET, P::EFFECT_TYPE}, {P::EFFECT2_TARGET, P::EFFECT2_TYPE}}) {
        // Only the targets of the other corps are refused, so a target not named here counts as
        // serving this one.
        int32_t serves = ougi.GetParam(target);
        if (serves == Target::NONE || serves == (attacks ? Target::MY_PARTY_DEF : Target::MY_PARTY_ATK) ||
            serves == (attacks ? Target::MY_GUILD_DEF : Target::MY_GUILD_ATK))
            return;
        auto* mark = std::ranges::find(OUGI_MARKS, ougi.GetParam(type), &OugiMark::type);
        int32_t id = mark == std::end(OUGI_MARKS) ? -1 : attacks ? mark->attacker : mark->defender;
        if (id < 0) continue;
        auto units = GvGBtlStateContext::Instance()->Units(corps);
        // Unit i belongs to card position i. The smaller size bounds the loop, since either list
        // may be the shorter, and units without HP get no mark.
        for (size_t i = 0; id != SOUND_ONLY && i < std::min(units.size(), cards.size()); i++)
            if (units[i]->HP > 0) AddOnCanvas(id, cards[i], 0.6f);
        GameSound::Instance()->PlaySeBattle(eSeBattle::BUFF_SET);
    }
}
}  // namespace

// Clearing the pointer means a second call has no engine effect left to destroy. The object stays
// in the manager's list until the manager's next Update.
void GvGEffectObjBase::SetEnd() {
    if (m_EffectObj) m_EffectObj->SetDestroy();
    m_EffectObj = nullptr;
    m_End = true;
    m_Step = EnStep::End;
}

// One call takes at most one step, so the engine effect is first checked for life on the update
// after its request. A request that gave nothing therefore also passes through Execute and ends
// there.
void GvGEffectObjBase::Update() {
    if (m_Step == EnStep::Start && IsReady()) {
        m_EffectObj = Request();
        if (m_EffectID == EFF_RECOVERY) GameSound::Instance()->PlaySeBattle(eSeBattle::HEAL);
        m_Step = EnStep::Execute;
    } else if (m_Step == EnStep::Execute && (!m_EffectObj || !m_EffectObj->ChkAlive())) {
        SetEnd();
    }
}

Ptr<EffectObject> GvGEffectOnCanvObj::Request() {
    return EffectManager::SetEffectReqOnCanvas(m_EffectID, m_Pos.x, m_Pos.y, 0, m_Scale);
}

Ptr<EffectObject> GvGEffectObj::Request() { return EffectManager::SetEffectReq(m_EffectID, m_Pos, {}, m_Scale); }

void GvGEffectGaugeExplosionObj::Set(int32_t id, float scale, GameUiObject* header, int32_t type) {
    m_Scale = scale, m_GameUiHeader_TC = header, m_Type = type, m_SetupDelay = 3;
    Begin(id);
}

Ptr<EffectObject> GvGEffectGaugeExplosionObj::Request() {
    // The position is read when the effect is requested, not in Set, so it is where the gauge's
    // layer stands at that moment. Type 0 takes the gvg_r layer, any other value the gvg_l one.
    Vec2 pos;
    if (m_GameUiHeader_TC)
        pos = m_GameUiHeader_TC->GetLayerAppPos(m_Type == 0 ? "sw_anim_m_gvg_gauge_gvg_r_gage_m_gvg_hp_bar_b"
                                                            : "sw_anim_m_gvg_gauge_gvg_l_gage_m_gvg_hp_bar_b");
    return EffectManager::SetEffectReqOnCanvas(m_EffectID, pos.x, pos.y, 0, m_Scale);
}

void GvGRecoveryEffectObj::Set(int32_t no, int32_t type, int32_t before) {
    m_No = no, m_CorpType = type, m_HPBefore = before;
    Begin(EFF_UNIT_RECOVERY);
}

Ptr<EffectObject> GvGRecoveryEffectObj::Request() {
    using Corps = OwnerGvGCorps::eCorpType;
    // The HP before recovery chooses the sound: a unit that still had some gets HEAL, one at 0
    // gets BUFF_SET.
    GameSound::Instance()->PlaySeBattle(m_HPBefore > 0 ? eSeBattle::HEAL : eSeBattle::BUFF_SET);
    auto& param = *MenuGvGBtlParam::Instance();
    const auto& cards = m_CorpType == Corps::ATTACK ? param.m_AttackerUnitCardEffPos : param.m_DefenderUnitCardEffPos;
    // A unit number without a card position shows nothing, though its sound has played; the empty
    // result makes the next Update end the object.
    if (m_No < 0 || m_No >= std::ssize(cards)) return {};
    return EffectManager::SetEffectReqOnCanvas(m_EffectID, cards[m_No].x, cards[m_No].y);
}

// Replaces the base Update, so it neither leaves Start nor ends by itself: the step must already
// be Execute, and SetEnd is what stops it. The timer stands still during a movie. After a renewal
// it is set to 3, so a frame of 0.5 seconds leaves 2.5.
void GvGBossEffectObj::Update() {
    if (m_Step != EnStep::Execute || MenuGvGBtlFormKachikomiEffect::m_IsPlayingMovie) return;
    if (m_Timer <= 0) {
        m_Timer = BOSS_AURA_SEC;
        if (m_EffectObj) m_EffectObj->SetDestroy();
        m_EffectObj = Request();
    }
    m_Timer -= Clock::FrameSeconds();
}

Ptr<EffectObject> GvGBossEffectObj::Request() {
    // Read anew at each renewal, so a change of background moves and scales the aura only when the
    // next one is requested.
    int32_t bg = GvGBtlStateContext::Instance()->m_CurrentBgNo;
    auto& param = *MenuGvGBtlParam::Instance();
    return EffectManager::SetEffectReq(EFF_BOSS_AURA, param.GetBossEffectPos(bg), {}, param.GetBossEffectScale(bg));
}

// --- All of them

void GvGEffectManager::CreateInstance(bool isBtl) {
    if (!m_Instance) m_Instance = New<GvGEffectManager>();
    m_Instance->isUseBtl = isBtl;
}

void GvGEffectManager::DestroyInstance() {
    if (!m_Instance) return;
    // Each object is ended first so that its engine effect is told to go before the list is lost.
    for (auto& obj : m_Instance->m_EffectObjList) obj->SetEnd();
    m_Instance = nullptr;
}

void GvGEffectManager::Update() {
    // Indexing and the copied Ptr matter here: an added object can make the list reallocate, which
    // would break iterators and references into it. The size is read again on each turn, so an
    // object added meanwhile is updated in the same pass.
    for (size_t i = 0; i < m_EffectObjList.size(); i++) Ptr(m_EffectObjList[i])->Update();  // one may add another
    std::erase_if(m_EffectObjList, [](const auto& obj) { return obj->End(); });
}

// Ends every effect with this id but leaves the list as it is, so its indexes hold even if this is
// called during Update.
void GvGEffectManager::EndObject(int32_t effectID) {
    for (auto& obj : m_EffectObjList)
        if (obj->EffectID() == effectID) obj->SetEnd();
}

void MenuGvGBtlFormRooEffect::Initialize(GameUiObject* header) {
    // Only the pointer is kept, so the header must live as long as gauge effects are started or
    // waiting to be placed.
    m_GameUiHeader_TC = header;
    JobAdd(&MenuGvGBtlFormRooEffect::JobExec);
}

void MenuGvGBtlFormRooEffect::JobExec() {
    // The job can outlive the manager, so the instance is looked up on every run.
    if (auto* effects = GvGEffectManager::Instance()) effects->Update();
}

void MenuGvGBtlFormRooEffect::StartGaugeDamage(int32_t guild) {
    if (!m_GameUiHeader_TC || !GvGEffectManager::Instance()) return;
    auto effect = New<GvGEffectGaugeExplosionObj>();
    effect->Set(EFF_GAUGE_DAMAGE, 1, m_GameUiHeader_TC, guild);
    GvGEffectManager::Instance()->Add(effect);
}

// The healing sound is not played here; the base Update adds it for EFF_RECOVERY when the effect
// is requested.
void MenuGvGBtlFormRooEffect::StartBPRecoveryEffect() {
    AddOnCanvas(EFF_RECOVERY, MenuGvGBtlParam::Instance()->m_BPRecoveryEffPos);
}
void MenuGvGBtlFormRooEffect::StartHGRecoveryEffect() {
    AddOnCanvas(EFF_RECOVERY, MenuGvGBtlParam::Instance()->m_HGRecoveryEffPos);
}
void MenuGvGBtlFormRooEffect::StartHeatAttackEffect() {
    if (!GvGEffectManager::Instance()) return;
    auto effect = New<GvGEffectObj>();
    effect->Set(EFF_HEAT_ATTACK, MenuGvGBtlParam::Instance()->HeatAttackEffect(),
                MenuGvGBtlParam::m_EffectCameraBasePosHigh, 1);
    GvGEffectManager::Instance()->Add(effect);
}
// Found by id, not by a kept pointer, so all heat attack effects still running end together.
void MenuGvGBtlFormRooEffect::EndHeatAttackEffect() {
    if (auto* effects = GvGEffectManager::Instance()) effects->EndObject(EFF_HEAT_ATTACK);
}

// An unknown id draws no marks, yet the menu is still told to refresh the player and the units.
void MenuGvGBtlFormRooEffect::StartOugiEffect(int32_t ougiId) {
    if (auto* ougi = GameParam::GetOugiFromDataIdOrNull(ougiId))
        for (auto corps : {OwnerGvGCorps::eCorpType::ATTACK, OwnerGvGCorps::eCorpType::DEFENCE})
            ShowOugiMarks(*ougi, corps);
    if (auto* menu = MenuGvGBtl::Instance()) menu->NotifyUpdatePlayer(), menu->NotifyUpdateUnit();
}
