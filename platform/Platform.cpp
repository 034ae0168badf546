#include "platform/Platform.h"

void Platform::Create() { NotBuilt("Platform::Create"); }
