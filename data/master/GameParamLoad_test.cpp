#include "data/master/GameParamLoad.h"

#include <gtest/gtest.h>

#include "data/DataKeys.h"
#include "data/player/GameOption.h"
#include "data/source/SampleData.h"
#include "engine/base/Clock.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Path.h"
#include "engine/http/HttpTest.h"
#include "engine/render/PictureWorkers.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/GameSetting.h"
#include "game/GameUpdate.h"
#include "localserver/HttpServer.h"
#include "net/GameAddress.h"
#include "net/web/WebRequestManager.h"
#include "scenes/GameSceneBase.h"

namespace {
struct StartUp : testing::Test {
    StartUp() : server({.request = [this](const ServerRequest& request) { return Answer(request); }}) {
        GameOption::Reset();
        GameParam::Reset();
        GameMessage::m_MsgBank.fill(nullptr);
        Folders().cache = Folders().persistent = folder;
        SystemManager::BinaryEncryptFg = true;
        GameVersion::m_FileVerName = "v" + std::to_string(++version);
        GameAddress::SetAutoSelectUrl("", server.Url() + "/data/", "", "");
        WebRequestManager::Create();
        WebRequestManager::Instance()->SetRetryChkCallback([] { return 0; });
        GameUpdate::Create();
        GameUpdate::Instance()->SetBinLoadType(GameUpdate::eBinLoadType::ENCRYPT_DOWNLOAD_AND_STORAGE);
        GameParamLoad::SetResetAll();
    }
    ~StartUp() override {
        GameParamLoad::SetResetAll();
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
        ScenePlayer::Reset();
        FreeReleasedObjects();
        GameVersion::m_FileVerName = "0";
        SystemManager::BinaryEncryptFg = false;
        GameOption::Reset();
        GameParam::Reset();
        Folders() = {};
        EXPECT_TRUE(DeleteFolder(folder));
    }
    ServerReply Answer(const ServerRequest& request) {
        if (request.path.ends_with("/Conv/Param/m_skill_int_conv.bytes"))
            return {.body = Enciphered(damagedTables > 0 && damagedTables-- ? ByteView("damaged")
                                                                            : SampleFile("m_skill_int"))};
        if (!request.path.ends_with("/Conv/Param/bin_pack_conv.bytes")) return {.status = 404};
        ++asked;
        std::string body = Enciphered(damaged > 0 && damaged-- ? ByteView("\1\2\3\4\1\0\0\0damaged") : ByteView(pack));
        return {.body = cut ? body.substr(0, body.size() / 2) : body};
    }
    static std::string Enciphered(ByteView bytes) {
        return ToBase64(*AesEncrypt(Deflate(bytes), *FromBase64(DATA_AES_KEY), *FromBase64(DATA_AES_IV)));
    }
    // Frames until the load has ended one way or the other.
    bool Load() {
        for (int i = 0; i < 20000 && !GameParamLoad::IsFailed() && !GameSceneBase::ChkErrorAccess(); ++i) {
            if (GameParamLoad::ContLoadFileAll()) return true;
            AwaitTransfers();
            Clock::NextFrame(1.0 / 30);
            ScenePlayer::Frame(1.0f / 30);
        }
        return false;
    }
    static inline int version = 0;
    const std::string folder = "build/test_master_load";
    Bytes pack = MasterSource::Pack(SampleFiles());
    int damaged = 0, damagedTables = 0, asked = 0;
    bool cut = false;
    HttpServer server;
    LogCapture log;
};

TEST_F(StartUp, LoadsEverythingFromOnePack) {
    ASSERT_TRUE(Load());
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(GameMessage::GetUiMes(ui_OK), "OK");
    EXPECT_TRUE(GameParam::GetCharaFromDataIdOrNull(278));
    EXPECT_EQ(GameOption::m_BytesVer, GameVersion::m_FileVerName);
    int32_t max, count;
    GameParamLoad::GetDownloadFileNum(max, count);
    EXPECT_GT(count, 100);
    // Nothing is read again while the version stays.
    EXPECT_TRUE(Load());
    EXPECT_EQ(asked, 1);
}

TEST_F(StartUp, FetchesDamagedDataOnceMore) {
    damaged = 1;
    EXPECT_TRUE(Load());
    EXPECT_EQ(asked, 2);
}

TEST_F(StartUp, ReplacesADamagedStoredCopy) {
    ASSERT_TRUE(Load());
    PictureWorkers::Wait();  // the copy is written beside the game
    std::string stored;
    for (auto& file : ListFiles(folder))
        if (file.ends_with("bin_pack_conv.bytes")) stored = file;
    ASSERT_FALSE(stored.empty());
    ASSERT_TRUE(WriteFile(stored, Enciphered("\1\2\3\4\1\0\0\0damaged")));
    GameParamLoad::SetLastReleasedChara(99999);  // what is loaded is too old
    EXPECT_TRUE(GameParamLoad::IsLoaded()) << "a fight can do with it";
    GameOption::SetBytesVer(GameVersion::m_FileVerName);
    GameParamLoad::SetResetAll();
    GameParam::Reset();
    EXPECT_TRUE(Load());
    EXPECT_EQ(asked, 2);
    EXPECT_TRUE(GameParam::GetCharaFromDataIdOrNull(278));
}

TEST_F(StartUp, KeepsNothingOfAnOlderVersion) {
    const std::string script = GameAddress::GetStoragePathSimple() + "Conv/Event/old_conv.bytes";
    for (int32_t i = 0; i < 2; ++i) {  // new data, and others before the game has ended
        GameVersion::m_FileVerName = "v" + std::to_string(++version);
        GameParamLoad::SetResetAll();
        ASSERT_TRUE(WriteFile(script, std::string("of the version before")));
        ASSERT_TRUE(Load());
        EXPECT_FALSE(FileExists(script));
    }
}

TEST_F(StartUp, TakesATableThatThePackHasDamagedFromItsOwnFile) {
    auto files = SampleFiles();
    for (auto& file : files)
        if (file.name == "m_skill_int.bytes") file.data.resize(9);
    pack = MasterSource::Pack(files);
    damagedTables = 1;
    GameOption::SetBytesVer(GameVersion::m_FileVerName);  // so that stored copies are used
    EXPECT_FALSE(Load());
    // What came damaged is not kept for the next start.
    GameSceneBase::SetErrorPage(0, "");
    GameSceneBase::SetErrorPageClear();
    GameParamLoad::SetResetAll();
    EXPECT_TRUE(Load());
    EXPECT_NE(GameParam::GetSkillFromDataIdOrNull(1), nullptr);
}

TEST_F(StartUp, EndsOnTheErrorPageWithoutGoodData) {
    damaged = 9;
    EXPECT_FALSE(Load());
    EXPECT_EQ(asked, 2);
    EXPECT_LT(GameSceneBase::ErrorCode(), 0);
    EXPECT_EQ(GameOption::m_BytesVer, "0");
    EXPECT_FALSE(GameParamLoad::ContLoadFileAll());
}

TEST_F(StartUp, EndsOnTheErrorPageWhenTheTransferIsCut) {
    cut = true;
    EXPECT_FALSE(Load());
    EXPECT_LT(GameSceneBase::ErrorCode(), 0);
}

TEST_F(StartUp, EndsOnTheErrorPageWithoutAFile) {
    pack.clear();
    GameVersion::m_FileVerName += "/none";
    GameAddress::SetAutoSelectUrl("", server.Url() + "/other", "", "");
    EXPECT_FALSE(Load());
    EXPECT_LT(GameSceneBase::ErrorCode(), 0);
}
}  // namespace
