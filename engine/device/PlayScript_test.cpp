#include "engine/device/PlayScript.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/InputField.h"
#include "engine/device/GameLoop.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"

namespace {
SceneObject* Part(const char* name, SceneObject* parent, Vec2 at) {
    SceneObject* object = SceneObject::CreateRect(name, parent);
    object->GetRect()->SetAnchoredPosition(at);
    object->Add<RawImageEx>();
    return object;
}

struct PlayScriptTest : testing::Test {
    int clicks = 0;
    SceneObject* canvas = nullptr;
    void SetUp() override {
        canvas = SceneObject::CreateRect("Canvas");
        canvas->Add<Canvas>();
        for (const char* window : {"Left(Clone)", "Right"}) {
            SceneObject* layout = Part(window, canvas, {window[0] == 'L' ? -300.0f : 300.0f, 0});
            SceneObject* ok = Part("ok (AbsoluteLayout)", layout, {0, 0});
            ok->Add<CanvasButton>()->m_OnClick.Add([this, window] { clicks += window[0] == 'L' ? 1 : 100; });
            Part("layer (ImageView)", ok, {0, 0});
        }
    }
    void TearDown() override {
        GameLoop::Shutdown();
        Clock::Reset();
    }
    std::string Run(const std::string& text, int frames = 300) {
        PlayScript script(text);
        for (int i = 0; i < frames && !script.IsFinished(); ++i) {
            GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
            script.Step(false);
        }
        EXPECT_TRUE(script.IsFinished()) << text;
        return script.Error();
    }
};

TEST_F(PlayScriptTest, TapsWhatItNames) {
    EXPECT_EQ(Run("# a comment\n\ntap Left/ok\ntap Right/ok\ntap Right/ok\nframes 2"), "");
    EXPECT_EQ(clicks, 201);
}

TEST_F(PlayScriptTest, SaysWhichLineCannotBeDone) {
    std::string error = Run("frames 1\ntap ok");
    EXPECT_TRUE(error.starts_with("line 2:")) << error;
    EXPECT_NE(error.find("Left/ok"), std::string::npos) << error;
    EXPECT_NE(error.find("Right/ok"), std::string::npos) << error;
    EXPECT_NE(Run("fly away"), "");
    EXPECT_NE(Run("scene Nowhere"), "");
    EXPECT_EQ(clicks, 0);
}

TEST_F(PlayScriptTest, WaitsForWhatAppearsAndForWhatIsCovered) {
    SceneObject* cover = Part("cover", canvas, {-300, 0});
    PlayScript script("tap Left/ok\nwait late");
    for (int i = 0; i < 100 && !script.IsFinished(); ++i) {
        if (i <= 20 || i > 30) {
            EXPECT_EQ(clicks, i > 20);
        }
        if (i == 20) cover->Destroy();
        if (i == 40) Part("late (ImageView)", canvas, {0, 200});
        GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
        script.Step(false);
    }
    EXPECT_TRUE(script.IsFinished());
    EXPECT_EQ(script.Error(), "");
}

TEST_F(PlayScriptTest, PlaysOnUntilSomethingIsShown) {
    PlayScript script("until end missing Left/ok Right/ok");
    for (int i = 0; i < 100 && !script.IsFinished(); ++i) {
        GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
        if (clicks == 3) Part("end", canvas, {0, 200});
        script.Step(false);
    }
    EXPECT_TRUE(script.IsFinished());
    EXPECT_EQ(clicks, 3);
}

TEST_F(PlayScriptTest, TypesAndDumps) {
    SceneObject* field = Part("field", canvas, {0, 300});
    SceneObject* shown = SceneObject::CreateRect("text", field);
    CanvasText* text = shown->Add<CanvasText>();
    field->Add<InputField>()->m_TextComponent = text;
    std::string path = testing::TempDir() + "dump.txt";
    EXPECT_EQ(Run("tap field\ntype 名前\nframes 2\ndump " + path), "");
    EXPECT_NE(ReadTextFile(path).ValueOr("").find("    text: 名前\n"), std::string::npos);
}
}  // namespace
