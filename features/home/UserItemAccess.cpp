#include "features/home/UserItemAccess.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/status/UseItemKinds.h"
#include "net/ApplyReply.h"
#include "ui/GameUiDialogMain.h"

namespace {
std::string Effect(int32_t itemId, int32_t count, int32_t type) {
    const auto raised = [&](int32_t message, int32_t most) {
        auto* item = GameParam::GetItemFromDataIdOrNull(itemId);
        const int32_t amount = item ? item->GetParam(ParamItem::EFFICACY1) * count : 0;
        return ComMes(message, {amount, most - amount, most});
    };
    switch (type) {
        case 0: {
            const auto kind = UseItemKind::Of(MenuUseItemStackTypes::eUseType::STAMINA);
            return ComMes(common_ItemUseMessage002, {kind.Amount(itemId, GameUser::m_MaxStamina) * count});
        }
        case 1:
            return raised(367, GameUser::m_MaxStamina);
        case 2:
            return raised(368, GameUser::m_MaxBP);
        default:
            return {};
    }
}
}  // namespace

UserItemUseUserItemAccess::UserItemUseUserItemAccess(int32_t itemId, int32_t count, int32_t type,
                                                     std::function<void()> task)
    : Access({.itemId = itemId, .count = count, .useType = static_cast<int16_t>(type)},
             [itemId, count, type, task = std::move(task)](NetUserItemUseUserItem& command) {
                 ApplyReply(command.data);
                 const std::string message = Effect(itemId, count, type);
                 if (!message.empty())
                     GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, message);
                 if (task) task();
             }) {}

UserItemGetUserItemListAccess::UserItemGetUserItemListAccess() : Access({}, [](NetUserItemGetUserItemList&) {}) {}

void UserItemUseUserItemCom::SetUseItemData(int32_t itemId, int32_t useCount, int32_t useType,
                                            std::function<void()> task) {
    m_ItemId = itemId, m_UseCount = useCount, m_UseType = useType, m_Task = std::move(task);
}
Ptr<GameNetStepBase> UserItemUseUserItemCom::CreateAccess() {
    return New<UserItemUseUserItemAccess>(m_ItemId, m_UseCount, m_UseType, m_Task);
}
