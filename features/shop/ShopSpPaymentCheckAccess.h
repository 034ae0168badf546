#pragma once
#include "framework/screen/MenuStackBase.h"

// Asks the server before a purchase; ends itself and then reports what the store is to be given, or why not.
class ShopSpPaymentCheckAccessComStack : public MenuStackBase {
public:
    ENUM(eError, EXPIRED = -21605, BUY_LIMIT_OVER = -21004, MONTH_LIMIT_OVER = -21006, TOO_MANY_STONES = -20110);
    using AccessEnd = std::function<void(const std::string& developerPayload)>;
    using AccessError = std::function<void(const std::string& errorMessage, int32_t errorCode)>;
    ShopSpPaymentCheckAccessComStack(int32_t lineupId, AccessEnd setFunc, AccessError setErrorFunc)
        : SetFunc(std::move(setFunc)), SetErrorFunc(std::move(setErrorFunc)), m_LineupId(lineupId) {}

    void ComInsert() override;
    void MenuStackInit() override;

protected:
    template <class Command>
    void Ask(std::string Command::DecodeData::*answer);

private:
    AccessEnd SetFunc;
    AccessError SetErrorFunc;
    int32_t m_LineupId, m_ErrorCode = 0;
    std::string m_Url, m_ErrorMsg;
};

// The same for a purchase through the payment service's own page; reports the page's address.
class ShopIsaoPaymentCheckAccessComStack : public ShopSpPaymentCheckAccessComStack {
public:
    using ShopSpPaymentCheckAccessComStack::ShopSpPaymentCheckAccessComStack;
    void ComInsert() override;
};
