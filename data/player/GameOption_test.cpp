#include "data/player/GameOption.h"

#include <gtest/gtest.h>

#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Path.h"
#include "engine/base/Preferences.h"

namespace {
struct Options : testing::Test {
    Options() {
        Folders().persistent = "build/test_options";
        Store() = {};  // other tests have stored theirs
        GameOption::Reset();
    }
    ~Options() override {
        GameOption::Reset();
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        Folders() = {};
    }
    static void Restart() {  // what is stored stays
        Preferences stored = AppPreferences();
        GameOption::Reset();
        AppPreferences() = stored;
        GameOption::ContLoad();
    }
    static Preferences& Store() { return AppPreferences(); }
};

TEST_F(Options, FirstStartStoresEveryDefault) {
    GameOption::ContLoad();
    for (auto [key, value] : {std::pair{"m_DataVer", GameOption::DATA_VER},
                              {"m_VolBgm", 100},
                              {"m_BtlContinueCost", 10},
                              {"m_UnitSortFilter_0", 0},
                              {"m_UnitSortSpecial_0", 1},
                              {"m_UnitSortType_0", 1},
                              {"m_UnitSortType_11", 256},
                              {"m_LowModeType", 0}}) {
        EXPECT_TRUE(Store().Has(key)) << key;
        EXPECT_EQ(Store().Int(key), value) << key;
    }
    EXPECT_EQ(Store().Text("m_BytesVer"), "0");
}

TEST_F(Options, ChoicesSurviveARestart) {
    GameOption::ContLoad();
    GameOption::m_UnitSortType[0] = 18, GameOption::m_UnitSortReverse[0] = false;
    GameOption::m_UnitOugiSort[0] = 2, GameOption::m_UnitEquipSort[0] = 5;
    GameOption::m_FriendSortType = {3, 0, 15}, GameOption::m_FriendSortReverse = {1, 0, 1};
    GameOption::m_GvGTutorialDefeatNum = 7, GameOption::m_GvGTutorialStyleNo = 2;
    GameOption::m_RepeatBtlMaxItem = 9;
    GameOption::m_UuidData = "the device's own id";
    GameOption::SetLastSelectedTenantIDOf(5, 12);
    GameOption::SetAdjustFlg(5);
    GameOption::ContSave();
    EXPECT_EQ(Store().Int("m_UnitSortType_0"), 2389);
    EXPECT_EQ(Store().Int("m_FriendSortType"), 3843);
    EXPECT_EQ(Store().Int("m_FriendSortReverse"), 5);
    EXPECT_EQ(Store().Text("m_UuidData").find("device"), std::string::npos);
    Restart();
    EXPECT_EQ(GameOption::m_UnitSortType[0], 18);
    EXPECT_FALSE(GameOption::m_UnitSortReverse[0]);
    EXPECT_EQ(std::pair(GameOption::m_UnitOugiSort[0], GameOption::m_UnitEquipSort[0]), std::pair(2, 5));
    EXPECT_EQ(GameOption::m_FriendSortType, (std::array<int32_t, 3>{3, 0, 15}));
    EXPECT_EQ(std::pair(GameOption::m_GvGTutorialDefeatNum, GameOption::m_GvGTutorialStyleNo), std::pair(7, 2));
    EXPECT_EQ(GameOption::m_RepeatBtlMaxItem, 0);
    EXPECT_EQ(GameOption::m_UuidData, "the device's own id");
    EXPECT_EQ(GameOption::GetLastSelectedTenantIDOf(5), 12);
    EXPECT_TRUE(GameOption::GetAdjustFlg(5));
    EXPECT_FALSE(GameOption::GetAdjustFlg(4));
}

TEST_F(Options, OldAndDamagedStoresAreRead) {
    GameOption::ContLoad();
    Store().SetText("m_UuidData", "plain id");
    Store().SetText("m_CustomerCode", "C-1");
    Store().SetText("m_LoginTable", "{damaged");
    Store().SetText("m_UserBirthday", "19991231");
    Store().SetInt("m_BtlSpeed", 2);
    Store().Delete("m_BtlSpeedGvG");
    Store().Delete("m_CircleBonusPoint");
    Store().SetInt("m_EquipSortFilter", 19);
    {
        LogCapture log;
        Restart();
        EXPECT_TRUE(GameOption::m_LoginTable.empty());
        EXPECT_TRUE(log.Has("m_LoginTable"));
    }
    EXPECT_EQ(GameOption::m_UserBirthday, DateTime(1999, 12, 31));
    EXPECT_EQ(GameOption::m_BtlSpeedGvG, 2);
    EXPECT_EQ(GameOption::m_CircleBonusPoint, 0);
    EXPECT_EQ(GameOption::m_EquipFilter, 3);
    // Another format: everything is as at first but who the player is.
    Store().SetInt("m_DataVer", 1);
    Restart();
    EXPECT_EQ(GameOption::m_BtlSpeed, 0);
    EXPECT_EQ(GameOption::m_UuidData, "plain id");
    EXPECT_EQ(GameOption::m_CustomerCode, "C-1");
}

TEST_F(Options, TermsAreAcceptedByVersion) {
    const struct {
        const char *accepted, *server;
        int32_t state;
    } cases[] = {{"", "3", 1}, {"3", "4", 2}, {"3", "3", 0}, {"3", "", 1}};
    for (auto& one : cases) {
        GameOption::m_TermsOfService = one.accepted;
        EXPECT_EQ(GameOption::ChkTermsOfServiceVer(one.server), one.state) << one.accepted << " " << one.server;
    }
}
}  // namespace
