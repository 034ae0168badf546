#include "features/missions/MenuChanceTimeOccurrence.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"

void MenuChanceTimeOccurrenceStack::MenuInsert() {
    auto menu = MenuCreate<MenuChanceTimeOccurrence>();
    menu->m_Stack = this;
    menu->CloseFunc = CloseFunc;
    if (GetMenuFunc) GetMenuFunc(menu);
}

void MenuChanceTimeOccurrence::ResInsert() {
    m_ChanceTimeRes = ResCreate<ChanceTimeOccurrenceRes>();
    JobAdd(&MenuChanceTimeOccurrence::JobExec);
}
void MenuChanceTimeOccurrence::FormInsert() {
    m_BackKey.Block();  // the player has to choose
    m_ChanceTimeForm = FormCreate<ChanceTimeOccurrenceForm>();
    m_ChanceTimeForm->Setup(m_ChanceTimeRes);
    m_ChanceTimeForm->PushGachaBtnFunc = Late(this, &MenuChanceTimeOccurrence::PushGachaBtn);
    m_ChanceTimeForm->PushOKBtnFunc = Late(this, &MenuChanceTimeOccurrence::PushOkBtn);
}

void MenuChanceTimeOccurrence::JobExec() {
    if (m_JobMode != JOB_MODE::CLOSE_WAIT || m_ChanceTimeRes->m_UiObject->ChkInOutAnimPlayingAll()) return;
    const auto closed = CloseFunc;
    Release();
    if (closed) closed();
}
void MenuChanceTimeOccurrence::PushGachaBtn() {
    auto argument = New<MenuGacha2Types::sPrevArgData>();
    argument->gachaType = static_cast<MenuGacha2Types::eGachaType>(m_GahcaTranType);
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GACHA, argument);
    if (SceneHome::GetNextScene() != SceneHome::SceneTab::SCENE_GACHA) m_JobMode = JOB_MODE::CLOSE_WAIT;  // refused
}
void MenuChanceTimeOccurrence::Release() {
    if (std::exchange(m_JobMode, JOB_MODE::FINISH) == JOB_MODE::FINISH) return;
    m_BackKey.Clear();
    if (m_Stack) MenuMan::MenuStackPop(m_Stack);
}

// --- The window

void ChanceTimeOccurrenceForm::JobExec() {
    if (!m_Res || !m_Res->m_UiObject) return;
    if (m_Mode == MODE::INIT) {
        InitLayout();
        m_Mode = MODE::IN_ANIM_WAIT;
    } else if (m_Mode == MODE::IN_ANIM_WAIT && !m_Res->m_UiObject->ChkInOutAnimPlayingAll()) {
        m_Res->m_UiObject->SetInOutAnimReq("s_01", "e_01", true);
        m_Mode = MODE::IDLE;
    }
}
void ChanceTimeOccurrenceForm::InitLayout() {
    auto& window = *m_Res->m_UiObject;
    window.SetInOutLayer("sw_anim_ms_chance_txt_win");
    window.SetInOutAnimReq("s_00", "e_00");
    GameSound::Instance()->PlaySeSys(eSeSys::SCRATCH_CHANCE);
    window.SetText(0, ComMes(common_ChanceTimeBegins));
    window.SetBtnText(eUiBtnType::Btn00, UiMes(ui_OK));
    window.SetBtnText(eUiBtnType::Btn01, UiMes(ui_ToGacha));
    window.AfterClick(Late(this, &ChanceTimeOccurrenceForm::CallBackBtnDecideLayout));
}
void ChanceTimeOccurrenceForm::CallBackBtnDecideLayout(eUiBtnType type) {
    SetActive(false);  // the window leaves
    m_Mode = MODE::IDLE;
    m_Res->m_UiObject->SetInOutAnimReq("s_02", "e_02");
    const auto act = type == eUiBtnType::Btn01 ? PushGachaBtnFunc : type == eUiBtnType::Btn00 ? PushOKBtnFunc : nullptr;
    if (act) act();
}
void ChanceTimeOccurrenceForm::SetActive(bool active) {
    if (m_Res && m_Res->m_UiObject) m_Res->m_UiObject->SetRaycastTargetTemp(active);
}
