#pragma once
#include <map>

#include "assets/SoundTypes.h"
#include "game/BackKey.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameUiEventScriptMain.h"
#include "ui/home/HomeBar.h"

class ComNetFile;
struct StringDownloadFile;

// A sound of the system that plays after a while.
class GameEventScriptSe {
public:
    GameEventScriptSe(int32_t id, float delay) : m_Id(id), m_Delay(delay) {}
    bool IsPlay();  // once a frame; true when it has been started

private:
    int32_t m_Id;
    float m_Delay;
};

// Loads a story script and plays its commands. One for all stories.
class GameEventScriptPlay : public Object {
public:
    using Define = GameEventScriptDefine;
    using eCommand = Define::eCommand;
    using eLayoutType = Define::eLayoutType;
    using Command = GameEventScriptCommandData;
    using SePack = GameSoundManTypes::SePack;
    using SePlay = GameSoundManTypes::SePlay;
    ENUM(eLoadStep, INIT_START, LOAD_LAYOUT, LOAD_SCRIPT, LOAD_TEX_BG, LOAD_TEX_CHARA, LOAD_SHADER, LOAD_TEX_ITEM,
         LOAD_SE, FINISH, LOAD_ERROR_OPEN, LOAD_ERROR_READ, NUM);
    ENUM(eWaitType, NONE = -1, TOUCH, TIME, TEXT, TEXT_AUTO, SELECT, CUT_SCENE_LOAD, CUT_SCENE_START, CUT_SCENE_END,
         ACCESS_TUTORIAL, DATA_LOAD, APPEAR, TITLE, UI_IN, UI_OUT, NUM);
    ENUM(eLogStep, WAIT, OPEN_INIT, OPEN_ANIM, UPDATE, CLOSE_INIT, CLOSE_ANIM, END, NUM);

    GameEventScriptPlay();
    ~GameEventScriptPlay() override;

    // --- Loading
    void InitAll();
    int32_t ContLoadMain();  // 0 loading, 1 loaded, -1 failed
    void SetAsyncRes(int32_t key, GameEventScriptResBase* res);
    void SetResArray(std::vector<GameEventScriptResInfo> array);
    void SetPlayReq(const std::string& fileName, bool nextBattle, bool preInit, eLayoutType layoutType, bool stopBgm);
    void PreInitStart() { m_PreInit = false; }
    bool IsPreInit() const { return m_IsPreInit; }

    // --- Playing
    bool ContUpdate();  // once a frame; true when the story is over
    void SetNextCommandReq() { m_NextReq = true; }
    void SetSkipFg();
    void SetAutoFg(bool on) { m_AutoFg = on; }
    bool AutoFg() const { return m_AutoFg; }
    bool SkipFg() const { return m_SkipFg; }
    bool SkipProhibitFg() const { return m_SkipProhibitFg; }
    bool SkipOn() const { return m_SkipOn; }
    int32_t SelectPoint() const { return m_Point; }
    std::vector<int32_t>& HighlightCharaIdList() { return m_HighlightCharaIdList; }
    bool PlayCutScene() const {
        return m_WaitType >= eWaitType::CUT_SCENE_LOAD && m_WaitType <= eWaitType::CUT_SCENE_END;
    }
    eWaitType WaitType() const { return m_WaitType; }
    int32_t CommandStep() const { return m_CommandStep; }

    // --- Voices
    void SetVoiceSound(const std::string& chara, const std::string& cueName);
    void SetVoiceSound(const std::string& chara, int32_t index, bool salon);
    void StopVoiceSound();
    void LoadBtlTalkVoice(const std::string& name);
    void VoiceReelase();

    // --- Backlog
    void SetLogFg();
    bool LogModeFg() const { return m_LogModeFg; }
    eLogStep LogStep() const { return m_LogStep; }
    std::vector<Ptr<GameEventScriptLogInfo>>& GetLogList() { return m_UiMain->m_Text.GetLogList(); }
    std::vector<Ptr<GameEventScriptEffectInfo>>& GetEffList() { return m_UiMain->m_Caption.GetEffList(); }

    // --- The end
    void SetFinishReq(bool force);
    bool ForceFinish() const { return m_ForceFinish; }
    void ContFinish();

    Ptr<GameUiEventScriptMain> m_UiMain;
    GameEventScriptCommandList m_CommandList;
    std::string m_ScriptFileName;
    bool m_NextBattle = false, m_PreInit = false, m_Enable_STOP_BGM = true;
    eLayoutType m_LayoutType = eLayoutType::NORMAL;

private:
    static constexpr int32_t LOAD_TRIES = 3;
    void WorkInit();
    int32_t LoadStep();
    int32_t ContLoadScript();  // 1 parsed, 0 under way, -1 not a script, -2 not to be had
    void ContLoadTexBg();
    bool ContLoadTexChara();
    void LoadVoice(const std::string& chara);
    void InitStart();
    void Cleanup();  // what the story took of the rest of the game; may run twice

    void ContCommandMain();
    bool CheckWait();  // true: on to the next commands
    bool CheckTouch();
    bool CheckTime();
    bool CheckSelect();
    bool CheckCutSceneEnd();
    void CheckLoad();
    void SetNewCommand();
    // True: the story waits here.
    bool PlayCommand(const Command& command);
    bool Wait(eWaitType wait);
    bool WaitTime(float seconds);
    bool Retry(const Command& command, eWaitType wait = eWaitType::DATA_LOAD);
    bool SetModelCharaFunc(const Command& command);
    bool SetActionCharaFunc(const Command& command);
    bool SetTitleFunc(const Command& command);
    bool SetCutSceneFunc(const Command& command);
    bool SetInsertFunc(const Command& command, bool slidesIn);
    bool SetSelectFunc(const Command& command);
    bool Talk(const Command& command);
    bool Message(const Command& command);
    void TalkOptionCommand(const std::string& option);
    void FirstFadeInOnly();  // the black behind the backgrounds, except over the home screen
    void FadeIn(float seconds);
    void FadeOut(float seconds);
    void SetBg(const Command& command);
    void SetBgAnim(const Command& command);
    void SetEffect(const Command& command);
    void SetVoice(const Command& command);
    void StopMusic(float fadeSeconds);
    void Erase(int32_t chara, int32_t anime);
    void ColorMode(int32_t type, int32_t target, int32_t chara);
    void Jump(int32_t id);
    bool IsFirstFade() const;  // of a story over the home screen, which is seen until then
    int32_t Listed(int32_t fullId) const { return m_CommandList.IsListed(fullId) ? fullId : 0; }
    void PlayVoice(SePack pack, const std::string& cueName);

    void LogmodeUpdate();
    void CallbackBackButton();
    BackKey m_BackKey;
    HeaderAndBarHidden m_BarsHidden;

    std::shared_ptr<StringDownloadFile> m_StringFile;
    Ptr<ComNetFile> m_NetFile;
    eLoadStep m_LoadStep = eLoadStep::INIT_START, m_LoadStepReq = eLoadStep::INIT_START;
    int32_t m_CntLoadStep = -1, m_LoadTries = 0;
    bool m_IsPreInit = false;
    bool m_InitStartReq = false;                // InitStart is due
    std::map<std::string, SePack> m_SePackMap;  // by character
    SePack m_BtlVoiceData;
    SePlay m_SePlay;

    int32_t m_CommandStep = -1, m_CntCommandStep = -1;
    eWaitType m_WaitType = eWaitType::NONE;
    float m_WaitSec = 0;
    int32_t m_CntAutoWait = 0, m_CntAutoWaitMax;
    bool m_NextReq = false, m_AutoFg = false, m_SkipProhibitFg = false, m_SkipFg = false, m_SkipOn = false,
         m_SkipPosArrival = false, m_FirstFadeIn = false, m_FinishReq = false, m_ForceFinish = false;
    int32_t m_SelectId = -1, m_Point = 0, m_LastSetBgNo = 0;
    std::vector<int32_t> m_HighlightCharaIdList;
    const Command* m_StackCommandData = nullptr;  // waits for its layout, picture or model
    std::vector<GameEventScriptSe> m_PlaySeList;
    bool m_LogModeFg = false, m_Started = false;
    eLogStep m_LogStep = eLogStep::WAIT;
};
