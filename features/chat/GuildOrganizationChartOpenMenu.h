#pragma once
#include <optional>

#include "framework/screen/MenuStackBase.h"
#include "framework/util/ActMode.h"
#include "game/BackKey.h"
#include "net/commands/Guild.h"
#include "ui/home/MenuHomeBase.h"

// Shows another guild's organisation chart over the present screen.
class GuildOrganizationChartOpenMenuStack : public MenuStackBase {
public:
    explicit GuildOrganizationChartOpenMenuStack(int64_t guild_id);  // an older one goes
    void MenuInsert() override;
    int64_t m_GuildId;
};

class GuildOrganizationChartOpenMenu : public MenuHomeBase {
public:
    GuildOrganizationChartOpenMenu();
    static bool IsOpen() { return s_Instance && s_Instance->m_IsOpen; }
    void SetGuildId(int64_t id) { m_GuildId = id; }

    void ComInsert() override;
    void FormInsert() override;
    void ContMain() override { m_ActMode.Exec(); }
    void ContRelease() override;

private:
    void OpenGuildOrganizationChart_NoGuild();
    static void Exit_OpenGuildOrganizationChart_NoGuild();

    static inline Ref<GuildOrganizationChartOpenMenu> s_Instance;
    ActMode m_ActMode;
    int64_t m_GuildId = -1;
    std::optional<NetGuildGetGuildInfo::DecodeData> m_DecodeData;
    BackKey m_BackKey;
    bool m_IsOpen = false;
};
