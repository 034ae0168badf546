#pragma once
#include "localserver/GameServer.h"

// The salon: who works there, what a talk costs and what it brings. The hostesses are kept with the player's state.
ServerRules WithSalonRules(ServerRules rules);
