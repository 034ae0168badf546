#include "features/shop/InAppPurcaseHandler.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/scene/SceneBtl.h"
#include "engine/base/Json.h"
#include "net/ApplyReply.h"
#include "net/CommonAccess.h"
#include "net/commands/Shop.h"
#include "scenes/SceneHome.h"

InAppPurcaseHandler::InAppPurcaseHandler() = default;
InAppPurcaseHandler::~InAppPurcaseHandler() = default;

bool InAppPurcaseHandler::CheckPossiblePurchasScene() {
    using Tab = SceneHome::SceneTab;
    if (GameSceneBase::ChkErrorPage()) return false;
    switch (SceneHome::GetNowScene()) {
        case Tab::NONE:
        case Tab::TITLE_SCENE:
        case Tab::SCENE_SHOP:
            return true;
        case Tab::BATTLE_SCENE:
            return SceneBtl::m_CalcMain && SceneBtl::m_CalcMain->m_ShortageDiaFlg;
        default:
            return false;
    }
}

void InAppPurcaseHandler::OnStartProcessPurchase(const std::string& productId, const std::string& receipt) {
    m_PurchaseData.clear();
    m_Signature.clear();
    try {
        Json payload = Json::Parse(Json::Parse(receipt, "receipt")["Payload"].AsText(), "receipt");
        m_PurchaseData = payload["json"].AsText();
        m_Signature = payload["signature"].AsText();
    } catch (const FormatError&) {  // whose text would quote it
    }
    m_PaymentRequest = nullptr, m_Refresh = nullptr;
    if (m_PurchaseData.empty() || m_Signature.empty())
        return LogWarning("the receipt of " + productId + " cannot be read");
    m_PaymentRequest = New<NetShopAndroidPayment>(
        NetShopAndroidPayment::Keys{.signed_data = m_PurchaseData, .signature = m_Signature});
    GameNetStepBase::ShowWaiting();
}

InAppPurcaseHandler::eProcessResult InAppPurcaseHandler::OnUpdateProcessPurchase() {
    // After the error page no answer comes any more; the store delivers the purchase again at the title.
    if (GameSceneBase::ChkErrorPage()) m_PaymentRequest = nullptr, m_Refresh = nullptr;
    if (!m_PaymentRequest && !m_Refresh) return eProcessResult::FAILED;
    GameNetStepBase::ShowWaiting();
    if (m_Refresh) {
        if (m_Refresh->ContMain() == 0) return eProcessResult::WAIT;
        m_Refresh = nullptr;
        return GameSceneBase::ChkErrorPage() ? eProcessResult::FAILED : eProcessResult::DUPLICATION;
    }
    if (!m_PaymentRequest->ChkCompleted()) return eProcessResult::WAIT;
    int32_t code = m_PaymentRequest->ResultCode();
    // The transport asks and sends again by itself.
    if (code != 0 && (m_PaymentRequest->IsTimeOut() || m_PaymentRequest->IsFailed())) return eProcessResult::WAIT;
    auto request = std::exchange(m_PaymentRequest, nullptr);
    switch (code) {
        case 0:
            ApplyReply(request->data);
            return eProcessResult::COMPLETE;
        case -21603:
        case -21604:
            m_Refresh = New<GameCommonGetCommonListAccess>(true, false, true, true, true);
            return eProcessResult::WAIT;
        case -21606:
            return eProcessResult::FAILED;
        default:
            break;
    }
    std::string message = request->ErrorMessage();
    m_PurchaseData.clear();
    m_Signature.clear();
    if (auto callback = OnErrorRegistPurchaseExt) callback(code, message);
    if (!GameSceneBase::ChkErrorPage()) GameSceneBase::SetErrorPage(code, message);
    return eProcessResult::ERROR;
}

void InAppPurcaseHandler::OnSuccessPurchase(const std::string& productId) {
    m_PurchaseData.clear();
    m_Signature.clear();
    Call(OnSuccessPurchaseExt, productId);
}
