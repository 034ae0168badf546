/*
 * Steps a layout load and a network request through small state machines, and resets a form to its
 * starting state. The jobs move m_Mode forward, and whoever waits polls IsReady, which can also
 * end the wait early by itself.
 */
#include "features/salon/framework/SalonFwBase.h"

#include "framework/layout/ViewBase.h"
#include "net/GameNetStepBase.h"
#include "scenes/SceneHome.h"

// --- SalonFwResBase

Ptr<SalonFwResBase> SalonFwResBase::Setup(std::string path, AnchorPosition anchor, eCanvasType canvas) {
    m_Filepath = std::move(path);
    m_Anchor = anchor;
    m_Canvas = canvas;
    return this;
}

// An empty path keeps the loader in INIT, so the job may already run before Setup has been called.
void SalonFwResBase::ResExec() {
    switch (m_Mode) {
        case MODE::INIT:
            if (!m_Filepath.empty()) m_Mode = MODE::LOAD;
            break;
        case MODE::LOAD:
            m_UiObject = GameUiObject::Create(m_Filepath, m_Canvas, false, m_Anchor);
            m_Mode = MODE::WAIT;
            break;
        case MODE::WAIT:
            // A layout that could not be created counts as loaded, so UiObject may be null after
            // the wait.
            if (m_UiObject && !m_UiObject->ChkInitLayout()) break;
            JobDestroy();
            m_Mode = MODE::END;
            break;
        default:
            break;
    }
}

bool SalonFwResBase::IsReady() {
    // Leaving the salon ends the wait in whatever state the load is, so ready does not prove that
    // a layout exists.
    if (SceneHome::GetNowScene() != SceneHome::SceneTab::SCENE_GUILD_SALON) m_Mode = MODE::END;
    return m_Mode == MODE::END;
}

void SalonFwResBase::Destroy() {
    // The member is emptied first, so a second Destroy finds nothing to release.
    if (Ptr<GameUiObject> layout = std::exchange(m_UiObject, nullptr); layout && layout->Root()) layout->SetRelease();
    ResBase::Destroy();
}

bool IsMoving(GameUiObject& layout, const std::string& part) {
    auto* view = layout.GetViewbase(part);
    return view && view->IsPlaying();
}

// --- SalonFwComBase

void SalonFwComBase::JobCom() {
    if (m_Mode == MODE::INIT) {
        // The request is made on the first run of the job, not in the constructor: CreateAccess is
        // virtual and reads fields that are filled in after construction.
        m_Access = CreateAccess();
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::IDLE) {
        NetIdle();
    }
}

void SalonFwComBase::NetIdle() {
    using eAccessStat = GameNetStepBase::eAccessStat;
    const int32_t status = m_Access->ContMain();
    // Success and failure end the wait alike; IsReady does not tell them apart.
    if (status == eAccessStat::ERROR || status == eAccessStat::COMPLETE || status == eAccessStat::FAILED) Finish();
}

void SalonFwComBase::Finish() {
    m_Mode = MODE::FINISH;
    JobDestroy();
}

bool SalonFwComBase::IsReady() {
    if (GameSceneBase::ChkErrorAccess()) Finish();
    return m_Mode == MODE::FINISH;
}

// --- SalonFwFormBase

void SalonFwFormBase::SetupBase(Ptr<SalonFwResBase> loader) {
    CommonInit();
    m_Resource = std::move(loader);
}

// This forgets the parent too, so SetParent must come after SetupBase.
void SalonFwFormBase::CommonInit() {
    m_Parent = nullptr;
    m_UiObject = nullptr;
    m_End = false;
    m_Mode = MODE::INIT;
    m_RetMenu = eMenuStack::NONE;
}
