/*
 * Checks playback against worked numbers: segments played once, looped and backwards, key actions,
 * labels and layers read from XML, refused texts, and time maps. The player tests share a ramp
 * whose value is 100 times the shown time, so an expected number can be read as a time.
 */
#include "framework/layout/ViewFrameAnimation.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "framework/layout/LayoutAnimation.h"

namespace {
using Frame = ViewFrameAnimation::FrameData;

// x = 100 a second on the move channel.
Ptr<ViewFrameAnimation> Ramp(std::initializer_list<Frame> extra = {}) {
    auto player = New<ViewFrameAnimation>();
    Frame first, last;
    last.m_time = 1;
    last.m_TransformData.m_Move.x = 100;
    player->AddFrameData(first);
    // Extra keys go between the two ends because the player needs its keys in order of time.
    for (auto& frame : extra) player->AddFrameData(frame);
    player->AddFrameData(last);
    return player;
}
// The steps are time differences, not times. Rounding hides float error, and data is kept over the
// steps, as a view's pose is.
std::vector<float> Play(ViewFrameAnimation& player, std::initializer_list<float> steps) {
    std::vector<float> shown;
    ViewTransformData data;
    for (float step : steps) {
        player.Update(step);
        player.GetAnimTransform(data);
        shown.push_back(std::round(data.m_Move.x));
    }
    return shown;
}
}  // namespace

TEST(ViewFrameAnimation, PlaysItsSegment) {
    auto once = Ramp();
    once->StartAnimGoStop(0.0f, 1.0f);
    EXPECT_EQ(Play(*once, {0.25f, 0.25f, 0.25f, 0.25f}), (std::vector<float>{25, 50, 75, 100}));
    EXPECT_TRUE(once->m_IsAnimEnd);

    auto loop = Ramp();
    loop->StartAnimLoop(0, 30);  // frames
    // The fourth step shows the end, 100, while the count goes back to 0, so the fifth shows 0.25
    // seconds.
    EXPECT_EQ(Play(*loop, {0.25f, 0.25f, 0.25f, 0.25f, 0.25f}), (std::vector<float>{25, 50, 75, 100, 25}));

    auto back = Ramp();
    back->StartAnimGoStop(1.0f, 0.0f);
    EXPECT_EQ(Play(*back, {0.25f, 0.25f, 0.25f, 0.25f}), (std::vector<float>{75, 50, 25, 0}));
    EXPECT_TRUE(back->m_IsAnimEnd);
}

TEST(ViewFrameAnimation, ActionsFireWhenCrossed) {
    struct Case {
        const char* name;
        ViewFrameAnimation::FrameAction action;
        std::vector<float> shown;
        bool ended;
    };
    // The key at 0.5 is crossed by the second step, from 0.4 to 0.6, which still shows 60. The
    // third step then starts at 0.1 for jump and shows 30, starts at 0 for loop and shows 20,
    // changes nothing for stop and reaches 80 for none.
    for (auto& [name, action, shown, ended] : {
             Case{"jump", ViewFrameAnimation::FrameAction::jump, {40, 60, 30}, false},
             Case{"loop", ViewFrameAnimation::FrameAction::loop, {40, 60, 20}, false},
             Case{"stop", ViewFrameAnimation::FrameAction::stop, {40, 60, 60}, true},
             Case{"none", ViewFrameAnimation::FrameAction::none, {40, 60, 80}, false},
         }) {
        Frame middle;
        middle.m_time = 0.5f;
        middle.m_TransformData.m_Move.x = 50;
        middle.m_Action = action;
        middle.m_jumpFrame = 0.1f;
        auto player = Ramp({middle});
        player->StartAnimGoStop(0.0f, 1.0f);
        EXPECT_EQ(Play(*player, {0.4f, 0.2f, 0.2f}), shown) << name;
        EXPECT_EQ(player->m_IsAnimEnd, ended) << name;
    }
}

namespace {
const char* const ANIMATION =
    "<LayoutAnim><Label>st_wait 0:go_in 10:st_in 20:</Label>"
    "<Layer id='box' FrameNum='30'><Frame><CtrlType>X Y Rot </CtrlType>"
    "<CtrlPoint>0 0 0 0 :10 5 5 0 :20 10 20 90 :</CtrlPoint></Frame></Layer></LayoutAnim>";
}

TEST(LayoutAnimation, ReadsLayersAndLabels) {
    LayoutAnimation animation;
    animation.ReadXmlString(ANIMATION);
    auto& layer = *animation.m_AnimLayers.at("box");
    ASSERT_EQ(layer.FrameDataList().size(), 3u);
    auto& last = layer.FrameDataList()[2];
    EXPECT_FLOAT_EQ(last.m_time, 20 / 30.0f);
    EXPECT_EQ(last.m_TransformData.m_Move, (Vec2{10, 20}));
    // The 90 in the text is in degrees and is stored as radians, pi / 2.
    EXPECT_FLOAT_EQ(last.m_TransformData.m_Rot, 1.5707964f);
    // CtrlType names X, Y and Rot only, so the colour and alpha channels are off and leave a
    // view's colour alone.
    EXPECT_TRUE(layer.m_IsMoveAnim && layer.m_IsRotAnim && !layer.m_IsColAnim && !layer.m_IsAlphaAnim);

    struct Case {
        const char* label;
        float start, end;
    };
    // A label ends one frame before the next one; the last runs to the FrameNum of 30.
    for (auto& [label, start, end] : {Case{"st_wait", 0, 9}, Case{"go_in", 10, 19}, Case{"st_in", 20, 30}}) {
        layer.StartAnimGoStop(label);
        EXPECT_FLOAT_EQ(layer.m_startTime, start / 30) << label;
        EXPECT_FLOAT_EQ(layer.m_endTime, end / 30) << label;
    }
    layer.StartAnimInverseGoStop("st_in");  // the last label: from the end of the layer
    EXPECT_FLOAT_EQ(layer.m_startTime, 1);
    // The start above left the player running, so it is marked as ended to show that the next call
    // starts nothing.
    layer.m_IsAnimEnd = true;
    layer.StartAnimGoStop("st_in", "st_out");
    EXPECT_TRUE(layer.m_IsAnimEnd) << "a missing label starts nothing";
}

TEST(LayoutAnimation, RefusesDamagedData) {
    for (const char* text : {
             "<LayoutAnim><Layer id='a' FrameNum='x'/></LayoutAnim>",
             "<LayoutAnim><Label>only:</Label></LayoutAnim>",
             "<LayoutAnim><Label>a 1:b 1:</Label></LayoutAnim>",
             "<LayoutAnim><Layer id='a' FrameNum='1'/><Layer id='a' FrameNum='1'/></LayoutAnim>",
             "<LayoutAnim><Layer id='a' FrameNum='1'><Frame><TimeMap>0 x Q 1 0</TimeMap></Frame></Layer></LayoutAnim>",
             "<LayoutAnim>",
         }) {
        LayoutAnimation animation;
        EXPECT_THROW(animation.ReadXmlString(text), FormatError) << text;
    }
}

TEST(TimeMap, MovesTimeWithinItsSpans) {
    TimeMap map;
    map.m_DataList = {{TimeMapType::Quadratic, 100, 0, 30, {}},
                      {TimeMapType::CustomElm, 0, 60, 90, {{0, 0.5f, 0}, {1, 1, 0.5f}}},
                      {TimeMapType::Quadratic, 50, 120, 120, {}}};
    const float FRAME = 1.0f / 30;
    // Half way through the first span, 0.5 becomes 1 - 0.5 * 0.5 = 0.75.
    EXPECT_NEAR(map.GetPlayFrame(0.5f, FRAME), 0.75f, 1e-5f);
    // Frame 45 lies between the spans, so the time passes unchanged.
    EXPECT_NEAR(map.GetPlayFrame(1.5f, FRAME), 1.5f, 1e-5f);
    EXPECT_NEAR(map.GetPlayFrame(2.5f, FRAME), 2.5f, 1e-5f);
    // Frame 67.5 is a quarter into the span from 60 to 90; 0.296875 is the cubic Bezier curve of
    // 0, 0.5, 0.5, 1 at 0.25.
    EXPECT_NEAR(map.GetPlayFrame(2.25f, FRAME), 2 + 0.296875f, 1e-5f);
    EXPECT_FLOAT_EQ(map.GetPlayFrame(120 * FRAME, FRAME), 120 * FRAME) << "a span without length";
}
