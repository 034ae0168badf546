#pragma once
#include <functional>

#include "features/chat/MenuGvGChat.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuStackBase.h"

class GameNetWSCmdBase;
class GvGBtlEventQueue;
class MenuGvGBtlCom;
class MenuGvGBtlFormAttackEffect;
class MenuGvGBtlFormBattleFrontResult;
class MenuGvGBtlFormBattleResult;
class MenuGvGBtlFormEntryEffect;
class MenuGvGBtlFormFrontGoreiCount;
class MenuGvGBtlFormGuildStatusDialog;
class MenuGvGBtlFormKachikomiEffect;
class MenuGvGBtlFormMission;
class MenuGvGBtlFormOpening;
class MenuGvGBtlFormOugiDialog;
class MenuGvGBtlFormOugiDuringDialog;
class MenuGvGBtlFormOugiDuringEnemyDialog;
class MenuGvGBtlFormOugiDuringInfoDialog;
class MenuGvGBtlFormOugiEffect;
class MenuGvGBtlFormRecoveryDialog;
class MenuGvGBtlFormRooEffect;
class MenuGvGBtlFormRoot;
class MenuGvGBtlFormRootOugiDuringIcon;
class MenuGvGBtlFormStage;
class MenuGvGBtlFormUnitAttack;
class MenuGvGBtlRes;

struct MenuGvGBtlTypes {
    ENUM(EnPost, その他, 組長, 若頭, 若頭補佐, 若衆);
    ENUM(eGoureiType, 号令タイプ１ = 1, 号令タイプ２, 号令タイプ３, 号令タイプ４);
    ENUM(eOugiVariation, 奥義 = 1, 号令, お題達成);
    using GvGErrorInfo = ::GvGErrorInfo;
};

// The screen of a running guild battle. It is made anew after each strike; what lasts lies in GvGBtlStateContext. What
// happens in the battle is shown through the operations below: one starts, its partner is asked every frame until it
// answers true. What has no form to show it counts as over.
class MenuGvGBtl : public MenuBase, public MenuGvGBtlTypes {
public:
    MenuGvGBtl();
    ~MenuGvGBtl() override;
    static MenuGvGBtl* Instance() { return m_Instance; }
    static MenuGvGBtlCom* GetCom();
    void ComInsert() override;
    void ResInsert() override;
    void MenuInit() override;
    void FormInsert() override;
    void Destroy() override;
    void ForceUpdate();
    static void StartRuntimeErrorHandle(GvGErrorInfo info) {
        MenuGvGBtlFormErrorHandler::StartRuntimeErrorHandle(std::move(info));
    }
    PROPERTY(bool, Exit, m_Exit)  // it is left for good
    MenuGvGBtlRes* Res() const { return m_Res; }

    // --- The strike
    bool WaitToBattleTransit();
    void RequestStartBattle();
    static void SendStrikeEnd();
    static void SendForceLoseStrikeEnd();
    static void AwakeSleepInBattle(float sleepTime);
    static void RequestStartResult();
    static void RequestTransitionTitleScene();

    // --- What stands on the screen
    void NotifyEnableLayout(bool flag);
    void NotifySetAttackButtonLabelStart(int32_t label);
    void NotifyButtonDisable();
    void NotifyUpdateWarSituationAll();
    void NotifyUpdatePlayer();
    void NotifyUpdateUnit();
    void NotifyResetRecovery(int32_t type);
    void ResetRecovery();
    void NotifyUpdateBG();
    void NotifyOpenOugiDialog();
    void NotifyUpdateOugiIcon();
    void NotifyExitChanceTimeOwner();
    void NotifyExitChanceTimeEnemy();
    bool IsUnitDiplayHPZero(int32_t corpType);
    bool NotifyCheckOwnerKachikomi();  // does the player raid?

    // --- Presentations
    void NotifyStartOpening();
    bool NotifyUpdateOpening();
    void NotifyStartAttack(int32_t attackerGuild, int64_t attackerID, int64_t targetID, int32_t chainNumAttacker,
                           int32_t ptGetAttacker, int32_t defeatNumAttacker, int32_t defeatNumDefender,
                           bool isDefenseSuccess);
    bool NotifyUpdateAttack();
    void NotifyStartMobAttack();
    void NotifyStartKachikomi(int32_t guild, int64_t playerID, int32_t charaID, int32_t damage, bool isOwner);
    bool NotifyUpdateKachikomi();
    void NotifyStartOugiAttackEffect(int32_t guild, int64_t playerID, int32_t charaID, int32_t pointGet, bool isOwner);
    bool NotifyUpdateOugiAttackEffect() { return NotifyUpdateKachikomi(); }
    void NotifyStartOugi(int32_t guild, int64_t playerID, int32_t charaID, int32_t ougiID, int32_t ougiLevel,
                         bool isOwner, int32_t variation);
    bool NotifyUpdateOugi();
    void NotifyStartBattleEffect();
    bool NotifyUpdateStartBattleEffect();
    void NotifyStartBattleResult();
    bool NotifyUpdateBattleResult();
    void NotifyStartBattleMobUpdate(int32_t mobCount) { NotifyStartMobUpdateEffect(mobCount); }
    bool NotifyUpdateBattleMobUpdate() { return NotifyUpdateMobUpdateEffect(); }
    void NotifyStartMobUpdateEffect(int32_t mobCount);
    bool NotifyUpdateMobUpdateEffect();
    void NotifyStartEntry(int32_t guild, int64_t playerId, int32_t charaId, int32_t post);
    bool NotifyUpdateEntry();
    void NotifyStartGoreiCount(int32_t guild, int64_t userID, int32_t count);
    bool NotifyUpdateGoreiCount();
    void NotifyStartFrontEndResult(int32_t result);
    bool NotifyUpdateFrontEndResult();

    // --- The enemy's boss
    void NotifyStartBossAppear(int32_t type);
    bool NotifyUpdateBossAppear();
    void NotifyStartBossDisAppear();
    bool NotifyUpdateBossDisAppear();
    void NotifySetBossIdleFace(const std::string& face);
    void NotifyPlayBossIntimidation();
    void NotifyPlayBossNormalDamage(float startDelay);

    // --- Short effects
    void NotifyStartOugiEffect(int32_t ougiId);
    void NotifyStartBPRecoverEffect();
    void NotifyStartHGRecoverEffect();
    void NotifyStartHeatAttackEffect();
    void NotifyEndHeatAttackEffect();
    void NotifyReStartHeatGaugeEffect();
    void NotifyStartGaugeDamageEffect(int32_t guild);
    void NotifyStartGaugeDamageEffectOwner() { NotifyStartGaugeDamageEffect(0); }
    void NotifyStartGaugeDamageEffectEnemy() { NotifyStartGaugeDamageEffect(1); }

    void SkipEffect();  // ends what plays, unless it may not be skipped
    void OnSendChatMsg(const MenuGvGChat::sCallbackParam& param);
    static void Send(GameNetWSCmdBase&& command);  // over the battle's connection, when there is one

private:
    void InsertForms();
    void StartQuestTutorial();
    void JobExec();
    template <class T, class... A>
    Ptr<T> Insert(A&&... partners) {
        auto form = FormCreate<T>();
        form->Initialize(m_Res, std::forward<A>(partners)...);
        return form;
    }

    static inline Ref<MenuGvGBtl> m_Instance;
    Ptr<MenuGvGBtlCom> m_Com;
    Ptr<MenuGvGBtlRes> m_Res;
    Ptr<MenuGvGBtlFormErrorHandler> m_FormErrorHandler;
    Ptr<MenuGvGBtlFormStage> m_FormStage;
    std::vector<Ptr<MenuGvGBtlFormUnitAttack>> m_FormUnitAttackList, m_FormUnitDefenseList;
    Ptr<MenuGvGBtlFormAttackEffect> m_FormAttackEffect;
    Ptr<MenuGvGBtlFormKachikomiEffect> m_FormKachikomiEffect;
    Ptr<MenuGvGBtlFormOugiEffect> m_FormOugiEffect;
    Ptr<MenuGvGBtlFormGuildStatusDialog> m_FormGuildStatusDialog;
    Ptr<MenuGvGBtlFormOugiDialog> m_FormOugiDialog;
    Ptr<MenuGvGBtlFormOugiDuringDialog> m_FormOugiDuringDialog;
    Ptr<MenuGvGBtlFormOugiDuringEnemyDialog> m_FormOugiDuringEnemyDialog;
    Ptr<MenuGvGBtlFormOugiDuringInfoDialog> m_FormOugiDuringInfoDialog;
    Ptr<MenuGvGBtlFormRecoveryDialog> m_FormRecoveryDialog;
    Ptr<MenuGvGBtlFormMission> m_FormMission;
    Ptr<MenuGvGBtlFormEntryEffect> m_FormEntry;
    Ptr<MenuGvGBtlFormBattleFrontResult> m_FormBattleFrontResult;
    Ptr<MenuGvGBtlFormBattleResult> m_FormBattleResult;
    Ptr<MenuGvGBtlFormFrontGoreiCount> m_FormGoreiCount;
    Ptr<MenuGvGBtlFormRoot> m_FormRoot;
    Ptr<MenuGvGBtlFormOpening> m_FormOpening;
    Ptr<MenuGvGBtlFormRootOugiDuringIcon> m_FormRootOugiDuringIcon;
    Ptr<MenuGvGBtlFormRooEffect> m_FormRootEffect;
    bool m_Exit = false;
};

class MenuGvGBtlStack : public MenuStackBase {
public:
    void ComInsert() override;
    void MenuInsert() override;
};
