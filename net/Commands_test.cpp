/*
 * Sends the commands listed by All.h to a local server, and checks the request there and the
 * decoded reply here. A second reading of the headers turns each command into a Row, Fill puts
 * values into its keys and reply, and ToJson makes the reply's text from them. StrictServer judges
 * the request and answers with `body`, while Session sets the static session values and steps the
 * frames. A command goes out as soon as it is made, so `body` must be set before.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Clock.h"
#include "engine/base/Codec.h"
#include "engine/http/HttpTest.h"
#include "engine/scene/ScenePlayer.h"
#include "localserver/HttpServer.h"
#include "net/GameAddress.h"
#include "net/commands/All.h"
#include "net/web/WebRequestManager.h"

namespace {
struct Row {
    const char* name;
    const char* path;
    Ptr<GameNetPostBase> (*make)();
    // `keys` must be a command of the same row, as it is cast to that row's class before its keys
    // are copied.
    Ptr<GameNetPostBase> (*again)(const GameNetPostBase& keys);
};
#define COMMANDS_AGAIN
#undef COMMAND
// Turns each COMMAND line into an initializer of Row; the classes come from the first reading,
// above. KEYS, REPLY and codes fall into the `...` and are dropped.
#define COMMAND(Name, Path, ...)                                 \
    {#Name, Path, [] { return Ptr<GameNetPostBase>(new Name); }, \
     [](const GameNetPostBase& keys) { return Ptr<GameNetPostBase>(new Name(static_cast<const Name&>(keys).keys)); }},
const Row COMMANDS[] = {
#include "net/commands/All.h"
};

// Gives every field a value of its own, every list two elements.
void Fill(const ValueType& type, void* value, int32_t& next) {
    // Counts lists and records too, so no two values share a number: a list of integers reached
    // with 4 takes 5 for itself, and its elements get 6 and 7.
    ++next;
    switch (type.kind) {
        // The remainder keeps the number within int16_t, which ends at 32767: 30001 becomes 1.
        case ValueType::Int16:
            *static_cast<int16_t*>(value) = int16_t(next % 30000);
            break;
        // Too large for 16 bits, so a value cut short on its way would show: 5 gives 100005.
        case ValueType::Int32:
            *static_cast<int32_t*>(value) = 100000 + next;
            break;
        // Likewise too large for 32 bits, whose highest unsigned number is 4294967295.
        case ValueType::Int64:
            *static_cast<int64_t*>(value) = 5000000000 + next;
            break;
        // A character of several bytes, a backslash, a quote and a slash, to try the escaping on
        // both ways.
        case ValueType::Text:
            *static_cast<std::string*>(value) = "名\\\"/" + std::to_string(next);
            break;
        case ValueType::Date:
            *static_cast<DateTime*>(value) = DateTime(2024, 1, 1) + TimeSpan::Of(next, 0, 1);
            break;
        // The elements lie `size` bytes apart. No list stays empty, as an empty one would leave
        // its key out of the request.
        case ValueType::List: {
            char* item = static_cast<char*>(type.make(value, 2));
            Fill(*type.item, item, next);
            Fill(*type.item, item + type.item->size, next);
            break;
        }
        case ValueType::Record:
            for (auto& field : type.record().fields) Fill(*field.type, static_cast<char*>(value) + field.offset, next);
            break;
        default:
            ADD_FAILURE() << "a field of a kind that no command has";
    }
}

std::string ToJson(const ValueType& type, const void* value) {
    JsonWriter writer;
    WriteJson(writer, type, value);
    return writer.Result();
}

// Checks what a game server can check of any request, and answers what it is told to.
struct StrictServer {
    // The handler holds `this`, so the object must stay where it was made.
    StrictServer() : http({.request = [this](const ServerRequest& request) { return Answer(request); }}) {}
    // Collects what is wrong in `error` and sends `body` all the same, so the test has to look at
    // `error` itself.
    ServerReply Answer(const ServerRequest& request) {
        std::string text = request.form.count("param") ? request.form.at("param") : "";
        Json keys = Json::Parse(text);
        received = keys;
        std::vector<std::string> order;
        bool scalars = false;
        error.clear();
        for (size_t i = 0; i < keys.Count(); ++i) {
            bool array = keys[i].GetKind() == Json::Array;
            if (array && scalars) error += "an array behind single values; ";
            scalars = scalars || !array;
            // A single value is treated as an array of one; either way the items must be texts,
            // numbers included.
            for (auto& item : array ? keys[i].Items() : std::vector<Json>{keys[i]})
                if (item.GetKind() != Json::Text) error += keys.Key(i) + " is no text; ";
            order.push_back(keys.Key(i));
        }
        std::string sign = ",\"qeld_signature\":\"" + keys["qeld_signature"].AsText() + "\"}";
        if (!text.ends_with(sign)) error += "the signature is not the last; ";
        // What is signed is the user id, the path and the JSON closed again without its signature,
        // less the backslashes and in lower case: {"a":"B","qeld_signature":"x"} sent to /p is
        // signed as 77/p{"a":"b"}.
        std::string plain = "77" + request.path + text.substr(0, text.size() - sign.size()) + "}";
        std::erase(plain, '\\');
        // The cast matters for the bytes of UTF-8 characters: where char is signed they are
        // negative, and std::tolower is undefined for those.
        for (char& c : plain) c = char(std::tolower(static_cast<unsigned char>(c)));
        if (ToHex(Md5(plain)) != keys["qeld_signature"].AsText()) error += "wrong signature; ";
        const char* tail[] = {"seq", "sid", "secure", "qeld_signature"};
        // The size is asked first, since `order.end() - 4` would lie before the start of a shorter
        // list.
        if (order.size() < 4 || !std::equal(std::end(tail) - 4, std::end(tail), order.end() - 4))
            error += "wrong end; ";
        path = request.path;
        return {.body = body};
    }
    std::string body, path, error;  // used by one side at a time
    Json received;
    // Declared last, so it is built after the members that its handler uses and destroyed before
    // them.
    HttpServer http;
};

struct Session {
    // `server` is a member and thus already built, so its address can be named here. The user id
    // must be the 77 that Answer signs with.
    Session() {
        WebRequestManager::Create();
        GameNetPostBase::SetSeqNo(3);
        GameNetPostBase::SetSessionId("Session");
        GameNetPostBase::SetUserId(77);
        GameAddress::SetAutoSelectUrl(server.http.Url(), "", "", "");
    }
    ~Session() {
        GameNetPostBase::SetSeqNo(-1);
        GameNetPostBase::SetSessionId({});
        GameNetPostBase::SetUserId(0);
        GameAddress::ResetAutoSelectUrl();
        ScenePlayer::Reset();
        FreeReleasedObjects();
    }
    void Wait(GameNetPostBase& command) {
        // Goes on until the command has its result and no transfer is open, at most 5000 frames of
        // 1/300 second, about 17 seconds of game time. A command that hangs then fails the
        // expectations after the call.
        for (int i = 0; i < 5000 && (!command.ChkCompleted() || WebRequestManager::Instance()->IsConnect()); ++i) {
            AwaitTransfers();
            Clock::NextFrame(1.0 / 300);
            ScenePlayer::Frame(1.0f / 300);
        }
        FreeReleasedObjects();
    }
    StrictServer server;
};

TEST(Commands, EachIsSentWholeAndReadsItsWholeReply) {
    Session session;
    LogCapture log;
    std::set<std::string> names;
    for (auto& row : COMMANDS) {
        SCOPED_TRACE(row.name);
        names.insert(row.name);
        int32_t next = 0;
        // The first one only serves to hold the keys and the reply.
        session.server.body = R"({"param":{"sc":"0","ver":"0","fv":"0"}})";
        Ptr<GameNetPostBase> keys = row.make(), command;
        session.Wait(*keys);
        EXPECT_EQ(keys->ResultCode(), 0);
        for (auto& field : keys->m_KeysType->fields)
            Fill(*field.type, static_cast<char*>(keys->m_Keys) + field.offset, next);
        // A whole reply: the head, then a value for every field.
        Fill(*keys->m_DataType, keys->m_Data, next);
        auto& head = *static_cast<GameNetReceiveBase*>(keys->m_Data);
        // Fill has written over the head as well, so the codes go back to "0", as in the short
        // reply above; 3 is the number that Session sets.
        head.sc = head.ver = head.fv = "0";
        head.seq = "3";
        head.st = "2024-01-01 00:00:00";
        std::string reply = ToJson(*keys->m_DataType, keys->m_Data);
        session.server.body = "{\"param\":" + reply + "}";
        command = row.again(*keys);
        session.Wait(*command);
        EXPECT_EQ(session.server.error, "");
        EXPECT_EQ(session.server.path, row.path);
        EXPECT_EQ(command->ResultCode(), 0) << command->ErrorMessage();
        EXPECT_EQ(ToJson(*command->m_DataType, command->m_Data), reply);
        // The keys stand in their declared order among the arrays and among the single values.
        std::vector<std::string> expected, sent;
        for (bool list : {true, false})
            for (auto& field : keys->m_KeysType->fields)
                if ((field.type->kind == ValueType::List) == list) expected.emplace_back(field.name);
        // Leaves out the closing seq, sid, secure and qeld_signature, which are not among the
        // command's own keys. The sum `i + 4` cannot fall below zero when fewer have arrived.
        for (size_t i = 0; i + 4 < session.server.received.Count(); ++i) sent.push_back(session.server.received.Key(i));
        EXPECT_EQ(sent, expected);

        // The same reply with one more member: substr(1) drops the opening brace, which now stands
        // before the undeclared key. Reading must refuse the whole reply.
        session.server.body = "{\"param\":{\"neverDeclared\":1," + reply.substr(1) + "}";
        command = row.again(*keys);
        session.Wait(*command);
        EXPECT_EQ(command->ResultCode(), GameNetErrorCode::ERR_JSON_CONVERT);
        if (HasFailure()) break;
    }
#ifdef DEVTOOLS
    constexpr size_t DEVELOPERS = 87;
#else
    constexpr size_t DEVELOPERS = 0;
#endif
    // Both numbers change with each command added or removed. `names` also comes out smaller when
    // a name occurs twice or the loop was left early.
    EXPECT_EQ(std::size(COMMANDS), 287 + DEVELOPERS);
    EXPECT_EQ(names.size(), 287 + DEVELOPERS);
}
}  // namespace
