#pragma once
#include "features/cards/AllListCells.h"

// What the lists of the screens that change and strengthen equipment consist of: panels that can be chosen, and tell
// more when they are held.
class EquipPanelCell : public AllEquipListCell {
public:
    using SelectUnitAction2 = std::function<bool(int64_t id, bool select, bool playSe, bool force)>;

    Vec2 GetSize() override { return AllEquipListCell::GetSize() - Vec2{1, 0}; }
    void StartInAnime() { StartInAnim(false); }
    void StartOutAnime() { StartOutAnim(false); }
    void SetEnable(bool enable);
    bool IsSelect() const;
    void SetSelectState(bool select);  // only its mark
    virtual void SetSelectStateClear();
    void SetRaycastTargetTemp(bool on);

protected:
    virtual void OpenStatus() = 0;
    void ShowPanel(ScrollArea* scrollRect, bool shown, const SelectUnitAction2& select, float x, float y);
    void CallbackMaterialBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    bool m_Enable = true;

private:
    float m_UiCardLongPressTimer = 0;
};

// A piece of the player's equipment.
class EquipCellBase : public EquipPanelCell {
public:
    struct EquipValue {
        int64_t userEquipid = -1;  // below 1: nothing
        bool m_Enable = true, m_Select = false;
        SelectUnitAction2 SelectAction2;
    };
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) override;
    bool IsHeld() const override { return m_userEquipid > 0; }
    void ChangeEquipId(int64_t id);  // draws it anew
    int64_t EquipId() const { return m_userEquipid; }

protected:
    void OpenStatus() override { OpenWindow(true, false); }
    void OpenWindow(bool strengthen, bool releasePotential) const;
    int64_t m_userEquipid = -1;
};
class EquipChangeCell : public EquipCellBase {
    void OpenStatus() override { OpenWindow(true, true); }
};
class EquipStrenghtenCell : public EquipCellBase {
    void OpenStatus() override { OpenWindow(false, false); }
};

// An item that strengthens equipment, with the number that is left.
class EquipStrenghtenItemCell : public EquipPanelCell {
public:
    struct PanelItemValue {
        int32_t m_Id = -1;
        bool m_Enable = true, m_Select = false;
        int32_t m_SelectCount = 0;
        SelectUnitAction2 SelectAction;
    };
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) override;
    bool IsHeld() const override { return m_ItemId > 0; }
    void ChangeItemId(int32_t id);
    void SetSelectState(bool select, int32_t selectCount);
    void SetSelectStateClear() override;
    int32_t ItemId() const { return m_ItemId; }

private:
    void OpenStatus() override;
    int32_t m_ItemId = -1;
};
