#pragma once
#include "net/CommonAccess.h"
#include "net/commands/Shop.h"

// Buys a thing for what the player has. The confirmation, on top of the screens, goes as soon as the server has
// answered; then the opener is told: with what he got, or with none when it was sold out.
class NetShopBuyShopLineupAccess : public GameNetStepBase {
public:
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, SOLD_OUT, NUM);
    using Keys = NetShopBuyShopLineup::Keys;
    using ShopLineupBuyComEnd = std::function<void(const ReplyList<NetShopBuyShopLineup::sRewardList>* rewardList)>;
    NetShopBuyShopLineupAccess(Keys keys, ShopLineupBuyComEnd endFunc)
        : m_Keys(keys), ShopLineupBuyComEndFunc(std::move(endFunc)) {}
    void InitStart() override;
    int32_t ContCompleted() override;
    void ContError(int32_t& status) override;

private:
    void End(const ReplyList<NetShopBuyShopLineup::sRewardList>* rewardList);
    Keys m_Keys;
    ShopLineupBuyComEnd ShopLineupBuyComEndFunc;
};

class ShopLineupBuyAccessCom : public CommonAccessCom {
public:
    void SetParam(NetShopBuyShopLineup::Keys keys) { m_Keys = keys; }
    NetShopBuyShopLineupAccess::ShopLineupBuyComEnd BuyComEndFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetShopBuyShopLineupAccess>(m_Keys, BuyComEndFunc); }
    NetShopBuyShopLineup::Keys m_Keys;
};
