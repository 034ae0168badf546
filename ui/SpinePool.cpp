#include "ui/SpinePool.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "data/player/GameOption.h"
#include "game/GameManager.h"

void SpinePool::Create() { MakeKept("SpinePool"); }

template <class F>
void SpinePool::DestroyInstances(F which) {
    std::vector<spine_instance_t> gone;
    std::erase_if(m_spineInstanceList, [&](auto& one) {
        bool goes = !one.instanceObj || which(one);
        if (goes) gone.push_back(one);
        return goes;
    });
    for (auto& one : gone)
        if (one.instanceObj) one.instanceObj->Destroy();
}

void SpinePool::ReleaseAll() {
    auto* pool = Instance();
    if (!pool) return;
    pool->DestroyInstances([](auto&) { return true; });
    for (auto& entry : std::exchange(pool->m_prefabList, {}))
        if (entry.prefab) entry.prefab->Destroy();
}

// --- Templates

SpinePool::prefab_t* SpinePool::Find(const SceneObject* prefab) {
    auto found =
        std::ranges::find_if(m_prefabList, [&](auto& entry) { return prefab && entry.prefab.Get() == prefab; });
    return found == m_prefabList.end() ? nullptr : &*found;
}

SceneObject* SpinePool::Prefab::Get(const std::string& in_assetName, const std::string& in_name) {
    auto* pool = Instance();
    if (!pool) return nullptr;
    std::string assetName = in_assetName + (GameOption::LowModeFlg() ? "_l" : "");
    auto& list = pool->m_prefabList;
    auto found =
        std::ranges::find_if(list, [&](auto& entry) { return entry.assetName == assetName && entry.name == in_name; });
    if (found != list.end()) {
        std::rotate(found, found + 1, list.end());
        return list.back().prefab;
    }
    list.push_back({assetName, in_name, {}, 0});
    ++pool->m_loadingCount;
    ComAssetBundle::LoadOnce(assetName, in_name, [self = Ref<SpinePool>(pool), assetName, in_name](const Asset& asset) {
        if (!self) return;
        --self->m_loadingCount;
        self->Loaded(assetName, in_name, asset);
    });
    return nullptr;
}

void SpinePool::Loaded(const std::string& assetName, const std::string& name, const Asset& asset) {
    auto entry =
        std::ranges::find_if(m_prefabList, [&](auto& one) { return one.assetName == assetName && one.name == name; });
    if (entry == m_prefabList.end() || entry->prefab) return;  // nobody wants it any more
    if (!asset.Template()) {
        LogWarning("there is no model \"" + name + "\" in " + assetName);
        m_prefabList.erase(entry);  // the next request tries again
        return;
    }
    auto* copy = asset.Template()->Clone(Owner(), [](SceneObject& made) { made.SetActive(false); });
    copy->SetName(asset.Template()->Name());
    entry->prefab = copy;
}

bool SpinePool::Prefab::isLoading() { return Instance() && Instance()->m_loadingCount > 0; }
void SpinePool::Prefab::SetRegulateParam(int32_t in_prefabMax, int32_t in_instanceMax) {
    if (!Instance()) return;
    Instance()->m_prefabManageMax = std::max(in_prefabMax, 0);
    Instance()->m_spineInstanceManageMax = std::max(in_instanceMax, 0);
}
void SpinePool::Prefab::ResetRegulateParam() {
    if (GameManager::LowMemoryPhone())
        SetRegulateParam(4, 8);
    else
        SetRegulateParam(16, GameOption::LowModeFlg() ? 48 : 32);
}

void SpinePool::Prefab::Regulate() {
    auto* pool = Instance();
    if (!pool) return;
    auto& list = pool->m_prefabList;
    for (size_t i = 0; i < list.size() && static_cast<int32_t>(list.size()) >= pool->m_prefabManageMax;) {
        if (list[i].refCount > 0) {
            ++i;
            continue;
        }
        Ref<SceneObject> prefab = list[i].prefab;
        list.erase(list.begin() + static_cast<ptrdiff_t>(i));
        if (!prefab) continue;
        pool->DestroyInstances([&](auto& one) { return one.prefab.Get() == prefab; });
        prefab->Destroy();
    }
    auto surplus = static_cast<int32_t>(pool->m_spineInstanceList.size()) - pool->m_spineInstanceManageMax;
    if (surplus > 0) pool->DestroyInstances([&](auto&) { return surplus-- > 0; });
}

// --- Instances

void SpinePool::SpineObj::Push(eCategory in_category, SceneObject* in_prefab, SceneObject* in_go) {
    auto* pool = Instance();
    if (!pool || !in_go) return;
    auto& list = pool->m_spineInstanceList;
    if (std::ranges::any_of(list, [&](auto& one) { return one.instanceObj.Get() == in_go; })) return;
    auto* entry = pool->Find(in_prefab);
    if (!entry) {
        LogWarning("the template of " + in_go->Name() + " is not in the pool: the model cannot be kept");
        return in_go->Destroy();
    }
    --entry->refCount;
    if (!list.empty() && static_cast<int32_t>(list.size()) >= pool->m_spineInstanceManageMax)
        pool->DestroyInstances([first = true](auto&) mutable { return std::exchange(first, false); });
    list.push_back({in_category, in_prefab, in_go});
    in_go->SetActive(false);
    in_go->SetParent(pool->Owner());
}

SceneObject* SpinePool::SpineObj::Pop(eCategory in_category, SceneObject* in_prefab) {
    auto* pool = Instance();
    auto* entry = pool ? pool->Find(in_prefab) : nullptr;
    if (!entry) return nullptr;
    ++entry->refCount;
    auto& list = pool->m_spineInstanceList;
    auto found = std::ranges::find_if(list, [&](auto& one) {
        return one.instanceObj && one.category == in_category && one.prefab.Get() == in_prefab;
    });
    if (found == list.end()) return nullptr;
    SceneObject* instance = found->instanceObj;
    list.erase(found);
    instance->SetActive(true);
    return instance;
}

void SpinePool::SpineObj::Release(eCategory in_category) {
    if (Instance()) Instance()->DestroyInstances([&](auto& one) { return one.category == in_category; });
}
