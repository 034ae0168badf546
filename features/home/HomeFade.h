#pragma once
#include "engine/base/Base.h"

// The curtain of the home scene.
class HomeFade {
public:
    static void Initialize();
    static void Release();
    static void FadeIn();
    static void FadeOut();
    static bool IsFading();
    static bool IsDispFade();
};
