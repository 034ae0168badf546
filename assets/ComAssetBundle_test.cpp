#include "assets/ComAssetBundle.h"

#include "assets/AssetsTest.h"
#include "assets/SecretlyDownload.h"

namespace {
struct Bundles : AssetsTest {
    Bundles() {
        std::string list;
        for (const char* name : {"first_set", "second_set", "third_set"}) {
            auto bytes = AssetBundle::Pack({{std::string(name) + ".txt", name}, {"other.txt", "other"}});
            Serve(std::string("Assets/And/") + name, bytes);
            list += Row(name, bytes);
        }
        LoadAssetList(list);
    }
    // Notes the answer: the asset's text, or "none".
    Ptr<ComAssetBundle::Handle> Load(const std::string& bundle, const std::string& asset = {}) {
        auto note = [this, bundle](const Asset& found) {
            auto text = found.As<Bytes>();
            answers.push_back(bundle + "=" + (text ? std::string(ByteView(*text).Text()) : "none"));
        };
        return asset.empty() ? ComAssetBundle::Load(bundle, note) : ComAssetBundle::Load(bundle, asset, note);
    }
    bool Answered(size_t count) {
        return Run([&] { return answers.size() >= count; });
    }
    using Answers = std::vector<std::string>;
    Answers answers;
};

TEST_F(Bundles, ListsSurviveBadRows) {
    const std::string hash(32, '1');
    LoadAssetList("a," + hash + ",10\n\nshort\nshort," + hash + "\nb," + hash + ",x\na," + std::string(32, '2') +
                  ",20\nc,nohash,5");
    EXPECT_EQ(ComAssetBundle::GetAssetFileNameAllList(), (Answers{"a", "b", "c"}));
    EXPECT_EQ(ComAssetBundle::GetAssetBundleDataSizeAll(), 15);
    EXPECT_EQ(ComAssetBundle::GetAssetBundleDataSize("b"), -1);
    EXPECT_EQ(UtilAssetBundle::HashText(ComAssetBundle::GetAssetBundleHash("a")), hash);
    EXPECT_EQ(ComAssetBundle::GetAssetBundleHash("c"), Hash128{});
    EXPECT_TRUE(ComAssetBundle::GetAssetBundleList(false)) << "it is there already";
    for (const char* text : {"", "\n\n"}) {
        LoadAssetList(text);
        EXPECT_TRUE(ComAssetBundle::GetAssetFileNameAllList().empty());
    }
    for (const char* text : {"\"open quote", "<html>\n<p>Log in first</p>"}) {
        Serve("Assets/And/asset_list.csv", text);
        ClearErrorPage();
        EXPECT_TRUE(Run([&] { return ComAssetBundle::GetAssetBundleList(true) || GameSceneBase::ErrorCode() == -5; }));
        EXPECT_EQ(GameSceneBase::ErrorCode(), -5) << "it is no list";
        StopEverything();
    }
    LoadAssetList("a," + hash + ",10");
    EXPECT_EQ(ComAssetBundle::GetAssetFileNameAllList(), (Answers{"a"}));
}

TEST_F(Bundles, AreFetchedOnceForAll) {
    auto first = Load("first_set"), second = Load("first_set", "other"), third = Load("first_set", "missing");
    EXPECT_TRUE(answers.empty());
    ASSERT_TRUE(Answered(3));
    EXPECT_EQ(answers, (Answers{"first_set=first_set", "first_set=other", "first_set=none"}));
    auto fourth = Load("first_set");
    EXPECT_EQ(answers.size(), 4u) << "inside the call";
    EXPECT_EQ(Asked("first_set"), 1);
    for (auto& handle : {first, second, third, first, first}) handle->Release();
    ComAssetBundle::SetAssetBundleUnloadAll(false);
    EXPECT_TRUE(ComAssetBundle::IsBundleChache("first_set")) << "one still uses it";
    fourth->Release();
    ComAssetBundle::SetAssetBundleUnloadAll(false);
    EXPECT_FALSE(ComAssetBundle::IsCached());
    // Now it comes from the device; a new hash fetches it anew.
    Load("first_set");
    ASSERT_TRUE(Answered(5));
    EXPECT_EQ(Asked("first_set"), 1);
    ComAssetBundle::SetAssetBundleUnloadAll(true);
    auto changed = AssetBundle::Pack({{"first_set.txt", "new"}});
    Serve("Assets/And/first_set", changed);
    LoadAssetList(Row("first_set", changed));
    Load("first_set");
    ASSERT_TRUE(Answered(6));
    EXPECT_EQ(answers.back(), "first_set=new");
}

TEST_F(Bundles, ADamagedCopyIsReplaced) {
    Load("first_set");
    ASSERT_TRUE(Answered(1));
    ComAssetBundle::SetAssetBundleUnloadAll(true);
    auto kept = BundleCache::Path(UtilAssetBundle::GetAssetBundleURL("first_set", false),
                                  ComAssetBundle::GetAssetBundleHash("first_set"));
    ASSERT_TRUE(FileExists(kept));
    ASSERT_TRUE(WriteFile(kept, "BNDLdamaged"));
    Load("first_set");
    ASSERT_TRUE(Answered(2));
    EXPECT_EQ(answers.back(), "first_set=first_set");
    EXPECT_EQ(Asked("first_set"), 2);
}

TEST_F(Bundles, ShippedOnesAreReadHere) {
    auto shipped = AssetBundle::Pack({{"own_set.txt", "shipped"}});
    std::string rows = Row("own_set", shipped) + Row("second_set", "an older one") + Row("lost_set", shipped);
    ASSERT_TRUE(WriteFile(folder + "/shipped/InAppAssetList/in_app_asset_list.csv", rows));
    ASSERT_TRUE(WriteFile(folder + "/shipped/StreamingAssets/InApp/And/own_set", shipped));
    LoadAssetList(rows.substr(0, rows.find("second_set")) + Row("second_set", "new") + Row("lost_set", shipped));
    Load("own_set");
    Load("second_set");
    // One that cannot be loaded answers as well, and the next request tries again.
    Load("lost_set");
    ASSERT_TRUE(Answered(3));
    std::ranges::sort(answers);
    EXPECT_EQ(answers, (Answers{"lost_set=none", "own_set=shipped", "second_set=second_set"}));
    EXPECT_FALSE(ComAssetBundle::IsBundleChache("lost_set"));
    EXPECT_EQ(Asked("own_set") + Asked("lost_set"), 0);
    ASSERT_TRUE(WriteFile(folder + "/shipped/StreamingAssets/InApp/And/lost_set",
                          AssetBundle::Pack({{"lost_set.txt", "found"}})));
    Load("lost_set");
    ASSERT_TRUE(Answered(4));
    EXPECT_EQ(answers.back(), "lost_set=found");
}

TEST_F(Bundles, StoppedLoadsAnswerWithNothing) {
    server->AddFault({"/data/1/Assets/And/first_set", "silent"});
    Load("first_set");
    auto released = Load("second_set");
    released->Release();
    ASSERT_TRUE(Run([&] { return Asked("first_set") > 0; }));
    Load("third_set");
    ComAssetBundle::ComAssetBundleUnload("third");
    StopEverything();
    EXPECT_EQ(answers, (Answers{"first_set=none", "third_set=none"})) << "who has let go gets no answer";
    // What is asked for after the error page comes.
    Frame(50);  // the silent request is given up
    Load("first_set");
    ASSERT_TRUE(Answered(3));
    EXPECT_EQ(answers.back(), "first_set=first_set");
    // The list, too, can be fetched again after it was stopped in the middle.
    ComAssetBundle::GetAssetBundleList(true);
    ComAssetBundle::GetAssetBundleList(true);
    StopEverything();
    bool first = true;
    EXPECT_TRUE(Run([&] { return ComAssetBundle::GetAssetBundleList(std::exchange(first, false)); }));
}

TEST_F(Bundles, LoadsWaitForUnloads) {
    // All that was there goes; what is asked for meanwhile stays.
    Load("first_set");
    Load("second_set");
    ComAssetBundle::SetAssetBundleUnloadAll(true);
    EXPECT_TRUE(ComAssetBundle::IsUnloading());
    Load("first_set");
    Load("third_set");
    ASSERT_TRUE(Answered(4));
    EXPECT_TRUE(Run([] { return !ComAssetBundle::IsUnloading(); }));
    std::ranges::sort(answers);
    EXPECT_EQ(answers, (Answers{"first_set=first_set", "first_set=none", "second_set=none", "third_set=third_set"}));
    EXPECT_TRUE(ComAssetBundle::IsBundleChache("first_set"));
    EXPECT_FALSE(ComAssetBundle::IsBundleChache("second_set"));
    ComAssetBundle::ComAssetBundleUnload("ir");  // a part of the name is enough
    EXPECT_FALSE(ComAssetBundle::IsCached());
    for (int32_t i = 0; i < 2; ++i) {
        Load("first_set");
        ComAssetBundle::SetAssetBundleUnloadAll(true);
    }
    EXPECT_TRUE(Run([] { return !ComAssetBundle::IsUnloading(); })) << "the second one was still waiting for the first";
}

TEST_F(Bundles, AFailedDownloadEndsOnTheErrorPage) {
    for (const char* fault : {"status 404", "cut 20", "refuse", "body no bundle"}) {
        SCOPED_TRACE(fault);
        // Once is mended by itself.
        server->AddFault({"/data/1/Assets/And/", fault});
        answers.clear();
        Load("first_set");
        ASSERT_TRUE(Answered(1));
        EXPECT_EQ(answers.back(), "first_set=first_set");
        ComAssetBundle::SetAssetBundleUnloadAll(true);
        ComAssetBundle::SetAssetBundleCleanCacheAll();
        server->AddFault({"/data/1/Assets/And/", fault, 99});
        Load("first_set");
        EXPECT_TRUE(Run([] { return GameSceneBase::ErrorCode() == -5; }, 0.2));
        ASSERT_TRUE(Answered(2));
        EXPECT_EQ(answers.back(), "first_set=none");
        server->ClearFaults();
        ClearErrorPage();
    }
}

struct Background : Bundles {
    Background() {
        download = SceneObject::Create("SecretlyDownload")->Add<SecretlyDownload>();
        SceneObject::Create("CriDataMan")->Add<CriDataMan>();
        Serve("Assets/cri/voice.acb", "voice");
        Serve("Assets/cri/cri_list.csv", Row("voice.acb", "voice"));
        Frame();
        CriDataMan::DownloadStart();
        EXPECT_TRUE(Run([] { return CriDataMan::IsIdle(); }));
    }
    bool Finish() {
        return Run([&] { return download->IsDownloadIdle(); });
    }
    SecretlyDownload* download;
};

TEST_F(Background, FetchesAListAndLetsGoOfIt) {
    Serve("Assets/And/dl.csv", "first_set,\nname alone\nvoice.acb,cri\nunknown.acb,cri\nsecond_set,bundle");
    download->DownloadStart("dl");
    download->DownloadStart("other");
    EXPECT_FALSE(download->IsDownloadIdle());
    ASSERT_TRUE(Finish());
    EXPECT_EQ(Asked("other"), 0);
    EXPECT_TRUE(ComAssetBundle::IsBundleChache("first_set"));
    EXPECT_TRUE(ComAssetBundle::IsBundleChache("second_set"));
    EXPECT_TRUE(FileExists(CriDataMan::Instance()->GetInstallPath("voice.acb")));
    ComAssetBundle::SetAssetBundleUnloadAll(false);
    EXPECT_FALSE(ComAssetBundle::IsCached()) << "nobody uses them any more";
    // A stop lets the present file come to its end.
    download->DownloadStart("dl");
    ASSERT_TRUE(Run([] { return ComAssetBundle::IsCached(); }));
    download->DownloadStop();
    ASSERT_TRUE(Finish());
    EXPECT_FALSE(ComAssetBundle::IsBundleChache("second_set"));
    Serve("Assets/And/dl.csv", "");
    download->DownloadStart("dl");
    EXPECT_TRUE(Finish());
}

TEST_F(Background, IsFreeAfterTheErrorPage) {
    Serve("Assets/And/dl.csv", "first_set,bundle\nsecond_set,bundle");
    for (const char* lost : {"/data/1/Assets/And/dl.csv", "/data/1/Assets/And/first_set"}) {
        SCOPED_TRACE(lost);
        server->AddFault({lost, "silent"});
        download->DownloadStart("dl");
        ASSERT_TRUE(Run([&] { return Asked(lost) > 0; }));
        StopEverything();
        SecretlyDownload::Reset();
        EXPECT_TRUE(download->IsDownloadIdle());
        Frame(50);  // the silent request is given up
    }
    download->DownloadStart("dl");
    ASSERT_TRUE(Finish());
    EXPECT_TRUE(ComAssetBundle::IsBundleChache("second_set"));
}
}  // namespace
