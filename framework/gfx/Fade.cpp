#include "framework/gfx/Fade.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "framework/sys/SystemManager.h"

void Fade::Awake() {
    // Far from everything else, so that only its own camera sees it.
    Owner()->SetLocalPosition({0, 100000, 0});
    Owner()->SetLayer(SystemConst::Layer::UserFade);
    meshRenderer = Owner()->Add<MeshRenderer>([](MeshRenderer& quad) {
        quad.m_Mesh = Mesh::Quad();
        quad.m_SharedMaterials = {std::make_shared<Material>("Plain", "Fade")};
    });
    material = meshRenderer->FirstMaterial();
    material->SetRenderQueue(renderQueue);
    auto* view = SceneObject::Create("FadeCamera", Owner());
    view->SetLocalPosition({0, 0, -1});
    view->Add<Camera>([](Camera& camera) {
        camera.m_Depth = 110;
        camera.m_Clear = eCameraClear::DEPTH;
        camera.m_CullingMask = SystemConst::LayerMask::UserFade;
        camera.m_Orthographic = true;
        camera.m_OrthographicSize = 0.5f;
    });
    Reset({0, 0, 0, 1});
}

void Fade::Reset(const Color& color) {
    isExecuting = false;
    material->SetColor(color);
    startColor = targetColor = color;
    meshRenderer->SetEnabled(false);
}

void Fade::Begin(const Color& from, const Color& to, float sec) {
    startColor = from;
    targetColor = to;
    fadeTime = sec;
    isExecuting = true;
    material->SetRenderQueue(renderQueue);
    meshRenderer->SetEnabled(true);
    startTime = Clock::GameSeconds();
    SetupScale();
}
void Fade::Begin(const Color& to, float sec) { Begin(material->Color(), to, sec); }

void Fade::SetupScale() { Owner()->SetLocalScale({SystemManager::ScreenAspect + 0.1f, 1.1f, 1}); }

void Fade::Update() {
    if (!isExecuting) return;
    float passed = static_cast<float>(Clock::GameSeconds() - startTime);
    float t = fadeTime <= 0 ? 1 : std::clamp(passed / fadeTime, 0.0f, 1.0f);
    material->SetColor(Lerp(startColor, targetColor, t));
    if (t < 1) return;
    isExecuting = false;
    meshRenderer->SetEnabled(material->Color().a > 0);
}
