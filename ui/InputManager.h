#pragma once
#include "engine/scene/Component.h"

// The frame's touches.
class InputManager : public Component {
public:
    static SceneObject* Create();
};
