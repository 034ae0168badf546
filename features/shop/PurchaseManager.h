#pragma once
#include "engine/base/Base.h"

class InAppPurcaseHandler;
class InAppPurchase;

// Brings up the store and reports how each purchase has ended.
class PurchaseManager : public Object {
public:
    ENUM(eStep, NONE, CREATE, INIT, IDLE, PAYMENT, INIT_FAILED);
    ENUM(eResult, NONE, SUCCESS, FAILED, CANCEL, PENDING);
    static constexpr float WAIT_MAX_TIME = 20;
    std::function<void(eResult, const std::string& productId)> Callback_EndPurchase;
    std::function<void(const std::string& message, int32_t code)> Callback_ErrorPurchase;

    PurchaseManager();
    ~PurchaseManager() override;
    void Initialize(std::vector<std::string> productIds);
    void ContWaitMain();  // once a frame
    bool IsInitEnd() const { return m_Step != eStep::CREATE && m_Step != eStep::INIT; }
    bool IsInitFailed() const { return m_Step == eStep::INIT_FAILED; }
    bool IsPayment() const { return m_Step == eStep::PAYMENT; }
    void SetStep(eStep step) { m_Step = step; }
    void Release() { m_Step = eStep::NONE; }

    void Payment(int32_t lineupId, const std::string& productId);
    void ShopPaymentCheckAccessComEnd(const std::string& developerPayload);
    void ShopPaymentCheckAccessComError(const std::string& errorMessage, int32_t errorCode);

private:
    void End(eResult result, const std::string& productId);
    eStep m_Step = eStep::NONE;
    std::string m_ProductId;  // of the payment that runs
    float m_WaitCnt = 0;      // seconds without a store
    Ref<InAppPurchase> m_InAppPurchase;
    Ptr<InAppPurcaseHandler> m_InAppPurchaseHandler;
    std::vector<std::string> m_ProductIdList;
};
