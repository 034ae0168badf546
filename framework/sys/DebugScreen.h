/*
 * Declares the on-screen debug texts and the frame rate counter. Each of the two components keeps
 * a static instance for callers to reach, and its Create makes nothing, so both have to come from
 * a scene. The text component holds a queue for the current frame and a separate, reusable list of
 * line objects.
 */
#pragma once
#include <array>

#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/CanvasText.h"

// One line of the debug texts.
class DebugTextObject : public Component {
public:
    // May be unset; both methods then do nothing.
    Ref<CanvasText> text;
    void SetText(const std::string& str, Vec2 anchor, eTextAnchor textAnchor, const Color& color);
    void Clear();
};

// Shows texts for one frame each, stacked from a corner of the screen inwards.
class DebugTextRenderer : public Component {
public:
    // Distance between lines, in units of the base screen.
    static constexpr float OFFSET = 20;
    // The order must match the Anchors table.
    ENUM(Anchor, LowerLeft, LowerRight, UpperLeft, UpperRight);
    struct Info {
        // In half screens from the centre, so -1 and 1 are the edges; z is not used.
        Vec3 BasePosition;
        Vec2 AnchorPosition;
        eTextAnchor TextAnchor;
        float Direction;
    };
    static const std::array<Info, 4> Anchors;
    // Null until Awake has run on a scene's renderer, so check it.
    static DebugTextRenderer* Instance() { return m_Instance; }
    static DebugTextRenderer* Create(SceneObject*) { return nullptr; }  // only scenes make one

    Ref<SceneObject> mDebugTextObject;  // the template of a line
    // Added to the corner in half screens: an x of 0.5 shifts the lines by 333.5 units of the 1334
    // wide base.
    Vec2 _basePosition;
    Anchor _anchor = Anchor::LowerRight;

    void Print(const std::string& str, Anchor anchor, const std::vector<Color>& color = {});
    void Print(const std::string& str, const std::vector<Color>& color = {});
    void SetBasePosition(float x, float y) { _basePosition = {x, y}; }
    void Awake() override;
    void LateUpdate() override;

private:
    static inline Ref<DebugTextRenderer> m_Instance;
    std::vector<std::pair<std::string, Color>> _textList;
    // Grows to the largest number of texts printed in one frame.
    std::vector<Ref<DebugTextObject>> _debugTextList;
};

// Measures the frames a second.
class DebugFPS : public Component {
public:
    static constexpr float UPDATE_INTERVAL = 0.5f;
    // Set in the constructor, so it can be reached before Awake; the object made last wins.
    DebugFPS() { mInstance = this; }
    static DebugFPS* Instance() { return mInstance; }
    static DebugFPS* Create(SceneObject*) { return nullptr; }
    // Stays 0 until the first interval is over, then holds its value between measurements.
    float fps() const { return mFps; }

    Ref<CanvasText> m_Label;
    Ref<CanvasRect> m_baseRect;
    void SetFontSize(int32_t size);
    void SetAnchor(float x, float y);
    void SetAnchorLL() { SetAnchor(0, 0); }
    void SetAnchorLR() { SetAnchor(1, 0); }
    void SetAnchorUL() { SetAnchor(0, 1); }
    void SetAnchorUR() { SetAnchor(1, 1); }
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    static inline Ref<DebugFPS> mInstance;
    double mLastInterval = 0;
    int32_t mFrames = 0;
    float mFps = 0;
};
