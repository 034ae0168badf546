#include "features/gvg/battle/GvGBtlBanners.h"

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "battle/GameBattle.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/gvg/GvGBtlEvents.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/battle/MenuGvGBtlParam.h"
#include "features/gvg/battle/MenuPvEBtlTutorial.h"
#include "presentation/ModSpine.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiObject.h"
#include "ui/home/HomeBottomButton.h"

namespace {
using State = GvGBtlStateContext;
constexpr int32_t EFF_OPENING = 158;
State& TheState() { return *State::Instance(); }
bool HasPassed(float& timer, float seconds) {
    timer += Clock::FrameSeconds();
    return timer > seconds;
}
}  // namespace

// --- The opening

void MenuGvGBtlFormOpening::Init() {
    Ui(GameUiBlackBoard).SetActive(false);
    if (State::IsPvE()) return;
    auto &first = Ui(GameUiGvGStart01), &second = Ui(GameUiGvGStart02);
    m_Res->Hold(GameUiGvGStart01, "s_00");
    m_Res->Hold(GameUiGvGStart02, "s_00");
    m_Res->m_StartTexList[0]->GetTextureData(second.GetRawImageEx("res_bg_0300007"), "");
    m_Res->m_StartTexList[1]->GetTextureData(second.GetRawImageEx("res_bg_0300009"), "");
    m_Res->m_StartTexList[2]->GetTextureData(first.GetRawImageEx("res_bg_0300008"), "");
    for (int32_t guild : {0, 1}) {
        const auto& info = TheState().GuildInfoList[guild];
        LayoutCache::GetIconEmblem(
            info.EmblemNo, first.GetRawImageEx("img_c_parts_ico_style_l", "set_m_gvg_start_name_0" + ToText(guild)));
        first.SetText(guild, info.Name);
    }
    for (auto part : {GameUiGvGStart01, GameUiGvGStart02, GameUiOpeningSkipButton}) Ui(part).SetActive(false);
    auto& skip = Ui(GameUiOpeningSkipButton);
    skip.AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == eUiBtnType::Btn00) Skip();
    }));
    skip.SetBtnText(eUiBtnType::Btn00, "SKIP");
}

void MenuGvGBtlFormOpening::StartEffect() {
    if (State::IsPvE()) return;
    m_Res->m_DlTexBlackBoard->GetTextureData(Ui(GameUiBlackBoard).GetRawImageEx("res_bg"), "");
    Ui(GameUiBlackBoard).SetActive(true);
    m_Res->Show(START, false);
    Ui(LayoutBossName).SetActive(false);
    m_Res->m_ImageCutin1->Show(TheState().GuildInfoOwner().mCharaId, Ui(GameUiGvGStart01), "img_btl_ef_ch_dummy",
                               "ch_dummy_00", "Layout/m_gvg/FadeEdgeOpening00");
    m_Step = OWN;
}

bool MenuGvGBtlFormOpening::Update() {
    constexpr float HOLD_SEC = 2;
    auto* sound = GameSound::Instance();
    switch (m_Step) {
        case OWN:
            if (!m_Res->m_ImageCutin1->IsReady()) break;
            m_Res->m_ImageCutin2->Show(TheState().GuildInfoEnemy().mCharaId, Ui(GameUiGvGStart01),
                                       "img_btl_ef_ch_dummy", "ch_dummy_01", "Layout/m_gvg/FadeEdgeOpening01");
            m_Res->m_ImageCutin2->SetPause(true);
            m_Step = ENEMY;
            break;
        case ENEMY: {
            if (!m_Res->m_ImageCutin2->IsReady()) break;
            if (auto* effects = GvGEffectManager::Instance()) {
                auto effect = New<GvGEffectObj>();
                effect->Set(EFF_OPENING, MenuGvGBtlParam::Instance()->OpeningEffect(),
                            MenuGvGBtlParam::m_EffectCameraBasePosHigh, 1);
                effects->Add(effect);
            }
            sound->PlaySeSys(eSeSys::GVG_START_LEADER);
            for (auto part : {GameUiGvGStart01, GameUiGvGStart02, GameUiOpeningSkipButton}) Ui(part).SetActive(true);
            m_Res->Play(GameUiGvGStart01, "s_00", "e_00");
            m_Res->Play(GameUiGvGStart02, "s_00", "e_00");
            m_WaitTimer = 0;
            m_TitleSeCallFlag = m_EnemyLeaderStart = false;
            m_Step = PLAY;
            break;
        }
        case PLAY:
        case END:
            m_WaitTimer += Clock::FrameSeconds();
            if (m_WaitTimer >= MenuGvGBtlParam::m_OpeningEnemyLeaderStartTime &&
                !std::exchange(m_EnemyLeaderStart, true)) {
                m_Res->m_ImageCutin2->SetPause(false);
                sound->PlaySeSys(eSeSys::GVG_START_LEADER);
            }
            if (m_WaitTimer >= MenuGvGBtlParam::m_OpeningTitleStartTime && !std::exchange(m_TitleSeCallFlag, true))
                sound->PlaySeBattle(eSeBattle::UI_BATTLE_START);
            if (m_Step == PLAY && m_WaitTimer > HOLD_SEC) {
                ShowScreen();
                m_Step = END;
            }
            if (m_Step == END && !m_Res->IsPlaying(GameUiGvGStart01)) Skip();
            break;
        default:
            break;
    }
    return m_Step == DONE;
}

void MenuGvGBtlFormOpening::ShowScreen() {
    Ui(GameUiBlackBoard).SetActive(false);
    m_Res->Show(START, true);
    Ui(LayoutBossName).SetActive(TheState().m_CurrentBgNo < 4);
}

void MenuGvGBtlFormOpening::Skip() {
    if (State::IsPvE() || m_Step == DONE) return;
    if (auto* effects = GvGEffectManager::Instance()) effects->EndObject(EFF_OPENING);
    for (auto part : {GameUiGvGStart01, GameUiGvGStart02, GameUiOpeningSkipButton}) Ui(part).SetActive(false);
    ShowScreen();
    m_Step = DONE;
}

// --- After a strike

void MenuGvGBtlFormBattleResult::Init() { Ui(LayoutResult).SetActive(false); }

void MenuGvGBtlFormBattleResult::StartResult() {
    auto& state = TheState();
    auto points = std::exchange(State::PointInfo, std::nullopt).value_or(GameBattle::PointInfo());
    auto& ui = Ui(LayoutResult);
    ui.SetText(0, ComMes(common_BeatenCount, {state.m_ResultKillUnitNum}));
    ui.SetText(1, ComMes(common_ChainCount, {state.m_ResultGetChainCount + points.BonusChainCount}));
    ui.SetText(2, ComMes(common_PointsTaken, {points.PointGet}));
    ui.SetText(4, "");
    ui.SetLayerDisp("root_m_gvg_result_detail", false);  // a fight's own board has more to tell
    ui.SetLayerDisp("root_m_gvg_result_brief", true);
    state.SetGuildPointEnemy(state.GuildBtlInfoEnemy().Point());
    Ui(LayoutChainOwner).SetText(1, state.GuildBtlInfoOwner().ChainCount());
    m_Res->m_ImageCutin1->Show(state.GetCharaID(GameUser::UserId()), ui);
    m_Step = LOAD;
}

void MenuGvGBtlFormBattleResult::ShowInPlaceOfMission(bool shown) {
    Ui(LayoutResult).SetActive(shown);
    for (auto part : {GameUiMissionTimer, GameUiMissionNotate}) Ui(part).SetActive(!shown);
}

bool MenuGvGBtlFormBattleResult::UpdateResult() {
    if (m_Step == LOAD && m_Res->m_ImageCutin1->IsReady()) {
        ShowInPlaceOfMission(true);
        m_Res->Play(LayoutResult, "s_00", "e_00");
        GameSound::Instance()->PlaySeSys(eSeSys::GVG_CUTIN);
        m_Step = PLAY;
    } else if (m_Step == PLAY && !m_Res->IsPlaying(LayoutResult)) {
        ShowInPlaceOfMission(false);
        m_Step = DONE;
    }
    return m_Step == DONE;
}

// --- The end

void MenuGvGBtlFormBattleFrontResult::Init() {
    for (auto part : {LayoutBattleFrontResultWin, LayoutBattleFrontResultLose, LayoutBattleFrontResultTimeUp}) {
        m_Res->Hold(part, "s_00");
        Ui(part).SetActive(false);
    }
}

void MenuGvGBtlFormBattleFrontResult::StartResult(int32_t result) { m_Result = result, m_Step = SHOW, m_WaitTimer = 0; }

bool MenuGvGBtlFormBattleFrontResult::UpdateResult() {
    constexpr float PAUSE_SEC = 1, HOLD_SEC = 3;
    if (m_Step == SHOW && HasPassed(m_WaitTimer, PAUSE_SEC)) {
        if (auto* chat = MenuGvGChat::Instance()) chat->CloseEndChat();
        bool won = m_Result == EnGvGResult::勝利, lost = m_Result == EnGvGResult::敗北;
        ePart part = won    ? LayoutBattleFrontResultWin
                     : lost ? LayoutBattleFrontResultLose
                            : LayoutBattleFrontResultTimeUp;
        GameSound::Instance()->PlaySeSys(won ? eSeSys::GVG_TOP_WIN : lost ? eSeSys::GVG_TOP_LOSE : eSeSys::GVG_TOP_TIE);
        Ui(part).SetActive(true);
        m_Res->Play(part, "s_00", "e_00");
        GameUiDialogMain::Instance()->Close();
        m_Step = HOLD;
        m_WaitTimer = 0;
    } else if (m_Step == HOLD && HasPassed(m_WaitTimer, HOLD_SEC) &&
               State::m_GvGAuxControl != EnGvGAuxControl::WaitExit) {
        m_Step = DONE;
        Leave();
        return true;
    }
    return false;
}

void MenuGvGBtlFormBattleFrontResult::Leave() {
    using Tab = SceneHome::SceneTab;
    auto& state = TheState();
    GvGBtlEventQueue::Instance()->Uninitialize();
    state.SetGvGTransitionState(State::eGvGTransitionState::FINISH);
    SceneHome::ResetPrevList();
    if (auto* menu = MenuGvGBtl::Instance()) menu->SetExit(true);
    state.ForceStopRecoveryLoopSe();
    if (auto* bar = HomeBottomButton::Instance(); bar && bar->IsOpenChat()) bar->CloseChat(true);
    if (State::IsPvE()) {
        GameTuto::Instance()->SetPlayFinish();
        ModSpine::SetRootAnimSpeed(1);
        MenuPvEBtlTutorial::Instance = nullptr;
        GameBattle::m_PvEWon = m_Result == EnGvGResult::勝利;
        const bool hasStory =
            GameBattle::m_PvEWon && GameBattle::m_PvEAfterDramaID.size() >= 2 && !GameBattle::m_PvEEventSkip;
        SceneHome::Transition(hasStory ? Tab::SCENE_PVE_EVENT : Tab::SCENE_PVE_RESULT, nullptr, true);
    } else if (!MenuGvGBtlFormErrorHandler::IsErrorOccurred()) {
        SceneHome::Transition(Tab::SCENE_GVG_TOP);
    }
}
