#include "features/shop/ShopSpPaymentCheckAccess.h"

#include "framework/screen/MenuMan.h"
#include "net/LegionComBase.h"
#include "net/commands/Shop.h"

void ShopSpPaymentCheckAccessComStack::ComInsert() {
    struct Check : CommandCom<NetShopSpPaymentCheck> {
        using CommandCom::CommandCom;
        Ptr<LegionAccessBase> CreateAccessBase() override {
            m_Asked = CommandCom::CreateAccessBase();
            m_Asked->m_EnableCommonErrorDialogFlag = false;  // whoever asked says it in his own words
            return m_Asked;
        }
        Ptr<LegionAccessBase> m_Asked;
    };
    auto check = New<Check>(NetShopSpPaymentCheck::Keys{.shopLineupId = m_LineupId},
                            std::vector<int32_t>{eError::EXPIRED, eError::BUY_LIMIT_OVER, eError::MONTH_LIMIT_OVER});
    check->onSucceeded = [this](auto& reply) { m_Url = reply.developerPayload; };
    check->onFailed = [this, job = Ref<Check>(check)] {
        m_ErrorCode = job->ErrorCode();
        m_ErrorMsg = job->m_Asked->GetErrorMessage();
    };
    ComAdd(check);
}

void ShopSpPaymentCheckAccessComStack::MenuStackInit() {
    Ptr<ShopSpPaymentCheckAccessComStack> held = this;
    MenuMan::MenuStackPop(this);
    if (m_ErrorCode == 0) {
        if (SetFunc) SetFunc(m_Url);
    } else if (SetErrorFunc) {
        SetErrorFunc(m_ErrorMsg, m_ErrorCode);
    }
}
