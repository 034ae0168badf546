#include "ui/ComMenuBase.h"

#include "features/gvg/GvGBtlStateContext.h"
#include "game/GameManager.h"
#include "ui/GameUiLoadingMain.h"

bool ComMenuBase::UpdateMain() {
    if (m_BaseStep != m_BaseStepReq) {
        m_BaseStep = m_BaseStepReq;
        m_CntBaseStep = -1;
    }
    if (m_CntBaseStep < INT32_MAX) ++m_CntBaseStep;
    switch (m_BaseStep) {
        case eBaseStep::INIT_ALL:
            InitAll();
            break;
        case eBaseStep::CONT_ACCESS_START:
            ContAccessStart();
            break;
        case eBaseStep::CONT_LOAD_MAIN:
            ContLoadMain();
            break;
        case eBaseStep::INIT_START:
            ContInitStart(true);
            m_InitFirstFg = true;
            break;
        case eBaseStep::CONT_MAIN:
            ContMain();
            break;
        case eBaseStep::INIT_FADEOUT_START1:
            InitFadeoutStart();
            break;
        case eBaseStep::CONT_RELEASE:
            ContRelease();
            m_InitFirstFg = false;
            break;
        case eBaseStep::INIT_FADEOUT_START2:
            InitFadeoutStartNotRelease();
            break;
        case eBaseStep::END_ALL:
        case eBaseStep::END_ALL2:
            m_BaseStep == eBaseStep::END_ALL ? EndAll() : EndAllNotRelease();
            SetStepReq(eBaseStep::INIT_ALL);
            return true;
        default:
            break;
    }
    return false;
}

void ComMenuBase::ContInitStart(bool fadein) {
    if (fadein && GameManager::IsFadeAll()) GameManager::FadeIn();
    SetStepNext();
}

void ComMenuBase::InitFadeoutStart() {
    bool gvg = GvGBtlStateContext::IsPlayingGvG();
    if (m_CntBaseStep == 0) {
        if (gvg)
            GameUiLoadingMain::Instance()->SetLoadingBgStart(SceneHomeTypes::SceneTab::SCENE_GVG_BTL,
                                                             GvGBtlStateContext::Instance()->BgTexNo(), false, true);
        else
            GameManager::FadeOut();
    }
    if (gvg || GameManager::IsFadeOut()) SetStepNext();
}

void ComMenuBase::InitFadeoutStartNotRelease() {
    if (m_CntBaseStep == 0) GameManager::FadeOut();
    if (GameManager::IsFadeOut()) SetStepNext();
}
