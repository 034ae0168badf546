#pragma once
#include "engine/base/Math.h"
#include "framework/sys/Singleton.h"

class BoxCollider;
class Material;
class Texture;

// A panel of the wall; hit, it brings its points once.
class DiruzorOrizivTargetBoardInfo : public Object {
public:
    void Init(SceneObject* p_mdl, int32_t point, float width, int32_t panel_idx);
    void Reset();
    void Update();
    bool Attack(const BoxCollider* p_collider);  // false: it is another one, or was broken
    void SetBreak();
    SceneObject* Panel() const { return m_Panel; }
    BoxCollider* Collider() const { return m_Collider; }
    bool IsBroken() const { return m_BreakFlag; }  // or a gap
    int32_t Point() const { return m_Point; }
    float Width() const { return m_Width; }  // of the wall's nine

private:
    void AddBonus();
    void Update_Start();
    void SetTexture(std::shared_ptr<Texture> p_tex);
    void SetBrightness(float vv);
    void SetTextureScaleTopBase(float scl_y);
    Ref<SceneObject> m_Panel, m_Bonus;
    Ref<BoxCollider> m_Collider;
    std::shared_ptr<Material> m_Material, m_BonusMaterial;
    bool m_BreakFlag = false, m_StartReq = false, m_BlinkReq = false;
    int32_t m_Point = 0;
    float m_Width = 0, m_BonusScale = 0, m_StartCnt = 0, m_BlinkCnt = 0;
    Vec3 m_PanelPos, m_PanelScale;
};

// The wall at the far end: its panels in a frame. A well hit ball makes it sway.
class DiruzorOrizivTargetMgr : public BCSingleton<DiruzorOrizivTargetMgr> {
public:
    using Boards = std::vector<Ptr<DiruzorOrizivTargetBoardInfo>>;
    ENUM(ePanelTex, HR, HR2, HR3, HR4, BgLeft, BgCenter, BgRight, Bonus2, Bonus3, Max);
    static void InitPanel();
    // Widths in any unit, which fill the wall together, and points; none when one list is empty.
    static Boards ResetPanel(const std::vector<float>& size_buf, const std::vector<int32_t>& point_buf);
    static SceneObject* PanelRoot() { return Instance()->m_PanelRoot; }
    static int32_t PanelMax() { return Instance()->m_PanelMax; }
    static SceneObject* GetPanel(int32_t idx) { return Instance()->m_PanelRoot->Child(idx); }
    static void ReqVib();
    void Start() override;
    void Update() override;

private:
    void CreateFrameObject();
    Ref<SceneObject> m_PanelRoot, m_FrameObj;
    int32_t m_PanelMax = 0;
    Boards m_TargetBoardInfoList;
    bool m_VibFlag = false;
    float m_VibTime = 0, m_VibAng = 0;
};

// Where the ball has struck.
class DiruzorOrizivPanelHitMark : public Component {
public:
    static DiruzorOrizivPanelHitMark* Create(Vec3 pos);
    void Kill() { m_Mode = eMode::Out; }
    void Awake() override;
    void Update() override;

private:
    ENUM(eMode, Off, In, On, Out);
    static constexpr float SCALE_SPEED = 8, BASE_SCALE = 0.4f;
    eMode m_Mode = eMode::Off;
    Ref<SceneObject> m_Model;
    float m_Scale = 0;
};
