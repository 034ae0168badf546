#include <algorithm>
#include <iterator>
#include <set>

#include "data/RewardKind.h"
#include "localserver/QuestRules.h"
#include "localserver/WarDay.h"

namespace {
using namespace JsonValues;
constexpr const char* CARDS = "userCharaList";
constexpr int32_t AT_BEST = -21101, NOT_YET = -21105;
constexpr int64_t TOP_LEVEL = 200;
enum : int32_t { AWAKE, LIMIT, SKILL, HEAT, LEVEL_BREAK = 11, LEVEL_UP_BOOST = 1 };

// What a kind of panel raises, and which campaigns lower its price.
constexpr struct {
    int32_t kind, boost;
    const char* value;
} KINDS[] = {{AWAKE, 4, "awaken"},           {LIMIT, 5, "transcends"}, {SKILL, 2, "skillAttackLv"},
             {HEAT, 3, "heatActionSkillLv"}, {6, 7, "abilityALv"},     {7, 7, "abilityBLv"},
             {8, 7, "abilityCLv"},           {LEVEL_BREAK, 8, "level"}};
const auto* KindOf(int32_t kind) {
    const auto* found = std::ranges::find(KINDS, kind, [](auto& one) { return one.kind; });
    return found == std::end(KINDS) ? nullptr : found;
}

// The second one is for players who are further on.
constexpr struct {
    int64_t id, playerLevel;
    const char* name;
    int32_t boost;
    int64_t percent;
} CAMPAIGNS[] = {{1, 1, "ヒートみがき週間", 3, 20}, {2, 90, "達人の目覚め", 4, 50}};

int64_t Reduced(GameServer& server, int64_t price, int32_t boost) {
    int64_t percent = 0;
    const int64_t level = Belongings::Figure(server, "playerLevel");
    for (auto& campaign : CAMPAIGNS)
        if (campaign.boost == boost && level >= campaign.playerLevel) percent = campaign.percent;
    return percent < 1 ? price
                       : static_cast<int64_t>(static_cast<float>(price) * static_cast<float>(100 - percent) / 100.0f);
}

const Json* Find(const Json& cards, int64_t id) {
    auto found = std::ranges::find(cards.Items(), id, [](auto& card) { return card["userCharaId"].AsLong(); });
    return found == cards.Items().end() ? nullptr : &*found;
}

// A card tells by itself which panels are open: each has raised something by one.
struct Panels {
    Panels(GameServer& server, const Json& card) {
        const int32_t pattern = server.Table("m_character_int").Find(card["mCharaId"].AsLong())["SOULBOARD"];
        std::map<int32_t, int64_t> counts;
        for (auto row : server.Table("m_soulboard_int")) {
            const auto* kind = KindOf(row["KIND"]);
            if (row["PATTERN"] != pattern || !kind) continue;
            const int64_t rank = ++counts[kind->kind];
            const bool own = kind->kind == AWAKE || kind->kind == LIMIT;
            const bool isOpen = kind->kind == LEVEL_BREAK ? card["levelMax"].AsLong() > row["LEVEL"]
                                : own                     ? card[kind->value].AsLong() >= rank
                                                          : card["normalSkillList"][kind->value].AsLong() > rank;
            rankOf[row["ID"]] = rank;
            if (isOpen) open.insert(row["ID"]);
            // The first closed one of each kind is the next.
            if (!isOpen) next.emplace(kind->kind, row["ID"]);
        }
    }
    Json List() const {
        Json list = Json::MakeArray();
        for (int64_t id : open) list.Add(Object({{"soulBoardId", id}}));
        return list;
    }
    std::set<int64_t> open;
    std::map<int32_t, int64_t> next;
    std::map<int64_t, int64_t> rankOf;
};

void GetBoard(GameServer& server, ServerCall& call) {
    const Json cards = Belongings::Get(server, CARDS);
    const Json* card = Find(cards, call.Number("userCharacterId"));
    if (!card) return call.Forged();
    call.Set("openId", Panels(server, *card).List());
    Json campaigns = Json::MakeArray();
    for (auto& one : CAMPAIGNS) {
        Json& campaign = campaigns.Add(Object({{"eventId", one.id},
                                               {"eventName", one.name},
                                               {"startDt", server.Now().AddDays(-1).ToText()},
                                               {"endDt", server.Now().AddDays(6).ToText()},
                                               {"playerLevel", one.playerLevel}}));
        Json discounts = Json::MakeArray();
        discounts.Add(Object({{"strengthBoostType", one.boost}, {"correctionFunds", one.percent}}));
        campaign.Set("strengthBoostDtl", std::move(discounts));
    }
    call.Set("strengthBoostList", std::move(campaigns));
}

void AddItems(ServerTable::Row row, std::vector<Price>& items) {
    for (auto [id, count] :
         {std::pair("ITEM_1_ID", "ITEM_1_NUM"), {"ITEM_2_ID", "ITEM_2_NUM"}, {"ITEM_3_ID", "ITEM_3_NUM"}})
        if (row[id] > 0) items.push_back(Price::Items(row[id], row[count]));
}
// False when the call is refused.
bool Pay(GameServer& server, ServerCall& call, int64_t funds, const std::vector<Price>& items) {
    const Price money{Price::MONEY, funds};
    if (call.Number("useFunds") != funds)
        call.Refuse(eRefusal::OLD_PRICE);
    else if (!money.IsHeld(server))
        call.Refuse(eRefusal::NO_MONEY);
    else if (!Price::Pay(server, items))
        call.Refuse(eRefusal::NO_ITEM);
    return call.code == 0 && money.Pay(server);
}

// Some awakenings teach an ability.
void Teach(GameServer& server, Json& card, int64_t awakening) {
    constexpr std::pair<int32_t, const char*> TAUGHT[] = {{5, "abilityALv"}, {6, "abilityBLv"}, {7, "abilityCLv"}};
    const int32_t rarity = server.Table("m_character_int").Find(card["mCharaId"].AsLong())["RARITY"];
    for (auto row : server.Table("m_awaken_strength_int"))
        for (auto& [kind, level] : TAUGHT)
            if (row["RARITY"] == rarity && row["AWAKE"] == awakening && row["KIND"] == kind) {
                Json skills = card["normalSkillList"] ? card["normalSkillList"] : Json::MakeObject();
                skills.Set(level, std::max<int64_t>(skills[level].AsLong(), 1));
                card.Set("normalSkillList", std::move(skills));
            }
}

void OpenPanel(GameServer& server, ServerCall& call) {
    const Json cards = Belongings::Get(server, CARDS);
    const int64_t material = call.Number("materialId");
    const Json *card = Find(cards, call.Number("userCharacterId")), *used = Find(cards, material);
    const auto row = server.Table("m_soulboard_int").Find(call.Number("soulBoardId"));
    const auto* kind = row ? KindOf(row["KIND"]) : nullptr;
    if (!card || !kind) return call.Refuse(eRefusal::NO_CARD);
    const Panels panels(server, *card);
    const auto next = panels.next.find(kind->kind);
    const int64_t level = (*card)["level"].AsLong();
    const bool isBreak = kind->kind == LEVEL_BREAK, byCard = call.Number("userItem") == 0;
    if (next == panels.next.end() || next->second != row["ID"] ||
        (row["UNLOCK"] > 0 && !panels.open.contains(row["UNLOCK"])) || (kind->kind != LIMIT && level < row["LEVEL"]) ||
        (isBreak && level >= TOP_LEVEL))
        return call.Refuse(NOT_YET);
    if (byCard && ((kind->kind != LIMIT && !isBreak) || !used || used == card ||
                   (*used)["mCharaId"].AsLong() != (*card)["mCharaId"].AsLong()))
        return call.Refuse(eRefusal::NO_CARD);
    std::vector<Price> items;
    if (!byCard) AddItems(row, items);
    if (!Pay(server, call, Reduced(server, row["MONEY"], kind->boost), items)) return;

    const int64_t rank = panels.rankOf.at(row["ID"]);
    Belongings::Change(server, CARDS, "userCharaId", (*card)["userCharaId"].AsLong(), [&](Json& grown) {
        if (kind->kind == AWAKE || kind->kind == LIMIT) {
            grown.Set(kind->value, rank);
            if (kind->kind == LIMIT) grown.Set("levelMax", grown["levelMax"].AsLong() + 10);
            if (kind->kind == AWAKE) Teach(server, grown, rank);
        } else if (isBreak) {
            grown.Set("level", level + 1);
            grown.Set("levelMax", grown["levelMax"].AsLong() + 1);
        } else {
            Json skills = grown["normalSkillList"] ? grown["normalSkillList"] : Json::MakeObject();
            skills.Set(kind->value, rank + 1);
            if (kind->kind == HEAT && server.Table("m_character_int").Find(grown["mCharaId"].AsLong())["HEAT_B"] > 0)
                skills.Set("heatActionSkill2Lv", rank + 1);
            grown.Set("normalSkillList", std::move(skills));
        }
        call.Set("openId", Panels(server, grown).List());
    });
    if (byCard) Belongings::RemoveCards(server, {material});
}

void LevelUp(GameServer& server, ServerCall& call) {
    const Json cards = Belongings::Get(server, CARDS);
    const Json* card = Find(cards, call.Number("userCharacterId"));
    if (!card) return call.Forged();
    if (WarDay::Engages(server, call.Number("userCharacterId")))
        return call.Refuse(eRefusal::IN_WAR, "連合戦の間はできません。");  // the game shows it
    const int64_t level = (*card)["level"].AsLong(), target = call.Number("level");
    if (target <= level || target > (*card)["levelMax"].AsLong()) return call.Refuse(AT_BEST);
    const auto chara = server.Table("m_character_int").Find((*card)["mCharaId"].AsLong());
    int64_t price = 0;
    std::vector<Price> items;
    for (auto row : server.Table("m_character_strength_int")) {
        if (row["PATTERN"] != chara["GROWTH"] || row["TYPE"] != chara["TYPE"] || row["LEVEL"] <= level ||
            row["LEVEL"] > target)
            continue;
        price += Reduced(server, row["MONEY"], LEVEL_UP_BOOST);
        AddItems(row, items);
    }
    if (!Pay(server, call, price, items)) return;
    constexpr int64_t LESSON = 5;
    CloseTutorial(server, LESSON);  // although he may never hear of it: he does not pay for another one
    Belongings::Change(server, CARDS, "userCharaId", call.Number("userCharacterId"),
                       [&](Json& grown) { grown.Set("level", target); });
}

// The chance of learning, in percent, as the game reckons it.
int64_t LearnRate(GameServer& server, ServerCall& call, const Json& cards, const Json& source) {
    enum { SAME_CHARACTER, OTHER_CHARACTER, ITEM };
    const int64_t chara = source["mCharaId"].AsLong();
    const int32_t rarity = server.Table("m_character_int").Find(chara)["RARITY"];
    const auto value = [&](int32_t kind, int64_t no) {
        int64_t common = 0;
        for (auto row : server.Table("m_learn_skill_rate_int"))
            if (row["RARITY"] == rarity && row["KIND"] == kind) {
                if (row["NO"] == no) return int64_t(row["VALUE"]);
                if (row["NO"] == 0) common = row["VALUE"];
            }
        return common;
    };
    int64_t rate = value(SAME_CHARACTER, chara) * (source["transcends"].AsLong() + 1);
    for (int64_t id : call.Numbers("materialUserCharacterId")) {
        const Json* card = Find(cards, id);
        const int64_t other = card ? (*card)["mCharaId"].AsLong() : 0;
        if (card) rate += value(other == chara ? SAME_CHARACTER : OTHER_CHARACTER, other);
    }
    const auto items = call.Numbers("itemId"), counts = call.Numbers("itemCount");
    for (size_t i = 0; i < items.size() && i < counts.size(); ++i)
        if (items[i] > 0) rate += value(ITEM, items[i]) * counts[i];
    return std::min<int64_t>(rate, 100);
}

// Takes the cards and items in any case. Whether it works follows from the chance and from how often it was tried.
void Learn(GameServer& server, ServerCall& call) {
    constexpr int64_t BEST_LEVEL = 5, STEP = 61, FIRST = 50;
    const Json cards = Belongings::Get(server, CARDS);
    const int64_t learner = call.Number("userCharacterId"), teacher = call.Number("learnUserCharacterId");
    const auto materials = call.Numbers("materialUserCharacterId");
    const Json *card = Find(cards, learner), *source = Find(cards, teacher);
    const auto used = [&](int64_t id) { return id == teacher || std::ranges::find(materials, id) != materials.end(); };
    if (!card || !source || used(learner) || std::ranges::any_of(cards.Items(), [&](auto& one) {
            return used(one["userCharaId"].AsLong()) && one["favorite"].AsLong() == 1;
        }))
        return call.Refuse(eRefusal::NO_CARD);
    const auto items = call.Numbers("itemId"), counts = call.Numbers("itemCount");
    std::vector<Price> cost;
    for (size_t i = 0; i < items.size() && i < counts.size(); ++i) cost.push_back(Price::Items(items[i], counts[i]));
    if (!Price::Pay(server, cost)) return call.Refuse(eRefusal::NO_CARD);

    const int64_t tries = server.State()["learnTries"].AsLong();
    const bool learned = (tries * STEP + FIRST) % 100 < LearnRate(server, call, cards, *source);
    server.Keep("learnTries", tries + 1);
    Json rewards = Json::MakeArray();
    if (!learned) {
        Belongings::AddReward(server, rewards.Add(Belongings::Reward(eRewardKind::MONEY, 0, 5000)));
    }
    const int64_t chara = (*source)["mCharaId"].AsLong();
    if (learned)
        Belongings::Change(server, CARDS, "userCharaId", learner, [&](Json& taught) {
            taught.Set("learnMCharacterId", chara);
            taught.Set("learnSkillAttackId", int64_t(server.Table("m_character_int").Find(chara)["SKILL"]));
            // What was paid to raise the one before is not this one's.
            for (auto [list, level] : {std::pair{"normalSkillList", BEST_LEVEL}, {"extraSkillList", 0}}) {
                Json skills = taught[list] ? taught[list] : Json::MakeObject();
                skills.Set("learnSkillAttackLv", level);
                taught.Set(list, std::move(skills));
            }
        });
    auto gone = materials;
    gone.push_back(teacher);
    Belongings::RemoveCards(server, gone);
    call.Set({{"result", int64_t(learned ? 0 : 1)}, {"rewardList", std::move(rewards)}});
}
}  // namespace

void SoulBoardRules(ServerRules& rules) {
    rules.Answer({{"/Character/getSoulBoard", GetBoard},
                  {"/Character/openSoulBoard", OpenPanel},
                  {"/Character/characterLevelUp", LevelUp},
                  {"/Character/learnSkill", Learn}});
    rules.After("/Home/getHomeList", [](GameServer& server, ServerCall& call) {
        const int64_t level = Belongings::Figure(server, "playerLevel");
        call.Set("boostStrengthFlg",
                 int64_t(std::ranges::any_of(CAMPAIGNS, [&](auto& one) { return level >= one.playerLevel; })));
    });
}
