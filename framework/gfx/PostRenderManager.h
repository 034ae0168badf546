#pragma once
#include <array>

#include "framework/gfx/RenderManager.h"

class Camera;

// Anything that is drawn after a camera has drawn.
class IRenderElement {
public:
    virtual ~IRenderElement() = default;
    virtual int32_t renderElementType() const = 0;
    virtual void Begin() = 0;   // starts a batch
    virtual bool Render() = 0;  // false: drew nothing
    virtual void End() = 0;
    virtual bool IsChange(const IRenderElement& next) const = 0;  // whether next needs a batch of its own
};

// The two bars beside the base area.
class LetterBox {
public:
    using LetterBoxRenderer = std::function<void(Vec2 size)>;
    struct Bar {
        Vec2 position, size;
        Color color{0, 0, 0, 1};
    };
    void Update();
    bool IsEnabled() const;
    void SetColor(const Color& col) { color = col; }
    float size() const { return mSize; }

    LetterBoxRenderer renderer;  // draws in place of the bars
    bool isDisplay = false;
    Color color{0, 0, 0, 1};
    Bar mSpriteTop, mSpriteBottom;

private:
    float mSize = 0;
};

class PostRenderManager : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FRAMEWORK_ROOT;
    ENUM(AlignH, Center, Left, Right);
    ENUM(AlignV, Center, Top, Bottom);

    static SceneObject* Create();
    static PostRenderManager* Instance() { return mInstance; }
    void Awake() override;
    void Start() override { s_Fit.Update(); }
    void Update() override;

    void SetLetterBoxRenderer(LetterBox::LetterBoxRenderer renderer) { mLetterBox.renderer = std::move(renderer); }
    void SetLetterBoxColor(const Color& color) { mLetterBox.SetColor(color); }
    void SetLetterBoxDisplay(bool isDisplay) { mLetterBox.isDisplay = isDisplay; }
    static bool letterBoxEnabled() { return mInstance && mInstance->mLetterBox.IsEnabled(); }
    static float letterBoxCoveredRatio();
    void AddElement(IRenderElement*, int32_t /*layer*/, int32_t /*group*/) {}
    static SceneObject* GetCanvas(int32_t /*layer_no*/) { return nullptr; }

    static float renderingScale() { return s_Fit.renderingScale; }
    static void SetRenderingScale(float scale) { s_Fit.renderingScale = scale; }
    static const Rect& renderingRect() { return s_Fit.renderingRect; }
    static Vec2 offset() { return s_Fit.offset; }
    static Vec3 CalcRenderingPosition(Vec3 screenPosition) { return s_Fit.ToBase(screenPosition.XY()); }
    static Vec3 CalcScreenPosition(float rx, float ry) { return s_Fit.ToScreen(Vec2{rx, ry}); }
    static Vec3 CalcScreenPosition(Vec3 position) { return s_Fit.ToScreen(position.XY()); }
    static void EngineScreen2Rendering(Vec3 enginePosi, Vec3& renderPosi) {
        renderPosi = s_Fit.EngineToBase(enginePosi.XY());
    }
    static Rect MakeScreenRect(float rx, float ry, float rw, float rh) { return s_Fit.ToScreen(Rect{rx, ry, rw, rh}); }
    // First moves the position to an edge of the screen.
    static Rect MakeScreenRect(AlignH alignH, AlignV alignV, float rx, float ry, float rw, float rh);

    // Elements draw with this: from base units, y down, to the space of the camera that draws them.
    static void GL_LoadPixelMatrix();
    static inline Matrix44 s_PixelMatrix;

    bool useGL = true;
    LetterBox mLetterBox;

private:
    static inline Ref<PostRenderManager> mInstance;
    static inline ScreenFit s_Fit;
};

// On a camera: draws what was added since its last drawing, group by group.
class OnPostRenderer : public Component {
public:
    ENUM(eGroup, GROUP_DEFAULT, GROUP_FADE, GROUP_LOADICON, GROUP_SYSTEM, GROUP_COUNT);
    void Awake() override;
    void Start() override;
    void Update() override;
    void AddElement(IRenderElement* elem, eGroup group = eGroup::GROUP_DEFAULT) { mElementList[group].push_back(elem); }
    void ClearSpriteList();
    float CameraDepth() const;
    void SetCameraDepth(float depth);
    void OnPostRender();

private:
    std::array<std::vector<IRenderElement*>, eGroup::GROUP_COUNT> mElementList;
    Ref<Camera> mCamera2D;
};
