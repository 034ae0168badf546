#include "engine/render/Animator.h"

#include <gtest/gtest.h>

#include "engine/base/Json.h"
#include "engine/scene/ScenePlayer.h"

namespace {
constexpr char DATA[] = R"({"clips": [
    {"name": "rise", "length": 2, "tracks": [
        {"property": "position.y", "keys": [{"time": 0, "value": 0}, {"time": 2, "value": 10}]},
        {"target": "lamp", "property": "active", "step": true,
         "keys": [{"time": 0, "value": 0}, {"time": 1, "value": 1}]}],
     "events": [{"time": 0, "name": "start"}, {"time": 1.5, "name": "sound", "argument": "bell"}]},
    {"name": "swing", "length": 1, "loop": true, "tracks": [
        {"property": "position.y", "keys": [{"time": 0, "value": 20}]}],
     "events": [{"time": 0.5, "name": "tick"}]}],
  "states": [{"name": "begin", "clip": "rise"}, {"name": "idle", "clip": "swing", "speed": 2}],
  "changes": [{"from": "begin", "to": "idle", "blend": 1}, {"to": "begin", "parameter": "again"}]})";

TEST(Animator, PlaysStatesChangesAndEvents) {
    auto data = std::make_shared<AnimatorData>();
    ReadJson(DATA, *data);
    SceneObject* object = SceneObject::Create("box");
    SceneObject* lamp = SceneObject::Create("lamp", object);
    std::string heard;
    auto* animator = object->Add<Animator>([&](Animator& one) {
        one.m_Data = data;
        one.m_OnEvent.Add(
            [&](const std::string& name, const std::string& argument) { heard += name + argument + " "; });
    });
    std::string states;
    animator->m_OnState.Add([&](Animator& of, int32_t event, int32_t state) {
        if (event == Animator::eStateEvent::UPDATE) return;
        states += event == Animator::eStateEvent::ENTER ? "+" : "-";
        states += state == Animator::Hash("idle") ? "idle " : "begin ";
        EXPECT_EQ(of.CurrentState() == state, event == Animator::eStateEvent::ENTER);
    });
    auto height = [&] { return object->LocalPosition().y; };
    EXPECT_FALSE(lamp->ActiveSelf());
    animator->Advance(0.9f);
    EXPECT_FLOAT_EQ(height(), 4.5f);
    EXPECT_FALSE(lamp->ActiveSelf());
    animator->Advance(0.7f);
    EXPECT_TRUE(lamp->ActiveSelf());
    EXPECT_FLOAT_EQ(animator->NormalizedTime(), 0.8f);
    animator->Advance(0.41f);  // the end leads to the next state, which fades in
    EXPECT_EQ(animator->CurrentState(), Animator::Hash("idle"));
    EXPECT_TRUE(animator->IsLooping());
    EXPECT_FLOAT_EQ(height(), 10);
    animator->Advance(0.5f);
    EXPECT_FLOAT_EQ(height(), 15);
    animator->Advance(0.6f);
    EXPECT_FLOAT_EQ(height(), 20);
    EXPECT_EQ(heard, "start soundbell tick tick ");
    animator->SetTrigger(Animator::Hash("again"));
    animator->Advance(0);
    EXPECT_FLOAT_EQ(height(), 0);
    EXPECT_EQ(states, "-begin +idle -idle +begin ");
    EXPECT_FALSE(animator->HasState(Animator::Hash("nothing")));
    ScenePlayer::Shutdown();
    FreeReleasedObjects();
}

TEST(Animator, ACrossFadeTurnsTheShorterWay) {
    auto data = std::make_shared<AnimatorData>();
    ReadJson(R"({"clips": [
        {"name": "lean", "length": 1, "tracks": [{"property": "rotation.x", "keys": [{"time": 0, "value": -10}]}]},
        {"name": "bow", "length": 1, "tracks": [{"property": "rotation.x", "keys": [{"time": 0, "value": 30}]}]}],
      "states": [{"name": "lean", "clip": "lean"}, {"name": "bow", "clip": "bow"}]})",
             *data);
    SceneObject* object = SceneObject::Create("batter");
    auto* animator = object->Add<Animator>([&](Animator& one) { one.m_Data = data; });
    animator->CrossFade(Animator::Hash("bow"), 1);
    animator->Advance(0.5f);
    EXPECT_NEAR(object->LocalEuler().x, 10, 0.001);
    ScenePlayer::Shutdown();
    FreeReleasedObjects();
}
}  // namespace
