#include "net/commands/Guild.h"

#include "net/CommandBodies.h"
#include "net/commands/Guild.h"
