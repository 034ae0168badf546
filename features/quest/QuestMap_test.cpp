#include <gtest/gtest.h>

#include "battle/GameBattle.h"
#include "data/master/ParamItem.h"
#include "data/player/GameOption.h"
#include "features/quest/MenuQuest2.h"
#include "features/quest/QuestSeen.h"
#include "features/quest/QuestSelectPanelForm.h"
#include "features/quest/QuestSelectTitleForm.h"
#include "features/quest/QuestSortWindow.h"

namespace {
using Types = MenuQuest2Types;

TEST(QuestMap, TheMarkOfAQuest) {
    const struct {
        const char* what;
        int32_t clears, goals, reached, mark;
        int16_t story = 0;
    } rows[] = {{"a story with goals in its record", 1, 3, 0, 2, 1},
                {"not won yet", 0, 3, 0, 0},        {"won without a goal", 1, 3, 0, 3}, {"some goals", 2, 3, 2, 1},
                {"all goals", 1, 3, 3, 2},          {"without goals, won", 1, 0, 0, 2}, {"without goals", 0, 0, 0, 0},
                {"goals without a win", 0, 3, 1, 0}};
    for (auto& row : rows) {
        Types::sUserQuestList quest;
        quest.clearCount = row.clears, quest.battleFlg = row.story;
        int16_t* kinds[] = {&quest.attainKind1, &quest.attainKind2, &quest.attainKind3};
        int16_t* flags[] = {&quest.attainFlg1, &quest.attainFlg2, &quest.attainFlg3};
        for (int32_t i = 0; i < 3; ++i) *kinds[i] = i < row.goals, *flags[i] = i < row.reached;
        EXPECT_EQ(QuestSelectPanelForm::GetClearOrb(quest), row.mark) << row.what;
    }
}

TEST(QuestMap, FoldersBeginLargeWithTheirNumberOrFirstCharacter) {
    using Title = QuestSelectTitleForm;
    EXPECT_EQ(Title::NameText("12章 灯"), "<size=36>12</size><size=24>章 灯</size>");
    EXPECT_EQ(Title::NameText("港の朝"), "<size=36>港</size><size=24>の朝</size>") << "by characters, not by bytes";
    EXPECT_EQ(Title::NameText("7"), "<size=36>7</size><size=24></size>");
    EXPECT_EQ(Title::NameText(""), "<size=36></size><size=24></size>");
    EXPECT_EQ(QuestSelectCharaTitleForm::NameText("あいうえおかきくけ"), "あいうえおかきくけ");
    EXPECT_EQ(QuestSelectCharaTitleForm::NameText("あいうえおかきくけこ"), "あいうえおかきく…");
}

std::shared_ptr<Types::sUserQuestFolderList> Folder(int32_t id, int32_t day = 1, int32_t unread = 0) {
    auto folder = std::make_shared<Types::sUserQuestFolderList>();
    folder->mFolderId = id, folder->unreadCount = unread, folder->unlockFlg = 1;
    folder->createDt = DateTime(2026, 1, day);
    for (int32_t i = 0; i < unread; ++i) {
        auto quest = std::make_shared<Types::sUserQuestList>();
        quest->userQuestId = id * 10 + i;
        folder->userQuestList.push_back(quest);
    }
    return folder;
}
std::shared_ptr<Types::sUserQuestPartList> Part(int32_t id, Types::Folders folders) {
    auto part = std::make_shared<Types::sUserQuestPartList>();
    part->mPartId = id, part->unreadFlg = true, part->userQuestFolderList = std::move(folders);
    return part;
}

TEST(QuestMap, CharactersAreFilteredAndOrdered) {
    using Form = QuestSortLayoutForm;
    Types::sUserDifficultyList characters;
    characters.userQuestPartList = {Part(11, {Folder(3, 1), Folder(5, 2)}), Part(12, {Folder(4, 2), Folder(7, 1)}),
                                    Part(15, {Folder(9, 9)})};
    constexpr int32_t ALL = 1, S_T = 1 | 1 << Form::eFilter::S_T, ALL_FOUR = 61;
    const struct {
        const char* what;
        int32_t names, sort, order;
        std::vector<int32_t> folders;
    } rows[] = {{"newest first", ALL_FOUR, Form::eSort::IN_ORDER_OF_GET, 1, {5, 4, 7, 3}},
                {"oldest first", ALL_FOUR, Form::eSort::IN_ORDER_OF_GET, 0, {3, 7, 4, 5}},
                {"by name", ALL_FOUR, Form::eSort::NAME, 0, {5, 3, 7, 4}},
                {"by name, backwards", ALL_FOUR, Form::eSort::NAME, 1, {4, 7, 3, 5}},
                {"one group", S_T, Form::eSort::IN_ORDER_OF_GET, 0, {7, 4}},
                {"all, also other parts", ALL, Form::eSort::IN_ORDER_OF_GET, 1, {9, 5, 4, 7, 3}}};
    for (auto& row : rows) {
        GameOption::m_CharaQuestNameFilter = row.names;
        GameOption::m_CharaQuestSortType = static_cast<int16_t>(row.sort);
        GameOption::m_CharaQuestAlignmentSequence = static_cast<int16_t>(row.order);
        std::vector<int32_t> shown;
        for (auto& folder : Form::FilterData::FromOptions().Sorted(characters)) shown.push_back(folder->mFolderId);
        EXPECT_EQ(shown, row.folders) << row.what;
    }
    for (auto [order, first, last] : {std::tuple{0, 3, 7}, {1, 7, 3}}) {
        GameOption::m_CharaQuestNameFilter = ALL_FOUR;
        GameOption::m_CharaQuestAlignmentSequence = static_cast<int16_t>(order);
        const auto byNumber = Form::FilterData::FromOptions().CharaQuestQuestSort(characters);
        ASSERT_EQ(byNumber.size(), 4u);
        EXPECT_EQ(byNumber.front()->mFolderId, first);
        EXPECT_EQ(byNumber.back()->mFolderId, last);
    }
}

TEST(QuestMap, TheLastQuestOfAName) {
    const Types::Folders folders = {Folder(1, 1, 2), Folder(2, 1, 2)};
    for (auto& folder : folders) folder->userQuestList[1]->questName = "霧の桟橋";
    EXPECT_EQ(MenuQuest2::SearchQuestTest(folders, "霧の桟橋"), folders[1]->userQuestList[1]);
    EXPECT_FALSE(MenuQuest2::SearchQuestTest(folders, "霧"));
}

TEST(QuestMap, TheFirstWinsRewardNeedsAWin) {
    GameBattle::SetClearRewardParam(eRewardKind::MONEY, 0, 100);
    for (auto [result, shown] : {std::pair{eBattleResult::WIN, true}, {eBattleResult::LOSE, false}}) {
        GameBattle::m_BattleResult = result;
        EXPECT_EQ(MenuQuest2::FirstClearItemRender(), shown);
    }
    GameBattle::m_BattleResult = eBattleResult::WIN;
    GameBattle::SetClearRewardParam(-1, -1, -1);
    EXPECT_FALSE(MenuQuest2::FirstClearItemRender());
    GameBattle::m_BattleResult = eBattleResult::NONE;
}

TEST(QuestMap, MarksFollowWhatThePlayerHasSeen) {
    Types::sQuestDataList data;
    for (int32_t i = 0; i < 2; ++i) {
        data.userDifficultyList.push_back(std::make_shared<Types::sUserDifficultyList>());
        data.userDifficultyList.back()->storyUnread = 3;
    }
    auto& parts = data.userDifficultyList[1]->userQuestPartList;
    parts = {Part(1, {Folder(1, 1, 2)}), Part(2, {Folder(2, 1, 1)})};
    const auto see = [&](int64_t id) { QuestSeen::Set(&data, Types::eTabKind::STORY, id); };
    see(10);
    EXPECT_TRUE(parts[0]->unreadFlg) << "another quest there is new";
    see(11);
    EXPECT_FALSE(parts[0]->unreadFlg);
    EXPECT_TRUE(parts[1]->unreadFlg);
    for (auto& difficulty : data.userDifficultyList) EXPECT_EQ(difficulty->storyUnread, 1);
    see(99);  // unknown
    see(20), see(20);
    EXPECT_EQ(data.userDifficultyList[0]->storyUnread, 0) << "never below";
    EXPECT_EQ(parts[1]->userQuestFolderList[0]->unreadCount, 0);
}
TEST(QuestMap, HowFarTheStoryHasCome) {
    const auto story = [](int32_t part, int32_t chapters, int32_t quests, int32_t won) {
        Types::sQuestDataList data;
        data.userDifficultyList.push_back(std::make_shared<Types::sUserDifficultyList>());
        Types::Folders folders;
        for (int32_t i = 1; i <= chapters; ++i) folders.push_back(Folder(i, 1, i == 2 ? quests : 1));
        if (chapters > 1)
            for (int32_t i = 0; i < quests; ++i) {
                auto& quest = *folders[1]->userQuestList[static_cast<size_t>(i)];
                quest.mQuestId = i == 0 ? 175 : i == 4 ? 237 : i, quest.clearCount = i < won;
            }
        data.userDifficultyList[0]->userQuestPartList = {Part(part, folders)};
        return data;
    };
    const struct {
        const char* what;
        Types::sQuestDataList data;
        bool guide, ahead;
    } rows[] = {{"nothing there", {}, false, true},
                {"another part", story(2, 1, 0, 0), false, true},
                {"the first chapter", story(1, 1, 0, 0), true, true},
                {"the second begins", story(1, 2, 6, 0), true, true},
                {"its first quest is won", story(1, 2, 6, 1), false, true},
                {"its fifth, too", story(1, 2, 6, 5), false, false},
                {"too few quests yet", story(1, 2, 4, 4), true, true}};
    for (auto& row : rows) {
        EXPECT_EQ(Types::IsGuideNeeded(&row.data), row.guide) << row.what;
        EXPECT_EQ(Types::IsStoryAhead(&row.data, 237), row.ahead) << row.what;
    }
}
}  // namespace
