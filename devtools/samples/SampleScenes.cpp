/*
 * Holds the scenes for emoji text and for a canvas with scripts, and AddSampleScenes, which enters
 * these and the scenes of the other sample headers in the developer tools. SampleEmoji sets up its
 * text in DoAwake and fills it in DoStart, while SampleCanvas builds everything in DoStart. Both
 * keep a script component, which their GUI button then calls.
 */
#include "devtools/DevTools.h"
#include "devtools/samples/FileSamples.h"
#include "devtools/samples/InputSamples.h"
#include "devtools/samples/LayoutSamples.h"
#include "devtools/samples/SampleFiles.h"
#include "devtools/samples/SpriteSamples.h"
#include "devtools/samples/StoreSamples.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/util/UtilResource.h"

namespace {
// A text with small pictures in it.
class SampleEmoji : public MainSceneBase {
public:
    void DoAwake() override {
        auto* text = PlaceGraphic<UIEmojiText>("Text", MakeCanvas(Owner()), {0, -30, 1280, 640});
        text->SetFontSize(20);
        m_Sample = Owner()->Add<SampleUIEmojiText>();
        // Has to be set here, as DoStart reaches the text through the script.
        m_Sample->m_emojiText = text;
    }
    // The tags name A, B and C, which SampleFiles draws, and Z, which it doesn't, so the sample
    // also covers a tag without a picture.
    void DoStart() override { m_Sample->m_emojiText->SetText("星[{*A*}]と硬貨[{*B*}]と心[{*C*}]、ない絵[{*Z*}]"); }
    void DoOnGUI() override {
        if (PercentGUI::Button({0, 0, 20, 7}, "文章")) m_Sample->OnClickSetText();
    }

private:
    Ref<SampleUIEmojiText> m_Sample;
};

// Pictures that wander, a button out of scripts, and a layout within another one.
class SampleCanvas : public MainSceneBase {
public:
    void DoStart() override {
        auto* canvas = MakeCanvas(Owner());
        // Returns the scene object, not the image, so that a script can be added in the same line.
        const auto picture = [&](const char* name, const Rect& place, const Color& color) {
            auto* image = PlaceGraphic<RawImageEx>(name, canvas, place);
            image->SetColor(color);
            return image->Owner();
        };
        picture("RawImageParent", {-300, 150, 240, 160}, {0.25f, 0.35f, 0.6f, 1});
        picture("RawImageParent2", {300, 150, 240, 160}, {0.5f, 0.3f, 0.3f, 1});
        picture("RawImage5", {0, 150, 80, 80}, {0.9f, 0.8f, 0.3f, 1});
        picture("Wanders", {-100, 0, 60, 60}, {0.5f, 0.9f, 0.6f, 1})->Add<TestUGUI>();
        picture("Returns", {200, 0, 60, 60}, {0.8f, 0.5f, 0.9f, 1})->Add<TestUGUI1>();
        // The callback dresses the copy: the button script goes on its root, where Get finds it
        // below, and the inner place receives the template of the scroll layout. The layout is
        // switched on only after that.
        auto* layout =
            UtilResource::Load("Sample/Layout/ugui/sw_bot_01_layout_root")->Clone(canvas, [](SceneObject& made) {
                made.Add<TestButton2>();
                made.FindBelow("place (AbsoluteLayout)")->Add<TestAddView>([](TestAddView& place) {
                    place.m_childObj = UtilResource::Load("Sample/Layout/ugui/sw_scroll1_layout_root");
                });
            });
        layout->SetActive(true);
        m_Button = layout->Get<TestButton2>();
    }
    void DoOnGUI() override {
        if (PercentGUI::Button({40, 90, 20, 8}, "OnClick")) m_Button->OnClick();
    }

private:
    Ref<TestButton2> m_Button;
};
}  // namespace

void AddSampleScenes() {
    // Comes before the scenes are entered: some, such as SampleSprite, load their pictures by
    // paths that this source supplies.
    SampleFiles::Install();
    DevTools::AddScene<SampleSprite>("SampleSprite", "Sprite");
    DevTools::AddScene<SampleMeshSprite>("SampleMeshSprite", "Sprites as meshes");
    DevTools::AddScene<SampleSwf>("SampleSwf", "Sprite animation");
    DevTools::AddScene<SampleInput>("SampleInput", "Touches");
    DevTools::AddScene<SampleImageFont>("SampleImageFont", "Texts out of pictures");
    DevTools::AddScene<SampleEmoji>("SampleEmoji", "Text with small pictures");
    DevTools::AddScene<SampleKeyboard>("SampleKeyboard", "Text entry");
    DevTools::AddScene<SampleCanvas>("SampleCanvas", "Canvas and scripts");
    DevTools::AddScene<SampleLayout>("SampleLayout", "Windows with lists");
    DevTools::AddScene<SampleLayout2>("SampleLayout2", "One screen element");
    DevTools::AddScene<SampleLayoutUGUI>("SampleLayoutUGUI", "Scroll areas");
    DevTools::AddScene<SampleFileSave>("SampleFileSave", "Files on the device");
    DevTools::AddScene<SampleMessage>("SampleMessage", "Message bank");
    DevTools::AddScene<SampleWebView>("SampleWebView", "Web page");
    DevTools::AddScene<SampleAssetBundle>("SampleAssetBundle", "Asset bundle");
    DevTools::AddScene<SampleCutScene>("SampleCutScene", "Films of heat actions");
    DevTools::AddScene<SampleLocalCache>("SampleLocalCache", "Kept downloads");
    DevTools::AddScene<SampleWebRequest>("SampleWebRequest", "Requests of all kinds");
    DevTools::AddScene<SampleInAppPurchase>("SampleInAppPurchase", "Purchase in the store");
    DevTools::AddScene<SamplePurchase>("SamplePurchase", "Billing layer");
}
