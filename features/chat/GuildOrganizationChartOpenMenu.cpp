#include "features/chat/GuildOrganizationChartOpenMenu.h"

#include "features/guild/GuildRequests.h"
#include "features/guild/chart/MenuGuildOrganizationChart.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "framework/screen/MenuMan.h"

using Chart = MenuGuildOrganizationChartStack_NoGuild;

GuildOrganizationChartOpenMenuStack::GuildOrganizationChartOpenMenuStack(int64_t guild_id) : m_GuildId(guild_id) {
    while (auto older = MenuMan::FindStackType<GuildOrganizationChartOpenMenuStack>()) MenuMan::MenuStackPop(older);
}

void GuildOrganizationChartOpenMenuStack::MenuInsert() {
    CreatePlayerWindows(*this);
    MenuCreate<GuildOrganizationChartOpenMenu>()->SetGuildId(m_GuildId);
}

// While it loads the back key does nothing.
GuildOrganizationChartOpenMenu::GuildOrganizationChartOpenMenu() {
    s_Instance = this;
    m_BackKey.Block();
}

void GuildOrganizationChartOpenMenu::ComInsert() {
    auto ask = ComCreate<GuildRequestCom<NetGuildGetGuildInfo>>();
    ask->m_Param = {.guildId = m_GuildId};
    ask->ComEndFunc = [this](auto* data, int32_t) {
        if (data) m_DecodeData = *data;
    };
}

void GuildOrganizationChartOpenMenu::FormInsert() {
    if (!m_DecodeData) return Exit_OpenGuildOrganizationChart_NoGuild();
    m_ActMode.Req([this](int32_t act) {
        if (act == ActMode::ACT_INIT) OpenGuildOrganizationChart_NoGuild();
    });
}

void GuildOrganizationChartOpenMenu::OpenGuildOrganizationChart_NoGuild() {
    constexpr int32_t OTHER = 1;
    auto chart = New<Chart>(*m_DecodeData, OTHER);
    chart->SetFunction(
        [shown = Ref<MenuStackBase>(chart.Get())] {  // below it a profile may have one of its own
            MenuMan::MenuStackPop(shown);
            Exit_OpenGuildOrganizationChart_NoGuild();
        },
        Late(this, [this] { m_IsOpen = true; }), {});
    MenuMan::MenuStackPush(chart);
}

void GuildOrganizationChartOpenMenu::Exit_OpenGuildOrganizationChart_NoGuild() {
    MenuMan::MenuStackPop(MenuMan::FindStackType<GuildOrganizationChartOpenMenuStack>());
}

void GuildOrganizationChartOpenMenu::ContRelease() {
    if (s_Instance != this) return;  // it runs several times
    s_Instance = nullptr;
    m_BackKey.Clear();
}
