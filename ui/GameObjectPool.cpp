#include "ui/GameObjectPool.h"

void GameObjectPool::Pool(PoolKey, SceneObject*, Released, bool) { NotBuilt("GameObjectPool::Pool"); }
void GameObjectPool::Pool(PoolKey, const std::vector<SceneObject*>&, Released, bool) {
    NotBuilt("GameObjectPool::Pool");
}
void GameObjectPool::Release(PoolKey) { NotBuilt("GameObjectPool::Release"); }
void GameObjectPool::ReleaseGotoBattle() { NotBuilt("GameObjectPool::ReleaseGotoBattle"); }
void GameObjectPool::ReleaseAll() { NotBuilt("GameObjectPool::ReleaseAll"); }
std::vector<SceneObject*> GameObjectPool::GetPoolObjects(PoolKey) const {
    NotBuilt("GameObjectPool::GetPoolObjects");
    return {};
}
