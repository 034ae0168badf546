#include "data/master/ParamItem.h"

#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Text.h"

namespace {
int32_t Percent(int64_t share, int64_t base) { return static_cast<int32_t>(share * base / 100); }
}  // namespace

int32_t ParamEquip::GetParamAddLevel(int32_t item, int32_t level) const {
    return item == EFF_A_VALUE_LV1 || item == EFF_B_VALUE_LV1 ? AtLevel(item, item + 1, level) : GetParam(item);
}

int32_t ParamEquip::GetEquipSkillParam(int32_t skill_No, int32_t Type, int32_t level) const {
    const bool a = skill_No == 0;
    if (Type != 0 && Type != m_Param[a ? EFF_A_TYPE : EFF_B_TYPE]) return 0;
    return GetParamAddLevel(a ? EFF_A_VALUE_LV1 : EFF_B_VALUE_LV1, level);
}

std::string ParamEquip::GetEquipSkillParamString(int32_t skill_No, int32_t level, int32_t Type,
                                                 const std::string& pulsString) const {
    static constexpr struct {
        int32_t type, message;
        bool tenths = false;
    } lines[] = {{55, 402, true}, {92, 387},       {93, 388}, {94, 389},        {95, 390},       {96, 404},
                 {97, 391},       {98, 405, true}, {99, 406}, {104, 399, true}, {116, 407, true}};
    const int32_t value = GetEquipSkillParam(skill_No, Type, level);
    const int32_t type = m_Param[skill_No == 0 ? EFF_A_TYPE : EFF_B_TYPE];
    if (value == 0) return "";
    for (auto& line : lines) {
        if (line.type != type) continue;
        std::string number = std::to_string(value);
        if (value >= 1)
            number = GameMessage::GetComMes(common_PlusNum,
                                            {line.tenths ? TextArg(static_cast<float>(value) / 10) : TextArg(value)});
        return GameMessage::GetComMes(line.message, {number, pulsString});
    }
    return "";
}

std::string ParamEquip::GetEffectText(int32_t level) const {
    std::string text;
    for (int32_t effect : {0, 1}) {
        const std::string line = TrimEnd(GetEquipSkillParamString(effect, level, eSkillEffType::NONE, ""));
        text += (text.empty() || line.empty() ? "" : "\n") + line;
    }
    return text;
}

std::string ParamEquip::GetContentText(int32_t level, bool easy) const {
    level = std::max(level, 1);
    TextArgs args(10);
    auto fill = [&](size_t at, int32_t value) {
        args[at] = value >= 1 ? TextArg(GameMessage::GetComMes(common_PlusNum, {value})) : TextArg(value);
        args[at + 1] = static_cast<float>(value) * 0.001f;
    };
    fill(0, GetParamAddLevel(EFF_A_VALUE_LV1, level));
    fill(2, m_Param[EFF_A_VALUE_FIX]);
    fill(4, GetParamAddLevel(EFF_B_VALUE_LV1, level));
    fill(6, m_Param[EFF_B_VALUE_FIX]);
    return FillText(easy ? m_ShortContent : m_Content, args);
}

ParamAbility* ParamEquip::GetEquipAbility() const { return GameParam::GetAbilityFromDataId(m_Param[ABILITY_ID]); }

void ParamEquip::GetEffectAddParam(int32_t& hp_add, int32_t& at_add, int32_t& df_add, int32_t& sp_add, int32_t eq_level,
                                   int32_t hp_base, int32_t at_base, int32_t df_base, int32_t sp_base,
                                   int32_t type) const {
    hp_add = at_add = df_add = sp_add = 0;
    for (int32_t i = 0; i < 2; ++i) {
        if (type != -1 && type != i) continue;
        const int32_t v = GetParamAddLevel(i == 0 ? EFF_A_VALUE_LV1 : EFF_B_VALUE_LV1, eq_level);
        switch (m_Param[i == 0 ? EFF_A_TYPE : EFF_B_TYPE]) {
            case eSkillEffType::PARAM_ATTACK_ADD:
                at_add += v;
                break;
            case eSkillEffType::PARAM_DEFENSE_ADD:
                df_add += v;
                break;
            case eSkillEffType::PARAM_SPEED_ADD:
                sp_add += v;
                break;
            case eSkillEffType::PARAM_HP_ADD:
                hp_add += v;
                break;
            case eSkillEffType::PARAM_ATTACK_PER:
                at_add += Percent(v, at_base);
                break;
            case eSkillEffType::PARAM_DEFENSE_PER:
                df_add += Percent(v, df_base);
                break;
            case eSkillEffType::PARAM_SPEED_PER:  // in tenths
                sp_add += ToInt(static_cast<float>(v) / 10 * static_cast<float>(sp_base)) / 100;
                break;
            case eSkillEffType::PARAM_HP_PER:
                hp_add += Percent(v, hp_base);
                break;
        }
    }
}

int32_t ParamItem::CategorySort(int32_t category) {
    static constexpr int32_t order[] = {0, 1, 2, 4, 5, 6, 7, 8, 3};
    return category >= 0 && category < 9 ? order[category] : 9;
}

int32_t ParamItem::GetSellParam(int32_t index, int32_t param) const {
    return index >= 0 && index < static_cast<int32_t>(m_SellParam.size()) ? m_SellParam[index][param] : 0;
}
