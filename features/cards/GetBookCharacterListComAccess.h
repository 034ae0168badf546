#pragma once
#include "net/CommonAccess.h"

// Asks whom the player has met so far.
class GetBookCharacterListComAccess : public CommonAccessCom {
public:
    std::function<void(const NetUserGetBookCharacterList::DecodeData& reply)> CompTask;

protected:
    Ptr<GameNetStepBase> CreateAccess() override {
        return New<Access<NetUserGetBookCharacterList>>(NetUserGetBookCharacterList::Keys{},
                                                        [task = CompTask](NetUserGetBookCharacterList& command) {
                                                            if (task) task(command.data);
                                                        });
    }
};
