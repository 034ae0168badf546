#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "features/presents/MenuPresent2.h"
#include "features/presents/MenuPresentList.h"
#include "features/presents/PresentLayoutForm.h"
#include "features/presents/PresentPanelForm.h"
#include "features/presents/PresentSellWindow.h"
#include "features/presents/PresentSortLayoutForm.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Btn = eUiBtnType_;
using Kind = eRewardKind_;
using PresentRules::eCandidates;
using Present = MenuPresent2Types::sPresentData;
using List = MenuPresent2Types::PresentList;
constexpr int32_t TANGERINE = 7, BOOK = 11;

// What the rules see of a present; ids count from 1.
struct Sample {
    int32_t kind, value, count;
    bool marked = true, received = false;
    int32_t day = 0;
};
List Make(std::initializer_list<Sample> samples) {
    List list;
    for (auto& one : samples) {
        Present present{.userPresentId = static_cast<int64_t>(list.size()) + 1,
                        .kind = static_cast<int16_t>(one.kind),
                        .value = one.value,
                        .count = one.count};
        present.sendDt = DateTime(2026, 1, 1 + one.day);
        present.recevedFlg = one.received, present.checkFlg = one.marked;
        list.push_back(std::make_shared<Present>(present));
    }
    return list;
}
std::vector<int64_t> Ids(const List& list) {
    std::vector<int64_t> ids;
    for (auto& present : list) ids.push_back(present->userPresentId);
    return ids;
}
using Numbers = std::vector<int64_t>;

struct PresentRulesTest : testing::Test {
    PresentRulesTest() {
        ReadSampleData();
        GameUser::m_UnitCapacity = GameUser::GetHaveCharaNum() + 1;
        GameUser::m_EquipCapacity = 100;
        GameUser::m_Money = 0, GameUser::m_Toku = 0, GameUser::m_FreeStone = 0, GameUser::m_PayStone = 0;
        GameDefine::SetMaxFunds(1000), GameDefine::SetMaxMagicStone(100), GameDefine::SetMaxVirtues(100);
        GameUser::SetItemParamAccess({UserItemList{.itemId = BOOK, .count = 9990}});
    }
    ~PresentRulesTest() override {
        GameOption::m_PresentFilter = GameOption::m_PresentRarity = GameOption::m_PresentOrder = 0;
    }
};
}  // namespace

TEST_F(PresentRulesTest, OnlyWhatFitsIsAskedFor) {
    enum { UP, DOWN };
    const struct {
        const char* what;
        List list;
        eCandidates candidates;
        int32_t alignment;
        Numbers ids;
        size_t noRoom;
        bool all;
    } rows[] = {
        {"up to the most of an item, from the end",
         Make({{Kind::ITEM, BOOK, 6}, {Kind::ITEM, BOOK, 6}}),
         eCandidates::MARKED,
         DOWN,
         {2},
         0,
         false},
        {"or from the beginning",
         Make({{Kind::ITEM, BOOK, 6}, {Kind::ITEM, BOOK, 6}}),
         eCandidates::MARKED,
         UP,
         {1},
         0,
         false},
        {"exactly the most",
         Make({{Kind::ITEM, BOOK, 4}, {Kind::ITEM, BOOK, 5}}),
         eCandidates::ALL,
         UP,
         {1, 2},
         0,
         true},
        {"one character has room",
         Make({{Kind::CHARA, 1, 1}, {Kind::MONEY, 0, 5}, {Kind::CHARA, 2, 1}}),
         eCandidates::ALL,
         UP,
         {1, 2},
         1,
         false},
        {"without marks nothing", Make({{Kind::MONEY, 0, 5, false}}), eCandidates::MARKED, UP, {}, 0, true},
        {"money counts together",
         Make({{Kind::MONEY, 0, 600}, {Kind::MONEY, 0, 600}, {Kind::TOKU, 0, 100}}),
         eCandidates::ALL,
         UP,
         {1, 3},
         0,
         false},
        {"a pass is never received",
         Make({{Kind::VIP, 1, 1}, {Kind::STORE, 1, 1}}),
         eCandidates::ALL,
         UP,
         {},
         0,
         false},
        {"what was received is not asked for again",
         Make({{Kind::MONEY, 0, 1, true, true}}),
         eCandidates::ALL,
         UP,
         {},
         0,
         true},
    };
    for (auto& row : rows) {
        auto check = PresentRules::CheckList(row.list, row.candidates, row.alignment);
        EXPECT_EQ(check.ids, row.ids) << row.what;
        EXPECT_EQ(check.noRoom.size(), row.noRoom) << row.what;
        EXPECT_EQ(check.all, row.all) << row.what;
    }
}

TEST_F(PresentRulesTest, OptionsChooseAndOrder) {
    // Rarities: 0, none, 0 (equipment), 3, 4 of 5 as the list counts them.
    const List list = Make({{Kind::CHARA, 12, 1, false, false, 2},
                            {Kind::MONEY, 0, 1, false, false, 4},
                            {Kind::EQUIP, 1, 1, false, false, 1},
                            {Kind::CHARA, 3, 1, false, false, 3},
                            {Kind::ITEM, 3, 1, false, false, 0}});
    const struct {
        int32_t filter, rarity, order;
        Numbers ids;
    } rows[] = {{0, 0, 0, {2, 4, 1, 3, 5}}, {1, 0, 0, {3}},
                {2, 0, 2, {1, 4}},          {3, 0, 4, {1, 3, 4}},
                {0, 1, 4, {1, 2, 3}},       {0, 0, 1, {1, 2, 3, 4, 5}},
                {0, 0, 3, {4, 5, 1, 2, 3}}, {7, 9, 4, {1, 2, 3, 4, 5}}};
    for (auto& row : rows) {
        GameOption::m_PresentFilter = row.filter, GameOption::m_PresentRarity = row.rarity,
        GameOption::m_PresentOrder = row.order;
        EXPECT_EQ(Ids(PresentRules::GetSortPresentList(list)), row.ids) << row.filter << row.rarity << row.order;
    }
    using Form = PresentSortLayoutForm;
    PresentSortLayoutFormTypes::FilterValues filter;
    EXPECT_EQ(Ids(PresentRules::FilterList(list, filter)).size(), list.size());
    Form::BtnOnOffSet(filter, Form::eFilter::UNIT, true);
    Form::SetExcluded(filter);
    EXPECT_EQ(Ids(PresentRules::FilterList(list, filter)), (Numbers{1, 3, 4})) << "characters, and what has no flag";
    Form::BtnOnOffSet(filter, Form::eFilter::ALL, true);
    Form::SetExcluded(filter);
    filter.alignmentSequence = Form::eAlignmentSequence::UP;
    EXPECT_EQ(Ids(PresentRules::FilterList(list, filter)), (Numbers{5, 4, 3, 2, 1}));
}

TEST_F(PresentRulesTest, ASaleTakesTheOldestOfTheChoice) {
    using Menu = PresentSellWindowMenu;
    const List list = Make({{Kind::CHARA, 12, 1, false, false, 2},
                            {Kind::CHARA, 12, 1, false, false, 1},
                            {Kind::EQUIP, 1, 2, false, false, 3},
                            {Kind::MONEY, 0, 9},
                            {Kind::CHARA, 3, 1}});
    EXPECT_EQ(Ids(Menu::GetList(list, 0, 0).list), (Numbers{5, 2, 1, 3}));
    EXPECT_EQ(Ids(Menu::GetList(list, 2, 1).list), (Numbers{2, 1}));
    EXPECT_EQ(Ids(Menu::GetList(list, 1, 0).list), (Numbers{3}));
    auto rows = Menu::SaleRows(Menu::GetList(list, 0, 1).list);
    ASSERT_EQ(rows.size(), 2u) << "the same character twice is one row";
    EXPECT_EQ(rows[0].count, 2);
    auto yield = Menu::GetRewardList(rows);
    ASSERT_FALSE(yield.empty());
    EXPECT_EQ(yield.back().kind, Kind::MONEY);
    EXPECT_EQ(yield.back().count, 2 * 500 + 2 * 100);

    const List many = Make({{Kind::CHARA, 12, 1500000000}, {Kind::CHARA, 12, 1500000000}});
    EXPECT_EQ(Menu::SaleRows(many)[0].count, INT32_MAX) << "more than a row can hold";
    MenuRewardGetWindow::RewardList received;
    for (auto& present : many) MenuRewardGetWindow::AddReward(received, *present);
    EXPECT_EQ(received[0].count, 3000000000);
}

// --- The box in the home scene

namespace {
struct PresentBoxScene : HomeScene {
    PresentBoxScene() {
        ReadSampleData();
        LiveAsIn("presents");
        GameDefine::SetMaxFunds(1000000), GameDefine::SetMaxMagicStone(1000000), GameDefine::SetMaxVirtues(1000000);
        GameUser::m_UnitCapacity = GameUser::m_EquipCapacity = 100;
        Go(SceneHome::SceneTab::SCENE_PRESENT);
        EXPECT_TRUE(Wait([] { return Menu() && Menu()->JobMode() == MenuPresentList::JOB_MODE::FINISH; }));
    }
    static MenuPresentList* Menu() {
        auto stack = MenuMan::FindStackType<MenuPresentListStack>();
        return stack ? stack->MenuFind<MenuPresentList>().Get() : nullptr;
    }
    template <class T>
    static std::vector<T*> Forms() {
        std::vector<T*> found;
        for (auto& form : Menu()->m_FormList)
            if (auto* one = As<T>(form)) found.push_back(one);
        return found;
    }
    static const List& Shown() { return Forms<PresentLayoutForm>()[0]->m_PresentList; }
    static void Press(GameUiObject& part, eUiBtnType type) {
        auto* button = part.GetButton(type);
        ASSERT_TRUE(button && button->IsEnableTouch()) << static_cast<int32_t>(type);
        button->OnDown();
        for (int32_t i = 0; i < 6; ++i) Frame();
        button->OnClick();
        for (int32_t i = 0; i < 12; ++i) Frame();
    }
    static void Answer(eUiBtnType type) {
        auto* dialog = GameUiDialogMain::Instance();
        ASSERT_TRUE(Wait([&] { return dialog->GetDialogOpen(); }));
        for (int32_t i = 0; i < 40; ++i) Frame();
        Press(*GameUiContDialog::Window(dialog->GetDialogSize()), type);
        for (int32_t i = 0; i < 20; ++i) Frame();
    }
    static GameUiObject& Row(size_t i) { return *Forms<PresentPanelForm>()[i]->UiObject(); }
    static void CloseRewards() {
        Ptr<MenuRewardGetWindow> window;
        ASSERT_TRUE(Wait([&] {
            auto stack = MenuMan::FindStackType<MenuRewardGetWindowStack>();
            window = stack ? stack->MenuFind<MenuRewardGetWindow>() : nullptr;
            return window && window->m_BaseMode == MenuBase::BASEMODE::MENU_IDLE;
        }));
        for (int32_t i = 0; i < 20; ++i) Frame();
        window->Close();
        ASSERT_TRUE(Wait([] { return !MenuMan::FindStackType<MenuRewardGetWindowStack>(); }));
    }
};
}  // namespace

TEST_F(PresentBoxScene, ReceivingChangesTheListAndTheLog) {
    const size_t before = Shown().size();
    const int32_t stones = GameUser::AllStone();
    Press(Row(1), Btn::Btn01);
    ASSERT_EQ(Shown()[0]->kind, Kind::MAG_STONE);
    Press(Row(0), Btn::Btn00);
    CloseRewards();
    ASSERT_TRUE(Wait([] { return Menu()->JobMode() == MenuPresentList::JOB_MODE::FINISH; }));
    EXPECT_EQ(Shown().size(), before - 1);
    EXPECT_EQ(GameUser::AllStone(), stones + 100);

    // One that has expired meanwhile: the box is read again, and everything goes on.
    server.AddFault({"/Home/getPresent", "code -20401", 1});
    Press(Row(0), Btn::Btn00);
    Answer(Btn::Ok);
    ASSERT_TRUE(Wait([] { return Menu()->JobMode() == MenuPresentList::JOB_MODE::FINISH; }));
    Press(Row(0), Btn::Btn00);
    CloseRewards();
    ASSERT_TRUE(Wait([] { return Menu()->JobMode() == MenuPresentList::JOB_MODE::FINISH; }));
    EXPECT_EQ(Shown().size(), before - 3) << "the server had carried out the refused one";

    auto& tabs = *As<PresentLayoutRes>(Menu()->m_ResList[0])->m_UiObject[PresentLayoutRes::eLayoutAnchorPos::tr];
    Press(tabs, Btn::Btn01);
    ASSERT_TRUE(Wait([] { return Menu()->JobMode() == MenuPresentList::JOB_MODE::FINISH; }));
    EXPECT_EQ(std::ranges::count_if(Shown(), [](auto& present) { return present->recevedFlg != 1; }), 0);
    EXPECT_FALSE(Shown().empty());
    Go(SceneHome::SceneTab::SCENE_HOME);
    EXPECT_EQ(Menu(), nullptr);
}

TEST_F(PresentBoxScene, RoomForCharactersCanBeBought) {
    GameDefine::SetCharacterCountMax(500), GameDefine::SetCharacterNeedMagicStone(50);
    const auto characters = [] {
        return std::ranges::count(Shown(), Kind::CHARA, [](auto& present) { return present->kind; });
    };
    const auto row = [] {
        return static_cast<size_t>(
            std::ranges::find(Shown(), Kind::CHARA, [](auto& present) { return present->kind; }) - Shown().begin());
    };
    ASSERT_EQ(characters(), 2);
    const int32_t stones = GameUser::AllStone();
    GameUser::m_UnitCapacity = GameUser::GetHaveCharaNum();
    Press(Row(row()), Btn::Btn00);  // one of them
    Answer(Btn::Yes);
    Answer(Btn::Btn00);  // the legal notice, and the same question again
    Answer(Btn::Close);
    Answer(Btn::Yes);
    CloseRewards();
    EXPECT_EQ(characters(), 1);
    EXPECT_EQ(GameUser::AllStone(), stones - 50);

    GameUser::m_UnitCapacity = GameUser::GetHaveCharaNum();
    Menu()->AllPresentGet();  // everything but the other one, and then him
    CloseRewards();
    EXPECT_EQ(characters(), 1);
    Answer(Btn::Yes);
    Answer(Btn::Yes);
    CloseRewards();
    EXPECT_EQ(characters(), 0);
}

TEST_F(PresentBoxScene, AFullHouseIsToldOnce) {
    GameUser::m_UnitCapacity = GameUser::GetHaveCharaNum();
    GameDefine::SetCharacterCountMax(GameUser::m_UnitCapacity);
    for (auto& present : Shown()) present->checkFlg = present->kind == Kind::CHARA;
    Menu()->SelectPresentGet();
    Answer(Btn::Scr);
    ASSERT_TRUE(Wait([] { return Menu()->JobMode() == MenuPresentList::JOB_MODE::FINISH; }));
    const auto other = std::ranges::find_if(Shown(), [](auto& present) { return present->kind != Kind::CHARA; });
    Press(Row(static_cast<size_t>(other - Shown().begin())), Btn::Btn00);
    CloseRewards();
    Run(60);
    EXPECT_FALSE(GameUiDialogMain::Instance()->GetDialogInitialize());
}
