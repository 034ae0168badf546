/*
 * Plays a player's chat requests against a server and checks the message lists and unread counts
 * that come back. Where time matters, the tests make it pass with MoveClock, and what others said
 * or did meanwhile shows in the next answers. Ask returns the code of a request and leaves the
 * answer in `reply`, which the next request replaces. Opening a room or a talk clears its unread
 * count, so a count has to be asked for before the room is opened.
 */
#include <set>
#include <utility>

#include "localserver/People.h"
#include "localserver/RulesTest.h"
#include "localserver/WarDay.h"

namespace {
struct Talk : RulesTest {};

// What the guild says meanwhile is told once, counts as unread, and is read with its room.
TEST_F(Talk, OfTheGuildGoesOn) {
    // Returns a copy, so that `first` and `later` can still be compared after further requests
    // have replaced `reply`.
    const auto ask = [&](const std::string& path, const std::string& keys) {
        EXPECT_EQ(Ask(path, keys), 0) << path;
        return reply;
    };
    const auto unread = [](const Json& told) { return told["unreadCountList"][0]["guildNormal"].AsLong(); };
    const Json first = ask("/Msg/getUnreadCount", "{}");
    EXPECT_EQ(first["newMsgList"].Count(), 0u);
    server.MoveClock(960);
    ask("/Msg/getMsgList", R"({"msgType": "4", "page": "0"})");  // calls for help would come first
    const Json later = ask("/Msg/getUnreadCount", "{}");
    ASSERT_EQ(later["newMsgList"].Count(), 1u);
    EXPECT_FALSE(later["newMsgList"][0]["userName"].AsText().empty());
    // The count rises by two while newMsgList brings one message, so neither can be worked out
    // from the other.
    EXPECT_EQ(unread(later), unread(first) + 2);
    EXPECT_EQ(ask("/Msg/getUnreadCount", "{}")["newMsgList"].Count(), 0u) << "told twice";

    const Json room = ask("/Msg/getMsgList", R"({"msgType": "1", "page": "0"})");
    EXPECT_EQ(room["guildList"][0]["userName"].AsText(), later["newMsgList"][0]["userName"].AsText());
    EXPECT_EQ(room["guildList"][0]["newFlg"].AsLong(), 1);
    for (auto& said : room["guildList"].Items()) {
        const Json who = People::Find(server, said["userId"].AsLong());
        if (said["id"].AsLong() < 100000) continue;
        // Nobody may have spoken after he was last here. The times are compared as text, which
        // follows the order of time only while both are written alike, with the largest unit
        // first.
        EXPECT_GE(People::SeenLast(server, who), said["sendDate"].AsText()) << who["userName"].AsText();
    }
    // Reading the room above cleared the count, and a second reading no longer marks its newest
    // message as new.
    EXPECT_EQ(unread(ask("/Msg/getUnreadCount", "{}")), 0);
    EXPECT_EQ(ask("/Msg/getMsgList", R"({"msgType": "1", "page": "0"})")["guildList"][0]["newFlg"].AsLong(), 0);

    for (int32_t i = 0; i < 12; ++i) server.MoveClock(960), ask("/Msg/getUnreadCount", "{}");
    std::string before = "nothing";
    const Json after = ask("/Msg/getMsgList", R"({"msgType": "1", "page": "0"})");
    // exchange hands out the previous text and keeps the present one, so only neighbours are
    // compared: A, B, A passes, while A, A fails.
    for (auto& said : after["guildList"].Items())
        EXPECT_NE(std::exchange(before, said["msg"].AsText()), said["msg"].AsText()) << "repeated";

    // 150 messages are more than the 100 that are kept, so the oldest must go while the newest
    // still come first, with ids one apart.
    for (int32_t i = 0; i < 150; ++i) ask("/Msg/sendMsg", R"({"msgType": "1", "userId": "0", "msg": "hello"})");
    EXPECT_EQ(server.State()["said"].Count(), 100u) << "old messages go";
    const Json all = ask("/Msg/getMsgList", R"({"msgType": "1", "page": "0"})")["guildList"];
    EXPECT_EQ(all[0]["id"].AsLong(), all[1]["id"].AsLong() + 1);

    server.MoveClock(86400);
    const Json next = ask("/Msg/sendMsg", R"({"msgType": "1", "userId": "0", "msg": "good morning"})")["guildList"];
    EXPECT_EQ(next[0]["msg"].AsText(), "good morning") << "after all that was said overnight";
}

TEST_F(Talk, TellsHowTheGuildsBattlesEnded) {
    constexpr int64_t VICTORY = 2001, DEFEAT = 2002;
    const auto notices = [&] {
        EXPECT_EQ(Ask("/Msg/getMsgList", R"({"msgType": "6", "page": "0"})"), 0);
        return reply["noticeGvgList"][0]["noticeList"].Items();
    };
    const auto unread = [&] {
        EXPECT_EQ(Ask("/Msg/getUnreadCount", "{}"), 0);
        return reply["unreadCountList"][0]["noticeGvg"].AsLong();
    };
    EXPECT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    EXPECT_EQ(unread(), 0);
    const size_t before = notices().size();
    server.MoveClock(86400);
    EXPECT_EQ(Ask("/Home/getHomeList", "{}"), 0);
    // This has to come before notices(), which opens the room and so clears the count, as the last
    // check shows.
    const int64_t news = unread();
    EXPECT_GT(news, 0);
    const auto now = notices();
    ASSERT_EQ(now.size(), before + static_cast<size_t>(news));
    const Json war = WarDay::Last(server);
    EXPECT_EQ(now[0]["sendDt"].AsText(), war["end"].AsText()) << "the newest first";
    // Only more points than the rival make a victory: at 300 against 300 the test expects DEFEAT.
    EXPECT_EQ(now[0]["msgId"].AsLong(), war["own"].AsLong() > war["rival"].AsLong() ? VICTORY : DEFEAT);
    EXPECT_EQ(unread(), 0);
}

TEST_F(Talk, IsWithWhomThePlayerFollowsOrWhoFollowHim) {
    constexpr int64_t BOTH = 200002, FOLLOWED = 200004;
    const auto partners = [&](const char* room) {
        EXPECT_EQ(Ask("/Msg/getMsgList", std::string(R"({"page": "0", "msgType": ")") + room + "\"}"), 0);
        std::set<int64_t> ids;
        for (auto& partner : reply["friendList"].Items()) ids.insert(partner["userId"].AsLong());
        return ids;
    };
    EXPECT_EQ(partners("3"), std::set{BOTH});
    EXPECT_EQ(Ask("/Friend/followUser", R"({"userId": "200004"})"), 0);
    // Following 200004 adds him to room 3 but not to room 7. The extra parentheses keep the macro
    // from splitting its arguments at the comma within the braces.
    EXPECT_EQ(partners("3"), (std::set{BOTH, FOLLOWED}));
    EXPECT_EQ(partners("7"), std::set{BOTH});
}

// A friend answers once he has been here again; the talk is the same from both lists.
TEST_F(Talk, WithAFriendGoesOn) {
    constexpr int32_t NO_TALK = -20828, BLOCKED = -20833;
    const std::string message = R"({"msgType": "7", "userId": "200002", "msg": "hello"})";
    const auto unread = [&] {
        EXPECT_EQ(Ask("/Msg/getUnreadCount"), 0);
        return reply["unreadCountList"][0]["friend"].AsLong();
    };
    const auto talk = [&] {
        EXPECT_EQ(Ask("/Msg/getFriendMsg", R"({"msgType": "3", "userId": "200002", "page": "0"})"), 0);
        return reply["firiendMsgList"].Count();
    };
    const size_t before = talk();
    ASSERT_EQ(Ask("/Msg/sendMsg", message), 0);
    EXPECT_EQ(unread(), 0);
    server.MoveClock(3600);
    // Asked before talk(), which clears the count. The talk then has two messages more, the
    // player's own and the friend's answer, but only the answer was unread.
    EXPECT_EQ(unread(), 1);
    EXPECT_EQ(talk(), before + 2);
    EXPECT_EQ(unread(), 0);
    ASSERT_EQ(Ask("/Friend/blockUser", R"({"userId": "200002"})"), 0);
    EXPECT_EQ(Ask("/Msg/sendMsg", message), BLOCKED);
    EXPECT_EQ(Ask("/Msg/sendMsg", R"({"msgType": "3", "userId": "200005", "msg": "hello"})"), NO_TALK);
}
}  // namespace
