/*
 * Keeps the clock of a sprite animation and leaves reading, updating and drawing to the Do methods
 * of a derived class. PlayInner sets the range, Update shows the current frame and then moves time
 * on, and Render draws once for each Update. A pair of flags links those two, so a second call of
 * either in the same frame does nothing.
 */
#include "framework/layout/SwfBase.h"

#include <stdexcept>

#include "engine/base/Clock.h"

void SwfBase::SetupSwf(ByteView bytes) {
    DoSetupSwf(bytes);
    setupSwf = true;
    // Comes last, as it asks for the end frame, which the data must supply.
    PlayLoop();
}
void SwfBase::SetupTexture(const std::vector<TexturePtr>& textures) {
    DoSetupTexture(textures);
    setupTexture = true;
}
void SwfBase::Release() {
    DoRelease();
    setupTexture = setupSwf = false;
}

void SwfBase::PlayInner(bool isLoop, int32_t begin, int32_t end) {
    loop = isLoop;
    beginFrame = currentFrame = begin;
    endFrame = end;
    beginFloatFrame = currentFloatFrame = static_cast<float>(begin);
    endFloatFrame = static_cast<float>(end);
    isPlaying = isChangedFrame = true;
    isPaused = isEndFrame = false;
    isReverse = end < begin;
    DoPlay();
}

// Wraps round once: with 60 frames ending at 59, 62 becomes 2 and -1 becomes 59. The float frame
// is set too, or the next step would count on from the old place.
void SwfBase::SetCurrentFrame(int32_t frame) {
    if (frame > GetEndFrame()) frame -= GetFrameCount();
    if (frame < 0) frame += GetFrameCount();
    currentFrame = frame;
    currentFloatFrame = static_cast<float>(frame);
    Pause();
}

void SwfBase::SetFrameRate(float rate) {
    frameRate = rate;
    // An inverse of 0 makes UpdateTime stand still, so a rate of 0 freezes the frame without a
    // division by zero.
    frameRateInverse = rate != 0 ? 1 / rate : 0;
}

void SwfBase::SetRotation(float angle) {
    rotationZ = angle;
    sinZ = std::sin(angle * DEGREES_TO_RADIANS);
    cosZ = std::cos(angle * DEGREES_TO_RADIANS);
    isUseLocalMatrix = true;
}

void SwfBase::MakeLocalMatrix() {
    mLocalMatrix =
        Matrix23(cosZ * scale.x, -(scale.y * sinZ), translation.x, scale.x * sinZ, cosZ * scale.y, translation.y);
}

void SwfBase::Update() {
    if (!setupSwf) throw std::logic_error("SwfBase.Update : SWF data isn't set");
    if (updatedThisFrame) return;
    renderedThisFrame = false;
    if (!enabled || !isPlaying) return;
    if (isUseLocalMatrix) MakeLocalMatrix();
    isChangedFrame = currentFrame != prevFrame;
    prevFrame = renderingFrame = currentFrame;
    DoUpdate();
    // After DoUpdate, so that the first frame of a play is shown before time moves on.
    UpdateTime();
    updatedThisFrame = true;
}

void SwfBase::UpdateTime() {
    if (isPaused || frameRateInverse == 0) return;
    // At 30 frames a second and normal speed, a pass of 1/60 second gives half a frame.
    float step = Clock::FrameSeconds() / frameRateInverse * playSpeed;
    currentFloatFrame += isReverse ? -step : step;
    currentFrame = ToInt(currentFloatFrame);
    if (isReverse ? currentFrame >= endFrame : currentFrame <= endFrame) return;
    // A loop leaves isEndFrame false, so its callback comes every round. A single play is held at
    // its end and passes it again each time, but reports it only once.
    bool first = !std::exchange(isEndFrame, !loop);
    currentFrame = loop ? beginFrame : endFrame;
    currentFloatFrame = static_cast<float>(currentFrame);
    // Copied, since the callback may replace endFrameCallback while it runs.
    auto callback = endFrameCallback;
    if (first && callback) callback(*this);  // it may start the next play
}

void SwfBase::Render() {
    if (!setupSwf) throw std::logic_error("SwfBase.Render : SWF data isn't set");
    if (!enabled || !isPlaying || !updatedThisFrame || renderedThisFrame) return;
    updatedThisFrame = false;
    renderedThisFrame = true;
    DoRender();
}
