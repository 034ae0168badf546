/*
 * Runs the cache and the batch loader against a source that knows made-up paths and counts its
 * loads. Callbacks append to a string, so the tests can compare who was called, in which order,
 * and with or without an asset; ScenePlayer::Frame moves the loads on.
 */
#include <gtest/gtest.h>

#include "engine/scene/ResourceStore.h"
#include "framework/sys/CachedResourcesManager.h"
#include "framework/sys/ResourcesManager.h"

namespace {
int32_t g_Loads = 0;

// Knows every path that begins with "here".
struct ResourceCaches : testing::Test {
    ResourceCaches() {
        static bool added = false;
        // The fixture is built anew for each test, but the source is added once for the process;
        // only the counter starts again.
        if (!std::exchange(added, true))
            ResourceStore::AddSource([](const std::string& path) {
                if (!path.starts_with("here")) return Asset();
                ++g_Loads;
                return Asset(std::make_shared<std::string>(path));
            });
        g_Loads = 0;
    }
    ~ResourceCaches() override {
        ScenePlayer::Reset();
        FreeReleasedObjects();
    }
    FileLoadedPostProcess Note(const std::string& who) {
        return [this, who](FileResultObject& result) {
            order += who + (result.engineObject ? "+" : "-");
            // Throws after its entry is written, to show that the callbacks behind it still run.
            if (who == "x") throw std::runtime_error("damaged");
            return true;
        };
    }
    std::string order;
};

TEST_F(ResourceCaches, EveryoneWhoAsksForAPathGetsItFromOneLoad) {
    LogCapture log;
    auto* cache = CachedResourcesManager::Instance();
    cache->load_resident("here/kept");
    for (auto* who : {"a", "x", "b"}) cache->Load("here/1", Note(who));
    EXPECT_TRUE(cache->isLoading());
    cache->ClearCache(true);  // leaves what is still loading
    EXPECT_EQ(order, "");
    ScenePlayer::Frame(0.03f);
    EXPECT_EQ(order, "a+x+b+");
    EXPECT_FALSE(cache->isLoading());
    cache->Load("here/1", Note("c"));
    EXPECT_EQ(order, "a+x+b+c+");  // at once
    // One load for here/kept and one for here/1: three callers shared it and the fourth got the
    // cached asset.
    EXPECT_EQ(g_Loads, 2);

    cache->Load("here/2", Note("d"));
    EXPECT_TRUE(cache->LoadSync("here/2"));  // ends the load that runs
    EXPECT_EQ(order, "a+x+b+c+d+");
    cache->Load("nowhere", Note("e"), Note("f"));
    ScenePlayer::Frame(0.03f);
    // For a missing asset the success callback gets a result without an object, and "f" is not
    // called.
    EXPECT_EQ(order, "a+x+b+c+d+e-");
    EXPECT_FALSE(cache->LoadSync("nowhere"));

    g_Loads = 0;
    // With false the resident here/kept survives and here/1 goes, so the count is first 0, then 1.
    cache->ClearCache(false);
    EXPECT_TRUE(cache->LoadSync("here/kept"));
    EXPECT_EQ(g_Loads, 0);
    EXPECT_TRUE(cache->LoadSync("here/1"));
    EXPECT_EQ(g_Loads, 1);
}

TEST_F(ResourceCaches, BatchesCallBackForWhatIsThere) {
    auto* loader = ResourcesManager::Instance();
    loader->Request("here/a.png", Note("a"));
    loader->Request("nowhere", Note("b"));
    EXPECT_FALSE(loader->isLoading());
    loader->Load();
    EXPECT_TRUE(loader->isLoading());
    ScenePlayer::Frame(0.03f);
    EXPECT_EQ(order, "a+");
    // Both requests count as loaded, the missing one too: 2 of 2 gives 1.
    EXPECT_EQ(loader->progress(), 1);
    EXPECT_FALSE(loader->isLoading());
    EXPECT_EQ(ResourcesManager::ConvertResourcesPath("folder.d/a.png"), "folder.d/a");
    EXPECT_EQ(ResourcesManager::ConvertResourcesPath("folder/a"), "folder/a");
}

TEST_F(ResourceCaches, TidyingUpAgainMeanwhileHurtsNobody) {
    auto* loader = ResourcesManager::Instance();
    LogCapture log;
    loader->UnloadUnusedAssets();
    EXPECT_NO_THROW(loader->UnloadUnusedAssets());
    EXPECT_EQ(log.Count("Now unloading"), 1);
    ScenePlayer::Frame(0.03f);
    EXPECT_TRUE(loader->isUnloaded());
    // After the frame a new run may start, so no second message is logged.
    loader->UnloadUnusedAssets();
    EXPECT_EQ(log.Count("Now unloading"), 1);
}
}  // namespace
