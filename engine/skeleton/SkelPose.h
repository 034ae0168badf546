#pragma once
#include "engine/base/Math.h"
#include "engine/skeleton/SkelData.h"

struct SkelBone {
    const BoneDef* def;
    // Local; may be written while SkelPlayer::m_Posed is called.
    float x, y, rot, sx, sy;
    // In the skeleton's space. worldRot: degrees of the x axis; worldSx, worldSy: lengths of the axes.
    float worldX = 0, worldY = 0, worldRot = 0, worldSx = 1, worldSy = 1;
    float a = 1, b = 0, c = 0, d = 1;  // the axes: x' = a x + b y, y' = c x + d y
};

struct SkelSlot {
    const SlotDef* def;
    SkelBone* bone;
    Color color;
    int32_t key;
    const SkelImage* image;  // none = nothing shown
};

// How one instance of a skeleton stands just now. Skeleton space is its object's local space, y up.
class SkelPose {
public:
    explicit SkelPose(SkelDataPtr data);
    SkelPose(const SkelPose&) = delete;
    SkelPose& operator=(const SkelPose&) = delete;

    const SkelData& Data() const { return *m_Data; }
    std::vector<SkelBone> m_Bones;
    std::vector<SkelSlot> m_Slots;
    Color m_Color;  // code's own; no clip touches it

    const std::string& Skin() const;            // empty = the default one
    bool SetSkin(std::string_view name);        // false, and nothing changes, for an unknown name
    void ResetSlots();                          // to their setup pose; shows a new skin's images
    SkelBone* FindBone(std::string_view name);  // the first exact match, or none
    SkelSlot* FindSlot(std::string_view name);
    // Mean of a mesh image's vertices; (0, 0) for no image, a plain rectangle or a skeleton without picture.
    Vec2 MeshCentre(const SkelSlot& slot) const;

    void ComputeWorld();
    Vec2 VertexPlace(const SkelImage& image, const SkelImage::Vertex& vertex) const;
    void ShowKey(SkelSlot& slot, int32_t key);

private:
    SkelDataPtr m_Data;
    int32_t m_Skin = 0;
};
