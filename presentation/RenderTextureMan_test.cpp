#include "presentation/RenderTextureMan.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/GameLoop.h"
#include "engine/device/MainWindow.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "presentation/ModSpine.h"
#include "presentation/SpineColorCorrection.h"
#include "presentation/SpineDispSetting.h"
#include "presentation/TestModel.h"

namespace {
using Slot = RenderTextureMan::TYPE;
struct SharedTexture : testing::Test {
    SharedTexture() : shared(SceneObject::Create("RenderTextureMan")->Add<RenderTextureMan>()) {}
    ~SharedTexture() override { ScenePlayer::Reset(); }
    std::string Quads() {  // the depths of those that are shown
        std::string depths;
        for (auto& child : shared->Owner()->Children())
            if (child->Name() == "StencilClear" && child->ActiveSelf())
                depths += std::to_string(ToInt(child->LocalPosition().z)) + " ";
        return depths;
    }
    RenderTextureMan* shared;
};
}  // namespace

TEST_F(SharedTexture, GivesOutItsParts) {
    EXPECT_EQ(shared->EnableDrawRect(Slot::BATTLE_CARD0), (Vec4{-3.75f, -3.203125f, 219, 0.2f}));
    EXPECT_EQ(shared->EnableDrawRect(Slot::BATTLE_CARD0), (Vec4{-3.75f, -3.203125f, 219, 0.2f}));
    EXPECT_EQ(shared->EnableDrawRect(Slot::NONE), (Vec4{0, 0, 0, 1}));
    EXPECT_EQ(Quads(), "220 ");
    shared->DisableDrawRect(Slot::BATTLE_CARD0);
    EXPECT_EQ(Quads(), "");
    EXPECT_EQ(shared->GetUVRect(Slot::BATTLE_CARD0), (Rect{0, 0, 0.25f, 0.25f}));
    EXPECT_EQ(shared->GetUVRect(Slot::NONE), (Rect{0, 0, 1, 1}));
    EXPECT_EQ(shared->GetDrawRect(Slot::BATTLE_CARD0), (Rect{-384, -384, 256, 256}));
    EXPECT_EQ(shared->GetRectScale(Slot::CARD_LARGE), 0.390625f);
    for (int32_t type = Slot::BATTLE_CARD0; type <= Slot::FULL; ++type)
        EXPECT_EQ(shared->GetRenderSetting(static_cast<Slot>(type))->type, type);

    shared->EnableDrawRect(Slot::CARD_LARGE);
    shared->EnableDrawRect(Slot::STATUS_UNIT);
    shared->DisableDrawRect(Slot::STATUS_UNIT);
    EXPECT_EQ(Quads(), "20 ") << "another one's";
    shared->DisableDrawRect(Slot::CARD_LARGE);
    EXPECT_EQ(Quads(), "");
}

TEST_F(SharedTexture, KeepsModelsInsideTheirParts) {
    ASSERT_TRUE(MainWindow::OpenOffScreen(64, 64));
    auto* prefab = MakeTestModel("model");
    auto* model = ModSpine::Create(prefab, true);
    Vec4 place = shared->EnableDrawRect(Slot::BATTLE_CARD0);  // the lower left sixteenth
    model->SetPosition({place.x, place.y, place.z});
    model->SetLocalScale({5, 5, 5});
    model->SetLayer(16);
    GameLoop::Frame(0.03);
    GameLoop::Frame(0.03);
    auto pixels = shared->GetTexture()->Pixels();
    auto alpha = [&](int32_t x, int32_t y) { return pixels[y * 1024 + x].a; };
    EXPECT_EQ(alpha(128, 128), 255);
    EXPECT_EQ(alpha(250, 250), 255);
    EXPECT_EQ(alpha(262, 128) + alpha(128, 262) + alpha(600, 600), 0);
    prefab->Destroy();
    GameLoop::Shutdown();
}

// The table of the plain grading changes nothing; the others are read at the right places.
TEST_F(SharedTexture, GradesColours) {
    ASSERT_TRUE(MainWindow::OpenOffScreen(64, 64));
    using Manager = SpineColorCorrectionManager;
    Manager::Create();
    auto* prefab = MakeTestModel("model");
    auto* model = ModSpine::Create(prefab, true);
    Vec4 place = shared->EnableDrawRect(Slot::BATTLE_CARD0);
    model->SetPosition({place.x, place.y, place.z});
    model->SetLocalScale({5, 5, 5});
    model->SetLayer(16);
    model->SkAnime()->Pose()->m_Color = {0.8f, 0.4f, 0.2f};
    auto seen = [&] {
        GameLoop::Frame(0.03);
        return shared->GetTexture()->Pixels()[128 * 1024 + 128];
    };
    auto expect = [&](const char* what, int32_t r, int32_t g, int32_t b) {
        Color32 c = seen();
        EXPECT_TRUE(std::abs(c.r - r) + std::abs(c.g - g) + std::abs(c.b - b) < 9)
            << what << " " << int(c.r) << " " << int(c.g) << " " << int(c.b);
    };
    seen();
    auto& materials = model->Get<Renderer>()->Materials();
    Manager::SetCorrection(materials, Manager::eCorrection::Default);
    expect("plain", 204, 102, 51);
    Manager::SetCorrection(model->Owner(), Manager::eCorrection::DepthNightCool);
    expect("night", 88, 60, 59);
    Manager::SetCorrection(model->Owner(), Manager::eCorrection::Default, Manager::eCorrection::DepthNightCool, 0.5f);
    expect("half", 146, 81, 55);
    prefab->Destroy();
    GameLoop::Shutdown();
}

TEST(NamedPlaces, FitTheScreen) {
    using Anchor = GameSpineSetting::ANCHOR;
    struct Row {
        int32_t width, height, anchor;
        float x, y, scale;
        Vec4 at;
    };
    for (auto& row : {Row{1600, 900, Anchor::CC, 1, 2, 1.5f, {1, 2, 1.5f, 1.5f}},
                      {800, 600, Anchor::BL, 1, 1, 1, {-5.9166667f, -4.25f, 0.75f, 0.75f}},
                      {1300, 600, Anchor::TR, -1, 0, 1, {9.8333333f, 5, 1, 1}},
                      {1600, 900, 9, 1, 1, 2, {0, 0, 2, 2}}}) {
        Screen::SetResolution(row.width, row.height);
        Vec4 at = SpineDispSetting::GetDispInfo({"", row.anchor, row.x, row.y, row.scale});
        for (auto field : {&Vec4::x, &Vec4::y, &Vec4::z, &Vec4::w})
            EXPECT_NEAR(at.*field, row.at.*field, 1e-4f) << row.width;
    }
    Screen::SetResolution(1334, 750);
}
