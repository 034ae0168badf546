#pragma once
#include "net/CommandCom.h"
#include "net/commands/Common.h"
#include "net/commands/Pvp.h"
#include "net/commands/ScoutArena.h"

// The requests of both arenas' screens. What a command does not claim leads to the error page.

// The screen itself tells what it claims.
template <class C>
class QuietCom : public CommandCom<C> {
public:
    QuietCom() { this->m_TellsRefusal = false; }
};

// The start of a fight against somebody chosen, who may have changed his deck meanwhile.
using PvpBattleStartCom = QuietCom<NetPvpStartPvpBattle>;
using ScoutArenaBattleStartCom = QuietCom<NetScoutArenaStartBattle>;

using PvpRandomBattleCom = CommandCom<NetPvpStartPvpRandomBattle>;
using PvpResetOpListCom = CommandCom<NetPvpResetOpponentList>;
using ScoutArenaResetOpListCom = CommandCom<NetScoutArenaOpponentList>;
using PvPCommonListCom = CommandCom<NetCommonGetCommonList>;
using PvpDeckEditCom = CommandCom<NetPvpEditPvpCorps>;
using ScoutArenaDeckEditCom = CommandCom<NetScoutArenaEditCorps>;
using InterceptLogWindowCom = CommandCom<NetPvpGetDefenseLog>;
using ScoutArenaInterceptLogWindowCom = CommandCom<NetScoutArenaGetDefenseLog>;
using PvPRankingCom = CommandCom<NetPvpGetPvpRankingList>;
using PvPRankingHistoryCom = CommandCom<NetPvpGetPvpHistoryList>;

// The arena itself, which may be closed just now.
class PvpTopCom : public QuietCom<NetPvpGetPvpInfo> {};
