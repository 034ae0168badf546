/*
 * A player base that holds the timing and the local transform, while derived classes supply the
 * picture data through the Do methods and the frame queries. SetupSwf must come before the first
 * Update or Render, which throw without it. The play calls all set a range of frames; Update then
 * steps through it and Render draws what was updated.
 */
#pragma once
#include <map>

#include "engine/base/Bytes.h"
#include "engine/render/Texture.h"
#include "framework/layout/Matrix23.h"

struct SwfSliceData;

// Plays a sprite animation: the whole of it, a range of frames or of labels, once or looping, forwards or backwards.
// The owner calls Update and then Render once a frame.
class SwfBase : public Object {
public:
    ENUM(PlayType, Default, Frame, Label);
    using Callback = std::function<void(SwfBase&)>;

    PlayType playType = PlayType::Default;
    // Update sets updatedThisFrame and Render clears it: without a Render in between, further
    // Updates are skipped and time stands still.
    bool isChangedFrame = false, updatedThisFrame = false, renderedThisFrame = false;
    // The exact place in time; currentFrame is derived from it on each step, so fractions of a
    // frame are not lost.
    float currentFloatFrame = 0, beginFloatFrame = 0, endFloatFrame = 0;
    std::string name;
    int32_t currentFrame = 0, beginFrame = 0, endFrame = 0;  // an end below the begin plays backwards
    // -1 matches no frame, so the first Update counts as a change. renderingFrame is the one being
    // shown, while currentFrame may already be a step ahead.
    int32_t prevFrame = -1, renderingFrame = 0;
    // Change the rate through SetFrameRate: the timing reads only the inverse, and setting
    // frameRate alone would not alter the speed.
    float playSpeed = 1, frameRate = 30, frameRateInverse = 1.0f / 30;
    bool loop = false, isPlaying = false, isPaused = false, isReverse = false;
    bool setupTexture = false, setupSwf = false, enabled = true;
    Matrix23 mLocalMatrix{1};
    // Set by the scale, translation and rotation setters and not cleared again; until then Update
    // leaves mLocalMatrix as it is.
    bool isUseLocalMatrix = false;
    Vec2 scale{1, 1};
    Vec3 translation;
    // Sine and cosine are worked out in SetRotation, so writing rotationZ directly does not turn
    // anything.
    float rotationZ = 0, sinZ = 0, cosZ = 1;  // degrees
    // True once a play that does not loop has passed its end; the next play clears it.
    bool isEndFrame = false;
    Callback endFrameCallback;  // when a play passes its end

    explicit SwfBase(std::string name_ = {}) : name(std::move(name_)) {}
    const Matrix23& localMatrix() const { return mLocalMatrix; }

    void SetupSwf(ByteView bytes);  // and plays all of it in a loop
    void SetupTexture(const std::vector<TexturePtr>& textures);
    void SetupTexture(const TexturePtr& texture) { SetupTexture(std::vector<TexturePtr>{texture}); }
    // Afterwards Update and Render throw until SetupSwf is called again.
    void Release();
    void Update();
    void Render();

    void PlayOnce() { PlayInner(false, 0, GetEndFrame()); }
    void PlayLoop() { PlayInner(true, 0, GetEndFrame()); }
    void PlayOnceByFrame(int32_t begin, int32_t end) { PlayInner(false, begin, end); }
    void PlayLoopByFrame(int32_t begin, int32_t end) { PlayInner(true, begin, end); }
    void PlayOnceByEndFrame(int32_t end) { PlayInner(false, 0, end); }
    void PlayLoopByEndFrame(int32_t end) { PlayInner(true, 0, end); }
    // An unknown label counts as frame 0, so a missing end label with a later begin plays
    // backwards to the start.
    void PlayOnceByLabel(const std::string& begin, const std::string& end) {
        PlayInner(false, GetFrameByLabel(begin), GetFrameByLabel(end));
    }
    void PlayLoopByLabel(const std::string& begin, const std::string& end) {
        PlayInner(true, GetFrameByLabel(begin), GetFrameByLabel(end));
    }
    void PlayOnceByEndLabel(const std::string& end) { PlayInner(false, 0, GetFrameByLabel(end)); }
    void PlayLoopByEndLabel(const std::string& end) { PlayInner(true, 0, GetFrameByLabel(end)); }
    // A stopped animation is no longer drawn, as Render asks for isPlaying; a paused one keeps its
    // frame on screen.
    void Stop() { isPlaying = false; }
    // Takes effect only during a play, so pausing a stopped animation leaves no mark.
    void Pause() { isPaused = isPaused || isPlaying; }
    void Continue() { isPaused = isPaused && !isPlaying; }
    void SetCurrentFrame(int32_t frame);
    void SetPlaySpeed(float speed) { playSpeed = speed; }
    void SetFrameRate(float rate);
    // At 30 frames a second, 0.5 seconds is frame 15.
    int32_t ConvertTime2Frame(float time) const { return ToInt(frameRate * time); }
    float ConvertFrame2Time(int32_t frame) const { return static_cast<float>(frame) / frameRate; }
    void SetScale(float x, float y) { scale = {x, y}, isUseLocalMatrix = true; }
    void SetTranslation(float x, float y) { SetTranslation({x, y, 0}); }
    void SetTranslation(Vec3 to) { translation = to, isUseLocalMatrix = true; }
    void SetRotation(float angle);
    // Scales first, then rotates, then translates. Update calls it, so a setter shows its effect
    // with the next pass that plays.
    void MakeLocalMatrix();

    virtual void DoRelease() = 0;
    // Called at the end of PlayInner, with the range and flags of the new play already in place.
    virtual void DoPlay() = 0;
    virtual void DoUpdate() = 0;
    virtual void DoRender() = 0;
    virtual void DoSetupSwf(ByteView bytes) = 0;
    virtual void DoSetupTexture(const std::vector<TexturePtr>& textures) = 0;
    virtual std::string GetLabelName(int32_t index) const = 0;
    virtual int32_t GetLabelCount() const = 0;
    virtual int32_t GetFrameByLabel(const std::string& label) const = 0;  // 0 when there is no such label
    virtual int32_t GetEndFrame() const = 0;
    virtual int32_t GetFrameCount() const = 0;
    virtual const SwfSliceData& GetSliceData(const std::string& sliceName) const = 0;
    virtual SwfSliceData ChangeSlice(const std::string& targetName, const SwfSliceData& data) = 0;
    virtual SwfSliceData ChangeSlice(const std::string& targetName, const SwfBase& sourceSwf,
                                     const std::string& sourceName) = 0;
    virtual void RestoreSlices() = 0;
    virtual TexturePtr ChangeTexture(int32_t index, TexturePtr texture) = 0;
    virtual void RestoreTextures() = 0;

private:
    void PlayInner(bool isLoop, int32_t begin, int32_t end);
    void UpdateTime();
};
