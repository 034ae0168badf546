#include "features/options/ConfigInheritance.h"

#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/Device.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"

using On = GameUiObject::eCanvasType;
using eWindow = AccountWindows::eWindow;

void ConfigInheritanceRes::CallbackLayoutInitAll() {
    if (m_StepInit == 0) {
        for (eWindow window : {eWindow::TOP, eWindow::ENTRY, eWindow::DONE}) {
            m_UiConnect[window] = GameUiObject::Create(AccountWindows::LayoutPath(window), On::NONE);
            m_UiConnect[window]->SetActive(true);
        }
        m_StepInit = 1;
    } else if (m_StepInit == 1 && AllReady(m_UiConnect)) {
        for (auto& window : m_UiConnect) window->SetCanvasType(On::OVER);
        SceneObject* top = m_UiConnect[eWindow::TOP]->Root();
        auto* filter = SceneObject::CreateRect("ServiceBgFilter", top->Parent());
        filter->SetLayer(filter->Parent()->Layer());
        filter->GetRect()->SetSizeDelta(
            {2.0f * static_cast<float>(Screen::Width()), 2.0f * static_cast<float>(Screen::Height())});
        filter->Add<RawImageEx>()->SetColor({0, 0, 0, 0});
        m_ServiceBgFilter = filter;
        m_StepInit = 2;
    }
}
void ConfigInheritanceRes::Destroy() {
    for (auto& window : m_UiConnect) UtilGame::SafeRelease(window);
    if (m_ServiceBgFilter) m_ServiceBgFilter->Destroy();
    ResBase::Destroy();
}

void ConfigInheritanceForm::CallbackContUpdate() {
    if (m_StepMain != eStepMain::WAIT_LAYOUT || !m_Res->IsReady()) return;
    const auto go = [this](eStepMain step) { return Late(this, [this, step] { m_StepMain = step; }); };
    GameUser::m_CustomerCode = GameOption::m_CustomerCode;
    m_Windows = New<AccountWindows>(m_Res->UiConnect());
    m_Windows->Register = go(eStepMain::PASSWARD_ACCESS);
    m_Windows->Transfer = go(eStepMain::CONNECT_ACCESS);
    m_Windows->Cancelled = go(eStepMain::END);
    m_Windows->TakenOver = go(eStepMain::TITLE);
    m_Windows->Noted = Late(this, [this] { m_Windows->Open(); });
    m_Windows->Open();
    m_StepMain = eStepMain::OPEN;
}
void ConfigInheritanceForm::SetNetResult(int32_t code) {
    m_StepMain = eStepMain::OPEN;
    m_Windows->Answered(code);
}

void ConfigInheritanceForm::Destroy() {
    FormBase::Destroy();
    m_Windows = nullptr;
}
