#pragma once
#include "presentation/CharactorDrawBase.h"
#include "presentation/EffectSetting.h"

class Material;
class ParticleSystem;
class SkelPlayer;

// An enemy in battle: a standing card with the character's picture, which floats, rises when it enters, swings when it
// is hit, and shows the character himself while he attacks.
class ModCard : public CharactorDrawBase {
public:
    // None while it loads, and after a failed load, which the next call begins anew.
    static std::shared_ptr<const BtlCardAsset> CreateFromAssetbundle(const std::string& path,
                                                                     const std::string& pre_name);
    static bool IsLoading(const std::string& path, const std::string& pre_name);
    static ModCard* Create(std::shared_ptr<const BtlCardAsset> btl_card_asset, SceneObject* boss_aura,
                           int32_t model_type, Vec3 pos, const Quat& rot, CharactorDrawBase* spine);
    // Every material below with that shader, or all without a name, is drawn with another one.
    static void changeShader(SceneObject* target, const std::string& ShaderName_to, const std::string& ShaderName_from);
    void SetMaterialColor(const Color& color);
    void SetCardOrderInLayer(int32_t order_in_layer);

    Vec3 Position() const override { return m_Pos; }
    void SetPosition(Vec3 position) override { m_Pos = position; }
    Vec3 RotationXYZ() const override { return m_Rot; }
    void SetRotationXYZ(Vec3 degrees) override { m_Rot = degrees; }
    Vec3 LocalPosition() const override;
    void SetLocalPosition(Vec3 position) override;
    Quat Rotation() const override;
    void SetRotation(const Quat& rotation) override;
    Vec3 LocalScale() const override;
    void SetLocalScale(Vec3 scale) override;  // and what the attack adds
    void SetLayer(int32_t layer) override;
    int32_t GetLayer() const override;
    void SetActive(bool active) override;
    void SetOrderInLayer(int32_t order) override { m_ZOffset = static_cast<float>(order); }
    void SetAnimation(const std::string& name, bool loop, const std::string& skinname,
                      eAnimUseType type = eAnimUseType::NONE) override;
    void SetNextAnimation(const std::string& name, bool loop, const std::string& skinname,
                          eAnimUseType type = eAnimUseType::NONE) override;
    std::string AnimNameNow() const override { return m_AnimNameNow; }
    void SetAnimSpeed(float speed) override { m_MotionSpeed = speed; }
    float GetAnimSpeed() const override { return m_MotionSpeed; }
    void SetBoneAddRotReset() override { m_DamageRot = 0; }
    float BoneAddRotBase() const override { return m_DamageRot; }
    void SetBoneAddRotBase(float degrees) override;  // turns about a point below the card
    void Enter() override;
    void SetTarget(bool target) override { m_Target = target; }
    void SetColor(float r, float g, float b) override;
    void SetAlpha(float a) override;
    void SetImpossibleTarget(bool impossible) override { m_ImpossibleTarget = impossible; }

    void Start() override;
    void Update() override;

private:
    struct Swing {
        float m_Sync = 0, m_SyncSpd = 0;
    };
    void Initialize(const SpineEffectSetting::FrameData& frame, SceneObject* boss_aura, int32_t model_type,
                    CharactorDrawBase* spine);
    std::shared_ptr<Material> OwnMaterial(const char* child);  // of a part of the frame
    void SetSpineAlpha();

    Ref<SceneObject> m_RootInstance, m_ModelInstance, m_AtEff, m_SlEff, m_BossAuraEff, m_ImpossibleSlEff;
    std::vector<Ref<ParticleSystem>> m_AtParticleSystem;
    Vec3 m_Pos, m_Rot, m_DamageRotMove, m_Move;
    Color m_Color{0, 0, 0, 0};
    Swing m_Sway, m_Sway1, m_Atak, m_AtakSpn;  // the second sway drives nothing
    float m_DamageRot = 0, m_AtkScl = 0, m_ZOffset = 0, m_RotStart = 0, m_RotStartSpd = 0, m_MovStart = 0,
          m_MovStartSpd = 0, m_MotionKeyTime = 0, m_MotionKeyTimeOld = 0, m_MotionSpeed = 1, m_SpineAlpha = 1;
    bool m_Target = false, m_ImpossibleTarget = false, m_AnimLoopNext = false;
    std::string m_AnimNameNow, m_AnimNameNext;
    eAnimUseType m_MotUseTypeNext = eAnimUseType::NONE;
    std::shared_ptr<const BtlCardAsset> m_BtlCardAsset;
    Ref<CharactorDrawBase> m_Spine;
    Ref<SkelPlayer> m_ModSkeletonAnime;
    int32_t m_CardOrderInLayer = 100;
};
