/*
 * Pins down exact results of the number, curve, random, timer, clock and version helpers and of
 * the counting and sorting in UtilGame. Most tests call a function with fixed input and compare;
 * those with timers or modes step through frames by hand, so their lines must stay in order.
 * Clock, GameDefine and GameVersion hold state that outlives a test. The tests that use Clock
 * therefore reset it, and the version test sets its number back to 0.
 */
#include <gtest/gtest.h>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/Records.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "framework/util/ActMode.h"
#include "framework/util/Curves.h"
#include "framework/util/Extensions.h"
#include "framework/util/GameSetting.h"
#include "framework/util/RandomUtil.h"
#include "framework/util/Timer.h"
#include "framework/util/UtilMath.h"
#include "game/UtilGame.h"

namespace {
TEST(Math, RepeatsWithoutEndlessSteps) {
    // With whole numbers both ends belong to the range, so 0 to 9 has ten steps: 12 becomes 2 and
    // -1 becomes 9.
    EXPECT_EQ(Math::Repeat(12, 0, 9), 2);
    EXPECT_EQ(Math::Repeat(-1, 0, 9), 9);
    // -2147483648 leaves -8 after division by ten, and one more step of ten gives 2. Subtracting
    // step by step would take hundreds of millions of rounds.
    EXPECT_EQ(Math::Repeat(INT32_MIN, 0, 9), 2);
    // Bounds in the wrong order return the value as it came.
    EXPECT_EQ(Math::Repeat(5, 9, 0), 5);
    EXPECT_EQ(Math::Repeat(370.0f, 0.0f, 360.0f), 10);
    // Fractional ranges are 360 long, not 361, and multiples above the start land on the upper
    // end, while -360 lands on 0.
    EXPECT_EQ(Math::Repeat(360.0f, 0.0f, 360.0f), 360);
    EXPECT_EQ(Math::Repeat(720.0f, 0.0f, 360.0f), 360);
    EXPECT_EQ(Math::Repeat(-360.0f, 0.0f, 360.0f), 0);
    // Infinity can never be brought into the range, so it has to come back instead of looping.
    EXPECT_EQ(Math::Repeat(INFINITY, 0.0f, 360.0f), INFINITY);
    EXPECT_EQ(Math::Repeat(Vec2{370, -5}, {0, 0}, {360, 360}), (Vec2{10, 355}));
}

TEST(Math, EveryEasingGoesFromStartToEnd) {
    // Relies on the easing numbers running without gaps from 0 to InOutElastic; an easing added
    // after that one would not be tested.
    for (int32_t type = 0; type <= Math::Tween::EasingFunc::InOutElastic; ++type) {
        // The usual exponential formula misses its end by 2^-10 of the way, here about 0.002,
        // hence the wider tolerance.
        bool expo = type == Math::Tween::EasingFunc::InExpo || type == Math::Tween::EasingFunc::OutExpo;
        EXPECT_NEAR(Math::Tween::Evaluate(type, 2.0f, 4.0f, 0), 2, expo ? 0.01 : 1e-5) << type;
        EXPECT_NEAR(Math::Tween::Evaluate(type, 2.0f, 4.0f, 1), 4, expo ? 0.01 : 1e-5) << type;
    }
    using E = Math::Tween::EasingFunc;
    // In and Out forms mirror each other, so at 0.5 the bounce pair adds up to 1: 0.765625 +
    // 0.234375. Back and elastic may leave the range 0 to 1. The unknown type 99 gives 0.
    struct {
        int32_t type;
        float t, value;
    } cases[] = {{E::InOutQuad, 0.75f, 0.875f},    {E::OutQuart, 0.5f, 0.9375f},     {E::InOutQuint, 0.25f, 0.015625f},
                 {E::OutBounce, 0.5f, 0.765625f},  {E::InBounce, 0.5f, 0.234375f},   {E::InBack, 0.5f, -0.0876975f},
                 {E::OutElastic, 0.5f, 1.015625f}, {E::InElastic, 0.5f, -0.015625f}, {99, 0.5f, 0}};
    for (auto& c : cases) EXPECT_NEAR(Math::Tween::Evaluate(c.type, 0.0f, 1.0f, c.t), c.value, 1e-5) << c.type;
}

TEST(Math, CurvesPassThroughTheirPoints) {
    // The time is limited to 1; without the limit, these evenly spaced points would give 4.5.
    EXPECT_EQ(Math::CurveBezier3::Evaluate(1.5f, 0.0f, 1.0f, 2.0f, 3.0f), 3);
    // 0.25 * 0 + 0.5 * 1 + 0.25 * 4 = 1.5.
    EXPECT_FLOAT_EQ(Math::CurveBezier2::Evaluate(0.5f, 0.0f, 1.0f, 4.0f), 1.5f);
    std::vector<Vec3> points{{0, 0}, {1, 2}, {3, 1}, {4, 4}};
    Math::CurveSpline spline(points);
    // Four points over a length of 3 put point i at time i.
    for (int i = 0; i < 4; ++i)
        EXPECT_NEAR((spline.Evaluate(static_cast<float>(i), 3) - points[i]).Length(), 0, 1e-5) << i;
    // Halfway between the inner points the weights are -1, 9, 9 and -1 sixteenths: (9 + 27 - 4) /
    // 16 = 2.
    EXPECT_NEAR(spline.Evaluate(1.5f, 3).x, (-0.0f + 9 * 1 + 9 * 3 - 4) / 16, 1e-5);

    Math::SNSpline smooth;
    Math::TNSpline timed;
    for (auto& point : points) smooth.AddNode(point), timed.AddNode(point, 2);
    smooth.Build(), timed.Build();
    EXPECT_NEAR((smooth.Evaluate(1) - points[3]).Length(), 0, 1e-4);
    // All nodes get the same time, so the three sections are equally long and the second point
    // lies at one third.
    EXPECT_NEAR((timed.Evaluate(1 / 3.0f) - points[1]).Length(), 0, 1e-4);
    // A spline without nodes gives the zero vector.
    EXPECT_EQ(Math::RNSpline().Evaluate(0.5f), Vec3());
}

TEST(Random, XorShiftGivesItsKnownNumbers) {
    // By hand: 1 ^ (1 << 11) = 2049, and 2049 ^ (2049 >> 8) = 2049 ^ 8 = 2057.
    EXPECT_EQ(XorShift128(1, 0, 0, 0).Next(), 2057);
    // Equal seeds must give equal sequences, so both generators have to draw in step.
    XorShift128 one(7), two(7);
    for (int i = 0; i < 100; ++i) {
        int32_t drawn = one.Next(-5, 5);
        EXPECT_TRUE(drawn >= -5 && drawn < 5);
        EXPECT_EQ(drawn, two.Next(-5, 5));
    }
    // An empty range returns its lower bound.
    EXPECT_EQ(one.Next(10, 10), 10);
    auto list = RandomUtil::MakeArray(5, 3);
    // The order of the drawn array is random, so only its content, three numbers from 5 on, can be
    // compared.
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, (std::vector<int32_t>{5, 6, 7}));
    EXPECT_TRUE(RandomUtil::Range100(100));
    EXPECT_FALSE(RandomUtil::Range100(0));
}

TEST(UtilMath, WrapsAngles) {
    // The flag chooses the signed form; without it the result lies from 0 up to but not including
    // 360.
    EXPECT_EQ(UtilMath::ConvEulerNormal(-90, false), 270);
    EXPECT_EQ(UtilMath::ConvEulerNormal(-90, true), -90);
    EXPECT_EQ(UtilMath::ConvEulerNormal(360, false), 0);
    EXPECT_NEAR(UtilMath::ConvVecToEuler(0, 1), 90, 1e-4);
    EXPECT_NEAR(UtilMath::ConvVecToEuler(-1, 0), 180, 1e-4);
    // 270 degrees is first wrapped to -90, which is minus half of pi.
    EXPECT_NEAR(UtilMath::ConvEulerToRad(270), -1.5707964f, 1e-5);
    EXPECT_EQ(UtilMath::ConvRadNormal(INFINITY), INFINITY);
    // At 1e30 taking away one turn no longer changes a float, so wrapping by repeated subtraction
    // would not end.
    EXPECT_TRUE(std::abs(UtilMath::ConvRadNormal(1e30f)) <= 3.1415927f);
    EXPECT_EQ(UtilMath::GetDigit(-12345), 5);
    EXPECT_EQ(UtilMath::GetDigit(0), 1);
}

TEST(UtilMath, SplineAndShake) {
    UtilSpline spline;
    spline.Init({0, 1, 0}, 3);
    // The natural cubic through 0, 1, 0 starts as 1.5t - 0.5t^3, so at 0.5 it is 0.75 - 0.0625.
    EXPECT_FLOAT_EQ(spline.GetPoint(0.5f), 0.6875f);
    EXPECT_FLOAT_EQ(spline.GetPoint(1), 1);
    EXPECT_NEAR(spline.GetPoint(2), 0, 1e-6);
    spline.Init(std::vector<float>(40, 2), 40);
    EXPECT_FLOAT_EQ(spline.GetPoint(39), 2);
    // A single point answers for every position.
    spline.Init({5}, 1);
    EXPECT_EQ(spline.GetPoint(3), 5);

    UtilShake shake;
    shake.SetParam(1, 2, 0, 0, 0, 0, 1);
    Vec3 first, second;
    EXPECT_TRUE(shake.GetShakeData(first, 0));
    EXPECT_TRUE(shake.GetShakeData(second, 0.5f));
    EXPECT_GT(first.x, 0);
    EXPECT_LT(second.x, 0);
    // At its end the shake answers false and also writes zero; first still held a value above 0,
    // so the next check proves the overwrite.
    EXPECT_FALSE(shake.GetShakeData(first, 1));
    EXPECT_EQ(first, Vec3());
}

TEST(Extensions, SmallQuestions) {
    // The remainder of -3 by 2 is -1 in C++, so a comparison with 1 would miss negative odd
    // numbers.
    EXPECT_TRUE(IntExtension::IsOdd(-3));
    EXPECT_FALSE(IntExtension::IsRange(5, 0, 5));
    // 0.5 * 255 = 127.5 is cut to 127, which is 7F.
    EXPECT_EQ(ColorExtension::HexStringRGBA({0.5f, 0, 1, 1}), "7F00FFFF");
    EXPECT_TRUE(BitArrayExtension::All({}));
    EXPECT_EQ(ArrayExtension::IndexOf(std::vector{4, 5}, 5), 1);
    EXPECT_FALSE(ArrayExtension::Contains(std::vector{4, 5}, 6));
    Clock::Reset();
    // A timer of length 0 counts as complete instead of dividing zero by zero.
    LifeTimer life(0);
    EXPECT_EQ(life.GetElapsedRate(), 1);
    life.Begin(2);
    Clock::NextFrame(1);
    EXPECT_EQ(life.GetElapsedRate01(), 0.5f);
    EXPECT_FALSE(life.IsEnd());
    Clock::NextFrame(1);
    // Reaching the full length, 1 + 1 = 2, already counts as the end.
    EXPECT_TRUE(life.IsEnd());
    Clock::Reset();
}

TEST(ActMode, CallsEachPhaseInOrder) {
    ActMode mode;
    std::string calls;
    ActMode::Mode c = [&](int32_t act) { calls += "c" + std::to_string(act); };
    auto state = [&](std::string name, bool hops) {
        // name and hops are copied because the returned function outlives this call; the rest is
        // captured by reference and lives in the test.
        return [&, name, hops](int32_t act) {
            calls += name + std::to_string(act);
            // Asks for the next mode while this one is still starting, so its act 1 must never be
            // called.
            if (hops && act == ActMode::ACT_INIT) mode.Req(c);
        };
    };
    auto step = [&] {
        calls.clear();
        mode.Exec();
        return calls;
    };
    mode.Req(state("a", false));
    EXPECT_EQ(step(), "a0a1");
    EXPECT_EQ(step(), "a1");
    mode.Req(state("b", true));
    EXPECT_EQ(step(), "a2b0");
    // b gets its closing act 2 although it never ran, and c then starts and runs within the same
    // step.
    EXPECT_EQ(step(), "b2c0c1");
    mode.Req(nullptr);
    EXPECT_EQ(step(), "c2");
    EXPECT_FALSE(mode.GetCurrentMode());
}

TEST(TinyMode, HoldsTheSwitchBack) {
    TinyMode mode;
    int a = 0, b = 0;
    mode.ReqExec([&] { ++b; });
    mode.Exec(0.1f);
    // ReqExec ran the function once at once, and Exec ran it again.
    EXPECT_EQ(b, 2);
    mode.Req([&] { ++a; }, 1.0f);
    mode.Exec(0.4f);
    mode.Exec(0.4f);
    // After 0.8 of the delay of 1.0 neither function has run: the old one is already silent and
    // the new one still waits.
    EXPECT_EQ(a + b, 2);
    mode.Exec(0.4f);
    EXPECT_EQ(a, 1);
}

struct GameClockTest : testing::Test {
    GameClockTest() {
        Clock::Reset();
        // Time comes from counted frames from a fixed date on, so Now does not move while a test
        // compares times.
        Clock::FollowFrames(DateTime(2024, 1, 2, 12));
        clock = New<GameClock>();
    }
    ~GameClockTest() override { Clock::Reset(); }
    void Reply(DateTime server) {
        Json reply;
        reply.Set("st", server.ToText());
        clock->SetServerClockJdata(reply, "st");
    }
    Ptr<GameClock> clock;
};

TEST_F(GameClockTest, SmoothsTheServersTime) {
    DateTime now = DateTime::Now();
    Reply(now.AddSeconds(-10));
    EXPECT_EQ(clock->GetServerClock(), now.AddSeconds(-10));
    // Makes eight equal samples, which the single answer of 40 seconds below cannot outweigh.
    for (int i = 0; i < 7; ++i) Reply(now.AddSeconds(-10));
    Reply(now.AddSeconds(-40));
    EXPECT_EQ(clock->m_ClientTimeDiff, TimeSpan::FromSeconds(10));
    for (auto text : {"2024-1-02 00:00:00", "2024/01/02 00:00:00", ""}) {
        Json reply;
        reply.Set("st", text);
        clock->SetServerClockJdata(reply, "st");
    }
    // Eight answers and the outlier make nine; the three unreadable texts added nothing.
    EXPECT_EQ(clock->m_DiffSecList.size(), 9u);
    Reply(now.AddHours(-1));
    EXPECT_LT(clock->m_ClientTimeDiff.TotalSeconds(), 60) << "an answer that was repeated";
    // One answer that is far off is ignored, but a second one in agreement makes the clock jump.
    for (int i = 0; i < 2; ++i) Reply(now.AddHours(8));
    EXPECT_EQ(clock->GetServerClock(), now.AddHours(8)) << "one of the clocks was set";

    std::vector<double> samples{0, 0};
    // The two zeros outvote the 10; below, 4 and 6 meet at 5.
    EXPECT_EQ(GameClock::UpdateClientTimeDiff(samples, 10), TimeSpan());
    samples = {4};
    EXPECT_EQ(GameClock::UpdateClientTimeDiff(samples, 6), TimeSpan::FromSeconds(5));
}

TEST_F(GameClockTest, ShowsServerDatesInTheDevicesZone) {
    int64_t device = clock->m_ClientTimeZoneOffset.ticks / TimeSpan::SECOND;
    // Set relative to the device's own zone, so the server is nine hours ahead on whatever machine
    // runs the test.
    clock->SetServerTimeZoneOffset(device + 9 * 3600);
    EXPECT_EQ(GameClock::ToClientTime(DateTime(2024, 1, 2, 3, 4, 5)), DateTime(2024, 1, 1, 18, 4, 5));
    EXPECT_EQ(GameClock::ToClientTime(DateTimeExtension::MySQLDefaultDateTime),
              DateTimeExtension::MySQLDefaultDateTime);
    EXPECT_EQ(GameDefine::GetClientGvGTime("23:30"), "14:30");
    GameDefine::SetGvgNoonTime1("23:30");
    // An unreadable time leaves the earlier one in place.
    GameDefine::SetGvgNoonTime1("7pm");
    EXPECT_EQ(GameDefine::GvgNoonTime1(), "14:30");
}

TEST_F(GameClockTest, TakesTheServersParameters) {
    // Must come before the record is set, since it checks the built-in value; the record's unset
    // field later replaces it with 0.
    EXPECT_EQ(GameDefine::RecoverQPNeedMagicStone(), 20);
    SystemParam record;
    record.maxFunds = 123456789;
    record.maxGvgSupportPoint = 7;
    record.towerEventPointRecoverySec = 60;
    GameDefine::SetSystemParamAccess(record);
    // Funds are kept in units of 10^4, and the remaining 6789 is cut.
    EXPECT_EQ(GameDefine::MaxFunds(), 12345);
    EXPECT_EQ(GameDefine::MaxGvgSupportPoint(), 7);
    EXPECT_EQ(GameDefine::TowerStaminaRecoverySec(), 60);
    EXPECT_EQ(GameDefine::RecoverQPNeedMagicStone(), 0);
    EXPECT_EQ(GameDefine::PvPDefLogListNum(), 10);
}

TEST(DateTimeExtension, ShowsSpans) {
    TimeSpan span = TimeSpan::Of(26, 5, 7);
    EXPECT_EQ(DateTimeExtension::ToStringHHMMSS(span), "26:05:07");
    // Nothing rolls over into days: 26 * 60 + 5 = 1565 minutes.
    EXPECT_EQ(DateTimeExtension::ToStringMMSS(span), "1565:07");
    EXPECT_EQ(DateTimeExtension::ToIntHHMM(span), 2605);
    EXPECT_EQ(UtilClock::GetSecToString(12.345f), "12:34");
    EXPECT_EQ(UtilClock::GetSecToString(3.05f), "3:05");
    EXPECT_TRUE(DateTimeExtension::isDefaultValue(DateTime()));
    EXPECT_TRUE(DateTimeExtension::isDefaultValue(DateTime(1000, 1, 1)));
    EXPECT_FALSE(DateTimeExtension::isDefaultValue(DateTime(1000, 1, 1, 0, 0, 1)));
}

TEST(GameVersion, ComparesVersions) {
    struct {
        const char* text;
        // Two digits for each lower part: 2 * 10000 + 10 * 100 + 3 = 21003. Fewer than three parts
        // or a part that is no number gives 0, and a fourth part is ignored.
        int32_t number;
    } cases[] = {{"2.10.3", 21003}, {"1.2", 0}, {"1.2.x", 0}, {"1.2.3.4", 10203}, {"", 0}};
    for (auto& c : cases) {
        // Starts at -1 so that a 0 must have been written by the call.
        int32_t number = -1;
        GameVersion::GetConvApriVersion(number, c.text);
        EXPECT_EQ(number, c.number) << c.text;
    }
    // Stands for 1.5.0, so 1.5.1 is newer and 1.4.9 is not.
    GameVersion::m_ApriVerNumber = 10500;
    EXPECT_TRUE(GameVersion::ChkNewApriUpdate("1.5.1"));
    EXPECT_FALSE(GameVersion::ChkNewApriUpdate("1.4.9"));
    EXPECT_FALSE(GameVersion::ChkNewApriUpdate("0"));
    GameVersion::m_ApriVerNumber = 0;
    // 0.99 * 30 = 29.7 frames, cut to 29.
    EXPECT_EQ(GameSetting::ConvSecToFrame(0.99f), 29);
}

TEST(UtilGame, CountsAndSorts) {
    int32_t count = INT32_MAX - 47;
    UtilGame::AddCount(count, 100);
    EXPECT_EQ(count, INT32_MAX);
    // Equal bounds give part 0 and so the lower result, 2.
    EXPECT_EQ(UtilGame::GetPerConv(5.0f, 5, 5, 2, 8, true), 2);
    EXPECT_EQ(UtilGame::GetPerConv(15.0f, 0, 10, 2, 8, true), 8);
    std::vector<int32_t> rows{3, 30, 1, 10, 1, 11, 2, 20};
    UtilGame::GetSort(rows, 2, true);
    EXPECT_EQ(rows, (std::vector<int32_t>{1, 11, 1, 10, 2, 20, 3, 30}));
    std::vector<int32_t> equal{1, 10, 1, 11};
    UtilGame::GetSort(equal, 2, false);
    // Equal keys change places when descending too.
    EXPECT_EQ(equal, (std::vector<int32_t>{1, 11, 1, 10}));
    EXPECT_EQ(UtilGame::GetNumberMsgCommaPlus(1500, 999), "999+");
    EXPECT_EQ(UtilGame::GetColor(0xFF0033), (Color{1, 0, 0.2f, 1}));
}
}  // namespace
