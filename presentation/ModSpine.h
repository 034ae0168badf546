/*
 * Drives a character built on a skeleton: its motions, skins, blinking and the effects hung on its
 * bones. A caller gets a model from Create, sets a motion with SetAnimation and may queue one
 * successor with SetNextAnimation. Update then moves the motion on, and its clock decides when an
 * effect of the table is due. Effects asked for one by one wait in a separate list. The pace is
 * the model's own speed times a root speed that all models share.
 */
#pragma once
#include "data/master/GameParamSpine.h"
#include "presentation/CharactorDrawBase.h"
#include "ui/SpinePool.h"

// A character made of a skeleton. Its template comes from the pool of models, and so may the model itself.
class ModSpine : public SpineParentBase {
public:
    using eCategory = SpinePool::eCategory;
    using Effects = const std::vector<GameParamSpineEff>*;

    // A null result means "not yet", so the caller asks again with the same arguments in a later
    // frame.
    static SceneObject* CreateFromAssetbundle(const std::string& path,
                                              const std::string& pre_name);  // none while it loads
    static bool IsLoading();
    static ModSpine* Create(SceneObject* prefab, bool motion_stop, const std::string& label = {},
                            Effects eff = nullptr);
    // With a pool category a deleted model may be handed out again under the same address, so a
    // pointer kept past Delete can come to mean somebody else's character.
    static ModSpine* Create(SceneObject* prefab, Vec3 pos, const Quat& rot, bool motion_stop, Effects eff,
                            eCategory spinePoolCategory);
    // Declaring Delete here hides the base class's functions of that name; the using-declaration
    // makes them callable through ModSpine again.
    void Delete() override;
    using CharactorDrawBase::Delete;
    static void Delete(ModSpine* model) {
        if (model && !model->IsDestroyed()) model->Delete();
    }

    Vec3 Position() const override;
    void SetPosition(Vec3 position) override;
    Vec3 LocalPosition() const override;
    void SetLocalPosition(Vec3 position) override;
    Quat Rotation() const override;
    void SetRotation(const Quat& rotation) override;
    Vec3 RotationXYZ() const override;
    void SetRotationXYZ(Vec3 degrees) override;
    Vec3 LocalScale() const override;
    void SetLocalScale(Vec3 scale) override;
    void SetLayer(int32_t layer) override;
    int32_t GetLayer() const override;
    void SetActive(bool active) override;
    void SetOrderInLayer(int32_t order) override;
    bool ChkSkin(const std::string& skinname) const override;
    void SetSkin(const std::string& skinname) override;
    std::string SkinNow() const override { return m_SkinNow; }
    bool ChkSkinList(const std::string& skin_name) const override { return ChkSkin(skin_name); }
    // Drops a motion queued earlier, so SetNextAnimation has to come after this call, not before
    // it. Asking for the loop that is already on lets it go on, while a motion that does not loop
    // starts again.
    void SetAnimation(const std::string& name, bool loop, const std::string& skinname,
                      eAnimUseType type = eAnimUseType::NONE) override;
    void SetNextAnimation(const std::string& name, bool loop, const std::string& skinname,
                          eAnimUseType type = eAnimUseType::NONE) override;
    eAnimUseType GetAnimUseType() const override { return m_MotUseType; }
    std::string AnimNameNow() const override { return m_AnimNameNow; }
    void SetAnimSpeed(float speed) override { m_MotionSpeed = speed; }
    float GetAnimSpeed() const override { return m_MotionSpeed; }
    // A hit does not turn a skeleton: its offsets and their totals stay 0.
    static constexpr float BoneAddRotBaseTotal = 0, BoneAddRotHeadTotal = 0;
    void SetBoneAddRotBase(float) override {}
    void SetBoneAddRotHead(float) override {}
    // An effect on the model, started while it moves. Of blood one of three kinds is drawn.
    void SetEffectAddBoneReq(eBoneEffectType eff_type1) override;
    // Only puts in a request: several made in one frame start one after another, and rag is a
    // delay in seconds.
    void SetEffectAddBoneReq(int32_t eff_no, const std::string& bone_name, float rag, float scale);
    void EffectDelete();  // those of its motions
    SkelBone* GetNode(const std::string& node_name) const override;
    SkelSlot* GetSlot(const std::string& slot_name) const override;

    static std::string GetAssetbundleLoadPath() { return {}; }
    static std::string GetArgPath() { return {}; }
    SceneObject* Prefab() const { return m_Prefab; }
    SkelPlayer* SkAnime() const { return m_SkAnime; }
    PROPERTY(const std::string&, Label, m_Label)
    const std::string& AnimNameOld() const { return m_AnimNameOld; }
    const std::string& AnimNameNext() const { return m_AnimNameNext; }
    float MotionKeyTime() const { return m_MotionKeyTime; }
    float MotionKeyTimeOld() const { return m_MotionKeyTimeOld; }
    bool AnimLoopNow() const { return m_AnimLoopNow; }
    bool AnimLoopNext() const { return m_AnimLoopNext; }
    void SetForceMoveFlag(bool force) { m_ForceMoveFlag = force; }
    void SetUseDummyMotion(bool dummy) { m_UseDummyMotion = dummy; }
    void FinishMotion() { m_AnimFinishFg = 2; }
    static void SetRootAnimSpeed(float speed) { m_MotSpeedRoot = speed; }
    static float GetRootAnimSpeed() { return m_MotSpeedRoot; }
    void SetBlinkReq(int32_t min, int32_t max, int32_t close) {
        m_BlinkRangeMin = min, m_BlinkRangeMax = max, m_BlinkClose = close;
    }
    void SetBlinkData(const std::vector<std::string>& list);

    // Static, so a change slows or stops every model at once and stays until somebody sets it
    // back.
    static inline float m_MotSpeedRoot = 1;

    void Awake() override;
    void Update() override;

    struct BoneEffectData {
        std::string m_BoneName;
        int32_t m_EffectId = -1;
        bool m_LoopFg = false;
        int32_t m_PosType = GameParamSpineEff::eDispPosType::SITU;
        float m_RagSec = 0, m_EffectScale = 1;
    };
    struct PlayEffect {
        Ref<SceneObject> m_ObjEffect;
        int32_t m_DataNo;  // in the effect table
    };
    // One entry for each eBoneEffectType, which serves as the index, so the entries must keep the
    // order of that enum.
    static const std::array<BoneEffectData, eBoneEffectType::NUM> m_BoneEffectDataList;

private:
    // A pose that stands still has no running clip to tell when it is over, so this time lets the
    // queued motion have its turn.
    static constexpr float DEFAULT_MOTION_TIME = 0.8f;  // of a motion that stands still
    void Initialize(SceneObject* prefab, bool motion_stop, Effects eff, eCategory category);
    // For a model that has been used before. Prefab and category are not passed, since the model
    // keeps both; whatever the last user set has to be undone here.
    void ReInitialize(bool motion_stop, Effects eff);
    void Posed();  // whenever the skeleton has been posed
    void UpdateEffects();
    bool MayStart(const GameParamSpineEff& effect) const;
    // Needs the clock before and after the step, because a frame seldom falls exactly on an
    // effect's time.
    bool IsPassed(float time) const;  // by the motion's clock in this step
    SceneObject* MakeEffect(const GameParamSpineEff& effect, SceneObject* prefab);
    void EndEffects();  // which the new motion does not keep
    void Blink();
    // With an own speed of 2 and a root speed of 0 the model stands at 0; with the force flag the
    // root counts as 1 and the result is 2.
    float Speed() const { return m_MotionSpeed * (m_ForceMoveFlag ? 1 : m_MotSpeedRoot); }

    Ref<SceneObject> m_Prefab, m_ModelInstance;
    Ref<SkelPlayer> m_SkAnime;
    // Holds entries of its own instead of the caller's pointer. The optional tells "no table
    // given" from a table that is empty.
    std::optional<std::vector<GameParamSpineEff>> m_EffData;
    std::vector<PlayEffect> m_PlayEffect;
    std::vector<BoneEffectData> m_BoneEffectReq;
    std::vector<std::string> m_SkinList, m_AnimList;
    std::string m_Label, m_AnimNameOld, m_AnimNameNow, m_AnimNameNext, m_SkinNow, m_SkinNext, m_defaultAnimationName,
        m_defaultSkinName, m_SpineMotStopAnime;
    float m_MotionKeyTime = 0, m_MotionKeyTimeOld = 0, m_MotionSpeed = 1, m_BlinkTimer = -1, m_BlinkCloseTimer = -1;
    int32_t m_AnimFinishFg = 0, m_BlinkRangeMin = -1, m_BlinkRangeMax = -1, m_BlinkClose = -1;
    bool m_AnimLoopNow = false, m_AnimLoopNext = false, m_ForceMoveFlag = false, m_UseDummyMotion = false,
         m_BlinkCloseFg = false, m_SpineMotStop = false;
    eAnimUseType m_MotUseType = eAnimUseType::NONE, m_MotUseTypeNext = eAnimUseType::NONE;
    eCategory m_spinePoolCategory = eCategory::None;
};
