#include "net/commands/Quest.h"

#include "net/CommandBodies.h"
#include "net/commands/Quest.h"
