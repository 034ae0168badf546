#include "features/events/scratch/UiScratchMask.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Texture.h"
#include "engine/scene/ResourceStore.h"
#include "features/events/MenuStackEventScratchGame.h"
#include "ui/InputManager.h"

namespace {
constexpr const char *OVER_IMAGE_PATH = "Layout/m_scratch/m_scratch_foil_01_pack",
                     *OVER_IMAGE_PATH_2 = "Layout/m_scratch/m_scratch_foil_02_pack",
                     *PEN_IMAGE_PATH = "Layout/m_scratch/brashi";
constexpr uint8_t FULL = 255, OPEN = FULL / 10;
}  // namespace

std::string UiScratchMask::FoilPath() const {
    using Stack = MenuStackEventScratchGame;
    return Stack::m_ScratchType == Stack::eScratchType::GOLD ? OVER_IMAGE_PATH : OVER_IMAGE_PATH_2;
}

void UiScratchMask::Start() {
    auto foil = ResourceStore::Load(FoilPath()).As<Texture>();
    m_PenImage = ResourceStore::Load(PEN_IMAGE_PATH).As<Texture>();
    if (!foil || !m_PenImage) return SetEnabled(false);
    m_RenderImage = foil->Copy(), m_RenderColor = foil->Pixels(), m_PenColor = m_PenImage->Pixels();
    auto* child = SceneObject::CreateRect("Scratch_Target", Owner());
    child->GetRect()->SetSizeDelta(Owner()->GetRect()->Size());
    child->Add<RawImageEx>()->SetTexture(m_RenderImage);
    m_OpenPixel.resize(m_RenderColor.size());
    for (size_t pixel = 0; pixel < m_RenderColor.size(); ++pixel) Open(pixel);
}

void UiScratchMask::Open(size_t pixel) {
    if (m_RenderColor[pixel].a > OPEN || m_OpenPixel[pixel]) return;
    m_OpenPixel[pixel] = true;
    ++m_AlphaCount;
}

void UiScratchMask::Update() {
    constexpr float BESIDE = 0.3f;
    auto* input = InputManager::Instance();
    const TouchInfo* touch = input ? input->GetTouchInfo(0) : nullptr;
    if (!touch || touch->isEnded()) return m_bakMousePos.reset();
    if (touch->isBegan()) m_bakMousePos.reset();
    const auto corners = Owner()->GetRect()->WorldCorners();
    const Vec2 from = corners[0].XY(), size = corners[2].XY() - from,
               distance = Canvas::ToCanvas(touch->nativePosition.XY()) - from,
               at{distance.x / size.x, distance.y / size.y};
    const auto isNear = [](float place) { return place >= -BESIDE && place < 1 + BESIDE; };
    if (!isNear(at.x) || !isNear(at.y)) return m_bakMousePos.reset();
    GetPixcel_SetPixcel(at);
}

// A stroke since the last frame is a row of stamps.
void UiScratchMask::GetPixcel_SetPixcel(Vec2 to) {
    constexpr int STEPS = 5;
    if (m_Strokes && m_bakMousePos && *m_bakMousePos != to)
        for (int step = 0; step < STEPS - 1; ++step)
            Stamp(*m_bakMousePos + (to - *m_bakMousePos) * (float(step) / STEPS));
    Stamp(to);
    m_bakMousePos = to;
    m_RenderImage->SetPixels(m_RenderColor);
    ChkOpen();
}

void UiScratchMask::Stamp(Vec2 at) {
    const int32_t width = m_RenderImage->Width(), height = m_RenderImage->Height(), pen = m_PenImage->Width();
    const Vec2 corner = at * m_RenderImage->Size() - m_PenImage->Size() / 2;
    for (size_t i = 0; i < m_PenColor.size(); ++i) {
        const auto x = static_cast<int32_t>(std::floor(corner.x)) + static_cast<int32_t>(i) % pen,
                   y = static_cast<int32_t>(std::floor(corner.y)) + static_cast<int32_t>(i) / pen;
        if (m_PenColor[i].a == 0 || x < 0 || x >= width || y < 0 || y >= height) continue;
        const size_t pixel = static_cast<size_t>(y * width + x);
        m_RenderColor[pixel].a =
            std::min<uint8_t>(m_RenderColor[pixel].a, static_cast<uint8_t>(FULL - m_PenColor[i].a));
        Open(pixel);
    }
}

void UiScratchMask::ChkOpen() {
    if (static_cast<float>(m_AlphaCount) >= m_OpenPart * static_cast<float>(m_RenderColor.size())) IsOpen = true;
}
