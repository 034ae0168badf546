#include "ui/ComKeyboard.h"

#include "assets/GameSound.h"
#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "data/messages/PlainText.h"
#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/TemplateStore.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "scenes/GameExitDialog.h"
#include "ui/ComKeyboardTemplate.h"
#include "ui/GameUiDialogJobs.h"
#include "ui/GameUiDialogMain.h"

namespace {
using T = GameTextData::eTextNo;
constexpr float PRESSED_SECONDS = 0.3f, LARGE_HEADING_UP = 40;

struct HeaderRow {
    int32_t layout, text;  // -1: no heading
};
constexpr HeaderRow HEADERS[] = {
    {ComKeyboard::FIELD, T::TITLE_HEADR_NAME},          {ComKeyboard::FIELD, T::TITLE_HEADR_GUILD_NAME},
    {ComKeyboard::FIELD, T::TITLE_HEADR_CORPS_NAME},    {ComKeyboard::AREA3, T::TITLE_HEADR_COMMENT},
    {ComKeyboard::AREA5, T::TITLE_HEADR_MESSAGE},       {ComKeyboard::FIELD, T::TITLE_HEADR_ID},
    {ComKeyboard::FIELD, T::TITLE_HEADR_CUSTOMER_CODE}, {ComKeyboard::FIELD, T::TITLE_HEADR_PASSWARD},
    {ComKeyboard::FIELD, T::TITLE_HEADR_PHRASE},        {ComKeyboard::AREA5, T::TITLE_HEADR_COMMENT},
    {ComKeyboard::FIELD, T::TITLE_HEADR_COMMENT},       {ComKeyboard::FIELD, T::TITLE_HEADR_SERIAL_CODE},
    {ComKeyboard::AREA5, T::TITLE_HEADR_COMMENT}};
static_assert(std::size(HEADERS) == ComKeyboard::eHeaderType::NUM);
constexpr int32_t MOST_LINES[] = {1, 3, 5};

void Play(eSeSys se) {
    if (auto* sound = GameSound::Instance()) sound->PlaySeSys(se);
}
bool IsDialogShown() {
    const auto* quit = GameManager::GameExitDialog();
    return (quit && quit->ChkDialogDisp()) ||
           (GameUiDialogMain::Instance() && GameUiDialogMain::Instance()->GetDialogOpen());
}

MenuStackBase* ScreenBelowAllWindows() {
    return MenuMan::m_MenuStackTbl.empty() ? MenuMan::m_MenuCurrent.Get() : MenuMan::m_MenuStackTbl.front().Get();
}

void Show(const ComKeyboard::Button& button, bool normal, bool over) {
    if (button.normal) button.normal->SetActive(normal);
    if (button.over) button.over->SetActive(over);
}
void Show(CanvasText* text, bool shown, const std::string& content = {}) {
    if (!text) return;
    text->Owner()->SetActive(shown);
    text->SetText(content);
}
}  // namespace

ComKeyboard* ComKeyboard::Instance() {
    if (m_Instance) return m_Instance;
    RegisterKeyboardTemplate();
    auto* object = TemplateStore::Create("Scripts/ComKeyboard");
    object->KeepOverScenes();
    return m_Instance = object->Get<ComKeyboard>();
}

ComKeyboard::Lines ComKeyboard::LinesOf(int32_t layout) {
    if (layout == AREA5)
        return {m_InputAreaBoard5, m_InputArea5, m_PlaceholderArea5, m_PanelInfoArea5Text, m_PanelInfoArea5TextUp};
    if (layout == AREA3)
        return {m_InputAreaBoard3, m_InputArea3, m_PlaceholderArea3, m_PanelInfoArea3Text, m_PanelInfoArea3TextUp};
    return {m_InputFieldBoard, m_InputField, m_PlaceholderField, m_PanelInfoAreaText, m_PanelInfoAreaTextUp};
}
ComKeyboard::Button ComKeyboard::SubmitButton(int32_t set) {
    if (set == eBtnSetType::LARGE) return {m_Submit2Button, m_Submit2ButtonOver};
    return {m_SubmitButton, m_SubmitButtonOver};
}
ComKeyboard::Button ComKeyboard::CancelButton(int32_t set) {
    if (set == eBtnSetType::LARGE) return {m_Cancel2Button, m_Cancel2ButtonOver};
    return {m_CancelButton, m_CancelButtonOver};
}

void ComKeyboard::Awake() {
    if (!m_Canvas) m_Canvas = Get<Canvas>();
    ForFields([](InputField& field) { field.Owner()->GetOrAdd<ComInputCaret>(); });
    HideAll();
}

void ComKeyboard::ForFields(const std::function<void(InputField&)>& act) {
    for (auto* field : {m_InputField.Get(), m_InputArea3.Get(), m_InputArea5.Get()})
        if (field) act(*field);
}

void ComKeyboard::HideAll() {
    for (auto* panel : {m_Panel.Get(), m_PanelLarge.Get()}) panel->SetActive(false);
    for (int32_t layout = 0; layout < LAYOUTS; ++layout) {
        auto lines = LinesOf(layout);
        lines.board->SetActive(false);
        lines.field->Owner()->SetActive(false);
        Show(lines.info, false);
        Show(lines.infoUp, false);
    }
    for (int32_t set = 0; set < eBtnSetType::NUM; ++set)
        for (auto button : {SubmitButton(set), CancelButton(set)}) Show(button, false, false);
    Show(m_HeaderText, false);
}

// --- Opening

bool ComKeyboard::Open(Canvas* canvas, const std::string& text, CanvasText* text_box, eHeaderType header,
                       Callback callback, int32_t max, bool area, int32_t sortOrder, eKeyboardType type,
                       const std::string& infoText, const std::string& headText) {
    if (m_IsOpen) return false;
    bool known = header >= 0 && header < eHeaderType::NUM;
    m_HeaderType = header;
    m_LayoutNo = known ? HEADERS[header].layout : FIELD;
    m_TextLineMax = MOST_LINES[m_LayoutNo];
    m_TextNow = text;
    m_TextComponent = text_box;
    m_Callback = std::move(callback);
    m_TextConfirmMax = max;
    m_AreaFg = area;
    m_OpenWaitCount = 0;
    m_Canceled = false;
    if (canvas && sortOrder >= 0) canvas->m_SortingOrder = sortOrder;
    ForFields([&](InputField& field) {
        field.m_ContentType = header == eHeaderType::INPUT_PASSWARD ? eContentType::PASSWORD
                              : type == eKeyboardType::NumberPad    ? eContentType::DECIMAL
                              : type == eKeyboardType::ASCIICapable ? eContentType::ALPHANUMERIC
                                                                    : eContentType::STANDARD;
        field.m_CharacterLimit = 9999;
        field.SetText(AsTyped(text));
    });
    m_IsOpen = true;
    if (auto* screen = ScreenBelowAllWindows(); screen && !As<GameUiStackDialog>(screen)) m_Screen = screen;
    Play(eSeSys::WINDOW_OPEN);
    ShowLayout(infoText, headText);
    if (known) Show(m_HeaderText, true, GameTextData::GetTextData(HEADERS[header].text));
    m_BackKey.Set(Late(this, &ComKeyboard::OnClickCancel));
    m_BtnInputResult = eBtnInputResult::NONE;
    m_SecBtnInput = 0;
    m_MouseOverName.clear();
    return true;
}

void ComKeyboard::ShowLayout(const std::string& infoText, const std::string& headText) {
    bool large = m_LayoutNo == AREA5;
    m_BtnSetType = large ? eBtnSetType::LARGE : eBtnSetType::NORMAL;
    Show(SubmitButton(m_BtnSetType), m_UseSubmitButton, false);
    Show(CancelButton(m_BtnSetType), m_UseSubmitButton, false);
    (large ? m_PanelLarge : m_Panel)->SetActive(true);
    auto lines = Now();
    lines.board->SetActive(true);
    lines.field->Owner()->SetActive(true);
    lines.placeholder->SetText(GameTextData::GetTextData(T::INPUT_KEYBOARD_DEF));
    Show(lines.info, true, infoText);
    Show(lines.infoUp, true, headText);
    if (large) {
        auto* rect = m_HeaderText->Owner()->GetRect();
        rect->SetAnchoredPosition(rect->AnchoredPosition() + Vec2{0, LARGE_HEADING_UP});
    }
}

// --- While it is open

std::string ComKeyboard::ChkTextLineMax(const std::string& text, int32_t lines) {
    auto parts = Split(text, '\n');
    if (static_cast<int32_t>(parts.size()) <= lines) return text;
    parts.resize(lines);
    return Join(parts, "\n");
}

void ComKeyboard::Update() {
    if (m_OpenWaitCount > 0) {
        --m_OpenWaitCount;
        return;
    }
    if (!m_IsOpen) return;
    if (m_Screen && *m_Screen != ScreenBelowAllWindows()) {
        m_Callback = nullptr;
        return EndEdit(true);
    }
    bool covered = IsDialogShown();
    if (covered) ForFields([](InputField& field) { field.Unfocus(); });
    m_Canvas->SetEnabled(!covered);
    if (covered) return;

    auto& field = *Now().field;
    if (m_AreaFg) {
        std::string cut = CutUnits(field.Text(), TEXT_LENGTH_MAX);
        if (m_LayoutNo != FIELD) cut = ChkTextLineMax(cut, m_TextLineMax);
        field.SetText(cut);
    }
    if (!m_TextNow.empty()) {
        if (!m_TextComponent)
            m_TextNow = CutUnits(m_TextNow, TEXT_LENGTH_MAX);
        else if (m_TextComponent->Text() != field.Text())
            ForFields([text = field.Text()](InputField& each) { each.SetText(text); });
    }
    if (m_BtnInputResult != eBtnInputResult::NONE) Blink();
}

void ComKeyboard::Blink() {
    m_SecBtnInput += Clock::FrameSeconds();
    bool submitted = m_BtnInputResult == eBtnInputResult::DECIDE;
    bool normal = ToInt(m_SecBtnInput * 1000) % 100 < 50;
    Show(submitted ? SubmitButton(m_BtnSetType) : CancelButton(m_BtnSetType), normal, !normal);
    if (m_SecBtnInput >= PRESSED_SECONDS) EndEdit(!submitted);
}

void ComKeyboard::OnClickSubmit() {
    if (!m_IsOpen || m_BtnInputResult != eBtnInputResult::NONE) return;
    Now().field->Unfocus();
    if (!m_IsOpen) return;
    m_TextNow = Now().field->Text();
    Play(eSeSys::DECIDE);
    m_BtnInputResult = eBtnInputResult::DECIDE;
}
void ComKeyboard::OnClickCancel() {
    if (!m_IsOpen) return;
    Play(eSeSys::CANCEL);
    m_BtnInputResult = eBtnInputResult::CANCEL;
    EndEdit(true);
}

void ComKeyboard::OnValueChanged(const std::string&) {
    auto& field = *Now().field;
    if (!field.Text().empty()) field.SetText(GameNgWord::DeletaSurrogateWord(field.Text()));
}

void ComKeyboard::OnEndEdit(const std::string&) {
    if (!m_IsOpen || IsDialogShown()) return;
    OnValueChanged({});
    auto& field = *Now().field;
    if (Units(field.Text()) > m_TextConfirmMax) field.SetText(CutUnits(field.Text(), m_TextConfirmMax));
    if (m_UseSubmitButton) return;
    m_TextNow = field.Text();
    EndEdit(false);
}

// --- The end

void ComKeyboard::EndEdit(bool canceled) {
    if (!m_IsOpen) return;
    m_IsOpen = false;
    m_Canceled = canceled;
    HideAll();
    // Still registered: who asks for a new panel from inside the callback gets this one, which refuses.
    m_IsOpen = true;
    m_TextNow = MakePlain(m_TextNow);
    if (auto callback = std::exchange(m_Callback, nullptr)) callback(this, {m_TextNow, canceled});
    m_IsOpen = false;
    m_BackKey.Clear();
    if (m_Instance == this) m_Instance = nullptr;
    Owner()->Destroy();
}
void ComKeyboard::OnDestroy() { m_IsOpen = false; }

// --- Settings

std::string ComKeyboard::PlaceholderText() const { return m_PlaceholderField->Text(); }
void ComKeyboard::SetPlaceholderText(const std::string& text) { m_PlaceholderField->SetText(text); }

void ComKeyboard::SetInputArea5WidthScale(float scale) {
    if (!m_Instance) return;
    auto lines = m_Instance->LinesOf(AREA5);
    auto *board = lines.board->GetRect(), *field = lines.field->Owner()->GetRect();
    const float before = field->Width();
    field->SetWidth(board->Width() * (lines.board->LocalScale().x - 0.03f) * scale);
    field->SetAnchoredPosition(field->AnchoredPosition() + Vec2{(field->Width() - before) / 2, 0});  // from the left
}

// --- Beside the fields and buttons

void ComInputCaret::Update() {
    struct Row {
        const char* name;
        float top, scale;
    };
    constexpr Row ROWS[] = {{"InputField", 10, 0.7f}, {"InputArea3", 12, 1}, {"InputArea5", 14, 1}};
    auto* caret = Owner()->FindChild(Owner()->Name() + " Input Caret");
    if (!caret) return;
    for (auto& row : ROWS) {
        if (Owner()->Name() != row.name) continue;
        caret->GetRect()->SetOffsetMin({10, 0});
        caret->GetRect()->SetOffsetMax({-10, row.top});
        caret->SetLocalScale({1, row.scale, 1});
    }
    SetEnabled(false);
}

void ComKeyboardMouseOver::OnPointer(ePointerEvent kind, const PointerData&) {
    auto* panel = ComKeyboard::GetInstance();
    if (!panel) return;
    if (kind == ePointerEvent::ENTER)
        panel->SetMouseOverButtonName(ObjectName());
    else
        panel->SetMouseOutButtonName(ObjectName());
}
