#include "features/shop/ShopLineups.h"

#include <algorithm>

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "ui/home/HomeUtil.h"

namespace {
using Goods = MenuShop2Types::eVipGoods;
constexpr int32_t BUY_MAX = 999;

template <class List>
void Number(List& list) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i]) list[i]->listIndex = static_cast<int32_t>(i);
}

// What both kinds of entries have in common.
template <class To, class From>
std::shared_ptr<To> Convert(const From& from) {
    auto to = std::make_shared<To>();
    to->shopKind = from.shopKind, to->shopLineupId = from.shopLineupId, to->shopLineupNo = from.shopLineupNo;
    to->shopLineupName = from.shopLineupName, to->shopLineupDesc = from.shopLineupDesc;
    to->iconId = from.iconId, to->price = from.price;
    to->showEndDate = from.showEndDate, to->endDate = from.endDate;
    to->limitedType = from.limitedType;
    // Whoever has paid on two devices has more than the limit.
    to->remainingCount = from.limitedCount != 0 ? std::max(from.limitedCount - from.buyCount, 0) : -1;
    to->vipGoodsType = from.vipGoodsType, to->saleType = from.saleType, to->orderNo = from.orderNo;
    to->buyFlag = from.buyFlag;
    for (auto& item : from.setItems) to->setItems.push_back({item.rewardKind, item.rewardValue, item.rewardCount});
    return to;
}
// What is paid with anything but money.
template <class From>
std::shared_ptr<MenuShop2Types::sShopList> ConvertOffer(const From& from) {
    auto to = Convert<MenuShop2Types::sShopList>(from);
    to->priceType = from.priceType, to->useItemId = from.useItemId;
    to->rewardKind = from.rewardKind, to->rewardValue = from.rewardValue, to->rewardCount = from.rewardCount;
    return to;
}
}  // namespace

ShopLineups::ShopList ShopLineups::Kept(const ReplyList<Reply::sShopList>& lineup, eShopKind kind) {
    ShopList list;
    for (auto& from : lineup) {
        auto entry = ConvertOffer(from);
        if (kind != eShopKind::VIP) entry->possessionFlg = from.possessionFlg;
        list.push_back(std::move(entry));
    }
    if (kind == eShopKind::VIP) {
        std::ranges::stable_sort(list, std::greater(),
                                 [](auto& entry) { return std::pair(entry->vipGoodsType, entry->orderNo); });
        for (size_t i = 0; i < list.size(); ++i)
            if (list[i] && list[i]->vipGoodsType == Goods::BANNER)
                list.insert(list.begin() + static_cast<ptrdiff_t>(i) + 1, nullptr);
    }
    Number(list);
    return list;
}

ShopLineups::ShopList ShopLineups::Kept(const ReplyList<NetShrineGetShrineTop::sShopList>& lineup) {
    ShopList list;
    for (auto& from : lineup) list.push_back(ConvertOffer(from));
    Number(list);
    return list;
}

ShopLineups::ChargeList ShopLineups::Kept(const ReplyList<Reply::sChargeList>& lineup) {
    ChargeList list;
    for (auto& from : lineup) {
        auto entry = Convert<sChargeList>(from);
        entry->goodsId = from.goodsId, entry->magicStone = from.magicStone, entry->magicStoneFree = from.magicStoneFree;
        entry->availableData = from.availableData, entry->vipEffectDay = from.vipEffectDay;
        entry->vipFlag = from.vipType == 1, entry->couponFlag = !from.couponItems.empty();
        entry->couponActiveFlg = from.couponActiveFlg == 1, entry->limitedCount = from.limitCount;
        if (entry->couponFlag)
            list.insert(list.begin(), {std::move(entry), nullptr});
        else if (entry->vipGoodsType != 0 || entry->limitedType != eLimitedType::ONCE || entry->remainingCount > 0)
            list.push_back(std::move(entry));
    }
    Number(list);
    return list;
}

ShopLineups::ChargeList ShopLineups::WithOfferWall(ChargeList list) {
    auto entry = std::make_shared<sChargeList>();
    entry->shopKind = 1;
    entry->shopLineupId = entry->shopLineupNo = entry->orderNo = 999;
    entry->shopLineupName = ComMes(common_ShopNoahText001);
    entry->iconId = 8;
    list.push_back(std::move(entry));
    Number(list);
    return list;
}
ShopLineups::ChargeList ShopLineups::OnlyStones(ChargeList list) {
    std::erase_if(list, [](auto& entry) { return !entry || entry->couponFlag || entry->vipGoodsType != Goods::NONE; });
    Number(list);
    return list;
}

DateTime ShopLineups::Birthday(const std::string& birthDate) {
    return DateTime::Parse(birthDate, "yyyyMMdd").value_or(DateTime());
}

ShopLayoutFormTypes::eSaleType ShopLineups::SaleMark(const ShopList& list) {
    using Mark = ShopLayoutFormTypes::eSaleType;
    for (auto& entry : list)
        if (entry && entry->saleType >= 1 && entry->saleType <= 3)
            return entry->saleType == 1 ? Mark::SALE : Mark::LIMIT;
    return Mark::NONE;
}

void ShopLineups::OrderByEnd(Kinds& kinds, const std::function<const ShopList&(eShopKind)>& listOf) {
    std::ranges::stable_sort(kinds, {}, [&](eShopKind kind) { return listOf(kind).front()->endDate; });
}

// --- Prices

int32_t ShopLineups::Currency(int32_t priceType) {
    static constexpr int32_t NetShopPriceType[] = {-1, eRewardKind::MAG_STONE, eRewardKind::MONEY, eRewardKind::ITEM,
                                                   eRewardKind::TOKU};
    return priceType >= 0 && priceType < static_cast<int32_t>(std::size(NetShopPriceType)) ? NetShopPriceType[priceType]
                                                                                           : -1;
}

int64_t ShopLineups::Held(const sShopList& entry) {
    switch (entry.priceType) {
        case ePriceType::STONE:
            return GameUser::AllStone();
        case ePriceType::MONEY:
            return GameUser::m_Money;
        case ePriceType::ITEM:
            return HomeUtil::GetRewardNumNow(eRewardKind::ITEM, entry.useItemId);
        case ePriceType::TOKU:
            return GameUser::m_Toku;
        default:
            return 0;
    }
}
bool ShopLineups::IsEnableBuy(const sShopList& entry) {
    return Currency(entry.priceType) >= 0 && Held(entry) >= entry.price;
}
int32_t ShopLineups::BuyMax(const sShopList& entry, int64_t held) {
    int64_t most = BUY_MAX;
    if (Currency(entry.priceType) >= 0) most = entry.price > 0 ? std::max<int64_t>(held, 0) / entry.price : 0;
    if (entry.remainingCount >= 0) most = std::min<int64_t>(most, entry.remainingCount);
    return static_cast<int32_t>(std::min<int64_t>(most, INT32_MAX));
}

std::vector<ShopLineups::HaveItem> ShopLineups::Currencies(const ShopList& list) {
    constexpr size_t HAVE_ITEM_DISP_NUM = 3;
    std::vector<HaveItem> found;
    for (auto& entry : list)
        if (entry && std::ranges::find(found, entry->useItemId, &HaveItem::id) == found.end())
            found.push_back({Currency(entry->priceType), entry->useItemId});
    std::ranges::sort(found, std::greater(), &HaveItem::id);
    if (found.size() > HAVE_ITEM_DISP_NUM) found.resize(HAVE_ITEM_DISP_NUM);
    return found;
}
