#include "engine/base/Number.h"
#include "localserver/CardRules.h"
#include "localserver/ChatRules.h"
#include "localserver/ProfileRules.h"
#include "localserver/SalonRules.h"
#include "localserver/GameServer.h"

namespace {
using Call = GameServer::Call;
constexpr int64_t PLAYER_ID = 100001;
constexpr const char* CUSTOMER_CODE = "SAMPLE0001";

// The device id is all that a login shows; the first device to come owns the player.
bool OwnsPlayer(GameServer& server, const Call& call) {
    const std::string& owner = server.State()["uuid"].AsText();
    return owner.empty() || owner == call.keys["uuid"].AsText();
}

void Login(GameServer& server, Call& call) {
    bool known = !server.State()["userName"].AsText().empty() && OwnsPlayer(server, call);
    call.reply->Set("seqId", known ? server.State()["seqId"].AsLong() : int64_t(0));
    if (known) server.NewSession(PLAYER_ID);
    call.reply->Set("userId", known ? PLAYER_ID : int64_t(0));
    call.reply->Set("userName", known ? server.State()["userName"].AsText() : "");
    call.reply->Set("sid", known ? server.State()["sid"].AsText() : "");
    call.reply->Set("code", known ? CUSTOMER_CODE : "");
}

// The tutorials that a new player has before him, by number.
constexpr int32_t OPEN_TUTORIALS[] = {1, 2};
Json TutorialEntry(int64_t id) {
    Json entry = Json::MakeObject();
    entry.Set("tutorialId", id);
    entry.Set("orderNo", id);
    return entry;
}
void ListTutorials(GameServer& server, Call& call) {
    if (auto& open = server.State()["tutorialList"]) call.reply->Set("tutorialList", open);
}

// The daily gifts come with the first start of each day after the player's first one.
void ListHome(GameServer& server, Call& call) {
    ListTutorials(server, call);
    for (const char* list : {"commonList", "userItemList", "userCharaList"})
        call.reply->Set(list, Belongings::Get(server, list));
    if (auto& profile = server.State()["profile"]) call.reply->Set("profileList", profile);
    const Json samples = (*call.reply)["loginBonusList"];
    Json bonuses = Json::MakeArray();
    const std::string today = DateTime::Now().Date().ToText();
    Json& state = server.State();
    if (call.keys["userCharacterListFlg"].AsText() == "1" && state["bonusDay"].AsText() != today) {
        for (auto& sample : samples.Items()) {
            const auto length = static_cast<int64_t>(sample["loginBonusRewardList"].Items().size());
            const int64_t day = length > 0 ? state["bonusDays"].AsLong() % length : 0;
            Json bonus = sample, rewards = Json::MakeArray();
            for (auto& one : sample["loginBonusRewardList"].Items()) {
                Json reward = one;
                reward.Set("rewardFlg", int64_t(static_cast<int64_t>(rewards.Items().size()) <= day));
                rewards.Add(reward);
            }
            bonus.Set("days", day + 1);
            bonus.Set("loginBonusRewardList", std::move(rewards));
            bonuses.Add(std::move(bonus));
        }
        state.Set("bonusDays", state["bonusDays"].AsLong() + 1);
        state.Set("bonusDay", today);
        server.Save();
    }
    call.reply->Set("loginBonusList", std::move(bonuses));
}
void ClearTutorial(GameServer& server, Call& call) {
    Json rest = Json::MakeArray();
    for (auto& entry : server.State()["tutorialList"].Items())
        if (ToText(entry["tutorialId"].AsLong()) != call.keys["tutorialId"].AsText()) rest.Add(entry);
    server.State().Set("tutorialList", std::move(rest));
    server.Save();
}

void Register(GameServer& server, Call& call) {
    Json tutorials = Json::MakeArray();
    for (int32_t id : OPEN_TUTORIALS) tutorials.Add(TutorialEntry(id));
    server.State().Set("tutorialList", std::move(tutorials));
    server.State().Set("bonusDay", DateTime::Now().Date().ToText());
    server.State().Set("uuid", call.keys["uuid"].AsText());
    server.State().Set("userName", call.keys["userName"].AsText());
    server.NewSession(PLAYER_ID);
    call.reply->Set("userId", PLAYER_ID);
    for (const char* key : {"userName", "sid"}) call.reply->Set(key, server.State()[key].AsText());
    call.reply->Set("code", CUSTOMER_CODE);
}

// A password makes an account ready for another device, which then owns it.
void SetPassword(GameServer& server, Call& call) {
    server.State().Set("pass", call.keys["pass"].AsText());
    server.Save();
}
void Transfer(GameServer& server, Call& call) {
    const std::string& password = server.State()["pass"].AsText();
    if (password.empty() || call.keys["pass"].AsText() != password || call.keys["code"].AsText() != CUSTOMER_CODE) {
        call.code = -20229;
        return;
    }
    server.State().Set("uuid", call.keys["uuid"].AsText());
    server.Save();
}

// One vote a player.
void Vote(GameServer& server, Call& call) {
    server.State().Set("vote", ParseLong(call.keys["selectCharaId"].AsText(), 0));
    server.Save();
}
void ListVotes(GameServer& server, Call& call) {
    Json list = Json::MakeArray();
    for (Json enquete : (*call.reply)["enqueteList"].Items()) {
        enquete.Set("selectCharaId", server.State()["vote"].AsLong());
        list.Add(std::move(enquete));
    }
    call.reply->Set("enqueteList", std::move(list));
}
}  // namespace

Json Belongings::Get(GameServer& server, const std::string& list) {
    const Json& kept = server.State()[list];
    if (kept) return kept;
    Json sample = server.Sample("/Home/getHomeList")[list];
    const Json& money = server.State()["funds"];
    if (list != "commonList" || !money) return sample;
    Json common = sample[0];
    common.Set("funds", money);
    sample = Json::MakeArray();
    sample.Add(std::move(common));
    return sample;
}
int64_t Belongings::Money(GameServer& server) { return Get(server, "commonList")[0]["funds"].AsLong(); }
void Belongings::AddMoney(GameServer& server, int64_t amount) {
    server.State().Set("funds", Money(server) + amount);
}
int64_t Belongings::Items(GameServer& server, int64_t itemId) {
    const Json items = Get(server, "userItemList");
    for (auto& item : items.Items())
        if (item["itemId"].AsLong() == itemId) return item["count"].AsLong();
    return 0;
}
void Belongings::AddItems(GameServer& server, int64_t itemId, int64_t count) {
    const int64_t now = Items(server, itemId) + count;
    const Json items = Get(server, "userItemList");
    Json list = Json::MakeArray();
    for (auto& item : items.Items())
        if (item["itemId"].AsLong() != itemId) list.Add(item);
    if (now > 0) {
        Json item = Json::MakeObject();
        item.Set("itemId", itemId);
        item.Set("count", now);
        list.Add(std::move(item));
    }
    server.State().Set("userItemList", std::move(list));
}

const ServerRules& GameServerRules() {
    static const ServerRules rules = WithCardRules(WithProfileRules(WithChatRules(WithSalonRules({
        {"/Login/loginSp", Login},
        {"/Login/registUserNameSp", Register},
        {"/Login/setCustomerPwd", SetPassword},
        {"/Login/interlock", Transfer},
        {"/Login/interlockInGame", Transfer},
        {"/User/getTutorialList", ListTutorials},
        {"/Home/getHomeList", ListHome},
        {"/User/editTutorialData", ClearTutorial},
        {"/Enquete/answer", Vote},
        {"/Enquete/getEnqueteList", ListVotes},
    }))));
    return rules;
}
