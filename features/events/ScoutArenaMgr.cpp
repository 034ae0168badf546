#include "features/events/ScoutArenaMgr.h"

ScoutArenaMgr* ScoutArenaMgr::Instance() {
    if (!m_Instance) m_Instance = New<ScoutArenaMgr>();
    return m_Instance;
}
void ScoutArenaMgr::SetNetScoutArenaInfo(bool) { NotBuilt("ScoutArenaMgr::SetNetScoutArenaInfo"); }
