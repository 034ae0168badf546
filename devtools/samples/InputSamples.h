#pragma once
#include "devtools/DevScene.h"
#include "devtools/samples/SpriteScreen.h"
#include "framework/layout/LayoutUGUIAddView.h"
#include "framework/layout/UIEmojiText.h"
#include "framework/sys/ImageFont.h"

class ComKeyboard;
class WyxSprite;

// A sprite under each finger.
class SampleInput : public MainSceneBase {
public:
    static constexpr int32_t COUNT = 6;
    void DoAwake() override;
    void DoUpdateMain() override;
    void DoOnGUI() override;

private:
    std::array<Ptr<WyxSprite>, COUNT> mSprite;
    std::optional<SpriteScreen> m_Screen;
};

// Texts out of pictures of glyphs.
class SampleImageFont : public MainSceneBase {
public:
    void DoAwake() override { m_Screen.emplace(); }
    void DoUpdateMain() override;
    void DoOnGUI() override;

private:
    Ptr<FontTexGenResource> mFontResource;
    Ptr<ImageFontRenderElementWriter> mFontWriter;
    std::optional<SpriteScreen> m_Screen;
};

// The panel into which the player types.
class SampleKeyboard : public MainSceneBase {
public:
    void DoAwake() override;
    void DoStart() override;
    void DoOnGUI() override;
    void OnDestroy() override;
    std::string text, placeholder;

private:
    void Open();
};

// --- Scripts of layouts

class TestButton : public LayoutUGUIScriptBase {
public:
    virtual void OnClick() {}
};
// Shows that it is pressed, and then what follows.
class TestButton2 : public TestButton {
public:
    bool InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) override;
    void OnClick() override;

private:
    Task Play();
    Ref<AbsoluteLayout> m_abs;
};
// Hangs another layout under its own view, once that is ready.
class TestAddView : public LayoutUGUIAddView {
public:
    Ref<SceneObject> m_childObj;
    void Start() override;

private:
    Task Attach();
};

class SampleUIEmojiText : public Component {
public:
    Ref<UIEmojiText> m_emojiText;
    void Start() override;
    void OnClickSetText();
};

// --- Pictures that move and change their parents

class TestUGUI : public Component {
public:
    Ref<SceneObject> gameobject2;
    int32_t count = 0, parent = 0;
    void Start() override;
    void Update() override;
    void LateUpdate() override;
};
class TestUGUI1 : public Component {
public:
    void Update() override;
};
