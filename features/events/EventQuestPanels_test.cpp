#include "features/events/EventQuestPanels.h"

#include "engine/canvas/CanvasImage.h"
#include "scenes/HomeSceneTest.h"

namespace {
TEST_F(HomeScene, ADaysFightsAreNumberedInTwoStyles) {
    auto res = New<EventListRes>();
    res->Setup({"m_event_ombrek/sub_m_event_questlist"});
    ASSERT_TRUE(Wait([&] { return res->IsReady(); }));
    auto panel = New<EventListQuestForm>();
    panel->Setup(res->m_Elements[0]);
    const struct {
        int32_t number;
        bool extra;
        std::string shown;
    } rows[] = {{9, false, "btlnum_logo btlnum_00_a "},
                {10, false, "btlnum_logo btlnum_00_b btlnum_00_c "},
                {9, true, "btlnum_logo_2 btlnum2_00_a "},
                {23, true, "btlnum_logo_2 btlnum2_00_b btlnum2_00_c "}};
    for (auto& row : rows) {
        panel->SetBattleNumber(row.number, row.extra);
        panel->DisplayUpdate(std::make_shared<MenuQuest2Types::sUserQuestList>());
        std::string shown;
        for (const char* image : {"btlnum_logo", "btlnum_logo_2", "btlnum_00_a", "btlnum_00_b", "btlnum_00_c",
                                  "btlnum2_00_a", "btlnum2_00_b", "btlnum2_00_c"})
            if (panel->UiObject()->GetRawImageEx(std::string("img_m_event_") + image)->IsEnabled())
                shown += std::string(image) + " ";
        EXPECT_EQ(shown, row.shown) << row.number;
    }
    panel->Destroy(), res->Destroy();
}

TEST_F(HomeScene, AnEventsMissionsLieBehindTheRest) {
    auto res = New<EventMissionListRes>();
    res->Setup("m_event_ombrek/sub_m_event_questlist");
    ASSERT_TRUE(Wait([&] { return res->IsReady(); }));
    EXPECT_EQ(res->UiObject()->Root()->SiblingIndex(), 0);
    res->Destroy();
}
}  // namespace
