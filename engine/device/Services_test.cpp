#include "engine/device/Services.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/base/Json.h"
#include "engine/base/Path.h"
#include "engine/device/Device.h"

namespace {
struct Buyer : StoreListener {
    std::vector<std::string> heard;
    std::string receipt;
    void OnInitialized() override { heard.push_back("ready"); }
    void OnInitializeFailed(const std::string&) override { heard.push_back("failed"); }
    void ProcessPurchase(const StoreProduct& product) override {
        heard.push_back("got " + product.id), receipt = product.receipt;
    }
    void OnPurchaseFailed(const StoreProduct&, eStoreFailure reason) override {
        heard.push_back("not " + std::to_string(reason));
    }
    void OnDeferredPurchase(const StoreProduct&) override { heard.push_back("later"); }
};
using Heard = std::vector<std::string>;

TEST(Store, DeliversAgainUntilItIsConfirmed) {
    std::string folder = testing::TempDir() + "store_test";
    std::filesystem::remove_all(folder);
    std::swap(folder, Folders().persistent);
    LogCapture log;
    Buyer buyer;
    auto start = [&] {
        buyer.heard.clear();
        Store::Initialize({"gem_1", "gem_2"}, &buyer);
        Store::Update();
    };
    start();
    Store::Purchase("gem_1", "order \"7\"");
    EXPECT_EQ(buyer.heard, Heard{"ready"});  // answers wait for the next frame
    Store::Update();
    EXPECT_EQ(buyer.heard, (Heard{"ready", "got gem_1"}));
    Json payload = Json::Parse(Json::Parse(buyer.receipt)["Payload"].AsText());
    EXPECT_EQ(Json::Parse(payload["json"].AsText())["developerPayload"].AsText(), "order \"7\"");
    EXPECT_FALSE(payload["signature"].AsText().empty());

    start();
    EXPECT_EQ(buyer.heard, (Heard{"ready", "got gem_1"}));
    Store::Confirm("gem_1");
    start();
    EXPECT_EQ(buyer.heard, Heard{"ready"});

    const struct {
        eStoreBehaviour behaviour;
        const char* id;
        const char* heard;
    } cases[] = {{eStoreBehaviour::CANCEL, "gem_2", "not 0"},
                 {eStoreBehaviour::FAIL, "gem_2", "not 2"},
                 {eStoreBehaviour::DEFER, "gem_2", "later"},
                 {eStoreBehaviour::DELIVER, "unknown", "not 1"}};
    for (auto& c : cases) {
        buyer.heard.clear();
        Store::SetBehaviour(c.behaviour);
        Store::Purchase(c.id);
        Store::Update();
        EXPECT_EQ(buyer.heard, Heard{c.heard});
    }
    Store::SetListener(nullptr);
    std::swap(folder, Folders().persistent);
}

TEST(Application, OpensOnlyWebAddresses) {
    LogCapture log;
    for (const char* url :
         {"", "file:///etc/passwd", "javascript:alert(1)", "http:/x", "https://a b", "https://a\n--x", "-h"})
        EXPECT_FALSE(Application::OpenUrl(url)) << url;
}

TEST(Application, KnowsThatAPageOpenedNowhere) {
    const std::string folder = testing::TempDir() + "browser_test", path = std::getenv("PATH");
    std::filesystem::remove_all(folder);
    std::filesystem::create_directory(folder);
    std::filesystem::create_symlink("/bin/false", folder + "/xdg-open");
    setenv("PATH", folder.c_str(), 1);
    EXPECT_TRUE(Application::OpenUrl("https://page.test"));
    setenv("PATH", path.c_str(), 1);
    bool failed = false;
    for (int32_t i = 0; i < 1000 && !failed; ++i) {
        failed = Application::TakePageFailure();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_TRUE(failed);
    EXPECT_FALSE(Application::TakePageFailure());
}
}  // namespace
