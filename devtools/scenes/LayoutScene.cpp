#include "devtools/scenes/LayoutScene.h"

#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/scene/TemplateStore.h"
#include "framework/layout/LayoutTemplates.h"

namespace {
void Build() {
    LayoutTemplates::Install();
    auto name = Application::Option("layout");
    auto* canvas = SceneObject::CreateRect("Canvas");
    canvas->Add<Canvas>();
    TemplateStore::Create("Layout/" + (name.empty() ? "samples/root_parts" : name) + "_layout_root", canvas);
}
}  // namespace

void RegisterLayoutScene() { ScenePlayer::Register("Layout", Build); }
