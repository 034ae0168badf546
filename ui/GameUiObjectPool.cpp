#include "ui/GameUiObjectPool.h"

void GameUiObjectPool::Create() { MakeKept("GameUiObjectPool"); }
bool GameUiObjectPool::isPreparing() {
    NotBuilt("GameUiObjectPool::isPreparing");
    return {};
}
void GameUiObjectPool::Prepare(const std::string&, PoolType, int32_t) { NotBuilt("GameUiObjectPool::Prepare"); }
void GameUiObjectPool::PushGameUiObject(Ptr<GameUiObject>) { NotBuilt("GameUiObjectPool::PushGameUiObject"); }
Ptr<GameUiObject> GameUiObjectPool::PopGameUiObject(const std::string&, PoolType) {
    NotBuilt("GameUiObjectPool::PopGameUiObject");
    return {};
}
SceneObject* GameUiObjectPool::PopRoot(const std::string&, PoolType) {
    NotBuilt("GameUiObjectPool::PopRoot");
    return {};
}
void GameUiObjectPool::Release(PoolType) { NotBuilt("GameUiObjectPool::Release"); }
void GameUiObjectPool::ReleaseFromKey(const std::string&) { NotBuilt("GameUiObjectPool::ReleaseFromKey"); }
void GameUiObjectPool::ReleaseAll() { NotBuilt("GameUiObjectPool::ReleaseAll"); }
