#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/TestTime.h"
#include "localserver/ServerRules.h"

// The sample player on a server of his own, whose clock only the test moves. What it answers has to be what the game
// can read.
struct RulesTest : testing::Test {
    static constexpr int32_t FORGED = ServerCall::FORGED;
    ~RulesTest() override {
        for (auto& what : server.Wrong()) ADD_FAILURE() << what;
    }
    // The result code; `reply` has the rest.
    int32_t Ask(const std::string& path, const std::string& keys = "{}") {
        auto told = server.Ask(path, Json::Parse(keys));
        reply = std::move(told.reply);
        return told.code;
    }
    void TakeOver(GameServer& by) {  // with all that he has done so far
        for (size_t i = 0; i < server.State().Count(); ++i) by.Keep(server.State().Key(i), server.State()[i]);
    }
    void WaitForNight() {  // then no guild fights for hours
        server.MoveClock((server.Now().Date().AddDays(1).AddHours(1) - server.Now()).TotalSeconds());
    }
    static std::string Content() {  // as it was packed
        return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    }
    StandingClock clock;
    GameServer server{{.content = Content(), .checks = true}};
    Json reply;
};
