#include "features/status/UseItemKinds.h"

#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "features/events/NetScoutArenaCache.h"

UseItemKind UseItemKind::Of(MenuUseItemStackTypes::eUseType type) {
    using Type = MenuUseItemStackTypes::eUseType;
    switch (type) {
        case Type::STAMINA:
            return {18, 999, {7, 8, 9, 10, STONES, 124}, [] { return GameDefine::RecoverQPNeedMagicStone(); }};
        case Type::RAID:
            return {19, 999, {132, 134, STONES}, [] { return GameDefine::RaidRecoverMagicStone(); }, eWorth::PERCENT};
        case Type::PVP:
            return {.nameMessage = 19, .cap = 999, .items = {280, 279}, .worth = eWorth::PERCENT};
        case Type::TOWER:
            return {21, 999, {342, 343, 344, 345, STONES}, [] { return GameDefine::TowerRecoverMagicStone(); }};
        case Type::RELEASE_EQUIP_POTENTIAL:
            return {22, 999, {}};
        case Type::SCOUT_ARENA_STAMINA:
            return {21, 999, {342, 343, 344, 345, STONES}, [] { return GameDefine::ScoutArenaStaminaMagicStone(); }};
        case Type::SCOUT_ARENA_GUILD_BUFF: {
            auto* cache = NetScoutArenaCache::Instance();
            return {2685, cache ? cache->m_Members : 0, {GameDefine::ScoutArenaGuildBuffUseItemId1(), STONES}, [] {
                        return GameDefine::ScoutArenaGuildBuffMagicStone();
                    }};
        }
        case Type::EQUIP_STENGHTEN_ITEM:
            return {22, 0, {}};
        default:
            return {};
    }
}

std::string UseItemKind::Name() const { return nameMessage ? GameMessage::GetComMes(nameMessage) : std::string(); }

int32_t UseItemKind::Amount(int32_t itemId, int32_t max) const {
    auto* item = GameParam::GetItemFromDataIdOrNull(itemId);
    if (worth == eWorth::PERCENT)
        return item ? ToInt(static_cast<float>(item->GetParam(ParamItem::EFFICACY2)) * 0.01f * static_cast<float>(max))
                    : 0;
    const int32_t points = item ? item->GetParam(ParamItem::EFFICACY1) : 0;
    return points ? points : max;
}

int32_t UseItemKind::Limit(int32_t itemId, int32_t now, int32_t max) const {
    const int32_t amount = Amount(itemId, max);
    return amount > 0 ? (cap - now) / amount : 0;
}
