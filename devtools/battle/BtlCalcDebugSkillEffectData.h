#pragma once
#include <map>

#include "battle/core/BtlCalcDefine.h"

// What the fight's effects are called, and what one does with its values, for developers' logs.
class BtlCalcDebugSkillEffectUtil {
public:
    ENUM(SkillEffectKind, Invalid, Normal, ParametterCorrection, Probability, NumberOfTimes);
    static std::string GetSkillEffectName(int32_t eSkillEffItem);
    static std::string GetSkillEffectDetailStr(int32_t eSkillEffItem, int32_t fixedValue, int32_t levelValue,
                                               int32_t effectTime);
    static std::string GetExplanatorySeccondText(int32_t time);  // milliseconds: "1.5秒間"
    static std::string GetCorrectionGoingUpAndDownStr(int32_t value) { return value < 0 ? "低下" : "上昇"; }
    static std::string GetCorrectionSpeedUpAndDownStr(int32_t value) { return value < 0 ? "減速" : "加速"; }
};

// A second, smaller catalogue with sample effects.
class BtlCalcDebugSkillEffectData {
public:
    struct BtlCalcDebugSkillEffect {
        int32_t eSkillEffItem = BtlCalcDefine::eSkillEffItem::NONE;
    };
    struct BtlCalcDebugSkillEffectSet : BtlCalcDebugSkillEffect {
        int32_t effectTime = 0, fixedValue = 0, levelValue = 0;
        BtlCalcDebugSkillEffectSet(int32_t item, int32_t time, int32_t fix, int32_t level)
            : BtlCalcDebugSkillEffect{item}, effectTime(time), fixedValue(fix), levelValue(level) {}
    };
    // The explanation is a text in which {N} stands for the name, {F} and {L} for the fixed and the level value, {D}
    // for the duration and others for what is made of them; or it is worked out.
    struct BtlCalcDebugSkillEffectDetail : BtlCalcDebugSkillEffect {
        using Function = std::string (*)(const std::string& name, int32_t fixedValue, int32_t levelValue,
                                         int32_t effectTime);
        BtlCalcDebugSkillEffectDetail(int32_t item, BtlCalcDebugSkillEffectUtil::SkillEffectKind kind, const char* name,
                                      Function function, const char* aText = nullptr,
                                      const char* aTextForTime = nullptr)
            : BtlCalcDebugSkillEffect{item},
              skillEffectKind(kind),
              skillName(name),
              getExplanatoryTextFunc(function),
              text(aText),
              textForTime(aTextForTime ? aTextForTime : aText) {}
        std::string GetExplanatoryText(int32_t fixedValue, int32_t levelValue, int32_t effectTime) const;
        std::string GetExplanatoryText(const BtlCalcDebugSkillEffectSet& set) const {
            return GetExplanatoryText(set.fixedValue, set.levelValue, set.effectTime);
        }
        BtlCalcDebugSkillEffectUtil::SkillEffectKind skillEffectKind;
        const char* skillName;
        Function getExplanatoryTextFunc;
        const char *text, *textForTime;  // without and with a duration
    };

    static const std::vector<BtlCalcDebugSkillEffectSet>& DebugSkillEffectList();
    static std::string GetSkillEffectName(int32_t eSkillEffItem);
    static std::string GetSkillEffectExplanatoryText(const BtlCalcDebugSkillEffectSet& set);
};

struct BtlCalcMitigationDamage {
    static std::string GetTargetOfMitigationDamageName(int32_t targetNumber);  // eAbnormalStateType
};

struct BtlCalcDebugHeatActionAI {
    ENUM(HeatActionAIKind, Invalid = -1, Normal, Pruv, RandomOrderFirst, RandomOrderFirstAndHeatGauge5OrMore, Number);
    static std::string GetHeatActionAIName(int32_t modeNumber);
    static int32_t GetNextHeatActionAIMode(int32_t modeNumber) {
        return modeNumber + 1 < HeatActionAIKind::Number ? modeNumber + 1 : 0;
    }
};
