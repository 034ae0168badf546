#include "features/gvg/org/MenuGvGOrg.h"

#include <algorithm>

#include "data/Records.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/canvas/Canvas.h"
#include "features/cards/MenuListStack.h"
#include "game/GameUpdate.h"
#include "scenes/HomeSceneTest.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Tab = SceneHome::SceneTab;

struct GuildDecks : HomeScene {
    GuildDecks() {
        ReadSampleData();
        std::vector<UserCharaList> cards(2);
        for (int32_t i : {0, 1}) cards[size_t(i)].userCharaId = i + 1, cards[size_t(i)].mCharaId = i + 1;
        GameUser::SetParamCharaAccess(cards);
    }
    ~GuildDecks() override { GameUser::Clear(); }
    static void Press(eUiBtnType type) {
        for (auto* button : GameUpdate::GetCanvasUI()->Owner()->GetAllBelow<UiButtonAnimeBase>(eSearch::ACTIVE))
            if (button->UiBtnType() == type) return button->OnDown(), button->OnClick();
        ADD_FAILURE() << type;
    }
    size_t Asked() {
        auto log = server.Log();
        return static_cast<size_t>(std::ranges::count(log, "/Corps/getGvgCorps"));
    }
};
}  // namespace

// For raids the same screen edits what is there: nothing is fetched, and whoever defends may attack, too.
TEST_F(GuildDecks, ForRaidsBothSidesMayHaveTheSame) {
    for (auto [tab, raid] : {std::pair{Tab::SCENE_RAID_ORG, true}, {Tab::SCENE_GVG_ORG, false}}) {
        Go(tab);
        EXPECT_EQ(Asked(), raid ? 0u : 1u);
        GameUser::GvGCorps().GetCorps(0)->m_CharaDbId = {1, 0, 0, 0, 0, 2};
        Run(60);
        Press(eUiBtnType::Btn20);
        ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuListStack>() && MenuMan::IsCurrentMenuReady(); }));
        const auto limits = MenuListStack::NowArgument()->limits;
        EXPECT_EQ(limits(1), 0) << "he attacks already";
        EXPECT_EQ(limits(2) == 0, raid);
        HeaderBack::Newest()();
        ASSERT_TRUE(Settle());
    }
}
