#pragma once
#include "localserver/GameServer.h"

// What players do with their characters' cards.
ServerRules WithCardRules(ServerRules rules);
