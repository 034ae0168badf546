#pragma once
#include "presentation/CutSceneData.h"

class AssetBundleHandle;
class CutScenePlayPrefab;

// Plays cut scenes by name: one cut after the other, each loaded while the one before it plays.
class GameUiCutSceneMain : public Object {
public:
    ENUM(eStepMain, NONE = -1, CONT_LOAD_DATA, CONT_PLAY, FINISH, NUM);
    ENUM(eStepLoad, NONE = -1, INIT, START_COMMON1, START_COMMON2, START_FIRST, FINISH, READY_WAIT, NUM);

    static GameUiCutSceneMain* Create();
    static GameUiCutSceneMain* Instance() { return m_Instance; }
    void SetPlayStart(const std::string& name);  // when the present one has ended
    bool ChkPlayFinish() const { return m_StepMain == eStepMain::NONE || m_StepMain == eStepMain::FINISH; }
    void SetPlayStop() { m_SkipFg = true; }
    void FourceStop() { m_LoadingCutFg = false; }  // a cut that still loads does not come any more
    void ContUpdate();                             // once a frame

private:
    friend struct CutScenes;
    using Handle = Ptr<AssetBundleHandle>;
    void InitStart();
    bool ContLoadData();
    void Load(const std::string& bundle, std::function<void(const Asset&)> arrived);
    void StartFirst();
    bool ContPlayMain();
    void SetLoadSceneCut(int32_t cut_no);
    SceneObject* InitSetupCutScene(SceneObject* prefab, SceneObject* commonScene, int32_t cut_no,
                                   const std::string& bundleName0, const std::string& bundleName1 = {});
    void EndRun();
    int32_t CutNum() const { return static_cast<int32_t>(m_SceneCut.size()); }

    static inline Ptr<GameUiCutSceneMain> m_Instance;
    Ref<SceneObject> m_ScenePlayerObject;
    std::shared_ptr<const CutScenePlayData> m_ScenePlayData;
    CutSceneAsset m_SceneCommon;
    std::vector<CutSceneAsset> m_SceneCut;
    Ref<SceneObject> m_ObjSceneCommon, m_ObjSceneNow, m_ObjSceneNext;
    std::vector<Handle> m_Handles;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::NONE;
    eStepLoad m_StepLoad = eStepLoad::NONE, m_StepLoadReq = eStepLoad::NONE;
    std::string m_PrefabName, m_PrefabNameReq;
    int32_t m_CntStepMain = 0, m_CntStepLoad = -1, m_SceneCutNo = 0, m_LoadingCutNo = -1, m_Run = 0;
    bool m_PlayStartReq = false, m_LoadingCutFg = false, m_LoadingDispFg = false, m_SkipFg = false;
    float m_LoadingCount = 0;
};
