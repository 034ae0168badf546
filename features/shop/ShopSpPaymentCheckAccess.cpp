#include "features/shop/ShopSpPaymentCheckAccess.h"

#include "framework/screen/MenuMan.h"
#include "net/CommandCom.h"
#include "net/commands/Shop.h"

template <class Command>
void ShopSpPaymentCheckAccessComStack::Ask(std::string Command::DecodeData::*answer) {
    struct Check : CommandCom<Command> {
        using CommandCom<Command>::CommandCom;
        Ptr<LegionAccessBase> CreateAccessBase() override {
            m_Asked = CommandCom<Command>::CreateAccessBase();
            m_Asked->m_EnableCommonErrorDialogFlag = false;  // whoever asked says it in his own words
            return m_Asked;
        }
        Ptr<LegionAccessBase> m_Asked;
    };
    auto check = New<Check>(typename Command::Keys{.shopLineupId = m_LineupId});
    check->onSucceeded = [this, answer](auto& reply) { m_Url = reply.*answer; };
    check->onFailed = [this, job = Ref<Check>(check)] {
        m_ErrorCode = job->ErrorCode();
        m_ErrorMsg = job->m_Asked->GetErrorMessage();
    };
    ComAdd(check);
}
void ShopSpPaymentCheckAccessComStack::ComInsert() {
    Ask<NetShopSpPaymentCheck>(&NetShopSpPaymentCheck::DecodeData::developerPayload);
}
void ShopIsaoPaymentCheckAccessComStack::ComInsert() {
    Ask<NetShopIsaoPaymentCheck>(&NetShopIsaoPaymentCheck::DecodeData::url);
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
