#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

class SceneObject;
class Animator;

// Small questions and changes that any value may be put to.
struct ArrayExtension {
    template <class T, class V>
    static int32_t IndexOf(const T& array, const V& target) {
        auto found = std::find(std::begin(array), std::end(array), target);
        return found == std::end(array) ? -1 : static_cast<int32_t>(found - std::begin(array));
    }
    template <class T, class V>
    static bool Contains(const T& array, const V& target) {
        return IndexOf(array, target) >= 0;
    }
};

struct ListExtension {
    template <class T>
    static bool IsEmpty(const T& list) {
        return list.empty();
    }
};

struct StringExtension {
    static void Clear(std::string& builder) { builder.clear(); }
    static void Set(std::string& builder, std::string_view text) { builder = text; }
    static void Set(std::string& builder, char character) { builder = character; }
    static bool IsNullOrWhiteSpace(std::string_view text);
};

struct IntExtension {
    static bool IsEven(int32_t n) { return (n & 1) == 0; }
    static bool IsOdd(int32_t n) { return (n & 1) != 0; }
    static bool IsRange(int32_t n, int32_t min, int32_t max) { return min <= n && n < max; }  // max excluded
};

struct VectorExtension {
    static bool IsZero(Vec3 vector);
    static bool IsZero(Vec2 vector) { return IsZero(Vec3(vector)); }
};

struct ColorExtension {
    static std::string HexStringRGBA(const Color& colour);  // "FFFFFFFF"
};

struct BitArrayExtension {
    static bool Any(const std::vector<bool>& bits) { return std::find(bits.begin(), bits.end(), true) != bits.end(); }
    static bool All(const std::vector<bool>& bits) { return std::find(bits.begin(), bits.end(), false) == bits.end(); }
    static bool None(const std::vector<bool>& bits) { return !Any(bits); }
};

struct GameObjectExtension {
    static void SetParent(SceneObject* object, SceneObject* parent, bool worldPositionStays);
};
