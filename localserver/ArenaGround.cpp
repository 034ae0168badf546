#include "localserver/ArenaGround.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/Belongings.h"
#include "localserver/CardFigures.h"
#include "localserver/People.h"

namespace {
using namespace JsonValues;
constexpr int64_t DECKS = 5, STRONGEST = 1000;
constexpr const char* PLACES[] = {"ucharaId1", "ucharaId2", "ucharaId3", "ucharaId4", "ucharaId5"};
DateTime Time(const Json& text) { return DateTime::Parse(text.AsText()).value_or(DateTime()); }
}  // namespace

ArenaGround::ArenaGround(GameServer& server, const Setting& setting)
    : m_Server(server), m_Setting(setting), m_State(server.State()[setting.key]) {
    if (!m_State) m_State = Json::MakeObject();
}
ArenaGround::~ArenaGround() {
    if (!m_Changed) return;
    m_Server.Keep(m_Setting.key, std::move(m_State));
}
int64_t ArenaGround::Number(const char* name, int64_t other) const {
    return m_State[name] ? m_State[name].AsLong() : other;
}
void ArenaGround::Set(const char* name, Json value) {
    m_State.Set(name, std::move(value));
    m_Changed = true;
}

// --- Points

Refill ArenaGround::Points() const {
    return {m_Setting.maxCost, m_Setting.refillSeconds, Number("cost", m_Setting.maxCost), Time(m_State["costTime"])};
}
int64_t ArenaGround::Cost() const { return Points().Now(m_Server.Now()); }
void ArenaGround::AddCost(int64_t more) {
    Refill points = Points();
    points.Add(m_Server.Now(), more);
    Set("cost", points.had);
    Set("costTime", points.at.ToText());
}
void ArenaGround::ShowCost(ServerCall& call) {
    call.Set({{"cost", Cost()},
              {"maxCost", m_Setting.maxCost},
              {"costUpdDt", Points().Next(m_Server.Now()).value_or(m_Server.Now()).ToText()}});
}

// --- A fight

void ArenaGround::Begin(int64_t no, int64_t userId, int64_t cost) {
    Set("before", Cost());
    Set("opponent", userId);
    AddCost(-cost);
    SendOut(no);
}
void ArenaGround::TakeBack(GameServer& server, const Setting& setting) {
    ArenaGround arena(server, setting);
    const int64_t before = arena.Number("before");
    if (arena.Number("opponent") == 0 || before == 0) return;
    arena.Set("before", 0);  // who has closed the game in it gets nothing back at a later login either
    if (!server.WasCutOff()) return;
    arena.AddCost(arena.Points().Owed(server.Now(), before));
    arena.Set("opponent", 0);
}

// --- The player's decks

// Until he has chosen, those of his first team stand in the first deck.
Json ArenaGround::Decks() const {
    if (m_State["decks"]) return m_State["decks"];
    const Json own = m_Server.State()[m_Setting.cards] ? m_Server.State()[m_Setting.cards]
                                                       : Belongings::Get(m_Server, m_Setting.cards);
    Json decks = Json::MakeArray();
    for (int64_t type = 0; type < 2; ++type) {
        Json& set = decks.Add(Json::MakeObject());
        Json list = Json::MakeArray();
        for (int64_t no = 0; no < DECKS; ++no) {
            Json& deck = list.Add(
                Object({{"corpsNo", no},
                        {"corpsNm", type == 0 ? "攻めの" + std::string(no == 0 ? "一番隊" : "控え") : "守りの要"}}));
            const int64_t first = type == 1 && m_Setting.apart ? m_Setting.members : 0;
            for (int64_t i = 0; i < m_Setting.members; ++i)
                deck.Set(PLACES[i], no == 0 ? own[static_cast<size_t>(first + i)]["userCharaId"].AsLong() : int64_t(0));
        }
        set.Set("activeNo", 0);
        set.Set("corpsList", std::move(list));
    }
    return decks;
}
int64_t ArenaGround::ActiveNo(int64_t type) const { return Decks()[static_cast<size_t>(type)]["activeNo"].AsLong(); }
std::string ArenaGround::CorpsName(int64_t type) const {
    return Decks()[static_cast<size_t>(type)]["corpsList"][static_cast<size_t>(ActiveNo(type))]["corpsNm"].AsText();
}

void ArenaGround::SaveDecks(ServerCall& call) {
    const int64_t type = call.Number("type") - 1, active = call.Number("activeNo");
    if (type < 0 || type > 1 || active < 0 || active >= DECKS || call.keys["corpsNo"].Count() == 0)
        return call.Forged();
    Json list = Json::MakeArray();
    for (size_t i = 0; i < call.keys["corpsNo"].Count(); ++i) {
        Json& deck = list.Add(Object({{"corpsNo", ParseLong(call.keys["corpsNo"][i].AsText(), 0)},
                                      {"corpsNm", call.keys["corpsNm"][i].AsText()}}));
        for (int64_t place = 0; place < m_Setting.members; ++place) {
            const int64_t id = ParseLong(call.keys[PLACES[place]][i].AsText(), 0);
            if (id != 0 && !Card(id)) return call.Forged();
            deck.Set(PLACES[place], id);
        }
    }
    const Json before = Decks();
    Json decks = Json::MakeArray();
    for (int64_t i = 0; i < 2; ++i) decks.Add(before[static_cast<size_t>(i)]);
    Json set = Object({{"activeNo", active}, {"corpsList", std::move(list)}});
    Json all = Json::MakeArray();
    for (int64_t i = 0; i < 2; ++i) all.Add(i == type ? set : decks[static_cast<size_t>(i)]);
    Set("decks", std::move(all));
}

void ArenaGround::SendOut(int64_t no) {
    const Json before = Decks();
    Json attack = before[0];
    attack.Set("activeNo", no);
    Json all = Json::MakeArray();
    all.Add(std::move(attack)), all.Add(before[1]);
    Set("decks", std::move(all));
}

Json ArenaGround::Card(int64_t userCharaId) const {
    const Json own = m_Server.State()[m_Setting.cards] ? m_Server.State()[m_Setting.cards]
                                                       : Belongings::Get(m_Server, m_Setting.cards);
    for (auto& card : own.Items())
        if (card["userCharaId"].AsLong() == userCharaId) return card;
    return {};
}
Json ArenaGround::Members(const std::vector<Json>& cards) const {
    Json corps = Json::MakeObject();
    for (size_t i = 0; i < cards.size(); ++i)
        if (cards[i]) corps.Set("ucharaData" + ToText(i + 1), cards[i]);
    return corps;
}
Json ArenaGround::Corps(int64_t type, int64_t no) const {
    const Json decks = Decks();
    const Json& deck = decks[static_cast<size_t>(type)]["corpsList"][static_cast<size_t>(no)];
    std::vector<Json> cards;
    for (int64_t i = 0; i < m_Setting.members; ++i) cards.push_back(Card(deck[PLACES[i]].AsLong()));
    return Members(cards);
}

// --- Others

// The weaker the opponents that he is offered, the less of what they have learnt since he began counts: so the weakest
// never outgrow beginners, nor whoever is lent to him.
Json ArenaGround::Corps(const Json& person) const {
    const int64_t less = person["grown"].AsLong() * (STRONGEST - Number("strength")) / STRONGEST;
    std::vector<Json> cards;
    for (size_t i = 0; i < static_cast<size_t>(m_Setting.members); ++i)
        cards.push_back(People::Card(m_Server, person["corps"][i]["mCharaId"].AsLong(),
                                     person["corps"][i]["level"].AsLong() - less));
    return Members(cards);
}

std::vector<Json> ArenaGround::Near(int64_t strength) const {
    auto people = People::All(m_Server);
    std::ranges::stable_sort(people, {}, [](auto& one) { return one["beganForce"].AsLong(); });
    const auto all = static_cast<int64_t>(people.size()), around = std::min<int64_t>(all, 40),
               first = (all - around) * std::clamp<int64_t>(strength, 0, STRONGEST) / STRONGEST;
    return {people.begin() + first, people.begin() + first + around};
}
void ArenaGround::Offer(int64_t strength, int64_t count) {
    const auto people = Near(strength);
    const auto around = static_cast<int64_t>(people.size());
    Add("offers", 1);
    Dice dice(std::string(m_Setting.key) + " offer " + ToText(Number("offers")));
    std::vector<int64_t> chosen;
    while (static_cast<int64_t>(chosen.size()) < std::min(count, around)) {
        const int64_t id = people[static_cast<size_t>(dice.Roll(around))]["userId"].AsLong();
        if (!std::ranges::count(chosen, id)) chosen.push_back(id);
    }
    Json opponents = Json::MakeArray();
    for (int64_t id : chosen) opponents.Add(id);
    Set("opponents", std::move(opponents)), Set("strength", strength);
    Set("states", Json::MakeObject());
}
std::vector<Json> ArenaGround::Offered() const {
    std::vector<Json> people;
    for (auto& id : m_State["opponents"].Items()) people.push_back(People::Find(m_Server, id.AsLong()));
    return people;
}
bool ArenaGround::IsOffered(int64_t userId) const {
    return std::ranges::any_of(m_State["opponents"].Items(), [&](auto& id) { return id.AsLong() == userId; });
}
int64_t ArenaGround::StateOf(int64_t userId) const { return m_State["states"][ToText(userId)].AsLong(); }
void ArenaGround::SetStateOf(int64_t userId, int64_t state) {
    Json states = m_State["states"] ? m_State["states"] : Json::MakeObject();
    states.Set(ToText(userId), state);
    Set("states", std::move(states));
}
bool ArenaGround::IsCorpsOf(int64_t userId, ServerCall& call) const {
    const Json person = People::Find(m_Server, userId);
    for (size_t i = 0; i < static_cast<size_t>(m_Setting.members); ++i)
        if (person["corps"][i]["mCharaId"].AsLong() != call.Number(("mcharaId" + ToText(i + 1)).c_str())) return false;
    return IsOffered(userId);
}

static double ForceOf(GameServer& server, const Json& corps) {
    double force = 0;
    for (auto& card : corps.Items()) force += CardFigures::Power(server, card);
    return force;
}
double ArenaGround::Defence(const Json& corps) const {
    int64_t percent = 100;
    if (m_Setting.leads)
        if (const auto row = m_Server.Table(m_Setting.leads).Find(corps["ucharaData1"]["mCharaId"].AsLong()))
            percent += m_Server.Table("m_ability_int").Find(row["SKILL_A"])["A_VALUE"];
    return ForceOf(m_Server, corps) * static_cast<double>(percent) / 100;
}

void ArenaGround::LetOthersAttack(int64_t seconds,
                                  const std::function<void(Json& entry, const Json& person, bool won)>& add) {
    constexpr size_t KEPT = 60;
    const auto rates = [this](Dice& dice, bool standing) {
        Json list = Json::MakeArray();
        for (int64_t i = 0; i < m_Setting.members; ++i)
            list.Add(Object({{"hpRate", standing && dice.Percent(75) ? dice.Roll(8, 100) : int64_t(0)}}));
        if (standing && list[0]["hpRate"].AsLong() == 0) {
            Json first = Json::MakeObject(), all = Json::MakeArray();
            first.Set("hpRate", 35);
            for (size_t i = 0; i < list.Count(); ++i) all.Add(i == 0 ? first : list[i]);
            return all;
        }
        return list;
    };
    std::vector<Json> people;  // copied once, however many attacks there were
    CatchUp(
        m_Server, std::string(m_Setting.key) + " attacks", seconds,
        [&](Dice& dice, DateTime at) {
            if (people.empty()) people = Near(Number("strength"));
            if (people.empty() || !dice.Percent(60)) return;
            const Json& person = people[static_cast<size_t>(dice.Roll(static_cast<int64_t>(people.size())))];
            const Json own = ActiveCorps(1), other = Corps(person);
            const double defence = Defence(own);
            const bool won = dice.Percent(static_cast<int64_t>(110 * defence / (defence + ForceOf(m_Server, other))));
            Json entry = Object({{"interceptTime", at.ToText()},
                                 {"battleResult", won ? 2 : 1},
                                 {"corpList", own},
                                 {"unitHpRateList", rates(dice, won)},
                                 {"corpName", CorpsName(1)},
                                 {"opCorpList", other},
                                 {"opUnitHpRateList", rates(dice, !won)},
                                 {"opUserName", person["userName"]}});
            add(entry, person, won);
            Json log = Json::MakeArray();
            log.Add(std::move(entry));
            for (size_t i = 0; i < std::min(m_State["log"].Count(), KEPT - 1); ++i) log.Add(m_State["log"][i]);
            Set("log", std::move(log));
        },
        KEPT);
}
