#include "data/master/ParamSkill.h"

#include <set>

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "engine/base/TextArg.h"

namespace {
int32_t Block(int32_t type) {
    return ParamSkill::EFF_A_TRIGGER_TYPE + ParamSkill::EFFECT_WIDTH * (type >= 0 && type < 3 ? type : 3);
}
int32_t OfEffectA(int32_t column) { return column - ParamSkill::EFF_A_TRIGGER_TYPE; }
}  // namespace

int32_t ParamSkill::GetParamAddLevel(int32_t item, int32_t level) const {
    if (item >= EFF_A_TRIGGER_TYPE && item < PARAM_ITEM_NUM) {
        int32_t inBlock = (item - EFF_A_TRIGGER_TYPE) % EFFECT_WIDTH;
        if (inBlock == OfEffectA(EFF_A_TIME_MIN) || inBlock == OfEffectA(EFF_A_VALUE_LV))
            return AtLevel(item, item + 1, level);
    }
    return GetParam(item);
}

int32_t ParamSkill::GetLimitTimeLevel(int32_t level, int32_t type) const {
    return GetParamAddLevel(Block(type) + OfEffectA(EFF_A_TIME_MIN), level);
}

std::string ParamSkill::GetContentText(int32_t level) const {
    // Which placeholder each number of an effect has.
    static constexpr int8_t places[eSkillType::NUM][SkillContentArryIndex::NUM] = {
        {0, 1, 10, 2, 3, 11, 8, 14, 27, 24},
        {4, 5, 12, 6, 7, 13, 9, 15, 28, 25},
        {16, 17, 18, 19, 20, 21, 22, 23, 29, 26},
        {30, 31, 32, 33, 34, 35, 36, 37, 38, 39}};
    level = std::max(level, 1);
    TextArgs args(40);
    for (int32_t type = 0; type < eSkillType::NUM; ++type) {
        const int32_t value = GetParamAddLevel(Block(type) + OfEffectA(EFF_A_VALUE_LV), level);
        const int32_t fix = m_Param[Block(type) + OfEffectA(EFF_A_VALUE_FIX)];
        const int32_t time = GetLimitTimeLevel(level, type);
        const float v = static_cast<float>(value), f = static_cast<float>(fix), t = static_cast<float>(time);
        auto avoid = [](float number) {
            auto constant = [](int32_t slot) { return static_cast<float>(GameParam::GetBtlOtherData(slot)); };
            return TextF1(BtlCalcDefine::GetPerConv(number, 0, constant(BtlOtherData::AVOID_PARAM_MAX),
                                                    constant(BtlOtherData::AVOID_PER_LOW),
                                                    constant(BtlOtherData::AVOID_PER_HIGH), true));
        };
        const TextArg numbers[] = {value,
                                   v * 0.001f,
                                   v * 0.1f,
                                   fix,
                                   f * 0.001f,
                                   f * 0.1f,
                                   TextF1(t / 1000),
                                   avoid(v),
                                   avoid(-v),
                                   time < 1   ? TextArg()
                                   : fix == 0 ? TextArg(0)
                                              : TextArg(ToInt(v / (t / f)))};
        for (int32_t i = 0; i < SkillContentArryIndex::NUM; ++i) args[places[type][i]] = numbers[i];
    }
    return FillText(m_Content, args);
}

std::string ParamSkill::GetLevelUpContext(int32_t lv, int32_t type) const {
    auto column = [&](int32_t ofA) { return m_Param[Block(type) + OfEffectA(ofA)]; };
    return ParamSkillContext::GetText(column(EFF_A_CONTEXT_TYPE), lv, column(EFF_A_VALUE_LV), column(EFF_A_VALUE_ADD),
                                      column(EFF_A_TIME_MIN), column(EFF_A_TIME_ADD));
}

int32_t ParamSkill::GetSkillQteType() const {
    int32_t qte = eSkillQteType::NONE;
    for (int32_t type = 0; type < eSkillType::NUM; ++type) {
        int32_t effect = m_Param[Block(type) + OfEffectA(EFF_A_TYPE)];
        if (effect == eSkillEffType::QTE_D_DAMAGE_PER || effect == eSkillEffType::QTE_D_DAMAGE_NUMBER)
            return eSkillQteType::DIRECT;
        if (m_Param[Block(type) + OfEffectA(EFF_A_QTE_DATA)] >= 0) qte = eSkillQteType::AFTER;
    }
    return qte;
}

bool ParamSkill::GetAttackPer(int32_t& atk_per, int32_t level) const {
    using Eff = eSkillEffType;
    static const std::set<int32_t> attacks = {Eff::DAMAGE_PER,
                                              Eff::HP_DAMAGE_NO_DEF,
                                              Eff::HP_DRAIN_PER,
                                              Eff::HP_DAMAGE_MULTI_PER,
                                              Eff::QTE_D_DAMAGE_PER,
                                              Eff::QTE_A_DAMAGE_PER,
                                              Eff::FRIEND_NUM_ATTACK,
                                              Eff::PENETRATE_DAMAGE_PER,
                                              Eff::DAMAGE_PER_BY_DEFENCE,
                                              Eff::PENETRATE_DAMAGE_PER_BY_DEFENCE,
                                              Eff::HP_DAMAGE_MULTI_PER_BY_DEF};
    bool qte = false;
    atk_per = 0;
    for (int32_t type = 0; type < eSkillType::NUM; ++type) {
        int32_t effect = m_Param[Block(type) + OfEffectA(EFF_A_TYPE)];
        if (attacks.contains(effect)) {
            qte = qte || effect == Eff::QTE_D_DAMAGE_PER || effect == Eff::QTE_A_DAMAGE_PER;
            atk_per += std::max(GetParamAddLevel(Block(type) + OfEffectA(EFF_A_VALUE_LV), level), 0);
        }
        atk_per += m_Param[Block(type) + OfEffectA(EFF_A_HP_DAMAGE_PER)];
    }
    return qte;
}

int32_t ParamSkill::GetAttackTimes() const {
    using Eff = eSkillEffType;
    switch (m_Param[EFF_A_TYPE]) {
        case Eff::DAMAGE_PER:
        case Eff::DAMAGE_NUMBER:
        case Eff::HP_DAMAGE_NO_DEF:
        case Eff::HP_DRAIN_PER:
        case Eff::HP_DRAIN_NUMBER:
        case Eff::PENETRATE_DAMAGE_PER:
        case Eff::PENETRATE_DAMAGE_NUMBER:
        case Eff::DAMAGE_PER_BY_DEFENCE:
        case Eff::PENETRATE_DAMAGE_PER_BY_DEFENCE:
            return 1;
        case Eff::HP_DAMAGE_MULTI_PER:
        case Eff::HP_DAMAGE_MULTI_NUMBER:
        case Eff::HP_DAMAGE_MULTI_PER_BY_DEF:
            return m_Param[EFF_A_VALUE_FIX];
        default:
            return 0;
    }
}

bool ParamSkill::GetAttackAttributeZan() const {
    int32_t count = GameParam::GetBtlOtherData(BtlOtherData::BTL_ITEM_ZAN_ICON_ID_MAX);
    for (int32_t i = 0; i < count && i < static_cast<int32_t>(GameParam::m_BtlOtherDataList.size()); ++i)
        if (GameParam::GetBtlOtherData(BtlOtherData::BTL_ITEM_ZAN_ICON_ID_A + i) == GetIconNo()) return true;
    return false;
}

std::string ParamSkillContext::GetText(int32_t contextType, int32_t lv, int32_t lv_1_value, int32_t lv_add_value,
                                       int32_t lv_1_time_value, int32_t lv_add_time_value) {
    auto* row = GameParam::GetSkillContextParam(contextType);
    if (!row) return {};
    TextArgs args;
    // At this level and at the next. Divided last: sums of rounded parts would show as 9.000001.
    auto add = [&](int32_t first, int32_t more, float divisor) {
        for (int32_t level : {lv - 1, lv}) args.push_back(static_cast<float>(first + more * level) / divisor);
    };
    args.push_back(lv_1_value + lv_add_value * (lv - 1));
    args.push_back(lv_1_value + lv_add_value * lv);
    add(lv_1_value, lv_add_value, 1000);
    if (contextType == ParamSkillContext::DODGE_PLUS)
        add(std::abs(lv_1_value), std::abs(lv_add_value), 10);
    else
        add(lv_1_value, lv_add_value, 10);
    for (int i = 0; i < 2; ++i) add(lv_1_time_value, lv_add_time_value, 1000);
    return FillText(row->GetParam(ParamSkillContext::eParam::LEVEL_UP_CONTEXT), args);
}
