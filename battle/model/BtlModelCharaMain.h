#pragma once
#include <array>

#include "battle/model/BtlModelCharaUnit.h"
#include "presentation/RenderTextureMan.h"

class Camera;
class RawImageEx;

// All models of a fight with their cameras: loads them wave by wave and lets every unit's presenter act once a frame.
class BtlModelCharaMain : public Object {
public:
    static constexpr int32_t RENDER_CAMERA_NUM = 7, RENDER_CAMERA_ATTACK_NO = 5, RENDER_CAMERA_SKILL_ATK_NO = 6,
                             RENDER_CAMERA_MVP_NO = 7, CAMERA_DEPTH_ATTACK_CAM = 20, MODEL_NUM = 10;

    explicit BtlModelCharaMain(BtlCalcMain& calcMain) : m_CalcMain(calcMain) {}
    void ContMain() { NotBuilt("BtlModelCharaMain::ContMain"); }
    void SetRelease() { NotBuilt("BtlModelCharaMain::SetRelease"); }

    // Shows the figure of a place (0 to 4 the player's units, 6 a skill attack) on a picture of the panels.
    void SetSpineRenderTexture(RawImageEx* /*image*/, int32_t /*unitPos*/, bool /*large*/) {
        NotBuilt("BtlModelCharaMain::SetSpineRenderTexture");
    }
    static RenderTextureMan::TYPE GetRtType(int32_t unitPos) {
        using Type = RenderTextureMan::TYPE;
        if (unitPos == RENDER_CAMERA_SKILL_ATK_NO) return Type::BATTLE_SKILL;
        return static_cast<Type>(Type::BATTLE_CARD0 + (unitPos >= 0 && unitPos <= 4 ? unitPos : 0));
    }
    void SetMainCameraActive(bool /*active*/) { NotBuilt("BtlModelCharaMain::SetMainCameraActive"); }
    void SetSkillRenderCameraUse(bool /*use*/) { NotBuilt("BtlModelCharaMain::SetSkillRenderCameraUse"); }
    void SetAttackRenderCameraPos(int32_t /*unitPos*/) { NotBuilt("BtlModelCharaMain::SetAttackRenderCameraPos"); }

    BtlCalcMain& m_CalcMain;
    std::array<std::array<Ptr<BtlModelCharaUnit>, 5>, 2> m_CharaUnit;  // by team and place
    std::array<Ptr<BtlModelCharaOne>, MODEL_NUM> m_CharaOne;
    std::array<Ref<Camera>, RENDER_CAMERA_NUM> m_ObjRenderCamera;
    int32_t m_EnemyTargetUnitPos = -1, m_PlayerSkillAttackNum = 0;
};
