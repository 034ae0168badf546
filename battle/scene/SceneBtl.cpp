#include "battle/scene/SceneBtl.h"

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/qte/WeaponModelTestMgr.h"
#include "battle/scene/BtlMenuMain.h"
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
    m_BtlEndReq = m_ReleaseFg = false;
    m_BtlFinType = eBtlFinType::RETURN_QUEST;
    GameManager::AwakeSleepTask = nullptr;
    GameManager::AwakeNeglectTask = nullptr;
    GameBattle::m_BtlSleepFg = false;
    MenuMan::MenuStackPush(New<BtlStackBase>());
    WeaponModelTestMgr::Initialize();
}

void SceneBtl::DoUpdateMain() {
    if (m_BtlEndReq && m_CalcMain) {
        int32_t kind = GameBattle::m_QuestListInt[GameBattle::eQuestInt::BATTLE_KIND];
        bool leaves = GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID] >= 0 ||
                      (kind >= eBattleKind::ARENA && kind <= eBattleKind::SCOUT_ARENA);
        if (leaves) {
            GameBattle::DeleteSuspendedBattle();
            NextScene("Home");
        }
        m_CalcMain = nullptr;
    }
    GameSceneBase::DoUpdateMain();
}

bool SceneBtl::DoUpdateLeave() {
    if (!m_ReleaseFg) {
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
        WeaponModelTestMgr::FinalizeEx();
        m_ReleaseFg = m_BtlEndReq = true;
        m_CalcMain = nullptr;
    }
    return true;
}

void SceneBtl::DoOnApplicationQuit() {
    if (auto* sound = GameSound::Instance()) {
        sound->UnloadSeDataBattle();
        sound->UnloadSeDataTalk();
    }
}
