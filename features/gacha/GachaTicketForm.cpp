#include "features/gacha/GachaTicketForm.h"

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/gacha/GachaTickets.h"
#include "presentation/CardItemLayout.h"
#include "ui/OfferWall.h"

using Kind = GachaTickets::Kind;

namespace {
bool HasButtonPanels(int32_t ticketType) {
    return ticketType == Kind::NORMAL_RARE_GACHA || ticketType == Kind::EVENT_RARE_GACHA;
}
}  // namespace

// --- The layouts

Ptr<CardItemLayout> GachaTopAndItemRes::AddIcon(GameUiObject& part, const char* place) {
    auto icon = m_CardItemObj.emplace_back(New<CardItemLayout>());
    icon->SetLayout();
    icon->SetRaycastTarget(false);
    part.SetAddLayout(place, icon->RootLayout());
    return icon;
}
void GachaTopAndItemRes::ContLoad() {
    const bool panels = HasButtonPanels(m_Ticket.ticketType);
    m_UiObject = Part(panels ? "sub_m_gacha_ticket_00" : "sub_m_gacha_ticket_01");
    for (auto& button : m_BtnObject)
        if (panels) button = Part("sub_m_gacha_btn_c1");
}
void GachaTopAndItemRes::ContInit() {
    const bool panels = HasButtonPanels(m_Ticket.ticketType);
    for (size_t i = 0; panels && i < m_BtnObject.size(); ++i) {
        AddIcon(*m_BtnObject[i], "res_card_item_01");
        m_UiObject->SetAddLayout("sub_m_gacha_btn_c1_0" + std::to_string(i), m_BtnObject[i]);
    }
    if (!panels) AddIcon(*m_UiObject, "res_card_item_01");
    AddIcon(*m_UiObject, "res_card_item_03");
    m_UiObject->SetInOutLayer(panels ? "sub_m_gacha_ticket_00_set_m_gacha_ticket_00"
                                     : "sub_m_gacha_ticket_01_set_m_gacha_ticket_01");
}
void GachaTopAndItemRes::Destroy() {
    for (auto& icon : std::exchange(m_CardItemObj, {})) icon->ReleaseLayout();
    GachaRes::Destroy();
}

// --- The form

int32_t GachaTicketUseBaseForm::SeriesOf(int32_t ticketType, int32_t held) {
    return ticketType == Kind::NORMAL_RARE_GACHA && held >= 2 && held < SERIES ? held : SERIES;
}

void GachaTicketUseBaseForm::ContInitStart() {
    const int32_t type = Ticket().ticketType;
    const auto& row = GachaTickets::Of(type);
    auto& ui = UiObject();
    ui.SetActive(true);
    ui.SetText(4, ComMes(common_HeldCount));
    for (int32_t text : {6, 7})
        if (HasButtonPanels(type))
            ui.SetText(text, ComMes(type == Kind::EVENT_RARE_GACHA ? common_DrawWithTicket : common_UseCount));
    ui.SetTextureSlice("img_m_gacha_txt", row.title);
    for (auto [image, picture] : {std::pair{"img_m_gacha_txt_0039", row.more}, {"img_m_gacha_txt_0045", row.special}}) {
        ui.SetImageDisp(image, picture != nullptr);
        if (picture) ui.SetTextureSlice(image, picture);
    }
    if (type == Kind::SELECT_GACHA) ui.SetButtonVisible(eUiBtnType::Btn01, false);  // it brings one chosen card
    ui.AfterClick(Late(this, [this](eUiBtnType button) { Push(button == eUiBtnType::Btn01); }));
    for (size_t i = 0; i < m_Res->m_BtnObject.size(); ++i) {
        auto* button = m_Res->m_BtnObject[i].Get();
        if (!button) continue;
        button->SetActive(true);
        button->SetTextureSlice("img_m_gacha_txt", row.title);
        button->AfterClick(Late(this, [this, i] { Push(i == GachaTopAndItemRes::eBtnKind::REPEAT); }));
    }
    for (auto& icon : m_Res->m_CardItemObj) {
        icon->SetRenderFlgRare(false);
        icon->SetRewardItem(eRewardKind::ITEM, Ticket().itemId);
        icon->SetPicture();
    }
    InfoUpdate();
}

void GachaTicketUseBaseForm::InfoUpdate() {
    constexpr int32_t SHOWN_MAX = 999;
    const int32_t held = GameUser::GetOwnerItemNumFromDbId(Ticket().itemId);
    m_Series = SeriesOf(Ticket().ticketType, held);
    UiObject().SetText(5, held > SHOWN_MAX ? std::to_string(SHOWN_MAX) + "+" : std::to_string(held));
    for (bool series : {false, true}) ShowButton(series, held);
}

void GachaTicketUseBaseForm::ShowButton(bool series, int32_t held) {
    const int32_t price = series ? m_Series : 1;
    const std::string amount = std::to_string(price);
    auto* panel = m_Res->m_BtnObject[series].Get();
    if (panel)
        panel->SetTextureSlice("btn_txt_m_gacha_num", "btn_txt_m_gacha_num_" + ToTextPadded(price, 2), "btn",
                               "con_btn_00");
    auto& ui = panel ? *panel : UiObject();
    ui.SetText(panel || !series ? 0 : 1, held < price ? "<color=red>" + amount + "</color>" : amount);
    ui.SetButtonForceOff(series && !panel ? eUiBtnType::Btn01 : eUiBtnType::Btn00, held >= price);
}

void GachaTicketUseBaseForm::Push(bool series) {
    if (PushGachaBtnFunc) PushGachaBtnFunc(series ? m_Series : 1, Ticket().itemId);
}

// --- The offer wall

void GachaNoahForm::ContInitStart() {
    UiObject().SetActive(true);
    UiObject().OnClick(Late(this, [] { OfferWall::Open(); }));
}
