#include <gtest/gtest.h>

#include <filesystem>

#include "localserver/ServerRules.h"

namespace {
// What the guild says meanwhile is told once, counts as unread, and is read with its room.
TEST(Talk, OfTheGuildGoesOn) {
    GameServer server{
        {.content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content"}};
    const auto ask = [&](const std::string& path, const std::string& keys) {
        Json reply = server.Sample(path);
        ServerCall call{.path = path, .keys = Json::Parse(keys), .reply = &reply};
        EXPECT_TRUE(ServerRules::All().Follow(server, call)) << path;
        return reply;
    };
    const auto unread = [](const Json& reply) { return reply["unreadCountList"][0]["guildNormal"].AsLong(); };
    const Json first = ask("/Msg/getUnreadCount", "{}");
    EXPECT_EQ(first["newMsgList"].Count(), 0u);
    server.MoveClock(960);
    const Json later = ask("/Msg/getUnreadCount", "{}");
    ASSERT_EQ(later["newMsgList"].Count(), 1u);
    EXPECT_FALSE(later["newMsgList"][0]["userName"].AsText().empty());
    EXPECT_EQ(unread(later), unread(first) + 2);
    EXPECT_EQ(ask("/Msg/getUnreadCount", "{}")["newMsgList"].Count(), 0u) << "told twice";

    const Json room = ask("/Msg/getMsgList", R"({"msgType": "1", "page": "0"})");
    EXPECT_EQ(room["guildList"][0]["userName"].AsText(), later["newMsgList"][0]["userName"].AsText());
    EXPECT_EQ(room["guildList"][0]["newFlg"].AsLong(), 1);
    EXPECT_EQ(unread(ask("/Msg/getUnreadCount", "{}")), 0);
    EXPECT_EQ(ask("/Msg/getMsgList", R"({"msgType": "1", "page": "0"})")["guildList"][0]["newFlg"].AsLong(), 0);
}
}  // namespace
