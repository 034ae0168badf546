#pragma once
#include "devtools/authoring/ToolScene.h"
#include "presentation/CutSceneData.h"

// Plays a cut scene outside the game's own player: cut after cut over a common part.
class CutSceneTestPlayer : public Component {
protected:
    // `cut`: its place among so many; -1 for the common part, which has no fades of its own.
    SceneObject* setup_cutscene(SceneObject* prefab, SceneObject* common, int32_t cut, int32_t cuts, float fade_in,
                                float fade_out);
    static void play_cutscene(SceneObject* player);
    static void stop_cutscene(SceneObject* player);
    static bool is_play_end(SceneObject* player);  // also without one
    static void ReleaseSounds();
};

// From the templates themselves, as they are looked at while they are made; the next cut loads while one plays.
class CutScenePlayEditor : public CutSceneTestPlayer {
public:
    CutSceneSetting setting;
    Ref<SceneObject> cmn_scn, current_scn, next_scn;
    int32_t next_cut = 0;
    void Play();
    void Update() override;

private:
    SceneObject* Setup(int32_t cut);
};

// From bundles, each cut loaded when its turn comes.
class CutScenePlayTest : public CutSceneTestPlayer {
public:
    ENUM(PLAYMODE, LOAD, PLAY, END);
    std::string cspd_name;
    int32_t current_scene = 0;
    std::shared_ptr<const CutScenePlayData> play_data;
    Ref<SceneObject> cutscene_cmn, cutscene_scn;
    PLAYMODE play_mode = PLAYMODE::LOAD;
    void Start() override;
    void Update() override;
    void OnDestroy() override { ReleaseSounds(); }

private:
    // What is missing ends the sequence with a line in the log.
    void Load(const std::string& bundle, std::function<bool(const Asset&)> take);
    void End();
    bool m_Loading = false;
};

class CutSceneTestScene : public ToolScene {
public:
    void DoAwake() override;
    void Begin() override;
};

// Gathers the templates first.
class CutSceneEditorScene : public CutSceneTestScene {
public:
    void Begin() override;

private:
    CutSceneSetting m_Setting;
    int32_t m_Missing = 0;
};
