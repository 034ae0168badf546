/*
 * Steps one clip at a time over a pose, then draws and hit-tests that pose. Each step moves the
 * clock, rebuilds keyed bones and slots from the setup pose, mixes in the pose captured by Play,
 * reports an end, lets listeners change local values and last computes world values. Drawing and
 * hit tests read those world values, so a local change shows only after the next step. Without
 * data there is no pose, and all of this does nothing.
 */
#include "engine/skeleton/SkelPlayer.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/SheetTexture.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TemplateStore.h"

namespace {
// The values of a track at a time: held before the first and after the last key.
void Sample(const Clip::Track& track, float time, float out[4]) {
    // Finds the first key later than the time, so a time exactly on a key takes that key. Needs at
    // least one key, sorted by time.
    auto next = std::upper_bound(track.keys.begin(), track.keys.end(), time,
                                 [](float t, const SkelKey& key) { return t < key.time; });
    const SkelKey& from = next == track.keys.begin() ? *next : *(next - 1);
    // Keys (0, 0) and (1, 90) at time 0.5 give rate 0.5 and value 45. In every other case the rate
    // is 0 and one key's values pass unchanged.
    bool between = next != track.keys.begin() && next != track.keys.end() && !from.stepped && next->time > from.time;
    float rate = between ? (time - from.time) / (next->time - from.time) : 0;
    const SkelKey& to = between ? *next : from;
    for (int i = 0; i < 4; ++i) out[i] = from.value[i] + (to.value[i] - from.value[i]) * rate;
}

// Degrees, by the shorter way: from 350 to 10 the way is 20, so half way is 360. The result is not
// wrapped.
float LerpTurn(float from, float to, float rate) {
    float way = std::remainder(to - from, 360.0f);
    return from + way * rate;
}
}  // namespace

float SkelPlaying::ClipTime() const {
    if (!clip || clip->length <= 0) return 0;
    // With length 1 and time 2.25 a loop stands at 0.25 and a one-shot at 1.
    return loop ? std::fmod(time, clip->length) : std::min(time, clip->length);
}

// The pose, the current clip and the written flags are not copied: slots point into their own
// pose's bones, so Awake builds a new pose for each copy.
SkelPlayer::SkelPlayer(const SkelPlayer& other)
    : Component(other),
      m_Data(other.m_Data),
      m_StartClip(other.m_StartClip),
      m_StartSkin(other.m_StartSkin),
      m_Speed(other.m_Speed),
      m_DefaultBlend(other.m_DefaultBlend),
      m_Finished(other.m_Finished),
      m_Posed(other.m_Posed),
      m_Blends(other.m_Blends) {}

void SkelPlayer::Awake() {
    if (!m_Data) return;
    m_Pose = std::make_unique<SkelPose>(m_Data);
    m_BoneWritten.assign(m_Pose->m_Bones.size(), 0);
    m_SlotWritten.assign(m_Pose->m_Slots.size(), 0);
    if (m_Pose->SetSkin(m_StartSkin)) m_Pose->ResetSlots();
    if (Play(m_StartClip, true)) m_Now.blendLength = 0;
    // Poses the first frame and computes world values, so the skeleton is usable before the first
    // Update. Zero seconds cannot finish a clip.
    Advance(0);
}

// The order of the pair counts: a blend from A to B says nothing about B to A. Play reads it, so a
// blend already running keeps its length.
void SkelPlayer::SetBlend(const std::string& from, const std::string& to, float seconds) {
    m_Blends[{from, to}] = seconds;
}

SkelPlaying* SkelPlayer::Play(std::string_view name, bool loop) {
    const Clip* clip = m_Pose ? m_Data->FindClip(name) : nullptr;
    if (!clip) return nullptr;
    float blend = m_DefaultBlend;
    if (m_Now.clip)
        if (auto pair = m_Blends.find({m_Now.clip->name, clip->name}); pair != m_Blends.end()) blend = pair->second;
    // Captures the pose as it stands, with listeners' changes and any half-done blend, so a clip
    // started in mid-blend does not jump.
    m_FromBones.clear();
    m_FromColors.clear();
    for (auto& bone : m_Pose->m_Bones) m_FromBones.push_back({bone.x, bone.y, bone.rot, bone.sx, bone.sy});
    for (auto& slot : m_Pose->m_Slots) m_FromColors.push_back(slot.color);
    // The old clip is still read on the right-hand side, so the very first clip gets no blend. The
    // caller may adjust the returned m_Now before the next step; a later Play overwrites it.
    m_Now = {clip, loop, 0, 0, m_Now.clip ? blend : 0};
    return &m_Now;
}

void SkelPlayer::Update() { Advance(Clock::FrameSeconds()); }

void SkelPlayer::Advance(float seconds) {
    if (!m_Pose) return;
    bool finished = false;
    if (m_Now.clip) {
        float before = m_Now.time, length = m_Now.clip->length;
        m_Now.time += seconds * m_Speed;
        // The blend runs at the clip's speed: 0.2 seconds at speed 2 take 0.1.
        m_Now.blendTime += seconds * m_Speed;
        // A loop ends when the count of whole lengths grows; a step over several ends reports one.
        // A one-shot reports only on the step that reaches its length, and a clip without length
        // on its first step past 0.
        if (length > 0)
            finished = m_Now.loop ? std::floor(m_Now.time / length) > std::floor(before / length)
                                  : before < length && m_Now.time >= length;
        else
            finished = before <= 0 && m_Now.time > 0;
        ApplyClip();
    }
    if (finished) {
        SkelPlaying ended = m_Now;  // a listener may play another clip
        m_Finished.Call(ended);
    }
    // Comes before ComputeWorld so that local values written here reach this step's world values.
    // Keyed bones are rebuilt next step, so a listener must write those again each time.
    m_Posed.Call();
    m_Pose->ComputeWorld();
}

void SkelPlayer::ApplyClip() {
    float rate = m_Now.blendLength > 0 ? std::min(m_Now.blendTime / m_Now.blendLength, 1.0f) : 1;
    float time = m_Now.ClipTime();
    // NOW marks what the present clip keys, BEFORE what an earlier step still has to answer for.
    enum : uint8_t { NOW = 1, BEFORE = 2 };
    for (auto& track : m_Now.clip->tracks)
        (track.kind < Clip::COLOR ? m_BoneWritten : m_SlotWritten)[track.target] |= NOW;

    // What an earlier clip keyed and this one does not goes back to the setup pose; the rest is left to the code.
    auto& bones = m_Pose->m_Bones;
    // Starting from setup each step matters because tracks add to or multiply the local values;
    // otherwise they would pile up.
    for (size_t i = 0; i < bones.size(); ++i) {
        if (!m_BoneWritten[i]) continue;
        const BoneDef& def = *bones[i].def;
        bones[i].x = def.x, bones[i].y = def.y, bones[i].rot = def.rot, bones[i].sx = def.sx, bones[i].sy = def.sy;
    }
    auto& slots = m_Pose->m_Slots;
    for (size_t i = 0; i < slots.size(); ++i) {
        if (!m_SlotWritten[i]) continue;
        slots[i].color = slots[i].def->color;
        m_Pose->ShowKey(slots[i], slots[i].def->key);
    }
    float value[4];
    for (auto& track : m_Now.clip->tracks) {
        Sample(track, time, value);
        if (track.kind == Clip::COLOR) {
            slots[track.target].color = {value[0], value[1], value[2], value[3]};
        } else if (track.kind == Clip::IMAGE) {
            if (int32_t key = int32_t(value[0]); key != slots[track.target].key)
                m_Pose->ShowKey(slots[track.target], key);
        } else {
            // Bone keys are relative to setup: a setup turn of 90 and a key of 45 give 135.
            // Colours and images replace the setup value instead.
            SkelBone& bone = bones[track.target];
            if (track.kind == Clip::ROTATE) bone.rot += value[0];
            if (track.kind == Clip::MOVE) bone.x += value[0], bone.y += value[1];
            if (track.kind == Clip::SCALE) bone.sx *= value[0], bone.sy *= value[1];
        }
    }
    // Only bones and colours are mixed; an image changes at once.
    if (rate < 1) {
        for (size_t i = 0; i < bones.size(); ++i) {
            if (!m_BoneWritten[i]) continue;
            auto& from = m_FromBones[i];
            SkelBone& bone = bones[i];
            bone.x = Lerp(from[0], bone.x, rate), bone.y = Lerp(from[1], bone.y, rate);
            bone.rot = LerpTurn(from[2], bone.rot, rate);
            bone.sx = Lerp(from[3], bone.sx, rate), bone.sy = Lerp(from[4], bone.sy, rate);
        }
        for (size_t i = 0; i < slots.size(); ++i)
            if (m_SlotWritten[i]) slots[i].color = Lerp(m_FromColors[i], slots[i].color, rate);
        // Until the blend ends every flag survives, so bones keyed only by the earlier clip keep
        // gliding towards setup.
        for (auto* written : {&m_BoneWritten, &m_SlotWritten})
            for (auto& flag : *written) flag = flag ? BEFORE : 0;
    } else {
        // The blend is done: what this clip does not key has just been put at setup and is now
        // released to code.
        for (auto* written : {&m_BoneWritten, &m_SlotWritten})
            for (auto& flag : *written) flag = flag & NOW ? BEFORE : 0;
    }
}

void SkelRenderer::Awake() {
    // Materials set beforehand are kept.
    if (!m_SharedMaterials.empty()) return;
    auto* player = Get<SkelPlayer>();
    if (!player || !player->m_Data) return;
    if (player->m_Data->m_Texture) player->m_Data->m_Texture->Prepare();
    auto material = std::make_shared<Material>("Skeleton", player->m_Data->m_Name);
    material->SetMainTexture(player->m_Data->m_Texture);
    m_SharedMaterials = {material};
}

void SkelRenderer::Draw(const Camera&) {
    auto* player = Get<SkelPlayer>();
    SkelPose* pose = player ? player->Pose() : nullptr;
    if (!pose || m_SharedMaterials.empty() || pose->m_Color.a <= 0) return;
    MaterialPtr usual = m_SharedMaterials[0];
    if (auto own = m_OwnMaterial.find(usual.get()); own != m_OwnMaterial.end()) usual = own->second;
    m_Mesh.m_Vertices.clear();
    m_Mesh.m_Indices.clear();
    m_Mesh.m_Parts.clear();
    m_Drawn.clear();
    for (auto& slot : pose->m_Slots) {
        if (!slot.image) continue;
        Color color = pose->m_Color * slot.color * slot.image->color;
        if (color.a <= 0) continue;
        auto special = m_SlotMaterial.find(slot.def->name);
        const MaterialPtr& material = special != m_SlotMaterial.end() ? special->second : usual;
        // Neighbouring slots with one material share a part. Materials A, A, B, A make three
        // parts, which keeps the drawing order; m_Drawn and m_Parts grow together.
        if (m_Drawn.empty() || m_Drawn.back() != material) {
            m_Drawn.push_back(material);
            m_Mesh.m_Parts.push_back({int32_t(m_Mesh.m_Indices.size()), 0});
        }
        size_t first = m_Mesh.m_Vertices.size();
        // Indices have 16 bits, so the slot that would pass 65535 vertices and all after it are
        // left out.
        if (first + slot.image->vertices.size() > UINT16_MAX) break;
        Color32 bytes = color;
        for (auto& vertex : slot.image->vertices)
            m_Mesh.m_Vertices.push_back({Vec3(pose->VertexPlace(*slot.image, vertex)), bytes, vertex.uv, {}});
        for (uint16_t index : slot.image->triangles) m_Mesh.m_Indices.push_back(uint16_t(first + index));
        m_Mesh.m_Parts.back().count += int32_t(slot.image->triangles.size());
    }
    if (!m_Drawn.empty()) Graphics::DrawMesh(m_Mesh, Owner()->World(), m_Drawn);
}

bool SkelRenderer::Hits(Vec2 point) const {
    auto* player = Get<SkelPlayer>();
    SkelPose* pose = player ? player->Pose() : nullptr;
    if (!pose) return false;
    for (auto& slot : pose->m_Slots) {
        if (!slot.image || slot.color.a <= 0) continue;
        auto& image = *slot.image;
        for (size_t i = 0; i + 2 < image.triangles.size(); i += 3) {
            Vec2 p[3];
            for (int k = 0; k < 3; ++k) p[k] = pose->VertexPlace(image, image.vertices[image.triangles[i + k]]) - point;
            float a = p[0].x * p[1].y - p[0].y * p[1].x, b = p[1].x * p[2].y - p[1].y * p[2].x,
                  c = p[2].x * p[0].y - p[2].y * p[0].x;
            // Equal signs mean the point is inside, whichever way the triangle winds; an edge
            // counts. For (0, 0), (4, 0), (0, 4) and point (1, 1) the values are 4, 8 and 4.
            if ((a >= 0 && b >= 0 && c >= 0) || (a <= 0 && b <= 0 && c <= 0)) return true;
        }
    }
    return false;
}

float SkelRenderer::HitBy(const Ray& ray) const {
    if (ray.direction.z == 0) return -1;
    // Where the ray meets the plane z = 0: from z -10 with direction z 2 the distance is 5.
    // Parallel, behind or missed gives -1.
    float distance = -ray.origin.z / ray.direction.z;
    return distance >= 0 && Hits((ray.origin + ray.direction * distance).XY()) ? distance : -1;
}

Asset SkelPlayer::MakeTemplate(const std::string& name, ByteView bytes) {
    auto parts = AssetBundle::Over(bytes, name);
    auto text = parts ? parts->Load("model").As<Bytes>() : nullptr;
    auto picture = parts ? parts->Load("texture").As<Texture>() : nullptr;
    if (picture) picture = std::make_shared<SheetTexture>(picture, name);
    auto data = text ? SkelData::Read(ByteView(*text).Text(), picture, name) : nullptr;
    if (!data) return nullptr;
    return TemplateStore::Make(name, [&](SceneObject& root) {
        // Data is set in the callback so that Awake finds it.
        root.Add<SkelPlayer>([&](SkelPlayer& player) { player.m_Data = data; });
        root.Add<SkelRenderer>();
    });
}
