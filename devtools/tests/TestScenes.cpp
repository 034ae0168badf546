/*
 * Gives the developer tools their test scenes and registers them by name. A scene built on
 * StackScene prepares the updaters and layouts, pushes the stack that its MakeStack() returns, and
 * then, unless it overrides the check, moves on when MenuMan names another scene. The card scene
 * first makes a camera object that draws a figure into a texture, which the card's form later
 * looks up by the object's name. The remaining scenes draw lists, timings, a foil or a film, and
 * AddTestScenes() is what makes them reachable.
 */
#include "devtools/tests/TestScenes.h"

#include <chrono>

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"
#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "devtools/DevScene.h"
#include "devtools/DevTools.h"
#include "devtools/authoring/ToolScene.h"
#include "devtools/tests/Benchmarks.h"
#include "devtools/tests/DebugSceneSelector.h"
#include "devtools/tests/MediaTests.h"
#include "devtools/tests/TestStacks.h"
#include "devtools/tests/UrlAccessTest.h"
#include "devtools/tests/WebSocketTest.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "framework/sys/SystemConst.h"
#include "game/GameUpdate.h"

// Derived scenes set enableFade and build the objects their screens need before they call this,
// since the push at its end starts the stack. MakeStack() may return null; then nothing is pushed
// and the stack already under way goes on.
void StackScene::DoAwake() {
    ComUpdate::Create();
    GameUpdate::Create();
    ToolScene::FindServer();
    LayoutCache::Load();
    if (auto stack = MakeStack()) MenuMan::MenuStackPush(stack);
}
void StackScene::DoUpdateGameMain() {
    // An empty name means that no stack has asked for another scene.
    if (!MenuMan::GetNextSceneName().empty()) NextScene(MenuMan::GetNextSceneName());
}

void TestSceneTitle::DoAwake() {
    enableFade = false;
    StackScene::DoAwake();
}
Ptr<MenuStackBase> TestSceneTitle::MakeStack() const { return New<TestMenuStackA>(); }

void TestSceneHome::DoAwake() {
    // The request is static and outlives the scene, so one left from an earlier visit would lead
    // straight on to "Home".
    enableFade = m_GameStartReq = false;
    StackScene::DoAwake();
}
Ptr<MenuStackBase> TestSceneHome::MakeStack() const {
    // TestMenuA's start button hands MenuMan a TestMenuStackB together with the name of this
    // scene. A second one pushed here would lie on top of it, so a stack is made only when the
    // scene is opened by itself.
    return MenuMan::IsExistEnableMenu() ? Ptr<MenuStackBase>() : New<TestMenuStackB>();
}
// Replaces the check of StackScene, so here the static request decides and not the name held by
// MenuMan.
void TestSceneHome::DoUpdateGameMain() {
    if (m_GameStartReq) NextScene("Home");
}

// --- SpineObjScene

namespace {
using Banks = GameSound::AcbType;
using Kind = GameSound::SoundCategory;

// Before "SpineCamera".
class CardFigure : public Component {
public:
    // Needs a Camera on the same object, which is why SpineObjScene adds that first.
    // SpineTestFormA takes m_Target from here as the picture of the card.
    void Awake() override {
        auto* camera = Get<Camera>();
        camera->m_Target = std::make_shared<RenderTexture>(384, 512);
        camera->m_Orthographic = true;
        camera->m_OrthographicSize = 2.6f;
        camera->m_CullingMask = SystemConst::LayerMask::UserSpine;
        camera->m_BackgroundColor = {0.62f, 0.7f, 0.82f, 1};
    }
    // Asks again each frame until the bundle list is in, and then until the figure is there.
    // GetFigure() answers in two ways: no prefab but "comes" set means try again next frame, no
    // prefab and "comes" unset means give up. Either a prefab or giving up sets m_Done, so at most
    // one figure is cloned.
    void Update() override {
        constexpr char NAME[] = "spn1300001";
        if (!m_ListFg) m_ListFg = ComAssetBundle::GetAssetBundleList(true);
        if (!m_ListFg || m_Done) return;
        bool comes;
        auto* prefab = ToolScene::GetFigure(std::string(NAME) + "_set", NAME, comes);
        m_Done = prefab || !comes;
        if (!prefab) return;
        auto* figure = prefab->Clone(Owner());
        // Relative to the camera, as the clone is its child: 2.3 down and 10 along z.
        figure->SetLocalPosition({0, -2.3f, 10});
        figure->SetLocalScale({0.5f, 0.5f, 1});
        // Must match the camera's culling mask set in Awake(), or the figure stays out of the
        // texture.
        figure->SetLayerBelow(SystemConst::Layer::UserSpine);
        figure->SetActive(true);
    }

private:
    bool m_ListFg = false, m_Done = false;
};
}  // namespace

// The camera object comes before the stack, because SpineTestFormA looks for "SpineCamera" just
// once, when it sets up its card.
void SpineObjScene::DoAwake() {
    auto* eye = SceneObject::Create("SpineCamera");
    eye->Add<Camera>();
    eye->Add<CardFigure>();
    CriDataMan::DownloadStart();
    StackScene::DoAwake();
}
Ptr<MenuStackBase> SpineObjScene::MakeStack() const { return New<SpineTestMenuStackA>(); }
// Loads the sounds once, as soon as CriDataMan has become idle after the download begun in
// DoAwake(). Going to IDLE keeps later frames from loading them again.
void SpineObjScene::DoUpdateMain() {
    GameSceneBase::DoUpdateMain();
    if (m_Mode != EXEC_MODE::WAIT || !CriDataMan::IsIdle()) return;
    GameSound::Instance()->LoadAcb(Banks::SYS, Kind::SYSTEM, true);
    GameSound::Instance()->LoadAcb(Banks::BTL, Kind::BATTLE, true);
    GameSound::Instance()->LoadAcb(Banks::TALK, Kind::TALK);
    m_Mode = EXEC_MODE::IDLE;
}
bool SpineObjScene::DoUpdateLeave() {
    // The same three banks that DoUpdateMain() loads; a bank added there has to be added here too.
    for (auto bank : {Banks::SYS, Banks::BTL, Banks::TALK}) GameSound::Instance()->UnloadAcb(bank);
    return true;
}

// --- Lists and loads

namespace {
class SceneList : public MainSceneBase {
public:
    void DoAwake() override {
        m_Selector.x = 2, m_Selector.y = 3;
        m_Selector.buttonWidth = 45, m_Selector.buttonHeight = 10;
        // Copied once, so scenes registered after this one has begun don't appear in its list.
        for (auto& scene : DevTools::Scenes()) m_Selector.sceneList.push_back({scene.title, scene.name});
    }
    void DoOnGUI() override {
        const auto state = m_Selector.OnGUI();
        if (state == DebugSceneSelector::State::Next) NextScene(m_Selector.selectedSceneName());
        if (state == DebugSceneSelector::State::Exit) NextScene("Debug");
    }

private:
    DebugSceneSelector m_Selector;
};

// Runs a load within the frame in which its button is pressed, so the picture stands still until
// the load is done.
class SceneBenchmark : public DevScene {
public:
    void Draw() override {
        static constexpr struct {
            const char* name;
            void (*run)();
        } LOADS[] = {{"Dhrystone",
                      [] {
                          Benchmark_Dhrystone::Proc();
                          // Counts towards the measured time, as it is part of the load's
                          // function.
                          Benchmark_Dhrystone::Release();
                      }},
                     {"Whetstone", &Benchmark_Whetstone::Proc},
                     {"Memory", &Benchmark_Memory::Proc}};
        float y = 15;
        for (auto& load : LOADS) {
            // The place in LOADS is also the place of the result, so m_Results needs at least as
            // many entries as LOADS, now three.
            std::string& result = m_Results[static_cast<size_t>(&load - LOADS)];
            if (Button({5, y, 25, 10}, load.name)) {
                const auto start = std::chrono::steady_clock::now();
                load.run();
                const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
                result = ToText(ToInt(static_cast<float>(took.count()))) + " ms";
            }
            Label({33, y + 3, 40, 6}, result);
            // The rows lie at 15, 27 and 39: 10 for the button and 2 between.
            y += 12;
        }
    }

private:
    std::array<std::string, 3> m_Results;
};

// The foil over a text.
class ScratchScene : public SceneTestScratch {
public:
    void DoAwake() override {
        auto* canvas = MakeCanvas(Owner());
        auto* text = PlaceGraphic<CanvasText>("Prize", canvas, {0, 0, 480, 300});
        text->SetText("★");
        text->SetFontSize(160);
        text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
        // Has the same rectangle as the text and is placed after it, so that it covers all of it.
        m_Foil = PlaceGraphic<ScratchTest>("Foil", canvas, {0, 0, 480, 300});
    }
    void DoOnGUI() override { PercentGUI::Label({2, 2, 30, 6}, m_Foil->IsOpen ? "OPEN" : ""); }

private:
    Ref<ScratchTest> m_Foil;
};
class MovieScene : public MainSceneBase {
public:
    void DoAwake() override {
        auto* film = PlaceGraphic<RawImageEx>("Film", MakeCanvas(Owner()), {60, 0, 960, 540});
        film->SetEnabled(false);
        film->Owner()->Add<TestMovie>();
    }
};
}  // namespace

// The names are also keys for moving between scenes: TestMenuA asks for "TestHome" by name, so a
// renamed scene must be renamed there as well. The second text is the title that SceneList shows.
void AddTestScenes() {
    DevTools::AddScene<SceneTestWebSocket>("TestWebSocket", "Guild battles' socket");
    DevTools::AddScene<SceneTestUrlAccess>("TestUrlAccess", "Login by a developer's id");
    DevTools::AddScene<ScratchScene>("TestScratch", "Foil to rub off");
    DevTools::AddScene<MovieScene>("TestMovie", "Films");
    // Has no scene class; the function builds its object instead.
    DevTools::AddScene("TestAutoStart", {}, [] { SceneObject::Create("AutoStart")->Add<AutoStartScene>(); });
    DevTools::AddScene<SceneList>("TestSelector", "All scenes, by name");
    DevTools::AddScene<SceneBenchmark>("TestBenchmark", "Speed of this machine");
    DevTools::AddScene<TestSceneTitle>("TestTitle", "Stacks of screens");
    DevTools::AddScene<TestSceneHome>("TestHome", "Stacks of screens: the second");
    DevTools::AddScene<SpineObjScene>("TestSpineCard", "Card with a figure");
    // Empty, for what somebody wants to look at by itself.
    DevTools::AddScene<SceneTestBGViewer>("TestBGViewer");
    DevTools::AddScene<SceneTestBtlReplay>("TestBtlReplay");
    DevTools::AddScene<SceneTestBtlSkip>("TestBtlSkip");
    DevTools::AddScene<SceneTestCaptionNameViewer>("TestCaptionNameViewer");
    DevTools::AddScene<SceneTestEffect>("TestEffect");
    DevTools::AddScene<SceneTestEventScript>("TestEventScript");
    DevTools::AddScene<SceneTestModelBg>("TestModelBg");
}
