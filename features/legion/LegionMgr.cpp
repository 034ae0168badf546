#include "features/legion/LegionMgr.h"

void LegionMgr::Create() { NotBuilt("LegionMgr::Create"); }
