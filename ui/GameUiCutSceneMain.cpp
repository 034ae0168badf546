#include "ui/GameUiCutSceneMain.h"

#include "assets/ComAssetBundle.h"
#include "assets/GameSoundMan.h"
#include "engine/base/Text.h"
#include "engine/scene/RecordAsset.h"
#include "game/GameUpdate.h"
#include "presentation/CutScenePlayPrefab.h"
#include "presentation/EffectSetting.h"
#include "ui/GameUiLoadingMain.h"

namespace {
constexpr char COMMON_BUNDLE[] = "cs_cmn";
constexpr float LATE_SECONDS = 2;
std::string DataBundle(const std::string& name) { return "cspd_" + ToLower(name); }

CutScenePlayPrefab* PlayerOf(SceneObject* object) { return object ? object->Get<CutScenePlayPrefab>() : nullptr; }
void Play(SceneObject* object) {
    if (auto* player = PlayerOf(object)) player->Play();
}
void End(Ref<SceneObject>& object) {
    if (auto* player = PlayerOf(std::exchange(object, nullptr))) player->DestroyCutScene();
}
bool IsReady(SceneObject* object) { return PlayerOf(object) && PlayerOf(object)->IsReady(); }
bool ChkPlayEnd(SceneObject* object) { return !PlayerOf(object) || PlayerOf(object)->IsPlayEnd(); }
}  // namespace

GameUiCutSceneMain* GameUiCutSceneMain::Create() {
    ResourceStore::AddMaker(".cutscene", &MakeRecordAsset<CutScenePlayData>);
    PresentationAssets::AddMakers();
    CutScenePlayPrefab::AddParts();
    if (!m_Instance) m_Instance = New<GameUiCutSceneMain>();
    return m_Instance;
}

void GameUiCutSceneMain::SetPlayStart(const std::string& name) {
    m_PrefabNameReq = name;
    m_PlayStartReq = true;
}

void GameUiCutSceneMain::ContUpdate() {
    // It was shown because a cut was late.
    if (m_LoadingDispFg && !m_LoadingCutFg && GameUiLoadingMain::Instance()->SetLoadingFinish())
        m_LoadingDispFg = false;
    m_CntStepMain = m_StepMain == m_StepMainReq ? m_CntStepMain + 1 : 0;
    m_StepMain = m_StepMainReq;
    if (m_StepMain == eStepMain::NONE && m_PlayStartReq)
        InitStart();
    else if (m_StepMain == eStepMain::CONT_LOAD_DATA && ContLoadData())
        m_StepMainReq = eStepMain::CONT_PLAY;
    else if (m_StepMain == eStepMain::CONT_PLAY && ContPlayMain())
        m_StepMainReq = eStepMain::FINISH;
    else if (m_StepMain == eStepMain::FINISH)
        EndRun();
}

void GameUiCutSceneMain::InitStart() {
    m_ScenePlayerObject = SceneObject::Create("ObjCutScene");
    m_PrefabName = m_PrefabNameReq;
    m_PlayStartReq = m_SkipFg = false;
    m_StepLoad = eStepLoad::NONE;
    m_StepLoadReq = eStepLoad::INIT;
    m_StepMainReq = eStepMain::CONT_LOAD_DATA;
}

void GameUiCutSceneMain::EndRun() {
    ++m_Run;
    if (m_ScenePlayerObject) m_ScenePlayerObject->Destroy();
    for (auto& handle : std::exchange(m_Handles, {})) handle->Release();
    m_ScenePlayData = nullptr;
    m_SceneCommon = {};
    m_SceneCut.clear();
    m_LoadingCutFg = false;
    m_StepMainReq = eStepMain::NONE;
}

// --- Loading

// What arrives after the run has ended is dropped.
void GameUiCutSceneMain::Load(const std::string& bundle, std::function<void(const Asset&)> arrived) {
    m_Handles.push_back(ComAssetBundle::Load(
        bundle, [self = Ref<GameUiCutSceneMain>(this), run = m_Run, arrived = std::move(arrived)](const Asset& asset) {
            if (self && self->m_Run == run) arrived(asset);
        }));
}

bool GameUiCutSceneMain::ContLoadData() {
    m_CntStepLoad = m_StepLoad == m_StepLoadReq ? m_CntStepLoad + 1 : 0;
    m_StepLoad = m_StepLoadReq;
    if (m_StepLoad == eStepLoad::READY_WAIT) {
        if (!IsReady(m_ObjSceneNow)) return false;
        Play(m_ObjSceneNow);
        m_SceneCutNo = 1;
        return true;
    }
    if (m_CntStepLoad > 0) return false;
    auto fail = [this](const std::string& what) {
        LogWarning("the cut scene " + m_PrefabName + " has no " + what);
        m_StepMainReq = eStepMain::FINISH;
    };
    switch (m_StepLoad) {
        case eStepLoad::INIT:
            Load(COMMON_BUNDLE, [this](const Asset&) { m_StepLoadReq = eStepLoad::START_COMMON1; });
            break;
        case eStepLoad::START_COMMON1:
            Load(DataBundle(m_PrefabName), [this, fail](const Asset& asset) {
                m_ScenePlayData = asset.As<CutScenePlayData>();
                m_StepLoadReq = eStepLoad::START_COMMON2;
                if (!m_ScenePlayData) fail("play data");
            });
            break;
        case eStepLoad::START_COMMON2:
            if (m_ScenePlayData->common_cutscene.empty()) {
                m_StepLoadReq = eStepLoad::START_FIRST;
                break;
            }
            Load(m_ScenePlayData->common_cutscene, [this](const Asset& asset) {
                m_SceneCommon = CutSceneAsset::From(asset);
                m_StepLoadReq = eStepLoad::START_FIRST;
            });
            break;
        case eStepLoad::START_FIRST:
            m_SceneCut.resize(m_ScenePlayData->cutscene_tbl.size());
            if (m_SceneCut.empty() || m_ScenePlayData->cutscene_tbl[0].empty()) {
                fail("cuts");
                break;
            }
            Load(m_ScenePlayData->cutscene_tbl[0], [this, fail](const Asset& asset) {
                m_SceneCut[0] = CutSceneAsset::From(asset);
                m_StepLoadReq = eStepLoad::FINISH;
                if (!m_SceneCut[0]) fail("first cut");
            });
            break;
        default:
            StartFirst();
            m_StepLoadReq = eStepLoad::READY_WAIT;
    }
    return false;
}

void GameUiCutSceneMain::StartFirst() {
    m_ObjSceneNext = nullptr;
    m_SceneCutNo = 0;
    m_LoadingCutNo = -1;
    m_LoadingCutFg = false;
    if (m_SceneCommon) {
        m_ObjSceneCommon =
            InitSetupCutScene(m_SceneCommon.cutscene, nullptr, -1, COMMON_BUNDLE, DataBundle(m_PrefabName));
        Play(m_ObjSceneCommon);
    }
    m_ObjSceneNow = InitSetupCutScene(m_SceneCut[0].cutscene, m_ObjSceneCommon, 0, m_ScenePlayData->cutscene_tbl[0]);
}

SceneObject* GameUiCutSceneMain::InitSetupCutScene(SceneObject* prefab, SceneObject* commonScene, int32_t cut_no,
                                                   const std::string& bundleName0, const std::string& bundleName1) {
    auto* object = SceneObject::Create(prefab->Name(), m_ScenePlayerObject);
    object->Add<CutScenePlayPrefab>()->PreLoad(prefab, commonScene, cut_no == 0 ? m_ScenePlayData->fade_in_time : 0,
                                               cut_no == CutNum() - 1 ? m_ScenePlayData->fade_out_time : 0, bundleName0,
                                               bundleName1);
    return object;
}

void GameUiCutSceneMain::SetLoadSceneCut(int32_t cut_no) {
    m_LoadingCutNo = cut_no;
    m_LoadingCutFg = true;
    m_LoadingCount = 0;
    const std::string& bundle = m_ScenePlayData->cutscene_tbl[cut_no];
    Load(bundle, [this, cut_no, bundle](const Asset& asset) {
        m_SceneCut[cut_no] = CutSceneAsset::From(asset);
        if (!m_SkipFg && m_SceneCut[cut_no])
            m_ObjSceneNext = InitSetupCutScene(m_SceneCut[cut_no].cutscene, m_ObjSceneCommon, cut_no, bundle);
        m_LoadingCutFg = false;
    });
}

// --- Playing

bool GameUiCutSceneMain::ContPlayMain() {
    if (!m_ObjSceneNext && !m_SkipFg && m_SceneCutNo < CutNum() && m_LoadingCutNo != m_SceneCutNo)
        SetLoadSceneCut(m_SceneCutNo);
    if (!m_SkipFg && !ChkPlayEnd(m_ObjSceneNow)) return false;
    End(m_ObjSceneNow);
    if (m_LoadingCutFg) {
        m_LoadingCount += GameUpdate::GetFrameSec();
        if (m_LoadingCount >= LATE_SECONDS && !std::exchange(m_LoadingDispFg, true))
            GameUiLoadingMain::Instance()->SetLoadingStart(SceneHomeTypes::SceneTab::EVENT_SCRIPT,
                                                           GameUiLoadingMain::eDispType::TYPE_SIMPLE, false);
        return false;
    }
    if (m_ObjSceneNext) {
        m_ObjSceneNow = std::exchange(m_ObjSceneNext, nullptr);
        if (!m_SkipFg) Play(m_ObjSceneNow);
        ++m_SceneCutNo;
        return false;
    }
    End(m_ObjSceneCommon);
    if (auto* sounds = GameSoundMan::Instance()) {
        sounds->UnloadSound(GameSoundMan::SoundCategory::CUTSCENE);
        sounds->UnloadBgm(GameSoundMan::SoundCategory::CUTSCENE);
    }
    return true;
}
