#pragma once
#include "platform/InAppPurchase.h"

class GameNetStepBase;
class NetShopAndroidPayment;

// Has the game's server credit a purchase, and tells its screen how it ended.
class InAppPurcaseHandler : public InAppPurcaseHandlerBase {
public:
    using Callback = std::function<void(const std::string& productId)>;
    Callback OnSuccessPurchaseExt, OnFaildPurchaseExt, OnCancelPurchaseExt, OnPendingPurchaseExt;
    std::function<void(int32_t code, const std::string& message)> OnErrorRegistPurchaseExt;

    InAppPurcaseHandler();
    ~InAppPurcaseHandler() override;
    bool CheckPossiblePurchasScene() override;
    void OnStartProcessPurchase(const std::string& productId, const std::string& receipt) override;
    eProcessResult OnUpdateProcessPurchase() override;
    void OnSuccessPurchase(const std::string& productId) override;
    void OnFaildPurchase(const std::string& productId) override { Call(OnFaildPurchaseExt, productId); }
    void OnCancelPurchase(const std::string& productId) override { Call(OnCancelPurchaseExt, productId); }
    void OnPendingPurchase(const std::string& productId) override { Call(OnPendingPurchaseExt, productId); }

private:
    static void Call(Callback callback, const std::string& productId) {
        if (callback) callback(productId);
    }
    Ptr<NetShopAndroidPayment> m_PaymentRequest;
    Ptr<GameNetStepBase> m_Refresh;  // fetches what an earlier run was credited
    std::string m_PurchaseData, m_Signature;
};
