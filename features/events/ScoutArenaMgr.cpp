#include "features/events/ScoutArenaMgr.h"

#include "features/cards/MenuListStack.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/util/OfPlayer.h"

ScoutArenaMgr* ScoutArenaMgr::Instance() {
    static const PlayerHook forget([] { m_Instance = nullptr; });
    if (!m_Instance) m_Instance = New<ScoutArenaMgr>();
    return m_Instance;
}
void ScoutArenaMgr::SetNetScoutArenaInfo(bool) { NotBuilt("ScoutArenaMgr::SetNetScoutArenaInfo"); }

void ScoutArenaMgr::SetArenaShopFlg(int32_t shopKind) {
    m_IsArenaShopTab = shopKind == ShopLayoutFormTypes::eShopKind::EVENT_07;
}

bool ScoutArenaMgr::IsCardFromArena() {
    const auto& list = MenuListStack::NowArgument;
    return Instance()->IsCharaInfo ||
           (list && list->m_UseTabType == MenuListStack::eUseTabType::SCOUT_ARENA_UNIT_ONLY_MULTI);
}
