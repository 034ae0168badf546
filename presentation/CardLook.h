#pragma once
#include "presentation/CardSpineSetting.h"

class Camera;
class SkelPose;
class SpineParentBase;

// What the two shaders of a large card's look get in each frame: worked out from the clock, the figure's motion and the
// points of its skeleton.
class CardLook {
public:
    static constexpr const char *CARD_SHADER = "VORN/QELDCardShader", *BG_SHADER = "VORN/QELDCardBGShader";
    virtual ~CardLook() = default;

    float GetTime(int32_t type, float motion_time, float time_scale, float time_limit) const;
    Vec4 GetBlendColor(int32_t col_time_type, float motion_time, float col_time_scale, float col_time_limit,
                       const Vec4& blend0_col, const Vec4& blend1_col) const;
    static void set_trans_param(Material& mat, const std::string& trans1, const std::string& trans_rotscl,
                                float time_main);
    // `bias`: the card's place in the view of the camera (x, y) and how much larger that is.
    float set_mask_param(Material& mat, const std::string& pos_name, int32_t form_type, const Vec4& bias) const;
    void set_move_param(Material& mat, const std::string& pos_name, int32_t mat_type, int32_t move_type,
                        const Vec4& bias) const;
    static Vec3 ConvPos(Vec3 scrpos, const Vec4& bias);

    std::shared_ptr<const CardSpineSetting> m_CardSetting;
    float shader_time = 0;

protected:
    // Without one of these no point of the skeleton can be told.
    virtual const SpineParentBase* Skeleton() const = 0;
    virtual const SkelPose* Pose() const = 0;
    virtual const Camera* Eye() const = 0;
    virtual TexturePtr FindTexture(const std::string& name) const = 0;
    // For tools: which entries are in use and where their points lie on the card; and how far the glitter is, which
    // runs from 0 to 1 in both directions.
    virtual void MaskUsed(const CardSpineSetting::SpineMaskSetting&, Vec3 /*center*/, Vec3 /*pos0*/,
                          Vec3 /*pos1*/) const {}
    virtual void MoveUsed(const CardSpineSetting::SpineMoveSetting&, Vec3 /*point*/) const {}
    virtual Vec2 GlitterAt(Vec2 now) const { return now; }

    void UpdateCard(Material& mat, float motion, const Vec4& bias) const;
    void UpdateBg(Material& mat, float motion, const Vec4& bias) const;

private:
    Vec4 Times(Material& mat, float motion) const;
    void Colour(Material& mat, int32_t channel, float motion) const;
    void Glitter(Material& mat) const;
    Vec3 SlotPoint(const Matrix44& node, CardSpineSetting::Point at, const Vec4& bias) const;
};
