/*
 * Compares the canvas with Dear ImGui on the same 400 elements, and counts the canvas's draw
 * calls. Both sides take positions and words from the same two functions, so they lay out like
 * content. One figure only draws, the other changes every element before each draw; both go
 * through a shared helper that lets the two sides take turns and reports the ratio. Neither side
 * hands its result to a graphics device here.
 */
#include <imgui.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/ScenePlayer.h"
#include "tools/bench/Bench.h"

namespace {
constexpr int ROUNDS = 1000;   // a second or two: a neighbour that works for 15 ms would else decide
constexpr int ELEMENTS = 400;  // every other one a text

// The remainder applies to the frame alone: element 3 in frame 1005 gives 21 + 5, "Player 26".
std::string Words(int element, int frame) { return "Player " + std::to_string(element * 7 + frame % 1000); }
// Twenty columns 60 apart and rows 35 apart, with a sideways shift that repeats every 7 frames.
// Element 45 in frame 10 is in column 5, row 2: x = 300 + 3, y = 70. The row relies on integer
// division.
Vec2 Place(int element, int frame) { return {float(element % 20) * 60 + float(frame % 7), float(element / 20) * 35}; }

struct Screen {
    Canvas* canvas;
    std::vector<CanvasRect*> rects;
    std::vector<CanvasText*> texts;
    int frame = 0;

    Screen() {
        ScenePlayer::Reset();
        canvas = SceneObject::Create("canvas")->Add<Canvas>();
        auto atlas = std::make_shared<Texture>(256, 256), other = std::make_shared<Texture>(256, 256);
        for (int i = 0; i < ELEMENTS; ++i) {
            auto* object = SceneObject::CreateRect("element", canvas->Owner());
            object->GetRect()->SetAnchors({0, 1}), object->GetRect()->SetPivot({0, 1});
            object->GetRect()->SetSizeDelta({90, 30});
            // Images get a null entry, so that texts[i] and rects[i] belong to the same element.
            texts.push_back(i % 2 ? object->Add<CanvasText>() : nullptr);
            // Images sit at even i and alternate between two textures: 0, 4, 8 take `other`, and
            // 2, 6, 10 take `atlas`. Neighbouring pictures therefore never share one, which makes
            // batching harder.
            if (texts[i])
                texts[i]->SetFontSize(14);
            else
                object->Add<RawImageEx>()->SetTexture(i % 4 ? atlas : other);
            rects.push_back(object->GetRect());
        }
        // Gives each element its first place and words; otherwise the unchanged screen would be
        // measured with empty texts piled on one spot.
        Change();
    }
    ~Screen() { ScenePlayer::Reset(); }
    void Change() {
        ++frame;
        for (int i = 0; i < ELEMENTS; ++i) {
            Vec2 place = Place(i, frame);
            // Place counts y downwards from the top, while the rect, anchored at its parent's top
            // left, counts it upwards; hence the minus.
            rects[i]->SetAnchoredPosition({place.x, -place.y});
            if (texts[i]) texts[i]->SetText(Words(i, frame));
        }
    }
    void Draw() {
        ScenePlayer::Frame(1.0f / 30);
        canvas->Draw();
    }
};

struct ImmediateMode {
    int frame = 0;

    ImmediateMode() {
        ImGui::CreateContext();
        ImGuiIO& io = ImGui::GetIO();
        io.DisplaySize = {1334, 750};
        // Keeps ImGui from reading or writing its settings file during the measurement.
        io.IniFilename = nullptr;
        unsigned char* pixels;
        int width, height;
        // Called for its side effect of building the font atlas before the first NewFrame; the
        // pixels themselves are not used.
        io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
    }
    ~ImmediateMode() { ImGui::DestroyContext(); }
    void Draw() {
        // ImGui only passes the id on in its draw lists, and no renderer reads them here, so any
        // value that is not zero will do.
        const auto picture = reinterpret_cast<ImTextureID>(static_cast<intptr_t>(1));
        ++frame;
        ImGui::GetIO().DeltaTime = 1.0f / 30;
        ImGui::NewFrame();
        ImGui::SetNextWindowPos({0, 0}), ImGui::SetNextWindowSize({1334, 750});
        ImGui::Begin("screen", nullptr, ImGuiWindowFlags_NoDecoration);
        for (int i = 0; i < ELEMENTS; ++i) {
            Vec2 place = Place(i, frame);
            ImGui::SetCursorPos({place.x, place.y});
            if (i % 2)
                ImGui::TextUnformatted(Words(i, frame).c_str());
            else
                ImGui::Image(picture, {90, 30});
        }
        ImGui::End();
        ImGui::Render();
    }
};

// Each of the 1000 rounds times 20 frames of either side. The result is the middle ratio of the
// rounds, while the text shows the best times, so dividing the two printed numbers need not give
// exactly that ratio.
Figure::Result Against(const std::function<void()>& frame) {
    ImmediateMode other;
    const auto [ours, theirs, ratio] = ByTurns(
        frame, [&] { other.Draw(); }, ROUNDS, 20);
    char text[80];
    std::snprintf(text, sizeof text, "%.1f us against %.1f us", ours, theirs);
    return {ratio, text};
}

const Figure g_Quiet{"frame of a screen with 400 elements, unchanged", "a tenth of an immediate-mode GUI", 0.1, [] {
                         Screen screen;
                         return Against([&] { screen.Draw(); });
                     }};
const Figure g_Changed{"the same, every text and position changed", "that GUI's time", 1, [] {
                           Screen screen;
                           return Against([&] { screen.Change(), screen.Draw(); });
                       }};
// The value here is a number of batches from a single draw, not a time, and is held against 20.
const Figure g_Calls{
    "draw calls of that screen", "20", 20, [] {
        Screen screen;
        return Figure::Result{double(screen.canvas->Draw().batches.size()), "pictures of two atlases and texts"};
    }};
}  // namespace
