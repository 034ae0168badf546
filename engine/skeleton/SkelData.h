#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Bytes.h"
#include "engine/render/Texture.h"

// A 2D skeleton as it was loaded: never changes, shared by all its instances. Names are compared exactly and listed in
// the file's order.
struct BoneDef {
    std::string name;
    int32_t parent = -1;  // stands earlier in the list
    float x = 0, y = 0, rot = 0, sx = 1, sy = 1;
};

struct SlotDef {
    std::string name;
    int32_t bone = 0;
    Color color;
    int32_t key = -1;  // of the image shown in the setup pose; -1 = none
};

// A rectangle or a mesh; every vertex hangs on one bone or several.
struct SkelImage {
    struct Influence {
        int32_t bone;
        float x, y, weight;  // in that bone's space
    };
    struct Vertex {
        int32_t first, count;  // in `influences`
        Vec2 uv;               // of the picture, origin bottom left
    };
    std::vector<Influence> influences;
    std::vector<Vertex> vertices;
    std::vector<uint16_t> triangles;
    Color color;
    bool isMesh = false;
};

struct SkinDef {
    std::string name;
    std::vector<std::pair<int64_t, int32_t>> images;  // slot and key -> image, sorted
    int32_t Find(int32_t slot, int32_t key) const;    // -1 = none
};

struct SkelKey {
    float time = 0;
    float value[4] = {};
    bool stepped = false;  // holds until the next key instead of moving towards it
};

struct Clip {
    enum Kind : uint8_t { ROTATE, MOVE, SCALE, COLOR, IMAGE };  // IMAGE: value[0] is the image's key
    struct Track {
        Kind kind;
        int32_t target;  // bone or slot
        std::vector<SkelKey> keys;
    };
    std::string name;
    float length = 0;
    std::vector<Track> tracks;
};

struct SkelData {
    std::string m_Name;
    float m_Width = 0, m_Height = 0;
    std::vector<BoneDef> m_Bones;
    std::vector<SlotDef> m_Slots;  // in drawing order
    std::vector<SkinDef> m_Skins;  // the first is worn by default, under whatever skin is chosen
    std::vector<SkelImage> m_Images;
    std::vector<Clip> m_Clips;
    TexturePtr m_Texture;

    const Clip* FindClip(std::string_view name) const;
    int32_t FindSkin(std::string_view name) const;
    int32_t FindBone(std::string_view name) const;
    int32_t FindSlot(std::string_view name) const;

    // Reads a model (docs/models.md). None, and one log line with the place, when anything in it does not fit.
    static std::shared_ptr<const SkelData> Read(std::string_view json, TexturePtr texture, const std::string& name);
};
using SkelDataPtr = std::shared_ptr<const SkelData>;
