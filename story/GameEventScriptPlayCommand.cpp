#include "assets/GameSound.h"
#include "assets/SecretlyDownload.h"
#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptPlay.h"
#include "story/GameTuto.h"
#include "ui/GameUiCutSceneMain.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/UiSoundWrap.h"

// How the interpreter steps from command to command, and what each of them does.

using Define = GameEventScriptDefine;
using SceneTab = SceneHomeTypes::SceneTab;
using eFadeType = GameManager::eFadeType;

namespace {
constexpr int32_t TITLE_JINGLE = 57, CUT_SCENE_START_FRAMES = 90;
}

bool GameEventScriptSe::IsPlay() {
    m_Delay -= GameUpdate::GetFrameSec();
    if (m_Delay > 0) return false;
    if (m_Id >= 0 && m_Id < eSeSys::NUM) GameSound::Instance()->PlaySeSys(static_cast<eSeSys>(m_Id));
    return true;
}

bool GameEventScriptPlay::ContUpdate() {
    if (m_PreInit) return false;
    if (std::exchange(m_InitStartReq, false)) InitStart();
    if (m_FinishReq) return !GameManager::IsFading();
    if (m_LogModeFg)
        LogmodeUpdate();
    else
        ContCommandMain();
    m_UiMain->ContMain();
    std::erase_if(m_PlaySeList, [](GameEventScriptSe& sound) { return sound.IsPlay(); });
    return false;
}

void GameEventScriptPlay::SetSkipFg() {
    if (!m_SkipPosArrival) m_SkipFg = m_SkipOn = GameBattle::m_TheaterSkipFg = true;
}

// --- Waits

void GameEventScriptPlay::ContCommandMain() {
    ++m_CntCommandStep;
    m_UiMain->m_Text.SetMainWindowNextIconDisp(false);
    m_UiMain->m_Bg.UpdateBgScroll();
    bool next = CheckWait();
    m_NextReq = false;
    if (!next && !m_SkipFg) return;
    if (m_WaitType == eWaitType::SELECT) m_UiMain->m_Select.SelectText(-1);  // skipped while it was open
    m_WaitType = eWaitType::NONE;
    SetNewCommand();
    m_CntAutoWait = 0;
    m_SkipFg = false;
}

bool GameEventScriptPlay::CheckWait() {
    bool textWait = m_WaitType == eWaitType::TEXT || m_WaitType == eWaitType::TEXT_AUTO;
    if (textWait && m_UiMain->m_Text.ChkMainWindowTextFinish())
        m_WaitType = m_WaitType == eWaitType::TEXT ? eWaitType::TOUCH : eWaitType::NONE;
    switch (m_WaitType) {
        case eWaitType::NONE:
            return true;
        case eWaitType::TOUCH:
            return CheckTouch();
        case eWaitType::TIME:
            return CheckTime();
        case eWaitType::TEXT:
            if (m_NextReq) {
                m_UiMain->m_Text.SetMainWindowTextAllReq();
                m_WaitType = eWaitType::TOUCH;
            }
            m_CntAutoWait = 0;
            return false;
        case eWaitType::SELECT:
            return CheckSelect();
        case eWaitType::DATA_LOAD:
        case eWaitType::CUT_SCENE_LOAD:
            CheckLoad();
            return false;
        case eWaitType::CUT_SCENE_START:
            // One that cannot be had may have ended before it was seen to run.
            if (!GameUiCutSceneMain::Instance()->ChkPlayFinish() || m_CntCommandStep >= CUT_SCENE_START_FRAMES)
                m_WaitType = eWaitType::CUT_SCENE_END;
            return false;
        case eWaitType::CUT_SCENE_END:
            return CheckCutSceneEnd();
        case eWaitType::APPEAR:
            return m_UiMain->m_Caption.ChkAppearEnd();
        case eWaitType::TITLE:
            return m_UiMain->m_Caption.ChkTitleEnd();
        case eWaitType::UI_IN:
        case eWaitType::UI_OUT:
            return m_UiMain->m_Controls.IsUiAnimEnd();
        default:
            return false;
    }
}

bool GameEventScriptPlay::CheckTouch() {
    m_UiMain->m_Text.SetMainWindowNextIconDisp(true);
    bool autoDone = m_AutoFg && ++m_CntAutoWait >= m_CntAutoWaitMax;
    if (m_NextReq) {
        UiSoundWrap::SetSeReq(Define::SCENARIO_NEXT_SE);
        StopVoiceSound();
        return true;
    }
    return autoDone || m_UiMain->m_Controls.FastForward();
}

bool GameEventScriptPlay::CheckTime() {
    m_WaitSec = std::max(m_WaitSec - GameUpdate::GetFrameSec() * m_UiMain->m_Controls.Ratio(), 0.0f);
    m_CntAutoWait = 0;
    return m_WaitSec <= 0;
}

bool GameEventScriptPlay::CheckSelect() {
    GameUiEventScriptSelect& window = m_UiMain->m_Select;
    window.Force_Btn00_Off();
    GameEventScriptSelectInfo* info = m_CommandList.Select(m_SelectId);
    if (!info) return true;
    if (info->Limit() > 0 && window.SelectLimitUpdate(*info)) window.SelectText(info->m_Result);
    info->m_Result = window.SelectId();
    if (info->m_Result < 0) return false;
    if (info->m_Result < std::ssize(info->m_Point)) m_Point += info->m_Point[info->m_Result];
    auto& list = m_CommandList.m_DataList;
    auto target = std::find_if(list.begin() + m_CommandStep + 1, list.end(), [&](const Command& command) {
        using Slot = Define::eComJumpSelect;
        return command.m_Command == eCommand::JUMP_SELECT && command[Slot::ID] == m_SelectId &&
               command[Slot::SELECT_ID] == info->m_Result;
    });
    if (target != list.end()) m_CommandStep = target->m_ListId;
    m_WaitType = eWaitType::NONE;
    return true;
}

bool GameEventScriptPlay::CheckCutSceneEnd() {
    using Tutorial = GameTuto::eTutoDef;
    if (!GameUiCutSceneMain::Instance()->ChkPlayFinish()) return false;
    m_UiMain->m_Caption.CutSceneCameraSetting(false);
    auto* tutorial = GameTuto::Instance();
    if (tutorial && tutorial->ChkPlayId(Tutorial::STEP_TUTO_FLAG001))
        tutorial->SetClearAccessReq(Tutorial::STEP_TUTO_FLAG113, false);
    return true;
}

void GameEventScriptPlay::CheckLoad() {
    const Command& command = *m_StackCommandData;
    if (command.m_Command == eCommand::SET_INSERT_IN || command.m_Command == eCommand::SET_INSERT_CHANGE) {
        if (m_UiMain->m_Insert.IsInsertLoaded()) m_WaitType = eWaitType::NONE;
        return;
    }
    m_WaitType = eWaitType::NONE;
    PlayCommand(command);
}

bool GameEventScriptPlay::Wait(eWaitType wait) {
    m_WaitType = wait;
    return true;
}
bool GameEventScriptPlay::WaitTime(float seconds) {
    m_WaitSec = seconds;
    return Wait(eWaitType::TIME);
}
bool GameEventScriptPlay::Retry(const Command& command, eWaitType wait) {
    m_StackCommandData = &command;
    return Wait(wait);
}

// --- Steps

void GameEventScriptPlay::SetNewCommand() {
    const auto& list = m_CommandList.m_DataList;
    for (++m_CommandStep; m_CommandStep < m_CommandList.CommandMax(); ++m_CommandStep) {
        const Command& command = list[m_CommandStep];
        if (m_SkipFg && command.m_Command != eCommand::SKIP_POS) continue;
        m_SkipFg = false;
        if (!PlayCommand(command)) continue;
        m_CntCommandStep = -1;
        return;
    }
    SetFinishReq(false);  // it has no END, or a skip found nothing to land on
}

bool GameEventScriptPlay::PlayCommand(const Command& c) {
    GameUiEventScriptMain& ui = *m_UiMain;
    GameSound& sound = *GameSound::Instance();
    switch (c.m_Command) {
        // --- Flow
        case eCommand::START:
            FirstFadeInOnly();
            ui.m_Controls.SetBaseUiDisp(false, 0);
            return false;
        case eCommand::END:
            ui.m_Controls.CloseWindow();
            SetFinishReq(false);
            return true;
        case eCommand::WAIT_SEC:
            return WaitTime(c.Decimal(Define::eComWaitSec::SEC));
        case eCommand::WAIT_TOUCH:
            return Wait(eWaitType::TOUCH);
        case eCommand::SKIP_NO_ALL:
            m_SkipProhibitFg = true;
            return false;
        case eCommand::SKIP_POS:
            sound.StopLoopSeAmb();
            m_SkipPosArrival = true;
            ui.m_Controls.SetBaseUiDisp(false, 0);
            return Wait(eWaitType::UI_OUT);
        case eCommand::SET_SELECT:
            return SetSelectFunc(c);
        case eCommand::FORCED_JUMP:
            Jump(c[Define::eComForcedJump::ID]);
            return false;

        // --- Fades and colours
        case eCommand::FADE_IN:
            FadeIn(c.Decimal(Define::eComFadeIn::SEC));
            return false;
        case eCommand::FADE_OUT:
            FadeOut(c.Decimal(Define::eComFadeOut::SEC));
            return false;
        case eCommand::WHITE_IN:
            GameManager::FadeReset(1, 1, 1, 1);
            GameManager::FadeIn(c.Decimal(Define::eComFadeIn::SEC), eFadeType::WHITE);
            return false;
        case eCommand::WHITE_OUT:
            GameManager::FadeOut(c.Decimal(Define::eComFadeOut::SEC), eFadeType::WHITE);
            return false;
        case eCommand::ALL_COLOR_MODE:
            ui.m_Color.ChangeColorType(c[Define::eColorMode::TYPE], GameUiEventScriptColor::eColorTarget::ALL, -1);
            return false;
        case eCommand::CHARA_COLOR_MODE:
            ColorMode(c[Define::eColorMode::TYPE], GameUiEventScriptColor::eColorTarget::CHARACTER, -1);
            return false;
        case eCommand::ONE_CHARA_COLOR_MODE:
            ColorMode(c[Define::eColorMode::TYPE], GameUiEventScriptColor::eColorTarget::CHARACTER,
                      c[Define::eColorMode::CHARA_DATA_NO]);
            return false;
        case eCommand::BG_COLOR_MODE:
            ColorMode(c[Define::eColorMode::TYPE], GameUiEventScriptColor::eColorTarget::BG, -1);
            return false;

        // --- Sound
        case eCommand::SET_BGM:
            sound.PlayBgm(GameParam::GetBgmFileName(c[Define::eComSetBgm::DATA_NO]));
            return false;
        case eCommand::STOP_BGM:
            StopMusic(0);
            return false;
        case eCommand::STOP_BGM_FADEOUT:
            StopMusic(c.Decimal(Define::eComStopBgmFadeout::SEC));
            return false;
        case eCommand::SET_SE_SYSTEM:
            m_PlaySeList.emplace_back(c[Define::eComSetSe::DATA_NO], 0.0f);
            return false;
        case eCommand::SET_SE_OTHER:
            sound.PlaySeTalk(c[Define::eComSetSe::DATA_NO]);
            return false;
        case eCommand::SET_SE_AMB:
            sound.PlaySeTalk(c[Define::eComSetSe::DATA_NO], GameSound::AcbType::AMB);
            return false;
        case eCommand::STOP_SE:
            sound.StopLoopSeAmb();
            return false;
        case eCommand::SET_VOICE:
        case eCommand::SET_VOICE_CABA:
            SetVoice(c);
            return false;
        case eCommand::LOAD_BTL_VOICE:
            LoadBtlTalkVoice(c.DataString());
            return false;

        // --- Texts
        case eCommand::TALK:
            return Talk(c);
        case eCommand::MESSAGE:
            return Message(c);
        case eCommand::MES_CLEAR:
            ui.m_Text.SetMainWindowTextReq(0, "", "", "", GameUiEventScriptMain::TEXT_SPEED_DEFAULT,
                                           GameUiEventScriptMain::eTextDisp::MESSAGE);
            m_HighlightCharaIdList.clear();
            return false;
        case eCommand::CENTER_MES:
            ui.m_Text.SetCenterTextReq(c.MainText(), c[Define::eComCenterMes::TEXT_SPEED]);
            ui.m_Text.CreateLog("", c.MainText());
            return Wait(eWaitType::TEXT);
        case eCommand::CENTER_MES_CLEAR:
            ui.m_Text.SetCenterTextReq("", GameUiEventScriptMain::TEXT_SPEED_DEFAULT);
            return false;
        case eCommand::START_MES_SHAKE: {
            using Slot = Define::eComStartMesShake;
            int32_t delay = c[Slot::DELAY];
            ui.m_Text.SetMesShake(c.Decimal(Slot::SPEED), c.Decimal(Slot::COUNT),
                                  delay < 0 ? static_cast<float>(delay) : c.Decimal(Slot::DELAY));
            return false;
        }
        case eCommand::STOP_MES_SHAKE:
            ui.m_Text.StopMesShake();
            return false;

        // --- Backgrounds
        case eCommand::SET_TEX_BG:
            SetBg(c);
            return false;
        case eCommand::SET_ANIM_BG:
            SetBgAnim(c);
            return false;
        case eCommand::BG_SHUTTER:
            ui.m_Bg.SetBgShutter(c[Define::eBgShutter::ENABLE]);
            return false;
        case eCommand::CAMERA: {
            using Slot = Define::eComCamera;
            ui.m_Bg.InitBgScroll(c[Slot::START], c[Slot::END], c.Decimal(Slot::SPEED_RATIO), c.Decimal(Slot::DERAY));
            return false;
        }
        case eCommand::SET_BG_PARAMETER: {
            using Slot = Define::eComSetBgParameter;
            ui.m_Bg.SetBgParam(c[Slot::WORK_NO], c.Decimal(Slot::SCALE), c.Decimal(Slot::POS_X),
                               c.Decimal(Slot::POS_Y));
            return false;
        }
        case eCommand::SET_BG_ZOOM: {
            using Slot = Define::eComSetBgZoom;
            ui.m_Bg.BgZoom(c[Slot::WORK_NO], c.Decimal(Slot::SCALE), c.Decimal(Slot::POS_X), c.Decimal(Slot::POS_Y),
                           c.Decimal(Slot::SPEED));
            return false;
        }
        case eCommand::START_ALL_SHAKE:
            ui.m_Bg.SetAllShake(c.Decimal(Define::eComStartAllShake::SPEED),
                                c.Decimal(Define::eComStartAllShake::COUNT));
            return false;
        case eCommand::STOP_ALL_SHAKE:
            ui.m_Bg.StopAllShake();
            return false;
        case eCommand::SET_INSERT_IN:
            return SetInsertFunc(c, true);
        case eCommand::SET_INSERT_CHANGE:
            return SetInsertFunc(c, false);
        case eCommand::SET_INSERT_OUT:
            ui.m_Insert.BgInsertOut();
            return false;
        case eCommand::SET_INSERT_SHAKE:
            ui.m_Insert.BgInsertShake(c.Decimal(Define::eComBgInsertShake::SPEED),
                                      c.Decimal(Define::eComBgInsertShake::TIME));
            return false;
        case eCommand::SET_INSERT_MASK:
            ui.m_Insert.InsertMask(c[Define::eComBgInsertMask::STATE]);
            return false;

        // --- Characters
        case eCommand::SET_TEX_CHARA:
        case eCommand::SET_MODEL_CHARA:
            return SetModelCharaFunc(c);
        case eCommand::SET_ANIM_CHARA: {
            using Slot = Define::eComSetAnimChara;
            ui.m_Chara.SetCharaAnime(Listed(c[Slot::CHARA_DATA_NO]), c[Slot::ANIME], c.Decimal(Slot::SCALE));
            return false;
        }
        case eCommand::ERASE_TEX_CHARA:
        case eCommand::ERASE_MODEL_CHARA:
            Erase(c[Define::eComEraseTexChara::CHARA_DATA_NO], c[Define::eComEraseTexChara::OUT_ANIME]);
            return false;
        case eCommand::SET_ACTION_CHARA:
            return SetActionCharaFunc(c);
        case eCommand::SET_CHARA_PRIORITY:
            ui.m_Chara.CharaPriority(c[Define::eComSetCharaPriority::CHARA_DATA_NO], c.DataString());
            return false;
        case eCommand::SET_LAYER_PRIORITY:
            ui.m_Chara.SetCharaLayerPriority(c[Define::eComSetLayerPropaty::VALUE]);
            return false;
        case eCommand::CHARACTER_APPEAR:
            ui.m_Caption.SetCapCharaAnime(c[Define::eComCharacterAppear::CHARA_DATA_NO]);
            return Wait(eWaitType::APPEAR);
        case eCommand::BATTLE_BOSS_NAME:
            ui.m_Caption.ContBossNameTextureLoad(c[Define::eComBattleBossName::CHARA_DATA_NO]);
            ui.m_Caption.SetBossNameAnime();
            return WaitTime(Define::BATTLE_BOSS_NAME_WAIT);

        // --- The rest
        case eCommand::SET_TEX_ITEM:
            if (!ui.m_Caption.IsItemLayout()) return Retry(c);
            ui.m_Caption.SetItemAnime(c[Define::eComSetTexItem::ITEM_DATA_NO],
                                      GameUiEventScriptCaption::eItemAnim::SHOW);
            return false;
        case eCommand::ERASE_TEX_ITEM:
            if (!ui.m_Caption.IsItemLayout()) return Retry(c);
            ui.m_Caption.SetItemAnime(-1, GameUiEventScriptCaption::eItemAnim::HIDE);
            return false;
        case eCommand::SET_EFFECT:
            SetEffect(c);
            return false;
        case eCommand::ERASE_EFFECT:
            if (Define::m_EffectAnimType[c[Define::eComEraseEffect::TYPE]] == std::string_view("EF_CONCENT"))
                ui.m_Caption.OffEffectAnime();
            else
                ui.m_Caption.StopEffect(c[Define::eComEraseEffect::TYPE]);
            return false;
        case eCommand::SET_TITLE:
            return SetTitleFunc(c);
        case eCommand::SET_CUT_SCENE:
            return SetCutSceneFunc(c);
        case eCommand::MAIN_UI_OFF:
            ui.m_Controls.SetBaseUiDisp(false, c[Define::eComMainUiOff::SKIP_LEAVE]);
            return false;
        case eCommand::MAIN_UI_ON:
            ui.m_Controls.SetBaseUiDisp(true, 2);
            return Wait(eWaitType::UI_IN);
        case eCommand::SECRETLY_DOWNLOAD:
            if (!GameBattle::m_QuestClearFlg && !GameManager::LowMemoryPhone() && SecretlyDownload::Instance())
                SecretlyDownload::Instance()->DownloadStart(c.DataString());
            return false;
        default:
            return false;
    }
}

void GameEventScriptPlay::Jump(int32_t id) {
    auto& list = m_CommandList.m_DataList;
    auto target = std::find_if(list.begin() + m_CommandStep + 1, list.end(), [id](const Command& command) {
        return command.m_Command == eCommand::SKIP_POS ||
               (command.m_Command == eCommand::FORCED_JUMP_PLACE && command[Define::eComForcedJumpPlace::ID] == id);
    });
    if (target != list.end()) m_CommandStep = target->m_ListId;
}

// --- What several lines need

bool GameEventScriptPlay::IsFirstFade() const {
    return SceneHome::GetNowScene() == SceneTab::SCENE_HOME && !m_FirstFadeIn;
}

void GameEventScriptPlay::FirstFadeInOnly() {
    m_UiMain->m_Bg.SetBgShutter(SceneHome::GetNowScene() != SceneTab::SCENE_HOME);
}

void GameEventScriptPlay::FadeIn(float seconds) {
    if (IsFirstFade()) {
        m_FirstFadeIn = true;
        return;
    }
    GameManager::FadeReset(0, 0, 0, 1);
    GameManager::FadeIn(seconds / m_UiMain->m_Controls.Ratio(), eFadeType::NON);
    GameUiLoadingMain::Instance()->SetLoadingFinish(SceneTab::EVENT_SCRIPT);
}

void GameEventScriptPlay::FadeOut(float seconds) {
    if (m_SkipPosArrival && m_NextBattle && !m_SkipOn)
        return GameUiLoadingMain::Instance()->SetLoadingBgStart(SceneTab::EVENT_SCRIPT, m_LastSetBgNo);
    GameManager::FadeOut(seconds / m_UiMain->m_Controls.Ratio(), eFadeType::NON);
    m_UiMain->m_Bg.EffectRelease();
}

void GameEventScriptPlay::ColorMode(int32_t type, int32_t target, int32_t chara) {
    GameUiEventScriptColor& color = m_UiMain->m_Color;
    color.m_ColorType = type;
    color.m_ColorTarget = target;
    if (target == GameUiEventScriptColor::eColorTarget::BG)
        color.ChangeMaterial_Bg();
    else
        color.ChangeMaterial_Chara(chara);
}

void GameEventScriptPlay::StopMusic(float fadeSeconds) {
    if (m_SkipPosArrival && !m_Enable_STOP_BGM) return;
    if (fadeSeconds > 0)
        GameSound::Instance()->StopBgmFadeout(fadeSeconds);
    else
        GameSound::Instance()->StopBgm();
}

void GameEventScriptPlay::SetVoice(const Command& c) {
    int32_t number = c[Define::eComSetVoice::VOICE_NO];
    if (number < 0)
        SetVoiceSound(c.DataString2(), c.DataString());
    else
        SetVoiceSound(c.DataString2(), number - 1, c.m_Command == eCommand::SET_VOICE_CABA);
}

bool GameEventScriptPlay::Talk(const Command& c) {
    using Slot = Define::eComTalk;
    using eTextDisp = GameUiEventScriptMain::eTextDisp;
    GameUiEventScriptMain& ui = *m_UiMain;
    ui.m_Controls.SetBaseUiDisp(true, 2);
    auto* person = c[Slot::PERSON_ID] < 0 ? nullptr : GameParam::GetPersonFromDataIdOrNull(c[Slot::PERSON_ID]);
    std::string name = person ? person->m_FullName : c.DataString();
    ui.m_Text.SetMainWindowTextReq(0, name, c.MainText(), c.EmphasisText(), c[Slot::TEXT_SPEED],
                                   c[Slot::SIZE] == 1 ? eTextDisp::MESSAGE : eTextDisp::MESSAGE_LARGE);
    m_HighlightCharaIdList = {c[Slot::CHARA_DATA_NO_1]};
    for (int32_t slot : {Slot::CHARA_DATA_NO_2, Slot::CHARA_DATA_NO_3})
        if (c[slot] > 0) m_HighlightCharaIdList.push_back(c[slot]);
    ui.m_Text.SetNameBoardDisp(true);
    for (int32_t chara : std::vector(m_HighlightCharaIdList))
        if (ui.m_Chara.GetDispFlag(chara)) ui.m_Chara.SetCharaAnime(chara, Define::eCharaAnimType::DISP_ON, -1);
    ui.m_Text.CreateLog(name, c.MainText());
    TalkOptionCommand(c.TalkOption());
    return Wait(eWaitType::TEXT);
}
void GameEventScriptPlay::TalkOptionCommand(const std::string& option) {
    if (option == "UP") m_UiMain->m_Chara.CharaPriorityUp(m_HighlightCharaIdList);
}

bool GameEventScriptPlay::Message(const Command& c) {
    m_UiMain->m_Text.SetMainWindowTextReq(0, "", c.MainText(), c.EmphasisText(), c[Define::eComMessage::TEXT_SPEED],
                                          GameUiEventScriptMain::eTextDisp::MESSAGE);
    m_HighlightCharaIdList.clear();
    m_UiMain->m_Text.SetNameBoardDisp(false);
    m_UiMain->m_Text.CreateLog("", c.MainText());
    return Wait(eWaitType::TEXT);
}

void GameEventScriptPlay::SetBg(const Command& c) {
    using Slot = Define::eComSetTexBg;
    m_LastSetBgNo = c[Slot::BG_DATA_NO] + c[Slot::SIZE] * Define::LARGE_SIZE_BG_CODE;
    m_UiMain->m_Bg.SetBgTexture(c[Slot::WORK_NO], m_LastSetBgNo, c[Slot::SIZE]);
}
void GameEventScriptPlay::SetBgAnim(const Command& c) {
    using Slot = Define::eComSetAnimBg;
    if (IsFirstFade())
        m_UiMain->m_Bg.SetBgAnime(c[Slot::WORK_NO], GameUiEventScriptBg::eBgAnim::FADEIN, 0.2f, true);
    else
        m_UiMain->m_Bg.SetBgAnime(c[Slot::WORK_NO], c[Slot::ANIM], c.Decimal(Slot::SPEED), false);
    m_UiMain->m_Bg.ResetShake();
}

void GameEventScriptPlay::SetEffect(const Command& c) {
    using Slot = Define::eComSetEffect;
    if (Define::m_EffectAnimType[c[Slot::TYPE]] == std::string_view("EF_CONCENT"))
        m_UiMain->m_Caption.SetEffectAnime(c[Slot::TYPE]);
    else
        m_UiMain->m_Caption.CreateEffect(c[Slot::TYPE], c[Slot::DEPTH], c[Slot::POS_X], c[Slot::POS_Y]);
}

void GameEventScriptPlay::Erase(int32_t chara, int32_t anime) {
    if (!m_CommandList.IsListed(chara)) return;
    m_UiMain->m_Chara.SetCharaAnime(chara, anime, -1);
    m_UiMain->m_Chara.SetDispFlag(chara, false);
}

// --- Commands that may have to wait for what they show

bool GameEventScriptPlay::SetModelCharaFunc(const Command& c) {
    using Slot = Define::eComSetSpineChara;
    GameUiEventScriptChara& stage = m_UiMain->m_Chara;
    int32_t id = c[Slot::CHARA_FULL_NO], position = c[Slot::DISP_POS], motion = c[Slot::MOT_INIT];
    bool battle = m_LayoutType == eLayoutType::BATTLE;
    if (battle) position = position == 2 ? 0 : 1;
    if (!stage.SetCharaPos(id, position, std::max(motion, 0))) return Retry(c);
    if (motion == -1) stage.SetSpineAnim(id, -1, c.DataString(), "");
    if (battle) stage.SetCharaInEffect(position);
    if (!stage.SetCharaAnime(Listed(id), c[Slot::IN_ANIME], c.Decimal(Slot::SCALE))) return true;
    stage.SetDispFlag(Listed(id), true);
    return false;
}

bool GameEventScriptPlay::SetActionCharaFunc(const Command& c) {
    using Slot = Define::eCharaAction;
    int32_t id = c[Slot::CHARA_DATA_NO];
    if (!m_UiMain->m_Chara.SetSpineSkin(id, c[Slot::FACE], c.DataString())) return Retry(c);
    m_UiMain->m_Chara.SetSpineAnim(id, c[Slot::MOTION], c.DataString2(), c.DataString3());
    return false;
}

bool GameEventScriptPlay::SetTitleFunc(const Command& c) {
    if (!m_UiMain->m_Caption.SetCapTitleAnime(c[Define::eComSetTitle::ID])) return Retry(c);
    m_PlaySeList.emplace_back(TITLE_JINGLE, Define::TITLE_JINGLE_DELAY);
    return Wait(eWaitType::TITLE);
}

bool GameEventScriptPlay::SetCutSceneFunc(const Command& c) {
    if (!m_UiMain->IsAsyncResLoaded()) return Retry(c, eWaitType::CUT_SCENE_LOAD);
    GameUiCutSceneMain::Instance()->SetPlayStart(c.DataString());
    m_UiMain->m_Caption.CutSceneCameraSetting(true);
    m_CntCommandStep = -1;
    return Wait(eWaitType::CUT_SCENE_START);
}

bool GameEventScriptPlay::SetInsertFunc(const Command& c, bool slidesIn) {
    if (m_LayoutType == eLayoutType::BATTLE) return false;
    m_UiMain->m_Insert.m_InsertInAnim = slidesIn;
    m_UiMain->m_Insert.InitInsertTextureLoad(c[Define::eComBgInsertIn::BG_DATA_NO]);
    return Retry(c);
}

bool GameEventScriptPlay::SetSelectFunc(const Command& c) {
    if (!m_UiMain->m_Select.IsLayout()) return Retry(c);
    m_SelectId = c[Define::eComSetSelect::ID];
    if (auto* info = m_CommandList.Select(m_SelectId)) m_UiMain->m_Select.SelectWindowOn(*info);
    return Wait(eWaitType::SELECT);
}
