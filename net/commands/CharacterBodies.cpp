#include "net/commands/Character.h"
#include "net/commands/Gacha.h"
#include "net/commands/UserEquip.h"

#include "net/CommandBodies.h"
#include "net/commands/Character.h"
#include "net/commands/Gacha.h"
#include "net/commands/UserEquip.h"
