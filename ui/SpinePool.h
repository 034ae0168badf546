#pragma once
#include "framework/sys/Singleton.h"

// Keeps character models and their templates that are shown again.
class SpinePool : public SingletonBehaviour<SpinePool> {
public:
    ENUM(eCategory, None = -1, Resident, Scene, EventScript, Battle, GvG, MaxCount);
    struct SpineObj {
        static void Push(eCategory in_category, SceneObject* templateObject, SceneObject* in_go);
        static SceneObject* Pop(eCategory in_category, SceneObject* templateObject);
        static void Release(eCategory in_category);
    };
    static void Create();
    static void ReleaseAll();
    static SceneObject* GetTemplate(const std::string& in_assetName, const std::string& templateName);
    static bool isLoading();
    static void SetRegulateParam(int32_t templatesMax, int32_t instancesMax);
    static void ResetRegulateParam();
    static void Regulate();
};
