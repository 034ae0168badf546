#include "framework/layout/Layout.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "framework/layout/LayoutAnimation.h"
#include "framework/layout/LayoutUtil.h"
#include "framework/layout/MaskView.h"
#include "framework/layout/PXAnimation.h"
#include "framework/layout/PXLayout.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/TextView.h"

namespace {
Ptr<Layout> Read(const std::string& children) {
    auto layout = New<Layout>();
    layout->LoadFromString("<AbsoluteLayout id='root' layout_width='960' layout_height='500'>" + children +
                           "</AbsoluteLayout>");
    return layout;
}
template <class T>
T* Find(Layout& layout, const char* id) {
    return As<T>(layout.FindViewById(id));
}
}  // namespace

TEST(Layout, ReadsEveryKindOfView) {
    auto layout = Read(
        "<ImageView id='picture' src='star' layout_x='10' layout_y='20' layout_width='wide' alignH='fit' rot='0.5' "
        "color='80ff0000' flipX='2'/>"
        "<ImageButton id='button' src='push'/>"
        "<TextView id='text' gravity='right|bottom' lineSpacingExtra='150' textSize='24' textColor='ffffffff'/>"
        "<ScrollText id='ticker' scrollDir='tate'/><EditText id='name' maxLength='12'/>"
        "<ScrollView id='area' barScr='bar'><ImageView id='ignored'/></ScrollView>"
        "<Unknown><ImageView id='skipped'/></Unknown>"
        "<MaskView id='mask' src='hole' center_x='5'><ImageView id='inside'/></MaskView>");
    auto* picture = Find<ImageView>(*layout, "picture");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->m_ImageName, "star");
    EXPECT_EQ(picture->Width(), 960) << "a width that is no number is the parent's";
    EXPECT_EQ(picture->m_AlignH, ViewBase::EAlignH::fit);
    EXPECT_EQ(picture->Col(), (Color{1, 0, 0, 128 / 255.0f}));
    EXPECT_TRUE(picture->m_IsFlipX && !picture->m_IsFlipY && picture->IsVisible());
    auto* text = Find<TextView>(*layout, "text");
    EXPECT_EQ(TextView::AnchorTbl[text->m_TextAlignV][text->m_TextAlignH], eTextAnchor::LOWER_RIGHT);
    EXPECT_FLOAT_EQ(text->m_LineSpace, 1.5f);
    EXPECT_FALSE(Find<ScrollText>(*layout, "ticker")->m_IsXScroll);
    EXPECT_EQ(Find<EditTextView>(*layout, "name")->m_TextLength, 12);
    EXPECT_EQ(Find<ScrollView>(*layout, "area")->m_ScrollBarH->m_BarImageName, "bar");
    EXPECT_EQ(Find<MaskView>(*layout, "mask")->m_ImageName, "hole");
    EXPECT_EQ(layout->FindViewById("inside")->Parent()->m_ID, "mask");
    EXPECT_FALSE(layout->FindViewById("ignored") || layout->FindViewById("skipped"));
}

TEST(Layout, DamagedTextKeepsWhatWasReadBefore) {
    for (const char* bad : {"<ImageView layout_x='ten'/>", "<ImageView color='ff00'/>", "<ImageView color='zz000000'/>",
                            "<ImageView flipX='yes'/>", "<!-- a comment -->"}) {
        auto layout = New<Layout>();
        std::string text = "<AbsoluteLayout><ImageView id='first'/>" + std::string(bad) + "</AbsoluteLayout>";
        EXPECT_THROW(layout->LoadFromString(text), FormatError) << bad;
        EXPECT_TRUE(layout->FindViewById("first")) << bad;
    }
}

TEST(AbsoluteLayout, FindsViewsAndForgetsThem) {
    auto layout = Read(
        "<AbsoluteLayout exid='a'><ImageView exid='x'/></AbsoluteLayout>"
        "<AbsoluteLayout exid='b'><ImageView exid='x' id='second'/></AbsoluteLayout>");
    EXPECT_EQ(layout->FindViewByExId("x", "b")->m_ID, "second");
    EXPECT_FALSE(layout->FindViewByExId("x", "c"));
    EXPECT_FALSE(layout->FindViewByExId("late"));
    auto* b = layout->FindViewByExId("b")->AsContainer();
    auto late = New<ImageView>();
    late->m_EXID = "late";
    b->AddView(late);
    EXPECT_EQ(layout->FindViewByExId("late"), late.Get());
    late->m_EXID = "renamed";
    layout->m_Root->AddView(late);  // leaves its former container
    EXPECT_EQ(b->viewCount(), 1);
    EXPECT_FALSE(b->FindViewByExId("late"));
    b->RemoveView(late);  // another one's child
    EXPECT_EQ(late->Parent(), layout->m_Root.Get());
}

TEST(AbsoluteLayout, ComposesColoursAndStopsWhereNothingShows) {
    auto layout = Read(
        "<AbsoluteLayout id='red' color='ffff0000' blendType='1'><ImageView id='leaf' color='80ffffff'/>"
        "</AbsoluteLayout><MaskView id='mask' color='00ffffff'><ImageView id='seen'/></MaskView>");
    auto* leaf = layout->FindViewById("leaf");
    EXPECT_EQ(leaf->m_CurrentColor, (Color{1, 0, 0, 128 / 255.0f}));
    EXPECT_EQ(leaf->m_BlendType, ViewBase::EBlendType::add);
    EXPECT_TRUE(layout->FindViewById("seen")->IsVisible()) << "a mask never hides its children";

    LayoutAnimation animation;
    animation.ReadXmlString(
        "<LayoutAnim><Label>go 0:</Label><Layer id='leaf' FrameNum='30'><Frame><CtrlType>X </CtrlType>"
        "<CtrlPoint>0 0 :30 30 :</CtrlPoint></Frame></Layer></LayoutAnim>");
    layout->SettingAnimation(animation);
    auto* red = layout->FindViewById("red")->AsContainer();
    int ends = 0;
    red->OnAllAnimEnd.push_back([&](AbsoluteLayout*) { ++ends; });
    layout->StartAllAnimGoStop("go");
    layout->UpdateAllAnimation(0.5f);
    layout->UpdateAll();
    EXPECT_NEAR(leaf->MoveX(), 15, 0.01f);
    red->SetCol({1, 1, 1, 0});
    layout->UpdateAllAnimation(0.25f);
    EXPECT_NEAR(leaf->MoveX(), 15, 0.01f) << "nothing below an invisible container moves";
    EXPECT_EQ(ends, 0);
    red->SetCol({1, 1, 1, 1});
    layout->UpdateAllAnimation(1);
    layout->UpdateAll();
    layout->UpdateAll();
    EXPECT_EQ(ends, 1);
}

TEST(AbsoluteLayout, ScopesOfAnimation) {
    auto layout = Read("<AbsoluteLayout id='a'><ImageView id='below'/></AbsoluteLayout><ImageView id='b'/>");
    LayoutAnimation animation;
    for (auto* id : {"a", "b", "below"}) {
        auto layer = New<ViewFrameAnimation>();
        layer->m_FrameNum = 10;
        layer->LabelList() = {"go_in", "st_in"};
        layer->LabelDic() = {{"go_in", {"go_in", 0, 0, true}}, {"st_in", {"st_in", 5, 5 / 30.0f, true}}};
        animation.AddLayer(id, layer);
    }
    layout->SettingAnimation(animation);
    auto* a = layout->FindViewById("a")->AsContainer();
    auto playing = [&](const char* id) { return layout->FindViewById(id)->IsPlaying(); };
    a->StartSiblingAnimGoStop("go_in", "st_in");
    EXPECT_TRUE(playing("a") && playing("b") && !playing("below") && a->IsPlayingSibling());
    a->StopAllAnim();
    layout->FindViewById("b")->SetEnabled(false);
    EXPECT_FALSE(a->IsPlayingSibling()) << "a disabled sibling does not count";
    layout->FindViewById("b")->StopAnim();
    layout->StartAllAnimIn();
    EXPECT_TRUE(playing("a") && playing("b") && playing("below") && layout->IsPlayingAll());
    layout->m_Root->StopAllAnim();
    EXPECT_FALSE(layout->IsPlayingAll());
    layout->FindViewById("below")->StartAnimLoop("go_in", "st_in");
    EXPECT_FALSE(a->IsPlayingAll()) << "nobody waits for what breathes below";
    a->StartAnimLoop("go_in", "st_in");
    EXPECT_TRUE(a->IsPlayingAll());
    a->StopAnim();
    layout->FindViewById("below")->StartAnimGoStop("go_in", "st_in");
    EXPECT_TRUE(a->IsPlayingAll());
    a->SetColor(1, 1, 1, 0);
    EXPECT_FALSE(a->IsPlayingAll()) << "a button that was pressed while its window went";
}

TEST(Layout, BuildsFromRecords) {
    PXL::PXLayout records;
    records.AbsoluteLayoutList.resize(2);
    records.MaskViewList.resize(1);
    records.TextViewList.resize(1);
    auto& root = records.AbsoluteLayoutList[0];
    root.ChildInfoList = {
        {PXL::eViewType::MaskView, 0}, {PXL::eViewType::Undefined, 0}, {PXL::eViewType::AbsoluteLayout, 1}};
    records.MaskViewList[0].ID = "mask";
    records.MaskViewList[0].ChildInfoList = {{PXL::eViewType::TextView, 0}};
    records.TextViewList[0].ID = "text";
    records.TextViewList[0].LineSpace = 1.2f;
    records.TextViewList[0].rtIndex = 7;
    auto layout = New<Layout>();
    layout->LoadFormPXLayout(records);
    EXPECT_EQ(layout->m_Root->viewCount(), 2);
    auto* text = Find<TextView>(*layout, "text");
    EXPECT_EQ(text->Parent()->m_ID, "mask");
    EXPECT_FLOAT_EQ(text->m_LineSpace, 1.2f);
    EXPECT_EQ(text->RTIndex, 7);

    for (PXL::ChildInfo bad :
         {PXL::ChildInfo{PXL::eViewType::ImageView, 0}, PXL::ChildInfo{PXL::eViewType::AbsoluteLayout, -1},
          PXL::ChildInfo{PXL::eViewType::AbsoluteLayout, 0}}) {  // missing, outside, itself
        root.ChildInfoList = {bad};
        EXPECT_THROW(New<Layout>()->LoadFormPXLayout(records), FormatError) << bad.Type << " " << bad.index;
    }
    EXPECT_THROW(New<Layout>()->LoadFormPXLayout({}), FormatError);

    PXA::PXAnimation twice;
    twice.ViewFrameAnimationList.resize(2);
    LayoutAnimation animation;
    EXPECT_THROW(PXALoader::LoadAnimation(twice, animation), FormatError);
}

TEST(Layout, CopiesStandAlone) {
    auto layout = Read("<AbsoluteLayout id='a'><TextView id='t' textSize='20'/></AbsoluteLayout>");
    Find<TextView>(*layout, "t")->SetText("kept");
    auto copy = layout->DeepClone();
    auto* text = Find<TextView>(*copy, "t");
    ASSERT_TRUE(text && text != layout->FindViewById("t"));
    EXPECT_EQ(text->Text(), "kept");
    EXPECT_EQ(text->Parent(), copy->FindViewById("a"));
}

TEST(ScrollView, FollowsTheFingerAndRunsOn) {
    auto view = New<ScrollView>();
    view->SetWidth(100);
    view->SetHeight(100);
    view->SetContentSize({0, 0, 400, 80});
    view->SetTouchData(100, 0);
    view->SetTouchMoveData(96, 0);
    EXPECT_EQ(view->ScrollPosX(), 0) << "within the dead zone";
    for (float x : {94.0f, 90.0f, 80.0f, 70.0f, 60.0f}) view->SetTouchMoveData(x, 30);
    EXPECT_EQ(view->m_ScrollPos, (Vec2{40, 0}));
    view->SetTouchEndData(60, 0);
    EXPECT_FLOAT_EQ(view->m_inertiaH, (94 - 60) / 5.0f);
    view->Update(Matrix23(0), {});
    EXPECT_FLOAT_EQ(view->ScrollPosX(), 40 + 6.8f * 0.99f);
    EXPECT_TRUE(view->m_ScrollBarH->enabled() && !view->m_ScrollBarV->enabled());
    for (int i = 0; i < 1000; ++i) view->Update(Matrix23(0), {});
    EXPECT_EQ(view->ScrollPosX(), 300);
    EXPECT_EQ(view->m_inertiaH, 0);

    auto row = [] {
        auto made = New<ImageView>();
        made->SetWidth(50);
        made->SetHeight(20);
        return made;
    };
    auto first = row(), second = row();
    view->AddViewInContentsY(first);
    view->AddViewInContentsY(second);
    EXPECT_EQ(view->m_ContentSize.Size(), (Vec2{50, 40}));
    EXPECT_EQ(second->MoveY(), 30);
    EXPECT_TRUE(second->m_IsMask);
}
