/*
 * Defines small scenes for single tools and registers them, with those from other files, in
 * AddToolScenes. Scenes that need no game data build themselves in DoAwake, while SceneBgColor
 * derives from ToolScene and waits for its Begin. The scenes mostly just place a camera and attach
 * one component, which then does the work.
 */
#include "devtools/DevScene.h"
#include "devtools/DevTools.h"
#include "devtools/authoring/CutSceneTest.h"
#include "devtools/authoring/DebugColorCorrectionBG.h"
#include "devtools/authoring/SearchableDropdown.h"
#include "devtools/authoring/SpineSettingControl.h"
#include "devtools/authoring/ToolScene.h"
#include "devtools/authoring/Wireframe.h"
#include "devtools/tests/ModelTestScenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Camera.h"
#include "engine/render/SolidMesh.h"
#include "game/MainSceneBase.h"

namespace {
class SceneDropdown : public MainSceneBase {
public:
    void DoAwake() override {
        auto* canvas = SceneObject::CreateRect("Canvas");
        canvas->Add<Canvas>()->m_Camera = Get<Camera>();
        auto* object = SceneObject::CreateRect("Dropdown", canvas);
        object->GetRect()->SetSizeDelta({360, 44});
        object->GetRect()->SetAnchoredPosition({-200, 200});
        object->Add<RawImageEx>()->SetColor({0.3f, 0.38f, 0.6f, 1});
        auto* caption = SceneObject::CreateRect("caption", object);
        caption->GetRect()->Fill();
        auto* text = caption->Add<CanvasText>();
        text->SetRaycastTarget(false);
        auto* dropdown = object->Add<SearchableDropdown>();
        // The caption must be assigned before the drop-down is used, and its first text is set by
        // hand below to match the value 0.
        dropdown->m_Caption = text;
        dropdown->m_Options = {"Gamma", "Mango", "map", "灯石", "みかん", "灯くじ券"};
        dropdown->SetValue(0);
        text->SetText(dropdown->m_Options[0]);
    }
};

class SceneBgColor : public ToolScene {
public:
    void Begin() override {
        // The height equals the orthographic size, which is half the height of the view. The lower
        // edge of the picture thus lies at y = 0 and the upper one at 13; change both numbers
        // together.
        Owner()->SetLocalPosition({0, 6.5f, -10});
        Get<Camera>()->m_OrthographicSize = 6.5f;
        SceneObject::Create("Tool")->Add<DebugColorCorrectionBG>();
    }
};

class SceneWireframe : public MainSceneBase {
public:
    void DoAwake() override {
        Owner()->SetLocalPosition({0, 3, -9});
        // Tilted down by 14 degrees from a height of 3, the line of sight passes z = 0 at about
        // 0.76 (3 - 9 * tan 14°), among the shapes.
        Owner()->SetLocalEuler({14, 0, 0});
        Get<Camera>()->m_Orthographic = false;
        SolidMesh solid;
        solid.Read(
            "box 0 -0.2 0  7 0.3 5  #4a7a5a; box -1.6 1 0  1.8 2 1.8  #d8452e; ball 1.4 1.1 0  1.1  #e0b040; "
            "tube 0 0 1.6  0 2.6 1.6  0.3 0.1  #8090d0");
        auto* shapes = SceneObject::Create("Shapes");
        solid.AddTo(*shapes);
        // Added after the shapes, because Wireframe gathers the meshes below its object in Start
        // and takes no later ones.
        m_Lines = shapes->Add<Wireframe>();
    }
    // Changes just the flag; Wireframe's own Update notices the difference and converts the
    // meshes.
    void DoOnGUI() override { m_Lines->ON = PercentGUI::Toggle({2, 2, 5, 4}, m_Lines->ON, "ON"); }

private:
    Ref<Wireframe> m_Lines;
};
}  // namespace

void AddToolScenes() {
    // Registers the templates before a scene with a drop-down can be opened.
    SearchableDropdown::AddTemplates();
    DevTools::AddScene<SceneDropdown>("TestDropdown", "Searchable drop-down");
    DevTools::AddScene<SceneBgColor>("ToolBgColor", "Gradings of backgrounds");
    DevTools::AddScene<CutSceneTestScene>("TestCutScene", "Cut scene from bundles");
    DevTools::AddScene<CutSceneEditorScene>("TestCutSceneEditor", "Cut scene from templates");
    DevTools::AddScene<SceneWireframe>("ToolWireframe", "Meshes as lines");
    AddSpineSettingScene();
    AddModelTestScenes();
}
