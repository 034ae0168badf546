#pragma once
#include "localserver/GameServer.h"

// What the player tells of himself, with the plates and the characters that he likes best.
ServerRules WithProfileRules(ServerRules rules);
