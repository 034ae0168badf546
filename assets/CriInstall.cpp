#include "assets/CriInstall.h"

SceneObject* CriInstall::Create() {
    NotBuilt("CriInstall::Create");
    return {};
}
