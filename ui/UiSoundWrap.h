#pragma once
#include "assets/SoundTypes.h"
#include "framework/screen/UiButtonTypes.h"

// The sounds of buttons and menus.
class UiSoundWrap {
public:
    using SoundCategory = GameSoundManTypes::SoundCategory;
    static void SetSeReq(int32_t se_type = eSeSys::NO_SOUND);
    // se_over from -1 on takes the place of the button type's own sound.
    static void SetSeButtonOnClick(eUiBtnType type, SoundCategory category, int32_t se_over = eSeSys::NONE);
};
