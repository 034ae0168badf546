#pragma once
#include "data/master/GameParamEnums.h"
#include "framework/util/NewShape.h"
#include "presentation/RenderTextureMan.h"
#include "ui/GameSpineSetting.h"
#include "ui/SpinePool.h"

class CameraAnimManager;
class CharactorDrawBase;
class ModSpine;
class Shader;

// A character made of a skeleton in a screen: seen by a camera of its own, or drawn into its place of the shared
// texture.
class GameUiSpine : public Object {
public:
    static constexpr int32_t SET_LAYER = 15, SET_RT_LAYER = 16;
    static constexpr float MoveCameraX = 200;  // between two cameras
    ENUM(eCharaType, NORMAL, NUM);
    ENUM(ePhase, LOAD_WAIT, MAIN, NUM);
    ENUM(eCharaAnimeType, NONE, WAIT, WAIT_BTL, DAMAGE, ATTACK, CHARGE, DOWN, PRV, H_WAIT, H_WAIT_JOY, H_WAIT_SRW,
         H_JOY, H_JOY2, H_SRW, H_SRW2, H_TCH, H_TCH2, H_TCH3, NUM);
    using eSpineAnimType = GameParamEnums::eSpineAnimType;
    using eCategory = SpinePool::eCategory;
    using Text = const std::string&;

    explicit GameUiSpine(int32_t id, bool orthographic = true, eCategory in_spinePoolCategory = eCategory::Scene);
    explicit GameUiSpine(RenderTextureMan::TYPE type, eCategory in_spinePoolCategory = eCategory::Scene);
    ~GameUiSpine() override;

    bool InitModelStartAssetbundle(Text prefabName, Text assetName, eCharaType type = eCharaType::NORMAL);
    void ContMain(bool motion_stop = true);  // once a frame
    bool IsReady() const { return m_Phase == ePhase::MAIN; }
    SceneObject* GetModSpineGameObject() const;
    void SetRelease();

    void SetLayer(RawImageEx* image, bool big_size = false, int32_t size_x = 0, int32_t size_y = 0);
    bool SetActiveFg(bool fg1);  // false: it is not there yet
    void SetPos(float x1, float y1, float z1) { SetPos(Vec3(x1, y1, z1)); }
    void SetPos(Vec3 pos) { m_ModPos = pos + CameraShift(); }
    Vec3 GetPos() const { return m_ModPos - CameraShift(); }
    void SetRot(float x1, float y1, float z1) { m_ModRot = {x1, y1, z1}; }
    void SetRot(Vec3 rot) { m_ModRot = rot; }
    void SetRotZ(float z1) { m_ModRot.z = z1; }
    void SetScale(float scale) { SetScale(Vec3(scale, scale, scale)); }
    void SetScale(Vec3 scale);
    void SetAnimeSpeed(float speed);
    void SetColor(float r1, float g1, float b1);
    void SetAlpha(float alpha);
    void SetDepth(float depth);
    void SetCameraAspect(float aspect);
    void SetCameraEnabled(bool enabled);  // off: nobody sees it
    void SetCameraView(Rect part, float shift_x);  // fills that part of the screen, from so far to the side
    bool IsCameraEnabled() const;
    void SetDispPos(int32_t spine_id, Text disp_id);
    // From one offset to another, fading in or out on the way.
    void MoveSpineAnim(Vec3 start, Vec3 end, float time, bool is_in);
    const Shader* ChangeShader(const Shader* sd = nullptr);  // the one before
    void GetResourceSize(int32_t& width, int32_t& height) const;

    void SetAnimeType(eCharaAnimeType type, bool loop = false, eSpineAnimType use = eSpineAnimType::MENU,
                      bool force = false);
    void SetAnimeName(Text animName, bool loop = false, eSpineAnimType use = eSpineAnimType::MENU, Text skin = {});
    void SetAnimeNameAsSkinName(Text animName, bool loop = false, Text skin = {});
    void SetNextAnimeType(eCharaAnimeType type, bool loop = false, eSpineAnimType use = eSpineAnimType::MENU);
    void SetNextAnimeName(Text animName, bool loop = false, eSpineAnimType use = eSpineAnimType::MENU, Text skin = {});
    bool IsExistAnim(Text animName, eSpineAnimType use = eSpineAnimType::MENU) const;
    bool HasMotion(Text animationName) const;
    std::string GetCurrentAnim() const;
    bool IsSetNextAnim() const;
    void SetSkin(Text name);
    void SetUseDummyMotion(bool value);
    bool CheckSpineCollider(Vec3 screen_pos);  // pixels from the upper left

    // Where a model stands at a named place. Nothing changes for a place that does not exist.
    static void GetDispPos(Vec3& pos, Vec3& rot, Vec3& scale, float& speed, int32_t spine_id, Text disp_id,
                           float posz = 10, float other_scale = 1);
    static void GetDispPos(int32_t spine_id, Text disp_id, CharactorDrawBase* spine, Camera* cam, float posz = 10,
                           float other_scale = 1, float off_x = 0, float off_y = 0);
    static Vec3 GetDispPos(float camera_ofs_x, float camera_ofs_y, float locate_x, float locate_y, float locate_scale,
                           int32_t spine_id, SceneObject* spine, float posz = 10, float other_scale = 1);
    Vec3 GetDispPos(int32_t spine_id, Text disp_id) const;

    const std::string& ModelId() const { return m_ModelId; }

private:
    struct Place {
        Vec3 pos;
        float rotz, scale, speed;
    };
    static const GameSpineSetting::SpinePos* FindPlace(Text disp_id);
    static Place PlaceOf(const GameSpineSetting::SpinePos& at, int32_t spine_id, float posz, float other_scale);
    Vec3 CameraShift() const { return {m_RtType ? 0 : MoveCameraX * static_cast<float>(m_Id), 0, 0}; }
    bool CreateModel(bool motion_stop);
    void UpdatePos();
    void PlaceAgain();
    std::string MotionName(eCharaAnimeType type) const;  // empty: this kind of model has no such motion
    std::string SkinOf(Text animName, eSpineAnimType use, Text otherwise) const;

    static constexpr Vec3 m_CameraPos{0, 0, 0};
    Vec3 m_ScaleDef{0.5f, 0.5f, 0.5f};
    int32_t m_Id = -1;
    RenderTextureMan::TYPE m_RtType = RenderTextureMan::TYPE::NONE;
    Ref<Camera> m_Camera;
    Ptr<CameraAnimManager> m_CameraManager;
    Ref<SceneObject> m_Prefab;
    Ref<ModSpine> m_ModSpine;
    Vec3 m_ModPos, m_ModRot;
    int32_t m_PlacedModel = 0;  // the last SetDispPos, and what it came to
    std::string m_PlacedAt;
    Vec2 m_Placed;
    NewShape m_NewShape{[this] { PlaceAgain(); }};
    std::string m_ModelId, m_AssetName, m_PrefabName;
    int32_t m_CharaType = eCharaType::NORMAL, m_LoadFailures = 0;
    bool m_ActiveFg = false;
    ePhase m_Phase = ePhase::LOAD_WAIT;
    Vec3 m_MovePos_From, m_MovePos_To;
    float m_AnimTime = 0, m_TargetTime = 0;
    bool m_IsAnimFadeIn = false;
    eCategory m_spinePoolCategory;
};
