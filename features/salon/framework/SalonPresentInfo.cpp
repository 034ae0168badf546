/*
 * Moves a released present in a straight line back to m_HomePos, a step per frame, until it
 * arrives.
 */
#include "features/salon/framework/SalonPresentInfo.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

void SalonPresentInfo::Update() {
    if (!m_RetPos) return;
    const Vec3 now = Owner()->LocalPosition();
    const float dx = m_HomePos.x - now.x, dy = m_HomePos.y - now.y;
    const float distance = std::sqrt(dx * dx + dy * dy), step = SPEED * Clock::FrameSeconds();
    // At 1/60 s a step is 50 units: from 120 away it goes to 70, 20, then home. The zero test
    // prevents a division by zero.
    const bool home = distance == 0 || (step >= 0 && distance <= step);
    Owner()->SetLocalPosition(home ? Vec3(m_HomePos.x, m_HomePos.y, 0)
                                   : Vec3(now.x + dx / distance * step, now.y + dy / distance * step, 0));
    if (home) m_RetPos = false;
}
