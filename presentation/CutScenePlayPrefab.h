#pragma once
#include "assets/SoundTypes.h"
#include "engine/scene/Component.h"

// Parts of a cut's template. Sounds and music play while their objects are active; clips may change their "volume".
class CutSceneSound : public Component {
public:
    std::string cueName, cueSheet;
    bool loop = false;
    float volume = 1;
};
class CutSceneBGM : public Component {
public:
    eBgm bgm_type = eBgm::NONE;
    std::string bgm_filename;  // of FILENAME
    float volume = 1;
    bool loop = true;
};
class CutSceneFigure : public Component {  // a character, as soon as the model is there
public:
    int32_t spine_no = 0;
    std::string animation, skin;
    bool IsReady() const;  // or it cannot be had
    void Update() override;
};
class CutSceneSubTitle : public Component {
public:
    std::string msg_label;
    void Start() override;
};

// Plays one cut: its animation with sounds, music, subtitles and fades.
class CutScenePlayPrefab : public Component, public GameSoundManTypes {
public:
    ENUM(SceneClipStatus, INIT, PLAY, PLAY_END);
    struct SoundClip {
        SceneClipStatus status = SceneClipStatus::INIT;
        float volume = 0, volume_setting = 1;
        Ref<CutSceneSound> sound_info;
        Ref<SceneObject> sound_object;
        SePlay seplay_id;
        SePack sepack_id;
    };
    struct BgmClip {
        Ref<CutSceneBGM> bgm_info;
        Ref<SceneObject> bgm_object;
        BgmPlay bgmplay_id;
    };

    // What templates of cuts may hold besides pictures and particles (docs/effects.md).
    static void AddParts();

    // Loads; nothing is shown yet. The bundles are given up when the player ends.
    void PreLoad(SceneObject* cut_scene_prefab, SceneObject* cmn_scene, float fadein_time, float fadeout_time,
                 const std::string& ab_name0, const std::string& ab_name1);
    bool IsReady() const;
    void Play();
    bool IsPlayEnd() const;
    void StopAllSound();
    void DestroyCutScene() { Owner()->Destroy(); }

    void Update() override;
    void OnDestroy() override;

    Ref<SceneObject> cutscene, cmn_cutscene, fade_object;
    std::vector<SoundClip> sound_list;
    std::vector<BgmClip> bgm_list;
    float total_time = 0, fade_in_time = 0, fade_out_time = 0;

private:
    void Fade();
    void PlaySounds();
    void PlayMusic();
    std::string asset_bundle_name0, asset_bundle_name1;
};
