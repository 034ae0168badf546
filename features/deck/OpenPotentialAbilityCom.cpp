#include "features/deck/OpenPotentialAbilityCom.h"

#include "data/player/OwnerEquip.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "net/ApplyReply.h"
#include "net/commands/UserEquip.h"

void OpenPotentialAbilityCom::SetParams(int64_t userEquipId, int32_t itemId, std::vector<int16_t> drawSlotFlgList,
                                        std::function<void()> task) {
    _userEquipId = userEquipId, _itemId = itemId;
    _drawSlotFlgList = std::move(drawSlotFlgList), _finishAction = std::move(task);
}

Ptr<GameNetStepBase> OpenPotentialAbilityCom::CreateAccess() {
    return New<Access<NetUserEquipOpenPotentialAbility>>(
        NetUserEquipOpenPotentialAbility::Keys{_userEquipId, _itemId, _drawSlotFlgList},
        [id = _userEquipId, task = _finishAction](NetUserEquipOpenPotentialAbility& command) {
            ApplyReply(command.data);
            const auto* equip = GameUser::GetOwnerEquipFromDataId(id);
            if (auto* result = MenuUiResultEquipReleasePotentail::Instance())
                result->Open(id, StatusWindowMenu::eCanvasType::OVER, equip->GetParam(OwnerEquip::LEVEL),
                             equip->GetParam(OwnerEquip::ABILITY_LVL));
            if (task) task();
        });
}
