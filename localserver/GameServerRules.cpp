#include "engine/base/Number.h"
#include "localserver/GameServer.h"

namespace {
using Call = GameServer::Call;
constexpr int64_t PLAYER_ID = 100001;

// The device id is all that a login shows; the first device to come owns the player.
bool OwnsPlayer(GameServer& server, const Call& call) {
    const std::string& owner = server.State()["uuid"].AsText();
    return owner.empty() || owner == call.keys["uuid"].AsText();
}

void Login(GameServer& server, Call& call) {
    bool known = !server.State()["userName"].AsText().empty() && OwnsPlayer(server, call);
    if (known) server.NewSession(PLAYER_ID);
    call.reply->Set("userId", known ? PLAYER_ID : int64_t(0));
    call.reply->Set("userName", known ? server.State()["userName"].AsText() : "");
    call.reply->Set("sid", known ? server.State()["sid"].AsText() : "");
    call.reply->Set("code", known ? "SAMPLE0001" : "");
}

void Register(GameServer& server, Call& call) {
    server.State().Set("uuid", call.keys["uuid"].AsText());
    server.State().Set("userName", call.keys["userName"].AsText());
    server.NewSession(PLAYER_ID);
    call.reply->Set("userId", PLAYER_ID);
    for (const char* key : {"userName", "sid"}) call.reply->Set(key, server.State()[key].AsText());
    call.reply->Set("code", "SAMPLE0001");
}
}  // namespace

const std::map<std::string, GameServer::Rule>& GameServerRules() {
    static const std::map<std::string, GameServer::Rule> rules = {
        {"/Login/loginSp", Login},
        {"/Login/registUserNameSp", Register},
    };
    return rules;
}
