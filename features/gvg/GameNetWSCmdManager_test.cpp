#include "features/gvg/GameNetWSCmdManager.h"

#include <gtest/gtest.h>

#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"

namespace {
using State = GvGBtlStateContext;

template <class Command>
struct Receiver : NetWSCmd<Command> {
    explicit Receiver(std::string& log) : m_Log(log) {}
    void OnRecv() override { m_Log += this->COMMAND + (":" + std::to_string(this->m_ParamRecv->sc) + " "); }
    std::string& m_Log;
};

class GameNetWSCmdManagerTest : public testing::Test {
protected:
    GameNetWSCmdManagerTest() {
        State::CreateInstance()->Initialize(EnGvGSetType::SetGvG);
        MenuGvGBtlFormErrorHandler::Clear();
        std::swap(m_Others, NetWSCmdReceiverList::LIST);
        Add<GvG::GET_JOIN>();
        Add<GvG::GET_INFO>();
        Add<GvG::COMMON_ONLY>();
        Add<GvG::STRIKE_END>();
    }
    ~GameNetWSCmdManagerTest() override {
        std::swap(m_Others, NetWSCmdReceiverList::LIST);
        MenuGvGBtlFormErrorHandler::Clear();
    }
    template <class Command>
    void Add() {
        NetWSCmdReceiverList::LIST[Command::COMMAND] = std::make_shared<Receiver<Command>>(m_Log);
    }
    std::string Receive(const std::string& msg) {
        m_Log.clear();
        m_Manager->OnRecvMessage(msg);
        return m_Log;
    }
    std::string m_Log;
    Ptr<GameNetWSCmdManager> m_Manager = New<GameNetWSCmdManager>(false);
    decltype(NetWSCmdReceiverList::LIST) m_Others;
};

TEST_F(GameNetWSCmdManagerTest, MessagesFindTheirReceiver) {
    struct Case {
        const char *name, *msg, *log;
    };
    for (const Case& c :
         {Case{"the name stands last", R"({"sc":1,"POST":3,"command":"GET_JOIN"})", "GET_JOIN:1 "},
          Case{"with blanks", R"({"command" : "GET_JOIN", "sc":2})", "GET_JOIN:2 "},
          Case{"nobody takes it", R"({"command":"GET_LOG","sc":0})", ""},
          Case{"no command, 31 characters", R"({"sc":-20101,"em":"1234567890"})", ""},
          Case{"no command, 32 characters", R"({"sc":-20101,"em":"12345678901"})", "COMMON_ONLY:-20101 "},
          Case{"cut off", R"({"command":"GET_JOIN","sc":)", ""}}) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Receive(c.msg), c.log);
    }
}

TEST_F(GameNetWSCmdManagerTest, WhatCannotBeUsedIsToldAndChangesNothing) {
    EXPECT_EQ(Receive(R"({"command":"GET_JOIN","sc":1})"), "GET_JOIN:1 ");
    EXPECT_FALSE(MenuGvGBtlFormErrorHandler::IsErrorOccurred());
    EXPECT_EQ(Receive(R"({"command":"GET_JOIN","sc":1,"NEW_KEY":2})"), "");
    EXPECT_EQ(State::Instance()->GvGGetInfoState(), State::eGvGGetInfoState::ERROR_OTHER);
    EXPECT_TRUE(MenuGvGBtlFormErrorHandler::IsErrorOccurred());
    EXPECT_EQ(Receive(R"({"command":"STRIKE_END","sc":0,"GUILD_LIST":[{}]})"), "") << "one guild only";
    EXPECT_EQ(Receive(R"({"command":"STRIKE_END","sc":-11001})"), "STRIKE_END:-11001 ");
}

TEST_F(GameNetWSCmdManagerTest, TheFilterHoldsBackAllButErrors) {
    const std::string join = R"({"command":"GET_JOIN","sc":0})";
    for (bool isReplayed : {false, true}) {
        m_Manager->AddCommandFilter("GET_INFO");
        EXPECT_EQ(Receive(join), "");
        EXPECT_EQ(Receive(R"({"command":"GET_INFO","sc":-1})"), "GET_INFO:-1 ");
        EXPECT_EQ(Receive(R"({"sc":-10104,"em":"the session is over"})"), "COMMON_ONLY:-10104 ");
        m_Log.clear();
        m_Manager->ClearCommandFilter(isReplayed);
        EXPECT_EQ(m_Log, isReplayed ? "GET_JOIN:0 " : "");
        EXPECT_EQ(Receive(join), "GET_JOIN:0 ");
    }
}

TEST_F(GameNetWSCmdManagerTest, TheSampleMessageIsWhole) {
    Add<GvG::STRIKE_BEGIN>();
    m_Manager->RecvMessageTest();
    EXPECT_EQ(m_Log, "STRIKE_BEGIN:0 ");
    auto& taken = static_cast<Receiver<GvG::STRIKE_BEGIN>&>(*NetWSCmdReceiverList::LIST["STRIKE_BEGIN"]);
    EXPECT_EQ(taken.m_ParamRecv->SET_UNIT_DATA_1[1].UNIT_POS.size(), 5);
    EXPECT_EQ(taken.m_ParamRecv->GUILD_LIST[1].PLAYER_STATE()->UNIT_STATUS.size(), 10);
    EXPECT_FALSE(MenuGvGBtlFormErrorHandler::IsErrorOccurred());
}

TEST_F(GameNetWSCmdManagerTest, AWatchedCommandTellsHowLongItTakes) {
    CmdWatcher watcher{.SendCommand = "GET_INFO", .SendTime = State::GetNow() - TimeSpan::FromSeconds(3725)};
    const std::string text = watcher.GetString();
    EXPECT_TRUE(text.starts_with("No:-1 GET_INFO\r\n")) << text;
    EXPECT_TRUE(text.ends_with(", 01:02:05")) << text;
}

TEST_F(GameNetWSCmdManagerTest, ACommandSendsItsNameSessionAndFields) {
    NetWSCmd<GvG::RUN_RECOVERY> command([](auto& send) { send.TARGET = 2; });
    command.ParamSend.key = "S";
    EXPECT_EQ(command.CreateSendParam(), R"({"command":"RUN_RECOVERY","key":"S","TARGET":2})");
}
}  // namespace
