#pragma once
#include "scenes/HomeMenuBase.h"

// The developer menu over the home scene.
class MenuDebug : public HomeMenuBase {
public:
    explicit MenuDebug(SceneHome* scene_base) : HomeMenuBase(scene_base) { SetNoLayoutScreen(); }
    void ContMain() override;
};
