#pragma once
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/PointerEvents.h"

ENUM(eContentType, STANDARD, DECIMAL, ALPHANUMERIC, PASSWORD);

// Text that the player types. Lengths and positions count 16-bit units. While it has the focus it takes what
// TextEntry delivers, and a child "<name> Input Caret" shows the caret.
class InputField : public Component, public PointerHandler {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FRAMEWORK_ROOT;

    Ref<CanvasText> m_TextComponent, m_Placeholder;
    int32_t m_CharacterLimit = 0;  // 0 = none
    bool m_MultiLine = false;
    eContentType m_ContentType = eContentType::STANDARD;
    Listeners<const std::string&> m_OnValueChanged, m_OnEndEdit;  // end: the focus went

    const std::string& Text() const { return m_Text; }
    void SetText(std::string text);  // cut and filtered like what is typed; raises value-changed when it differs
    int32_t CaretPosition() const { return m_Caret; }

    bool IsFocused() const { return Focused() == this; }
    void Focus();
    void Unfocus();  // raises end-of-edit
    static InputField* Focused();

    bool Handles(ePointerEvent kind) const override;
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;
    void Update() override;

protected:
    void Start() override;
    void OnDisable() override;

private:
    void StartEntry() const;
    std::string Accept(std::string_view typed, std::string_view before, std::string_view after) const;
    void Change(std::string text, int32_t caret);  // as if typed
    void Insert(std::string_view typed);
    void Key(int32_t key, bool select);
    void MoveCaret(int32_t position, bool select);
    int32_t Step(int32_t position, int32_t direction) const;  // one letter on or back
    int32_t LineStep(int32_t direction) const;                // the place above or below the caret
    int32_t PlaceAt(Vec2 pixel) const;
    std::string Selected() const;
    void Show();
    int32_t SelectionStart() const { return std::min(m_Caret, m_Anchor); }
    int32_t SelectionEnd() const { return std::max(m_Caret, m_Anchor); }

    std::string m_Text, m_Composition;
    int32_t m_Caret = 0, m_Anchor = 0;  // the selection lies between
    float m_Blink = 0;
    Ref<class InputCaret> m_CaretGraphic;
};

// Draws the caret and the selection over the text.
class InputCaret : public Graphic {
public:
    std::vector<Rect> m_Selection;
    Rect m_Caret;
    bool m_ShowCaret = false;
    void Build(MeshBuilder& mesh) override;
};
