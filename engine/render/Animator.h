#pragma once
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Listeners.h"

// What clips may change, by name. Built in are "active", "position.x" (y, z), "rotation.x" (y, z: local Euler degrees),
// "scale.x" (y, z), "anchored.x" (y), "size.x" (y) and "color.r" (g, b, a: of the graphic, else of the first renderer's
// material); others are added here.
struct AnimatedValue {
    float (*get)(SceneObject& object);
    void (*set)(SceneObject& object, float value);
    static void Add(const std::string& name, AnimatedValue value);
};

struct AnimationClip {
    struct Track {
        std::string target;  // "child/grandchild" below the animator's object; empty = the object itself
        std::string property;
        bool step = false;                  // each key holds until the next
        std::vector<ValueCurve::Key> keys;  // seconds
        void each(auto&& f) { f("target, property, step, keys", target, property, step, keys); }
    };
    struct Event {
        float time = 0;
        std::string name, argument;
        void each(auto&& f) { f("time, name, argument", time, name, argument); }
    };
    std::string name;
    float length = 0;  // seconds
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Event> events;
    void each(auto&& f) { f("name, length, loop, tracks, events", name, length, loop, tracks, events); }
};

struct AnimatorData {
    struct State {
        std::string name, clip;
        float speed = 1;
        void each(auto&& f) { f("name, clip, speed", name, clip, speed); }
    };
    // Taken when its condition holds: a trigger was fired, a value is above or below a limit, or, without a parameter,
    // the clip has ended.
    struct Change {
        std::string from;  // empty = any state
        std::string to, parameter;
        std::string when = "trigger";  // or "above", "below"
        float limit = 0, blend = 0;    // blend: seconds of cross-fade
        void each(auto&& f) { f("from, to, parameter, when, limit, blend", from, to, parameter, when, limit, blend); }
    };
    std::vector<AnimationClip> clips;
    std::vector<State> states;  // the first is the start
    std::vector<Change> changes;
    void each(auto&& f) { f("clips, states, changes", clips, states, changes); }
};

// Plays clips on its object and those below it, one state at a time.
class Animator : public Component {
public:
    std::shared_ptr<const AnimatorData> m_Data;
    float m_Speed = 1;
    Listeners<const std::string&, const std::string&> m_OnEvent;  // of a clip: its name and argument
    ENUM(eStateEvent, ENTER, EXIT, UPDATE);
    Listeners<Animator&, int32_t, int32_t> m_OnState;  // eStateEvent, the state's hash; after its own work

    static int32_t Hash(std::string_view name);  // of a state or parameter
    bool HasState(int32_t state) const { return FindState(state) >= 0; }
    void Play(int32_t state, float normalizedTime = 0);
    void CrossFade(int32_t state, float seconds, float normalizedTime = 0);
    void SetFloat(int32_t parameter, float value) { m_Values[parameter] = value; }
    void SetTrigger(int32_t parameter) { m_Triggers.insert(parameter); }

    int32_t CurrentState() const;  // its hash; 0 when there is none
    bool IsLooping() const;
    float NormalizedTime() const;  // 1 = end; goes on counting in a loop
    float Length() const;          // of the current state, seconds
    bool IsCrossFading() const { return m_Blended < m_Blend; }
    std::vector<float> ClipLengths() const;

    void OnEnable() override;
    void Update() override;
    void Advance(float seconds);

    Animator() = default;
    Animator(const Animator& other)  // begins at its start
        : Component(other),
          m_Data(other.m_Data),
          m_Speed(other.m_Speed),
          m_OnEvent(other.m_OnEvent),
          m_OnState(other.m_OnState) {}

private:
    struct Bound {
        const AnimationClip::Track* track;
        Ref<SceneObject> target;
        const AnimatedValue* value;
        float before;  // where a cross-fade began
    };
    int32_t FindState(int32_t hash) const;
    const AnimationClip* Clip() const;
    void Enter(int32_t index, float seconds, float normalizedTime);
    void Begin(int32_t index, float seconds, float normalizedTime);
    void Apply();
    void Changes();
    int32_t m_State = -1;
    float m_Time = 0, m_Blend = 0, m_Blended = 0;
    std::vector<Bound> m_Bound;
    std::map<int32_t, float> m_Values;
    std::set<int32_t> m_Triggers;
};
