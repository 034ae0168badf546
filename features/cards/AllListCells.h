#pragma once
#include "features/cards/MenuListStack.h"
#include "framework/screen/UiButtonTypes.h"
#include "presentation/CardILayoutBase.h"
#include "ui/UiScrollListBase.h"

class CardILayout;
class CardItemLayout;
class ListPanelItemLayout;
class ListPanelUnit01Layout;

// The cells of the shared card list. Each has a panel and keeps it from screen to screen, so each beginning only makes
// what is missing. A cell shows nothing before its way in.
class AllListCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void SetTouchActive(bool active) override;
    // True when there is something to be seen.
    virtual bool StartInAnim(bool no_anim_flg);
    void StartOutAnim(bool no_anim_flg);
    bool IsPlayAnime() const;
    bool IsInit() const { return m_isInit; }  // it has shown an entry, or passed one over
    virtual bool IsHeld() const = 0;          // it has an entry to show
    SceneObject* GetPanelObject() const;
    // Into another element, beside a list.
    void ConnectGameUiObject(GameUiObject* parent, const char* place);

protected:
    explicit AllListCell(std::string layer) : m_PanelLayer(std::move(layer)) {}
    bool MakePanel(const char* path);  // false: it was there
    void Place(ScrollArea* scrollRect, float x, float y) {
        if (scrollRect) UpdateOffset(scrollRect, x, y);
    }
    std::string m_PanelLayer;
    bool m_isOpen = false, m_isInit = false;
    Vec2 m_Size;
};

// One character.
class AllCardListCell : public AllListCell {
public:
    static constexpr const char *UI_UNIT00_PANEL_PATH = "Layout/mw_list/sub_mw_list_panel_unit_00_layout_root",
                                *UI_HELPER_PANEL_PATH = "Layout/mw_list/sub_m_quest_helper_panel_layout_root";
    struct PanelUnit01Value {
        Ref<ListPanelUnit01Layout> root;  // which showed it last
        int32_t id = -1;
        int64_t m_DbId = -1, m_CompareUnitDbid = -1;
        CardILayoutBase::eDispStatusType m_PanelDispType = CardILayoutBase::eDispStatusType::NONE;
        bool m_Enable = true, m_NewFlag = true;
        std::function<void()> SelectUnitAction;
        std::function<bool(int64_t dbid, bool select, bool playSe, bool force)> SelectUnitAction2;
        UiButtonHandler UpdateAct;
        std::function<bool(int64_t dbid)> CheckEnableAction, CheckSameCharacterAction, CheckSameGroupCharacterAction;
    };
    using Value = std::shared_ptr<PanelUnit01Value>;

    AllCardListCell();
    void Create(const ScrollValue& option) override;  // the tab
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return m_Size; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& value, float x, float y) override;
    void Hide() override;
    bool IsHeld() const override { return m_dbId > 0; }
    ListPanelUnit01Layout* GetPanelLayout() const;
    CardILayout* GetCardLayout() const { return m_CardLayout; }

    void ConnectCard();
    void ClearDispType();
    void SetOugiDispFlag(bool flag);
    void UpdatePanel();
    void InitAnimCnt() { m_Cnt = 0; }
    int32_t GetCnt() const { return m_Cnt; }
    int64_t m_dbId = -1;

private:
    Ptr<CardILayout> m_CardLayout;
    MenuListStack::eBtnTab m_BtnTab = MenuListStack::eBtnTab::NONE;
    int32_t m_Cnt = 0;
};

// One piece of equipment.
class AllEquipListCell : public AllListCell {
public:
    static constexpr const char* UI_ITEM_PANEL_PATH = "Layout/mw_list/sub_mw_list_panel_item_layout_root";
    struct PanelItemValue {
        Ref<ListPanelItemLayout> root;  // which showed it last
        int64_t id = -1;                // 0: an empty place
        int32_t m_SaleNum = -1, offset = 0;
        bool m_Enable = true;
        std::function<void()> SelectAction, DecNumAction;
        std::function<bool(int64_t id, bool select, bool playSe, bool force)> SelectAction2;
        UiButtonHandler UpdateAct;
        int32_t index = -1;  // its place in the list, by which its button is known
    };
    using Value = std::shared_ptr<PanelItemValue>;

    AllEquipListCell();
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return m_Size; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& value, float x, float y) override;
    bool IsHeld() const override { return m_EquipId > 0; }
    ListPanelItemLayout* GetPanelLayout() const;
    void ConnectCard();
    void SetTouchEnable(bool enable);

protected:
    Ptr<CardItemLayout> m_CardLayout;

private:
    int64_t m_EquipId = -1;
};

// One item, with the title of its category above the first one.
class AllItemListCell : public AllEquipListCell {
public:
    static constexpr float PANEL_SIZE_X = 160, PANEL_SIZE_Y = 160, TITLE_SIZE_Y = 48;
    ENUM(eDispStatus, NONE, ANIME, FORCE_DISP);
    struct PanelItemValue {
        Ref<ListPanelItemLayout> root;
        Ref<GameUiObject> title_obj;
        int32_t id = -1;  // below 1: a gap
        int32_t m_SaleNum = -1, offset = 0;
        bool m_Enable = true;
        std::function<void()> SelectAction, DecNumAction;
        UiButtonHandler UpdateAct;
    };
    using Value = std::shared_ptr<PanelItemValue>;

    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override { return {PANEL_SIZE_X, PANEL_SIZE_Y + m_Offset * TITLE_SIZE_Y}; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& value, float x, float y) override;
    void Hide() override;
    void Reset() { Hide(); }
    bool StartInAnim(bool no_anim_flg) override;
    bool IsHeld() const override { return m_ItemId > 0; }
    int32_t GetItemId() const { return m_ItemId; }
    static std::string TitleText(int32_t category);

private:
    Ref<LayoutUGUIScrollSupport> m_ScrollSupport;
    Ref<GameUiObject> m_TitleObject;
    float m_Offset = 0;
    int32_t m_ItemId = -1;
    eDispStatus m_DispFlag = eDispStatus::NONE;
};

// One character with what it wears.
class AllEquipUnitListCell : public AllListCell {
public:
    static constexpr const char* UI_EQUIP_PANEL_PATH = "Layout/mw_list/sub_mw_list_panel_equ_layout_root";
    static constexpr int32_t EQUIP_ITEM_NUM = 3;  // weapon, armour, accessory
    struct PanelEquipUnitValue {
        AllCardListCell::Value m_panelUnitValue;
        std::vector<AllEquipListCell::Value> m_panelItemValueList;
    };
    using Value = std::shared_ptr<PanelEquipUnitValue>;

    AllEquipUnitListCell() : AllListCell("sub_mw_list_panel_equ_set_mw_list_panel_equ") {}
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return m_Size; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& value, float x, float y) override;
    void SetTouchActive(bool active) override;
    bool IsHeld() const override { return m_dbId > 0; }
    AllCardListCell* CardCell() const { return m_CardListCell; }
    void ClearDispType() { m_CardListCell->ClearDispType(); }
    void InitAnimCnt() { m_CardListCell->InitAnimCnt(); }
    void SetEnableTouch(bool enable);

private:
    Ptr<AllCardListCell> m_CardListCell;
    std::vector<Ptr<AllEquipListCell>> m_EquipListCells;
    int64_t m_dbId = -1;
    bool m_isConnected = false;  // the cells of the character and its equipment stand in the panel
};
