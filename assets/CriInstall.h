#pragma once
#include "engine/scene/Component.h"

// The folder of installed sound and movie files.
class CriInstall : public Component {
public:
    static SceneObject* Create();
};
