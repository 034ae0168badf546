#include <gtest/gtest.h>

#include "engine/canvas/CanvasRect.h"
#include "engine/scene/Listeners.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/scene/TemplateStore.h"

namespace {
using Log_ = std::vector<std::string>;
Log_ g_Log;

struct Probe : Component {
    void Awake() override { Say("awake"); }
    void OnEnable() override { Say("on"); }
    void Start() override { Say("start"); }
    void Update() override {
        Say("update");
        if (m_Step) m_Step();
    }
    void OnDisable() override { Say("off"); }
    void OnDestroy() override { Say("destroy"); }
    void Say(const char* what) { g_Log.push_back(ObjectName() + " " + what); }
    std::function<void()> m_Step;
};
struct MenuProbe : Probe {
    static constexpr int FRAME_ORDER = eFrameOrder::MENU;
};

class Scene : public testing::Test {
protected:
    void SetUp() override { ScenePlayer::Reset(), g_Log.clear(); }
    void TearDown() override { ScenePlayer::Reset(); }
    static Log_ Take() { return std::exchange(g_Log, {}); }
    static void Frame() { ScenePlayer::Frame(0.1f), FreeReleasedObjects(); }
};

TEST_F(Scene, InactiveComponentsGetNothingUntilActivated) {
    auto* parent = SceneObject::Create("p");
    parent->SetActive(false);
    auto* a = SceneObject::Create("a", parent);
    a->Add<Probe>();
    Frame();
    EXPECT_EQ(Take(), Log_{});
    parent->SetActive(true);
    EXPECT_EQ(Take(), (Log_{"a awake", "a on"}));
    Frame();
    Frame();
    EXPECT_EQ(Take(), (Log_{"a start", "a update", "a update"}));
    a->Get<Probe>()->SetEnabled(false);
    Frame();
    EXPECT_EQ(Take(), (Log_{"a off"}));
    parent->Destroy();
    EXPECT_EQ(Take(), (Log_{"a destroy"}));
}

TEST_F(Scene, StepsRunByPlaceThenInTheOrderMade) {
    SceneObject::Create("late")->Add<Probe>()->m_Step = [] {
        static bool once = false;
        if (!std::exchange(once, true)) SceneObject::Create("new")->Add<Probe>();
    };
    SceneObject::Create("second")->Add<Probe>();
    SceneObject::Create("menu")->Add<MenuProbe>();
    Take();
    Frame();
    EXPECT_EQ(Take(), (Log_{"menu start", "menu update", "late start", "late update", "new awake", "new on",
                            "second start", "second update", "new start", "new update"}));
}

TEST_F(Scene, DestroyInsideOwnStepEndsAtOnceForEveryRef) {
    int before = LiveObjects();
    auto* top = SceneObject::Create("top");
    Ref<SceneObject> child = SceneObject::Create("child", top);
    Ref<Probe> probe = child->Add<Probe>();
    Take();
    bool empty = false;
    probe->m_Step = [&, top] {
        top->Destroy();
        top->Destroy();
        empty = !child && !probe && !ScenePlayer::Find("child");
    };
    Frame();
    EXPECT_TRUE(empty);
    EXPECT_EQ(Take(), (Log_{"child start", "child update", "child off", "child destroy"}));
    EXPECT_EQ(LiveObjects(), before);
}

TEST_F(Scene, MemoryOfALargeScreenGoesEvenlyOverSomeFrames) {
    const int before = LiveObjects();
    auto* screen = SceneObject::Create("screen");
    for (int i = 0; i < 8; ++i) {
        auto* layout = SceneObject::Create("layout", screen);
        for (int k = 0; k < 500; ++k) SceneObject::Create("part", layout);
    }
    screen->Add<Probe>()->m_Step = [&] { screen->Destroy(); };
    Frame();
    for (int i = 0; i < 3; ++i) {
        const int now = LiveObjects();
        EXPECT_GT(now, before);
        Frame();
        EXPECT_LT(now - LiveObjects(), 2000);
    }
    EXPECT_EQ(LiveObjects(), before);
}

TEST_F(Scene, FailureInOneStepLeavesTheOthers) {
    SceneObject::Create("bad")->Add<Probe>()->m_Step = [] { throw std::runtime_error("no luck"); };
    SceneObject::Create("good")->Add<Probe>();
    Take();
    LogCapture log;
    Frame();
    EXPECT_EQ(Take().back(), "good update");
    EXPECT_TRUE(log.Has("Probe of \"bad\" failed in Update: no luck"));
}

Task CountFrames(int* count) {
    for (;;) {
        ++*count;
        co_await NextFrame();
    }
}
TEST_F(Scene, TasksRestWhileInactiveAndEndWithTheirComponent) {
    auto* object = SceneObject::Create("o");
    int count = 0;
    object->Add<CanvasRect>()->StartTask(CountFrames(&count));
    Frame();
    EXPECT_EQ(count, 2);
    object->SetActive(false);
    Frame();
    EXPECT_EQ(count, 2);
    object->SetActive(true);
    Frame();
    EXPECT_EQ(count, 3);
    object->Destroy();
    Frame();
    EXPECT_EQ(count, 3);
}

struct Links : Component {
    Ref<SceneObject> m_Child;
    std::vector<Ref<Probe>> m_Probes;
    Ref<SceneObject> m_Outside;
    Listeners<> m_Event;
    int m_Value = 0;
};
TEST_F(Scene, CloneCopiesValuesAndLeadsRefsIntoTheCopy) {
    Ref<SceneObject> outside = SceneObject::Create("outside");
    TemplateStore::Register("Scripts/Thing", [&](SceneObject& root) {
        auto* child = SceneObject::Create("child", &root);
        auto* links = root.Add<Links>();
        links->m_Child = child;
        links->m_Probes = {child->Add<Probe>()};
        links->m_Outside = outside;
        links->m_Value = 7;
        Ref<SceneObject> captured = child;
        links->m_Event.Add([captured] { captured->SetName("called"); });
    });
    SceneObject* original = TemplateStore::Find("Scripts/Thing");
    EXPECT_EQ(Take(), Log_{}) << "a template sleeps";
    original->Get<Links>()->m_Value = 8;
    SceneObject* copy = TemplateStore::Create("Scripts/Thing");
    EXPECT_EQ(Take(), (Log_{"child awake", "child on"}));
    EXPECT_EQ(copy->Name(), "Thing(Clone)");
    auto* links = copy->Get<Links>();
    EXPECT_EQ(links->m_Value, 8);
    EXPECT_EQ(links->m_Child, copy->Child(0));
    EXPECT_EQ(links->m_Probes[0], copy->Child(0)->Get<Probe>());
    EXPECT_EQ(links->m_Outside, outside);
    int heard = 0;
    links->m_Event.Add([&] { ++heard; });
    links->m_Event.Call();
    EXPECT_EQ(copy->Child(0)->Name(), "called");
    EXPECT_EQ(original->Child(0)->Name(), "child");
    copy->Clone()->Get<Links>()->m_Event.Call();
    EXPECT_EQ(heard, 1) << "a listener added later belongs to one object";
    LogCapture log;
    EXPECT_EQ(TemplateStore::Find("Scripts/None"), nullptr);
    EXPECT_TRUE(log.Has("Scripts/None"));
}

TEST_F(Scene, LookUpsFollowTreeOrder) {
    auto* root = SceneObject::Create("root");
    auto* a = SceneObject::Create("a", root);
    auto* deep = SceneObject::Create("x", a);
    auto* x = SceneObject::Create("x", root);
    deep->Add<Probe>();
    x->Add<Probe>();
    a->SetActive(false);
    EXPECT_EQ(root->FindBelow("x"), deep);
    EXPECT_EQ(root->FindChild("x"), x);
    EXPECT_EQ(root->FindChild("a/x"), deep);
    EXPECT_EQ(ScenePlayer::Find("x"), x);
    EXPECT_EQ(ScenePlayer::Find("root/x"), x);
    EXPECT_EQ(ScenePlayer::Find("a"), nullptr);
    EXPECT_EQ(root->GetAllBelow<Probe>().size(), 2u);
    EXPECT_EQ(root->GetBelow<Probe>(eSearch::ACTIVE), x->Get<Probe>());
    EXPECT_EQ(deep->GetAbove<Probe>(), deep->Get<Probe>());
    x->SetSiblingIndex(0);
    EXPECT_EQ(root->Child(0), x);
    x->SetSiblingIndex(99);
    EXPECT_EQ(x->SiblingIndex(), 1);
    LogCapture log;
    root->SetParent(deep);
    EXPECT_EQ(root->Parent(), nullptr);
    EXPECT_TRUE(log.Has("below it"));
}

TEST_F(Scene, ParentChangeKeepsLocalValuesOrThePlace) {
    auto* parent = SceneObject::Create("p");
    parent->SetLocalPosition({10, 0, 0});
    parent->SetLocalTurn(90);
    parent->SetLocalScale(2);
    auto* o = SceneObject::Create("o");
    o->SetLocalPosition({1, 2, 3});
    o->SetParent(parent);
    EXPECT_EQ(o->LocalPosition(), Vec3(1, 2, 3));
    EXPECT_NEAR((o->Position() - Vec3(6, 2, 6)).Length(), 0, 1e-4);
    o->SetParent(nullptr);
    o->SetParent(parent, ePlace::KEEP_WORLD);
    EXPECT_NEAR((o->Position() - Vec3(1, 2, 3)).Length(), 0, 1e-4);
    EXPECT_NEAR((o->LocalScale() - Vec3(0.5f, 0.5f, 0.5f)).Length(), 0, 1e-4);
}

TEST_F(Scene, ScenesReplaceAddAndKeep) {
    for (const char* name : {"One", "Two", "Stage"})
        ScenePlayer::Register(name, [name] { SceneObject::Create(std::string("root of ") + name); });
    ScenePlayer::Load("One");
    EXPECT_NE(ScenePlayer::ActiveScene(), "One");
    Frame();
    EXPECT_EQ(ScenePlayer::ActiveScene(), "One");
    SceneObject::Create("kept")->KeepOverScenes();
    ScenePlayer::LoadAdded("Stage");
    Frame();
    EXPECT_TRUE(ScenePlayer::Find("root of Stage") && ScenePlayer::Find("root of One"));
    EXPECT_EQ(ScenePlayer::ActiveScene(), "One");
    ScenePlayer::Unload("Stage");
    EXPECT_FALSE(ScenePlayer::IsLoaded("Stage") || ScenePlayer::Find("root of Stage"));
    // One screen follows another that has the same scene: each takes away its own.
    ScenePlayer::LoadAdded("Stage");
    Frame();
    ScenePlayer::LoadAdded("Stage");
    ScenePlayer::Unload("Stage");
    Frame();
    EXPECT_TRUE(ScenePlayer::IsLoaded("Stage"));
    ScenePlayer::LoadAdded("Stage");
    ScenePlayer::Unload("Stage");
    ScenePlayer::Unload("Stage");
    Frame();
    EXPECT_FALSE(ScenePlayer::IsLoaded("Stage"));
    ScenePlayer::Load("Two");
    Frame();
    EXPECT_TRUE(ScenePlayer::Find("kept") && ScenePlayer::Find("root of Two"));
    EXPECT_FALSE(ScenePlayer::Find("root of One"));
    LogCapture log;
    ScenePlayer::Load("Nowhere");
    Frame();
    EXPECT_EQ(ScenePlayer::ActiveScene(), "Two");
    EXPECT_TRUE(log.Has("Nowhere"));
}
}  // namespace
