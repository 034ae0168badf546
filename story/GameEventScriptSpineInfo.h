#pragma once
#include "engine/base/Base.h"
#include "framework/util/NewShape.h"

class Camera;
class Material;
class ModSpine;
class SceneObject;
class Shader;
class SkelPlayer;

// One character of a story scene. The first request that needs its model begins to load it and answers false until it
// is there; a character without a model counts as there and stays invisible.
class GameEventScriptSpineInfo : public Object {
public:
    ENUM(eMoveDierction, UP, DOWN, LEFT, RIGHT, NUM);
    ENUM(eCharaAnimeType, NONE, ACT_00_WAIT, ACT_01_WAIT_BTL, ACT_10_ATK, ACT_20_ATK_PRE, ACT_30_DMG, ACT_40_DOWN,
         ACT_50_PRV, ACT_02_WAIT_TRB, ACT_20_PRV, ACT_30_SPR, ACT_40_CIG, ACT_41_WAIT_CIG, ACT_H00_WAIT,
         ACT_H01_WAIT_02, ACT_H10_JOY, ACT_H11_JOY2, ACT_H20_SRW, ACT_H21_SRW2, ACT_H30_TCH, ACT_H31_TCH2, ACT_H32_TCH3,
         NUM);
    ENUM(eCharaSkinType, NONE, NML, NML_DMG, SML, SML_DMG, ANG, ANG_DMG, SPR, SPR_DMG, SRW, SRW_DMG, SML_02, ANG_02,
         SPR_02, SRW_02, H_NML, H_SML, H_JOY, H_ANG, H_SRW, H_SPR, H_NML_BLU, H_SML_BLU, H_SER, NUM);
    static constexpr float m_Default_Z_Position = 10;

    // layoutType: GameEventScriptDefine::eLayoutType
    GameEventScriptSpineInfo(int32_t id, const std::string& prefabName, const std::string& assetName, int32_t listNo,
                             int32_t layoutType, bool motion_stop);
    ~GameEventScriptSpineInfo() override;
    void Destroy();
    void Init();
    void Update();  // once a frame

    bool SetPosition(int32_t posid, bool mot_init);  // a numbered place of the stage
    bool SetScale(float size);                       // only which of two stands in front
    bool SetPriority(int32_t value);
    void PlaceAgain();                                 // as far from its place, at the speed of that place
    void SetAnim(int32_t animNo, int32_t nextAnimNo);  // of eCharaAnimeType; -1: the first one loops
    void SetAnimType(int32_t type, bool loop, bool force);
    void SetNextAnimeType(int32_t type, bool loop);
    bool SetAnimName(const std::string& name, const std::string& next);
    bool SetSkin(int32_t skinNo);  // of eCharaSkinType, or 10000 + a number that is part of the skin's name
    bool SetSkinName(const std::string& name);
    void FadeIn(float start);
    void FadeOut(float start);
    bool IsFade() const { return m_UpdateFade != nullptr; }
    void IO_MoveInit(eMoveDierction dir, bool toHome);
    bool CheckMove() const { return m_UpdateMove || m_Alpha < 1; }
    void ChangeShader(const std::shared_ptr<Material>& mat);  // none: their own ones
    void AnimSpeed(float speed);
    void Active(bool flg);
    void DispOff() { Active(false); }
    void SetCameraEnable(bool enable);

    PROPERTY(int32_t, Id, m_ModelId)
    PROPERTY(bool, DispFlag, m_DispFlag)
    void SetCamera(Camera* camera);
    ModSpine* Model() const { return m_SpineMod; }
    SkelPlayer* Anim() const;
    float Alpha() const { return m_Alpha; }
    void SetColor(float r, float g, float b);  // alpha is kept
    void SetAlpha(float a);

private:
    using Step = void (GameEventScriptSpineInfo::*)();
    void UpdateLoad();
    void UpdateFadeIn();
    void UpdateFadeOut();
    void UpdateMoveMain();
    void UpdateBara();
    void ShaderCheck();
    void CreateModel(SceneObject* prefab);
    void Place();
    void StartBara();
    bool IsHostess() const;
    bool HasAnim(const std::string& name) const;
    bool HasSkin(const std::string& name) const;
    bool IsMissing() const { return m_LoadFailures > LOAD_TRIES; }
    std::vector<std::shared_ptr<Material>> Materials() const;

    static constexpr int32_t LOAD_TRIES = 2;
    int32_t m_ModelId;
    Ref<SceneObject> m_SpineObject;
    Ref<ModSpine> m_SpineMod;
    Step m_UpdateFade = nullptr;
    float m_Alpha = 0;
    bool m_UpdateMove = false, m_MoveVertical = false;
    float m_MoveValue = 0, m_MoveTo = 0, m_MoveFrom = 0;
    std::vector<const Shader*> m_DefaultShaderList;
    std::shared_ptr<Material> m_ColorMaterial;  // whose shader and values the model's materials carry
    bool m_DispFlag = false;
    std::string m_AssetName, m_PrefabName;
    int32_t m_PosId = 0, m_LayoutType, m_LoadFailures = 0;
    Vec3 m_Placed;
    NewShape m_NewShape{[this] { PlaceAgain(); }};
    std::vector<std::string> m_AnimNameArray, m_SkinNameArray;
    Ref<Camera> m_Camera;
    bool m_MotionStop, m_Call = false, m_baraFunc = false;
    float m_baraTest = 0;
};
