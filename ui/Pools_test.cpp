#include <gtest/gtest.h>

#include "engine/canvas/CanvasRect.h"
#include "engine/render/Texture.h"
#include "engine/scene/Asset.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/scene/TemplateStore.h"
#include "framework/sys/SystemManager.h"
#include "ui/GameObjectPool.h"
#include "ui/ImageAs.h"
#include "ui/SpinePool.h"

struct SpinePoolTest : testing::Test {
    using eCategory = SpinePool::eCategory;
    void SetUp() override { SpinePool::Create(); }
    void TearDown() override { ScenePlayer::Reset(); }
    static void Ask(const std::string& name) { SpinePool::Instance()->m_prefabList.push_back({name, name, {}, 0}); }
    static void Arrive(const std::string& name, const Asset& asset) {
        SpinePool::Instance()->Loaded(name, name, asset);
    }
    static SceneObject* Template(const std::string& name) {
        Ask(name);
        auto* asset = TemplateStore::Make(name, [](SceneObject&) {});
        Arrive(name, asset);
        asset->Destroy();
        return SpinePool::Prefab::Get(name, name);
    }
    static std::string Names() {
        std::string names;
        for (auto& entry : SpinePool::Instance()->m_prefabList) names += entry.name;
        return names;
    }
    static int32_t InUse(SceneObject* prefab) { return SpinePool::Instance()->Find(prefab)->refCount; }
    static SceneObject* Use(SceneObject* prefab, eCategory category = eCategory::Scene) {
        auto* parked = SpinePool::SpineObj::Pop(category, prefab);
        return parked ? parked : prefab->Clone();
    }
};

TEST_F(SpinePoolTest, InstancesComeBackInTheirCategory) {
    auto *a = Template("a"), *b = Template("b");
    ASSERT_TRUE(a && b && !a->ActiveSelf());
    EXPECT_EQ(a->Name(), "a");
    auto* one = Use(a);
    EXPECT_EQ(InUse(a), 1);
    SpinePool::SpineObj::Push(eCategory::Scene, a, one);
    SpinePool::SpineObj::Push(eCategory::Scene, a, one);
    EXPECT_EQ(InUse(a), 0) << "given back twice, counted once";
    EXPECT_FALSE(one->ActiveInHierarchy());
    EXPECT_FALSE(SpinePool::SpineObj::Pop(eCategory::Scene, b));
    EXPECT_FALSE(SpinePool::SpineObj::Pop(eCategory::Battle, a));
    EXPECT_EQ(SpinePool::SpineObj::Pop(eCategory::Scene, a), one);
    EXPECT_TRUE(one->ActiveSelf());
    SpinePool::SpineObj::Push(eCategory::Battle, a, one);
    Ref<SceneObject> held = one;
    SpinePool::SpineObj::Release(eCategory::Scene);
    EXPECT_TRUE(held);
    SpinePool::SpineObj::Release(eCategory::Battle);
    EXPECT_FALSE(held);

    LogCapture log;
    Ref<SceneObject> stranger = SceneObject::Create("stranger");
    SpinePool::SpineObj::Push(eCategory::Scene, SceneObject::Create("unknown"), stranger);
    EXPECT_FALSE(stranger);
    EXPECT_TRUE(log.Has("stranger"));
}

TEST_F(SpinePoolTest, OnlySoManyAreKept) {
    SpinePool::Prefab::SetRegulateParam(4, 2);
    auto *a = Template("a"), *b = Template("b");
    Template("c"), Template("d");
    Ref<SceneObject> parked[3];
    for (auto& one : parked) one = Use(b);
    Use(a);
    for (auto& one : parked) SpinePool::SpineObj::Push(eCategory::Scene, b, one);
    EXPECT_TRUE(!parked[0] && parked[1] && parked[2]) << "the oldest one went";
    SpinePool::Prefab::Get("c", "c");
    SpinePool::Prefab::Regulate();
    EXPECT_EQ(Names(), "adc") << "b was not in use and the least recently asked for";
    EXPECT_TRUE(!parked[1] && !parked[2]);
    SpinePool::Prefab::SetRegulateParam(1, -5);
    SpinePool::Prefab::Regulate();
    EXPECT_EQ(Names(), "a") << "a model of it is in use";
    SpinePool::ReleaseAll();
    EXPECT_EQ(Names(), "");
}

TEST_F(SpinePoolTest, AFailedLoadIsTriedAgain) {
    LogCapture log;
    Ask("gone");
    Arrive("gone", nullptr);
    EXPECT_EQ(Names(), "") << "the next request loads anew";
    EXPECT_TRUE(log.Has("gone"));
}

TEST(CellPool, EndsWhatABattleDoesNotBear) {
    using PoolKey = GameObjectPool::PoolKey;
    auto* pool = SceneObject::Create("pool")->Add<GameObjectPool>();
    Ref<SceneObject> heavy = SceneObject::Create("heavy"), light = SceneObject::Create("light");
    std::string ended;
    auto note = [&](SceneObject* object) { ended += object->Name(); };
    pool->Pool(PoolKey::CardItem, {heavy, nullptr}, note, true);
    pool->Pool(PoolKey::CardItem, light, note);
    pool->Pool(
        PoolKey::CardItem, light, [&](SceneObject*) { ended += "again"; }, true);
    EXPECT_EQ(heavy->Parent(), pool->Owner());
    EXPECT_FALSE(heavy->ActiveSelf());
    EXPECT_EQ(pool->GetPoolObjects(PoolKey::CardItem), (std::vector<SceneObject*>{heavy, light}));
    EXPECT_FALSE(pool->GetPoolObjects(PoolKey::CardEquip));
    pool->ReleaseGotoBattle();
    EXPECT_EQ(ended, "heavy");
    EXPECT_EQ(pool->GetPoolObjects(PoolKey::CardItem), (std::vector<SceneObject*>{nullptr, light}));
    pool->Release(PoolKey::CardEquip);
    pool->ReleaseAll();
    EXPECT_EQ(ended, "heavylight");
    EXPECT_FALSE(light || pool->GetPoolObjects(PoolKey::CardItem));
    ScenePlayer::Reset();
}

TEST(OwnGraphics, TwoSpritesAndAPin) {
    auto* object = SceneObject::CreateRect("image");
    auto sprite = [](Rect rect) {
        return std::make_shared<Sprite>(Sprite{"", std::make_shared<Texture>(10, 10), rect, {}});
    };
    auto* image = object->Add<ImageAs>();
    image->SpriteRgb = sprite({0, 0, 5, 5});
    EXPECT_EQ(image->Mesh().m_Vertices[2].uv, (Vec2{0.5f, 0.5f}));
    EXPECT_EQ(image->Mesh().m_Vertices[2].uv2, Vec2());
    image->SpriteAlpha = sprite({5, 5, 5, 5});
    image->MarkDirty();
    for (auto& vertex : image->Mesh().m_Vertices) EXPECT_EQ(vertex.uv2, (vertex.uv + Vec2{0.5f, 0.5f}));
    EXPECT_EQ(image->Mesh().m_Vertices[0].uv, Vec2()) << "lower left";

    auto* place = SceneObject::CreateRect("pin");
    auto* pin = place->Add<PinLayout>();
    pin->SetColor({1, 0.5f, 0.3f, 2});
    place->GetRect()->SetAnchoredPosition({100, -50});
    place->SetLocalScale(2);
    pin->SetTargetPosition({-367, 275});
    auto& corners = pin->Mesh().m_Vertices;
    ASSERT_EQ(corners.size(), 8u);
    EXPECT_EQ(corners[0].position, (Vec2{100, -25}));
    EXPECT_EQ(corners[3].position, (Vec2{0, -50}));
    EXPECT_EQ(corners[4].color, Color32(255, 128, 76, 255));
    EXPECT_FALSE(pin->HitTest({}));
    place->SetLocalScale({0, 1, 1});
    EXPECT_TRUE(pin->Mesh().m_Vertices.empty());
    ScenePlayer::Reset();
}
