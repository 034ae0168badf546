#include "battle/net/PvpResultCom.h"

#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/net/BtlNetPvPEndAccess.h"
#include "features/pvp/PvPMgr.h"

namespace {
template <class Result, class Data>
void Keep(std::shared_ptr<Result>& result, const Data& data) {
    if (!result) result = std::make_shared<Result>();
    result->data = data;
}
}  // namespace

Ptr<LegionAccessBase> PvpResultCom::CreateAccessBase() {
    auto access = New<BtlNetPvPEndAccess>();
    access->m_OnContCompleted = [this](GameNetPostBase& command) {
        m_DecodeData = static_cast<NetPvpEndPvpBattle&>(command).data;
        Keep(GameBattle::PvPBattleResultData, m_DecodeData);
        auto& arena = *PvPMgr::Instance();
        arena.m_DefeatFlag = m_DecodeData.defeatFlag == 1;
        arena.m_DefeatNum = m_DecodeData.defeatNum, arena.m_DefeatPt = m_DecodeData.defeatPt;
    };
    return access;
}

Ptr<LegionAccessBase> ScoutArenaResultCom::CreateAccessBase() {
    auto access = New<BtlNetScoutArenaEndAccess>();
    access->m_OnContCompleted = [this](GameNetPostBase& command) {
        m_DecodeData = static_cast<NetScoutArenaEndBattle&>(command).data;
        Keep(GameBattle::ScoutArenaBattleResultData, m_DecodeData);
    };
    return access;
}
