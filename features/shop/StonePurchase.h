#pragma once
#include "features/shop/MenuShop2Types.h"
#include "game/BackKey.h"

class InAppPurcaseHandler;
class InAppPurcaseHandlerBase;
class InAppPurchase;

// A purchase of stones with money, as the shop and the window over other screens make it: asks for the birth date when
// none is known, for the server's leave, and then the store; and tells what came of it. Its screen calls Cont every
// frame and stays locked while that answers false.
class StonePurchase : public Object, public MenuShop2Types {
public:
    ENUM(eResult, NONE, SUCCESS, CANCEL, ERROR, PENDING);  // NONE: nothing was asked of the store
    enum eMessage : int32_t { PENDING_IN_SHOP = 2671, PENDING_ELSEWHERE };

    StonePurchase(eMessage pending, int32_t waitFrames);
    void Start(std::shared_ptr<sChargeList> entry);
    bool Cont();
    void Release();  // the store goes back to whoever had it
    bool IsRunning() const { return m_Step != eStep::IDLE; }

    static int32_t VipPoints(int32_t price, int32_t rate) { return rate > 0 ? price / rate : 0; }
    // The points that a purchase has brought, and how many there are now.
    static std::string VipPointText(int32_t price, int32_t rate);

    void SetList(ChargeList list);  // what is on sale
    std::function<void(eResult)> Ended;

private:
    ENUM(eStep, IDLE, AGE, CHECK, STORE);
    void Charge();
    void CheckFailed(int32_t code);
    void Succeeded(const std::string& productId);
    void ShowBought();
    void Stopped(eResult result, int32_t message, const std::string& productId);
    void End(eResult result);
    std::shared_ptr<sChargeList> Find(const std::string& productId) const;

    ChargeList m_List;
    BackKey m_BackKey;  // does nothing meanwhile
    eMessage m_Pending;
    int32_t m_WaitFrames, m_Wait = 0;
    eStep m_Step = eStep::IDLE;
    Ref<InAppPurchase> m_Store;
    Ptr<InAppPurcaseHandler> m_Handler;
    Ptr<InAppPurcaseHandlerBase> m_HandlerBefore;
    std::shared_ptr<sChargeList> m_Entry, m_Bought;  // m_Bought: its dialog is due
};
