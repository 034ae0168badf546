#include <gtest/gtest.h>

#include <algorithm>

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/source/SampleData.h"
#include "engine/device/Input.h"
#include "features/cards/MenuListStack.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/cards/SortNoteLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "scenes/HomeSceneTest.h"
#include "scenes/MenuBootStack.h"

namespace {
using Sort = SortUnitTypes::eSortType;
using Ids = std::vector<int64_t>;
constexpr size_t USE = SortUnitTypes::eUseType::ALL_CARD;

struct SortLists : testing::Test {
    SortLists() {
        ReadSampleData();
        GameUser::Clear();
        GameOption::Reset();
        // A second card of 11's character, and one with a weapon.
        GameUser::SetParamCharaAccess(
            std::vector{Card(10, 1, 5), Card(11, 2, 5), Card(12, 3, 1), Card(13, 12, 9), Card(14, 2, 5)});
        UserEquipList sword;
        sword.userEquipId = 7, sword.equipId = 1, sword.level = 1, sword.userCharacterId = 13;
        GameUser::SetEquipParamAccess(std::vector{sword});
    }
    ~SortLists() override {
        GameUser::Clear();
        GameOption::Reset();
        GameParam::Reset();
    }
    static UserCharaList Card(int64_t id, int32_t character, int32_t level) {
        UserCharaList card;
        card.userCharaId = id, card.mCharaId = character, card.level = level;
        if (id == 13) card.equipId1.userEquipId = 7, card.equipId1.mEquipId = 1, card.equipId1.equipLevel = 1;
        return card;
    }
};

TEST_F(SortLists, CardsComeInTheChosenOrder) {
    const struct {
        const char* what;
        int32_t type;
        bool reverse, special;
        int64_t first;
        Ids order;
    } cases[] = {
        {"rarity, then level, attribute, character and the newest",
         Sort::RARITY,
         false,
         false,
         -1,
         {12, 10, 14, 11, 13}},
        {"the other way round, ties too", Sort::RARITY, true, false, -1, {13, 11, 14, 10, 12}},
        {"the newest", Sort::GET, false, false, -1, {14, 13, 12, 11, 10}},
        {"by reading", Sort::NAME, false, false, -1, {10, 14, 11, 12, 13}},
        {"decks know no other way round", Sort::CORP, true, false, -1, {10, 12, 14, 11, 13}},
        {"those of the event first", Sort::GET, true, true, -1, {13, 10, 11, 12, 14}},
        {"one before all others", Sort::GET, true, true, 12, {12, 13, 10, 11, 14}},
        {"one that is not there", Sort::GET, false, false, 99, {14, 13, 12, 11, 10}},
    };
    GameUser::SetUserEventCharaList(std::make_shared<std::vector<EventCharaList>>(1));
    GameUser::UserEventCharaList()->front().mCharaId = 12;
    GameUser::Corps().CorpsList()[0].m_CharaDbId[0] = 10;
    for (auto& row : cases) {
        GameOption::m_UnitSortType[USE] = row.type;
        GameOption::m_UnitSortReverse[USE] = row.reverse;
        GameOption::m_UnitSortSpecial[USE] = row.special;
        Ids list{11, 10, 14, 13, 12};
        SortUnitLayoutRoot::SortId(list, USE, row.first, false);
        EXPECT_EQ(list, row.order) << row.what;
    }
}

TEST_F(SortLists, FiltersLeaveWhoFitsAllOfThem) {
    const struct {
        const char* what;
        SortChoice choice;
        Ids left;
    } cases[] = {
        {"none", {}, {10, 11, 12, 13, 14}},
        {"two attributes", {.m_FilterFlag = 1 | 2}, {10, 12}},
        {"attribute and kind of attack", {.m_FilterFlag = 4, .m_FilterTypeFlag = 2}, {}},
        {"a weapon or an ornament", {.m_FilterEquipFlag = 5}, {13}},
        {"armour", {.m_FilterEquipFlag = 2}, {}},
        {"a secret skill", {.m_OugiSort = SortUnitTypes::eSortOugiType::HAVE}, {10, 11, 12, 13, 14}},
        {"no secret skill", {.m_OugiSort = SortUnitTypes::eSortOugiType::NOT}, {}},
    };
    for (auto& row : cases) {
        GameOption::m_UnitSortFilter[USE] = row.choice.m_FilterFlag;
        GameOption::m_UnitSortTypeFilter[USE] = row.choice.m_FilterTypeFlag;
        GameOption::m_UnitEquipSort[USE] = row.choice.m_FilterEquipFlag;
        GameOption::m_UnitOugiSort[USE] = row.choice.m_OugiSort;
        Ids left;
        for (int64_t id : {10, 11, 12, 13, 14})
            if (SortUnitLayoutRoot::IsFilterDbId(id, USE, false)) left.push_back(id);
        EXPECT_EQ(left, row.left) << row.what;
    }
    GameOption::m_UnitOugiIdFilterTable = {{-1, false},
                                           {GameParam::GetCharaFromDataId(3)->GetParam(ParamChara::OUGI_ID), true}};
    EXPECT_TRUE(SortUnitLayoutRoot::IsFilterDbId(12, USE, true));
    EXPECT_FALSE(SortUnitLayoutRoot::IsFilterDbId(13, USE, true));
    GameOption::m_UnitOugiIdFilterTable[-1] = true;
    EXPECT_TRUE(SortUnitLayoutRoot::IsFilterDbId(13, USE, true));
}

// Two cards of one person: the lower number comes first in both directions.
TEST_F(SortLists, TheBookKeepsNumbersWithinAName) {
    GameOption::m_NoteSortType = SortNoteLayoutRoot::eSortType::NAME;
    for (bool reverse : {false, true}) {
        std::vector<int32_t> list{19, 12, 1};
        SortNoteLayoutRoot::SortId(list, reverse);
        EXPECT_EQ(list, reverse ? (std::vector<int32_t>{1, 19, 12}) : (std::vector<int32_t>{12, 1, 19}));
    }
    EXPECT_EQ(SortNoteLayoutRoot::GetReleasedIdList(2), (std::vector<int32_t>{1, 2}));
    EXPECT_TRUE(SortNoteLayoutRoot::GetReleasedIdList(0).empty());
}

TEST_F(SortLists, EquipmentComesInTheChosenOrder) {
    using Equip = SortEquipTypes;
    using Order = Equip::eSortType;
    std::vector<UserEquipList> list;
    for (auto [id, equip, level] : {std::tuple{7, 1, 1}, {8, 4, 5}, {9, 25, 3}, {10, 3, 1}, {11, 13, 1}}) {
        list.emplace_back();
        list.back().userEquipId = id, list.back().equipId = equip, list.back().level = level;
    }
    GameUser::SetEquipParamAccess(list);
    const auto sorted = [](int32_t window) {
        Ids ids{7, 8, 9, 10, 11};
        SortEquipLayoutRoot::SortId(ids, window);
        return ids;
    };
    GameOption::m_EquipSortType = Order::GET;
    EXPECT_EQ(sorted(Equip::eSortWindowType::ALL), (Ids{11, 10, 9, 8, 7}));
    GameOption::m_EquipSortType = Order::LV;
    Ids byLevel = sorted(Equip::eSortWindowType::ALL);
    EXPECT_EQ(Ids(byLevel.begin(), byLevel.begin() + 2), (Ids{8, 9}));
    GameOption::m_EquipSortReverse = true;
    std::ranges::reverse(byLevel);
    EXPECT_EQ(sorted(Equip::eSortWindowType::ALL), byLevel) << "ties, too";
    EXPECT_EQ(sorted(Equip::eSortWindowType::WEPON_SORT).front(), 9) << "each place has settings of its own";

    const auto left = [](int32_t place) {
        Ids ids{7, 8, 9, 10, 11};
        std::erase_if(ids, [&](int64_t id) { return !SortEquipLayoutRoot::IsFilterCheck(id, place); });
        return ids;
    };
    EXPECT_EQ(left(-1).size(), 5u);
    const Ids armour = left(1);
    EXPECT_FALSE(armour.empty() || armour.size() == 5);
    GameOption::m_EquipFilter = Equip::eSortFilterType::ARMOR;
    EXPECT_EQ(left(-1), armour);
    EXPECT_NE(left(0), armour);
}

TEST_F(SortLists, ItemsComeInTheChosenOrder) {
    std::vector<UserItemList> items;
    for (int32_t id : {2, 3, 7, 11}) {
        items.emplace_back();
        items.back().itemId = id, items.back().count = 1;
    }
    GameUser::SetItemParamAccess(items);
    const auto sorted = [] {
        std::vector<int32_t> ids{7, 2, 11, 3};
        SortItemLayoutRoot::SortId(ids);
        return ids;
    };
    using Numbers = std::vector<int32_t>;
    EXPECT_EQ(sorted(), (Numbers{11, 7, 3, 2}));
    GameOption::m_ItemSortReverse = true;
    EXPECT_EQ(sorted(), (Numbers{2, 3, 7, 11}));
    GameOption::m_ItemSortType = SortItemLayoutRoot::eSortType::GET;  // all at one time: by number
    EXPECT_EQ(sorted(), (Numbers{11, 7, 3, 2}));
}

TEST_F(SortLists, EachUseHasItsPagesAndItsOrder) {
    using Stack = MenuListStack;
    using Tab = Stack::SceneTab;
    using Pages = Stack::eUseTabType;
    using Use = Stack::eUseListType;
    using Order = Stack::eUseType;
    const struct {
        Use use;
        Tab tab;
        Pages pages;
        Order order;
        int32_t count;
    } cases[] = {
        {Use::CHANGE_HELPER, Tab::NONE, Pages::UNIT_ONLY, Order::HELPER, 1},
        {Use::CHANGE_AVATER, Tab::NONE, Pages::UNIT_ONLY, Order::AVATAR, 1},
        {Use::STRANGE, Tab::NONE, Pages::UNIT_ONLY, Order::STRENGTHEN, 1},
        {Use::QUEST_CORP, Tab::SCENE_DECK_EDIT, Pages::UNIT_ONLY, Order::QUEST_CORP, 1},
        {Use::MULTI_CORP, Tab::SCENE_DECK_EDIT, Pages::UNIT_ONLY_MULTI, Order::QUEST_CORP, 1},
        {Use::MULTI_CORP, Tab::SCENE_GVG_ORG, Pages::UNIT_ONLY_MULTI, Order::GVG_CORP, 1},
        {Use::LIMIT_BREAK, Tab::NONE, Pages::LIMIT_BREAK, Order::LIMIT_BREAK, 1},
        {Use::ALL_LIST, Tab::NONE, Pages::UNIT_ITEM, Order::ALL_CARD, 0},
    };
    for (auto& row : cases) {
        const auto list = New<Stack::sListArgument>(CardList{.use = row.use, .tab = row.tab});
        EXPECT_EQ(std::tuple(list->m_UseTabType, list->m_UseType, list->count),
                  std::tuple(row.pages, row.order, row.count))
            << row.use << " " << row.tab;
    }
}

// --- The window, over the screen on which supports are chosen

TEST_F(HomeScene, ASortWindowChangesNothingUntilItIsDecided) {
    ReadSampleData();
    GameOption::Reset();
    GameUser::SetParamCharaAccess(std::vector{SortLists::Card(10, 1, 5), SortLists::Card(11, 2, 5)});
    Go(SceneHome::SceneTab::SCENE_SUPPORT_SELECTION, New<SupportSceneTransitionArguments>(10, 0));
    SortUnitLayoutRoot& window = *SortUnitLayoutRoot::Instance();
    auto* form = As<SortUnitLayoutRootForm>(window.m_FormList.front());
    ASSERT_TRUE(form);
    constexpr size_t SUPPORT = SortUnitTypes::eUseType::SUPPORT;
    std::string heard;
    window.SetSortCompleteAction([&] { heard += "decided "; });
    window.SetChangeFilterCompleteAction([&] { heard += "filter"; });
    const auto press = [&](std::initializer_list<int32_t> buttons) {
        heard.clear();
        window.SetAnimInReq();
        Frame();
        for (int32_t type : buttons) form->CallbackTennantSelectLayoutBtnAnimEnd(static_cast<eUiBtnType>(type));
    };
    using Btn = eUiBtnType_;
    press({Btn::Btn21, Btn::Decide});
    EXPECT_EQ(heard, "decided ");
    EXPECT_EQ(GameOption::m_UnitSortType[SUPPORT], Sort::NAME);
    press({Btn::Btn01, Btn::Btn03, Btn::Decide});
    EXPECT_EQ(heard, "decided filter");
    EXPECT_EQ(GameOption::m_UnitSortFilter[SUPPORT],
              SortUnitLayoutRootForm::FIGHTER_FILTER | SortUnitLayoutRootForm::TECHNICIAN_FILTER);
    press({Btn::Btn01, Btn::Btn01, Btn::Decide});
    EXPECT_EQ(heard, "decided ") << "there and back is no change";
    press({Btn::Btn00, Btn::Btn11, Btn::Btn29});
    EXPECT_TRUE(form->IsNoFilter());
    Input::AddBack();
    for (int32_t i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(heard, "");
    EXPECT_EQ(GameOption::m_UnitSortType[SUPPORT], Sort::NAME);
    EXPECT_EQ(GameOption::m_UnitSortFilter[SUPPORT], 5);
    EXPECT_EQ(GameOption::m_UnitEquipSort[SUPPORT], 0);
    EXPECT_EQ(SceneHome::GetNowScene(), SceneHome::SceneTab::SCENE_SUPPORT_SELECTION);
    GameUser::Clear();
}

TEST_F(HomeScene, AScreenUsesItsOwnSortWindowAgainWhenACardListOverItGoes) {
    ReadSampleData();
    GameOption::Reset();
    GameUser::SetParamCharaAccess(std::vector{SortLists::Card(10, 1, 5), SortLists::Card(11, 2, 5)});
    Go(SceneHome::SceneTab::SCENE_SUPPORT_SELECTION, New<SupportSceneTransitionArguments>(10, 0));
    const auto* own = SortUnitLayoutRoot::Instance();
    ASSERT_TRUE(own);
    MenuMan::MenuStackPush(New<MenuListStack>());
    while (!MenuMan::IsCurrentMenuReady()) Frame();
    EXPECT_NE(SortUnitLayoutRoot::Instance(), own);
    MenuMan::MenuStackPop();
    EXPECT_EQ(SortUnitLayoutRoot::Instance(), own);
    GameUser::Clear();
}
}  // namespace
