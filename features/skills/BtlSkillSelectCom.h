#pragma once
#include "data/player/GameUser.h"
#include "net/CommandCom.h"
#include "net/commands/Character.h"

// Has a character use its own skill attack or the one that it has learned. Who asks tells the player why it may not.
class BtlSkillSelectCom : public CommandCom<NetCharacterChangeLearnSkillEnable> {
public:
    BtlSkillSelectCom() { m_TellsRefusal = false; }
    void SetSendData(int64_t userCharacterId, int16_t learnSkillEnable) {
        m_Keys = {userCharacterId, learnSkillEnable};
    }
};
