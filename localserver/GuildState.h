#pragma once
#include "localserver/JsonValues.h"
#include "localserver/People.h"
#include "localserver/ServerRules.h"

// Guilds as they are now, and what the player is in his. He begins as the newest member of one; what he changes is kept
// with his state.
namespace GuildState {
enum ePost : int64_t { BOSS = 1, UNDER_BOSS, DEPUTY, COMRADE, MEMBER };
constexpr int64_t FIRST_GUILD = 71;  // in which he begins
constexpr int64_t ALONE = 1000000;   // those that he has begun himself have higher ids
using JsonValues::Object;
using JsonValues::Set;
using JsonValues::Values;

constexpr int64_t MOST_MEMBERS = 20;
constexpr int64_t MEDAL = 24;  // an item that its battles bring
inline int64_t DayNumber(DateTime at) { return at.Year() * 10000 + at.Month() * 100 + at.Day(); }

const Json& Own(GameServer& server);  // guildId, post
void ChangeOwn(GameServer& server, Values values);
int64_t OwnGuild(GameServer& server);
// The one way from guild to guild. What he was in the old one stays there: his post, whom he has invited, where he has
// applied.
void Enter(GameServer& server, int64_t guildId, int64_t post = COMRADE);
bool Leads(GameServer& server);
int64_t Applicants(GameServer& server);  // who wait for his answer
int64_t Force(GameServer& server, const std::vector<int64_t>& userCharaIds);
int64_t PlayersForce(GameServer& server);  // of those that he sends out
int64_t GuildOf(const Json& person);       // his own, when he is in no other
Json Guild(GameServer& server, int64_t guildId);
std::vector<Json> AllGuilds(GameServer& server);  // also one that he has founded with others and left
void ChangeGuild(GameServer& server, int64_t guildId, Values values);

// Parts of replies.
void ShowFigures(GameServer& server, Json& reply);
Json Member(GameServer& server, const Json& person);             // GuildMemberList
std::vector<Json> Members(GameServer& server, int64_t guildId);  // with the player
bool IsFull(GameServer& server, int64_t guildId);
Json MemberList(GameServer& server, int64_t guildId);
void ShowMembers(GameServer& server, ServerCall& call);  // of his guild
Json Standard(GameServer& server, int64_t guildId);      // GuildStandardInfo
Json Honour(GameServer& server, const Json& guild);      // HonorInfo: its title of last month
Json BossChara(GameServer& server, int64_t guildId);     // the character that stands for it
int64_t EventType(GameServer& server);                   // 2: the leagues play, else 1

// Since the last time: who was asked comes, a guild takes the player in, and those who wait together found one.
void LetOthersJoin(GameServer& server);
}  // namespace GuildState
