#include "devtools/authoring/CutSceneTest.h"

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"
#include "assets/GameSoundMan.h"
#include "data/player/GameOption.h"
#include "presentation/CutScenePlayPrefab.h"

namespace {
constexpr char SAMPLE[] = "cspd_010001";
}

SceneObject* CutSceneTestPlayer::setup_cutscene(SceneObject* prefab, SceneObject* common, int32_t cut, int32_t cuts,
                                                float fade_in, float fade_out) {
    auto* player = SceneObject::Create("cut " + std::to_string(cut), Owner());
    player->Add<CutScenePlayPrefab>()->PreLoad(prefab, common, cut == 0 ? fade_in : 0, cut + 1 == cuts ? fade_out : 0,
                                               {}, {});
    return player;
}
void CutSceneTestPlayer::play_cutscene(SceneObject* player) {
    if (player) player->Get<CutScenePlayPrefab>()->Play();
}
void CutSceneTestPlayer::stop_cutscene(SceneObject* player) {
    if (player) player->Get<CutScenePlayPrefab>()->DestroyCutScene();
}
bool CutSceneTestPlayer::is_play_end(SceneObject* player) {
    return !player || player->Get<CutScenePlayPrefab>()->IsPlayEnd();
}
void CutSceneTestPlayer::ReleaseSounds() {
    auto* sounds = GameSoundMan::Instance();
    if (!sounds) return;
    sounds->UnloadSound(GameSoundMan::SoundCategory::CUTSCENE);
    sounds->UnloadBgm(GameSoundMan::SoundCategory::CUTSCENE);
}

// --- CutScenePlayEditor

SceneObject* CutScenePlayEditor::Setup(int32_t cut) {
    SceneObject* prefab = cut < 0 ? setting.common_cutscene.Get() : setting.cutscene_tbl[cut].Get();
    return setup_cutscene(prefab, cmn_scn, cut, static_cast<int32_t>(setting.cutscene_tbl.size()), setting.fade_in_time,
                          setting.fade_out_time);
}
void CutScenePlayEditor::Play() {
    if (setting.cutscene_tbl.empty()) return LogWarning("the cut scene has no cuts");
    cmn_scn = Setup(-1);
    play_cutscene(cmn_scn);
    current_scn = Setup(0);
    play_cutscene(current_scn);
    next_cut = 1;
}

void CutScenePlayEditor::Update() {
    if (!next_scn && next_cut < static_cast<int32_t>(setting.cutscene_tbl.size())) next_scn = Setup(next_cut++);
    if (!is_play_end(current_scn)) return;
    stop_cutscene(current_scn);
    current_scn = std::exchange(next_scn, nullptr);
    if (current_scn) return play_cutscene(current_scn);
    stop_cutscene(cmn_scn);
    ReleaseSounds();
    Owner()->Destroy();
}

// --- CutScenePlayTest

void CutScenePlayTest::Load(const std::string& bundle, std::function<bool(const Asset&)> take) {
    m_Loading = true;
    ComAssetBundle::LoadOnce(bundle, bundle,
                             [self = Ref<CutScenePlayTest>(this), bundle, take = std::move(take)](const Asset& asset) {
                                 if (!self) return;
                                 self->m_Loading = false;
                                 if (take(asset)) return;
                                 LogWarning("the cut scene " + self->cspd_name + " ends: there is no " + bundle);
                                 self->End();
                             });
}
void CutScenePlayTest::End() {
    play_mode = PLAYMODE::END;
    stop_cutscene(cutscene_cmn);
    Owner()->Destroy();
}

void CutScenePlayTest::Start() {
    Load(cspd_name, [this](const Asset& asset) {
        play_data = asset.As<CutScenePlayData>();
        if (!play_data || play_data->cutscene_tbl.empty()) return false;
        if (play_data->common_cutscene.empty()) return true;
        Load(play_data->common_cutscene, [this](const Asset& common) {
            if (!common.Template()) return false;
            cutscene_cmn = setup_cutscene(common.Template(), nullptr, -1, 0, 0, 0);
            play_cutscene(cutscene_cmn);
            return true;
        });
        return true;
    });
}

void CutScenePlayTest::Update() {
    if (m_Loading || !play_data) return;
    const auto count = static_cast<int32_t>(play_data->cutscene_tbl.size());
    if (play_mode == PLAYMODE::LOAD) {
        play_mode = PLAYMODE::PLAY;
        Load(play_data->cutscene_tbl[current_scene], [this, count](const Asset& asset) {
            if (!asset.Template()) return false;
            cutscene_scn = setup_cutscene(asset.Template(), cutscene_cmn, current_scene, count, play_data->fade_in_time,
                                          play_data->fade_out_time);
            play_cutscene(cutscene_scn);
            return true;
        });
    } else if (play_mode == PLAYMODE::PLAY && is_play_end(cutscene_scn)) {
        stop_cutscene(cutscene_scn);
        if (++current_scene < count)
            play_mode = PLAYMODE::LOAD;
        else
            End();
    }
}

// --- The scenes

void CutSceneTestScene::DoAwake() {
    ToolScene::DoAwake();
    CriDataMan::DownloadStart();
    GameOption::SetVolume(100, 100, 100);
}
void CutSceneTestScene::Begin() {
    SceneObject::Create("CutScene")->Add<CutScenePlayTest>([](CutScenePlayTest& test) { test.cspd_name = SAMPLE; });
}

void CutSceneEditorScene::Begin() {
    const auto take = [this](const std::string& bundle, std::function<void(const Asset&)> set) {
        ++m_Missing;
        ComAssetBundle::LoadOnce(bundle, bundle, [self = Ref<CutSceneEditorScene>(this), set](const Asset& asset) {
            if (!self) return;
            set(asset);
            if (--self->m_Missing > 0) return;
            SceneObject::Create("CutScene")
                ->Add<CutScenePlayEditor>([&](CutScenePlayEditor& editor) { editor.setting = self->m_Setting; })
                ->Play();
        });
    };
    take(SAMPLE, [this, take](const Asset& asset) {
        auto data = asset.As<CutScenePlayData>();
        if (!data) return;
        m_Setting.fade_in_time = data->fade_in_time, m_Setting.fade_out_time = data->fade_out_time;
        m_Setting.cutscene_tbl.resize(data->cutscene_tbl.size());
        take(data->common_cutscene, [this](const Asset& common) { m_Setting.common_cutscene = common.Template(); });
        for (size_t i = 0; i < data->cutscene_tbl.size(); ++i)
            take(data->cutscene_tbl[i], [this, i](const Asset& cut) { m_Setting.cutscene_tbl[i] = cut.Template(); });
    });
}
