/*
 * Checks skeleton models by running frames of a fixed 0.05 s and looking at names, poses and the
 * number of live effects. Models sets up clock, pool and a test skeleton; ModelEffects adds two
 * particle templates and the tables that effects are looked up in. The pool test stands on
 * AssetsTest instead, as it needs a model loaded from a bundle. Successive runs go on from where
 * the last one stopped, so the order of the checks within a test matters.
 */
#include "presentation/ModSpine.h"

#include <gtest/gtest.h>

#include "assets/AssetsTest.h"
#include "data/master/GameParamSpine.h"
#include "engine/base/Clock.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/ScenePlayer.h"
#include "presentation/EffectManager.h"
#include "presentation/SpineEffectEraser.h"
#include "presentation/TestModel.h"

namespace {
struct Models : testing::Test {
    void SetUp() override {
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        SpinePool::Create();
        prefab = MakeTestModel("spn1234567");
        // The root speed is static and outlives a test. One that leaves it at 0 would freeze the
        // models of the next.
        ModSpine::SetRootAnimSpeed(1);
    }
    void TearDown() override {
        prefab->Destroy();
        ScenePlayer::Reset();
        Clock::Reset();
    }
    static void Run(float seconds) {
        // The added half rounds to the nearest number of frames: 0.4 s gives 8.5, cut to 8.
        // Without it a product just under a whole number would lose a frame.
        for (int32_t i = ToInt(seconds * 20 + 0.5f); i > 0; --i) {
            // The clock goes first and by the same step, so that code reading the clock and code
            // given the frame time agree.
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
    // Queued before SetAnimation on purpose, to show that the call clears it.
    model->SetNextAnimation("00_wait", true, "");
    model->SetAnimation("10_atk", false, "10_sml", CharactorDrawBase::eAnimUseType::BTL_DAMAGE);
    EXPECT_EQ(model->AnimNameNext(), "") << "dropped";
    EXPECT_EQ(model->SkinNow(), "10_sml");
    // The clock of a new motion starts below 0, so that time 0 still lies ahead of it.
    EXPECT_FLOAT_EQ(model->MotionKeyTime(), -0.1f);
    model->SetNextAnimation("00_wait", true, "", CharactorDrawBase::eAnimUseType::BTL_FUKKI);
    Run(0.4f);
    EXPECT_EQ(model->AnimNameNow(), "10_atk");
    Run(0.3f);
    EXPECT_EQ(model->AnimNameNow(), "00_wait");
    EXPECT_EQ(model->GetAnimUseType(), CharactorDrawBase::eAnimUseType::BTL_FUKKI);
    Run(0.3f);
    float time = model->SkAnime()->Now()->time;
    // The same loop is asked for again, so the clip's time must not jump back.
    model->SetAnimation("00_wait", true, "");
    EXPECT_EQ(model->SkAnime()->Now()->time, time) << "goes on";
    // The asked names are recorded even if the skeleton has neither the clip nor the skin, and the
    // old clip keeps playing. AnimNameNow therefore does not prove what is on screen.
    model->SetAnimation("unknown", true, "unknown");
    EXPECT_EQ(model->AnimNameNow() + model->SkinNow(), "unknownunknown");
    EXPECT_EQ(model->SkAnime()->Now()->clip->name, "00_wait");
    Ref<ModSpine> held = model;
    // The base class's Delete also empties the reference it is given, which makes the second call
    // with the same one harmless.
    CharactorDrawBase::Delete(held);
    EXPECT_FALSE(held);
    CharactorDrawBase::Delete(held);
}

TEST_F(Models, StandStillForTheirTime) {
    auto* model = Make(true);
    model->SetAnimation("10_atk", false, "");
    model->SetNextAnimation("40_down", false, "");
    // 17 frames make 0.85 s, which is over the 0.8 s of a still motion, yet the first must still
    // be on. This fits a clock that starts at -0.1 and has reached 0.75; four more frames bring it
    // to 0.95.
    Run(0.85f);
    EXPECT_EQ(model->AnimNameNow(), "10_atk");
    EXPECT_EQ(model->GetNode("arm")->rot, 0) << "its first pose only";
    Run(0.2f);
    EXPECT_EQ(model->AnimNameNow(), "40_down");
    // At a root speed of 0 the motion's time stands, so even 2 s do not bring the queued one. The
    // force flag leaves the root speed out, and 1 s is enough.
    ModSpine::SetRootAnimSpeed(0);
    model->SetNextAnimation("00_wait", false, "");
    Run(2);
    EXPECT_EQ(model->AnimNameNow(), "40_down");
    model->SetForceMoveFlag(true);
    Run(1);
    EXPECT_EQ(model->AnimNameNow(), "00_wait");
}

TEST_F(AssetsTest, ModelsComeBackFromThePoolAsNew) {
    const std::string text =
        R"({"size": [1, 1], "bones": [{"name": "root"}], "regions": {}, "skins": {"00_nml": {}, "10_sml": {}},
        "slots": [{"name": "00_clo", "bone": "root"}], "clips": {"00_wait": {"length": 1}, "10_atk": {"length": 1}}})";
    const Bytes parts = AssetBundle::Pack({{"model.txt", text}, {"texture.png", EncodePng({1, 1, {Color32()}})}});
    ServeBundle("spn1_set", {{"spn1.model", parts}});
    // This test does not use the Models fixture, so it has to create the pool itself before
    // anything is loaded.
    SpinePool::Create();
    SceneObject* prefab = nullptr;
    ASSERT_TRUE(Run([&] { return (prefab = ModSpine::CreateFromAssetbundle("spn1_set", "spn1")) != nullptr; }));
    GameParamSpineEff atOnce("");
    atOnce.m_EffName = "any";
    std::vector<GameParamSpineEff> effects{atOnce};
    // Both creations must use the same prefab and category, or the second could not get the first
    // one's model back.
    auto make = [&] { return ModSpine::Create(prefab, {}, {}, false, &effects, SpinePool::eCategory::Scene); };
    auto* model = make();
    Ref<SceneObject> object = model->Owner();
    // From here on the model is given traces of its use: motion, skin, successor, requests, colour
    // and speeds. Each must be gone when it comes back.
    model->SetAnimation("10_atk", false, "10_sml");
    model->SetNextAnimation("00_wait", true, "");
    model->SetEffectAddBoneReq(1, "root", 0, 1);
    // A second request, since one frame may start only the first and leave this one waiting in the
    // list.
    model->SetEffectAddBoneReq(1, "root", 0, 1);
    model->SkAnime()->Pose()->m_Color = {0, 0, 0, 0.5f};
    model->SetAnimSpeed(0);
    ModSpine::SetRootAnimSpeed(0);
    Frame();
    model->Delete();
    // The object must outlive Delete and merely be switched off; a destroyed one could not be used
    // again.
    ASSERT_TRUE(object);
    EXPECT_FALSE(object->ActiveSelf());
    EXPECT_EQ(make(), model);
    EXPECT_EQ(model->SkAnime()->Pose()->m_Color, Color());
    // The skeleton is back at its default skin and clip, while the recorded names checked next are
    // empty, as nobody has asked for a motion yet.
    EXPECT_EQ(model->SkAnime()->Pose()->Skin() + model->SkAnime()->Now()->clip->name, "00_nml00_wait");
    EXPECT_EQ(model->AnimNameNow() + model->AnimNameNext() + model->SkinNow(), "");
    // Checks both speeds in one go: either of them left at 0 would make the product 0.
    EXPECT_EQ(model->GetAnimSpeed() * ModSpine::GetRootAnimSpeed(), 1);
    Frame();
    EXPECT_FALSE(object->GetBelow<SpineEffectEraser>()) << "what the last user asked for";
}

TEST_F(Models, Blink) {
    auto* model = Make();
    // The expected pattern fits 500 to 501 ms open and 200 ms closed. With a look every 0.1 s the
    // closed eyes show in two samples running, not in three, and the first four samples come
    // before any blink.
    model->SetBlinkData({"", "", "", "500", "501", "200"});
    std::string eyes;
    for (int32_t i = 0; i < 18; ++i) {
        Run(0.1f);
        // The slot holds the closed eyes, so a visible slot is written as '-' and a hidden one as
        // 'o'.
        eyes += model->GetSlot("00_clo")->color.a > 0 ? '-' : 'o';
    }
    EXPECT_NE(eyes.find("o--o"), eyes.npos) << eyes;
    EXPECT_EQ(eyes.find("---"), eyes.npos) << eyes;
    EXPECT_EQ(eyes.substr(0, 4), "oooo");
}

// --- Effects and sounds of motions

namespace {
struct ModelEffects : Models {
    void SetUp() override {
        Models::SetUp();
        auto setting = std::make_shared<SpineEffectSetting>();
        for (auto* name : {"short", "long"})
            setting->effect_data_list.push_back({name, TemplateStore::Make(name, [&](SceneObject& root) {
                                                     // "short" sends for 0.1 s and its particles live 0.2
                                                     // s, so it is over after about 0.3 s. "long" goes on
                                                     // sending until something stops it.
                                                     auto data = std::make_shared<ParticleData>();
                                                     data->loop = name == std::string("long");
                                                     data->duration = 0.1f, data->rate = 100;
                                                     data->lifeMin = data->lifeMax = 0.2f;
                                                     root.Add<ParticleSystem>([&](auto& one) { one.m_Data = data; });
                                                 })});
        EffectManager::m_SpineEffectSetting = setting;
        // Makes indices 0 to 92 valid. 90 to 92 get the same template, so the count does not
        // depend on which of them is started.
        EffectManager::m_EffectParam.assign(93, {});
        EffectManager::m_EffectParam[90].m_EffectPrefab = setting->effect_data_list[0].effect;
        for (int32_t i : {91, 92}) EffectManager::m_EffectParam[i] = EffectManager::m_EffectParam[90];
    }
    void TearDown() override {
        // These are static members, so they are cleared here lest later tests find this fixture's
        // templates.
        EffectManager::m_SpineEffectSetting = nullptr;
        EffectManager::m_EffectParam.clear();
        Models::TearDown();
    }
    // An effect of a motion at a time.
    GameParamSpineEff Effect(const std::string& name, const std::string& motion, float time) {
        GameParamSpineEff effect("");
        effect.m_EffName = name, effect.m_MotionName = motion, effect.m_MotionTime = time;
        effect.m_ConnectType = GameParamSpineEff::eConnectType::BONE;
        effect.m_BoneName = "arm";
        effect.m_Scale = effect.m_TimeScale = 1;
        return effect;
    }
    // Each effect carries one SpineEffectEraser somewhere below the model, so counting these
    // counts the effects.
    static size_t Live(ModSpine* model) { return model->Owner()->GetAllBelow<SpineEffectEraser>().size(); }
    // How many live after each of so many frames of 0.05 s.
    static std::string Watch(ModSpine* model, int32_t frames) {
        std::string seen;
        for (; frames > 0; --frames) {
            Run(0.05f);
            // One digit a frame, which holds for up to nine effects at a time.
            seen += static_cast<char>('0' + Live(model));
        }
        return seen;
    }
};
}  // namespace

TEST_F(ModelEffects, StartAtTheirTimeOnceALoop) {
    // The times cover the edges: the very start, a point near the loop's end where the clock may
    // wrap within the step, a time beyond the motion, and an entry of another motion.
    std::vector<GameParamSpineEff> table{Effect("short", "00_wait", 0), Effect("short", "00_wait", 0.97f),
                                         Effect("short", "00_wait", 3),  // it never gets there
                                         Effect("short", "10_atk", 0)};
    auto* model = ModSpine::Create(prefab, false, "", &table);
    Run(0.1f);
    EXPECT_EQ(Live(model), 0u) << "nothing has been asked for";
    model->SetAnimation("10_atk", false, "");
    EXPECT_EQ(Watch(model, 1), "1");
    auto* node = model->Owner()->GetBelow<SpineEffectEraser>()->Owner();
    EXPECT_FLOAT_EQ(node->LocalPosition().x, 10) << "on its bone from the first frame";
    EXPECT_EQ(Watch(model, 12).back(), '0');
    model->SetAnimation("00_wait", true, "");
    EXPECT_EQ(Watch(model, 1), "1") << "at 0";
    EXPECT_EQ(Watch(model, 17).back(), '0');
    EXPECT_NE(Watch(model, 5).find('1'), std::string::npos) << "at the end of the loop";
    // For these 0.65 s no two effects may be alive at the same moment.
    EXPECT_EQ(Watch(model, 13).find('2'), std::string::npos);
    EXPECT_NE(Watch(model, 7).find('1'), std::string::npos) << "and of the next";
    // A model that stands still starts neither the effects of its table nor those asked for
    // directly.
    auto* still = ModSpine::Create(prefab, true, "", &table);
    still->SetAnimation("10_atk", false, "");
    still->SetEffectAddBoneReq(CharactorDrawBase::eBoneEffectType::BLOOD_STASIS_01);
    EXPECT_EQ(Watch(still, 3), "000");
}

TEST_F(ModelEffects, EndWithTheMotionUnlessTheyAreKept) {
    std::vector<GameParamSpineEff> table{Effect("long", "10_atk", 0), Effect("long", "10_atk", 0),
                                         Effect("long", "00_wait", 0)};
    // The first two entries differ only in this list, and one effect outlives the change to
    // 00_wait but not the one to 40_down. So m_KillParam names the motions an effect lives
    // through; with an empty list it ends at the first change.
    table[0].m_KillParam = {"00_wait"};
    table[2].m_StartBeforeMotion = {"10_atk"};
    for (auto& effect : table) effect.m_LoopFg = true;
    auto* model = ModSpine::Create(prefab, false, "", &table);
    model->SetAnimation("10_atk", false, "");
    EXPECT_EQ(Watch(model, 2), "22");
    model->SetAnimation("00_wait", true, "");
    EXPECT_EQ(Watch(model, 2), "11") << "one is kept, and the third does not start after that motion";
    model->SetAnimation("40_down", true, "");
    EXPECT_EQ(Watch(model, 1), "0");
    // While this callback returns true no effect starts; without a callback nothing is held back.
    model->IsEffectDisable = [] { return true; };
    model->SetAnimation("10_atk", false, "");
    EXPECT_EQ(Watch(model, 1), "0");
    model->IsEffectDisable = nullptr;
    // The use type decides too: the same motion starts no effects as BTL_FUKKI and both of them as
    // BTL_ATK_HEAT_F.
    model->SetAnimation("10_atk", false, "", CharactorDrawBase::eAnimUseType::BTL_FUKKI);
    EXPECT_EQ(Watch(model, 1), "0");
    model->SetAnimation("10_atk", false, "", CharactorDrawBase::eAnimUseType::BTL_ATK_HEAT_F);
    EXPECT_EQ(Watch(model, 1), "2");
    // An invisible model loses its running effects by the next frame, even those that loop.
    model->SkAnime()->Pose()->m_Color.a = 0;
    EXPECT_EQ(Watch(model, 1), "0");
}

TEST_F(ModelEffects, AskedForOneByOne) {
    std::vector<GameParamSpineEff> none;
    auto* model = ModSpine::Create(prefab, false, "", &none);
    model->SetEffectAddBoneReq(CharactorDrawBase::eBoneEffectType::BLOOD_STASIS_01);
    model->SetEffectAddBoneReq(90, "body", 0, 1);
    model->SetEffectAddBoneReq(90, "body", 0.09f, 1);
    // The requests start in turn: one lives after the first frame, the second joins in the next
    // although it has no delay, and the third, held back 0.09 s, shows in the fourth.
    EXPECT_EQ(Watch(model, 5), "12233");
    EXPECT_EQ(Watch(model, 12).back(), '0');
}

TEST_F(ModelEffects, WithoutATemplateEndAtOnce) {
    std::vector<GameParamSpineEff> table{Effect("missing", "10_atk", 0)};
    table[0].m_LoopFg = true;
    auto* model = ModSpine::Create(prefab, false, "", &table);
    model->SetAnimation("10_atk", false, "");
    // The effect's object exists for one frame and then goes, although the entry loops; with no
    // particles there is nothing to wait for.
    EXPECT_EQ(Watch(model, 3), "100");
}

TEST_F(ModelEffects, StopSendingAfterTheirLoopTime) {
    std::vector<GameParamSpineEff> table{Effect("long", "10_atk", 0)};
    // Sending ends after 0.2 s, but particles already out live another 0.2 s. So the effect is
    // still there after 5 frames (0.25 s) and gone after 11 (0.55 s).
    table[0].m_LoopTime = 0.2f;
    auto* model = ModSpine::Create(prefab, false, "", &table);
    model->SetAnimation("10_atk", false, "");
    EXPECT_EQ(Watch(model, 5), "11111");
    EXPECT_EQ(Watch(model, 6).back(), '0');
}
