#include "battle/panel/BtlUiDamage.h"

#include <algorithm>

#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlResUiMain.h"
#include "data/master/GameParam.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "ui/GameUiObject.h"

namespace {
using Stat = BtlCalcDefine::eDamageStat;
using Data = BtlCalcUnitData;
constexpr const char *TEXT_LAYER = "root_btl_ef_txt_img_btl_ef_txt", *AGONY_LAYER = "root_btl_ef_dan_temp_btl_ef_dan",
                     *CRITICAL_LAYER = "root_btl_ef_crt_root_btl_ef_dm";

// A state's name, the band behind it and its sound.
struct StatText {
    const char* image;
    int32_t band, se = eSeBattle::NONE;
};
constexpr std::array<StatText, BtlUiDamage::eStatEffType::NUM> STAT_TEXTS{{
    {"avoid", 2, eSeBattle::ATK_AVOID},
    {"miss", 3, eSeBattle::ATK_AVOID},
    {"miss", 0, eSeBattle::ATK_AVOID},
    {"numb", 0, eSeBattle::ATK_AVOID},
    {"bleed", 1},
    {"bruise", 1},
    {"conf", 0, eSeBattle::ATK_AVOID},
    {"seal", 0, eSeBattle::ATK_AVOID},
    {"fracture", 1, eSeBattle::COND_BONE},
    {"unrecoverable", 0},
    {"counter", 2},
    {"restranint", 0, eSeBattle::COND_RESTRANINT},
    {"fascination", 0, eSeBattle::ATK_AVOID},
    {"inhibition", 4},
    {"sleep", 4},
    {"invalid", 2},
    {"darkness", 4},
    {"disease", 4},
    {"fear", 4},
    {"fail", 0, eSeBattle::ATK_AVOID},
    {"drunk", 4},
}};

int32_t StatTextOf(int32_t stat) {  // -1: the hit has a number
    using Type = BtlUiDamage::eStatEffType;
    switch (stat) {
        case Stat::AVOID:
            return Type::AVOID;
        case Stat::MISS:
            return Type::MISS;
        case Stat::COUNTER:
            return Type::COUNTER;
        case Stat::INVALID:
            return Type::INVALID;
        default:
            return -1;
    }
}
// Also what stands in something that is hidden meanwhile, where animations rest, or that went with its scene.
bool HasEnded(GameUiObject& object, const char* layer) {
    return !object.Root() || !object.Root()->ActiveInHierarchy() || !object.ChkLayerAnimePlayingSibling(layer);
}
}  // namespace

// A kind of numbers: its elements, the layer that ends their lives, its places over a unit, and its digits.
struct BtlUiDamage::Style {
    std::array<Ptr<GameUiObject>, BtlResUiMain::EFFECT_DAMAGE_MAX> BtlResUiMain::*pool;
    const char *layer, *suffix, *digits, *overDigits;
};
const BtlUiDamage::Style BtlUiDamage::NORMAL{&BtlResUiMain::m_UiEffectDamageObject, "root_btl_ef_dm_n_1", "_n",
                                             "img_btl_ef_dm_n_", "img_btl_ef_dm_n_over_"},
    BtlUiDamage::WEAK{&BtlResUiMain::m_UiEffectDamageWeakObject, "root_btl_ef_dm_1_ef", "_w", "img_btl_ef_dm_",
                      "img_btl_ef_dm_over_"},
    BtlUiDamage::RESIST{&BtlResUiMain::m_UiEffectDamageResistObject, "root_btl_ef_dm_r_1_ef", "_r", "img_btl_ef_dm_r_",
                        "img_btl_ef_dm_r_over_"},
    BtlUiDamage::CURE{&BtlResUiMain::m_UiEffectRecoverHpObject, "root_btl_ef_dm_cure_1_ef", "_n", "img_btl_ef_dm_cure_",
                      "img_btl_ef_dm_cure_"};

std::span<Ptr<GameUiObject>> BtlUiDamage::Pool(const Style& style) const { return Res().*style.pool; }

void BtlUiDamage::ContInitStart() {
    ResetUiDamage();
    HideTexts();
    for (const auto* style : {&NORMAL, &WEAK, &RESIST, &CURE})
        for (auto& object : Pool(*style)) object->SetActive(false);
    for (auto& object : Res().m_UiEffectCriticalObject) object->SetActive(false);
}
void BtlUiDamage::ResetUiDamage() {
    ClearDamageDispReq();
    m_DamageDispWaitPos = m_RecoveryDispWaitPos = {};
    m_EffectStatDispFg = {};
}
void BtlUiDamage::HideTexts() {
    for (auto& object : Res().m_UiEffectStatObject) object->SetActive(false);
    SetDeathAgonyClearAll();
}

// --- From the fight into the queue

void BtlUiDamage::ContDamageEffectCheck(int32_t teamNo, int32_t unitPos) {
    auto& unit = Unit(teamNo, unitPos);
    int32_t& next = m_DamageDispList[teamNo][unitPos];
    BtlCalcUnitMain::DamageDisp hit;
    int32_t stat = unit.GetDamageListDispTime(next, hit);
    if (stat == Stat::NONE) return;
    if (stat == Stat::AVOID || stat == Stat::MISS || stat == Stat::COUNTER) {
        SetDamageDispReq({stat, 0, teamNo, unitPos, hit.skillId});
    } else if (stat != Stat::DEATH) {
        bool critical = hit.critical != 0;
        for (int32_t part : GetComboDamage(teamNo, unitPos, hit.teamNo, hit.unitPos, hit.skillId,
                                           std::clamp(hit.damage, 0, NUMBER_MAX)))
            SetDamageDispReq({stat, part, teamNo, unitPos, hit.skillId, std::exchange(critical, false), hit.cutPer});
    }
    unit.SetDamageListDispTime(next++, ToInt(Setting().m_WaveStartSec * 1000));
}

std::vector<int32_t> BtlUiDamage::GetComboDamage(int32_t teamNo, int32_t unitPos, int32_t byTeamNo, int32_t byUnitPos,
                                                 int32_t skillId, int32_t damage) const {
    constexpr int32_t COMBO_SKILL = 3;
    const auto* skill = GameParam::GetSkillFromDataIdOrNull(skillId);
    const auto* giver = (byTeamNo == 0 || byTeamNo == 1) && byUnitPos >= 0 && byUnitPos < BtlCalcDefine::UNIT_NUM
                            ? Unit(byTeamNo, byUnitPos).m_UnitData
                            : nullptr;
    int32_t count = 1, fewer, types;
    if (giver && skill && skill->m_Param[ParamSkill::USE_TYPE] == COMBO_SKILL)
        count = giver->GetParam(Data::COMBO, false);
    if (giver && byTeamNo != teamNo &&
        Unit(teamNo, unitPos)
            .GetBuffEffectValue(BtlCalcDefine::eSkillEffItem::NORMAL_ATTACK_COMBO_MINUS, fewer, types) &&
        (types < 1 || (types & 1 << giver->GetParam(Data::ATK_TYPE, false))))
        count -= fewer;
    count = std::clamp(count, 1, DAMAGE_DISP_REQ_LIST_MAX);
    if (count == 1) return {damage};

    std::vector<int32_t> parts(static_cast<size_t>(count), (damage - damage * 15 / 100) / count);
    int32_t rest = damage - parts[0] * count;
    for (int32_t chunk = 0; chunk < 5; chunk++) {
        int32_t part = RandomInt(0, count);
        parts[static_cast<size_t>(part)] += chunk < 4 ? rest / 5 : rest - 4 * (rest / 5);
    }
    return parts;
}

void BtlUiDamage::SetDamageDispReq(const Number& number) {
    auto& list = m_DamageDispReqList;
    auto place = std::find_if(list.begin(), list.end(), [](auto& each) { return !each.used; });
    if (place == list.end()) return;
    int32_t after = place == list.begin() ? 0 : std::prev(place)->restSec + DAMAGE_EFFECT_INTERVAL;
    *place = {number, true, after};
}

// --- From the queue onto the screen

void BtlUiDamage::ContDamageEffectUpdate() {
    int32_t milli = ToInt(BattleSec() * 1000);
    for (auto& req : m_DamageDispReqList) {
        if (!req.used || (req.restSec -= milli) > 0) continue;
        req.used = false;
        req.restSec = 0;
        if (!ShowDamage(req)) break;
    }
    for (const auto* style : {&NORMAL, &WEAK, &RESIST, &CURE})
        for (auto& object : Pool(*style)) {
            if (!object->GetActive()) continue;
            if (style != &CURE) object->ContTaskUpdate();
            if (HasEnded(*object, style->layer)) object->SetActive(false);
        }
    for (auto& object : Res().m_UiEffectCriticalObject)
        if (object->GetActive() && HasEnded(*object, CRITICAL_LAYER)) object->SetActive(false);
}

GameUiObject* BtlUiDamage::Anchor(int32_t teamNo, int32_t unitPos) const {
    return teamNo == 0 ? Res().m_UiPlayerDamageSubObject[unitPos] : Res().m_UiEnemyDamageRootObject[unitPos];
}
int32_t BtlUiDamage::NextPosition(int32_t& counter) {
    int32_t position = counter % 3;
    counter = position + 1;
    return position;
}
std::string BtlUiDamage::PositionName(const Style& style, int32_t teamNo, int32_t position) {
    return (teamNo == 0 ? "set_btl_pl_dm_" : "set_btl_enemy_dm_") + ToText(position + 1) + style.suffix;
}

GameUiObject* BtlUiDamage::StartNumber(const Style& style, int32_t number) {
    auto pool = Pool(style);
    auto found = std::find_if(pool.begin(), pool.end(), [](auto& each) { return !each->GetActive(); });
    if (found == pool.end()) return nullptr;
    auto& object = **found;
    std::string digits = ToText(number), prefix = number >= 1000 ? style.overDigits : style.digits;
    auto count = static_cast<int32_t>(digits.size());
    object.SetActive(true);
    object.SetSibilingLayerAnime(style.layer, "s_0" + ToText(count - 1), "e_0" + ToText(count - 1), false);
    for (int32_t place = 0; place < 6; place++)
        for (const char* glow : {"", "_ef"}) {
            std::string slot = ToText(place + 1) + glow;
            object.SetLayerDisp(slot, place < count, false);
            if (place < count)
                object.SetTextureSlice("layer", prefix + digits[static_cast<size_t>(count - 1 - place)], slot);
        }
    return &object;
}

bool BtlUiDamage::ShowDamage(const DispReq& req) {
    auto* anchor = Anchor(req.teamNo, req.unitPos);
    int32_t position = NextPosition(m_DamageDispWaitPos[req.teamNo][req.unitPos]);
    if (int32_t text = StatTextOf(req.stat); text >= 0) {
        SetStatEffectReq(req.teamNo, req.unitPos, text, anchor);
    } else {
        const Style& style = req.stat == Stat::WEAK ? WEAK : req.stat == Stat::RESIST ? RESIST : NORMAL;
        auto* number = StartNumber(style, req.number);
        if (!number) return false;
        auto& bursts = Res().m_UiEffectCriticalObject;
        auto burst = std::find_if(bursts.begin(), bursts.end(), [](auto& each) { return !each->GetActive(); });
        auto place = PositionName(style, req.teamNo, position);
        if (req.critical && burst != bursts.end()) {
            anchor->SetAddLayout("btl_ef_dm", *burst, place);
            (*burst)->SetActive(true);
            (*burst)->SetAddLayout("root_btl_ef_dm", number);
            for (const char* layer : {CRITICAL_LAYER, "sw_anim_btl_ef_crt_ef_3"})
                (*burst)->SetSibilingLayerAnime(layer, "s_00", "e_00", false);
        } else {
            anchor->SetAddLayout("btl_ef_dm", number, place);
        }
    }
    PlayHitSe(req);
    Calc().m_EffectMain->SetEffectDamageReq(req.teamNo, req.unitPos, req.skillId, req.stat, req.critical, req.cutPer);
    return true;
}

void BtlUiDamage::PlayHitSe(const DispReq& req) {
    if (req.stat == Stat::AVOID || req.stat == Stat::MISS || req.stat == Stat::COUNTER) return;
    const auto& unit = Unit(req.teamNo, req.unitPos);
    bool female = unit.m_UnitData && unit.m_UnitData->GetParam(Data::GENDER, false) == 1;
    Calc().m_Sound->SetPlaySe(female                   ? eSeBattle::ATK_HIT_F
                              : req.stat == Stat::WEAK ? eSeBattle::ATK_HIT_POSITIVE
                                                       : eSeBattle::ATK_HIT_NEGATIVE);
    if (req.stat != Stat::WEAK && req.stat != Stat::RESIST && unit.IsHeli())
        Calc().m_Sound->SetPlaySe(eSeBattle::ATK_HIT_HELI);
}

void BtlUiDamage::SetRecoverEffectReq(int32_t teamNo, int32_t unitPos, int32_t hp) {
    auto* number = StartNumber(CURE, std::clamp(hp, 0, NUMBER_MAX));
    if (!number) return;
    int32_t position = NextPosition(m_RecoveryDispWaitPos[teamNo][unitPos]);
    Anchor(teamNo, unitPos)->SetAddLayout("btl_ef_dm", number, PositionName(CURE, teamNo, position));
}

// --- States

void BtlUiDamage::SetStatEffectReq(int32_t teamNo, int32_t unitPos, int32_t type, GameUiObject* anchor) {
    auto place = std::find(m_EffectStatDispFg.begin(), m_EffectStatDispFg.end(), false);
    if (place == m_EffectStatDispFg.end() || type < 0 || type >= eStatEffType::NUM) return;
    auto& object = *Res().m_UiEffectStatObject[static_cast<size_t>(place - m_EffectStatDispFg.begin())];
    const auto& text = STAT_TEXTS[static_cast<size_t>(type)];
    (anchor ? anchor : Anchor(teamNo, unitPos))->SetAddLayout("btl_ef_txt", &object);
    object.SetActive(true);
    object.SetTextureSlice("img_btl_ef_txt_avoid", std::string("img_btl_ef_txt_") + text.image, "img_btl_ef_txt");
    object.SetTextureSlice("img_btl_ef_txt_sen_0", "img_btl_ef_txt_sen_" + ToText(text.band), "img_btl_ef_txt_sen");
    object.SetSibilingLayerAnime(TEXT_LAYER, "s_00", "e_00", false);
    if (text.se != eSeBattle::NONE) Calc().m_Sound->SetPlaySe(text.se);
    *place = true;
}
void BtlUiDamage::ContStatDispEffectUpdate() {
    for (size_t i = 0; i < m_EffectStatDispFg.size(); i++) {
        auto& object = *Res().m_UiEffectStatObject[i];
        if (!m_EffectStatDispFg[i] || !HasEnded(object, TEXT_LAYER)) continue;
        object.SetActive(false);
        m_EffectStatDispFg[i] = false;
    }
}

// --- Last words

void BtlUiDamage::ContDeathAgonyUpdate() {
    if (Calc().GetBattleKind() == eBattleKind::GVG) return;
    bool ends = Calc().m_StepMainReq == BtlCalcMain::eStepMain::CONT_RESULT_MAIN;
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
        const auto& unit = Unit(1, pos);
        if (!unit.m_UnitData || unit.m_BossFg) continue;
        bool falls = ends && unit.m_UnitStat == BtlCalcDefine::eUnitStat::NORMAL && unit.GetHpNow() < 1;
        if (falls || (unit.m_UnitStat == BtlCalcDefine::eUnitStat::DEAD && unit.m_CntUnitStat == 1))
            SetDeathAgonyDispStart(pos);
    }
    for (size_t i = 0; i < m_DispData.size(); i++) {
        auto& line = m_DispData[i];
        auto& object = *Res().m_UiEffectDeathAgony[i];
        if (line.m_Step == eStepDeathAgony::DISP && (line.m_SecDispStart += BattleSec()) > DEATH_AGONY_DISP_SEC) {
            object.SetSibilingLayerAnime(AGONY_LAYER, "s_02", "e_01", false);
            line.m_Step = eStepDeathAgony::ERASE;
        } else if (line.m_Step == eStepDeathAgony::ERASE && !object.ChkLayerAnimePlayingSibling(AGONY_LAYER)) {
            object.SetActive(false);
            line = {};
        }
    }
}

// Screens draw from their own random numbers: a fight ends the same whether it is shown or not.
void BtlUiDamage::SetDeathAgonyDispStart(int32_t unitPos) {
    using Item = GameParamEnums::eEnemyAgonyItem;
    const GameParam::Row row = GameParam::GetEnemyAgonyData(Unit(1, unitPos).m_UnitData->GetSpineNo());
    if (!row || RandomInt(1, 101) > row[Item::DISP_PER]) return;
    int32_t text = RandomInt(row[Item::TEXT_ID_S], row[Item::TEXT_ID_L] + 1);
    auto place = std::find_if(m_DispData.begin(), m_DispData.end(),
                              [](auto& each) { return each.m_Step == eStepDeathAgony::NONE; });
    if (text < 0 || place == m_DispData.end()) return;
    *place = {unitPos, eStepDeathAgony::DISP, 0};
    auto& object = *Res().m_UiEffectDeathAgony[static_cast<size_t>(place - m_DispData.begin())];
    Anchor(1, unitPos)->SetAddLayout("btl_ef_kakatte", &object);
    object.SetActive(true);
    object.SetSibilingLayerAnime(AGONY_LAYER, "s_00", "s_01", false);
    object.SetText(0, GameMessage::GetComMes(common_BtlDeathAgony00 + text));
}
void BtlUiDamage::SetDeathAgonyClearAll() {
    for (auto& object : Res().m_UiEffectDeathAgony) object->SetActive(false);
    m_DispData = {};
}
