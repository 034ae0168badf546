#include "features/shop/MenuShopPurchase.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "features/shop/ShopLayoutRes.h"
#include "features/shop/ShopLineups.h"
#include "features/shop/ShopPanelForm.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UseCountWindow.h"
#include "ui/home/HomeUtil.h"

using Btn = eUiBtnType_;

namespace {
constexpr int64_t STONES_MAX = 999999, MONEY_MAX = 9999999999, EQUIP_MAX = 99;
enum eText { TITLE, NAME, CONTENT, HAVE, COST = 6, LEFT = 8, COUNT = 10, RESET, HEADER = 15 };

std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
std::string Capped(int64_t number, int64_t most) { return UtilGame::GetNumberMsgCommaPlus(number, most); }

int64_t MostShown(int32_t rewardKind, int32_t id) {
    switch (rewardKind) {
        case eRewardKind::CHARA:
            return GameUser::m_UnitCapacity;
        case eRewardKind::MAG_STONE:
        case eRewardKind::TOKU:
            return STONES_MAX;
        case eRewardKind::MONEY:
            return MONEY_MAX;
        case eRewardKind::EQUIP:
            return EQUIP_MAX;
        default:
            break;
    }
    auto* item = GameParam::GetItemFromDataIdOrNull(id);
    return item ? item->GetParam(ParamItem::MAX_DISP) : STONES_MAX;
}
}  // namespace

void MenuShopPurchaseStack::MenuInsert() {
    auto menu = MenuCreate<MenuShopPurchase>();
    menu->m_Item = m_Item, menu->ShopLineupBuyComEndFunc = ShopLineupBuyComEndFunc, menu->m_GuildId = m_GuildId;
}

void MenuShopPurchase::ResInsert() {
    m_ShopAgeLayoutRes = ResCreate<ShopLayoutRes>()->Setup("Layout/m_store/root_m_store_win_item_layout_root");
}
void MenuShopPurchase::FormInsert() {
    if (!m_ShopAgeLayoutRes->m_UiObject) return;
    m_ShopAgeLayoutForm = FormCreate<ShopPurchaseLayoutForm>();
    m_ShopAgeLayoutForm->Setup(m_ShopAgeLayoutRes, m_Item);
    m_ShopAgeLayoutForm->ShopLineupBuyAction =
        Late(this, [this](int32_t count) { ShopLineupBuy(m_Item->shopKind, m_Item->shopLineupId, count, m_GuildId); });
}
void MenuShopPurchase::ShopLineupBuy(int32_t kind, int32_t id, int32_t buyNum, int64_t guildId) {
    auto call = ComCreate<ShopLineupBuyAccessCom>();
    call->SetParam({.shopKind = kind, .shopLineupId = id, .buyNum = buyNum, .guildId = guildId});
    call->BuyComEndFunc = [self = Ref(this), item = m_Item, buyNum, end = ShopLineupBuyComEndFunc](auto* rewardList) {
        if (self) self->m_BackKey.Clear();
        if (item->remainingCount > 0) item->remainingCount -= rewardList ? buyNum : item->remainingCount;  // sold out
        if (end) end(rewardList);
    };
    m_BackKey.Block();  // while the server is asked
}

// --- The window

void ShopPurchaseLayoutForm::Setup(Ptr<ShopLayoutRes> res, std::shared_ptr<sShopList> item) {
    m_Res = std::move(res), m_Item = std::move(item);
    m_UiObj = m_Res->m_UiObject;
    for (auto& card : m_ItemLayout) card = New<CardItemLayout>(), card->SetLayout();
    m_UnitLayout = New<CardILayout>();
    m_UnitLayout->SetLayout();
    m_UnitLayout->SetTouchCharaStatusOpen(true);
}
void ShopPurchaseLayoutForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::END;
    UtilGame::SafeReleaseArray(m_ItemLayout);
    UtilGame::SafeRelease(m_UnitLayout);
}
void ShopPurchaseLayoutForm::SetActive(bool active) {
    if (m_UiObj && m_UiObj->Root()) m_UiObj->SetRaycastTargetTemp(active);
}

void ShopPurchaseLayoutForm::JobExec() {
    if (!m_UiObj || !m_UiObj->Root()) return;
    const auto made = [](auto& card) { return card && card->RootLayout() && card->RootLayout()->ChkInitLayout(); };
    switch (m_Mode) {
        case MODE::INIT:
            m_UiObj->SetActive(true);
            m_Mode = MODE::BTN_INIT;
            break;
        case MODE::BTN_INIT:
            if (!m_UiObj->ChkInitLayout() || !std::ranges::all_of(m_ItemLayout, made) || !made(m_UnitLayout)) break;
            PanelInitLayout();
            m_Mode = MODE::IDLE;
            break;
        case MODE::IDLE: {
            auto* status = MenuUiStatusUnit::Instance();
            const bool covered = status && status->IsOpen();
            if (std::exchange(m_HiddenByStatus, covered) != covered) m_UiObj->SetActive(!covered);
            break;
        }
        case MODE::CLOSE:
            if (!m_UiObj->ChkInOutAnimOutComp()) break;
            m_Mode = MODE::END;
            MenuMan::MenuStackPop();
            break;
        default:
            break;
    }
}

void ShopPurchaseLayoutForm::PanelInitLayout() {
    m_BackKey.Set(Late(this, &ShopPurchaseLayoutForm::Close));
    m_UiObj->AfterClick(Late(this, &ShopPurchaseLayoutForm::CallBackBtnDecideLayout));
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::OVER);
    m_UiObj->SetInOutLayer("root_m_store_win_item_set_m_store_win_item");
    m_UiObj->SetBtnText(Btn::Btn00, UiMes(ui_ItemBuy));
    m_UiObj->SetBtnText(Btn::Cancel, UiMes(ui_ItemBuyCancel));
    m_UiObj->SetBtnText(Btn::Btn04, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_TEXT_TRANSACTION_LAW));
    m_UiObj->SetButtonVisible(Btn::Btn04, m_Item->priceType == ePriceType::STONE);
    m_UiObj->SetTextBestFit(LEFT, true, 24, 20);
    ShowProduct();
    TextSetting();

    m_BuyMaxNum = ShopLineups::BuyMax(*m_Item, ShopLineups::Held(*m_Item));
    m_Count = New<UseCountWindow>();
    m_Count->SetUpCount(m_UiObj, "set_m_store_win_item", Late(this, &ShopPurchaseLayoutForm::SetPurchaseText));
    m_Count->Start(m_BuyMaxNum);
    m_Count->Open(eSeSys::WINDOW_OPEN);
}

void ShopPurchaseLayoutForm::ShowProduct() {
    auto& [product, currency] = m_ItemLayout;
    const bool isSet = !m_Item->setItems.empty();
    m_UiObj->SetAddLayout("res_card_item", product->RootLayout());
    m_UiObj->SetAddLayout("res_card_item", m_UnitLayout->RootLayout());
    m_UiObj->SetAddLayout("res_card_item_01", currency->RootLayout());
    auto* picture = m_UiObj->GetRawImageEx("res_mtrl_store_set");
    if (picture) picture->SetEnabled(isSet);
    if (isSet) {
        product->RootLayout()->SetActive(false);
        m_UnitLayout->RootLayout()->SetActive(false);
        ShopPanelBaseForm::RequestPicture("set", m_Item->iconId, [self = Ref(this)](const TexturePtr& image) {
            if (self && image && self->m_UiObj->Root()) self->m_UiObj->SetTextureChange("res_mtrl_store_set", image);
        });
    } else {
        ShopNormalPanelForm::ShowReward(*m_Item, *m_UnitLayout, *product);
    }
    const int32_t kind = ShopLineups::Currency(m_Item->priceType);
    currency->SetTouchCharaStatusOpen(kind == eRewardKind::ITEM);
    if (kind >= 0) currency->SetRewardItem(kind, m_Item->useItemId);
}

void ShopPurchaseLayoutForm::TextSetting() {
    const bool money = m_Item->rewardKind == eRewardKind::MONEY;
    m_UiObj->SetText(HEADER, ComMes(common_CWinCommonHdText04));
    m_UiObj->SetText(TITLE, ComMes(common_ShopBuyConfirmationTitle));
    m_UiObj->SetText(NAME, money ? ComMes(common_ShopMoneyTitle, {m_Item->shopLineupName, Comma(m_Item->rewardCount)})
                                 : m_Item->shopLineupName);
    m_UiObj->SetText(CONTENT, m_Item->shopLineupDesc);
    m_UiObj->SetText(HAVE, "");
    m_UiObj->SetText(RESET, m_Item->limitedType == eLimitedType::DAY     ? ComMes(common_ShopDayReset)
                            : m_Item->limitedType == eLimitedType::MONTH ? ComMes(common_ShopMonthReset)
                                                                         : "");
}

// What the purchase costs, and what the player has before and after it.
void ShopPurchaseLayoutForm::SetPurchaseText() {
    const int32_t count = m_Count->UseNum();
    const int32_t kind = m_Item->rewardKind, id = m_Item->rewardValue;
    if (m_Item->setItems.empty()) {
        const int64_t now = HomeUtil::GetRewardNumNow(static_cast<eRewardKind>(kind), id),
                      after = now + int64_t{count} * m_Item->rewardCount, most = MostShown(kind, id);
        m_UiObj->SetText(HAVE, ComMes(kind == eRewardKind::MONEY ? common_ShopHaveMoneyNum : common_ShopHaveNum,
                                      {Capped(now, most), Capped(after, most)}));
    }
    const int64_t cost = m_Item->price * count, held = ShopLineups::Held(*m_Item), left = held - cost;
    const int64_t most = m_Item->priceType == ePriceType::MONEY          ? MONEY_MAX
                         : ShopLineups::Currency(m_Item->priceType) >= 0 ? STONES_MAX
                                                                         : 0;
    m_UiObj->SetText(COST, ComMes(common_ShopNeedNum, {Comma(cost)}));
    if (left < 0)
        m_UiObj->SetText(LEFT, ComMes(common_HaveNum001, {Capped(held, most)}));
    else
        m_UiObj->SetText(LEFT,
                         ComMes(std::max(left, held) >= BUY_MSG_THRESHOLD ? common_ShopBuyNum003 : common_ShopBuyNum,
                                {Capped(held, most), Capped(left, most)}));
    m_UiObj->SetText(COUNT, m_Item->remainingCount < 1 ? ComMes(common_ShopBuyNum002, {count})
                                                       : ComMes(common_ShopBuyNum001, {count, m_Item->remainingCount}));
}

void ShopPurchaseLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (m_Mode != MODE::IDLE) return;
    switch (type) {
        case Btn::Close:
        case Btn::Cancel:
        case Btn::Scr:
            return Close();
        case Btn::Btn00:
            if (m_BuyMaxNum < 1) return;
            m_Mode = MODE::END;
            m_BackKey.Clear();
            return ShopLineupBuyAction(m_Count->Decide());
        case Btn::Btn04:
            return LegalNotice(*GameUiDialogMain::Instance());
        default:
            return;
    }
}
void ShopPurchaseLayoutForm::Close() {
    if (m_Mode != MODE::IDLE) return;
    m_Mode = MODE::CLOSE;
    m_BackKey.Clear();
    m_Count->Close();
}
