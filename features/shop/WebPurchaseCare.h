#pragma once
#include "engine/base/Base.h"

// After a purchase on the payment service's own page, which tells the game nothing: the player has his stones counted
// anew until they have come, or closes.
class WebPurchaseCare : public Object {
public:
    // refresh: asks the server what he has, and calls back.
    explicit WebPurchaseCare(std::function<void(std::function<void()>)> refresh) : m_Refresh(std::move(refresh)) {}
    void Start();  // before the page opens
    void Ask();    // once he is back
    bool IsRunning() const { return m_Running; }

private:
    void Answered(int32_t button);
    void Compare();

    const std::function<void(std::function<void()>)> m_Refresh;
    int64_t m_BuyPrevStoneNum = 0;
    int32_t m_BuyPrevVipPointNum = 0;
    bool m_Running = false;
};
