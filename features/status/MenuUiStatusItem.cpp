#include "features/status/MenuUiStatusItem.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "features/home/UserItemAccess.h"
#include "features/status/MenuFormUiStatusItem.h"

MenuUiStatusItem::MenuUiStatusItem() { m_Living.Add(this); }
MenuUiStatusItem::~MenuUiStatusItem() = default;
void MenuUiStatusItem::ContRelease() {
    m_Living.Remove(this);
    StatusWindowMenu::ContRelease();
}

void MenuUiStatusItem::ComInsert() {
    // Another player's login has cleared them.
    if (!m_NeedUpdateGetItemDtlListFlag && GameUser::m_itemDtlList && !GameUser::m_itemDtlList->empty()) return;
    ComCreate<ItemGetItemDtlListComAccess>()->m_AfterTask = [] { m_NeedUpdateGetItemDtlListFlag = false; };
}

void MenuUiStatusItem::Open(int32_t dataID, bool isEnableUseBtn, eCanvasType canvasType, bool isQuestInfo) {
    m_ItemId = dataID, m_IsEnableUseBtn = isEnableUseBtn, m_CanvasType = canvasType;
    auto* item = GameParam::GetItemFromDataIdOrNull(dataID);
    const eInfoType type = isQuestInfo && (!item || item->GetParam(ParamItem::GET_PLACE) != ParamItem::eGetPlace::NONE)
                               ? eInfoType::DROP_QUEST
                               : eInfoType::NORMAL;
    if (std::exchange(m_infoType, type) != type) {
        if (auto res = std::exchange(m_Res, nullptr)) ResRemove(res);
        if (auto form = std::exchange(m_Form, nullptr)) FormRemove(form);
    }
    RequestOpen();
}

void MenuUiStatusItem::SetInitUpdateAct(std::function<void()> act) {
    m_UpdateAct = std::move(act);
    if (m_Form) m_Form->m_UpdateAct = m_UpdateAct;
}

void MenuUiStatusItem::CreateRes() {
    StatusWindow::CreateRes();
    m_Res->m_infoType = m_infoType;
}
void MenuUiStatusItem::CreateForm() {
    StatusWindow::CreateForm();
    m_Form->m_infoType = m_infoType;
    m_Form->m_UpdateAct = m_UpdateAct;
    m_Form->NetUseItemAccess = [self = Ref<MenuUiStatusItem>(this)](int32_t item, int32_t count, int16_t type,
                                                                    std::function<void()> completed) {
        if (!self) return;
        self->ComCreate<UserItemUseUserItemCom>()->SetUseItemData(item, count, type, [self, completed] {
            if (completed) completed();
            if (self && self->m_Form) self->m_Form->m_ActiveWindow = false;
        });
    };
}
void MenuUiStatusItem::OpenForm() { m_Form->Open(m_ItemId, m_IsEnableUseBtn, m_CanvasType); }
