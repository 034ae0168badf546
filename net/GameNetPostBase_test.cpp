/*
 * Compares the exact form text that commands build, and feeds written replies to a command to see
 * which code, message and sequence number come out. Both depend on static state in GameNetPostBase
 * and GameVersion, so the fixture puts it back after each test; otherwise the expected signatures
 * would depend on the order of the tests.
 */
#include "net/GameNetPostBase.h"

#include <gtest/gtest.h>

#include "data/messages/GameTextData.h"
#include "framework/util/GameSetting.h"
#include "net/commands/Achieve.h"
#include "net/commands/Home.h"
#include "net/commands/User.h"
#include "net/web/WebRequestManager.h"

namespace {
// Puts a reply text straight into the analysis, with no transfer.
struct Banner : NetHomeGetBannerList {
    void Read(const std::string& reply) {
        mResultText = reply;
        AnalyzeResult();
    }
};

struct EnvelopeTest : testing::Test {
    void TearDown() override {
        GameNetPostBase::SetSeqNo(-1);
        GameNetPostBase::SetSessionId({});
        GameNetPostBase::SetUserId(0);
        GameVersion::m_FileVerName = "0";
        GameVersion::m_ApriVerNumber = 0;
    }
};

// Relies on SetRequest adding the signature last.
std::string Signature(const GameNetPostBase& command) { return command.m_ActParams.back().m_Value; }

TEST_F(EnvelopeTest, SignsLikeTheServer) {
    // With no sequence number and no session, only "secure" and the signature are left. The user
    // id still enters the hash, as "0".
    auto first = Send<NetHomeGetBannerList>();
    EXPECT_EQ(first->GetSendParamString(), R"({"secure":"1","qeld_signature":"2aa941e57d480d8fd740bb1dfc7e8a35"})");
    GameNetPostBase::SetUserId(7);
    // The name mixes a non-ASCII letter, a quote, a capital, a backslash and a slash, so that
    // escaping, the removal of backslashes and lower case all affect the hash.
    EXPECT_EQ(Signature(*Send<NetUserEditUserName>({.userName = "あ\"A\\/"})), "0fca2c2bb65a4d6a9b970f4e820ce74f");
    GameNetPostBase::SetUserId(12345);
    GameNetPostBase::SetSeqNo(12);
    GameNetPostBase::SetSessionId("ABCdef");
    auto reward = Send<NetAchieveGetAchieveReward>({.achieveKbn = 1, .achieveId = {3, 4}});
    const std::string start = R"({"achieveId":["3","4"],"achieveKbn":"1","seq":"12","sid":"ABCdef","secure":"1",)",
                      end = R"("qeld_signature":"417c4a2a3b54261804eeb020b511e9e4"})";
    EXPECT_EQ(reward->GetSendParamString(), start + end);
    // The resend has "rt" just before the signature, whose value is the same because it was
    // computed without "rt".
    EXPECT_EQ(reward->GetSendRetryParamString(), start + R"("rt":"1",)" + end);
}

TEST_F(EnvelopeTest, GathersArraysBeforeSingleValues) {
    GameNetPostBase command;
    // Added first but written last, as a single value. The two "a" entries become one array
    // although "b" stands between them.
    command.AddActParams("x", 1, false);
    command.AddActParams("a", 1, true);
    command.AddActParams("b", 2, true);
    // Covers a control character, the short escape for a tab, DEL, a slash that stays as it is,
    // and a character that needs a surrogate pair.
    command.AddActParams("a", "\x01\t\x7f/😀", true);
    EXPECT_EQ(command.GetSendParamString(), R"({"a":["1","\u0001\t\u007F/\uD83D\uDE00"],"b":["2"],"x":"1"})");
}

TEST_F(EnvelopeTest, ChecksTheHeadOfEveryReply) {
    using Text = GameTextData::eTextNo;
    struct Case {
        const char* name;
        std::string reply;
        int32_t code;
        // Besides -1 for the server's "m", -2 expects an empty message.
        int32_t text;  // -1: the server's own
        int64_t seq;
        bool skip = false;
    };
    const Case cases[] = {
        {"good", R"("sc":"0","em":"m","ver":"1.2.3","fv":"7","seq":"5")", 0, -1, 6},
        {"numbers are fine too", R"("sc":0,"em":"m","ver":"0","fv":"0","seq":8)", 0, -1, 9},
        {"0 stays 0", R"("sc":"0","em":"m","ver":"0","fv":"0","seq":"0")", 0, -1, 0},
        {"no sequence", R"("sc":"-20101","em":"m","ver":"0","fv":"0")", -20101, -1, 1},
        {"newer application", R"("sc":"0","ver":"1.2.4","fv":"7","seq":"5")", -11, Text::ERROR_PAGE_NEW_APRI_001_AND,
         6},
        {"no data version", R"("sc":"0","ver":"0","fv":"","seq":"5")", -11, Text::ERROR_PAGE_NEW_APRI_001_AND, 6},
        {"newer data", R"("sc":"-20101","ver":"0","fv":"8","seq":"5")", -10, Text::ERROR_PAGE_NEW_BINARY_001, 6},
        {"maintenance", R"("sc":"-19005","em":"m","ver":"9.9.9","fv":"8","maintenanceText":"until 5")", -19005, -1, 1},
        {"nothing is checked", R"("sc":"-19005","em":"m","ver":"9.9.9","fv":"8","maintenanceText":"x")", 0, -1, 1,
         true},
        {"no code", R"("em":"m","seq":"5")", -2, -2, 1},
        {"undeclared key", R"("sc":"0","ver":"0","fv":"0","new":1)", -20, Text::ERROR_PAGE_JSON_CONVERT, 1},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        LogCapture log;
        // Set anew for each case, because the case with newer data stores "8".
        GameVersion::m_FileVerName = "7";
        // With this value "1.2.3" passes and "1.2.4" counts as newer.
        GameVersion::m_ApriVerNumber = 10203;
        GameNetPostBase::SetSeqNo(1);
        // Used up by the one reply that follows, so it does not reach the next case.
        if (c.skip) GameNetPostBase::SetCheckSkipReq();
        auto command = New<Banner>();
        command->Read("{ \"param\" : {" + c.reply + "}}");
        EXPECT_EQ(command->ResultCode(), c.code);
        EXPECT_EQ(command->ErrorMessage(), c.text == -2 ? "" : c.text < 0 ? "m" : GameTextData::GetTextData(c.text));
        EXPECT_EQ(GameNetPostBase::SeqNo(), c.seq);
    }
    // The skipped maintenance reply carried "x" and must not have replaced the text of the case
    // before it.
    EXPECT_EQ(GameNetPostBase::MainteMessage(), "until 5");
    EXPECT_EQ(GameVersion::m_FileVerName, "7");

    // Text that is empty, no JSON or cut off gives the conversion error; valid JSON without an
    // object under "param" gives the timeout code.
    for (auto [reply, code] : {std::pair{"", -20},
                               {"<html>", -20},
                               {"{\"param\":{\"sc\":\"0\"", -20},
                               {"{}", -5},
                               {"[1]", -5},
                               {"{\"param\":1}", -5}}) {
        LogCapture log;
        auto command = New<Banner>();
        command->Read(reply);
        EXPECT_EQ(command->ResultCode(), code) << reply;
    }
}
}  // namespace
