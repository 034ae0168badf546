#pragma once

#include "framework/screen/MenuMan.h"
#include "scenes/FeatureStacks.h"

// The window of the player's own profile.
class MenuUiStatusPlayerBase {
public:
    static void Initialize() { MenuMan::MenuStackPush(New<MenuPlayerStatusStack>()); }
};

// The player-status window. While it opens, the loading overlay stays.
class MenuUiStatusPlayer {
public:
    static inline bool m_InitOpenFlag = false, m_InitOpenWaitFlag = false, m_ChkOpenFlag = false;
};
