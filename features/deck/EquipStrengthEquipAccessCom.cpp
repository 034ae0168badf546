#include "features/deck/EquipStrengthEquipAccessCom.h"

#include "net/ApplyReply.h"

void EquipStrengthEquipAccessCom::SetSendData(int64_t userEquipId, Ids equipIds, Ids itemIds, Ids itemCounts,
                                              std::function<void()> task) {
    m_Keys = {userEquipId, std::move(equipIds), std::move(itemIds), std::move(itemCounts)};
    m_Task = std::move(task);
}
Ptr<GameNetStepBase> EquipStrengthEquipAccessCom::CreateAccess() {
    return New<Access<NetUserEquipStrengthEquip>>(m_Keys, [task = m_Task](NetUserEquipStrengthEquip& command) {
        ApplyReply(command.data);
        if (task) task();
    });
}
