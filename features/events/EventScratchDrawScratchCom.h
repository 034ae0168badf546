#pragma once
#include "net/ApplyReply.h"
#include "net/CommandCom.h"
#include "net/commands/Quest.h"

// Draws scratch cards of an event.
class EventScratchDrawScratchCom : public CommandCom<NetQuestDrawQuestScratch> {
public:
    using Reply = NetQuestDrawQuestScratch::DecodeData;
    EventScratchDrawScratchCom() : CommandCom({.kind = 1}) {}  // silver, until told otherwise

    void SendData(int32_t eventId, int16_t type, int32_t count) {
        m_Keys = {.eventId = eventId, .kind = type, .count = count};
    }
    void SetScratchRewardFunc(std::function<void(const Reply&)> func) { m_SetScratchRewardFunc = std::move(func); }

protected:
    void OnSucceeded() override {
        ApplyReply(m_DecodeData);
        if (m_SetScratchRewardFunc) m_SetScratchRewardFunc(m_DecodeData);
        CommandCom::OnSucceeded();
    }

private:
    std::function<void(const Reply&)> m_SetScratchRewardFunc;
};
