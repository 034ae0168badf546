#pragma once
#include "net/CommonAccess.h"

// The requests of the card lists. What fails goes to the error page.

// Sells equipment; then the player is told.
class EquipSaleEquipAccessCom : public CommonAccessCom {
public:
    void SetSendData(std::vector<int64_t> user_id, std::function<void()> task) {
        m_UserID = std::move(user_id), m_Task = std::move(task);
    }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;

private:
    std::vector<int64_t> m_UserID;  // the pieces
    std::function<void()> m_Task;
};

// The player has seen his newest cards.
class NetCharacterChkCharacterCom : public CommonAccessCom {
protected:
    Ptr<GameNetStepBase> CreateAccess() override;
};

// Buys room for more equipment.
class UserEquipChargeEquipMaxCom : public CommonAccessCom {
public:
    std::function<void()> ComEndFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
};
