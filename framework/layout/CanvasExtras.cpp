/*
 * Runs three canvas components: bars or tiles around the base area, a colour fade and an image
 * that swaps on a click. The letterbox builds its tiles once in Start, then compares the aspects
 * in every Update and lays out the images of the current mode. The fader is started by Fade and
 * carried on by Update until the end colour is reached. The click handler swaps the sprite first
 * and then tells its listeners.
 */
#include "framework/layout/CanvasExtras.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Texture.h"
#include "framework/sys/SystemManager.h"

namespace {
constexpr Vec2 mAnchorLC{0, 0.5f}, mAnchorRC{1, 0.5f}, mAnchorCT{0.5f, 0}, mAnchorCB{0.5f, 1};
// Each pivot is the edge opposite to its anchor, so a bar hangs outwards: the left one has its
// right edge (pivot x 1) on the left edge of its parent (anchor x 0).
constexpr Vec2 mPivotLeft{1, 0.5f}, mPivotRight{0, 0.5f}, mPivotTop{0.5f, 1}, mPivotBottom{0.5f, 0};
using S = SystemManager;
}  // namespace

void UGUILetterBoxController::Awake() { Owner()->KeepOverScenes(); }

void UGUILetterBoxController::Start() {
    // With the base size, the edges of a root are the edges of the base area, which the anchors
    // rely on.
    for (auto& root : m_modeRoots)
        if (root) root->SetSize(S::BaseScreenSize);
    auto* tiles = m_modeRoots[Mode::Tiled].Get();
    Vec2 tile = m_tilingSprite ? m_tilingSprite->m_Rect.Size() : Vec2();
    if (tiles && tile.x > 0 && tile.y > 0) {
        Vec2 base = S::BaseScreenSize;
        // Enough tiles for the longer base side and two to spare: 1334 / 100 gives 13, plus 2
        // makes 15.
        int32_t count = ToInt(std::max(base.x, base.y) / (base.x >= base.y ? tile.x : tile.y)) + 2;
        for (int32_t i = 0; i < count; ++i)
            for (auto* side : {&mTilingImages1, &mTilingImages2}) {
                auto* object = SceneObject::CreateRect((side == &mTilingImages1 ? "A-" : "B-") + ToTextPadded(i, 2),
                                                       tiles->Owner());
                object->GetRect()->SetSize(tile);
                auto* image = object->Add<ImageEx>();
                image->SetSprite(m_tilingSprite);
                side->push_back(image);
            }
    }
    SetMode(Mode::Colored, true);
}

void UGUILetterBoxController::SetMode(Mode to, bool show) {
    for (auto& root : m_modeRoots)
        if (root) root->Owner()->SetActive(false);
    // The mode has to change before SetVisible, which acts on the root of the current mode.
    mode = to;
    SetVisible(show);
}
void UGUILetterBoxController::SetVisible(bool show) {
    visible = show;
    // visible is what the caller asked for and m_need what the screen calls for; keeping them
    // apart lets the bars return when the aspect changes.
    if (auto& root = m_modeRoots[mode]) root->Owner()->SetActive(visible && m_need);
}
void UGUILetterBoxController::SetColor(const Color& colour) {
    for (auto* image : {m_image1.Get(), m_image2.Get()})
        if (mode == Mode::Colored && image) image->SetColor(colour);
}

void UGUILetterBoxController::UpdateLetterbox() {
    // The comparison is exact, so None needs two aspects that are equal to the last bit.
    auto type = S::BaseAspect < S::ScreenAspect   ? eType::LeftRight
                : S::BaseAspect > S::ScreenAspect ? eType::TopBottom
                                                  : eType::None;
    bool need = type != eType::None;
    if (need != m_need) {
        m_need = need;
        SetVisible(visible);
    }
    if (!need) return;
    bool alongX = type == eType::TopBottom;
    Side first = alongX ? Side{mAnchorCT, mPivotTop} : Side{mAnchorLC, mPivotLeft};
    Side second = alongX ? Side{mAnchorCB, mPivotBottom} : Side{mAnchorRC, mPivotRight};
    if (mode == Mode::Tiled) {
        PlaceTiles(mTilingImages1, first, alongX);
        PlaceTiles(mTilingImages2, second, alongX);
        return;
    }
    Vec2 base = S::BaseScreenSize, screen = S::ScreenSize;
    // The space left over is taken in screen pixels, turned into base units and halved. For
    // 2340x1080 on a base of 1334x750 the scale is 1.44: (2340 - 1920.96) / 1.44 / 2 = 145.5 for
    // each side.
    Vec2 size = alongX ? Vec2{base.x, (screen.y - base.y * S::AdjustScale.x) * S::AdjustInvScale.x * 0.5f}
                       : Vec2{(screen.x - base.x * S::AdjustScale.y) * S::AdjustInvScale.y * 0.5f, base.y};
    for (auto [image, side] : {std::pair{m_image1.Get(), first}, {m_image2.Get(), second}}) {
        auto* rect = image ? image->Owner()->GetRect() : nullptr;
        if (!rect) continue;
        rect->SetAnchors(side.anchor);
        rect->SetPivot(side.pivot);
        rect->SetSize(size);
        rect->SetAnchoredPosition({0, 0});
    }
}

void UGUILetterBoxController::PlaceTiles(const std::vector<Ref<ImageBase>>& tiles, const Side& side, bool alongX) {
    Vec2 size = m_tilingSprite ? m_tilingSprite->m_Rect.Size() : Vec2();
    auto half = static_cast<int32_t>(tiles.size() / 2);
    for (int32_t i = 0; i < static_cast<int32_t>(tiles.size()); ++i) {
        auto* rect = tiles[i] ? tiles[i]->Owner()->GetRect() : nullptr;
        if (!rect) continue;
        rect->SetAnchors(side.anchor);
        rect->SetPivot(side.pivot);
        rect->SetSize(size);
        // Centres the row on the anchor: 15 tiles have half 7, so the steps run from 7 to -7 and
        // tile 7 sits at 0.
        float step = float(half - i);
        rect->SetAnchoredPosition(alongX ? Vec2{size.x * step, 0} : Vec2{0, size.y * step});
    }
}

void UGUIFader::Fade(float time, const Color& start, const Color& end) {
    mImage = Get<ImageBase>();
    bool now = time <= 0;
    Color to = end, from = now ? end : start;  // the arguments may be these very fields
    startColor = currentColor = from;
    endColor = to;
    mCurrentTime = now ? time : 0;
    mTargetTime = time;
    m_Fading = !now;
    if (!mImage) return;
    mImage->SetColor(currentColor);
    // A fade towards alpha 0 still needs the image while it runs; Update disables it at the end.
    mImage->SetEnabled(!now || endColor.a > 0);
}

void UGUIFader::Update() {
    if (!m_Fading) return;
    mCurrentTime += Clock::FrameSeconds();
    // mTargetTime is above 0 here, since Fade sets m_Fading just for a positive time.
    float r = mCurrentTime / mTargetTime;
    // Ends slightly early and also catches an overshoot; with r at exactly 1 the last colour is
    // endColor.
    if (r >= 0.995f) {
        r = 1;
        m_Fading = false;
        if (mImage && endColor.a <= 0) mImage->SetEnabled(false);
    }
    currentColor = Lerp(startColor, endColor, r);
    if (mImage) mImage->SetColor(currentColor);
}

void uGUIClickSwapImage::Awake() { mButton = Get<CanvasButton>(); }
void uGUIClickSwapImage::Reset() {
    if (swapImage) swapImage->SetSprite(sprite1);
    SetEnabled(true);
}
void uGUIClickSwapImage::OnPointer(ePointerEvent, const PointerData&) {
    if (mButton && !mButton->IsInteractable()) return;
    // A sprite that is neither of the two is replaced by sprite1.
    if (swapImage) swapImage->SetSprite(swapImage->Sprite() == sprite1 ? sprite2 : sprite1);
    onClick.Call();
}
