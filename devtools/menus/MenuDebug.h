#pragma once
#include "scenes/HomeMenuBase.h"

// The developer menu over the home scene.
class MenuDebug : public HomeMenuBase {
public:
    explicit MenuDebug(SceneHome* scene_base) : HomeMenuBase(scene_base) { SetNoLayoutScreen(); }
    static void Toggle();  // opens it, or goes back to where it was opened
    void ContMain() override;

private:
    static bool IsOpen();
    static inline int64_t s_Frame = -1;  // the last one in which it ran
};
