#pragma once
#include "engine/scene/Component.h"

// Plays one cut: its animation with sounds, music, subtitles and fades.
class CutScenePlayPrefab : public Component {
public:
    // Loads; nothing is shown yet. The bundles are given up when the player ends.
    void PreLoad(SceneObject* cut_scene_prefab, SceneObject* cmn_scene, float fadein_time, float fadeout_time,
                 const std::string& ab_name0, const std::string& ab_name1);
    bool IsReady() const;
    void Play();
    bool IsPlayEnd() const;
    void StopAllSound();
    void DestroyCutScene() { Owner()->Destroy(); }
};
