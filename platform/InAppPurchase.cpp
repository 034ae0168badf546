#include "platform/InAppPurchase.h"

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
    _processPurchase = false;
    _processProduct.clear();
}

void InAppPurchase::OnInitialized() {
    _storeController = true;
    EndProcess();
}

void InAppPurchase::RequestPurchase(const std::string& productId, const std::string& developerPayload) {
    if (!IsInitialize() || _processPurchase || !_processProduct.empty()) return;
    _processPurchase = true;
    Store::Purchase(productId, developerPayload);
}

void InAppPurchase::ProcessPurchase(const StoreProduct& product) {
    _processPurchase = true;
    if (!_processProduct.empty()) return;  // the store brings this one again
    _processProduct = product.id;
    if (!_purchaseHandler) return;
    if (product.deferred || !_purchaseHandler->CheckPossiblePurchasScene()) return EndProcess();
    _purchaseHandler->OnStartProcessPurchase(product.id, product.receipt);
}

void InAppPurchase::Update() {
    if (!IsInitialize() || !_purchaseHandler || _processProduct.empty()) return;
    Ptr<InAppPurcaseHandlerBase> handler = _purchaseHandler;
    eProcessResult result = handler->OnUpdateProcessPurchase();
    if (result == eProcessResult::WAIT) return;
    std::string product = _processProduct;
    if (result == eProcessResult::COMPLETE || result == eProcessResult::DUPLICATION) Store::Confirm(product);
    EndProcess();
    if (result == eProcessResult::COMPLETE) handler->OnSuccessPurchase(product);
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
