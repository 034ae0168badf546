#pragma once
#include "net/commands/Guild.h"
#include "scenes/StackInWork.h"

// A guild's organisation chart over any screen. It says when its forms are in place, when its opening has ended, and
// when the player leaves it.
class MenuGuildOrganizationChartStack_NoGuild : public StackInWork {
public:
    MenuGuildOrganizationChartStack_NoGuild(NetGuildGetGuildInfo::DecodeData data, int32_t kind)
        : StackInWork(data.guildName), m_Data(std::move(data)), m_Kind(kind) {}
    void SetFunction(std::function<void()> prev, std::function<void()> init_end, std::function<void()> open_end) {
        m_Left = std::move(prev), m_InitEnd = std::move(init_end), m_OpenEnd = std::move(open_end);
    }
    void MenuStackInit() override {
        NotBuilt("the organisation chart of a guild");
        if (m_InitEnd) m_InitEnd();
        if (m_OpenEnd) m_OpenEnd();
    }

    NetGuildGetGuildInfo::DecodeData m_Data;
    int32_t m_Kind;  // MenuGuild::eGuildKind: 0 the own guild, 1 another one

private:
    std::function<void()> m_InitEnd, m_OpenEnd;
};
