#pragma once
#include "engine/render/Animator.h"

// An object template as data: a tree of parts with pictures, particles and one animator for their clips. As JSON:
//
//   {"particles": {"texture": "spark", "shader": "PlainAdd", "system": {"rate": 40, "lifeMin": 0.5, "lifeMax": 1}},
//    "children": [{"name": "glow", "scale": 2, "picture": {"texture": "disc", "r": 1, "g": 0.8, "b": 0.4}}]}
struct ObjectPart {
    struct Look {
        std::string texture, shader = "Plain";
        float r = 1, g = 1, b = 1, a = 1;
        float width = 1, height = 1;  // of a picture, in units
        int32_t order = 0;
        ParticleData system;  // of particles
        void each(auto&& f) {
            f("texture, shader, r, g, b, a, width, height, order", texture, shader, r, g, b, a, width, height, order);
            f("system", system);
        }
    };
    // A component made from a text: "solid" (engine/render/SolidMesh.h), "box" that balls meet, "trail" behind it
    // ("SECONDS WIDTH #colour"), "area" and "touch" over all that it lies in, and what others add.
    struct Extra {
        std::string type, value;
        void each(auto&& f) { f("type, value", type, value); }
    };
    std::string name;
    float x = 0, y = 0, z = 0, turn = 0, yaw = 0, scale = 1;  // turn: about z, yaw: about y
    int32_t layer = 0;
    bool active = true;
    std::optional<Look> picture, particles;
    std::optional<AnimatorData> animator;
    std::vector<Extra> extras;
    std::vector<ObjectPart> children;
    void each(auto&& f) {
        f("name, x, y, z, turn, yaw, scale, layer, active", name, x, y, z, turn, yaw, scale, layer, active);
        f("picture, particles, animator, extras, children", picture, particles, animator, extras, children);
    }
};

class ObjectFile {
public:
    using FindTexture = std::function<TexturePtr(const std::string& name)>;
    // Raises FormatError. A texture that cannot be found is the shared error texture.
    static ObjectPart Read(std::string_view json, std::string_view file);
    static void Build(const ObjectPart& part, SceneObject& object, const FindTexture& find);
    static void AddExtra(const std::string& type,
                         std::function<void(SceneObject& object, const std::string& value)> make);
    // From now on templates are also looked for as "<path>.object" in the shipped folder's "resources"; their textures
    // lie there too, named by their whole path.
    static void ReadShippedTemplates();
};
