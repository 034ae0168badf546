#pragma once
#include "engine/canvas/CanvasRect.h"
#include "framework/sys/DebugGui.h"
#include "game/MainSceneBase.h"

// A text height for the controls that are said while it lives.
class GuiTextHeight {
public:
    explicit GuiTextHeight(float pixels) : m_Before(ImmediateGui::TextHeight()) { ImmediateGui::SetTextHeight(pixels); }
    ~GuiTextHeight() { ImmediateGui::SetTextHeight(m_Before); }
    GuiTextHeight(const GuiTextHeight&) = delete;

private:
    float m_Before;
};

// The immediate controls with rectangles in percent of the screen.
struct PercentGUI {
    static Rect At(const Rect& r) { return GUIUtil::PercentageRect(r.x, r.y, r.width, r.height); }
#define PERCENT(Name)                                           \
    template <class... A>                                       \
    static auto Name(const Rect& rect, const A&... arguments) { \
        return ImmediateGui::Name(At(rect), arguments...);      \
    }
    PERCENT(Button)
    PERCENT(Label)
    PERCENT(TextField)
    PERCENT(TextArea)
    PERCENT(Toggle)
    PERCENT(HorizontalSlider)
    PERCENT(SelectionGrid)
#undef PERCENT
    static int32_t IntField(const Rect& rect, int32_t value);  // 0 for what is no number
};

// A scene of such controls, in letters of 3 % of the screen's height, with a button that leads to the list of scenes.
class DevScene : public MainSceneBase, protected PercentGUI {
public:
    struct BackButton {
        Rect place{85, 0, 15, 10};
        const char* caption = "トップ画面へ戻る";
    };
    void DoOnGUI() final;
    virtual void Draw() = 0;
    virtual void Leave() {}  // that button was pressed

protected:
    BackButton m_Back;
    float m_TextPercent = 3;
};

// A canvas below a scene's root, which has the camera.
SceneObject* MakeCanvas(SceneObject* root);
// A graphic on it; its place is the middle and the size, from the canvas's middle, y up.
template <class T>
T* PlaceGraphic(const std::string& name, SceneObject* parent, const Rect& middleAndSize) {
    auto* object = SceneObject::CreateRect(name, parent);
    object->GetRect()->SetAnchoredPosition(middleAndSize.Position());
    object->GetRect()->SetSizeDelta(middleAndSize.Size());
    return object->Add<T>();
}
