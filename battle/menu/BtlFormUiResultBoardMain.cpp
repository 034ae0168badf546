// The result board's steps, buttons and exits.
#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/menu/BtlResultBoard.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "game/Stamina.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "scenes/StoreReview.h"
#include "ui/Ask.h"
#include "ui/ComInput.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Int = GameBattle::eQuestInt;
using Scene = GameBattle::eReturnScene;
using Exit = BtlFormUiResultBoardMain::eStepExitConf;
using Button = eUiBtnType;
using Dialog = GameUiDialogMain;
auto& Ints = GameBattle::m_QuestListInt;
constexpr auto OVER = GameUiObject::eCanvasType::OVER;
constexpr int32_t TO_NEXT = Exit::NEXT_SELECT - Exit::RETRY_SELECT;

constexpr auto SCR = Button::Scr, NEXT_1 = Button::Btn00, RETRY_1 = Button::Btn01, BACK_1 = Button::Btn02,
               BACK_2 = Button::Btn03, RETRY_2 = Button::Btn04, OK = Button::Btn06, CHECK_ON = Button::Btn08,
               CHECK_OFF = Button::Btn09;
constexpr struct {
    Button button;
    int32_t caption;
} EXITS[] = {{NEXT_1, 204}, {RETRY_1, 205}, {BACK_1, 206}, {BACK_2, 208}, {RETRY_2, 207}, {OK, 209}};
constexpr auto CLOSE = "root_m_result_unit_bc_anim_c_win_close", SKIP = "root_m_result_unit_cr_set_m_result_skip",
               UNITS = "root_m_result_unit_cr_m_result_unit_1", FRIEND = "root_m_result_friend_set_m_result_friend";

std::string ExitLayer(Button button) { return "root_m_result_unit_cr_con_btn_0" + ToText(button - Button::Btn00); }
// Not what answers a dialog.
bool IsBackKey() {
    auto* input = ComInput::Instance();
    return input && input->ChkAndroidBackKey() && !Dialog::Instance()->GetDialogOpen();
}
}  // namespace

BtlFormUiResultBoardMain::BtlFormUiResultBoardMain(Ptr<BtlResultBoard> board, Ptr<BtlResUiResultBoardMain> res)
    : m_ResultBoard(board), m_ResUiResultBoardMain(res) {}
BtlFormUiResultBoardMain::~BtlFormUiResultBoardMain() = default;

void BtlFormUiResultBoardMain::ContForm() {
    using Step = eStepForm;
    switch (m_StepMain) {
        case Step::CONT_WAIT1:
            return ContWaitMain1();
        case Step::CONT_WAIT2:
            return ContWaitMain2();
        case Step::CONT_FRI_START:
            return ContFriendStart();
        case Step::CONT_FRI_WAIT:
            return ContFriendWait();
        case Step::CONT_WAIT3:
            return ContWaitMain3();
        case Step::CONT_WAIT4:
            return SetStepMainNext();
        case Step::CONT_ANIME_OUT:
            if (First()) SetLayoutAnimeAll("s_04", "e_04");
            if (m_StepMainSec >= LAYOUT_FADE_OUT_ANIME_SEC) SetStepMainNext();
            return;
        default:
            return ContFinish();
    }
}

void BtlFormUiResultBoardMain::SetLayoutAnimeAll(const std::string& st1, const std::string& ed1) {
    constexpr const char* layers[] = {
        "root_m_result_unit_cc_set_m_result_btn_scr", "root_m_result_unit_cl_set_m_result_cap_cl", CLOSE, UNITS,
        "root_m_result_unit_tc_set_m_result_cap_tc",  "root_m_result_unit_tl_img_result_titletxt"};
    for (int32_t i = 0; i < Layout::NUM; i++) Ui(i).SetSibilingLayerAnime(layers[i], st1, ed1, false);
}

void BtlFormUiResultBoardMain::ContWaitMain1() {
    if (First()) {
        m_NextTouchFg = m_NextStoryReq = false;
        m_StepExitConf = Exit::NONE;
        SetLayoutAnimeAll("s_00", "e_00");
    }
    m_PlayerExpPer = UtilGame::GetPerRange(m_StepMainSec, PLAYER_EXP_ADD_START_SEC, PLAYER_EXP_ADD_END_SEC, true);
    ContPlayerExpUpdate();
    ContRewardItemUpdate();
    ContCompItemUpdate();
    if (ContPlayerLevelUpDisp() || m_StepMainSec < PLAYER_EXP_END_SEC) return;
    if (IsBackKey() || GameBattle::m_BtlAutoRepeatFg) m_NextTouchFg = true;
    Ui(Layout::CC).SetButtonVisible(SCR, true);
    Ui(Layout::BC).SetLayerDisp(CLOSE, true);
    if (m_NextTouchFg) SetStepMainNext();
}

void BtlFormUiResultBoardMain::ContWaitMain2() {
    constexpr float GET_ERASE_SEC = 0.25f;
    auto& units = Ui(Layout::CR);
    if (First()) {
        units.SetSibilingLayerAnime(UNITS, "s_02", "e_02", false);
        Ui(Layout::CC).SetButtonVisible(SCR, false);
        Ui(Layout::BC).SetLayerDisp(CLOSE, false);
        InitBoostBadges();
    }
    if (m_StepMainSec >= GET_ERASE_SEC) units.SetLayerDisp("root_m_result_unit_cr_set_m_result_get", false);
    m_UnitExpPer = UtilGame::GetPerRange(m_StepMainSec, KIZUNA_EXP_ADD_START_SEC, KIZUNA_EXP_ADD_END_SEC, true);
    bool moves = ContUnitKizunaGaugeUpdate(false);
    bool ends = m_StepMainSec > KIZUNA_EXP_ADD_END_SEC;
    SetGaugeSe(m_KizunaExpSeFg, moves, ends);
    if (ends && ContKizunaLevelUpUpdate()) SetStepMainNext();
}

// --- The helper

void BtlFormUiResultBoardMain::ContFriendStart() {
    using Flow = BtlResultBoard::eStepFriendFlow;
    auto& board = *m_ResultBoard;
    if (First()) board.SetFriendStartReq();
    if (GameBattle::m_BtlAutoRepeatFg) {
        board.m_AutoRepeatStaminaFg = true;
        return SetStepMainNext();
    }
    if (BtlResultBoard::Status().m_UserFollowMaxFg) return SetStepMainReq(eStepForm::CONT_WAIT3);
    if (board.m_StepMain == BtlResultBoard::eStepMain::CONT_WAIT_UNLOCK_QUEST) SetStepMainReq(eStepForm::CONT_WAIT3);
    if (board.m_StepFriendFlow < Flow::CONT_WAIT_DIALOG) return;
    if (board.m_StepFriendFlow != Flow::FINISH) OpenFriendWindow();
    m_ResUiResultBoardMain->m_UiFriendObject->SetRaycastTargetTempOff();
    SetStepMainNext();
}

void BtlFormUiResultBoardMain::ContFriendWait() {
    if (m_StepMainSec < FRIEND_SKIP_START_RAG) return;
    m_ResUiResultBoardMain->m_UiFriendObject->SetRaycastTargetTempRecover();
    using Flow = BtlResultBoard::eStepFriendFlow;
    if (m_ResultBoard->m_StepFriendFlow == Flow::CONT_WAIT_DIALOG && IsBackKey()) AnswerFriend(false);
    if (m_ResultBoard->m_StepFriendFlow == Flow::NONE) SetStepMainNext();
}

void BtlFormUiResultBoardMain::InitFriendWindow() {
    auto& window = *m_ResUiResultBoardMain->m_UiFriendObject;
    window.AfterClick(
        [this](auto*, const UiButtonAnimeEventArgs& args) { AnswerFriend(args.btnType == Button::Btn00); });
    window.SetBtnText(Button::Btn00, UiMes(ui_BtlDialogFriendYes));
    window.SetBtnText(Button::Btn01, UiMes(ui_BtlDialogFriendNo));
    if (auto* yes = window.GetButton(Button::Btn00)) yes->SetOnClickSeReq(eSeSys::DECIDE);
    if (auto* no = window.GetButton(Button::Btn01)) no->SetOnClickSeReq(eSeSys::CANCEL);
    window.SetLayerDisp("sw_set_m_result_friend_con_btn_close", false);
}

void BtlFormUiResultBoardMain::OpenFriendWindow() {
    enum { PLAYER_NAME, LEVEL_LABEL, CHARA_LEVEL, FRIEND_POINT, SKILL_HEAT, POW, SKILL_LEADER, POW_NAME };
    constexpr int32_t ABILITY_LENGTH = 30;
    const auto& helper = GameBattle::GetFriendParam(false);
    if (helper.m_ReserveUserId < 1) return;
    auto& res = *m_ResUiResultBoardMain;
    auto &window = *res.m_UiFriendObject, &panel = *res.m_UiFriendSubObject;
    window.SetText(0, ComMes(common_BattleResultFriendTitle));
    window.SetText(2, ComMes(common_CWinHdText55));
    window.SetTextBestFit(2, true);
    const auto* chara = GameParam::GetCharaFromDataIdOrNull(helper.m_CharaId);
    int32_t abilityId = chara ? chara->GetParam(ParamChara::LEADER_SKILL_ID) : 0;
    const auto* ability = abilityId > 0 ? GameParam::GetLeaderAbilityFromDataIdOrNull(abilityId) : nullptr;
    panel.SetText(PLAYER_NAME, helper.m_FriendName);
    panel.SetText(LEVEL_LABEL, ComMes(common_Name010));
    panel.SetText(CHARA_LEVEL, helper.m_CharaLevel);
    panel.SetText(FRIEND_POINT, "");
    panel.SetText(SKILL_HEAT, "");
    panel.SetText(POW, UtilGame::GetNumberMsgComma(helper.m_Power));
    panel.SetText(SKILL_LEADER,
                  ability ? ability->GetContentTextwithLengthCut(helper.m_LeaderAbilityLevel, ABILITY_LENGTH) : "");
    panel.SetText(POW_NAME, ComMes(common_FightingPower));
    for (const char* layer : {"img_c_parts_ico_uni", "img_c_parts_ico_follow", "res_item_0003"})
        panel.SetLayerDisp("sw_set_m_quest_helper_panel_" + std::string(layer), false);
    panel.SetBtnRaycastTarget("con_btn_00", false);
    panel.SetAddLayout("res_card_i", res.m_CardIFriendObject->RootLayout());
    window.SetAddLayout("sub_mw_list_panel_fri", &panel);
    window.SetActive(true);
    window.SetLayerAnime(FRIEND, "s_00", "e_00", false);
    panel.SetLayerAnime("sub_m_quest_helper_panel_set_m_quest_helper_panel", "e_00", "e_00", false);
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
}

void BtlFormUiResultBoardMain::AnswerFriend(bool follow) {
    m_ResultBoard->SetFinishFriendReq(follow);
    m_ResUiResultBoardMain->m_UiFriendObject->SetLayerAnime(FRIEND, "s_02", "e_02", false);
}

// --- Buttons

void BtlFormUiResultBoardMain::InitButtons() {
    auto press = [this](auto*, const UiButtonAnimeEventArgs& args) { OnButton(args.btnType); };
    // Not by the menu's own list: with a next quest another stack lies over this one.
    for (int32_t layout : {Layout::CC, Layout::CR}) Ui(layout).AfterClick(press);
    for (const auto& exit : EXITS) {
        Ui(Layout::CR).SetBtnText(exit.button, UiMes(exit.caption));
        Ui(Layout::CR).SetLayerDisp(ExitLayer(exit.button), false);
    }
    if (Ints[Int::RETURN_SCENE] == Scene::CIRCLING_EVENT)
        Ui(Layout::CR).SetBtnText(OK, UiMes(ui_BtlResultBoardEv1Back));
    Ui(Layout::CC).SetButtonVisible(SCR, false);
    m_ResUiResultBoardMain->m_UiLvupObject->AfterClick([this](auto*, auto&) { m_PlayerLvupNextReq = true; });
    m_ResUiResultBoardMain->m_UiRepeatBtnObject->AfterClick([this](auto*, auto&) { SetBtlAutoRepeatClear(); });
    InitFriendWindow();
}

void BtlFormUiResultBoardMain::OnButton(int32_t type) {
    if (type == SCR) {
        m_NextTouchFg = true;
    } else if (type == CHECK_ON || type == CHECK_OFF) {
        GameOption::SetBtlResultSkip(type == CHECK_OFF);
        ContSkipCheckBoxUpdate();
    } else if (m_StepExitConf != Exit::NONE) {
        return;
    } else if (type == RETRY_1 || type == RETRY_2) {
        m_StepExitConf = Exit::RETRY_SELECT;
    } else if (type == NEXT_1) {
        m_NextStoryReq = true;
        m_StepExitConf = Exit::NEXT_SELECT;
    } else {
        m_NextTouchFg = true;
        m_NextStoryReq = false;
    }
}

void BtlFormUiResultBoardMain::ContSkipCheckBoxUpdate() {
    bool skip = GameOption::BtlResultSkip() != 0;
    Ui(Layout::CR).SetLayerDisp("sw_set_m_result_skip_con_btn_08", skip);
    Ui(Layout::CR).SetLayerDisp("sw_set_m_result_skip_con_btn_09", !skip);
}

// --- The way out

void BtlFormUiResultBoardMain::SetExitButtons() {
    using Other = BtlOtherData;
    auto& object = Ui(Layout::CR);
    auto show = [&](std::initializer_list<Button> buttons, bool skip) {
        for (Button button : buttons) object.SetLayerDisp(ExitLayer(button), true);
        if (skip) object.SetLayerDisp(SKIP, true);
    };
    bool tutorial = Ints[Int::FOLDER_ID] == GameParam::GetBtlOtherData(Other::TUTO_A_FOLDER_ID) &&
                    Ints[Int::QUEST_ID] == GameParam::GetBtlOtherData(Other::TUTO_A_QUEST_ID);
    bool next = !m_OkButtonFg && !tutorial && BtlResultBoard::HasNextQuest();
    if (next)
        show({NEXT_1, RETRY_1, BACK_1}, true);
    else if (!m_OkButtonFg && !tutorial && m_NextReplayPosiFg)
        show({BACK_2, RETRY_2}, true);
    else
        show({OK}, false);
    if (!next && BtlResultBoard::CheckQuestFirstClear()) GameBattle::m_QuestListLastFg = true;
}

void BtlFormUiResultBoardMain::ContWaitMain3() {
    if (First()) {
        int32_t scene = Ints[Int::RETURN_SCENE];
        bool story = scene == Scene::STORY || scene == Scene::VASK_STORY || scene == Scene::GOLD_STORY;
        if (story && BtlResultBoard::Status().m_AppReviewFlg) AskForReview(eReviewAfter::QUEST);
        m_BtlAutoRepeatFgOld = GameBattle::m_BtlAutoRepeatFg;
        SetExitButtons();
        m_NextTouchFg = false;
    }
    if (m_StepExitConf != Exit::NONE)
        ContRetryNextSelectUpdate();
    else if (IsBackKey())
        OnButton(BACK_1);
    for (auto& panel : m_ResUiResultBoardMain->m_UiCharaObject) panel->ContTaskUpdate();
    if (!GameBattle::m_BtlAutoRepeatFg)
        m_ResUiResultBoardMain->m_UiRepeatBtnObject->SetActive(false);
    else if (Ints[Int::RETURN_SCENE] == Scene::CIRCLING_EVENT)
        m_NextTouchFg = true;  // its map goes on by itself
    else if (m_StepExitConf == Exit::NONE)
        m_StepExitConf = Exit::RETRY_SELECT;
    for (const auto& exit : EXITS) Ui(Layout::CR).SetButtonEnableTouch(exit.button, m_StepExitConf == Exit::NONE);
    ContSkipCheckBoxUpdate();
    if (!m_NextTouchFg) return;
    SetStepMainReq(eStepForm::CONT_ANIME_OUT);
    m_ResultBoard->SetFinishReq();
}

void BtlFormUiResultBoardMain::ContRetryNextSelectUpdate() {
    bool next = m_StepExitConf >= Exit::NEXT_SELECT;
    switch (m_StepExitConf - (next ? TO_NEXT : 0)) {
        case Exit::RETRY_SELECT:
            return ContSelect(next);
        case Exit::RETRY_CONFIRM:
            return ContConfirm(next);
        case Exit::RETRY_STAMINA_DIALOG:
            if (!MenuMan::FindStackType<MenuUseItemStack>()) m_StepExitConf = Exit::NONE;
            return;
        default:
            return;  // the player is being asked
    }
}

void BtlFormUiResultBoardMain::ContSelect(bool next) {
    if (MenuMan::FindStackType<MenuUseItemStack>()) return;
    int32_t toNext = next ? TO_NEXT : 0;
    const auto& quest = GameBattle::GetQuestParam(next);
    bool item = quest.m_QuestSallyType != 0;
    int32_t owned = item ? GameUser::GetOwnerItemNumFromDbId(quest.m_QuestSallyItemId) : RecoverStamina();
    if (owned >= quest.m_QuestCost) {
        m_StepExitConf = Exit::RETRY_CONFIRM + toNext;
        return;
    }
    SetBtlAutoRepeatClear();
    m_ResultBoard->m_AutoRepeatStaminaFg = true;
    if (item) {
        m_StepExitConf = Exit::RETRY_ITEM_DIALOG + toNext;
        Ask({.text = ComMes(common_BattleResultNextQuestItem), .buttons = eAsk::OK}, this,
            [this](Button) { m_StepExitConf = Exit::NONE; });
    } else {
        m_StepExitConf = Exit::RETRY_STAMINA_DIALOG + toNext;
        MenuMan::MenuStackPush(
            New<MenuUseItemStack>(MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::STAMINA,
                                                              .GetNowValue = &RecoverStamina,
                                                              .GetMaxValue = [] { return GameUser::m_MaxStamina; },
                                                              .AfterUseItemAction =
                                                                  [self = Ref<BtlFormUiResultBoardMain>(this), next] {
                                                                      if (self) self->OnStaminaUsed(next);
                                                                  }},
                                  quest.m_QuestCost));
    }
}

void BtlFormUiResultBoardMain::OnStaminaUsed(bool next) {
    if (GameUser::m_Stamina < GameBattle::GetQuestParam(next).m_QuestCost) return;
    m_StepExitConf = next ? Exit::NEXT_DIALOG : Exit::RETRY_DIALOG;
    Ask({.text = ComMes(next ? common_BattleResultNextQuestDialog : common_BattleResultRetryDialog)}, this,
        [this, next](Button answer) {
            const bool goes = answer == Button::Yes;
            m_StepExitConf = !goes ? Exit::NONE : next ? Exit::NEXT_CONFIRM : Exit::RETRY_CONFIRM;
            if (goes && !next && m_BtlAutoRepeatFgOld) SetBtlAutoRepeatOn();
        });
}

// The quest screen reopens the chosen quest, or, where results are skipped, the battle begins again at once.
void BtlFormUiResultBoardMain::ContConfirm(bool next) {
    bool skip = GameOption::BtlResultSkip() != 0;
    int64_t nextId = GameBattle::GetQuestParam(true).m_UserQuestId;
    if (next)
        (skip ? GameBattle::m_NextUserQuestId : GameBattle::m_NextUserQuestId2) = nextId;
    else if (!skip)
        GameBattle::m_RetryUserQuestId = GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID];
    m_NextTouchFg = true;
}

void BtlFormUiResultBoardMain::ContFinish() {
    if (!First()) return;
    using Fin = SceneBtl::eBtlFinType;
    SceneBtl::CalcMain()->m_BtlFinType = m_StepExitConf == Exit::RETRY_CONFIRM ? Fin::RETRY_QUEST
                                         : m_NextStoryReq                      ? Fin::NEXT_STORY
                                                                               : Fin::RETURN_QUEST;
    if (!GameBattle::m_BtlAutoRepeatFg) m_ResUiResultBoardMain->m_UiRepeatBtnObject->SetActive(false);
}

// --- Automatic repetition

void BtlFormUiResultBoardMain::SetBtlAutoRepeatClear() {
    GameBattle::m_BtlAutoRepeatFg = false;
    auto& badge = *m_ResUiResultBoardMain->m_UiRepeatBtnObject;
    badge.SetCanvasType(GameUiObject::eCanvasType::NONE);
    badge.SetActive(false);
}

void BtlFormUiResultBoardMain::SetBtlAutoRepeatOn() {
    GameBattle::SetBtlAutoRepeat();
    SetRepeatBadge();
}

void BtlFormUiResultBoardMain::SetRepeatBadge() {
    auto& badge = *m_ResUiResultBoardMain->m_UiRepeatBtnObject;
    badge.SetActive(GameBattle::m_BtlAutoRepeatFg);
    if (!GameBattle::m_BtlAutoRepeatFg) return;
    badge.SetCanvasType(OVER);
    const auto& quest = GameBattle::GetQuestParam(false);
    bool item = quest.m_QuestSallyType != 0;
    int32_t now = item ? GameUser::GetOwnerItemNumFromDbId(quest.m_QuestSallyItemId) : GameUser::m_Stamina,
            max = item ? GameOption::RepeatBtlMaxItem() : GameUser::m_MaxStamina;
    badge.SetText(0, Ints[Int::RETURN_SCENE] == Scene::CIRCLING_EVENT ? "" : ToText(now) + "/" + ToText(max));
    badge.SetLayerAnime("root_m_result_repeat_cc_anim_m_result_repeat_ef", "s_01", "e_01", true);
    badge.SetLayerAnime("sw_anim_m_result_repeat_ef_btn_btl_hd_repeat_ef", "lo_00", "loen_00", true);
}
