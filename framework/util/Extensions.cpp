/*
 * Small helpers for texts, vectors, colours and scene objects, each without state.
 */
#include "framework/util/Extensions.h"

#include "engine/base/Text.h"
#include "engine/scene/SceneObject.h"

bool StringExtension::IsNullOrWhiteSpace(std::string_view text) { return IsBlank(text); }

bool VectorExtension::IsZero(Vec3 vector) {
    // The limit applies to each component, not to the length.
    constexpr float LIMIT = 0.000001f;
    return std::abs(vector.x) <= LIMIT && std::abs(vector.y) <= LIMIT && std::abs(vector.z) <= LIMIT;
}

std::string ColorExtension::HexStringRGBA(const Color& colour) {
    std::string text;
    for (float part : {colour.r, colour.g, colour.b, colour.a}) {
        int32_t byte = std::clamp(ToInt(part * 255), 0, 255);
        // The upper four bits come first: 200 is 12 * 16 + 8 and gives C8.
        text += "0123456789ABCDEF"[byte >> 4];
        text += "0123456789ABCDEF"[byte & 15];
    }
    return text;
}

void GameObjectExtension::SetParent(SceneObject* object, SceneObject* parent, bool worldPositionStays) {
    // Without an object nothing happens; a null parent is passed on.
    if (object) object->SetParent(parent, worldPositionStays ? ePlace::KEEP_WORLD : ePlace::KEEP_LOCAL);
}
