#pragma once
#include "net/CommonAccess.h"

// Uses items of the player's stock and says what they did. `useType`: 0 restores, 1 and 2 raise the greatest stamina
// and the greatest cost; others say nothing.
struct UserItemUseUserItemAccess : Access<NetUserItemUseUserItem> {
    UserItemUseUserItemAccess(int32_t itemId, int32_t count, int32_t type, std::function<void()> task);
};
struct UserItemGetUserItemListAccess : Access<NetUserItemGetUserItemList> {
    UserItemGetUserItemListAccess();  // the reply is not applied
};

class UserItemUseUserItemCom : public CommonAccessCom {
public:
    // At once after the making; `task` follows a success.
    void SetUseItemData(int32_t itemId, int32_t useCount, int32_t useType, std::function<void()> task = {});

protected:
    Ptr<GameNetStepBase> CreateAccess() override;

private:
    int32_t m_ItemId = -1, m_UseCount = -1, m_UseType = 0;
    std::function<void()> m_Task;
};
