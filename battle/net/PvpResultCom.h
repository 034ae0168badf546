#pragma once
#include "net/CommandCom.h"
#include "net/commands/Pvp.h"
#include "net/commands/ScoutArena.h"

// Report a battle between players and keep the reply for the screen that tells what came of it.
class PvpResultCom : public PvPComBase<NetPvpEndPvpBattle::DecodeData> {
public:
    Ptr<LegionAccessBase> CreateAccessBase() override;
};
class ScoutArenaResultCom : public LegionComBase<NetScoutArenaEndBattle::DecodeData> {
public:
    Ptr<LegionAccessBase> CreateAccessBase() override;
};
