#include "ui/GameUiObject.h"
#include "framework/util/NewShape.h"

#include <gtest/gtest.h>

#include "assets/UiTexture.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/device/GameLoop.h"
#include "engine/render/Texture.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/scene/TemplateStore.h"
#include "framework/layout/LayoutUGUIHitOnly.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/MissingParts.h"
#include "framework/layout/PictureAtlas.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObjectPool.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiPasteMarking.h"

namespace {
using eCanvasType = GameUpdate::eCanvasType;
using AnchorPosition = GameUiObject::AnchorPosition;
using PoolType = GameUiObject::PoolType;

// The game's services without a scene, and layouts of the test's own.
struct Elements : testing::Test {
    void SetUp() override {
        m_Before = Folders().shipped;
        Folders().shipped = testing::TempDir() + "elements";
        PictureAtlas::Forget();
        Write(
            "pictures/p.txt",
            "picture star 32 32\n  circle 16 16 14 fill #ffffff\npicture coin 32 32\n  circle 16 16 9 fill #ff0000\n");
        Write("layouts/shapes.txt",
              "anim press\n  0 st_wait scale=1\n  1 go_bot_on scale=1\n  4 st_bot_on scale=0.9\n  5 go_bot_decide "
              "scale=1\n"
              "  8 st_bot_decide scale=1\n  9 st_bot_imp light=0.5\n"
              "shape button\n  group $id 200x60 paste=button paste=$1\n    group btn fill anim=press\n"
              "      image layer star fill\n    text label \"$text\" fill paste=buttontext paste=$1\n    hit hit_check "
              "fill\n");
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        Run(2);
    }
    void TearDown() override {
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
        ASSERT_TRUE(DeleteFolder(Folders().shipped));
        Folders().shipped = m_Before;
        PictureAtlas::Forget();
    }
    static void Write(const std::string& name, const std::string& text) {
        ASSERT_TRUE(WriteFile(JoinPath(Folders().shipped, name), text));
    }
    static void Run(int32_t frames = 1, double seconds = 1 / 30.0) {
        while (frames--) GameLoop::Frame(seconds, GameLoop::eDrawing::SKIP);
    }
    static std::string Path(const std::string& name) { return "Layout/t/" + name + "_layout_root"; }
    template <class... A>
    Ptr<GameUiObject> Make(const std::string& name, const std::string& source, A... arguments) {
        Write("layouts/t/" + name + ".layout", source);
        auto element = GameUiObject::Create(Path(name), eCanvasType::UI, arguments...);
        Run(2);
        EXPECT_TRUE(element->ChkInitLayout());
        return element;
    }
    std::string m_Before;
};

// Another screen than the one of the layouts.
struct OtherScreen {
    Vec2 screen = SystemManager::ScreenSize, scale = SystemManager::AdjustScale;
    float x = SystemManager::safeX, y = SystemManager::safeY, w = SystemManager::safeWidth,
          h = SystemManager::safeHeight;
    OtherScreen(Vec2 size, float safeHeight) {
        SystemManager::ScreenSize = size;
        SystemManager::AdjustScale = {size.x / 1334, size.y / 750};
        SystemManager::safeWidth = size.x;
        SystemManager::safeHeight = safeHeight;
    }
    ~OtherScreen() {
        SystemManager::ScreenSize = screen;
        SystemManager::AdjustScale = scale;
        SystemManager::safeX = x, SystemManager::safeY = y, SystemManager::safeWidth = w, SystemManager::safeHeight = h;
    }
};
}  // namespace

TEST_F(Elements, AnchorsByTheLayoutsName) {
    struct Row {
        const char* name;
        Vec2 anchor;
    } rows[] = {{"a_tr_b", {1, 1}},        {"a_tr_cc_b", {0.5f, 0.5f}}, {"a_fl2_b", {0, 1}},
                {"a_tr0_b", {0.5f, 0.5f}}, {"a_tr12_b", {0.5f, 0.5f}},  {"a_bl9_b", {0, 0}},
                {"plain", {0.5f, 0.5f}},   {"a_crx_cr_b", {1, 0.5f}}};
    for (auto& row : rows) {
        auto element = Make(row.name, "group g\n", false, AnchorPosition::AUTO);
        auto* rect = element->Root()->GetRect();
        EXPECT_EQ(rect->AnchorMin(), row.anchor) << row.name;
        EXPECT_EQ(rect->AnchorMax(), row.anchor) << row.name;
        EXPECT_EQ(rect->Pivot(), row.anchor) << row.name;
        EXPECT_EQ(element->Root()->Parent(), GameUpdate::UguiAnchor(eCanvasType::UI)->Owner());
        element->SetRelease();
        EXPECT_FALSE(element->Root());
        element->SetRelease();
    }
}

TEST_F(Elements, KeepOutOfTheScreensUnsafeParts) {
    Write("layouts/t/a.layout", "scroll list 0,0 400x300\n");
    OtherScreen screen({1080, 2340}, 2160);
    auto element = GameUiObject::Create(Path("a"), eCanvasType::UI);
    EXPECT_NEAR(element->Root()->LocalScale().x, 0.923f, 0.001f);
    element->SetCanvasType(eCanvasType::NONE);
    EXPECT_EQ(element->Root()->LocalScale(), (Vec3{1, 1, 1}));
    EXPECT_FALSE(element->Root()->Parent());
    element->SetCanvasType(eCanvasType::TOP);
    EXPECT_NEAR(element->Root()->LocalScale().z, 0.923f, 0.001f);
    EXPECT_EQ(element->Root()->Parent(), GameUpdate::UguiAnchor(eCanvasType::TOP)->Owner());
    SystemManager::AdjustScale = {1.2f, 1};
    element->Root()->GetRect()->SetSizeDelta({900, 640});
    element->AnchorPosSet(AnchorPosition::FIT);
    EXPECT_NEAR(element->Root()->LocalScale().x, 640 / 2340.0f * 1.2f, 0.0001f);
}

TEST_F(Elements, ListsTakeTheRoomOfALargerScreen) {
    auto size = [&](const char* name, bool height, bool width, AnchorPosition anchor = AnchorPosition::CENTER_CENTER) {
        Write(std::string("layouts/t/") + name + ".layout", "scroll list 10,10 400x300\n");
        auto element = GameUiObject::Create(Path(name), eCanvasType::UI, false, anchor, height, width, PoolType::Scene);
        element->SetRelease();  // a parked one does not grow again
        element = GameUiObject::Create(Path(name), eCanvasType::UI, false, anchor, height, width, PoolType::Scene);
        return element->Root()->GetBelow<ScrollArea>()->Owner()->GetRect()->SizeDelta();
    };
    EXPECT_EQ(size("same", true, true), (Vec2{400, 300}));
    {
        OtherScreen tall({1334, 1000}, 1000);
        EXPECT_EQ(size("tall", true, false), (Vec2{400, 550}));
        EXPECT_EQ(size("tall_fr_x", false, false, AnchorPosition::AUTO), (Vec2{400, 550}));
        EXPECT_EQ(size("tall_cc_x", true, false, AnchorPosition::AUTO), (Vec2{400, 300}));
    }
    OtherScreen wide({1634, 750}, 750);
    EXPECT_EQ(size("wide", true, false), (Vec2{400, 300}));
    EXPECT_EQ(size("wide2", false, true), (Vec2{700, 300}));
    EXPECT_EQ(size("wide3", true, true), (Vec2{700, 310}));
}

TEST_F(Elements, ListsFollowTheWindow) {
    Write("layouts/t/follow.layout", "scroll list 10,10 400x300\n");
    auto element = GameUiObject::Create(Path("follow"), eCanvasType::UI, false, AnchorPosition::CENTER_CENTER, true);
    auto height = [&] { return element->Root()->GetBelow<ScrollArea>()->Owner()->GetRect()->Height(); };
    {
        OtherScreen tall({1334, 1000}, 1000);
        NewShape::Tell();
        EXPECT_EQ(height(), 550);
    }
    NewShape::Tell();
    EXPECT_EQ(height(), 300);
}

TEST_F(Elements, MoveOnlyWhenTheyAreTold) {
    auto element = Make("names",
                        "anim name\n  0 s_00 alpha=1\n  9 e_00 alpha=0\n"
                        "group all fill exid=plate\n  group plate fill anim=name\n    text name \"A\" fill\n");
    element->SetLayerAnime("plate", "s_00", "e_00", false);
    Run(20);
    EXPECT_FALSE(element->ChkLayerAnimePlaying("plate")) << "the text is only called like the movement";
}

TEST_F(Elements, FindTheirPicturesByNames) {
    auto element =
        Make("icons",
             "group a\n  group in\n    image icon star\ngroup b\n  group in\n    image icon star\nimage bad coin\n");
    auto* first = element->GetRawImageEx("icon");
    auto* second = element->GetRawImageEx("icon", "in", "b");
    ASSERT_TRUE(first && second && first != second);
    EXPECT_EQ(element->GetRawImageEx("icon", "in", "a"), first);
    EXPECT_EQ(element->GetRawImageEx3("icon", "in", "b", "nowhere"), second) << "then only the first two parents count";
    EXPECT_FALSE(element->GetRawImageEx("icon", "b"));
    EXPECT_FALSE(element->GetRawImageEx("ico"));

    Rect star = first->UvRect(), coin = element->GetRawImageEx("bad")->UvRect();
    element->SetTextureSlice("icon", "coin", "in", "b");
    EXPECT_EQ(first->UvRect(), star);
    EXPECT_EQ(second->UvRect(), coin);
    element->SetTextureSlice("icon", "coin");
    EXPECT_EQ(first->UvRect(), coin);

    auto picture = std::make_shared<Texture>(8, 8);
    element->SetTextureChange("icon", picture);
    EXPECT_EQ(second->Texture(), picture);
    EXPECT_EQ(second->UvRect(), (Rect{0, 0, 1, 1}));
    EXPECT_EQ(element->GetImageWorldPos("none"), Vec3());
}

TEST_F(Elements, TouchIsSwitchedOffForAWhile) {
    auto element = Make("touch",
                        "image a star\nimage b star\nimage c star\nhit area 0,0 50x50\nhit off 0,0 50x50\n"
                        "button yes Yes \"Y\"\nbutton no No \"N\"\n",
                        true);
    auto *b = element->GetRawImageEx("b"), *c = element->GetRawImageEx("c");
    auto* off = element->Root()->FindBelow("off (AbsoluteLayout)")->Get<LayoutUGUIHitOnly>();
    auto* area = element->Root()->FindBelow("area (AbsoluteLayout)")->Get<LayoutUGUIHitOnly>();
    b->SetRaycastTarget(false);
    off->SetEnabled(false);
    element->SetRaycastTargetTempOff();
    element->SetRaycastTargetTempOff();
    EXPECT_FALSE(c->RaycastTarget() || area->RaycastTarget());
    element->GetRawImageEx("a")->Owner()->Destroy();
    element->SetRaycastTargetTempRecover();
    EXPECT_FALSE(b->RaycastTarget()) << "each image gets its own state back";
    EXPECT_TRUE(c->RaycastTarget() && area->RaycastTarget());
    EXPECT_FALSE(off->RaycastTarget());

    element->SetButtonEnableTouch(eUiBtnType::No, false);
    element->SetButtonTouchEnableTempOff();
    EXPECT_FALSE(element->GetButton(eUiBtnType::Yes)->IsEnableTouch());
    element->SetButtonTouchEnableTempRecover();
    EXPECT_TRUE(element->GetButton(eUiBtnType::Yes)->IsEnableTouch());
    EXPECT_FALSE(element->GetButton(eUiBtnType::No)->IsEnableTouch());
    EXPECT_EQ(element->GetButton("/no"), element->GetButton(eUiBtnType::No));

    element->SetRaycastTargetOffOtherButton();
    EXPECT_FALSE(c->RaycastTarget());
    EXPECT_TRUE(element->GetRawImageEx("layer", "btn", "yes")->RaycastTarget());
    auto* yes = element->GetButton(eUiBtnType::Yes)->Owner()->GetBelow<LayoutUGUIHitOnly>();
    element->SetRaycastTargetTempOff();
    element->SetBtnRaycastTarget("yes", true);
    EXPECT_TRUE(yes->RaycastTarget()) << "one button of a closed screen is open";
    element->SetRaycastTargetTempRecover();
    element->SetBtnRaycastTarget("yes", false);
    EXPECT_FALSE(yes->RaycastTarget());
    EXPECT_FALSE(element->GetRawImageEx("layer", "btn", "yes")->RaycastTarget());
    EXPECT_TRUE(element->GetRawImageEx("layer", "btn", "no")->RaycastTarget());
}

TEST_F(Elements, HearOneOfTwoButtonsPressedTogether) {
    auto element = Make("pair", "button yes Yes \"Y\"\nbutton no No \"N\"\n", true);
    std::vector<eUiBtnType> heard;
    const auto press = [&] {
        for (auto type : {eUiBtnType::Yes, eUiBtnType::No}) {
            element->GetButton(type)->OnDown();
            element->GetButton(type)->OnClick();
            Run();
        }
        Run(40);
    };
    element->AfterClick([&](auto*, auto& args) { heard.push_back(args.BtnType()); });
    press();
    EXPECT_EQ(heard.size(), 2u) << "buttons that only choose do not exclude each other";
    heard.clear();
    element->AfterClick([&](auto*, auto& args) {
        heard.push_back(args.BtnType());
        element->SetRaycastTargetTempOff();
    });
    press();
    EXPECT_EQ(heard.size(), 1u) << "the first one closed the screen";
    element->SetRaycastTargetTempRecover();
    press();
    EXPECT_EQ(heard.size(), 2u);
    element->SetRaycastTargetTempRecover();
    heard.clear();
    element->AfterClick([&](auto*, auto& args) {
        heard.push_back(args.BtnType());
        MenuMan::m_MenuCurrent = New<MenuStackBase>();
    });
    press();
    MenuMan::m_MenuCurrent = nullptr;
    EXPECT_EQ(heard.size(), 1u) << "the first one opened another";
}

TEST_F(Elements, ShowNoButtonAsHeldThatWasSwitchedOff) {
    auto element = Make("held", "button yes Yes \"Y\"\n");
    element->GetButton(eUiBtnType::Yes)->OnDown();
    Run();
    element->SetButtonEnableTouch(eUiBtnType::Yes, false);
    Run(20);
    EXPECT_EQ(element->Root()->FindBelow("btn (AbsoluteLayout)")->LocalScale().x, 1);
}

TEST_F(Elements, FillTextsAndTheirEffects) {
    auto element =
        Make("texts", "text a \"x\" 300x40 paste=text paste=2\ntext b \"y\" 300x40 paste=text\nbutton yes Yes \"Y\"\n");
    EXPECT_EQ(element->GetTextCount(), 4);
    element->SetText(2, "名前");
    element->SetText(3, -15);
    element->SetText(0, "no such text");
    element->SetText(99, "no such text");
    EXPECT_EQ(element->GetTextView("a")->Get<CanvasText>()->Text(), "名前");
    EXPECT_EQ(element->GetText(3)->Text(), "-15");
    element->SetBtnText(eUiBtnType::Yes, "はい");
    auto* label = element->GetBtnText(eUiBtnType::Yes);
    EXPECT_EQ(label->Text(), "はい");
    EXPECT_TRUE(label->IsBestFit());
    EXPECT_EQ(label->Style().m_SizeMax, label->FontSize());
    EXPECT_FALSE(element->GetBtnText(eUiBtnType::No));

    auto* object = element->GetTextView("a")->Owner();
    element->SetOutline(true, "a");
    element->SetOutline(true, "a");
    EXPECT_EQ(object->GetAll<TextInnerBevel>().size(), 1u);
    EXPECT_EQ(object->GetAll<TextOutline>().size(), 1u);
    element->SetGradientColor(true, "a");
    EXPECT_TRUE(object->Get<TextGradient>()->IsEnabled() && object->Get<CanvasText>()->Style().m_Italic);
    EXPECT_FALSE(object->Get<TextOutline>()->IsEnabled()) << "it is the text's only shadow";
    element->SetGradientColor(false, "a");
    EXPECT_TRUE(object->Get<TextOutline>()->IsEnabled());
    element->SetOutline(true, "none");
}

TEST_F(Elements, HoldOtherElements) {
    auto outer = Make("outer", "group place 100,50 300x200\n");
    auto inner = Make("inner", "image part star 10,10\n");
    outer->SetAddView(inner, "outer_place");
    auto* place = outer->Root()->FindBelow("place (AbsoluteLayout)");
    EXPECT_EQ(inner->Root()->Parent(), place);
    EXPECT_EQ(inner->Root()->GetRect()->Pivot(), (Vec2{0, 1}));
    outer->SetLayerColor("outer_place", {1, 1, 1, 0.5f});
    Run();
    EXPECT_EQ(inner->GetRawImageEx("part")->Color().a, 0.5f) << "it follows the view";
    outer->SetRemoveView(inner, "outer_place");
    EXPECT_FALSE(inner->Root()->Parent());
    outer->SetAddLayout("place", inner, "nowhere");
    EXPECT_FALSE(inner->Root()->Parent());
    outer->SetLayerColor("outer_place", {1, 1, 1, 0.25f});
    outer->SetAddLayout("place", inner);
    EXPECT_EQ(inner->Root()->Parent(), place);
    Run(2);
    EXPECT_EQ(inner->GetRawImageEx("part")->Color().a, 0.25f) << "it fades with what it lies in";
    outer->RemoveLayout("place", inner);
    EXPECT_FALSE(inner->Root()->Parent());

    outer->SetObjectLocalPos(0, 0);
    EXPECT_EQ(outer->Root()->LocalPosition(), (Vec3{-667, 375}));
    outer->SetObjectLocalPos(667, 375);
    EXPECT_EQ(outer->Root()->LocalPosition(), Vec3());
    float x, y;
    outer->GetLayerPos(x, y, "outer_place");
    EXPECT_EQ((Vec2{x, y}), (Vec2{100, 50}));
    outer->SetLayerDisp("outer_place", false);
    EXPECT_FALSE(outer->GetLayerDisp("outer_place"));
}

TEST_F(Elements, PlayTheirLayersAnimations) {
    auto element = Make("anim",
                        "anim run\n  0 st_wait x=0\n  30 go x=0\n  90 end x=60\n"
                        "group a anim=run\n  image star star\ngroup b anim=run\ngroup c anim=run\n");
    int32_t all = 0, sibling = 0;
    element->SetSibilingLayerAnime("anim_a", "go", "end", false, {}, [&] { ++sibling; });
    EXPECT_TRUE(element->ChkLayerAnimePlayingSibling("anim_b"));
    element->SetLayerAnime("anim_a", "go", "end", false, {}, [&] { ++all; });
    element->SetAnimeSpeed(2);
    Run(34);
    EXPECT_EQ(all, 1);
    EXPECT_EQ(sibling, 0) << "the later animation took its place";
    EXPECT_FALSE(element->ChkLayerAnimePlaying("anim_a"));

    struct Row {
        float per, at;
    } rows[] = {{-0.5f, 1}, {0.25f, 1.5f}, {1.5f, 3}};
    for (auto& row : rows) {
        element->SetSibilingLayerAnimeLabelPer("anim_a", "go", "end", row.per);
        Run();
        EXPECT_NEAR(element->GetAnimeCount("anim_a"), row.at, 0.001f);
        EXPECT_NEAR(element->GetAnimeCount("anim_b"), row.at, 0.001f);
    }

    Run(2);
    for (auto* exid : {"anim_a", "anim_b", "anim_c"}) element->SetLayerNextAnime(exid, "go", "end", false);
    auto playing = [&] {
        std::string text;
        for (auto* exid : {"anim_a", "anim_b", "anim_c"})
            text += element->GetAbsoluteLayer(exid)->IsPlaying() ? '1' : '0';
        return text;
    };
    element->ContTaskUpdate();
    EXPECT_EQ(playing(), "101") << "the one that moves up waits for the next step";
    element->ContTaskUpdate();
    EXPECT_EQ(playing(), "111");
    element->SetLayerNextAnime("none", "go", "end", false);
    EXPECT_EQ(element->GetAnimeLabelKeyFrame("none", "go"), 0);
}

TEST_F(Elements, GoInAndOut) {
    auto element = Make(
        "io",
        "anim w\n  0 st_wait alpha=1\n  1 go_in alpha=0\n  4 st_in alpha=1\n  5 go_out alpha=1\n  8 st_out alpha=0\n"
        "group win anim=w\n  image star star\n  button yes Yes\n"
        "group ok paste=templatebutton paste=Ok\n  hit hit_check fill\n"
        "group close paste=templatebutton paste=Close\n  hit hit_check fill\n");
    element->SetInOutAnimInReq();
    EXPECT_FALSE(element->ChkInOutAnimPlayingAll()) << "no layer chosen yet";
    element->SetInOutLayer("io_win");
    element->SetInOutAnimInReq();
    EXPECT_TRUE(element->ChkInOutAnimPlayingAll());
    Run(6);
    EXPECT_FALSE(element->ChkInOutAnimPlayingAll() || element->ChkInOutAnimOutComp());
    element->SetInOutAnimOutReq();
    EXPECT_FALSE(element->ChkInOutAnimOutComp());
    Run(2);
    auto* yes = element->GetButton(eUiBtnType::Yes);
    int32_t answers = 0;
    yes->SetCallbackAnimEnd([&](auto*, auto&) { ++answers; });
    const auto click = [&] {
        yes->OnDown();
        yes->OnClick();
    };
    click();
    Run(4);
    EXPECT_TRUE(element->ChkInOutAnimOutComp());
    EXPECT_FALSE(element->ChkLayerAnimePlaying("io_win")) << "nobody waits for the button";
    element->SetInOutAnimInReq();
    Run(10);
    EXPECT_FALSE(element->ChkInOutAnimOutComp());
    EXPECT_EQ(answers, 0) << "it was touched while the window closed";
    click();
    Run(10);
    EXPECT_EQ(answers, 1);

    for (auto type : {eUiBtnType::Ok, eUiBtnType::Close}) {
        element->GetButton(type)->OnDown();
        element->GetButton(type)->OnClick();
        Run(10);
        EXPECT_EQ(element->ChkInOutAnimOutComp(), type == eUiBtnType::Close) << "a template's close button ends it";
    }
}

TEST_F(Elements, ComeBackFromThePool) {
    Write("layouts/t/cell.layout",
          "anim breathe\n  0 lo_ x=0\n  60 x=9\nbutton ok Ok \"OK\"\ngroup a anim=breathe\nhit area fill\n");
    auto create = [&](PoolType pool) {
        return GameUiObject::Create(Path("cell"), eCanvasType::UI, false, AnchorPosition::CENTER_CENTER, false, false,
                                    pool);
    };
    auto& stock = GameUiObjectPool::Instance()->dict();
    GameUiObject::Prepare(Path("cell"), PoolType::None, 2);
    GameUiObject::Prepare(Path("cell"), PoolType::Scene, 0);
    EXPECT_TRUE(stock.empty());

    auto first = create(PoolType::Scene);
    Run(2);
    int32_t clicks = 0;
    first->OnClick([&](auto*, auto&) { ++clicks; });
    first->SetButtonTouchEnableTempOff();
    first->SetRaycastTargetTempOff();
    first->Root()->GetRect()->SetAnchoredPosition({9, 9});
    first->SetRelease();
    first->SetRelease();
    auto& stack = stock.at(Path("cell")).stackArray[PoolType::Scene];
    EXPECT_EQ(stack.elements.size(), 1u);
    EXPECT_FALSE(first->Root()->ActiveInHierarchy());
    GameUiObject::Prepare(Path("cell"), PoolType::Scene, 3);
    Run(3);
    EXPECT_EQ(stack.roots.size(), 2u);

    auto again = create(PoolType::Scene);
    EXPECT_EQ(again, first);
    EXPECT_TRUE(again->ChkInitLayout() && again->GetActive());
    EXPECT_TRUE(again->GetButton(eUiBtnType::Ok)->IsEnableTouch());
    EXPECT_TRUE(again->Root()->GetBelow<LayoutUGUIHitOnly>()->RaycastTarget());
    EXPECT_TRUE(again->ChkLayerAnimePlaying("cell_a"));
    EXPECT_EQ(again->Root()->GetRect()->AnchoredPosition(), Vec2());
    again->GetButton(eUiBtnType::Ok)->OnDown();
    again->GetButton(eUiBtnType::Ok)->OnClick();
    EXPECT_EQ(clicks, 0) << "callbacks do not survive the pool";

    SceneObject* prepared = stack.roots.back();
    auto second = create(PoolType::Scene);
    EXPECT_EQ(second->Root(), prepared);
    auto resident = create(PoolType::Resident);
    resident->SetRelease();
    second->SetRelease();
    GameUiObjectPool::Release(PoolType::Scene);
    EXPECT_FALSE(second->Root());
    EXPECT_FALSE(GameUiObjectPool::PopGameUiObject(Path("cell"), PoolType::Scene));
    EXPECT_EQ(GameUiObjectPool::PopGameUiObject(Path("cell"), PoolType::Resident), resident);
    GameUiObjectPool::ReleaseFromKey(Path("cell"));
    EXPECT_FALSE(stock.contains(Path("cell")));
}

TEST_F(Elements, MayGoInsideTheirOwnCallbacks) {
    Write("layouts/t/own.layout", "button ok Ok \"OK\"\n");
    auto outer = Make("frame", "group place\n");
    int32_t clicks = 0, ends = 0;
    for (PoolType pool : {PoolType::None, PoolType::Scene, PoolType::Scene}) {
        auto element = GameUiObject::Create(Path("own"), eCanvasType::UI, false, AnchorPosition::CENTER_CENTER, false,
                                            false, pool);
        while (!element->ChkInitLayout()) Run();
        outer->SetAddView(element, "frame_place");
        auto* button = element->GetButton(eUiBtnType::Ok);
        button->SetCallbackOnClick([&](auto*, auto&) {
            ++clicks;
            element->SetRelease();
        });
        button->SetCallbackAnimEnd([&](auto*, auto&) { ++ends; });
        Run(20);
        EXPECT_EQ(ends, 0) << "a click from before it was parked is forgotten";
        button->OnDown();
        button->OnClick();
        Run(20);
    }
    EXPECT_EQ(clicks, 3);
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(outer->GetAbsoluteLayer("frame_place")->viewCount(), 0);
}

TEST_F(Elements, AMissingLayoutBlocksNobody) {
    auto element = GameUiObject::Create("Scripts/NoSuchThing", eCanvasType::UI);
    ASSERT_TRUE(element);
    EXPECT_TRUE(element->ChkInitLayout());
    element->SetText(0, "text");
    element->SetActive(true);
    element->SetRelease();
    // A texture set that never arrives is no reason to wait either.
    Write("layouts/t/set.layout", "image back star paste=texture paste=no_such_set\n");
    auto waiting = GameUiObject::Create(Path("set"), eCanvasType::UI);
    Run(4);
    EXPECT_TRUE(waiting->ChkInitLayout());
    EXPECT_TRUE(waiting->GetRawImageEx("back")->Texture());
}

TEST_F(Elements, WhatALayoutLacksIsNotedOnceSomethingIsLost) {
    MissingParts::s_File = JoinPath(Folders().shipped, "missing.txt");
    auto element = Make("lacks", "lacks badge 7\ngroup still\n  image picture star\n");
    auto noted = [] { return ReadTextFile(MissingParts::s_File).ValueOr({}); };
    element->SetLayerDisp("no_group", false);
    element->SetLayerDisp("badge", true);
    element->SetText(7, "left out on purpose");
    element->SetText(3, "");
    element->GetRawImageEx("no_picture");
    EXPECT_EQ(noted(), "");
    for (int32_t i = 0; i < 2; ++i) {
        element->SetLayerDisp("no_group", true);
        element->SetText(3, "lost");
        element->SetLayerAnime("lacks_still", "s_00", "e_00", false);
        element->SetLayerAnime("still_picture", "s_00", "e_00", false);
    }
    std::string lines;
    const std::string all = noted();
    for (auto line : Lines(all)) lines += std::string(line.substr(0, line.rfind('\t'))) + "\n";
    MissingParts::s_File.clear();
    EXPECT_EQ(Replace(lines, Path("lacks"), "."),
              ".\texid\tno_group\t\t\n.\ttext\t3\t\t\n.\tanim\tlacks_still\ts_00\t\n.\tgroup\tstill_picture\t\t\n");
}

TEST_F(Elements, ShapesOfWhichScreensWouldAskInVainAreRefused) {
    LogCapture log;
    Make("played", "group a\n  image b star exid=c anim=press\n");
    Make("named", "group a\n  group b exid=named_a\n");
    EXPECT_TRUE(log.Has("put the image into one"));
    EXPECT_TRUE(log.Has("the view around it is called \"named_a\""));
}
