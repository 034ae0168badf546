#pragma once
#include <map>

#include "engine/scene/Component.h"

// Keeps the heavy cells of card lists between visits.
class GameObjectPool : public Component {
public:
    ENUM(PoolKey, CardListSmall, CardListLarge, CardEquip, CardItem, CardEquipUnit);
    using Released = std::function<void(SceneObject*)>;

    // What is parked again keeps the callback and the mark of its first parking.
    void Pool(PoolKey key, SceneObject* object, Released onRelease = {}, bool needReleaseGoToBattle = false);
    void Pool(PoolKey key, const std::vector<SceneObject*>& objects, Released onRelease = {},
              bool needReleaseGoToBattle = false);
    // Each ends the objects, after their callbacks.
    void Release(PoolKey key);
    void ReleaseGotoBattle();
    void ReleaseAll();
    // In the order of parking, with empty places where objects have ended; none when nothing was parked.
    std::optional<std::vector<SceneObject*>> GetPoolObjects(PoolKey key) const;

private:
    struct PoolObject {
        Ref<SceneObject> m_Object;
        Released OnRelease;
        bool m_needReleaseGoToBattle;
        void Release();
    };
    std::map<PoolKey, std::vector<PoolObject>> m_PoolObjects;
};
