/*
 * Exercises the layout runtime end to end, from text, XML or JSON sources through binding to the
 * positions, colours and events on the scene objects. The fixture points the shipped folder at a
 * temporary one, writes sources there, builds objects under one canvas and steps time by hand with
 * Frame. Sources count from the top left with y downwards, while the anchored positions compared
 * here have y upwards. Caches, templates and the common time scale outlive a test, so changes to
 * them are undone before the next one.
 */
#include "framework/layout/LayoutUGUIRuntime.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Path.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasMask.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/render/Material.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/scene/TemplateStore.h"
#include "framework/layout/LayoutAnimation.h"
#include "framework/layout/LayoutCaches.h"
#include "framework/layout/LayoutTemplates.h"
#include "framework/layout/LayoutUGUIScriptBase.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/PXAnimation.h"
#include "framework/layout/PictureAtlas.h"
#include "framework/sys/CachedResourcesManager.h"
#include "ui/UiButtonAnimeBase.h"

namespace {

class LayoutRuntime : public testing::Test {
protected:
    void SetUp() override {
        m_Before = Folders().shipped;
        Folders().shipped = testing::TempDir() + "layout_runtime";
        PictureAtlas::Forget();
        LayoutTemplates::Install();
        m_Canvas = SceneObject::CreateRect("canvas");
        // The picture's size serves images that name none, and half of it, 16, recurs in an
        // expected position.
        Write("pictures/p.txt", "picture star 32 32\n  circle 16 16 14 fill #ffffff\n");
        Write("layouts/shapes.txt",
              "shape pair\n  group $id 60x40\n    image left $1:star fill\n    text label \"$text\" fill\n");
    }
    void TearDown() override {
        TemplateStore::ForgetAll();
        // The folder is deleted while the setting still points to the temporary one; with the
        // setting restored first, the delete would hit the real files.
        ASSERT_TRUE(DeleteFolder(Folders().shipped));
        Folders().shipped = m_Before;
        PictureAtlas::Forget();
        m_Canvas->Destroy();
    }
    void Write(const std::string& name, const std::string& text) {
        ASSERT_TRUE(WriteFile(JoinPath(Folders().shipped, name), text));
    }
    LayoutUGUIRuntime* Make(const std::string& name, const std::string& source) {
        Write("layouts/test/" + name + ".layout", source);
        // The template name mirrors the file: test/follow.layout is found as
        // Layout/test/follow_layout_root.
        auto* object = TemplateStore::Create("Layout/test/" + name + "_layout_root", m_Canvas);
        Frame();
        return object->Get<LayoutUGUIRuntime>();
    }
    static void Frame(double seconds = 1 / 30.0) {
        // The clock moves first, because the scene is stepped with the frame length read from it.
        Clock::NextFrame(seconds);
        ScenePlayer::Frame(Clock::FrameSeconds());
        FreeReleasedObjects();
    }
    static CanvasRect* RectOf(LayoutUGUIRuntime* runtime, const char* id) {
        return runtime->FindRectTransform(runtime->m_layout->FindViewById(id));
    }
    Ref<SceneObject> m_Canvas;
    std::string m_Before;
};
}  // namespace

TEST_F(LayoutRuntime, ObjectsFollowTheirViews) {
    auto* runtime = Make("follow",
                         "pair one 100,50 \"Yes\"\nimage turned star 10,20 40x20 rot=28.64789 blend=add\n"
                         "anim slide\n  0 go x=0\n  30 x=300\nimage moving star 0,0 anim=slide\n");
    ASSERT_TRUE(runtime->IsReady());
    // The anchored point is the centre: 100 + 60 / 2 = 130 and 50 + 40 / 2 = 70, with y negated.
    EXPECT_EQ(RectOf(runtime, "one")->AnchoredPosition(), (Vec2{130, -70}));
    EXPECT_EQ(RectOf(runtime, "one")->Owner()->Name(), "one (AbsoluteLayout)");
    EXPECT_EQ(RectOf(runtime, "label")->Get<CanvasText>()->Text(), "Yes");
    auto* turned = RectOf(runtime, "turned");
    EXPECT_EQ(turned->AnchoredPosition(), (Vec2{30, -30}));
    EXPECT_NEAR(turned->Owner()->LocalEuler().z, 360 - 28.64789f, 0.001f);
    EXPECT_EQ(turned->Get<ImageBase>()->Material()->ShaderName(), "PlainAdd");
    EXPECT_EQ(runtime->FindViewBase(turned), runtime->m_layout->FindViewById("turned"));

    runtime->SetTimeScale(2);
    LayoutUGUIRuntime::SetCommonTimeScale(0.5f);
    runtime->m_layout->StartAllAnimGoStop("go");
    Frame(0.1);
    // The scales 2 and 0.5 cancel out, so 0.1 seconds are 3 of the 30 frames and move x by 300 * 3
    // / 30 = 30. The other 16 is half the picture's width.
    EXPECT_NEAR(RectOf(runtime, "moving")->AnchoredPosition().x, 16 + 30, 0.01f);
    LayoutUGUIRuntime::SetCommonTimeScale(1);

    auto* one = runtime->m_layout->FindViewById("one");
    // At alpha 0 the object is switched off instead of drawn invisibly, and it comes back with the
    // colour.
    one->SetCol({1, 1, 1, 0});
    Frame();
    EXPECT_FALSE(RectOf(runtime, "one")->Owner()->ActiveSelf());
    one->SetCol({1, 1, 1, 1});
    Frame();
    EXPECT_TRUE(RectOf(runtime, "one")->Owner()->ActiveSelf());
}

TEST_F(LayoutRuntime, MaskMovesLikeAWindowOverItsContent) {
    auto* runtime = Make("mask", "mask hole star 100,100 200x200\n  image under star 20,30 50x50\n");
    auto* under = RectOf(runtime, "under");
    Vec3 before = under->WorldCenter();
    // The picture's centre counts from the canvas's top left at (-667, 375): 100 + 20 + 25 = 145
    // across and 100 + 30 + 25 = 155 down.
    EXPECT_EQ(before.XY(), m_Canvas->World().Point({-667 + 145, 375 - 155}).XY());
    auto* hole = runtime->m_layout->FindViewById("hole");
    // The window moves by 60 and halves its width; the content must stay where it was.
    hole->SetX(160);
    hole->SetScaleX(0.5f);
    Frame();
    Frame();
    EXPECT_NEAR(under->WorldCenter().x, before.x, 0.01f);
    EXPECT_NEAR(under->WorldCenter().y, before.y, 0.01f);
    auto* clip = RectOf(runtime, "hole")->Get<CanvasMask>();
    EXPECT_TRUE(clip->IsEnabled());
    // A scale of 0 switches the clip off rather than squeezing the object, whose own scale stays
    // 1.
    hole->SetScaleY(0);
    Frame();
    EXPECT_FALSE(clip->IsEnabled());
    EXPECT_EQ(RectOf(runtime, "hole")->Owner()->LocalScale(), (Vec3{1, 1, 1}));
}

TEST_F(LayoutRuntime, IsMadeFromXml) {
    // Replaces the fixture's picture file by one with a second picture for the pressed button.
    // Both lie in one file and share a texture, which the last check relies on.
    Write(
        "pictures/p.txt",
        "picture star 32 32\n  circle 16 16 14 fill #ffffff\npicture star_push 32 32\n  circle 16 16 9 fill #ffffff\n");
    Write(
        "layouts/test/x.xml",
        "<AbsoluteLayout id='x'><ImageButton id='press' src='star' layout_width='32' layout_height='32' blendType='1'/>"
        "<TextView id='words' text='Hello' layout_width='200' layout_height='30' textSize='20' textColor='ff00ff00'/>"
        "</AbsoluteLayout>");
    // The control points lead x from 0 at frame 0 to 30 at frame 30, one unit per frame.
    Write("layouts/test/x_anim.xml",
          "<LayoutAnim><Label>lo_ 0:</Label><Layer id='words' FrameNum='30'><Frame><CtrlType>X </CtrlType>"
          "<CtrlPoint>0 0 :30 30 :</CtrlPoint></Frame></Layer></LayoutAnim>");
    auto* runtime = TemplateStore::Create("Layout/test/x_layout_root", m_Canvas)->Get<LayoutUGUIRuntime>();
    Frame();
    Frame(0.5);
    // The first frame adds 1/30 second and the second 0.5, which makes 1 + 15 = 16 animation
    // frames and x = 16.
    EXPECT_NEAR(RectOf(runtime, "words")->AnchoredPosition().x, 16, 0.01f);
    EXPECT_EQ(RectOf(runtime, "words")->Get<CanvasText>()->Color(), (Color{0, 1, 0, 1}));
    auto* button = RectOf(runtime, "press")->Get<CanvasButton>();
    auto* image = button->Get<ImageEx>();
    EXPECT_EQ(image->Material()->ShaderName(), "PlainAdd");
    auto normal = image->Sprite();
    button->OnPointer(ePointerEvent::DOWN, {});
    EXPECT_TRUE(image->Sprite() && image->Sprite() != normal && image->Sprite()->m_Texture == normal->m_Texture);
}

TEST_F(LayoutRuntime, InnerLayoutFollowsTheOuterOne) {
    auto* outer = Make("outer", "group place 300,100 200x200\n");
    auto* inner = Make("inner", "anim turn\n  0 lo_ x=0\n  30 x=30\nimage part star 0,0 anim=turn\n");
    auto* place = outer->m_layout->FindViewById("place")->AsContainer();
    LayoutUGUIUtility::AddView(RectOf(outer, "place")->Owner(), place, inner->Owner(), true);
    EXPECT_EQ(LayoutUGUIUtility::GetParentRuntime(inner->Owner()), outer);
    // The outer runtime updates the inner tree, so its scale of 0 stops the inner animation
    // although the inner scale is still 1.
    outer->SetTimeScale(0);
    auto x = [&] { return RectOf(inner, "part")->AnchoredPosition().x; };
    float before = x();
    Frame();
    EXPECT_EQ(x(), before);
    outer->SetTimeScale(1);
    Frame();
    EXPECT_GT(x(), before);
    place->SetCol({1, 0, 0, 1});
    Frame();
    EXPECT_EQ(RectOf(inner, "part")->Get<ImageBase>()->Color(), (Color{1, 0, 0, 1}));
    LayoutUGUIUtility::RemoveView(inner->Owner(), true);
    EXPECT_FALSE(inner->m_layout->m_Root->Parent());
    LayoutUGUIUtility::AddView(RectOf(outer, "place")->Owner(), place, inner->Owner(), true);
    // Destroying the objects runs OnDestroy, which has to take the layout's root out of the place;
    // the frame at the end would otherwise still reach it through the outer tree.
    inner->Owner()->Destroy();
    EXPECT_EQ(place->viewCount(), 0) << "a layout leaves the outer one with its objects";
    Frame();
}

TEST_F(LayoutRuntime, ScriptsAreAskedUntilAllAreDone) {
    // Static, because a local class cannot use the automatic variables of its function.
    static int first, second;
    first = second = 0;
    struct First : LayoutUGUIScriptBase {
        bool InitializeFromLayout(::Layout*, TexUVListManager*) override {
            ++first;
            throw std::runtime_error("a script that fails");
        }
    };
    struct Second : LayoutUGUIScriptBase {
        bool InitializeFromLayout(::Layout* layout, TexUVListManager* uvMan) override {
            EXPECT_TRUE(layout && uvMan->GetUVData("star"));
            return ++second > 2;
        }
    };
    Write("layouts/test/scripts.layout", "group a\ngroup b\n");
    auto* made = TemplateStore::Find("Layout/test/scripts_layout_root");
    made->FindBelow("a (AbsoluteLayout)")->Add<First>();
    made->FindBelow("b (AbsoluteLayout)")->Add<Second>();
    // The scripts were added to a finished template, so they are collected before it is copied;
    // the one on a comes before the one on b.
    made->Get<LayoutUGUIRuntime>()->GatherPasted();
    auto* runtime = made->Clone(m_Canvas)->Get<LayoutUGUIRuntime>();
    // The error leaves Start before m_Started is set, so Update of the same frame steps again and
    // asks Second for the first time. Its second and third calls fall into the next two frames.
    Frame();
    EXPECT_FALSE(runtime->IsReady());
    Frame();
    EXPECT_FALSE(runtime->IsReady());
    Frame();
    EXPECT_TRUE(runtime->IsReady());
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 3);
}

TEST_F(LayoutRuntime, ButtonsAreWired) {
    auto* runtime = Make("button",
                         "group ok 200x60 paste=button paste=Ok\n  group btn fill\n  hit hit_check fill\n"
                         "group other 200x60 paste=button paste=Btn07\n  hit hit_check fill\n");
    auto* button = RectOf(runtime, "ok")->Get<UiButtonAnimeBase>();
    ASSERT_TRUE(button && button->ChkInitLayout());
    EXPECT_EQ(button->UiBtnType(), eUiBtnType::Ok);
    EXPECT_EQ(RectOf(runtime, "other")->Get<UiButtonAnimeBase>()->UiBtnType(), eUiBtnType::Btn07);
    int clicks = 0;
    button->SetCallbackOnClick([&](auto*, auto&) { ++clicks; });
    auto* area = RectOf(runtime, "ok")->Owner()->FindChild("hit_check (AbsoluteLayout)");
    for (auto kind : {ePointerEvent::DOWN, ePointerEvent::CLICK}) area->Get<EventTrigger>()->Call(kind);
    EXPECT_EQ(clicks, 1);
}

TEST_F(LayoutRuntime, ScrollAreaTakesRows) {
    auto* runtime = Make("scroll", "scroll area 100,100 500x400\n");
    auto* support = RectOf(runtime, "area")->Get<LayoutUGUIScrollSupport>();
    ASSERT_TRUE(support);
    // Rows stack downwards at 0, 100 and 220. The content becomes as wide as the widest, 520, and
    // 100 + 120 + 80 = 300 high.
    for (auto [width, height] : {std::pair{500.0f, 100.0f}, {520.0f, 120.0f}, {480.0f, 80.0f}})
        support->AddViewV(Make("row", "image back star 0,0\n")->Owner(), width, height);
    support->EndAddView();
    EXPECT_EQ(support->ContentSize(), (Vec2{520, 300}));
    EXPECT_EQ(support->GetChild(2)->GetRect()->AnchoredPosition(), (Vec2{0, -220}));
    auto* area = support->m_scrollRect.Get();
    // 520 exceeds the area's 500 while 300 stays within 400, so it scrolls sideways only.
    EXPECT_TRUE(area->m_Horizontal && !area->m_Vertical);
    // The hidden part is 520 - 500 = 20, and 2 is added.
    EXPECT_EQ(area->m_ScrollSensitivity, 22);
    // Half a notch moves the content by half the sensitivity, 22 / 2 = 11, to the left.
    support->MoveWheelScroll(-0.5f);
    EXPECT_EQ(support->m_scrollRange->AnchoredPosition().x, -11) << "touchpads tell parts of a line";
    EXPECT_EQ(runtime->m_layout->FindViewById("area")->AsContainer()->viewCount(), 3);
    LogCapture log;
    EXPECT_FALSE(support->GetChild(3));
    support->RemoveView(-1);
    support->RemoveView(3);
    EXPECT_EQ(log.Count("childIndex invalid"), 2);
    Ref<SceneObject> row = support->GetChild(0);
    // Without destroying, the rows are only detached, and the one held here is left to the caller.
    support->RemoveAllView(false);
    EXPECT_TRUE(row && !row->Parent());
    EXPECT_EQ(support->ContentSize(), Vec2());
    row->Destroy();
}

TEST_F(LayoutRuntime, LoadsItsFilesThroughTheCaches) {
    PXL::PXLayout layout;
    layout.AbsoluteLayoutList.resize(1);
    layout.AbsoluteLayoutList[0].ChildInfoList = {{PXL::eViewType::ImageView, 0}};
    layout.ImageViewList.resize(1);
    layout.ImageViewList[0].ID = layout.ImageViewList[0].AnimID = "a";
    PXA::PXAnimation animation;
    animation.ViewFrameAnimationList.resize(1);
    auto& layer = animation.ViewFrameAnimationList[0];
    layer.ID = "a";
    layer.IsMoveAnim = true;
    layer.FrameNum = 30;
    layer.FrameDataList.resize(2);
    layer.FrameDataList[1].Time = 1;
    layer.FrameDataList[1].TransformData.MoveX = 90;
    layer.LabelDic = {{"lo_", 0, 0, true}};
    layer.LabelList = {"lo_"};
    Write("resources/Layout/f/plain.pxl", WriteJson(layout));
    Write("resources/Layout/f/plain.pxa", WriteJson(animation));
    Write("resources/Layout/f/list.txt", "atlas,8,8\nstar,0,0,4,4\n");

    auto make = [&](const char* uvList) {
        auto* object = SceneObject::CreateRect("plain", m_Canvas);
        // The name carries the view's id, as no rect list is given and binding goes by names.
        SceneObject::CreateRect("a (ImageView)", object);
        auto* runtime = object->Add<LayoutUGUIRuntime>([&](LayoutUGUIRuntime& made) {
            made.m_layoutPath = "Layout/f/plain";
            made.m_uvlistPathList = {uvList};
            made.m_animListPath = "Layout/f/plain_animlist";
        });
        // Loading may take some frames; the limit keeps a load that does not end from hanging the
        // test.
        for (int i = 0; i < 5 && !runtime->IsReady(); ++i) Frame();
        EXPECT_TRUE(runtime->IsReady());
        return runtime;
    };
    auto* runtime = make("Layout/f/list");
    EXPECT_TRUE(runtime->m_uvMan->GetUVData("star"));
    float before = RectOf(runtime, "a")->AnchoredPosition().x;
    // The layer moves x from 0 to 90 in 30 frames, one second, so a third of a second adds 90 / 3
    // = 30.
    Frame(1 / 3.0);
    EXPECT_NEAR(RectOf(runtime, "a")->AnchoredPosition().x, before + 30, 0.01f);
    LogCapture log;
    // A missing list leaves the layout with an empty tree, but the runtime still becomes ready.
    EXPECT_EQ(make("Layout/f/none")->m_layout->m_Root->viewCount(), 0);
    EXPECT_TRUE(log.Has("Layout/f/none"));
    runtime->Owner()->Destroy();
    // With its last user gone the list must leave the cache.
    EXPECT_FALSE(LayoutTexUVListManager::s_Cache.Find("Layout/f/list"));
    CachedResourcesManager::Instance()->ClearCache(true);
    PXLayoutManager::ClearCache();
    PXAnimationManager::ClearCache();
}

TEST_F(LayoutRuntime, PathWithoutAFileShowsAPanel) {
    Make("any", "group a\n");
    auto* object = TemplateStore::Create("Layout/none/root_none_layout_root", m_Canvas);
    ASSERT_TRUE(object);
    Frame();
    EXPECT_TRUE(object->Get<LayoutUGUIRuntime>()->IsReady());
    EXPECT_TRUE(object->FindBelow("name (TextView)"));
    LogCapture log;
    EXPECT_FALSE(TemplateStore::Find("Layout/../secret_layout_root"));
    auto* damaged = Make("damaged", "group a\n  nonsense b\n");
    EXPECT_TRUE(log.Has("damaged.layout:2"));
    EXPECT_TRUE(damaged->IsReady());
}
