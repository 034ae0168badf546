#include "presentation/ModSpine.h"

#include <gtest/gtest.h>

#include "data/master/GameParamSpine.h"
#include "engine/base/Clock.h"
#include "engine/scene/ScenePlayer.h"
#include "presentation/TestModel.h"

namespace {
struct Models : testing::Test {
    void SetUp() override {
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        SpinePool::Create();
        prefab = MakeTestModel("spn1234567");
        ModSpine::SetRootAnimSpeed(1);
    }
    void TearDown() override {
        prefab->Destroy();
        ScenePlayer::Reset();
        Clock::Reset();
    }
    static void Run(float seconds) {
        for (int32_t i = ToInt(seconds * 20 + 0.5f); i > 0; --i) {
            Clock::NextFrame(0.05);
            ScenePlayer::Frame(0.05f);
        }
    }
    ModSpine* Make(bool still = false) { return ModSpine::Create(prefab, still); }
    Ref<SceneObject> prefab;
};
}  // namespace

TEST_F(Models, PlayTheNextMotionWhenOneHasEnded) {
    EXPECT_FALSE(ModSpine::Create(nullptr, false));
    auto* model = Make();
    EXPECT_EQ(model->AnimNameNow(), "");
    model->SetNextAnimation("00_wait", true, "");
    model->SetAnimation("10_atk", false, "10_sml", CharactorDrawBase::eAnimUseType::BTL_DAMAGE);
    EXPECT_EQ(model->AnimNameNext(), "") << "dropped";
    EXPECT_EQ(model->SkinNow(), "10_sml");
    EXPECT_FLOAT_EQ(model->MotionKeyTime(), -0.1f);
    model->SetNextAnimation("00_wait", true, "", CharactorDrawBase::eAnimUseType::BTL_FUKKI);
    Run(0.4f);
    EXPECT_EQ(model->AnimNameNow(), "10_atk");
    Run(0.3f);
    EXPECT_EQ(model->AnimNameNow(), "00_wait");
    EXPECT_EQ(model->GetAnimUseType(), CharactorDrawBase::eAnimUseType::BTL_FUKKI);
    Run(0.3f);
    float time = model->SkAnime()->Now()->time;
    model->SetAnimation("00_wait", true, "");
    EXPECT_EQ(model->SkAnime()->Now()->time, time) << "goes on";
    model->SetAnimation("unknown", true, "unknown");
    EXPECT_EQ(model->AnimNameNow() + model->SkinNow(), "unknownunknown");
    EXPECT_EQ(model->SkAnime()->Now()->clip->name, "00_wait");
    Ref<ModSpine> held = model;
    CharactorDrawBase::Delete(held);
    EXPECT_FALSE(held);
    CharactorDrawBase::Delete(held);
}

TEST_F(Models, StandStillForTheirTime) {
    auto* model = Make(true);
    model->SetAnimation("10_atk", false, "");
    model->SetNextAnimation("40_down", false, "");
    Run(0.85f);
    EXPECT_EQ(model->AnimNameNow(), "10_atk");
    EXPECT_EQ(model->GetNode("arm")->rot, 0) << "its first pose only";
    Run(0.2f);
    EXPECT_EQ(model->AnimNameNow(), "40_down");
    ModSpine::SetRootAnimSpeed(0);
    model->SetNextAnimation("00_wait", false, "");
    Run(2);
    EXPECT_EQ(model->AnimNameNow(), "40_down");
    model->SetForceMoveFlag(true);
    Run(1);
    EXPECT_EQ(model->AnimNameNow(), "00_wait");
}

TEST_F(Models, ComeBackFromThePoolAsNew) {
    auto category = SpinePool::eCategory::Scene;
    auto make = [&] { return ModSpine::Create(prefab, {1, 2, 3}, Quat::RotZ(90), false, nullptr, category); };
    SpinePool::SpineObj::Release(category);
    // The pool knows the templates that it has loaded itself.
    LogCapture log;
    auto* model = make();
    EXPECT_EQ(model->Position(), Vec3(1, 2, 3));
    EXPECT_NEAR(model->RotationXYZ().z, 90, 1e-3f);
    Ref<ModSpine> held = model;
    model->Delete();
    EXPECT_FALSE(held);
    EXPECT_TRUE(log.Has("not in the pool"));
}

TEST_F(Models, Blink) {
    auto* model = Make();
    model->SetBlinkData({"", "", "", "500", "501", "200"});
    std::string eyes;
    for (int32_t i = 0; i < 18; ++i) {
        Run(0.1f);
        eyes += model->GetSlot("00_clo")->color.a > 0 ? '-' : 'o';
    }
    EXPECT_NE(eyes.find("o--o"), eyes.npos) << eyes;
    EXPECT_EQ(eyes.find("---"), eyes.npos) << eyes;
    EXPECT_EQ(eyes.substr(0, 4), "oooo");
}
