#pragma once
#include "engine/scene/Component.h"
#include "presentation/CardLook.h"

class SpineSettingControl;

// What the scene in which cards' looks are made shows.
class CardRoot : public Component {
public:
    using Look = CardSpineSetting;
    bool enable_card_image = true;  // the figure with its shader; else as its camera sees it, and the ground is edited
    int32_t debug_disp = 0, debug_mask = 0;
    std::vector<std::string> debug_disp_name{
        "Move Point NONE",    "Move DISTORTION TRANS", "Move DISTORTION ROT", "Move DISTORTION POLAR",
        "Move BLEND0 TRANS",  "Move BLEND0 ROT",       "Move BLEND0 POLAR",   "Move BLEND10 TRANS",
        "Move BLEND10 ROT",   "Move BLEND10 POLAR",    "Move BLEND11 TRANS",  "Move BLEND11 ROT",
        "Move BLEND11 POLAR", "Move TEXTURE TRANS",    "Move TEXTURE ROT",    "Move TEXTURE POLAR"};
    std::vector<std::string> debug_mask_name{"マスク NONE", "マスク Blend0", "マスク Blend1", "マスク Distortion"};
    bool debug_mask_alpha = false, spine_off = false, reset_mask_uv = false;

    static CardRoot* Find();
    void EnableImage();
    int32_t GetMatType() const { return enable_card_image ? Look::MAT_TYPE::CARD : Look::MAT_TYPE::BG; }
    int32_t GetDebugDispMoveType() const { return debug_disp; }  // the names have the order of MOVE_TYPE
    int32_t GetDebugDispMaskMoveType() const;
    int32_t GetDebugMaskType() const { return debug_mask; }
    bool GetDebugMaskAlpha() const { return debug_mask_alpha; }
    bool GetResetMaskUV() const { return reset_mask_uv; }
    void ClearResetMaskUV() { reset_mask_uv = false; }

    void Awake() override { EnableImage(); }
    void LateUpdate() override;
};

// One card's look while it is made: it works on the materials as the game does, shows the points that it uses, and lets
// them be moved by keys and a finger. Only the one named like the tool's current setting acts. The changed look stays
// in memory.
class CardSetting : public Component, public CardLook {
public:
    using Point = CardSpineSetting::Point;
    MaterialPtr mat_card, mat_bg;          // shown
    MaterialPtr mat_card_src, mat_bg_src;  // copied into those in every frame
    std::shared_ptr<CardSpineSetting> card_setting;
    std::string m_BundleName;  // of its pictures

    bool draw_mask_debug = false, draw_move_debug = false, m_mouse_move = false;
    float prev_x = 0, prev_y = 0;
    Vec2 mouse_move;  // of the last frame
    bool kira_time_edit = false, kira_rad_edit = false;
    float kira_time_user = 0, kira_rad_user = 0, kira_time = 0, kira_rad = 0;

    bool IsEnable() const;
    void TimeReset() { shader_time = 0; }
    // A point in a bone's frame, after the finger's way on the screen.
    Point move_position(Point at, float angle, float scale_x, float scale_y) const;
    void Update() override;
    void LateUpdate() override;

protected:
    const SpineParentBase* Skeleton() const override;
    const SkelPose* Pose() const override;
    const Camera* Eye() const override;
    TexturePtr FindTexture(const std::string& name) const override;
    void MaskUsed(const CardSpineSetting::SpineMaskSetting& used, Vec3 center, Vec3 pos0, Vec3 pos1) const override;
    void MoveUsed(const CardSpineSetting::SpineMoveSetting& used, Vec3 point) const override;
    Vec2 GlitterAt(Vec2 now) const override;

private:
    static SpineSettingControl* Tool();
    void Overlay(Material& mat, int32_t type) const;
    void EditMask(CardSpineSetting::SpineMaskSetting& mask, const Vec3 (&points)[3]);
    void EditMove(CardSpineSetting::SpineMoveSetting& move, Vec3 point);
    void Drag();
    int32_t m_Working = 0;  // the material's kind
};
