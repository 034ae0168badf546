/*
 * Does the arithmetic and the choices of a talk. The two gauges keep state: adding points sets a
 * target and the distance to it, and Move then brings the current value there call by call. The
 * other functions work from their arguments alone, but ChooseQuestions also cuts down the list it
 * is given.
 */
#include "features/salon/talk/SalonTalkRules.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/salon/data/SalonNetData.h"

// The change is the whole distance, not what is left of it: from 0.5 to 0.9 it is 0.4, which gives
// 0.2 a second.
float GlideTo(float value, float target, float change, float seconds) {
    const float step = seconds * std::abs(change) * 0.5f, way = target - value;
    // Lands on the target exactly, because IsMoving compares with != and a rounding remainder
    // would keep the gauge moving.
    if (std::abs(way) <= step) return target;
    return value + (way < 0 ? -step : step);
}
bool IsNearly(float a, float b) {
    // The tolerance is a millionth of the larger value, 0.0001 at 100. The tiny lower bound lets
    // two zeros pass the strict comparison.
    return std::abs(a - b) <
           std::max(0.000001f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

// --- Mood

void SalonMood::Start(float percent) {
    m_MoodResult = percent;
    m_MoodCurrent = m_MoodTarget = percent / 100;
}

void SalonMood::AddMoodPoint(float point, float bonus) {
    // Holds from 0 to just below 1; -0.5 floors to -1 and counts. Leaving here also drops the
    // bonus and saves m_MoodUpRatio for a later change.
    if (std::floor(point) == 0) return;
    // The ratio scales the points but not the bonus: 50 with ratio 1.5, 10 points and a bonus of 2
    // makes 67.
    const float result = m_MoodResult + m_MoodUpRatio * point + bonus;
    m_MoodUpRatio = 1;
    m_MoodTarget = std::clamp(result / 100, 0.0f, 1.0f);
    if (m_MoodTarget <= 0.001f) m_MoodTarget = 0;
    // Measured from where the gauge stands now, so a change in mid-glide takes its own two
    // seconds.
    m_MoodSub = m_MoodTarget - m_MoodCurrent;
    m_MoodResult = std::clamp(result, SalonDefine::MOOD_MIN_VALUE, SalonDefine::MOOD_MAX_VALUE);
}

// --- Intimacy

void SalonIntimacy::AddIntimatePoint(float point, int32_t level) {
    using Column = GameParamEnums::eSalonHostessLevelData;
    const auto threshold = [](SalonNetData::LevelRow row) { return static_cast<float>(row[Column::INTIMACY_POINT]); };
    auto next = SalonNetData::GetLevelData_from_Level(level + 1);
    // The top level has no next row, so points added there are dropped.
    if (std::floor(point) == 0 || !next) return;
    const float target = m_IntimacyCurrent + point, border = threshold(next);
    float stop = target;
    m_IntimatePointRest = 0;
    // Stops at the next level's threshold if the points cross it: 150 plus 400 with a border of
    // 200 stops at 200 and leaves 350. That rest has to be added again with the raised level, or
    // the next multiple of the old border would be the stop.
    if (border > 0 && std::floor(target / border) > std::floor(m_IntimacyCurrent / border)) {
        stop = std::floor((m_IntimacyCurrent + border) / border) * border;
        m_IntimatePointRest = target - stop;
    }
    auto last = next;
    // Climbs until a level is missing, so the levels must follow one another without a gap.
    for (int32_t above = level + 2; auto row = SalonNetData::GetLevelData_from_Level(above); ++above) last = row;
    auto now = SalonNetData::GetLevelData_from_Level(level);
    // A loss cannot undo a level: if level 2 begins at 200, taking 50 from 220 stops at 200.
    const float least = now ? threshold(now) : 0, most = threshold(last);
    if (stop < least)
        stop = least;
    else if (stop > most)
        stop = most;
    m_IntimacyTarget = stop;
    m_IntimacySub = stop - m_IntimacyCurrent;
}

bool SalonIntimacy::Move(float seconds) {
    // At rest it answers false, so an arrival is reported once only.
    if (!IsMoving()) return false;
    m_IntimacyCurrent = GlideTo(m_IntimacyCurrent, m_IntimacyTarget, m_IntimacySub, seconds);
    return !IsMoving();
}

// --- Questions, drinks, presents

SalonTalkRules::eGrade SalonTalkRules::GradeOf(const SalonHostessSelectData& question) {
    // Sorts out -1, not answered yet, and 4, too late, which keeps the index below within 0 to 2.
    if (question.m_UserSelectNo < 1 || question.m_UserSelectNo >= SalonHostessSelectData::TIMEUP) return eGrade::BAD;
    auto& answers = question.m_AnswerList;
    const int32_t point = answers[static_cast<size_t>(question.m_UserSelectNo - 1)].m_Point;
    if (point <= 0) return eGrade::BAD;
    // The points for being late stay out of the maximum, and answers that tie for the best are all
    // EXCELLENT.
    return point == std::max({answers[0].m_Point, answers[1].m_Point, answers[2].m_Point}) ? eGrade::EXCELLENT
                                                                                           : eGrade::GOOD;
}

SalonTalkRules::eGrade SalonTalkRules::GradeOf(const SalonPresentDataInfo& present) {
    using Pattern = SalonPresentDataInfo::ePATTERN;
    switch (present.Pattern) {
        case Pattern::EXCELLENT:
            return eGrade::EXCELLENT;
        case Pattern::BAD:
            return eGrade::BAD;
        case Pattern::TIMEUP:
        case Pattern::CANCEL:
            return present.Point != 0 ? eGrade::BAD : eGrade::NONE;
        default:
            return eGrade::GOOD;
    }
}
int32_t SalonTalkRules::SelectNoOf(const SalonPresentDataInfo& present) {
    // Patterns 0 to 4 become 1 to 5, and TIMEUP and CANCEL share 6; 0 is taken by the lines said
    // before.
    return std::min<int32_t>(present.Pattern, SalonPresentDataInfo::ePATTERN::TIMEUP) + 1;
}

int32_t SalonTalkRules::ChooseQuestions(std::vector<SalonHostessSelectData>& questions, bool first, int32_t talkNo,
                                        int32_t rank) {
    using Data = SalonHostessSelectData;
    // The pointer leads into the list and dies with the erase below, so take copies the set and
    // rank out of it.
    const auto find = [&](int32_t Data::*field, int32_t value) {
        auto found = std::ranges::find(questions, value, field);
        return found == questions.end() ? nullptr : &*found;
    };
    int32_t set = 1, setRank = rank < 2 ? 1 : 2;
    const auto take = [&](const Data* question) {
        if (question) set = question->m_Set, setRank = question->m_Rank;
    };
    if (first) {
        if (std::ranges::any_of(questions, [](auto& one) { return one.m_Set == 0 && one.m_Rank == 0; }))
            set = setRank = 0;
    } else if (talkNo != 0) {
        // Both the finished number and the one after it must exist, and the rank must suffice;
        // otherwise the default, set 1, stays.
        auto* next = find(&Data::m_TalkNo, talkNo) ? find(&Data::m_TalkNo, talkNo + 1) : nullptr;
        if (next && rank >= next->m_Rank) take(next);
    } else {
        take(find(&Data::m_Rank, rank));
    }
    std::erase_if(questions, [&](auto& one) { return one.m_Set != set || one.m_Rank != setRank; });
    if (questions.empty()) return 1;
    // The last number left is the one to pass as talkNo next time. Numbers from the first
    // designation's range do not continue, so they give 1.
    const int32_t last = questions.back().m_TalkNo;
    return last < SalonDefine::FIRST_DESIGNATE_TALK_NO_OFFSET ? last : 1;
}

std::vector<int32_t> SalonTalkRules::WrongAnswers(const SalonHostessSelectData& question, int32_t effect) {
    auto sorted = question.m_AnswerList;
    std::ranges::stable_sort(sorted, {}, &SalonHostessAnswerData::m_Point);
    // The lowest answer goes. If being late, id 3, scores lowest, the next one goes instead.
    if (effect == SalonDefine::eOrderEffect::DECREASE) return {sorted[sorted[0].m_Id == 3 ? 1 : 0].m_Id};
    std::vector<int32_t> wrong;
    // Spares only the id sorted last. With equal bests that is the higher id, and if it is 3, all
    // three answers go.
    if (effect == SalonDefine::eOrderEffect::ANSWER)
        for (int32_t id = 0; id < 3; ++id)
            if (id != sorted.back().m_Id) wrong.push_back(id);
    return wrong;
}

// --- Commands in a line

float SalonTalkRules::Code::Value(size_t index, float other) const {
    return index < values.size() ? ParseFloat(values[index], 0) : other;
}

SalonTalkRules::Code SalonTalkRules::FindCode(const std::string& text, std::string_view word) {
    // Only the text's letters are lowered, so the word must be given in lower case.
    const auto same = [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; };
    const std::string start = "<" + std::string(word);
    for (auto from = text.begin();; ++from) {
        from = std::search(from, text.end(), start.begin(), start.end(), same);
        if (from == text.end()) return {};
        const auto at = static_cast<size_t>(from - text.begin());
        const size_t close = text.find_first_of(">\n", at);
        // A line break or the end of the text came before the '>'. The search resumes one
        // character on, so a complete command further along is still found.
        if (close == text.npos || text[close] != '>') continue;
        Code code{text.substr(at, close + 1 - at), {}};
        code.values = Split(Replace(Replace(code.text, "<", ""), ">", ""), ',');
        // The first piece is the command word itself; without it, Value(0) is the first argument.
        code.values.erase(code.values.begin());
        return code;
    }
}
