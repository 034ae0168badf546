#include "features/shop/PurchaseManager.h"

#include "data/messages/GameMessage.h"
#include "features/shop/InAppPurcaseHandler.h"
#include "features/shop/ShopSpPaymentCheckAccess.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"

PurchaseManager::PurchaseManager() = default;
PurchaseManager::~PurchaseManager() = default;

void PurchaseManager::Initialize(std::vector<std::string> productIds) {
    m_ProductIdList = std::move(productIds);
    m_Step = eStep::CREATE;
    if (!m_InAppPurchase) m_InAppPurchase = InAppPurchase::MakeInstance();
    m_InAppPurchaseHandler = New<InAppPurcaseHandler>();
    Ref<PurchaseManager> self = this;
    auto ends = [self](eResult result) {
        return [self, result](const std::string& productId) {
            if (self) self->End(result, productId);
        };
    };
    m_InAppPurchaseHandler->OnSuccessPurchaseExt = ends(eResult::SUCCESS);
    m_InAppPurchaseHandler->OnFaildPurchaseExt = ends(eResult::FAILED);
    m_InAppPurchaseHandler->OnCancelPurchaseExt = ends(eResult::CANCEL);
    m_InAppPurchaseHandler->OnPendingPurchaseExt = ends(eResult::PENDING);
    m_InAppPurchaseHandler->OnErrorRegistPurchaseExt = [self](int32_t code, const std::string& message) {
        if (!self) return;
        if (auto callback = self->Callback_ErrorPurchase) callback(message, code);
        self->m_Step = eStep::IDLE;
    };
}

void PurchaseManager::End(eResult result, const std::string& productId) {
    if (auto callback = Callback_EndPurchase) callback(result, productId);
    // Others of an earlier run may follow.
    m_Step = m_InAppPurchase && m_InAppPurchase->IsProcessPurchase() ? eStep::INIT : eStep::IDLE;
}

void PurchaseManager::ContWaitMain() {
    auto waits = [] {
        if (auto* loading = GameUiLoadingMain::Instance()) loading->SetAccessDispReq();
    };
    if (m_Step == eStep::CREATE) {
        if (m_InAppPurchase) m_InAppPurchase->Initialize(m_ProductIdList, m_InAppPurchaseHandler);
        m_Step = eStep::INIT;
    } else if (m_Step == eStep::INIT) {
        bool busy = m_InAppPurchase && m_InAppPurchase->IsProcessPurchase();
        if (busy) waits();
        if (!m_InAppPurchase || m_InAppPurchase->IsInitialize()) {
            if (!busy) m_Step = eStep::IDLE;
            return;
        }
        waits();
        m_WaitCnt += GameUpdate::GetFrameSec();
        if (m_WaitCnt <= WAIT_MAX_TIME) return;
        LogWarning("the store does not answer");
        m_Step = eStep::INIT_FAILED;
    }
}

void PurchaseManager::Payment(int32_t lineupId, const std::string& productId) {
    if (!m_InAppPurchase || !m_InAppPurchase->IsInitialize()) {
        GameUiDialogMain::Instance()->SetDispDialogOk(eDialogSize::SIZE_S,
                                                      GameMessage::GetComMes(common_ShopStoreConnectError));
        return;
    }
    m_ProductId = productId;
    m_Step = eStep::PAYMENT;
    Ref<PurchaseManager> self = this;
    MenuMan::MenuStackPush(New<ShopSpPaymentCheckAccessComStack>(
        lineupId,
        [self](const std::string& developerPayload) {
            if (self) self->ShopPaymentCheckAccessComEnd(developerPayload);
        },
        [self](const std::string& errorMessage, int32_t errorCode) {
            if (self) self->ShopPaymentCheckAccessComError(errorMessage, errorCode);
        }));
}

void PurchaseManager::ShopPaymentCheckAccessComEnd(const std::string& developerPayload) {
    if (m_InAppPurchase) m_InAppPurchase->RequestPurchase(m_ProductId, developerPayload);
    m_ProductId.clear();
}

void PurchaseManager::ShopPaymentCheckAccessComError(const std::string&, int32_t errorCode) {
    using eError = ShopSpPaymentCheckAccessComStack::eError;
    auto* dialog = GameUiDialogMain::Instance();
    if (errorCode == eError::EXPIRED || errorCode == eError::BUY_LIMIT_OVER) {
        if (auto callback = Callback_EndPurchase) callback(eResult::FAILED, m_ProductId);
    } else if (errorCode == eError::MONTH_LIMIT_OVER) {
        dialog->SetDispDialogOk(
            eDialogSize::SIZE_M,
            GameMessage::GetComMes(common_ShopAge004) + "\n\n" + GameMessage::GetComMes(common_ShopAge003),
            GameMessage::GetComMes(common_ShopAgeError));
    } else if (errorCode == -20110) {
        dialog->SetDispDialogOk(eDialogSize::SIZE_S, GameMessage::GetComMes(common_ShopErrorOverDia));
    }
    m_ProductId.clear();
    m_Step = eStep::IDLE;
}
