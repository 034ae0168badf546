#include "features/status/UseItemListCell.h"

#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/status/UseItemKinds.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeUtil.h"

namespace {
constexpr eUiBtnType BUTTON = eUiBtnType::Btn00;
void SetButton(GameUiObject& panel, const std::string& label, const char* picture) {
    panel.SetBtnText(BUTTON, label);
    panel.SetTextureSlice("layer", picture, "btn_txt");
}
}  // namespace

void UseItemListCell::Create(const ScrollValue& option) {
    if (auto* type = option.Get<eUseType>()) m_UseType = *type;
    m_PanelObject = CreateUi(UI_ITEM_PATH);
    m_PanelDiaObject = CreateUi(UI_DIA_PATH);
    m_UiObject = m_PanelObject;
    m_ItemLayout = New<CardItemLayout>();
    m_ItemLayout->SetLayout();
    const Vec2 size = UiScrollCell::GetSize();
    m_PanelSizeX = size.x / 2, m_PanelSizeY = m_LayoutSizeY = size.y;
    for (auto* panel : {m_PanelObject.Get(), m_PanelDiaObject.Get()}) panel->SetImageDisp("col", false);
}
bool UseItemListCell::IsReady() { return m_PanelObject->ChkInitLayout() && m_PanelDiaObject->ChkInitLayout(); }
void UseItemListCell::Release() {
    UiScrollCell::Release();
    m_PanelObject = nullptr;
    UtilGame::SafeRelease(m_PanelDiaObject);
    if (m_ItemLayout) m_ItemLayout->ReleaseLayout();
}
Vec2 UseItemListCell::GetSize() { return {m_PanelSizeX, m_LayoutSizeY}; }
void UseItemListCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    for (auto* panel : {m_PanelObject.Get(), m_PanelDiaObject.Get()})
        scrollSupport->AddView(panel->Root(), offsetX, offsetY);
}
void UseItemListCell::Hide() {
    for (auto* panel : {m_PanelObject.Get(), m_PanelDiaObject.Get()})
        if (panel) panel->SetActive(false);
}
void UseItemListCell::SetClickEvent(ClickEvent onClickEvent) {
    auto clicked = [self = Ref<UseItemListCell>(this), onClickEvent](UiButtonAnimeBase*,
                                                                     const UiButtonAnimeEventArgs&) {
        if (self && self->m_Row) onClickEvent(self->m_Row);
    };
    for (auto* panel : {m_PanelObject.Get(), m_PanelDiaObject.Get()}) panel->OnClick(clicked);
}
void UseItemListCell::SetActive(bool active) {
    for (auto* panel : {m_PanelObject.Get(), m_PanelDiaObject.Get()})
        if (active)
            panel->SetButtonTouchEnableTempRecover();
        else
            panel->SetButtonTouchEnableTempOff();
}

void UseItemListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = item.Get<const sShowParam*>();
    if (!row) return;
    m_Row = *row;
    m_LayoutSizeY = m_PanelSizeY;
    if (auto* line = (*row)->LineObj.Get()) {
        line->SetActive(true);
        UpdateOffset(scrollRect, line->Root(), offsetX, offsetY);
        m_LayoutSizeY += LINE_SIZE, offsetY += LINE_SIZE;
    }
    const bool plain = !(*row)->CustomData && m_Row->Item.kind != eRewardKind::MAG_STONE;
    GameUiObject& panel = plain ? *m_PanelObject : *m_PanelDiaObject;
    panel.SetAddLayout("res_card_item_00", m_ItemLayout->RootLayout());
    (plain ? m_PanelDiaObject : m_PanelObject)->SetActive(false);
    panel.SetActive(true);
    m_ItemLayout->SetRewardItem(m_Row->Item.kind, m_Row->Item.value);
    if ((*row)->CustomData)
        ShowCustom(*(*row)->CustomData);
    else if (plain)
        ShowItem();
    else
        ShowStones();
    UpdateOffset(scrollRect, panel.Root(), offsetX, offsetY);
}

void UseItemListCell::ShowCustom(const sCustomItem& row) {
    auto& panel = *m_PanelDiaObject;
    for (auto [text, line] : {std::pair{0, &row.Txt0}, {1, &row.Txt1}, {2, &row.Txt2}}) panel.SetText(text, *line);
    m_ItemLayout->SetItemNumTxt(row.NumTxt);
    SetButton(panel, row.BtnTxt, row.Enabled ? "btn_txt_c_win_use_s" : "btn_txt_c_win_buy_s");
    panel.SetButtonEnableTouchAndGray(BUTTON, row.Enabled);
}

void UseItemListCell::ShowStones() {
    auto& panel = *m_PanelDiaObject;
    const auto& kind = UseItemKind::Of(m_UseType);
    const int32_t cost = kind.StoneCost(), held = GameUser::AllStone();
    const bool buff = m_UseType == eUseType::SCOUT_ARENA_GUILD_BUFF;
    panel.SetText(0, GameParam::GetRewardNameFromRewardKind(m_Row->Item.kind, m_Row->Item.value, true));
    panel.SetText(1, "");
    panel.SetText(2, buff ? GameMessage::GetUiMes(ui_ScoutArena_GuildBuff05, {cost})
                          : GameMessage::GetComMes(common_UseDiamondName001, {cost, kind.Name()}));
    m_ItemLayout->SetItemNumTxt(
        GameMessage::GetComMes(common_ItemNum, {held < 1000 ? TextArg(held) : TextArg("999+")}));
    const bool enough = held >= cost;
    SetButton(panel, GameMessage::GetUiMes(enough ? ui_ItemUse : ui_ItemBuy),
              enough ? "btn_txt_c_win_use_s" : "btn_txt_c_win_buy_s");
    panel.SetButtonEnableTouchAndGray(BUTTON, true);
}

void UseItemListCell::ShowItem() {
    auto& panel = *m_PanelObject;
    const auto kind = static_cast<eRewardKind>(m_Row->Item.kind);
    panel.SetText(0, GameParam::GetRewardNameFromRewardKind(kind, m_Row->Item.value, true));
    panel.SetText(1, "");
    m_ItemLayout->SetItemNumTxt(GameMessage::GetComMes(
        common_ItemNum, {HomeUtil::GetRewardHaveNumText(kind, m_Row->Item.value).value_or("0")}));
    panel.SetBtnText(BUTTON, GameMessage::GetUiMes(ui_ItemUse));
    panel.SetButtonForceOff(BUTTON, HomeUtil::GetRewardNumNow(kind, m_Row->Item.value) > 0);
}
