/*
 * Plays a sound effect straight through the GameSound instance, and does nothing while there is
 * none.
 */
#include "ui/UiSoundWrap.h"

#include "assets/GameSound.h"

void UiSoundWrap::SetSeReq(int32_t se_type) {
    if (GameSound::Instance() && se_type != eSeSys::NONE)
        GameSound::Instance()->PlaySeSys(static_cast<eSeSys>(se_type));
}

void UiSoundWrap::SetSeButtonOnClick(eUiBtnType type, SoundCategory category, int32_t se_over) {
    auto* sound = GameSound::Instance();
    if (!sound) return;
    if (category == SoundCategory::BATTLE) {
        if (se_over >= 0) sound->PlaySeBattle(static_cast<eSeBattle>(se_over));
    } else if (category == SoundCategory::SYSTEM) {
        // NO_SOUND as se_over, which is -1, also wins over the button's type and then fails the
        // check below, so the button stays silent; a smaller value leaves the choice to the type.
        int32_t sound_no = se_over >= eSeSys::NO_SOUND ? se_over
                           : type == eUiBtnType::Close ? eSeSys::CLOSE
                           : type == eUiBtnType::Cancel || type == eUiBtnType::No || type == eUiBtnType::Scr
                               ? eSeSys::CANCEL
                               : eSeSys::DECIDE;
        if (sound_no >= 0) sound->PlaySeSys(static_cast<eSeSys>(sound_no));
    }
}
