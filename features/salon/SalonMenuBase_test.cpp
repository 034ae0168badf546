#include "features/salon/SalonMenuBase.h"

#include "data/master/ParamFeature.h"
#include "data/player/GameUser.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/canvas/Graphic.h"
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/entrance/SalonFormEntrance.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Tab = SceneHome::SceneTab;

struct Salon : HomeScene {
    Salon() {
        GameParam::m_ParamSalonHostess.assign(1, ParamSalonHostess(0));
        GameParam::m_ParamSalonHostess[0].SetRow(std::array{1, 1200001, 1, 50, 80, 2000, 6000, 150});
    }
    ~Salon() override { GameParam::m_ParamSalonHostess.clear(); }
    static SceneObject* Find(const char* name) {
        auto* found = GameUpdate::GetCanvasUI()->Owner()->FindBelow(name);
        return found && found->ActiveInHierarchy() ? found : nullptr;
    }
    template <class F>
    static bool Until(F condition) {
        for (int32_t i = 0; i < 600; ++i) {
            if (condition()) return true;
            Frame();
        }
        return false;
    }
    // To the hostesses: past the door keeper's words.
    static bool Enter() {
        SceneHome::Transition(Tab::SCENE_GUILD_SALON);
        return Until([] {
            auto* area = Find("screen touch e");
            if (area && area->Get<Graphic>()->RaycastTarget()) area->Get<EventTrigger>()->Call(ePointerEvent::CLICK);
            auto* button = Find("btn_m_guild_club_dummy (AbsoluteLayout)");
            return button &&
                   SalonMenuBase::Info()->m_AllHostessList.at(0)->m_SpineStep == SalonHostessInfo::eSpineStep::MAIN;
        });
    }
    // Touches the hostess until the question is there, and says yes.
    static bool Designate() {
        const auto press = [](SceneObject* part) {
            auto* button = part ? part->Get<UiButtonAnimeBase>() : nullptr;
            if (button) button->OnDown(), button->OnClick();
        };
        auto* dialog = GameUiDialogMain::Instance();
        if (!Until([&] {
                if (Clock::FrameCount() % 30 == 0) press(Find("btn_m_guild_club_dummy (AbsoluteLayout)"));
                return dialog->GetDialogOpen();
            }))
            return false;
        for (int32_t i = 0; i < 30; ++i) Frame();
        for (auto* button : GameUpdate::GetCanvasSystem()->Owner()->GetAllBelow<UiButtonAnimeBase>(eSearch::ACTIVE))
            if (button->UiBtnType() == eUiBtnType::Yes) press(button->Owner());
        return true;
    }
};

TEST_F(Salon, ARefusedRequestEndsOnTheErrorPage) {
    server.AddFault({"/ZoveradClub/getZoveradClubInfo", "code -10121"});
    SceneHome::Transition(Tab::SCENE_GUILD_SALON);
    EXPECT_TRUE(Until([] { return GameUpdate::Instance()->GetNowScene() == GameUpdate::SceneType::ERROR; }));
}

TEST_F(Salon, ARefusedDesignationEndsOnTheErrorPage) {
    server.AddFault({"/ZoveradClub/designateHostess", "code -22203"});
    ASSERT_TRUE(Enter());
    ASSERT_TRUE(Designate());
    EXPECT_TRUE(Until([] { return GameUpdate::Instance()->GetNowScene() == GameUpdate::SceneType::ERROR; }));
}

TEST_F(Salon, CanBeLeftBeforeItStands) {
    SceneHome::Transition(Tab::SCENE_GUILD_SALON);
    ASSERT_TRUE(Until([] { return SceneHome::GetNowScene() == Tab::SCENE_GUILD_SALON; }));
    SceneHome::SetIsTransition(false);  // as when something has ended the loading screen
    EXPECT_TRUE(Until([] {
        if (SceneHome::GetNowScene() == Tab::SCENE_MISSION) return !SceneHome::IsTransition();
        SceneHome::Transition(Tab::SCENE_MISSION);
        return false;
    }));
}

TEST_F(Salon, DoesNotCloseForABannerThatCannotLeadAwayYet) {
    SceneHome::Transition(Tab::SCENE_GUILD_SALON);
    ASSERT_TRUE(SceneHome::IsTransition());
    bool leaves = false;
    BannerList banner;
    banner.tranType = SceneHome::eSceneTranType::SCENE_GACHA_RARE;
    UtilGame::BannerTransition(banner, [&] { leaves = true; });
    EXPECT_FALSE(leaves);
}

TEST_F(Salon, LeadsBackHomeFromTheHostesses) {
    ASSERT_TRUE(Enter());
    SceneHome::PrevTransition();
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
    EXPECT_FALSE(ScenePlayer::Find("Zoverad Spine Camera"));
}
}  // namespace

TEST(SalonTimeTable, TwoPlansTakeTurnsEachWeek) {
    NetZoveradClubGetZoveradClubInfo::DecodeData info;
    info.pattern = 2, info.week = 5;
    const std::pair<int32_t, int32_t> works[] = {
        {2, 5}, {1, 0}, {1, 4}, {2, 0}};  // the last one is not among the seven
    for (auto [pattern, week] : works) {
        info.hostessWork.emplace_back();
        info.hostessWork.back().pattern = pattern, info.hostessWork.back().week = week;
        info.hostessWork.back().hostessId10 = 7;
    }
    using Days = SalonTimeTablePanelInfo::Days;
    EXPECT_EQ(SalonTimeTablePanelInfo::WorkDays(info, 7), (Days{true, false, true, false, false, false, true}));
    EXPECT_EQ(SalonTimeTablePanelInfo::WorkDays(info, 8), Days{});
}

TEST(SalonOwner, PutsRewardsOfTheSameThingTogether) {
    std::vector<SalonFormEntrance::sGvgRankRewardList> rewards(5);
    const int32_t given[][3] = {{1, 10, 2}, {4, 0, 500}, {1, 10, 3}, {1, 11, 1}, {4, 0, 1}};
    for (size_t i = 0; i < rewards.size(); ++i)
        rewards[i].kind = given[i][0], rewards[i].value = given[i][1], rewards[i].count = given[i][2];
    std::vector<std::array<int32_t, 3>> merged;
    for (auto& reward : SalonFormEntrance::RewardPutTogether(rewards))
        merged.push_back({reward.kind, reward.value, reward.count});
    EXPECT_EQ(merged, (std::vector<std::array<int32_t, 3>>{{1, 10, 5}, {1, 11, 1}, {4, 0, 501}}));
}

TEST(SalonNetData, FindsTheLevelThatIntimacyHasReached) {
    auto& rows = GameParam::m_SalonHostessLevelDataList;
    const auto before = rows;
    rows = {{1, 1, 50}, {2, 1, 200}, {3, 2, 450}, {}};
    const std::pair<int32_t, int32_t> cases[] = {{0, 1}, {50, 1}, {199, 1}, {200, 2}, {449, 2}, {450, 3}, {99999, 3}};
    for (auto [intimacy, level] : cases)
        EXPECT_EQ(SalonNetData::GetLevelData_from_Intimacy(intimacy)[0], level) << intimacy;
    rows = before;
}
