#include "data/player/ScoutArenaGameUser.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/player/CardPool.h"
#include "data/player/OwnerCorps.h"
#include "framework/util/OfPlayer.h"

std::vector<OwnerChara> ScoutArenaGameUser::m_OwnerChara = MakePool<OwnerChara>(OWNER_CHARA_MAX);
std::vector<GameCardDataAdapter> ScoutArenaGameUser::m_OwnerCardData = MakeCards(m_OwnerChara);
int32_t ScoutArenaGameUser::m_SelectCorpsNo, ScoutArenaGameUser::m_SelectScoutArenaRaidCorpsNo,
    ScoutArenaGameUser::m_SelectScoutArenaInterCeptCorpsNo;
SharedList<EventCharaList> ScoutArenaGameUser::m_EventCharaList;

GameOwnerScoutArenaCorps& ScoutArenaGameUser::ScoutArenaCorps() {
    static GameOwnerScoutArenaCorps corps;
    return corps;
}

namespace {
CardPool& Cards() {
    static CardPool pool(ScoutArenaGameUser::m_OwnerChara, ScoutArenaGameUser::m_OwnerCardData);
    return pool;
}
}  // namespace

GameCardDataAdapter* ScoutArenaGameUser::GetOwnerCharaOrNull(int32_t list_id) { return Cards().AtOrNull(list_id); }
GameCardDataAdapter* ScoutArenaGameUser::GetOwnerChara(int32_t list_id) {
    return Cards().OrFirst(GetOwnerCharaOrNull(list_id));
}
GameCardDataAdapter* ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(int64_t dbid) { return Cards().FromDbId(dbid); }
GameCardDataAdapter* ScoutArenaGameUser::GetOwnerCharaFromDbId(int64_t dbid) {
    return Cards().OrFirst(Cards().FromDbId(dbid));
}
int32_t ScoutArenaGameUser::GetHaveCharaNum() { return Cards().HaveNum(); }
std::vector<GameCardDataAdapter*> ScoutArenaGameUser::GetOwnerCharaAll() { return Cards().All(); }

bool ScoutArenaGameUser::ChkEventCharaId(int32_t chara_id) {
    return m_EventCharaList && std::any_of(m_EventCharaList->begin(), m_EventCharaList->end(),
                                           [&](auto& chara) { return chara.mCharaId == chara_id; });
}
int32_t ScoutArenaGameUser::GetOwnerCharaNumFromDbId(int32_t DbId) {
    return static_cast<int32_t>(GetSameCharaOwnerCharaIdListFromId(DbId).size());
}
std::vector<int64_t> ScoutArenaGameUser::GetSameCharaOwnerCharaDbIdListFromDbId(int64_t dbid) {
    if (dbid < 0) return {};
    return Cards().SameChara(GetOwnerCharaFromDbId(dbid)->POwnerChara()->GetMasterParam(ParamChara::DATA_ID), dbid);
}
std::vector<int64_t> ScoutArenaGameUser::GetSameCharaOwnerCharaIdListFromId(int32_t charaId) {
    return charaId < 0 ? std::vector<int64_t>() : Cards().SameChara(charaId, -1);
}

void ScoutArenaGameUser::SetParamCharaAccess(const ReplyList<UserCharaList>& list) { Cards().Fill(list); }
void ScoutArenaGameUser::SetOwnerCharaClearAll() { Cards().ClearAll(); }
static const PlayerHook s_Forget([](PlayerHook&) { ScoutArenaGameUser::Clear(); });
void ScoutArenaGameUser::Clear() {
    SetOwnerCharaClearAll();
    m_SelectCorpsNo = m_SelectScoutArenaRaidCorpsNo = m_SelectScoutArenaInterCeptCorpsNo = 0;
    if (m_EventCharaList) m_EventCharaList->clear();
}
