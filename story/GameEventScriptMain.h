#pragma once
#include "story/GameEventScriptDefine.h"

class GameEventScriptMenuStack;
class GameEventScriptPlay;

// Plays story scenes, one at a time. Whoever asks for one waits until EventPlayFg is false again.
class GameEventScriptMain : public Object {
public:
    using eLayoutType = GameEventScriptDefine::eLayoutType;
    ENUM(eContStep, NONE, INIT_START, CONT_LOAD_WAIT, CONT_SCRIPT_MAIN, CONT_FINISH, DB_DATA_LOAD, NUM);

    GameEventScriptMain();
    ~GameEventScriptMain() override;
    static GameEventScriptMain* Create();
    static GameEventScriptMain* Instance() { return m_Instance; }
    void InitAll();

    // fileName: of GameEventScriptUtility::ConvEventNoToFileName; empty: no story.
    // preInit: loads it and waits for EventStartReq.
    void SetEventStartReq(const std::string& fileName, bool nextBattle = false, bool preInit = false,
                          eLayoutType layoutType = eLayoutType::NORMAL, bool stopBgm = true);
    bool IsPreInit() const;
    void EventStartReq();
    PROPERTY(bool, EventPlayFg, m_EventPlayFg)
    void SetEnded();  // what the story leaves behind is taken away, unless a fight follows
    bool IsIdle() const { return !m_EventStartReq && !m_EventPlayFg; }  // also after a story that could not be had
    eContStep Step() const { return m_ContStep; }
    eContStep StepReq() const { return m_ContStepReq; }
    void SetContStepReq(eContStep step) { m_ContStepReq = step; }
    int32_t GetSelectPoint() const;
    GameEventScriptPlay* Play() const { return m_Play; }
    void ContUpdate();  // once a frame
    void ForceStop();

private:
    static inline Ptr<GameEventScriptMain> m_Instance;
    Ptr<GameEventScriptPlay> m_Play;
    std::string m_EventFileName;
    bool m_EventStartReq = false, m_EventPlayFg = false, m_NextBattle = false, m_PreInit = false;
    eLayoutType m_LayoutType = eLayoutType::NORMAL;
    bool m_Enable_STOP_BGM = true;
    eContStep m_ContStep = eContStep::NONE, m_ContStepReq = eContStep::NONE;
    Ptr<GameEventScriptMenuStack> m_Stack;
};
