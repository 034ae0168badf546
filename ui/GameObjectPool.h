#pragma once
#include "engine/scene/Component.h"

// Keeps the heavy cells of card lists between visits.
class GameObjectPool : public Component {
public:
    ENUM(PoolKey, CardListSmall, CardListLarge, CardEquip, CardItem, CardEquipUnit);
    using Released = std::function<void(SceneObject*)>;
    void Pool(PoolKey key, SceneObject* object, Released onRelease = {}, bool needReleaseGoToBattle = false);
    void Pool(PoolKey key, const std::vector<SceneObject*>& objects, Released onRelease = {},
              bool needReleaseGoToBattle = false);
    void Release(PoolKey key);
    void ReleaseGotoBattle();
    void ReleaseAll();
    std::vector<SceneObject*> GetPoolObjects(PoolKey key) const;
};
