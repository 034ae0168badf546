#pragma once
#include "framework/sys/Singleton.h"

class Asset;

// Keeps character models: their templates, each loaded once, and instances that were given back.
class SpinePool : public SingletonBehaviour<SpinePool> {
public:
    // When a parked instance may be thrown away.
    ENUM(eCategory, None = -1, Resident, Scene, EventScript, Battle, GvG, MaxCount);

    struct Prefab {
        static SceneObject* Get(const std::string& in_assetName, const std::string& in_name);  // none while it loads
        static bool isLoading();
        // How many are kept at most.
        static void SetRegulateParam(int32_t in_prefabMax, int32_t in_instanceMax);
        static void ResetRegulateParam();  // as the device bears
        static void Regulate();            // throws the surplus away, least recently used first
    };
    struct SpineObj {
        static void Push(eCategory in_category, SceneObject* in_prefab, SceneObject* in_go);
        static SceneObject* Pop(eCategory in_category, SceneObject* in_prefab);  // none: the caller makes its own
        static void Release(eCategory in_category);
    };
    static void Create();
    static void ReleaseAll();

private:
    friend struct SpinePoolTest;
    struct prefab_t {
        std::string assetName, name;
        Ref<SceneObject> prefab;  // none while it loads
        int32_t refCount = 0;     // instances that are in use
    };
    struct spine_instance_t {
        eCategory category;
        Ref<SceneObject> prefab, instanceObj;
    };
    prefab_t* Find(const SceneObject* prefab);
    void Loaded(const std::string& assetName, const std::string& name, const Asset& asset);
    template <class F>
    void DestroyInstances(F which);

    int32_t m_prefabManageMax = 16, m_spineInstanceManageMax = 32, m_loadingCount = 0;
    std::vector<prefab_t> m_prefabList;  // the most recently used one last
    std::vector<spine_instance_t> m_spineInstanceList;
};
