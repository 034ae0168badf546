#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "game/BackKey.h"
#include "ui/GameUiObject.h"

// The window of the title's menu.
class TitleResMenu : public ResBase {
public:
    ENUM(MODE, INIT, LOAD, WAIT, END);
    static constexpr const char* m_TitleMenuLayoutPath = "Layout/title/root_title_menu_layout_root";
    TitleResMenu();
    Ptr<TitleResMenu> Setup() { return this; }
    bool IsReady() override { return m_Mode == MODE::END; }
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObject; }

private:
    void Exec();
    Ptr<GameUiObject> m_UiObject;
    MODE m_Mode = MODE::INIT;
};

// Leads to the game's web pages.
class TitleFormTitleMenu : public FormBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT, WEBVIEW_WAIT, FINISH);
    TitleFormTitleMenu();
    Ptr<TitleFormTitleMenu> SetResBase(Ptr<TitleResMenu> res);
    void SetIsMainte(bool mainte) { m_IsMainte = mainte; }  // then only the addresses of earlier runs count
    bool IsEnd() const { return m_StepMain == eStepMain::FINISH; }
    bool GetContactConnectReq() { return std::exchange(m_ContactConnectReq, false); }
    void ContContactConnect(int32_t step);  // opens the contact page, for a step of TitleMenuTitleLogo
    void SetMenuButtonEnable(bool sw);

private:
    void CallbackContUpdate();
    void ContInitStart();
    void CallbackTitleBaseBtnAnimEnd(eUiBtnType type);
    enum eShownIn { GAME, BROWSER };
    void OpenPage(int32_t title, const std::string& kept, const std::string& current, eShownIn shownIn,
                  bool code = false);

    Ptr<TitleResMenu> m_ResMenu;
    Ptr<GameUiObject> m_UiObject;
    float m_SecStart = 0;
    int32_t m_CntStepMain = -1;
    bool m_ContactConnectReq = false, m_IsMainte = false, m_End = false;
    BackKey m_BackKey;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::INIT_START;
};
