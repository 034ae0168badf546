/*
 * Holds one instance's local bone values and slot looks and turns them into places in skeleton
 * space. Slot images are resolved through ShowKey, whether a skin, a reset or a clip asks. After
 * local values change, ComputeWorld must run before VertexPlace or MeshCentre gives matching
 * results.
 */
#include "engine/skeleton/SkelPose.h"

#include <cmath>

SkelPose::SkelPose(SkelDataPtr data) : m_Data(std::move(data)) {
    for (auto& def : m_Data->m_Bones) m_Bones.push_back({&def, def.x, def.y, def.rot, def.sx, def.sy});
    // Slots keep pointers into m_Bones, so the bones are filled first and the list must not grow
    // afterwards.
    for (auto& def : m_Data->m_Slots) m_Slots.push_back({&def, &m_Bones[def.bone], def.color, -1, nullptr});
    ResetSlots();
    ComputeWorld();
}

const std::string& SkelPose::Skin() const {
    static const std::string none;
    return m_Data->m_Skins.empty() ? none : m_Data->m_Skins[m_Skin].name;
}

bool SkelPose::SetSkin(std::string_view name) {
    int32_t skin = m_Data->FindSkin(name);
    if (skin < 0) return false;
    m_Skin = skin;
    // Looks up each slot's present key again under the new skin; keys and colours stay.
    for (auto& slot : m_Slots) ShowKey(slot, slot.key);
    return true;
}

void SkelPose::ShowKey(SkelSlot& slot, int32_t key) {
    // The key is kept even when no image is found, so a later skin can still show it.
    slot.key = key;
    slot.image = nullptr;
    if (key < 0 || m_Data->m_Skins.empty()) return;
    // The index comes from the address, so the slot must be an element of m_Slots.
    int32_t index = int32_t(&slot - m_Slots.data());
    int32_t image = m_Data->m_Skins[m_Skin].Find(index, key);
    if (image < 0) image = m_Data->m_Skins[0].Find(index, key);
    if (image >= 0) slot.image = &m_Data->m_Images[image];
}

void SkelPose::ResetSlots() {
    for (auto& slot : m_Slots) {
        slot.color = slot.def->color;
        ShowKey(slot, slot.def->key);
    }
}

SkelBone* SkelPose::FindBone(std::string_view name) {
    int32_t index = m_Data->FindBone(name);
    return index < 0 ? nullptr : &m_Bones[index];
}

SkelSlot* SkelPose::FindSlot(std::string_view name) {
    int32_t index = m_Data->FindSlot(name);
    return index < 0 ? nullptr : &m_Slots[index];
}

void SkelPose::ComputeWorld() {
    // One pass is enough because parents stand earlier. A parent at (10, 0) turned by 90 puts a
    // child with x 5 at (10, 5).
    for (auto& bone : m_Bones) {
        float turn = bone.rot * DEGREES_TO_RADIANS, c = std::cos(turn), s = std::sin(turn);
        float a = c * bone.sx, b = -s * bone.sy, cc = s * bone.sx, d = c * bone.sy;
        if (bone.def->parent < 0) {
            bone.worldX = bone.x, bone.worldY = bone.y;
            bone.a = a, bone.b = b, bone.c = cc, bone.d = d;
        } else {
            const SkelBone& up = m_Bones[bone.def->parent];
            bone.worldX = up.a * bone.x + up.b * bone.y + up.worldX;
            bone.worldY = up.c * bone.x + up.d * bone.y + up.worldY;
            bone.a = up.a * a + up.b * cc, bone.b = up.a * b + up.b * d;
            bone.c = up.c * a + up.d * cc, bone.d = up.c * b + up.d * d;
        }
        // The angle lies within -180 to 180, so a turn of 270 reads as -90. The lengths below lose
        // the sign of a mirrored scale.
        bone.worldRot = std::atan2(bone.c, bone.a) / DEGREES_TO_RADIANS;
        bone.worldSx = std::sqrt(bone.a * bone.a + bone.c * bone.c);
        bone.worldSy = std::sqrt(bone.b * bone.b + bone.d * bone.d);
    }
}

Vec2 SkelPose::VertexPlace(const SkelImage& image, const SkelImage::Vertex& vertex) const {
    Vec2 place;
    // Weights are used as they stand, not normalised: (8, 5) and (0, 2) at 0.5 each give (4, 3.5).
    for (int32_t i = vertex.first; i < vertex.first + vertex.count; ++i) {
        const auto& in = image.influences[i];
        const SkelBone& bone = m_Bones[in.bone];
        place.x += (bone.a * in.x + bone.b * in.y + bone.worldX) * in.weight;
        place.y += (bone.c * in.x + bone.d * in.y + bone.worldY) * in.weight;
    }
    return place;
}

Vec2 SkelPose::MeshCentre(const SkelSlot& slot) const {
    if (!slot.image || !slot.image->isMesh || !m_Data->m_Texture || slot.image->vertices.empty()) return {};
    Vec2 sum;
    for (auto& vertex : slot.image->vertices) sum += VertexPlace(*slot.image, vertex);
    return sum / float(slot.image->vertices.size());
}
