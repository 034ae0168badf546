// The battle between two guilds, as the player hears of it and gives his orders over a connection of its own.
#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/WarBattle.h"

namespace {
using namespace GvG;
using Line = ServerRules::Line;
using BattlePtr = std::shared_ptr<WarBattle>;
constexpr int32_t OWN = GuildWar::OWN, ENEMY = GuildWar::ENEMY;
constexpr int32_t TOO_FEW_BP = -20101, NO_CHANCE = -20104;

// It names no command: whatever the player wants, that is how it is.
void Refuse(const Line& line, int32_t code, const char* why) {
    line->Send(R"({"sc":)" + ToText(code) + R"(,"em":")" + why + R"("})");
}
// Its screen waits for this command before it shows anything.
void TellNotHeld(const Line& line) {
    GET_INFO::ParamaterRecv info;
    info.command = GET_INFO::COMMAND;
    info.sc = eRefusal::NOT_HELD;
    info.em = "連合戦は開催されていません。";
    line->Send(WriteJson(info));
}
bool IsHeld(GameServer& server) { return WarDay::Phase(server, WarDay::Current(server)) == WarDay::BATTLE; }
// A strike that began in time counts, also when it ends after the battle's last second. Then its screen asks once more.
template <class Command>
bool IsInTime(GameServer& server, const BattlePtr& battle) {
    if (!battle || IsHeld(server) || std::is_same_v<Command, GET_ABILITY_INFO>) return battle != nullptr;
    const Json war = WarDay::Current(server);
    return std::is_same_v<Command, STRIKE_END> && battle->m_War.m_Rival && !war["result"] && war["own"].AsLong() > 0 &&
           war["rival"].AsLong() > 0;
}

// The others act as long as he is there.
void LookAgain(GameServer& server, const BattlePtr& battle) {
    constexpr double OFTEN_SEC = 0.25;
    server.After(OFTEN_SEC, [&server, line = battle->m_Line, held = std::weak_ptr(battle)] {
        auto same = held.lock();
        if (!same || line.expired() || same->m_Line.lock() != line.lock()) return;
        same->CatchUp();
        LookAgain(server, same);
    });
}

std::shared_ptr<GET_INFO::ParamaterRecv> Info(WarBattle& battle) {
    auto info = std::static_pointer_cast<GET_INFO::ParamaterRecv>(battle.m_War.Receive(GET_INFO::ParamaterSend()));
    info->IS_RECOVERY = battle.m_IsHelped;
    return info;
}

void Welcome(GameServer& server, const Line& line) {
    const std::string& path = line->Path();
    auto battle = WarBattle::Find(server);
    if (path.substr(path.rfind('/') + 1) != server.State()["sid"].AsText()) {
        Refuse(line, eRefusal::OTHER_SESSION, "ほかの端末でログインしました。");
        return line->Close();
    }
    if (!battle || !IsHeld(server)) {
        TellNotHeld(line);
        return line->Close();
    }
    battle->CatchUp();
    const bool isFirst = !WarDay::Current(server)["came"];
    if (isFirst) {
        Achievements::Count(server, "guildBattle");
        WarDay::Came(server);
        battle = WarBattle::Find(server);
    }
    battle->GiveUpStrike();  // the new line may come before the old one's end is seen
    // Another device's asks anew, and is told that he plays here.
    if (const Line before = std::exchange(battle->m_Line, line).lock()) before->Close();
    GET_INFO_SYSTEM::ParamaterRecv rules;
    rules.command = GET_INFO_SYSTEM::COMMAND;
    rules.RECOVERY_RATE = 20;
    rules.GET_GOREI_COUNT = 750;
    for (auto [count, rate] : WarBattle::CHAIN_RATES) rules.COMBO_RATE.push_back({count, rate});
    rules.RATE_ATTACK_COST = rules.RATE_RECOVERY_OFFENSE = rules.RATE_RECOVERY_DEFENSE = 100;
    battle->Tell(rules);
    auto info = Info(*battle);
    info->IS_FIRST_JOIN = isFirst;
    battle->Tell(*info);
    LookAgain(server, battle);
}
void Leave(GameServer& server, const Line& line) {
    auto battle = WarBattle::Find(server);
    if (!battle || battle->m_Line.lock() != line) return;
    battle->m_Line.reset();
    battle->GiveUpStrike();
}

template <class Command>
using Send = typename Command::ParamaterSend;

// What a command needs beyond the war's own rules; a refusal's code or 0. What has been told already counts no more.
constexpr int32_t IS_TOLD = 1;
template <class Command>
int32_t Prepare(WarBattle&, Send<Command>&) {
    return 0;
}
template <>
int32_t Prepare<STRIKE_BEGIN>(WarBattle& battle, Send<STRIKE_BEGIN>&) {
    battle.GiveUpStrike();  // he never heard that the last one was granted
    return battle.Player().BP_NOW < battle.m_War.CalcAttackCost() ? TOO_FEW_BP : 0;
}
template <>
int32_t Prepare<BEGIN_ATTACK_CRISIS>(WarBattle& battle, Send<BEGIN_ATTACK_CRISIS>&) {
    const auto& own = battle.m_War.m_Sides[OWN].status;
    if (battle.IsChanceOver(OWN) || own.CRISIS.empty() || own.CRISIS[0].COUNT < 1) return NO_CHANCE;
    return battle.Player().BP_NOW < battle.m_War.CalcAttackCost() ? TOO_FEW_BP : 0;
}
// Whoever goes back to defend pays for it, once.
template <>
int32_t Prepare<GET_COMPLETE_RECOVERY>(WarBattle& battle, Send<GET_COMPLETE_RECOVERY>& send) {
    auto& player = battle.Player();
    if (send.TARGET != EnGvGRecoveryTarget::DEFENCE || player.REPAIR_AT_DEFENSE == 0) return 0;
    const int32_t cost = battle.m_War.CalcCost(false);
    if (player.BP_NOW < cost) return TOO_FEW_BP;
    player.BP_NOW -= cost;
    return 0;
}
// Counted is who really fell.
template <>
int32_t Prepare<STRIKE_END>(WarBattle& battle, Send<STRIKE_END>& send) {
    if (!battle.m_War.m_Rival) return IS_TOLD;
    int32_t defeated = 0;
    if (send.RESULT_UNIT_HP.size() > ENEMY && !send.IS_FORCE_LOSE)
        for (auto& unit : send.RESULT_UNIT_HP[ENEMY].UNIT_POS) defeated += unit.HP_NOW <= 0 && unit.HP_ZOUGEN < 0;
    send.TEAM_KILL_UNIT_NUM = {{defeated}};
    battle.m_War.m_AttackDamageToEnemy = defeated == 0 ? 0 : WarBattle::STRIKE + defeated * WarBattle::DEFEATED;
    return 0;
}

// The player's cards fight as he has raised them.
void Arm(GameServer& server, const Json& card, sUnitInfo& unit, sUnitSkillInfo& skills) {
    const auto number = [](const Json& from, const char* key) { return static_cast<int32_t>(from[key].AsLong()); };
    unit.AWAKE = number(card, "awaken"), unit.LIMIT = number(card, "transcends");
    for (const char* place : {"equipId1", "equipId2", "equipId3"}) {
        const Json &piece = card[place], &potentials = piece["potentialAbilityList"];
        unit.EQUIP.push_back({number(piece, "mEquipId"), number(piece, "equipLevel"),
                              number(piece, "equipAbilityLevel"), number(potentials[0], "mAbilityId"),
                              number(potentials[1], "mAbilityId"), number(potentials[2], "mAbilityId")});
    }
    for (auto& support : card["supportCharaList"].Items())
        unit.SUPPORT_CHARACTER.push_back({number(support, "mCharaId"), number(support, "awaken"),
                                          number(support, "transcends"), number(support, "level")});
    const Json &own = card["normalSkillList"], &extra = card["extraSkillList"];
    static constexpr std::tuple<const char*, int32_t sUnitSkillInfo::*, int32_t sUnitSkillInfo::*> LEVELS[] = {
        {"heatActionSkillLv", &sUnitSkillInfo::HEAT, &sUnitSkillInfo::EX_HEAT},
        {"heatActionSkill2Lv", &sUnitSkillInfo::HEAT2, &sUnitSkillInfo::EX_HEAT2},
        {"skillAttackLv", &sUnitSkillInfo::SKILL_ATk, &sUnitSkillInfo::EX_SKILL_ATk},
        {"leaderAbilityLv", &sUnitSkillInfo::LEADER, &sUnitSkillInfo::EX_LEADER},
        {"secretSkillLv", &sUnitSkillInfo::OUGI, &sUnitSkillInfo::EX_OUGI},
        {"abilityALv", &sUnitSkillInfo::ABI_1, &sUnitSkillInfo::EX_ABI_1},
        {"abilityBLv", &sUnitSkillInfo::ABI_2, &sUnitSkillInfo::EX_ABI_2},
        {"abilityCLv", &sUnitSkillInfo::ABI_3, &sUnitSkillInfo::EX_ABI_3}};
    for (auto [key, plain, raised] : LEVELS) skills.*plain = number(own, key), skills.*raised = number(extra, key);
    if (card["learnSkillEnableFlg"].AsLong() < 1) return;
    const int32_t level = number(extra, "learnSkillAttackLv");
    skills.LEARN_CHARA_ID = number(card, "learnMCharacterId");
    skills.LEARN_SKILL_ATK_LV = level > 0 ? level : number(own, "learnSkillAttackLv");
    skills.LEARN_SKILL_ATK_ID =
        level > 0 ? int32_t(server.Table("m_character_extra_skill_int").Find(skills.LEARN_CHARA_ID)["SKILL"])
                  : number(card, "learnSkillAttackId");
}
void Arm(GameServer& server, WarBattle& battle, STRIKE_BEGIN::ParamaterRecv& strike) {
    if (strike.SET_UNIT_DATA_1.empty()) return;  // there is nobody left to strike at
    const Json cards = Belongings::Get(server, "userCharaList");
    size_t place = 0;
    for (auto& unit : battle.Player().UNIT_STATUS) {
        if (unit.IS_ATTACKER < 1) continue;
        for (auto& card : cards.Items())
            if (card["userCharaId"].AsLong() == unit.USER_CARD_ID)
                Arm(server, card, strike.SET_UNIT_DATA_1[0].UNIT_POS[place], strike.SET_UNIT_DATA_2[0].UNIT_POS[place]);
        ++place;
    }
}

template <class Command>
void Obey(GameServer& server, const Line& line, const Json& message) {
    auto battle = WarBattle::Find(server);
    if (!IsInTime<Command>(server, battle)) return Refuse(line, eRefusal::WAR_OVER, "この連合戦は終了しました。");
    Send<Command> send;
    ReadJson(message.ToText(), send, Command::COMMAND);
    const int32_t why = Prepare<Command>(*battle, send);
    if (why == IS_TOLD) return;
    if (why != 0) return Refuse(line, why, why == TOO_FEW_BP ? "コストが足りません。" : "いまは襲撃できません。");
    battle->m_War.m_Sides[OWN].current = 0;
    const auto answer = battle->m_War.Receive(send);
    if constexpr (std::is_same_v<Command, STRIKE_BEGIN>)
        Arm(server, *battle, static_cast<STRIKE_BEGIN::ParamaterRecv&>(*answer));
    battle->Tell(answer);
    if (std::is_same_v<Command, USE_ABILITY>) battle->Tell(battle->m_War.Receive(GET_UNIT_INFO::ParamaterSend()));
    battle->Save();
}

void EndChance(GameServer& server, const Line& line, const Json& message) {
    auto battle = WarBattle::Find(server);
    const auto side = static_cast<int32_t>(message["TYPE"].AsLong());
    if (!battle || !IsHeld(server) || (side != OWN && side != ENEMY) || battle->IsChanceOver(side))
        return Obey<GET_RETURN_INFO>(server, line, message);
    // The player's clock is ahead. He asks again.
    auto answer = std::static_pointer_cast<GET_RETURN_INFO::ParamaterRecv>(
        battle->m_War.Receive(GET_RETURN_INFO::ParamaterSend{{}, GuildWar::NOBODY}));
    answer->TYPE = side;
    battle->Tell(*answer);
}

// --- Questions that the war itself does not know

void TellInfo(GameServer& server, const Line& line, const Json&) {
    auto battle = WarBattle::Find(server);
    battle ? battle->Tell(*Info(*battle)) : TellNotHeld(line);
}

template <class Recv>
void Stamp(WarBattle& battle, Recv& recv, const char* command, const ParamaterRecvCommon& info) {
    recv.command = command;
    recv.SERVER_TIME = info.SERVER_TIME;
    recv.USER_ID = battle.Player().USER_ID;
}
void TellInfoSmall(GameServer& server, const Line&, const Json&) {
    auto battle = WarBattle::Find(server);
    if (!battle) return;
    auto info = Info(*battle);
    GET_INFO_SMALL::ParamaterRecv small;
    Stamp(*battle, small, GET_INFO_SMALL::COMMAND, *info);
    small.GUILD_LIST_SMALL = info->GUILD_LIST;
    small.REPAIR_LIST = info->REPAIR_LIST;
    battle->Tell(small);
}
void TellDate(GameServer& server, const Line&, const Json& message) {
    auto battle = WarBattle::Find(server);
    if (!battle) return;
    GET_INFO_DATE::ParamaterRecv date;
    Stamp(*battle, date, GET_INFO_DATE::COMMAND, *Info(*battle));
    date.CLIENT_TIME = message["CLIENT_TIME"].AsLong();
    date.SERVER_TIME_NOW = server.ToMilliseconds(server.Now());
    battle->Tell(date);
}
void PassComment(GameServer& server, const Line&, const Json& message) {
    auto battle = WarBattle::Find(server);
    if (!battle) return;
    SEND_BOARD_COMMENT::ParamaterRecv comment;
    Stamp(*battle, comment, SEND_BOARD_COMMENT::COMMAND, *Info(*battle));
    auto& player = battle->Player();
    if (message["IS_RECOVERY"].AsLong() > 0 && !std::exchange(battle->m_IsHelped, true))
        player.BP_NOW = std::max(player.BP_NOW, std::min(player.BP_NOW + player.BP_MAX / 2, player.BP_MAX));
    comment.SEQUENCE_ID = ParseLong(message["SEQUENCE_ID"].AsText(), 0);
    comment.MESSAGE = message["MESSAGE"].AsText();
    comment.MSG_TYPE = static_cast<int32_t>(message["MSG_TYPE"].AsLong());
    comment.CARD_MASTER_ID = static_cast<int32_t>(message["CARD_MASTER_ID"].AsLong());
    comment.SEND_DATE = DateTime::Parse(message["SEND_DATE"].AsText()).value_or(server.Now());
    comment.STAMP_ID = static_cast<int32_t>(message["STAMP_ID"].AsLong());
    comment.BP_NOW = player.BP_NOW;
    battle->Tell(comment);
}
void TellPoints(GameServer& server, const Line&, const Json&) {
    auto battle = WarBattle::Find(server);
    if (!battle) return;
    USE_BP_RECOVERY_ITEM::ParamaterRecv points;
    Stamp(*battle, points, USE_BP_RECOVERY_ITEM::COMMAND, *Info(*battle));
    points.BP_NOW = battle->Player().BP_NOW;
    points.BP_MAX = battle->Player().BP_MAX;
    battle->Tell(points);
}
void UseItem(GameServer& server, ServerCall& call) {
    constexpr std::pair<int64_t, int32_t> ITEMS[] = {{26, 10}, {27, 30}, {28, 50}, {30, 100}};  // percent
    const int64_t item = call.Number("itemId");
    auto known = std::ranges::find(ITEMS, item, &std::pair<int64_t, int32_t>::first);
    auto battle = WarBattle::Find(server);
    if (!battle || !IsHeld(server)) return;  // too late he spends nothing: the game explains no refusal here
    if (known == std::end(ITEMS) || !Price::Items(item).Pay(server)) return call.Forged();
    Achievements::Count(server, "item");
    auto& player = battle->Player();
    player.BP_NOW = std::min(player.BP_NOW + player.BP_MAX * known->second / 100, GuildWar::MOST_BP);
    battle->Save();
}

// For play scripts: how a battle stands.
void SetPoint(GameServer& server, const Line&, const Json& message) {
    auto battle = WarBattle::Find(server);
    if (!battle) return;
    DEBUG_SET_CLAN_POINT::ParamaterRecv told;
    Stamp(*battle, told, DEBUG_SET_CLAN_POINT::COMMAND, *Info(*battle));
    for (auto& side : battle->m_War.m_Sides) {
        if (side.guildId == message["GUILD_ID"].AsLong())
            side.status.POINT = static_cast<int32_t>(message["POINT"].AsLong());
        told.POINT_LIST.push_back({side.guildId, side.status.POINT});
    }
    battle->Tell(told);
    battle->Save();
}
}  // namespace

void WarDay::LetOthersFight(GameServer& server) {
    const Json war = Current(server);  // one that he never looks at is settled at its end
    if (war["result"] || (!war["log"] && Phase(server, war) != BATTLE)) return;
    if (auto battle = WarBattle::Find(server)) battle->CatchUp();
}

void GuildWarRules(ServerRules& rules) {
    rules.Answer({{"/Dispute/useDisputeUserResource", UseItem}});
    rules.Listen("/gvg/", {.opened = Welcome,
                           .said = {{"GET_INFO", TellInfo},
                                    {"GET_INFO_SMALL", TellInfoSmall},
                                    {"GET_INFO_DATE", TellDate},
                                    {"GET_UNIT_INFO", Obey<GET_UNIT_INFO>},
                                    {"GET_ABILITY_INFO", Obey<GET_ABILITY_INFO>},
                                    {"GET_LOG", Obey<GET_LOG>},
                                    {"GET_SENKYOU", Obey<GET_SENKYOU>},
                                    {"GET_RETURN_INFO", EndChance},
                                    {"STRIKE_BEGIN", Obey<STRIKE_BEGIN>},
                                    {"STRIKE_END", Obey<STRIKE_END>},
                                    {"BEGIN_ATTACK_CRISIS", Obey<BEGIN_ATTACK_CRISIS>},
                                    {"USE_ABILITY", Obey<USE_ABILITY>},
                                    {"RUN_RECOVERY", Obey<RUN_RECOVERY>},
                                    {"GET_COMPLETE_RECOVERY", Obey<GET_COMPLETE_RECOVERY>},
                                    {"GET_STOP_RECOVERY", Obey<GET_STOP_RECOVERY>},
                                    {"RUN_REVIVAL_WITH_BP", Obey<RUN_REVIVAL_WITH_BP>},
                                    {"USE_BP_RECOVERY_ITEM", TellPoints},
                                    {"SEND_BOARD_COMMENT", PassComment},
                                    {"DEBUG_SET_CLAN_POINT", SetPoint}},
                           .closed = Leave});
}
