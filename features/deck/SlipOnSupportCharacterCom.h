#pragma once
#include "net/CommandCom.h"
#include "net/commands/Character.h"

// Puts a card into one of another card's places for supports (1 to 4), or with card 0 takes it out.
class SlipOnSupportCharacterCom : public ComBase {
public:
    ENUM(MODE, INIT, IDLE, WAIT, FINISH);
    // Right after the making. `finishAction` follows a success, with the new supports in the player's state.
    void SetParams(int64_t userCharacterId, int64_t supportCharaId, int32_t supportFrameIndex,
                   std::function<void()> finishAction);
    bool IsReady() override;
    void Destroy() override;

private:
    void JobCom();
    MODE _mode = MODE::INIT;
    Ptr<Access<NetSlipOnSupportCharacter>> _access;
    NetSlipOnSupportCharacter::Keys m_Keys;
    std::function<void()> _finishAction;
};
