#pragma once
#include <array>

#include "net/commands/Character.h"
#include "ui/home/HomeWindow.h"

class CardILayout;

struct SpecialCharaWindowMenu {
    ENUM(eSpecialEventType, LevelUp, Circle, Raid, IN_ADVANCE_QUEST, Tower, Scratch, ScoutArena, Max);
    ENUM(eSpecialValueType, Percent, Value);
    static constexpr size_t REWARD_LEVEL_MAX = 5;  // steps of awakening
    struct CharaInfo {
        int32_t m_CharaId = 0;
        std::array<int32_t, REWARD_LEVEL_MAX> m_AddCountBuf{};
    };
    // Some events have a second kind of bonus.
    struct SpecialInfo {
        eSpecialValueType m_ValueType = eSpecialValueType::Value;
        std::vector<CharaInfo> m_CharaInfoList;  // those who bring the most first
    };
    static std::vector<SpecialInfo> InitSpecialInfo(const NetCharacterGetSpecialEffect::DecodeData& reply,
                                                    int32_t eventType, int32_t eventId);
    static std::string ValueText(int32_t valueType, int32_t value);
};

// The window about the characters who bring a bonus in an event, more with each awakening.
class SpecialCharaWindowMenuStack : public HomeWindowStack {
public:
    SpecialCharaWindowMenuStack(int32_t event_type, int32_t event_id) : m_EventType(event_type), m_EventId(event_id) {}
    void ComInsert() override;

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const int32_t m_EventType, m_EventId;
    NetCharacterGetSpecialEffect::DecodeData m_NetGetSpecialEffectData;
};
