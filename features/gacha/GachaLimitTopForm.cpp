#include "features/gacha/GachaLimitTopForm.h"

#include "data/messages/GameMessage.h"
#include "features/gacha/GachaMoney.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiButtonAnimeBase.h"

void GachaTopLuckyBugRes::ContLoad() {
    m_UiObject = Part("sub_m_gacha_top_huku");
    for (size_t i = 0; i < BAGS; ++i) {
        m_BtnObj[i] = Part("sub_m_gacha_btn_huku");
        (m_CardItemObj[i] = New<CardItemLayout>())->SetLayout();
    }
}
void GachaTopLuckyBugRes::ContInit() {
    for (size_t i = 0; i < BAGS; ++i) {
        m_CardItemObj[i]->SetRenderFlgRare(false);
        m_CardItemObj[i]->SetRaycastTarget(false);
        m_BtnObj[i]->SetAddLayout("res_card_item_00", m_CardItemObj[i]->RootLayout());
        m_UiObject->SetAddLayout("sub_m_gacha_top_huku_0" + std::to_string(i), m_BtnObj[i]);
    }
    m_UiObject->SetInOutLayer("sub_m_gacha_top_huku_set_m_gacha_top_huku");
}
void GachaTopLuckyBugRes::Destroy() {
    for (auto& icon : m_CardItemObj)
        if (icon) icon->ReleaseLayout();
    GachaRes::Destroy();
}

GachaLimitTopForm::Bags GachaLimitTopForm::BagsOf(const Bags& all) {
    Bags bags;
    for (auto& lineup : all)
        if (lineup->gachaKind == MenuGacha2Types::eGachaType::LIMIT && bags.size() < GachaTopLuckyBugRes::BAGS)
            bags.push_back(lineup);
    return bags;
}

void GachaLimitTopForm::ContInitStart() {
    static constexpr eUiBtnType RATES[] = {eUiBtnType::Btn01, eUiBtnType::Btn02, eUiBtnType::Btn03};
    UiObject().SetActive(true);
    UiObject().SetText(0, ComMes(common_LuckyBag));
    UiObject().AfterClick(Late(this, [this](eUiBtnType button) {
        for (size_t i = 0; i < m_SelectGachaData.size(); ++i)
            if (button == RATES[i]) PushGachaInfoFunc(m_SelectGachaData[i]);
    }));
    for (size_t i = 0; i < GachaTopLuckyBugRes::BAGS; ++i) {
        const bool there = i < m_SelectGachaData.size();
        m_Res->m_BtnObj[i]->SetActive(there);
        UiObject().SetButtonVisible(RATES[i], there);
        if (!there) continue;
        m_Res->m_BtnObj[i]->AfterClick(Late(this, [this, lineup = m_SelectGachaData[i]] {
            PushGachaBtnFunc(lineup, GachaPrice::Of(*lineup, GachaMoney::Of(*lineup).Held()).series);
        }));
    }
}

void GachaLimitTopForm::InfoUpdate(GachaPictures* pictures) {
    const auto& first = *m_SelectGachaData.front();
    m_Banner.Setup(&UiObject(), pictures);
    if (auto* banner = UiObject().GetButton(eUiBtnType::Btn04))
        banner->SetCallbackDown(Late(this, [this] { m_Banner.Touched(); }));
    m_Banner.Show({first.imageFileName1, first.imageFileName2, first.imageFileName3});
    for (size_t i = 0; i < m_SelectGachaData.size(); ++i) ShowBag(i);
}

void GachaLimitTopForm::ShowBag(size_t which) {
    static constexpr const char* TITLES[] = {"img_m_gacha_txt_huku_l", "img_m_gacha_txt_huku_m",
                                             "img_m_gacha_txt_huku_s"};
    const auto& lineup = *m_SelectGachaData[which];
    const auto money = GachaMoney::Of(lineup);
    const int32_t held = money.Held(), price = GachaPrice::Of(lineup, held).series;
    const bool soldOut = lineup.maxCount >= 1 && lineup.execCount >= lineup.maxCount;
    auto& part = *m_Res->m_BtnObj[which];
    const std::string amount = UtilGame::GetNumberMsgComma(price);
    part.SetText(0, held >= price     ? amount
                    : money.IsStone() ? "<color=red>" + amount + "</color>"
                                      : "<color=#a01111ff>" + amount + "</color>");
    part.SetText(1, ComMes(common_Draw));
    part.SetLayerDisp("sw_btn_m_gacha_huku_set_m_gacha_btn_txt_00", price > 0);
    part.SetLayerDisp("sw_btn_m_gacha_huku_set_m_gacha_btn_txt_01", price <= 0);
    part.SetLayerDisp("sw_btn_m_gacha_huku_img_m_gacha_txt_sumi", soldOut);
    part.SetTextureSlice("img_m_gacha_txt_huku_s", TITLES[which]);
    part.SetButtonForceOff(eUiBtnType::Btn00, !soldOut && (held >= price || money.IsStone()));
    auto& icon = *m_Res->m_CardItemObj[which];
    icon.SetRewardItem(price > 0 ? money.Kind() : eRewardKind::NONE, money.Value());
    icon.RootLayout()->SetActive(price > 0);
}

void GachaLimitTopForm::ContWaitMain() {
    const int32_t swipe = m_Banner.Cont();
    if (swipe != 0 && SwipeFunc) SwipeFunc(swipe > 0);
}
