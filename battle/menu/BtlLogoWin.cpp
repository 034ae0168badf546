#include "battle/menu/BtlLogoWin.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/calc/BtlDrama.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/effect/BtlSound.h"
#include "battle/menu/BtlStacks.h"
#include "battle/menu/TowerEventResult.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "features/events/NetTowerCache.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"

namespace {
using Int = GameBattle::eQuestInt;
using Kind = eBattleKind;
constexpr auto OVER = GameUiObject::eCanvasType::OVER, TOP = GameUiObject::eCanvasType::TOP;
constexpr struct Logo {
    const char *path, *layer;
}  // the layer that comes and goes
WON{"m_result/root_m_result_win", "root_m_result_win_img_btl_logo_win1_00"},
    GVG_WON{"m_result/root_m_result_win2", "root_m_result_win2_img_btl_logo_win4_00"},
    RAID_WON{"m_result/root_m_result_def", "root_m_result_def_img_battle_end_win3_4"},
    LOST{"m_result/root_m_result_lose3", "root_m_result_lose3_img_battle_end_lose"},
    TIMEUP{"m_result/root_m_result_timeup2", "root_m_result_timeup2_img_btl_logo_timeup"};
constexpr auto POINTS = "sw_anim_m_gvg_result_set_c_win_result_dtl", MVP_MES = "root_m_result_mvp_set_m_result_mes",
               MVP_RING = "sw_anim_adv_next_img_battle_eff_f_circle_02";

int32_t BattleResult() { return SceneBtl::CalcMain()->m_BattleMain->m_Setting->m_Result; }
}  // namespace

// --- Steps

void BtlResultLogoWin::InitAll() {
    m_StartSec = 0;
    m_BgmStartFg = false;
    SetStepNext();
}

void BtlResultLogoWin::ContMain() {
    using Step = eStepMain;
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return;
    ContStepMain();
    m_StartSec += GameUpdate::GetFrameSec();
    calc->m_ResultLogoWinStepMain = m_StepMain;
    if (m_StartSec > BGM_START_SEC && !m_BgmStartFg && BattleResult() == eBattleResult::WIN) {
        calc->m_Sound->SetPlayBgm(eBgm::BTL_RESULT);
        m_BgmStartFg = true;
    }
    switch (m_StepMain) {
        case Step::INIT_START:
            m_FinishReq = m_FinishAnimFg = m_GvGResultFinishAnimFg = m_FadeOutFg = false;
            return SetStepMainNext();
        case Step::CONT_WAIT_WIN_LOGO:
            return SetStepMainNext();
        case Step::CONT_WAIT_MISSION:
            return ContMission();
        case Step::CONT_WAIT_ERASE:
            return ContErase();
        case Step::INIT_DRAMA:
            return SetStepMainReq(StartDrama() ? Step::CONT_WAIT_DRAMA : Step::FINISH_ALL);
        case Step::CONT_WAIT_DRAMA:
            if (!BtlDrama::IsPlaying()) SetStepMainNext();
            return;
        case Step::FINISH_DRAMA:
            BtlDrama::End();
            m_BgmStartFg = false;  // the story has ended in silence
            return SetStepMainReq(Step::FINISH_ALL);
        case Step::CONT_WAIT_GVG_ACCESS:
            return ContGvGAccess();
        case Step::CONT_WAIT_GVG_RESULT:
            if (m_FinishReq && m_GvGResultFinishAnimFg) SetStepMainNext();
            return;
        default:
            return SetStepReleaseReq();
    }
}

void BtlResultLogoWin::ContMission() {
    auto& calc = *SceneBtl::CalcMain();
    bool gvg = calc.GetBattleKind() == Kind::GVG;
    if (gvg && !GameBattle::m_IsPvE) return SetStepMainReq(eStepMain::CONT_WAIT_GVG_ACCESS);
    if ((gvg || calc.GetBattleKind() == Kind::RAID) && m_StepMainSec > WIN_LOGO_DISP_SEC) SetFinishReq();
    auto* tuto = GameTuto::Instance();
    bool held = tuto && tuto->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG001) && !calc.m_Tuto.m_ResultFinishFg;
    if (m_FinishReq && !held) SetStepMainReq(eStepMain::CONT_WAIT_ERASE);
}

void BtlResultLogoWin::ContErase() {
    if (!m_FinishAnimFg) return;
    auto& calc = *SceneBtl::CalcMain();
    if (calc.GetBattleKind() == Kind::GVG) return SetStepMainReq(eStepMain::FINISH_ALL);
    if (!std::exchange(m_FadeOutFg, true)) return GameManager::FadeOut();
    if (!GameManager::IsFadeOut()) return;
    calc.m_StepMvp = eStepMvp::FINISH;
    SetStepMainReq(eStepMain::INIT_DRAMA);
}

void BtlResultLogoWin::ContGvGAccess() {
    const auto& points = GameBattle::m_GvGPointInfo;
    if (GameBattle::m_GvGAIBattle || !GameBattle::m_GvGUnitData1 || (points && !points->IsError))
        return SetStepMainReq(eStepMain::CONT_WAIT_GVG_RESULT);
    if (!points && m_StepMainSec < TIMEOUT_SEC) return;
    if (!points) {
        if (auto* state = GvGBtlStateContext::Instance())
            state->SetGvGGetInfoState(GvGBtlStateContext::eGvGGetInfoState::ERROR_TIMEOUT);
        MenuGvGBtlFormErrorHandler::StartRuntimeErrorHandle(
            {.mStatusCode = -1, .mErrorMessage = GameMessage::GetComMes(common_ConnectionFailed)});
    }
    SetStepMainReq(eStepMain::FINISH_ALL);
}

bool BtlResultLogoWin::StartDrama() {
    auto& ints = GameBattle::m_QuestListInt;
    int32_t kind = SceneBtl::CalcMain()->GetBattleKind();
    if (kind == Kind::PvP || kind == Kind::SCOUT_ARENA || ints[Int::THEATER_SKIP_FG] > 0 ||
        ints[Int::RETRY_QUEST_NUM] > 0 || !BtlDrama::Start(GameBattle::GetQuestParam(false).m_DramaId2, false))
        return false;
    if (ints[Int::THEATER_SKIP_FG] < 0) ints[Int::THEATER_SKIP_FG] = 1;
    return true;
}

// --- Layouts

void BtlResUiLogoWinMain::ContInitLayout() {
    auto& calc = *SceneBtl::CalcMain();
    int32_t kind = calc.GetBattleKind(), result = BattleResult(), wave = calc.m_BattleMain->m_WaveResult;
    if (calc.ChkBtlReplay()) wave = GameBattle::m_GvGReplayBattleResult - 1;  // 1: won, 2: lost
    const Logo& logo = kind == Kind::GVG                      ? wave == eBattleResult::WIN    ? GVG_WON
                                                                : wave == eBattleResult::LOSE ? LOST
                                                                                              : TIMEUP
                       : kind != Kind::RAID                   ? WON
                       : result == eBattleResult::WIN         ? RAID_WON
                       : result == eBattleResult::RAID_TIMEUP ? TIMEUP
                                                              : LOST;
    m_UiObject = Load(logo.path);
    m_InOutLayer = logo.layer;
    if (kind == Kind::GVG) m_UiGvGObject = Load("m_gvg/root_m_gvg_result");
    if (calc.m_MvpUnitPos >= 0) m_UiMvpObject = Load("m_result/root_m_result_mvp");
}

// --- Form

BtlFormUiLogoWinMain::BtlFormUiLogoWinMain(Ptr<BtlResultLogoWin> steps, Ptr<BtlResUiLogoWinMain> res)
    : m_ResultLogoWin(steps), m_ResUiLogoWinMain(res) {
    GameManager::InitVibration();
}

void BtlFormUiLogoWinMain::ContInitStart() {
    auto& logo = *m_ResUiLogoWinMain->m_UiObject;
    logo.SetInOutLayer(m_ResUiLogoWinMain->m_InOutLayer);
    logo.SetInOutAnime("s_00", "e_00");
    GameManager::StartVibration();
    if (!m_ResUiLogoWinMain->m_UiGvGObject)
        m_MenuButton->AddButton(&logo, {}, [this](auto*, auto&) { m_ResultLogoWin->SetFinishReq(); }, {});
    logo.SetButtonEnableTouch(eUiBtnType::Scr, false);
    logo.SetCanvasType(OVER);
    logo.SetActive(true);
    SceneBtl::CalcMain()->m_Sound->SetPlaySe(eSeBattle::BTL_WIN);
    // Whoever speaks for the team shows by himself that he waits.
    if (m_ResUiLogoWinMain->m_UiMvpObject && m_ResUiLogoWinMain->m_InOutLayer == WON.layer)
        logo.SetLayerDisp("root_m_result_win_hint", false);
    if (m_ResUiLogoWinMain->m_UiGvGObject) InitGvGResult();
    if (m_ResUiLogoWinMain->m_UiMvpObject) InitMvp();
}

void BtlFormUiLogoWinMain::InitGvGResult() {
    auto& object = *m_ResUiLogoWinMain->m_UiGvGObject;
    object.SetCanvasType(TOP);
    object.SetActive(false);
    SetGvGTexts(object);
}

void BtlFormUiLogoWinMain::SetGvGTexts(GameUiObject& object) {
    auto set = [&](int32_t text, int32_t message, int32_t number) {
        object.SetText(text, GameMessage::GetComMes(message, {UtilGame::GetNumberMsgComma(number)}));
    };
    set(0, 841, GameBattle::m_GvGDefeatNum);
    for (int32_t i = 0; i < 6; i++) object.SetText(i == 0 ? 2 : 1 + 2 * i, GameMessage::GetComMes(843 + i));
    const auto& points = GameBattle::m_GvGPointInfo;
    if (!points) return;
    set(1, 842, points->ChainCount);
    int32_t text = 2;
    for (int32_t number : {points->PointGetBase, points->PointGetDefeat, points->PointGetDefeatAll,
                           points->PointGetAbility, points->PointGetChain})
        set(text += 2, 849, number);
    set(13, 850, points->PointGet);
}

void BtlFormUiLogoWinMain::InitMvp() {
    auto& calc = *SceneBtl::CalcMain();
    auto& object = *m_ResUiLogoWinMain->m_UiMvpObject;
    object.SetLayerAnime(MVP_MES, "s_00", "s_00", false);
    auto* unit = calc.m_BattleMain->Unit(0, calc.m_MvpUnitPos).m_UnitData;
    const auto* chara = unit ? unit->Chara() : nullptr;
    object.SetText(0, chara ? chara->GetFullName() : "");
    auto* person = chara ? chara->GetPerson() : nullptr;
    object.SetText(1, person ? person->GetMvpText(calc.m_MvpVoiceRand) : "");
    m_MenuButton->AddButton(&object, {}, [this](auto*, auto&) { m_MvpEndReq = true; }, {});
}

void BtlFormUiLogoWinMain::ContForm() {
    using Step = eStepMain;
    auto& steps = *m_ResultLogoWin;
    auto& logo = *m_ResUiLogoWinMain->m_UiObject;
    auto* mvp = m_ResUiLogoWinMain->m_UiMvpObject.Get();
    GameManager::Vibration();
    if (steps.m_StepMain == Step::CONT_WAIT_MISSION && steps.First()) logo.SetInOutAnime("s_02", "e_02");
    if (mvp)
        ContMvp();
    else
        logo.SetButtonEnableTouch(eUiBtnType::Scr, true);
    if (steps.m_StepMain == Step::CONT_WAIT_ERASE) {
        if (steps.First()) {
            logo.SetInOutAnime("s_04", "e_04");
            if (mvp) mvp->SetLayerAnime(MVP_MES, "e_00", "s_00", false);
            if (mvp) mvp->SetLayerAnime(MVP_RING, "st_wait", "st_wait", false);
            if (SceneBtl::CalcMain()->GetBattleKind() == Kind::RAID && BattleResult() != eBattleResult::WIN) {
                logo.SetLayerAnime(POINTS, "s_00", "e_00", false);
                logo.SetActive(true);
            }
        } else if (!logo.ChkInOutAnimPlayingAll()) {
            steps.SetFinishAnim();
        }
    } else if (steps.m_StepMain == Step::CONT_WAIT_GVG_RESULT && m_ResUiLogoWinMain->m_UiGvGObject) {
        ContGvGResult();
    }
}

void BtlFormUiLogoWinMain::ContMvp() {
    auto& calc = *SceneBtl::CalcMain();
    auto& object = *m_ResUiLogoWinMain->m_UiMvpObject;
    if (!m_MvpStartFg) {
        if (m_StepMainSec < MVP_DISP_START) return;
        object.SetCanvasType(OVER);
        object.SetActive(true);
        object.SetLayerAnime(MVP_MES, "s_00", "e_00", false);
        object.SetLayerAnime(MVP_RING, "s_00", "e_00", true);
        calc.m_StepMvp = eStepMvp::INIT_START;
        m_MvpStartFg = true;
        m_MvpEndReq = false;
        m_ResUiLogoWinMain->m_UiObject->SetButtonEnableTouch(eUiBtnType::Scr, true);
    } else if (calc.m_StepMvp == eStepMvp::INIT_START) {
        calc.m_StepMvp = eStepMvp::CONT_SPINE_INSERT;
    } else {
        if (GameBattle::m_BtlAutoRepeatFg) m_MvpEndReq = true;
        if (m_MvpEndReq && !object.ChkLayerAnimePlaying(MVP_MES)) m_ResultLogoWin->SetFinishReq();
    }
}

void BtlFormUiLogoWinMain::ContGvGResult() {
    auto& object = *m_ResUiLogoWinMain->m_UiGvGObject;
    auto* input = ComInput::Instance();
    if (m_GvgResultSkip == 0) {
        bool touched = GameBattle::m_GvGPointInfo && input && input->ChkTouchNow();
        if (touched || m_StepMainSec > GVG_RESULT_DISP_SEC) m_GvgResultSkip = 1;
    } else if (m_GvgResultSkip == 1) {
        m_ResUiLogoWinMain->m_UiObject->SetInOutAnime("s_04", "e_04");
        SetGvGTexts(object);  // the points may have come since
        object.SetLayerAnime(POINTS, "s_00", "e_00", false);
        object.SetActive(true);
        m_GvgResultSkip = 2;
    } else if (!object.ChkLayerAnimePlaying(POINTS)) {
        m_ResultLogoWin->SetGvGResultFinishAnim();
        m_ResultLogoWin->SetFinishReq();
    }
}

// --- Menu

void BtlMenuLogoWinMain::ContUpdate() {
    if (!m_Steps->UpdateMain()) return;
    m_FinishFg = true;
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return;
    auto* tuto = GameTuto::Instance();
    bool firstFights = tuto && (tuto->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG001) ||
                                tuto->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG002));
    bool board =
        calc->GetBattleKind() == Kind::QUEST && !firstFights && !calc->m_BtlResultSkipReq && !calc->ChkBtlReplay();
    MenuMan::MenuStackPop();
    if (calc->GetBattleKind() == Kind::TOWER) {
        if (auto* cache = NetTowerCache::Instance()) cache->Loosed = false;
        MenuMan::MenuStackPush(New<TowerEventResultStack>());
    } else if (board) {
        MenuMan::MenuStackPush(New<BtlResultBoardStackBase>());
    } else {
        calc->SetResultFinish();
    }
}
