#include "features/shop/PurchaseManager.h"

#include <algorithm>

#include "features/shop/InAppPurcaseHandler.h"
#include "localserver/GameServer.h"
#include "net/GameAddress.h"
#include "net/web/WebRequestManager.h"
#include "platform/ServicesTest.h"

namespace {
using eResult = PurchaseManager::eResult;

struct Purchases : ServicesScene {
    Purchases() {
        GameAddress::GameAddressSetting.BootUrl = server.Url();
        WebRequestManager::Instance()->SetRetryChkCallback([] { return 2; });
    }
    ~Purchases() override {
        Store::SetBehaviour(eStoreBehaviour::DELIVER);
        GameAddress::GameAddressSetting.BootUrl.clear();
    }
    // A new start of the program: whatever the store still holds is delivered. How often the server was asked
    // meanwhile.
    int64_t Start() {
        if (manager) InAppPurchase::MakeInstance()->Owner()->Destroy();
        Frame();
        int64_t before = Asked();
        result = eResult::NONE;
        manager = New<PurchaseManager>();
        manager->Initialize({"gem_1", "gem_2"});
        manager->Callback_EndPurchase = [this](eResult r, const std::string& product) {
            result = r;
            told.push_back(product);
        };
        EXPECT_TRUE(Until(
            [this] {
                manager->ContWaitMain();
                return manager->IsInitEnd();
            },
            5000));
        return Asked() - before;
    }
    void Buy() {
        auto* store = InAppPurchase::MakeInstance();
        store->RequestPurchase("gem_1", "payload");
        store->RequestPurchase("gem_2");  // dropped
        Until([store] { return !store->IsProcessPurchase(); }, 600);
    }
    // What gets no answer is given up, and the error page left.
    static void GiveUp() {
        for (int32_t i = 0; i < 3; ++i) GameLoop::Frame(50, GameLoop::eDrawing::SKIP);
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
    }
    int64_t Asked() {
        auto log = server.Log();
        return std::ranges::count(log, "/Shop/androidPayment");
    }
    GameServer server{{.content = Folders().shipped}};
    Ptr<PurchaseManager> manager;
    eResult result = eResult::NONE;
    std::vector<std::string> told;
};

// Confirmed purchases are gone from the store; all others come back with the next start and are credited then.
TEST_F(Purchases, AreConfirmedOnceTheServerHasCreditedThem) {
    const struct {
        const char *name, *fault;
        eResult result;
        bool confirmed;
    } cases[] = {{"credited", "", eResult::SUCCESS, true},
                 {"credited before", "code -21603", eResult::SUCCESS, true},
                 {"credited before, too", "code -21604", eResult::SUCCESS, true},
                 {"not yet", "code -21606", eResult::NONE, false},
                 {"refused", "code -21602", eResult::NONE, false},
                 {"interrupted", "silent", eResult::NONE, false}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Start(), 0);
        if (*c.fault) server.AddFault({"/Shop/androidPayment", c.fault});
        Buy();
        EXPECT_EQ(result, c.result);
        EXPECT_EQ(InAppPurchase::MakeInstance()->IsProcessPurchase(), c.name == std::string("interrupted"));
        GiveUp();
        EXPECT_EQ(Start(), c.confirmed ? 0 : 1);
        EXPECT_EQ(result, c.confirmed ? eResult::NONE : eResult::SUCCESS);
    }
}

// Each of several that an earlier run has left open is credited at the next start, and told.
TEST_F(Purchases, AllComeAtTheNextStart) {
    Start();
    for (const char* product : {"gem_1", "gem_2"}) {
        server.AddFault({"/Shop/androidPayment", "code -21606"});
        InAppPurchase::MakeInstance()->RequestPurchase(product);
        Until([] { return !InAppPurchase::MakeInstance()->IsProcessPurchase(); }, 600);
    }
    told.clear();
    EXPECT_EQ(Start(), 2);
    EXPECT_EQ(told, (std::vector<std::string>{"gem_1", "gem_2"}));
    EXPECT_FALSE(Store::HasUnconfirmed());
}

// A purchase whose answer never came must not keep the player from touching the error page and the title.
TEST_F(Purchases, LeaveTheScreenFreeAfterTheErrorPage) {
    ScenePlayer::Register("ErrorPage", [] {});
    SceneObject::Create("Root")->Add<GameSceneBase>();
    EXPECT_EQ(Start(), 0);
    server.AddFault({"/Shop/androidPayment", "silent"});
    Buy();
    EXPECT_TRUE(InAppPurchase::MakeInstance()->IsProcessPurchase());
    GameSceneBase::SetErrorPage(-5, "");
    EXPECT_TRUE(Until([] { return ScenePlayer::ActiveScene() == "ErrorPage"; }));
    EXPECT_FALSE(InAppPurchase::MakeInstance()->IsProcessPurchase());
    MenuMan::DestroyMenuStack();
    MenuMan::MenuStackPop();
    GiveUp();
    EXPECT_EQ(Start(), 1);
    EXPECT_EQ(result, eResult::SUCCESS);
}

TEST_F(Purchases, EndAlsoWithoutAProduct) {
    EXPECT_EQ(Start(), 0);
    for (auto [behaviour, expected] : {std::pair{eStoreBehaviour::CANCEL, eResult::CANCEL},
                                       {eStoreBehaviour::FAIL, eResult::FAILED},
                                       {eStoreBehaviour::DEFER, eResult::PENDING}}) {
        Store::SetBehaviour(behaviour);
        Buy();
        EXPECT_EQ(result, expected);
    }
    for (const char* receipt : {"", "{}", "no JSON", R"({"Payload":"{}"})", R"({"Payload":"{\"json\":\"a\"}"})"}) {
        InAppPurchase::MakeInstance()->ProcessPurchase({"gem_1", receipt});
        Frame();
        EXPECT_FALSE(InAppPurchase::MakeInstance()->IsProcessPurchase()) << receipt;
    }
    EXPECT_EQ(Asked(), 0);

    Store::SetBehaviour(eStoreBehaviour::UNAVAILABLE);
    InAppPurchase::MakeInstance()->Owner()->Destroy();
    manager = New<PurchaseManager>();
    manager->Initialize({"gem_1"});
    int32_t frames = 0;
    while (!manager->IsInitEnd() && ++frames < 1000) manager->ContWaitMain(), Frame();
    EXPECT_TRUE(manager->IsInitFailed());
    EXPECT_NEAR(frames, 600, 4);
}
}  // namespace
