#pragma once
#include "net/CommonAccess.h"
#include "net/commands/UserEquip.h"

// Feeds equipment and items to a piece of equipment. Every failure leads to the error page.
class EquipStrengthEquipAccessCom : public CommonAccessCom {
public:
    using Ids = std::vector<int64_t>;
    // At once after the making. itemCounts: how many of each item. The task follows a success.
    void SetSendData(int64_t userEquipId, Ids equipIds, Ids itemIds, Ids itemCounts, std::function<void()> task);

protected:
    Ptr<GameNetStepBase> CreateAccess() override;

private:
    NetUserEquipStrengthEquip::Keys m_Keys;
    std::function<void()> m_Task;
};
