#pragma once
#include <array>

#include "framework/screen/FormBase.h"
#include "game/BackKey.h"
#include "ui/GameUiObject.h"

class TitleMenuTitleLogo;
class TitleResTitleLogo;

// The title screen: its picture with the way in and out, its buttons, and the windows for the terms of service. It
// shows what belongs to the present step of the title's menu, and tells the menu what the player chose.
class TitleFormTitleLogo : public FormBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_LOGO_START, CONT_WAIT, FINISH);
    ENUM(eTextNo, LOGIN_ID, BUILD_NO, CUSTOMER_CODE);
    ENUM(eBtnType, TOUCH_START, CLICK_START, DATA_TAKE, CACHE_CLEAR, MENU, LOGO_SKIP, NUM);
    ENUM(eNameInputBtnType, DECIDE, INPUT);
    ENUM(eTerms1BtnType, NONE = -1, AGREE, NOT_AGREE, TERMS);
    ENUM(eTerms2BtnType, NONE = -1, RETRY, TITLE);

    TitleFormTitleLogo();
    void Destroy() override;
    void SetActive(bool active) override;
    void SetResBase(Ptr<TitleResTitleLogo> res) { m_ResTitleLogo = std::move(res); }
    void SetMenuTitleLogo(TitleMenuTitleLogo* menu) { m_MenuTitleLogo = menu; }

    bool GetGameStartReq() const { return m_GameStartReq; }
    void SetGameStartReqClear() { m_GameStartReq = false; }
    bool GetCacheClearReq() { return std::exchange(m_CacheClearReq, false); }
    bool GetAccountConnectReq() { return std::exchange(m_AccountConnectReq, false); }
    bool GetMenuReq() { return std::exchange(m_MenuReq, false); }
    void TopBtnEnable();
    PROPERTY(int32_t, TermsOfServiceType, m_TermsOfServiceType)  // 1 first agreement, 2 the terms have changed
    int32_t GetTerms1BtnType() { return std::exchange(m_Terms1BtnInputComp, -1); }
    int32_t GetTerms2BtnType() { return std::exchange(m_Terms2BtnInputComp, -1); }
    bool ChkStartInputName() const { return m_NameInputStartFg; }
    void SetStartInputNameClear() { m_NameInputStartFg = false; }
    bool ChkInputNameComp() const { return m_NameInputOkFg; }
    void SetInputNameCompClear() { m_NameInputOkFg = false; }
    void TitleOutStart();
    bool TitleOutEnd();
    void SetLoadingDisp(bool disp);

private:
    void CallbackContUpdate();
    void ContInitStart();
    void InitButton(eBtnType type, const char* part);
    void InitTerms();
    bool ContLogoStart();
    void ContLogoWait();
    void SetCustomerCode();
    void SetStartButtons(bool shown);
    void BlackOutTiming();
    void CallbackConnectBtnDown_Top(eUiBtnType type);
    void CallbackTitleBaseBtnAnimEnd(eUiBtnType type);
    void CallbackBackButton();
    void AddQuitTask();
    using Pressed = void (TitleFormTitleLogo::*)(eUiBtnType);
    UiButtonHandler Handler(Pressed pressed);
    void BindButtons(GameUiObject* window, std::span<const eUiBtnType> types, Pressed animEnd, Pressed click = {});
    static void Open(GameUiObject* window, const std::string& view);
    static void Close(GameUiObject* window, const std::string& view);

    void ContTermsOfService();
    void CallbackTerms1BtnAnimEnd(eUiBtnType type);
    void CallbackTerms2BtnAnimEnd(eUiBtnType type);
    void CallbackBackButton_ContTermsOfService();
    void ContInputName();
    void CallbackInputNameBtnAnimEnd(eUiBtnType type);

    int32_t m_AnimeFrame = 0;
    Ref<TitleMenuTitleLogo> m_MenuTitleLogo;
    Ptr<TitleResTitleLogo> m_ResTitleLogo;
    std::vector<std::string> m_FirstAnimEndCall;  // the parts that are still on their way in
    std::array<Ref<UiButtonAnimeBase>, eBtnType::NUM> m_UiButton;
    Ref<SceneObject> m_ObjEffect;
    float m_SecStart = 0, m_EffectKeyFrame = -1;
    int32_t m_CntStepMain = -1, m_TermsSubStep = 0, m_TermsOfServiceType = 0;
    bool m_GameStartReq = false, m_CacheClearReq = false, m_AccountConnectReq = false, m_NameInputStartFg = false,
         m_NameInputOkFg = false, m_MenuReq = false, m_LogoSkipReq = false;
    BackKey m_QuitKey, m_WindowKey;  // asks whether to quit; what an open window has
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::INIT_START;
    int32_t m_Terms1BtnInput = -1, m_Terms1BtnInputComp = -1, m_Terms2BtnInput = -1, m_Terms2BtnInputComp = -1,
            m_Terms1_Result = -1, m_Terms2_Result = -1;
};
