#pragma once
#include "framework/sys/Singleton.h"
#include "ui/GameUiObject.h"

// Keeps screen elements, and their layouts made in advance, that are shown again and again.
class GameUiObjectPool : public SingletonBehaviour<GameUiObjectPool> {
public:
    using PoolType = GameUiObject::PoolType;
    static void Create();
    static bool isPreparing();
    static void Prepare(const std::string& filename, PoolType poolType, int32_t num);
    static void PushGameUiObject(Ptr<GameUiObject> uiobj);
    static Ptr<GameUiObject> PopGameUiObject(const std::string& key, PoolType poolType);
    static SceneObject* PopRoot(const std::string& key, PoolType poolType);
    static void Release(PoolType poolType);
    static void ReleaseFromKey(const std::string& key);
    static void ReleaseAll();
};
