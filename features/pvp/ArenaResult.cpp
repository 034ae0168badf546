#include "features/pvp/ArenaResult.h"

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/EventUiSpine.h"
#include "game/UtilGame.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using ePart = ArenaResultRes::ePart;

namespace {
struct Row {
    const char *pvp, *scout;
    GameUiObject::eCanvasType canvas;
    const char *pvpMoves, *scoutMoves;  // the view that comes in
};
using Canvas = GameUiObject::eCanvasType;
constexpr Row ROWS[] = {
    {"res_bg/root_res_bg_0000001", "res_bg/root_res_bg_0000001", Canvas::BOTTOM, nullptr, nullptr},
    {"m_result/root_m_result_unit_tl", "m_result/root_m_result_unit_tl", Canvas::TOP, "img_result_titletxt",
     "img_result_titletxt"},
    {"m_result/root_m_result_unit_tc", "m_result/root_m_result_unit_tc", Canvas::TOP, "set_m_result_cap_tc",
     "set_m_result_cap_tc"},
    {"m_pvp_result/root_m_pvp_result_tl", "m_event_scout_top/root_m_event_scout_tl", Canvas::TOP,
     "set_m_pvp_result_head", "img_m_event_scout_title"},
    {"m_pvp_result/root_m_pvp_result_eff_cl", "m_event_scout_result/root_m_event_scout_result_eff_cl", Canvas::UI,
     nullptr, nullptr},
    {"m_pvp_result/root_m_pvp_result_bl", "m_event_scout_result/root_m_event_scout_result_bl", Canvas::UI,
     "set_m_pvp_reslut_deck_player", "set_m_pvp_reslut_deck_player"},
    {"m_pvp_result/root_m_pvp_result_cr", "m_event_scout_result/root_m_event_scout_result_cr", Canvas::UI,
     "set_m_pvp_reslut_list_base", "set_m_pvp_reslut_list_base"},
    {"m_pvp_result/root_m_pvp_result_br", "m_event_scout_result/root_m_event_scout_result_br", Canvas::UI, nullptr,
     nullptr},
    {"m_pvp_rog_win/sub_m_pvp_deck", "m_event_scout_rog_win/sub_m_event_scout_deck", Canvas::NONE, nullptr, nullptr},
    {"m_pvp_top/sub_m_pvp_deck_list", "m_event_scout_top/sub_m_scout_deck_list", Canvas::NONE, nullptr, nullptr}};
static_assert(std::size(ROWS) == ePart::NUM);
}  // namespace

ArenaResultRes::ArenaResultRes() = default;
ArenaResultRes::~ArenaResultRes() = default;

void ArenaResultRes::Setup(eArena arena, bool win, int32_t leaderModel) {
    m_Arena = arena, m_Win = win, m_LeaderModel = leaderModel;
}
void ArenaResultRes::ContLoad() {
    const bool pvp = m_Arena == eArena::PVP;
    for (size_t i = 0; i < ePart::NUM; ++i)
        m_UiObjects[i] = CreateUI("Layout/" + std::string(pvp ? ROWS[i].pvp : ROWS[i].scout) + "_layout_root",
                                  ROWS[i].canvas, false, AnchorPosition::AUTO);
    for (auto& cards : m_Cards) cards = New<ArenaCardRow>(m_Arena);
    m_UiSpine = New<EventUiSpine>();
    m_UiSpine->Create(m_LeaderModel, "event_raid_top");
    m_UiSpine->InitLoadJob(*this);
    m_BgTexture = New<UiDLTexture>();
    m_BgTexture->LoadAsyncBG(m_Win ? "res_bg_0000005_set" : "res_bg_0000006_set");
}
bool ArenaResultRes::IsResReady() {
    return HomeResBase::IsResReady() && m_Cards[0]->IsReady() && m_Cards[1]->IsReady() && m_BgTexture->IsLoaded() &&
           m_UiSpine->IsReady();
}
void ArenaResultRes::Destroy() {
    for (auto& row : m_Cards) UtilGame::SafeRelease(row);
    UtilGame::SafeRelease(m_UiSpine);
    HomeResBase::Destroy();
}

// --- The form

void ArenaResultForm::SetActive(bool active) {
    if (m_Res && m_Res->m_UiObjects[Part::FOOT]) Ui(Part::FOOT).SetRaycastTargetTemp(active);
}

void ArenaResultForm::ContInitStart() {
    const bool pvp = m_Res->m_Arena == eArena::PVP;
    DiruzorOrizivUtil::UiSetBgTexture(&Ui(Part::BG), m_Res->m_BgTexture);
    for (size_t i = 0; i < Part::NUM; ++i) {
        const std::string layout = pvp ? ROWS[i].pvp : ROWS[i].scout;
        if (const char* view = pvp ? ROWS[i].pvpMoves : ROWS[i].scoutMoves)
            Ui(Part(i)).SetSibilingLayerAnime(layout.substr(layout.find('/') + 1) + "_" + view, "s_00", "e_00", false);
    }
    Ui(Part::QUEST).SetText(1, "");
    Ui(Part::FOOT).SetBtnText(eUiBtnType::Btn00, UiMes(ui_PvPResultNextButton));
    Ui(Part::FOOT).AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == eUiBtnType::Btn00 && OnClickNext) OnClickNext();
    }));
    m_Res->m_Cards[0]->PutInto(Ui(Part::OWN));
    m_Res->m_Cards[1]->PutInto(Ui(Part::OTHER));
    m_Res->m_Cards[1]->SetRaycastTarget(false);
    Ui(Part::DECK).SetAddLayout(pvp ? "sub_m_pvp_deck" : "sub_m_event_scout_result_deck", &Ui(Part::OWN));
    Ui(Part::LIST).SetAddLayout(pvp ? "sub_m_pvp_deck_list" : "sub_m_scout_deck_list", &Ui(Part::OTHER));
    for (Part part : {Part::OWN, Part::OTHER}) Ui(part).SetActive(true);
    Fill();
    m_Shown = true;
}

void ArenaResultForm::ShowOutcome() {
    const bool win = m_Res->m_Win;
    const std::string arena = m_Res->m_Arena == eArena::PVP ? "m_pvp_result" : "m_event_scout_result",
                      root = "root_" + arena + "_eff_cl_anim_" + arena;
    auto& logo = Ui(Part::LOGO);
    logo.SetLayerDisp(root + (win ? "_lose" : "_win"), false);
    logo.SetInOutLayer(root + (win ? "_win" : "_lose"));
    logo.SetInOutAnimReq("s_00", "e_00");
    if (auto* leader = m_Res->m_UiSpine->SpineObj()) {
        leader->SetAnimeName(win ? "10_atk" : "30_dmg", false, GameUiSpine::eSpineAnimType::MENU,
                             win ? "20_ang" : "40_srw");
        leader->SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, win ? "00_nml" : "40_srw");
    }
    GameSound::Instance()->PlaySeSys(win ? eSeSys::GVG_TOP_WIN : eSeSys::GVG_TOP_LOSE);
}

void ArenaResultForm::ShowOwn(const std::string& name, std::span<const int64_t> ids) {
    Ui(Part::DECK).SetText(m_Res->m_Arena == eArena::PVP ? 8 : 1, name);
    m_Res->m_Cards[0]->ShowOwn(ids);
}

// The panel is that of the arena's front, where it can be chosen.
void ArenaResultForm::ShowOpponent(const PvpOpList& opponent, const CorpsUserCharacterList& corps) {
    auto& ui = Ui(Part::OTHER);
    ui.SetText(21, opponent.pvpPt);
    ui.SetText(22, opponent.userName);
    ui.SetText(23, opponent.pvpRank >= 1 ? UiMes(ui_PvPSeasonResultWinRankingTxt, {opponent.pvpRank}) : "");
    constexpr const char *PVP[] = {"img_m_pvp_top_win_mark", "img_m_pvp_c_parts_rematch",
                                   "img_m_pvp_top_select_frame_02"},
                         *SCOUT[] = {"img_m_scout_top_win_mark", "img_m_pvp_rematch", "img_m_pvp_top_deck_select"};
    const bool pvp = m_Res->m_Arena == eArena::PVP;
    for (const char* mark : pvp ? PVP : SCOUT) ui.SetImageDisp(mark, false);
    ui.SetButtonEnableTouch(pvp ? eUiBtnType::Btn21 : eUiBtnType::Btn01, false);
    if (pvp) ui.SetButtonVisible(eUiBtnType::Btn22, false);
    m_Res->m_Cards[1]->ShowOthers(corps);
}

std::string ArenaResultForm::GetHiligth(const std::string& text) { return "<color=#fff000ff>" + text + "</color>"; }
std::string ArenaResultForm::GetAutoHiligth(int32_t number) { return number == 0 ? "0" : GetHiligth(ToText(number)); }
