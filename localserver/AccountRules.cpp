#include "localserver/AccountRules.h"

#include "engine/base/Codec.h"
#include "localserver/QuestRules.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr int64_t PLAYER_ID = 100001;
constexpr const char* CUSTOMER_CODE = "SAMPLE0001";

// The device id is all that a login shows: the first device to come owns the player, as do those he was taken along to.
bool OwnsPlayer(GameServer& server, const Call& call) {
    const std::string &owner = server.State()["uuid"].AsText(), &device = call.keys["uuid"].AsText();
    return owner.empty() || owner == device || server.State()["devices"][device];
}

void Login(GameServer& server, Call& call) {
    bool known = !server.State()["userName"].AsText().empty() && OwnsPlayer(server, call);
    call.Set("seqId", known ? server.State()["seqId"].AsLong() : int64_t(0));
    if (known) server.NewSession(PLAYER_ID);
    call.Set({{"userId", known ? PLAYER_ID : int64_t(0)},
              {"userName", known ? server.State()["userName"].AsText() : ""},
              {"sid", known ? server.State()["sid"].AsText() : ""},
              {"code", known ? CUSTOMER_CODE : ""}});
}

// The tutorials that a new player has before him, by number.
constexpr int32_t OPEN_TUTORIALS[] = {1, 2, 4, 5, 9, 21, 22, 32, 43, 44, ARENA_OPENS, 46};
Json TutorialEntry(int64_t id) { return Object({{"tutorialId", id}, {"orderNo", id}}); }
}  // namespace

void TellSession(GameServer& server, Call& call, const std::string& userName) {
    server.NewSession(PLAYER_ID);
    call.Set({{"userId", PLAYER_ID},
              {"userName", userName},
              {"sid", server.State()["sid"].AsText()},
              {"code", CUSTOMER_CODE}});
}
void BeginPlayer(GameServer& server, Call& call) {
    if (server.State()["userName"].AsText().empty()) {
        Json tutorials = Json::MakeArray();
        for (int32_t id : OPEN_TUTORIALS) tutorials.Add(TutorialEntry(id));
        server.Keep("tutorialList", std::move(tutorials));
        server.Keep("bonusDay", server.Now().Date().ToText());
    }
    server.Keep("userName", call.Text("userName"));
    TellSession(server, call, call.Text("userName"));
}

namespace {
// There is one player: whoever begins on another device takes him from nobody, and goes on where he stands.
void Register(GameServer& server, Call& call) {
    if (server.State()["uuid"].AsText().empty())
        server.Keep("uuid", call.Text("uuid"));
    else
        server.Keep("devices", call.Text("uuid"), 1);
    BeginPlayer(server, call);
}

// A password makes an account ready for another device, which then has it, too. Only its digest is kept.
std::string PasswordDigest(const std::string& password, ByteView salt) {
    constexpr int32_t ROUNDS = 100000;
    return ToHex(salt) + ":" + ToHex(Pbkdf2Sha1(password, salt, ROUNDS, 20));
}
bool IsPassword(const std::string& password, const std::string& digest) {
    auto salt = FromHex(digest.substr(0, digest.find(':')));
    return salt && !salt->empty() && PasswordDigest(password, *salt) == digest;
}
void SetPassword(GameServer& server, Call& call) {
    server.Keep("pass", PasswordDigest(call.keys["pass"].AsText(), RandomBytes(16)));
}
void Transfer(GameServer& server, Call& call) {
    if (call.keys["code"].AsText() != CUSTOMER_CODE ||
        !IsPassword(call.keys["pass"].AsText(), server.State()["pass"].AsText()))
        return call.Refuse(-20229);
    server.Keep("devices", call.keys["uuid"].AsText(), 1);
}

// The device has no account any more; its session lasts until the next login.
void ResetAccount(GameServer& server, Call&) {
    const Json before = server.State();
    server.ForgetPlayer();
    for (const char* key : {"userId", "sid"}) server.Keep(key, before[key]);
}
}  // namespace

void AccountRules(ServerRules& rules) {
    rules.Answer({
        {"/Login/loginSp", Login},
        {"/Login/registUserNameSp", Register},
        {"/Login/authReset", ResetAccount},
        {"/Login/setCustomerPwd", SetPassword},
        {"/Login/interlock", Transfer},
        {"/Login/interlockInGame", Transfer},
    });
}
