#include <algorithm>

#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "features/cards/AllCardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/MenuAllCardList2.h"
#include "game/GameUpdate.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameObjectPool.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeResource.h"

namespace {
using Form = CardListLayoutForm;
using List = MenuListStack;
using Use = List::eUseTabType;
using Tab = SceneHome::SceneTab;

TEST(CardList, MarksSayWhoCanBeChosen) {
    using Limit = Form::eLimitType;
    for (auto [marks, free] : {std::pair{0, true},
                               {Limit::OTHER, false},
                               {Limit::CORPS_OTHER, true},
                               {Limit::FAVORITE_CHARACTER | Limit::AREA_CHARACTER_SELECT, true},
                               {Limit::SUPPORT, false},
                               {Limit::SUPPORT | Limit::CORPS_SELECT, true},
                               {Limit::CORPS_MAIN5 | Limit::CORPS_OTHER, false}})
        EXPECT_EQ(Form::CheckSelectCharacter(marks), free) << marks;
}

TEST(CardList, PanelsComeFromTheRowInView) {
    EXPECT_EQ(Form::FirstCell(0, 100, 42), 28);
    EXPECT_EQ(Form::FirstCell(1, 100, 42), 0);
    EXPECT_EQ(Form::FirstCell(0, 40, 42), 0);
}

struct CardLists : HomeScene {
    CardLists() {
        ReadSampleData();
        GameOption::Reset();
    }
    ~CardLists() override {
        List::m_ArgumentList.clear();
        List::NowArgument = nullptr;
        GameOption::Reset();
    }
    static Form& TheForm() { return *MenuMan::FindStackType<List>()->MenuFind<MenuAllCardList2>()->Form(); }
    static bool Rests() { return TheForm().IsTouchable(); }
    static ListPanelUnit01Layout* Panel(int64_t dbid) {
        for (auto& cell : Form::m_SmallCardList)
            if (auto& card = static_cast<AllCardListCell&>(*cell); card.m_dbId == dbid) return card.GetPanelLayout();
        return nullptr;
    }
    static void Open(Use use, int32_t count, Tab next, std::vector<int64_t> chosen = {}, List::Decide decide = {}) {
        List::SetSceneStartParam(use, count, Tab::SCENE_HOME, {}, std::move(chosen), true);
        List::SetSceneStartOptionParam(
            -1, count == 0, count == 0, count == 0,
            count == 1 ? SceneHome::eUseListType::CHANGE_AVATAR : SceneHome::eUseListType::NONE);
        List::SetNextScene(next);
        List::SetDecideFunc(std::move(decide));
        Go(Tab::SCENE_ALL_LIST);
        ASSERT_TRUE(Wait(Rests));
    }
};

TEST_F(CardLists, SellsWhatIsChosenAndNothingThatIsNeeded) {
    Open(Use::UNIT_ITEM, 0, Tab::NONE);
    auto& form = static_cast<AllCardListLayoutForm&>(TheForm());
    const int32_t before = GameUser::GetHaveCharaNum();
    const int64_t money = GameUser::m_Money;
    form.ChangeSaleMode(true);
    std::vector<int64_t> free;
    for (auto* card : GameUser::GetOwnerCharaAll())
        if (const int64_t id = card->POwnerChara()->DbId(); GameUser::IsEnableSellUnit(id)) free.push_back(id);
    ASSERT_FALSE(free.empty() || static_cast<int32_t>(free.size()) == before);
    EXPECT_FALSE(form.CallbackPanelTouch(GameUser::m_UserAvaterId, true, false, false));
    form.SetSelectCount(99);
    ASSERT_TRUE(form.CallbackPanelTouch(free[0], true, false, false));
    EXPECT_EQ(form.SellArry(), (std::vector<int64_t>{free[0]}));
    form.UnitSellDecide();
    ASSERT_TRUE(Wait([&] { return GameUser::GetHaveCharaNum() < before; }));
    EXPECT_FALSE(GameUser::GetOwnerCharaFromDbIdOrNull(free[0]));
    EXPECT_GT(GameUser::m_Money, money);
    EXPECT_TRUE(form.SellArry().empty());
    ASSERT_TRUE(Wait(Rests));
    EXPECT_FALSE(Panel(free[0]));
    EXPECT_TRUE(std::ranges::count(server.Log(), "/Character/saleCharacter"));
}

// The header's back button leaves the sale, and the list only after that, by the opener's way.
TEST_F(CardLists, LeadsOutOfTheSaleAndThenBack) {
    bool back = false;
    List::SetSceneStartParam(Use::UNIT_ITEM, 0, Tab::SCENE_HOME, {}, {}, true);
    List::SetSceneStartOptionParam(-1, true, true, true, SceneHome::eUseListType::NONE);
    List::SetRetrunFunc([&] { back = true; });
    Go(Tab::SCENE_ALL_LIST);
    ASSERT_TRUE(Wait(Rests));
    Run(60);
    auto& res = *As<CardListLayoutRes>(MenuMan::FindStackType<List>()->MenuFind<MenuAllCardList2>()->m_ResList.at(0));
    auto* sell = res.SellChangeTableLayout()->GetButton(eUiBtnType::Btn00);
    for (bool sale : {true, false}) {
        if (sale) sell->OnDown(), Run(6), sell->OnClick(), Run(60);
        EXPECT_EQ(res.IsSale, sale);
        EXPECT_FALSE(back);
        HomeResource::Instance()->ActPrevBotton();
        Run(60);
    }
    EXPECT_TRUE(back);
}

// One choice ends the list; the opener hears of it after the way back has begun.
TEST_F(CardLists, GivesTheChosenOneBack) {
    std::vector<int64_t> heard;
    Open(Use::UNIT_ONLY, 1, Tab::NONE, {}, [&] { List::GetSceneAfterSelectUnitDbid(heard); });
    ASSERT_TRUE(Panel(2));
    Panel(2)->SetSelectState(true, false);
    EXPECT_EQ(heard, (std::vector<int64_t>{2}));
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);

    // The next list uses the same cells, also when a battle has ended what they show.
    // Whoever has gone back has chosen nobody, even if his touch of just before comes only now.
    Open(Use::UNIT_ONLY, 1, Tab::NONE, {}, [] { GTEST_FAIL(); });
    EXPECT_TRUE(Panel(2));
    SceneHome::PrevTransition();
    List::SetSceneHistory();
    Panel(2)->SetSelectState(true, false);
    EXPECT_TRUE(Settle());
    GameUpdate::ObjectPool()->ReleaseGotoBattle();
    EXPECT_FALSE(Panel(2));
    Open(Use::UNIT_ONLY, 1, Tab::NONE);
    EXPECT_TRUE(Panel(2));
}

TEST_F(CardLists, FillsTheFirstFreePlace) {
    Open(Use::FAVORITE_CHARA, 4, Tab::SCENE_HOME, {3, 0, 2});
    Form& form = TheForm();
    using Ids = std::vector<int64_t>;
    EXPECT_EQ(form.ReturnArry(), (Ids{3, 0, 2, 0}));
    for (int64_t id : {1, 4, 5}) Panel(id)->SetSelectState(true, false);
    EXPECT_EQ(form.ReturnArry(), (Ids{3, 1, 2, 4})) << "there is no room for a fifth";
    Panel(3)->SetSelectState(false, false);
    EXPECT_EQ(form.ReturnArry(), (Ids{0, 1, 2, 4}));
}
}  // namespace
