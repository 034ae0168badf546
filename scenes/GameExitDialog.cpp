#include "scenes/GameExitDialog.h"

#include "data/messages/GameTextData.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "net/web/WebRequestManager.h"
#include "net/web/WebSocketExtention.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using T = GameTextData::eTextNo;
constexpr const char* HIDDEN[] = {"con_btn_00",    "con_btn_01",  "con_btn_02",     "con_btn_03",         "con_btn_04",
                                  "con_btn_05",    "con_btn_06",  "con_btn_cancel", "con_btn_decide",     "con_btn_ok",
                                  "con_btn_close", "con_btn_scr", "con_txts_00",    "img_titlebase_bkgrd"};
}  // namespace

bool GameExitDialog::IsLost() const { return !m_UiObject || !m_UiObject->Root(); }

void GameExitDialog::ContMainUpdate() {
    switch (m_StepMain) {
        case eStepMain::NONE:
            if (m_QuitReq) m_StepMain = eStepMain::START;
            break;
        case eStepMain::START:
            if (IsLost()) {
                m_UiObject = GameUiObject::Create(LAYOUT_DIALOG_MAIN, GameUiObject::eCanvasType::NONE);
                m_UiObject->SetActive(true);
            }
            m_StepMain = eStepMain::WAIT_OPEN;
            break;
        case eStepMain::WAIT_OPEN:
        case eStepMain::WAIT_INPUT:
            if (IsLost()) {
                m_UiObject = nullptr;
                m_StepMain = eStepMain::NONE;
            } else if (m_StepMain == eStepMain::WAIT_OPEN) {
                if (!m_UiObject->ChkInitLayout()) break;
                ContInitDialog();
                m_StepMain = eStepMain::WAIT_INPUT;
            } else if (m_BtnInputType == eBtnInputType::NO) {
                DialogClose();
            } else if (m_BtnInputType == eBtnInputType::YES) {
                if (auto* requests = WebRequestManager::Instance(); requests && requests->WebSocketExt)
                    requests->WebSocketExt->Quit();
                m_QuitFg = true;
                Application::RequestQuit();
                m_StepMain = eStepMain::EXIT_GAME;
            }
            break;
        default:
            break;
    }
}

void GameExitDialog::ContInitDialog() {
    m_UiObject->SetCanvasType(GameUiObject::eCanvasType::FADE);
    for (const char* layer : HIDDEN) m_UiObject->SetLayerDisp(layer, false, false);
    m_UiObject->SetRaycastTarget("img_c_win_scr_bk", true);  // nothing behind it can be touched
    if (auto* scroll = m_UiObject->UguiRuntime()->Owner()->GetBelow<LayoutUGUIScrollSupport>()) scroll->EndAddView();
    m_UiObject->SetText(1, GameTextData::GetTextData(T::EXE_CLOSE_DIALOG_TEXT));
    m_UiObject->SetText(2, "");
    m_UiObject->SetBtnText(eUiBtnType::Yes, GameTextData::GetTextData(T::EXE_CLOSE_DIALOG_BTN_YES));
    m_UiObject->SetBtnText(eUiBtnType::No, GameTextData::GetTextData(T::EXE_CLOSE_DIALOG_BTN_NO));
    auto bind = [&](eUiBtnType type, void (GameExitDialog::*pressed)()) {
        if (auto* button = m_UiObject->GetButton(type)) button->SetCallbackAnimEnd(Late(this, pressed));
    };
    bind(eUiBtnType::Yes, &GameExitDialog::CallbackBtnYesAnimEnd);
    bind(eUiBtnType::No, &GameExitDialog::CallbackBtnNoAnimEnd);
    m_UiObject->SetInOutLayer("root_c_win_s_set_c_win_s");
    m_UiObject->SetInOutAnimInReq();
    m_BtnInputType = eBtnInputType::NONE;
}

void GameExitDialog::DialogClose() {
    if (!IsLost()) m_UiObject->SetInOutAnimOutReq();
    m_StepMain = eStepMain::NONE;
    m_QuitReq = false;
}
