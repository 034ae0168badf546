#include "framework/gfx/PostRenderManager.h"

#include <cmath>

#include "engine/render/Camera.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/GameSetting.h"

using S = SystemManager;

void LetterBox::Update() {
    if (!IsEnabled()) return;
    Vec2 screen = S::ScreenSize, base = S::BaseScreenSize;
    Vec2 bar;
    if (AppEnv::letterBoxDirection == AppEnv::LetterBoxDirection::LeftRight) {
        mSize = std::abs(screen.x - screen.y * S::BaseAspect) * 0.5f * S::AdjustInvScale.y;
        bar = {mSize, base.y};
        mSpriteTop.position = {-mSize, 0};
        mSpriteBottom.position = {base.x, 0};
    } else {
        mSize = std::abs(screen.y - screen.x / S::BaseAspect) * 0.5f * S::AdjustInvScale.x;
        bar = {base.x, mSize};
        mSpriteTop.position = {0, -mSize};
        mSpriteBottom.position = {0, base.y};
    }
    mSpriteTop.size = mSpriteBottom.size = bar;
    if (renderer)
        renderer(bar);
    else
        mSpriteTop.color = mSpriteBottom.color = color;
}

bool LetterBox::IsEnabled() const {
    if (!isDisplay) return false;
    return AppEnv::letterBoxDirection == AppEnv::LetterBoxDirection::LeftRight ? S::BaseAspect < S::ScreenAspect
                                                                               : S::BaseAspect > S::ScreenAspect;
}

SceneObject* PostRenderManager::Create() {
    if (auto* found = ScenePlayer::Find("PostRenderManager")) return found;
    auto* object = SceneObject::Create("PostRenderManager");
    object->Add<PostRenderManager>();
    return object;
}

void PostRenderManager::Awake() {
    mInstance = this;
    Owner()->KeepOverScenes();
    s_Fit.Update();
}

void PostRenderManager::Update() {
    mLetterBox.Update();
    s_Fit.Update();
}

float PostRenderManager::letterBoxCoveredRatio() {
    if (!letterBoxEnabled()) return 0;
    bool sides = AppEnv::letterBoxDirection == AppEnv::LetterBoxDirection::LeftRight;
    return 2 * mInstance->mLetterBox.size() / (sides ? S::ScreenSize.x : S::ScreenSize.y) / s_Fit.renderingScale;
}

Rect PostRenderManager::MakeScreenRect(AlignH alignH, AlignV alignV, float rx, float ry, float rw, float rh) {
    const Rect& all = s_Fit.renderingRect;
    if (alignH == AlignH::Right) rx = all.XMax() - (S::BaseScreenSize.x - rx);
    if (alignH == AlignH::Left) rx += all.x;
    if (alignV == AlignV::Bottom) ry = all.YMax() - (S::BaseScreenSize.y - ry);
    if (alignV == AlignV::Top) ry += all.y;
    return MakeScreenRect(rx, ry, rw, rh);
}

void PostRenderManager::GL_LoadPixelMatrix() {
    Vec2 margin = s_Fit.offset, base = S::BaseScreenSize;
    float left = -margin.x, right = base.x + margin.x, bottom = base.y + margin.y, top = -margin.y;
    s_PixelMatrix = Matrix44::Scale({2 / (right - left), 2 / (top - bottom), 1}) *
                    Matrix44::Translate({-(left + right) / 2, -(top + bottom) / 2, 0});
}

void OnPostRenderer::Awake() { Owner()->KeepOverScenes(); }

void OnPostRenderer::Start() {
    mCamera2D = Get<Camera>();
    ClearSpriteList();
    if (mCamera2D) mCamera2D->m_AfterDraw.push_back(Bind([this] { OnPostRender(); }));
}

void OnPostRenderer::Update() {
    if (mCamera2D && !mCamera2D->IsEnabled()) ClearSpriteList();
}

void OnPostRenderer::ClearSpriteList() {
    for (auto& list : mElementList) list.clear();
}
float OnPostRenderer::CameraDepth() const { return mCamera2D ? mCamera2D->m_Depth : 0; }
void OnPostRenderer::SetCameraDepth(float depth) {
    if (mCamera2D) mCamera2D->m_Depth = depth;
}

void OnPostRenderer::OnPostRender() {
    if (!PostRenderManager::Instance() || !PostRenderManager::Instance()->useGL) return;
    for (auto& waiting : mElementList) {
        auto list = std::exchange(waiting, {});
        if (list.empty()) continue;
        Matrix44 before = PostRenderManager::s_PixelMatrix;
        PostRenderManager::GL_LoadPixelMatrix();
        if (mCamera2D)
            PostRenderManager::s_PixelMatrix =
                (mCamera2D->ProjectionMatrix() * mCamera2D->ViewMatrix()).Inverse() * PostRenderManager::s_PixelMatrix;
        list[0]->Begin();
        for (size_t i = 0; i < list.size(); ++i) {
            list[i]->Render();
            bool last = i + 1 == list.size();
            if (!last && !list[i]->IsChange(*list[i + 1])) continue;
            list[i]->End();
            if (!last) list[i + 1]->Begin();
        }
        PostRenderManager::s_PixelMatrix = before;
    }
}
