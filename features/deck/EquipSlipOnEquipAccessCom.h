#pragma once
#include "net/CommandCom.h"
#include "net/commands/UserEquip.h"

// Puts a character's weapon, armour and accessory on; 0 leaves a place empty.
class EquipSlipOnEquipAccessCom : public CommandCom<NetUserEquipSlipOnEquip> {
public:
    using Equips = std::array<int64_t, 3>;
    EquipSlipOnEquipAccessCom() { m_TellsRefusal = false; }
    // error: when the message about a refusal has been closed.
    void SetSendData(int64_t userChara_id, const Equips& userEquip_id, std::function<void()> task,
                     std::function<void()> error);
    bool IsReady() override { return !m_Tells && CommandCom::IsReady(); }

protected:
    void OnSucceeded() override;
    std::function<void()> m_Task;
    bool m_Tells = false;  // why it was refused
};
