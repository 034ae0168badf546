#include "story/GameEventScriptPlay.h"

#include "assets/ComNetFile.h"
#include "assets/GameSound.h"
#include "assets/GameSoundData.h"
#include "assets/GameSoundMan.h"
#include "assets/SecretlyDownload.h"
#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "framework/util/GameSetting.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "scenes/GameSceneBase.h"
#include "ui/Ask.h"
#include "ui/home/HomeBottomButton.h"

using Category = GameSoundManTypes::SoundCategory;

GameEventScriptPlay::GameEventScriptPlay()
    : m_UiMain(New<GameUiEventScriptMain>(this)),
      m_CntAutoWaitMax(GameSetting::ConvSecToFrame(Define::AUTO_MESSAGE_WAIT)) {}
GameEventScriptPlay::~GameEventScriptPlay() = default;

// --- Loading

void GameEventScriptPlay::InitAll() {
    m_CntLoadStep = -1;
    m_LoadStep = m_LoadStepReq = eLoadStep::INIT_START;
}
void GameEventScriptPlay::SetAsyncRes(int32_t key, GameEventScriptResBase* res) {
    m_UiMain->SetAsyncRes(key, res->UiObject());
}
void GameEventScriptPlay::SetResArray(std::vector<GameEventScriptResInfo> array) {
    m_UiMain->m_ResArray = std::move(array);
}
void GameEventScriptPlay::SetPlayReq(const std::string& fileName, bool nextBattle, bool preInit, eLayoutType layoutType,
                                     bool stopBgm) {
    m_ScriptFileName = fileName;
    m_NextBattle = nextBattle;
    m_PreInit = preInit;
    m_LayoutType = layoutType;
    m_Enable_STOP_BGM = stopBgm;
}

int32_t GameEventScriptPlay::ContLoadMain() {
    if (m_LoadStepReq != m_LoadStep) {
        m_LoadStep = m_LoadStepReq;
        m_CntLoadStep = -1;
    }
    ++m_CntLoadStep;
    m_IsPreInit = false;
    return LoadStep();
}

int32_t GameEventScriptPlay::LoadStep() {
    auto next = [this](bool done = true) {
        if (done) m_LoadStepReq = static_cast<eLoadStep>(m_LoadStep + 1);
        return 0;
    };
    switch (m_LoadStep) {
        case eLoadStep::INIT_START:
            m_LoadTries = 0;
            m_UiMain->WorkInit();
            WorkInit();
            return next();
        case eLoadStep::LOAD_LAYOUT:
            return next(m_UiMain->ContLoadMain(m_LayoutType));
        case eLoadStep::LOAD_SCRIPT: {
            int32_t result = ContLoadScript();
            if (result >= 0) return next(result > 0);
            if (result == -1 && ++m_LoadTries < LOAD_TRIES) {
                m_NetFile->DeleteStoredCopy();
                m_CntLoadStep = -1;
                return 0;
            }
            Ask({.text = "シナリオファイルが読み込めませんでした。\n", .buttons = eAsk::CLOSE}, this,
                [this] { m_LoadStepReq = eLoadStep::LOAD_ERROR_READ; });
            m_LoadStepReq = eLoadStep::LOAD_ERROR_OPEN;
            return 0;
        }
        case eLoadStep::LOAD_TEX_BG:
            ContLoadTexBg();
            return next();
        case eLoadStep::LOAD_TEX_CHARA:
            return next(ContLoadTexChara());
        case eLoadStep::LOAD_SHADER:
            m_UiMain->m_Color.ContShaderLoad();
            return next();
        case eLoadStep::LOAD_TEX_ITEM:
            return next();
        case eLoadStep::LOAD_SE:
            GameSound::Instance()->LoadSeDataTalk();
            return next();
        case eLoadStep::FINISH:
            m_InitStartReq = m_IsPreInit = true;
            m_LoadStepReq = eLoadStep::INIT_START;
            return 1;
        case eLoadStep::LOAD_ERROR_READ:
            m_LoadStepReq = eLoadStep::INIT_START;
            return -1;
        default:
            return 0;
    }
}

int32_t GameEventScriptPlay::ContLoadScript() {
    if (m_CntLoadStep == 0) {
        m_StringFile = std::make_shared<StringDownloadFile>();
        m_NetFile =
            New<ComNetFile>(m_StringFile, GameAddress::GetEventScriptFilePath() + m_ScriptFileName, false, false);
    }
    if (!m_NetFile) return -2;
    // After one that was given up the error page comes, which ends the story.
    if (m_NetFile->IsGivenUp()) return GameSceneBase::ChkErrorRequest() ? 0 : -2;
    if (m_NetFile->GetProgress() < 1) return 0;
    if (m_CommandList.SetCommandList(m_StringFile->GetStringData())) return 1;
    LogError("\"" + m_ScriptFileName + "\" is not a whole story script");
    return -1;
}

void GameEventScriptPlay::ContLoadTexBg() {
    for (int32_t code : m_CommandList.TexBgList()) m_UiMain->m_Bg.ContBgTextureLoad(code);
    for (int32_t work = 0; work < GameUiEventScriptMain::TEX_BG_MAX; ++work)
        m_UiMain->m_Bg.SetBgAnime(work, GameUiEventScriptBg::eBgAnim::OFF, 1, false);
}

bool GameEventScriptPlay::ContLoadTexChara() {
    if (m_CntLoadStep > 0)
        return std::ranges::all_of(m_SePackMap,
                                   [](auto& entry) { return GameSoundMan::Instance()->IsReadySound(entry.second); });
    const GameEventScriptCommandList& list = m_CommandList;
    for (int32_t i = 0; i < list.TexCharaNum(); ++i)
        m_UiMain->m_Chara.ContCharaSpineLoad(i, list.m_TexCharaList[i], list.m_TexCodeList[i], list.m_TexFullList[i],
                                             list.MotionStop());
    for (const std::string& chara : list.VoiceCharaList()) LoadVoice(chara);
    return false;
}

void GameEventScriptPlay::LoadVoice(const std::string& chara) {
    std::string file = "gv_" + chara;
    if (auto number = ParseInt(chara)) {
        auto* found = GameParam::GetCharaFromTextureIdOrNull(*number);
        auto* person = found ? found->GetPerson() : nullptr;
        file = person ? person->m_VoiceFileName : "";
    }
    if (file.empty() || m_SePackMap.contains(chara)) return;
    m_SePackMap[chara] = GameSoundMan::Instance()->LoadSound(file, Category::VOICE);
}

// --- The beginning and the end

void GameEventScriptPlay::WorkInit() {
    m_WaitSec = 0;
    m_FinishReq = m_NextReq = m_AutoFg = m_SkipProhibitFg = m_SkipPosArrival = m_SkipOn = m_FirstFadeIn = false;
    m_SkipFg = m_LogModeFg = false;
    m_LogStep = eLogStep::WAIT;
    m_CommandStep = m_CntCommandStep = -1;
    m_WaitType = eWaitType::NONE;
    m_Point = 0;
    m_PlaySeList.clear();
    m_StackCommandData = nullptr;
}

void GameEventScriptPlay::InitStart() {
    GameBattle::m_TheaterSkipFg = false;
    m_UiMain->InitPlayStart();
    WorkInit();
    m_Started = true;
    m_BackKey.Set(Late(this, &GameEventScriptPlay::CallbackBackButton));
    if (m_LayoutType == eLayoutType::BATTLE)
        GameSound::Instance()->SetDuckingRate(Define::BTL_TYPE_BGM_DUCKING);
    else
        GameSoundMan::Instance()->UnloadBgm(Category::BGM);
    m_BarsHidden.Set(true);
}

void GameEventScriptPlay::Cleanup() {
    m_UiMain->m_Bg.EffectRelease();
    VoiceReelase();
    if (!std::exchange(m_Started, false)) return;
    m_BackKey.Clear();
    m_BarsHidden.Set(false);
    GameSound::Instance()->SetDuckingRate(1);
}

void GameEventScriptPlay::SetFinishReq(bool force) {
    Cleanup();
    m_FinishReq = true;
    m_ForceFinish = force;
}

void GameEventScriptPlay::ContFinish() {
    Cleanup();
    m_InitStartReq = m_IsPreInit = false;
    m_UiMain->ContReleaseMain();
    if (auto* sound = GameSound::Instance()) sound->UnloadSeDataTalk();
    if (auto* download = SecretlyDownload::Instance()) download->DownloadStop();
    m_UiMain->ClearEventBackScreen();
    for (Canvas* canvas : {GameUpdate::GetCanvasUI(), GameUpdate::GetCanvasTop(), GameUpdate::GetCanvasBottom()})
        if (canvas) GameUiEventScriptMain::SetDispAnchorAdjust(canvas->Owner(), true);
}

// --- Voices

void GameEventScriptPlay::StopVoiceSound() {
    if (auto* sound = GameSoundMan::Instance()) sound->StopSound(m_SePlay);
}
void GameEventScriptPlay::PlayVoice(SePack pack, const std::string& cueName) {
    m_SePlay =
        GameSoundMan::Instance()->PlaySound(pack, cueName, static_cast<float>(GameOption::VolVoice()) / 100, false);
}
void GameEventScriptPlay::SetVoiceSound(const std::string& chara, const std::string& cueName) {
    StopVoiceSound();
    auto pack = m_SePackMap.find(chara);
    if (m_BtlVoiceData != SePack())
        PlayVoice(m_BtlVoiceData, cueName);
    else if (pack != m_SePackMap.end())
        PlayVoice(pack->second, cueName);
}
void GameEventScriptPlay::SetVoiceSound(const std::string& chara, int32_t index, bool salon) {
    std::span<const char* const> cues = CriSoundData::m_VoiceList1;
    if (salon) cues = CriSoundData::m_CabaVoiceList1;
    auto pack = m_SePackMap.find(chara);
    if (pack == m_SePackMap.end() || index < 0 || index >= std::ssize(cues)) return;
    StopVoiceSound();
    PlayVoice(pack->second, cues[index]);
}
void GameEventScriptPlay::LoadBtlTalkVoice(const std::string& name) {
    if (m_BtlVoiceData != SePack()) GameSoundMan::Instance()->UnloadSound(m_BtlVoiceData);
    m_BtlVoiceData = GameSoundMan::Instance()->LoadSound(name, Category::VOICE);
}
void GameEventScriptPlay::VoiceReelase() {
    StopVoiceSound();
    for (auto& [chara, pack] : std::exchange(m_SePackMap, {})) GameSoundMan::Instance()->UnloadSound(pack);
    if (m_BtlVoiceData != SePack()) GameSoundMan::Instance()->UnloadSound(std::exchange(m_BtlVoiceData, {}));
}

// --- The backlog and the back key

void GameEventScriptPlay::SetLogFg() {
    if (m_LogStep == eLogStep::UPDATE) {
        m_LogStep = eLogStep::CLOSE_INIT;
    } else if (m_LogStep == eLogStep::WAIT) {
        m_LogModeFg = true;
        m_LogStep = eLogStep::OPEN_INIT;
    }
}

void GameEventScriptPlay::LogmodeUpdate() {
    GameUiEventScriptText& text = m_UiMain->m_Text;
    switch (m_LogStep) {
        case eLogStep::OPEN_INIT:
            text.SetLogOpenAnime();
            m_LogStep = eLogStep::OPEN_ANIM;
            break;
        case eLogStep::OPEN_ANIM:
            if (!text.IsLogOpenAnimEnd()) break;
            text.SetLogTouchAnime();
            m_LogStep = eLogStep::UPDATE;
            break;
        case eLogStep::CLOSE_INIT:
            text.SetLogCloseAnime();
            m_LogStep = eLogStep::CLOSE_ANIM;
            break;
        case eLogStep::CLOSE_ANIM:
            if (!text.ChkLogCloseAnime()) m_LogStep = eLogStep::END;
            break;
        case eLogStep::END:
            m_UiMain->m_Controls.SetBtnEnable(true);
            m_LogStep = eLogStep::WAIT;
            m_LogModeFg = false;
            break;
        default:
            break;
    }
}

void GameEventScriptPlay::CallbackBackButton() {
    if (!m_LogModeFg) {
        if (m_UiMain->m_Controls.ChkSkipUiDisp()) m_UiMain->m_Controls.CallSkip();
    } else if (m_LogStep == eLogStep::UPDATE) {
        m_LogStep = eLogStep::CLOSE_INIT;
    }
}
