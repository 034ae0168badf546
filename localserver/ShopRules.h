#pragma once
#include "localserver/GameServer.h"

// The shop: what each counter sells, how much of it is left, and what a purchase takes and brings.
ServerRules WithShopRules(ServerRules rules);
