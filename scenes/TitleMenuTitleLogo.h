#pragma once
#include "framework/screen/MenuBase.h"
#include "scenes/TitleComAccess.h"
#include "ui/StepQuestion.h"

class TitleAccountConnect;
class TitleDataInstall;
class TitleFormTitleLogo;
class TitleFormTitleMenu;
class TitlePermission;
class TitlePurchase;
class TitleResMenu;
class TitleResTitleLogo;
struct ComKeyboardEventArgs;

// The way from the title screen to the home screen: versions, terms, data, login, pending purchases, a suspended
// battle. Also the roads beside it: the cache, an account from another device, the title's menu, notices.
class TitleMenuTitleLogo : public MenuBase {
public:
    static constexpr int32_t PLAYER_NAME_CHARA_MAX = 10, STORAGE_SIZE = 300;  // characters, MiB
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT_TITLE_LOGO, CONT_WAIT_OPTION_ERROR, CONT_WAIT_TERMS_OF_SERVICE,
         CONT_WAIT_CACHE_CLEAR, CONT_WAIT_ACCOUNT_CONNECT, CONT_WAIT_MAINTE, CONT_WAIT_NEW_APRI,
         CONT_WAIT_NEW_APRI_AND_MAINTE, CONT_CHECK_UUID, CONT_ERROR_UUID, CONT_CHECK_PERMISSION,
         CONT_ACCESS_FILE_VERSION, CONT_ACCESS_MAINTE, CONT_DOWNLOAD_ASSET_LIST, CONT_DOWNLOAD_DATA, CONT_INSTALL_DATA,
         CONT_WAIT_LAYOUT_CACHE, CONT_WAIT_DIALOG, CONT_ACCESS_LOGIN, CONT_WAIT_NEW_PLAYER, CONT_LOGIN_AFTER,
         CONT_VAZEDAR, CONT_VAZEDAR2, CONT_PURCHASE, CONT_BATTLE_RESTART, CONT_FADEOUT_INIT, CONT_FADEOUT,
         CONT_WAIT_CONTACT_LOGIN, CONT_WAIT_CONTACT, CONT_MENU, FINISH, CONT_BATTLE_CONTINUE, CONT_BATTLE_FADEOUT_START,
         CONT_BATTLE_FADEOUT_WAIT, FINISH_GOTO_BATTLE, CONT_21705_ERROR);
    ENUM(eStepNewPlayer, NONE = -1, INIT_START, CONT_WAIT_PHONE, CONT_WAIT_INPUT, CONT_WAIT_NAME_CONFIRM,
         CONT_WAIT_NAME_OUT, CONT_ACCESS_NEW_PLAYER, CONT_ACCESS_GET_TUTO, CONT_ACCESS_SET_TUTO, FINISH, FINISH_CANCEL);
    ENUM(eStepMainte, NONE = -1, CONT_WAIT_DIALOG, FINISH);
    ENUM(eStepService, NONE = -1, INIT_START, CONT_WAIT_DIALOG, INIT_RETRY, CONT_WAIT_RETRY, FINISH_NEXT, FINISH_BACK);
    ENUM(eStepCacheClear, NONE = -1, CONT_WAIT_DIALOG, INIT_CRI_STOP, CONT_CRI_STOP, CONT_CRI_STOP2, INIT_CLEAR_START,
         CONT_AFTER_DIALOG, CONT_BGM_RESTART, FINISH);
    ENUM(eStepDataDownload, NONE = -1, STORAGE_CHECK_START, STORAGE_CHECK_WAIT, BINARY, EFFECT, BTL_SE, DOWNLOAD,
         FINISH, SIZE_WARNING);
    ENUM(eStepMenu, NONE = -1, INIT_START, INIT_WAIT, CONT_WAIT, FINISH);
    ENUM(eStepVazedar, NONE = -1, INIT_START, INIT_ACCESS_START, CONT_ACCESS_WAIT, CONT_DIALOG_WAIT, COMPLETE);
    using eCallPhase = TitleComAccess::eCallPhase;

    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    bool IsFinish() override;

    eStepMain StepMain() const { return m_StepMain; }
    eStepService StepService() const { return m_StepService; }
    eStepNewPlayer StepNewPlayer() const { return m_StepNewPlayer; }
    int32_t CntStepNewPlayer() const { return m_CntStepNewPlayer; }
    void SetErrorCode(int32_t code) { m_ErrorCode = code; }

    // Each starts its call on count 0; 0 or false while it runs.
    int32_t ContLoginUpdate(int32_t count);  // 1 a player, 2 none yet; 3 and 4 the same for the contact page
    bool ContPasswardAccess(int32_t count, int32_t& errorCode);           // 0: registered
    int32_t ContAccountConnectAccess(int32_t count, int32_t& errorCode);  // 1 done, 2 refused

private:
    void CallbackContUpdate();
    void ContStep(int32_t count);
    void Next(eStepMain step) { m_StepMainReq = step; }
    void ShowError(int32_t text);
    void ContInitStart();
    void ContWaitTitleLogo(int32_t count);
    void ContTerms(int32_t count);
    void ContNewApri(int32_t count);
    void ContFileVersion(int32_t count);
    void ContMainte(int32_t count);
    void ContFadeout(eStepMain next);
    void ContMenu(int32_t count);
    void ContBattleContinue(int32_t count);
    void StartMenu();

    int32_t ContWaitTermsOfService();
    bool ContCacheClear();
    void ContMainteUpdate();
    bool ContDownloadData();
    bool ContDownloadStep();
    bool ContWaitNewPlayer();
    bool ContTitleMenu();
    bool ContVazedarMain();
    void OpenNameKeyboard();
    void CallbackKeyboardEvent(const ComKeyboardEventArgs& args);
    std::string PlayerName() const;  // the default one when nothing was entered

    // The old call of its kind goes when a new one starts.
    template <class T>
    void StartCom(Ptr<T>& slot) {
        if (slot) ComRemove(slot);
        slot = ComCreate<T>();
    }

    Ptr<TitleResTitleLogo> m_ResTitleLogo;
    Ptr<TitleFormTitleLogo> m_FormTitleLogo;
    Ptr<TitleResMenu> m_ResTitleMenu;
    Ptr<TitleFormTitleMenu> m_FormTitleMenu;
    Ptr<TitleComFileVersionAccess> m_ComFileVersionAccess;
    Ptr<TitleComMainteAccess> m_ComMainteAccess;
    Ptr<TitleComLoginAccess> m_ComLoginAccess;
    Ptr<TitleComNewPlayerAccess> m_ComNewPlayerAccess;
    Ptr<TitleComGetTutorialAccess> m_ComGetTutorialAccess;
    Ptr<TitleComCustomerPwdAccess> m_ComCustomerPwdAccess;
    Ptr<TitleComInterlockAccess> m_ComInterlockAccess;
    Ptr<TitleComVazedarAccess> m_ComVazedarAccess;
    Ptr<TitleDataInstall> m_DataInstall;
    Ptr<TitleAccountConnect> m_AccountConnect;
    Ptr<TitlePurchase> m_Purchase;
    Ptr<TitlePermission> m_Permission;
    StepQuestion m_Question;  // of the current step
    std::string m_PlayerName, m_21705_Error, m_UrlScheme;
    bool m_AccountConnectReq = false, m_MenuReq = false, m_ContactConnectReq = false, m_NewApriFg = false,
         m_NowLoadingFg = false, m_AppleFgChk = false, m_FadeOutFg = false, m_CacheCleared = false;
    int32_t m_ErrorCode = 0;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::NONE;
    eStepNewPlayer m_StepNewPlayer = eStepNewPlayer::NONE, m_StepNewPlayerReq = eStepNewPlayer::NONE;
    eStepMainte m_StepMainte = eStepMainte::NONE, m_StepMainteReq = eStepMainte::NONE;
    eStepService m_StepService = eStepService::NONE, m_StepServiceReq = eStepService::NONE;
    eStepCacheClear m_StepCacheClear = eStepCacheClear::NONE, m_StepCacheClearReq = eStepCacheClear::NONE;
    eStepDataDownload m_StepDataDownload = eStepDataDownload::NONE;
    eStepMenu m_StepMenu = eStepMenu::NONE, m_StepMenuReq = eStepMenu::NONE;
    eStepVazedar m_StepVazedar = eStepVazedar::NONE, m_StepVazedarReq = eStepVazedar::NONE;
    int32_t m_CntStepMain = -1, m_CntStepNewPlayer = -1, m_CntStepMainte = -1, m_CntStepService = -1,
            m_CntStepCacheClear = -1, m_CntStepMenu = -1, m_CntStepVazedar = -1;
};
