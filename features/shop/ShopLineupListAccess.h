#pragma once
#include "net/CommonAccess.h"
#include "net/commands/Shop.h"

// What the shop sells of one kind: fetched once and handed to whoever asked. It is asked for by the server's number of
// the kind and told with the game's (ShopLayoutFormTypes::eShopKind).
class ShopLineupListAccessCom : public CommonAccessCom {
public:
    using SetFunction = std::function<void(const NetShopGetShopLineupList::DecodeData& reply, int32_t kind)>;
    void SetShopKind(int32_t kind, int64_t guildId) { m_Kind = kind, m_GuildId = guildId; }
    SetFunction SetFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    int32_t m_Kind = 0;
    int64_t m_GuildId = 0;
};

class ShopLineupListAccessComStack : public MenuStackBase {
public:
    ShopLineupListAccessComStack(int32_t kind, ShopLineupListAccessCom::SetFunction setFunc)
        : ShopLineupListAccessComStack(kind, 0, std::move(setFunc)) {}
    ShopLineupListAccessComStack(int32_t kind, int64_t guildId, ShopLineupListAccessCom::SetFunction setFunc)
        : m_Kind(kind), m_GuildId(guildId), m_SetFunc(std::move(setFunc)) {}
    void ComInsert() override;
    void MenuInsert() override;

private:
    int32_t m_Kind;
    int64_t m_GuildId;
    ShopLineupListAccessCom::SetFunction m_SetFunc;
};
