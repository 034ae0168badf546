#pragma once
#include "localserver/GameServer.h"

std::string NameOf(GameServer& server, const std::string& userId);
void TellPerson(GameServer& server, GameServer::Call& call);  // /User/getUserData of one of them

// Since the last time: somebody looks at the player's profile. Many like it, and some follow him, soonest those whom he
// follows.
void LetOthersVisit(GameServer& server);

void TellRelations(GameServer& server, Json& reply);  // how many the player follows, and who follow him
bool MayTalk(const Json& person);  // the player with him: they know each other, and neither has blocked the other
Json TalkPartners(GameServer& server, bool followers);  // those, or whom he follows, for the chat

// The guilds that want the player and wait for his answer.
Json GuildOffers(GameServer& server);

// Who may come along into a quest ("rsvUnitList"): friends, and some strangers, with the characters that they lend.
Json Helpers(GameServer& server);
