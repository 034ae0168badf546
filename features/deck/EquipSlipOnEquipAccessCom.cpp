#include "features/deck/EquipSlipOnEquipAccessCom.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "net/ApplyReply.h"
#include "net/Refusal.h"
#include "ui/Ask.h"

namespace {
struct Refusal {
    int32_t code, message;
};
constexpr Refusal REFUSALS[] = {{eRefusal::WORN_BY_OTHER, 415},
                                {eRefusal::NOT_WEARABLE, 414},
                                {eRefusal::EQUIP_STAYS, 1893},
                                {eRefusal::IN_WAR, 1262},
                                {eRefusal::NOT_PUT_ON, 413}};
}  // namespace

void EquipSlipOnEquipAccessCom::SetSendData(int64_t userChara_id, const Equips& userEquip_id,
                                            std::function<void()> task, std::function<void()> error) {
    m_Keys = {.userCharacterId = userChara_id,
              .weaponUserEquipId = userEquip_id[0],
              .protectUserEquipId = userEquip_id[1],
              .accessoryUserEquipId = userEquip_id[2]};
    m_Task = std::move(task);
    onFailed = [this, error = std::move(error)] {
        const auto* row = std::ranges::find(REFUSALS, m_ErrorCode, &Refusal::code);
        if (row == std::end(REFUSALS)) return error ? error() : void();
        m_Tells = true;
        Ask({.text = ComMes(row->message), .buttons = eAsk::OK}, this, [this, error] {
            m_Tells = false;
            if (error) error();
        });
    };
}

void EquipSlipOnEquipAccessCom::OnSucceeded() {
    ApplyReply(m_DecodeData);
    if (m_Task) m_Task();
    CommandCom::OnSucceeded();
}
