#include "framework/gfx/Fade.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"

TEST(Fade, CoversAndUncoversTheScreen) {
    Clock::Reset();
    ScenePlayer::Frame(0);
    auto* fade = SceneObject::Create("Fade")->Add<Fade>();
    auto step = [](double seconds) {
        Clock::NextFrame(seconds);
        ScenePlayer::Frame(Clock::FrameSeconds());
    };
    EXPECT_TRUE(fade->ChkFadeOut());
    EXPECT_FALSE(fade->ChkFadeAll());

    fade->Begin({0, 0, 0, 0}, {0, 0, 0, 1}, 0.5f);
    step(0.25);
    EXPECT_NEAR(fade->material->Color().a, 0.5f, 0.001f);
    fade->Begin({0, 0, 0, 0}, 0.5f);  // turns round where it is
    step(0.25);
    EXPECT_NEAR(fade->material->Color().a, 0.25f, 0.001f);
    step(0.25);
    EXPECT_FALSE(fade->ChkFadeAll());
    EXPECT_FALSE(fade->IsExecuting());

    fade->Begin({1, 1, 1, 0}, {1, 1, 1, 1}, 0);
    EXPECT_TRUE(fade->IsExecuting());
    step(0);
    EXPECT_FALSE(fade->IsExecuting());
    EXPECT_TRUE(fade->ChkFadeAll() && fade->ChkFadeOut());
    // Also when the picture becomes wider meanwhile.
    const float aspect = std::exchange(SystemManager::ScreenAspect, 3.0f);
    NewShape::Tell();
    EXPECT_GE(fade->Owner()->LocalScale().x, 3);
    SystemManager::ScreenAspect = aspect;
    ScenePlayer::Reset();
    FreeReleasedObjects();
    Clock::Reset();
}
