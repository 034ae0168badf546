/*
 * Starts a requested story, follows it and clears up after it. SetEventStartReq() just notes the
 * request; ContUpdate() picks it up, hands it to the play object and pushes the menu stack. From
 * then on the form in that stack asks for the next steps through SetContStepReq(), and
 * ContUpdate() waits for the stack to finish.
 */
#include "story/GameEventScriptMain.h"

#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"
#include "story/AdvBgEffectManager.h"
#include "story/GameEventScriptMenu.h"
#include "story/GameEventScriptPlay.h"
#include "ui/GameUiCutSceneMain.h"

GameEventScriptMain::GameEventScriptMain() : m_Play(New<GameEventScriptPlay>()) {}
GameEventScriptMain::~GameEventScriptMain() = default;
GameEventScriptMain* GameEventScriptMain::Create() {
    if (!m_Instance) m_Instance = New<GameEventScriptMain>();
    return m_Instance;
}
void GameEventScriptMain::InitAll() { m_Play->InitAll(); }

void GameEventScriptMain::SetEventStartReq(const std::string& fileName, bool nextBattle, bool preInit,
                                           eLayoutType layoutType, bool stopBgm) {
    // An empty name changes nothing, so it doesn't make an idle player look busy to a waiting
    // caller.
    if (fileName.empty()) return;
    m_EventFileName = fileName;
    m_NextBattle = nextBattle;
    m_PreInit = preInit;
    m_LayoutType = layoutType;
    m_Enable_STOP_BGM = stopBgm;
    m_EventStartReq = true;
}
bool GameEventScriptMain::IsPreInit() const { return m_Play->IsPreInit(); }
void GameEventScriptMain::EventStartReq() { m_Play->PreInitStart(); }
int32_t GameEventScriptMain::GetSelectPoint() const { return m_Play->SelectPoint(); }

void GameEventScriptMain::ContUpdate() {
    // A step asked for since the last call becomes current here, so Step() keeps one value between
    // two calls.
    m_ContStep = m_ContStepReq;
    switch (m_ContStep) {
        case eContStep::NONE:
            // Clears the request as it is read; otherwise the same story would start again after
            // its end.
            if (!std::exchange(m_EventStartReq, false)) break;
            m_EventPlayFg = true;
            m_ContStepReq = eContStep::INIT_START;
            break;
        case eContStep::INIT_START:
            // The play object gets the request before the stack is pushed, because the form's
            // first step asks it to load.
            m_Play->SetPlayReq(m_EventFileName, m_NextBattle, m_PreInit, m_LayoutType, m_Enable_STOP_BGM);
            m_Stack = New<GameEventScriptMenuStack>();
            MenuMan::MenuStackPush(m_Stack);
            m_ContStepReq = eContStep::CONT_LOAD_WAIT;
            break;
        default:
            if (!m_Stack || !m_Stack->IsFinish()) break;
            // Looked up first, as the stack may have been taken off already.
            if (auto stack = MenuMan::FindStackType<GameEventScriptMenuStack>()) MenuMan::MenuStackPop(stack);
            m_Stack = nullptr;
            m_ContStepReq = eContStep::NONE;
            break;
    }
    AdvBgEffectManager::Update();
}

void GameEventScriptMain::SetEnded() {
    m_EventPlayFg = false;
    if (!m_NextBattle) SceneHome::UncoverWhenReady();
}

// The caller ends the story's screen with all others.
void GameEventScriptMain::ForceStop() {
    m_Play->ContFinish();
    if (auto* cutScene = GameUiCutSceneMain::Instance()) cutScene->FourceStop();
    m_Stack = nullptr;
    m_EventPlayFg = m_EventStartReq = false;
    m_ContStepReq = eContStep::NONE;
}
