#include "devtools/samples/StoreSamples.h"

#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "features/shop/InAppPurcaseHandler.h"
#include "game/GameUpdate.h"
#include "net/commands/Shop.h"
#include "platform/Platform.h"

// --- SampleInAppPurchase

void SampleInAppPurchase::DoAwake() {
    ComUpdate::Create();
    m_InAppPurchase = InAppPurchase::MakeInstance();
    m_InAppPurchaseHandler = New<InAppPurcaseHandler>();
    m_InAppPurchaseHandler->OnSuccessPurchaseExt = Late(this, &SampleInAppPurchase::OnSuccessPurchase);
    m_InAppPurchaseHandler->OnFaildPurchaseExt = Late(this, &SampleInAppPurchase::OnFaildPurchase);
    m_InAppPurchaseHandler->OnCancelPurchaseExt = Late(this, &SampleInAppPurchase::OnCancelPurchase);
    m_InAppPurchaseHandler->OnErrorRegistPurchaseExt = Late(this, &SampleInAppPurchase::OnErrorRegistPurchase);
    StartTask(CoInitInAppPurchase());
}
bool SampleInAppPurchase::DoUpdateLeave() {
    if (m_InAppPurchase) m_InAppPurchase->Uninitialize();
    return true;
}
void SampleInAppPurchase::OnErrorRegistPurchase(int32_t errorCode, const std::string& errorMsg) {
    m_Error = "Error! Code:" + ToText(errorCode) + "\n" + errorMsg;
}

Task SampleInAppPurchase::CoInitInAppPurchase() {
    auto lineup = Send<NetShopGetShopLineupList>({.shopKind = 1, .guildId = 0});
    while (!lineup->ChkCompleted()) co_await NextFrame();
    if (lineup->ResultCode() != 0) co_return;
    m_ProductIdList.emplace();
    for (auto& entry : lineup->data.chargeList) {
        m_ProductIdList->push_back(entry.goodsId);
        m_ShopLineupIdList.push_back(
            {entry.shopLineupId, entry.shopLineupName, "¥" + ToTextGrouped(entry.price), entry.shopLineupDesc});
    }
    m_InAppPurchase->Initialize(*m_ProductIdList, m_InAppPurchaseHandler);
}
Task SampleInAppPurchase::CoRequestPurchase(std::string productId, int32_t shopLineupId) {
    auto check = Send<NetShopSpPaymentCheck>({.shopLineupId = shopLineupId});
    while (!check->ChkCompleted()) co_await NextFrame();
    if (check->ResultCode() != 0)
        OnErrorRegistPurchase(check->ResultCode(), check->ErrorMessage());
    else if (m_InAppPurchase)
        m_InAppPurchase->RequestPurchase(productId, check->data.developerPayload);
}

void SampleInAppPurchase::Draw() {
    Label({0, 0, 80, 10}, "プロダクトIDを選択してください");
    if (m_ProductIdList)
        m_SelectProductIndex = SelectionGrid({0, 10, 100, 40}, m_SelectProductIndex, *m_ProductIdList, 3);
    if (m_InAppPurchase && m_InAppPurchase->IsInitialize() && m_ProductIdList && !m_ProductIdList->empty())
        DrawProduct();
    TextArea({0, 70, 100, 30}, m_Error.empty() ? m_Log : m_Error);
}
void SampleInAppPurchase::DrawProduct() {
    const std::string& id = m_ProductIdList->at(m_SelectProductIndex);
    const Product& product = m_ShopLineupIdList.at(m_SelectProductIndex);
    const bool known = m_InAppPurchase->GetProduct(id);
    if (known)
        Label({0, 50, 100, 10}, "プロダクト情報:{ " + product.title + " , " + product.price + " , " +
                                    product.description + " , 購入可能 }");
    if (Button({0, 60, 15, 10}, "購入")) {
        m_Error.clear();
        StartTask(CoRequestPurchase(id, product.lineup));
    }
    if (Button({70, 60, 30, 10}, "未送信レシートを削除")) {
        m_Error.clear();
        Purchase::DeletePrefs();
    }
}

// --- SamplePurchase

void SamplePurchase::DoAwake() {
    m_Back = {{0, 0, 20, 10}, "終了"};
    if (productIds.empty()) productIds = {"sample.stones.1", "sample.stones.2", "sample.stones.3"};
}
bool SamplePurchase::DoUpdateLeave() {
    Purchase::Release();
    return true;
}
float SamplePurchase::Size(float part) const { return std::trunc(static_cast<float>(Screen::Width()) * part); }

void SamplePurchase::Draw() {
    GuiTextHeight buttons(Size(0.02f));
    if (Button({20, 0, 20, 10}, std::string("Log : ") + (mLog ? "True" : "False"))) {
        mLog = !mLog;
        Platform::EnableLog(mLog);
    }
    Label({60, 0, 40, 10}, m_Error, GuiStyle{.textColor = {1, 0.6f, 0.5f, 1}, .wrap = true});
    (this->*mGuiUpdate)();
}

// What failed is said, and its page comes back.
bool SamplePurchase::Lost(const char* what, void (SamplePurchase::*back)()) {
    auto* store = Purchase::Impl();
    if (store && store->state != PurchaseState::Failed) return false;
    m_Error =
        std::string(what) + ": " + (store ? "error " + ToText(static_cast<int32_t>(store->errorCode)) : "no store");
    mGuiUpdate = back;
    return true;
}

void SamplePurchase::OnGUI_Initialize() {
    if (!Button({0, 35, 20, 10}, "初期化")) return;
    m_Error.clear();
    Purchase::Release();  // one that could not start
    mGuiUpdate = &SamplePurchase::OnGUI_WaitInitialize;
    Purchase::Initialize([](PurchaseReceipt&) { return true; }, [](PurchaseReceipt&) {},
                         [] { return PurchaseReceiptResult::Succeeded; }, [](PurchaseReceiptResult) { return true; });
}
void SamplePurchase::OnGUI_WaitInitialize() {
    if (Lost("初期化", &SamplePurchase::OnGUI_Initialize)) return;
    if (Purchase::Impl()->state == PurchaseState::Initialized) mGuiUpdate = &SamplePurchase::OnGUI_RequestProductInfo;
}
void SamplePurchase::OnGUI_RequestProductInfo() {
    if (Button({40, 0, 20, 10}, "履歴削除")) Purchase::DeletePrefs();
    const float end = DisplayProductList(false, 15);
    if (!Button({0, end + 5, 20, 10}, "商品情報要求")) return;
    m_Error.clear();
    Purchase::RequestProductInfo(productIds);
    mGuiUpdate = &SamplePurchase::OnGUI_WaitRequest;
}
void SamplePurchase::OnGUI_WaitRequest() {
    if (Lost("商品情報要求", &SamplePurchase::OnGUI_RequestProductInfo)) return;
    if (Purchase::Impl()->state == PurchaseState::GotProductList) mGuiUpdate = &SamplePurchase::OnGUI_Purchase;
}
void SamplePurchase::OnGUI_Purchase() {
    constexpr const char* STATES[] = {
        "None",           "Initialized", "Purchasing", "Purchased", "Failed", "GettingProductList",
        "GotProductList", "Consuming",   "Consumed",   "Canceled"};
    if (Button({40, 0, 20, 10}, "履歴削除")) Purchase::DeletePrefs();
    DisplayProductList(true, 15);
    GuiTextHeight small(Size(0.015f));
    const GuiStyle below{.anchor = eTextAnchor::LOWER_LEFT};
    if (mCurrentProductInfo) Label({0, 75, 100, 20}, "商品情報：\n" + mCurrentProductInfo->ToString(), below);
    const auto* store = Purchase::Impl();
    Label({0, 95, 100, 5}, std::string("Purchase.state = ") + STATES[store ? store->state : PurchaseState::None],
          below);
}

float SamplePurchase::DisplayProductList(bool purchaseMode, float y) {
    constexpr GuiStyle GREY{.textColor = {0.5f, 0.5f, 0.5f, 1}};
    int32_t number = 0;
    for (auto& id : productIds) {
        {
            GuiTextHeight large(Size(0.03f));
            Label({0, y, 5, 10}, ToText(number++), GuiStyle{.anchor = eTextAnchor::MIDDLE_RIGHT});
        }
        const std::string text = TextField({10, y, 50, 10}, id, 0, purchaseMode ? GREY : GuiStyle());
        if (!purchaseMode) id = text;
        if (purchaseMode && Button({60, y, 20, 10}, "情報取得")) mCurrentProductInfo = Purchase::GetProductInfo(id);
        if (purchaseMode && Button({80, y, 20, 10}, "購入")) Purchase::Payment(id, "payload:ABCDEF");
        y += 10;
    }
    return y;
}
