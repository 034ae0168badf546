#pragma once
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/InputField.h"

// A caption that opens a list below itself, from which one entry is chosen.
class CanvasDropdown : public Component, public PointerHandler {
public:
    struct Item {
        Ref<SceneObject> object;
        std::string caption;
    };
    Ref<CanvasText> m_Caption;
    std::vector<std::string> m_Options;
    Listeners<int32_t> m_OnValueChanged;

    int32_t Value() const { return m_Value; }
    void SetValue(int32_t value);
    bool IsOpen() const { return m_List; }
    void Show();
    void Hide();

    bool Handles(ePointerEvent kind) const override { return kind == ePointerEvent::CLICK; }
    void OnPointer(ePointerEvent, const PointerData&) override { IsOpen() ? Hide() : Show(); }
    void Update() override;

protected:
    virtual SceneObject* CreateDropdownList();
    virtual Item CreateItem(SceneObject* list, int32_t option);
    virtual void DestroyDropdownList(SceneObject* dropdownList);
    void OnDestroy() override;

private:
    Ref<SceneObject> m_List;
    std::vector<Item> m_Items;
    int32_t m_Value = 0;
};

// One with a field above its open list: entries without the text that was typed there are hidden.
class SearchableDropdown : public CanvasDropdown {
public:
    static void AddTemplates();

    Ref<InputField> SearchInputField;  // while the list is open
    std::vector<Item> DropdownItemList;
    Ref<SceneObject> CurrentDropDownObj;

    void OnEndEdit(const std::string& text) { UpdateDropdownItemListView(text); }
    void UpdateDropdownItemListView(const std::string& text);

protected:
    SceneObject* CreateDropdownList() override;
    Item CreateItem(SceneObject* list, int32_t option) override;
    void DestroyDropdownList(SceneObject* dropdownList) override;
    void OnDestroy() override;

private:
    Task AddSearchField(Ref<SceneObject> list);
    void DropSearchField();
    int32_t m_EndEdit = 0;
};
