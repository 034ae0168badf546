/*
 * Plays one cut of a cut scene: it clones the cut's template, loads its sounds and music, and then
 * follows what the cut's animation does to the objects. PreLoad comes first, Play once IsReady
 * answers true, and IsPlayEnd tells when the animation is through. The animation never calls the
 * sound manager itself. It switches objects on and off and changes their volumes, and Update turns
 * that into starts, stops and volume changes. AddParts teaches the object files the parts that
 * such templates are built from.
 */
#include "presentation/CutScenePlayPrefab.h"

#include <numeric>

#include "assets/ComAssetBundle.h"
#include "assets/GameSoundMan.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/ObjectFile.h"
#include "presentation/ModSpine.h"

namespace {
// Cue sheets that start with this follow the player's voice volume, others the one for effects.
constexpr char VOICES[] = "talk_sp_vo_";
constexpr float CUT_DEPTH = 25;  // below the canvas with the button and the question to skip it
float Option(int32_t percent) { return static_cast<float>(percent) / 100; }

// Null for an object with neither sound nor music; with both, the sound is the one that counts.
float* VolumeOf(SceneObject& object) {
    if (auto* sound = object.Get<CutSceneSound>()) return &sound->volume;
    if (auto* music = object.Get<CutSceneBGM>()) return &music->volume;
    return nullptr;
}
// Anchors in opposite corners and no extra size make the object exactly as large as its parent.
void Fill(SceneObject& object) {
    auto* rect = object.GetOrAdd<CanvasRect>();
    rect->SetAnchorMin({0, 0});
    rect->SetAnchorMax({1, 1});
    rect->SetSizeDelta({0, 0});
}
}  // namespace

// Must run before a file that uses these names is read.
void CutScenePlayPrefab::AddParts() {
    // Lets an animation drive the volume. It only changes the number in the part; PlaySounds and
    // PlayMusic hand it on at the next update.
    AnimatedValue::Add("volume", {[](SceneObject& object) {
                                      auto* volume = VolumeOf(object);
                                      return volume ? *volume : 0;
                                  },
                                  [](SceneObject& object, float value) {
                                      if (auto* volume = VolumeOf(object)) *volume = value;
                                  }});
    ObjectFile::AddExtra("sound", [](SceneObject& object, const std::string& value) {  // "sheet cue", "sheet cue loop"
        auto words = Split(value, ' ');
        // Words left out become empty, so "sheet cue" can be read like three words and simply
        // doesn't loop.
        words.resize(std::max(words.size(), size_t{3}));
        object.Add<CutSceneSound>([&](CutSceneSound& sound) {
            sound.cueSheet = words[0], sound.cueName = words[1];
            sound.loop = words[2] == "loop";
        });
    });
    ObjectFile::AddExtra("music", [](SceneObject& object, const std::string& value) {  // a number or a file's name
        object.Add<CutSceneBGM>([&](CutSceneBGM& music) {
            // A value that parses as a number picks the music by type, anything else by file name.
            // The text is kept in both cases.
            auto number = ParseInt(value);
            music.bgm_type = number ? static_cast<eBgm>(*number) : eBgm::FILENAME;
            music.bgm_filename = value;
        });
    });
    ObjectFile::AddExtra("figure", [](SceneObject& object, const std::string& value) {  // "NUMBER MOTION FACE"
        auto words = Split(value, ' ');
        words.resize(std::max(words.size(), size_t{3}));
        object.Add<CutSceneFigure>([&](CutSceneFigure& figure) {
            figure.spine_no = ParseInt(words[0], 0);
            figure.animation = words[1], figure.skin = words[2];
        });
    });
    // Sees its own layer only, 10 units high.
    ObjectFile::AddExtra("camera", [](SceneObject& object, const std::string&) {
        object.Add<Camera>([&](Camera& camera) {
            camera.m_Orthographic = true;
            // One bit for the object's layer: layer 5 gives 32. The & 31 keeps the shift within
            // the width of the mask.
            camera.m_CullingMask = 1u << (object.Layer() & 31);
            camera.m_Depth = CUT_DEPTH;
        });
    });
    ObjectFile::AddExtra("canvas", [](SceneObject& object, const std::string& value) {
        object.Add<Canvas>([&](Canvas& canvas) {
            canvas.m_SortingOrder = ParseInt(value, 0);
            // Takes no touches, so they get through to the button for skipping.
            canvas.m_Raycast = false;
        });
    });
    ObjectFile::AddExtra("cover", [](SceneObject& object, const std::string&) {  // black, over the whole screen
        Fill(object);
        object.Add<RawImageEx>([](RawImageEx& image) { image.SetColor({0, 0, 0, 1}); });
    });
    ObjectFile::AddExtra("subtitle", [](SceneObject& object, const std::string& value) {
        Fill(object);
        object.Add<CanvasText>([](CanvasText& text) {
            text.SetFontSize(30);
            text.SetAnchor(eTextAnchor::LOWER_CENTER);
        });
        // Lifts the lower edge by 26. It has to follow Fill, which sets the size back to that of
        // the parent.
        object.GetRect()->SetOffsetMin({0, 26});
        object.Add<TextOutline>();
        object.Add<CutSceneSubTitle>([&](CutSceneSubTitle& title) { title.msg_label = value; });
    });
}

bool CutSceneFigure::IsReady() const {
    std::string asset, name;
    ParamChara::GetSpineNameFromSpineNo(asset, name, spine_no);
    // Also ready when nothing is loading any more, so a model that can't be had doesn't hold up
    // the cut for good.
    return ModSpine::CreateFromAssetbundle(asset, name) || !ModSpine::IsLoading();
}
void CutSceneFigure::Update() {
    std::string asset, name;
    ParamChara::GetSpineNameFromSpineNo(asset, name, spine_no);
    // Tried at every update until the model hangs below the figure; with a child there, no prefab
    // is looked up again.
    auto* prefab = Owner()->ChildCount() ? nullptr : ModSpine::CreateFromAssetbundle(asset, name);
    auto* model = ModSpine::Create(prefab, false);
    if (!model) return;
    model->Owner()->SetParent(Owner());
    // The cut's camera sees one layer only, so the model must be on the figure's.
    model->SetLayer(Owner()->Layer());
    model->SetAnimation(animation, true, skin);
    model->SetOrderInLayer(1);
}

void CutSceneSubTitle::Start() {
    // Replaces the placeholder that PreLoad wrote into the text.
    if (auto* text = Get<CanvasText>()) text->SetText(GameMessage::GetMes(GameMessage::eMesType::CUTSCENE, msg_label));
}

void CutScenePlayPrefab::PreLoad(SceneObject* cut_scene_prefab, SceneObject* cmn_scene, float fadein_time,
                                 float fadeout_time, const std::string& ab_name0, const std::string& ab_name1) {
    // Leaves before anything is taken over, so there are no bundle names to unload later, and
    // IsPlayEnd is true at once.
    if (!cut_scene_prefab) return;
    cmn_cutscene = cmn_scene;
    fade_in_time = fadein_time, fade_out_time = fadeout_time;
    asset_bundle_name0 = ab_name0, asset_bundle_name1 = ab_name1;
    if (cmn_scene)
        cmn_scene->ForAllBelow([&](SceneObject& object) {
            // With several objects of this name the last one found is used.
            if (object.Name() == "fade") fade_object = &object;
        });
    Owner()->SetActive(false);  // nothing of the cut runs before Play
    cutscene = cut_scene_prefab->Clone(Owner());
    auto* manager = GameSoundMan::Instance();
    std::vector<SceneObject*> objects;
    // Collected before the loop, which switches objects off and so shouldn't run while the tree is
    // being walked.
    cutscene->ForAllBelow([&](SceneObject& object) { objects.push_back(&object); });
    for (auto* object : objects) {
        if (auto* sound = object->Get<CutSceneSound>()) {
            auto& clip = sound_list.emplace_back();
            clip.sound_info = sound, clip.sound_object = object;
            // The player's setting is read once, here, and holds for the whole cut. Music reads
            // its own at every update.
            clip.volume_setting =
                Option(sound->cueSheet.starts_with(VOICES) ? GameOption::VolVoice() : GameOption::VolSe());
            clip.volume = sound->volume * clip.volume_setting;
            if (manager) clip.sepack_id = manager->LoadSound(sound->cueSheet, SoundCategory::CUTSCENE, false);
            // Sounds start switched off. The moment the animation switches the object on is the
            // cue to play it.
            object->SetActive(false);
        }
        if (auto* music = object->Get<CutSceneBGM>()) {
            auto& clip = bgm_list.emplace_back();
            clip.bgm_info = music, clip.bgm_object = object;
            if (manager)
                clip.bgmplay_id = music->bgm_type == eBgm::FILENAME
                                      ? manager->LoadBGM(music->bgm_filename, SoundCategory::CUTSCENE)
                                      : manager->LoadBGM(music->bgm_type, SoundCategory::CUTSCENE);
        }
        // Stays visible only where no subtitle part puts its message in.
        if (auto* text = object->Get<CanvasText>()) text->SetText("エラー");
    }
    if (auto* animator = cutscene->Get<Animator>()) {
        auto lengths = animator->ClipLengths();
        // Clips of 2 and 3 seconds give 5. Fade counts back from this to find where the fade-out
        // begins.
        total_time = std::accumulate(lengths.begin(), lengths.end(), 0.0f);
    }
}

bool CutScenePlayPrefab::IsReady() const {
    if (cutscene)
        for (auto* figure : cutscene->GetAllBelow<CutSceneFigure>())
            if (!figure->IsReady()) return false;
    auto* manager = GameSoundMan::Instance();
    // Without a sound manager there is nothing to wait for, and empty lists count as ready.
    return !manager ||
           (std::ranges::all_of(sound_list, [&](auto& clip) { return manager->IsReadySound(clip.sepack_id); }) &&
            std::ranges::all_of(bgm_list, [&](auto& clip) { return manager->IsReadyBgm(clip.bgmplay_id); }));
}
void CutScenePlayPrefab::Play() { Owner()->SetActive(true); }

// A cut that nothing animates has ended at once.
bool CutScenePlayPrefab::IsPlayEnd() const {
    auto* animator = cutscene ? cutscene->Get<Animator>() : nullptr;
    return !animator || animator->NormalizedTime() >= 1;
}

void CutScenePlayPrefab::Update() {
    Fade();
    PlaySounds();
    PlayMusic();
}

void CutScenePlayPrefab::Fade() {
    auto* animator = cutscene ? cutscene->Get<Animator>() : nullptr;
    auto* image = fade_object ? fade_object->Get<Graphic>() : nullptr;
    // When the animation stops running, the image keeps the alpha it had last.
    if (!cmn_cutscene || !image || !animator || !animator->IsRunning()) return;
    if (fade_in_time <= 0 && fade_out_time <= 0) return;
    float time = animator->NormalizedTime() * animator->Length();
    // With a fade-in of 2 seconds, 0.5 seconds in gives 1 - 0.25 = 0.75. A length of 0 never gets
    // to the division, as time isn't below it.
    float alpha = time < fade_in_time ? 1 - time / fade_in_time : 0;
    // With 10 seconds in total and a fade-out of 2, second 9 gives 0.5 and second 10 gives 1,
    // fully covered. Where both fades overlap, this one wins.
    if (fade_out_time > 0 && time > total_time - fade_out_time) alpha = 1 - (total_time - time) / fade_out_time;
    image->SetAlpha(alpha);
}

void CutScenePlayPrefab::PlaySounds() {
    auto* manager = GameSoundMan::Instance();
    if (!manager) return;
    // Each clip goes from INIT to PLAY to PLAY_END and never back, so an object switched on a
    // second time stays silent. One that hasn't been on yet remains in INIT.
    for (auto& clip : sound_list) {
        if (clip.status == SceneClipStatus::PLAY_END) continue;
        if (clip.sound_object && clip.sound_object->ActiveInHierarchy()) {
            float volume = clip.sound_info->volume * clip.volume_setting;
            if (clip.status == SceneClipStatus::INIT) {
                clip.seplay_id =
                    manager->PlaySound(clip.sepack_id, clip.sound_info->cueName, volume, clip.sound_info->loop);
                clip.status = SceneClipStatus::PLAY;
            }
            // Stores the new volume and tells the manager only if it differs from the last one.
            if (std::exchange(clip.volume, volume) != volume) manager->SetSoundVolume(clip.seplay_id, volume);
        } else if (clip.status == SceneClipStatus::PLAY) {
            manager->StopSound(clip.seplay_id);
            clip.status = SceneClipStatus::PLAY_END;
        }
    }
}

void CutScenePlayPrefab::PlayMusic() {
    auto* manager = GameSoundMan::Instance();
    if (!manager) return;
    // Music has no status: it is told to play or stop at every update, as its object is on or off,
    // and can therefore start again. Its volume follows the option even during the cut.
    for (auto& clip : bgm_list) {
        if (clip.bgm_object && clip.bgm_object->ActiveInHierarchy()) {
            manager->PlayBGM(clip.bgmplay_id);
            manager->SetVolumeBGM(clip.bgmplay_id, clip.bgm_info->volume * Option(GameOption::VolBgm()));
        } else {
            manager->StopBGM(clip.bgmplay_id);
        }
    }
}

// Ends only what is playing. Sounds still in INIT can start later, and music is left alone.
void CutScenePlayPrefab::StopAllSound() {
    for (auto& clip : sound_list) {
        if (clip.status != SceneClipStatus::PLAY) continue;
        if (auto* manager = GameSoundMan::Instance()) manager->StopSound(clip.seplay_id);
        clip.status = SceneClipStatus::PLAY_END;
    }
}

void CutScenePlayPrefab::OnDestroy() {
    // The name is emptied as it is handed over, so a second call unloads nothing twice.
    for (auto* name : {&asset_bundle_name0, &asset_bundle_name1})
        if (!name->empty()) ComAssetBundle::ComAssetBundleUnload(std::exchange(*name, {}));
}
