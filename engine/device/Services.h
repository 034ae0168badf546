#pragma once
#include <map>

#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

// Stand-ins for what only a phone has. Each keeps a record of what was asked of it, which tests and the log can show.

struct StoreProduct {
    std::string id;
    std::string receipt;  // JSON {"Payload": "{\"json\": ..., \"signature\": ...}"}, once it is bought
    bool deferred = false;
};
ENUM(eStoreFailure, CANCELLED, UNAVAILABLE, OTHER);

class StoreListener {
public:
    virtual ~StoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(const std::string& reason) = 0;
    // Stays unconfirmed, and is delivered again at every later Initialize, until Store::Confirm; also when the product
    // is no longer on sale.
    virtual void ProcessPurchase(const StoreProduct& product) = 0;
    virtual void OnPurchaseFailed(const StoreProduct& product, eStoreFailure reason) = 0;
    virtual void OnDeferredPurchase(const StoreProduct& product) = 0;
};

// What the next purchases do; UNAVAILABLE also holds for Initialize. What is deferred is paid when the program runs
// again.
ENUM(eStoreBehaviour, DELIVER, CANCEL, FAIL, DEFER, UNAVAILABLE);

// Answers arrive at the start of a later frame. The listener must take itself out before it ends.
class Store {
public:
    static void Initialize(const std::vector<std::string>& productIds, StoreListener* listener);
    static void SetListener(StoreListener* listener);
    static bool IsReady();
    static const StoreProduct* Product(const std::string& id);  // none before it is ready
    static void Purchase(const std::string& id, const std::string& payload = {});
    static void Confirm(const std::string& id);
    static bool HasUnconfirmed();  // something was paid that nobody has confirmed
    static void SetBehaviour(eStoreBehaviour behaviour);
    static void Update();  // called by the main loop
};

// The studio's own billing, beside the store: it says what happens in messages, one JSON object each, which arrive at
// the start of a later frame. It sells whatever it is asked for, unless the store is UNAVAILABLE.
class BillingManager {
public:
    using Receiver = std::function<void(const std::string& message)>;
    static BillingManager* CreateInstance(Receiver receiver);
    static void DeleteInstance();
    static void Update();  // called by the main loop

    void Initialize();
    void ClearProductInfo() { m_Products.clear(); }
    void AddProductInfo(const std::string& productId) { m_Products.push_back(productId); }
    void RequestProductInfo();
    int32_t GetServiceState() const;  // 1 ready, -1 not
    void Payment(const std::string& productId, const std::string& extraData);
    bool Consume(const std::string& productId);  // it has begun
    bool IsConsuming() const { return false; }

private:
    using Texts = std::vector<std::pair<const char*, std::string>>;
    void Say(int32_t command, const char* member, const Texts& texts);
    Receiver m_Receiver;
    std::vector<std::string> m_Products, m_Messages;
};

struct PlannedNotification {
    std::string application, text;
    int64_t seconds = 0;
    int32_t id = 0;
    DateTime due;
    int64_t notice = 0;  // the desktop's, once it is shown
};
// Reminders, which the desktop shows while the window is minimised; none comes when the game has ended.
class LocalNotifier {
public:
    static void Schedule(const std::string& application, const std::string& text, int64_t seconds, int32_t id);
    static void Cancel(int32_t id);
    static void CancelShown();
    static void Update();  // called by the main loop
    static const std::map<int32_t, PlannedNotification>& Planned();
};

// Push messages never come here; the listeners are kept.
class PushClient {
public:
    static std::function<void(const std::string& token)> s_OnToken;
    static std::function<void(const std::string& from, const std::map<std::string, std::string>& data)> s_OnMessage;
};

class AnalyticsClient {
public:
    struct Event {
        std::string token, name;
        std::map<std::string, std::string> values;
    };
    static void Start(const std::string& applicationToken, bool production);
    static void SetSessionValue(const std::string& key, const std::string& value);
    static void Send(Event event);  // dropped before Start
    static const std::vector<Event>& Sent();
};
