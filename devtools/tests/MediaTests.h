#pragma once
#include "features/events/scratch/UiScratchMask.h"

class MovieImage;

// A foil without a game below it.
class ScratchTest : public UiScratchMask {
public:
    static constexpr const char* OVER_IMAGE_PATH = "Layout/m_scratch/over_image";
    ScratchTest() { m_OpenPart = 0.8f, m_Strokes = false; }

protected:
    std::string FoilPath() const override { return OVER_IMAGE_PATH; }
};

// Six films at any speed.
class TestMovie : public Component {
public:
    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void CuePointCallback(const std::string& cue);
    static std::optional<float> SpeedOf(const std::string& text);  // none: no number

    std::string str_spd = "1.0", str_cue;

private:
    Ref<MovieImage> moviePlayer;
    bool m_Ready = false;
};

// Hands a scene over to the game's usual start.
class AutoStartScene : public Component {
public:
    void Update() override;
};
class DebugAutoStart : public Component {};

// Would tell somebody who measures from outside how long the game goes from scene to scene.
class SceneChangeMonitor {
public:
    static void StartSceneChange(const std::string& /*now_scene*/) {}
    static void EndSceneChange(const std::string& /*start_scene*/, const std::string& /*end_scene*/) {}
};
