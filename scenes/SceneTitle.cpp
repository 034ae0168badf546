#include "scenes/SceneTitle.h"

#include "framework/screen/MenuMan.h"
#include "game/BackKey.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "scenes/TitleMenuStackBase.h"
#include "ui/GameObjectPool.h"
#include "ui/SpinePool.h"

void SceneTitle::DoAwake() {
    auto& addresses = GameAddress::GameAddressSetting.settings;
    if (!addresses.empty()) GameAddress::SetCurrentSetting(addresses.front());
    enableFade = false;
    GameManager::FadeOut(0);
    ComUpdate::Create();
    GameUpdate::Create();
    MenuMan::MenuCmnRemove(MenuMan::MenuType::HEADER);
    MenuMan::MenuCmnRemove(MenuMan::MenuType::LAUNCHER);
    GameUpdate::ObjectPool()->ReleaseAll();
    BackKey::ForgetAll();
    GameUpdate::Instance()->m_NowScene = GameUpdate::SceneType::TITLE;
    MenuMan::MenuStackPush(New<TitleMenuStackBase>());
    GameManager::AwakeSleepTask = nullptr;
    SpinePool::Prefab::ResetRegulateParam();
}

void SceneTitle::DoUpdateGameMain() {
    if (!MenuMan::GetNextSceneName().empty()) NextScene(MenuMan::GetNextSceneName());
    if (!std::exchange(m_BattleRestartReq, false)) return;
    MenuMan::MenuStackPop();
    NextScene("Btl");
}
