#include "platform/InAppPurchase.h"

#include <algorithm>

#include "engine/scene/ScenePlayer.h"

using eProcessResult = InAppPurcaseHandlerTypes::eProcessResult;

InAppPurchase* InAppPurchase::MakeInstance() {
    SceneObject* object = ScenePlayer::Find(OBJECT_NAME);
    if (!object) object = SceneObject::Create(OBJECT_NAME);
    auto* purchase = object->Get<InAppPurchase>();
    return purchase ? purchase : object->Add<InAppPurchase>();
}

void InAppPurchase::Initialize(const std::vector<std::string>& productIds, Ptr<InAppPurcaseHandlerBase> handler) {
    _purchaseHandler = std::move(handler);
    Store::Initialize(productIds, this);
    Owner()->KeepOverScenes();
}

void InAppPurchase::EndProcess() {
    _processPurchase = !m_Waiting.empty();
    _processProduct.clear();
}

void InAppPurchase::OnInitialized() {
    _storeController = true;
    m_Waiting.clear();  // the store brings them again
    EndProcess();
}

void InAppPurchase::RequestPurchase(const std::string& productId, const std::string& developerPayload) {
    if (!IsInitialize() || _processPurchase || !_processProduct.empty()) return;
    _processPurchase = true;
    Store::Purchase(productId, developerPayload);
}

void InAppPurchase::ProcessPurchase(const StoreProduct& product) {
    _processPurchase = true;
    if (!_processProduct.empty()) {
        const bool known = product.id == _processProduct ||
                           std::ranges::any_of(m_Waiting, [&](auto& other) { return other.id == product.id; });
        if (!known) m_Waiting.push_back(product);
        return;
    }
    _processProduct = product.id;
    if (!_purchaseHandler) return;
    if (product.deferred || !_purchaseHandler->CheckPossiblePurchasScene()) return EndProcess();
    _purchaseHandler->OnStartProcessPurchase(product.id, product.receipt);
}

void InAppPurchase::Update() {
    if (!IsInitialize() || !_purchaseHandler) return;
    if (_processProduct.empty()) {
        if (m_Waiting.empty()) return;
        const StoreProduct next = m_Waiting.front();
        m_Waiting.erase(m_Waiting.begin());
        return ProcessPurchase(next);
    }
    Ptr<InAppPurcaseHandlerBase> handler = _purchaseHandler;
    eProcessResult result = handler->OnUpdateProcessPurchase();
    if (result == eProcessResult::WAIT) return;
    std::string product = _processProduct;
    const bool credited = result == eProcessResult::COMPLETE || result == eProcessResult::DUPLICATION;
    if (credited) Store::Confirm(product);
    EndProcess();
    if (credited) handler->OnSuccessPurchase(product);  // nobody has told the player of an earlier one either
}

void InAppPurchase::OnPurchaseFailed(const StoreProduct& product, eStoreFailure reason) {
    EndProcess();
    if (!_purchaseHandler) return;
    if (reason == eStoreFailure::CANCELLED)
        _purchaseHandler->OnCancelPurchase(product.id);
    else
        _purchaseHandler->OnFaildPurchase(product.id);
}

void InAppPurchase::OnDeferredPurchase(const StoreProduct& product) {
    EndProcess();
    if (_purchaseHandler) _purchaseHandler->OnPendingPurchase(product.id);
}
