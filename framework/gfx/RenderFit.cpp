#include "framework/gfx/RenderFit.h"

#include "framework/sys/SystemManager.h"

RenderFit RenderFit::Now() {
    RenderFit fit;
    Vec2 screen = SystemManager::ScreenSize, base = SystemManager::BaseScreenSize;
    if (screen.x <= 0 || screen.y <= 0) return fit;
    float aspect = SystemManager::BaseAspect;
    if (SystemManager::ScreenAspect < aspect) {
        fit.scale = base.x / screen.x;
        fit.offset.y = std::abs(screen.y - screen.x / aspect) * 0.5f * fit.scale;
    } else {
        fit.scale = base.y / screen.y;
        fit.offset.x = std::abs(screen.x - screen.y * aspect) * 0.5f * fit.scale;
    }
    fit.rect = {-fit.offset.x, -fit.offset.y, base.x + 2 * fit.offset.x, base.y + 2 * fit.offset.y};
    return fit;
}
