#include "features/pvp/PvPMgr.h"

PvPMgr* PvPMgr::Instance() {
    if (!m_Instance) m_Instance = New<PvPMgr>();
    return m_Instance;
}
