#pragma once
#include "features/status/StatusWindowMenu.h"
#include "framework/util/OfPlayer.h"

class MenuFormUiStatusItem;
class MenuResUiStatusItem;

struct MenuUiStatusItemTypes {
    ENUM(eInfoType, NORMAL, DROP_QUEST);  // DROP_QUEST: with the places where the item can be had
};

// The window about an item: what it is, how many the player has, and a way to use it or to get more.
class MenuUiStatusItem : public StatusWindow<MenuResUiStatusItem, MenuFormUiStatusItem>, public MenuUiStatusItemTypes {
public:
    MenuUiStatusItem();
    ~MenuUiStatusItem() override;
    static MenuUiStatusItem* Instance() { return m_Living.Newest(); }

    void Open(int32_t dataID, bool isEnableUseBtn, eCanvasType canvasType, bool isQuestInfo);
    void SetInitUpdateAct(std::function<void()> act);  // after an item was used

    void ComInsert() override;
    void ContRelease() override;

    static inline OfPlayer<bool> m_NeedUpdateGetItemDtlListFlag = true;  // the places are still to be asked for

private:
    void CreateRes() override;
    void CreateForm() override;
    void OpenForm() override;

    static inline LivingMenus<MenuUiStatusItem> m_Living;
    std::function<void()> m_UpdateAct;
    int32_t m_ItemId = -1;
    bool m_IsEnableUseBtn = false;
    eCanvasType m_CanvasType = eCanvasType::NONE;
    eInfoType m_infoType = eInfoType::NORMAL;
};
