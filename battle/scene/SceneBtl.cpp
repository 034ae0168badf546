#include "battle/scene/SceneBtl.h"

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/qte/WeaponModelTestMgr.h"
#include "battle/scene/BtlMenuMain.h"
#include "features/gvg/GvGBtlInBattleContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"

void SceneBtl::DoAwake() {
    enableFade = false;
    ComUpdate::Create();
    GameUpdate::Create();
    SceneHome::SetInstanceClear();
    m_CalcMain = New<BtlCalcMain>();
    GameManager::AwakeSleepTask = nullptr;
    GameManager::AwakeNeglectTask = nullptr;
    GameBattle::m_BtlSleepFg = false;
    MenuMan::MenuStackPush(New<BtlStackBase>());
    WeaponModelTestMgr::Initialize();
}

void SceneBtl::DoUpdateMain() {
    if (m_CalcMain && m_CalcMain->m_BtlEndReq) {
        int32_t kind = GameBattle::m_QuestListInt[GameBattle::eQuestInt::BATTLE_KIND];
        bool leaves = GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID] >= 0 ||
                      (kind >= eBattleKind::ARENA && kind <= eBattleKind::SCOUT_ARENA);
        if (leaves) {
            GameBattle::DeleteSuspendedBattle();
            NextScene("Home");
        }
        EndFight();
    }
    GameSceneBase::DoUpdateMain();
}

bool SceneBtl::DoUpdateLeave() {
    if (!m_CalcMain) return true;
    if (!m_CalcMain->m_BtlEndReq) {
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
    }
    WeaponModelTestMgr::FinalizeEx();
    EndFight();
    return true;
}

// Also one that is left in the middle gives back its sounds, voices and the speed of the effects.
void SceneBtl::EndFight() {
    GvGBtlInBattleContext::Destroy();
    GvGEffectManager::DestroyInstance();
    m_CalcMain->ContRelease();
    m_CalcMain = nullptr;
}

void SceneBtl::DoOnApplicationQuit() {
    if (auto* sound = GameSound::Instance()) {
        sound->UnloadSeDataBattle();
        sound->UnloadSeDataTalk();
    }
}
