#include "ui/GameObjectPool.h"

#include <algorithm>

void GameObjectPool::PoolObject::Release() {
    if (SceneObject* object = m_Object) {
        if (auto call = std::exchange(OnRelease, nullptr)) call(object);
        if (m_Object) m_Object->Destroy();
    }
    *this = {};
}

void GameObjectPool::Pool(PoolKey key, SceneObject* object, Released onRelease, bool needReleaseGoToBattle) {
    if (!object) return;
    auto& list = m_PoolObjects[key];
    if (std::ranges::none_of(list, [&](auto& one) { return one.m_Object.Get() == object; }))
        list.push_back({object, std::move(onRelease), needReleaseGoToBattle});
    if (object->Parent() != Owner()) object->SetParent(Owner(), ePlace::KEEP_WORLD);
    object->SetActive(false);
}
void GameObjectPool::Pool(PoolKey key, const std::vector<SceneObject*>& objects, Released onRelease,
                          bool needReleaseGoToBattle) {
    for (auto* object : objects) Pool(key, object, onRelease, needReleaseGoToBattle);
}

void GameObjectPool::Release(PoolKey key) {
    auto entry = m_PoolObjects.extract(key);
    if (!entry) return;
    for (auto& one : entry.mapped()) one.Release();
}
void GameObjectPool::ReleaseGotoBattle() {
    for (auto& [key, list] : m_PoolObjects)
        for (auto& one : list)
            if (one.m_needReleaseGoToBattle) one.Release();
    std::erase_if(m_PoolObjects, [](auto& entry) {
        return std::ranges::none_of(entry.second, [](auto& one) { return one.m_Object.Get() != nullptr; });
    });
}
void GameObjectPool::ReleaseAll() {
    while (!m_PoolObjects.empty()) Release(m_PoolObjects.begin()->first);
}

std::optional<std::vector<SceneObject*>> GameObjectPool::GetPoolObjects(PoolKey key) const {
    auto found = m_PoolObjects.find(key);
    if (found == m_PoolObjects.end()) return std::nullopt;
    std::vector<SceneObject*> objects;
    for (auto& one : found->second) objects.push_back(one.m_Object);
    return objects;
}
