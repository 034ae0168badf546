#include "features/quest/QuestPartTab.h"

#include "assets/SoundTypes.h"
#include "ui/BoostForms.h"
#include "ui/UiButtonAnimeBase.h"

using Form = QuestSelectTabForm;

Ptr<Form> Form::Setup(Ptr<GameUiObject> obj) {
    m_UiObj = std::move(obj);
    m_Size = UiScrollCell::SizeOf(m_UiObj);
    return this;
}
void Form::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}

void Form::JobExec() {
    if (!m_UiObj) return;
    if (m_Mode == MODE::INIT) {
        m_UiObj->AfterClick(Late(this, &Form::Pressed));
        m_UiObj->SetActive(true);
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && m_UiObj->ChkInitLayout()) {
        m_UiObj->SetInOutLayer("sw_btn_m_quest_tab_1st_btn_ef");
        m_UiObj->SetInOutAnimInReq();
        if (m_BoostDtlForm) m_UiObj->SetAddLayout("c_parts_boost_dtl", m_BoostDtlForm->RootLayout());
        if (auto* button = m_UiObj->GetButton(eUiBtnType::Btn00)) button->SetOnClickSeReq(eSeSys::KAIWA_DEC);
        m_Mode = MODE::UPDATE;
    }
}

void Form::InfoUpdate(const sTabInfo& info) {
    m_TabInfo = info;
    m_UiObj->SetTextureSlice("layer", info.TexSliceName, "btn_txt");
    if (m_BoostDtlForm && info.boostFlg) {
        m_BoostDtlForm->StopBoostAnime();
        m_BoostDtlForm->BoostTypeListClear();
        m_BoostDtlForm->AddBoostType(BoostDtlForm::eBoostType::ALL_UNLOCK);
        m_BoostDtlForm->StartBoostAnime();
    }
    if (m_BoostDtlForm) m_BoostDtlForm->SetDispActive(info.boostFlg);
    SetSelected(info.onFlg);
}
void Form::SetSelected(bool selected) {
    m_UiObj->SetButtonEnableTouch(eUiBtnType::Btn00, !selected);
    for (const char* face : {"btn", "btn_ef"})
        m_UiObj->SetTextureSlice("layer", selected ? "btn_m_quest_tab_base_on" : "btn_m_quest_tab_base_off", face,
                                 "con_btn_00");
}
void Form::Pressed(eUiBtnType type) {
    if (type != eUiBtnType::Btn00) return;
    SetSelected(m_TabInfo.onFlg = true);
    if (SelectTab) SelectTab(m_TabInfo.index);
}

void QuestPartTabPanelCell::Create(const ScrollValue& option) {
    auto* argument = option.Get<QuestTabArgument>();
    m_Form = argument && argument->TabPanelForm ? argument->TabPanelForm() : nullptr;
    m_UiObject = m_Form ? m_Form->UiObject() : nullptr;
}
void QuestPartTabPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* info = item.Get<const QuestSelectTabForm::sTabInfo*>();
    if (!info || !m_Form) return;
    m_Form->InfoUpdate(**info);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
