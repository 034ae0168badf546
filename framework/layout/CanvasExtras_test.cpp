/*
 * Tests the canvas components and touch buttons on small scenes built by hand. Time moves on only
 * when a test calls Frame, which advances the clock and then plays one scene frame, so fades and
 * animations meet exact moments. The button test queues touches and calls Update itself instead.
 * Emoji data, screen sizes and input are shared statics, so the tests put them back or finish
 * their touches before they end.
 */
#include "framework/layout/CanvasExtras.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/device/Input.h"
#include "engine/render/Texture.h"
#include "framework/layout/GUIButton.h"
#include "framework/layout/TextureUtilities.h"
#include "framework/layout/UIEmojiText.h"
#include "framework/sys/SystemManager.h"

namespace {
void Frame(double seconds) {
    // The clock goes first, because components read Clock::FrameSeconds during the scene's frame.
    Clock::NextFrame(seconds);
    ScenePlayer::Frame(Clock::FrameSeconds());
}
}  // namespace

TEST(UIEmojiText, ShowsKnownCodesAsPictures) {
    auto data = std::make_shared<UIEmojiTextData>();
    auto star = std::make_shared<Sprite>(), other = std::make_shared<Sprite>();
    // The same code is listed twice; the first entry is expected to win.
    data->list = {{"[{*a*}]", star}, {"[{*a*}]", other}};
    UIEmojiText::RegisterData(data);
    Ref<SceneObject> object = SceneObject::CreateRect("text");
    object->GetRect()->SetSize({600, 60});
    auto* text = object->Add<UIEmojiText>();
    text->SetText("x [{*a*}]y[{*b*}][{*a*}]");
    // A known code becomes one ideographic space that keeps room for its picture, while the
    // unknown one stays as text.
    EXPECT_EQ(text->Text(), "x \u3000y[{*b*}]\u3000");
    Frame(0.1);
    ASSERT_EQ(object->ChildCount(), 2);
    EXPECT_EQ(object->Child(0)->Get<ImageEx>()->Sprite(), star);
    EXPECT_LT(object->Child(0)->LocalPosition().x, object->Child(1)->LocalPosition().x);
    text->SetText("[{*a*}]");
    Frame(0.1);
    // The picture that is no longer needed is switched off but stays a child.
    EXPECT_TRUE(object->Child(0)->ActiveSelf() && !object->Child(1)->ActiveSelf());
    text->SetText("");
    EXPECT_FALSE(object->Child(0)->ActiveSelf());
    object->Destroy();
    UIEmojiText::UnregisterData();
}

TEST(UGUIFader, EndsOnItsExactColour) {
    Ref<SceneObject> object = SceneObject::CreateRect("fade");
    auto* image = object->Add<RawImageEx>();
    auto* fader = object->Add<UGUIFader>();
    fader->Fade(1, Color{0, 0, 0, 1}, Color{1, 1, 1, 0});
    Frame(0.5);
    EXPECT_EQ(image->Color(), (Color{0.5f, 0.5f, 0.5f, 0.5f}));
    // 0.5 + 0.497 = 0.997 of one second is past the 0.995 at which the fader jumps to its end.
    Frame(0.497);
    EXPECT_FALSE(fader->isFading() || image->IsEnabled());
    EXPECT_EQ(fader->currentColor, (Color{1, 1, 1, 0}));
    object->Destroy();
}

TEST(UGUILetterBoxController, CoversWhatLiesOutside) {
    Ref<SceneObject> object = SceneObject::CreateRect("box");
    auto make = [&](const char* name) { return SceneObject::CreateRect(name, object); };
    auto* root = make("colored");
    auto* bar1 = SceneObject::CreateRect("1", root)->Add<RawImageEx>();
    auto* bar2 = SceneObject::CreateRect("2", root)->Add<RawImageEx>();
    auto sprite = std::make_shared<Sprite>();
    sprite->m_Rect = {0, 0, 100, 50};
    // Start reads the roots and the sprite once, so they must be set before it runs.
    auto* box = object->Add<UGUILetterBoxController>([&](UGUILetterBoxController& made) {
        made.m_modeRoots = {root->GetRect(), make("tiled")->GetRect()};
        made.m_image1 = bar1;
        made.m_image2 = bar2;
        made.m_tilingSprite = sprite;
    });
    auto show = [&](Vec2 screen) {
        SystemManager::ScreenSize = screen;
        // Rounded to two decimals, since the letterbox compares aspects exactly: 1334 / 750
        // becomes 1.78 and 2340 / 1080 becomes 2.17.
        SystemManager::ScreenAspect = std::round(screen.x / screen.y * 100) / 100;
        SystemManager::AdjustScale = {screen.x / 1334, screen.y / 750};
        SystemManager::AdjustInvScale = {1334 / screen.x, 750 / screen.y};
        Frame(0.1);
    };
    show({1334, 750});
    // 1334 / 100 gives 13 tiles, plus 2.
    EXPECT_EQ(box->mTilingImages1.size(), 15u);
    EXPECT_FALSE(root->ActiveSelf());
    show({2340, 1080});
    EXPECT_TRUE(root->ActiveSelf());
    EXPECT_NEAR(bar1->Owner()->GetRect()->Width(), (2340 / 1.44f - 1334) / 2, 0.1f);
    // Brings the shared screen values back to the base size.
    show({1334, 750});
    object->Destroy();
}

TEST(GUIAspectButton, FollowsTheFirstTouch) {
    Ref<SceneObject> object = SceneObject::CreateRect("push");
    // The local rectangle now starts at the origin, so x 50 is inside it and x 150 outside.
    object->GetRect()->SetPivot({0, 0});
    auto* image = object->Add<RawImageEx>();
    std::string calls;
    auto* button = object->Add<GUIAspectButton>([&](GUIAspectButton& made) {
        made.textureUp = std::make_shared<Texture>(1, 1);
        made.textureDown = std::make_shared<Texture>(1, 1);
        made.onDown = [&](GUIAspectButton&) { calls += "down "; };
        made.onUp = [&](GUIAspectButton&) { calls += "up "; };
    });
    auto touch = [&](eTouchPhase phase, float x) {
        Input::AddTouch(0, phase, {x, 50});
        // The queued touch is read after BeginFrame, so each call stands for one frame with one
        // touch.
        Input::BeginFrame();
        button->Update();
    };
    touch(eTouchPhase::BEGAN, 150);
    touch(eTouchPhase::MOVED, 50);
    EXPECT_EQ(calls, "") << "a touch that slides in";
    touch(eTouchPhase::ENDED, 50);
    touch(eTouchPhase::BEGAN, 50);
    EXPECT_EQ(image->Texture(), button->textureDown);
    // Sliding out already releases the button; the ENDED that follows finds it idle and adds no
    // second "up".
    touch(eTouchPhase::MOVED, 150);
    touch(eTouchPhase::ENDED, 150);
    EXPECT_EQ(calls, "down up ");
    EXPECT_EQ(image->Texture(), button->textureUp);
    touch(eTouchPhase::BEGAN, 50);
    // Disabling does not reset the state, so the end of this press still calls onUp, but the idle
    // texture is now textureDown.
    button->EnableTouch(false);
    touch(eTouchPhase::ENDED, 50);
    EXPECT_EQ(image->Texture(), button->textureDown) << "disabled while it was pressed";
    touch(eTouchPhase::BEGAN, 50);
    EXPECT_EQ(calls, "down up down up ");
    touch(eTouchPhase::ENDED, 50);
    Input::BeginFrame();
    object->Destroy();
}

TEST(MaterialTextureSheetAnimation, StepsThroughItsCells) {
    Ref<SceneObject> object = SceneObject::Create("sheet");
    auto* sheet = object->Add<MaterialTextureSheetAnimation>([](MaterialTextureSheetAnimation& made) {
        made.material = std::make_shared<Material>();
        made.Setup(4, 2, 0, 0.1f, 0);
        made.enableLoop = false;
    });
    // Four columns and two rows make cells of 0.25 by 0.5; cell 0 is in the upper row, at v 0.5.
    EXPECT_EQ(sheet->material->MainTextureOffset(), (Vec2{0, 0.5f}));
    // Slightly more than 0.1 a frame, so that rounding cannot lose a step: five steps lead to cell
    // 5, column 1 of the lower row.
    for (int i = 0; i < 5; ++i) Frame(0.1001);
    EXPECT_EQ(sheet->material->MainTextureOffset(), (Vec2{0.25f, 0}));
    for (int i = 0; i < 5; ++i) Frame(0.25);
    EXPECT_EQ(sheet->currentIndex, 7) << "holds the last cell";
    object->Destroy();
}
