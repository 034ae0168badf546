/*
 * Turns the columns of an ability or a guild battle move into display text. GetContentText
 * computes the numbers for a level, puts them in fixed argument slots and has FillText merge them
 * with the stored template; an ability that uses a skill takes that skill's text instead.
 * GetContentTextwithLengthCut can then shorten the result without leaving a colour tag open.
 * ParamOugi works the same way with a slot layout of its own.
 */
#include "data/master/ParamAbility.h"

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "data/master/ParamSkill.h"
#include "data/master/RichCut.h"
#include "data/player/GameUser.h"
#include "engine/base/TextArg.h"

// Four items grow with the level, each through its own ADD column, so callers name only the base
// item. For other items `level` has no effect.
int32_t ParamAbility::GetParamAddLevel(int32_t item, int32_t level) const {
    switch (item) {
        case EFF_A_EFFECT_TIME:
            return AtLevel(item, EFF_A_EFFECT_TIME_ADD, level);
        case EFF_A_VALUE_LV1:
            return AtLevel(item, EFF_A_VALUE_ADD, level);
        case EFF_B_EFFECT_TIME:
            return AtLevel(item, EFF_B_EFFECT_TIME_ADD, level);
        case EFF_B_VALUE_LV1:
            return AtLevel(item, EFF_B_VALUE_ADD, level);
        default:
            return GetParam(item);
    }
}

std::string ParamAbility::GetContentText(int32_t level, bool easy) const {
    level = std::max(level, 1);
    // These abilities use a skill and show its text.
    if (m_Param[EFF_A_TYPE] == eSkillEffType::USE_SKILL_BY_ABILITY_WITH_MOTIOIN ||
        m_Param[EFF_A_TYPE] == eSkillEffType::USE_SKILL_BY_ABILITY_WITHOUT_MOTIOIN) {
        // For these two types EFF_A_VALUE_FIX holds the data id of the skill, not a number to
        // print. The short text takes no level.
        const ParamSkill* skill = GameParam::GetSkillFromDataId(m_Param[EFF_A_VALUE_FIX]);
        return easy ? skill->GetShortContentText() : skill->GetContentText(level);
    }
    TextArgs args(CONTENT_TEXT_MAX);
    // Writes one effect into its slots. A value of 1500 puts 1500 in `first`, 1.5 in the next slot
    // and 150 in `tenths`; the fixed value gets the same three forms.
    auto fill = [&](int32_t valueItem, int32_t fixItem, int32_t timeItem, int32_t first, int32_t tenths,
                    int32_t avoidUp, int32_t avoidDown, int32_t seconds) {
        const int32_t value = GetParamAddLevel(valueItem, level), fix = m_Param[fixItem];
        const float v = static_cast<float>(value), f = static_cast<float>(fix);
        auto avoid = [](float number) {
            auto constant = [](int32_t slot) { return static_cast<float>(GameParam::GetBtlOtherData(slot)); };
            return TextF1(BtlCalcDefine::GetPerConv(number, 0, constant(BtlOtherData::AVOID_PARAM_MAX),
                                                    constant(BtlOtherData::AVOID_PER_LOW),
                                                    constant(BtlOtherData::AVOID_PER_HIGH), true));
        };
        args[first] = value, args[first + 1] = v * 0.001f, args[first + 2] = fix, args[first + 3] = f * 0.001f;
        args[tenths] = v * 0.1f, args[tenths + 1] = f * 0.1f;
        args[avoidUp] = avoid(v), args[avoidDown] = avoid(-v);
        args[seconds] = static_cast<float>(GetParamAddLevel(timeItem, level)) * 0.001f;
    };
    // Effect A owns slots 0 to 3, 10, 11, 14, 16 and 18, effect B 4 to 7, 12, 13, 15, 17 and 19.
    // They must not overlap, or the second call overwrites the first.
    fill(EFF_A_VALUE_LV1, EFF_A_VALUE_FIX, EFF_A_EFFECT_TIME, 0, 10, 14, CONTENT_TEXT_EFF1_AVOID_DOWN_PER, 18);
    fill(EFF_B_VALUE_LV1, EFF_B_VALUE_FIX, EFF_B_EFFECT_TIME, 4, 12, 15, CONTENT_TEXT_EFF2_AVOID_DOWN_PER, 19);
    return FillText(easy ? m_ShortContent : m_Content, args);
}

std::string ParamAbility::GetContentTextwithLengthCut(int32_t level, int32_t len) const {
    return GetContentTextwithLengthCut(GetContentText(level, false), len);
}

std::string ParamAbility::GetContentTextwithLengthCut(const std::string& str, int32_t len) {
    std::u16string text = ToUtf16(str);
    if (text.ends_with(u'\n')) text.pop_back();
    // A line feed does not count.
    const size_t limit = static_cast<size_t>(std::max(len, 1)) + (text.find(u'\n') != text.npos);
    const RichCut input(text);
    const size_t plain = RichCut::Visible(text);
    // A text that fits goes back as it came, including the final line feed dropped above for
    // counting.
    if (plain <= limit) return str;

    std::u16string result;
    size_t from = 0;
    bool full = false;
    // Without colour runs a plain cut is enough. With `len` 10 and 12 visible characters on one
    // line, limit is 10: nine characters stay and the ellipsis is the tenth. A `len` below 1 was
    // raised to 1, so limit - 1 cannot wrap below zero.
    if (input.Runs().empty()) result = RichCut::CutVisible(text, limit - 1);
    for (size_t k = 0; k < input.Runs().size() && !full; ++k) {
        const RichCut::Run& run = input.Runs()[k];
        const std::u16string head = result + input.Part(from, run.open);
        if (RichCut::Visible(head) >= limit) {
            result = RichCut::CutVisible(head, limit - 1);
            full = true;
            break;
        }
        result = head;
        // Grows the run by one character per pass and rebuilds it from `head` with the closing
        // tag, so a stop at any point leaves the tags paired.
        for (size_t end = run.text + 1; end <= run.close && !full; ++end) {
            result = head + input.Part(run.open, end) + std::u16string(RichCut::CLOSE);
            full = RichCut::Visible(result) >= limit - 1;
        }
        from = run.after;
    }
    // Adds what follows the last run. If the loop stopped at limit - 1, a visible character here
    // reaches limit and the tail is cut off again. The test for empty runs also guards back().
    if (RichCut::Visible(result) < limit && !input.Runs().empty()) {
        result += input.Text().substr(input.Runs().back().after);
        if (RichCut::Visible(result) >= limit) result = RichCut::CutVisible(result, limit - 1);
    }
    if (RichCut::Visible(result) < plain) result += u'…';
    return FromUtf16(result);
}

std::string ParamAbility::GetLevelUpContext(int32_t lv, int32_t type) const {
    const bool b = type != 0;
    const int32_t context = m_Param[b ? EFF_B_CONTEXT_TYPE : EFF_A_CONTEXT_TYPE];
    const int32_t value = m_Param[b ? EFF_B_VALUE_LV1 : EFF_A_VALUE_LV1],
                  add = m_Param[b ? EFF_B_VALUE_ADD : EFF_A_VALUE_ADD];
    const int32_t time = m_Param[b ? EFF_B_EFFECT_TIME : EFF_A_EFFECT_TIME];
    const int32_t timeAdd = m_Param[b ? EFF_B_EFFECT_TIME_ADD : EFF_A_EFFECT_TIME_ADD];
    // The second effect does not repeat a duration that the first one shows.
    const bool sameTime = m_Param[EFF_A_EFFECT_TIME] == m_Param[EFF_B_EFFECT_TIME] &&
                          m_Param[EFF_A_EFFECT_TIME_ADD] == m_Param[EFF_B_EFFECT_TIME_ADD];
    // If both effects have time 10000 and step 500 and both contexts add time, type 0 passes these
    // on and type 1 passes zeros.
    const bool showTime = context == ParamSkillContext::EFFECT_TIME_ADD && !(b && sameTime);
    return ParamSkillContext::GetText(context, lv, value, add, showTime ? time : 0, showTime ? timeAdd : 0);
}

std::string ParamOugi::GetContentCommon(const std::string& content, int32_t level) const {
    TextArgs args(29);
    // The place in this list is the slot number, so a form added in the middle shifts the rest. In
    // the first effect a value of 20 gives 120 in slot 6, 1.2 in slot 8, 0.8 in slot 10 and 0.2 in
    // slot 12. Dividing by 60 is done on integers: 150 gives 2.
    auto fill = [&](size_t first, int32_t value, int32_t fix) {
        const float v = static_cast<float>(value), f = static_cast<float>(fix);
        const TextArg numbers[] = {value,
                                   v * 0.001f,
                                   fix,
                                   f * 0.001f,
                                   value / 60,
                                   fix / 60,
                                   value + 100,
                                   fix + 100,
                                   static_cast<float>(value + 100) * 0.01f,
                                   static_cast<float>(fix + 100) * 0.01f,
                                   static_cast<float>(100 - value) * 0.01f,
                                   static_cast<float>(100 - fix) * 0.01f,
                                   v * 0.01f,
                                   f * 0.01f};
        std::copy(std::begin(numbers), std::end(numbers), args.begin() + static_cast<ptrdiff_t>(first));
    };
    fill(0, GetParamAddLevel(level), m_Param[eParam::EFFECT_VALUE_FIX]);
    fill(14, GetParam2AddLevel(level), m_Param[eParam::EFFECT2_VALUE_FIX]);
    // This one grows with the formations of the running event.
    static constexpr int32_t BACK_WATER_FORMATION = 124;
    // The two bounds together leave 0 to 4; a stored 5 or 6 becomes 4.
    if (m_Param[eParam::DATA_ID] == BACK_WATER_FORMATION)
        args[28] = std::min(std::clamp(GameUser::m_GvGEventBackWaterFormationValue, 0, 6), 4);
    return FillText(content, args);
}
