#include "ui/GameUiObjectPool.h"

#include "framework/sys/CachedResourcesManager.h"

void GameUiObjectPool::Create() { MakeKept("GameUiObjectPool"); }
bool GameUiObjectPool::isPreparing() {
    auto* cache = CachedResourcesManager::Instance();
    return cache && cache->isLoading();
}

GameUiObjectPool::stack_t* GameUiObjectPool::Stack(const std::string& key, PoolType poolType) {
    bool known = poolType >= 0 && poolType < PoolType::MaxCount;
    return known && Instance() ? &Instance()->m_dict[key].stackArray[poolType] : nullptr;
}

void GameUiObjectPool::Prepare(const std::string& in_filename, PoolType in_poolType, int32_t in_num) {
    if (in_num < 1) return;
    auto* stack = Stack(in_filename, in_poolType);
    if (!stack) return;
    int32_t missing = in_num - static_cast<int32_t>(stack->roots.size() + stack->elements.size());
    auto* cache = CachedResourcesManager::Instance();
    if (missing < 1 || !cache) return;
    cache->Load(in_filename, [in_filename, in_poolType, missing](FileResultObject& result) {
        SceneObject* found = result.engineObject.Template();
        if (!found) LogError("there is no layout \"" + in_filename + "\"");
        for (int32_t i = 0; found && i < missing; ++i)
            PushRoot(in_filename, in_poolType, found->Clone(nullptr, [](SceneObject& copy) { copy.SetActive(false); }));
        return true;
    });
}

void GameUiObjectPool::Park(SceneObject& root) {
    root.SetActive(false);
    root.SetParent(Instance()->Owner());
}
void GameUiObjectPool::PushRoot(const std::string& key, PoolType poolType, SceneObject* root) {
    auto* stack = Stack(key, poolType);
    if (!stack || !root) return;
    Park(*root);
    stack->roots.push_back(root);
}

void GameUiObjectPool::PushGameUiObject(Ptr<GameUiObject> in_uiobj) {
    if (!in_uiobj || in_uiobj->m_path.empty() || !in_uiobj->Root()) return;
    auto* stack = Stack(in_uiobj->m_path, in_uiobj->m_poolType);
    if (!stack || std::ranges::find(stack->elements, in_uiobj.Get(), &Ptr<GameUiObject>::Get) != stack->elements.end())
        return;
    Park(*in_uiobj->Root());
    in_uiobj->ResetButtonCallback();
    stack->elements.push_back(std::move(in_uiobj));
}

Ptr<GameUiObject> GameUiObjectPool::PopGameUiObject(const std::string& in_key, PoolType in_poolType) {
    auto* stack = Stack(in_key, in_poolType);
    if (!stack || stack->elements.empty()) return nullptr;
    Ptr<GameUiObject> element = std::move(stack->elements.back());
    stack->elements.pop_back();
    return element;
}
SceneObject* GameUiObjectPool::PopRoot(const std::string& in_key, PoolType in_poolType) {
    auto* stack = Stack(in_key, in_poolType);
    if (!stack || stack->roots.empty()) return nullptr;
    SceneObject* root = stack->roots.back();
    stack->roots.pop_back();
    return root;
}

void GameUiObjectPool::Clear(stack_t& stack) {
    stack_t old = std::move(stack);
    stack = {};
    for (auto& root : old.roots)
        if (root) root->Destroy();
    for (auto& element : old.elements) element->ForceRelease();
}
void GameUiObjectPool::Release(PoolType in_poolType) {
    if (!Instance() || in_poolType < 0 || in_poolType >= PoolType::MaxCount) return;
    for (auto& [key, element] : Instance()->m_dict) Clear(element.stackArray[in_poolType]);
}
void GameUiObjectPool::ReleaseFromKey(const std::string& in_key) {
    if (!Instance() || !Instance()->m_dict.contains(in_key)) return;
    for (auto& stack : Instance()->m_dict[in_key].stackArray) Clear(stack);
    Instance()->m_dict.erase(in_key);
}
void GameUiObjectPool::ReleaseAll() {
    Release(PoolType::Resident);
    Release(PoolType::Scene);
    if (Instance()) Instance()->m_dict.clear();
}
