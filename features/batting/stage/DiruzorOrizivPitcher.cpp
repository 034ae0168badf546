/*
 * Plays the pitcher's drawings and reports when the ball leaves his hand. Prepare and Play merely
 * leave requests; Update turns them into modes. A new play during a running one passes through
 * StopForPrepare, where the clock is reset, and Prepare before it starts.
 */
#include "features/batting/stage/DiruzorOrizivPitcher.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/render/Renderer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/stage/DiruzorOrizivModelResource.h"

using Pitcher = DiruzorOrizivPitcher;

namespace {
constexpr float A_SECOND = 30;
}

void Pitcher::Start() {
    auto* atlas = DiruzorOrizivMgr::ModelResource()->m_PitcherSpriteAtlas.Get();
    m_SpriteCount = atlas->ChildCount();
    for (int32_t frame = 0; frame < m_SpriteCount; ++frame) {
        // Names run from pitcher_0000. A child without a picture leaves a gap in the map, and Show
        // then keeps the drawing before it.
        auto* sprite = atlas->FindChild("pitcher_" + ToTextPadded(frame, 4));
        if (auto* picture = sprite ? sprite->Get<Renderer>() : nullptr)
            spriteList[frame] = picture->m_SharedMaterials[0]->MainTexture();
    }
    Show(0);
}
void Pitcher::Show(int32_t frame) {
    const auto sprite = spriteList.find(frame);
    if (m_Pitcher && sprite != spriteList.end()) m_Pitcher->FirstMaterial()->SetMainTexture(sprite->second);
}

void Pitcher::Prepare() {
    if (!Instance()) return;
    // Prepare and Play each cancel the other's request, so the later call wins.
    Instance()->m_PlayReq = false, Instance()->m_StopReq = true;
    Instance()->Show(0);
}
void Pitcher::Play() {
    if (!Instance()) return;
    Instance()->m_PlayReq = true;
    Instance()->m_StopReq = Instance()->m_IsThrowTiming = false;
}
float Pitcher::UntilThrow() const {
    // The full wait is 62 / 30, about 2.07 s; one second into the play 1.07 s remain. After the
    // throw the result is negative.
    return THROW_TIMING_FRAME_NUM / A_SECOND - (m_Mode == eMode::Play ? m_TotalTime : 0);
}

void Pitcher::Update() {
    switch (m_Mode) {
        case eMode::StopForPrepare:
            m_Mode = eMode::Prepare;
            m_SpriteIndex = 0, m_TotalTime = 0;
            return;
        case eMode::Prepare:
            if (!m_PlayReq) return;
            m_PlayReq = m_StopReq = m_IsThrowTiming = false;
            m_Mode = eMode::Play;
            return;
        default:
            break;
    }
    // The play request is left standing here, because Prepare needs it to start the new play.
    if (m_PlayReq || std::exchange(m_StopReq, false)) {
        m_Mode = eMode::StopForPrepare;
        return;
    }
    m_TotalTime += Clock::FrameSeconds();
    const auto frame = static_cast<int32_t>(m_TotalTime * A_SECOND);
    // The last drawing still shows in this frame: with 90 drawings, 3 s gives frame 90 and shows
    // 89.
    if (frame >= m_SpriteCount) m_Mode = eMode::StopForPrepare;
    const int32_t shown = std::min(frame, m_SpriteCount - 1);
    // A long frame can jump over the exact drawing, so later ones count too. The throw needs at
    // least 63 drawings.
    if (shown >= THROW_TIMING_FRAME_NUM) m_IsThrowTiming = true;
    // The texture is changed only when the drawing differs from the last one.
    if (std::exchange(m_SpriteIndex, shown) != shown) Show(shown);
}
