/*
 * Loads the layouts of a story scene and runs the time limit of a choice. ResExec() is a job that
 * goes from LOAD to WAIT once it has asked for the object, then to END when the object's layout is
 * set up. Setup() with an existing object starts at WAIT instead.
 */
#include "story/GameEventScriptInfo.h"

#include "engine/base/Number.h"
#include "game/GameUpdate.h"

GameEventScriptResBase::GameEventScriptResBase() {
    SetEnable(true);  // a scene has dozens, and they can load side by side
    JobAdd(&GameEventScriptResBase::ResExec);
}
Ptr<GameEventScriptResBase> GameEventScriptResBase::Setup(const std::string& path, AnchorPosition anc) {
    m_LayoutPath = path;
    m_Anchor = anc;
    return this;
}
Ptr<GameEventScriptResBase> GameEventScriptResBase::Setup(Ptr<GameUiObject> obj) {
    m_UiObject = std::move(obj);
    m_mode = MODE::WAIT;
    return this;
}
Ptr<GameEventScriptResBase> GameEventScriptResBase::Setup(int32_t bgid) {
    return Setup("Layout/adv/Effect/root_adv_ef_bg_" + (bgid < 0 ? "light" : ToTextPadded(bgid, 7)) + "_layout_root");
}

void GameEventScriptResBase::ResExec() {
    // Without a path it stays in LOAD, so the job can be added before Setup() is called.
    if (m_mode == MODE::LOAD && !m_LayoutPath.empty()) {
        m_UiObject = GameUiObject::Create(m_LayoutPath, GameUiObject::eCanvasType::NONE, false, m_Anchor);
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT && m_UiObject->ChkInitLayout()) {
        m_mode = MODE::END;
    }
}

void GameEventScriptResBase::Destroy() {
    // The member is emptied first, so UiObject() gives null from here on.
    if (auto object = std::exchange(m_UiObject, nullptr)) object->SetRelease();
    ResBase::Destroy();
}

bool GameEventScriptSelectInfo::TimeUp() {
    if (m_Limit < 0) return false;
    m_Timer += GameUpdate::GetFrameSec();
    if (m_Timer <= m_Limit) return false;
    // With three answers this is 2.
    m_Result = static_cast<int32_t>(m_SelectText.size()) - 1;
    return true;
}
