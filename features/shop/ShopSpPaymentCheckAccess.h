#pragma once
#include "framework/screen/MenuStackBase.h"

// Asks the server before a purchase; ends itself and then reports what the store is to be given, or why not.
class ShopSpPaymentCheckAccessComStack : public MenuStackBase {
public:
    ENUM(eError, EXPIRED = -21605, BUY_LIMIT_OVER = -21004, MONTH_LIMIT_OVER = -21006);
    using AccessEnd = std::function<void(const std::string& developerPayload)>;
    using AccessError = std::function<void(const std::string& errorMessage, int32_t errorCode)>;
    ShopSpPaymentCheckAccessComStack(int32_t lineupId, AccessEnd setFunc, AccessError setErrorFunc)
        : SetFunc(std::move(setFunc)), SetErrorFunc(std::move(setErrorFunc)), m_LineupId(lineupId) {}

    void ComInsert() override;
    void MenuStackInit() override;

private:
    AccessEnd SetFunc;
    AccessError SetErrorFunc;
    int32_t m_LineupId, m_ErrorCode = 0;
    std::string m_Url, m_ErrorMsg;
};
