#include "engine/render/Animator.h"

#include <cmath>
#include <unordered_map>

#include "engine/base/Clock.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/SceneObject.h"

namespace {
// One part of a place, rotation or scale, read and written as a whole.
template <auto Get, auto Set, auto Part>
constexpr AnimatedValue Placed = {[](SceneObject& o) { return ((o.*Get)()).*Part; },
                                  [](SceneObject& o, float v) {
                                      Vec3 all = (o.*Get)();
                                      all.*Part = v;
                                      (o.*Set)(all);
                                  }};
template <auto Part>
constexpr AnimatedValue Position = Placed<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition, Part>;
template <auto Part>
constexpr AnimatedValue Turn = Placed<&SceneObject::LocalEuler, &SceneObject::SetLocalEuler, Part>;
template <auto Part>
constexpr AnimatedValue Scale = {[](SceneObject& o) { return o.LocalScale().*Part; },
                                 [](SceneObject& o, float v) {
                                     Vec3 all = o.LocalScale();
                                     all.*Part = v;
                                     o.SetLocalScale(all);
                                 }};
template <auto Get, auto Set, auto Part>
constexpr AnimatedValue OfRect = {[](SceneObject& o) { return o.GetRect() ? ((o.GetRect()->*Get)()).*Part : 0; },
                                  [](SceneObject& o, float v) {
                                      if (!o.GetRect()) return;
                                      Vec2 all = (o.GetRect()->*Get)();
                                      all.*Part = v;
                                      (o.GetRect()->*Set)(all);
                                  }};

Color ReadColor(SceneObject& object) {
    if (auto* graphic = object.Get<Graphic>()) return graphic->Color();
    auto* renderer = object.Get<Renderer>();
    return renderer && renderer->FirstMaterial() ? renderer->FirstMaterial()->Color() : Color{};
}
template <auto Part>
constexpr AnimatedValue Colored = {[](SceneObject& o) { return ReadColor(o).*Part; },
                                   [](SceneObject& o, float v) {
                                       Color all = ReadColor(o);
                                       all.*Part = v;
                                       auto* renderer = o.Get<Renderer>();
                                       if (auto* graphic = o.Get<Graphic>())
                                           graphic->SetColor(all);
                                       else if (renderer && renderer->FirstMaterial())
                                           renderer->FirstMaterial()->SetColor(all);
                                   }};

std::unordered_map<std::string, AnimatedValue>& Values() {
    using O = SceneObject;
    using R = CanvasRect;
    static std::unordered_map<std::string, AnimatedValue> values = {
        {"active", {[](O& o) { return float(o.ActiveSelf()); }, [](O& o, float v) { o.SetActive(v >= 0.5f); }}},
        {"position.x", Position<&Vec3::x>},
        {"position.y", Position<&Vec3::y>},
        {"position.z", Position<&Vec3::z>},
        {"rotation.x", Turn<&Vec3::x>},
        {"rotation.y", Turn<&Vec3::y>},
        {"rotation.z", Turn<&Vec3::z>},
        {"scale.x", Scale<&Vec3::x>},
        {"scale.y", Scale<&Vec3::y>},
        {"scale.z", Scale<&Vec3::z>},
        {"anchored.x", OfRect<&R::AnchoredPosition, &R::SetAnchoredPosition, &Vec2::x>},
        {"anchored.y", OfRect<&R::AnchoredPosition, &R::SetAnchoredPosition, &Vec2::y>},
        {"size.x", OfRect<&R::SizeDelta, &R::SetSizeDelta, &Vec2::x>},
        {"size.y", OfRect<&R::SizeDelta, &R::SetSizeDelta, &Vec2::y>},
        {"color.r", Colored<&Color::r>},
        {"color.g", Colored<&Color::g>},
        {"color.b", Colored<&Color::b>},
        {"color.a", Colored<&Color::a>},
    };
    return values;
}

float KeysAt(const AnimationClip::Track& track, float time) {
    if (!track.step) return ValueCurve{track.keys}.At(time);
    float value = track.keys.empty() ? 0 : track.keys[0].value;
    for (auto& key : track.keys)
        if (key.time <= time) value = key.value;
    return value;
}
}  // namespace

void AnimatedValue::Add(const std::string& name, AnimatedValue value) { Values()[name] = value; }

int32_t Animator::Hash(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
    return int32_t(hash);
}

int32_t Animator::FindState(int32_t hash) const {
    if (m_Data)
        for (size_t i = 0; i < m_Data->states.size(); ++i)
            if (Hash(m_Data->states[i].name) == hash) return int32_t(i);
    return -1;
}

const AnimationClip* Animator::Clip() const {
    if (!m_Data || m_State < 0) return nullptr;
    for (auto& clip : m_Data->clips)
        if (clip.name == m_Data->states[size_t(m_State)].clip) return &clip;
    return nullptr;
}

int32_t Animator::CurrentState() const { return m_State < 0 ? 0 : Hash(m_Data->states[size_t(m_State)].name); }
bool Animator::IsLooping() const { return Clip() && Clip()->loop; }
float Animator::Length() const { return Clip() ? Clip()->length : 0; }
float Animator::NormalizedTime() const { return Length() > 0 ? m_Time / Length() : 1; }

std::vector<float> Animator::ClipLengths() const {
    std::vector<float> lengths;
    if (m_Data)
        for (auto& clip : m_Data->clips) lengths.push_back(clip.length);
    return lengths;
}

void Animator::Play(int32_t state, float normalizedTime) { CrossFade(state, 0, normalizedTime); }

void Animator::CrossFade(int32_t state, float seconds, float normalizedTime) {
    int32_t index = FindState(state);
    if (index >= 0) Enter(index, seconds, normalizedTime);
}

void Animator::Enter(int32_t index, float seconds, float normalizedTime) {
    const int32_t before = CurrentState();
    Begin(index, seconds, normalizedTime);
    if (before) m_OnState.Call(*this, eStateEvent::EXIT, before);
    m_OnState.Call(*this, eStateEvent::ENTER, Hash(m_Data->states[size_t(index)].name));
}
void Animator::Begin(int32_t index, float seconds, float normalizedTime) {
    m_State = index;
    m_Blend = seconds, m_Blended = 0;
    m_Time = normalizedTime * Length();
    m_Bound.clear();
    const AnimationClip* clip = Clip();
    if (!clip) return;
    for (auto& track : clip->tracks) {
        SceneObject* target = track.target.empty() ? Owner() : Owner()->FindChild(track.target);
        auto known = Values().find(track.property);
        if (!target || known == Values().end()) {
            LogWarning("the clip " + clip->name + " cannot change " + track.property + " of " + track.target);
            continue;
        }
        float before = known->second.get(*target);
        // A cross-fade turns by the shorter way.
        if (track.property.starts_with("rotation")) before -= 360 * std::round((before - KeysAt(track, m_Time)) / 360);
        m_Bound.push_back({&track, target, &known->second, before});
    }
    Apply();
}

void Animator::OnEnable() {
    if (m_State < 0 && m_Data && !m_Data->states.empty()) Enter(0, 0, 0);
}

void Animator::Update() { Advance(Clock::FrameSeconds() * m_Speed); }

void Animator::Advance(float seconds) {
    if (m_State < 0) OnEnable();
    const AnimationClip* clip = Clip();
    if (!clip) return;
    float before = m_Time;
    m_Time += seconds * m_Data->states[size_t(m_State)].speed;
    m_Blended += seconds;
    Apply();
    // An event at the very start belongs to the first step.
    float round = clip->loop && clip->length > 0 ? clip->length : 0;
    auto events = clip->events;
    for (auto& event : events)
        for (float at = round > 0 ? event.time + std::floor(before / round) * round : event.time; at <= m_Time;
             at += round) {
            if (at > before || (at == 0 && before == 0 && seconds > 0)) m_OnEvent.Call(event.name, event.argument);
            if (round <= 0) break;
        }
    if (!IsDestroyed() && !m_OnState.IsEmpty()) m_OnState.Call(*this, eStateEvent::UPDATE, CurrentState());
    if (!IsDestroyed()) Changes();
}

void Animator::Apply() {
    const AnimationClip* clip = Clip();
    float time = clip->loop && clip->length > 0 ? std::fmod(m_Time, clip->length) : std::min(m_Time, clip->length);
    float share = m_Blend > 0 ? m_Blended / m_Blend : 1;
    for (size_t i = 0; i < m_Bound.size(); ++i) {
        const Bound& bound = m_Bound[i];
        if (!bound.target) continue;
        float value = KeysAt(*bound.track, time);
        if (share < 1 && !bound.track->step) value = Lerp(bound.before, value, share);
        if (bound.value->get(*bound.target) != value) bound.value->set(*bound.target, value);
    }
}

void Animator::Changes() {
    const std::string& now = m_Data->states[size_t(m_State)].name;
    for (auto& change : m_Data->changes) {
        if (!change.from.empty() && change.from != now) continue;
        int32_t parameter = Hash(change.parameter);
        bool holds;
        if (change.parameter.empty())
            holds = NormalizedTime() >= 1;
        else if (change.when == "trigger")
            holds = m_Triggers.contains(parameter);
        else
            holds = change.when == "above" ? m_Values[parameter] > change.limit : m_Values[parameter] < change.limit;
        if (!holds || (change.from.empty() && change.to == now && change.when != "trigger")) continue;
        m_Triggers.erase(parameter);
        CrossFade(Hash(change.to), change.blend);
        return;
    }
}
