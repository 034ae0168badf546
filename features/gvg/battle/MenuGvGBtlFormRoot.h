#pragma once
#include <deque>

#include "features/gvg/battle/GvGBtlForm.h"
#include "framework/screen/UiButtonTypes.h"
#include "framework/util/NewShape.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"

class GvGBtlDialog;
class MenuGvGBtlFormGuildStatusDialog;
class MenuGvGBtlFormOugiDialog;
class MenuGvGBtlFormOugiDuringDialog;
class MenuGvGBtlFormOugiDuringEnemyDialog;
class MenuGvGBtlFormRecoveryDialog;

// What stands around the front: both guilds, the clock, the player's orders, his points and his units' recovery. It
// turns touches into commands and notices the battle's end.
class MenuGvGBtlFormRoot : public GvGBtlForm {
public:
    ENUM(EnAttackButtonDisalbeLabel, 非表示, ボス襲撃を受けています, 襲撃部隊が全滅しています, ボス襲撃済み);
    ENUM(EnRecoveryStep, eRcvIdle, eRcvRecovering, eRcvCompStart, eRcvCompWait, eRcvCompEnd, eRcvCompWaitResponse);
    ENUM(EnChanceTimeAnimStep, アイドリング, 襲撃開始, 襲撃開始完了待ち, 帯開始, 帯開始完了待ち, 帯ループ中);
    struct Dialogs {
        Ref<MenuGvGBtlFormRecoveryDialog> recovery;
        Ref<MenuGvGBtlFormOugiDialog> ougi;
        Ref<MenuGvGBtlFormGuildStatusDialog> guildStatus;
        Ref<MenuGvGBtlFormOugiDuringDialog> ougiDuring;
        Ref<MenuGvGBtlFormOugiDuringEnemyDialog> ougiDuringEnemy;
    };
    static inline OfPlayer<float> m_ButtonTimer = 0;  // seconds during which no button of the screen acts

    void Initialize(MenuGvGBtlRes* res, Dialogs dialogs);
    void Destroy() override;
    void Update();  // once a frame

    void MenuExit();  // slides everything out
    void LayoutEnable(bool flag) const { m_Res->Show(HUD, flag); }
    void NotifyUpdateWarSituation();
    void NotifyUpdatePlayer();
    void NotifyResetRecovery(int32_t type);
    void ResetRecovery(int32_t type);
    void UpdateBPCost();
    void SetAttackButtonLabelStart(int32_t label);
    void SetAttackButtonLabelExit();
    void ExitChanceTimeProc(int32_t guild);
    void ReStartHeatGaugeEffect();
    void ButtonDisable();
    void ButtonEnable(int32_t no);

    bool IsOpenDialog() const;

private:
    // A guild's chance time as the screen shows it.
    struct Chance {
        bool isShown = false;
        int32_t step = EnChanceTimeAnimStep::アイドリング;
    };
    struct Points {
        int32_t before, now, max;
    };
    void Init() override;
    void SetupHeader();
    void SetupUnits();
    bool MenuInUpdate();
    void MenuIn();
    void MeasureEffects();
    void PlaceAgain();

    bool IsPressable();
    void HeaderPressed(eUiBtnType type);
    void HeaderHGPressed(eUiBtnType type);
    void CommandPressed(eUiBtnType type);
    void RecoveryPressed(eUiBtnType type);
    void BackPressed();
    void AskToLeave();
    void Leave();
    void AskRevival();

    void UpdateClock();
    void StartResult();
    void UpdateBP();
    void UpdateHG();
    void UpdateGuildPoint();
    void UpdateDefenseUnitCount();
    void UpdateHeatGauge();
    void UpdateOugiBtn();
    void UpdateAttackButtons();
    bool IsEnableAttackButton() const;
    void WarningAttackButton(bool enable);
    void AttackBossButton(bool enable);

    void UpdateChanceTime();
    void StartChanceTimeProc(int32_t guild);
    void UpdateChanceAnim(int32_t guild);

    void SetupRecovery();
    void UpdateRecoveryTimer();
    void StepRecovery(int32_t corps);
    void SetRecoveryVisible(int32_t corps, bool on);

    Dialogs m_Dialogs;
    std::vector<Ref<GvGBtlDialog>> m_AllDialogs;
    Chance m_Chance[2];
    int32_t m_RecoveryStep[2] = {};                     // attackers, defenders
    std::deque<Points> m_BPUpdateList, m_HGUpdateList;  // each change is shown, one a frame
    int32_t m_CurrentBP = 0, m_CurrentHG = 0, m_BeforeSec = -1, m_DefenseUnitCount[2] = {}, m_OugiBtnState = -1,
            m_AttackButtonDisableLabel = 0, m_MenuInStep = 0;
    float m_LoadingTimer = 0, m_MenuInTimer = 0, m_HeatGaugeEffectStart = 0, m_CloseDialogWaitTimer = 0;
    bool m_IsStartResult = false, m_IsOpenConfirmDialog = false, m_AsksRevival = false,
         m_WarningTimeAttackButtonDisable = false, m_IsLeaving = false;
    BackKey m_BackKey;
    NewShape m_NewShape{[this] { PlaceAgain(); }};
};
