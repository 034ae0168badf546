#pragma once
#include "engine/scene/TemplateStore.h"
#include "engine/skeleton/SkelPlayer.h"

// For tests: a template of a small model, a white square of two units with an arm that turns.
inline SceneObject* MakeTestModel(const std::string& name) {
    static const std::string MODEL = R"({"size": [100, 200],
 "bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 10}],
 "slots": [{"name": "body", "bone": "root", "key": "b"}, {"name": "00_clo", "bone": "root", "color": [1, 1, 1, 0]}],
 "regions": {"b": [0, 0, 1, 1]},
 "skins": {"default": {"body": {"b": {"image": "b", "mesh": {"vertices": [[0, 0, -1, -1], [1, 0, 1, -1], [1, 1, 1, 1], [0, 1, -1, 1]], "triangles": [0, 1, 2, 0, 2, 3]}}}},
           "00_nml": {}, "10_sml": {}},
 "clips": {"00_wait": {"length": 1, "bones": {"arm": {"rotate": [[0, 0], [1, 90]]}}},
           "10_atk": {"length": 0.5, "bones": {"arm": {"rotate": [[0, 0], [0.5, 45]]}}}, "40_down": {"length": 0}}})";
    return TemplateStore::Make(name, [](SceneObject& root) {
        root.Add<SkelPlayer>(
            [](SkelPlayer& player) { player.m_Data = SkelData::Read(MODEL, Texture::White(), "test model"); });
        root.Add<SkelRenderer>();
    });
}
