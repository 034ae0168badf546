#include "features/gacha/GachaTopForm.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/gacha/GachaLayoutForm.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiButtonAnimeBase.h"

using Types = MenuGacha2Types;

void GachaTopRes::ContLoad() {
    m_UiObject = Part("sub_m_gacha_top_00");
    for (auto& button : m_BtnObject) {
        button.on = Part("sub_m_gacha_btn_go");
        button.off = Part("sub_m_gacha_btn_go_off");
        for (auto* icon : {&button.iconOn, &button.iconOff}) {
            *icon = New<CardItemLayout>();
            (*icon)->SetLayout();
        }
    }
}
void GachaTopRes::ContInit() {
    for (size_t i = 0; i < m_BtnObject.size(); ++i) {
        auto& button = m_BtnObject[i];
        for (auto [part, icon] :
             {std::pair{button.on.Get(), button.iconOn.Get()}, {button.off.Get(), button.iconOff.Get()}}) {
            icon->SetRenderFlgRare(false);
            icon->SetRaycastTarget(false);
            part->SetAddLayout("res_card_item_01", icon->RootLayout());
            m_UiObject->SetAddLayout("sub_m_gacha_btn_go_0" + std::to_string(i), part);
        }
    }
    m_UiObject->SetInOutLayer("sub_m_gacha_top_00_set_m_gacha_top_00");
}
void GachaTopRes::Destroy() {
    for (auto& button : m_BtnObject)
        for (auto* icon : {button.iconOn.Get(), button.iconOff.Get()})
            if (icon) icon->ReleaseLayout();
    GachaRes::Destroy();
}

GachaTopForm::eLook GachaTopForm::LookOf(const Types::sGachaList& lineup, const GachaPrice& price, int32_t held,
                                         bool series) {
    const int32_t draws = series ? price.draws : 1, left = lineup.IsBox() ? lineup.boxGachaData[0].boxCount : draws;
    if ((series ? lineup.seriesPropriety : lineup.singlePropriety) != 1 || lineup.ticketType == TICKETS_ONLY)
        return eLook::HIDDEN;
    if (series && draws < 1) return eLook::HIDDEN;
    if (series && draws < 2) return lineup.IsBox() ? eLook::HIDDEN : eLook::ON_GREY;
    if ((lineup.maxCount > 0 && lineup.execCount >= lineup.maxCount) || left < 1) return eLook::OFF_GREY;
    if (held >= price.Of(draws)) return eLook::ON;
    return GachaMoney::Of(lineup).IsStone() ? eLook::SHORT : eLook::ON_GREY;
}

void GachaTopForm::ContInitStart() {
    auto& ui = *m_Res->m_UiObject;
    ui.SetActive(true);
    ui.AfterClick(Late(this, &GachaTopForm::PushBtn));
    for (size_t i = 0; i < m_Res->m_BtnObject.size(); ++i)
        for (auto& part : {m_Res->m_BtnObject[i].on, m_Res->m_BtnObject[i].off}) {
            part->SetText(1, ComMes(common_Draw));
            part->AfterClick(Late(this, [this, i] {
                if (PushGachaBtnFunc) PushGachaBtnFunc(i == 0 ? 1 : m_Price.draws);
            }));
        }
}

void GachaTopForm::InfoUpdate(Lineup lineup, GachaPictures* pictures) {
    m_Lineup = std::move(lineup);
    m_Price = GachaPrice::Of(*m_Lineup, GachaMoney::Of(*m_Lineup).Held());
    auto& ui = *m_Res->m_UiObject;
    m_Banner.Setup(&ui, pictures);
    if (auto* banner = ui.GetButton(eUiBtnType::Btn04))
        banner->SetCallbackDown(Late(this, [this] {
            if (!IsFirstDrawGuided()) m_Banner.Touched();
        }));
    m_Banner.Show({m_Lineup->imageFileName1, m_Lineup->imageFileName2, m_Lineup->imageFileName3});
    const bool featured =
        std::ranges::any_of(m_Lineup->pickupCharaList, [](auto& one) { return one.mCharacterId > 0; });
    ui.SetButtonVisible(eUiBtnType::Btn01, GachaPictures::IsName(m_Lineup->gachaUrl));
    ui.SetButtonVisible(eUiBtnType::Btn02, featured);
    const bool single = ShowButton(false), series = ShowButton(true);
    const char* place = single == series ? "st_wait" : single ? "st_single" : "st_series";
    ui.SetLayerAnime("sw_anim_m_gacha_draws", place, place, false);
    ShowTexts();
    ShowChance(GachaLayoutForm::IsChanceTime(*m_Lineup));
}

bool GachaTopForm::ShowButton(bool series) {
    const auto& button = m_Res->m_BtnObject[series];
    const auto money = GachaMoney::Of(*m_Lineup);
    const eLook look = LookOf(*m_Lineup, m_Price, money.Held(), series);
    const bool on = look == eLook::ON || look == eLook::ON_GREY;
    button.on->SetActive(on);
    button.off->SetActive(look != eLook::HIDDEN && !on);
    if (look == eLook::HIDDEN) return false;
    auto& part = *(on ? button.on : button.off);
    auto& icon = *(on ? button.iconOn : button.iconOff);
    part.SetButtonForceOff(eUiBtnType::Btn00, look == eLook::ON || look == eLook::SHORT);

    const int32_t price = m_Price.Of(series ? 2 : 1), draws = series ? m_Price.draws : 1;
    const std::string amount = UtilGame::GetNumberMsgComma(price);
    part.SetText(0, look == eLook::ON         ? amount
                    : look == eLook::SHORT    ? "<color=red>" + amount + "</color>"
                    : look == eLook::OFF_GREY ? "<color=#a0a0a0>" + amount + "</color>"
                                              : "<color=#a01111ff>" + amount + "</color>");
    part.SetLayerDisp("m_gacha_btn_txt_00", price > 0, false);
    part.SetLayerDisp("m_gacha_btn_txt_01", price <= 0, false);
    icon.SetRewardItem(price > 0 ? money.Kind() : eRewardKind::NONE, money.Value());
    icon.RootLayout()->SetActive(price > 0);
    const int32_t shown = draws >= 1 && draws <= 9 ? draws : 10;
    for (const char* face : {"btn", "btn_ef"})
        part.SetTextureSlice("btn_txt_m_gacha_num", "btn_txt_m_gacha_num_" + ToTextPadded(shown, 2), face,
                             "con_btn_00");

    const int32_t saved = !series || IsFirstDrawGuided()   ? 0
                          : m_Lineup->seriesFirstFlg == 1  ? m_Lineup->cost2 - m_Lineup->firstCost2
                          : m_Lineup->seriesGvgWinFlg == 1 ? m_Lineup->cost2 - m_Lineup->gvgWinCost2
                                                           : 0;
    part.SetText(3, saved > 0 ? ComMes(common_Discount, {UtilGame::GetNumberMsgComma(saved), money.Unit()}) : "");
    part.SetImageDisp("img_m_gacha_otoku", saved > 0);
    return true;
}

void GachaTopForm::ShowTexts() {
    static constexpr const char* WEEKDAYS[] = {"日", "月", "火", "水", "木", "金", "土"};
    auto& ui = *m_Res->m_UiObject;
    const DateTime end = m_Lineup->endDt;
    const bool timed = m_Lineup->gachaKind == Types::eGachaType::TIME_LIMIT;
    ui.SetLayerDisp("m_gacha_time", timed);
    ui.SetText(12, timed ? DateTimeExtension::GetRestTimeString(m_Lineup->effectiveTime) : "");
    ui.SetText(20, end.ticks > 0 && end < DateTime(2099, 12, 31)
                       ? UiMes(ui_GachaUntil,
                               {end.Year(), end.Month(), end.Day(), WEEKDAYS[end.DayOfWeek()], end.ToText("H:mm")})
                       : "");
}

void GachaTopForm::ShowChance(bool shown) {
    for (const auto& button : m_Res->m_BtnObject) button.on->SetLayerDisp("img_m_gacha_ct_ico_01", shown, false);
}

void GachaTopForm::ContWaitMain() {
    if (!m_Lineup) return;
    const int32_t swipe = m_Banner.Cont();
    if (swipe != 0 && SwipeFunc) SwipeFunc(swipe > 0);
}

void GachaTopForm::PushBtn(eUiBtnType type) {
    if (type == eUiBtnType::Btn01 && PushGachaInfoFunc)
        PushGachaInfoFunc(GachaPictures::IsName(m_Lineup->gachaUrl) ? eGachaInfo::Gacha : eGachaInfo::Event);
    if (type == eUiBtnType::Btn02 && PushPickUpInfoFunc) PushPickUpInfoFunc();
}
