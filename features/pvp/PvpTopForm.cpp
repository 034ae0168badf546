#include "features/pvp/PvpTopForm.h"

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/player/OwnerCorps.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "features/events/EventUiSpine.h"
#include "game/UtilGame.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeBar.h"

using Part = PvpTopRes::eUiObj;
using Btn = eUiBtnType;

namespace {
constexpr const char* PLACE = "event_raid_top";
constexpr struct {
    const char* name;
    GameUiObject::eCanvasType canvas;
} PANELS[] = {{"res_bg/root_res_bg_0000001", GameUiObject::eCanvasType::BOTTOM},
              {"m_pvp_top/root_m_pvp_top_bg_bc", GameUiObject::eCanvasType::BOTTOM},
              {"m_pvp_top/root_m_pvp_top_bg_bl", GameUiObject::eCanvasType::UI},
              {"m_pvp_top/root_m_pvp_top_bg_br", GameUiObject::eCanvasType::UI},
              {"m_pvp_top/root_m_pvp_top_bg_tl", GameUiObject::eCanvasType::UI},
              {"m_pvp_top/root_m_pvp_top_bg_cl", GameUiObject::eCanvasType::UI},
              {"m_pvp_top/root_m_pvp_top_bg_cr", GameUiObject::eCanvasType::UI},
              {"m_pvp_top/root_m_pvp_top_eff_cc", GameUiObject::eCanvasType::UI}};

constexpr struct {
    int32_t part, button, press, sound;
} BUTTONS[] = {{Part::BL, Btn::Btn04, PvpTopForm::ePress::DECK_EDIT, eSeSys::DECIDE},
               {Part::BL, Btn::Btn05, PvpTopForm::ePress::INTERCEPT_LOG, eSeSys::DECIDE},
               {Part::BL, Btn::Btn01, PvpTopForm::ePress::DECK_NEXT, eSeSys::WINDOW_CHANGE},
               {Part::BL, Btn::Btn00, PvpTopForm::ePress::DECK_PREV, eSeSys::WINDOW_CHANGE},
               {Part::BL, Btn::Btn11, PvpTopForm::ePress::ATTACK_DECK, eSeSys::TAB_SELECT},
               {Part::BL, Btn::Btn12, PvpTopForm::ePress::DEFENCE_DECK, eSeSys::TAB_SELECT},
               {Part::CL, Btn::Btn01, PvpTopForm::ePress::INFO, eSeSys::DECIDE},
               {Part::CL, Btn::Btn02, PvpTopForm::ePress::SHOP, eSeSys::DECIDE},
               {Part::CL, Btn::Btn03, PvpTopForm::ePress::MISSION, eSeSys::DECIDE},
               {Part::BR, Btn::Btn32, PvpTopForm::ePress::BATTLE_START, eSeSys::GVG_START},
               {Part::BR, Btn::Btn31, PvpTopForm::ePress::RECOVERY_COST, eSeSys::DECIDE},
               {Part::TL, Btn::Btn06, PvpTopForm::ePress::RANKING, eSeSys::DECIDE}};

// What comes and goes with the screen.
constexpr std::pair<int32_t, const char*> MOVING[] = {{Part::BL, "bl_sw_set_m_pvp_top_edit_log_btn"},
                                                      {Part::BL, "bl_sw_set_m_pvp_top_deck_player"},
                                                      {Part::TL, "tl_img_m_pvp_c_parts_rank_icon"},
                                                      {Part::TL, "tl_sw_set_m_pvp_top_pt_rank"},
                                                      {Part::TL, "tl_img_m_pvp_c_parts_pt_rank_fudebase"},
                                                      {Part::CL, "cl_sw_set_m_pvp_top_period"},
                                                      {Part::CL, "cl_sw_set_m_pvp_top_shop"},
                                                      {Part::CL, "cl_temp_c_parts_notice"},
                                                      {Part::CL, "cl_sw_set_m_pvp_top_mission"},
                                                      {Part::CR, "cr_sw_set_m_pvp_list_base"},
                                                      {Part::BR, "br_sw_set_m_pvp_top_attck"},
                                                      {Part::BR, "br_sw_set_m_pvp_top_cost"}};

void Loop(GameUiObject& part, const std::string& view) {
    part.SetSibilingLayerAnime(view, "logo_act", "loen_act", true);
}
void SetFit(GameUiObject& part, int32_t text, const std::string& words) {
    part.SetText(text, words);
    part.SetTextBestFit(text, true);
}
PvPMgr& Arena() { return *PvPMgr::Instance(); }
}  // namespace

// --- Layouts

PvpTopRes::PvpTopRes() = default;
PvpTopRes::~PvpTopRes() = default;

void PvpTopRes::ContLoad() {
    for (size_t i = 0; i < eUiObj::NUM; ++i)
        m_UiObjBuf[i] = CreateUI("Layout/" + std::string(PANELS[i].name) + "_layout_root", PANELS[i].canvas, false,
                                 AnchorPosition::AUTO);
    m_DeckLayout = CreateUI("Layout/m_pvp_rog_win/sub_m_pvp_deck_layout_root", eCanvasType::UI);
    m_Cards = New<ArenaCardRow>(eArena::PVP);
    Arena().SetDeckType(PvPMgr::eDeckType::Attack);
    m_UiSpine = New<EventUiSpine>();
    m_UiSpine->Create(Arena().GetLeadeSpineId(), PLACE);
    m_UiSpine->InitLoadJob(*this);
    m_BgTexture = New<UiDLTexture>();
}
bool PvpTopRes::IsResReady() { return HomeResBase::IsResReady() && m_Cards->IsReady() && m_UiSpine->IsReady(); }
void PvpTopRes::Destroy() {
    UtilGame::SafeRelease(m_Cards);
    UtilGame::SafeRelease(m_UiSpine);
    HomeResBase::Destroy();
}

// --- The form

void PvpTopForm::SetActive(bool active) {
    if (!m_Res) return;
    for (auto& part : m_Res->m_UiObjBuf)
        if (part) part->SetRaycastTargetTemp(active);
}

void PvpTopForm::ContInitStart() {
    for (const char* light : {"1", "2_1", "2_2"})
        Loop(Ui(Part::BG_BC), "sw_anim_m_pvp_top_eff_sw_set_m_pvp_top_eff_" + std::string(light));
    Loop(Ui(Part::BG_BC), "sw_anim_m_pvp_top_eff_img_m_pvp_top_eff_1_3");
    for (const char* view : {"sw_anim_m_pvp_leader_img_c_parts_leader", "sw_anim_m_unit_arrow_con_btn_01",
                             "sw_anim_m_unit_arrow_con_btn_00"})
        Loop(Ui(Part::BL), view);

    m_Res->m_Cards->PutInto(*m_Res->m_DeckLayout);
    Ui(Part::BL).SetAddLayout("sub_m_pvp_deck", m_Res->m_DeckLayout);
    for (int32_t part : {Part::BL, Part::CL, Part::BR, Part::TL})
        Ui(Part(part)).AfterClick(Late(this, [this, part](eUiBtnType type) {
            for (auto& row : BUTTONS)
                if (row.part == part && row.button == type && OnClick) return OnClick(ePress(row.press));
        }));
    for (auto& row : BUTTONS)
        if (auto* button = Ui(Part(row.part)).GetButton(Btn(row.button))) button->SetOnClickSeReq(row.sound);
    Ui(Part::CL).SetButtonVisible(Btn::Btn03, false);
    SetTexts();
    SwitchDeckType(eDeckType::Attack);
    ShowCost();
    ShowRestTime();
    for (const char* shade : {"sw_anim_m_pvp_top_textact_01", "sw_anim_m_pvp_top_textact_02"})
        Ui(Part::CC).SetImageDisp("layer", false, "img_c_win_scr_bk", shade);
    m_Opponents = New<ArenaOpponents>(
        eArena::PVP, +[]() -> const ReplyList<PvpOpList>& { return Arena().m_NetInfo.pvpOpList; }, Ui(Part::CR));
    m_Opponents->OnChoose = OnClickCell;
    m_Opponents->OnPress = Late(this, [this](eUiBtnType type, const ArenaOpponentCell& cell) {
        if (type == Btn::Btn22 && OnClickBossSkillIcon) OnClickBossSkillIcon(cell.m_UserCharaList);
        if (type == Btn::Btn26 && OnClickReload) OnClickReload();
    });
    Fade("go_in", "st_in");
}

void PvpTopForm::SetTexts() {
    const auto& info = Arena().m_NetInfo;
    auto &bl = Ui(Part::BL), &tl = Ui(Part::TL), &cl = Ui(Part::CL), &br = Ui(Part::BR);
    bl.SetText(40, ComMes(common_PvPDeckBonus));
    bl.SetBtnText(Btn::Btn04, UiMes(ui_PvPTopDeckEditBtn));
    bl.SetBtnText(Btn::Btn05, UiMes(ui_PvPTopLogBtn));

    tl.SetTextureSlice("img_m_pvp_c_parts_rank_icon_0", Arena().GetPvPRankImagePath());
    SetFit(tl, 1, UiMes(ui_PvpTopAfterRankUpPt, {info.nextLevelPt}));
    SetFit(tl, 2, UiMes(ui_PvPTopPt, {info.pvpPoint}));
    SetFit(tl, 3, UiMes(ui_PvPTopRankingName));
    SetFit(tl, 4,
           Arena().IsUltimateLevel() ? UiMes(ui_PvPTopRanking, {info.pvpRank}) : ComMes(common_RaidRankingMsg04));

    const DateTime end = info.endDate;
    SetFit(
        cl, 5,
        UiMes(ui_PvPTopEndTime, {end.Month(), end.Day(), ToTextPadded(end.Hour(), 2), ToTextPadded(end.Minute(), 2)}));
    SetFit(cl, 6, Arena().GetVsMedalNumStr());
    cl.SetText(7, "");
    Arena().ShowCrown(cl.GetRawImageEx("layer", "img_m_pvp_c_parts_crown_icon"),
                      info.prevSeasonPvpRankData.prevSeasonPvpRankImageId, true);

    SetFit(br, 31, UiMes(ui_PvPAtkName));
    SetFit(br, 33, UiMes(ui_PvPDefName));
    for (int32_t text : {32, 34}) SetFit(br, text, UiMes(ui_PvPTopBonusValue, {0}));
    SetFit(br, 35, UiMes(ui_PvPTopCost));
    ShowBonus();
    constexpr std::pair<Part, int32_t> SLANTED[] = {{Part::BL, 41}, {Part::CL, 5},  {Part::CR, 15}, {Part::CR, 16},
                                                    {Part::BR, 31}, {Part::BR, 32}, {Part::BR, 33}, {Part::BR, 34},
                                                    {Part::BR, 35}, {Part::BR, 40}};
    for (auto [part, text] : SLANTED)
        if (auto* words = Ui(part).GetText(text)) words->SetItalic(true);
}

void PvpTopForm::ContWaitMain() {
    if (m_Opponents->Cont()) {
        m_Shown = true;
        SetReloadEnable(Arena().CanResetOpList());
    }
    if (auto* leader = m_Res->m_UiSpine->SpineObj()) leader->SetCameraEnabled(!FillsScreen::IsAny());
    if (!m_IsSpineChange) return;
    m_Res->m_UiSpine->ExecLoad();
    m_IsSpineChange = !m_Res->m_UiSpine->IsReady();
}
void PvpTopForm::ContRelease() {
    UtilGame::SafeRelease(m_Opponents);
    HomeForm::ContRelease();
}

void PvpTopForm::Fade(const char* from, const char* to) {
    for (auto [part, view] : MOVING)
        Ui(Part(part)).SetSibilingLayerAnime("root_m_pvp_top_bg_" + std::string(view), from, to, false);
}

void PvpTopForm::ShowEffect(const std::string& number, int32_t sound) {
    const std::string view = "sw_anim_m_pvp_top_textact_" + number;
    m_Effect = "root_m_pvp_top_eff_cc_" + view;
    Ui(Part::CC).SetImageDisp("layer", true, "img_c_win_scr_bk", view);
    Ui(Part::CC).SetLayerAnime(m_Effect, "s_00", "e_00", false);
    GameSound::Instance()->PlaySeSys(eSeSys(sound));
}
bool PvpTopForm::IsEndEffect() const { return !Ui(Part::CC).ChkLayerAnimePlaying(m_Effect); }

// --- The player's deck

void PvpTopForm::SwitchDeckType(eDeckType type) {
    const bool defence = type == eDeckType::Defence;
    auto& bl = Ui(Part::BL);
    Arena().SetDeckType(type);
    bl.SetTextureSlice("img_m_pvp_c_parts_rematch", defence ? "img_c_parts_boss" : "img_c_parts_leader");
    for (const char* tab : {"01", "02"}) {
        const std::string view = "m_pvp_top_deck" + std::string(tab) + "_tab";
        bl.SetSibilingLayerAnime("sw_anim_" + view + "_img_" + view, "logo_act", "loen_act",
                                 (tab[1] == '2') == defence);
    }
    m_Res->m_BgTexture->LoadAsyncBG(defence ? "res_bg_0000006_set" : "res_bg_0000005_set",
                                    Late(this, [this](UiDLTexture* picture) {
                                        if (m_Res) DiruzorOrizivUtil::UiSetBgTexture(&Ui(Part::BG), picture);
                                    }));
    // The defence has one deck.
    for (const char* view : {"sw_set_m_pvp_top_deck_indicator", "sw_anim_m_unit_arrow"})
        bl.SetLayerDisp("sw_set_m_pvp_top_deck_player_" + std::string(view), !defence);
    m_Res->m_DeckLayout->SetTextureSlice("img_m_pvp_c_parts_deck", Arena().GetDeckBaseImage());
    SwitchDeckNo();
}

void PvpTopForm::SwitchDeckNo() {
    const int32_t no = Arena().GetSelectDeckNo();
    const bool defence = Arena().m_SelectDeckType == eDeckType::Defence;
    for (int32_t i = 0; i < PvpDecks::CORPS_LIST_MAX; ++i)
        Ui(Part::BL).SetTextureSlice("img_m_pvp_top_deck_indicator_0" + ToText(i + 1),
                                     "img_m_pvp_top_deck_indicator_" + std::string(i != no   ? "base"
                                                                                   : defence ? "blue"
                                                                                             : "red"));
    UpdateDeckInfo();
}

void PvpTopForm::UpdateDeckInfo() {
    const auto& corps = Arena().GetSelectCorpData();
    auto& bl = Ui(Part::BL);
    bl.SetText(8, corps.m_CorpsName);
    bl.SetText(41, "<color=yellow>" + ToText(Arena().GetTotalDeckBonus(corps.m_CharaDbId)) + "</color>");
    SetFit(Ui(Part::BR), 40, ToText(Arena().GetActiveDeckBattleCost()));
    m_Res->m_Cards->ShowOwn(corps.m_CharaDbId, true);
    BattleStartButtonActive();

    const int32_t leader = Arena().GetLeadeSpineId();
    if (!m_Shown || leader < 1) return;
    m_Res->m_UiSpine->Release();
    m_Res->m_UiSpine->Create(leader, PLACE);
    m_IsSpineChange = true;
}

// --- What a fight needs

// Too few points leave the button alive: it leads to where they are refilled.
void PvpTopForm::BattleStartButtonActive() {
    auto* button = Ui(Part::BR).GetButton(Btn::Btn32);
    if (!button) return;
    const bool ready = Arena().m_OpUserId >= 0 && Arena().GetActiveDeckBattleCost() > 0;  // 0: nobody is in the deck
    button->ForceOff(ready);
    if (!ready || Arena().IsOverBattleCost()) return;
    button->SetEnableTouch(true);
    button->SetImpAnim();
}

void PvpTopForm::ShowCost() {
    std::string words = UiMes(ui_PvPTopAtkBonusNum, {Arena().m_BattleCost, Arena().m_MaxBattleCost});
    constexpr std::string_view PEOPLE = "人";
    for (size_t at; (at = words.find(PEOPLE)) != std::string::npos;) words.erase(at, PEOPLE.size());
    SetFit(Ui(Part::BR), 36, words);
    DiruzorOrizivUtil::UiSetGaugeAnim(&Ui(Part::BR), "sw_anim_cost_timegauge_gage_m_gvg_hp_bar", "go_in", "st_in",
                                      Arena().CostRate());
    if (Arena().m_BattleCost >= Arena().m_MaxBattleCost) ShowRestTime();  // which does not run any more
    BattleStartButtonActive();
}
void PvpTopForm::ShowRestTime() { SetFit(Ui(Part::BR), 37, Arena().CostRestText()); }

void PvpTopForm::ShowBonus() {
    const auto& info = Arena().m_NetInfo;
    SetFit(Ui(Part::CR), 15, UiMes(ui_PvPTopAtkBonusNum, {info.bonusNum, info.maxBonusNum}));
    SetFit(Ui(Part::CR), 16, UiMes(ui_PvPTopAtkBonus, {info.winBonus}));
    for (auto& bonus : info.pvpAtkBonusList)
        if (bonus.type == 0 || bonus.type == 1)
            SetFit(Ui(Part::BR), bonus.type == 0 ? 32 : 34, UiMes(ui_PvPTopBonusValue, {bonus.bonusValue}));
}

void PvpTopForm::SetReloadEnable(bool enable) {
    auto* random = m_Opponents->First();
    if (auto* button = random ? random->GetButton(Btn::Btn26) : nullptr) button->ForceOff(enable);
}
