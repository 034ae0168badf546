#include "features/legion/LegionDramaMgr.h"

#include "engine/base/Base.h"

void LegionDramaMgr::Release() { NotBuilt("LegionDramaMgr::Release"); }
