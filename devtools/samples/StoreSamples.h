#pragma once
#include "devtools/DevScene.h"
#include "platform/Purchase.h"

class InAppPurcaseHandler;
class InAppPurchase;

// Buys a product of the server's lineup without the shop's screens.
class SampleInAppPurchase : public DevScene {
public:
    void DoAwake() override;
    void Draw() override;
    bool DoUpdateLeave() override;
    void OnSuccessPurchase(const std::string& productId) { m_Log = productId + " is Purchase Success!"; }
    void OnFaildPurchase(const std::string& productId) { m_Log = productId + " is Purchase Faild!"; }
    void OnCancelPurchase(const std::string& productId) { m_Log = productId + " is Purchase Cancel!"; }
    void OnErrorRegistPurchase(int32_t errorCode, const std::string& errorMsg);

private:
    struct Product {
        int32_t lineup = 0;
        std::string title, price, description;
    };
    Task CoInitInAppPurchase();
    Task CoRequestPurchase(std::string productId, int32_t shopLineupId);
    void DrawProduct();
    Ref<InAppPurchase> m_InAppPurchase;
    Ptr<InAppPurcaseHandler> m_InAppPurchaseHandler;
    std::optional<std::vector<std::string>> m_ProductIdList;
    std::vector<Product> m_ShopLineupIdList;  // of the products, in the same order
    int32_t m_SelectProductIndex = 0;
    std::string m_Log, m_Error;
};

// The framework's own billing, page by page; what is bought is used up at once.
class SamplePurchase : public DevScene {
public:
    void DoAwake() override;
    void Draw() override;
    bool DoUpdateLeave() override;
    std::vector<std::string> productIds;
    float DisplayProductList(bool purchaseMode, float y);  // answers the row below the last one

private:
    void OnGUI_Initialize();
    void OnGUI_WaitInitialize();
    void OnGUI_RequestProductInfo();
    void OnGUI_WaitRequest();
    void OnGUI_Purchase();
    bool Lost(const char* what, void (SamplePurchase::*back)());
    float Size(float part) const;  // letters, by the screen's width
    const PurchaseProductInfo* mCurrentProductInfo = nullptr;
    void (SamplePurchase::*mGuiUpdate)() = &SamplePurchase::OnGUI_Initialize;
    bool mLog = false;
    std::string m_Error;
};
