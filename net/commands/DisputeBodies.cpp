#include "net/commands/Dispute.h"
#include "net/commands/Legion.h"

#include "net/CommandBodies.h"
#include "net/commands/Dispute.h"
#include "net/commands/Legion.h"
