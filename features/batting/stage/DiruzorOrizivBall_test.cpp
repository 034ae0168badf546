/*
 * Checks the flight of a pitch and the damage done by a hit, each from a table of cases. The first
 * test builds bare curves and compares their length, arrival and place over the plate. The second
 * puts a DiruzorOrizivParamMgr on the stage before any ball, then flies struck balls at a wall in
 * steps of a sixtieth of a second.
 */
#include "features/batting/stage/DiruzorOrizivBall.h"

#include <gtest/gtest.h>

#include "features/batting/stage/DiruzorOrizivTargetMgr.h"

TEST(BattingBall, FollowsItsCurveOverTheAimedCell) {
    const struct {
        float speed, kept;
        size_t points;
        float just, justSpeed;
    } CASES[] = {{100, 1, 72, 0.63f, 100}, {100, 0.5f, 98, 0.832f, 56.18f}, {20, 1, 280, 2.5f, 25.2f}};
    for (auto& test : CASES) {
        SCOPED_TRACE(test.points);
        // One fraction fills both m_Frac0 and m_Frac1. At 100 km/h a fraction of 1 arrives after
        // 0.63 s still at 100, while 0.5 arrives after 0.832 s at 56.18.
        const DiruzorOrizivBallCurve curve({.m_Spd0_kmh = test.speed, .m_Frac0 = test.kept, .m_Frac1 = test.kept}, 1);
        EXPECT_EQ(curve.m_PosList.size(), test.points);
        EXPECT_NEAR(curve.m_JustTime, test.just, 0.002f);
        EXPECT_NEAR(curve.GetJustSpeedKMH(), test.justSpeed, 0.1f);
        const Vec3 plate = curve.ConvertToWorld(curve.GetCurvePos(curve.m_JustTime));
        EXPECT_NEAR(plate.x, -0.5f, 0.01f);
        EXPECT_NEAR(plate.y, 0.839f + 0.2f, 0.01f) << "the upper row";
        EXPECT_NEAR(plate.z, -0.2f, 0.01f) << "the left column";
        // A time before the throw gives the first point instead of reading outside the list.
        EXPECT_EQ(curve.GetCurvePos(-1), curve.m_PosList[0]);
    }
}

TEST(BattingBall, BreaksWhatItTouches) {
    auto* stage = SceneObject::Create("stage");
    stage->Add<DiruzorOrizivParamMgr>()->m_Param.m_SystemParam = {.m_StrikeZonePos = {-0.5f, 0.839f, 0},
                                                                 .m_StrikeZoneSize = 0.6f,
                                                                 .m_BallCollisionRad = 0.15f,
                                                                 .m_HitBallSpeedMin = 80,
                                                                 .m_HitBallSpeedMax = 80,
                                                                 .m_HitBallSpeedJust = 110};
    auto* wall = SceneObject::Create("wall", stage)->Add<DiruzorOrizivTargetMgr>();
    const struct {
        const char* what;
        float z;
        size_t broken;
        bool touched;
    } CASES[] = {{"the middle one", 0, 1, true},
                 {"a seam", 2.7f, 2, true},
                 {"beside the wall", 9.7f, 0, false},
                 {"a gap", -6, 0, true}};
    for (auto& test : CASES) {
        SCOPED_TRACE(test.what);
        wall->ResetPanel({{0, 3}, {1, 3}, {1, 3}});
        DiruzorOrizivBall ball(stage, wall);
        size_t broken = 0;
        // Breaks are counted here as well as by the ball, and both counts must agree.
        ball.OnBreak = [&](size_t) { ++broken; };
        ball.Init(DiruzorOrizivBallCurve({.m_Spd0_kmh = 100}, 5));
        // The hit comes at the ball's just time, so timing does not differ between the cases; only
        // z does.
        ball.ReqHit(ball.GetJustTime(), {DiruzorOrizivDefine::PANEL_POS_X + 0.05f, 6.35f, test.z}, false);
        // The limit of 300 steps is five seconds of flight, so a ball that does not fall fails a
        // check rather than hanging the test.
        for (int frame = 0; frame < 300 && !ball.IsFall(); ++frame) ball.Update(1 / 60.0f);
        EXPECT_EQ(broken, test.broken);
        EXPECT_EQ(ball.GetBreakNum(), test.broken);
        EXPECT_EQ(ball.IsPanelCollision(), test.touched);
    }
    stage->Destroy();
}
