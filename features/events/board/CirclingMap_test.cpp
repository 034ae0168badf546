#include "features/events/board/CirclingMap.h"

#include <gtest/gtest.h>

#include "data/Records.h"
#include "features/events/board/CirclingText.h"

namespace {
using Map = CirclingMap;
using State = Map::eMoveState;
using Way = Map::eMapWayKind;

// 1 start - 2 - 3 branch - 4 - 5 - 1, and 3 - 6 - 7 (no way out); 8 lies between 3 and 5 on a third way.
UserQuestOpList Board() {
    UserQuestOpList event;
    const auto add = [&](int32_t id, int32_t type, int32_t up, int32_t right, int32_t down, int32_t left) {
        CircleMapList square;
        square.squareId = id, square.squareType = type;
        square.upSquareId = up, square.rightSquareId = right, square.downSquareId = down, square.leftSquareId = left;
        event.circleMapList.push_back(square);
    };
    add(1, Map::eMapKind::START_AND_GOAL, 0, 2, 0, 0);
    add(2, Map::eMapKind::ITEM, 0, 3, 0, 0);
    add(3, Map::eMapKind::BRANCH, 6, 8, 4, 2);
    add(4, Map::eMapKind::BATTLE, 0, 0, 0, 5);
    add(5, Map::eMapKind::ITEM, 1, 0, 0, 0);
    add(6, Map::eMapKind::ITEM, 7, 0, 0, 99);
    add(7, Map::eMapKind::ITEM, 0, 0, 0, 0);
    add(8, Map::eMapKind::ITEM, 0, 0, 5, 0);
    event.circleSquareId = 1;
    return event;
}
std::vector<int32_t> Ids(const Map& map, const std::vector<int32_t>& squares) {
    std::vector<int32_t> ids;
    for (int32_t index : squares) ids.push_back(map.Square(index).squareId);
    return ids;
}
using Indexes = std::vector<int32_t>;
}  // namespace

TEST(CirclingMap, LiesAlongItsWays) {
    auto event = Board();
    event.circleSquareId = 4, event.circleSelectSquareList.push_back({2});
    Map map(event, {});
    map.MapCreate({85, 65}, {100, 100}, {667, 375});
    EXPECT_EQ(map.Square(2).pos, map.Square(0).pos + Vec2(170, 130));
    EXPECT_EQ(map.Square(5).pos, map.Square(2).pos + Vec2(85, -65));
    EXPECT_EQ(map.m_NowMapIndex, 3);
    EXPECT_TRUE(map.Square(1).blankFlg);
    EXPECT_EQ(map.Square(2).mapWayKind, Way::THREE_WAY_NO_LEFT_UP);
    EXPECT_EQ(map.Square(5).nextListIndex[Map::eConnection::LEFT_UP], -1) << "there is no such square";
    for (auto& square : map.m_MapDataList) {
        EXPECT_TRUE(square.pos.x >= 667 && square.pos.x <= map.ScrollSize().x - 667) << square.pos.x;
        EXPECT_TRUE(square.pos.y >= 375 && square.pos.y <= map.ScrollSize().y - 375) << square.pos.y;
    }
}

TEST(CirclingMap, AThrow) {
    const struct {
        const char* name;
        int32_t from, before, pips, talk;
        Indexes walked;
        State state;
        int32_t rest;
    } CASES[] = {{"all pips", 1, 5, 1, 0, {2}, State::MOVE, 0},
                 {"a branch keeps the rest", 1, 5, 5, 0, {2, 3}, State::CHOICE, 3},
                 {"somebody talks", 1, 5, 4, 2, {2}, State::CHECK_POINT, 3},
                 {"the goal ends it", 4, 3, 6, 0, {5, 1}, State::GOAL, 0},
                 {"a talk at the goal", 4, 3, 6, 1, {5, 1}, State::CHECK_POINT, 0},
                 {"a dead end", 6, 3, 5, 0, {7}, State::MOVE, 0},
                 {"nothing to walk", 4, 3, 0, 0, {}, State::MOVE, 0}};
    for (auto& test : CASES) {
        SCOPED_TRACE(test.name);
        auto event = Board();
        event.circleSquareId = test.from, event.circleSquareIdBefore = test.before;
        Map map(event, [&](int32_t id) { return id == test.talk; });
        map.MapCreate({85, 65}, {}, {});
        const auto walk = map.MoveOn(test.pips);
        EXPECT_EQ(Ids(map, walk.squares), test.walked);
        EXPECT_EQ(walk.state, test.state);
        EXPECT_EQ(walk.restPips, test.rest);
        EXPECT_EQ(map.m_DirectionList.size(), test.walked.size());
    }
}

TEST(CirclingMap, ABranch) {
    auto event = Board();
    event.circleSquareId = 3, event.circleSquareIdBefore = 2;
    Map map(event, {});
    map.MapCreate({85, 65}, {}, {});
    const auto roads = map.Roads(9);
    ASSERT_EQ(roads.size(), 3u) << "not back to where it came from";
    EXPECT_EQ(Ids(map, roads[0].m_DataIndex), (Indexes{6, 7}));
    EXPECT_EQ(Ids(map, roads[1].m_DataIndex), (Indexes{8, 5, 1}));
    EXPECT_EQ(map.Square(roads[2].m_GoalIndex).squareId, 1);
    EXPECT_EQ(map.Roads(1)[2].m_DataIndex.size(), 1u);

    const auto walk = map.MoveAlong(roads[2], 9);
    EXPECT_EQ(walk.state, State::GOAL);
    EXPECT_EQ(walk.restPips, 0);
    EXPECT_EQ(Ids(map, walk.squares), (Indexes{4, 5, 1}));
    EXPECT_EQ(map.m_DirectionList, (std::vector<int16_t>{4, 5, 1, 1}));
}

TEST(CirclingMap, RoadsOfABranch) {
    const struct {
        int32_t before;
        std::array<bool, 4> ways;
        int32_t kind;
    } CASES[] = {{0, {0, 1, 1, 0}, Way::RU_IN_LS_OUT}, {0, {0, 0, 1, 1}, Way::RU_IN_RS_OUT},
                 {0, {0, 1, 0, 1}, Way::RU_IN_LR_OUT}, {1, {1, 0, 1, 0}, Way::RD_IN_LR_OUT},
                 {1, {1, 0, 0, 1}, Way::RD_IN_RS_OUT}, {2, {1, 1, 0, 0}, Way::LD_IN_RS_OUT},
                 {2, {0, 1, 0, 1}, Way::LD_IN_LR_OUT}, {3, {1, 0, 1, 0}, Way::LU_IN_LR_OUT},
                 {3, {1, 1, 0, 0}, Way::LU_IN_LS_OUT}, {3, {0, 1, 0, 0}, Way::RIGHT_DOWN},
                 {2, {1, 1, 1, 1}, Way::THREE_WAY_NO_LEFT_UP}, {2, {0, 1, 1, 1}, Way::THREE_WAY_NO_RIGHT_UP}};
    for (auto& test : CASES) EXPECT_EQ(Map::GetMapWayKind(test.before, test.ways), test.kind) << test.kind;
}

TEST(CirclingText, VoicesAndSpeakers) {
    const struct {
        const char *text, *voice, *body, *skin;
        int32_t person, figure;
    } CASES[] = {{"拾った！", "", "拾った！", "", 0, 0},
                 {"<voice>joy</voice>\n拾った！", "joy", "拾った！", "", 0, 0},
                 {"<voice>joy 拾った！", "", "<voice>joy 拾った！", "", 0, 0},
                 {"<voice>call</voice>3-1400002-10_sml\nやあ\n旅の人", "call", "やあ\n旅の人", "10_sml", 3, 1400002},
                 {"3-1400002-00_nml\nやあ", "", "やあ", "00_nml", 3, 1400002},
                 {"ひと休み\nしよう", "", "ひと休み\nしよう", "", 0, 0},
                 {"3-やあ\n旅の人", "", "3-やあ\n旅の人", "", 0, 0}};
    for (auto& test : CASES) {
        SCOPED_TRACE(test.text);
        const auto read = CirclingText::ReadTalk(test.text);
        EXPECT_EQ(read.voice, test.voice);
        EXPECT_EQ(read.body, test.body);
        EXPECT_EQ(read.skin, test.skin);
        EXPECT_EQ(read.person, test.person);
        EXPECT_EQ(read.figure, test.figure);
    }
}
