// The small step machines inside the title's steps.
#include "assets/ComAssetBundle.h"
#include "assets/GameSound.h"
#include "assets/GameSoundMan.h"
#include "assets/SecretlyDownload.h"
#include "data/master/GameParamLoad.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "framework/screen/TakeStep.h"
#include "game/GameUpdate.h"
#include "platform/AtomManager.h"
#include "presentation/EffectManager.h"
#include "scenes/TitleFormTitleLogo.h"
#include "scenes/TitleFormTitleMenu.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "story/GameTuto.h"
#include "ui/ComKeyboard.h"

using T = GameTextData::eTextNo;

namespace {
std::string Text(int32_t text) { return GameTextData::GetTextData(text); }

Question Notice(const std::string& text, eDialogSize size = eDialogSize::SIZE_S) {
    return {.size = size, .text = text, .buttons = eAsk::OK, .header = Text(T::TITLE_CONFIRM)};
}
}  // namespace

int32_t TitleMenuTitleLogo::ContWaitTermsOfService() {
    TakeStep(m_StepService, m_StepServiceReq, m_CntStepService);
    using Form = TitleFormTitleLogo;
    switch (m_StepService) {
        case eStepService::INIT_START:
            m_StepServiceReq = eStepService::CONT_WAIT_DIALOG;
            break;
        case eStepService::CONT_WAIT_DIALOG:
            switch (m_FormTitleLogo->GetTerms1BtnType()) {
                case Form::eTerms1BtnType::AGREE:
                    m_StepServiceReq = eStepService::FINISH_NEXT;
                    break;
                case Form::eTerms1BtnType::NOT_AGREE:
                    m_StepServiceReq = eStepService::INIT_RETRY;
                    break;
                default:
                    break;
            }
            break;
        case eStepService::INIT_RETRY:
            m_StepServiceReq = eStepService::CONT_WAIT_RETRY;
            break;
        case eStepService::CONT_WAIT_RETRY:
            switch (m_FormTitleLogo->GetTerms2BtnType()) {
                case Form::eTerms2BtnType::RETRY:
                    m_StepServiceReq = eStepService::INIT_START;
                    break;
                case Form::eTerms2BtnType::TITLE:
                    m_StepServiceReq = eStepService::FINISH_BACK;
                    break;
                default:
                    break;
            }
            break;
        case eStepService::FINISH_NEXT:
            GameOption::SetTermsOfServiceVer(m_ComMainteAccess->TermsVer());
            m_StepServiceReq = eStepService::NONE;
            return 1;
        case eStepService::FINISH_BACK:
            m_StepServiceReq = eStepService::NONE;
            return 2;
        default:
            break;
    }
    return 0;
}

bool TitleMenuTitleLogo::ContCacheClear() {
    auto next = [&](eStepCacheClear step) { m_StepCacheClearReq = step; };
    if (m_CntStepMain == 0) {
        m_StepCacheClear = eStepCacheClear::NONE;
        next(eStepCacheClear::CONT_WAIT_DIALOG);
    }
    int32_t count = TakeStep(m_StepCacheClear, m_StepCacheClearReq, m_CntStepCacheClear);
    auto* sound = GameSound::Instance();
    switch (m_StepCacheClear) {
        case eStepCacheClear::CONT_WAIT_DIALOG: {
            const auto pressed = m_Question.Cont(count, [](GameUiDialogMain& dialog) {
                dialog.SetDispDialogButton2(eDialogSize::SIZE_M, Text(T::CACHE_CLEAR_001), Text(T::TITLE_BTN_YES),
                                            Text(T::TITLE_BTN_NO), "", Text(T::TITLE_CONFIRM));
                dialog.AndroidBackKeyBtn = eUiBtnType::Btn02;
            });
            if (pressed != eUiBtnType::None)
                next(pressed == eUiBtnType::Btn01 ? eStepCacheClear::INIT_CRI_STOP : eStepCacheClear::FINISH);
            break;
        }
        case eStepCacheClear::INIT_CRI_STOP:
            sound->StopBgm();
            next(eStepCacheClear::CONT_CRI_STOP);
            break;
        case eStepCacheClear::CONT_CRI_STOP:
            if (sound->ChkBgmFadeout()) next(eStepCacheClear::CONT_CRI_STOP2);
            break;
        case eStepCacheClear::CONT_CRI_STOP2:
            if (count < 11) break;
            if (auto* manager = GameSoundMan::Instance()) manager->UnloadBgmAll();
            next(eStepCacheClear::INIT_CLEAR_START);
            break;
        case eStepCacheClear::INIT_CLEAR_START:
            GameUpdate::Instance()->ContCleanCacheAll();
            m_CacheCleared = !GameUpdate::Instance()->ChkFileIoError();
            next(eStepCacheClear::CONT_AFTER_DIALOG);
            break;
        case eStepCacheClear::CONT_AFTER_DIALOG:
            if (m_Question.Cont(count,
                                Notice(Text(m_CacheCleared ? T::CACHE_CLEAR_002 : T::TITLE_CASHDELETE_ERROE_TEXT))) !=
                eUiBtnType::None)
                next(eStepCacheClear::CONT_BGM_RESTART);
            break;
        case eStepCacheClear::CONT_BGM_RESTART:
            sound->PlayBgm(eBgm::SYS_TITLE);
            next(eStepCacheClear::FINISH);
            break;
        case eStepCacheClear::FINISH:
            return true;
        default:
            break;
    }
    return false;
}

void TitleMenuTitleLogo::ContMainteUpdate() {
    if (m_CntStepMain == 0) {
        m_StepMainte = eStepMainte::NONE;
        m_StepMainteReq = eStepMainte::CONT_WAIT_DIALOG;
    }
    const int32_t count = TakeStep(m_StepMainte, m_StepMainteReq, m_CntStepMainte);
    const std::string &told = GameNetPostBase::MainteMessage(), &page = GameNetPostBase::MainteUrl();
    std::string text = told.empty() ? Text(T::MAINTE_ERROR_DIALOG) : told;
    switch (m_StepMainte) {
        case eStepMainte::CONT_WAIT_DIALOG: {
            const auto pressed = m_Question.Cont(count, [&](GameUiDialogMain& dialog) {
                if (page.empty())
                    dialog.SetDispDialogButton1(eDialogSize::SIZE_S, text, Text(T::MAINTE_BUTTON_002), "",
                                                Text(T::TITLE_CONFIRM));
                else
                    dialog.SetDispDialogButton2(eDialogSize::SIZE_S, text, Text(T::MAINTE_BUTTON_001),
                                                Text(T::MAINTE_BUTTON_002), "", Text(T::TITLE_CONFIRM));
            });
            if (pressed == eUiBtnType::None) break;
            if (!page.empty() && pressed == eUiBtnType::Btn01) ComUpdate::SetOpenBrowser(page);
            m_StepMainteReq = eStepMainte::FINISH;
            break;
        }
        case eStepMainte::FINISH:
            m_StepMainte = m_StepMainteReq = eStepMainte::NONE;
            Next(eStepMain::CONT_WAIT_TITLE_LOGO);
            break;
        default:
            break;
    }
}

bool TitleMenuTitleLogo::ContDownloadData() {
    if (m_CntStepMain == 0) m_StepDataDownload = eStepDataDownload::STORAGE_CHECK_START;
    // What is there already takes no frame of its own.
    for (auto before = eStepDataDownload::NONE; before != m_StepDataDownload;) {
        before = m_StepDataDownload;
        if (ContDownloadStep()) return true;
    }
    return false;
}

bool TitleMenuTitleLogo::ContDownloadStep() {
    auto* sound = GameSound::Instance();
    auto* background = SecretlyDownload::Instance();
    switch (m_StepDataDownload) {
        case eStepDataDownload::STORAGE_CHECK_START: {
            ComAssetBundle::ResetDownloadStep();
            m_NowLoadingFg = false;
            bool low = FreeSpaceMiB(Folders().cache) <= STORAGE_SIZE;
            if (low)
                Ask(Notice(Text(T::TITLE_DIALOG_ERROR_STORAGESIZE), eDialogSize::SIZE_M), this,
                    [this] { m_StepDataDownload = eStepDataDownload::BINARY; });
            m_StepDataDownload = low ? eStepDataDownload::STORAGE_CHECK_WAIT : eStepDataDownload::BINARY;
            break;
        }
        case eStepDataDownload::BINARY:
            if (GameParamLoad::ContLoadFileAll())
                m_StepDataDownload = eStepDataDownload::EFFECT;
            else if (!std::exchange(m_NowLoadingFg, true))
                m_FormTitleLogo->SetLoadingDisp(true);
            break;
        case eStepDataDownload::EFFECT:
            if (!EffectManager::InitEffectParamAll()) break;
            sound->UnloadAcb(GameSound::AcbType::BTL);
            sound->LoadSeDataBattle();
            m_StepDataDownload = eStepDataDownload::BTL_SE;
            break;
        case eStepDataDownload::BTL_SE:
            if (!sound->IsReadyAcb(GameSound::AcbType::BTL)) break;
            if (background && SecretlyDownload::FirstDownload()) {
                background->DownloadStart("dl_title");
                m_StepDataDownload = eStepDataDownload::DOWNLOAD;
            } else {
                m_FormTitleLogo->SetLoadingDisp(false);
                m_StepDataDownload = eStepDataDownload::FINISH;
            }
            break;
        case eStepDataDownload::DOWNLOAD:
            if (!background->IsDownloadIdle()) break;
            m_FormTitleLogo->SetLoadingDisp(false);
            m_StepDataDownload = eStepDataDownload::FINISH;
            break;
        case eStepDataDownload::FINISH:
            return true;
        default:
            break;
    }
    return false;
}

// --- A new player

std::string TitleMenuTitleLogo::PlayerName() const {
    return m_PlayerName.empty() ? Text(T::INPUT_DIALOG_DEFAULT_NAME) : m_PlayerName;
}

void TitleMenuTitleLogo::OpenNameKeyboard() {
    auto* keyboard = ComKeyboard::Instance();
    keyboard->Open(GameUpdate::GetCanvasOver(), m_PlayerName, ComKeyboard::eHeaderType::INPUT_NAME,
                   Late(this, &TitleMenuTitleLogo::CallbackKeyboardEvent), PLAYER_NAME_CHARA_MAX, true, -1,
                   ComKeyboard::eKeyboardType::Default, Text(T::INPUT_DIALOG_COMMENT_PLAYER_NAME),
                   Text(T::INPUT_DIALOG_HEADER_PLAYER_NAME));
    keyboard->SetPlaceholderText(Text(T::INPUT_DIALOG_DEFAULT_NAME));
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
}

void TitleMenuTitleLogo::CallbackKeyboardEvent(const ComKeyboardEventArgs& args) {
    if (!args.Canceled) m_PlayerName = args.Text;
    m_StepNewPlayerReq = args.Canceled ? eStepNewPlayer::FINISH_CANCEL : eStepNewPlayer::CONT_WAIT_NAME_CONFIRM;
}

bool TitleMenuTitleLogo::ContWaitNewPlayer() {
    int32_t count = TakeStep(m_StepNewPlayer, m_StepNewPlayerReq, m_CntStepNewPlayer);
    auto next = [&](eStepNewPlayer step) { m_StepNewPlayerReq = step; };
    switch (m_StepNewPlayer) {
        case eStepNewPlayer::INIT_START:
            next(eStepNewPlayer::CONT_WAIT_INPUT);
            break;
        case eStepNewPlayer::CONT_WAIT_INPUT:
            if (count == 0) OpenNameKeyboard();
            break;
        case eStepNewPlayer::CONT_WAIT_NAME_CONFIRM: {
            auto pressed = m_Question.Cont(count, [&](GameUiDialogMain& dialog) {
                dialog.SetDispDialogButton2(eDialogSize::SIZE_S, ComMes(common_NameConfirm, {PlayerName()}),
                                            Text(T::TITLE_BTN_YES), Text(T::TITLE_BTN_NO), "", "img_c_win_hd_01");
            });
            if (pressed == eUiBtnType::None) break;
            std::string name = PlayerName();
            if (pressed != eUiBtnType::Btn01)
                next(eStepNewPlayer::CONT_WAIT_INPUT);
            else if (GameNgWord::ChkNgWord(name, GameNgWord::eSearchType::CHECK_NAME))
                next(eStepNewPlayer::CONT_WAIT_NAME_OUT);
            else
                next(eStepNewPlayer::CONT_ACCESS_NEW_PLAYER);
            break;
        }
        case eStepNewPlayer::CONT_WAIT_NAME_OUT:
            if (m_Question.Cont(count, Notice(ComMes(common_Login002, {PlayerName()}))) != eUiBtnType::None)
                next(eStepNewPlayer::CONT_WAIT_INPUT);
            break;
        case eStepNewPlayer::CONT_ACCESS_NEW_PLAYER:
            if (count == 0) {
                StartCom(m_ComNewPlayerAccess);
                m_ComNewPlayerAccess->SetSendData(PlayerName());
            } else if (m_ComNewPlayerAccess->IsReady()) {
                if (m_ComNewPlayerAccess->NgWordFg()) {
                    next(eStepNewPlayer::CONT_WAIT_NAME_OUT);
                    break;
                }
                GameUpdate::SetAdjustRequestUserLogin(GameUpdate::eAdjustType::USER_REGIST,
                                                      std::to_string(GameUser::m_UserId));
                next(eStepNewPlayer::CONT_ACCESS_GET_TUTO);
            }
            break;
        case eStepNewPlayer::CONT_ACCESS_GET_TUTO:
            if (count == 0)
                StartCom(m_ComGetTutorialAccess);
            else if (m_ComGetTutorialAccess->IsReady())
                next(eStepNewPlayer::CONT_ACCESS_SET_TUTO);
            break;
        case eStepNewPlayer::CONT_ACCESS_SET_TUTO: {
            auto* tutorial = GameTuto::Instance();
            bool asked = count > 0 || tutorial->SetClearAccessReq(GameTuto::eTutoDef::STEP_TUTO_FLAG112, true);
            if (!asked || (count > 0 && tutorial->ChkClearAccessComp())) next(eStepNewPlayer::FINISH);
            break;
        }
        case eStepNewPlayer::FINISH:
            // The panel is gone; the next one starts with the common text again.
            next(eStepNewPlayer::INIT_START);
            return true;
        case eStepNewPlayer::FINISH_CANCEL:
            next(eStepNewPlayer::INIT_START);
            Next(eStepMain::CONT_WAIT_TITLE_LOGO);
            break;
        default:
            break;
    }
    return false;
}

// --- The title's menu

bool TitleMenuTitleLogo::ContTitleMenu() {
    TakeStep(m_StepMenu, m_StepMenuReq, m_CntStepMenu);
    switch (m_StepMenu) {
        case eStepMenu::INIT_START:
            m_ResTitleMenu = ResCreate<TitleResMenu>()->Setup();
            m_StepMenuReq = eStepMenu::INIT_WAIT;
            break;
        case eStepMenu::INIT_WAIT:
            if (!m_ResTitleMenu->IsReady()) break;
            m_FormTitleMenu = FormCreate<TitleFormTitleMenu>()->SetResBase(m_ResTitleMenu);
            m_FormTitleMenu->SetIsMainte(m_ComMainteAccess && m_ComMainteAccess->MainteFg());
            m_StepMenuReq = eStepMenu::CONT_WAIT;
            break;
        case eStepMenu::CONT_WAIT:
            if (!m_FormTitleMenu->IsEnd()) break;
            FormRemove(m_FormTitleMenu);
            ResRemove(m_ResTitleMenu);
            m_FormTitleMenu = nullptr;
            m_ResTitleMenu = nullptr;
            m_StepMenuReq = eStepMenu::FINISH;
            break;
        case eStepMenu::FINISH:
            m_StepMenu = eStepMenu::NONE;
            return true;
        default:
            break;
    }
    return false;
}

// --- The reward behind the link that launched the game

bool TitleMenuTitleLogo::ContVazedarMain() {
    if (m_CntStepMain == 0) {
        m_StepVazedar = eStepVazedar::NONE;
        m_StepVazedarReq = eStepVazedar::INIT_START;
    }
    int32_t count = TakeStep(m_StepVazedar, m_StepVazedarReq, m_CntStepVazedar);
    auto next = [&](eStepVazedar step) { m_StepVazedarReq = step; };
    switch (m_StepVazedar) {
        case eStepVazedar::INIT_START:
            m_UrlScheme = AtomManager::Instance()->GetURLScheme();
            if (m_UrlScheme.empty()) return true;
            next(eStepVazedar::INIT_ACCESS_START);
            break;
        case eStepVazedar::INIT_ACCESS_START:
            m_ErrorCode = 0;
            StartCom(m_ComVazedarAccess);
            m_ComVazedarAccess->SetSendData(m_UrlScheme, this);
            next(eStepVazedar::CONT_ACCESS_WAIT);
            break;
        case eStepVazedar::CONT_ACCESS_WAIT:
            if (m_ComVazedarAccess->IsReady())
                next(m_ErrorCode ? eStepVazedar::CONT_DIALOG_WAIT : eStepVazedar::COMPLETE);
            break;
        case eStepVazedar::CONT_DIALOG_WAIT:
            if (m_Question.Cont(count, Notice(m_ErrorCode == -10121 ? ComMes(common_SerialFailed, {"10121"})
                                              : m_ErrorCode == -22502
                                                  ? ComMes(common_SerialUsed)
                                                  : GameMessage::GetComErrorCodeMes(m_ErrorCode))) != eUiBtnType::None)
                next(eStepVazedar::COMPLETE);
            break;
        case eStepVazedar::COMPLETE:
            AtomManager::Instance()->EraseURLScheme(m_UrlScheme);
            return true;
        default:
            break;
    }
    return false;
}
