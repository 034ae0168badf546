#pragma once
#include "framework/screen/MenuBase.h"

class GameUiObject;

// Light, smoke and the like over a background picture.
class AdvBgEffectMenu : public MenuBase {
public:
    void DestroyAdvBgEffectMenu();  // ends it at the next step
    void Enable(bool flg) { m_Active = flg; }
    bool m_Active = true;  // whether it is shown
};

class AdvBgEffectManager {
public:
    // None when the background has no effect.
    static Ptr<AdvBgEffectMenu> Create(int32_t bgid, GameUiObject* parent, const std::string& exid,
                                       const std::string& tag);
};
