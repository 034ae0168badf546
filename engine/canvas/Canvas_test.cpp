#include "engine/canvas/Canvas.h"

#include <gtest/gtest.h>

#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasInput.h"
#include "engine/canvas/CanvasMask.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/device/DeviceWork.h"
#include "engine/device/Input.h"
#include "engine/render/Material.h"
#include "engine/scene/ScenePlayer.h"

namespace {
void ExpectNear(Vec2 a, Vec2 b) { EXPECT_NEAR((a - b).Length(), 0, 1e-3f) << a.x << ' ' << a.y; }

class CanvasTest : public testing::Test {
protected:
    void SetUp() override {
        ScenePlayer::Reset(), CanvasInput::Reset();
        Canvas::SetScreenSize(Canvas::BASE_SIZE);
        CanvasInput::SetDragThreshold(5);
        m_Canvas = SceneObject::Create("canvas")->Add<Canvas>();
    }
    void TearDown() override {
        ScenePlayer::Reset(), CanvasInput::Reset();
        for (int32_t id : {0, 1}) Input::AddTouch(id, eTouchPhase::CANCELLED, {});
        for (int i = 0; i < 3; ++i) Input::BeginFrame();
    }

    // A picture around a point of the canvas.
    SceneObject* Box(const char* name, SceneObject* parent, Vec2 at, Vec2 size) {
        auto* object = SceneObject::CreateRect(name, parent ? parent : m_Canvas->Owner());
        object->GetRect()->SetAnchoredPosition(at);
        object->GetRect()->SetSizeDelta(size);
        object->Add<RawImageEx>();
        return object;
    }
    static void Frame() {
        Input::BeginFrame();
        CanvasInput::Frame();
        ScenePlayer::Frame(1.0f / 30);
    }
    static void Touch(eTouchPhase phase, Vec2 canvasPoint, int32_t id = 0) {
        Input::AddTouch(id, phase, Canvas::ToScreen(canvasPoint));
        Frame();
    }
    static std::string Hit(Vec2 point) {
        Graphic* hit = Canvas::TopHit(Canvas::ToScreen(point));
        return hit ? hit->ObjectName() : "";
    }
    Canvas* m_Canvas = nullptr;
};

TEST_F(CanvasTest, RectanglesFollowTheirAnchors) {
    auto* parent = SceneObject::CreateRect("p", m_Canvas->Owner())->GetRect();
    parent->SetSizeDelta({200, 100});
    parent->SetPivot({0.25f, 1});
    auto* rect = SceneObject::CreateRect("r", parent->Owner())->GetRect();
    struct {
        const char* what;
        Vec2 min, max, pivot, position, delta, size, local;
    } cases[] = {
        {"upper left corner", {0, 1}, {0, 1}, {0, 1}, {10, -20}, {50, 30}, {50, 30}, {-40, -20}},
        {"stretched", {0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, 10}, {180, 110}, {50, -50}},
        {"half the width", {0.5f, 0}, {1, 0}, {0, 0}, {5, 7}, {0, 40}, {100, 40}, {55, -93}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        rect->SetAnchorMin(c.min), rect->SetAnchorMax(c.max), rect->SetPivot(c.pivot);
        rect->SetAnchoredPosition(c.position), rect->SetSizeDelta(c.delta);
        ExpectNear(rect->Size(), c.size);
        ExpectNear(rect->Owner()->LocalPosition().XY(), c.local);
    }
    rect->SetSize({30, 60});
    ExpectNear(rect->SizeDelta(), {-70, 60});
    rect->Owner()->SetLocalPosition({0, 0, 3});
    ExpectNear(rect->AnchoredPosition(), {-50, 100});
    parent->SetSizeDelta({400, 100});
    ExpectNear(rect->Size(), {130, 60});
    parent->Owner()->SetLocalTurn(90);
    ExpectNear(rect->WorldCenter().XY(), parent->Owner()->ToWorld(rect->Owner()->LocalPosition() + Vec3(65, 30)).XY());
    rect->SetAnchorMin({0, 0}), rect->SetAnchorMax({1, 1});
    rect->SetOffsetMin({10, 20}), rect->SetOffsetMax({-30, -40});
    ExpectNear(rect->Size(), {360, 40});
    ExpectNear(rect->OffsetMin(), {10, 20});
}

TEST_F(CanvasTest, TheBaseAreaStaysVisibleOnEveryScreen) {
    for (Vec2 screen : {Vec2{1334, 750}, Vec2{2668, 1500}, Vec2{2000, 750}, Vec2{768, 1024}}) {
        Canvas::SetScreenSize(screen);
        Vec2 size = m_Canvas->Owner()->GetRect()->Size();
        EXPECT_GE(size.x, 1333.9f);
        EXPECT_GE(size.y, 749.9f);
        EXPECT_TRUE(std::abs(size.x - 1334) < 0.1f || std::abs(size.y - 750) < 0.1f);
        ExpectNear(Canvas::ToCanvas(screen), size / 2);
    }
}

TEST_F(CanvasTest, DrawsInTreeOrderWithFewCallsAndRestsWhenQuiet) {
    auto atlas = std::make_shared<Texture>(64, 64), other = std::make_shared<Texture>(64, 64);
    auto add = std::make_shared<Material>("PlainAdd");
    for (int i = 0; i < 400; ++i) {
        auto* object = Box("b", nullptr, {float(i % 20) * 40 - 400, float(i / 20) * 30 - 300}, {30, 20});
        auto* image = object->Get<RawImageEx>();
        image->SetTexture(i % 3 ? atlas : i % 2 ? other : nullptr);
        if (i % 5 == 0) image->SetMaterial(add);
    }
    const DrawList& list = m_Canvas->Draw();
    EXPECT_EQ(list.batches.size(), 1u);
    EXPECT_EQ(list.vertices.size(), 1600u);
    uint64_t version = list.version;
    EXPECT_EQ(m_Canvas->Draw().version, version);
    SceneObject* first = m_Canvas->Owner()->Child(0);
    first->Get<Graphic>()->SetColor({1, 0, 0, 1});
    EXPECT_NE(m_Canvas->Draw().version, version);
    EXPECT_EQ(list.vertices[0].color, Color32(255, 0, 0));
    EXPECT_EQ(list.vertices[0].additive, 255);
    first->SetLastSibling();
    m_Canvas->Draw();
    EXPECT_EQ(list.vertices[1596].color, Color32(255, 0, 0));
    first->SetActive(false);
    EXPECT_EQ(m_Canvas->Draw().vertices.size(), 1596u);
    first->SetActive(true);
    first->GetRect()->SetAnchoredPosition({5000, 0});
    EXPECT_EQ(m_Canvas->Draw().vertices.size(), 1596u) << "nothing outside the screen";
}

TEST_F(CanvasTest, ChangesBelowAnInactiveObjectShowOnceItIsActive) {
    auto* group = Box("group", nullptr, {}, {10, 10});
    auto* child = Box("child", group, {}, {10, 10});
    group->SetActive(false);
    EXPECT_EQ(m_Canvas->Draw().vertices.size(), 0u);
    child->Get<Graphic>()->SetColor({0, 1, 0, 1});
    m_Canvas->Draw();
    group->SetActive(true);
    ASSERT_EQ(m_Canvas->Draw().vertices.size(), 8u);
    child->Get<Graphic>()->SetColor({0, 0, 1, 1});
    EXPECT_EQ(m_Canvas->Draw().vertices[4].color, Color32(0, 0, 255));
}

TEST_F(CanvasTest, MasksClipPicturesAndTouches) {
    auto* mask = Box("mask", nullptr, {0, 0}, {100, 100});
    auto* switch_ = mask->Add<CanvasMask>();
    Box("row", mask, {40, 0}, {60, 20});
    Box("gone", mask, {300, 0}, {60, 20});
    EXPECT_EQ(Hit({45, 0}), "row");
    EXPECT_EQ(Hit({60, 0}), "");
    const DrawList& list = m_Canvas->Draw();
    ASSERT_EQ(list.batches.size(), 2u);
    EXPECT_TRUE(list.batches[1].clipped);
    EXPECT_EQ(list.batches[1].clip, (Rect{-50, -50, 100, 100}));
    EXPECT_EQ(list.vertices.size(), 8u) << "rows out of sight cost nothing";

    // A mask inside a mask keeps to both.
    auto* inner = Box("inner", mask, {50, 0}, {40, 40});
    inner->Add<CanvasMask>();
    Box("deep", inner, {0, 0}, {200, 200});
    m_Canvas->Draw();
    EXPECT_EQ(list.batches.back().clip, (Rect{30, -20, 20, 40}));
    inner->Destroy();

    // Turned, or shaped by a picture: through the stencil.
    mask->SetLocalTurn(10);
    m_Canvas->Draw();
    ASSERT_EQ(list.batches.size(), 4u);
    EXPECT_EQ(list.batches[1].stencil, DrawStencil::Enter);
    EXPECT_EQ(list.batches[2].level, 1);
    EXPECT_EQ(list.batches[3].stencil, DrawStencil::Leave);
    mask->SetLocalTurn(0);

    for (Component* off : {static_cast<Component*>(switch_), static_cast<Component*>(mask->Get<RawImageEx>())}) {
        off->SetEnabled(false);
        EXPECT_EQ(Hit({60, 0}), "row");
        EXPECT_FALSE(m_Canvas->Draw().batches.back().clipped);
        off->SetEnabled(true);
    }
}

TEST_F(CanvasTest, TheTopmostGraphicTakesTheTouch) {
    auto* back = Box("back", nullptr, {}, {100, 100});
    auto* child = Box("child", back, {}, {50, 50});
    auto* front = Box("front", nullptr, {0, 30}, {100, 40});
    EXPECT_EQ(Hit({0, 20}), "front");
    EXPECT_EQ(Hit({0, 0}), "child");
    front->Get<Graphic>()->SetRaycastTarget(false);
    EXPECT_EQ(Hit({0, 20}), "child");
    child->SetLocalEuler({0, 180, 0});
    EXPECT_EQ(Hit({0, 0}), "back") << "not from behind";
    child->SetLocalEuler({0, 0, 0});
    child->SetLocalScale({-1, 1, 1});
    EXPECT_EQ(Hit({0, 0}), "child");

    auto* over = SceneObject::Create("over")->Add<Canvas>();
    over->m_SortingOrder = 1;
    SceneObject::CreateRect("cover", over->Owner())->Add<HitArea>();
    EXPECT_EQ(Hit({0, 0}), "cover");
    over->m_Raycast = false;
    EXPECT_EQ(Hit({0, 0}), "child");
}

// Writes down what reaches an object.
struct Ear {
    std::string log;
    void Listen(SceneObject* object, std::initializer_list<ePointerEvent> kinds) {
        auto* trigger = object->Add<EventTrigger>();
        for (ePointerEvent kind : kinds)
            trigger->Add(kind, [this, kind, name = object->Name()](const PointerData&) {
                static const char* NAMES[] = {"enter", "exit", "down", "up", "click", "begin", "drag", "end", "scroll"};
                log += name + "." + NAMES[kind] + " ";
            });
    }
    std::string Take() { return std::exchange(log, {}); }
};
using enum ePointerEvent_::Type;

TEST_F(CanvasTest, ClickComesAfterADragAndBeforeItsEnd) {
    Ear ear;
    auto* button = Box("b", nullptr, {}, {100, 100});
    Box("face", button, {}, {50, 50});
    ear.Listen(button, {ENTER, EXIT, DOWN, UP, CLICK, BEGIN_DRAG, DRAG, END_DRAG});
    Touch(eTouchPhase::BEGAN, {0, 0});
    EXPECT_EQ(ear.Take(), "b.enter b.down ");
    Touch(eTouchPhase::MOVED, {3, 0});
    EXPECT_EQ(ear.Take(), "") << "below the drag threshold";
    Touch(eTouchPhase::MOVED, {20, 0});
    EXPECT_EQ(ear.Take(), "b.begin b.drag ");
    Touch(eTouchPhase::ENDED, {20, 0});
    EXPECT_EQ(ear.Take(), "b.up b.click b.end b.exit ");

    Touch(eTouchPhase::BEGAN, {0, 0});
    Touch(eTouchPhase::MOVED, {200, 0});
    ear.Take();
    Touch(eTouchPhase::ENDED, {200, 0});
    EXPECT_EQ(ear.Take(), "b.up b.end ") << "released elsewhere";

    button->Get<EventTrigger>()->SetEnabled(false);
    Touch(eTouchPhase::BEGAN, {0, 0});
    Touch(eTouchPhase::ENDED, {0, 0});
    EXPECT_EQ(ear.Take(), "");
}

TEST_F(CanvasTest, TwoFingersAndAnObjectThatEndsItself) {
    Ear ear;
    auto* a = Box("a", nullptr, {-100, 0}, {50, 50});
    ear.Listen(Box("c", nullptr, {100, 0}, {50, 50}), {DOWN, CLICK});
    ear.Listen(a, {DOWN, CLICK});
    a->Get<EventTrigger>()->Add(CLICK, [a](const PointerData&) { a->Destroy(); });
    Input::AddTouch(0, eTouchPhase::BEGAN, Canvas::ToScreen({-100, 0}));
    Touch(eTouchPhase::BEGAN, {100, 0}, 1);
    EXPECT_EQ(ear.Take(), "a.down c.down ");
    Touch(eTouchPhase::ENDED, {-100, 0}, 0);
    FreeReleasedObjects();
    Touch(eTouchPhase::ENDED, {100, 0}, 1);
    EXPECT_EQ(ear.Take(), "a.click c.click ");
    EXPECT_EQ(Hit({-100, 0}), "");
}

TEST_F(CanvasTest, ButtonsSwapSpritesAndRefuseWhenSwitchedOff) {
    auto* object = SceneObject::CreateRect("b", m_Canvas->Owner());
    auto* image = object->Add<ImageEx>();
    auto normal = std::make_shared<Sprite>(), pressed = std::make_shared<Sprite>(), off = std::make_shared<Sprite>();
    image->SetSprite(normal);
    auto* button = object->Add<CanvasButton>();
    button->m_Pressed = pressed, button->m_Disabled = off;
    int clicks = 0;
    button->m_OnClick.Add([&] { ++clicks; });
    Touch(eTouchPhase::BEGAN, {});
    EXPECT_EQ(image->Sprite(), pressed);
    Touch(eTouchPhase::ENDED, {});
    EXPECT_EQ(image->Sprite(), normal);
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(false);
    EXPECT_EQ(image->Sprite(), off);
    Touch(eTouchPhase::BEGAN, {});
    Touch(eTouchPhase::ENDED, {});
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(true);
    EXPECT_EQ(image->Sprite(), normal);
}

class ScrollTest : public CanvasTest {
protected:
    void SetUp() override {
        CanvasTest::SetUp();
        auto* object = Box("area", nullptr, {}, {200, 100});
        m_Area = object->Add<ScrollArea>();
        m_Content = SceneObject::CreateRect("content", object)->GetRect();
        m_Content->SetAnchors({0, 1}), m_Content->SetPivot({0, 1});
        m_Content->Owner()->Add<ContentSize>()->SetMin({200, 500});
        m_Area->m_Content = m_Content;
        m_Area->m_Horizontal = false;
        m_Area->m_OnValueChanged.Add([&](Vec2) { ++m_Changes; });
    }
    ScrollArea* m_Area = nullptr;
    CanvasRect* m_Content = nullptr;
    int m_Changes = 0;
};

TEST_F(ScrollTest, NormalizedPositionMovesTheContentInsideTheCall) {
    ExpectNear(m_Content->Size(), {200, 500});
    ExpectNear(m_Area->NormalizedPosition(), {0, 1});
    m_Area->SetVerticalPosition(0.25f);
    EXPECT_EQ(m_Changes, 1);
    ExpectNear(m_Content->AnchoredPosition(), {0, 300});
    m_Area->SetVerticalPosition(0.25f);
    EXPECT_EQ(m_Changes, 1);
    m_Content->SetSize({200, 80});
    m_Content->SetAnchoredPosition({});
    ExpectNear(m_Area->NormalizedPosition(), {0, 0});
    // What fits stays where it lies when it moves along the other side.
    m_Content->SetSize({400, 80});
    m_Area->SetHorizontalPosition(1);
    ExpectNear(m_Content->AnchoredPosition(), {-200, 0});
}

TEST_F(ScrollTest, DraggingFlickAndElasticReturn) {
    Touch(eTouchPhase::BEGAN, {0, 0});
    for (float y : {10.0f, 40.0f, 70.0f}) Touch(eTouchPhase::MOVED, {0, y});
    ExpectNear(m_Content->AnchoredPosition(), {0, 60});
    EXPECT_GT(m_Area->Velocity().y, 0);
    Touch(eTouchPhase::ENDED, {0, 70});
    float released = m_Content->AnchoredPosition().y;
    for (int i = 0; i < 100; ++i) Frame();
    EXPECT_GT(m_Content->AnchoredPosition().y, released);
    EXPECT_EQ(m_Area->Velocity(), Vec2{});
    int changes = m_Changes;
    Frame();
    EXPECT_EQ(m_Changes, changes) << "at rest";

    m_Area->SetVerticalPosition(1);
    Touch(eTouchPhase::BEGAN, {0, 40});
    Touch(eTouchPhase::MOVED, {0, 30});
    Touch(eTouchPhase::MOVED, {0, -50});
    EXPECT_LT(m_Content->AnchoredPosition().y, -10);
    EXPECT_GT(m_Content->AnchoredPosition().y, -80) << "pulled beyond its end it follows less";
    Touch(eTouchPhase::ENDED, {0, -50});
    for (int i = 0; i < 100; ++i) Frame();
    ExpectNear(m_Content->AnchoredPosition(), {0, 0});
}

TEST_F(ScrollTest, RowsPassTheDragOnAndAreNotPressedByIt) {
    Ear ear;
    ear.Listen(Box("row", m_Content->Owner(), {}, {200, 500}), {DOWN, CLICK});
    Touch(eTouchPhase::BEGAN, {0, 0});
    Touch(eTouchPhase::MOVED, {0, 10});
    Touch(eTouchPhase::MOVED, {0, 30});
    Touch(eTouchPhase::ENDED, {0, 30});
    EXPECT_EQ(ear.Take(), "row.down ");
    EXPECT_GE(m_Content->AnchoredPosition().y, 20);
}

TEST_F(ScrollTest, BarsShowAndMoveTheContent) {
    auto* object = Box("bar", nullptr, {300, 0}, {10, 100});
    auto* bar = object->Add<AreaBar>();
    bar->m_Handle = SceneObject::CreateRect("handle", object)->GetRect();
    bar->m_Handle->SetSizeDelta({});
    m_Area->SetEnabled(false);
    m_Area->m_VerticalBar = bar;
    m_Area->SetEnabled(true);
    m_Area->SetVerticalPosition(0.5f);
    EXPECT_NEAR(bar->Size(), 0.2f, 1e-4f);
    EXPECT_NEAR(bar->Value(), 0.5f, 1e-4f);
    EXPECT_NEAR(bar->m_Handle->Height(), 20, 1e-3f);
    Touch(eTouchPhase::BEGAN, {300, 0});
    Touch(eTouchPhase::MOVED, {300, -45});
    EXPECT_NEAR(m_Area->NormalizedPosition().y, 0, 1e-3f);
    Touch(eTouchPhase::ENDED, {300, -45});
    Input::AddWheel(1);
    m_Area->m_ScrollSensitivity = 30;
    Touch(eTouchPhase::BEGAN, {0, 0});
    EXPECT_NEAR(m_Content->AnchoredPosition().y, 370, 1e-3f);
}

class FieldTest : public CanvasTest {
protected:
    void SetUp() override {
        CanvasTest::SetUp();
        auto* object = Box("field", nullptr, {}, {300, 40});
        auto text = [&](const char* name) {
            auto* child = SceneObject::CreateRect(name, object);
            child->GetRect()->Fill();
            auto* made = child->Add<CanvasText>();
            made->SetRaycastTarget(false);
            return made;
        };
        m_Field = object->Add<InputField>();
        m_Field->m_TextComponent = text("text");
        m_Field->m_Placeholder = text("placeholder");
        Frame();
    }
    void Type(const std::string& typed) { TextEntry::AddText(typed), Frame(); }
    void Press(eKey key, bool select = false) { TextEntry::AddKey(key, select), Frame(); }
    InputField* m_Field = nullptr;
};

TEST_F(FieldTest, TakesWhatIsTypedWhileItHasTheFocus) {
    Type("lost");
    EXPECT_EQ(m_Field->Text(), "");
    Touch(eTouchPhase::BEGAN, {});
    Touch(eTouchPhase::ENDED, {});
    ASSERT_TRUE(m_Field->IsFocused());
    Type("かな𠮷\nx");
    EXPECT_EQ(m_Field->Text(), "かな𠮷x");
    EXPECT_EQ(m_Field->CaretPosition(), 5);
    EXPECT_FALSE(m_Field->m_Placeholder->IsEnabled());
    EXPECT_NE(m_Field->Owner()->FindChild("field Input Caret"), nullptr);
    Press(eKey::BACKSPACE);
    Press(eKey::BACKSPACE);
    EXPECT_EQ(m_Field->Text(), "かな");
    Press(eKey::LEFT);
    Type("1");
    EXPECT_EQ(m_Field->Text(), "か1な");
    Press(eKey::SELECT_ALL);
    DeviceWork::SetComposition("び");
    Frame();
    EXPECT_EQ(m_Field->m_TextComponent->Text(), "び");
    DeviceWork::SetComposition("");
    Type("b");
    EXPECT_EQ(m_Field->Text(), "b");
}

TEST_F(FieldTest, EditEndsBeforeTheClickThatTakesTheFocus) {
    std::string log;
    m_Field->m_OnEndEdit.Add([&](const std::string& text) { log += "end " + text + " "; });
    auto* button = Box("ok", nullptr, {0, 200}, {50, 50})->Add<CanvasButton>();
    button->m_OnClick.Add([&] { log += "click "; });
    m_Field->Focus();
    Type("a");
    DeviceWork::SetComposition("かな");  // not yet converted
    Frame();
    Touch(eTouchPhase::BEGAN, {0, 200});
    Touch(eTouchPhase::ENDED, {0, 200});
    EXPECT_EQ(log, "end aかな click ");
}

TEST_F(FieldTest, ATouchLeavesWhatIsNotConvertedWhereItWasSeen) {
    m_Field->Focus();
    Type("いぬ");
    DeviceWork::SetComposition("ねこ");
    Frame();
    Touch(eTouchPhase::BEGAN, {-149, 0});
    Touch(eTouchPhase::ENDED, {-149, 0});
    Type("a");
    EXPECT_EQ(m_Field->m_TextComponent->Text(), "aいぬねこ");
    EXPECT_EQ(m_Field->Text(), "aいぬねこ");
}

TEST_F(FieldTest, LimitsAndKindsOfContent) {
    struct {
        eContentType type;
        int32_t limit;
        const char *typed, *kept;
    } cases[] = {{eContentType::STANDARD, 3, "あ𠮷いう", "あ𠮷"},
                 {eContentType::DECIMAL, 0, "-1.2.3-a", "-1.23"},
                 {eContentType::ALPHANUMERIC, 4, "a-B あ9zz", "aB9z"}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.typed);
        m_Field->m_ContentType = c.type, m_Field->m_CharacterLimit = c.limit;
        m_Field->SetText("");
        m_Field->Focus();
        Type(c.typed);
        EXPECT_EQ(m_Field->Text(), c.kept);
        m_Field->Unfocus();
    }
    m_Field->m_ContentType = eContentType::PASSWORD;
    m_Field->SetText("abc");
    EXPECT_EQ(m_Field->m_TextComponent->Text(), "***");
    m_Field->Focus();
    DeviceWork::SetComposition("ひめ");
    Frame();
    EXPECT_EQ(m_Field->m_TextComponent->Text(), "**");
}

TEST_F(CanvasTest, TextsAreLaidOutOnceAndRecolouredFreely) {
    auto* object = SceneObject::CreateRect("t", m_Canvas->Owner());
    object->GetRect()->SetSize({400, 50});
    auto* text = object->Add<CanvasText>();
    text->SetText("ab <color=#ff0000>c</color>");
    ASSERT_EQ(m_Canvas->Draw().vertices.size(), 12u);
    const TextLayout* layout = &text->Layout();
    const CanvasQuad* before = layout->Glyphs().data();
    text->SetColor({0, 1, 0, 0.5f});
    const DrawList& list = m_Canvas->Draw();
    EXPECT_EQ(layout->Glyphs().data(), before);
    EXPECT_EQ(list.vertices[0].color, Color32(0, 255, 0, 128));
    EXPECT_EQ(list.vertices[8].color, Color32(255, 0, 0, 128));

    auto* outline = object->Add<TextOutline>();
    outline->SetDistance({4, 4});
    EXPECT_EQ(object->Get<TextShadow>(), outline) << "an outline counts as a shadow";
    EXPECT_EQ(m_Canvas->Draw().vertices.size(), 60u);
    EXPECT_EQ(list.batches.size(), 1u);
    outline->SetEnabled(false);
    EXPECT_EQ(m_Canvas->Draw().vertices.size(), 12u);
}

TEST_F(CanvasTest, TemplatesOfPicturesCopyWhatTheyShow) {
    auto* object = Box("picture", nullptr, {10, 20}, {30, 40});
    object->Get<RawImageEx>()->SetColor({0, 0, 1, 1});
    object->Get<RawImageEx>()->SetUvRect({0.25f, 0.375f, 0.25f, 0.125f});
    object->Get<RawImageEx>()->m_TextureName = "atlas";
    auto* copy = object->Clone(m_Canvas->Owner());
    EXPECT_EQ(copy->GetRect()->AnchoredPosition(), (Vec2{10, 20}));
    EXPECT_EQ(copy->Get<RawImageEx>()->m_TextureName, "atlas");
    const DrawList& list = m_Canvas->Draw();
    ASSERT_EQ(list.vertices.size(), 8u);
    EXPECT_EQ(list.vertices[4].color, Color32(0, 0, 255));
    EXPECT_EQ(list.vertices[4].uv.x, 0.25f);
}
}  // namespace
