/*
 * Builds a drop-down list out of scene objects and, in the searchable kind, hides the entries that
 * lack a typed text. Show calls CreateDropdownList and then CreateItem for each option, and Hide
 * ends in DestroyDropdownList, so the derived class adds its search field by extending these
 * steps. Filtering merely switches rows on and off; Update stacks the active ones again and so
 * closes the gaps. The field is added by a task one frame after the list, which may have been
 * closed by then.
 */
#include "devtools/authoring/SearchableDropdown.h"

#include "engine/base/Text.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/TemplateStore.h"
#include "game/GameUpdate.h"

namespace {
constexpr char SEARCH_FIELD[] = "Test/Debug/DropdownInputField";
constexpr float ROW = 36;

// A plain plate with a text on it; its upper left corner is its place.
CanvasText* MakePlate(SceneObject& object, const Color& color, const std::string& caption) {
    auto* rect = object.GetOrAdd<CanvasRect>();
    rect->SetAnchors({0, 1});
    rect->SetPivot({0, 1});
    object.Add<RawImageEx>()->SetColor(color);
    auto* inside = SceneObject::CreateRect("text", &object);
    inside->GetRect()->Fill();
    auto* text = inside->Add<CanvasText>();
    text->SetFontSize(22);
    text->SetAnchor(eTextAnchor::MIDDLE_LEFT);
    // The text lets clicks through, so that they reach the plate behind it.
    text->SetRaycastTarget(false);
    text->SetText(caption);
    return text;
}
}  // namespace

void CanvasDropdown::SetValue(int32_t value) {
    if (value < 0 || value >= static_cast<int32_t>(m_Options.size())) return;
    // The caption is set even if the value stays the same, so choosing the entry that is already
    // current still shows its text.
    if (m_Caption) m_Caption->SetText(m_Options[value]);
    // The new value is stored before the listeners run, so they already see it through Value().
    // They are not called when it is unchanged.
    if (std::exchange(m_Value, value) != value) m_OnValueChanged.Call(value);
}

void CanvasDropdown::Show() {
    if (m_List) return;
    m_List = CreateDropdownList();
    for (int32_t i = 0; i < static_cast<int32_t>(m_Options.size()); ++i) m_Items.push_back(CreateItem(m_List, i));
}
void CanvasDropdown::Hide() {
    if (!m_List) return;
    m_Items.clear();
    // m_List is emptied before the list is destroyed, so IsOpen() is already false while the
    // derived steps run.
    DestroyDropdownList(std::exchange(m_List, nullptr));
}
void CanvasDropdown::OnDestroy() { Hide(); }

// Those that are shown stand below each other.
void CanvasDropdown::Update() {
    // Hidden rows take no room: with the second of three hidden, the others stand at 0 and -36.
    float y = 0;
    for (auto& item : m_Items)
        if (item.object && item.object->ActiveSelf()) {
            item.object->GetRect()->SetAnchoredPosition({0, y});
            y -= ROW;
        }
}

SceneObject* CanvasDropdown::CreateDropdownList() {
    auto* list = SceneObject::CreateRect("Dropdown List", Owner());
    list->GetRect()->SetAnchors({0, 0});
    // Its upper left corner is pinned to the owner's lower left one, so the list hangs below the
    // caption.
    list->GetRect()->SetPivot({0, 1});
    list->GetRect()->SetSizeDelta(Owner()->GetRect()->Size());
    return list;
}
CanvasDropdown::Item CanvasDropdown::CreateItem(SceneObject* list, int32_t option) {
    auto* row = SceneObject::CreateRect("Item " + std::to_string(option), list);
    MakePlate(*row, {0.22f, 0.27f, 0.4f, 1}, " " + m_Options[option]);
    row->GetRect()->SetSizeDelta({list->GetRect()->Size().x, ROW - 2});
    row->Add<CanvasButton>()->m_OnClick.Add([self = Ref<CanvasDropdown>(this), option] {
        if (!self) return;
        self->SetValue(option);
        self->Hide();
    });
    return {row, m_Options[option]};
}
void CanvasDropdown::DestroyDropdownList(SceneObject* dropdownList) {
    if (dropdownList) dropdownList->Destroy();
}

void SearchableDropdown::AddTemplates() {
    TemplateStore::Register(SEARCH_FIELD, [](SceneObject& root) {
        CanvasText* text = MakePlate(root, {0.9f, 0.92f, 1, 1}, "");
        text->SetColor({0, 0, 0, 1});
        root.Add<InputField>()->m_TextComponent = text;
    });
}

SceneObject* SearchableDropdown::CreateDropdownList() {
    SceneObject* list = CanvasDropdown::CreateDropdownList();
    CurrentDropDownObj = list;
    // Developer input is off while the list is open, and DestroyDropdownList turns it on again.
    if (auto* update = GameUpdate::Instance()) update->SetDebugCheatMenuInput(false);
    DropdownItemList.clear();
    StartTask(AddSearchField(list));
    return list;
}
CanvasDropdown::Item SearchableDropdown::CreateItem(SceneObject* list, int32_t option) {
    // The base class keeps its own copy of the item in m_Items. Both refer to the same row, so
    // hiding it here also takes it out of the stacking in Update.
    return DropdownItemList.emplace_back(CanvasDropdown::CreateItem(list, option));
}

Task SearchableDropdown::AddSearchField(Ref<SceneObject> list) {
    co_await NextFrame();
    // The list can vanish during the frame of waiting, so the Ref is tested before the field is
    // placed in it.
    SceneObject* field = list ? TemplateStore::Create(SEARCH_FIELD, list) : nullptr;
    if (!field) co_return;
    const CanvasRect& above = *list->GetRect();
    CanvasRect& rect = *field->GetRect();
    rect.SetAnchorMin(above.AnchorMin());
    rect.SetAnchorMax(above.AnchorMax());
    rect.SetPivot(above.Pivot());
    // Beside the list, so that it covers none of its entries.
    rect.SetSizeDelta({above.Size().x, ROW});
    // For a list 200 wide and 40 high the field goes to (208, 40).
    rect.SetAnchoredPosition({above.Size().x + 8, above.Size().y});
    SearchInputField = field->Get<InputField>();
    m_EndEdit = SearchInputField->m_OnEndEdit.Add([self = Ref<SearchableDropdown>(this)](const std::string& text) {
        if (self) self->OnEndEdit(text);
    });
}
void SearchableDropdown::DropSearchField() {
    // The listener is removed by the number that Add returned, before the reference to the field
    // is dropped.
    if (SearchInputField) SearchInputField->m_OnEndEdit.Remove(m_EndEdit);
    SearchInputField = nullptr;
}

void SearchableDropdown::UpdateDropdownItemListView(const std::string& text) {
    const std::string wanted = Trim(text);
    // An empty text is found in every caption, so clearing the field brings all rows back. Upper
    // and lower case are told apart.
    for (auto& item : DropdownItemList)
        if (item.object) item.object->SetActive(item.caption.find(wanted) != std::string::npos);
}

void SearchableDropdown::DestroyDropdownList(SceneObject* dropdownList) {
    DropdownItemList.clear();
    if (auto* update = GameUpdate::Instance()) update->SetDebugCheatMenuInput(true);
    DropSearchField();
    // Last, since the field is a child of the list and is still needed by the step before.
    CanvasDropdown::DestroyDropdownList(dropdownList);
}
void SearchableDropdown::OnDestroy() {
    DropSearchField();
    DropdownItemList.clear();
    // Hides a list that is still open, which runs DestroyDropdownList once more; the steps above
    // can be repeated, as the field is null by then.
    CanvasDropdown::OnDestroy();
}
