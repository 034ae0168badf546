#pragma once
#include "engine/canvas/Graphic.h"
#include "story/TutoGameObjectFinder.h"

// Darkens the screen but for a hole, through which touches reach what lies below; all others it takes. The hole shrinks
// from the whole screen to its size and grows back. It may follow an object: once that is there and stands still, the
// hole is placed beside it.
class BlackBackMask : public Graphic {
public:
    static constexpr float CORNER_SIZE = 15, GRAD_SIZE = 30;
    static constexpr int32_t CIRCLE_DIV_QUARTER_NUM = 12;
    static constexpr const char* PATH = "Layout/tutorial/BlackBack";
    ENUM(eAnimMode, None, In, Wait, Out, End);
    struct ScriptParam {
        Vec2 pos, size;
        std::string image;
        bool circle;
    };

    BlackBackMask();
    static void RegisterTemplate();  // under PATH

    void SetParentGameObject(const std::string& gameobject_name);
    void ClearParentGameObject() { SetParentGameObject({}); }
    const std::string& GetParentGameObjectName() const { return m_ParentGameObjectName; }
    // Pixels of the base screen from its upper left corner; (x, y) is the hole's upper left corner.
    void SetMask(float x, float y, float width, float height) { SetHole({x, y}, {width, height}, false); }
    void SetMaskCircle(float x, float y, float width, float height) { SetHole({x, y}, {width, height}, true); }
    void CloseMask();
    ScriptParam GetCurrentScriptParam() const { return {m_MaskScriptPos, m_MaskScriptSize, {}, m_MaskTypeCircleFlag}; }

    void Update() override;
    void Build(MeshBuilder& mesh) override;
    bool HitTest(Vec2 local) const override;

    Vec2 m_ZeroPos;
    Rect m_Mask;  // from the canvas's middle, y up
    Vec2 m_MaskScriptPos, m_MaskScriptSize;
    bool m_MaskTypeCircleFlag = false;
    std::string m_ParentGameObjectName;
    std::optional<TutoGameObjectFinderWork> m_ParentFinder;
    Ref<SceneObject> m_ParentGameObject;
    eAnimMode m_AnimMode = eAnimMode::None;
    float m_AnimFrm = 0, m_AnimScale = 1, m_AnimScaleMax = 1;
    Vec2 m_PlacedIn;  // that screen

private:
    void SetHole(Vec2 pos, Vec2 size, bool circle);
    void PlaceBeside();
    void Open();
    void Scale();
    void BuildRectangle(MeshBuilder& mesh, const Rect& frame, const Rect& hole) const;
    void BuildCircle(MeshBuilder& mesh, const Rect& frame, const Rect& hole) const;
    static Vec2 FullHalfSize();
};
