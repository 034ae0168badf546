#include "battle/panel/BtlUiUnitPanel.h"

#include <algorithm>

#include "battle/core/BtlCalcUnitMain.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "framework/gfx/RenderManager.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"

namespace {
using enum BtlCalcDefine::eSkillEffItem_::Type;
using Type = BtlCalcDefine::eBuffSkillType;
using Icons = std::vector<int32_t>;

// The signs of an effect that raises something, and those of one that lowers it; none: the same.
struct BuffIconRow {
    Icons plus, minus;
    std::initializer_list<int32_t> effects;
};
const std::initializer_list<BuffIconRow> BUFF_ICON_ROWS{
    {{1}, {}, {PARALYSIS, BUFF_PARALYSIS}},
    {{2}, {}, {HP_TIME_DAMAGE_PER, BUFF_BLEEDING}},
    {{3}, {}, {HP_TIME_DAMAGE_NUMBER, BUFF_BRUISE}},
    {{4}, {}, {CONFUSION, BUFF_CONFUSION}},
    {{5}, {}, {BUFF_COWARDICE}},
    {{6}, {}, {BUFF_SEALED}},
    {{7}, {}, {BUFF_NO_RECOVERY}},
    {{10}, {14}, {PRM_ATTACK, BUFF_PARAM_ATTACK, BUFF_DISABLE_CLEAR_PARAM_ATTACK}},
    {{11}, {15}, {PRM_DEFENSE, BUFF_PARAM_DEFENSE, BUFF_DISABLE_CLEAR_PARAM_DEFENSE}},
    {{11}, {}, {BUFF_DAMAGE_CUT}},
    {{12}, {16}, {PRM_MOVE_SPEED, BUFF_PARAM_SPEED, BUFF_DISABLE_CLEAR_PARAM_SPEED}},
    {{10, 11}, {14, 15}, {PRM_ATTACK_DEFENSE, BUFF_PARAM_ATK_DEF, BUFF_DISABLE_CLEAR_PARAM_ATK_DEF}},
    {{10, 12}, {14, 16}, {BUFF_PARAM_ATK_SPD, BUFF_DISABLE_CLEAR_PARAM_ATK_SPD}},
    {{11, 12}, {15, 16}, {BUFF_PARAM_DEF_SPD, BUFF_DISABLE_CLEAR_PARAM_DEF_SPD}},
    {{10, 11, 12}, {14, 15, 16}, {PRM_ALL, BUFF_PARAM_ATK_DEF_SPD, BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD}},
    {{13}, {}, {BUFF_HEAT_GAUGE_ADD_PER, BUFF_NORMAL_ATK_HEATGAUGE, BUFF_HEAT_GAUGE_ADD}},
    {{17}, {}, {HP_TIME_RECOVER_PER, HP_TIME_RECOVER_NUMBER, BUFF_HP_TIME_RECOVER_PER, BUFF_HP_TIME_RECOVER_NUMBER}},
    {{18}, {}, {BUFF_ABNORMAL_STATE_PROTECT}},
    {{19}, {}, {BUFF_FRACTURE, BUFF_FRACTURE2}},
    {{20}, {}, {PROVOCATION, BUFF_PROVOCATION, BUFF_STATE_ABNORMAL_PER_UP}},
    {{21}, {}, {BUFF_ABNORMAL_DEBUFF_UP}},
    {{22}, {23}, {BUFF_AVOID, BUFF_DISABLE_CLEAR_PARAM_AVOID}},
    {{24}, {34}, {SKILL_ATK_COOL_TIME_PER, BUFF_DISABLE_CLEAR_PARAM_SKILL_COOL_TIME}},
    {{25}, {36}, {BUFF_CRITICAL, BUFF_CRITICAL_DAMAGE, BUFF_DISABLE_CLEAR_PARAM_CRITICAL}},
    {{26}, {}, {BUFF_IMMORTALITY, BUFF_IMMORTALITY_TYPE2}},
    {{27}, {}, {BUFF_INVINCIBLE}},
    {{28}, {}, {BUFF_REFLECTION}},
    {{29}, {}, {BUFF_PENETRATE}},
    {{30}, {}, {BUFF_NONE_RECOVERY}},
    {{31}, {}, {BUFF_COMEBACK}},
    {{32}, {}, {BUFF_BARRIER}},
    {{33}, {}, {BUFF_COUNTER_DAMAGE}},
    {{35}, {}, {BUFF_MINUS_EFFECT_PROTECT}},
    {{37}, {}, {BUFF_RESTRANINT}},
    {{38}, {}, {BUFF_FASCINATION}},
    {{39}, {}, {BUFF_ACCURACY}},
    {{42}, {}, {BUFF_INHIBITION}},
    {{43}, {44}, {HEAT_ACTION_COOL_TIME_PER}},
    {{45}, {}, {BUFF_SLEEP}},
    {{46}, {47}, {BUFF_TEMPORARY_MAXHP}},
    {{50}, {49}, {USE_HEAT_GAUGE_BUFF}},
    {{51}, {}, {BUFF_INVALID_DAMAGE}},
    {{52}, {}, {BUFF_SPECIAL_EFFECT_PROTECT}},
    {{53}, {}, {BUFF_BARRIER_PENETRATE}},
    {{54}, {}, {BUFF_REFLECTION_PENETRATE}},
    {{55}, {}, {BUFF_DARKNESS}},
    {{57}, {}, {TEAM_DAMAGE_PROTECT}},
    {{60}, {}, {BUFF_DISEASE}},
    {{61}, {}, {BUFF_FEAR}},
    {{62}, {}, {BUFF_DRUNK}},
};

const Icons& IconsOf(int32_t effect, int32_t value) {
    static const auto table = [] {
        std::array<const BuffIconRow*, NUM> rows{};
        for (auto& row : BUFF_ICON_ROWS)
            for (int32_t each : row.effects) rows[each] = &row;
        return rows;
    }();
    static const Icons none;
    const auto* row = effect >= 0 && effect < NUM ? table[effect] : nullptr;
    if (!row) return none;
    return value < 0 && !row->minus.empty() ? row->minus : row->plus;
}
}  // namespace

const std::array<const char*, 6> BtlUiUnitPanel::m_AttIconName{"img_c_parts_ico_style_06", "img_c_parts_ico_style_01",
                                                               "img_c_parts_ico_style_02", "img_c_parts_ico_style_03",
                                                               "img_c_parts_ico_style_04", "img_c_parts_ico_style_05"};

BtlUiUnitPanel::BuffIcons BtlUiUnitPanel::GetBuffIcons(const BtlCalcUnitMain& unit, bool enemy) {
    BuffIcons icons;
    icons.fill(-1);
    auto place = icons.begin();
    auto list = unit.GetBuffEffectNewList(10, Type::SKILL, Type::ACTIVE_ABILITY);
    for (auto number = list.rbegin(); number != list.rend(); ++number) {
        int32_t effect, value;
        if (!unit.GetBuffEffectFromListId(*number, Type::SKILL, Type::ACTIVE_ABILITY, effect, value)) continue;
        bool needsValue = enemy ? effect == HEAT_ACTION_COOL_TIME_PER || effect == SKILL_ATK_COOL_TIME_PER
                                : BtlCalcSkillData::GetSkillData2(effect).m_BuffIdentify ==
                                      BtlCalcSkillData::eBuffIdentify::PLUS_VALUE;
        if (value == 0 && needsValue) continue;
        for (int32_t icon : IconsOf(effect, value))
            if (place != icons.end() && std::find(icons.begin(), place, icon) == place) *place++ = icon;
    }
    return icons;
}
std::string BtlUiUnitPanel::BuffIconSlice(int32_t icon) { return "img_c_parts_ico_buff_" + ToTextPadded(icon, 2); }
std::string BtlUiUnitPanel::DigitSlice(const std::string& prefix, int32_t number, int32_t place) {
    for (; place > 0; place--) number /= 10;
    return prefix + ToText(number % 10);
}

// --- HP

void BtlUiUnitPanel::SetHpStart(int32_t hp) {
    m_HpSave = hp;
    m_HpDisp = static_cast<float>(hp);
    m_HpRedGaugeSec = m_RedBar.m_LevelWaitSec;
}

BtlUiUnitPanel::HpBars BtlUiUnitPanel::UpdateHp(const BtlCalcUnitMain& unit) {
    m_HpSave = unit.GetHpNow();
    if (unit.GetMaxHP() < 1) {
        m_HpDisp = 0;
        return {0, 0};
    }
    auto max = static_cast<float>(unit.GetMaxHP()), save = static_cast<float>(m_HpSave);
    HpBars bars{save / max, std::max(m_HpDisp / max, m_MinPer)};
    if (bars.green > 0) bars.green = std::max(bars.green, m_MinPer);
    float before = bars.red;
    m_RedBar.Move(bars.red, bars.green, m_HpRedGaugeSec, BattleSec());
    if (bars.red != before) m_HpDisp = bars.red == bars.green ? save : bars.red * max;
    return bars;
}

bool BtlUiUnitPanel::IsDebuffed(const BtlCalcUnitMain& unit) {
    return unit.ChkAbnormalStateCheck(eAbnormalStateType::BLEEDING) ||
           unit.ChkAbnormalStateCheck(eAbnormalStateType::BRUISE) ||
           unit.ChkAbnormalStateCheck(eAbnormalStateType::NO_RECOVERY);
}

void BtlUiUnitPanel::UpdateHpColor(GameUiObject& object, bool debuffed) {
    if (std::exchange(m_HpColorChgFg, debuffed) == debuffed) return;
    for (const char* part : {"0", "1"})
        object.SetTextureSlice(m_Names.bar + part, m_Names.bar + part + (debuffed ? "_debuff" : ""));
}

void BtlUiUnitPanel::UpdateTurnGauge(GameUiObject& object, const BtlCalcUnitMain& unit) {
    bool full = unit.m_ActGaugeNow >= unit.m_ActGaugeMax;
    if (m_NormalAtkGaugeFullFg) {
        if (full) return;
        object.SetLayerDisp(m_Names.turnEffect, false);
        m_NormalAtkGaugeFullFg = false;
        return;
    }
    float per = unit.m_ActGaugeMax > 0 ? unit.m_ActGaugeNow / unit.m_ActGaugeMax : 0;
    object.SetSibilingLayerAnimeLabelPer(m_Names.turn + "_cover", "s_00", "e_00", per);
    if (!full) return;
    object.SetSibilingLayerAnime(m_Names.turn + "_ef_ef", "s_00", "e_00", true);
    object.SetLayerDisp(m_Names.turnEffect, true);
    m_NormalAtkGaugeFullFg = true;
}

// --- Stored damage

bool BtlUiUnitPanel::HasTakenDamage(const BtlCalcUnitMain& unit) {
    return unit.GetTakenDamage() > 0 || unit.GetBuffLevel(BUFF_TAKEN_DAMAGE_STOCK) > 0;
}
void BtlUiUnitPanel::SetMark(GameUiObject& object, const std::string& layer, int32_t mark) {
    object.SetLayerDisp(layer, mark != eMark::HIDE);
    if (mark != eMark::LIT)
        object.SetLayerAnime(layer, "s_00", "e_00", false);
    else if (!object.ChkLayerAnimePlaying(layer))
        object.SetLayerAnime(layer, "s_01", "e_01", true);
}

std::array<float, 2> BtlUiUnitPanel::LayerAppPos(GameUiObject& object, const std::string& layer) {
    Vec2 place = object.GetLayerAppPos(layer);
    return {place.x, place.y};
}
