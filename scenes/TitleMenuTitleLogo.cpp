#include "scenes/TitleMenuTitleLogo.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Log.h"
#include "engine/device/GameLoop.h"
#include "framework/screen/MenuMan.h"
#include "framework/screen/TakeStep.h"
#include "framework/util/FullDisk.h"
#include "framework/util/OfPlayer.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "platform/Platform.h"
#include "scenes/GameExitDialog.h"
#include "scenes/GameUuid.h"
#include "scenes/MenuBootStack.h"
#include "scenes/SceneHome.h"
#include "scenes/SceneTitle.h"
#include "scenes/SusDataMain.h"
#include "scenes/TitleAccountConnect.h"
#include "scenes/TitleFormTitleLogo.h"
#include "scenes/TitleFormTitleMenu.h"
#include "scenes/TitlePurchase.h"
#include "scenes/TitleResTitleLogo.h"
#include "ui/GameObjectPool.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObjectPool.h"
#include "ui/SpinePool.h"

using T = GameTextData::eTextNo;

namespace {
std::string Text(int32_t text) { return GameTextData::GetTextData(text); }
Question Notice(const std::string& text) {
    return {.text = text, .buttons = eAsk::OK, .header = Text(T::TITLE_CONFIRM)};
}
bool HasStoragePermission() { return Platform::appCheckSelfPermission("EXTERNAL_STORAGE"); }
}  // namespace

void TitleMenuTitleLogo::ResInsert() { m_ResTitleLogo = ResCreate<TitleResTitleLogo>(); }

void TitleMenuTitleLogo::FormInsert() {
    JobAdd(&TitleMenuTitleLogo::CallbackContUpdate);
    m_FormTitleLogo = FormCreate<TitleFormTitleLogo>();
    m_FormTitleLogo->SetResBase(m_ResTitleLogo);
    m_FormTitleLogo->SetMenuTitleLogo(this);
    m_DataInstall = New<TitleDataInstall>();
    m_AccountConnect = New<TitleAccountConnect>(this, m_ResTitleLogo);
    m_Purchase = New<TitlePurchase>();
    m_StepMainReq = eStepMain::INIT_START;
    m_StepNewPlayerReq = eStepNewPlayer::INIT_START;
}

void TitleMenuTitleLogo::Destroy() {
    if (m_Purchase) m_Purchase->Release();
    m_FormTitleMenu = nullptr;
    MenuBase::Destroy();
}

bool TitleMenuTitleLogo::IsFinish() { return GameSceneBase::ChkErrorPage() || m_StepMain == eStepMain::FINISH; }

void TitleMenuTitleLogo::CallbackContUpdate() {
    // On the way to the error page nothing goes on, but the contact page can still be had.
    if (GameSceneBase::ChkErrorAccess() && !m_ContactConnectReq) return;
    int32_t count = TakeStep(m_StepMain, m_StepMainReq, m_CntStepMain);
    // Past the start button the steps are the game's own, and only the name is up to the player.
    using S = eStepMain;
    if (m_StepMain >= S::CONT_CHECK_UUID && m_StepMain <= S::FINISH && m_StepMain != S::CONT_WAIT_NEW_PLAYER)
        GameLoop::Hurry();
    static constexpr std::pair<eStepMain, T> GUARDED[] = {
        {eStepMain::CONT_WAIT_TERMS_OF_SERVICE, T::TITLE_DIALOG_ERROR_TERMS},
        {eStepMain::CONT_CHECK_PERMISSION, T::TITLE_DIALOG_ERROR_PERMISION},
        {eStepMain::CONT_ACCESS_FILE_VERSION, T::TITLE_DIALOG_ERROR_FILEVERSION},
        {eStepMain::CONT_ACCESS_MAINTE, T::TITLE_DIALOG_ERROR_MAINTE},
        {eStepMain::CONT_DOWNLOAD_DATA, T::TITLE_DIALOG_ERROR_DATALOAD}};
    try {
        ContStep(count);
    } catch (const std::exception& error) {
        auto guarded = std::ranges::find(GUARDED, m_StepMain, [](auto& row) { return row.first; });
        if (guarded == std::end(GUARDED)) throw;
        LogError(error.what());
        ShowError(guarded->second);
    }
}

void TitleMenuTitleLogo::ShowError(int32_t text) {
    m_21705_Error = OrFullDisk(Text(text));
    Next(eStepMain::CONT_21705_ERROR);
}

void TitleMenuTitleLogo::ContStep(int32_t count) {
    using S = eStepMain;
    switch (m_StepMain) {
        case S::INIT_START:
            ContInitStart();
            break;
        case S::CONT_WAIT_TITLE_LOGO:
            ContWaitTitleLogo(count);
            break;
        case S::CONT_WAIT_OPTION_ERROR:
            // Nobody is locked out by a damaged setting.
            if (!GameOption::InitFailedFg() ||
                m_Question.Cont(count, Notice(Text(T::TITLE_DIALOG_ERROR_OPTION))) != eUiBtnType::None)
                Next(S::CONT_WAIT_TERMS_OF_SERVICE);
            break;
        case S::CONT_WAIT_TERMS_OF_SERVICE:
            ContTerms(count);
            break;
        case S::CONT_WAIT_CACHE_CLEAR:
            if (ContCacheClear()) Next(S::CONT_WAIT_TITLE_LOGO);
            break;
        case S::CONT_WAIT_ACCOUNT_CONNECT:
            if (m_AccountConnect->ContUpdate()) Next(S::CONT_WAIT_TITLE_LOGO);
            break;
        case S::CONT_WAIT_MAINTE:
            ContMainteUpdate();
            break;
        case S::CONT_WAIT_NEW_APRI:
        case S::CONT_WAIT_NEW_APRI_AND_MAINTE:
            ContNewApri(count);
            break;
        case S::CONT_CHECK_UUID:
            if (HasStoragePermission() && GameUuid::ExistsOnEnvExternalStorage() && GameUuid::MoveForAndroid11Uuid())
                break;
            if (GameUuid::GetUuid(false))
                Next(S::CONT_ACCESS_FILE_VERSION);
            else if (CanSave())
                Next(S::CONT_ERROR_UUID);
            else
                ShowError(T::TITLE_DIALOG_ERROR_ACCOUNT);
            break;
        case S::CONT_ERROR_UUID:
            switch (m_Question.Cont(count,
                                    {.text = Text(T::TITLE_DIALOG_ERROR_ACCOUNT), .header = Text(T::TITLE_CONFIRM)})) {
                case eUiBtnType::None:
                    break;
                case eUiBtnType::Yes:
                    if (GameUuid::GetUuid(true)) {
                        Next(S::CONT_ACCESS_FILE_VERSION);
                        break;
                    }
                    [[fallthrough]];
                default:
                    Next(S::CONT_WAIT_TITLE_LOGO);
            }
            break;
        case S::CONT_CHECK_PERMISSION:
            if (!m_Permission) m_Permission = New<TitlePermission>();
            switch (m_Permission->GetPermissionStatus()) {
                case 1:
                    Next(S::CONT_CHECK_UUID);
                    break;
                case 2:
                    m_FormTitleLogo->SetGameStartReqClear();
                    Next(S::CONT_WAIT_TITLE_LOGO);
                    break;
                default:
                    break;
            }
            break;
        case S::CONT_ACCESS_FILE_VERSION:
            ContFileVersion(count);
            break;
        case S::CONT_ACCESS_MAINTE:
            ContMainte(count);
            break;
        case S::CONT_DOWNLOAD_DATA:
            if (!ContDownloadData()) break;
            LayoutCache::SetCachedClear();
            LayoutCache::Load();
            Next(S::CONT_WAIT_LAYOUT_CACHE);
            break;
        case S::CONT_INSTALL_DATA:
            if (!m_DataInstall->ContUpdate()) break;
            LayoutCache::Load();
            Next(S::CONT_WAIT_LAYOUT_CACHE);
            break;
        case S::CONT_WAIT_LAYOUT_CACHE: {
            int32_t now = 0, max = 0;
            if (!LayoutCache::IsLoadedLayoutCacheProgress(now, max)) break;
            LayoutCache::SetCachedComp();
            Next(S::CONT_WAIT_DIALOG);
            break;
        }
        case S::CONT_WAIT_DIALOG:
            if (GameUiContDialog::ContLayoutInitAll()) Next(S::CONT_ACCESS_LOGIN);
            break;
        case S::CONT_ACCESS_LOGIN:
            switch (ContLoginUpdate(count)) {
                case 1:
                    GameUpdate::SetAdjustRequestUserLogin(GameUpdate::eAdjustType::LOGIN,
                                                          std::to_string(GameUser::m_UserId));
                    Next(S::CONT_LOGIN_AFTER);
                    break;
                case 2:
                    Next(S::CONT_WAIT_NEW_PLAYER);
                    break;
                case 3:
                    Next(S::CONT_WAIT_CONTACT_LOGIN);
                    break;
                case 4:
                    Next(S::CONT_WAIT_CONTACT);
                    break;
                default:
                    break;
            }
            break;
        case S::CONT_WAIT_NEW_PLAYER:
            if (ContWaitNewPlayer()) Next(S::CONT_VAZEDAR2);
            break;
        case S::CONT_LOGIN_AFTER:
            Next(S::CONT_VAZEDAR);
            break;
        case S::CONT_VAZEDAR:
            if (ContVazedarMain()) Next(S::CONT_PURCHASE);
            break;
        case S::CONT_VAZEDAR2:
            if (ContVazedarMain()) Next(S::CONT_FADEOUT_INIT);
            break;
        case S::CONT_PURCHASE:
            if (m_Purchase->ContUpdate()) Next(S::CONT_BATTLE_RESTART);
            break;
        case S::CONT_BATTLE_RESTART:
            if (!SusDataMain::ChkSusData()) {
                Next(S::CONT_FADEOUT_INIT);
                break;
            }
            SusDataMain::ContSusDataFollow();  // whoever leaves without an answer is asked again
            Next(S::CONT_BATTLE_CONTINUE);
            break;
        case S::CONT_FADEOUT_INIT:
        case S::CONT_BATTLE_FADEOUT_START:
            m_FormTitleLogo->TitleOutStart();
            m_FadeOutFg = false;
            Next(m_StepMain == S::CONT_FADEOUT_INIT ? S::CONT_FADEOUT : S::CONT_BATTLE_FADEOUT_WAIT);
            break;
        case S::CONT_FADEOUT:
            ContFadeout(S::FINISH);
            break;
        case S::CONT_BATTLE_FADEOUT_WAIT:
            ContFadeout(S::FINISH_GOTO_BATTLE);
            break;
        case S::CONT_WAIT_CONTACT_LOGIN:
        case S::CONT_WAIT_CONTACT:
            if (m_FormTitleMenu) m_FormTitleMenu->ContContactConnect(m_StepMain);
            m_ContactConnectReq = false;
            Next(S::CONT_MENU);
            break;
        case S::CONT_MENU:
            ContMenu(count);
            break;
        case S::FINISH:
            if (count > 0) break;
            MenuMan::MenuStackNext(New<MenuBootStack>(), "Home");
            SceneHome::SkipCreateBootFlag = true;
            break;
        case S::CONT_BATTLE_CONTINUE:
            ContBattleContinue(count);
            break;
        case S::FINISH_GOTO_BATTLE:
            SusDataMain::ContSusDataSetParam();
            SceneTitle::SetBattleRestartReq();
            break;
        case S::CONT_21705_ERROR:
            if (m_Question.Cont(count, Notice(m_21705_Error)) == eUiBtnType::None) break;
            m_FormTitleLogo->SetLoadingDisp(false);
            Next(S::CONT_WAIT_TITLE_LOGO);
            break;
        default:
            break;
    }
}

// --- The title screen and the checks

void TitleMenuTitleLogo::ContInitStart() {
    ForgetPlayer();
    GameBattle::SetParamClear();
    GameUpdate::m_InitFg = false;
    GameParam::SetPersonKizunaClearAll();
    GameManager::FadeIn(0.15f);
    GameSound::Instance()->PlayBgm(eBgm::SYS_TITLE);
    GameUpdate::ObjectPool()->ReleaseAll();
    GameUiObjectPool::ReleaseAll();
    SpinePool::ReleaseAll();
    m_NewApriFg = false;
    ComImageLoad::Reset(!GameManager::LowMemoryPhone() && GameOption::LowModeFlg());
    Next(eStepMain::CONT_WAIT_TITLE_LOGO);
}

void TitleMenuTitleLogo::ContWaitTitleLogo(int32_t count) {
    m_AccountConnectReq = m_MenuReq = m_ContactConnectReq = false;
    if (count == 1) m_FormTitleLogo->TopBtnEnable();
    if (m_FormTitleLogo->GetGameStartReq()) {
        m_FormTitleLogo->SetGameStartReqClear();
        Next(eStepMain::CONT_CHECK_UUID);
    } else if (m_FormTitleLogo->GetCacheClearReq()) {
        Next(eStepMain::CONT_WAIT_CACHE_CLEAR);
    } else if (m_FormTitleLogo->GetAccountConnectReq()) {
        m_AccountConnectReq = true;
        Next(eStepMain::CONT_CHECK_UUID);
    } else if (m_FormTitleLogo->GetMenuReq()) {
        if (m_AppleFgChk) {
            StartMenu();
        } else {
            m_MenuReq = true;
            Next(eStepMain::CONT_ACCESS_FILE_VERSION);
        }
    }
}

void TitleMenuTitleLogo::StartMenu() {
    m_StepMenuReq = eStepMenu::INIT_START;
    Next(eStepMain::CONT_MENU);
}

void TitleMenuTitleLogo::ContFileVersion(int32_t count) {
    if (count == 0) {
        StartCom(m_ComFileVersionAccess);
        m_ComFileVersionAccess->SetCallPhase(m_MenuReq ? eCallPhase::MENU : eCallPhase::OTHER);
        m_NewApriFg = false;
    } else if (GameSceneBase::ChkErrorAccess()) {
        if (m_ContactConnectReq) Next(eStepMain::CONT_WAIT_CONTACT);
    } else if (m_ComFileVersionAccess->ExceptionError()) {
        ShowError(T::TITLE_DIALOG_ERROR_FILEVERSION);
    } else if (m_ComFileVersionAccess->IsReady()) {
        m_NewApriFg = m_ComFileVersionAccess->NewApriFg();
        Next(eStepMain::CONT_ACCESS_MAINTE);
    }
}

void TitleMenuTitleLogo::ContMainte(int32_t count) {
    auto& call = m_ComMainteAccess;
    if (count == 0) {
        StartCom(call);
        call->SetCallPhase(m_MenuReq ? eCallPhase::MENU : eCallPhase::OTHER);
        return;
    }
    if (!call->IsReady()) return;
    if (call->ExceptionError()) return ShowError(T::TITLE_DIALOG_ERROR_MAINTE);
    if (GameSceneBase::ChkErrorAccess()) {
        if (m_ContactConnectReq) Next(eStepMain::CONT_WAIT_CONTACT);
        return;
    }
    bool menu = std::exchange(m_MenuReq, false);
    if (call->MainteFg()) {
        Next(m_NewApriFg           ? eStepMain::CONT_WAIT_NEW_APRI_AND_MAINTE
             : m_ContactConnectReq ? eStepMain::CONT_WAIT_CONTACT
                                   : eStepMain::CONT_WAIT_MAINTE);
    } else if (m_NewApriFg || call->NewApriFg()) {
        Next(eStepMain::CONT_WAIT_NEW_APRI);
    } else {
        m_AppleFgChk = true;
        if (menu)
            StartMenu();
        else
            Next(m_AccountConnectReq   ? eStepMain::CONT_WAIT_ACCOUNT_CONNECT
                 : m_ContactConnectReq ? eStepMain::CONT_ACCESS_LOGIN
                                       : eStepMain::CONT_WAIT_OPTION_ERROR);
    }
}

void TitleMenuTitleLogo::ContNewApri(int32_t count) {
    const bool mainte = m_StepMain == eStepMain::CONT_WAIT_NEW_APRI_AND_MAINTE;
    const auto answer = m_Question.Cont(count, [mainte](GameUiDialogMain& dialog) {
        dialog.SetDispDialogButton1(eDialogSize::SIZE_S,
                                    Text(mainte ? T::ERROR_PAGE_NEW_APRI_002_AND : T::ERROR_PAGE_NEW_APRI_001_AND),
                                    Text(T::ERROR_PAGE_NEW_APRI_003_AND), "", Text(T::TITLE_CONFIRM));
    });
    if (answer == eUiBtnType::None) return;
    ComUpdate::SetOpenBrowser(GameAddress::GetApriStoreUrl());
    Next(eStepMain::CONT_WAIT_TITLE_LOGO);
}

void TitleMenuTitleLogo::ContTerms(int32_t count) {
    if (count == 0) {
        int32_t type = GameOption::ChkTermsOfServiceVer(m_ComMainteAccess->TermsVer());
        if (type == 0) return Next(eStepMain::CONT_DOWNLOAD_DATA);
        m_FormTitleLogo->SetTermsOfServiceType(type);
        m_StepServiceReq = eStepService::INIT_START;
        m_StepService = eStepService::NONE;
        return;
    }
    switch (ContWaitTermsOfService()) {
        case 1:
            m_FormTitleLogo->SetGameStartReqClear();
            GameUpdate::SetAdjustRequest(GameUpdate::eAdjustType::AGREE_TO_TERMS);
            Next(eStepMain::CONT_DOWNLOAD_DATA);
            break;
        case 2:
            Next(eStepMain::CONT_WAIT_TITLE_LOGO);
            break;
        default:
            break;
    }
}

// --- The calls that others wait for as well

int32_t TitleMenuTitleLogo::ContLoginUpdate(int32_t count) {
    if (count == 0) {
        StartCom(m_ComLoginAccess);
        return 0;
    }
    if (!m_ComLoginAccess->IsReady()) return 0;
    bool none = m_ComLoginAccess->NewPlayerFg() || m_ComLoginAccess->LoginIdLess();
    if (GameSceneBase::ChkErrorAccess()) return m_ContactConnectReq ? 4 : 0;  // it has failed
    return (m_ContactConnectReq ? 3 : 1) + none;
}

bool TitleMenuTitleLogo::ContPasswardAccess(int32_t count, int32_t& errorCode) {
    if (count == 0) {
        StartCom(m_ComCustomerPwdAccess);
        return false;
    }
    errorCode = m_ComCustomerPwdAccess->ErrorCode();
    return m_ComCustomerPwdAccess->IsReady() && !GameSceneBase::ChkErrorAccess();
}

int32_t TitleMenuTitleLogo::ContAccountConnectAccess(int32_t count, int32_t& errorCode) {
    errorCode = 0;
    if (count == 0) {
        StartCom(m_ComInterlockAccess);
        m_ComInterlockAccess->SetCallScene(TitleComInterlockAccess::eCallScene::TITLE);
        return 0;
    }
    if (!m_ComInterlockAccess->IsReady() || GameSceneBase::ChkErrorAccess()) return 0;
    if (!m_ComInterlockAccess->AccountFailedFg()) return 1;
    errorCode = m_ComInterlockAccess->ErrorCode();
    return 2;
}

// --- The way out

void TitleMenuTitleLogo::ContFadeout(eStepMain next) {
    if (!m_FadeOutFg) {
        if (!m_FormTitleLogo->TitleOutEnd()) return;
        m_FadeOutFg = true;
        GameManager::FadeOut(0.15f);
        GameSound::Instance()->StopBgmFadeout(0.25f);
        if (auto* exit = GameManager::GameExitDialog(); exit && exit->ChkDialogDisp()) exit->DialogClose();
    } else if (GameManager::IsFadeOut()) {
        Next(next);
    }
}

void TitleMenuTitleLogo::ContBattleContinue(int32_t count) {
    const auto answer = m_Question.Cont(count, [](GameUiDialogMain& dialog) {
        ShowQuestion(
            {.size = eDialogSize::SIZE_M, .text = ComMes(common_ResumeBattle), .header = Text(T::TITLE_CONFIRM)});
        dialog.AndroidBackKeyBtn = eUiBtnType::Scr;  // no answer: that fight would be gone
    });
    switch (answer) {
        case eUiBtnType::None:
            break;
        case eUiBtnType::Scr:
            Next(eStepMain::CONT_WAIT_TITLE_LOGO);
            break;
        case eUiBtnType::Yes:
            Next(eStepMain::CONT_BATTLE_FADEOUT_START);
            break;
        default:
            SusDataMain::ContSusDataSetCancel();
            SusDataMain::ContSusDataDelete();
            GameBattle::m_SuspensionContinueNum = 0;
            Next(eStepMain::CONT_FADEOUT_INIT);
    }
}

void TitleMenuTitleLogo::ContMenu(int32_t) {
    if (ContTitleMenu()) return Next(eStepMain::CONT_WAIT_TITLE_LOGO);
    if (!m_FormTitleMenu || !m_FormTitleMenu->GetContactConnectReq()) return;
    m_ContactConnectReq = true;
    Next(HasStoragePermission() ? eStepMain::CONT_CHECK_UUID : eStepMain::CONT_WAIT_CONTACT);
}
