#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/AllCardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/MenuAllCardList2.h"
#include "features/guild/chart/MenuGuildOrganizationChart.h"
#include "features/home/MenuHomeStack.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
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
using Use = CardList::eUseListType;
using Ids = CardList::Ids;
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
    ~CardLists() override { GameOption::Reset(); }
    static Form& TheForm() { return *MenuMan::FindStackType<List>()->MenuFind<MenuAllCardList2>()->Form(); }
    static bool Rests() { return TheForm().IsTouchable(); }
    static ListPanelUnit01Layout* Panel(int64_t dbid) {
        for (auto& cell : Form::m_SmallCardList)
            if (auto& card = static_cast<AllCardListCell&>(*cell); card.m_dbId == dbid) return card.GetPanelLayout();
        return nullptr;
    }
    static void Open(CardList list = {}) {
        Go(Tab::SCENE_ALL_LIST, New<List::sListArgument>(std::move(list)));
        ASSERT_TRUE(Wait(Rests));
    }
    // Over the home screen.
    void Ask(CardList list) {
        heard.reset();
        AskCards(std::move(list), asker.Get(), [this](const Ids& chosen) { heard = chosen; });
        ASSERT_TRUE(
            Wait([] { return MenuMan::IsCurrentMenuType<List>() && MenuMan::IsCurrentMenuReady() && Rests(); }));
    }
    struct Asker : Object {};
    Ptr<Asker> asker = New<Asker>();
    std::optional<Ids> heard;
};

TEST_F(CardLists, SellsWhatIsChosenAndNothingThatIsNeeded) {
    Open();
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

// The header's back button leaves the sale, and the list only after that.
TEST_F(CardLists, LeadsOutOfTheSaleAndThenBack) {
    Open();
    Run(60);
    auto& res = *As<CardListLayoutRes>(MenuMan::FindStackType<List>()->MenuFind<MenuAllCardList2>()->m_ResList.at(0));
    auto* sell = res.SellChangeTableLayout()->GetButton(eUiBtnType::Btn00);
    for (bool sale : {true, false}) {
        if (sale) sell->OnDown(), Run(6), sell->OnClick(), Run(60);
        EXPECT_EQ(res.IsSale, sale);
        EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_ALL_LIST);
        HomeResource::Instance()->ActPrevBotton();
        Run(60);
    }
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
}

// One choice ends the list, and the asker hears of it when his screen is there again as it was.
TEST_F(CardLists, GivesTheChosenOneBack) {
    auto* below = GameUpdate::GetCanvasUI()->Owner();
    const auto seen = [&] { return below->GetAllBelow<UiButtonAnimeBase>(eSearch::ACTIVE).size(); };
    const size_t before = seen();
    const auto header = HomeResource::Instance()->NowType();
    Ask({.use = Use::CHANGE_AVATER});
    ASSERT_TRUE(Panel(2));
    Panel(2)->SetSelectState(true, false);
    Panel(3)->SetSelectState(true, false);  // too late
    ASSERT_TRUE(Wait([&] { return heard.has_value(); }));
    EXPECT_EQ(heard, (Ids{2}));
    EXPECT_TRUE(Settle());
    EXPECT_TRUE(MenuMan::IsCurrentMenuType<MenuHomeStack>());
    EXPECT_EQ(HomeResource::Instance()->NowType(), header);
    EXPECT_EQ(seen(), before);

    // The next list uses the same cells, also when a battle has ended what they show.
    // Whoever has gone back has chosen nobody, even if his touch of just before comes only now.
    Ask({.use = Use::CHANGE_AVATER});
    EXPECT_TRUE(Panel(2));
    HeaderBack::Newest()();
    Panel(2)->SetSelectState(true, false);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(heard, Ids{});
    GameUpdate::ObjectPool()->ReleaseGotoBattle();
    EXPECT_FALSE(Panel(2));
    Ask({.use = Use::CHANGE_AVATER});
    EXPECT_TRUE(Panel(2));

    // An asker who has gone hears nothing, and his screen is there again.
    asker = nullptr;
    Frame();
    heard.reset();
    Panel(2)->SetSelectState(true, false);
    EXPECT_TRUE(Settle());
    EXPECT_FALSE(heard);
    EXPECT_EQ(seen(), before);
}

TEST_F(CardLists, ComesBackWhereThePlayerWas) {
    std::vector<UserCharaList> cards(60);
    for (int64_t id = 1; auto& card : cards) card.userCharaId = id++, card.mCharaId = card.level = 1;
    GameUser::SetParamCharaAccess(cards);
    Open();
    auto* area = static_cast<AllListCell&>(*Form::m_SmallCardList[0]).GetPanelObject()->GetAbove<ScrollArea>();
    area->SetVerticalPosition(0.5f);
    auto* buttons = As<CardListLayoutRes>(MenuMan::FindStackType<List>()->MenuFind<MenuAllCardList2>()->m_ResList.at(0))
                        ->Root("TL");
    Ask({.use = Use::FAVORITE_CHARA, .count = 4});
    bool& reverse = GameOption::m_UnitSortReverse[SortUnitTypes::eUseType::ALL_CARD];
    reverse = !reverse;  // both lists have the same order
    HeaderBack::Newest()();
    ASSERT_TRUE(Wait([&] { return heard.has_value(); }));
    Run(60);
    EXPECT_NEAR(area->NormalizedPosition().y, 0.5f, 0.01f);
    EXPECT_EQ(buttons->GetBtnText(eUiBtnType::Btn14)->Text(),
              GameMessage::GetUiMes(reverse ? ui_AscendingOrder : ui_DescendingOrder));
}

// The list over it has used its cells.
TEST_F(CardLists, ComesBackWithItsCards) {
    Open();
    auto& form = static_cast<AllCardListLayoutForm&>(TheForm());
    form.ChangeSaleMode(true);
    form.SetSelectCount(99);
    int64_t sold = 1;
    while (!GameUser::IsEnableSellUnit(sold)) ++sold;
    ASSERT_TRUE(form.CallbackPanelTouch(sold, true, false, false));
    Ask({.use = Use::FAVORITE_CHARA, .count = 4});
    int32_t& filter = GameOption::m_UnitSortFilter[SortUnitTypes::eUseType::ALL_CARD];  // of both lists
    filter = 1 << 30;
    HeaderBack::Newest()();
    EXPECT_TRUE(Wait([&] { return form.SellArry().empty(); })) << "nobody sees him any more";
    ASSERT_TRUE(Wait(Rests));
    filter = 0;
    ASSERT_TRUE(form.CallbackPanelTouch(sold, true, false, false));
    MenuUiStatusUnit::Instance()->Open(sold, GameUpdateTypes::eCanvasType::OVER);
    ASSERT_TRUE(Wait([] { return MenuUiStatusUnit::Instance()->IsOpenComplete(); }));
    Ask({.use = Use::CHANGE_AVATER});
    GameUser::m_UserAvaterId = sold;
    HeaderBack::Newest()();
    ASSERT_TRUE(Wait([&] { return Panel(1) && heard && Rests(); }));
    EXPECT_TRUE(form.SellArry().empty()) << "he stands for the player now";
    EXPECT_FALSE(MenuUiStatusUnit::Instance()->IsMenuListStackDoubled()) << "with its window the sale would end";
    ASSERT_FALSE(MenuUiStatusPlayerBase::Instance());  // it has gone
    Ask({.use = Use::CHANGE_AVATER});
    Panel(2)->m_ButtonList[0]->OnDown();
    ASSERT_TRUE(Wait([] { return MenuUiStatusUnit::Instance()->IsOpen(); }));
    EXPECT_TRUE(MenuUiStatusUnit::Instance()->IsCloseUnitEditBtn()) << "who is chosen below is not used up here";
}

// The chat leads to the own page over screens that still need their cards, by way of a guild's members, whose place
// another guild's may have taken since.
TEST_F(CardLists, UseUpNobodyWhomAScreenBelowNeeds) {
    auto& profile = *MenuUiStatusPlayerBase::Instance();
    for (bool byChat : {false, true}) {
        auto members = New<MenuGuildOrganizationChartStack_NoGuild>(NetGuildGetGuildInfo::DecodeData(), 1);
        if (byChat) MenuMan::MenuStackPush(members);
        profile.Initialize();
        if (byChat) MenuMan::MenuStackPop(members);
        Ask({.use = Use::CHANGE_AVATER});
        Panel(2)->m_ButtonList[0]->OnDown();
        ASSERT_TRUE(Wait([] { return MenuUiStatusUnit::Instance()->IsOpen(); }));
        EXPECT_EQ(MenuUiStatusUnit::Instance()->IsCloseUnitEditBtn(), byChat);
        MenuUiStatusUnit::Instance()->Close();
        HeaderBack::Newest()();
        ASSERT_TRUE(Settle());
    }
}

TEST_F(CardLists, FillsTheFirstFreePlace) {
    Ask({.use = Use::FAVORITE_CHARA, .count = 4, .chosen = {3, 0, 2}});
    Form& form = TheForm();
    EXPECT_EQ(form.ReturnArry(), (Ids{3, 0, 2, 0}));
    for (int64_t id : {1, 4, 5}) Panel(id)->SetSelectState(true, false);
    EXPECT_EQ(form.ReturnArry(), (Ids{3, 1, 2, 4})) << "there is no room for a fifth";
    Panel(3)->SetSelectState(false, false);
    EXPECT_EQ(form.ReturnArry(), (Ids{0, 1, 2, 4}));
}
}  // namespace
