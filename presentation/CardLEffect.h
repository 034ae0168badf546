#pragma once
#include "presentation/CardSpineSetting.h"
#include "presentation/RenderTextureMan.h"

class AssetBundleHandle;
class CardLSpineParent;
class GameUiSpine;
class SkelPlayer;

// What moves on a large card: its background behind the model, and, for characters that have a look of their own, two
// shaders that follow the clock and the model's skeleton.
class CardLEffect : public Object {
public:
    using Slot = RenderTextureMan::TYPE;
    static constexpr const char *CARD_SHADER = "VORN/QELDCardShader", *BG_SHADER = "VORN/QELDCardBGShader";
    ENUM(eShaderTextureType, TEXTURE_OFF, TEXTURE_TRANS, TEXTURE_ROT, TEXTURE_POL);

    static std::string BundleName(int32_t spineId);
    static bool HasLook(int32_t spineId);

    CardLEffect(RawImageEx* image, Slot type);
    void CreateBgMesh();
    SceneObject* CardBg() const { return m_CardBg; }
    void ShowBg(RawImageEx* picture);  // behind the model

    // For a model that stands in its place. `shown` is told when the picture can be seen.
    void CardSpineSet(GameUiSpine* spine, int32_t spineId, std::function<void()> shown = {});
    void CardUpdate();
    void CardSettingRelease();
    bool IsSet() const { return m_CardSetting != nullptr; }
    void ResetClock() { shader_time = 0; }

    float GetTime(int32_t type, float motion_time, float time_scale, float time_limit) const;
    Vec4 GetBlendColor(int32_t col_time_type, float motion_time, float col_time_scale, float col_time_limit,
                       const Vec4& blend0_col, const Vec4& blend1_col) const;
    static void set_trans_param(Material& mat, const std::string& trans1, const std::string& trans_rotscl,
                                float time_main);
    float set_mask_param(Material& mat, const std::string& pos_name, int32_t form_type, const Vec4& bias) const;
    void set_move_param(Material& mat, const std::string& pos_name, int32_t mat_type, int32_t move_type,
                        const Vec4& bias) const;
    static Vec3 ConvPos(Vec3 scrpos, const Vec4& bias);

    Ref<RawImageEx> m_Image;
    Ref<SceneObject> m_CardBg, m_CardEffectParent;
    Ref<SkelPlayer> m_SkeletonAnim;
    std::shared_ptr<const CardSpineSetting> m_CardSetting;
    MaterialPtr m_CardMat, m_BgMat;
    float shader_time = 0;

private:
    void CardSettingSet();
    Vec4 Times(Material& mat, float motion) const;
    void Colour(Material& mat, int32_t channel, float motion) const;
    void UpdateCard(Material& mat, float motion, const Vec4& bias) const;
    void UpdateBg(Material& mat, float motion, const Vec4& bias) const;
    void Glitter(Material& mat) const;
    CardLSpineParent* Skeleton() const;
    Vec3 SlotPoint(const Matrix44& node, CardSpineSetting::Point at, const Vec4& bias) const;

    Slot m_Type;
    Ref<GameUiSpine> m_Spine;
    Ptr<AssetBundleHandle> m_Handle;
    std::string m_BundleName;
    int32_t m_LoadCount = 0;
};
