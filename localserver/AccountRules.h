#pragma once
#include "localserver/ServerRules.h"

// The sample player begins, or goes on, under the name that the call carries.
void BeginPlayer(GameServer& server, ServerCall& call);
// The player's session, as logins tell of it.
void TellSession(GameServer& server, ServerCall& call, const std::string& userName);
