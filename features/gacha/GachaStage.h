#pragma once
#include "engine/scene/Component.h"
#include "features/gacha/MenuGachaPerformanceTypes.h"

class Camera;
class Material;
class ParticleSystem;
using MaterialPtr = std::shared_ptr<Material>;

// The scene "Gacha": the festival drum at night, the lanterns around it, and those that it throws at the player. It
// only shows; the performance says when. While somebody holds it, everything stands still.
class GachaStage : public Component, public MenuGachaPerformanceTypes {
public:
    static constexpr const char *GACHA_PERFORMANCE_3D_SCENE_NAME = "Gacha",
                                *GACHA_PERFORMANCE_3D_SCENE_ROOT_NAME = "gatya01";
    static void Build();  // the scene
    static Color ColorOf(int32_t effectColor);

    void Awake() override;
    void Update() override;

    void SetBalls(const std::vector<eRareType>& looks);
    void Enter();
    void Charge(eEffectColor color);
    void Silence();
    void Fire();
    bool IsOver() const;  // the last ball has passed the player
    void ShowBoard();     // the drum has gone; the night stays behind the cards
    void Hold(bool held) { m_Held = held; }
    void Shake(float size, float sec) { m_ShakeSize = size, m_ShakeSec = sec; }

private:
    struct Lantern {
        Ref<SceneObject> object;
        MaterialPtr paper, glow;
        Vec3 place;
        float size, phase;
    };
    struct Ball {
        Ref<SceneObject> object;
        bool sounded = false;
    };
    SceneObject* Quad(const char* name, SceneObject* parent, const char* shader, Vec3 at, float width, float height,
                      const Color& color);
    void Cord(SceneObject* parent, Vec3 from, Vec3 to, float width);
    void HangLantern(Vec3 at, float size, int32_t index);
    void MoveCamera(float sec);
    void MoveBalls();
    void LightLanterns();

    Ref<SceneObject> m_Machine, m_SecondCord;
    Ref<Camera> m_Camera;
    MaterialPtr m_Night, m_Gate, m_Drum, m_Lightning, m_Rays;
    std::vector<Lantern> m_Lanterns;
    std::vector<Ball> m_Balls;
    Color m_Color;
    float m_Sec = 0, m_EnterSec = -1, m_FireSec = -1, m_Charged = 0, m_Dark = 0, m_Flash = 0, m_Board = 0;
    float m_ShakeSize = 0, m_ShakeSec = 0;
    bool m_Held = false, m_IsCharging = false, m_IsSilent = false, m_IsBoard = false;
};
