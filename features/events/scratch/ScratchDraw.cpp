#include "features/events/scratch/ScratchDraw.h"

#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "features/events/MenuStackEventScratchGame.h"
#include "features/events/NetScratchGameCache.h"
#include "framework/screen/MenuMan.h"
#include "ui/MenuUseItemGaugeWindowStack.h"

using Window = MenuUseItemGaugeWindowStack;

ScratchDraw::Price ScratchDraw::PriceOf(const UserQuestOpList& event, bool gold) {
    return gold ? Price{event.itemId2, NEEED_GOLD_TICKET_NUM} : Price{event.itemId1, NEEED_SILVER_TICKET_NUM};
}
bool ScratchDraw::CanPay(const UserQuestOpList& event, bool gold) {
    const Price price = PriceOf(event, gold);
    return GameUser::GetOwnerItemNumFromDbId(price.item) >= price.count;
}

void ScratchDraw::Open(const UserQuestOpList& event, bool gold, std::function<void()> drawn,
                       std::function<void()> closed) {
    using Stack = MenuStackEventScratchGame;
    const Price price = PriceOf(event, gold);
    Stack::m_ScratchType = gold ? Stack::eScratchType::GOLD : Stack::eScratchType::SILVER;
    auto* cache = NetScratchGameCache::Instance();
    cache->m_ScratchGReq = gold, cache->m_UseNeedNum = price.count;
    cache->m_ItemId3 = event.itemId3, cache->m_ScratchPoint = event.scratchPoint;
    cache->m_PrevScratchPoint = GameUser::GetOwnerItemNumFromDbId(event.itemId3);
    const int32_t tickets = GameUser::GetOwnerItemNumFromDbId(price.item);
    const DateTime end = event.eventEndDt;
    const auto pop = [](std::function<void()> then) {
        return [then = std::move(then)] {
            if (auto stack = MenuMan::FindStackType<Window>()) MenuMan::MenuStackPop(stack);
            then();
        };
    };
    MenuMan::MenuStackPush(
        New<Window>(Window::sArgument{.UseType = Window::eUseType::SCRATCH,
                                      .GetNowValue = [tickets] { return tickets; },
                                      .GetMaxValue = [] { return SCRATCH_MAX_EXEC_NUM; },
                                      .ItemKind = eRewardKind::ITEM,
                                      .ItemValue = price.item,
                                      .Param = price.count,
                                      .ParamList = {end.Month(), end.Day(), end.Hour(), end.Minute(), event.eventId},
                                      .ConfirmAction = pop(std::move(drawn)),
                                      .CloseAction = pop(std::move(closed))}));
}
