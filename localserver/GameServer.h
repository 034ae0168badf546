#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Json.h"
#include "localserver/CommandRecords.h"
#include "localserver/HttpServer.h"
#include "localserver/JsonValues.h"
#include "localserver/ServerTable.h"
#include "net/Refusal.h"

class GameServer;
class ServerRules;

// A command that came in, and its answer so far.
struct ServerCall {
    std::string path;
    RequestKeys keys;  // texts, and lists of texts
    Json* reply;       // members of the reply, already filled from the command's sample
    int32_t code = 0;  // "sc"
    std::string message, forged;
    bool hasSample = false;
    bool ownLists = false;  // lists named like the player's belongings are something else here

    int64_t Number(const char* key) const;                 // of a list, its first
    int64_t Number(const char* key, int64_t other) const;  // for rules of several commands, of which some have the key
    std::vector<int64_t> Numbers(const char* key) const;
    const std::string& Text(const char* key) const { return keys[key].AsText(); }
    // With a code that the command's line claims (net/commands), so that the game explains it. Any other ends on its
    // error page, and is an error of the rule unless EVENT_IS_OVER. Some screens tell the player these words.
    void Refuse(int32_t why, std::string words = {}) { code = why, message = std::move(words); }
    static constexpr const char* EVENT_IS_OVER = "この催しは終わりました。";
    // What the game never asks for, since its screens don't offer it. If it does so all the same, that is an error.
    static constexpr int32_t FORGED = -10120;
    void Forged(std::string what = "the game never asks for that");
    // Whether the game still knows it like that: a price, say, that was lower while a pass ran.
    bool Agrees(const char* key, int64_t value) const;
    // For what follows from the rest of the request: the game sends this value, or it is forged.
    bool Expect(const char* key, int64_t value);
    void Set(std::string_view member, Json value) { reply->Set(member, std::move(value)); }
    void Set(JsonValues::Values members) { JsonValues::Set(*reply, members); }
    // Of a log, the page and the month that the game asks for; `date` is that of a line.
    void SetLog(const char* member, const Json& log, const char* date);
};

// A small game, content and real-time server for playing and testing without the real ones.
//
// Its replies are the files server/<Group>/<action>.json below the content folder: the members of the reply record. A
// value "$name" is replaced by that member of the player's state, "$url" by this server's address, "$now+SECONDS" by a
// time, "$round+SECONDS" by one since the events began that the player knows, "$zone" by the seconds that its clock is
// ahead of UTC. Members whose name begins with "_" are for the rules only; the game never gets them. What a reply has
// to work out is a rule (ServerRules.h); a command with neither sample nor rule is refused. What the game would not
// understand of a reply is left out, and named. Requests are checked as a real server would: the signature, the
// session, the sequence number; a resend gets its first answer again. Files below data/ of the content folder are
// served under /data/<version>/, server/pages/<name>.html as /<name>.
class GameServer {
public:
    struct Options {
        std::string content;    // folder made by `contenttool pack`
        std::string stateFile;  // keeps the player's state; empty = in memory only
        uint16_t port = 0;
        const ServerRules* rules = nullptr;  // instead of all features'
        bool notesSent = false;              // which members of replies
        bool checks = false;  // whether a reply can tell of all that changes; takes time, for tests and play scripts
    };
    // How the next answers whose path starts with `path` go wrong. Commands are "delay 2.5", "cut 100", "pieces 5",
    // "status 500", "refuse", "silent", "code -10121" (although it was carried out), "deny -10121" (it was not),
    // "body TEXT", "with {"list":[]}" (these members in place of its own). What a WebSocket says has the path of its
    // rules and the command ("/gvg/STRIKE_BEGIN"); there, "refuse" ends the connection, "silent", "delay" and "body"
    // are as above. What the server tells has such a path, too: "late 2.5" tells it later, "swap" after the next
    // message, "twice" says it all, and "lost" ends the connection in its place.
    struct Fault {
        std::string path, command;
        int32_t times = 1;
        std::string Name() const { return command.substr(0, command.find(' ')); }
        std::string Value() const { return command.substr(std::min(Name().size() + 1, command.size())); }
    };
    using Call = ServerCall;

    explicit GameServer(Options options);
    ~GameServer();
    std::string Url() const { return m_Http.Url(); }
    uint16_t Port() const { return m_Http.Port(); }

    void AddFault(Fault fault);
    void ClearFaults();
    // The paths asked for so far, in order; files included.
    std::vector<std::string> Log();
    // What game and rules did not agree about: members of replies, keys of requests. The game's tests expect nothing.
    std::vector<std::string> Wrong();
    ReplyMembers Sent();
    void ForgetPlayer();
    // Later than the machine's clock from now on. The game follows with its next start, or within some replies.
    void MoveClock(double seconds);
    // What a play script may ask for while it runs: "later SECONDS", "data VERSION", "fault PATH COMMAND" or
    // "fault PATH TIMES COMMAND", "know MEMBER JSON" (or "know MEMBER.PART JSON"), "grown LEVEL",
    // "give KIND VALUE COUNT". False for all else.
    bool Order(const std::string& order);

    // On the server's thread only, or in a test that sends no requests:
    struct Told {
        Json reply = Json::MakeObject();
        int32_t code = 0;
        std::string message;
        std::string forged;  // why the game would not have sent it
    };
    // What a command with these keys does and is told, once the request itself was found good.
    Told Ask(const std::string& path, const Json& keys);
    // The machine's time, in the zone in which the player began. It never runs backwards: while the machine's clock is
    // behind, it is some whole days later.
    DateTime Now() const;
    // The same moments in milliseconds since 1970, as guild battles count them.
    int64_t ToMilliseconds(DateTime at) const { return (at - m_Zone).ToUnix() * 1000; }
    DateTime FromMilliseconds(int64_t at) const { return DateTime::FromUnix(at / 1000) + m_Zone; }
    DateTime Began() const;  // when the player did
    static constexpr double ROUND_DAYS = 14;
    DateTime Round() const;      // every two weeks the events begin anew
    DateTime ToldRound() const;  // since when those run that the player knows: who stands in one sees it to its end
    bool HasPassed(const Json& time) const;  // a sample's; none: never
    void After(double seconds, std::function<void()> action) { m_Http.Post(std::move(action), seconds); }
    // Tells a WebSocket something, by the command that it is.
    void Tell(const std::shared_ptr<ServerSocket>& line, const std::string& command, std::string text);
    // What lasts. It is written once, at the end of the command, however much changes; Save() is for what else the
    // file has.
    const Json& State() const { return m_State; }
    void Keep(std::string_view name, Json value);
    void Keep(std::string_view list, std::string_view name, Json value);  // in an object, which begins empty
    void Change(std::string_view list, std::string_view name, JsonValues::Values values);  // some members of that
    void Forget(const std::vector<const char*>& states);
    void Save();
    std::set<std::string>& ChangedBelongings() { return m_ChangedBelongings; }  // of which the game does not know yet
    std::map<std::string, std::string>& CheckedBelongings() { return m_CheckedBelongings; }  // as they were
    void NewSession(int64_t userId);
    // At a login: whether the game was cut off in what its last command began. The answer was lost or told of new data,
    // or it still runs: out of a fight only an error leads it to the title.
    bool WasCutOff() const { return m_CutOff; }
    int64_t UserId() const { return m_State["userId"].AsLong(); }
    Json Sample(const std::string& path) const;  // the reply's file; none when there is none
    // One of the numbers that the home list tells all players: prices, limits, times.
    int64_t Setting(const char* name) const { return Sample("/Home/getHomeList")["systemParam"][0][name].AsLong(); }
    // Of the numbers that the game gets, too ("m_item_int"). Raises FormatError when there is no such table.
    const ServerTable& Table(const std::string& name);
    // What is worked out from samples and tables, once.
    const Json& Once(const std::string& name, const std::function<Json(GameServer&)>& make);
    // What a feature keeps in memory as long as the server runs.
    std::shared_ptr<void>& Held(const std::string& name) { return m_Held[name]; }

private:
    ServerReply Answer(const ServerRequest& request);
    ServerReply AnswerCommand(const ServerRequest& request);
    ServerReply AnswerPage(const std::string& path);
    ServerReply AnswerFile(const std::string& path);
    void Hear(const std::shared_ptr<ServerSocket>& line, const std::string& text);
    std::optional<Fault> TakeFault(const std::string& path, bool isTold = false);
    bool CheckSignature(const std::string& path, const std::string& text) const;
    Json NewPlayer() const;
    Json ReadPlayer();
    void Write();
    Json Fill(const Json& value) const;
    void Apply(const std::string& path, ServerReply& reply);
    void Run(std::function<void()> action);  // on the server's thread, waits for it

    Options m_Options;
    std::shared_ptr<void> m_Lock;  // nobody else has this player
    const ServerRules& m_Rules;
    std::string m_Version, m_ToldVersion;
    TimeSpan m_Zone;  // ahead of UTC
    TimeSpan m_Later;
    mutable DateTime m_Latest;
    std::string m_Notice;  // what the player is told with his next command
    Json m_State;
    bool m_Unsaved = false, m_ToldUnsaved = false, m_CutOff = false;
    std::set<std::string> m_ChangedBelongings;
    std::map<std::string, std::string> m_CheckedBelongings;
    struct Answered {
        std::string request;  // its signature
        ServerReply reply;
    };
    // The last command of the session, and the last of whoever stands at a title, also with another device.
    Answered m_LastOfSession, m_LastOfTitle;
    std::vector<Fault> m_Faults;
    std::map<uint64_t, std::string> m_HeldBack;  // until the line's next message
    std::vector<std::string> m_Log, m_Wrong;
    ReplyMembers m_Sent;
    std::map<std::string, ServerTable> m_Tables;
    std::map<std::string, Json> m_Made;
    std::map<std::string, std::shared_ptr<void>> m_Held;
    HttpServer m_Http;  // last: its thread uses the rest
};
