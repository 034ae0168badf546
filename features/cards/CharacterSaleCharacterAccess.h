#pragma once
#include "net/CommonAccess.h"

// Sells characters. If asked for, the player is told of a success; then follows the task.
class CharacterSaleCharacterAccessCom : public CommonAccessCom {
public:
    void SetSendData(std::vector<int64_t> user_id, std::function<void()> task, bool open_dialog) {
        m_UserID = std::move(user_id), m_Task = std::move(task), m_Open_dialog = open_dialog;
    }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;

private:
    std::vector<int64_t> m_UserID;  // the cards
    std::function<void()> m_Task;
    bool m_Open_dialog = false;
};
