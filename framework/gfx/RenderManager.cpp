#include "framework/gfx/RenderManager.h"

#include <cmath>

#include "engine/device/Device.h"
#include "framework/sys/SystemManager.h"

void ScreenFit::Update() {
    using S = SystemManager;
    Vec2 screen = S::ScreenSize, base = S::BaseScreenSize;
    if (screen.x <= 0 || screen.y <= 0) return;
    if (S::ScreenAspect < S::BaseAspect) {
        renderingScale = S::AdjustInvScale.x;
        offset = {0, std::abs(screen.y - screen.x / S::BaseAspect) * 0.5f * renderingScale};
    } else {
        renderingScale = S::AdjustInvScale.y;
        offset = {std::abs(screen.x - screen.y * S::BaseAspect) * 0.5f * renderingScale, 0};
    }
    renderingRect = {-offset.x, -offset.y, base.x + 2 * offset.x, base.y + 2 * offset.y};
}

Vec3 ScreenFit::EngineToBase(Vec2 engine) const { return ToBase({engine.x, SystemManager::ScreenSize.y - engine.y}); }

Rect ScreenFit::ToScreen(const Rect& base) const {
    Vec3 from = ToScreen(base.Position()), to = ToScreen(base.Position() + base.Size());
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

void RenderManager::Create(const std::string& name) { SystemManager::AddToSystemGroup(MakeKept(name)->Owner()); }

void RenderManager::Awake() {
    if (!CheckInstance()) return;
    startWidth = Screen::Width();
    startHeight = Screen::Height();
    UpdateParameter();
}

void RenderManager::ChangeResolution(int32_t width, int32_t height, int32_t) { Screen::SetResolution(width, height); }
