#include "scenes/TitleFormTitleMenu.h"

#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "framework/screen/MenuMan.h"
#include "framework/screen/TakeStep.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"

using T = GameTextData::eTextNo;
using MenuStep = TitleMenuTitleLogo::eStepMain;

TitleResMenu::TitleResMenu() { JobAdd(&TitleResMenu::Exec); }
void TitleResMenu::Exec() {
    switch (m_Mode) {
        case MODE::INIT:
            m_Mode = MODE::LOAD;
            break;
        case MODE::LOAD:
            m_UiObject = GameUiObject::Create(m_TitleMenuLayoutPath, GameUiObject::eCanvasType::NONE);
            m_UiObject->SetActive(true);
            m_Mode = MODE::WAIT;
            break;
        case MODE::WAIT:
            if (!m_UiObject->ChkInitLayout()) break;
            m_UiObject->SetActive(false);
            JobDestroy();
            m_Mode = MODE::END;
            break;
        default:
            break;
    }
}
void TitleResMenu::Destroy() {
    if (m_UiObject && m_UiObject->Root()) m_UiObject->SetRelease();
    m_UiObject = nullptr;
    ResBase::Destroy();
}

TitleFormTitleMenu::TitleFormTitleMenu() { JobAdd(&TitleFormTitleMenu::CallbackContUpdate); }
Ptr<TitleFormTitleMenu> TitleFormTitleMenu::SetResBase(Ptr<TitleResMenu> res) {
    m_ResMenu = std::move(res);
    return this;
}

void TitleFormTitleMenu::CallbackContUpdate() {
    TakeStep(m_StepMain, m_StepMainReq, m_CntStepMain);
    m_SecStart += GameUpdate::GetFrameSec();
    switch (m_StepMain) {
        case eStepMain::INIT_START:
            ContInitStart();
            m_BackKey.Set(Late(this, [this] { m_End = true; }));
            m_SecStart = 0;
            m_StepMainReq = eStepMain::CONT_WAIT;
            break;
        case eStepMain::CONT_WAIT:
            if (!m_End || m_StepMainReq != eStepMain::CONT_WAIT) break;
            m_UiObject->SetInOutAnimOutReq();
            m_StepMainReq = eStepMain::FINISH;
            break;
        case eStepMain::WEBVIEW_WAIT:
            if (MenuMan::FindStackType<WebViewLayoutStack>()) break;
            SetMenuButtonEnable(true);
            m_StepMainReq = eStepMain::CONT_WAIT;
            break;
        case eStepMain::FINISH:
            m_BackKey.Clear();
            JobDestroy();
            break;
        default:
            break;
    }
}

void TitleFormTitleMenu::ContInitStart() {
    m_UiObject = m_ResMenu->UiObject();
    m_UiObject->SetInOutLayer("root_title_menu_set_title_cache");
    m_UiObject->SetCanvasType(GameUiObject::eCanvasType::TOP);
    m_UiObject->AfterClick(Late(this, &TitleFormTitleMenu::CallbackTitleBaseBtnAnimEnd));
    for (auto [button, text] : {std::pair{eUiBtnType::Btn00, T::TITLE_BTN_TEXT_MENU_1},
                                {eUiBtnType::Btn01, T::TITLE_BTN_TEXT_MENU_4},
                                {eUiBtnType::Btn02, T::TITLE_BTN_TEXT_MENU_2},
                                {eUiBtnType::Btn03, T::TITLE_BTN_TEXT_MENU_3}})
        m_UiObject->SetBtnText(button, GameTextData::GetTextData(text));
    m_UiObject->SetActive(true);
    m_UiObject->SetInOutAnimInReq();
}

void TitleFormTitleMenu::OpenPage(int32_t title, const std::string& kept, const std::string& current, eShownIn shownIn,
                                  bool code) {
    auto page = New<WebViewLayoutStack>(GameTextData::GetTextData(title),
                                        m_IsMainte || current.empty() ? kept : current, code, shownIn == BROWSER);
    page->m_HeaderText = GameTextData::GetTextData(T::WEBVIEW_HEADER);
    MenuMan::MenuStackPush(page);
}

void TitleFormTitleMenu::CallbackTitleBaseBtnAnimEnd(eUiBtnType type) {
    switch (type) {
        case eUiBtnType::Close:
        case eUiBtnType::Scr:
            m_End = true;
            break;
        case eUiBtnType::Btn00:
            OpenPage(T::WEBVIEW_TITLE_001, GameOption::m_TermsServiceUrl, GameAddress::TitleServiceUrl(), GAME);
            SetMenuButtonEnable(false);
            m_StepMainReq = eStepMain::WEBVIEW_WAIT;
            break;
        case eUiBtnType::Btn01:
            OpenPage(T::WEBVIEW_TITLE_PRIVACY_POLICY, GameOption::m_PrivacyPolicyUrl, GameAddress::TitlePrivacyUrl(),
                     BROWSER);
            break;
        case eUiBtnType::Btn02:
            m_ContactConnectReq = true;
            break;
        case eUiBtnType::Btn03:
            OpenPage(T::WEBVIEW_TITLE_OFFICIAL_SITE, GameOption::m_OfficialSiteUrl, GameAddress::TitleOfficialUrl(),
                     BROWSER);
            break;
        default:
            break;
    }
}
void TitleFormTitleMenu::ContContactConnect(int32_t step) {
    if (step != MenuStep::CONT_WAIT_CONTACT_LOGIN && step != MenuStep::CONT_WAIT_CONTACT) return;
    OpenPage(T::WEBVIEW_TITLE_002, GameOption::m_CustomerUrl, GameAddress::TitleContactUrl(), BROWSER,
             step == MenuStep::CONT_WAIT_CONTACT_LOGIN);
}

void TitleFormTitleMenu::SetMenuButtonEnable(bool sw) {
    for (auto& button : m_UiObject->ButtonList()) {
        if (!button) continue;
        button->ForceOff(sw);
    }
}
