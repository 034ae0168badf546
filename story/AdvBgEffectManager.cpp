#include "story/AdvBgEffectManager.h"

void AdvBgEffectMenu::DestroyAdvBgEffectMenu() { NotBuilt("AdvBgEffectMenu::DestroyAdvBgEffectMenu"); }
Ptr<AdvBgEffectMenu> AdvBgEffectManager::Create(int32_t, GameUiObject*, const std::string&, const std::string&) {
    NotBuilt("AdvBgEffectManager::Create");
    return {};
}
