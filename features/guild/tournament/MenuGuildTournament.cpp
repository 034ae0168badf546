#include "features/guild/tournament/MenuGuildTournament.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/GuildOver.h"
#include "features/gvg/lobby/GvGSides.h"
#include "features/gvg/lobby/MenuGvGTopLog.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "net/CommandCom.h"
#include "presentation/CardRank.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Layer = GameUiObject::eCanvasType;
using At = GameUiObject::AnchorPosition;
using Tournament = GuildTournament;

// --- Its layouts

void MenuGuildTornamentStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::GUILD);
    MenuCreate<MenuGuildTournament>();
}

namespace {
constexpr PartRow PLATE_ROW = {"m_guild/sub_m_guild_league_frame", nullptr, Layer::NONE, false, At::CENTER_CENTER};
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, Layer::BOTTOM, false, At::CENTER_CENTER},
                             {"m_guild/root_m_guild_league_cc", nullptr, Layer::UI, false, At::CENTER_CENTER},
                             PLATE_ROW,
                             PLATE_ROW,
                             PLATE_ROW,
                             PLATE_ROW,
                             PLATE_ROW,
                             PLATE_ROW,
                             PLATE_ROW,
                             PLATE_ROW};
}  // namespace
MenuGuildTournamentRes::MenuGuildTournamentRes() : PartsRes(PARTS) {}

// --- What the server says

void MenuGuildTournament::Request(int32_t zone) {
    m_Asks = true;
    m_Zone = zone;
    auto com = ComCreate<CommandCom<NetDisputeGetTournamentInfo>>();
    com->m_TellsRefusal = false;
    com->m_Keys.leagueZone = static_cast<int16_t>(zone + 1);
    com->onSucceeded = Late(this, &MenuGuildTournament::Take);
    com->onFailed = Late(this, [this] {
        if (m_Tournament) TellItsEnd();  // otherwise once the screen is there
    });
}
void MenuGuildTournament::Take(const NetDisputeGetTournamentInfo::DecodeData& reply) {
    const auto& list = reply.gvgTournamentList;
    m_Asks = false;
    m_Tournament.emplace(list.empty() ? Tournament::CreateDummyList() : list);
    if (!m_Res) return;
    m_Page = 0;
    m_Locked = 0;
    ShowZone();
    ShowPage();
}
void MenuGuildTournament::TellItsEnd() {
    Ask({.text = ComMes(common_TournamentOver), .buttons = eAsk::OK}, this,
        [] { SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD); });
}

// --- Life

void MenuGuildTournament::ComInsert() { Request(std::clamp<int32_t>(m_gvgLeagueZone, 1, ZONES) - 1); }
void MenuGuildTournament::ResInsert() {
    m_Res = ResCreate<MenuGuildTournamentRes>();
    MenuHomeBase::ResInsert();
}
void MenuGuildTournament::FormInsert() {
    constexpr int32_t ROYAL = 2;
    GameSound::Instance()->PlayBgm(m_gvgEventType == ROYAL ? eBgm::GVG_WAR_WAIT_TOP : eBgm::CONF_TOP);
    if (!m_Tournament) return;
    auto& ui = Ui(ePart::BRACKET);
    m_MenuButton->AddButton(&ui, {}, Late(this, &MenuGuildTournament::Pressed), {});
    for (int32_t place = 0; place < Tournament::PLACES; ++place) {
        auto& plate = (*m_Res)[size_t(ePart::PLATE + place)];
        const bool left = place < Tournament::PLACES / 2;
        ui.SetAddView(&plate, std::string(left ? "sw_set_m_guild_league_sub_m_guild_league_frame_l_"
                                               : "sw_set_m_guild_league_sub_m_guild_league_frame_r_") +
                                  ToTextPadded(place % (Tournament::PLACES / 2) + 1, 2));
        m_MenuButton->AddButton(&plate, {}, Late(this, [this, place](eUiBtnType) { PressedPlate(place); }), {});
    }
    ui.SetText(1, ComMes(common_TournamentTable));
    ui.SetTextBestFit(0, true);
    int32_t zone = HEAVEN;
    for (auto type : {Btn::Btn02, Btn::Btn03, Btn::Btn04}) {
        ui.SetBtnText(type, ComMes(1253 + zone++));
        if (auto* tab = ui.GetButton(type)) tab->SetOnClickSeReq(eSeSys::TAB_SELECT);
    }
    ui.SetLayerAnime("root_m_guild_league_cc_set_m_guild_league", "s_00", "e_00", false);
    for (auto* arrow : {"sw_anim_m_guild_arrow_con_btn_00", "sw_anim_m_guild_arrow_con_btn_01"})
        ui.SetLayerAnime(arrow, "logo_act", "loen_act", true);
    ShowGvGLogo(ui, "res_mtrl_gvg_logo_00500400", m_gvgLogoImage);
    ShowZone();
    ShowPage();
}
void MenuGuildTournament::ContMain() {
    if (m_Covered) {
        if (!SceneHome::IsSeen()) return;
        m_Covered = false;
        if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
        if (!m_Tournament) TellItsEnd();
    }
    m_Locked = std::max(m_Locked - GameUpdate::GetFrameSec(), 0.f);
}
void MenuGuildTournament::ContRelease() { m_Res = nullptr; }
void MenuGuildTournament::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
    MenuHomeBase::SetActive(active);
}

// --- A page

void MenuGuildTournament::ShowZone() {
    auto& ui = Ui(ePart::BRACKET);
    for (int32_t zone = HEAVEN; zone < ZONES; ++zone)
        for (auto* part : {"btn", "btn_ef"})
            ui.SetTextureSlice("layer", zone == m_Zone ? "btn_m_store_tab_on" : "btn_m_store_tab_off", part,
                               "con_btn_" + ToTextPadded(zone + 2, 2));
    ui.SetTextureSlice("img_m_guild_plate_league_01", "img_m_guild_plate_league_" + ToTextPadded(ZONES - m_Zone, 2));
}

void MenuGuildTournament::ShowPage() {
    static constexpr const char* TITLES[] = {"Ａブロック", "Ｂブロック", "Ｃブロック", "Ｄブロック",      "Ｅブロック",
                                             "Ｆブロック", "Ｇブロック", "Ｈブロック", "決勝トーナメント"};
    auto& ui = Ui(ePart::BRACKET);
    const bool last = m_Page == Tournament::FINAL;
    ui.SetText(0, TITLES[m_Page]);
    ui.SetTextureSlice("img_m_guild_league_king_txt_01",
                       last ? "img_m_guild_league_king_txt_02" : "img_m_guild_league_king_txt_01");
    ui.SetImageDisp("img_m_guild_league_king_a", !last);
    if (!last)
        ui.SetTextureSlice("img_m_guild_league_king_a",
                           std::string("img_m_guild_league_king_") + static_cast<char>('a' + m_Page));
    for (int32_t place = 0; place < Tournament::PLACES; ++place) ShowPlate(place);

    const auto lit = m_Tournament->Lines(m_Page);
    const auto show = [&](const std::string& line) {
        ui.SetTextureSlice("img_m_guild_league_line_" + line,
                           lit.contains(line) ? "img_m_guild_league_line_r" : "img_m_guild_league_line");
    };
    for (const std::string side : {"l_", "r_"})
        for (int32_t line = 1; line <= 7; ++line)
            for (auto* part : {"_a", "_b"}) show(side + ToTextPadded(line, 2) + part);
    show("08");

    int32_t button = Btn::Btn05;
    for (int32_t round = 0; round < Tournament::ROUNDS; ++round)
        for (int32_t match = 0; match < Tournament::PLACES >> (round + 1); ++match)
            if (auto* log = ui.GetButton(static_cast<eUiBtnType>(button++)))
                log->ForceOff(m_Tournament->FindMatch(m_Page, round, match).has_value());
}

void MenuGuildTournament::ShowPlate(int32_t place) {
    const bool last = m_Page == Tournament::FINAL;
    auto& plate = (*m_Res)[size_t(ePart::PLATE + place)];
    const auto* guild = m_Tournament->Guild(m_Page, place);
    const bool known = guild && guild->guildId > 0 && m_Tournament->IsKnown(m_Page);
    auto* boss = known ? CharaOfCard(guild->bossMCharaId) : nullptr;
    plate.SetImageDisp("res_card_i", boss);
    if (boss) LayoutCache::GetIconChara(boss->GetSpineNo(), plate.GetRawImageEx("res_card_i"));
    plate.SetImageDisp("res_emb_0000", known);
    if (known) LayoutCache::GetIconEmblem(guild->emblemId, plate.GetRawImageEx("res_emb_0000"));
    plate.SetText(0, last    ? ComMes(common_NameAndPlace, {ComMes(1245 + place), 1})
                     : guild ? ComMes(common_Place, {guild->leagueRank})
                             : "");
    plate.SetText(1, known ? guild->guildName : "-----");
    plate.SetText(2, ComMes(common_TotalPower));
    plate.SetText(3, known ? ToText(guild->corpsForce) : "-----");
    plate.SetTextureSlice("img_m_guild_league_frame02", known && guild->result != Tournament::LOST
                                                            ? "img_m_guild_league_frame02"
                                                            : "img_m_guild_league_frame03");
}

// --- Touch

bool MenuGuildTournament::Lock() {
    constexpr float BUTTON_WAIT = 2;
    if (m_Asks || m_Locked > 0 || !m_Tournament) return false;
    m_Locked = BUTTON_WAIT;
    return true;
}

void MenuGuildTournament::Pressed(eUiBtnType type) {
    constexpr int32_t PAGES = Tournament::FINAL + 1;
    if (type == Btn::Btn00 || type == Btn::Btn01) {
        m_Page = (m_Page + (type == Btn::Btn00 ? PAGES - 1 : 1)) % PAGES;
        return ShowPage();
    }
    if (type >= Btn::Btn02 && type <= Btn::Btn04) {
        if (type - Btn::Btn02 != m_Zone && Lock()) Request(type - Btn::Btn02);
        return;
    }
    int32_t match = type - Btn::Btn05, round = 0;
    while (round < Tournament::ROUNDS - 1 && match >= Tournament::PLACES >> (round + 1))
        match -= Tournament::PLACES >> (++round);
    const auto guilds = match >= 0 ? m_Tournament->FindMatch(m_Page, round, match) : std::nullopt;
    if (!guilds || !Lock()) return;
    const auto &own = *(*guilds)[0], &enemy = *(*guilds)[1];
    MenuMan::MenuStackPush(New<MenuGvGTopLogStack>(GvGLogOf{.GuildId = own.guildId,
                                                            .ScheduleId = own.scheduleId,
                                                            .RoomId = own.roomId,
                                                            .GuildName = own.guildName,
                                                            .EnemyGuildName = enemy.guildName}));
}

void MenuGuildTournament::PressedPlate(int32_t place) {
    const auto* guild = m_Tournament->Guild(m_Page, place);
    if (m_Tournament->IsComplete() && guild && Lock()) OpenGuildOver(this, guild->guildId);
}
void MenuGuildTournament::MenuPrev() { SetRenderFlg(true); }
void MenuGuildTournament::SetRenderFlg(bool shown) {
    if (!m_Res || !m_Res->IsThere()) return;
    for (auto part : {ePart::BG, ePart::BRACKET}) Ui(part).SetActive(shown);
}
