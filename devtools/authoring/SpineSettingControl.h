#pragma once
#include <array>
#include <map>

#include "assets/SpineSoundSetting.h"
#include "engine/render/RenderTexture.h"
#include "engine/skeleton/SkelPlayer.h"
#include "presentation/CharactorDrawBase.h"
#include "presentation/EffectSetting.h"

class Camera;
class RawImageEx;

// Pictures by name.
struct SpineBgSetting {
    struct BgData {
        TexturePtr texture;
    };
    std::vector<BgData> bg_data_list;
    TexturePtr GetBgTexture(const std::string& bg_name) const;
};

// One effect of a figure: where, when and how it plays. Texts are kept as they were read.
struct SpineEffectData {
    std::string effect_name, node_name, situation, mot_name;
    bool use_slot = false;
    std::string time = "0", posx = "0", posy = "0";
    bool loop = false;
    std::string scl = "1", rot_z = "0";
    bool compliance = false;
    std::string time_scl = "1", rot_x = "0", rot_y = "0";
    bool spine_rot = false, spine_scl = false;
    std::string sound, not_delete, not_create, loop_time = "0", condition;
    bool play = false;    // since the motion began
    bool broken = false;  // it has a value that is no number
};

// Shows a figure from files as each place of the game would, and keeps how it stands there in a file beside it:
// STEM.png and STEM.json are the figure (docs/models.md), STEM.csv its places, STEM_eff.csv its effects.
class SpineSettingControl : public Component {
public:
    static constexpr char NAME[] = "SpineObjectControl";  // of its object
    ENUM(eMODE, FILESELECT, SPINE_LOAD, SPINE_SETUP, SPINE_SETTING, SPINE_DAMAGE_STOP, SPINE_DAMAGE, SPINE_DAMAGE_LAST,
         SPINE_DAMAGE_BACK);
    struct situation_data {
        const char *name, *png_bg, *png_top;
        int32_t layer, draw_layer;
        Vec3 cam_pos;
        bool orthographic;
        Vec3 spine_pos;
        float spine_scl;
        int32_t render_texture;  // -1: to the screen
        Rect rt_pos, rt_uv;
        bool rt_bg;
        float aspect;
        bool main_cam_ortho;
    };
    static constexpr int32_t SITUATION_NUM = 15;
    static const situation_data SITUATIONS[SITUATION_NUM];
    struct SpineSetting {
        std::string name, offsetx, offsety, scale, rotate, timescl;
    };
    using CsvInsertLine = std::function<void(const std::vector<std::string>&)>;

    // Set with the scene.
    bool CardTool = false;
    int32_t situation_index_card = 2;
    SpineBgSetting spine_bg_setting;
    std::shared_ptr<const SpineEffectSetting> spine_effect_setting;
    std::shared_ptr<const SpineSoundSetting> spine_sound_setting;
    std::array<RenderTexturePtr, 3> m_RenderTexture;
    Ref<SceneObject> SpineNodeAxis, SpineSlotAxis;  // templates of the markers

    void UpdateSpine(const std::string& spine_path, const std::string& spine_skin, const std::string& spine_anim);
    bool SaveSetting();
    void SetCurrentSetting(const std::string& setting) { current_setting = setting; }
    const std::string& GetCurrentSetting() const { return current_setting; }
    const std::string& GetSkinName() const { return skin_name; }
    const std::string& GetAnimName() const { return anim_name; }
    const std::string& GetSpinePath() const { return m_filepath; }
    std::string GetSituationName() const { return Situation().name; }
    SceneObject* GetSpineObject() const { return m_SpineObject; }
    SkelPose* GetSpineSkeleton() const;
    SkelBone* GetSpineBone(const std::string& bone_name) const;
    SkelSlot* GetSpineSlot(const std::string& slot_name) const;
    float GetSpineMotionPlayTime() const;
    float GetSpineMotionTime() const;
    float SetSpineMotionPlayTime(float mot_time);
    eMODE Mode() const { return m_mode; }
    const std::string& ErrorText() const { return errorText; }

    // --- Effects
    std::vector<SpineEffectData>& SpineEffectDataList() { return effect_data_list; }
    void DispBone(const std::string& bone_name) { disp_bone_name = bone_name; }
    void DispSlot(const std::string& slot_name) { disp_slot_name = slot_name; }
    void ClearEffect(const std::string& next_motion);
    static bool IsEnableCreate(const std::string& not_create, const std::string& prev_motion);
    // Hands each line's fields on. False when the file is there and cannot be read; lines before that stand.
    static bool load_csv(const std::string& file_path, const CsvInsertLine& func);

    void Awake() override;
    void Start() override;
    void Update() override;
    void LateUpdate() override;

private:
    const situation_data& Situation() const { return SITUATIONS[situation_index_exec]; }
    SpineSetting& Setting() { return m_setting[Situation().name]; }
    static SpineSetting Defaults(const situation_data& situation);
    SkelPlayer* Player() const { return m_SpineObject ? m_SpineObject->Get<SkelPlayer>() : nullptr; }
    bool LoadSpine();
    void SetupSituation();
    void RememberPath();
    bool Write(const char* ending, const std::string& text);
    void Place();
    void Drag();
    void SetSkin(const std::string& name);
    void PlayMotion(const std::string& name);
    void Pose();
    void MotionEnded();
    void DrawFileSelect();
    void DrawSetting();
    void DrawLists();
    void StartDamage();
    void StepDamage();
    void EndDamage();

    // --- Effects (SpineSettingEffects.cpp)
    void StartEffects();
    void SetupEffects(int32_t layer);
    void UpdateEffects();
    void UpdateMarkers();
    void reset_effect() { effect_data_list.clear(); }
    void InsertEffect(const std::vector<std::string>& fields);
    bool SaveEffects();
    SceneObject* GetEffectPrefab(const std::string& effect_name) const;
    void CreateEffect(SpineEffectData& data, SceneObject* prefab);

    std::map<std::string, SpineSetting> m_setting;
    eMODE m_mode = eMODE::FILESELECT;
    std::string m_filepath, errorText, skin_name, anim_name, current_setting, m_focus_control;
    int32_t m_path_index = 0, situation_index = 0, situation_index_exec = 0;
    float pos_z = 0;
    bool MotionStop = false;
    // The hit: how two bones turn, and how the figure shakes.
    float m_rot0_base = 0, m_rot1_base = 0, m_rot0 = 0, m_rot1 = 0, m_flip = 1, m_damage_time = 0,
          m_damage_range = 1.0f / 3, m_damage_stop_time = 0, m_rnd_x = 0, m_rnd_y = 0;
    std::string m_damage_mot_backup, m_damage_skin_backup;
    bool m_damage_finish = false;
    float prev_x = 0, prev_y = 0;
    bool m_mouse_move = false;
    Vec2 m_ScrollFace, m_ScrollMotion, m_ScrollCondition;
    Ref<SceneObject> m_SpineObject;

    std::vector<SpineEffectData> effect_data_list;
    std::vector<std::string> m_Unread;  // files that are there and could not be read: they are not written over
    std::string condition_type, effect_anim_name, prev_effect_anim_name, disp_bone_name, disp_slot_name;
    size_t m_Condition = 0;
    Ref<SceneObject> m_NodeParent, m_BoneMarker, m_SlotMarker;
};

// Stands where the tool's figure stands, and finds its bones and slots for whoever follows them.
class CardSpineParent : public SpineParentBase {
public:
    void Update() override;
    SkelBone* GetNode(const std::string& node_name) const override;
    SkelSlot* GetSlot(const std::string& slot_name) const override;

private:
    static SpineSettingControl* Tool();
};

void AddSpineSettingScene();
