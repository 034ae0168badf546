// Stands in for what is still being written; a real body anywhere takes its place.
#include "story/GameEventScriptMenu.h"
#include "story/GameEventScriptPlay.h"

#define PENDING(Name) \
    __attribute__((weak)) void Name { NotBuilt(#Name); }
PENDING(GameEventScriptFormEffect::Start())
PENDING(GameEventScriptFormEffect::Stop())
PENDING(GameEventScriptPlay::SetLogFg())
PENDING(GameUiEventScriptControls::CallSkip())
PENDING(GameUiEventScriptControls::CloseWindow())
PENDING(GameUiEventScriptControls::FastForwardCheck())
PENDING(GameUiEventScriptControls::InitLayout())
PENDING(GameUiEventScriptControls::SetBaseUiDisp(bool, int32_t))
PENDING(GameUiEventScriptControls::SetBtnEnable(bool))
PENDING(GameUiEventScriptControls::SetBtnTouch(bool))
PENDING(GameUiEventScriptControls::SkipCutsceneEnd())
PENDING(GameUiEventScriptControls::WorkInit())
PENDING(GameUiEventScriptSelect::Release())
PENDING(GameUiEventScriptSelect::SelBaseInitLayout(GameUiObject*))
PENDING(GameUiEventScriptSelect::SelInitLayout(GameUiObject*, int32_t))
PENDING(GameUiEventScriptText::LogBaseInitLayout(GameUiObject*))
PENDING(GameUiEventScriptText::Release())
PENDING(GameUiEventScriptText::UpdateSpeed())
PENDING(GameUiEventScriptText::UpdateText())
PENDING(GameUiEventScriptText::WorkInit())
__attribute__((weak)) GameUiEventScriptText::GameUiEventScriptText(GameUiEventScriptMain& main) : m_Main(main) {}
