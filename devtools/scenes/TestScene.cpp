#include "devtools/scenes/TestScene.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasMask.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/scene/ScenePlayer.h"

namespace {
template <class F>
TexturePtr Draw(const char* name, int32_t size, F pixel) {
    ImageData image{size, size, std::vector<Color32>(size_t(size) * size)};
    for (int32_t y = 0; y < size; ++y)
        for (int32_t x = 0; x < size; ++x)
            image.pixels[size_t(y) * size + x] =
                pixel((float(x) + 0.5f) / size * 2 - 1, (float(y) + 0.5f) / size * 2 - 1);
    return std::make_shared<Texture>(std::move(image), name);
}

template <class T>
T* Place(const char* name, SceneObject* parent, Rect rect, const Color& color = {}) {
    SceneObject* object = SceneObject::CreateRect(name, parent);
    object->GetRect()->SetSizeDelta(rect.Size());
    object->GetRect()->SetAnchoredPosition(rect.Center());
    T* graphic = object->Add<T>();
    graphic->SetColor(color);
    return graphic;
}

void Build() {
    TexturePtr stripes = Draw("Stripes", 128, [](float x, float y) {
        return std::fmod(x + y + 4, 0.5f) < 0.25f ? Color32(70, 130, 220) : Color32(240, 200, 90);
    });
    TexturePtr disc = Draw("Disc", 128, [](float x, float y) {
        return Color32(255, 255, 255, uint8_t(std::clamp((0.98f - std::hypot(x, y)) * 64, 0.0f, 1.0f) * 255));
    });

    SceneObject* eye = SceneObject::Create("Canvas Camera");
    Camera* camera = eye->Add<Camera>();
    camera->m_BackgroundColor = {0.10f, 0.12f, 0.18f, 1};
    camera->m_Orthographic = true;
    SceneObject* root = SceneObject::CreateRect("Canvas");
    root->Add<Canvas>()->m_Camera = camera;

    Place<RawImageEx>("Panel", root, {-640, -350, 1280, 700}, {0.16f, 0.19f, 0.28f, 1});
    CanvasText* title = Place<CanvasText>("Title", root, {-600, 250, 1200, 90}, {1, 1, 1, 1});
    title->SetFontSize(44);
    title->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    title->SetText("日本語の<color=#ffcc33>見出し</color>と<b>太字</b>、<i>斜体</i>、<size=28>小さな文字</size>");
    title->Owner()->Add<TextOutline>([](TextOutline& outline) {
        outline.SetColor({0.05f, 0.1f, 0.3f, 1});
        outline.SetDistance({2, 2});
    });
    CanvasText* body = Place<CanvasText>("Body", root, {-600, -40, 560, 260}, {0.9f, 0.92f, 1, 1});
    body->SetText(
        "文章は枠の幅で折り返されます。「かぎ括弧」や句読点は、行の始めや終わりに正しく置かれます。\n"
        "English words stay whole, "
        "数字は12,345のように、\n<color=yellow>色</color>も<color=#80ff80>変えられます</color>。");

    RawImageEx* plain = Place<RawImageEx>("Plain", root, {0, 40, 180, 180});
    plain->SetTexture(stripes);
    RawImageEx* round = Place<RawImageEx>("Round", root, {200, 40, 180, 180});
    round->SetTexture(stripes);
    round->SetAlphaTexture(disc);
    RawImageEx* glow = Place<RawImageEx>("Glow", root, {400, 40, 180, 180}, {0.3f, 0.5f, 1, 0.8f});
    glow->SetTexture(disc);
    glow->SetMaterial(std::make_shared<Material>("PlainAdd"));

    // A turned window that shows part of a disc, which shows part of the stripes.
    RawImageEx* window = Place<RawImageEx>("Window", root, {40, -300, 320, 260}, {0.3f, 0.35f, 0.5f, 1});
    window->Owner()->SetLocalTurn(8);
    window->Owner()->Add<CanvasMask>();
    RawImageEx* hole = Place<RawImageEx>("Hole", window->Owner(), {-40, -110, 260, 260});
    hole->SetTexture(disc);
    hole->Owner()->Add<CanvasMask>();
    Place<RawImageEx>("Picture", hole->Owner(), {-200, -200, 400, 400})->SetTexture(stripes);
    Place<CanvasText>("Masked", hole->Owner(), {-130, -30, 260, 60}, {0, 0, 0, 1})->SetText("切り抜かれた文字");

    RawImageEx* button = Place<RawImageEx>("Button", root, {420, -260, 180, 90}, {0.85f, 0.35f, 0.3f, 1});
    CanvasText* label = Place<CanvasText>("Label", button->Owner(), {-90, -45, 180, 90});
    label->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    label->SetBestFit(true, 10, 40);
    label->SetText("押す");
    label->SetRaycastTarget(false);
    button->Owner()->Add<CanvasButton>()->m_OnClick.Add(
        [label = Ref<CanvasText>(label)] { label->SetText("押された！"); });
}
}  // namespace

void RegisterTestScene() { ScenePlayer::Register("Test", Build); }
