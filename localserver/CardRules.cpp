#include <algorithm>
#include <set>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/WarDay.h"

namespace {
using namespace JsonValues;
constexpr const char *CARDS = "userCharaList", *SEEN = "lastCharacterDate";  // whoever came later is new
constexpr int64_t PLACES = 4;

const Json* Find(const Json& cards, int64_t id) {
    auto found = std::ranges::find(cards.Items(), id, [](auto& card) { return card["userCharaId"].AsLong(); });
    return found == cards.Items().end() ? nullptr : &*found;
}

// Puts a card into one of another card's places for supports; card 0 empties it.
void SetSupport(GameServer& server, ServerCall& call) {
    const int64_t carrier = call.Number("userCharacterId"), place = call.Number("supportFrameIndex"),
                  id = call.Number("supportCharaId");
    const Json cards = Belongings::Get(server, CARDS);
    if (!Find(cards, carrier) || place < 1 || place > PLACES || (id != 0 && !Find(cards, id)) || id == carrier)
        return call.Forged();
    if (WarDay::Engages(server, carrier)) return call.Refuse(eRefusal::IN_WAR);
    Belongings::Change(server, CARDS, "userCharaId", carrier, [&](Json& card) {
        Json supports = Json::MakeArray();
        for (int32_t i = 0; i < PLACES; ++i) {
            const Json& old = card["supportCharaList"][i];
            Json& support = supports.Add(old ? old : Json::MakeObject());
            if (i == place - 1) support.Set("userCharaId", id);
        }
        card.Set("supportCharaList", std::move(supports));
    });
}

// Takes one value of the request over into the card: its lock, or which of its secret skills it uses.
ServerRules::Rule SetValue(const char* key, const char* value) {
    return [=](GameServer& server, ServerCall& call) {
        const int64_t id = call.Number("userCharacterId");
        if (call.path == "/Character/changeSecretSkill" && WarDay::Engages(server, id))
            return call.Refuse(eRefusal::IN_WAR);
        Belongings::Change(server, CARDS, "userCharaId", id, [&](Json& card) { card.Set(value, call.Number(key)); });
    };
}

// Whose cards the player has or had.
void TellBook(GameServer& server, ServerCall& call) {
    std::set<int64_t> met;
    for (auto& one : server.State()[Belongings::GONE].Items()) met.insert(one.AsLong());
    const Json cards = Belongings::Get(server, CARDS);
    for (auto& card : cards.Items()) met.insert(card["mCharaId"].AsLong());
    Json list = Json::MakeArray();
    for (const int64_t one : met) list.Add(one);
    call.Set("characterList", std::move(list));
}

void Sell(GameServer& server, ServerCall& call) {
    const auto sold = call.Numbers("userCharacterId");
    const Json cards = Belongings::Get(server, CARDS);
    for (auto& card : cards.Items())
        if (std::ranges::count(sold, card["userCharaId"].AsLong()))
            Belongings::AddSale(server, eRewardKind::CHARA, card["mCharaId"].AsLong(), 1);
    Belongings::RemoveCards(server, sold);
}
// Opens an extra skill, or raises it by a level, for an item or for another card of the same character.
void OpenExtraSkill(GameServer& server, ServerCall& call) {
    enum { HEAT = 1, LEARNED = 6 };
    static constexpr const char* LEVELS[] = {"skillAttackLv",      "heatActionSkillLv", "secretSkillLv",
                                             "leaderAbilityLv",    "abilityALv",        "abilityBLv",
                                             "learnSkillAttackLv", "abilityCLv"};
    constexpr int32_t NO_SUCH_STEP = -21110;
    const int64_t id = call.Number("userCharacterId"), material = call.Number("materialId");
    const Json before = Belongings::Get(server, CARDS);
    const Json *card = Find(before, id), *used = Find(before, material);
    const auto step = server.Table("m_extra_skill_strength_int").Find(call.Number("strengthId"));
    const int32_t kind = step["KIND"], level = step["LEVEL"];
    if (!card || !step || kind >= static_cast<int32_t>(std::size(LEVELS))) return call.Refuse(NO_SUCH_STEP);
    const int64_t chara = (*card)[kind == LEARNED ? "learnMCharacterId" : "mCharaId"].AsLong();
    const auto skills = server.Table("m_character_extra_skill_int").Find(chara);
    const bool byItem = call.Number("userItem") == 1;
    const Price money{Price::MONEY, step["MONEY"]}, item = Price::Items(step["ITEM_1_ID"], step["ITEM_1_NUM"]);
    const Json& levels = (*card)["extraSkillList"];
    if (!skills || skills["PATTERN"] != step["PATTERN"])
        call.code = NO_SUCH_STEP;
    else if (!money.IsHeld(server))
        call.code = eRefusal::NO_MONEY;
    else if (byItem && !item.IsHeld(server))
        call.code = eRefusal::NO_ITEM;
    else if (!byItem && (!used || material == id || (*used)["mCharaId"].AsLong() != chara))
        call.code = eRefusal::NO_CARD;
    else if (std::max(levels[LEVELS[kind]].AsLong(), kind == HEAT ? levels["heatActionSkill2Lv"].AsLong() : 0) !=
             level - 1)
        call.code = NO_SUCH_STEP;
    if (call.code != 0) return;

    money.Pay(server);
    if (byItem) item.Pay(server);
    Belongings::Change(server, CARDS, "userCharaId", id, [&](Json& raised) {
        Json opened = levels ? levels : Json::MakeObject();
        if (kind != HEAT || skills["HEAT"] >= 0) opened.Set(LEVELS[kind], int64_t(level));
        if (kind == HEAT && skills["HEAT_B"] >= 0) opened.Set("heatActionSkill2Lv", int64_t(level));
        raised.Set("extraSkillList", std::move(opened));
    });
    if (!byItem) Belongings::RemoveCards(server, {material});
}
// Keeps the five decks of a kind. Only cards that the player has stand in them, and the one that fights has a leader.
ServerRules::Rule SaveDecks(const char* list) {
    return [=](GameServer& server, ServerCall& call) {
        constexpr int32_t NO_LEADER = -20601;
        const Json cards = Belongings::Get(server, CARDS);
        const int64_t active = call.Number("activeNo");
        Json decks = Json::MakeArray();
        const auto numbers = call.Numbers("corpsNo");
        if (!std::ranges::count(numbers, active)) return call.Forged();
        for (size_t i = 0; i < numbers.size(); ++i) {
            Json& deck = decks.Add(Json::MakeObject());
            const int64_t number = numbers[i];
            deck.Set("corpsNo", number);
            deck.Set("corpsNm", call.keys["corpsNm"][i].AsText());
            for (const char* place : {"ucharaId1", "ucharaId2", "ucharaId3", "ucharaId4", "ucharaId5"}) {
                const int64_t id = ParseLong(call.keys[place][i].AsText(), 0);
                deck.Set(place, Find(cards, id) ? id : 0);
            }
            // The story's decks may lack one: the quest asks for it.
            if (number == active && deck["ucharaId1"].AsLong() == 0 && call.path != "/Corps/editCorps")
                return call.Refuse(NO_LEADER);
        }
        Json all = Json::MakeArray();
        all.Add(Object({{"activeNo", active}, {"corpsList", std::move(decks)}}));
        Belongings::Set(server, list, std::move(all));
    };
}
}  // namespace

void CardRules(ServerRules& rules) {
    rules.Answer({
        {"/Character/slipOnSupportCharacter", SetSupport},
        {"/Character/setCharacterFavorite", SetValue("favorite", "favorite")},
        {"/Character/changeSecretSkill", SetValue("secretSkill2Enable", "secretSkill2EnableFlg")},
        {"/Character/changeLearnSkillEnable", SetValue("learnSkillEnable", "learnSkillEnableFlg")},
        {"/Character/openExtraSkill", OpenExtraSkill},
        {"/Character/saleCharacter", Sell},
        {"/User/getBookCharacterList", TellBook},
        {"/Character/chkCharacter",
         [](GameServer& server, ServerCall& call) {
             server.Keep(SEEN, server.Now().ToText());
             call.Set("lastCharacterDate", server.State()[SEEN]);
         }},
        {"/Corps/editCorps", SaveDecks("corpsDataList")},
        {"/Raid/editRaidCorps", SaveDecks("raidCorpsList")},
        {"/Tower/editTowerCorps", SaveDecks("towerCorpsList")},
    });
    for (auto [fight, decks] : {std::pair{"/Quest/startQuestBattle", "corpsDataList"},
                                {"/Raid/startAttackRaid", "raidCorpsList"},
                                {"/Quest/startTowerBattle", "towerCorpsList"}})
        rules.After(fight, [decks](GameServer& server, ServerCall& call) {
            const Json all = Belongings::Get(server, decks);
            const int64_t sent = call.Number("corpsNo");
            if (std::ranges::none_of(all[0]["corpsList"].Items(),
                                     [&](auto& deck) { return deck["corpsNo"].AsLong() == sent; }))
                return;
            Json chosen = Json::MakeArray();
            chosen.Add(all[0]).Set("activeNo", sent);
            Belongings::Set(server, decks, std::move(chosen));
        });
    rules.After("/Home/getHomeList", [](GameServer& server, ServerCall& call) {
        call.Set("lastCharacterDate", server.State()[SEEN] ? server.State()[SEEN] : Json(server.Began().ToText()));
    });
}
