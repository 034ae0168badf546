#pragma once
#include <deque>

#include "engine/scene/Component.h"

class BillingManager;
class Json;

// The framework's own billing layer, which no screen of the game uses: it keeps every receipt of the store until
// somebody has credited it, over restarts, and only then ends the purchase.

ENUM(PurchaseState, None, Initialized, Purchasing, Purchased, Failed, GettingProductList, GotProductList, Consuming,
     Consumed, Canceled);
ENUM(PurchaseErrorCode, None, Uninitialize, Disable, ServiceStart, ReceivedReceipt, IllegalProduct, Other);
ENUM(PurchaseReceiptResult, None, Sending, Succeeded, AlreadyReceived, Error);
ENUM(PurchaseCommand, Illegal = -1, State, Receipt, Product);

struct PurchaseProductInfo {
    std::string productId, title, fullTitle, description, price, currency;
    std::string ToString() const;
};

struct PurchaseReceipt : Object {
    static constexpr const char* UNKNOWN = "??unknown??";
    explicit PurchaseReceipt(std::string nativeReceipt);  // raises FormatError when it cannot be read
    std::string ToString() const;

    std::string nativeReceipt;  // as it came; its identity
    std::string productId, androidSignature, androidPurchase, androidPurchaseBase64, iosReceipt;
    int32_t errorCount = 0;  // failed sends of this run
    int64_t m_Index = -1;    // of its place in the preferences
};

class Purchase;

// What a store has to offer. Its answers come as messages to Purchase::Send.
class PurchaseBase : public Object {
public:
    using SendChecker = std::function<bool(PurchaseReceipt&)>;
    using Sender = std::function<void(PurchaseReceipt&)>;
    using Watcher = std::function<PurchaseReceiptResult()>;
    using ConsumeChecker = std::function<bool(PurchaseReceiptResult)>;

    void Initialize();
    void RequestProductInfo(const std::vector<std::string>& productIds);
    const PurchaseProductInfo* GetProductInfo(const std::string& productId) const;
    void Payment(const std::string& productId, const std::string& extraData);
    bool Consume(const std::string& productId);
    void Release();
    void SendMessage(const std::string& jsonString);  // from the store
    void EnqueueReceipt(const std::string& nativeReceipt);
    void DequeueReceipt();
    void SetAsideReceipt();  // not tried again before the next start
    void DeletePrefs();
    Ptr<PurchaseReceipt> GetReceipt() const { return receiptQueue.empty() ? nullptr : receiptQueue.front(); }
    int32_t GetReceiptCount() const { return static_cast<int32_t>(receiptQueue.size()); }

    virtual void DoInitialize() = 0;
    virtual void DoRequestProductInfo(const std::vector<std::string>& productIds) = 0;
    virtual bool DoPayment(const std::string& productId, const std::string& extraData) = 0;  // false: no service
    virtual bool DoConsume(const std::string& productId) = 0;                                // true: it has begun
    virtual bool IsConsuming() = 0;
    virtual void DoRelease() {}

    std::map<std::string, PurchaseProductInfo> productList;
    std::deque<Ptr<PurchaseReceipt>> receiptQueue;  // the first one is in work
    Ref<Purchase> behaviour;
    SendChecker receiptSendChecker;
    Sender receiptSender;
    Watcher receiptWatcher;
    ConsumeChecker receiptConsumeChecker;
    PurchaseState state = PurchaseState::None;
    PurchaseErrorCode errorCode = PurchaseErrorCode::Uninitialize;
    PurchaseReceiptResult receiptResult = PurchaseReceiptResult::None;
    bool isInitialized = false, isExistProductList = false, skipReceiptFlag = false;

private:
    void LoadUnsentReceipt();
    void SaveReceipt(PurchaseReceipt& receipt);
    void DeleteReceipt(const PurchaseReceipt& receipt);
    void LoadRangeValue();
    void SaveRangeValue() const;
    bool HasSameReceipt(const std::string& nativeReceipt) const;
    void ConsumeAll();
    void AddProduct(const Json& product);
    int64_t mUnsentStartIndex = 0, mUnsentEndIndex = 0;  // stored receipts lie between them
    std::vector<Ptr<PurchaseReceipt>> m_SetAside;
};

// The studio's billing plug-in.
class PurchaseAndroid : public PurchaseBase {
public:
    ENUM(ServiceState, StartError = -2, SetupError, Uninitialize, OK);
    void DoInitialize() override;
    void DoRequestProductInfo(const std::vector<std::string>& productIds) override;
    bool DoPayment(const std::string& productId, const std::string& extraData) override;
    bool DoConsume(const std::string& productId) override;
    bool IsConsuming() override;
    void DoRelease() override;

private:
    BillingManager* mBillingObject = nullptr;
};

// For runs without it: everything is sold at once.
class PurchaseEditor : public PurchaseBase {
public:
    void DoInitialize() override;
    void DoRequestProductInfo(const std::vector<std::string>& productIds) override;
    bool DoPayment(const std::string& productId, const std::string& extraData) override;
    bool DoConsume(const std::string&) override { return true; }
    bool IsConsuming() override { return false; }

private:
    using TextMap = std::map<std::string, std::string>;
    void Tell(PurchaseCommand command, const char* member, const TextMap& texts);
};

// The way in, and on an object of its own what sends the receipts one after the other.
class Purchase : public Component {
public:
    static constexpr int32_t RETRY_COUNT = 5;
    static constexpr float NO_NETWORK_SECONDS = 40;

    // A second call only replaces the callbacks. `store`: none = PurchaseAndroid.
    static void Initialize(PurchaseBase::SendChecker sendChecker, PurchaseBase::Sender sender,
                           PurchaseBase::Watcher watcher, PurchaseBase::ConsumeChecker consumeChecker,
                           Ptr<PurchaseBase> store = {});
    static void RequestProductInfo(const std::vector<std::string>& productIds);
    static const PurchaseProductInfo* GetProductInfo(const std::string& productId);
    static void Payment(const std::string& productId, const std::string& extraData = "exdata");
    static void Release();
    static int32_t GetUnsentReceiptCount() { return mImpl ? mImpl->GetReceiptCount() : 0; }
    static bool IsExistUnsentReceipt() { return GetUnsentReceiptCount() > 0; }
    static void DequeueReceipt();
    static void DeletePrefs();
    static void RequestUnconsumeReceipt() {}
    static void LogPrefs() {}  // receipts are not for the log
    static int32_t productCount() { return mImpl ? static_cast<int32_t>(mImpl->productList.size()) : 0; }
    static bool SkipReceiptFlag() { return mImpl && mImpl->skipReceiptFlag; }
    static void SetSkipReceiptFlag(bool skip) {
        if (mImpl) mImpl->skipReceiptFlag = skip;
    }
    static void SendMessage(PurchaseCommand cmd, const std::string& data);
    static PurchaseBase* Impl() { return mImpl; }  // none before Initialize and after Release
    static bool isInitialized() { return mImpl && mImpl->isInitialized; }
    static bool isGetProductList() { return mImpl && mImpl->isExistProductList; }

    void Send(const std::string& jsonString);
    void Update() override;

private:
    ENUM(eStep, IDLE, WAIT_RESULT, CONSUME, WAIT_CONSUME, NEXT);
    bool CanSendReceipt(PurchaseBase& store);
    void SendReceipt(PurchaseBase& store);
    void CheckResult(PurchaseBase& store);
    static inline Ptr<PurchaseBase> mImpl;
    eStep m_Step = eStep::IDLE;
    float m_WaitTime = 0;                // seconds without network
    Ref<PurchaseReceipt> m_SentReceipt;  // nobody says what became of it
};
