#pragma once
#include "battle/hud/BtlUiPart.h"
#include "framework/screen/UiButtonTypes.h"

class AdvScreenColor;
class GameUiObject;
class UiDLTexture;

// The head of the battle's screen for each kind of battle, the logos over the field, the buttons for pause, speed and
// automatic play, and who may take touches. What belongs to one kind of battle stands in BtlUiHeaderKinds.cpp.
class BtlUiHeader : public BtlUiPart {
public:
    explicit BtlUiHeader(BtlFormUiMain& form);
    ~BtlUiHeader() override;
    ENUM(eLogoType, START_BATTLE, WIN, LOSE, START_WAVE, TIMEUP, DEFEAT, CAPTION, COMP_WIN, NUM);
    ENUM(eHeaderTLBtnType, PAUSE, SPEED, AUTO, CHANGE_TRAITICON, NUM);

    void ContInitStart() override;
    void ContInitNextQuestStart() override;
    void ContInitWaveStart() override { m_GvGSkipBtnFg = m_GvGSkipCompFg = false; }
    void Destroy();

    void SetLogoStart(int32_t type);      // eLogoType
    UiDLTexture* CaptionTexture() const;  // of the present wave; none: it has a number only
    void SetWaveNumber();
    void ContBattleTimeDispUpdate();
    void SetHeaderInAnimeStart();
    void SetHeaderOutAnimeStart();
    void SetKindHeaderInAnimeStart();   // what comes with the opening alone
    GameUiObject& HeaderInUse() const;  // by kind of battle: the one with the buttons
    void OpenPause();
    void SetGameSpeed();
    void SetAutoButton();
    void SetRepeatButtonText();
    void InitHeaderWaveStart();
    void ContHeaderWaveAfterIntervalStart();
    void ContHeaderUpdate();
    void ContGameSpeedUpdate();
    void ContButtonUseUpdate();
    void ContWinDirUpdate();
    // By kind of battle.
    void SetGvGRestTime();
    void ContRaidHeaderUpdate();
    void ContGvGComboUpdate();
    void ContGvGSkipUpdate();

    std::array<Ref<UiButtonAnimeBase>, eHeaderTLBtnType::NUM> m_UiHeaderTLButton;

private:
    void HideLogos();
    void ContHeaderInitStart();
    void BindTopLeftButtons(GameUiObject& header);
    void InitStockItemButton();
    void InitRepeatButton();
    void ContInitStartGvGHeader();
    void ContInitStartRaidHeader();
    void ContInitStartPvPHeader();
    void ContInitStartScoutArenaHeader();
    void SetOpponentName(const std::string& userName);
    void SetCrown();
    void InitArenaRightHeader();
    void ContInitBossSkillHeader();

    // What the buttons do.
    void CallbackHeaderTLBtnAnimEnd(eUiBtnType type);
    void CallbackHeaderTRBtnAnimEnd();
    void CallbackBtnRepeatAnimEnd();
    void CallbackGvGHeaderBtnAnimEnd(int32_t id);
    void SetPauseReserve();
    void SetSpeedNext();
    void SetAutoNext();
    void SetTraitIconNext();

    void SetHeaderButtonInputPosi(bool enable);
    void DropScreenFilter();

    Ptr<AdvScreenColor> m_ScreenFilter;
    float m_ColorRate = 1;
    Ptr<UiDLTexture> m_Texture;  // the crowns of the last season's best players
    float m_SecPveTimer = 0;
    bool m_GvGSkipBtnFg = false, m_GvGSkipCompFg = false;  // a logged fight is to end at once; the fight was told
};
