#pragma once
#include "engine/scene/Asset.h"

// A cut scene: its cuts by the names of their bundles, in order, and a part that is shown over all of them.
struct CutScenePlayData {
    float fade_in_time = 0, fade_out_time = 0;  // seconds
    std::string common_cutscene;                // empty: none
    std::vector<std::string> cutscene_tbl;
    std::string version;
    void each(auto&& f) {
        f("fade_in_time, fade_out_time, common_cutscene", fade_in_time, fade_out_time, common_cutscene);
        f("cutscene_tbl, version", cutscene_tbl, version);
    }
};

// One cut, or the common part.
struct CutSceneAsset {
    Ref<SceneObject> cutscene;
    std::string version;
    explicit operator bool() const { return cutscene; }
    static CutSceneAsset From(const Asset& asset) { return {asset.Template(), {}}; }
};

// The same with the templates themselves, as they are looked at while they are made.
struct CutSceneSetting {
    float fade_in_time = 0, fade_out_time = 0;
    Ref<SceneObject> common_cutscene;
    std::vector<Ref<SceneObject>> cutscene_tbl;
};
