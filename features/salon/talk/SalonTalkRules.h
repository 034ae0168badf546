#pragma once
#include "features/salon/framework/SalonDefine.h"
#include "features/salon/talk/SalonTalkRecords.h"

// What a talk decides without a screen.

// A gauge that glides: every change takes two seconds.
float GlideTo(float value, float target, float change, float seconds);
bool IsNearly(float a, float b);  // as far as a float can tell

// The hostess's mood, 0 to 100; the gauge shows it as a fraction.
struct SalonMood {
    float m_MoodResult = 0;
    float m_MoodCurrent = 0, m_MoodTarget = 0, m_MoodSub = 0;
    float m_MoodUpRatio = 1;  // of the next change only

    void Start(float percent);
    void AddMoodPoint(float point, float bonus);  // less than a point is nothing
    bool IsMoving() const { return m_MoodCurrent != m_MoodTarget; }
    void Move(float seconds) { m_MoodCurrent = GlideTo(m_MoodCurrent, m_MoodTarget, m_MoodSub, seconds); }
};

// Her intimacy on its way to a new total. It stops at each level; the rest waits.
struct SalonIntimacy {
    float m_IntimacyCurrent = 0, m_IntimacyTarget = 0, m_IntimacySub = 0;
    float m_IntimatePointRest = 0;

    void Start(float intimacy) { m_IntimacyCurrent = m_IntimacyTarget = intimacy; }
    void AddIntimatePoint(float point, int32_t level);
    bool IsMoving() const { return m_IntimacyCurrent != m_IntimacyTarget; }
    bool Move(float seconds);  // true: it has just arrived
};

struct SalonTalkRules {
    // How good an answer was, by the effect that shows it.
    ENUM(eGrade, NONE = -1, GOOD = 6, EXCELLENT, BAD);
    static eGrade GradeOf(const SalonHostessSelectData& question);
    static eGrade GradeOf(const SalonPresentDataInfo& present);
    // After which its lines are said.
    static int32_t SelectNoOf(const SalonPresentDataInfo& present);

    // Leaves the questions of this talk, and answers the number under which the next one will go on.
    static int32_t ChooseQuestions(std::vector<SalonHostessSelectData>& questions, bool first, int32_t talkNo,
                                   int32_t rank);
    // The answers, 0 to 2, that a drink takes away.
    static std::vector<int32_t> WrongAnswers(const SalonHostessSelectData& question, int32_t effect);

    // A command in a line: "<fade,1,2>" is the word "fade" with 1 and 2.
    struct Code {
        std::string text;  // all of it; empty: there is none
        std::vector<std::string> values;
        explicit operator bool() const { return !text.empty(); }
        float Value(size_t index, float other) const;  // 0 for what is no number
    };
    static Code FindCode(const std::string& text, std::string_view word);
};
