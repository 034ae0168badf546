#include "engine/canvas/InputField.h"

#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"

namespace {
Ref<InputField> g_Focused;
constexpr float BLINK_SECONDS = 0.85f;
constexpr char HIDDEN = '*';

bool IsAllowed(eContentType type, char32_t c, bool first, bool hasPoint) {
    bool digit = c >= '0' && c <= '9';
    if (type == eContentType::DECIMAL) return digit || (c == '.' && !hasPoint) || (c == '-' && first);
    if (type == eContentType::ALPHANUMERIC) return digit || (c | 32) - 'a' < 26u;
    return true;
}
}  // namespace

InputField* InputField::Focused() { return g_Focused; }

void InputField::Start() {
    if (m_TextComponent) m_TextComponent->SetRichText(false);
    Show();
}
void InputField::OnDisable() { Unfocus(); }

void InputField::Focus() {
    if (IsFocused() || !IsRunning()) return;
    if (g_Focused) g_Focused->Unfocus();
    g_Focused = this;
    m_Anchor = 0, m_Caret = Units(m_Text);  // typing replaces what was there
    m_Blink = 0;
    StartEntry();
    Show();
}
void InputField::StartEntry() const {
    CanvasRect* rect = Owner()->GetRect();
    if (!rect) return;
    auto corners = rect->WorldCorners();
    Vec2 low = Canvas::ToScreen(corners[0].XY()), high = Canvas::ToScreen(corners[2].XY());
    TextEntry::Start({low.x, low.y, high.x - low.x, high.y - low.y});
}

void InputField::Unfocus() {
    if (!IsFocused()) return;
    if (!m_Composition.empty()) Insert(std::exchange(m_Composition, {}));  // it was seen as a part of the text
    g_Focused = nullptr;
    m_Anchor = m_Caret;
    TextEntry::Stop();
    Show();
    m_OnEndEdit.Call(m_Text);
}

// What of the typed text may stand between the two.
std::string InputField::Accept(std::string_view typed, std::string_view before, std::string_view after) const {
    std::string accepted;
    bool hasPoint = Contains(before, ".") || Contains(after, ".");
    for (size_t at = 0; at < typed.size();) {
        char32_t c = NextCharacter(typed, at);
        if (c == '\r' || (c < 32 && !(c == '\n' && m_MultiLine)) || c == 127) continue;
        if (!IsAllowed(m_ContentType, c, before.empty() && accepted.empty(), hasPoint)) continue;
        hasPoint |= c == '.';
        AppendCharacter(accepted, c);
    }
    if (m_CharacterLimit > 0)
        accepted = CutUnits(accepted, std::max(m_CharacterLimit - Units(before) - Units(after), 0));
    return accepted;
}

void InputField::SetText(std::string text) {
    text = Accept(text, {}, {});
    if (text == m_Text) return;
    Change(std::move(text), INT32_MAX);
}

void InputField::Change(std::string text, int32_t caret) {
    m_Text = std::move(text);
    m_Caret = m_Anchor = std::clamp(caret, 0, Units(m_Text));
    m_Blink = 0;
    Show();
    m_OnValueChanged.Call(std::string(m_Text));  // by copy: a listener may set the text again
}

void InputField::Insert(std::string_view typed) {
    std::string before = SubUnits(m_Text, 0, SelectionStart()), after = SubUnits(m_Text, SelectionEnd());
    std::string accepted = Accept(typed, before, after);
    if (accepted.empty() && m_Caret == m_Anchor) return;
    int32_t caret = SelectionStart() + Units(accepted);
    Change(before + accepted + after, caret);
}

std::string InputField::Selected() const {
    return SubUnits(m_Text, SelectionStart(), SelectionEnd() - SelectionStart());
}

int32_t InputField::Step(int32_t position, int32_t direction) const {
    int32_t start = 0;
    for (const std::string& element : TextElements(m_Text)) {
        int32_t end = start + Units(element);
        if (direction > 0 ? end > position : end >= position) return direction > 0 ? end : start;
        start = end;
    }
    return start;
}

int32_t InputField::LineStep(int32_t direction) const {
    if (!m_TextComponent) return m_Caret;
    auto& places = m_TextComponent->Layout().Characters();
    auto here = std::find_if(places.begin(), places.end(), [&](auto& one) { return one.position >= m_Caret; });
    int32_t line = here != places.end() ? here->line : places.empty() ? 0 : places.back().line;
    float x = here != places.end() ? here->box.x : places.empty() ? 0 : places.back().box.XMax();
    int32_t best = direction < 0 ? 0 : Units(m_Text);
    float distance = 1e30f;
    for (auto& place : places)
        if (place.line == line + direction && std::abs(place.box.x - x) < distance)
            distance = std::abs(place.box.x - x), best = place.position;
    return best;
}

int32_t InputField::PlaceAt(Vec2 pixel) const {
    if (!m_TextComponent) return Units(m_Text);
    Vec2 point = m_TextComponent->Owner()->ToLocal(Canvas::ToCanvas(pixel)).XY();
    int32_t best = Units(m_Text);
    float distance = 1e30f;
    for (auto& place : m_TextComponent->Layout().Characters()) {
        float rows = std::max({place.box.y - point.y, point.y - place.box.YMax(), 0.0f});
        for (int32_t side : {0, 1}) {
            float away = std::abs(place.box.x + float(side) * place.box.width - point.x) + rows * 1000;
            if (away >= distance) continue;
            distance = away;
            best = side ? Step(place.position, 1) : place.position;
        }
    }
    return best;
}

void InputField::MoveCaret(int32_t position, bool select) {
    m_Caret = std::clamp(position, 0, Units(m_Text));
    if (!select) m_Anchor = m_Caret;
    m_Blink = 0;
    Show();
}

void InputField::Key(int32_t key, bool select) {
    bool selected = m_Caret != m_Anchor;
    switch (key) {
        case eKey::LEFT:
            return MoveCaret(selected && !select ? SelectionStart() : Step(m_Caret, -1), select);
        case eKey::RIGHT:
            return MoveCaret(selected && !select ? SelectionEnd() : Step(m_Caret, 1), select);
        case eKey::UP:
            return MoveCaret(LineStep(-1), select);
        case eKey::DOWN:
            return MoveCaret(LineStep(1), select);
        case eKey::HOME:
            return MoveCaret(0, select);
        case eKey::END:
            return MoveCaret(INT32_MAX, select);
        case eKey::SELECT_ALL:
            m_Anchor = 0;
            return MoveCaret(INT32_MAX, true);
        case eKey::BACKSPACE:
        case eKey::DELETE_:
            if (!selected) m_Anchor = Step(m_Caret, key == eKey::DELETE_ ? 1 : -1);
            return Insert({});
        case eKey::RETURN:
            return m_MultiLine ? Insert("\n") : Unfocus();
        case eKey::COPY:
        case eKey::CUT:
            if (!selected || m_ContentType == eContentType::PASSWORD) return;
            Clipboard::SetText(Selected());
            if (key == eKey::CUT) Insert({});
            return;
        case eKey::PASTE:
            return Insert(Clipboard::Text());
        default:
            return;
    }
}

bool InputField::Handles(ePointerEvent kind) const {
    return kind == ePointerEvent::DOWN || kind == ePointerEvent::CLICK || kind == ePointerEvent::BEGIN_DRAG ||
           kind == ePointerEvent::DRAG;
}

void InputField::OnPointer(ePointerEvent kind, const PointerData& pointer) {
    if (kind == ePointerEvent::DOWN) {
        if (!IsFocused()) return Focus();
        if (!m_Composition.empty()) {  // it stays where it was seen, and the input method forgets it
            TextEntry::Stop();
            StartEntry();
            Insert(std::exchange(m_Composition, {}));
        }
        MoveCaret(PlaceAt(pointer.m_Position), false);
    } else if (kind == ePointerEvent::DRAG && IsFocused()) {
        MoveCaret(PlaceAt(pointer.m_Position), true);
    }
}

void InputField::Update() {
    if (!IsFocused()) return;
    std::vector<TextEntry::Event> events = TextEntry::Events();
    for (auto& event : events) {
        if (!IsFocused()) return;
        if (event.key == eKey::NONE)
            Insert(event.text);
        else
            Key(event.key, event.select);
    }
    if (m_Composition != TextEntry::Composition()) {
        m_Composition = TextEntry::Composition();
        Show();
    }
    bool before = m_Blink < BLINK_SECONDS / 2;
    m_Blink = std::fmod(m_Blink + ScenePlayer::FrameSeconds(), BLINK_SECONDS);
    if (before != (m_Blink < BLINK_SECONDS / 2)) Show();
}

void InputField::Show() {
    if (!m_TextComponent || !m_TextComponent->Owner()) return;
    std::string shown = m_Text;
    int32_t caret = m_Caret;
    if (!m_Composition.empty()) {
        shown = SubUnits(shown, 0, SelectionStart()) + m_Composition + SubUnits(shown, SelectionEnd());
        caret = SelectionStart() + Units(m_Composition);
    }
    if (m_ContentType == eContentType::PASSWORD) shown = std::string(static_cast<size_t>(Units(shown)), HIDDEN);
    m_TextComponent->SetText(shown);
    if (m_Placeholder) m_Placeholder->SetEnabled(shown.empty());

    if (!m_CaretGraphic) {
        if (!IsFocused()) return;
        // Over the text, with its rectangle.
        SceneObject* object = SceneObject::CreateRect(Owner()->Name() + " Input Caret", Owner());
        CanvasRect *rect = object->GetRect(), *text = m_TextComponent->Owner()->GetRect();
        rect->SetAnchorMin(text->AnchorMin()), rect->SetAnchorMax(text->AnchorMax()), rect->SetPivot(text->Pivot());
        rect->SetAnchoredPosition(text->AnchoredPosition()), rect->SetSizeDelta(text->SizeDelta());
        object->SetLayer(Owner()->Layer());
        m_CaretGraphic = object->Add<InputCaret>();
        m_CaretGraphic->SetRaycastTarget(false);
    }
    auto& places = m_TextComponent->Layout().Characters();
    float height = static_cast<float>(m_TextComponent->FontSize());
    Rect area = m_TextComponent->Owner()->GetRect()->LocalRect(), at{area.x, area.YMax() - height, 2, height};
    m_CaretGraphic->m_Selection.clear();
    for (auto& place : places) {
        if (place.position < caret) at = {place.box.XMax(), place.box.y, 2, place.box.height};
        if (m_Composition.empty() && IsFocused() && place.position >= SelectionStart() &&
            place.position < SelectionEnd())
            m_CaretGraphic->m_Selection.push_back(place.box);
    }
    if (caret > 0 && UnitAt(shown, caret - 1) == '\n') at.x = area.x, at.y -= at.height;  // a line without letters yet
    for (auto& place : places)
        if (place.position == caret) at = {place.box.x, place.box.y, 2, place.box.height};
    m_CaretGraphic->m_Caret = at;
    m_CaretGraphic->m_ShowCaret = IsFocused() && m_Blink < BLINK_SECONDS / 2;
    m_CaretGraphic->SetColor(m_TextComponent->Color());
    m_CaretGraphic->MarkDirty();
}

void InputCaret::Build(MeshBuilder& mesh) {
    for (const Rect& box : m_Selection) mesh.AddQuad(box, {}, Color32(168, 206, 255, 192));
    if (m_ShowCaret) mesh.AddQuad(m_Caret, {}, Color());
}
