/*
 * Builds three developer scenes around one SpineSettingControl, with each later scene class
 * derived from the one before. The base Begin makes cameras, canvas and pictures first, then the
 * tool with its grounds, render textures and markers. The card scene swaps in its own pictures by
 * overriding AddPictures, then loads a look from a bundle; when that arrives, Show joins the
 * tool's render texture to the card's materials. The scene with the frame adds a menu state on top
 * and leaves when MenuMan names another scene.
 */
#include "assets/ComAssetBundle.h"
#include "devtools/DevScene.h"
#include "devtools/DevTools.h"
#include "devtools/authoring/CardSetting.h"
#include "devtools/authoring/CardWork.h"
#include "devtools/authoring/SpineSettingControl.h"
#include "devtools/authoring/ToolScene.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Camera.h"
#include "engine/render/ObjectFile.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/scene/TemplateStore.h"
#include "framework/sys/SystemConst.h"
#include "presentation/CardLEffect.h"
#include "presentation/EffectManager.h"
#include "presentation/SpineEffectEraser.h"

namespace {
using Mask = SystemConst::LayerMask;

// Calls pixel(x, y) row by row with x running fastest, so the pixel lands at index y * width + x.
// The result of pixel must fit ImageData's pixel type.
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
    // Stays as constructed when no situation uses this picture. The loop runs to its end, so if
    // several situations share a picture, the window of the last one counts.
    Rect window;  // of the screen
    for (auto& situation : SpineSettingControl::SITUATIONS)
        if (situation.png_top == std::string_view(name)) window = situation.rt_pos;
    // Capturing by reference is enough, because Painted calls the function before it returns and
    // doesn't keep it.
    return Painted(name, WIDTH, HEIGHT, [&](int32_t x, int32_t up) {
        // One pixel of the texture covers 4 by 4 units of the screen, so 334 x 188 stands for 1336
        // x 752. Pixel (100, 50) is tested against the window as (400, 200).
        constexpr float PIXEL = 4;
        // Rows of the texture count from the bottom, while the window and FLOOR count from the
        // top: row 0 becomes y = 187.
        const int32_t y = HEIGHT - 1 - up;
        if (window.Contains({static_cast<float>(x) * PIXEL, static_cast<float>(y) * PIXEL})) return Color32(0, 0, 0, 0);
        // The wall brightens downwards from 0.8 at the top to about 0.99 at y = 129. From FLOOR on
        // the light drops to 0.55, which draws the edge between the two.
        const float light = y < FLOOR ? 0.8f + 0.0015f * static_cast<float>(y) : 0.55f;
        return Color32(Color{color.r * light, color.g * light, color.b * light, 1});
    });
}
// The names must match png_top of the tool's situations, or Ground finds no window for them. Begin
// fills bg_data_list in this order, so a row put in between shifts the index of those behind it.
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
    // Three levels: the root carries CardSpineParent, its child the Follower, and the cross hangs
    // below that, so it moves with the follower. The cross has its texture painted on the spot by
    // the function given to Build, so no asset is needed for it.
    return TemplateStore::Make(name, [&](SceneObject& root) {
        root.Add<CardSpineParent>();
        auto* mark = SceneObject::Create(name, &root);
        mark->Add<Follower>();
        ObjectPart part;
        part.picture = ObjectPart::Look();
        part.picture->texture = "cross";
        part.picture->r = color.r, part.picture->g = color.g, part.picture->b = color.b;
        part.picture->order = 100;
        ObjectFile::Build(part, *SceneObject::Create("cross", mark), [](const std::string& texture) {
            return Painted(texture, 32, 32, [](int32_t x, int32_t y) {
                // Doubling puts the middle between pixels 15 and 16 without fractions. 2 * x - 31
                // gives -3, -1, 1 and 3 for x = 14 to 17, so the arms are four pixels thick.
                const bool drawn = std::abs(2 * x - 31) < 4 || std::abs(2 * y - 31) < 4;
                // Pixels outside the cross are white too, with alpha 0, so that a filtered edge
                // doesn't mix in a dark colour.
                return Color32(255, 255, 255, drawn ? 255 : 0);
            });
        });
    });
}

// Clears depth alone, so that a camera with a greater depth draws over what earlier ones left. The
// lowest camera has to be set to COLOR by the caller, as Begin does.
Camera* Eye(const char* name, float depth, uint32_t mask) {
    auto* camera = SceneObject::Create(name)->Add<Camera>();
    camera->m_Depth = depth;
    camera->m_CullingMask = mask;
    camera->m_Clear = eCameraClear::DEPTH;
    return camera;
}
// With fills the picture stretches over its canvas. Otherwise it hangs at the canvas's top left
// corner by its own lower left one, and its place and size are left to whoever uses it. It starts
// disabled, so it stays out of sight until it is enabled.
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
        // The cameras made below take over the drawing from the scene's own one.
        Get<Camera>()->SetEnabled(false);
        // The figure is drawn between two canvases: this camera's pictures lie at depth 0, the
        // figure's camera has depth 1, and AddPictures puts a third camera at depth 2. The masks
        // keep the layers apart, so an object on the wrong layer shows up at the wrong depth or
        // not at all.
        Camera* main = Eye("Main Camera", 0, Mask::UI | Mask::UserSprite);
        main->m_Clear = eCameraClear::COLOR;
        Eye("SpineCamera", 1, Mask::Default | Mask::UserSpine)->m_BackgroundColor = {0, 0, 0, 0};
        auto* canvas = SceneObject::CreateRect("CanvasUI");
        canvas->Add<Canvas>()->m_Camera = main;
        // A virtual call made while m_Tool is still empty, so an override cannot use the tool.
        AddPictures(canvas);
        m_Tool =
            SceneObject::Create(SpineSettingControl::NAME)->Add<SpineSettingControl>([](SpineSettingControl& tool) {
                for (auto& ground : GROUNDS)
                    tool.spine_bg_setting.bg_data_list.push_back({Ground(ground.name, ground.color)});
                for (auto& texture : tool.m_RenderTexture) texture = std::make_shared<RenderTexture>(512, 512);
                tool.SpineNodeAxis = Marker<CardSpineNode>("SpineNodeAxis", {1, 0.3f, 0.2f, 1});
                tool.SpineSlotAxis = Marker<SpineNodeMesh>("SpineSlotAxis", {0.2f, 0.7f, 1, 1});
            });
    }
    virtual void AddPictures(SceneObject* canvas) {
        Picture("Image_BG", canvas, true);
        Picture("Image_CardBG", canvas, false);
        Picture("Image_RT", canvas, false);
        auto* above = SceneObject::CreateRect("CanvasTop");  // whose camera sees no figure
        above->Add<Canvas>()->m_Camera = Eye("TopCamera", 2, Mask::UserGUI);
        Picture("Image_TOP", above, true);
        // Has to come after Image_TOP was added, since it moves the objects that are there now.
        // TopCamera draws nothing but this layer, so a picture added later would need the layer
        // set as well.
        above->SetLayerBelow(SystemConst::Layer::UserGUI);
    }
    // Asks again in each update until the effect parameters are ready. Once the tool has its
    // setting, the condition stops before InitEffectParamAll.
    void DoUpdateMain() override {
        if (m_Tool && !m_Tool->spine_effect_setting && EffectManager::InitEffectParamAll())
            m_Tool->spine_effect_setting = EffectManager::m_SpineEffectSetting;
    }

protected:
    Ref<SpineSettingControl> m_Tool;
};

// The look of a large card, with the tool above for its figure.
class CardSettingScene : public SpineSettingScene {
public:
    // Serves as the name of the asset, of the card's object and of the tool's current setting, and
    // ParseInt turns it into the card's number for the bundle. It must therefore stay a plain
    // number.
    static constexpr char NAME[] = "1300019";
    void Begin() override {
        CardLEffect::Prepare();
        // Comes before the lines that use m_Tool, which it creates. It also runs the AddPictures
        // below, so the images that Show looks up exist before the bundle can answer.
        SpineSettingScene::Begin();
        m_Tool->CardTool = true;
        m_Tool->SetCurrentSetting(NAME);
        SceneObject::Create("EffectTmp")->Add<CardSpineParent>();
        SceneObject::Create("CardRoot")->Add<CardRoot>();
        const std::string bundle = CardLEffect::BundleName(ParseInt(NAME, 0));
        // The bundle's name is captured as a copy, because the answer may come after Begin has
        // returned. An asset that is no CardSpineSetting is passed over, and the scene then stays
        // without a card.
        m_Bundle = ComAssetBundle::Load(bundle, NAME, Late(this, [this, bundle](const Asset& asset) {
                                            if (auto look = asset.As<CardSpineSetting>()) Show(*look, bundle);
                                        }));
    }
    void OnDestroy() override {
        SpineSettingScene::OnDestroy();
        // Empty when the scene ends before Begin has run, for instance while the data still loads.
        if (m_Bundle) m_Bundle->Release();
    }
    // The card in the middle, what lies on it, and the marks over it.
    void AddPictures(SceneObject* canvas) override {
        constexpr Rect CARD{-60, -75, 420, 560};
        for (const char* name : {"CardBg", "CardImage", "RenderTextureImage"})
            PlaceGraphic<RawImageEx>(name, canvas, CARD)->SetRaycastTarget(false);
        // Serves as a parent with the card's rectangle, so the marks are placed relative to the
        // card.
        auto* marks = PlaceGraphic<HitArea>("CanvasCard2", canvas, CARD)->Owner();
        marks->Get<HitArea>()->SetRaycastTarget(false);
        // Makes marks called name0, name1 and so on, all disabled and anchored to the card's top
        // left corner. The names matter: the lines are found again by them just below.
        const auto add = [&](const char* name, int32_t count, Vec2 size, const Color& color) {
            for (int32_t i = 0; i < count; ++i) {
                auto* mark = PlaceGraphic<RawImageEx>(name + ToText(i), marks, {0, 0, size.x, size.y});
                mark->Owner()->GetRect()->SetAnchors({0, 1});
                mark->SetColor(color);
                mark->SetRaycastTarget(false);
                mark->SetEnabled(false);
            }
        };
        add("LineRawImage", 4, {2, 2}, {1, 1, 1, 0.8f});
        // With the pivot in the middle of the lower edge, a line can be put on its starting point,
        // then turned and stretched from there.
        for (int32_t i = 0; i < 4; ++i) ScenePlayer::Find("LineRawImage" + ToText(i))->GetRect()->SetPivot({0.5f, 0});
        add("SpineNodeRawImage", 3, {14, 14}, {1, 0.3f, 0.2f, 1});
        add("MaskUVRawImage", 3, {14, 14}, {0.3f, 0.8f, 1, 1});
        add("SpineMoveRawImage", 1, {18, 18}, {1, 0.9f, 0.2f, 1});
    }

private:
    // Runs once the look is loaded. The figure's path is fixed, and the look supplies just its
    // skin and animation.
    void Show(const CardSpineSetting& look, const std::string& bundle) {
        m_Tool->UpdateSpine(JoinPath(Folders().shipped, "people/1300001"), look.spine_skin, look.spine_anim);
        const auto find = [&](const std::string& name) { return CardLEffect::TextureIn(bundle, name); };
        SceneObject::Create(NAME)->Add<CardSetting>([&](CardSetting& card) {
            // A copy, so that changes to the card's setting don't reach the loaded asset.
            card.card_setting = std::make_shared<CardSpineSetting>(look);
            card.m_BundleName = bundle;
            // The images below get the copies, so the _src pair keeps the values that came with
            // the look, whatever is changed on the copies.
            card.mat_card_src = look.material_card.Make(find);
            card.mat_bg_src = look.material_bg.Make(find);
            card.mat_card = card.mat_card_src->Copy();
            card.mat_bg = card.mat_bg_src->Copy();
            const auto show = [](const char* name, const TexturePtr& texture, const MaterialPtr& material) {
                auto* image = ScenePlayer::Find(name)->Get<RawImageEx>();
                image->SetTexture(texture);
                image->SetMaterial(material);
            };
            // Both images share the tool's first render texture: CardImage draws it through the
            // card's material, RenderTextureImage without one.
            const TexturePtr figure = m_Tool->m_RenderTexture[0];
            show("CardBg", card.mat_bg->MainTexture(), card.mat_bg);
            show("CardImage", figure, card.mat_card);
            show("RenderTextureImage", figure, nullptr);
            // Takes the middle three quarters of the square texture, from 0.125 to 0.875. Of 512 x
            // 512 that is 384 x 512, the same 3 : 4 as the card's 420 x 560, so the figure isn't
            // distorted.
            ScenePlayer::Find("RenderTextureImage")->Get<RawImageEx>()->SetUvRect({0.125f, 0, 0.75f, 1});
        });
    }
    Ptr<AssetBundleHandle> m_Bundle;
};

// The same card in its frame, as the game shows it.
class CardWorkScene : public CardSettingScene {
public:
    static void SetGameStartReq() {}
    void Begin() override {
        CardSettingScene::Begin();
        // Pushed after the base Begin, so the tool and CardRoot exist before the menu state does.
        MenuMan::MenuStackPush(New<CardWorkMenuStack>());
    }
    void DoUpdateMain() override {
        CardSettingScene::DoUpdateMain();
        // An empty name means that no change of scene has been asked for.
        if (!MenuMan::GetNextSceneName().empty()) NextScene(MenuMan::GetNextSceneName());
    }
};
}  // namespace

void AddSpineSettingScene() {
    DevTools::AddScene<SpineSettingScene>("ToolSpine", "Places and effects of figures");
    DevTools::AddScene<CardSettingScene>("ToolCard", "Looks of large cards");
    DevTools::AddScene<CardWorkScene>("ToolCardWork", "A look in its frame");
}
