#include "presentation/EffectManager.h"

bool EffectManager::InitEffectParamAll() {
    NotBuilt("EffectManager::InitEffectParamAll");
    return true;
}
