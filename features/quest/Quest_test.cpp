#include "data/GameClock.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerItem.h"
#include "data/source/SampleData.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Input.h"
#include "engine/render/Texture.h"
#include "engine/scene/ResourceStore.h"
#include "features/deck/MenuDeckEditStack.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/quest/MenuQuestHelperSelect.h"
#include "features/quest/QuestComs.h"
#include "features/quest/QuestHelperPanel.h"
#include "features/quest/QuestRoad.h"
#include "features/status/MenuUseItemStack.h"
#include "game/GameUpdate.h"
#include "scenes/HomeSceneTest.h"
#include "story/GameTuto.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Btn = eUiBtnType_;
using Tab = SceneHome::SceneTab;
using Cause = MenuQuestDetails::eQuestNotStartCause;
using Select = MenuQuestHelperSelect;

struct Quests : HomeScene {
    Quests() {
        ReadSampleData();
        GameUser::m_Stamina = 10, GameUser::m_MaxStamina = 25, GameUser::m_SelectCorpsNo = 0;
        UserCharaList card;
        card.userCharaId = 1, card.mCharaId = 1, card.level = 5, card.levelMax = 50;
        GameUser::SetParamCharaAccess({card});
        GameUser::Corps().m_CorpsList[0].m_CharaDbId = {1};
        quest->homeQuestName = "霧の桟橋", quest->endDt = GameClock::ServerNow() + TimeSpan::FromSeconds(600),
        quest->cost = 10, quest->readStatus = 1, quest->userQuestId = 1;
    }
    ~Quests() override {
        GameUser::Clear();
        GameUser::Corps().SetClear();
    }
    MenuQuestDetails& Open() {
        MenuMan::MenuStackPush(New<MenuQuestDetailsStack>([this](MenuQuestDetails* made) {
            menu = made;
            made->SetQuestData(quest);
            made->SetReleaseCheckFlg(false);
            made->PrevFunc = [this] { ++closed, MenuMan::MenuStackPop(); };
            made->SceneTransitionFunc = [this](Tab tab) { left = tab; };
        }));
        EXPECT_TRUE(Wait([&] { return menu && menu->JobMode() == MenuQuestDetails::JOB_MODE::FINISH; }));
        Run(40);
        return *menu;
    }
    GameUiObject& Window() {
        return *As<QuestDetailsForm>(*std::ranges::find_if(menu->m_FormList, [](auto& form) {
                    return As<QuestDetailsForm>(form) != nullptr;
                }))->UiObject();
    }
    void Press(eUiBtnType type) {
        auto* button = Window().GetButton(type);
        ASSERT_TRUE(button && button->IsEnableTouch()) << static_cast<int32_t>(type);
        button->OnDown();
        Run(6);
        button->OnClick();
        Run(12);
    }
    MenuQuestDetails::Quest quest = std::make_shared<MenuQuest2Types::sUserQuestList>();
    Ref<MenuQuestDetails> menu;
    int32_t closed = 0, left = Tab::NONE;
};
}  // namespace

TEST_F(Quests, WhatForbidsACorpsToGo) {
    auto& window = Open();
    using Record = MenuQuest2Types::sUserQuestList;
    const struct {
        const char* what;
        std::function<void(Record&)> change;
        int32_t cause;
        bool pass;
    } rows[] = {
        {"just enough stamina", [](Record&) {}, Cause::NONE, true},
        {"one too little", [](Record& q) { q.cost = 11; }, Cause::STAMINA, false},
        {"an item that the player lacks", [](Record& q) { q.sallyType = 1, q.sallyItemId = 13, q.cost = 1; },
         Cause::ITEM_COST, false},
        {"over, whatever else lacks", [](Record& q) { q.endDt = GameClock::ServerNow(), q.cost = 99; },
         Cause::LIMIT_TIME, false},
        {"a story before the fight", [](Record& q) { q.beforeDramaId = "12"; }, Cause::DRAMA, true},
        {"no story before it", [](Record& q) { q.beforeDramaId = "0", q.afterDramaId = "12"; }, Cause::NONE, true},
        {"the computer's guild, without a guild corps", [](Record& q) { q.pveFlg = true, q.corpsUseType = 1; },
         Cause::NO_LEADER, false},
        {"the same with a prescribed corps", [](Record& q) { q.pveFlg = true, q.corpsUseType = 2; }, Cause::NONE,
         true}};
    for (auto& row : rows) {
        Record changed = *quest;
        row.change(changed);
        window.SetQuestData(std::make_shared<Record>(changed));
        const auto [cause, pass] = window.QuestStart();
        EXPECT_EQ(cause, row.cause) << row.what;
        EXPECT_EQ(pass, row.pass) << row.what;
    }
    window.SetQuestData(quest);
    window.CorpsChange(-1);
    EXPECT_EQ(window.SelectCorps(), 4);
    EXPECT_EQ(window.QuestStart().cause, Cause::NO_LEADER);
    Press(Btn::Btn04);
    EXPECT_EQ(window.SelectCorps(), 0);
}

// Also while the corps is made up for it.
TEST_F(Quests, TheCardListMarksWhomTheQuestAsksFor) {
    constexpr int32_t WITH_PERSON = 13;
    quest->attainKind2 = WITH_PERSON, quest->attainVal2 = 1;
    const CardMarks marks = Open().Marks();
    MenuMan::MenuStackPush(
        New<MenuDeckEditStack>(New<MenuDeckEditStack::Use>(DeckEditTypes::DeckEditType::STORY, marks)));
    Ref<MenuDeckEdit2> corps;
    ASSERT_TRUE(Wait([&] {
        corps = MenuMan::m_MenuCurrent->MenuFind<MenuDeckEdit2>();
        return corps && corps->JobMode() == MenuDeckEdit2::JOB_MODE::CONT_MAIN;
    }));
    corps->SetChangeCharaNoReq(0);
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuListStack>() && MenuMan::IsCurrentMenuReady(); }));
    Run(30);
    int32_t marked = 0;
    GameUpdate::UguiAnchor(GameUpdate::eCanvasType::UI)->Owner()->ForAllBelow([&](SceneObject& part) {
        marked += part.Name().starts_with("img_mw_list_que") && part.ActiveInHierarchy();
    });
    EXPECT_EQ(marked, 1);
}

TEST_F(Quests, TooLittleStaminaLeadsToItsRefill) {
    quest->cost = 11;
    Open();
    EXPECT_EQ(Window().GetText(3)->Text(), "<color=#ff0000>11</color>");
    Press(Btn::Decide);
    EXPECT_EQ(left, Tab::NONE);
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuUseItemStack>(); }));
    Run(60);
    Input::AddBack();
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuQuestDetailsStack>(); }));
    Run(30);
    GameUser::m_Stamina = 11;
    Press(Btn::Decide);
    EXPECT_EQ(left, Tab::BATTLE_SCENE);
}

TEST_F(Quests, AWindowWhoseOpenerHasGoneClosesByItself) {
    MenuMan::MenuStackPush(New<MenuQuestDetailsStack>([](MenuQuestDetails*) {}));
    Run(60);
    EXPECT_FALSE(MenuMan::FindStackType<MenuQuestDetailsStack>());
    Open();
}

TEST_F(Quests, TheBackKeyClosesTheWindowOnceItsQuestIsMarkedAsSeen) {
    Open();
    Input::AddBack();
    ASSERT_TRUE(Wait([&] { return closed == 1; }));
    EXPECT_FALSE(MenuMan::FindStackType<MenuQuestDetailsStack>());
    quest->readStatus = 0;
    Open();
    Input::AddBack();
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<QuestReadComStack>(); }));
    EXPECT_EQ(closed, 1) << "not before the server knows";
    ASSERT_TRUE(Wait([&] { return closed == 2; }));
    EXPECT_EQ(quest->readStatus, 1);
    EXPECT_EQ(server.Log().back(), "/Quest/readQuest");
}

TEST_F(Quests, WhatRunsOutWhileTheScreenPreparesTheFightIsTold) {
    auto answer = MenuQuestDetails::eTransitionWaitState::WAIT;
    Open().TransitionBeforeWaitFunc = [&] { return answer; };
    Press(Btn::Decide);
    GameUser::m_Stamina = 9;
    answer = MenuQuestDetails::eTransitionWaitState::TRANSITION;
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuUseItemStack>(); }));
    Run(60);
    Input::AddBack();
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuQuestDetailsStack>(); }));
    Run(30);
    EXPECT_EQ(left, Tab::NONE);
    GameUser::m_Stamina = 10;
    Press(Btn::Decide);
    EXPECT_TRUE(Wait([&] { return left == Tab::BATTLE_SCENE; })) << "the window takes touches again";
}

TEST_F(Quests, AStoryThatCannotBeHadDoesNotKeepThePlayerFromTheFight) {
    quest->beforeDramaId = "999999";
    Open().DramaBeforeWaitFunc = [] { return true; };
    Press(Btn::Decide);
    ASSERT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); })) << "the player is told";
    Run(30);
    Input::AddBack();
    EXPECT_TRUE(Wait([&] { return left == Tab::BATTLE_SCENE; }));
}

TEST_F(Quests, ALockedQuestWantsItsPersons) {
    quest->sallyKind = MenuQuest2Types::eSallyKind::CHARA, quest->sallyVal1 = 1, quest->sallyVal2 = 2;
    auto& window = Open();
    EXPECT_FALSE(Window().GetButton(Btn::Decide)->IsEnableTouch());
    UserCharaList first, second;
    first.userCharaId = 1, first.mCharaId = 1, second.userCharaId = 2, second.mCharaId = 2;
    GameUser::SetParamCharaAccess({first, second});
    GameUser::Corps().m_CorpsList[1].m_CharaDbId = {2, 1};
    window.CorpsChange(1);
    EXPECT_TRUE(Window().GetButton(Btn::Decide)->IsEnableTouch());
}

TEST_F(Quests, HelpersInTheirOrder) {
    const auto helper = [](int32_t id, int32_t type, int32_t chara, int32_t level) {
        Select::Helper one;
        one.userId = id, one.unitType = int16_t(type), one.mCharaId = int16_t(chara), one.level = int16_t(level);
        one.Recompute();
        return one;
    };
    // Attributes: characters 1 and 9 the first, 2 the third; 5 defends, the others attack.
    const Select::Helpers all{helper(1, 0, 1, 30), helper(2, 2, 2, 10), helper(3, 0, 9, 40), helper(4, 1, 5, 20),
                              helper(5, 3, 9, 30)};
    using Sort = Select::eSort;
    constexpr int32_t UP = Select::eAlignmentSequence::UP, DOWN = Select::eAlignmentSequence::DOWN;
    const struct {
        int32_t sort, order, attributes, types;
        std::vector<int64_t> ids;
    } rows[] = {{Sort::LV, DOWN, 0, 0, {4, 2, 3, 5, 1}},
                {Sort::LV, UP, 0, 0, {2, 4, 5, 1, 3}},
                {Sort::HOGE, DOWN, 0, 0, {1, 2, 3, 4, 5}},
                {Sort::LV, DOWN, 1, 0, {3, 5, 1}},
                {Sort::LV, DOWN, 4, 2, {4}},
                {Sort::LV, DOWN, 2, 0, {}}};
    for (auto& row : rows) {
        auto list = Select::Filter(all, row.attributes, row.types);
        Select::Sort(list, {row.sort, row.order, false, -1});
        std::vector<int64_t> ids;
        for (auto& one : list) ids.push_back(one.userId);
        EXPECT_EQ(ids, row.ids) << row.sort << " " << row.order << " " << row.attributes;
    }
    GameUser::m_EventCharaList = std::make_shared<std::vector<EventCharaList>>(1);
    (*GameUser::m_EventCharaList)[0].mCharaId = 1, (*GameUser::m_EventCharaList)[0].eventId = 7;
    for (int32_t event : {7, 8}) {
        auto list = all;
        Select::Sort(list, {Sort::LV, DOWN, true, event});
        EXPECT_EQ(list[0].userId, event == 7 ? 1 : 4) << event;
    }
}

TEST_F(Quests, AHelpersPanelTakesAPictureOfTheGame) {
    ResourceStore::AddSource(
        [](const std::string& path) { return path == "test_portrait" ? Asset(Texture::White()) : Asset(); });
    auto panel = New<QuestHelperPanelForm>();
    EXPECT_FALSE(panel->SetRawImageEx("col", "test_portrait")) << "no layout yet";
    panel->m_UiObj =
        GameUiObject::Create("Layout/m_quest/sub_m_quest_helper_panel_layout_root", GameUiObject::eCanvasType::UI);
    auto* image = panel->m_UiObj->GetRawImageEx("col");
    ASSERT_TRUE(image);
    image->SetUvRect({0.5f, 0.5f, 0.1f, 0.1f});
    const auto before = image->Texture();
    EXPECT_FALSE(panel->SetRawImageEx("col", "test_none"));
    EXPECT_FALSE(panel->SetRawImageEx("co", "test_portrait"));
    EXPECT_EQ(image->Texture(), before) << "a picture that is not there leaves the old one";
    EXPECT_TRUE(panel->SetRawImageEx("col", "test_portrait"));
    EXPECT_EQ(image->Texture(), Texture::White());
    EXPECT_EQ(image->UvRect().width, 1);
}

TEST_F(Quests, TheDefaultHelper) {
    const auto unit = [](int32_t type, int32_t chara, int32_t level) {
        RsvUnitList one;
        one.unitType = type, one.charaList.mCharaId = chara, one.charaList.level = level;
        return one;
    };
    const struct {
        RsvUnitList now, check;
        bool change;
    } rows[] = {{unit(0, 9, 60), unit(1, 1, 1), true},
                {unit(2, 1, 1), unit(0, 9, 60), false},
                {unit(1, 1, 10), unit(2, 1, 20), true},
                {unit(0, 1, 20), unit(3, 1, 10), false},
                {unit(1, 1, 10), unit(1, 1, 10), false}};
    for (auto& row : rows)
        EXPECT_EQ(QuestRoad::IsChangeSupport(Select::Helper(row.now), Select::Helper(row.check)), row.change)
            << row.now.unitType << " " << row.check.unitType;
}

TEST_F(Quests, AMapLeftWhileItsListsComeLetsRequestsTakeTheTouchesAgain) {
    const auto takesTouches = [] {
        GameUpdate::Instance()->SetCanvasRaycastOffReq();
        Run(1);
        return !GameUpdate::GetCanvasUI()->m_Raycast;
    };
    auto com = New<QuestGetFolderCom>();
    const auto access = com->CreateAccessBase();
    EXPECT_FALSE(takesTouches()) << "while the list comes";
    com = nullptr;
    Run(2);
    EXPECT_TRUE(takesTouches());
}

TEST_F(Quests, TheNextFightBeginsAtOnceWhenTheResultScreenAskedForIt) {
    GameUser::m_Stamina = 25;
    GameBattle::m_NextQuestReq = true, GameBattle::m_NextUserQuestId = 1;
    SceneHome::Transition(Tab::SCENE_QUEST, New<MenuQuest2Types::QuestArgumentInfo>(0, "", -1, 0, true));
    EXPECT_TRUE(Wait([] { return SceneHome::GetNextScene() == Tab::BATTLE_SCENE; }));
    EXPECT_EQ(GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID], 1);
    GameBattle::m_NextQuestReq = false;
}

TEST_F(Quests, TheMapOpensWithTheWindowThatThePlayerWantsOrLeft) {
    const auto isOpen = [](const std::string& name) {
        auto stack = MenuMan::FindStackType<MenuQuestDetailsStack>();
        auto* window = stack && stack->IsCreate() ? As<MenuQuestDetails>(stack->m_MenuDataList.back().menu) : nullptr;
        return window && window->GetQuestData()->questName == name;
    };
    GameUser::m_SubQuestFlg = true;
    // The next quest stands in another part than the one that was won.
    GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID] = 403;
    GameBattle::m_NextUserQuestId2 = 405;
    Go(Tab::SCENE_QUEST, New<MenuQuest2Types::QuestArgumentInfo>(MenuQuest2Types::eTabKind::SUB, "", -1, 17, true));
    EXPECT_TRUE(Wait([&] { return isOpen("はじめの一歩"); }));
    // Whichever way leads away from it.
    Go(Tab::SCENE_MISSION);
    EXPECT_FALSE(isOpen("はじめの一歩"));
    Back();
    EXPECT_TRUE(Wait([&] { return isOpen("はじめの一歩"); }));
    GameUser::m_SubQuestFlg = false;
    // Helpers are offered on every tab.
    using Kind = MenuQuest2Types::eTabKind;
    for (auto [kind, id, name] : {std::tuple{Kind::GOLD, 501, "蔵の見張り"}, {Kind::CHARA, 205, "灯りの番"}}) {
        GameBattle::m_RetryUserQuestId = id;
        Go(Tab::SCENE_QUEST, New<MenuQuest2Types::QuestArgumentInfo>(kind, "", -1, 0, true));
        ASSERT_TRUE(Wait([&, called = name] { return isOpen(called); })) << name;
        auto stack = MenuMan::FindStackType<MenuQuestDetailsStack>();
        EXPECT_GT(As<MenuQuestDetails>(stack->m_MenuDataList.back().menu)->GetFriendData().userId, 0);
    }
}

TEST_F(Quests, WhatBeginsAtHomeIsToldAtTheMapOnceAndLeadsThere) {
    GameUser::m_LegionFlag = true;
    GameTuto::Instance()->SetClearFg(GameTuto::STEP_TUTO_FLAG_LegionTutorial, GameTuto::eClearFg::NOT_CLEAR);
    Go(Tab::SCENE_QUEST);
    ASSERT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }));
    Run(30);
    Input::AddBack();
    ASSERT_TRUE(Wait([] { return SceneHome::GetNextScene() == Tab::SCENE_HOME; }));
    GameTuto::Instance()->SetClearFg(GameTuto::STEP_TUTO_FLAG_LegionTutorial, GameTuto::eClearFg::CLEAR);
    EXPECT_TRUE(Settle());
    // Whatever keeps it from beginning there does not keep him from his quests.
    GameTuto::Instance()->SetClearFg(GameTuto::STEP_TUTO_FLAG_LegionTutorial, GameTuto::eClearFg::NOT_CLEAR);
    Go(Tab::SCENE_QUEST);
    Run(60);
    EXPECT_FALSE(GameUiDialogMain::Instance()->GetDialogOpen());
    GameTuto::Instance()->SetClearFg(GameTuto::STEP_TUTO_FLAG_LegionTutorial, GameTuto::eClearFg::CLEAR);
    GameUser::m_LegionFlag = false;
}

TEST_F(Quests, RecordsFromReplies) {
    UQstList reply;
    EXPECT_TRUE(MenuQuest2Types::sUserQuestList(reply).supportCharaList.empty());
    reply.mCharacterId = 7, reply.level = 30, reply.cost = 70000, reply.reserveUnitUseFlg = 1;
    const MenuQuest2Types::sUserQuestList record(reply);
    EXPECT_EQ(record.cost, 70000 - 65536) << "as wide as the player's record";
    EXPECT_TRUE(record.noSupportFlg);
    ASSERT_EQ(record.supportCharaList.size(), 1u);
    const Select::Helper lent(record.supportCharaList[0]);
    EXPECT_TRUE(lent.supportCharaFlg);
    EXPECT_EQ(lent.level, 30);

    RsvUnitList unit;
    unit.charaList.mCharaId = 1, unit.charaList.level = 10;
    unit.charaList.supportCharaList = ReplyList<UserSupportCharaList>(0);
    unit.charaList.equipId1.potentialAbilityList = {{3001}, {3002}};
    unit.charaList.equipId2.potentialAbilityList = {{3001}, {3002}, {3003}};
    const Select::Helper helper(unit);
    EXPECT_EQ(helper.supportCharaList.size(), 4u);
    EXPECT_EQ(helper.equipPotenAbility1[0], 3001) << "each one, also when there are fewer than three";
    EXPECT_EQ(helper.equipPotenAbility2[2], 3003);
    EXPECT_GT(helper.battlePower, 0);
    bool boss = false;
    const std::pair<int32_t, std::pair<int32_t, bool>> trends[] = {
        {0, {-1, false}}, {5, {5, false}}, {6, {1, true}}, {11, {6, false}}, {12, {6, true}}, {13, {-1, false}}};
    for (auto& [trend, icon] : trends) {
        EXPECT_EQ(QuestDetailsForm::EnemyTrendIcon(trend, boss), icon.first) << trend;
        EXPECT_EQ(boss, icon.second) << trend;
    }
}
