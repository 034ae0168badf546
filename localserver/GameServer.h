#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "localserver/HttpServer.h"

// A small game, content and real-time server for playing and testing without the real ones.
//
// Its replies are the files server/<Group>/<action>.json below the content folder: the members of the reply record. A
// value "$name" is replaced by that member of the player's state, "$url" by this server's address, "$now+SECONDS" by a
// time, "$zone" by the seconds that this machine's clock is ahead of UTC. What a reply has to work out is a small
// function in GameServerRules.cpp. Requests are checked as a real server would: the signature, the session, the
// sequence number; a resend gets its first answer again. Files below data/ of the content folder are served under
// /data/<version>/, server/pages/<name>.html as /<name>.
class GameServer {
public:
    struct Options {
        std::string content;    // folder made by `contenttool pack`
        std::string stateFile;  // keeps the player's state; empty = in memory only
        uint16_t port = 0;
    };
    // How the next answers whose path starts with `path` go wrong. Commands are "delay 2.5", "cut 100", "pieces 5",
    // "status 500", "refuse", "silent", "code -10121", "body TEXT".
    struct Fault {
        std::string path, command;
        int32_t times = 1;
    };
    struct Call {
        std::string path;
        Json keys;         // what the request carried
        Json* reply;       // members of the reply, already filled from its file
        int32_t code = 0;  // "sc"
        std::string message;
    };
    using Rule = std::function<void(GameServer&, Call&)>;

    explicit GameServer(Options options);
    std::string Url() const { return m_Http.Url(); }
    uint16_t Port() const { return m_Http.Port(); }

    void AddFault(Fault fault);
    void ClearFaults();
    // The paths asked for so far, in order; files included.
    std::vector<std::string> Log();
    void ForgetPlayer();

    // On the server's thread only:
    Json& State() { return m_State; }
    void Save();
    void NewSession(int64_t userId);
    int64_t UserId() const { return m_State["userId"].AsLong(); }
    Json Sample(const std::string& path) const;  // the reply's file
    // The rows of a table of numbers that the game gets, too.
    std::vector<std::vector<int32_t>> Table(const std::string& name, size_t columns) const;

private:
    ServerReply Answer(const ServerRequest& request);
    ServerReply AnswerCommand(const ServerRequest& request);
    ServerReply AnswerPage(const std::string& path);
    ServerReply AnswerFile(const std::string& path);
    bool CheckSignature(const std::string& path, const std::string& text) const;
    Json Fill(const Json& value) const;
    void Apply(const std::string& path, ServerReply& reply);
    void Run(std::function<void()> action);  // on the server's thread, waits for it

    Options m_Options;
    std::string m_Version;
    Json m_State;
    int64_t m_Sequence = 0;
    std::string m_LastRequest;
    ServerReply m_LastReply;
    std::vector<Fault> m_Faults;
    std::vector<std::string> m_Log;
    HttpServer m_Http;  // last: its thread uses the rest
};

// What replies have to work out, by path.
using ServerRules = std::map<std::string, GameServer::Rule>;
const ServerRules& GameServerRules();

// What the player has: his figures ("commonList"), items, equipment and characters. It begins as the home screen's
// reply has it; rules change it, and every later reply that carries one of the lists tells of it.
struct Belongings {
    static Json Get(GameServer& server, const std::string& list);
    static void Show(GameServer& server, Json& reply);
    static int64_t Figure(GameServer& server, const char* name);  // "funds", "questPoint" ...
    static void Add(GameServer& server, const char* name, int64_t amount);
    static int64_t Money(GameServer& server) { return Figure(server, "funds"); }
    static void AddMoney(GameServer& server, int64_t amount) { Add(server, "funds", amount); }
    // Those that were paid with money are spent first. The player can look up what came and went.
    static void AddStones(GameServer& server, int64_t amount, bool paid = false);
    static int64_t Items(GameServer& server, int64_t itemId);
    static void AddItems(GameServer& server, int64_t itemId, int64_t count);
    static void AddReward(GameServer& server, const Json& reward);  // kind, value, count; others have no place here
    // The entries of a list whose `key` has that value.
    static void Change(GameServer& server, const std::string& list, const char* key, int64_t value,
                       const std::function<void(Json& entry)>& change);
};
