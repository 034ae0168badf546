#include "features/guild/top/GuildTopClock.h"

#include <algorithm>

#include "data/GameClock.h"
#include "engine/base/Number.h"
#include "features/guild/GuildData.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"

using Kind = GuildTopClock::eGvGTimeKind;

namespace {
constexpr const char *NORMAL = "set_home_gvg", *LEAGUE = "set_home_gvg_league",
                     *CHANGE = "sw_anim_home_menu_gvg_eff_00";
bool IsTutorial() {
    return GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011);
}
}  // namespace

int32_t GuildTopClock::HHMM(TimeSpan span) {
    constexpr int32_t MOST = 9959;  // what four digits can show
    return std::clamp(DateTimeExtension::ToIntHHMM(span), 0, MOST);
}

void GuildTopClock::SetUp(GameUiObject* panel, const GuildData* guild) {
    m_Panel = panel, m_Guild = guild;
    Refresh();
}

bool GuildTopClock::IsLeague() const { return m_Guild->IsTournament() && m_Guild->gvgTournamentFlg == 1; }

void GuildTopClock::Refresh() {
    m_Drawn = -1;
    const bool running = !m_Guild->m_DisableGvG && !IsTutorial() && m_Guild->gvgStartDt <= GameClock::ServerNow();
    if (running) m_GvGTimeKind = m_Guild->gvgEndDt > GameClock::ServerNow() ? Kind::NOW : Kind::END;
    ShowRunning(m_GvGTimeKind == Kind::NOW);
    ShowLeague(IsLeague() && m_GvGTimeKind != Kind::NOW);
    Update();
}

void GuildTopClock::ShowRunning(bool running) {
    const bool war = m_Guild->IsTournament();
    const std::string sign =
        std::string(war ? "btn_home_menu_gvg_war_" : "btn_home_menu_gvg_") + (running ? "on" : "off");
    for (auto* part : {"btn", "btn_ef"}) m_Panel->SetTextureSlice(part, sign, "btn", "con_btn_11");
    m_Panel->SetTextureSlice("img_home_gvg_on", war ? "img_home_gvg_war" : "img_home_gvg_on");
    m_Panel->SetTextureSlice("img_txt_home_gvg_00", running ? "img_txt_home_gvg_00" : "img_txt_home_gvg_01");
    m_Panel->SetImageDisp("img_home_league_txt", IsLeague() && running, NORMAL);
}
void GuildTopClock::ShowLeague(bool league) {
    const bool planned = !m_Guild->m_DisableGvG;
    m_Panel->SetImageDisp("img_home_menu_base_gvg", league || planned);
    m_Panel->SetLayerDisp("root_m_guild_top_bl_set_home_gvg", !league && planned);
    m_Panel->SetLayerDisp("root_m_guild_top_bl_set_home_gvg_league", league);
}

void GuildTopClock::Draw(const char* group, const char* mark, int32_t number) {
    for (const char* digit : {"c", "d", "e", "f"}) {  // the ones first
        m_Panel->SetTextureSlice(std::string("img_txt_home_num_00_") + digit + mark,
                                 "img_txt_home_num_0" + ToText(number % 10), group);
        number /= 10;
    }
}

void GuildTopClock::Update() {
    if (m_Changing && !m_Panel->ChkLayerAnimePlayingSibling(CHANGE)) {
        m_Changing = false;
        if (m_GvGTimeKind == Kind::NOW) m_Panel->SetSibilingLayerAnime(CHANGE, "logo_act", "loen_act", true);
    }
    const bool stopped = IsTutorial();  // it goes on showing the time that was left
    if (m_GvGTimeKind == Kind::END || (stopped && m_Drawn >= 0)) return;
    constexpr int32_t NONE_PLANNED = 30;
    if (m_Guild->m_DisableGvG) {
        if (std::exchange(m_Drawn, 0) == 0) return;
        Draw(IsLeague() ? LEAGUE : NORMAL, "", NONE_PLANNED);
        if (IsLeague()) Draw(LEAGUE, "2", NONE_PLANNED);
        return;
    }
    const bool now = m_GvGTimeKind == Kind::NOW;
    const TimeSpan rest = (now ? m_Guild->gvgEndDt : m_Guild->gvgStartDt) - GameClock::ServerNow();
    if (rest.ticks <= 0 && !stopped) {
        m_GvGTimeKind = now ? Kind::END : Kind::NOW;
        m_Drawn = -1, m_Changing = true;
        ShowRunning(!now);
        ShowLeague(now && IsLeague());
        m_Panel->SetSibilingLayerAnime(CHANGE, now ? "change_01" : "change_00", now ? "e_01" : "e_00", false);
        if (now) Draw(IsLeague() ? LEAGUE : NORMAL, "", 0);  // a machine that slept still shows when it fell asleep
        if (!now && m_Started) m_Started();
        return;
    }
    if (std::exchange(m_Drawn, HHMM(rest)) == HHMM(rest)) return;
    const bool league = IsLeague() && !now;
    Draw(league ? LEAGUE : NORMAL, "", m_Drawn);
    if (league) Draw(LEAGUE, "2", m_Guild->gvgStartDt.Hour() * 100 + m_Guild->gvgStartDt.Minute());
}
