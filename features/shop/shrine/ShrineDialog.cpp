#include "features/shop/shrine/ShrineDialog.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameUser.h"
#include "features/shop/shrine/ShrineMenu.h"
#include "game/UtilGame.h"

using Btn = eUiBtnType_;

void ShrineDialogForm::Fill() {
    m_ItemLayout = New<CardItemLayout>();
    m_ItemLayout->SetLayout();
    const auto* item = GameParam::GetItemFromDataId(ShrineMenu::OFFERING_ITEM_ID);
    const int32_t held = GameUser::GetOwnerItemNumFromDbId(ShrineMenu::OFFERING_ITEM_ID);
    auto& window = Window();
    window.SetBtnText(Btn::Yes, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_YES));
    window.SetBtnText(Btn::No, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_NO));
    for (auto hidden : {Btn::Ok, Btn::Close}) window.SetButtonVisible(hidden, false);
    window.SetButtonEnableTouch(Btn::Scr, false);
    window.SetText(0, UiMes(ui_ShrineDialogConfirm));
    window.SetText(1, item->m_Name);
    window.SetText(2, item->m_Content + UiMes(ui_LearnSkillHaveItem, {held, std::max(held - 1, 0)}));
    window.SetText(3, ComMes(common_BattleResultButtonComfirm));
    window.SetText(4, UiMes(ui_ShrineDialogCaution));
}
void ShrineDialogForm::FillList() {
    m_ItemLayout->SetItemId(ShrineMenu::OFFERING_ITEM_ID);
    Window().SetAddLayout("res_card_item_00", m_ItemLayout->RootLayout());
}
void ShrineDialogForm::ContRelease() {
    UtilGame::SafeRelease(m_ItemLayout);
    HomeWindowForm::ContRelease();
}

// The offering is made once the window has gone.
void ShrineDialogForm::PushBtn(eUiBtnType type) {
    if (type != Btn::Yes && type != Btn::No) return;
    if (type == Btn::Yes) Gone = std::move(m_Act);
    Close();
}
