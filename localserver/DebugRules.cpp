#ifdef DEVTOOLS
#include "data/RewardKind.h"
#include "localserver/AccountRules.h"
#include "localserver/PresentRules.h"
#include "localserver/QuestRules.h"

namespace {
using namespace JsonValues;
constexpr int32_t NO_SUCH_ID = -10201;
constexpr const char* LOGIN_IDS = "developerIds";  // the name that was given under each

// --- The login by a developer's id. Every id is the sample player's.
void RegisterId(GameServer& server, ServerCall& call) {
    const std::string& id = call.Text("loginId");
    if (!server.State()[LOGIN_IDS][id]) server.Keep(LOGIN_IDS, id, "");
    call.Set("userId", 100001);
}
void LoginById(GameServer& server, ServerCall& call) {
    const Json name = server.State()[LOGIN_IDS][call.Text("loginId")];
    if (!name) return call.Refuse(NO_SUCH_ID);
    call.Set("seqId", server.State()["seqId"].AsLong());
    TellSession(server, call, name.AsText());
}
void NameById(GameServer& server, ServerCall& call) {
    if (!server.State()[LOGIN_IDS][call.Text("loginId")]) return call.Forged();
    server.Keep(LOGIN_IDS, call.Text("loginId"), call.Text("userName"));
    BeginPlayer(server, call);
}

// --- What the player has
void EditMaterial(GameServer& server, ServerCall& call) {
    const auto add = [&](const char* key, std::initializer_list<const char*> figures) {
        const int64_t amount = std::max(call.Number(key), -Belongings::Figure(server, *figures.begin()));
        for (auto* figure : figures) Belongings::Add(server, figure, amount);
    };
    add("funds", {"funds"});
    add("virtues", {"virtues"});
    add("sallyPoint", {"questPoint"});
    add("magicStone", {"magicStoneFree", "magicStone"});
    add("magicStoneBuy", {"magicStoneCharge", "magicStone"});
}

// Those of a call's lists that belong together; where one is short, 0.
int64_t At(const std::vector<int64_t>& list, size_t place) { return place < list.size() ? list[place] : 0; }

int64_t AddCard(GameServer& server, int64_t chara, int64_t level, int64_t awaken, int64_t transcends) {
    if (!server.Table("m_character_int").Find(chara)) return 0;
    Json reward = Belongings::Reward(eRewardKind::CHARA, chara, 1), grown = Json::MakeObject();
    reward.Set("level", std::clamp<int64_t>(level, 1, Belongings::LevelCap(server, chara)));
    grown.Set("awaken", awaken);
    grown.Set("transcends", transcends);
    reward.Set("card", std::move(grown));
    Belongings::AddReward(server, reward);
    int64_t last = 0;
    const Json cards = Belongings::Get(server, "userCharaList");
    for (auto& card : cards.Items()) last = std::max(last, card["userCharaId"].AsLong());
    return last;
}
void RegisterCard(GameServer& server, ServerCall& call) {
    call.Set("userCharacterId", AddCard(server, call.Number("characterId"), call.Number("level"), call.Number("awaken"),
                                        call.Number("transcends")));
}
void RegisterCards(GameServer& server, ServerCall& call) {
    const auto level = call.Numbers("level"), awaken = call.Numbers("awaken"), transcends = call.Numbers("transcends");
    Json ids = Json::MakeArray();
    size_t place = 0;
    for (int64_t chara : call.Numbers("characterId")) {
        ids.Add(Json::MakeObject())
            .Set("userCharacterId", AddCard(server, chara, At(level, place), At(awaken, place), At(transcends, place)));
        ++place;
    }
    call.Set("userCharacterIdList", std::move(ids));
}
void GiveItem(GameServer& server, int64_t item, int64_t count) {
    if (server.Table("m_item_int").Find(item)) Belongings::AddItems(server, item, count);
}
void RegisterItem(GameServer& server, ServerCall& call) {
    GiveItem(server, call.Number("itemId"), call.Number("count"));
    call.Set("userItemId", call.Number("itemId"));
}
void RegisterItems(GameServer& server, ServerCall& call) {
    const auto items = call.Numbers("itemId"), counts = call.Numbers("count");
    Json ids = Json::MakeArray();
    for (size_t i = 0; i < items.size(); ++i) {
        GiveItem(server, items[i], At(counts, i));
        ids.Add(Json::MakeObject()).Set("userItemId", items[i]);
    }
    call.Set("userItemIdList", std::move(ids));
}
void RegisterEquip(GameServer& server, ServerCall& call) {
    constexpr int64_t MOST = 100;  // at once
    const auto equips = call.Numbers("equipId"), counts = call.Numbers("count");
    for (size_t i = 0; i < equips.size(); ++i)
        if (server.Table("m_equip_int").Find(equips[i]))
            Belongings::AddReward(server,
                                  Belongings::Reward(eRewardKind::EQUIP, equips[i], std::min(At(counts, i), MOST)));
}

void StrengthenCards(GameServer& server, ServerCall& call) {
    const auto cards = call.Numbers("userCharacterIdList"), levels = call.Numbers("level");
    for (size_t i = 0; i < cards.size(); ++i)
        Belongings::Change(server, "userCharaList", "userCharaId", cards[i], [&](Json& card) {
            const int64_t most = std::max<int64_t>(card["levelMax"].AsLong(), 1);
            card.Set("level", std::clamp<int64_t>(card["level"].AsLong() + At(levels, i), 1, most));
        });
}
void SendPresent(GameServer& server, ServerCall& call) {
    constexpr int64_t MOST = 100;
    for (int64_t rest = std::min(call.Number("recordNum", 1), MOST); rest > 0; --rest)
        PresentBox::Send(
            server,
            Belongings::Reward(call.Number("rewardKind"), call.Number("rewardValue"), call.Number("rewardCount")),
            static_cast<int32_t>(call.Number("messageId")));
}
// Each first designation is free again.
void ResetHostesses(GameServer& server, ServerCall&) {
    constexpr const char* WORK = "workHostessList";
    const Json before = server.State()[WORK];
    if (!before) return;
    Json all = Json::MakeArray();
    for (auto& hostess : before.Items()) all.Add(hostess).Set("firstFlg", 1);
    server.Keep(WORK, std::move(all));
}

// --- A line of chat between developers' scenes
using Line = ServerRules::Line;
std::map<uint64_t, Line>& Lines(GameServer& server) {
    auto& held = server.Held("developerLines");
    if (!held) held = std::make_shared<std::map<uint64_t, Line>>();
    return *std::static_pointer_cast<std::map<uint64_t, Line>>(held);
}
void Welcome(GameServer& server, const Line& line) {
    Lines(server)[line->Id()] = line;
    line->Send(
        R"({"command":"init","chat_message_list":["おはようございます","準備はいいですか？","行きましょう！"]})");
}
void Chat(GameServer& server, const Line&, const Json& message) {
    Json answer = Object({{"command", "chat_message_add"}, {"message", message["message"]}});
    for (auto& [id, other] : Lines(server)) other->Send(answer.ToText());
}
void Forward(GameServer&, const Line& line, const Json& message) {
    Json answer = Json::MakeObject(), param = Json::MakeObject();
    param.Set("sc", "0");
    param.Set("seq", message["param"]["seq"]);
    answer.Set("command", "http_message_add");
    answer.Set("param", std::move(param));
    line->Send(answer.ToText());
}
}  // namespace

void DebugRules(ServerRules& rules) {
    rules.Answer({
        {"/Debug/login", LoginById},
        {"/Debug/registLoginId", RegisterId},
        {"/Debug/registUserName", NameById},
        {"/Debug/editUserMaterial", EditMaterial},
        {"/Debug/registCharacter", RegisterCard},
        {"/Debug/registCharacters", RegisterCards},
        {"/Debug/registUserItem", RegisterItem},
        {"/Debug/registUserItems", RegisterItems},
        {"/Debug/registUserEquip", RegisterEquip},
        {"/Debug/strengthCharacters", StrengthenCards},
        {"/Debug/getPlayerExperience",
         [](GameServer& server, ServerCall& call) {
             GrowPlayer(server, std::max(call.Number("growExperience"), -Belongings::Figure(server, "playerExpPoint")));
         }},
        {"/Debug/sendPresent", SendPresent},
        {"/Debug/resetWorkHostess", ResetHostesses},
    });
    rules.Listen("/websocket/gvg/",
                 {.opened = Welcome,
                  .said = {{"chat_message", Chat}, {"php", Forward}},
                  .closed = [](GameServer& server, const Line& line) { Lines(server).erase(line->Id()); }});
}
#endif
