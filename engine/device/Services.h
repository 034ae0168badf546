#pragma once
#include <map>
#include <set>

#include "engine/base/Base.h"

// Stand-ins for what only a phone has. Each keeps a record of what was asked of it, which tests and the log can show.

struct StoreProduct {
    std::string id, price, title, receipt;
};
ENUM(eStoreFailure, CANCELLED, UNAVAILABLE, OTHER);

class StoreListener {
public:
    virtual ~StoreListener() = default;
    virtual void OnStoreReady() = 0;
    virtual void OnStoreFailed(const std::string& reason) = 0;
    // Stays unconfirmed, and is delivered again at every start, until Store::Confirm.
    virtual void OnDelivered(const StoreProduct& product) = 0;
    virtual void OnPurchaseFailed(const StoreProduct& product, eStoreFailure reason) = 0;
    virtual void OnDeferred(const StoreProduct& product) = 0;
};

class Store {
public:
    // Answers arrive at the start of a later frame.
    static void Initialize(const std::vector<std::string>& productIds, StoreListener* listener);
    static void SetListener(StoreListener* listener);
    static bool IsReady();
    static const StoreProduct* Product(const std::string& id);
    static void Purchase(const std::string& id, const std::string& payload = {});
    static void Confirm(const std::string& id);
    static bool IsDeferred(const StoreProduct& product);
    // What the next purchases do.
    ENUM(eBehaviour, DELIVER, CANCEL, FAIL, DEFER, UNAVAILABLE);
    static void SetBehaviour(eBehaviour behaviour);
    static void Update();
};

struct PlannedNotification {
    std::string application, text;
    int64_t seconds = 0;
    int32_t id = 0;
};
class LocalNotifier {
public:
    static void Schedule(const std::string& application, const std::string& text, int64_t seconds, int32_t id);
    static void Cancel(int32_t id);
    static void CancelShown();
    static void SetForeground(bool foreground);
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

// A web page over the game: here its address opens in the browser when it is shown for the first time.
class WebPage {
public:
    ~WebPage();
    std::function<void(const std::string&)> m_OnMessage, m_OnError, m_OnLoaded;
    void SetRect(int32_t x, int32_t y, int32_t width, int32_t height);  // pixels from the upper left
    void Load(const std::string& url);
    void SetVisible(bool visible);
    int32_t Progress() const { return m_Progress; }  // 0 to 100
    void Run(const std::string& script);

private:
    std::string m_Url;
    int32_t m_Progress = 0;
    bool m_Visible = false, m_Opened = false;
};
