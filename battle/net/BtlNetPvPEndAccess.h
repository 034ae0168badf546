#pragma once
#include "net/CommandCom.h"
#include "net/commands/Pvp.h"
#include "net/commands/ScoutArena.h"

// The reports of battles between players, as PvpResultCom and ScoutArenaResultCom send them.
class BtlNetPvPEndAccess : public LegionAccessBase {
public:
    Ptr<GameNetPostBase> CreateNetPostBase() override;
};
class BtlNetScoutArenaEndAccess : public LegionAccessBase {
public:
    Ptr<GameNetPostBase> CreateNetPostBase() override;
};
