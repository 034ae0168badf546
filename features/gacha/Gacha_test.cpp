#include <gtest/gtest.h>

#include "engine/canvas/CanvasImage.h"
#include "engine/device/Input.h"
#include "features/gacha/GachaBadgeForm.h"
#include "features/gacha/GachaNewGetCardForm.h"
#include "features/gacha/GachaOpenBallForm.h"
#include "features/gacha/GachaPanelForms.h"
#include "features/gacha/GachaProduction.h"
#include "features/gacha/GachaRates.h"
#include "features/gacha/GachaTabs.h"
#include "features/gacha/GachaTicketForm.h"
#include "features/gacha/GachaTopForm.h"
#include "features/gacha/MenuGacha2.h"
#include "ui/DialogsFixture.h"

namespace {
using Types = MenuGacha2Types;
using Look = GachaTopForm::eLook;

Types::sGachaList Lineup(int32_t kind, int32_t costType, int32_t cost1, int32_t cost2) {
    Types::sGachaList lineup;
    lineup.gachaKind = kind, lineup.costType = costType, lineup.cost1 = cost1, lineup.cost2 = cost2;
    lineup.repeatCount = 10, lineup.singlePropriety = lineup.seriesPropriety = 1;
    return lineup;
}
Types::sGachaList Box(int32_t costType, int32_t cost1, int32_t cost2, int32_t left) {
    auto lineup = Lineup(Types::eGachaType::BOX, costType, cost1, cost2);
    lineup.boxGachaData.push_back({.boxResetKind = Types::eBoxGachaKind::ONCE_ONLY, .boxCount = left});
    return lineup;
}

TEST(GachaPrice, FollowsWhatIsHeldAndLeft) {
    using Cost = Types::eCostType;
    const struct {
        const char* name;
        Types::sGachaList lineup;
        int32_t held, draws, series;
    } rows[] = {{"stones", Lineup(0, Cost::FREE_STONE, 15, 140), 20, 10, 140},
                {"one ticket", Lineup(2, Cost::ITEM, 1, 9), 1, 0, 0},
                {"seven tickets", Lineup(2, Cost::ITEM, 1, 9), 7, 7, 7},
                {"many tickets", Lineup(2, Cost::ITEM, 1, 9), 15, 10, 9},
                {"virtues for one", Lineup(1, Cost::TOKU, 100, 900), 150, 10, 900},
                {"virtues for five", Lineup(1, Cost::TOKU, 100, 900), 500, 5, 500},
                {"a lucky bag for tickets", Lineup(6, Cost::ITEM, 0, 2), 3, 10, 2},
                {"a box for items with 4 left", Box(Cost::ITEM, 2, 18, 4), 25, 4, 8},
                {"a box with 7 left", Box(Cost::FREE_STONE, 10, 90, 7), 500, 7, 70},
                {"a box with 12 left", Box(Cost::FREE_STONE, 10, 90, 12), 500, 10, 90}};
    for (auto& row : rows) {
        const auto price = GachaPrice::Of(row.lineup, row.held);
        EXPECT_EQ(std::pair(price.draws, price.series), std::pair(row.draws, row.series)) << row.name;
        EXPECT_EQ(row.lineup.repeatCount, 10) << "the server's count stays";
    }
    auto first = Lineup(0, Cost::FREE_STONE, 300, 2800);
    first.singleFirstFlg = first.seriesFirstFlg = 1, first.firstCost2 = 1500;
    EXPECT_EQ(GachaPrice::Of(first, 0).single, 0);
    EXPECT_EQ(GachaPrice::Of(first, 0).series, 1500);
    EXPECT_EQ(GachaPrice::Of(first, 0, true).single, 300) << "again, at the usual price";
    EXPECT_EQ(GachaPrice::Of(first, 0, true).series, 2800);
    EXPECT_EQ(GachaPrice::Affordable(first, 1000), 4);
}

TEST(GachaTopForm, ShowsWhatCanBeDrawn) {
    const auto look = [](const Types::sGachaList& lineup, int32_t held, bool series) {
        return GachaTopForm::LookOf(lineup, GachaPrice::Of(lineup, held), held, series);
    };
    const auto stones = Lineup(0, Types::eCostType::FREE_STONE, 15, 150);
    EXPECT_EQ(look(stones, 15, false), Look::ON);
    EXPECT_EQ(look(stones, 14, false), Look::SHORT) << "leads to the shop";
    EXPECT_EQ(look(Lineup(2, Types::eCostType::ITEM, 1, 10), 0, false), Look::ON_GREY);
    EXPECT_EQ(look(Box(Types::eCostType::FREE_STONE, 10, 90, 0), 500, false), Look::OFF_GREY);
    auto spent = stones;
    spent.maxCount = spent.execCount = 3;
    EXPECT_EQ(look(spent, 500, true), Look::OFF_GREY);
    spent.seriesPropriety = 0;
    EXPECT_EQ(look(spent, 500, true), Look::HIDDEN);
}

TEST(GachaTicketUseBaseForm, SellsAsManyDrawsAsThereAreTickets) {
    using Kind = Types::eGachaTicketType;
    const struct {
        int32_t kind, held, draws;
    } rows[] = {{Kind::NORMAL_RARE_GACHA, 1, 10},
                {Kind::NORMAL_RARE_GACHA, 7, 7},
                {Kind::NORMAL_RARE_GACHA, 15, 10},
                {Kind::EVENT_RARE_GACHA, 7, 10}};
    for (auto& row : rows) EXPECT_EQ(GachaTicketUseBaseForm::SeriesOf(row.kind, row.held), row.draws) << row.held;
}

TEST(GachaTabs, GoRoundWithoutAnEnd) {
    const auto places = GachaTabs::Around(1, 3);
    EXPECT_EQ(std::vector<int32_t>(places.begin() + 8, places.begin() + 13), (std::vector<int32_t>{2, 0, 1, 2, 0}));
    for (int32_t place : GachaTabs::Around(0, 1)) EXPECT_EQ(place, 0);
}

TEST(GachaTabs, ListWhatIsOffered) {
    GachaTabs::Lineups all;
    const auto add = [&](int32_t id, int32_t kind) -> Types::sGachaList& {
        all.push_back(std::make_shared<Types::sGachaList>(Lineup(kind, 0, 1, 10)));
        all.back()->gachaId = id;
        return *all.back();
    };
    add(1, Types::eGachaType::RARE);
    add(2, Types::eGachaType::STEP_UP);  // not the current step
    auto& step = add(3, Types::eGachaType::STEP_UP);
    step.execFlg = 1, step.gachaGroupId = 40;
    auto& soldOut = add(4, Types::eGachaType::LIMIT);
    soldOut.maxCount = soldOut.execCount = 1;
    add(5, Types::eGachaType::LIMIT).maxCount = 1;
    add(6, Types::eGachaType::LIMIT).maxCount = 1;
    add(7, Types::eGachaType::GACHA_VIP);
    const auto listed = GachaTabs::Listed(all);
    std::vector<int32_t> ids;
    for (auto& lineup : listed) ids.push_back(lineup->gachaId);
    EXPECT_EQ(ids, (std::vector<int32_t>{1, 3, 5}));

    auto wanted = New<Types::sPrevArgData>();
    wanted->gachaType = Types::eGachaType::STEP_UP, wanted->gachaId = 40;
    EXPECT_EQ(MenuGacha2::Find(listed, wanted.Get()), 1) << "by its group";
    wanted->gachaId = 3;
    EXPECT_EQ(MenuGacha2::Find(listed, wanted.Get()), 0) << "no match: the first";
}

TEST(MenuGacha2, ReturnsToTheSameLineupWithTheGaugesRise) {
    auto lineup = Lineup(Types::eGachaType::RARE, 0, 15, 150);
    lineup.gachaId = 7, lineup.scoutMax = 300, lineup.scoutCost = 100, lineup.totalScout = 90;
    const struct { int32_t after, rise; } rows[] = {{100, 100}, {90, -1}, {0, -1}, {300, -1}};
    for (auto& row : rows) {
        MenuGacha2::sGachaResultData result;
        result.totalScout = row.after;
        const auto argument = MenuGacha2::Return(lineup, &result);
        EXPECT_EQ(argument->gachaId, 7);
        EXPECT_EQ(argument->scoutGageMax, row.rise) << row.after;
    }
    lineup.gachaKind = Types::eGachaType::LIMIT;
    EXPECT_EQ(MenuGacha2::Return(lineup, nullptr)->gachaId, -1);
}

TEST(MenuGacha2, NamesWhatIsDrawnAndPaid) {
    using Cost = Types::eCostType;
    using Draw = MenuGacha2::sDraw;
    const auto lineup = [](int32_t kind, int32_t cost, int32_t ticketType = 0, int32_t choices = 0) {
        auto made = std::make_shared<Types::sGachaList>(Lineup(kind, cost, 1, 10));
        made->itemId = 3, made->ticketType = ticketType, made->selectCount = choices, made->execCount = 2;
        return made;
    };
    const auto bag = lineup(Types::eGachaType::LIMIT, Cost::FREE_STONE);
    const struct {
        const char* name;
        Draw draw;
        int32_t many, item, count, times;
    } rows[] = {{"one for stones", {.lineup = lineup(0, Cost::FREE_STONE), .draws = 1, .cost = 1}, 0, 0, 0, 1},
                {"ten for stones", {.lineup = lineup(0, Cost::FREE_STONE), .draws = 10, .cost = 10}, 1, 0, 0, 10},
                {"a chosen card", {.lineup = lineup(0, Cost::FREE_STONE, 0, 1), .draws = 1, .cost = 1}, 1, 0, 0, 1},
                {"ten for items", {.lineup = lineup(2, Cost::ITEM), .draws = 10, .cost = 10}, 0, 0, 0, 10},
                {"for a named item", {.lineup = lineup(2, Cost::ITEM, 3), .draws = 10, .cost = 10}, 0, 3, 10, 10},
                {"a ticket", {.lineup = lineup(0, 0, 1), .draws = 5, .cost = 5, .ticketId = 122}, 0, 122, 5, 0},
                {"a bag, bought twice before", {.lineup = bag, .draws = 5, .cost = 10}, 1, 0, 0, 2},
                {"the bag again", {.lineup = bag, .draws = 5, .cost = 10, .again = true}, 1, 0, 0, 5}};
    for (auto& row : rows) {
        const auto keys = row.draw.Keys();
        EXPECT_EQ(std::tuple(keys.gachaKbn, keys.itemId, keys.count, keys.execCount),
                  std::tuple(row.many, row.item, row.count, row.times))
            << row.name;
    }
}

TEST(GachaRates, MakeOneRowOfEachReward) {
    NetGachaGetRate::DecodeData reply;
    const auto entry = [](int32_t target, std::vector<NetGachaGetRate::sRewardList> rewards) {
        NetGachaGetRate::sGachaRateList list;
        list.targetType = target, list.count = 10 - target;
        list.rarityList.push_back({.rarity = 0, .rarityRate = 300});
        list.rarityList[0].rewardList.assign(rewards.begin(), rewards.end());
        return list;
    };
    constexpr int32_t ITEM = eRewardKind::ITEM, CHARA = eRewardKind::CHARA;
    reply.gachaRateList.push_back(entry(1, {{ITEM, 3, 40}, {CHARA, 3, 25}, {CHARA, 4, 25}}));
    reply.gachaRateList.push_back(entry(2, {{CHARA, 3, 70}}));
    reply.gachaRateList.emplace_back().targetType = 4;
    Types::sGachaList lineup;
    lineup.pickupCharaList.push_back({.mCharacterId = 4, .pickUpProductionFlg = 1});
    lineup.pickupCharaList.push_back({.mCharacterId = 3, .pickUpProductionFlg = 0});
    const GachaRates rates(reply, lineup);
    const auto& rows = rates.normal.rows;
    ASSERT_EQ(rows.size(), 3u) << "an item and a character with one id stay apart";
    EXPECT_EQ(rows[0].value, 4) << "the featured one first";
    for (auto& row : rows)
        if (row.kind == CHARA && row.value == 3)
            EXPECT_EQ(std::pair(row.rates[0], row.rates[1]), std::pair(25, 70));
        else
            EXPECT_EQ(row.rates[1], GachaRates::NONE);
    EXPECT_EQ(rates.normal.At(1).count, 8);
    EXPECT_EQ(rates.normal.At(0).At(5), GachaRates::NONE) << "a short list of rarities";
    EXPECT_EQ(rates.normal.columns.size(), 3u) << "a fourth kind of draws without rates is none";
}

TEST(GachaRates, AreWrittenAsShortAsTheyAre) {
    const struct {
        int32_t rate;
        const char* text;
    } rows[] = {{300, "3％"}, {25, "0.25％"}, {1050, "10.5％"}, {0, "0％"}, {-1, "-"}};
    for (auto& row : rows) EXPECT_EQ(GachaRates::Text(row.rate), row.text);
    EXPECT_EQ(GachaRates::Text(25, "%"), "0.25%");
}
}  // namespace

// --- The show of a draw

namespace {
using Production = GachaProduction;
using Rare = Production::eRareType_;
using Kind = Production::eProductionKind;
using Timing = Production::eConfirmProductionTiming;

GachaEffectRateSetting Rates(int32_t cutin, int32_t confirm, int32_t noise) {
    GachaEffectRateSetting rates;
    rates.rare_rate_list.resize(Rare::NUM);
    for (auto& row : rates.rare_rate_list) row.cutin_hot = cutin;
    rates.confirm_production.assign(7, confirm);
    rates.noise_production.assign(11, noise);
    return rates;
}
}  // namespace

TEST(GachaShow, DiceChooseWhatComesBetween) {
    constexpr auto _ = Kind::NONE, C = Kind::CONFIRM, N = Kind::NOISE, G = Kind::FROM_NOISE_TO_CONFIRM;
    using Kinds = std::array<Kind, Timing::NUM>;
    const struct {
        const char* name;
        int32_t best, cutin, confirm, noise;
        bool productions;
        Kinds kinds;
    } CASES[] = {
        {"a common one flickers twice at most", Rare::R, 100, 0, 100, true, {N, N, _, _, _, _, _, _}},
        {"not during a cut-in that does not come", Rare::SSR, 0, 100, 100, true, {N, N, _, _, N, N, N, N}},
        {"the glass breaks at once, and then nothing else comes", Rare::VEZ, 0, 100, 0, true, {C, _, _, _, _, _, _, _}},
        {"the rarest is sure of it after three", Rare::UR, 0, 0, 100, true, {N, N, _, _, G, _, _, _}},
        {"nothing during the first draw of all", Rare::UR, 100, 100, 100, false, {}},
    };
    for (auto& one : CASES) {
        const auto rates = Rates(one.cutin, one.confirm, one.noise);
        const auto made = Production::Roll({Rare::N, static_cast<Production::eRareType>(one.best)}, rates,
                                           one.productions, [] { return 50; });
        EXPECT_EQ(made.kinds, one.kinds) << one.name;
    }
}

TEST(GachaShow, LanternsLookPlainBeforeTheGlassBreaks) {
    auto rates = Rates(0, 0, 0);
    rates.confirm_production.assign(7, 50);
    int32_t rolls = 0;  // the last moment's roll is the first that succeeds
    const Production::Balls balls{Rare::R, Rare::SR, Rare::SSR, Rare::N, Rare::UR};
    const auto made = Production::Roll(balls, rates, true, [&] { return ++rolls >= 14 ? 0 : 99; });
    ASSERT_EQ(made.kinds[Timing::RESULT], Kind::CONFIRM);
    EXPECT_EQ(made.first, (Production::Balls{Rare::R, Rare::R, Rare::SR, Rare::N, Rare::R}));
}

TEST(GachaShow, ALanternRisesStepByStep) {
    const struct {
        int32_t from, real;
        std::vector<int32_t> way;
    } CASES[] = {{Rare::SR, Rare::UR, {Rare::VEZ, Rare::UR}},
                 {Rare::R, Rare::SSR_2, {Rare::SR, Rare::SSR_2}},
                 {Rare::SR, Rare::VEZ_2, {Rare::SSR, Rare::VEZ_2}},
                 {Rare::R, Rare::SSR, {Rare::SR, Rare::SSR}}};
    for (auto& one : CASES) {
        std::vector<int32_t> way;
        for (int32_t shown = one.from; shown != one.real && way.size() < 10;)
            way.push_back(shown = GachaOpenBallForm::NextRare(shown, one.real));
        EXPECT_EQ(way, one.way) << one.from << " to " << one.real;
    }
}

TEST(GachaShow, AGreetingIsReadTwoLinesAtATime) {
    using Tap = GachaGreeting::eTap;
    GachaGreeting greeting("一つ\n二つ\n三つ");
    EXPECT_EQ(greeting.Shown(), "一");
    greeting.Advance(GachaGreeting::CHAR_RENDER_INTERVAL);
    EXPECT_EQ(greeting.Shown(), "一つ");
    EXPECT_EQ(greeting.Tap(), Tap::CHANGED);  // all of the page at once
    EXPECT_EQ(greeting.Shown(), "一つ\n二つ");
    EXPECT_EQ(greeting.Tap(), Tap::NOTHING);  // too soon to turn it
    greeting.Advance(GachaGreeting::NEXT_MESSAGE_INTERVAL);
    EXPECT_EQ(greeting.Tap(), Tap::CHANGED);
    greeting.Tap();
    EXPECT_EQ(greeting.Shown(), "三つ");
    greeting.Advance(GachaGreeting::NEXT_MESSAGE_INTERVAL);
    EXPECT_EQ(greeting.Tap(), Tap::OVER);
}

struct GachaPanel : Dialogs {
    template <class Form>
    static Ptr<Form> Make(const std::string& layout) {
        auto form = New<Form>();
        form->Setup(
            GameUiObject::Create("Layout/m_gacha/sub_m_gacha_" + layout + "_layout_root", GameUpdate::eCanvasType::UI));
        return form;
    }
};
TEST_F(GachaPanel, ABannersSecondPictureDoesNotHideTheNextLineups) {
    auto ui = GameUiObject::Create("Layout/m_gacha/sub_m_gacha_top_00_layout_root", GameUpdate::eCanvasType::UI);
    auto pictures = New<GachaPictures>();
    GachaBanner banner;
    Run(5);
    banner.Setup(ui.Get(), pictures.Get());
    banner.Show({"first", "second"});
    for (int32_t frame = 0; frame < 30 * (GachaBanner::WAIT_BANNER_TIME + 2); ++frame) Run(), banner.Cont();
    banner.Show({"another"});
    Run(2);
    EXPECT_FALSE(ui->GetRawImageEx("layer", "img_m_gacha_banner_dummy_a")->Owner()->ActiveInHierarchy());
}
TEST_F(GachaPanel, ASwipeOverTheBannerAsksForTheNextLineup) {
    auto ui = GameUiObject::Create("Layout/m_gacha/sub_m_gacha_top_00_layout_root", GameUpdate::eCanvasType::UI);
    auto pictures = New<GachaPictures>();
    GachaBanner banner;
    banner.Setup(ui.Get(), pictures.Get());
    for (auto [way, wanted] : {std::pair(-201.0f, 1), {201.0f, -1}, {200.0f, 0}}) {
        int32_t asked = 0;
        banner.Touched();
        for (auto [phase, x] :
             {std::pair(eTouchPhase::BEGAN, 0.0f), {eTouchPhase::MOVED, way}, {eTouchPhase::ENDED, way}}) {
            Input::AddTouch(0, phase, {600 + x, 400});
            Run(), asked += banner.Cont();
        }
        for (int32_t frame = 0; frame < 3; ++frame) Run(), asked += banner.Cont();
        EXPECT_EQ(asked, wanted) << way;
    }
}
TEST_F(GachaPanel, ShowsALanternsGrade) {
    auto plain = Make<GachaBallForm>("1_tama_21"), rare = Make<GachaBallForm>("1_tama_21");
    plain->m_GachaBallNum = rare->m_GachaBallNum = 21;
    rare->m_Rare = 5;
    rare->m_AnimState = GachaBallForm::eAnimState::LOOP;
    Run(5);
    ASSERT_TRUE(plain->IsReady() && rare->IsReady());
    const auto look = [](GachaBallForm& form) {
        return form.UiObject()->GetTexture("img_m_gacha_1_tama_2_1r_00")->UvRect();
    };
    EXPECT_NE(look(*plain), look(*rare));
    EXPECT_FALSE(plain->UiObject()->ChkInOutAnimPlayingAll());
    EXPECT_TRUE(rare->UiObject()->ChkInOutAnimPlayingAll());
}
TEST_F(GachaPanel, PlaysTheChosenEffectOnce) {
    auto form = Make<GachaCardSubPerformanceForm>("1_card_ef");
    Run(5);
    form->m_CardEfType = 3;
    form->StartAnim();
    Run(2);
    for (int32_t effect = 0; effect < GachaCardSubPerformanceForm::EFFECTS; ++effect)
        EXPECT_EQ(form->UiObject()->ChkLayerAnimePlaying(GachaCardSubPerformanceForm::LayerOf(effect)), effect == 3);
    Run(40);
    EXPECT_FALSE(form->UiObject()->ChkLayerAnimePlaying(GachaCardSubPerformanceForm::LayerOf(3)));
}
TEST_F(GachaPanel, NamesWhoCame) {
    auto form = Make<GachaGetCardConfirmationForm>("get");
    int32_t pushed = 0;
    form->m_Name = "灯野 蓮";
    form->PushOkButtonFunc = [&] { ++pushed; };
    Run(10);
    EXPECT_EQ(form->UiObject()->GetText(0)->Text(), "灯野 蓮");
    Press(*form->UiObject(), Btn::Btn00);
    EXPECT_EQ(pushed, 0);
    Press(*form->UiObject(), Btn::Btn01);
    EXPECT_EQ(pushed, 1);
    form->Destroy();
}

TEST_F(GachaPanel, AsksAboutACardOrOnlyShowsIt) {
    for (bool mayChoose : {true, false}) {
        auto form = New<GachaCardSelectConfirmForm>();
        std::string answers;
        form->m_OkBtnEnable = mayChoose;
        form->PushOkBtnFunc = [&] { answers += "yes "; };
        form->PushCancelBtnFunc = [&] { answers += "no "; };
        form->Setup(
            GameUiObject::Create("Layout/mw_status/root_mw_status_unit_layout_root", GameUpdate::eCanvasType::UI));
        Run(20);
        EXPECT_EQ(form->UiObject()->GetText(0)->Text(), ComMes(mayChoose ? common_ContentConfirm : common_List));
        EXPECT_EQ(form->UiObject()->GetButton(Btn::Btn07)->Owner()->ActiveInHierarchy(), mayChoose);
        Press(*form->UiObject(), mayChoose ? Btn::Btn07 : Btn::Close);
        EXPECT_EQ(answers, mayChoose ? "yes " : "no ");
        Run(30);
        EXPECT_TRUE(form->IsClose());
    }
}

struct GachaBadge : Dialogs {};
TEST_F(GachaBadge, CountsToNinetyNine) {
    auto layout = GameUiObject::Create("Layout/c_parts/sub_c_parts_notice_layout_root", GameUpdate::eCanvasType::UI);
    auto badge = New<GachaBadgeForm>()->Setup(layout);
    Run(3);
    ASSERT_TRUE(badge->IsReady());
    for (auto [count, shown] : {std::pair{1, "1"}, {99, "99"}, {100, "99+"}}) {
        badge->SetNum(count);
        EXPECT_EQ(layout->GetText(0)->Text(), shown);
    }
    badge->SetNum(0);
    badge->SetNum(5);
    EXPECT_FALSE(layout->GetActive());
}
