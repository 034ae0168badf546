#include "features/quest/PvEResult.h"

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/EventDramas.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "net/ApplyReply.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "ui/home/HeaderAndBar.h"

using Part = MenuPvEResultRes::eLayout;
using Battle = GameBattle;
using Tab = SceneHome::SceneTab;

namespace {
constexpr const char *GOT = "sw_anim_result_comp_open_img_result_get_logo_01",
                     *MOVED[] = {
                         "root_m_result_unit_cc_set_m_result_btn_scr", "root_m_result_unit_cl_set_m_result_cap_cl",
                         "root_m_result_unit_tc_set_m_result_cap_tc",  "root_m_result_unit_tl_img_result_titletxt",
                         "root_m_result_unit_bc_anim_c_win_close",     "root_m_result_unit_cr_set_m_result_get"};
}  // namespace

// --- The last story

void MenuPvEEvent::FormInsert() {
    const std::string& story = Battle::m_PvEAfterDramaID;
    m_IsPlaying = EventDramaModeBase::IsValidDramaId(story);
    if (m_IsPlaying)
        GameEventScriptMain::Instance()->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(story));
    m_IsInitialized = true;
}
void MenuPvEEvent::ContMain() {
    if (!m_IsInitialized || (m_IsPlaying && !GameEventScriptMain::Instance()->IsIdle())) return;
    if (SceneHome::IsTransition()) return;  // without a story this screen has only just come
    m_IsInitialized = false;
    if (m_IsPlaying) GameSound::Instance()->PlayBgm(eBgm::BTL_RESULT);  // stories end in silence
    SceneHome::Transition(Tab::SCENE_PVE_RESULT, nullptr, true);
}

// --- The layouts

void MenuPvEResultRes::ContLoad() {
    CreateBackground(eCanvasType::BOTTOM);
    constexpr const char* NAMES[] = {"cc", "cl", "tc", "tl", "bc", "cr"};
    for (size_t i = 0; i < m_UiObject.size(); ++i)
        m_UiObject[i] =
            CreateUI(std::string("Layout/m_result/root_m_result_unit_") + NAMES[i] + "_layout_root",
                     i == Part::CL ? eCanvasType::UI : eCanvasType::TOP, i == Part::CC, AnchorPosition::AUTO);
    for (auto& panel : m_UiCompItemObject)
        panel = CreateUI("Layout/m_result/sub_m_result_get_comp_layout_root", eCanvasType::NONE);
    for (auto& item : m_CardItemObject) item = New<CardItemLayout>(), item->SetLayout();
}
void MenuPvEResultRes::Destroy() {
    HomeResBase::Destroy();
    UtilGame::SafeReleaseArray(m_CardItemObject);
    m_UiObject = {}, m_UiCompItemObject = {};
}

// --- What the quest brought

void MenuPvEResultFormRoot::Move(const char* from, const char* to) {
    for (int32_t i = 0; i < Part::NUM; ++i) Ui(i).SetSibilingLayerAnime(MOVED[i], from, to, false);
}

void MenuPvEResultFormRoot::ContInitStart() {
    Move("s_00", "e_00");
    Ui(Part::BC).SetLayerAnime("sw_anim_home_menu_touch_btn_c_win_close_click_ef", "logo_act", "loen_act", true);
    auto& right = Ui(Part::CR);
    for (const char* layer : {"sw_set_m_result_get_anim_gauge_pl_exp", "sw_set_m_result_get_anim_logo_lv_up"})
        right.SetLayerDisp(layer, false);
    for (const char* image : {"img_result_specially_pnl", "track", "line2"}) right.SetImageDisp(image, false);
    for (int32_t button = 0; button <= 7; ++button)
        right.SetLayerDisp("root_m_result_unit_cr_con_btn_" + ToTextPadded(button, 2), false);
    right.SetText(20, Battle::m_PvEWon ? ComMes(common_PvEResultGetReward) : "");
    right.SetText(13, ComMes(common_PvEResultMessage));
    Ui(Part::TC).SetText(
        1, (Battle::m_PvEWon ? ComMes(common_QuestClearMissionText_001) + " " : "") + Battle::m_PvEQuestName);
    ShowGoals();
    for (size_t prize : {0, 1}) ShowPrize(prize);
    Ui(Part::CC).SetImageDisp("shade", false);  // it would lie over the goals
    Ui(Part::CC).SetButtonVisible(eUiBtnType::Scr, true);
    Ui(Part::CC).AfterClick(Late(this, &MenuPvEResultFormRoot::Touched));
    m_BackKey.Set(Late(this, &MenuPvEResultFormRoot::Touched));
    m_IsSettled = !m_IsGiven[0];
}

// Who wins has reached them all.
void MenuPvEResultFormRoot::ShowGoals() {
    auto& left = Ui(Part::CL);
    int32_t goal = 0;
    for (auto [kind, value] : {std::pair{Battle::m_PvEAttainKind1, Battle::m_PvEAttainVal1},
                               {Battle::m_PvEAttainKind2, Battle::m_PvEAttainVal2},
                               {Battle::m_PvEAttainKind3, Battle::m_PvEAttainVal3}}) {
        const std::string text = GameParam::GetQuestMissionText(kind, value, true);
        left.SetText(3 + goal++, text.empty() ? ComMes(common_BattleResultMissionNone) : text);
        const std::string icon = "img_result_icon_quest_" + ToText(goal);
        left.SetTextureSlice(icon, Battle::m_PvEWon ? "img_result_icon_quest_on" : "img_result_icon_quest_off");
        left.SetImageDisp(icon, kind > 0);
    }
}

void MenuPvEResultFormRoot::ShowPrize(size_t prize) {
    const bool first = prize == 1;
    const int32_t kind = first ? Battle::m_PvEClRewardKind : Battle::m_PvECompRewardKind,
                  value = first ? Battle::m_PvEClRewardValue : Battle::m_PvECompRewardValue,
                  count = first ? Battle::m_PvEClRewardCount : Battle::m_PvECompRewardCount;
    const std::string number = first ? "02" : "01";
    auto &left = Ui(Part::CL), &panel = *m_Res->m_UiCompItemObject[prize];
    left.SetLayerDisp("sw_set_m_result_cap_cl_img_result_comp_logo_" + number, false);
    left.SetLayerDisp("sw_set_m_result_comp_img_txt_m_quest_clear_" + number, Battle::m_PvEWon && !m_IsGiven[prize]);
    left.SetText(first ? 14 : 6, Battle::m_PvEWon ? GameParam::GetRewardNameFromRewardKind(kind, value, true) : "");
    panel.SetActive(Battle::m_PvEWon);
    if (!Battle::m_PvEWon) return;
    if (kind != eRewardKind::CHARA) {
        auto& item = *m_Res->m_CardItemObject[prize];
        item.SetRewardItem(kind, value);
        item.SetRenderFlgRare(false);
        panel.SetAddView(item.RootLayout(), "sw_temp_res_card_item_00_res_card_item_00");
    }
    panel.SetLayerDisp("sub_m_result_get_comp_res_card_item_fr_00", false);
    panel.SetText(0, kind < 1 ? "" : "x" + ToText(count));
    left.SetAddView(&panel, "sw_set_m_result_comp_sub_m_result_get_comp_" + number);
    const char* at = m_IsGiven[prize] ? "s_00" : "e_00";
    panel.SetLayerAnime(GOT, at, at, false);
    if (!m_IsGiven[prize]) panel.SetLayerColor("sub_m_result_get_comp_anim_result_comp_open", {0.5f, 0.5f, 0.5f, 1});
}

void MenuPvEResultFormRoot::ContWaitMain() {
    constexpr float OPEN_SEC = 1, LEAVE_SEC = 0.3f;
    const float passed = GameUpdate::GetFrameSec();
    m_WaitTimer += passed;
    for (size_t prize = 0; prize < m_IsGiven.size(); ++prize) {
        if (!m_IsGiven[prize] || m_IsOpen[prize] || m_WaitTimer <= OPEN_SEC) continue;
        if (!m_IsOpen[0] && !m_IsOpen[1]) GameSound::Instance()->PlaySeBattle(eSeBattle::RESULT_GET);
        m_IsOpen[prize] = true;
        m_Res->m_UiCompItemObject[prize]->SetLayerAnime(GOT, "s_00", "e_00", false, {}, Late(this, [this, prize] {
                                                            m_Res->m_UiCompItemObject[prize]->SetLayerAnime(
                                                                GOT, "s_01", "e_01", true);
                                                            if (prize == 0) m_IsSettled = true;
                                                        }));
    }
    if (m_ExitAnimTimer < 0 || m_IsLeft || (m_ExitAnimTimer += passed) <= LEAVE_SEC) return;
    m_IsLeft = true;
    if (Battle::m_PvEClass == Battle::EnPvEClass::初級 && m_IsGiven[0])
        SceneHome::Transition(Tab::SCENE_HOME, nullptr, true);
    else
        SceneHome::Transition(SceneHome::eSceneTranType::SCENE_QUEST_PVE, nullptr, true);
}

void MenuPvEResultFormRoot::Touched() {
    if (!m_IsSettled || m_ExitAnimTimer >= 0) return;
    m_ExitAnimTimer = 0;
    Move("s_04", "e_04");
}

// --- The menu

void MenuPvEReport::ComInsert() {
    if (s_Reply || Battle::m_PvEUserQuestId < 1) return;  // it is reported, or was a war for practice
    m_Com = ComCreate<CommandCom<NetQuestEndPveBattle>>();
    const int16_t won = Battle::m_PvEWon;
    m_Com->m_Keys = {.userQuestId = Battle::m_PvEUserQuestId,
                     .battleResult = static_cast<int16_t>(!won),
                     .attainFlg1 = won,
                     .attainFlg2 = won,
                     .attainFlg3 = won};
}
void MenuPvEReport::ResInsert() {
    if (m_Com) {
        s_Reply = m_Com->m_DecodeData;
        ApplyReply(*s_Reply);
    }
    MenuHomeBase::ResInsert();
}

void MenuPvEResult::ComInsert() {
    GvGBtlStateContext::m_GvGSetType = EnGvGSetType::SetGvG;
    MenuPvEReport::ComInsert();
}
void MenuPvEResult::ResInsert() {
    m_Res = ResCreate<MenuPvEResultRes>();
    MenuPvEReport::ResInsert();
}
void MenuPvEResult::FormInsert() {
    auto form = FormCreate<MenuPvEResultFormRoot>();
    if (s_Reply) form->m_IsGiven = {!s_Reply->compRewardList.empty(), !s_Reply->clearRewardList.empty()};
    s_Reply.reset();
    form->SetResBase(m_Res);
}

void MenuPvEResultStack::MenuInsert() {
    MenuCreate<MenuPvEResult>();  // first: it reports the war before anything else is asked
    CreateHeaderAndBar(*this);
    m_BarsHidden.Set(true);
}
