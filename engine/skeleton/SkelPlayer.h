#pragma once
#include <map>

#include "engine/render/Renderer.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Listeners.h"
#include "engine/skeleton/SkelPose.h"

// What plays on a skeleton. A finished one-shot stays current and holds its last pose.
struct SkelPlaying {
    const Clip* clip = nullptr;
    bool loop = false;
    float time = 0;  // since the start, over all loops
    float blendTime = 0, blendLength = 0;
    float ClipTime() const;  // a looped clip: time modulo length; a one-shot: held at its end
};

// Plays clips on a skeleton, one at a time; steps before everything that follows its bones.
class SkelPlayer : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::SKELETON;

    // Set on the template: each copy starts with these when it is activated.
    SkelDataPtr m_Data;
    std::string m_StartClip = "00_wait", m_StartSkin = "00_nml";
    float m_Speed = 1, m_DefaultBlend = 0;

    Listeners<const SkelPlaying&> m_Finished;  // at the end of a one-shot and of every loop; at most once an update
    Listeners<> m_Posed;                       // local bone values may be written now

    SkelPlayer() = default;
    SkelPlayer(const SkelPlayer& other);

    // What an asset "<name>.model" becomes (docs/models.md): a template that plays and draws its skeleton.
    static Asset MakeTemplate(const std::string& name, ByteView bytes);

    SkelPose* Pose() const { return m_Pose.get(); }  // none without data
    void SetBlend(const std::string& from, const std::string& to, float seconds);
    // Starts at 0 and blends from the present pose; none, and nothing changes, for an unknown name.
    SkelPlaying* Play(std::string_view clip, bool loop);
    SkelPlaying* Now() { return m_Now.clip ? &m_Now : nullptr; }
    void Advance(float seconds);  // 0 poses at once

    void Awake() override;
    void Update() override;

private:
    void ApplyClip();
    std::unique_ptr<SkelPose> m_Pose;
    SkelPlaying m_Now;
    std::map<std::pair<std::string, std::string>, float> m_Blends;
    // The pose that a blend starts from, and what the last clip wrote and the present one does not.
    std::vector<std::array<float, 5>> m_FromBones;
    std::vector<Color> m_FromColors;
    std::vector<uint8_t> m_BoneWritten, m_SlotWritten;
};

// Draws the skeleton beside it, seen from both sides.
class SkelRenderer : public Renderer {
public:
    std::map<Material*, MaterialPtr> m_OwnMaterial;  // this instance draws with another one in place of a shared one
    std::map<std::string, MaterialPtr> m_SlotMaterial;

    SkelRenderer() = default;
    SkelRenderer(const SkelRenderer& other) : Renderer(other) {}
    void Awake() override;
    void Draw(const Camera& camera) override;
    // Whether a point of the skeleton's space lies on a drawn triangle.
    bool Hits(Vec2 point) const;
    float HitBy(const Ray& ray) const override;

private:
    Mesh m_Mesh;
    std::vector<MaterialPtr> m_Drawn;
};
