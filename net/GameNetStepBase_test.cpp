/*
 * Plays frames by hand against commands that are never sent, and checks how often a command is
 * made and where its result ends up. Make records the latest command in g_Last and End completes
 * it with a chosen code, so a test decides in which frame the reply arrives. The same is done for
 * a bare step, a job with its own access and the job built from callbacks. The last test covers
 * addresses, settings and cached files.
 */
#include "net/GameNetStepBase.h"

#include <gtest/gtest.h>

#include "data/player/GameOption.h"
#include "engine/base/Path.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/GameSetting.h"
#include "net/CommandCom.h"
#include "net/GameAddress.h"
#include "net/GameNetGeneral.h"
#include "net/commands/Raid.h"
#include "scenes/GameSceneBase.h"

namespace {
// A command that nobody sends: the test ends it.
Ptr<GameNetPostBase> g_Last;
int32_t g_Made = 0;
Ptr<GameNetPostBase> Make() {
    ++g_Made;
    return g_Last = New<NetRaidStartRaid>();
}
void End(int32_t code, const std::string& message = "why") {
    // Sets the finished state directly; no reply text is analysed, so the code reaches the step
    // unchanged.
    g_Last->mIsCompleted = true;
    g_Last->m_ResultCode = code;
    g_Last->m_ErrorMessage = message;
}

struct Step : GameNetStepBase {
    void InitStart() override {
        // With sends off m_NetAccess stays null, which is the case of a command that was never
        // made.
        if (sends) m_NetAccess = Make();
    }
    // Asks for two more frames before it completes, to show that 0 repeats the call.
    int32_t ContCompleted() override { return ++completed > 2 ? eAccessStat::COMPLETE : eAccessStat::WAIT; }
    // Claims a single code; for others 0 leaves the failure to the error page.
    void ContError(int32_t& status) override { status = m_NetAccess->ResultCode() == -22001 ? -1 : 0; }
    int32_t completed = 0;
    bool sends = true;
};

struct NetStep : testing::Test {
    NetStep() { Clear(); }
    ~NetStep() override {
        Clear();
        // The global would keep the last command alive beyond the test, so it is dropped before
        // released objects are freed.
        g_Last = nullptr;
        FreeReleasedObjects();
    }
    void Clear() {
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
        g_Made = 0;
    }
};

TEST_F(NetStep, AnswersOnceAndThenStartsAnew) {
    auto step = New<Step>();
    EXPECT_EQ(step->ContMain(), 0);
    EXPECT_EQ(step->ContMain(), 0);
    End(0);
    // These calls count completed to 1, 2 and 3. The third sets COMPLETE but still answers 0, as
    // the status is handed out by the next call.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(step->ContMain(), 0);  // the third one applies the reply
    EXPECT_EQ(step->ContMain(), 1);
    EXPECT_EQ(g_Made, 1);
    // After its answer the step starts over and makes a second command.
    EXPECT_EQ(step->ContMain(), 0);
    EXPECT_EQ(g_Made, 2);
}

TEST_F(NetStep, SendsWhatNobodyClaimsToTheErrorPage) {
    for (auto [code, claimed] :
         {std::pair{-22001, true}, {-22002, false}, {-5, false}, {-19005, false}, {-20, false}}) {
        SCOPED_TRACE(code);
        Clear();
        auto step = New<Step>();
        step->ContMain();
        End(code);
        int32_t status = 0;
        // A claimed failure answers in the second pass: the first one sets the status, the next
        // returns it. An unclaimed one answers 0 in all five.
        for (int i = 0; i < 5 && !status; ++i) status = step->ContMain();
        EXPECT_EQ(status, claimed ? -1 : 0);
        EXPECT_EQ(GameSceneBase::ErrorCode(), claimed ? 0 : code);
        EXPECT_EQ(GameSceneBase::ErrorMessage(), claimed ? "" : "why");
    }
    Clear();
    auto step = New<Step>();
    step->sends = false;
    // The first call makes nothing; the second finds no command and goes to the error page at once
    // instead of waiting forever.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(step->ContMain(), 0);
    EXPECT_NE(GameSceneBase::ErrorCode(), 0);
}

struct RaidAccess : LegionAccessBase {
    Ptr<GameNetPostBase> CreateNetPostBase() override { return Make(); }
    void HandleOwnError(int32_t& status) override {
        // Passes on the status under test, whatever its value, as the access's answer to the
        // failure.
        status = claim;
        m_EnableCommonErrorDialogFlag = false;
    }
    int32_t claim = -1;
};
struct RaidCom : LegionComBase<NetRaidStartRaid::DecodeData> {
    Ptr<LegionAccessBase> CreateAccessBase() override {
        auto access = New<RaidAccess>();
        access->claim = claim;
        access->m_OnContCompleted = [this](GameNetPostBase& command) {
            // The cast holds because Make creates no other kind of command.
            m_DecodeData = static_cast<NetRaidStartRaid&>(command).data;
        };
        return access;
    }
    int32_t claim = -1;
};

TEST_F(NetStep, JobsRunOnceWhateverTheStatus) {
    // An odd status ends the job too: the command must not go out twice.
    for (int32_t claim : {0, -1, 2, -22901}) {
        SCOPED_TRACE(claim);
        g_Made = 0;
        auto job = New<RaidCom>();
        job->claim = claim;
        job->SetEnable(true);
        int32_t succeeded = 0, failed = 0;
        // Adds up the sizes, so three events give 3 if the callback ran once and 6 if it ran
        // twice.
        job->onSucceeded = [&](auto& reply) { succeeded += static_cast<int32_t>(reply.raidEventList.size()); };
        job->onFailed = [&] { ++failed; };
        // The reply arrives in the third of ten frames; those left over give a second send the
        // chance to show in g_Made.
        for (int i = 0; i < 10; ++i) {
            JobMan::ExecJob();
            if (i != 2) continue;
            // The data must be in place before End, since the job may read it as soon as the
            // command is complete.
            static_cast<NetRaidStartRaid&>(*g_Last).data.raidEventList = std::vector<RaidEventList>(3);
            End(claim ? -22901 : 0);
        }
        EXPECT_TRUE(job->IsReady());
        EXPECT_EQ(g_Made, 1);
        EXPECT_EQ(succeeded, claim ? 0 : 3);
        EXPECT_EQ(failed, claim ? 1 : 0);
        EXPECT_EQ(job->ErrorCode(), claim ? -22901 : 0);
        // Ends this job before the next pass makes its own.
        job->Destroy();
    }
    auto general = New<GameNetComGeneral>();
    g_Made = 0;
    general->SetEnable(true);
    // The callbacks have to be set before the first ExecJob, in which the access is built from
    // them. The status 2 is again one that is not COMPLETE.
    general->SetAccessCallback(
        {Make, [](auto&) { return 2; }, [](auto&) { return GameNetCallbacks::eFailure::ERROR_PAGE; }});
    for (int i = 0; i < 10; ++i) {
        JobMan::ExecJob();
        if (g_Last && i == 2) End(0);
    }
    EXPECT_TRUE(general->IsReady());
    EXPECT_EQ(g_Made, 1);
    general->Destroy();
}

TEST(GameAddress, BuildsPathsFromWhatTheServerNamed) {
    GameAddress::GameAddressSetting.BootUrl = "https://boot.example";
    // Version "0" and no selected addresses are the starting state, in which paths are built on
    // BootUrl.
    GameVersion::m_FileVerName = "0";
    GameAddress::ResetAutoSelectUrl();
    EXPECT_EQ(GameAddress::GetMakeAddress("/System/getFileVersion"), "https://boot.example/System/getFileVersion");
    GameAddress::SetAutoSelectUrl("https://api", "https://data/", "https://gvg", "https://cri/");
    EXPECT_EQ(GameAddress::GetMakeAddress("/a"), "https://api/a");
    // Here version "0" adds no folder to the path; further down version "12" does, and the flag
    // decides between Conv and Com.
    SystemManager::BinaryEncryptFg = true;
    EXPECT_EQ(GameAddress::GetBinaryFilePath(), "https://data/Conv/Param/");
    SystemManager::BinaryEncryptFg = false;
    GameVersion::m_FileVerName = "12";
    EXPECT_EQ(GameAddress::GetMessageFilePath(), "https://data/12/Com/Message/");

    // Addresses of one's own are remembered in such an environment only.
    using Type = GameAddress::eAccessType;
    // RELEASE must leave the remembered address empty, CUSTOM must store it under the setting's
    // name.
    for (Type type : {Type::RELEASE, Type::CUSTOM}) {
        GameAddress::SetCurrentSetting({.Type = type, .Name = "mine"});
        GameAddress::SetCommonAddress("http://here");
        EXPECT_EQ(GameOption::GetAppUrlOf("mine"), type == Type::CUSTOM ? "http://here" : "");
    }
    std::string cache = Folders().cache;
    // Sends the cache files to a folder of the test's own; the old one is put back below.
    Folders().cache = "build/test_address";
    EXPECT_TRUE(GameAddress::ContWriteBinaryFile("a.bytes", {1, 2}));
    EXPECT_EQ(GameAddress::ContReadBinaryFile("a.bytes"), (Bytes{1, 2}));
    // A name that leads out of the cache folder, by ".." or as an absolute path, is expected to
    // fail.
    EXPECT_FALSE(GameAddress::ContWriteBinaryFile("../a.bytes", {1}));
    EXPECT_FALSE(GameAddress::ContReadBinaryFile("/etc/passwd"));
    Folders().cache = cache;

    // Reads the settings from the content folder and keeps the old value to restore it.
    std::string shipped = std::exchange(Folders().shipped, "content");
    GameAddress::ReadSettings();
    ASSERT_FALSE(GameAddress::GameAddressSetting.settings.empty());
    EXPECT_EQ(GameAddress::GameAddressSetting.settings[0].Type, Type::RELEASE);
    EXPECT_EQ(GameAddress::GameAddressSetting.NoahSalt, "sample7salt0value");
    // The settings are shared by the whole program, so they, the version and the selected
    // addresses are reset for later tests.
    GameAddress::GameAddressSetting = {};
    Folders().shipped = shipped;
    GameVersion::m_FileVerName = "0";
    GameAddress::ResetAutoSelectUrl();
}
}  // namespace
