#include "features/deck/DeckEditPanelForm.h"

#include "assets/GameSound.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/screen/MenuButton.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/UiButtonAnimeBase.h"

using eState = UiButtonTypes::eState;

namespace {
// Where the finger is, and for how many frames; 0 without one.
int32_t Finger(int32_t& x) {
    int32_t y = 0;
    x = 0;
    return ComInput::Instance() ? ComInput::Instance()->GetTouchPos(x, y) : 0;
}
}  // namespace

bool DeckEditPanelForm::IsFirstTutorial() {
    return GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG051);
}

// --- Life

DeckEditPanelForm::DeckEditPanelForm(const char* face) : m_DragEnable(!IsFirstTutorial()), m_Face(face) {
    JobAdd(&DeckEditPanelForm::ExecJob);
}
void DeckEditPanelForm::SetupPanel(GameUiObject* obj, DeckEditType type, int32_t panelIndex) {
    m_UiObj = obj, m_EditType = type;
    m_PanelIndex = m_NowPanelIndex = panelIndex;
}
void DeckEditPanelForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}
void DeckEditPanelForm::SetActive(bool active) { m_UiObj->SetRaycastTargetTemp(active); }

void DeckEditPanelForm::ExecJob() {
    if (m_Mode == MODE::INIT) {
        m_MenuButton->AddButton(m_UiObj);
        for (auto& button : m_UiObj->ButtonList()) {
            m_MenuButton->SetCallbackOnAnimEnd(button, [this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                if (args.BtnType() == static_cast<eUiBtnType>(eBtnPanel::PANEL)) CallBackBtnDecideLayout();
            });
            m_MenuButton->SetCallbackOnUpdate(
                button, [this](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
                    CallBackBtnPressDecideLayout(sender, static_cast<const UiButtonAnimeUpdateEventArgs&>(args).Stat());
                });
            button->SetOnClickSeReq(eSeSys::NO_SOUND);
            button->SetDragKeepFlag(true);
        }
        m_UiObj->SetActive(true);
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT) {
        if (!m_UiObj->ChkInitLayout() || !IsPanelReady()) return;
        PanelInitLayout();
        m_InitPosition = GetPanelPosition();
        m_Mode = MODE::IDLE;
    } else {
        ContIdle();
    }
}

// --- Touch

void DeckEditPanelForm::CallBackBtnPressDecideLayout(UiButtonAnimeBase*, eState stat) {
    int32_t x = 0;
    if (stat != eState::Down || !m_DragEnable || m_touch || Finger(x) == 0) return;
    m_touch = true;
    m_WasPulled = false;
    m_BakTouchX = static_cast<float>(x);
}

bool DeckEditPanelForm::IsDragTouch() {
    constexpr int32_t FIRST_MOVE = 3;
    int32_t x = 0, y = 0;
    const int32_t frames = Finger(x);
    m_DragMovePos = {static_cast<float>(x) - m_BakTouchX, 0, 0};
    m_BakTouchX = static_cast<float>(x);
    if (frames == 0 || ComInput::Instance()->GetTouchReleasePos(x, y)) {
        EndTouch();
        return false;
    }
    return frames >= FIRST_MOVE && m_DragMovePos.x != 0;
}
void DeckEditPanelForm::EndTouch() {
    if (!std::exchange(m_touch, false)) return;
    m_AttachFlg = true;
    m_DragMovePos = {};
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
}

void DeckEditPanelForm::BeginMove() {
    SetPanelSize(1.1f);
    GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    SetActive(false);
}
void DeckEditPanelForm::ContMove() {
    if (m_DragEnable && m_touch && IsDragTouch()) {
        if (!m_touchMoveFlg) BeginMove();
        m_touchMoveFlg = m_WasPulled = true;
        MovePanel();
    }
    if (!m_AutoMove) return;
    MovePanel();
    if (--m_MoveCount > 0) return;
    m_AutoMove = false;
    m_DragMovePos = {};
}

void DeckEditPanelForm::CallBackBtnDecideLayout() {
    // A panel that was pulled aside is only put down.
    if (m_touchMoveFlg || std::exchange(m_WasPulled, false)) return;
    if (IsFirstTutorial()) {
        constexpr int32_t CHOOSE_MEMBER = 5102;
        if (GameTuto::Instance()->GetStepScriptNeedInput() != CHOOSE_MEMBER) return;
        GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    }
    SetChangeCharaNoReqFunc(m_PanelIndex);
}

// --- Place and size

void DeckEditPanelForm::SetAutoMovePanel(Vec3 targetVec, int32_t frame) {
    m_AutoMove = true;
    m_DragMovePos = targetVec * (1 / static_cast<float>(frame));
    m_MoveCount = frame;
}
void DeckEditPanelForm::MovePanel() { AddPanelLoacalPostion(m_DragMovePos); }
void DeckEditPanelForm::SetPanelSize(float size) {
    m_UiObj->Root()->SetLocalScale({size, size, 1});
    auto* image = m_UiObj->GetRawImageEx("layer", m_Face);
    if (image)
        AddPanelLoacalPostion(
            {0, (size - 1) * image->Owner()->GetRect()->Height() * image->Owner()->LocalScale().y / 2, 0});
}

// --- An empty place

DeckEditUnitEmptyForm* DeckEditUnitEmptyForm::Setup(GameUiObject* obj, DeckEditType type, int32_t panelIndex) {
    SetupPanel(obj, type, panelIndex);
    return this;
}
void DeckEditUnitEmptyForm::ContIdle() {
    if (m_DragEnable && !m_touch) m_touchMoveFlg = false;
    ContMove();
}
