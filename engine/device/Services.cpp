#include "engine/device/Services.h"

#include "engine/base/Codec.h"
#include "engine/base/Json.h"
#include "engine/base/Path.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/device/DesktopNotices.h"
#include "engine/device/Device.h"

// --- Store

namespace {
struct StoreState {
    StoreListener* listener = nullptr;
    std::map<std::string, StoreProduct> products;
    std::vector<std::function<void(StoreListener&)>> answers;
    eStoreBehaviour behaviour = eStoreBehaviour::DELIVER;
    Preferences unconfirmed;  // receipts by product id; outlives the run
    bool opened = false, ready = false;

    Preferences& Unconfirmed() {
        if (!opened) {
            opened = true;
            if (auto read = unconfirmed.Open(JoinPath(Folders().persistent, "store")); !read) LogWarning(read.Error());
        }
        return unconfirmed;
    }
    void Save() {
        if (auto saved = unconfirmed.Save(); !saved) LogError("a purchase cannot be kept: " + saved.Error());
    }
};
StoreState& TheStore() {
    static StoreState store;
    return store;
}

std::string Quoted(std::string_view text) { return "\"" + Replace(Replace(text, "\\", "\\\\"), "\"", "\\\"") + "\""; }

std::string MakeReceipt(const std::string& id, const std::string& payload) {
    std::string order = "{\"orderId\":" + Quoted(RandomGuid()) + ",\"productId\":" + Quoted(id) +
                        ",\"developerPayload\":" + Quoted(payload) + "}";
    std::string inner = "{\"json\":" + Quoted(order) + ",\"signature\":" + Quoted(ToBase64(Sha256(order))) + "}";
    return "{\"Store\":\"StandIn\",\"Payload\":" + Quoted(inner) + "}";
}
}  // namespace

void Store::Initialize(const std::vector<std::string>& productIds, StoreListener* listener) {
    StoreState& store = TheStore();
    store.listener = listener;
    for (auto& id : productIds) store.products.try_emplace(id, StoreProduct{id, {}, false});
    if (store.behaviour == eStoreBehaviour::UNAVAILABLE) {
        store.answers.push_back([](StoreListener& to) { to.OnInitializeFailed("the store cannot be reached"); });
        return;
    }
    store.answers.push_back([](StoreListener& to) {
        TheStore().ready = true;
        to.OnInitialized();
    });
    for (auto& id : store.Unconfirmed().Keys()) {
        StoreProduct& product = store.products.try_emplace(id, StoreProduct{id, {}, false}).first->second;
        product.receipt = store.Unconfirmed().Text(id);
        store.answers.push_back([copy = product](StoreListener& to) { to.ProcessPurchase(copy); });
    }
}

void Store::SetListener(StoreListener* listener) { TheStore().listener = listener; }
bool Store::IsReady() { return TheStore().ready; }
void Store::SetBehaviour(eStoreBehaviour behaviour) { TheStore().behaviour = behaviour; }

const StoreProduct* Store::Product(const std::string& id) {
    auto found = TheStore().products.find(id);
    return IsReady() && found != TheStore().products.end() ? &found->second : nullptr;
}

void Store::Purchase(const std::string& id, const std::string& payload) {
    StoreState& store = TheStore();
    LogInfo("store: purchase of " + id);
    auto found = store.products.find(id);
    auto fail = [&](eStoreFailure reason) {
        store.answers.push_back([product = StoreProduct{id, {}, false}, reason](StoreListener& to) {
            to.OnPurchaseFailed(product, reason);
        });
    };
    if (!store.ready || found == store.products.end() || store.behaviour == eStoreBehaviour::UNAVAILABLE)
        return fail(eStoreFailure::UNAVAILABLE);
    if (store.behaviour == eStoreBehaviour::CANCEL) return fail(eStoreFailure::CANCELLED);
    // Nobody pays again for what he has not got yet.
    if (store.behaviour == eStoreBehaviour::FAIL || store.Unconfirmed().Has(id)) return fail(eStoreFailure::OTHER);
    StoreProduct& product = found->second;
    product.deferred = store.behaviour == eStoreBehaviour::DEFER;
    product.receipt = MakeReceipt(id, payload);
    store.Unconfirmed().SetText(id, product.receipt);
    store.Save();
    store.answers.push_back([copy = product](StoreListener& to) {
        copy.deferred ? to.OnDeferredPurchase(copy) : to.ProcessPurchase(copy);
    });
}

void Store::Confirm(const std::string& id) {
    LogInfo("store: " + id + " is confirmed");
    TheStore().Unconfirmed().Delete(id);
    TheStore().Save();
}

bool Store::HasUnconfirmed() { return !TheStore().Unconfirmed().Keys().empty(); }

void Store::Update() {
    StoreState& store = TheStore();
    if (store.answers.empty()) return;
    for (auto& answer : std::exchange(store.answers, {}))
        if (store.listener) answer(*store.listener);
}

// --- Billing

namespace {
std::unique_ptr<BillingManager>& TheBilling() {
    static std::unique_ptr<BillingManager> billing;
    return billing;
}
}  // namespace

BillingManager* BillingManager::CreateInstance(Receiver receiver) {
    TheBilling() = std::make_unique<BillingManager>();
    TheBilling()->m_Receiver = std::move(receiver);
    return TheBilling().get();
}
void BillingManager::DeleteInstance() { TheBilling().reset(); }
void BillingManager::Update() {
    if (!TheBilling() || TheBilling()->m_Messages.empty()) return;
    const Receiver receiver = TheBilling()->m_Receiver;  // which may end it
    for (auto& message : std::exchange(TheBilling()->m_Messages, {})) receiver(message);
}

void BillingManager::Say(int32_t command, const char* member, const Texts& texts) {
    JsonWriter message;
    message.BeginObject().Key("cmd").Long(command).Key(member).BeginObject();
    for (auto& [name, text] : texts) message.Key(name).Text(text);
    m_Messages.push_back(message.EndObject().EndObject().Result());
}
int32_t BillingManager::GetServiceState() const {
    return TheStore().behaviour == eStoreBehaviour::UNAVAILABLE ? -1 : 1;
}
void BillingManager::Initialize() {
    if (GetServiceState() == 1) Say(0, "state", {{"state", "1"}});
}
void BillingManager::RequestProductInfo() {
    for (auto& id : m_Products)
        Say(2, "product",
            {{"id", id}, {"title", id + " (Game)"}, {"desc", id}, {"price", "¥120"}, {"currency", "JPY"}});
    Say(0, "state", {{"state", "6"}});
}
void BillingManager::Payment(const std::string& productId, const std::string& extraData) {
    LogInfo("billing: purchase of " + productId);
    JsonWriter order;
    order.BeginObject().Key("orderId").Text(RandomGuid()).Key("productId").Text(productId);
    order.Key("developerPayload").Text(extraData).EndObject();
    Say(1, "receipt", {{"signature", ToBase64(Sha256(order.Result()))}, {"purchase", order.Result()}});
    Say(0, "state", {{"state", "3"}});
}
bool BillingManager::Consume(const std::string& productId) {
    LogInfo("billing: " + productId + " is consumed");
    return GetServiceState() == 1;
}

// --- Notifications

namespace {
std::map<int32_t, PlannedNotification>& AllPlanned() {
    static std::map<int32_t, PlannedNotification> planned;
    return planned;
}
}  // namespace

void LocalNotifier::Schedule(const std::string& application, const std::string& text, int64_t seconds, int32_t id) {
    LogInfo("notification " + std::to_string(id) + " in " + std::to_string(seconds) + " s: " + text);
    Cancel(id);
    AllPlanned()[id] = {application, text, seconds, id, DateTime::UtcNow().AddSeconds(double(seconds))};
}
void LocalNotifier::Cancel(int32_t id) {
    if (const auto planned = AllPlanned().extract(id)) DesktopNotices::TakeBack(planned.mapped().notice);
}
void LocalNotifier::CancelShown() {
    std::erase_if(AllPlanned(), [](auto& entry) {
        const bool due = entry.second.due <= DateTime::UtcNow();
        if (due) DesktopNotices::TakeBack(entry.second.notice);
        return due;
    });
}
void LocalNotifier::Update() {
    if (!Application::IsPaused()) CancelShown();  // who plays needs no reminder
    for (auto& [id, planned] : AllPlanned())
        if (!planned.notice && planned.due <= DateTime::UtcNow())
            planned.notice = DesktopNotices::Show(planned.application, planned.text);
    DesktopNotices::Update();
}
const std::map<int32_t, PlannedNotification>& LocalNotifier::Planned() { return AllPlanned(); }

std::function<void(const std::string&)> PushClient::s_OnToken;
std::function<void(const std::string&, const std::map<std::string, std::string>&)> PushClient::s_OnMessage;

// --- Analytics

namespace {
struct AnalyticsState {
    bool started = false;
    std::map<std::string, std::string> session;
    std::vector<AnalyticsClient::Event> sent;
};
AnalyticsState& TheAnalytics() {
    static AnalyticsState analytics;
    return analytics;
}
}  // namespace

void AnalyticsClient::Start(const std::string&, bool) { TheAnalytics().started = true; }
void AnalyticsClient::SetSessionValue(const std::string& key, const std::string& value) {
    TheAnalytics().session[key] = value;
}
void AnalyticsClient::Send(Event event) {
    if (!TheAnalytics().started) return;
    event.values.insert(TheAnalytics().session.begin(), TheAnalytics().session.end());
    LogInfo("analytics: " + event.name);
    TheAnalytics().sent.push_back(std::move(event));
}
const std::vector<AnalyticsClient::Event>& AnalyticsClient::Sent() { return TheAnalytics().sent; }
