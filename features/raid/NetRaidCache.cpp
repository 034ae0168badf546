#include "features/raid/NetRaidCache.h"

#include <algorithm>

#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerRaidCorps.h"
#include "features/raid/RaidTopMenu.h"
#include "features/shop/MenuMiniShop.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"

void NetRaidCache::Create() { MakeKept("NetRaidCache"); }
void NetRaidCache::Update() { m_Stamina.Recover(GameDefine::raidPointRecoverySec()); }

// What others have done meanwhile; a purchase makes the application pause, too.
void NetRaidCache::OnPause(bool paused) {
    if (!paused && !MenuMan::FindStackType<MenuMiniShopStack>()) RaidTopMenu::Reload();
}

void NetRaidCache::RenewEventList(const ReplyList<RaidEventList>& events) {
    m_raidEvent = events.empty() ? nullptr : std::make_shared<RaidEventList>(events[0]);
    m_reliefRaidBossListList.clear();
    m_Stamina = {}, m_Selected = {};
    const auto* event = raidEventList();
    if (!event) return;
    m_Stamina = {event->bp, event->bpMax, event->bpUpdDt};
    Update();
    for (auto* bosses : {&event->bossList, &event->bossRescueList})
        m_reliefRaidBossListList.insert(m_reliefRaidBossListList.end(), bosses->begin(), bosses->end());
    if (!m_reliefRaidBossListList.empty()) m_Selected = IdOf(m_reliefRaidBossListList.front());
}

void NetRaidCache::Renew(const NetRaidGetRaidEventList::DecodeData& reply) {
    RenewEventList(reply.raidEventList);
    GameUser::RaidCorps().SetCorps(reply.raidCorpsList);
    m_rankingRewardList = reply.rankingRewardList, m_arrivalRewardList = reply.arrivalRewardList;
    m_killRewardList = reply.killRewardList, m_dramaIdList = reply.dramaIdList;
    m_bossLevelList = reply.bossLevelList, m_reserveUnitList = reply.rsvUnitList;
    m_bossMaxLevel = reply.bossMaxLevel;
}
void NetRaidCache::Renew(const NetRaidStartRaid::DecodeData& reply) {
    RenewEventList(reply.raidEventList);
    GameUser::SetItemParamAccess(reply.userItemList);
}
void NetRaidCache::Renew(const NetRaidBossLevelUp::DecodeData& reply) {
    m_bossLevelList = reply.bossLevelList;
    RenewEventList(reply.raidEventList);
    GameUser::SetItemParamAccess(reply.userItemList);
}
void NetRaidCache::Renew(const NetRaidGetRaidCombatLog::DecodeData& reply) {
    m_combatLogList = reply.combatLogList;
    std::ranges::stable_sort(m_combatLogList, std::greater(), [](auto& fight) {
        return DateTimeExtension::isDefaultValue(fight.beatDt) ? fight.entryDt : fight.beatDt;
    });
}
void NetRaidCache::Renew(const NetRaidGetRaidResultList::DecodeData& reply) {
    m_raidResultListList = reply.raidResultList;
    ApplyReply(reply);
}

// --- The event

bool NetRaidCache::raidEventList_IsClose() {
    const auto* event = raidEventList();
    return !event || GameClock::ServerNow() > event->eventEndDt;
}
int32_t NetRaidCache::currentPoint() {
    const auto* event = raidEventList();
    return event ? GameUser::GetOwnerItemNumFromDbId(event->pointItemId) : 0;
}
int32_t NetRaidCache::GetBossImageId2(int32_t imageId) {
    if (const auto* event = raidEventList())
        for (auto& image : event->bossImageList)
            if (image.imageId == imageId) return image.imageId2;
    return 0;
}
int32_t NetRaidCache::bossLevel() const {
    for (auto& level : m_bossLevelList)
        if (level.rarity == NetRaid::eBossRarity::SSR) return level.bossLevel;
    return 1;
}

std::vector<NetRaid::CallBossItem> NetRaidCache::callBossItemList() const {
    std::vector<NetRaid::CallBossItem> items;
    const auto* event = raidEventList();
    if (!event) return items;
    using Rarity = NetRaid::eBossRarity;
    for (auto [rarity, id] : {std::pair{Rarity::R, event->bossItemId1},
                              {Rarity::SR, event->bossItemId2},
                              {Rarity::SSR, event->bossItemId3}})
        if (auto* item = GameParam::GetItemFromDataIdOrNull(id))
            items.push_back({rarity, id, item->m_Param[ParamItem::PICTURE_ID], item->m_Name});
    return items;
}
int32_t NetRaidCache::boosItemCount() const {
    const auto* event = raidEventList();
    if (!event) return 0;
    return GameUser::GetOwnerItemNumFromDbId(event->bossItemId1) +
           GameUser::GetOwnerItemNumFromDbId(event->bossItemId2) +
           GameUser::GetOwnerItemNumFromDbId(event->bossItemId3);
}

// --- Bosses

const RaidBossList* NetRaidCache::raidUserBossList() const {
    const auto own = std::ranges::find(m_reliefRaidBossListList, GameUser::m_UserId, &RaidBossList::findUserId);
    return own == m_reliefRaidBossListList.end() ? nullptr : &*own;
}
const RaidBossList* NetRaidCache::Find(NetRaid::BossId id) const {
    const auto found = std::ranges::find(m_reliefRaidBossListList, id, IdOf);
    return found == m_reliefRaidBossListList.end() ? nullptr : &*found;
}
