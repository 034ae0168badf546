#include <algorithm>

#include "engine/base/Codec.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/CardRules.h"
#include "localserver/ChatRules.h"
#include "localserver/FriendRules.h"
#include "localserver/GameServer.h"
#include "localserver/PresentBox.h"
#include "localserver/ProfileRules.h"
#include "localserver/SalonRules.h"
#include "localserver/ShopRules.h"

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
constexpr int32_t OPEN_TUTORIALS[] = {1, 2, 22};
Json TutorialEntry(int64_t id) {
    Json entry = Json::MakeObject();
    entry.Set("tutorialId", id);
    entry.Set("orderNo", id);
    return entry;
}
void ListTutorials(GameServer& server, Call& call) {
    if (auto& open = server.State()["tutorialList"]) call.reply->Set("tutorialList", open);
}

constexpr int32_t DAILY_GIFT = 1002;  // what a present says
// The daily gifts come with the first start of each day after the player's first one.
void ListHome(GameServer& server, Call& call) {
    ListTutorials(server, call);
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
            PresentBox::Send(server, sample["loginBonusRewardList"][static_cast<size_t>(day)], DAILY_GIFT);
            bonus.Set("days", day + 1);
            bonus.Set("loginBonusRewardList", std::move(rewards));
            bonuses.Add(std::move(bonus));
        }
        state.Set("bonusDays", state["bonusDays"].AsLong() + 1);
        state.Set("bonusDay", today);
        server.Save();
    }
    ShopPass::ShowAtHome(server, *call.reply, call.keys["userCharacterListFlg"].AsText() == "1");
    // New characters are introduced with the first gifts.
    if (bonuses.Items().empty() || state["bonusDays"].AsLong() > 1)
        call.reply->Set("announceCharacterIdList", Json::MakeArray());
    call.reply->Set("loginBonusList", std::move(bonuses));
    call.reply->Set("presentCount", PresentBox::Waiting(server));
    call.reply->Set("achieveRewardCount", Achievements::Waiting(server));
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

// A password makes an account ready for another device, which then owns it. Only its digest is kept.
std::string PasswordDigest(const std::string& password, ByteView salt) {
    constexpr int32_t ROUNDS = 100000;
    return ToHex(salt) + ":" + ToHex(Pbkdf2Sha1(password, salt, ROUNDS, 20));
}
bool IsPassword(const std::string& password, const std::string& digest) {
    auto salt = FromHex(digest.substr(0, digest.find(':')));
    return salt && !salt->empty() && PasswordDigest(password, *salt) == digest;
}
void SetPassword(GameServer& server, Call& call) {
    server.State().Set("pass", PasswordDigest(call.keys["pass"].AsText(), RandomBytes(16)));
    server.Save();
}
void Transfer(GameServer& server, Call& call) {
    if (call.keys["code"].AsText() != CUSTOMER_CODE ||
        !IsPassword(call.keys["pass"].AsText(), server.State()["pass"].AsText())) {
        call.code = -20229;
        return;
    }
    server.State().Set("uuid", call.keys["uuid"].AsText());
    server.Save();
}

// The device has no account any more; its session lasts until the next login.
void ResetAccount(GameServer& server, Call&) {
    Json state = Json::MakeObject();
    for (const char* key : {"userId", "sid"}) state.Set(key, server.State()[key]);
    state.Set("userName", "");
    server.State() = std::move(state);
    server.Save();
}

// Each code once a player.
void RedeemCode(GameServer& server, Call& call) {
    constexpr int32_t UNKNOWN = -21701, USED = -21703;
    const std::string code = call.keys["serialCode"].AsText();
    const Json codes = server.Sample("/SpecialFavor/codes")["codes"];
    call.code = UNKNOWN;
    for (auto& known : codes.Items()) {
        if (known["code"].AsText() != code) continue;
        Json used = server.State()["codes"] ? server.State()["codes"] : Json::MakeObject();
        call.code = used[code] ? USED : static_cast<int32_t>(known["refusal"].AsLong());
        if (call.code != 0) return;
        Json told = Json::MakeArray();
        for (auto& reward : known["rewardList"].Items()) {
            Belongings::AddReward(server, reward);
            Json& line = told.Add(Json::MakeObject());
            for (const char* what : {"kind", "value", "count"}) line.Set(what, reward[what]);
        }
        call.reply->Set("rewardList", std::move(told));
        used.Set(code, 1);
        server.State().Set("codes", std::move(used));
        server.Save();
    }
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

// --- What the player owns

int64_t Number(const Json& key) {
    return ParseLong(key.GetKind() == Json::Array ? key[0].AsText() : key.AsText()).value_or(0);
}

void ListBelongings(GameServer& server, Call& call) {
    for (auto [flag, list] : {std::pair{"commonListFlg", "commonList"},
                              {"eventCharaListFlg", "eventCharaList"},
                              {"userCharacterListFlg", "userCharaList"},
                              {"userItemListFlg", "userItemList"},
                              {"userEquipListFlg", "userEquipList"}})
        if (Number(call.keys[flag]) != 0) call.reply->Set(list, Belongings::Get(server, list));
}

// What one of an item restores; 0: all.
int64_t StaminaOf(GameServer& server, int64_t item) {
    constexpr size_t ID = 0, EFFICACY = 5, COLUMNS = 13;
    for (auto& row : server.Table("m_item_int", COLUMNS))
        if (row[ID] == item) return row[EFFICACY];
    return 0;
}
void UseItem(GameServer& server, Call& call) {
    const int64_t item = Number(call.keys["itemId"]), count = Number(call.keys["count"]);
    if (count < 1 || Belongings::Items(server, item) < count) {
        call.code = -20103;
        return;
    }
    Belongings::AddItems(server, item, -count);
    const int64_t points = StaminaOf(server, item);
    switch (Number(call.keys["useType"])) {
        case 1:
            return Belongings::Add(server, "questPointMax", points * count);
        case 2:
            return Belongings::Add(server, "bpMax", points * count);
        default:
            Belongings::Add(server, "questPoint",
                            count * (points ? points : Belongings::Figure(server, "questPointMax")));
    }
}
void RecoverStamina(GameServer& server, Call& call) {
    const int64_t stones = server.Sample("/Home/getHomeList")["systemParam"][0]["recoverQPNeedMagicStone"].AsLong();
    if (Belongings::Figure(server, "magicStone") < stones) {
        call.code = -20102;
        return;
    }
    Belongings::AddStones(server, -stones);
    Belongings::Add(server, "questPoint", Belongings::Figure(server, "questPointMax"));
}

void LockEquip(GameServer& server, Call& call) {
    Belongings::Change(server, "userEquipList", "userEquipId", Number(call.keys["userEquipId"]),
                       [&](Json& piece) { piece.Set("favorite", Number(call.keys["favorite"])); });
}
void SlipOnEquip(GameServer& server, Call& call) {
    const int64_t wearer = Number(call.keys["userCharacterId"]);
    Belongings::Change(server, "userEquipList", "userCharacterId", wearer,
                       [](Json& piece) { piece.Set("userCharacterId", 0); });
    for (auto [key, place] : {std::pair{"weaponUserEquipId", "equipId1"},
                              {"protectUserEquipId", "equipId2"},
                              {"accessoryUserEquipId", "equipId3"}}) {
        Json worn = Json::MakeObject();
        int64_t before = 0;
        Belongings::Change(server, "userEquipList", "userEquipId", Number(call.keys[key]), [&](Json& piece) {
            before = piece["userCharacterId"].AsLong();
            piece.Set("userCharacterId", wearer);
            worn.Set("userEquipId", piece["userEquipId"]);
            worn.Set("mEquipId", piece["equipId"]);
            worn.Set("equipLevel", piece["level"]);
        });
        if (before > 0)
            Belongings::Change(server, "userCharaList", "userCharaId", before,
                               [&](Json& card) { card.Set(place, Json::MakeObject()); });
        Belongings::Change(server, "userCharaList", "userCharaId", wearer, [&](Json& card) { card.Set(place, worn); });
    }
}
// Each piece brings what the tables say of its rarity; what somebody wears, or what is locked, stays.
void SellEquip(GameServer& server, Call& call) {
    constexpr size_t ID = 0, RARITY = 6, COLUMNS = 24, SALE_COLUMNS = 5;
    const auto equips = server.Table("m_equip_int", COLUMNS), sales = server.Table("m_equip_sale_int", SALE_COLUMNS);
    const Json before = Belongings::Get(server, "userEquipList");
    Json rest = Json::MakeArray();
    for (auto& piece : before.Items()) {
        const std::string id = ToText(piece["userEquipId"].AsLong());
        const auto& sold = call.keys["userEquipId"].Items();
        if (std::ranges::none_of(sold, [&](auto& one) { return one.AsText() == id; })) {
            rest.Add(piece);
            continue;
        }
        if (piece["userCharacterId"].AsLong() > 0 || piece["favorite"].AsLong() == 1) {
            call.code = -22403;
            return;
        }
        for (auto& equip : equips)
            for (auto& sale : sales) {
                if (equip[ID] != piece["equipId"].AsLong() || sale[0] != equip[RARITY]) continue;
                Json reward = Json::MakeObject();
                for (auto [key, column] : {std::pair{"kind", 2}, {"value", 3}, {"count", 4}})
                    reward.Set(key, int64_t(sale[static_cast<size_t>(column)]));
                Belongings::AddReward(server, reward);
            }
    }
    server.State().Set("userEquipList", std::move(rest));
    server.Save();
}
// Materials give experience by their rarity, and one more level of the ability when it is of the same group.
void StrengthenEquip(GameServer& server, Call& call) {
    enum { KIND_STRENGTH = 5, RARITY = 6, GROUP = 19, ABILITY_MAX = 22, EQUIP_COLUMNS = 24 };
    enum { ITEM_RARITY = 3, ITEM_COLUMNS = 13, EXP = 1, SPECIAL_EXP, MONEY, EXP_COLUMNS, LEVEL_COLUMNS = 3 };
    using Row = std::vector<int32_t>;
    const auto rowOf = [&](const char* table, size_t columns, int64_t key) {
        for (auto& row : server.Table(table, columns))
            if (row[0] == key) return row;
        return Row(columns);
    };
    const auto masterOf = [&](const Json& piece) {
        return rowOf("m_equip_int", EQUIP_COLUMNS, piece["equipId"].AsLong());
    };
    const auto gainOf = [&](int64_t rarity) { return rowOf("m_equip_strength_exp_int", EXP_COLUMNS, rarity); };

    const int64_t id = Number(call.keys["userEquipId"]);
    const Json& used = call.keys["useEquipId"];
    const auto isUsed = [&](const Json& piece) {
        for (auto& one : used.Items())
            if (ParseLong(one.AsText()) == piece["userEquipId"].AsLong()) return true;
        return false;
    };
    Json pieces = Belongings::Get(server, "userEquipList"), base;
    for (auto& piece : pieces.Items())
        if (piece["userEquipId"].AsLong() == id) base = piece;
    const Row master = masterOf(base);
    int64_t exp = base["exp"].AsLong(), cost = 0, ability = base["abilityLevel"].AsLong();
    Json rest = Json::MakeArray();
    for (auto& piece : pieces.Items()) {
        if (!isUsed(piece)) {
            rest.Add(piece);
            continue;
        }
        const Row material = masterOf(piece), gain = gainOf(material[RARITY]);
        exp += gain[material[KIND_STRENGTH] ? SPECIAL_EXP : EXP];
        cost += gain[MONEY];
        if (piece["abilityLevel"].AsLong() > 0 && material[GROUP] == master[GROUP]) ++ability;
    }
    const Json &items = call.keys["useItemIdList"], &counts = call.keys["useItemCountList"];
    for (size_t i = 0; i < items.Items().size(); ++i) {
        const int64_t item = ParseLong(items[i].AsText()).value_or(0),
                      count = ParseLong(counts[i].AsText()).value_or(0);
        const int32_t rarity = rowOf("m_item_int", ITEM_COLUMNS, item)[ITEM_RARITY];
        const Row gain = gainOf(rarity > 4 ? rarity - 1 : rarity);
        exp += gain[SPECIAL_EXP] * count;
        cost += gain[MONEY] * count;
        if (count < 1 || Belongings::Items(server, item) < count) call.code = -22405;
    }
    if (!base || isUsed(base)) call.code = -22401;
    if (Belongings::Money(server) < cost) call.code = -22403;
    if (call.code) return;

    const auto levels = server.Table("m_equip_strength_int", LEVEL_COLUMNS);
    const auto need = [&](int64_t level) {
        for (auto& row : levels)
            if (row[0] == master[RARITY] && row[1] == level) return int64_t(row[2]);
        return int64_t(0);
    };
    int64_t level = base["level"].AsLong();
    for (; need(level + 1) > 0 && exp >= need(level + 1); ++level) exp -= need(level + 1);
    for (size_t i = 0; i < items.Items().size(); ++i)
        Belongings::AddItems(server, ParseLong(items[i].AsText()).value_or(0),
                             -ParseLong(counts[i].AsText()).value_or(0));
    Belongings::AddMoney(server, -cost);
    server.State().Set("userEquipList", std::move(rest));
    Belongings::Change(server, "userEquipList", "userEquipId", id, [&](Json& piece) {
        piece.Set("level", level);
        piece.Set("exp", need(level + 1) > 0 ? exp : 0);
        piece.Set("expNext", need(level + 1));
        piece.Set("abilityLevel", std::min<int64_t>(ability, master[ABILITY_MAX]));
    });
}
void ReleasePotential(GameServer& server, Call& call) {
    const int64_t item = Number(call.keys["itemId"]);
    if (Belongings::Items(server, item) < 1) {
        call.code = -22411;
        return;
    }
    Belongings::AddItems(server, item, -1);
    Json abilities = Json::MakeArray();
    for (int64_t id : {3001, 3002, 3003}) abilities.Add(Json::MakeObject()).Set("mAbilityId", id);
    Belongings::Change(server, "userEquipList", "userEquipId", Number(call.keys["userEquipId"]),
                       [&](Json& piece) { piece.Set("potentialAbilityList", abilities); });
}

// What the player has done with the sample quest.
void GetQuest(GameServer& server, Call& call) {
    call.reply->Set("rsvUnitList", Helpers(server));
    for (const char* figure : {"readStatus", "clearCount", "attainFlg1", "attainFlg2", "attainFlg3"})
        call.reply->Set(figure, server.State()[figure].AsLong());
}
void ReadQuest(GameServer& server, Call&) {
    server.State().Set("readStatus", int64_t(1));
    server.Save();
}
// The chosen corps and helper go.
void StartQuest(GameServer& server, Call& call) {
    const Json quest = server.Sample("/Quest/getQuest");
    const int64_t cost = quest["cost"].AsLong(), corps = Number(call.keys["corpsNo"]),
                  helper = Number(call.keys["reserveUnitUserId"]);
    if (Belongings::Figure(server, "questPoint") < cost) {
        call.code = -20602;
        return;
    }
    Belongings::Add(server, "questPoint", -cost);
    const Json decks = Belongings::Get(server, "corpsDataList");
    for (auto& one : decks[0]["corpsList"].Items())
        if (one["corpsNo"].AsLong() == corps)
            for (int64_t i = 1; i <= 5; ++i)
                call.reply->Set("userCharaId" + ToText(i), i < 5 ? one["ucharaId" + ToText(i)].AsLong() : int64_t(0));
    Json along = Json::MakeArray();
    const Json helpers = Helpers(server);
    for (auto& unit : helpers.Items())
        if (unit["userId"].AsLong() == helper) {
            along.Add(unit["charaList"]);
            server.State().Set("helpedBy", unit["unitType"]);
        }
    call.reply->Set("reserveUnitData", std::move(along));
}
// Whoever fought comes closer to the player; the leader most. The card tells how close the character is.
void GrowBonds(GameServer& server, Call& call) {
    constexpr int64_t LEADER = 60, MEMBER = 30, HIGHEST = 4;
    constexpr size_t ID = 0, PERSON = 2, COLUMNS = 54;
    const auto needs = server.Table("m_bond_level_int", 2);
    const Json team = (*call.reply)["charaExpList"], cards = Belongings::Get(server, "userCharaList");
    Json bonds = Json::MakeArray(), members = Json::MakeArray();
    for (auto& member : team.Items())
        for (auto& card : cards.Items()) {
            if (card["userCharaId"].AsLong() != member["userCharaId"].AsLong()) continue;
            const int64_t before = std::max<int64_t>(card["bondLevel"].AsLong(), 1), point = card["bondPoint"].AsLong();
            int64_t level = before, now = point + (members.Count() == 0 ? LEADER : MEMBER);
            for (auto& need : needs)
                if (need[0] == level && level < HIGHEST && now >= need[1]) now -= need[1], ++level;
            Belongings::Change(server, "userCharaList", "userCharaId", card["userCharaId"].AsLong(), [&](Json& entry) {
                entry.Set("bondLevel", level);
                entry.Set("bondPoint", now);
            });
            Json& told = members.Add(member);
            told.Set("bondLevel", level);
            told.Set("bondPoint", now);
            Json& bond = bonds.Add(Json::MakeObject());
            for (auto& row : server.Table("m_character_int", COLUMNS))
                if (row[ID] == card["mCharaId"].AsLong()) bond.Set("charaGroupNo", int64_t(row[PERSON]));
            for (auto [key, value] :
                 {std::pair{"levelBefore", before}, {"levelAfter", level}, {"pointBefore", point}, {"pointAfter", now}})
                bond.Set(key, value);
        }
    call.reply->Set("charaExpList", std::move(members));
    call.reply->Set("charaBondList", std::move(bonds));
}
// A new level brings room for more stamina, and fills it.
void GrowPlayer(GameServer& server, int64_t experience) {
    Belongings::Add(server, "playerExpPoint", experience);
    const auto figure = [&](const char* name) { return Belongings::Figure(server, name); };
    for (const auto& row : server.Table("m_user_lv_int", 4)) {
        const int64_t level = row[0], need = row[1], stamina = row[2], cost = row[3];
        if (level <= figure("playerLevel") || need > figure("playerExpPoint")) continue;
        Belongings::Add(server, "playerLevel", level - figure("playerLevel"));
        Belongings::Add(server, "questPointMax", stamina - figure("questPointMax"));
        Belongings::Add(server, "bpMax", cost - figure("bpMax"));
        Belongings::Add(server, "questPoint", stamina);
    }
}
void EndQuest(GameServer& server, Call& call) {
    // A helper whom the player does not follow yet is offered to him.
    const Json helper = server.State()["helpedBy"];
    call.reply->Set("reserveUnitStatus", int64_t(!helper || helper.AsLong() != 0));
    call.reply->Set("rsvUnitList", Helpers(server));  // for the next fight
    if (server.State()["clearCount"].AsLong() > 0) call.reply->Set("clearRewardList", Json::MakeArray());
    if (Number(call.keys["battleResult"]) == 0) {
        GrowBonds(server, call);
        server.State().Set("clearCount", server.State()["clearCount"].AsLong() + 1);
        for (const char* goal : {"attainFlg1", "attainFlg2", "attainFlg3"})
            if (Number(call.keys[goal]) == 1) server.State().Set(goal, int64_t(1));
    }
    Belongings::Add(server, "funds", (*call.reply)["acquireFunds"].AsLong());
    GrowPlayer(server, (*call.reply)["playerExp"].AsLong());
    for (const char* list : {"clearRewardList", "rewardList"})
        for (auto& reward : (*call.reply)[list].Items()) Belongings::AddReward(server, reward);
}
}  // namespace

const ServerRules& GameServerRules() {
    static const ServerRules rules = WithShopRules(
        WithAchieveRules(WithPresentRules(WithCardRules(WithFriendRules(WithProfileRules(WithChatRules(WithSalonRules({
            {"/Login/loginSp", Login},
            {"/Login/registUserNameSp", Register},
            {"/Login/authReset", ResetAccount},
            {"/Login/setCustomerPwd", SetPassword},
            {"/Login/interlock", Transfer},
            {"/Login/interlockInGame", Transfer},
            {"/User/getTutorialList", ListTutorials},
            {"/Home/getHomeList", ListHome},
            {"/User/editTutorialData", ClearTutorial},
            {"/Common/getCommonList", ListBelongings},
            {"/UserItem/useUserItem", UseItem},
            {"/Quest/recoverQuestPoint", RecoverStamina},
            {"/Quest/getQuest", GetQuest},
            {"/Quest/readQuest", ReadQuest},
            {"/Quest/startQuestBattle", StartQuest},
            {"/Quest/endQuestBattle", EndQuest},
            {"/Quest/clearQuest", EndQuest},
            {"/UserEquip/setEquipFavorite", LockEquip},
            {"/UserEquip/slipOnEquip", SlipOnEquip},
            {"/UserEquip/saleEquip", SellEquip},
            {"/UserEquip/openPotentialAbility", ReleasePotential},
            {"/UserEquip/strengthEquip", StrengthenEquip},
            {"/SpecialFavor/registSerialCode", RedeemCode},
            {"/Enquete/answer", Vote},
            {"/Enquete/getEnqueteList", ListVotes},
        }))))))));
    return rules;
}
