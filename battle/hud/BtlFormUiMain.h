#pragma once
#include <array>

#include "engine/base/Math.h"
#include "framework/screen/FormBase.h"
#include "framework/util/NewShape.h"

class BtlCalcBattleMain;
class BtlCalcMain;
class BtlCalcSetting;
class BtlResUiMain;
class BtlUiBg;
class BtlUiBtlItem;
class BtlUiDamage;
class BtlUiHeader;
class BtlUiHeatCutin;
class BtlUiPanelEnemy;
class BtlUiPanelInput;
class BtlUiPanelPlayer;
class BtlUiPart;
class BtlUiSkillCutin;
class BtlUiTeam;

// The battle's panels as a whole: follows the fight's steps and tells its parts, in a fixed order, when to act. One
// form serves all battles of a scene.
class BtlFormUiMain : public FormBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT, FINISH, INIT_NEXT_QUEST_BEFORE, INIT_NEXT_QUEST_START, NUM);
    ENUM(eStepOpening, NONE = -1, BEFORE, WAIT_FOOTER, WAIT_HEADER, WAIT_LOGO, FINISH, FINISH2, NUM);
    static constexpr int32_t UNIT_NUM = 5;
    static constexpr float BTL_RESULT_UI_FADEOUT_SEC = 1, GVG_RESULT_UI_FADEOUT_SEC = 2.5f;

    BtlFormUiMain();
    ~BtlFormUiMain() override;
    void Destroy() override;
    void SetResUiMain(BtlResUiMain* res);

    // --- Links; those to the fight from ContInitStart on
    BtlCalcMain* m_CalcMain = nullptr;
    BtlCalcBattleMain* m_BattleMain = nullptr;
    BtlCalcSetting* m_Setting = nullptr;
    Ptr<BtlResUiMain> m_ResUiMain;

    // --- Parts
    Ptr<BtlUiHeader> m_Header;
    Ptr<BtlUiBg> m_Bg;
    std::array<Ptr<BtlUiPanelPlayer>, UNIT_NUM> m_PanelPlayer;
    std::array<Ptr<BtlUiPanelEnemy>, UNIT_NUM> m_PanelEnemy;
    Ptr<BtlUiPanelInput> m_PanelInput;
    Ptr<BtlUiTeam> m_Team;
    Ptr<BtlUiSkillCutin> m_SkillCutin;
    Ptr<BtlUiDamage> m_Damage;
    Ptr<BtlUiBtlItem> m_BtlItem;
    Ptr<BtlUiHeatCutin> m_HeatCutin;
    std::vector<BtlUiPart*> m_PartList;  // all of them, in the order in which they are set up

    int32_t m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::INIT_START, m_CntStepMain = -1;
    int32_t m_StepOpening = eStepOpening::NONE, m_StepOpeningReq = eStepOpening::NONE;
    bool m_PauseReserveFg = false;  // a pause is asked for as soon as the fight allows it
    int32_t m_ZoomAnimeEnemyPos = -1;
    bool m_BtnInputFg = false;  // headers and panels took touches in the last frame

    // Places on the screen, known from the end of the opening on.
    std::array<std::optional<Vec2>, UNIT_NUM> m_EffectHeatButtonPos;
    NewShape m_NewShape{[this] { m_EffectHeatButtonPos = {}; }};

    // Each tells all parts by their operation of that name, then those that are named there.
    void ContInitStart();
    void ContInitNextQuestStart();
    void ContInitWaveStart();
    // The steps of the fight.
    void ContWaitMain();
    void ContBattleOpeningMain();
    void ContWaveStartMain();
    void ContBeforeCheckInvokeBattleSkillForBattleReady();
    void ContBattleMain();
    void ContContinueMain();
    void ContResultMain();
    // Steps up to an enemy, -1: back, -2: back at once.
    void SetEnemyPosAnime(int32_t enemy_pos);

private:
    void CallbackContUpdate();
    bool ContStep();  // false: the frame ends here
    void SetFooterAnime(const std::string& from, const std::string& to);
    void SetLeaderAbilityOut();
    void SetEffectPositions();
    void ContPauseUpdate();

    bool m_StepLogoFg = false;              // the wave's logo has begun
    bool m_BtlResultFadeOutInitFg = false;  // the panels leave
};
