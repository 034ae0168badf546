// What stands around the members of the organisation chart: the guild's particulars, and what can be done.
#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/ScrollArea.h"
#include "features/guild/chart/GuildChartRes.h"
#include "features/guild/chart/MenuGuildOrganizationChart.h"
#include "features/guild/profile/MenuGuildResults.h"
#include "ui/GameUiObject.h"

using Chart = MenuGuildOrganizationChart;
using Btn = eUiBtnType_;

void Chart::ShowTexts() {
    const GuildData& guild = *GetGuildData();
    auto& info = *m_Res->m_Info;
    const auto slot = [](auto& times, int32_t type) {
        return type >= 1 && type <= std::ssize(times) ? times[size_t(type) - 1].start : std::string("--:--");
    };
    info.SetText(24, guild.guildName);
    info.SetText(25, ComMes(common_GuildRank));
    info.SetText(26, ComMes(common_GuildRankColor + std::clamp(guild.gvgRank, 0, 8)));
    info.SetText(27, ComMes(common_Name010));
    info.SetText(28, ComMes(common_CountOfSmall, {guild.guildRank, GameParam::GetGuildRankMax(), 18}));
    GuildData::ShowTerms(info, 29, guild);
    info.SetText(32, ComMes(common_GuildBattleTime));
    info.SetText(33, slot(guild.gvgDt1List, guild.gvgDtType1) + "/" + slot(guild.gvgDt2List, guild.gvgDtType2));
    LayoutCache::GetIconEmblem(guild.emblemId, info.GetRawImageEx("res_emb_0000"));
}

void Chart::ShowCounts() {
    const GuildData& guild = *GetGuildData();
    auto& bar = *m_Res->m_Bar;
    const auto count = [](int32_t now, int32_t most) {
        return ComMes(common_CountOfSmall, {ComMes(common_TextSizeMsg, {24, now}), most, 22});
    };
    int32_t all = 0;
    for (int32_t post = ePostType::BOSS; post <= ePostType::WAKASHU; ++post) {
        const auto held = static_cast<int32_t>(
            std::ranges::count_if(m_UnitForm, [post](auto& unit) { return unit->Post() == post && unit->Info(); }));
        all += held;
        const bool shown = m_Mode != eMode::ORGANIZATION_CHART || !IsOurs();
        bar.SetText(17 + post, shown ? count(held, guild.PlacesOf(post)) : "");
        bar.SetText(23 + post, shown ? GuildData::PostName(post) : "");
    }
    bar.SetText(28, ComMes(common_MemberCount));
    bar.SetText(23, count(all, guild.Capacity()));
}

void Chart::ShowButtons() {
    GuildData& guild = *GetGuildData();
    auto& bar = *m_Res->m_Bar;
    const bool edits = m_Mode != eMode::ORGANIZATION_CHART, ours = IsOurs();
    const auto show = [&](eUiBtnType type, bool shown, int32_t text, bool enabled) {
        bar.SetButtonVisible(type, shown);
        if (!shown) return;
        bar.SetBtnText(type, UiMes(text));
        bar.SetButtonForceOff(type, enabled);
    };
    const int32_t post = guild.myPostType;
    const bool boss = post == ePostType::BOSS, under = post == ePostType::UNDER_BOSS;
    // Who stands below the player.
    const int32_t below = guild.memberNum - guild.bossMax - (under ? guild.underBossMax : 0);
    const bool browses = ours && m_Mode == eMode::ORGANIZATION_CHART;
    bar.SetLayerDisp("root_m_guild_member_bc_img_m_guild_counts", edits || !ours);
    if (edits)
        show(eUiBtnType::Btn00, true, 8, !PostChangeSearch().userId.empty());
    else if (!ours)
        show(eUiBtnType::Btn00, true, 272,
             guild.recruitFlg == 1 && std::ranges::none_of(guild.acceptList, [&](auto& accept) {
                 return accept.acceptGuildId == guild.guildId;
             }));
    else
        show(eUiBtnType::Btn00, browses, 268, boss ? below > 1 : under && below >= guild.deputyUnderBossMax + 1);
    show(eUiBtnType::Btn01, browses, 269, (boss || under) && below > 0);
    show(eUiBtnType::Btn02, browses, 270, !boss || guild.memberNum >= 2);
    show(eUiBtnType::Btn03, browses, 271, under || post == ePostType::DEPUTY_UNDER_BOSS);
    show(eUiBtnType::Btn04, browses, 247, true);
}

void Chart::ShowArrows() {
    constexpr float END = 0.01f;
    const float rate = m_UiScrollList->ScrollRect()->NormalizedPosition().x;
    for (auto [arrow, more] : {std::pair{eUiBtnType::Btn08, rate >= END}, {eUiBtnType::Btn09, rate <= 1 - END}})
        m_Res->m_List->SetButtonVisible(arrow, more);
}

void Chart::SetRender(bool shown) {
    for (auto& part : {m_Res->m_BgObj, m_Res->m_List, m_Res->m_Info, m_Res->m_Bar}) part->SetActive(shown);
    for (auto& unit : m_UnitForm) unit->UiObject()->SetActive(shown);
}

void Chart::MyPosScroll() {
    auto own = std::ranges::find_if(
        m_UnitForm, [](auto& unit) { return unit->Info() && unit->Info()->userList.userId == GameUser::m_UserId; });
    if (own == m_UnitForm.end()) own = m_UnitForm.begin();
    ScrollArea& scroll = *m_UiScrollList->ScrollRect();
    const auto sheet = scroll.m_Content->WorldCorners(), view = scroll.Owner()->GetRect()->WorldCorners();
    const float seen = view[3].x - view[0].x, hidden = sheet[3].x - sheet[0].x - seen;
    const float place = (*own)->UiObject()->Root()->GetRect()->WorldCenter().x - sheet[0].x - seen / 2;
    if (hidden > 0) scroll.SetHorizontalPosition(std::clamp(place / hidden, 0.0f, 1.0f));
}

void Chart::OnHold(eUiBtnType type) {
    constexpr float SPEED = 10;
    if (type != Btn::Btn08 && type != Btn::Btn09) return;
    m_HeldArrow = type;
    m_UiScrollList->AutoScroll(type == Btn::Btn08 ? -SPEED : SPEED);
}
void Chart::OnButton(eUiBtnType type) {
    if (m_Step != SHOWN || IsProfileOpen()) return;
    switch (type) {
        case Btn::Btn00:
            return !IsOurs() ? AskJoin() : m_Mode == eMode::POST_CHANGE ? SendPosts() : StartEdit(eMode::POST_CHANGE);
        case Btn::Btn01:
            return StartEdit(eMode::EXPULSION);
        case Btn::Btn02:
            return MenuTransition(MenuKind::SECESSION);
        case Btn::Btn03:
            return MenuTransition(MenuKind::BOSS_SHIFT);
        case Btn::Btn04:
            return OpenGuildScreen<MenuGuildResults>(this);
        case Btn::Btn08:
        case Btn::Btn09:
            return m_UiScrollList->EndAutoScroll();
        default:
            return;
    }
}
