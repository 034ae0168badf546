#pragma once
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

class SkelPlayer;

struct SpineColorCorrectionTypes {
    ENUM(eCorrection, Default, DepthNightCool, DepthNightWarm, DepthDay, DepthIndoor, DepthEvening, EffAbnormal,
         EffDamage, Max);
};

// Grades the colours of character models: each grading is a table of 16 x 16 x 16 colours, drawn as a strip of 256
// x 16.
class SpineColorCorrectionManager : public Component, public SpineColorCorrectionTypes {
public:
    static constexpr int32_t TEX_DIM = 16, TEX_WIDTH = 256, TEX_HEIGHT = 16;
    using Materials = std::vector<MaterialPtr>;

    static SpineColorCorrectionManager* Instance() { return s_Inst; }
    static void Create();  // with the shipped tables
    // What is out of range, and a material of another kind, stays as it is.
    static void SetCorrection(SceneObject* p_obj, int32_t correction_type);  // Default: the plain shader
    static void SetCorrection(const Materials& p_mat_buf, int32_t correction_type);
    static void SetCorrection(SceneObject* p_obj, int32_t cc_a, int32_t cc_b, float tt);  // tt 0: cc_a, 1: cc_b
    static void SetCorrection(const Materials& p_mat_buf, int32_t cc_a, int32_t cc_b, float tt);
    static void ClearCorrection(SceneObject* p_obj);
    static void ClearCorrection(const Materials& p_mat_buf);
    static bool CheckCorrectionIndex(int32_t& cc_idx, int32_t cc_type);
    static int32_t GetShaderIndex(const Material& p_mat);  // -1: no model's
    void Awake() override;

    std::vector<TexturePtr> m_TlutList;
    bool m_Enable = false;

private:
    ENUM(eFamily, PLAIN, GRADED, BLENDED);
    static Materials MaterialsOf(SceneObject* object);
    static void SetFamily(Material& material, eFamily family);
    TexturePtr Table(int32_t type) const;
    static inline Ref<SpineColorCorrectionManager> s_Inst;
};

// Moves the grading of one model: a base that fades over, and a second one that comes and goes over it.
class SpineColorCorrectionAnimator : public Component, public SpineColorCorrectionTypes {
public:
    ENUM(eMode, Off, BaseIn, BaseOn, OffsetLoop);
    static SpineColorCorrectionAnimator* Create(SceneObject* spine_model);
    void Init(SceneObject* spine_model);
    void SetColor(eCorrection cc_type, float fade_sec);
    void ClearColor(float fade_sec) { SetColor(eCorrection::Default, fade_sec); }
    void SetBlink(eCorrection cc_type, float loop_sec);
    void ClearBlink(float loop_sec);  // the present loop is the last one
    void Reset();
    void SetCorrection(eCorrection cc_type);
    void SetCorrection(eCorrection cc_a, eCorrection cc_b, float tt);
    void Update() override;

    eMode m_Mode = eMode::Off;
    eCorrection m_BaseCC = eCorrection::Default, m_BaseNextCC = eCorrection::Default, m_OffsetCC = eCorrection::Default;
    float m_BaseAnimTime = 0, m_BaseAnimSec = 0, m_OffsetAnimRate = 0, m_OffsetAnimSec = 0;

private:
    bool TakeOver();
    void FadeBase();
    void Blink();
    void Rest() { m_Mode = m_BaseCC == eCorrection::Default ? eMode::Off : eMode::BaseOn; }
    bool m_BaseStartReq = false, m_OffsetStartReq = false, m_OffsetEndReq = false, m_InitFlag = false;
    Ref<SceneObject> m_SpineModel;
    Ref<SkelPlayer> m_SpineSkeletonAnimation;
    SpineColorCorrectionManager::Materials m_SpineMaterialBuf;  // this model's own copies
};
