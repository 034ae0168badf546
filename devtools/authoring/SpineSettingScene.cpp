#include "devtools/DevTools.h"
#include "devtools/authoring/SpineSettingControl.h"
#include "devtools/authoring/ToolScene.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Camera.h"
#include "engine/render/ObjectFile.h"
#include "engine/scene/TemplateStore.h"
#include "framework/sys/SystemConst.h"
#include "presentation/EffectManager.h"
#include "presentation/SpineEffectEraser.h"

namespace {
using Mask = SystemConst::LayerMask;

template <class F>
TexturePtr Painted(const std::string& name, int32_t width, int32_t height, F pixel) {
    ImageData image{width, height, {}};
    for (int32_t y = 0; y < height; ++y)
        for (int32_t x = 0; x < width; ++x) image.pixels.push_back(pixel(x, y));
    return std::make_shared<Texture>(std::move(image), name);
}
// A wall and a floor in the colour of that place, with the window through which some places show the figure.
TexturePtr Ground(const char* name, Color color) {
    constexpr int32_t WIDTH = 334, HEIGHT = 188, FLOOR = 130;
    Rect window;  // of the screen
    for (auto& situation : SpineSettingControl::SITUATIONS)
        if (situation.png_top == std::string_view(name)) window = situation.rt_pos;
    return Painted(name, WIDTH, HEIGHT, [&](int32_t x, int32_t up) {
        constexpr float PIXEL = 4;
        const int32_t y = HEIGHT - 1 - up;
        if (window.Contains({static_cast<float>(x) * PIXEL, static_cast<float>(y) * PIXEL})) return Color32(0, 0, 0, 0);
        const float light = y < FLOOR ? 0.8f + 0.0015f * static_cast<float>(y) : 0.55f;
        return Color32(Color{color.r * light, color.g * light, color.b * light, 1});
    });
}
constexpr struct {
    const char* name;
    Color color;
} GROUNDS[] = {{"bg01", {0.75f, 0.8f, 0.88f, 1}},           {"bg02", {0.85f, 0.8f, 0.72f, 1}},
               {"card_picture", {0.35f, 0.38f, 0.5f, 1}},   {"battle_bg", {0.3f, 0.4f, 0.6f, 1}},
               {"battle_bg_skill", {0.55f, 0.3f, 0.3f, 1}}, {"battle_bg_cutin", {0.6f, 0.45f, 0.25f, 1}},
               {"talk_bg", {0.5f, 0.62f, 0.5f, 1}},         {"home_bg", {0.55f, 0.45f, 0.65f, 1}},
               {"hensei", {0.3f, 0.42f, 0.48f, 1}},         {"battle_card", {0.25f, 0.3f, 0.45f, 1}},
               {"soul_board_bg", {0.25f, 0.22f, 0.4f, 1}},  {"haken_bg", {0.7f, 0.6f, 0.45f, 1}},
               {"card_bg_sample", {0.9f, 0.72f, 0.45f, 1}}};

// A cross that follows a bone or a slot of the tool's figure.
template <class Follower>
SceneObject* Marker(const char* name, const Color& color) {
    return TemplateStore::Make(name, [&](SceneObject& root) {
        root.Add<CardSpineParent>();
        auto* mark = SceneObject::Create(name, &root);
        mark->Add<Follower>();
        ObjectPart part;
        part.picture.emplace();
        part.picture->texture = "cross";
        part.picture->r = color.r, part.picture->g = color.g, part.picture->b = color.b;
        part.picture->order = 100;
        ObjectFile::Build(part, *SceneObject::Create("cross", mark), [](const std::string& texture) {
            return Painted(texture, 32, 32, [](int32_t x, int32_t y) {
                const bool drawn = std::abs(2 * x - 31) < 4 || std::abs(2 * y - 31) < 4;
                return Color32(255, 255, 255, drawn ? 255 : 0);
            });
        });
    });
}

Camera* Eye(const char* name, float depth, uint32_t mask) {
    auto* camera = SceneObject::Create(name)->Add<Camera>();
    camera->m_Depth = depth;
    camera->m_CullingMask = mask;
    camera->m_Clear = eCameraClear::DEPTH;
    return camera;
}
RawImageEx* Picture(const char* name, SceneObject* canvas, bool fills) {
    auto* image = SceneObject::CreateRect(name, canvas)->Add<RawImageEx>();
    auto* rect = image->Owner()->GetRect();
    if (fills) {
        rect->Fill();
    } else {
        rect->SetAnchors({0, 1});
        rect->SetPivot({0, 0});
    }
    image->SetEnabled(false);
    return image;
}

class SpineSettingScene : public ToolScene {
public:
    void Begin() override {
        Get<Camera>()->SetEnabled(false);
        Camera* main = Eye("Main Camera", 0, Mask::UI | Mask::UserSprite);
        main->m_Clear = eCameraClear::COLOR;
        Eye("SpineCamera", 1, Mask::Default | Mask::UserSpine)->m_BackgroundColor = {0, 0, 0, 0};
        auto* canvas = SceneObject::CreateRect("CanvasUI");
        canvas->Add<Canvas>()->m_Camera = main;
        Picture("Image_BG", canvas, true);
        Picture("Image_CardBG", canvas, false);
        Picture("Image_RT", canvas, false);
        auto* above = SceneObject::CreateRect("CanvasTop");
        above->Add<Canvas>()->m_Camera = Eye("TopCamera", 2, Mask::Default);
        Picture("Image_TOP", above, true);

        m_Tool =
            SceneObject::Create(SpineSettingControl::NAME)->Add<SpineSettingControl>([](SpineSettingControl& tool) {
                for (auto& ground : GROUNDS)
                    tool.spine_bg_setting.bg_data_list.push_back({Ground(ground.name, ground.color)});
                for (auto& texture : tool.m_RenderTexture) texture = std::make_shared<RenderTexture>(512, 512);
                tool.SpineNodeAxis = Marker<CardSpineNode>("SpineNodeAxis", {1, 0.3f, 0.2f, 1});
                tool.SpineSlotAxis = Marker<SpineNodeMesh>("SpineSlotAxis", {0.2f, 0.7f, 1, 1});
            });
    }
    void DoUpdateMain() override {
        if (m_Tool && !m_Tool->spine_effect_setting && EffectManager::InitEffectParamAll())
            m_Tool->spine_effect_setting = EffectManager::m_SpineEffectSetting;
    }

private:
    Ref<SpineSettingControl> m_Tool;
};
}  // namespace

void AddSpineSettingScene() { DevTools::AddScene<SpineSettingScene>("ToolSpine", "Places and effects of figures"); }
