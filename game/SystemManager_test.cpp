#include "framework/sys/SystemManager.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/gfx/RenderManager.h"
#include "framework/sys/Singleton.h"
#include "framework/util/GameSetting.h"

TEST(SystemManager, FitsTheScreen) {
    using Direction = AppEnv::LetterBoxDirection;
    struct {
        int32_t width, height;
        Direction direction;
        float adjust, scale;
        Vec2 offset;
    } rows[] = {
        {1334, 750, Direction::TopBottom, 1, 1, {0.5f, 0}},
        {1920, 1080, Direction::TopBottom, 1.44f, 750 / 1080.0f, {0.83f, 0}},
        {2340, 1080, Direction::LeftRight, 2340 / 1334.0f, 750 / 1080.0f, {145, 0}},
        {1080, 2400, Direction::TopBottom, 3.2f, 1334 / 1080.0f, {0, 1107.5f}},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(row.width);
        Screen::SetResolution(row.width, row.height);
        SystemManager::UpdateScreenSize();
        RenderManager::UpdateParameter();
        EXPECT_EQ(AppEnv::letterBoxDirection, row.direction);
        EXPECT_NEAR(SystemManager::AdjustScaleValue, row.adjust, 0.001f);
        EXPECT_NEAR(RenderManager::renderingScale(), row.scale, 0.0001f);
        EXPECT_NEAR(RenderManager::offset().x, row.offset.x, 0.01f);
        EXPECT_NEAR(RenderManager::offset().y, row.offset.y, 0.01f);
        Vec3 there = RenderManager::ScreenToAppPosition({100, 200});
        EXPECT_NEAR(RenderManager::AppToScreenPosition(there).y, 200, 0.01f);
        EXPECT_EQ(RenderManager::EngineToAppPosition({100, row.height - 200.0f}), there);
    }
    Screen::SetResolution(0, 0);
    SystemManager::UpdateScreenSize();
    EXPECT_EQ(SystemManager::ScreenSize, Vec2(1080, 2400));  // minimised: the last figures stay
}

TEST(SystemManager, KnowsTheNotchesOfDevices) {
    Screen::SetResolution(2960, 1440);
    SystemManager::SetAndroidSafeArea("Google Pixel 3 XL");
    EXPECT_EQ(SystemManager::safeX, 60);
    EXPECT_EQ(SystemManager::safeWidth, 2840);
    EXPECT_EQ(SystemManager::safeHeight, 1440);
    SystemManager::SetAndroidSafeArea("Desk");
    EXPECT_EQ(SystemManager::safeWidth, 2960);
}

namespace {
struct First : SingletonBehaviour<First> {};
struct Kept : SingletonPersistentBehaviour<Kept> {
    static constexpr const char* FULL_NAME = "Test.Kept";
};
}  // namespace

TEST(Singletons, TheFirstWinsAndTheLastingOneIsNeverMadeAgain) {
    auto* first = SceneObject::Create("a")->Add<First>();
    Ref<SceneObject> second = SceneObject::Create("b");
    second->Add<First>();
    EXPECT_FALSE(second);
    EXPECT_EQ(First::Instance(), first);

    Ref<Kept> kept = Kept::Instance();
    EXPECT_EQ(Kept::Instance(), kept);
    EXPECT_EQ(kept->ObjectName(), "(singleton)Test.Kept");
    Kept::Release();
    EXPECT_FALSE(kept);
    EXPECT_FALSE(Kept::Instance());
    EXPECT_FALSE(Kept::IsValidInstance());
    ScenePlayer::Reset();
    FreeReleasedObjects();
}
