#include "features/events/scratch/UiScratchMask.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Path.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/device/Input.h"
#include "engine/render/Texture.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutTemplates.h"
#include "ui/InputManager.h"

TEST(ScratchMask, OpensOnceMostOfItsFoilIsRubbedOff) {
    const std::string shipped = std::exchange(Folders().shipped, "content");
    LayoutTemplates::Install();
    Canvas::SetScreenSize({1334, 750});
    auto* input = InputManager::Create()->Get<InputManager>();
    input->m_UseFingers = true;
    auto* canvas = SceneObject::CreateRect("canvas");
    canvas->Add<Canvas>();
    auto* card = SceneObject::CreateRect("card", canvas);
    card->GetRect()->SetSizeDelta({200, 200});
    auto* mask = card->Add<UiScratchMask>();
    const auto frame = [](eTouchPhase phase, Vec2 at) {
        Input::AddTouch(0, phase, at);
        Clock::NextFrame(0.1);
        Input::BeginFrame();
        ScenePlayer::Frame(0.1f);
    };
    frame(eTouchPhase::BEGAN, {10, 10});  // far beside it
    frame(eTouchPhase::MOVED, {667, 375});
    auto* foil = card->FindChild("Scratch_Target")->Get<RawImageEx>();
    const auto cleared = [&](Vec2 at) {
        const auto texture = foil->Texture();
        const Vec2 pixel = at * texture->Size();
        return texture->Pixels()[size_t(pixel.y) * size_t(texture->Width()) + size_t(pixel.x)].a < 26;
    };
    EXPECT_TRUE(cleared({0.5f, 0.5f}));
    EXPECT_FALSE(cleared({0.2f, 0.2f})) << "no stroke from outside";
    frame(eTouchPhase::ENDED, {667, 375});
    EXPECT_FALSE(mask->IsOpen);

    for (float y = 280; y <= 470; y += 8) {
        frame(eTouchPhase::BEGAN, {567, y});
        for (float x = 587; x <= 767; x += 20) frame(eTouchPhase::MOVED, {x, y});
        frame(eTouchPhase::ENDED, {767, y});
    }
    EXPECT_TRUE(mask->IsOpen);
    EXPECT_TRUE(cleared({0.2f, 0.2f}));
    ScenePlayer::Reset();
    Folders().shipped = shipped;
}
