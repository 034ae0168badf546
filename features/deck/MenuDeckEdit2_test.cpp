/*
 * Runs the corps screen inside the whole home scene: the tests open it, call the requests that its
 * buttons would make, and run frames until a wanted state is reached. The fixture first fills the
 * player's decks. Afterwards the tests compare the deck arrays in GameUser, the save requests in
 * the server's log and the scene that is shown. Open has to come before Choose, and Choose before
 * Decide, since each waits for the state from which the next one starts.
 */
#include "features/deck/MenuDeckEdit2.h"

#include <algorithm>
#include <set>

#include "data/Records.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/source/SampleData.h"
#include "engine/canvas/Canvas.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/MenuDeckEditStack.h"
#include "game/GameUpdate.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Tab = SceneHome::SceneTab;
using Type = DeckEditTypes::DeckEditType;
using Ids = DeckEditCorps::Ids;

// Only the first of the four support slots is filled: Card(11, 2, 16, 8) is card 11 of character
// 2, supported by card 16 of character 8. With the defaults that slot holds id 0, which is nobody.
UserCharaList Card(int64_t id, int32_t character, int64_t support = 0, int32_t supporter = 0) {
    UserCharaList card;
    card.userCharaId = id, card.mCharaId = character, card.level = 1;
    card.supportCharaList.resize(4);
    card.supportCharaList[0].userCharaId = support, card.supportCharaList[0].mCharaId = supporter;
    return card;
}

struct CorpsScreen : HomeScene {
    CorpsScreen() {
        ReadSampleData();
        GameOption::Reset();
        for (auto& deck : GameUser::Corps().CorpsList()) deck.m_CharaDbId = {};
        Deck(0) = {1, 2, 3, 0, 0};
        GameUser::m_SelectCorpsNo = GameUser::Corps().m_ActiveDataNo = 0;
    }
    ~CorpsScreen() override { GameUser::Clear(); }
    // A reference into the player's own data, so a test both sets up a deck and reads the result
    // through it.
    static Ids& Deck(int32_t no) { return GameUser::Corps().CorpsList()[static_cast<size_t>(no)].m_CharaDbId; }

    MenuDeckEdit2& Open(Type type = Type::STORY) {
        Go(Tab::SCENE_DECK_EDIT, New<MenuDeckEdit2::sDeckEditTypeTransitionArgument>(type));
        menu = MenuMan::m_MenuCurrent->MenuFind<MenuDeckEdit2>();
        EXPECT_TRUE(Wait([&] { return Edits(); }));
        return *menu;
    }
    bool Edits() const { return menu && menu->JobMode() == MenuDeckEdit2::JOB_MODE::CONT_MAIN; }
    // Touches a place; the card list opens.
    void Choose(int32_t place) {
        menu->SetChangeCharaNoReq(place);
        ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuListStack>() && MenuMan::IsCurrentMenuReady(); }));
    }
    // An id of 0 empties the place. This waits only for the main mode, so a test that counts saves
    // has to wait for the request itself.
    void Decide(std::vector<int64_t> ids) {
        MenuMan::FindStackType<MenuListStack>()->Choose(ids);
        ASSERT_TRUE(Wait([&] { return Edits(); }));
    }
    static void PressBack() { HeaderBack::Newest()(); }
    size_t Saves(const std::string& path = "/Corps/editCorps") {
        auto log = server.Log();
        return static_cast<size_t>(std::ranges::count(log, path));
    }
    Ptr<MenuDeckEdit2> menu;
};
}  // namespace

TEST_F(CorpsScreen, TheListKnowsWhoMayStandInAPlace) {
    using Limit = CardListLayoutFormTypes::eLimitType;
    const struct {
        const char* who;
        int64_t id;
        bool filled, empty;  // for the second place, and for the empty fourth one
        int32_t mark;
    } cases[] = {
        {"the leader", 10, true, false, 0},
        {"who stands there already", 11, true, true, Limit::CORPS_SELECT},
        {"another member", 12, true, true, Limit::CORPS_SELECT},
        {"another card of a member", 13, true, false, 0},
        {"a member of another deck", 14, true, true, Limit::CORPS_OTHER},
        {"whose support is a member's, too", 15, true, false, 0},
        {"somebody's support", 16, false, false, Limit::SUPPORT},
        {"anybody else", 18, true, true, 0},
    };
    // Cards 16 and 17 are both of character 8, so 15 clashes with 11 through their supports, as 13
    // does through character 2. Both clashes vanish in the second place, where the newcomer
    // replaces 11, but not in the empty fourth one.
    GameUser::SetParamCharaAccess(std::vector{Card(10, 1), Card(11, 2, 16, 8), Card(12, 6), Card(13, 2), Card(14, 3),
                                              Card(15, 7, 17, 8), Card(16, 8), Card(17, 8), Card(18, 12)});
    Deck(0) = {10, 11, 12, 0, 0};
    Deck(1) = {14, 0, 0, 0, 0};
    Open();
    for (int32_t place : {1, 3}) {
        Choose(place);
        auto* argument = MenuListStack::NowArgument();
        EXPECT_TRUE(argument->mayRemove);
        for (auto& row : cases) {
            const int32_t flags = argument->limits(row.id);
            constexpr int32_t BARRED = 0x1D7D;
            // A member may be picked whatever other bits it has, since the two then change places.
            // Anybody else must have no bit of BARRED.
            EXPECT_EQ(flags & Limit::CORPS_SELECT || !(flags & BARRED), place == 1 ? row.filled : row.empty)
                << row.who << " " << place;
            // A mark of 0 asks nothing here, as the masked value is then 0 as well.
            EXPECT_EQ(flags & row.mark, row.mark) << row.who;
        }
        PressBack();
        ASSERT_TRUE(Wait([&] { return Edits(); }));
    }
    // Both visits to the list ended with the back button, so nothing was chosen and nothing may
    // have been sent.
    EXPECT_EQ(Saves(), 0u);
    Choose(0);
    EXPECT_FALSE(MenuListStack::NowArgument()->mayRemove) << "there is always a leader";
}

TEST_F(CorpsScreen, AChoiceIsSavedAtOnce) {
    Open();
    Choose(1);
    Decide({3});  // who changes places
    // Card 3 stood in the third place already, so card 2 goes there: {1, 2, 3} becomes {1, 3, 2}.
    EXPECT_EQ(Deck(0), (Ids{1, 3, 2}));
    ASSERT_TRUE(Wait([&] { return Saves() == 1; }));
    Choose(2);
    Decide({0});
    EXPECT_EQ(Deck(0), (Ids{1, 3, 0}));
    ASSERT_TRUE(Wait([&] { return Saves() == 2; }));
    EXPECT_FALSE(MenuListStack::NowArgument());

    // Left before the screen is quite back: then on the way out.
    Choose(3);
    // Decide would wait for the main mode; here the way back is pressed while the save is still
    // only asked for.
    MenuMan::FindStackType<MenuListStack>()->Choose({6});
    ASSERT_TRUE(Wait([&] { return menu->JobMode() == MenuDeckEdit2::JOB_MODE::TRANSITION; }));
    PressBack();
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
    EXPECT_EQ(Saves(), 3u);
    EXPECT_EQ(Deck(0), (Ids{1, 3, 0, 6}));
}

TEST_F(CorpsScreen, ADeckWithoutALeaderIsNotLeft) {
    Open();
    menu->SetSelectCorpsNoAdd(1);
    for (int32_t i = 0; i < 60; ++i) Frame();
    // The second round shows that a refused press leaves the screen able to answer the next one.
    for (int32_t time : {1, 2}) {
        PressBack();
        auto* dialog = GameUiDialogMain::Instance();
        EXPECT_TRUE(Wait([&] { return dialog->GetDialogOpen(); })) << time;
        EXPECT_FALSE(SceneHome::IsTransition());
        for (int32_t i = 0; i < 30; ++i) Frame();
        dialog->Close();
        EXPECT_TRUE(Wait([&] { return dialog->GetDialogCloseComp(); }));
    }
    // The next one has; the number of the deck goes to the server before the home screen comes.
    Deck(2) = {6, 0, 0, 0, 0};
    menu->SetSelectCorpsNoAdd(1);
    for (int32_t i = 0; i < 60; ++i) Frame();
    PressBack();
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
    EXPECT_EQ(Saves(), 1u);
    EXPECT_EQ(GameUser::m_SelectCorpsNo, 2);
}

// The home button leads away also from a deck without anybody.
TEST_F(CorpsScreen, ANewOrderSurvivesALookAtAnEmptyDeck) {
    Open();
    std::swap(Deck(0)[1], Deck(0)[2]);
    menu->SetSelectCorpsNoAdd(1);
    for (int32_t i = 0; i < 60; ++i) Frame();
    // This way out does not pass through GoBack, which would refuse the empty deck. MayLeave looks
    // at the active deck instead, which still has its leader, so the order is saved and not taken
    // back.
    SceneHome::Transition(Tab::SCENE_HOME);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
    EXPECT_EQ(Saves(), 1u);
    EXPECT_EQ(Deck(0), (Ids{1, 3, 2}));

    // Also from the card list.
    Open();
    // The first half left {1, 3, 2}, so this swap leads to {1, 2, 3}. One page on and one back
    // then end at the same deck.
    std::swap(Deck(0)[1], Deck(0)[2]);
    for (int32_t way : {1, -1}) {
        menu->SetSelectCorpsNoAdd(way);
        for (int32_t i = 0; i < 60; ++i) Frame();
    }
    Choose(3);
    SceneHome::Transition(Tab::SCENE_HOME);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(Saves(), 2u);
    EXPECT_EQ(Deck(0), (Ids{1, 2, 3}));
}

// Over the screen of a quest its way back is used once the new order is saved.
TEST_F(CorpsScreen, AnOpenerComesBackAfterTheSave) {
    Go(Tab::SCENE_QUEST);
    Ptr<MenuStackBase> below = MenuMan::m_MenuCurrent;
    size_t saved = 0;
    HeaderBack opener;
    opener.Set([&] {
        // Counted at the moment the opener's handler runs: had it come before the save, this would
        // be 0.
        saved = Saves();
        MenuMan::MenuStackPop();
    });
    MenuMan::MenuStackPush(New<MenuDeckEditStack>(New<MenuDeckEditStack::Use>()));
    ASSERT_TRUE(Wait([&] {
        menu = MenuMan::m_MenuCurrent->MenuFind<MenuDeckEdit2>();
        return Edits();
    }));
    menu->ChangeActiveCorps(2);
    for (int32_t i = 0; i < 60; ++i) Frame();
    EXPECT_FALSE(GameUser::m_SelectCorpsNo == 2) << "nobody leads it";
    menu->SetSelectCorpsNoAdd(-2);  // back to the one with a leader
    for (int32_t i = 0; i < 60; ++i) Frame();
    PressBack();
    EXPECT_TRUE(Wait([&] { return MenuMan::m_MenuCurrent == below; }));
    EXPECT_EQ(saved, 1u);
}

TEST_F(CorpsScreen, TheStrongestMakeTheDeckAndNobodyTwice) {
    // Of two cards of a character the stronger one, and nobody who supports another.
    std::vector<UserCharaList> cards{Card(1, 1), Card(2, 2), Card(3, 2), Card(4, 15, 5, 8), Card(5, 8), Card(6, 12)};
    // Card 3 now beats card 2 of the same character, and card 5 drops out because it supports card
    // 4. That leaves 1, 3, 4 and 6 for five places, so one stays empty.
    cards[2].level = 30;
    GameUser::SetParamCharaAccess(cards);
    auto& raid = GameUser::RaidCorps().CorpsList()[0].m_CharaDbId;
    raid = {6, 2, 5, 1, 3};
    Open(Type::RAID);
    menu->SetAutoCorpsReq();
    ASSERT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }));
    for (int32_t i = 0; i < 30; ++i) Frame();
    for (auto* button : GameUpdate::GetCanvasSystem()->Owner()->GetAllBelow<UiButtonAnimeBase>(eSearch::ACTIVE))
        if (button->UiBtnType() == eUiBtnType::Yes) button->OnDown(), button->OnClick();
    ASSERT_TRUE(Wait([&] { return Saves("/Raid/editRaidCorps") == 1; }));
    EXPECT_EQ(raid[0], 3);
    // Five different values in five places also prove that nobody stands there twice; apart from
    // the leader the order is left open.
    EXPECT_EQ(std::set(raid.begin(), raid.end()), (std::set<int64_t>{0, 1, 3, 4, 6}));
}
