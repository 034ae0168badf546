#include "ui/GameUiTouchEff.h"

#include "ui/InputManager.h"
#include "ui/OverlaysFixture.h"

namespace {
struct TouchEffect : Overlays {
    static Vec2 Effect() { return ScenePlayer::Find("root_touch_ef_layout_root(Clone)")->LocalPosition().XY(); }
    static void Touch(std::vector<Vec2> points) {
        for (size_t i = 0; i < points.size(); ++i)
            Input::AddTouch(static_cast<int32_t>(i), eTouchPhase::BEGAN, points[i]);
        Run(2);
        for (size_t i = 0; i < points.size(); ++i)
            Input::AddTouch(static_cast<int32_t>(i), eTouchPhase::ENDED, points[i]);
        Run(2);
    }
};
}  // namespace

TEST_F(TouchEffect, StandsWhereTheFingerLands) {
    Vec2 half = SystemManager::ScreenHalfSize;
    float unit = SystemManager::AdjustScaleValue;
    Touch({half + Vec2{0, 100 * unit}});
    EXPECT_NEAR(Effect().x, 0, 0.6f);
    EXPECT_NEAR(Effect().y, 100, 0.6f);
    Touch({half});
    EXPECT_NEAR(Effect().y, 0, 0.6f);
    InputManager::Instance()->m_UseFingers = true;
    Touch({half + Vec2{50 * unit, 0}, half + Vec2{-200 * unit, 0}});
    EXPECT_NEAR(Effect().x, 50, 0.6f) << "the first of two";
}
