#pragma once
#include "features/status/MenuUiStatusItem.h"
#include "net/CommandCom.h"
#include "net/CommonAccess.h"
#include "ui/UiScrollListBase.h"
#include "ui/UseCountWindow.h"
#include "ui/home/HomeResBase.h"

class CardItemLayout;
class CardWideItemLayout;
class ParamItem;
class UiScrollList;

class MenuResUiStatusItem : public HomeResBase, public MenuUiStatusItemTypes {
public:
    static constexpr const char *LAYOUT_PATH_WINDOW = "Layout/mw_status/root_mw_status_item_layout_root",
                                *LAYOUT_PATH_WINDOW_2 = "Layout/mw_status/root_mw_status_item2_layout_root",
                                *SELECT_WINDOW = "Layout/c_win/root_c_win_item_layout_root";
    void ContLoad() override;
    void Destroy() override;
    void CreateSelectItemWindow();  // this one and the one to choose how many to use, when they are first needed
    bool IsUseLayoutReady() const;

    eInfoType m_infoType = eInfoType::NORMAL;
    Ptr<GameUiObject> m_UiWindowObject, m_SelectLayout, m_UseLayout;
    Ptr<CardItemLayout> m_CardItemLayout, m_SelectItemLayout, m_UseItemLayout;
    Ptr<CardWideItemLayout> m_CardWidePlateItemLayout, m_CardWideStampItemLayout;
};

// A place where the item can be had.
class ItemDropDtlCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};

class MenuFormUiStatusItem : public StatusWindowForm, public MenuUiStatusItemTypes {
public:
    ENUM(eText, NONE, NAME, CONTENT, GET_PLACE_TITLE, NONE2, HEADER);
    ENUM(eScrollStep, LOAD, SET_ITEM, END);
    ENUM(eLayoutStep, NONE, RES_CREATE, FORM_CREATE, END);
    ENUM(eUseType, USE, STAMINA_MAX_UP, BP_MAX_UP);
    static constexpr int32_t STAMINA_LIMIT = 999;

    void SetRootLayout(ResBase* res) override { m_ResBase = As<MenuResUiStatusItem>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    GameUiObject* Window() override { return m_ResBase ? m_ResBase->m_UiWindowObject.Get() : nullptr; }
    void Open(int32_t dataID, bool isEnableUseBtn, eCanvasType canvasType);
    void Close() override;
    bool CheckClose() override;

    eInfoType m_infoType = eInfoType::NORMAL;
    std::function<void(int32_t itemId, int32_t count, int16_t useType, std::function<void()> completed)>
        NetUseItemAccess;
    std::function<void()> m_UpdateAct;
    const Ptr<UseCountWindow> m_Count = New<UseCountWindow>();

private:
    ENUM(eShown, NOTHING, MAIN, SELECT, USE);
    GameUiObject* Layout(eShown which) const;
    void Switch(eShown to);  // the windows take turns
    void FillWindow(const ParamItem& item, eCanvasType canvasType);
    void SetDropList();
    void CallbackWindowBtnAnimEnd(eUiBtnType type);
    void CallbackSelectBtnAnimEnd(eUiBtnType type);
    void Transit();
    void OpenUse();
    void SetUpUse();
    void ShowUse();
    void Use(int32_t count, eUseType type);
    void UpdateUseItemText();
    int32_t Amount() const;  // that one item restores

    Ref<MenuResUiStatusItem> m_ResBase;
    Ref<UiScrollList> m_ScrollList;
    int32_t m_ItemId = -1;
    eLayoutStep m_LayoutStep = eLayoutStep::NONE;
    eScrollStep m_ScrollStep = eScrollStep::LOAD;
    eShown m_Shown = eShown::NOTHING;
};

// Asks once where items can be had.
struct ItemGetItemDtlListAccess : Access<NetUserItemGetItemDtlList> {
    ItemGetItemDtlListAccess();
};
class ItemGetItemDtlListComAccess : public CommonAccessCom {
protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<ItemGetItemDtlListAccess>(); }
};
