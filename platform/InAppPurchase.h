#pragma once
#include "engine/device/Services.h"
#include "engine/scene/Component.h"

struct InAppPurcaseHandlerTypes {
    // COMPLETE: credited. DUPLICATION: credited earlier, but the answer was lost. ERROR and FAILED: not credited; the
    // store delivers it again at the next start.
    ENUM(eProcessResult, WAIT, COMPLETE, ERROR, FAILED, DUPLICATION);
};

// What a screen that sells things does with a purchase.
class InAppPurcaseHandlerBase : public Object, public InAppPurcaseHandlerTypes {
public:
    virtual bool CheckPossiblePurchasScene() = 0;
    virtual void OnStartProcessPurchase(const std::string& productId, const std::string& receipt) = 0;
    virtual eProcessResult OnUpdateProcessPurchase() = 0;
    virtual void OnSuccessPurchase(const std::string& productId) = 0;
    virtual void OnFaildPurchase(const std::string& productId) = 0;
    virtual void OnCancelPurchase(const std::string& productId) = 0;
    virtual void OnPendingPurchase(const std::string& productId) = 0;
};

// The store, on an object that stays for the run: MakeInstance() finds or makes it. A purchase is confirmed only after
// the game's server has credited it; until then the store delivers it again at every start.
class InAppPurchase : public Component, public StoreListener {
public:
    static constexpr const char* OBJECT_NAME = "PurchaseManager";
    static InAppPurchase* MakeInstance();

    void Initialize(const std::vector<std::string>& productIds, Ptr<InAppPurcaseHandlerBase> handler);
    void SetPurcaseHandler(Ptr<InAppPurcaseHandlerBase> handler) { _purchaseHandler = std::move(handler); }
    const Ptr<InAppPurcaseHandlerBase>& PurchaseHandler() const { return _purchaseHandler; }
    bool IsInitialize() const { return _storeController; }
    bool IsChkNoLogin() const { return IsInitialize(); }
    bool IsProcessPurchase() const { return _processPurchase; }
    // Dropped while another purchase runs, and before the store is there.
    void RequestPurchase(const std::string& productId, const std::string& developerPayload = {});
    const StoreProduct* GetProduct(const std::string& productId) const { return Store::Product(productId); }
    void Uninitialize() {}

    void OnInitialized() override;
    void OnInitializeFailed(const std::string&) override {}
    void ProcessPurchase(const StoreProduct& product) override;
    void OnPurchaseFailed(const StoreProduct& product, eStoreFailure reason) override;
    void OnDeferredPurchase(const StoreProduct& product) override;
    void Update() override;
    void OnDestroy() override { Store::SetListener(nullptr); }

private:
    void EndProcess();
    bool _storeController = false, _processPurchase = false;
    std::string _processProduct;          // the delivered product that is being credited
    std::vector<StoreProduct> m_Waiting;  // further ones, each in its turn
    Ptr<InAppPurcaseHandlerBase> _purchaseHandler;
};
