#pragma once
#include <array>

#include "engine/base/Base.h"
#include "engine/base/Math.h"

// How the enemy's crowd and boss stand on each of the front's five stages: four with a crowd, the last with the boss.
struct MenuGvGBtlSetting {
    static constexpr int32_t STAGES = 5, MOBS = 20, m_EnemyDefenseUnitCount = 20, m_BossID = 53;
    struct MobBaseLineInfo {
        float m_Slope;
        Vec3 m_BasePos;
        float m_Scale[3], m_Interval[3];  // of the rows, the front one first
    };
    struct BossBaseInfo {
        Vec3 m_Offset;
        float m_Scale;
    };
    struct MobSpineInfo {
        int32_t m_SpineName;
        float x, z;
    };
    static const std::array<MobBaseLineInfo, STAGES> m_MobBaseLineInfo;
    static const std::array<BossBaseInfo, STAGES> m_BossBaseInfo;
    static const std::array<MobSpineInfo, MOBS> m_BaseSpnListAll;
    static constexpr std::array<float, STAGES> m_BossCameraDepth{-15, -15, -15, -1, 5};
    static constexpr Vec3 m_GayaMobPos{0, -270, 0};
};

// Places of the battle screen, also those that its forms measure for its effects.
class MenuGvGBtlParam {
public:
    static MenuGvGBtlParam* Instance();
    const MenuGvGBtlSetting& Setting() const { return m_Setting; }

    // Where its cameras look
    static constexpr Vec3 m_StageCameraPos{0, 200, 0}, m_ModSpineCutinCameraBasePos{100, 100, 0},
        m_EffectCameraBasePosHigh{100, 200, 0}, m_EffectCameraBasePosChanceTime{100, 400, 0},
        m_GayaMobCameraPos{-600, 200, 0}, m_BossCameraBasePos{100, -200, 0};

    static Vec3 GetStageCameraBaseOffset() { return {0, 0, -10}; }
    Vec3 GetBossNamePos() const;
    Vec3 OpeningEffect() const { return {0, 0, 10}; }
    Vec3 HeatAttackEffect() const { return {0, 0, 10}; }
    Vec3 GetBossBaseOffset(int32_t index) const { return m_Setting.m_BossBaseInfo[index].m_Offset; }
    Vec3 GetChanceTimeEffectPos() const;
    Vec3 GetBossDamageEffectPos() const { return {0, 0, 5}; }
    Vec3 GetBossEffectPos(int32_t index) const;
    float GetBossEffectScale(int32_t index) const;
    static constexpr std::array<float, 5> m_BossEffectCameraDepth{-7, -7, -7, -1, 3};
    static constexpr float m_BossAttackStart = 1.8f, m_BossAttackInterval = 1, m_OpeningEnemyLeaderStartTime = 1.5f,
                           m_OpeningTitleStartTime = 3, m_HeatGaugeEffScale = 1;

    // Measured once the screen has slid in; canvas places
    Vec2 m_BPRecoveryEffPos, m_HGRecoveryEffPos, m_HeatGaugeEffPos;
    std::array<Vec2, 5> m_AttackerUnitCardEffPos, m_DefenderUnitCardEffPos;

private:
    MenuGvGBtlSetting m_Setting;
};
