#include "features/presents/PresentSortLayoutForm.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "scenes/GameSceneBase.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;

void MenuPresentSortStack::MenuInsert() { SetMenuFunc(MenuCreate<MenuPresentSort>()); }

// --- The menu

void MenuPresentSort::FormInsert() {
    JobAdd(&MenuPresentSort::JobExec);
    m_PresentSortForm = FormCreate<PresentSortLayoutForm>();
    m_PresentSortForm->Setup(m_PresentSortRes->m_UiObject);
    m_PresentSortRes->m_UiObject->SetCanvasType(GameUiObject::eCanvasType::OVER);  // above the secretary
    m_PresentSortForm->FilterChangeFunc = FilterChange;
    m_PresentSortForm->GetFilterDataFunc = GetFilterDataFunc;
}
void MenuPresentSort::JobExec() {
    if (m_PresentSortForm->Mode() == PresentSortLayoutForm::MODE::FINISH) m_JobMode = JOB_MODE::FINISH;
}
void MenuPresentSort::OpenWindow() {
    if (m_PresentSortForm) m_PresentSortForm->WindowOpen();
}

// --- The window

void PresentSortLayoutForm::JobExec() {
    if (!m_UiObj || !m_UiObj->Root()) return;
    if (m_Mode == MODE::INIT) {
        m_UiObj->AfterClick(Late(this, &PresentSortLayoutForm::CallBackBtnDecideLayout));
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && m_UiObj->ChkInitLayout()) {
        PanelInitLayout();
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::IDLE && m_Closing && m_UiObj->ChkInOutAnimOutComp()) {
        m_Mode = MODE::FINISH;
    }
}

void PresentSortLayoutForm::PanelInitLayout() {
    m_NowFilterData = New<FilterData>();
    if (auto given = GetFilterDataFunc()) m_NowFilterData->SetData(*given);
    m_UiObj->SetInOutLayer("root_mw_sort_present_set_mw_sort_present");
    for (auto [text, message] : {std::pair{0, 227}, {1, 228}, {2, 229}}) m_UiObj->SetText(text, ComMes(message));
    for (auto [button, slice] : {std::pair{1, 14}, {2, 15}, {3, 16}, {4, 17}, {5, 18}, {6, 19}, {11, 0}})
        m_UiObj->SetTextureSlice("layer", "btn_txt_mw_sort_" + ToTextPadded(slice, 2), "btn_txt_mw_sort",
                                 "con_btn_" + ToTextPadded(button, 2));
    WindowOpen();
}
void PresentSortLayoutForm::WindowOpen() {
    m_Closing = false;
    m_UiObj->SetInOutAnimInReq();
    ShowFlags();
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
}
void PresentSortLayoutForm::WindowClose() {
    m_Closing = true;
    m_UiObj->SetInOutAnimOutReq();
}

void PresentSortLayoutForm::ShowFlags() {
    const auto back = [this](int32_t button, bool on) {
        m_UiObj->SetTextureSlice("layer", on ? "btn_mw_sort_active" : "btn_mw_sort", "btn",
                                 "con_btn_" + ToTextPadded(button, 2));
    };
    for (int32_t flag = eFilter::ALL; flag < eFilter::NUM; ++flag)
        back(1 + flag, m_NowFilterData->filterFlg[static_cast<size_t>(flag)]);
    back(11, m_NowFilterData->sort == eSort::IN_ORDER_OF_GET);
    m_UiObj->SetButtonEnableTouch(Btn::Btn01, !m_NowFilterData->filterFlg[eFilter::ALL]);
    m_UiObj->SetButtonEnableTouch(Btn::Btn11, false);
}

void PresentSortLayoutForm::BtnOnOffSet(FilterValues& data, eFilter filter, bool onFlg) {
    auto& flags = data.filterFlg;
    if (flags[filter] == onFlg) return;
    if (filter == eFilter::ALL)
        flags = {};
    else if (onFlg)
        flags[eFilter::ALL] = false;
    flags[filter] = onFlg;
}
void PresentSortLayoutForm::SetExcluded(FilterValues& data) {
    data.filter.clear();
    if (data.filterFlg[eFilter::ALL])
        data.filter = {eFilter::ALL};
    else
        for (int32_t kind = eFilter::UNIT; kind < eFilter::NUM; ++kind)
            if (!data.filterFlg[static_cast<size_t>(kind)]) data.filter.push_back(static_cast<eFilter>(kind));
}

void PresentSortLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (m_Closing) return;
    if (type == Btn::Cancel) return WindowClose();
    if (type == Btn::Decide) {
        SetExcluded(*m_NowFilterData);
        FilterChangeFunc(m_NowFilterData);
        return WindowClose();
    }
    const int32_t flag = type - Btn::Btn01;
    if (flag < eFilter::ALL || flag >= eFilter::NUM) return;
    BtnOnOffSet(*m_NowFilterData, static_cast<eFilter>(flag), !m_NowFilterData->filterFlg[static_cast<size_t>(flag)]);
    ShowFlags();
}
void PresentSortLayoutForm::SetActive(bool active) {
    if (m_UiObj && m_UiObj->Root()) m_UiObj->SetRaycastTargetTemp(active);
}
