#pragma once
#include "engine/base/Base.h"

// Brings up the store and reports how each purchase has ended.
class PurchaseManager : public Object {
public:
    ENUM(eResult, NONE, SUCCESS, FAILED, CANCEL, PENDING);
    std::function<void(eResult, const std::string& productId)> Callback_EndPurchase;

    void Initialize(std::vector<std::string> productIds);
    void ContWaitMain();  // once a frame
    bool IsInitEnd() const;
    void Release();
};
