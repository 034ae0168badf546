#pragma once
#include "engine/canvas/InputField.h"
#include "game/BackKey.h"

class Canvas;
class MenuStackBase;

struct ComKeyboardEventArgs {
    const std::string& Text;
    bool Canceled;
};

// The panel into which the player types every name, comment, message, id and code. Made when it is first asked for,
// gone when the entry ends or, without a word, with the screen that it was opened on; there is one at a time.
//
//   ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), name, ComKeyboard::eHeaderType::INPUT_NAME,
//                                 [this](ComKeyboard*, auto& e) { if (!e.Canceled) … e.Text … }, 10);
class ComKeyboard : public Component {
public:
    // What is entered: decides the heading and whether there are one, three or five lines.
    ENUM(eHeaderType, NONE = -1, INPUT_NAME, INPUT_GUILD_NAME, INPUT_CORPS_NAME, INPUT_COMMENT, INPUT_MESSAGE, INPUT_ID,
         INPUT_CUSTOMER_CODE, INPUT_PASSWARD, INPUT_PHRASE, INPUT_SCOUT, INPUT_APPRO, INPUT_SERIAL_CODE,
         INPUT_USERCOMMENT, NUM);
    ENUM(eBtnSetType, NORMAL, LARGE, NUM);
    ENUM(eBtnInputResult, NONE = -1, DECIDE, CANCEL, NUM);
    ENUM(eKeyboardType, Default, ASCIICapable, NumberPad);
    using Callback = std::function<void(ComKeyboard* sender, const ComKeyboardEventArgs& e)>;
    static constexpr int32_t TEXT_LENGTH_MAX = 999;

    // Given by the template: of one, three and five lines.
    Ref<SceneObject> m_Panel, m_PanelLarge, m_InputFieldBoard, m_InputAreaBoard3, m_InputAreaBoard5;
    Ref<InputField> m_InputField, m_InputArea3, m_InputArea5;
    Ref<SceneObject> m_SubmitButton, m_SubmitButtonOver, m_Submit2Button, m_Submit2ButtonOver, m_CancelButton,
        m_CancelButtonOver, m_Cancel2Button, m_Cancel2ButtonOver;
    Ref<CanvasText> m_HeaderText, m_PlaceholderField, m_PlaceholderArea3, m_PlaceholderArea5, m_PanelInfoAreaText,
        m_PanelInfoArea3Text, m_PanelInfoArea5Text, m_PanelInfoAreaTextUp, m_PanelInfoArea3TextUp,
        m_PanelInfoArea5TextUp;
    Ref<Canvas> m_Canvas;

    // The same by layout and by set of buttons.
    enum { FIELD, AREA3, AREA5, LAYOUTS };
    struct Lines {
        Ref<SceneObject>& board;
        Ref<InputField>& field;
        Ref<CanvasText>&placeholder, &info, &infoUp;
    };
    Lines LinesOf(int32_t layout);
    struct Button {
        Ref<SceneObject>&normal, &over;
    };
    Button SubmitButton(int32_t set);
    Button CancelButton(int32_t set);

    static ComKeyboard* Instance();  // made when missing
    static ComKeyboard* GetInstance() { return m_Instance; }

    // False when it is open already. max: of the text that is handed back. area: lines beyond the layout's go away.
    // text_box: the text on the screen that is edited.
    bool Open(Canvas* canvas, const std::string& text, CanvasText* text_box, eHeaderType header = eHeaderType::NONE,
              Callback callback = {}, int32_t max = TEXT_LENGTH_MAX, bool area = false, int32_t sortOrder = -1,
              eKeyboardType type = eKeyboardType::Default, const std::string& infoText = {},
              const std::string& headText = {});
    bool Open(Canvas* canvas, const std::string& text, eHeaderType header, Callback callback, int32_t max, bool area,
              int32_t sortOrder, eKeyboardType type, const std::string& infoText, const std::string& headText) {
        return Open(canvas, text, nullptr, header, std::move(callback), max, area, sortOrder, type, infoText, headText);
    }
    bool Open(Canvas* canvas, const std::string& text, eHeaderType header, Callback callback,
              int32_t max = TEXT_LENGTH_MAX, bool area = false, const std::string& infoText = {},
              const std::string& headText = {}) {
        return Open(canvas, text, nullptr, header, std::move(callback), max, area, -1, eKeyboardType::Default, infoText,
                    headText);
    }

    bool IsOpen() const { return m_IsOpen; }
    bool IsCanceled() const { return m_Canceled; }
    bool wasCanceled() const { return m_Canceled; }
    bool done() const { return !m_IsOpen; }
    const std::string& Text() const { return m_TextNow; }
    std::string PlaceholderText() const;
    void SetPlaceholderText(const std::string& text);
    PROPERTY(bool, UseSubmitButton, m_UseSubmitButton)  // without: the end of typing submits
    PROPERTY(int32_t, OpenWaitCount, m_OpenWaitCount)   // frames in which it does nothing yet
    static void SetInputArea5WidthScale(float scale);

    void OnClickSubmit();
    void OnClickCancel();
    void OnValueChanged(const std::string& text);
    void OnEndEdit(const std::string& text);
    void SetMouseOverButtonName(const std::string& name) { m_MouseOverName = name; }
    void SetMouseOutButtonName(const std::string& name) {
        if (m_MouseOverName == name) m_MouseOverName.clear();
    }

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

private:
    Lines Now() { return LinesOf(m_LayoutNo); }
    void ShowLayout(const std::string& infoText, const std::string& headText);
    void ForFields(const std::function<void(InputField&)>& act);
    void HideAll();
    void Blink();
    void EndEdit(bool canceled);
    static std::string ChkTextLineMax(const std::string& text, int32_t lines);

    static inline Ref<ComKeyboard> m_Instance;
    Callback m_Callback;
    BackKey m_BackKey;
    std::optional<Ref<MenuStackBase>> m_Screen;
    std::string m_TextNow, m_MouseOverName;
    float m_SecBtnInput = 0;
    int32_t m_TextConfirmMax = TEXT_LENGTH_MAX, m_TextLineMax = 1, m_OpenWaitCount = 0, m_LayoutNo = FIELD;
    Ref<CanvasText> m_TextComponent;
    bool m_Canceled = false, m_AreaFg = false, m_IsOpen = false, m_UseSubmitButton = true;
    eBtnSetType m_BtnSetType = eBtnSetType::NORMAL;
    eBtnInputResult m_BtnInputResult = eBtnInputResult::NONE;
    eHeaderType m_HeaderType = eHeaderType::NONE;
};

// Puts the caret of the input field beside it where its letters are.
class ComInputCaret : public Component {
public:
    void Update() override;
};

// Tells the panel over which of its buttons the pointer is.
class ComKeyboardMouseOver : public Component, public PointerHandler {
public:
    bool Handles(ePointerEvent kind) const override {
        return kind == ePointerEvent::ENTER || kind == ePointerEvent::EXIT;
    }
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;
};
