#include "localserver/ServerRules.h"

#include <algorithm>
#include <set>

#include "engine/base/Number.h"
#include "localserver/FriendRules.h"
#include "localserver/GuildState.h"
#include "localserver/ShopRules.h"

// What the player tells of himself. It is kept as the home list names it.
namespace {
using Call = ServerCall;
using namespace JsonValues;

Json Profile(GameServer& server) {
    auto& kept = server.State()["profile"];
    return kept ? kept[0] : server.Sample("/Home/getHomeList")["profileList"][0];
}

void KeepProfile(GameServer& server, Json profile) {
    Json list = Json::MakeArray();
    list.Add(std::move(profile));
    server.Keep("profile", std::move(list));
}

void EditName(GameServer& server, Call& call) { server.Keep("userName", call.keys["userName"].AsText()); }

// A card's id of 0 leaves the card as it is.
void EditProfile(GameServer& server, Call& call) {
    Json profile = Profile(server);
    profile.Set("profile", call.keys["profile"].AsText());
    for (auto [key, member] : {std::pair{"avatarId", "avatarUserCharacterId"}, {"reserveId", "reserveUserCharacterId"}})
        if (int32_t card = ParseInt(call.keys[key].AsText(), 0)) profile.Set(member, card);
    server.Keep("guildScoutFlg", ParseInt(call.keys["guildScoutFlg"].AsText(), 0));
    KeepProfile(server, std::move(profile));
}

// Stones for more room: how much, and what it costs, is what the home list says.
ServerRules::Rule BuyRoom(const char* room, const std::string& thing) {
    return [=](GameServer& server, Call& call) {
        const auto rule = [&](const char* what) { return server.Setting((thing + what).c_str()); };
        Json profile = Profile(server);
        const int64_t before = profile[room].AsLong();
        if (before >= rule("CountMax") || !Price{Price::STONE, rule("NeedMagicStone")}.Pay(server))
            return call.Forged();
        for (const char* figure : {"magicStone", "magicStoneFree", "magicStoneCharge"})
            call.Set(figure, Belongings::Figure(server, figure));
        profile.Set(room, before + rule("ChargeCount"));
        KeepProfile(server, std::move(profile));
        call.Set(room, VipPass::ProfileList(server)[0][room]);
    };
}

// Favourites by rank, then the others.
Json Plates(GameServer& server) {
    constexpr int32_t PLATE = 56;
    const Json items = Belongings::Get(server, "userItemList"), &favourites = server.State()["plates"];
    Json list = Json::MakeArray();
    const auto add = [&](int64_t itemId, bool favorite) {
        Json& plate = list.Add(Json::MakeObject());
        plate.Set("itemId", itemId);
        plate.Set("seq", static_cast<int64_t>(list.Count()) - 1);
        plate.Set("favoriteFlag", int64_t(favorite));
    };
    std::set<int64_t> marked;
    for (auto& id : favourites.Items())
        if (marked.insert(ParseInt(id.AsText(), 0)).second) add(ParseInt(id.AsText(), 0), true);
    for (auto& item : items.Items())
        if (const int64_t id = item["itemId"].AsLong();
            server.Table("m_item_int").Find(id)["KIND"] == PLATE && !marked.contains(id))
            add(id, false);
    return list;
}
void ListPlates(GameServer& server, Call& call) {
    const int64_t userId = call.Number("userId");
    call.Set("eventPlateList", userId == server.UserId() ? Plates(server)
                                                         : People::Shown(server, People::Find(server, userId),
                                                                         {"eventPlateList"})["eventPlateList"]);
}
void EditPlates(GameServer& server, Call& call) {
    auto& chosen = call.keys["plateItemId"];
    server.Keep("plates", chosen ? chosen : Json::MakeArray());
    call.Set("eventPlateList", Plates(server));
}

// What changes as he plays, and his guild.
void TellFigures(GameServer& server, Json& reply) {
    for (const char* figure : {"playerLevel", "playerExpPoint", "bpMax"})
        reply.Set(figure, Belongings::Figure(server, figure));
    reply.Set("beginnerDate", People::BeginnerUntil(server, People::Find(server, server.UserId())));
    const int64_t guildId = GuildState::OwnGuild(server);
    const Json guild = GuildState::Standard(server, guildId);
    Set(reply, {{"guildId", guildId},
                {"guildName", guild["guildName"].AsText()},
                {"guilPostType", GuildState::Own(server)["post"].AsLong()}});
    for (const char* figure : {"emblemId", "memberNum", "guildRank"}) reply.Set(figure, guild[figure].AsLong());
    reply.Set("honorData", guild["honorData"] ? guild["honorData"] : Json::MakeObject());
    reply.Set("totalLikeCount", static_cast<int64_t>(server.State()["likes"].Count()));
    TellRelations(server, reply);
}

void TellUser(GameServer& server, Call& call) {
    if (call.keys["targetUserId"].AsText() != ToText(server.UserId())) return TellPerson(server, call);
    TellFigures(server, *call.reply);
    call.Set("profile", Profile(server)["profile"]);
    if (auto& flag = server.State()["guildScoutFlg"]) call.Set("applyGuildScoutFlg", flag);
    call.Set("eventPlateList", Plates(server));
}

void ListLikes(GameServer& server, Call& call) {
    LetOthersVisit(server);
    Json list = Json::MakeArray();
    for (auto& like : server.State()["likes"].Items()) {
        const Json who = People::Find(server, like["userId"].AsLong());
        list.Add(People::Shown(server, who, {"userId", "userName", "leaderCharaList"})).Set("execDt", like["execDt"]);
    }
    call.Set("likeList", std::move(list));
}

// The four favourite characters: their cards, and who they are.
void TellCorps(GameServer& server, Call& call) {
    auto& chosen = server.State()["favoriteCharas"];
    Json corps = Json::MakeObject();
    if (const int64_t userId = call.Number("targetUserId", server.UserId()); userId != server.UserId()) {
        const Json person = People::Find(server, userId);
        for (size_t slot = 0; slot < 4; ++slot)
            corps.Set("mcharaId" + ToText(slot + 1), person["corps"][slot]["mCharaId"]);
        return call.Set("profileFavoriteCharaCorpList", std::move(corps));
    }
    if (!chosen) return;
    const Json cards = Belongings::Get(server, "userCharaList");
    for (int32_t slot = 0; slot < 4; ++slot) {
        const int32_t id = ParseInt(chosen[slot].AsText(), 0);
        int64_t person = 0;
        for (auto& card : cards.Items())
            if (card["userCharaId"].AsLong() == id) person = card["mCharaId"].AsLong();
        corps.Set("mcharaId" + ToText(slot + 1), person);
        corps.Set("ucharaId" + ToText(slot + 1), person > 0 ? id : 0);
    }
    call.Set("profileFavoriteCharaCorpList", std::move(corps));
}
void EditCorps(GameServer& server, Call& call) {
    auto& chosen = call.keys["ucharaId"];
    server.Keep("favoriteCharas", chosen ? chosen : Json::MakeArray());
    TellCorps(server, call);
}
}  // namespace

void ProfileRules(ServerRules& rules) {
    rules.Answer({
        {"/User/editUserName", EditName},
        {"/User/editUserProfile", EditProfile},
        {"/User/getUserData", TellUser},
        {"/User/getLikeList", ListLikes},
        {"/User/getProfileFavoriteCharaCorps", TellCorps},
        {"/User/editProfileFavoriteCharaCorps", EditCorps},
        {"/Character/chargeCharacterMax", BuyRoom("maxCharacterCount", "character")},
        {"/UserEquip/chargeEquipMax", BuyRoom("maxEquipCount", "equip")},
        {"/EventPlate/getEventPlateList", ListPlates},
        {"/EventPlate/editFavoriteEventPlateList", EditPlates},
    });
    rules.AtHome("userCharacterListFlg", [](GameServer& server, Call& call) {
        constexpr const char* FOUR = "profileFavoriteCharaCorpList";
        call.Set(FOUR, server.Sample("/User/getProfileFavoriteCharaCorps")[FOUR]);
        TellCorps(server, call);
    });
}
