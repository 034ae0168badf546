/*
 * Draws queued debug texts and measures the frame rate. Print collects texts during the frame;
 * LateUpdate puts them on line objects, cloned from a template when needed and reused afterwards,
 * and then empties the queue. DebugFPS works on its own, counting frames until half a second of
 * real time has passed.
 */
#include "framework/sys/DebugScreen.h"

#include "engine/base/Clock.h"
#include "framework/sys/SystemManager.h"

void DebugTextObject::SetText(const std::string& str, Vec2 anchor, eTextAnchor textAnchor, const Color& color) {
    if (!text) return;
    // The pivot is the corner the text is anchored to, so that the text extends from there into
    // the screen.
    if (CanvasRect* rect = text->Owner()->GetRect()) rect->SetPivot(anchor);
    text->SetText(str);
    text->SetAnchor(textAnchor);
    text->SetColor(color);
}
void DebugTextObject::Clear() {
    if (text) text->SetText({});
}

// In the order of the Anchor enum, which LateUpdate uses as the index. Lower corners stack upwards
// (1), upper ones downwards (-1).
const std::array<DebugTextRenderer::Info, 4> DebugTextRenderer::Anchors = {{
    {{-1, -1}, {0, 0}, eTextAnchor::LOWER_LEFT, 1},
    {{1, -1}, {1, 0}, eTextAnchor::LOWER_RIGHT, 1},
    {{-1, 1}, {0, 1}, eTextAnchor::UPPER_LEFT, -1},
    {{1, 1}, {1, 1}, eTextAnchor::UPPER_RIGHT, -1},
}};

void DebugTextRenderer::Awake() {
    m_Instance = this;
    Owner()->KeepOverScenes();
}

void DebugTextRenderer::Print(const std::string& str, Anchor anchor, const std::vector<Color>& color) {
    // There is one anchor for all lines, so the last one given in a frame moves them all, and it
    // stays for later frames.
    _anchor = anchor;
    Print(str, color);
}
void DebugTextRenderer::Print(const std::string& str, const std::vector<Color>& color) {
    for (auto& [text, used] : _textList)
        if (text == str) return LogError("DebugTextRenderer : twice in one frame: " + str);
    // Only the first colour is used; an empty list means the default Color.
    _textList.emplace_back(str, color.empty() ? Color() : color[0]);
}

void DebugTextRenderer::LateUpdate() {
    // All lines are blanked first, or a frame with fewer texts than the last would leave old ones
    // standing.
    for (auto& line : _debugTextList)
        if (line) line->Clear();
    const Info& info = Anchors[_anchor];
    Vec2 half = SystemManager::BaseScreenSize / 2;
    // On the 1334 x 750 base, the lower right corner with no offset is (1, -1) * (667, 375) =
    // (667, -375); the second line is at y = -355.
    Vec2 at = (_basePosition + info.BasePosition.XY()) * half;
    for (size_t i = 0; i < _textList.size(); ++i) {
        if (i == _debugTextList.size()) {
            SceneObject* made = mDebugTextObject ? mDebugTextObject->Clone(Owner()) : nullptr;
            // A null is stored too when no line can be made: it keeps the indices in step, and
            // later frames skip that slot.
            _debugTextList.push_back(made ? made->GetBelow<DebugTextObject>() : nullptr);
        }
        if (DebugTextObject* line = _debugTextList[i]) {
            line->Owner()->SetLocalPosition({at.x, at.y});
            line->SetText(_textList[i].first, info.AnchorPosition, info.TextAnchor, _textList[i].second);
        }
        LogInfo("DebugTextRenderer : " + _textList[i].first);
        at.y += info.Direction * OFFSET;
    }
    // Also lets the same text be printed again in the next frame.
    _textList.clear();
}

void DebugFPS::SetFontSize(int32_t size) {
    if (m_Label) m_Label->SetFontSize(size);
}
void DebugFPS::SetAnchor(float x, float y) {
    if (!m_baseRect) return;
    // With equal anchors and pivot the label lies inside the corner: (0, 1) is the upper left.
    m_baseRect->SetAnchors({x, y});
    m_baseRect->SetPivot({x, y});
}
void DebugFPS::Awake() {
    Owner()->KeepOverScenes();
    if (m_Label) m_Label->SetText({});
}
void DebugFPS::Start() {
    // Counting from now keeps the time before the start out of the first measurement.
    mLastInterval = Clock::RealSeconds();
    mFrames = 0;
    mFps = 0;
    SetAnchorUL();
    SetFontSize(10);
}
void DebugFPS::Update() {
    ++mFrames;
    double now = Clock::RealSeconds(), passed = now - mLastInterval;
    if (passed < UPDATE_INTERVAL) return;
    // Divides by the time that really passed, which is at least 0.5 here: 30 frames in 0.5 seconds
    // give 60.
    mFps = static_cast<float>(mFrames / passed);
    mLastInterval = now;
    mFrames = 0;
}
