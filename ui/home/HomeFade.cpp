#include "ui/home/HomeFade.h"

#include "engine/scene/SceneObject.h"
#include "ui/GameUiObject.h"

void HomeFade::Initialize() {
    if (m_FadeLayout) return;
    m_FadeLayout =
        GameUiObject::Create("Layout/res_bg/root_res_bg_0000000_layout_root", GameUiObject::eCanvasType::NONE, true);
    m_FadeLayout->SetCallbackInitLayout([](auto&&...) {
        if (!m_FadeLayout) return;
        m_FadeLayout->SetInOutLayer("root_res_bg_0000000_set_res_bg_0000000");
        m_FadeLayout->SetInOutAnimReq("e_02", "e_02");
        m_FadeLayout->SetCanvasType(GameUiObject::eCanvasType::OVER);
    });
    m_FadeLayout->SetCallbackUpdate([](auto&&...) {
        if (!m_FadeLayout) return;
        m_FadeLayout->Root()->SetSiblingIndex(0);
        if (m_ReqFadeMode == eRequestMode::OUT_REQ)
            FadeOut();
        else if (m_ReqFadeMode == eRequestMode::IN_REQ)
            FadeIn();
    });
}

void HomeFade::Release() {
    if (!IsReady()) return;
    std::exchange(m_FadeLayout, nullptr)->SetRelease();
    m_NowFadeMode = false;
    m_ReqFadeMode = eRequestMode::NONE;
    m_BarsOff.Set(false);
}

bool HomeFade::IsReady() { return m_FadeLayout && m_FadeLayout->ChkInitLayout(); }
bool HomeFade::IsFading() { return IsReady() && m_FadeLayout->ChkInOutAnimPlayingAll(); }
bool HomeFade::IsDispFade() { return IsReady() && !IsFading() && m_NowFadeMode; }

void HomeFade::FadeIn() {
    m_ReqFadeMode = eRequestMode::IN_REQ;
    if (m_NowFadeMode || !IsReady()) return;
    m_NowFadeMode = true;
    m_ReqFadeMode = eRequestMode::NONE;
    m_FadeLayout->SetInOutAnimReq("s_00", "e_00");
    m_BarsOff.Set(true);
}

void HomeFade::FadeOut() {
    m_ReqFadeMode = eRequestMode::OUT_REQ;
    if (!m_NowFadeMode || !IsReady()) return;
    m_NowFadeMode = false;
    m_ReqFadeMode = eRequestMode::NONE;
    m_FadeLayout->SetInOutAnimReq("s_02", "e_02");
    m_BarsOff.Set(false);
}
