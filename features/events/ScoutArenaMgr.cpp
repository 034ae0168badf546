#include "features/events/ScoutArenaMgr.h"

#include <algorithm>

#include "data/GameDefine.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/ScoutArenaGameUser.h"
#include "features/cards/MenuListStack.h"
#include "features/events/NetScoutArenaCache.h"
#include "features/shop/MenuShop2Types.h"

namespace {
CorpsData& Corps(GameOwnerScoutArenaCorps::DeckType type, int32_t no) {
    return ScoutArenaGameUser::ScoutArenaCorps()
        .CorpsList()[type]
        .CorpsList()[static_cast<size_t>(std::clamp(no, 0, PvpDecks::CORPS_LIST_MAX - 1))];
}
}  // namespace

ScoutArenaMgr* ScoutArenaMgr::Instance() {
    if (!m_Instance) m_Instance = New<ScoutArenaMgr>();
    return m_Instance;
}

void ScoutArenaMgr::SetNetScoutArenaInfo(bool recover_flg) {
    auto* cache = NetScoutArenaCache::Instance();
    if (!cache) return;
    const auto& reply = cache->m_Reply;
    SetCost(reply.cost, reply.maxCost, reply.costUpdDt, GameDefine::ScoutArenaStaminaRecoverySec());
    SetGuildBuff();
    m_ResetOpListTime = reply.opUpdDt;
    if (!recover_flg) ClearOpponent();
    ScoutArenaGameUser::ScoutArenaCorps().SetCorpsListAccess(reply.pvpCorpsList);
}
void ScoutArenaMgr::SetGuildBuff() {
    const auto& cache = *NetScoutArenaCache::Instance();
    m_AttackBonus = cache.m_AttackBonus, m_AttackBonusConst = cache.m_AttackBonusConst;
    m_DefenseBonus = cache.m_DefenseBonus, m_DefenseBonusConst = cache.m_DefenseBonusConst;
    m_CriticalBonus = cache.m_CriticalBonus, m_CriticalBonusConst = cache.m_CriticalBonusConst;
    m_BSCTBonus = cache.m_BSCTBonus, m_BSCTBonusConst = cache.m_BSCTBonusConst;
}

bool ScoutArenaMgr::IsOverBattleCost() const {
    auto* cache = NetScoutArenaCache::Instance();
    return cache && m_BattleCost >= cache->m_Reply.attackCost;
}
CorpsData& ScoutArenaMgr::GetRaidCorpData() const {
    return Corps(GameOwnerScoutArenaCorps::DeckType::RAID, ScoutArenaGameUser::m_SelectScoutArenaRaidCorpsNo);
}
CorpsData& ScoutArenaMgr::GetInterceptCorpData() const {
    return Corps(GameOwnerScoutArenaCorps::DeckType::INTERCEPT, ScoutArenaGameUser::m_SelectScoutArenaInterCeptCorpsNo);
}
bool ScoutArenaMgr::HasFighters() const {
    return std::ranges::any_of(GetRaidCorpData().m_CharaDbId, [](int64_t id) { return id > 0; });
}
int32_t ScoutArenaMgr::GetLeadeSpineId() const {
    auto* card = ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(GetRaidCorpData().m_CharaDbId[0]);
    auto* master = card ? card->POwnerChara()->GetMasterParam() : nullptr;
    return master ? master->GetSpineNo() : 0;
}

void ScoutArenaMgr::SetArenaShopFlg(int32_t shopKind) {
    m_IsArenaShopTab = shopKind == ShopLayoutFormTypes::eShopKind::EVENT_07;
}

bool ScoutArenaMgr::IsCardFromArena() {
    auto* list = MenuListStack::NowArgument();
    return Instance()->IsCharaInfo || (list && list->use == CardList::eUseListType::SCOUTARENA_CORP);
}
