/*
 * Runs the XML cache and the layout loader on small animation files in a temporary folder, which
 * stands in for the shipped one. Each test asks for its files first, lets frames pass so that the
 * answers can come, and then looks at what has arrived. The caches are static and outlive a test,
 * so they are emptied after each one; otherwise the next test could be answered from old entries.
 */
#include "framework/layout/LayoutCaches.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Xml.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutLoader.h"
#include "framework/sys/CachedResourcesManager.h"

namespace {

class LayoutFiles : public testing::Test {
protected:
    void SetUp() override {
        m_Before = std::exchange(Folders().shipped, testing::TempDir() + "layout_caches");
        Write("list_animlist.txt", "a\nb\n");
        Write("a.xml", Animation("x"));
        Write("b.xml", Animation("y"));
        Write("rootless.xml", "<Other/>");
    }
    void TearDown() override {
        // The folder has to go while the setting still names it: the next line puts the former
        // path back.
        ASSERT_TRUE(DeleteFolder(Folders().shipped));
        Folders().shipped = m_Before;
        CachedResourcesManager::Instance()->ClearCache(true);
        LayoutXMLManager::ClearCache();
        LayoutAnimationCacheManager::ClearCache();
    }
    static void Write(const std::string& name, const std::string& text) {
        ASSERT_TRUE(WriteFile(JoinPath(Folders().shipped, "resources/anim/" + name), text));
    }
    static std::string Animation(const std::string& id) {
        return "<LayoutAnim><Layer id='" + id + "' FrameNum='1'/></LayoutAnim>";
    }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) {
            Clock::NextFrame(0.03);
            ScenePlayer::Frame(Clock::FrameSeconds());
        }
    }
    std::string m_Before;
};
}  // namespace

TEST_F(LayoutFiles, EveryWaiterOfAnXmlFileIsAnswered) {
    std::string order;
    LayoutXMLManager::Shared first, second;
    LayoutXMLManager::LoadLayoutAnimXMLForCache("anim/a", [&](auto& root) { order += '1', first = root; });
    LayoutXMLManager::LoadLayoutAnimXMLForCache("anim/a", [&](auto& root) { order += '2', second = root; });
    Frames(3);
    EXPECT_EQ(order, "12");
    EXPECT_TRUE(first && first == second);
    // Text that is no XML shows that the answer comes from the cache. This call also takes the one
    // reference counted below.
    EXPECT_EQ(LayoutXMLManager::LoadLayoutAnimXML("anim/a", "not read"), first);
    EXPECT_EQ(LayoutXMLManager::s_Cache.Find("anim/a")->RefCount, 1) << "loading ahead holds nothing";

    EXPECT_FALSE(LayoutXMLManager::LoadLayoutAnimXML("anim/rootless", "<Other/>"));
    int answers = 0;
    for (auto* path : {"anim/rootless", "anim/rootless", "anim/missing"}) {
        // None counts 1 and a root 10, so a sum of 3 means three answers, none of them with a
        // root.
        LayoutXMLManager::LoadLayoutAnimXMLForCache(path, [&](auto& root) { answers += root ? 10 : 1; });
        Frames(3);
    }
    EXPECT_EQ(answers, 3);
}

TEST_F(LayoutFiles, LoaderEndsWhateverIsMissing) {
    auto loader = New<LayoutLoader>();
    int done = 0;
    loader->Load(CachedResourcesManager::Instance(), {"anim/a", "anim/none", "anim/a", "anim/list_animlist"},
                 [&] { ++done; });
    EXPECT_TRUE(loader->IsLoading());
    Frames(4);
    EXPECT_TRUE(done == 1 && !loader->IsLoading());
    // The two are anim/a, asked for twice but kept once, and the list. anim/none only ends its
    // waiting.
    EXPECT_EQ(loader->LoadedCount(), 2);
    auto* list = loader->GetAnimLoader("anim/list_animlist");
    ASSERT_TRUE(list);
    EXPECT_EQ(list->m_dataLayoutAnimName, (std::vector<std::string>{"anim/a", "anim/b"}));
    auto layout = New<Layout>();
    layout->LoadFromString("<AbsoluteLayout><ImageView id='x'/><ImageView id='y'/></AbsoluteLayout>");
    EXPECT_EQ(list->SettingAnimation(*layout), 2);
    EXPECT_EQ(layout->FindViewById("y")->FrameAnimation()->m_FrameNum, 1);
    loader->Destroy();
    // The entry is still found after Destroy, but nobody holds it any more.
    EXPECT_FALSE(LayoutAnimationCacheManager::s_Cache.Find("anim/list_animlist")->IsRef());
}
