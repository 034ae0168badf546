#include "scenes/SusDataMain.h"

#include <gtest/gtest.h>
#include <sys/ptrace.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>

#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "features/dispatch/DispatchStack.h"
#include "framework/util/Cipher.h"
#include "framework/util/DeviceCipher.h"
#include "net/GameNetPostBase.h"
#include "scenes/GameUuid.h"

namespace {
struct StoredFiles : testing::Test {
    StoredFiles() {
        Folders().persistent = "build/test_scenes";
        Folders().cache = "build/test_scenes/cache";
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        GameOption::Reset();
        GameUuid::Forget();
        GameBattle::SetParamClear();
        SusDataMain::m_ResData.reset();
    }
    ~StoredFiles() override {
        GameOption::Reset();
        GameUuid::Forget();
        GameUuid::m_ExternalStorageDir.clear();
        GameUser::m_LastSeqId = 0;
        DispatchStack::Forget();
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        Folders() = {};
    }
};

// --- The suspended battle

std::string Reply(int32_t hoursAgo, int32_t hoursLeft, const std::string& seq = "\"41\"") {
    DateTime now = DateTime::Now();
    return R"({"sc":"0","st":")" + now.AddHours(-hoursAgo).ToText() + R"(","seq":)" + seq +
           R"(,"cpuCorpsList":[],"commonList":[{"userName":"]}"}],"questName":"x","userItemList":[{"itemId":"1"}],"endDt":")" +
           now.AddHours(hoursLeft).ToText() + "\"}";
}
void StartBattle() {
    GameBattle::SetParamClear();
    GameBattle::m_QuestListLong = std::array<int64_t, 2>{9'000'000'001, 77};
    for (int32_t i = 0; i < GameBattle::eQuestInt::NUM; ++i) GameBattle::m_QuestListInt[i] = i % 3;
    auto& quest = GameBattle::GetQuestParam(false);
    quest.m_QuestName = "夜の\"港\" ]>]> QuestParam[[<{ [Q06]";
    quest.m_EndDt = DateTime(2031, 5, 6, 7, 8, 9);
    quest.m_UserQuestId = 9'000'000'001;
    auto& helper = GameBattle::GetFriendParam(false);
    helper.m_FriendName = "FriendParam[[<\\";
    helper.m_CharaLevel = 42;
    GameUser::m_UserLevel = 17;
    GameUser::m_LastSeqId = 41;
}

TEST_F(StoredFiles, ASuspendedBattleGoesOnWithAllThatItHad) {
    StartBattle();
    auto longs = GameBattle::m_QuestListLong;
    auto ints = GameBattle::m_QuestListInt;
    SusDataMain::ContSusDataSaveQuest(Reply(1, 1));
    GameNetReceiveBase newer;
    newer.seq = "52";
    SusDataMain::ContSusDataConvertNew(nullptr, &newer);
    GameBattle::SetParamClear();
    GameUser::m_UserLevel = 0;
    GameUser::m_LastSeqId = 52;
    ASSERT_TRUE(SusDataMain::ChkSusData());
    SusDataMain::ContSusDataSetParam();
    EXPECT_TRUE(GameBattle::m_SuspensionFg);
    EXPECT_EQ(GameBattle::m_QuestListLong, longs);
    EXPECT_EQ(GameBattle::m_QuestListInt, ints);
    EXPECT_EQ(GameBattle::GetQuestParam(false).m_QuestName, "夜の\"港\" ]>]> QuestParam[[<{ [Q06]");
    EXPECT_EQ(GameBattle::GetQuestParam(false).m_EndDt, DateTime(2031, 5, 6, 7, 8, 9));
    EXPECT_EQ(GameBattle::GetFriendParam(false).m_FriendName, "FriendParam[[<\\");
    EXPECT_EQ(GameBattle::GetFriendParam(false).m_CharaLevel, 42);
    EXPECT_EQ(GameBattle::m_SuspensionContinueNum, 1);
    EXPECT_EQ(GameUser::m_UserLevel, 17);
    EXPECT_EQ(SusDataMain::m_NetStartQuest->questName, "x");
    EXPECT_TRUE(SusDataMain::m_NetStartQuest->commonList.empty());
    SusDataMain::ContSusDataDelete();
    EXPECT_FALSE(SusDataMain::ChkSusData());
}

TEST_F(StoredFiles, ATroubleBattleGoesOn) {
    StartBattle();
    SusDataMain::ContSusDataSaveTrouble(R"({"seq":"41","limitTime":"60"})", 3);
    ASSERT_TRUE(SusDataMain::ChkSusData());
    SusDataMain::ContSusDataSetParam();
    EXPECT_EQ(GameBattle::m_QuestListInt[GameBattle::eQuestInt::CORPS_NO], 3);
    EXPECT_EQ(SusDataMain::m_NetStartTrouble->limitTime, 60);
}

TEST_F(StoredFiles, ABattleThatCannotGoOnIsDeleted) {
    struct Case {
        const char* name;
        std::string reply;
        int64_t sequence = 41;
        std::function<void(std::string&)> damage = [](auto&) {};
    };
    std::vector<Case> cases = {
        {"quest has ended", Reply(1, -1)},
        {"a day ago", Reply(25, 1)},
        {"another start since", Reply(1, 1), 42},
        {"no number", Reply(1, 1, "\"x\"")},
        {"other ending", Reply(1, 1), 41, [](auto& text) { text += "[Q05]"; }},
        {"a piece is missing", Reply(1, 1), 41,
         [](auto& text) { text.replace(text.rfind("GameBattle["), 11, "Gamebattle["); }},
        {"cut reply", Reply(1, 1).substr(0, 60)},
    };
    CipherRijndael cipher(SusDataMain::Password, DeviceCipher::Salt);
    for (auto& one : cases) {
        SCOPED_TRACE(one.name);
        StartBattle();
        SusDataMain::ContSusDataSaveQuest(one.reply);
        std::string text = *SusDataMain::m_ResData;
        text = Replace(text, "ContinueNum:0", "ContinueNum:1");
        one.damage(text);
        GameOutputFile::ContOutputFileSave(SusDataMain::FILE_NAME, cipher.EncryptToBase64(text));
        GameUser::m_LastSeqId = one.sequence;
        EXPECT_FALSE(SusDataMain::ChkSusData());
        EXPECT_EQ(GameBattle::m_SuspensionContinueNum, 0);
        EXPECT_FALSE(FileExists(JoinPath(Folders().cache, SusDataMain::FILE_NAME)));
    }
    GameOutputFile::ContOutputFileSave(SusDataMain::FILE_NAME, "no Base64!");
    EXPECT_FALSE(SusDataMain::ChkSusData());
}

// What is asked during the fight may be answered or not. Once its victory has reached the server, it is over.
TEST_F(StoredFiles, ABattleGoesOnWhateverIsAskedMeanwhile) {
    const int64_t before = GameNetPostBase::SeqNo();
    const struct {
        bool reported;
        int64_t last;  // that the next login names
        bool goesOn;
    } cases[] = {{false, 44, true}, {false, 45, true}, {true, 44, true}, {true, 45, false}};
    for (auto& one : cases) {
        StartBattle();
        SusDataMain::ContSusDataSaveQuest(Reply(1, 1));
        GameNetPostBase::SetSeqNo(45);
        SusDataMain::ContSusDataFollow();
        if (one.reported) SusDataMain::ContSusDataReport();
        if (one.reported) GameNetPostBase::SetSeqNo(46), SusDataMain::ContSusDataFollow();
        GameUser::m_LastSeqId = one.last;
        EXPECT_EQ(SusDataMain::ChkSusData(), one.goesOn) << one.reported << " " << one.last;
    }
    GameNetPostBase::SetSeqNo(before);
}

// --- The device's identity

std::string IdFile() { return JoinPath(Folders().persistent, "vorn/com.vorn.quondale/file1"); }
std::string NewStart() {
    GameUuid::Forget();
    return GameUuid::GetUuid(false) ? GameUuid::Uuid() : "failed";
}

TEST_F(StoredFiles, TheIdentityStaysWhateverIsLostOfIt) {
    std::string first = NewStart();
    EXPECT_EQ(first.size(), 36u);
    EXPECT_EQ(ReadTextFile(IdFile()).ValueOr("").size(), 69u);  // "V02:", 48 bytes in Base64, line end
    EXPECT_EQ(GameOption::m_UuidData, first);
    GameOption::m_UuidData = "another";
    EXPECT_EQ(NewStart(), first);
    EXPECT_EQ(GameOption::m_UuidData, first);
    ASSERT_TRUE(WriteFile(IdFile(), std::string("V02:damaged\n")));
    EXPECT_EQ(NewStart(), first);
    ASSERT_TRUE(DeleteFile(IdFile()));
    EXPECT_EQ(NewStart(), first);
    GameOption::m_UuidData.clear();
    std::string second = NewStart();
    EXPECT_NE(second, first);
    EXPECT_TRUE(GameUuid::GetUuid(true));
    EXPECT_NE(GameUuid::Uuid(), second);
    EXPECT_EQ(NewStart(), GameOption::m_UuidData);
}

TEST_F(StoredFiles, AnIdentityThatCannotBeKeptIsNone) {
    ASSERT_TRUE(WriteFile(JoinPath(Folders().persistent, "vorn"), std::string("a file where the folder belongs")));
    EXPECT_EQ(NewStart(), "failed");
    EXPECT_TRUE(GameOption::m_UuidData.empty());
}

TEST_F(StoredFiles, AnIdentityThatCannotBeReadNowIsNotReplaced) {
    const std::string id = NewStart();
    rlimit files{}, none{};
    ASSERT_EQ(getrlimit(RLIMIT_NOFILE, &files), 0);
    none.rlim_max = files.rlim_max;
    ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &none), 0);  // no file can be opened
    const std::string fromOptions = NewStart();
    GameOption::m_UuidData.clear();
    const std::string fromNowhere = NewStart();
    ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &files), 0);
    EXPECT_EQ(fromOptions, id);
    EXPECT_EQ(fromNowhere, "failed");  // the player is asked
    EXPECT_EQ(NewStart(), id);

    const std::string unreadable = "V02:enciphered by what is no longer known of the device\n";
    ASSERT_TRUE(WriteFile(IdFile(), unreadable));
    GameOption::m_UuidData.clear();
    EXPECT_EQ(NewStart(), "failed");
    EXPECT_EQ(ReadTextFile(IdFile()).ValueOr(""), unreadable);
    EXPECT_TRUE(GameUuid::GetUuid(true));
    EXPECT_EQ(NewStart(), GameUuid::Uuid());
}

TEST_F(StoredFiles, AnOldIdentityOnSharedStorageIsTakenOver) {
    GameUuid::m_ExternalStorageDir = "build/test_scenes/shared";
    std::string old = "build/test_scenes/shared/vorn/com.vorn.quondale/file1";
    ASSERT_TRUE(WriteFile(old, std::string("\n")));
    EXPECT_TRUE(GameUuid::ExistsOnEnvExternalStorage());
    EXPECT_FALSE(GameUuid::MoveForAndroid11Uuid());  // an empty one replaces nothing
    ASSERT_TRUE(WriteFile(old, DeviceCipher::Encipher("the old one") + "\n"));
    EXPECT_TRUE(GameUuid::MoveForAndroid11Uuid());
    EXPECT_FALSE(GameUuid::ExistsOnEnvExternalStorage());
    EXPECT_EQ(NewStart(), "the old one");
}

// --- Whoever writes these may be killed at any moment

// Lets `write` run in a process of its own and kills that after so many system calls. False: it had ended by then.
bool KilledAfter(int32_t calls, const std::function<void()>& write) {
    const pid_t writer = fork();
    if (writer == 0) {
        if (ptrace(PTRACE_TRACEME, 0, nullptr, nullptr)) _exit(9);  // this system lets nobody watch a program
        raise(SIGSTOP);
        write();
        _exit(0);
    }
    int status = 0;
    waitpid(writer, &status, 0);
    for (int32_t stops = 2 * calls; stops > 0 && WIFSTOPPED(status); --stops) {  // on the way in, and back
        ptrace(PTRACE_SYSCALL, writer, nullptr, nullptr);
        waitpid(writer, &status, 0);
    }
    if (!WIFSTOPPED(status)) {
        EXPECT_EQ(status, 0);
        return false;
    }
    kill(writer, SIGKILL);
    waitpid(writer, &status, 0);
    return true;
}

TEST_F(StoredFiles, SurviveAKillAtAnyMomentOfBeingWritten) {
    StartBattle();
    const std::string preferences = JoinPath(Folders().persistent, "preferences"), id = NewStart();
    ASSERT_TRUE(AppPreferences().Open(preferences));
    GameOption::SetUuidData(id);
    auto write = [&](const std::string& code, int32_t hoursAgo) {
        if (!GameUuid::WriteToAppExStorage(DeviceCipher::Encipher(id))) return false;
        GameOption::SetCustomerCode(code);
        SusDataMain::ContSusDataSaveQuest(Reply(hoursAgo, 1));
        return static_cast<bool>(AppPreferences().Save());
    };
    int32_t calls = 0, old = 0;
    for (bool killed = true; killed; ++calls) {
        SCOPED_TRACE(calls);
        ASSERT_TRUE(write("old", 2));
        killed = KilledAfter(calls, [&] {
            if (!write("new", 1)) _exit(1);
        });
        Preferences stored;
        ASSERT_TRUE(stored.Open(preferences));
        const std::string code = stored.Text("m_CustomerCode");
        EXPECT_TRUE(code == "new" || (killed && code == "old")) << code;
        old += code == "old";
        EXPECT_EQ(DeviceCipher::Decipher(stored.Text("m_UuidData")), id);
        GameOption::m_UuidData.clear();  // the file alone has to know it
        EXPECT_EQ(NewStart(), id);
        ASSERT_TRUE(SusDataMain::ChkSusData());
    }
    EXPECT_GT(old, 10);  // so often it was killed before the last file was there
    EXPECT_LT(old, calls);
    AppPreferences() = {};
}

TEST_F(StoredFiles, AnIdentityThatTheServerHasHeardOfSurvivesAKill) {
    for (int32_t calls = 0, killed = true; killed; ++calls) {
        SCOPED_TRACE(calls);
        ASSERT_TRUE(DeleteFolder(Folders().persistent));
        GameOption::m_UuidData.clear();
        GameUuid::Forget();
        int told[2];
        ASSERT_EQ(pipe(told), 0);
        killed = KilledAfter(calls, [&] {
            if (!GameUuid::GetUuid(false) || write(told[1], GameUuid::Uuid().data(), 36) != 36) _exit(1);
        });
        close(told[1]);
        std::string known(36, ' ');
        known.resize(static_cast<size_t>(read(told[0], known.data(), known.size())));
        close(told[0]);
        const std::string next = NewStart();
        EXPECT_EQ(next.size(), 36u);
        EXPECT_TRUE(next == known || (killed && known.empty()));
    }
}
}  // namespace
