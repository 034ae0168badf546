#pragma once
#include "engine/base/Base.h"

// The arena's state between its screens.
class PvPMgr : public Object {
public:
    static PvPMgr* Instance();  // made on first use

    std::string GetBattleBgm() const { return "bgm_pvp_btl"; }

private:
    static inline Ptr<PvPMgr> m_Instance;
};
