#include "scenes/GameAssetInstall.h"
#include "assets/ComAssetBundle.h"

#include "assets/AssetsTest.h"
#include "ui/GameUiInstallMain.h"

namespace {
struct Install : AssetsTest {
    Install() {
        SceneObject::Create("CriDataMan")->Add<CriDataMan>();
        Serve("Assets/cri/a.acb", "a");
        Serve("Assets/cri/cri_list.csv", Row("a.acb", "a"));
        Frame();
        CriDataMan::DownloadStart();
        EXPECT_TRUE(Run([] { return CriDataMan::IsIdle(); }));
        GameAssetInstall::Create();
    }
    ~Install() override { GameAssetInstall::Release(); }
    void ServeBundles(int count) {
        std::string list;
        for (int i = 0; i < count; ++i) {
            auto name = "b" + std::to_string(i),
                 bundle = std::string(ByteView(AssetBundle::Pack({{name + ".txt", name}})).Text());
            Serve("Assets/And/" + name, bundle);
            list += Row(name, bundle);
        }
        LoadAssetList(list);
    }
    bool Finish() {
        return Run([] { return GameAssetInstall::Instance()->ContUpdate(); });
    }
};

TEST_F(Install, BringsEverythingWhateverTheNumber) {
    int32_t asked = 0;
    for (int count : {0, 1, 3, 9, 10, 11, 20}) {
        SCOPED_TRACE(count);
        ComAssetBundle::SetAssetBundleCleanCacheAll();
        ServeBundles(count);
        ASSERT_TRUE(Finish());
        EXPECT_EQ(Asked("And/b"), asked += count);
        ASSERT_TRUE(Finish());  // all is there
        EXPECT_EQ(Asked("And/b"), asked);
    }
    EXPECT_EQ(Asked("a.acb"), 1);
}

TEST_F(Install, LeavesOutWhatItIsTold) {
    ServeBundles(3);
    auto& install = *GameAssetInstall::Instance();
    install.SetExclusionList({"b1", "unknown"});
    install.m_WithSounds = false;
    ASSERT_TRUE(Finish());
    EXPECT_EQ(Asked("And/b"), 2);
    EXPECT_EQ(Asked("And/b1"), 0);
    EXPECT_EQ(Asked("a.acb"), 0);
    install.m_WithSounds = true;
    ASSERT_TRUE(Finish());
    EXPECT_EQ(Asked("a.acb"), 1) << "they can follow later";
}

TEST_F(Install, StopsBetweenTwoFiles) {
    ServeBundles(8);
    ASSERT_TRUE(Run([&] { return GameAssetInstall::Instance()->ContUpdate(), Asked("And/b") == 2; }));
    GameAssetInstall::InstallMain()->m_StopButtonFg = true;
    ASSERT_TRUE(Finish());
    EXPECT_LE(Asked("And/b"), 3);
    EXPECT_TRUE(BundleCache::IsCached("b1", ComAssetBundle::GetAssetBundleHash("b1")))
        << "what was under way came to its end";
    ASSERT_TRUE(Finish()) << "and can go on later";
    EXPECT_EQ(Asked("And/b"), 8);
    GameAssetInstall::Release();
    EXPECT_FALSE(GameAssetInstall::Instance());
    GameAssetInstall::Create();
}
}  // namespace
