#include "assets/CriDataMan.h"

#include "assets/AssetsTest.h"
#include "assets/BatchWebInstaller.h"
#include "assets/CriFiles.h"
#include "assets/CriInstall.h"

namespace {
struct Sounds : AssetsTest {
    Sounds() {
        for (const char* list : {"InAppAssetList/in_app_cri_list", "StreamingAssetCriList/streaming_asset_cri_list"})
            Ship(std::string(list) + ".csv", "");
        Ship("StreamingAssetCriList/streaming_asset_cri_list.csv", Row("system.acb", "shipped") + Row("lost.acb", "?"));
        Ship("InAppAssetList/in_app_cri_list.csv", Row("same.hca", "same") + Row("old.hca", "old"));
        Ship("StreamingAssets/cri/system.acb", "shipped");
        Ship("StreamingAssets/InApp/cri/same.hca", "same");
        for (const char* name : {"a", "b", "c"}) Serve("Assets/cri/" + std::string(name) + ".acb", name);
        Serve("Assets/cri/old.hca", "new");
        SceneObject::Create("CriDataMan")->Add<CriDataMan>();
        sounds = CriDataMan::Instance();
        Frame();
        LoadList(Row("a.acb", "a") + Row("b.acb", "b") + Row("c.acb", "c") + Row("same.hca", "same") +
                 Row("old.hca", "new"));
    }
    void Ship(const std::string& path, ByteView bytes) { EXPECT_TRUE(WriteFile(folder + "/shipped/" + path, bytes)); }
    void LoadList(const std::string& text) {
        Serve("Assets/cri/cri_list.csv", text);
        CriDataMan::DownloadStart();
        EXPECT_FALSE(CriDataMan::IsIdle());
        EXPECT_TRUE(Run([] { return CriDataMan::IsIdle(); }));
    }
    std::string Content(int32_t id) {
        if (!Run([&] { return sounds->IsReady(id); })) return "never ready";
        std::string path = sounds->GetInstallPath(id);
        return path.empty() ? "no file" : ReadTextFile(path).ValueOr("unreadable");
    }
    CriDataMan* sounds;
};

TEST_F(Sounds, ComeFromWhereTheyAre) {
    const std::tuple<const char*, const char*, int> cases[] = {
        {"a.acb", "a", 1},        // from the server
        {"same.hca", "same", 0},  // ships with the program, and is current
        {"old.hca", "new", 1},    // ships as well, but is older
        {"system.acb", "shipped", 0},
        {"lost.acb", "no file", 0},  // in the list only: silence
        {"unknown.acb", "no file", 0},
        {"../a.acb", "no file", 0},
    };
    for (auto& [name, content, asked] : cases) {
        int32_t id = sounds->CriFileDownload(name);
        EXPECT_EQ(sounds->CriFileDownload(name), id) << name;
        EXPECT_EQ(Content(id), content) << name;
        EXPECT_EQ(Asked(std::string("/cri/") + name), asked) << name;
    }
    // The next run finds it installed; a new hash is a new file.
    int32_t id = sounds->CriFileDownload("a.acb");
    for (int i = 0; i < 3; ++i) sounds->ReleaseCriDownloadList(id);
    EXPECT_FALSE(sounds->IsReady(id));
    EXPECT_TRUE(sounds->IsReady(sounds->CriFileDownload("a.acb")));
    sounds->ReleaseCriDownloadList(id + 100);
    Serve("Assets/cri/b.acb", "b2");
    LoadList("");
    EXPECT_EQ(sounds->GetDownloadAllFileNum(), 0);
    Serve("Assets/cri/cri_list.csv", "\"broken\n");
    CriDataMan::DownloadStart();
    EXPECT_TRUE(Run([] { return GameSceneBase::ErrorCode() == -5; })) << "it is no list";
    StopEverything();
    LoadList(Row("b.acb", "b2") + "short\nb.acb," + std::string(32, '0') + ",7\nx.acb," + std::string(32, '1') +
             ",size\n");
    EXPECT_EQ(sounds->GetDownloadAllFileNum(), 2);
    EXPECT_EQ(sounds->GetDownloadAllSize(), 2);
    EXPECT_EQ(Content(sounds->CriFileDownload("b.acb")), "b2");
}

TEST_F(Sounds, WhatSomebodyWaitsForIsNeverLost) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"another owner lets go", [&] { sounds->ReleaseCriDownloadList(sounds->CriFileDownload("b.acb")); }},
        {"everything is fetched", [&] { sounds->DownloadAll(); }},
        {"that is stopped", [&] { sounds->DownloadAll(), Frames(1), sounds->DownloadAllStop(); }},
        {"the error page", [&] { StopEverything(); }},
        {"all requests are cancelled", [&] { WebRequestManager::Instance()->CancelAll(); }},
    };
    for (auto& [name, act] : cases) {
        SCOPED_TRACE(name);
        for (auto& file : ListFiles(CriDataMan::m_InstallFolder)) ASSERT_TRUE(DeleteFile(file));
        int32_t first = sounds->CriFileDownload("a.acb"), second = sounds->CriFileDownload("b.acb");
        Frames(1);
        act();
        EXPECT_EQ(Content(first), "a");
        EXPECT_EQ(Content(second), "b");
        sounds->ReleaseCriDownloadList(first);
        sounds->ReleaseCriDownloadList(second);
        EXPECT_TRUE(Run([] { return CriDataMan::IsIdle(); }));
        int32_t max = 0, rest = 0;
        float part = 0;
        sounds->DownloadAll(), sounds->DownloadAllStop();
        Frames(2);
        EXPECT_TRUE(sounds->DownloadProgressAll(max, rest, part));
        EXPECT_EQ(max, 0) << "nothing stays behind";
    }
    // Let go of and asked for again on its way: it is fetched once.
    int32_t id = sounds->CriFileDownload("c.acb");
    const int32_t asked = Asked("c.acb");
    Frames(1);
    sounds->ReleaseCriDownloadList(id);
    id = sounds->CriFileDownload("c.acb");
    EXPECT_EQ(Content(id), "c");
    Frames(2);
    EXPECT_EQ(Asked("c.acb"), asked + 1);
    // Files that were deleted under it come back.
    ASSERT_TRUE(DeleteFile(sounds->GetInstallPath(id)));
    CriDataMan::DownloadAllBreak();
    EXPECT_FALSE(sounds->IsReady(id));
    EXPECT_EQ(Content(id), "c");
}

// Otherwise the title would lead from one error page to the next, without anybody having touched it.
TEST_F(Sounds, WhatWasGivenUpWaitsForTheNextStart) {
    server->AddFault({"/data/1/Assets/cri/b.acb", "status 404", -1});
    const int32_t id = sounds->CriFileDownload("b.acb");
    ASSERT_TRUE(Run([] { return GameSceneBase::ErrorCode() == -5; }));
    StopEverything();
    ClearErrorPage();
    const int32_t asked = Asked("b.acb");
    for (int i = 0; i < 60; ++i) Frame(1);
    EXPECT_EQ(Asked("b.acb"), asked);
    server->ClearFaults();
    LoadList(Row("b.acb", "b"));
    EXPECT_EQ(Content(id), "b");

    server->AddFault({"/data/1/Assets/cri/c.acb", "status 404", -1});
    LoadList(Row("c.acb", "c"));
    const int32_t lost = sounds->CriFileDownload("c.acb");
    ASSERT_TRUE(Run([] { return GameSceneBase::ErrorCode() == -5; }));
    StopEverything();
    ClearErrorPage();
    LoadList(Row("b.acb", "b"));
    EXPECT_EQ(Content(lost), "no file") << "newer data do without it";
}

// A fight waits for its own voices, and without those that cannot be had.
TEST_F(Sounds, WhoeverWaitsHearsOfHisOwn) {
    using State = CriFiles::eState;
    server->AddFault({"/data/1/Assets/cri/b.acb", "status 404", -1});
    CriFiles lost;
    lost.Fetch("b.acb");
    EXPECT_EQ(lost.State(), State::LOADING);
    ASSERT_TRUE(Run([] { return GameSceneBase::ErrorCode() == -5; }));
    EXPECT_EQ(lost.State(), State::FAILED);
    StopEverything();
    ClearErrorPage();
    CriFiles later;
    later.Fetch("a.acb"), later.Fetch("a.acb");
    EXPECT_EQ(later.State(), State::LOADING);
    EXPECT_TRUE(Run([&] { return later.State() == State::READY; })) << "another's file holds it up";
    lost.Release(), later.Release();
    int32_t max = 0, rest = 0;
    float part = 0;
    sounds->DownloadProgressAll(max, rest, part);
    EXPECT_EQ(max, 0);
}

TEST_F(Sounds, AllAtOnce) {
    EXPECT_EQ(Content(sounds->CriFileDownload("b.acb")), "b");
    sounds->DownloadAll();
    int32_t max = 0, rest = 0;
    float part = 0;
    EXPECT_FALSE(sounds->DownloadProgressAll(max, rest, part)) << "it has not begun";
    EXPECT_TRUE(Run([&] { return sounds->DownloadProgressAll(max, rest, part); }));
    EXPECT_EQ(max, 5);
    EXPECT_EQ(rest, 0);
    EXPECT_EQ(ListFiles(CriDataMan::m_InstallFolder).size(), 5u);
    EXPECT_EQ(Asked("b.acb"), 1);
    EXPECT_TRUE(Run([] { return CriDataMan::IsIdle(); }));
}

TEST_F(Sounds, InstallersFetchLists) {
    GameAddress::SetAutoSelectUrl("", server->Url() + "/data/", "", server->Url() + "/data/");
    Serve("sound/se/x.hca", "x"), Serve("sound/se/y.hca", "y");
    auto* install = CriInstall::Create();
    EXPECT_EQ(CriInstall::Create(), install);
    install->SetInstallListReq({"x.hca", "../../../z", "y.hca"}, "se/");
    EXPECT_TRUE(Run([&] { return install->ChkInstallFile("sound/se/y.hca"); }));
    EXPECT_EQ(ReadTextFile(install->InstallPathSound() + "se/x.hca").ValueOr(""), "x");
    install->ContUninstallReq("sound/se/x.hca");
    EXPECT_FALSE(install->ChkInstallFile("sound/se/x.hca"));
    // One that is stopped leaves the way free for the next.
    server->AddFault({"/data/sound/se/x.hca", "silent"});
    const int32_t asked = Asked("x.hca");
    install->SetInstallReq("sound/se/x.hca");
    EXPECT_TRUE(Run([&] { return Asked("x.hca") > asked; }));
    install->ContInstallStopReq();
    install->SetInstallReq("sound/se/x.hca");
    EXPECT_TRUE(Run([&] { return !install->ChkInstallRunning(); }));
    EXPECT_TRUE(install->ChkInstallFile("sound/se/x.hca"));

    using Status = BatchWebInstaller::Status;
    BatchWebInstaller batch(2);
    auto path = [&](const char* name) { return folder + "/device/" + name; };
    for (const char* name : {"a.acb", "b.acb", "c.acb"})
        batch.installQueue.push_back({server->Url() + "/data/Assets/cri/" + name, path(name)});
    auto run = [&](Status until) { return Run([&] { return batch.Update(), batch.status == until; }); };
    batch.Start();
    EXPECT_TRUE(run(Status::Complete));
    EXPECT_EQ(ReadTextFile(path("c.acb")).ValueOr(""), "c");
    batch.Stop();
    batch.installQueue.push_back({server->Url() + "/data/missing", path("missing")});
    batch.Start();
    EXPECT_TRUE(run(Status::ErrorStopped));
    EXPECT_FALSE(FileExists(path("missing")));
    batch.Stop();
    EXPECT_TRUE(run(Status::Stop));
    EXPECT_EQ(batch.installQueue.size(), 1u) << "it can be tried again";
}
}  // namespace
