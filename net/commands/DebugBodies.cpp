#ifdef DEVTOOLS
#include "net/commands/Debug.h"

#include "net/CommandBodies.h"
#include "net/commands/Debug.h"
#endif
