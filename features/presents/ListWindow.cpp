#include "features/presents/ListWindow.h"

#include "assets/GameSound.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

// --- The layouts

namespace {
constexpr std::pair<const char*, const char*> WINDOWS[] = {
    {"Layout/c_win/root_c_win_s_layout_root", "root_c_win_s_set_c_win_s"},
    {"Layout/c_win/root_c_win_m_layout_root", "root_c_win_m_set_c_win_m"},
    {"Layout/c_win/root_c_win_l_layout_root", "root_c_win_l_set_c_win_l"}};
}

void ListWindowRes::CreateWindow(eWindowSize size) {
    m_WindowSize = size;
    m_Window = GameUiObject::Create(WINDOWS[size].first, GameUiObject::eCanvasType::NONE, true);
}
Ptr<GameUiObject> ListWindowRes::CreatePart(const char* path) {
    return m_PartList.emplace_back(GameUiObject::Create(path, GameUiObject::eCanvasType::NONE));
}

void ListWindowRes::ResExec() {
    if (m_mode == MODE::LOAD) {
        m_Window->SetActive(true);
        for (auto& part : m_PartList) part->SetActive(true);
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT && m_Window->ChkInitLayout() && AllReady(m_PartList)) {
        m_Window->SetInOutLayer(WINDOWS[m_WindowSize].second);
        m_Window->SetInOutAnimOutReq();
        InitLayout();
        m_mode = MODE::ANIM_OUT;
    } else if (m_mode == MODE::ANIM_OUT && m_Window->ChkInOutAnimOutComp()) {
        m_Window->SetCanvasType(GameUiObject::eCanvasType::OVER);
        m_mode = MODE::END;
    }
}
void ListWindowRes::Destroy() {
    ResBase::Destroy();
    for (auto& part : std::exchange(m_PartList, {})) part->SetRelease();
    UtilGame::SafeRelease(m_Window);
}

// --- The form

void ListWindowForm::SetActive(bool active) {
    if (auto* window = m_WindowRes ? m_WindowRes->Window() : nullptr) window->SetRaycastTargetTemp(active);
}
void ListWindowForm::Destroy() {
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    FormBase::Destroy();
}
UiScrollList* ListWindowForm::CreateScrollList() const {
    auto& window = *m_WindowRes->Window();
    return UiScrollList::Create(window.UguiRuntime(), window.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
}

void ListWindowForm::JobExec() {
    if (!m_WindowRes || !m_WindowRes->Window()) return;
    auto& window = *m_WindowRes->Window();
    if (m_Mode == MODE::INIT) {
        window.AfterClick(Late(this, [this](eUiBtnType type) {
            using B = eUiBtnType_;
            type == B::Close || type == B::Ok || type == B::Scr ? Close() : Pressed(type);
        }));
        window.SetText(1, "");
        window.SetLayerDisp("rewards", true, false);  // the small window keeps its list hidden
        InitWindow(window);
        m_Mode = MODE::LIST_ADD;
    } else if (m_Mode == MODE::LIST_ADD && m_UiScrollList->ContLoadMain()) {
        m_UiScrollList->SetItemList(Count(), Late(this, &ListWindowForm::Item), true);
        m_UiScrollList->SetEnableScrollH(false);
        window.SetInOutAnimInReq();
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::CLOASE && window.ChkInOutAnimOutComp()) {
        m_Mode = MODE::FINISH;
    }
}
void ListWindowForm::Close() {
    if (m_Mode >= MODE::CLOASE) return;
    m_Mode = MODE::CLOASE;
    m_WindowRes->Window()->SetRaycastTargetTempOff();
    m_WindowRes->Window()->SetInOutAnimOutReq();
}

// --- The menu

void ListWindowMenu::Open(Ptr<ListWindowForm> form, eSeSys sound) {
    GameSound::Instance()->PlaySeSys(sound);
    m_Form = std::move(form);
    m_BackKey.Set(Late(m_Form.Get(), &ListWindowForm::Close));
    JobAdd(&ListWindowMenu::JobExec);
}
void ListWindowMenu::JobExec() {
    if (!m_BackKey.IsSet() || !m_Form->IsEnd()) return;
    m_BackKey.Clear();
    if (auto closed = MenuClose)
        closed();
    else
        Release();
}
void ListWindowMenu::Close() {
    if (m_Form) m_Form->Close();
}
void ListWindowMenu::Release() {
    if (std::exchange(m_JobMode, JOB_MODE::FINISH) == JOB_MODE::FINISH) return;
    m_BackKey.Clear();
    if (m_Stack) MenuMan::MenuStackPop(m_Stack);
}
