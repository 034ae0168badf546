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
    ENUM(eStepInit, START, WAIT_INIT, COMPLETE, NUM);

    explicit BtlModelCharaMain(BtlCalcMain& calcMain);
    void ContMain();
    void SetRelease();

    // Shows the figure of a place (0 to 4 the player's units, 6 a skill attack) on a picture of the panels.
    void SetSpineRenderTexture(RawImageEx* image, int32_t unitPos, bool large);
    static RenderTextureMan::TYPE GetRtType(int32_t unitPos);
    void SetMainCameraActive(bool active);
    // The camera of attacks, heat actions and the best unit; it stands before one place of the stage at a time.
    void SetSkillRenderCameraUse(bool use);
    void SetAttackRenderCameraPos(int32_t unitPos);
    void SetSkillAtkRenderCameraPos();
    void SetMvpRenderCameraPos();
    void ResetAttackCamera();  // off, and as it was at first
    Camera* AttackCamera() const { return m_ObjRenderCamera[RENDER_CAMERA_ATTACK_NO]; }

    BtlCalcMain& m_CalcMain;
    std::array<std::array<Ptr<BtlModelCharaUnit>, 5>, 2> m_CharaUnit;  // by team and place
    std::array<Ptr<BtlModelCharaOne>, MODEL_NUM> m_CharaOne;
    std::array<Ref<Camera>, RENDER_CAMERA_NUM> m_ObjRenderCamera;
    Ref<Camera> m_ObjMainCamera;
    int32_t m_EnemyTargetUnitPos = -1, m_EnemyTargetUnitPosOld = -1;  // who carries the mark, and who did
    int32_t m_PlayerSkillAttackNum = 0;                               // attacks that use the camera
    int32_t m_StepInit = eStepInit::START;

private:
    void InitCameras();
    void PlaceCamera(int32_t camera, int32_t row);
    bool ContInitWave();
    void ChkInitWaveData();
    void InitPlayerModels(int32_t& next);
    void ContEnemyTargetUpdate();
};
