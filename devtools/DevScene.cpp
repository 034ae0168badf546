#include "devtools/DevScene.h"

#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"

int32_t PercentGUI::IntField(const Rect& rect, int32_t value) { return ParseInt(TextField(rect, ToText(value)), 0); }

void DevScene::DoOnGUI() {
    GuiTextHeight height(std::trunc(static_cast<float>(Screen::Height()) * m_TextPercent / 100));
    if (!Button(m_Back.place, m_Back.caption)) return Draw();
    Leave();
    NextScene("Debug");
}

SceneObject* MakeCanvas(SceneObject* root) {
    auto* canvas = SceneObject::CreateRect("Canvas", root);
    canvas->Add<Canvas>()->m_Camera = root->Get<Camera>();
    return canvas;
}
