#pragma once
#include <array>
#include <map>

#include "framework/sys/Singleton.h"
#include "ui/GameUiObject.h"

// Keeps screen elements, and their layouts made in advance, that are shown again and again; by the layout's path.
class GameUiObjectPool : public SingletonBehaviour<GameUiObjectPool> {
public:
    using PoolType = GameUiObject::PoolType;
    struct stack_t {
        std::vector<Ref<SceneObject>> roots;
        std::vector<Ptr<GameUiObject>> elements;
    };
    struct element_t {
        std::array<stack_t, PoolType::MaxCount> stackArray;
    };

    static void Create();
    static bool isPreparing();
    static void Prepare(const std::string& in_filename, PoolType in_poolType, int32_t in_num);
    static void PushGameUiObject(Ptr<GameUiObject> in_uiobj);
    static Ptr<GameUiObject> PopGameUiObject(const std::string& in_key, PoolType in_poolType);
    static SceneObject* PopRoot(const std::string& in_key, PoolType in_poolType);
    static void Release(PoolType in_poolType);
    static void ReleaseFromKey(const std::string& in_key);
    static void ReleaseAll();
    const std::map<std::string, element_t>& dict() const { return m_dict; }

private:
    static stack_t* Stack(const std::string& key, PoolType poolType);  // none without a pool
    static void PushRoot(const std::string& key, PoolType poolType, SceneObject* root);
    static void Park(SceneObject& root);
    static void Clear(stack_t& stack);
    std::map<std::string, element_t> m_dict;
};
