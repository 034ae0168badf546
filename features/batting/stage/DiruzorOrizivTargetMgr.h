#pragma once
#include "features/batting/DiruzorOrizivParamMgr.h"

class Material;
class Texture;

// The wall of panels, each worth a number of home runs.
class DiruzorOrizivTargetMgr : public Component {
public:
    struct Board {
        int32_t point = 0;
        float middle = 0, width = 0;  // across the wall
        bool broken = false;          // or a gap
        float rise = 0, blink = -1;   // seconds
        Ref<SceneObject> object, bonus;
        std::shared_ptr<Material> material, bonusMaterial;
    };
    void ResetPanel(const std::vector<DiruzorOrizivPanelSetInfo>& set);
    void InitPanel() { ResetPanel({}); }
    const std::vector<Board>& Boards() const { return m_TargetBoardInfoList; }
    std::vector<size_t> Touching(Vec3 at, float radius) const;  // gaps, too
    bool Attack(size_t panel);                                  // false: it was broken
    void MarkHit(Vec3 at);
    void ReqVib();  // a good hit makes it sway
    void Awake() override;
    void Update() override;

private:
    void AddBoard(const DiruzorOrizivPanelSetInfo& info, float middle, float width, float units, size_t before);
    static void Rise(Board& board, float sec);
    static void Blink(Board& board, float sec);
    Ref<SceneObject> m_PanelRoot, m_FrameObj, m_Mark;
    std::vector<Board> m_TargetBoardInfoList;
    float m_VibTime = 0, m_VibAng = 0, m_MarkScale = 0;
};
