#pragma once
#include "battle/hud/BtlUiPart.h"

class UiDLTexture;

// The head of the battle's screen for each kind of battle, the logos over the field, the buttons for pause, speed and
// automatic play, and who may take touches.
class BtlUiHeader : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eLogoType, START_BATTLE, WIN, LOSE, START_WAVE, TIMEUP, DEFEAT, CAPTION, COMP_WIN, NUM);
    ENUM(eHeaderTLBtnType, PAUSE, SPEED, AUTO, CHANGE_TRAITICON, NUM);

    void SetLogoStart(int32_t /*eLogoType*/) { NotBuilt("BtlUiHeader::SetLogoStart"); }
    void SetWaveNumber() { NotBuilt("BtlUiHeader::SetWaveNumber"); }
    void ContBattleTimeDispUpdate() { NotBuilt("BtlUiHeader::ContBattleTimeDispUpdate"); }
    void SetHeaderInAnimeStart() { NotBuilt("BtlUiHeader::SetHeaderInAnimeStart"); }
    void SetHeaderOutAnimeStart() { NotBuilt("BtlUiHeader::SetHeaderOutAnimeStart"); }
    void SetKindHeaderInAnimeStart() { NotBuilt("BtlUiHeader::SetKindHeaderInAnimeStart"); }
    void SetRepeatButtonText() { NotBuilt("BtlUiHeader::SetRepeatButtonText"); }
    UiDLTexture* CaptionTexture() const;  // of the present wave; none: it has a number only
    void Destroy() {}
    void SetGameSpeed() { NotBuilt("BtlUiHeader::SetGameSpeed"); }
    void SetAutoButton() { NotBuilt("BtlUiHeader::SetAutoButton"); }
    void InitHeaderWaveStart() { NotBuilt("BtlUiHeader::InitHeaderWaveStart"); }
    void ContHeaderWaveAfterIntervalStart() { NotBuilt("BtlUiHeader::ContHeaderWaveAfterIntervalStart"); }
    void ContHeaderUpdate() { NotBuilt("BtlUiHeader::ContHeaderUpdate"); }
    void ContGameSpeedUpdate() { NotBuilt("BtlUiHeader::ContGameSpeedUpdate"); }
    void ContButtonUseUpdate() { NotBuilt("BtlUiHeader::ContButtonUseUpdate"); }
    void ContWinDirUpdate() { NotBuilt("BtlUiHeader::ContWinDirUpdate"); }
    // By kind of battle.
    void SetGvGRestTime() { NotBuilt("BtlUiHeader::SetGvGRestTime"); }
    void ContRaidHeaderUpdate() { NotBuilt("BtlUiHeader::ContRaidHeaderUpdate"); }
    void ContGvGComboUpdate() { NotBuilt("BtlUiHeader::ContGvGComboUpdate"); }
    void ContGvGSkipUpdate() { NotBuilt("BtlUiHeader::ContGvGSkipUpdate"); }
};
