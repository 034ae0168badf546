#pragma once
#include "engine/base/Base.h"

class RawImageEx;

// The small pictures that almost every screen shows by number: puts one into an image.
class LayoutCache {
public:
    static void GetIconItem(int32_t iconNo, RawImageEx* image);
    static void GetIconEquip(int32_t textureNo, RawImageEx* image);
    static void GetIconChara(int32_t textureNo, RawImageEx* image);
    static void GetIconSkill(int32_t textureNo, RawImageEx* image);

private:
    static void Put(const std::string& slice, RawImageEx* image);
};
