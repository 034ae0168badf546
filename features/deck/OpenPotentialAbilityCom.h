#pragma once
#include "net/CommonAccess.h"

// Releases potential abilities of a piece of equipment with an item, and shows them.
class OpenPotentialAbilityCom : public CommonAccessCom {
public:
    // At once after the making. drawSlotFlgList: 1 draws that slot. The task follows a success.
    void SetParams(int64_t userEquipId, int32_t itemId, std::vector<int16_t> drawSlotFlgList,
                   std::function<void()> task);

protected:
    Ptr<GameNetStepBase> CreateAccess() override;

private:
    int64_t _userEquipId = -1;
    int32_t _itemId = -1;
    std::vector<int16_t> _drawSlotFlgList;
    std::function<void()> _finishAction;
};
