#include "engine/render/ObjectFile.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/scene/TemplateStore.h"

namespace {
TEST(ObjectFile, BuildsTemplatesThatPlay) {
    constexpr char JSON[] = R"({"particles": {"texture": "spark", "shader": "PlainAdd",
          "system": {"rate": 0, "loop": false, "duration": 0.1, "lifeMin": 1, "lifeMax": 1, "bursts": [{"time": 0, "count": 7}]}},
        "animator": {"clips": [{"name": "in", "length": 1, "tracks": [
            {"target": "glow", "property": "color.a", "keys": [{"time": 0, "value": 0}, {"time": 1, "value": 1}]}]}],
          "states": [{"name": "in", "clip": "in"}]},
        "children": [{"name": "glow", "x": 2, "picture": {"texture": "disc", "r": 0.5}}]})";
    SceneObject* tree = TemplateStore::Make("burst", [&](SceneObject& root) {
        ObjectFile::Build(ObjectFile::Read(JSON, "burst"), root,
                          [](const std::string& name) { return name == "disc" ? Texture::White() : nullptr; });
    });
    SceneObject *a = tree->Clone(), *b = tree->Clone();
    auto* particles = a->Get<ParticleSystem>();
    particles->Simulate(0.05f);
    EXPECT_EQ(particles->ParticleCount(), 7);
    EXPECT_EQ(b->Get<ParticleSystem>()->ParticleCount(), 0);
    EXPECT_EQ(particles->m_SharedMaterials[0]->MainTexture(), Texture::Error());
    a->Get<Animator>()->Advance(0.5f);
    auto glow = [](SceneObject* one) {
        return one->FindChild("glow")->Get<MeshRenderer>()->m_SharedMaterials[0]->Color();
    };
    EXPECT_EQ(glow(a), (Color{0.5f, 1, 1, 0.5f}));
    EXPECT_EQ(glow(b).a, 0);
    EXPECT_EQ(glow(tree).a, 1) << "the template keeps its own look";
    ScenePlayer::Reset();
}

TEST(ObjectFile, RefusesWhatItDoesNotKnow) {
    for (const char* json : {"{", "{\"colour\": 1}", "[1]"})
        EXPECT_THROW(ObjectFile::Read(json, "x"), FormatError) << json;
}
}  // namespace
