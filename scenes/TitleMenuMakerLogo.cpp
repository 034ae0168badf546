#include "scenes/TitleMenuMakerLogo.h"

#include "assets/GameSound.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "framework/screen/MenuMan.h"
#include "framework/screen/TakeStep.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/TitleMenuStackBase.h"
#include "ui/GameUiContDialog.h"
#include "ui/InputManager.h"

TitleResStartup::TitleResStartup(const char* path) : m_Path(path) { JobAdd(&TitleResStartup::CallbackLayoutInitAll); }

void TitleResStartup::CallbackLayoutInitAll() {
    if (m_StepInit == eStepInit::START) {
        m_UiObject = GameUiObject::Create(m_Path, GameUiObject::eCanvasType::UI);
        m_UiObject->SetActive(true);
        m_StepInit = eStepInit::WAIT;
    } else if (m_StepInit == eStepInit::WAIT && m_UiObject->ChkInitLayout()) {
        m_StepInit = eStepInit::COMPLETE;
    }
}
void TitleResStartup::Destroy() {
    if (m_UiObject) std::exchange(m_UiObject, nullptr)->SetRelease();
    ResBase::Destroy();
}
bool TitleResCaution::IsReady() {
    if (!TitleResStartup::IsReady()) return false;
    if (m_UiObject) m_UiObject->SetText(0, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CAUTION_TEXT));
    return true;
}

void TitleMenuMakerLogo::FormInsert() {
    JobAdd(&TitleMenuMakerLogo::CallbackContUpdate);
    m_FormMakerLogo = FormCreate<TitleFormMakerLogo>();
    m_FormMakerLogo->SetResBase(m_ResMakerLogo);
    m_StepMainReq = eStepMain::INIT_START;
}

void TitleMenuMakerLogo::CallbackContUpdate() {
    if (TakeStep(m_StepMain, m_StepMainReq, m_CntStepMain) == 0) m_SecStepMain = 0;
    m_SecStepMain += GameUpdate::GetFrameSec();
    if (ContStep()) m_StepMainReq = static_cast<eStepMain>(m_StepMain + 1);
}

bool TitleMenuMakerLogo::ContFadeout() {
    if (m_CntStepMain == 0) GameManager::FadeOut(LOGO_FADE_OUT_SEC);
    return GameManager::IsFadeOut();
}

bool TitleMenuMakerLogo::ContStep() {
    constexpr auto LOGO = GameSound::AcbType::VORN_LOGO;
    auto* sound = GameSound::Instance();
    switch (m_StepMain) {
        case eStepMain::INIT_START:
            sound->LoadAcb(LOGO, GameSound::SoundCategory::VORNLOGO, true);
            return true;
        case eStepMain::CONT_WAIT_BEFORE:
            if (!GameUiContDialog::ContLayoutInitAll() || m_SecStepMain < LOGO_BEFORE_SEC) return false;
            if (!sound->IsReadyAcb(LOGO) && m_SecStepMain < SOUND_MAX_SEC) return false;
            if (sound->IsReadyAcb(LOGO))
                sound->PlayAcbSe(LOGO, "attack", static_cast<float>(GameOption::m_VolSe) * 0.01f);
            GameManager::FadeIn(LOGO_FADE_IN_SEC);
            return true;
        case eStepMain::CONT_WAIT:
            return m_SecStepMain > LOGO_DISP_MAX_SEC;
        case eStepMain::CONT_FADEOUT:
        case eStepMain::CONT_CAU_FADEOUT:
            return ContFadeout();
        case eStepMain::CONT_WAIT_AFTER:
            if (m_SecStepMain < LOGO_AFTER_SEC) return false;
            sound->UnloadAcb(LOGO);
            return true;
        case eStepMain::INIT_CAUTION:
            if (m_CntStepMain == 0) {
                m_ResMakerLogo->m_UiObject->SetActive(false);
                m_ResCaution = ResCreate<TitleResCaution>();
            }
            if (!m_ResCaution->IsReady()) return false;
            m_FormCaution = FormCreate<TitleFormCaution>();
            m_FormCaution->SetResBase(m_ResCaution);
            return true;
        case eStepMain::CONT_CAU_FADEIN:
            if (m_CntStepMain == 0) GameManager::FadeIn(LOGO_FADE_IN_SEC);
            return GameManager::IsFading() || !GameManager::IsFadeOut();
        case eStepMain::CONT_CAU_WAIT:
            return InputManager::touchCount() >= 1;
        case eStepMain::FINISH:
            if (m_CntStepMain == 0) MenuMan::MenuStackNext(New<TitleMenuStackTitleLogo>());
            return false;
        default:
            return false;
    }
}
