#include "platform/Purchase.h"

#include <algorithm>

#include "data/messages/GameTextData.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Services.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/ErrorPage.h"
#include "framework/util/JsonUtil.h"
#include "framework/util/Utility.h"

namespace {
constexpr const char* KEY_RECEIPT_RANGE = "Purchase.ReceiptRange";
std::string MakeReceiptKey(int64_t index) { return "Purchase.Receipt[" + ToText(index) + "]"; }

// Without what the store adds in brackets behind it: "Gems (The Game)".
std::string ShortTitle(std::string title) {
    for (size_t at = title.find(" ("); at != title.npos; at = title.find(" (", at)) {
        size_t end = title.find_first_of(")\n", at + 3);
        if (end != title.npos && title[end] == ')')
            title.erase(at, end + 1 - at);
        else
            ++at;
    }
    return title;
}
}  // namespace

std::string PurchaseProductInfo::ToString() const {
    return "[PurchaseProductInfo productId=" + productId + " title=" + title + " fullTitle=" + fullTitle +
           " description=" + description + " price=" + price + " currency=" + currency + "]";
}

PurchaseReceipt::PurchaseReceipt(std::string text) : nativeReceipt(std::move(text)) {
    Json receipt = Json::Parse(nativeReceipt, "receipt");
    androidSignature = JsonUtil::GetString(receipt, "signature", UNKNOWN);
    androidPurchase = JsonUtil::GetString(receipt, "purchase", UNKNOWN);
    androidPurchaseBase64 = Utility::MakeWebsafeBase64(androidPurchase);
    productId = JsonUtil::GetString(Json::Parse(androidPurchase, "purchase"), "productId", UNKNOWN);
}
std::string PurchaseReceipt::ToString() const {
    return "androidPurchase=[" + androidPurchase + "] androidSignature[" + androidSignature + "]";
}

// --- The store

void PurchaseBase::Initialize() {
    LoadUnsentReceipt();
    DoInitialize();
}

void PurchaseBase::RequestProductInfo(const std::vector<std::string>& productIds) {
    productList.clear();
    state = PurchaseState::GettingProductList;
    DoRequestProductInfo(productIds);
}
const PurchaseProductInfo* PurchaseBase::GetProductInfo(const std::string& productId) const {
    auto found = productList.find(productId);
    return found == productList.end() ? nullptr : &found->second;
}

void PurchaseBase::Payment(const std::string& productId, const std::string& extraData) {
    bool known = GetProductInfo(productId);
    state = known ? PurchaseState::Purchasing : PurchaseState::Failed;
    if (!known) errorCode = PurchaseErrorCode::IllegalProduct;
    if (!known || DoPayment(productId, extraData)) return;
    state = PurchaseState::Failed;
    errorCode = PurchaseErrorCode::ServiceStart;
}
bool PurchaseBase::Consume(const std::string& productId) {
    if (GetProductInfo(productId)) {
        state = PurchaseState::Consuming;
        return DoConsume(productId);
    }
    state = PurchaseState::Failed;
    errorCode = PurchaseErrorCode::IllegalProduct;
    return false;
}
void PurchaseBase::Release() {
    DoRelease();
    if (state == PurchaseState::Purchasing) state = PurchaseState::None;
    if (behaviour) behaviour->Owner()->Destroy();
    behaviour = nullptr;
}

void PurchaseBase::SendMessage(const std::string& jsonString) {
    try {
        Json json = Json::Parse(jsonString, "a message of the store");
        if (!json["cmd"]) return LogError("PurchaseBehaviour.Send : Illegal command [-1]");
        struct {
            const char *name, *missing;
        } constexpr MEMBERS[] = {{"state", "PruchaseBehaviour.ReceiveState : jdata is null"},
                                 {"receipt", "PurchaseBehaviour.ReceiveReceipt : jdata is null"},
                                 {"product", "PurchaseBehaviour.ReceiveProduct : jdata is null"}};
        int32_t command = JsonUtil::GetInt(json, "cmd");
        if (command < 0 || command >= static_cast<int32_t>(std::size(MEMBERS))) return;
        const Json* data = JsonUtil::GetObject(json, MEMBERS[command].name);
        if (!data) return LogError(MEMBERS[command].missing);
        if (command == PurchaseCommand::Receipt) return EnqueueReceipt(data->ToText());
        if (command == PurchaseCommand::Product) return AddProduct(*data);
        state = static_cast<PurchaseState>(JsonUtil::GetInt(*data, "state"));
        errorCode = static_cast<PurchaseErrorCode>(JsonUtil::GetInt(*data, "errorcode"));
        if (state == PurchaseState::GotProductList) isExistProductList = true;
        if (state == PurchaseState::Initialized) isInitialized = true;
    } catch (const FormatError&) {  // whose text may quote a receipt
        LogError("PurchaseBehaviour.Send : Illegal JSON");
    }
}

void PurchaseBase::AddProduct(const Json& product) {
    auto text = [&](const char* key, const char* missing) { return JsonUtil::GetString(product, key, missing); };
    std::string id = text("id", "unknown id"), title = text("title", "unknown title");
    bool added =
        productList
            .try_emplace(id, PurchaseProductInfo{id, ShortTitle(title), title, text("desc", "unknown desc"),
                                                 text("price", "unknown price"), text("currency", "unknown currency")})
            .second;
    if (!added) LogError("the store names product " + id + " twice");
}

// --- Receipts. They are stored before they are in the queue, each under a number that is never used again.

void PurchaseBase::SaveRangeValue() const {
    AppPreferences().SetText(KEY_RECEIPT_RANGE, ToText(mUnsentStartIndex) + "," + ToText(mUnsentEndIndex));
}
void PurchaseBase::LoadRangeValue() {
    auto range = Split(AppPreferences().Text(KEY_RECEIPT_RANGE, "0,0"), ',');
    mUnsentStartIndex = ParseLong(range[0], 0);
    mUnsentEndIndex = range.size() > 1 ? ParseLong(range[1], 0) : 0;
}
void PurchaseBase::LoadUnsentReceipt() {
    LoadRangeValue();
    receiptQueue.clear();
    m_SetAside.clear();
    for (int64_t i = mUnsentStartIndex; i < mUnsentEndIndex; ++i) {
        if (!AppPreferences().Has(MakeReceiptKey(i))) continue;
        try {
            receiptQueue.push_back(New<PurchaseReceipt>(AppPreferences().Text(MakeReceiptKey(i))));
            receiptQueue.back()->m_Index = i;
        } catch (const FormatError&) {
            LogError("a stored receipt cannot be read");
        }
    }
}
void PurchaseBase::SaveReceipt(PurchaseReceipt& receipt) {
    receipt.m_Index = mUnsentEndIndex++;
    AppPreferences().SetText(MakeReceiptKey(receipt.m_Index), receipt.nativeReceipt);
    SaveRangeValue();
}
void PurchaseBase::DeleteReceipt(const PurchaseReceipt& receipt) {
    AppPreferences().Delete(MakeReceiptKey(receipt.m_Index));
    while (mUnsentStartIndex < mUnsentEndIndex && !AppPreferences().Has(MakeReceiptKey(mUnsentStartIndex)))
        ++mUnsentStartIndex;
    SaveRangeValue();
}

bool PurchaseBase::HasSameReceipt(const std::string& nativeReceipt) const {
    auto same = [&](auto& known) { return known->nativeReceipt == nativeReceipt; };
    return std::ranges::any_of(receiptQueue, same) || std::ranges::any_of(m_SetAside, same);
}
void PurchaseBase::EnqueueReceipt(const std::string& nativeReceipt) {
    auto receipt = New<PurchaseReceipt>(nativeReceipt);
    if (HasSameReceipt(nativeReceipt)) return;
    SaveReceipt(*receipt);
    receiptQueue.push_back(receipt);
}
void PurchaseBase::DequeueReceipt() {
    if (receiptQueue.empty()) return;
    DeleteReceipt(*receiptQueue.front());
    receiptQueue.pop_front();
}
void PurchaseBase::SetAsideReceipt() {
    if (receiptQueue.empty()) return;
    m_SetAside.push_back(receiptQueue.front());
    receiptQueue.pop_front();
}
void PurchaseBase::ConsumeAll() {
    for (auto& receipt : receiptQueue) DoConsume(receipt->productId);
}
void PurchaseBase::DeletePrefs() {
    ConsumeAll();
    receiptQueue.clear();
    m_SetAside.clear();
    for (int64_t i = mUnsentStartIndex; i < mUnsentEndIndex; ++i) AppPreferences().Delete(MakeReceiptKey(i));
    AppPreferences().Delete(KEY_RECEIPT_RANGE);
    mUnsentStartIndex = mUnsentEndIndex = 0;
}

// --- The plug-in

void PurchaseAndroid::DoInitialize() {
    // Its messages go to the object, by name.
    mBillingObject = BillingManager::CreateInstance([](const std::string& message) {
        if (auto* object = ScenePlayer::Find("Purchase")) object->Get<Purchase>()->Send(message);
    });
    if (mBillingObject) mBillingObject->Initialize();
}
void PurchaseAndroid::DoRequestProductInfo(const std::vector<std::string>& productIds) {
    if (!mBillingObject) return;
    mBillingObject->ClearProductInfo();
    for (auto& id : productIds) mBillingObject->AddProductInfo(id);
    mBillingObject->RequestProductInfo();
}
bool PurchaseAndroid::DoPayment(const std::string& productId, const std::string& extraData) {
    if (!mBillingObject || mBillingObject->GetServiceState() != ServiceState::OK) return false;
    mBillingObject->Payment(productId, extraData);
    return true;
}
bool PurchaseAndroid::DoConsume(const std::string& productId) {
    return mBillingObject && mBillingObject->Consume(productId);
}
bool PurchaseAndroid::IsConsuming() { return mBillingObject && mBillingObject->IsConsuming(); }
void PurchaseAndroid::DoRelease() {
    mBillingObject = nullptr;
    BillingManager::DeleteInstance();
}

// --- A store without it

void PurchaseEditor::DoInitialize() {
    isInitialized = true;
    state = PurchaseState::Initialized;
    errorCode = PurchaseErrorCode::None;
}
void PurchaseEditor::Tell(PurchaseCommand command, const char* member, const TextMap& texts) {
    JsonWriter message;
    message.BeginObject().Key("cmd").Long(command).Key(member).BeginObject();
    for (auto& [name, text] : texts) message.Key(name).Text(text);
    SendMessage(message.EndObject().EndObject().Result());
}
void PurchaseEditor::DoRequestProductInfo(const std::vector<std::string>& productIds) {
    for (size_t i = 0; i < productIds.size(); ++i) {
        std::string number = std::to_string(i);
        Tell(PurchaseCommand::Product, "product",
             {{"id", productIds[i]},
              {"title", "Editor Title-" + number},
              {"desc", "Editor Desc-" + number},
              {"price", "Editor Price-" + number}});
    }
    isExistProductList = true;
    state = PurchaseState::GotProductList;
}
bool PurchaseEditor::DoPayment(const std::string& productId, const std::string&) {
    JsonWriter purchase;
    purchase.BeginObject().Key("productId").Text(productId).EndObject();
    Tell(PurchaseCommand::Receipt, "receipt",
         {{"productId", productId}, {"signature", "editor"}, {"purchase", purchase.Result()}});
    state = PurchaseState::Purchased;
    return true;
}

// --- The way in

void Purchase::Initialize(PurchaseBase::SendChecker sendChecker, PurchaseBase::Sender sender,
                          PurchaseBase::Watcher watcher, PurchaseBase::ConsumeChecker consumeChecker,
                          Ptr<PurchaseBase> store) {
    bool made = !mImpl;
    if (made) mImpl = store ? store : Ptr<PurchaseBase>(New<PurchaseAndroid>());
    mImpl->receiptSendChecker = std::move(sendChecker);
    mImpl->receiptSender = std::move(sender);
    mImpl->receiptWatcher = std::move(watcher);
    mImpl->receiptConsumeChecker = std::move(consumeChecker);
    if (!made) return;
    auto* object = SceneObject::Create("Purchase");
    object->KeepOverScenes();
    mImpl->behaviour = object->Add<Purchase>();
    mImpl->Initialize();
}
void Purchase::RequestProductInfo(const std::vector<std::string>& productIds) {
    if (mImpl) mImpl->RequestProductInfo(productIds);
}
const PurchaseProductInfo* Purchase::GetProductInfo(const std::string& productId) {
    return mImpl ? mImpl->GetProductInfo(productId) : nullptr;
}
void Purchase::Payment(const std::string& productId, const std::string& extraData) {
    if (!mImpl) return LogError("Purchase.Transact : mImpl is null");
    mImpl->Payment(productId, extraData);
}
void Purchase::Release() {
    if (auto store = std::exchange(mImpl, nullptr)) store->Release();
}
void Purchase::DequeueReceipt() {
    if (mImpl) mImpl->DequeueReceipt();
}
void Purchase::DeletePrefs() {
    if (mImpl) mImpl->DeletePrefs();
}
void Purchase::SendMessage(PurchaseCommand cmd, const std::string& data) {
    if (mImpl && mImpl->behaviour)
        mImpl->behaviour->Send("{ \"cmd\":\"" + ToText(static_cast<int32_t>(cmd)) + "\", " + data + " }");
}
void Purchase::Send(const std::string& jsonString) {
    if (mImpl) mImpl->SendMessage(jsonString);
}

// --- One receipt after the other

bool Purchase::CanSendReceipt(PurchaseBase& store) {
    auto receipt = store.GetReceipt();
    if (!store.isExistProductList || !receipt || receipt == m_SentReceipt || !store.receiptSender) return false;
    if (store.receiptSendChecker && !store.receiptSendChecker(*receipt)) return false;
    if (DeviceInfo::HasNetwork()) {
        m_WaitTime = 0;
        return true;
    }
    m_WaitTime += Clock::FrameSeconds();
    if (m_WaitTime >= NO_NETWORK_SECONDS && !ErrorPage::ChkErrorPage()) {
        ErrorPage::SetErrorPage(-5, GameTextData::GetTextData(GameTextData::eTextNo::ERROR_PAGE_TIMEOUT));
        m_WaitTime = 0;
    }
    return false;
}

void Purchase::SendReceipt(PurchaseBase& store) {
    m_Step = eStep::WAIT_RESULT;
    store.receiptSender(*store.GetReceipt());
}

void Purchase::CheckResult(PurchaseBase& store) {
    Ptr<PurchaseReceipt> receipt = store.GetReceipt();
    if (!store.receiptWatcher) {  // whoever sends it takes it out of the queue himself
        m_SentReceipt = receipt;
        m_Step = eStep::IDLE;
        return;
    }
    PurchaseReceiptResult result = store.receiptResult = store.receiptWatcher();
    if (result == PurchaseReceiptResult::Sending) return;
    bool consumes = !store.receiptConsumeChecker || store.receiptConsumeChecker(result);
    m_Step = consumes ? eStep::CONSUME : eStep::NEXT;
    // Money was paid for it: it is tried again after the next start.
    if (!consumes && result == PurchaseReceiptResult::Error && receipt && ++receipt->errorCount >= RETRY_COUNT)
        store.SetAsideReceipt();
}

void Purchase::Update() {
    if (!mImpl) return;
    Ptr<PurchaseBase> store = mImpl;  // the callbacks may end it
    switch (m_Step) {
        case eStep::IDLE:
            if (CanSendReceipt(*store)) SendReceipt(*store);
            break;
        case eStep::WAIT_RESULT:
            CheckResult(*store);
            break;
        case eStep::CONSUME: {
            auto receipt = store->GetReceipt();
            bool started = receipt && store->Consume(receipt->productId);
            if (receipt && !started) store->DequeueReceipt();
            m_Step = started ? eStep::WAIT_CONSUME : eStep::NEXT;
            break;
        }
        case eStep::WAIT_CONSUME:
            if (store->IsConsuming()) break;
            if (!ErrorPage::ChkErrorAccess()) store->DequeueReceipt();
            m_Step = eStep::NEXT;
            break;
        case eStep::NEXT:
            m_Step = eStep::IDLE;
            if (!store->GetReceipt())
                store->state = PurchaseState::Purchased;
            else if (CanSendReceipt(*store))
                SendReceipt(*store);
            break;
    }
}
