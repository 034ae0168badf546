#include "platform/Purchase.h"

#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Services.h"
#include "platform/ServicesTest.h"

namespace {
std::string Stored() { return AppPreferences().Text("Purchase.ReceiptRange"); }

struct Billing : ServicesScene {
    Billing() { DeviceInfo::SetNetwork(true); }
    ~Billing() override {
        Purchase::DeletePrefs();
        Purchase::Release();
        DeviceInfo::SetNetwork(std::nullopt);
    }
    // `allows`: what the consume checker says.
    void Start(PurchaseReceiptResult answer, bool allows, bool watched = true) {
        Purchase::Release();
        Purchase::Initialize(
            {}, [this](PurchaseReceipt& receipt) { sent += receipt.productId + " "; },
            watched ? PurchaseBase::Watcher([answer] { return answer; }) : nullptr,
            [allows](PurchaseReceiptResult) { return allows; }, New<PurchaseEditor>());
        Purchase::RequestProductInfo({"a", "b"});
    }
    std::string After(int32_t frames) {
        while (frames--) Frame();
        return std::exchange(sent, "");
    }
    std::string sent;
};
}  // namespace

TEST_F(Billing, CreditedReceiptsGoAndRefusedOnesAreKept) {
    using Result = PurchaseReceiptResult;
    Start(Result::Succeeded, true);
    Purchase::Payment("a");
    Purchase::Payment("a");  // the same receipt
    Purchase::Payment("b");
    Purchase::Payment("c");
    EXPECT_EQ(Purchase::Impl()->state, PurchaseState::Failed);
    EXPECT_EQ(Stored(), "0,2");
    EXPECT_EQ(After(20), "a b ");
    EXPECT_EQ(Stored(), "2,2");

    Start(Result::Error, false);
    Purchase::Payment("a");
    EXPECT_EQ(After(60), "a a a a a ");
    Purchase::Payment("a");  // still known
    EXPECT_EQ(Purchase::GetUnsentReceiptCount(), 0);
    EXPECT_EQ(Stored(), "2,3");
    Start(Result::Succeeded, true);  // the next start of the program
    EXPECT_EQ(After(20), "a ");
    EXPECT_EQ(Stored(), "3,3");

    Start(Result::None, true, false);
    Purchase::Payment("a");
    EXPECT_EQ(After(20), "a ");
    EXPECT_EQ(Purchase::GetUnsentReceiptCount(), 1);
    ScenePlayer::Load("Services");  // goes on over scenes
    After(5);
    Purchase::Payment("b");
    Purchase::DequeueReceipt();
    EXPECT_EQ(After(5), "b ");
}

TEST_F(Billing, SellsThroughThePlugIn) {
    Purchase::Release();
    Purchase::Initialize(
        {}, [this](PurchaseReceipt& receipt) { sent += receipt.productId + " "; },
        [] { return PurchaseReceiptResult(PurchaseReceiptResult::Succeeded); }, {});
    Purchase::RequestProductInfo({"a", "b"});
    After(2);
    ASSERT_TRUE(Purchase::isInitialized() && Purchase::isGetProductList());
    EXPECT_EQ(Purchase::GetProductInfo("a")->title, "a");
    Purchase::Payment("a");
    Purchase::Payment("b");
    EXPECT_EQ(After(20), "a b ");
    EXPECT_FALSE(Purchase::IsExistUnsentReceipt());
    Store::SetBehaviour(eStoreBehaviour::UNAVAILABLE);
    Purchase::Payment("a");
    EXPECT_EQ(Purchase::Impl()->state, PurchaseState::Failed);
    Store::SetBehaviour(eStoreBehaviour::DELIVER);
}

TEST_F(Billing, BearsBadMessagesAndTheLossOfTheNetwork) {
    Start(PurchaseReceiptResult::Succeeded, true);
    LogCapture log;
    for (const char* text :
         {"", "[]", "{}", R"({"cmd":0})", R"({"cmd":1,"receipt":{"signature":"x"}})", R"({"cmd":2})"})
        Purchase::Impl()->SendMessage(text);
    EXPECT_EQ(log.Count("PurchaseBehaviour.Send : Illegal JSON"), 2);
    EXPECT_EQ(log.Count("PurchaseBehaviour.Send : Illegal command [-1]"), 2);
    EXPECT_EQ(log.Count("jdata is null"), 2);
    Purchase::Impl()->SendMessage(R"({"cmd":3})");
    Purchase::SendMessage(PurchaseCommand::Product, R"-("product":{"id":"t","title":"Gem (Big) (The Game) x(y)"})-");
    ASSERT_TRUE(Purchase::GetProductInfo("t"));
    EXPECT_EQ(Purchase::GetProductInfo("t")->title, "Gem x(y)");
    Purchase::SendMessage(PurchaseCommand::State, R"("state":{"state":8,"errorcode":"6"})");
    EXPECT_EQ(Purchase::Impl()->state, PurchaseState::Consumed);

    DeviceInfo::SetNetwork(false);
    Purchase::Payment("a");
    EXPECT_EQ(After(1190), "");
    EXPECT_EQ(GameSceneBase::ErrorCode(), 0);
    After(20);
    EXPECT_EQ(GameSceneBase::ErrorCode(), -5);
    DeviceInfo::SetNetwork(true);
    EXPECT_EQ(After(3), "a ");
}
