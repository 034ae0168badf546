/*
 * Checks the talk's rules and the reading of its tables. Records packs cells into download files
 * and reads them back through SalonFormLecture and SalonTalkTable, and Ask uses it to make one
 * question, so the rules are tested on records built the regular way. Most tests run through a
 * list of cases, while the intimacy test fills the global level list and must empty it again.
 */
#include "features/salon/talk/SalonTalkRules.h"

#include <gtest/gtest.h>

#include "data/master/GameParam.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "net/web/WebRequest.h"

namespace {
using Rules = SalonTalkRules;
using Question = SalonHostessSelectData;
using Effect = SalonDefine::eOrderEffect;

// A table of one kind of record, from its cells.
template <class T>
std::vector<T> Records(const std::vector<int32_t>& numbers, const std::string& texts, int32_t hostess = 1) {
    // The numbers begin with the row count, the texts with a heading line and a count; the cells
    // follow row by row.
    BinaryDownloadFile ints;
    ints.mBinaryData.resize(numbers.size() * 4 + 2);  // two bytes too many
    // An empty vector may have a null data(), which memcpy must not be given even for zero bytes.
    if (!numbers.empty()) std::memcpy(ints.mBinaryData.data(), numbers.data(), numbers.size() * 4);
    StringDownloadFile strings{texts, {}};
    SalonTalkTable table;
    table.m_RowCount = SalonFormLecture::SetParamInt(ints, table.m_Numbers);
    SalonFormLecture::SetParamString(strings, table.m_Texts);
    return table.Records<T>(hostess);
}

TEST(SalonTalkTable, ReadsTheRowsOfOneHostess) {
    // Three rows of hostess and rank: 1 and 1, 2 and 1, 1 and 2. The middle one belongs to hostess
    // 2 and drops out with its text "other". The line ends are mixed, and the escaped \n inside a
    // cell has to become a real line break.
    const auto names = Records<SalonCallnameData>({3, 1, 1, 2, 1, 1, 2}, "head\r\n3\r\nfirst\\nline\rother\n");
    ASSERT_EQ(names.size(), 2u);
    EXPECT_EQ(names[0].callname, "first\nline");
    EXPECT_EQ(names[1].callname, "");  // an empty line is a cell
    EXPECT_EQ(names[1].rank, 2);
    EXPECT_TRUE(Records<SalonCallnameData>({0}, "head\n0\n").empty());
    EXPECT_TRUE(Records<SalonCallnameData>({}, "").empty());
    // Set up before the read, so that it catches the message the read writes.
    LogCapture log;  // more rows promised than there are
    EXPECT_EQ(Records<SalonCallnameData>({100000, 1, 1}, "head\n1\na\nb\n").size(), 1u);
    EXPECT_TRUE(log.Has("ends in row 1"));
}

// The points are those of the three answers and then of being late. After them come drink group 1,
// a time limit of 15 and voice -1, in the order of eSelectTalkDataInt.
Question Ask(std::array<int32_t, 4> points, int32_t rank = 1, int32_t set = 1, int32_t talk = 1) {
    auto read =
        Records<Question>({1, 1, rank, set, talk, 0, 0, 1, 1, points[0], points[1], points[2], points[3], 1, 15, -1},
                          "head\n1\nq\na\nb\nc");
    return read.at(0);
}

TEST(SalonTalkRules, GradesAnAnswer) {
    const struct {
        std::array<int32_t, 4> points;
        // As in m_UserSelectNo: counted from 1, with 4 for too late.
        int32_t answer;
        Rules::eGrade grade;
    } CASES[] = {
        {{20, 10, -5, 50}, 1, Rules::eGrade::EXCELLENT},  // the late answer's points do not count
        {{20, 10, -5, 0}, 2, Rules::eGrade::GOOD},
        {{20, 20, -5, 0}, 2, Rules::eGrade::EXCELLENT},
        {{20, 10, -5, 0}, 3, Rules::eGrade::BAD},
        {{0, -1, -5, 0}, 1, Rules::eGrade::BAD},  // the best of them, and yet
        {{20, 10, -5, 30}, 4, Rules::eGrade::BAD},
    };
    for (auto& [points, answer, grade] : CASES) {
        Question question = Ask(points);
        question.m_UserSelectNo = answer;
        EXPECT_EQ(Rules::GradeOf(question), grade) << points[0] << " " << answer;
    }
}

TEST(SalonTalkRules, DrinksTakeWrongAnswersAway) {
    using Answers = std::vector<int32_t>;
    EXPECT_EQ(Rules::WrongAnswers(Ask({5, -5, 9, 0}), Effect::DECREASE), Answers{1});
    EXPECT_EQ(Rules::WrongAnswers(Ask({5, 7, 9, -10}), Effect::DECREASE), Answers{0});  // being late is no answer
    // All are equal, so the stable sort leaves id 0 in front and it is the one taken.
    EXPECT_EQ(Rules::WrongAnswers(Ask({0, 0, 0, 0}), Effect::DECREASE), Answers{0});
    EXPECT_EQ(Rules::WrongAnswers(Ask({5, 9, 7, 0}), Effect::ANSWER), (Answers{0, 2}));
    // Being late ties with answer 1 at 9 and sorts behind it, so no answer is spared.
    EXPECT_EQ(Rules::WrongAnswers(Ask({5, 9, 7, 9}), Effect::ANSWER), (Answers{0, 1, 2}));  // better say nothing
    EXPECT_EQ(Rules::WrongAnswers(Ask({5, 9, 7, 0}), Effect::HINT), Answers{});
}

TEST(SalonTalkRules, ChoosesTheNextQuestions) {
    // Rank, set and number of each.
    const std::vector<std::array<int32_t, 3>> ALL = {{0, 0, 10001}, {1, 1, 1}, {1, 1, 2},
                                                     {1, 2, 3},     {2, 1, 4}, {2, 3, 5}};
    // The talks are what must be left in the list, and next is the number returned. After talk 2
    // comes 3, alone in set 2 of rank 1. Talk 4 needs rank 2, so at rank 1 the choice falls back
    // to set 1 with talks 1 and 2. Nothing follows 5, and rank 3 then falls back to set 1 of rank
    // 2, which is talk 4.
    const struct {
        const char* when;
        bool first;
        int32_t talkNo, rank;
        std::vector<int32_t> talks;
        int32_t next;
    } CASES[] = {
        {"first designation", true, 7, 1, {10001}, 1},
        {"after the first set", false, 2, 1, {3}, 3},
        {"the next one needs a higher rank", false, 3, 1, {1, 2}, 2},
        {"with that rank", false, 3, 2, {4}, 4},
        {"past the last one", false, 5, 3, {4}, 4},
        {"an unknown number", false, 99, 1, {1, 2}, 2},
        {"a new rank", false, 0, 2, {4}, 4},
        {"a rank without questions", false, 0, 5, {4}, 4},
    };
    for (auto& one : CASES) {
        // Built anew for each case, because ChooseQuestions erases from it.
        std::vector<Question> questions;
        for (auto [rank, set, talk] : ALL) questions.push_back(Ask({}, rank, set, talk));
        EXPECT_EQ(Rules::ChooseQuestions(questions, one.first, one.talkNo, one.rank), one.next) << one.when;
        std::vector<int32_t> talks;
        for (auto& question : questions) talks.push_back(question.m_TalkNo);
        EXPECT_EQ(talks, one.talks) << one.when;
    }
    // With no questions there is no last number to read, and the answer is 1.
    std::vector<Question> none;
    EXPECT_EQ(Rules::ChooseQuestions(none, true, 0, 1), 1);
}

TEST(SalonTalkRules, FindsCommandsInALine) {
    // The lone "<" before b must not stop the search, and the command comes back as it was
    // written, capital letter included.
    auto fade = Rules::FindCode("a < b <Fade,0.5,2>", "fade");
    EXPECT_EQ(fade.text, "<Fade,0.5,2>");
    EXPECT_EQ(fade.Value(0, 9), 0.5f);
    EXPECT_EQ(fade.Value(1, 9), 2);
    // There is no third value, so the fallback 9 is returned.
    EXPECT_EQ(fade.Value(2, 9), 9);
    // Others may follow in the same line.
    const std::string both = "<fade,1,2><hide,3> dear <user_name>!";
    EXPECT_EQ(Rules::FindCode(both, "fade").text, "<fade,1,2>");
    EXPECT_EQ(Rules::FindCode(both, "hide").text, "<hide,3>");
    EXPECT_FALSE(Rules::FindCode("<fade,1,2\n>", "fade"));
    EXPECT_FALSE(Rules::FindCode("hide>", "hide"));
}

TEST(SalonMood, ChangesByPoints) {
    const struct {
        // The result is in percent, shown is the gauge's fraction of 1. The last case adds 0
        // points, so even a ratio of 2 changes nothing.
        float start, ratio, point, result, shown;
    } CASES[] = {
        {50, 1, 10, 60, 0.6f}, {50, 1.5f, 10, 65, 0.65f}, {5, 1, -5, 0, 0},     {5, 1, -4, 1, 0.01f},
        {95, 1, 20, 100, 1},   {5, 1, -50, 0, 0},         {50, 2, 0, 50, 0.5f},
    };
    for (auto& [start, ratio, point, result, shown] : CASES) {
        SalonMood mood;
        mood.Start(start);
        mood.m_MoodUpRatio = ratio;
        mood.AddMoodPoint(point, 0);
        EXPECT_FLOAT_EQ(mood.m_MoodResult, result);
        EXPECT_EQ(mood.m_MoodUpRatio, point == 0 ? ratio : 1);  // nothing uses nothing up
        // Two seconds are 60 frames of a thirtieth; one more makes up for rounding in the sum.
        for (int frame = 0; frame < 61; ++frame) mood.Move(1.0f / 30);
        EXPECT_FALSE(mood.IsMoving());
        EXPECT_FLOAT_EQ(mood.m_MoodCurrent, shown);
    }
}

TEST(SalonIntimacy, StopsAtEachLevel) {
    // Levels 1, 2 and 3 begin at 0, 200 and 450.
    GameParam::m_SalonHostessLevelDataList = {{1, 1, 0}, {2, 1, 200}, {3, 2, 450}};
    SalonIntimacy intimacy;
    intimacy.Start(150);
    // 150 plus 400 would be 550, but level 2 begins at 200: the gauge stops there and 350 wait.
    intimacy.AddIntimatePoint(400, 1);
    EXPECT_EQ(intimacy.m_IntimacyTarget, 200);
    EXPECT_EQ(intimacy.m_IntimatePointRest, 350);
    // Each call covers a twentieth of the way, so it takes about 20 to arrive; Move answers true
    // on the last.
    while (!intimacy.Move(0.1f)) {
    }
    // The test hands in the rest itself, now with level 2: 200 plus 350 passes 450 and stops
    // there.
    intimacy.AddIntimatePoint(350, 2);
    EXPECT_EQ(intimacy.m_IntimacyTarget, 450);  // there is nothing beyond
    while (!intimacy.Move(0.1f)) {
    }
    // Level 3 has no level above it, so the points must not even start a movement.
    intimacy.AddIntimatePoint(50, 3);
    EXPECT_FALSE(intimacy.IsMoving());
    // The list is global and would otherwise reach into other tests.
    GameParam::m_SalonHostessLevelDataList.clear();
}
}  // namespace
