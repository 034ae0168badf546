#include "ui/InputManager.h"

SceneObject* InputManager::Create() {
    NotBuilt("InputManager::Create");
    return {};
}
