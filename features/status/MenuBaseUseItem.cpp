#include "features/status/MenuBaseUseItem.h"

#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "features/deck/OpenPotentialAbilityCom.h"
#include "features/events/NetScoutArenaCache.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/home/UserItemAccess.h"
#include "features/pvp/PvPMgr.h"
#include "features/status/MenuBaseUseItemForm.h"
#include "features/status/RecoveryComs.h"
#include "ui/Ask.h"

namespace {
// The arenas' states hear the new figures from here.
template <class Manager, class Reply>
void SetCost(Manager& manager, const Reply& reply) {
    manager.m_BattleCost = reply.cost, manager.m_MaxBattleCost = reply.maxCost;
    if (reply.cost >= reply.maxCost) manager.m_CostRecoveryTime = reply.costUpdDt;
}
}  // namespace

void MenuBaseUseItem::ResInsert() {
    m_Res = ResCreate<MenuBaseUseItemRes>();
    MenuHomeBase::ResInsert();
}

void MenuBaseUseItem::Close() {
    if (m_Form) m_Form->Close();
}
void MenuBaseUseItem::Finish(const Task& task) {
    if (task) task();
    m_Form->ItemUsed = true;
    if (m_Form->Argument.AfterUseItemAction) m_Form->Argument.AfterUseItemAction();
    if (m_Form->NeedPoint >= 1 && m_Form->Argument.GetNowValue() >= m_Form->NeedPoint) m_Form->Close();
}

template <class Com, class Apply>
void MenuBaseUseItem::Bind(int32_t message, int32_t stoneCount, Apply apply) {
    const auto send = [self = Ref<MenuBaseUseItem>(this), message, apply](int32_t kind, int32_t item, int32_t count,
                                                                          const Task& task) {
        if (!self) return;
        auto com = self->ComCreate<Com>();
        com->SetSendData(kind, item, count);
        com->onSucceeded = [self, message, apply, kind, item, count, task](auto& reply) {
            if (!self) return;
            apply(reply);
            const int32_t max = self->m_Form->Argument.GetMaxValue();
            const auto& type = UseItemKind::Of(self->m_Form->Argument.UseType);
            Tell(ComMes(message, {kind == Com::eKind::ITEM ? type.Amount(item, max) * count : max}));
            self->Finish(task);
        };
    };
    m_Form->NetUseItemAccess = [send](int32_t item, int32_t count, int16_t, const Task& task) {
        send(Com::eKind::ITEM, item, count, task);
    };
    m_Form->NetUseDiamondAccess = [send, stoneCount](const Task& task) {
        send(Com::eKind::DIAMOND, 0, stoneCount, task);
    };
}

void MenuBaseUseItem::FormInsert() {
    m_Form = FormCreate<MenuBaseUseItemForm>();
    m_Form->SetResBase(m_Res);
    if (!m_Stack) return;
    auto& form = *m_Form;
    form.NeedPoint = m_Stack->m_NeedPoint;
    form.Caption0 = m_Stack->m_Caption0, form.Caption1 = m_Stack->m_Caption1;
    form.GetItemSuccess = m_Stack->m_GetItemSuccess, form.closeAction = m_Stack->_closeAction;
    form.Argument = m_Stack->m_Argument;

    Ref<MenuBaseUseItem> self = this;
    constexpr auto nothing = [](auto&) {};
    switch (form.Argument.UseType) {
        case eUseType::STAMINA:
            Bind<QuestRecoverQuestPointCom>(366, 0, nothing);
            form.NetUseItemAccess = [self](int32_t item, int32_t count, int16_t type, const Task& task) {
                if (self)
                    self->ComCreate<UserItemUseUserItemCom>()->SetUseItemData(item, count, type, [self, task] {
                        if (self) self->Finish(task);
                    });
            };
            break;
        case eUseType::RAID:
            Bind<MenuRaidBtlRecoveryRaidCom>(372, 0, nothing);
            break;
        case eUseType::PVP:
            Bind<PvpRecoveryCostCom>(372, 0, [](auto& reply) { SetCost(*PvPMgr::Instance(), reply); });
            break;
        case eUseType::TOWER:
            Bind<TowerCostRecoveryCom>(2618, 0, nothing);
            break;
        case eUseType::SCOUT_ARENA_STAMINA:
            Bind<ScoutArenaRecoveryCostCom>(2618, GameDefine::ScoutArenaStaminaMagicStone(),
                                            [](auto& reply) { SetCost(*ScoutArenaMgr::Instance(), reply); });
            break;
        case eUseType::SCOUT_ARENA_GUILD_BUFF:
            Bind<ScoutArenaExecGuildBuffCom>(2684, GameDefine::ScoutArenaGuildBuffMagicStone(), [self](auto& reply) {
                auto* cache = NetScoutArenaCache::Instance();
                if (reply.guildBuffList.empty() || !cache) return;
                cache->SetGuildBuff(reply.guildBuffList[0]);
                self->m_Form->Argument.Param = cache->m_ExecBuffFlg;
            });
            break;
        case eUseType::VIP:
            form.NetUseItemAccess = [self](int32_t item, int32_t, int16_t, const Task&) {
                if (self) self->ComCreate<UseVipPassCom>()->SetParams(item, self->m_Form->Argument.AfterUseItemAction);
            };
            break;
        case eUseType::RELEASE_EQUIP_POTENTIAL:
            form.NetOpenPotentialAbilityAccess = [self](int64_t equip, int32_t item, std::vector<int16_t> slots) {
                if (self)
                    self->ComCreate<OpenPotentialAbilityCom>()->SetParams(equip, item, std::move(slots), [self] {
                        if (!self) return;
                        self->m_Form->ItemUsed = true;
                        if (self->m_Form->Argument.AfterUseItemAction) self->m_Form->Argument.AfterUseItemAction();
                        self->m_Form->Close();
                    });
            };
            break;
        default:
            break;  // the shrine sells, and a material's number only goes back to the opener
    }
}
