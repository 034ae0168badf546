#include "presentation/EffectManager.h"

#include "assets/AssetsTest.h"
#include "engine/device/Device.h"
#include "engine/render/Animator.h"

namespace {
constexpr char SPARKS[] = R"({"particles": {"texture": "dot", "system": {"loop": false, "duration": 0.1, "rate": 100,
    "lifeMin": 0.3, "lifeMax": 0.3}}, "children": [{"name": "c_frame", "picture": {"texture": "dot"}}]})";
constexpr char TURNING[] = R"({"animator": {"clips": [{"name": "turn", "length": 0.5, "loop": true}],
    "states": [{"name": "turn", "clip": "turn"}]}})";

struct Effects : AssetsTest {
    Effects() {
        EffectManager::mApplicationIsQuitting = false;
        EffectManager::SetEffectParamRestart();
        EffectManager::m_EffectSpeed = 1;
        ImageData white{2, 2, std::vector<Color32>(4)};
        const Bytes dot = EncodePng(white);
        const Bytes general =
            AssetBundle::Pack({{"dot.png", dot}, {"ef_sparks.txt", SPARKS}, {"ef_turning.txt", TURNING}});
        const Bytes models =
            AssetBundle::Pack({{"dot.png", dot},
                               {"ef_a.txt", SPARKS},
                               {"ef_b.txt", TURNING},
                               {"frames.csv", "boss,ef_a,ef_a,ef_b,ef_b,dot,dot\nplain,ef_b,ef_a,ef_a,ef_a\n"}});
        ServeBundle("other_eff_set", {{"BundleEffectList.effects", general}});
        ServeBundle("spn_eff_set", {{"SpineEffect.effects", models}});
        EffectManager::m_EffectParam = {{0, "Effect/ef_sparks", false, {}},
                                        {1, "Effect/ef_turning", false, {}},
                                        {2, "Effect/ef_unknown", false, {}}};
        EXPECT_FALSE(EffectManager::InitEffectParamAll());
        EXPECT_TRUE(Run([] { return EffectManager::InitEffectParamAll(); }));
    }
    ~Effects() override {
        EffectManager::m_EffectParam.clear();
        EffectManager::m_OtherEffectSetting = nullptr;
        EffectManager::m_SpineEffectSetting = nullptr;
    }
    static size_t Live() { return EffectManager::Instance()->ObjectList().size(); }
};
}  // namespace

TEST_F(Effects, GoWhenTheyHaveFinished) {
    EXPECT_FALSE(EffectManager::SetEffectReq(2, {}));
    EXPECT_FALSE(EffectManager::SetEffectReq(99, {}));
    EXPECT_FALSE(EffectManager::SetEffectReqOnCanvas(-1, 0, 0));
    auto sparks = EffectManager::SetEffectReq(0, {1, 2, 3}, Quat::RotZ(90), 2, true);
    ASSERT_TRUE(sparks);
    EXPECT_EQ(sparks->m_ObjEffect->Position(), Vec3(1, 2, 3));
    EXPECT_EQ(sparks->m_ObjEffect->Child(0)->Layer(), 9);
    EXPECT_EQ(sparks->m_ObjEffect->Get<Renderer>()->m_SortingLayer, eSortingLayer::EFFECT_LOW);
    auto turning = EffectManager::SetEffectReqCanvas(1, 667, 375, EffectManager::eEffectLayer::SPINE_UNDER);
    auto hidden = EffectManager::SetEffectReqOnFade(0, 0, 0);
    hidden->SetForcedDispClearReq(true);
    int32_t finished = 0;
    for (auto* effect : {&sparks, &turning, &hidden}) (*effect)->onFinished.Add([&](EffectObject*) { ++finished; });
    Frames(20);
    EXPECT_EQ(finished, 1) << "the sparks";
    EXPECT_FALSE(sparks->ChkObjNotNull());
    EXPECT_EQ(Live(), 2u);
    turning->SetEraseReq();
    hidden->SetEraseReq();
    Frame();
    EXPECT_EQ(Live(), 0u);
    EXPECT_EQ(finished, 1) << "what plays is cut off";
}

TEST_F(Effects, KeepTheirSpeedAndOutliveTheirScene) {
    auto turning = EffectManager::SetEffectReqSpine(1, {});
    auto* animator = turning->m_ObjEffect->Get<Animator>();
    turning->SetPlaySpeed(0, nullptr);
    EXPECT_EQ(animator->m_Speed, 0);
    EffectManager::SetEffectSpeed(3);
    turning->SetPlaySpeed(0.5f);
    Frame();
    EXPECT_EQ(animator->m_Speed, 1.5f);
    EffectManager::SetForcedDispClearAllReq(true);
    EXPECT_FALSE(turning->m_ObjEffect->ActiveSelf());
    EffectManager::SetForcedDispClearAllReq(false);
    EXPECT_TRUE(turning->m_ObjEffect->ActiveSelf());
    ScenePlayer::Find("EffectRoot")->Destroy();  // as with a scene
    Frame();
    EXPECT_EQ(Live(), 0u);
    EXPECT_TRUE(EffectManager::SetEffectReq(0, {}));
    EffectManager::SetEffectDeleteAll();
    EXPECT_EQ(Live(), 0u);
}

TEST_F(Effects, AreFoundByName) {
    EXPECT_EQ(EffectManager::GetEffectNoFromEffectName("turning"), 1);
    EXPECT_EQ(EffectManager::GetEffectNoFromEffectName("x"), -1);
    EXPECT_TRUE(EffectManager::GetSpineEffectPrefab("ef_a"));
    EXPECT_FALSE(EffectManager::GetSpineEffectPrefab("a"));
    EXPECT_EQ(EffectManager::GetFrameData("plain").frame.Get(), EffectManager::GetSpineEffectPrefab("ef_b"));
    EXPECT_EQ(EffectManager::GetFrameData("?").attribute_texture.size(), 2u) << "the first";
    EffectManager::SetEffectParamRestart();
    EXPECT_FALSE(EffectManager::InitEffectParamAll());
    EffectManager::m_SpineEffectSetting = nullptr;
    EXPECT_FALSE(EffectManager::GetFrameData("plain").frame);
    EXPECT_TRUE(Run([] { return EffectManager::InitEffectParamAll(); }));
    EffectManager::SetEffectParamRestart();  // with the bundles still there
    EXPECT_TRUE(Run([] { return EffectManager::InitEffectParamAll(); }));
    EXPECT_TRUE(EffectManager::GetSpineEffectPrefab("ef_a") && EffectManager::GetEffectObject(0));
}

TEST(EffectPlaces, FollowTheScreensShape) {
    struct {
        int32_t width, height;
        Vec2 canvas;
        Vec3 place;
    } const cases[] = {
        {1334, 750, {667, 375}, {0, 0, 10}},
        {1600, 900, {0, 0}, {-10.2051f, 5.6625f, 10}},
        {1600, 900, {1334, 750}, {10.2051f, -5.6625f, 10}},
        {1024, 768, {667, 374}, {0, 0, 12.8f}},
        {1024, 768, {0, 0}, {-9.8049f, 5.4978f, 12.8f}},
        {2340, 1080, {667, 375}, {0, 0, 9.3984f}},
    };
    for (auto& [width, height, canvas, place] : cases) {
        Screen::SetResolution(width, height);
        Vec3 found;
        EffectManager::ConvFromCanvasToEffectPos(found.x, found.y, found.z, canvas.x, canvas.y);
        EXPECT_LT((found - place).Length(), 0.03f)
            << width << "x" << height << " " << found.x << " " << found.y << " " << found.z;
    }
    Screen::SetResolution(1334, 750);
}
