#include <gtest/gtest.h>

#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "features/events/EventQuestOp.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEvent02.h"
#include "features/events/MenuEventItemCorrect.h"
#include "features/events/MenuEventStack.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/quest/QuestRoad.h"
#include "ui/BoostForms.h"

using Type = MenuEventStack::eEventType;
using Kind = MenuEventStack::eNetEventKind;

TEST(EventGround, KindsOfTheServer) {
    EXPECT_EQ(MenuEventStack::ToNetEventKind(Type::LEVEL_UP, Kind::CURRENT), Kind::LEVEL_UP);
    EXPECT_EQ(MenuEventStack::ToNetEventKind(2, Kind::CURRENT), Kind::CURRENT) << "there is no such type";
    EXPECT_EQ(MenuEventStack::ToEventType(2, -1), Type::ITEM_COLLECT);
    EXPECT_EQ(MenuEventStack::ToEventType(0, 42), 42);
    for (int32_t same : {3, 4, 5, 6, 7, 8, 99}) {
        EXPECT_EQ(MenuEventStack::ToNetEventKind(same, -1), same);
        EXPECT_EQ(MenuEventStack::ToEventType(same, -1), same);
    }
}

TEST(EventGround, AnEventsQuests) {
    NetQuestGetQuestOpList::DecodeData reply;
    UserQuestOpList event;
    event.eventKind = Kind::LEVEL_UP, event.eventId = 7;
    UQstFldList folder;
    folder.mFolderId = 1, folder.countTotal = 5, folder.costDownFlg = 1;
    for (int32_t id : {11, 12, 13, 0}) {
        UQstList quest;
        quest.userQuestId = id, quest.unlockFlg = 1, quest.battleFlg = id == 12;
        if (id == 12) quest.questName = "港の戦い 上級";
        folder.uQstList.push_back(quest);
    }
    event.uQstFldList.push_back(folder);
    for (int32_t kind : {1, 2, 1, 3}) event.scratchGradeList.push_back({kind});
    reply.userQuestOpList.push_back(event);
    event.eventKind = Kind::SCRATCH;
    reply.userQuestOpList.push_back(event);
    for (auto [id, day] : {std::pair{5, 2}, {3, 1}, {1, 2}})
        reply.questFolderDateList.push_back({id, DateTime(2030, 1, day, 0, 0, 0)});

    const auto list = EventQuestOp::Convert(reply, Type::LEVEL_UP);
    ASSERT_EQ(list.userQuestOpList.size(), 1u) << "events of other kinds are left out";
    const auto& its = *list.userQuestOpList[0];
    EXPECT_EQ(its.scratchGradeList.size(), 2u);
    EXPECT_EQ(its.scratchGGradeList.size(), 1u);
    ASSERT_EQ(its.userQuestFolderList.size(), 1u);
    EXPECT_EQ(its.userQuestFolderList[0]->countTotal, 5) << "as the server counts";
    const auto& quests = its.userQuestFolderList[0]->userQuestList;
    ASSERT_EQ(quests.size(), 4u);
    EXPECT_EQ(quests[0]->difficulty, 4);
    EXPECT_EQ(quests[1]->difficulty, 3) << "by its name";
    EXPECT_EQ(quests[2]->difficulty, 2);
    EXPECT_EQ(quests[3]->unlockFlg, 0) << "a quest without an id is locked";
    EXPECT_EQ(list.questFolderDateList[0].folderId, 3);
    EXPECT_EQ(list.questFolderDateList[1].folderId, 1);
    EXPECT_EQ(list.Find([](auto& quest) { return quest.userQuestId == 12; }), quests[1]);
    EXPECT_EQ(list.Find([](auto& quest) { return quest.userQuestId == 99; }), nullptr);

    EXPECT_EQ(UtilEvent::BoostTypes(*quests[0]), std::vector<int32_t>{BoostDtlForm::eBoostType::STAMINA_CUT});
    quests[0]->sallyType = 1, quests[0]->fundsUpFlg = 1, quests[0]->playerExpUpFlg = 2;
    EXPECT_EQ(UtilEvent::BoostTypes(*quests[0]),
              (std::vector<int32_t>{BoostDtlForm::eBoostType::AFFINITY_UP_UP, BoostDtlForm::eBoostType::COST_CUT}));
}

TEST(EventGround, NamesOfPictures) {
    UserQuestOpList event;
    event.eventKind = Kind::ITEM_COLLECT, event.mCharaId = 45, event.imageId1 = 1, event.itemId4 = 10000;
    EXPECT_EQ(ImageNameExtension::EventStoryBtnName(event), "res_mtrl_event_storybtn_02_0045.png");
    EXPECT_EQ(ImageNameExtension::EventBgName(event), "res_bg_0000001_set");
    EXPECT_EQ(ImageNameExtension::EventTicketName(event), "res_mtrl_event_ticket_01_0000.png");
    EXPECT_EQ(UtilEvent::GetAttrTextureName_Small(9), "img_c_parts_ico_style_05");
    EXPECT_EQ(UtilEvent::GetRarityTextureName_Large(-1), "img_c_parts_rare_class_001");
}

TEST(EventGround, WhoComesAlong) {
    using Helper = QuestRoad::Helper;
    const auto helper = [](int64_t id, int32_t type, int32_t power, int32_t rare = 0) {
        Helper one;
        one.userId = id, one.unitType = static_cast<int16_t>(type), one.battlePower = power, one.rare = rare;
        return one;
    };
    const struct {
        const char* name;
        QuestRoad::Helpers offered;
        int64_t best;
    } rows[] = {{"nobody is offered", {}, 0},
                {"a friend before a stronger stranger", {helper(1, 0, 5000), helper(2, 1, 3000)}, 2},
                {"the stronger friend", {helper(1, 1, 3000), helper(2, 2, 4000), helper(3, 3, 9000)}, 2},
                {"equal power: the rarer one", {helper(1, 1, 3000, 1), helper(2, 1, 3000, 2)}, 2},
                {"all equal: the first", {helper(1, 3, 3000), helper(2, 3, 3000)}, 1}};
    for (auto& row : rows)
        EXPECT_EQ(QuestRoad::HighestLevelHelperSelect(row.offered, true).userId, row.best) << row.name;

    // Experienced players are offered a character whom the event favours.
    GameUser::SetUserEventCharaList(std::make_shared<std::vector<EventCharaList>>(1));
    GameUser::UserEventCharaList()->at(0).mCharaId = 7;
    QuestRoad::Helpers friends{helper(1, 1, 3000), helper(2, 1, 4000), helper(3, 1, 5000)};
    friends[1].mCharaId = 7;
    for (auto [level, best] : {std::pair{9, 3}, {10, 2}}) {
        GameUser::m_UserLevel = level;
        EXPECT_EQ(QuestRoad::HighestLevelHelperSelect(friends, true).userId, best) << level;
    }
    EXPECT_EQ(QuestRoad::HighestLevelHelperSelect({helper(1, 1, 5000), friends[1]}, true).userId, 1)
        << "only if better";
    GameUser::Clear();
}

TEST(EventGround, Figures) {
    ReadSampleData();
    for (auto [number, text] :
         {std::pair{0, ""}, {1, "一"}, {10, "十"}, {11, "十一"}, {20, "二十"}, {31, "三十一"}, {100, ""}})
        EXPECT_EQ(MenuEventItemCorrect::GetKanjiNumberText(number), text) << number;
    // How many times as much somebody brings, from the percents that he adds.
    using Window = SpecialCharaWindowMenu;
    for (auto [percent, times] : {std::pair{5, "1.05"}, {50, "1.5"}, {25, "1.25"}, {100, "2.0"}, {110, "2.1"}})
        EXPECT_NE(Window::ValueText(-1, percent).find(times), std::string::npos)
            << percent << ": " << Window::ValueText(-1, percent);
}

TEST(EventGround, OrbsOfAFolder) {
    using Orb = EventListTitleForm::eOrb;
    MenuQuest2Types::sUserQuestFolderList folder;
    folder.countTotal = 6;
    const auto add = [&](int32_t battle, int32_t read, int32_t won, int32_t all, bool goals) {
        auto quest = std::make_shared<MenuQuest2Types::sUserQuestList>();
        quest->battleFlg = battle, quest->readStatus = read, quest->clearCount = won, quest->compFlg = all;
        quest->attainFlg1 = quest->attainFlg2 = quest->attainFlg3 = goals;
        folder.userQuestList.push_back(quest);
    };
    add(0, 1, 0, 0, false);
    add(0, 1, 2, 0, true);
    add(1, 1, 1, 1, true);  // only a story
    add(0, 1, 2, 0, false);
    add(0, 1, 2, 1, true);
    EXPECT_EQ(EventListTitleForm::Orbs(folder),
              (std::vector<Orb>{Orb::COMP, Orb::WON, Orb::CLEAR, Orb::OPEN, Orb::OPEN, Orb::OPEN}))
        << "the newest first; what is still to come is open";
}
