#include "ui/home/UnresponsiveNoAlpha.h"

#include <gtest/gtest.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/ScenePlayer.h"

namespace {
constexpr Color32 BLACK{0, 0, 0, 255}, GREY{9, 9, 9, 255}, CLEAR{0, 0, 0, 0};

struct Picture {
    RawImageEx* image = nullptr;
    Picture() {
        ScenePlayer::Reset();
        Canvas::SetScreenSize(Canvas::BASE_SIZE);
        auto* object = SceneObject::CreateRect("picture", SceneObject::Create("canvas")->Add<Canvas>()->Owner());
        object->GetRect()->SetSizeDelta({100, 100});
        image = object->Add<RawImageEx>();
    }
    ~Picture() { ScenePlayer::Reset(); }
    bool Hit(Vec2 point) const { return Canvas::TopHit(Canvas::ToScreen(point)) == image; }
};
}  // namespace

TEST(UnresponsiveNoAlpha, BlackPartsOfTheMaskTakeNoTouch) {
    Picture picture;
    picture.image->Owner()->Add<UnresponsiveNoAlpha>();
    EXPECT_FALSE(picture.Hit({0, 0})) << "without a mask";
    // Rows from the bottom up; the mask is read upside down.
    picture.image->SetAlphaTexture(std::make_shared<Texture>(ImageData{2, 2, {BLACK, GREY, CLEAR, BLACK}}));
    EXPECT_FALSE(picture.Hit({-25, 25}));
    EXPECT_TRUE(picture.Hit({25, 25}));
    EXPECT_TRUE(picture.Hit({-25, -25}));
    EXPECT_FALSE(picture.Hit({25, -25}));
    picture.image->SetUvRect({0.5f, 0, 0.5f, 0.5f});  // the grey quarter alone
    EXPECT_TRUE(picture.Hit({-25, 25}));
    EXPECT_TRUE(picture.Hit({-49, -49}));
}

TEST(UnresponsiveNoAlpha, ClearPartsOfThePictureTakeNoTouch) {
    Picture picture;
    picture.image->SetTexture(std::make_shared<Texture>(ImageData{2, 1, {CLEAR, BLACK}}));
    picture.image->Owner()->Add<UnresponsiveNoAlpha_RenderTexture>();
    EXPECT_FALSE(picture.Hit({-25, 0}));
    EXPECT_TRUE(picture.Hit({25, 0}));
}
