/*
 * Tests battle cards, models moved by an animator, and cut scenes by stepping frames of known
 * length. The Cards fixture installs an effect setting with one frame called "plain", which
 * ModCard looks up through EffectManager. That setting and the root speed of ModSpine are shared
 * statics, so the fixture sets both and the tests put back what they change.
 */
#include "presentation/ModCard.h"

#include "assets/AssetsTest.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Animator.h"
#include "presentation/CutScenePlayPrefab.h"
#include "presentation/EffectManager.h"
#include "presentation/ModSpine.h"
#include "presentation/Model.h"
#include "presentation/TestModel.h"

namespace {
struct Cards : AssetsTest {
    Cards() {
        ModSpine::SetRootAnimSpeed(1);
        auto setting = std::make_shared<SpineEffectSetting>();
        auto make = [](const char* name, auto build) { return TemplateStore::Make(name, build); };
        // The two parts bear the names that ModCard searches for when it sets picture and border,
        // and each needs a material to receive its texture.
        auto* frame = make("frame", [](SceneObject& root) {
            for (auto* part : {"c_chara", "c_frame"})
                SceneObject::Create(part, &root)->Add<MeshRenderer>([](MeshRenderer& renderer) {
                    renderer.m_SharedMaterials = {std::make_shared<Material>()};
                });
        });
        auto* mark = make("mark", [](SceneObject&) {});
        // Type 0 gets the white texture and type 1 the error texture; the same empty mark serves
        // as all three marks.
        setting->frame_data_list = {{"plain", frame, mark, mark, mark, {Texture::White(), Texture::Error()}}};
        EffectManager::m_SpineEffectSetting = setting;
    }
    ~Cards() override { EffectManager::m_SpineEffectSetting = nullptr; }
    static TexturePtr PictureOf(ModCard* card, const char* part) {
        return card->Owner()->FindBelow(part)->Get<Renderer>()->FirstMaterial()->MainTexture();
    }
};
}  // namespace

TEST_F(Cards, LoadAndTryAgainAfterAFailure) {
    auto load = [](const std::string& name) { return ModCard::CreateFromAssetbundle(name, name); };
    ImageData white{2, 2, std::vector<Color32>(4)};
    // The card is a bundle packed within the served one. The line break after "plain" must not end
    // up in the frame's name.
    const Bytes parts = AssetBundle::Pack({{"card.png", EncodePng(white)}, {"frame.txt", ByteView("plain\n")}});
    ServeBundle("crd0000001", {{"crd0000001.card", parts}});
    ServeBundle("crd0000002", {{"other.txt", ByteView("x")}});
    // Both first calls return none, as a load has only been started; the missing card is noticed
    // later, through the log.
    EXPECT_FALSE(load("crd0000002"));
    EXPECT_FALSE(load("crd0000001"));
    std::shared_ptr<const BtlCardAsset> card;
    EXPECT_TRUE(Run([&] { return (card = load("crd0000001")) != nullptr; })) << "another's failure does not stop it";
    EXPECT_EQ(card->frame_mdl, "plain");
    EXPECT_TRUE(Run([&] { return log.Has("no battle card crd0000002"); }));
}

TEST_F(Cards, FloatAttackAndSwing) {
    auto* prefab = MakeTestModel("spn");
    auto* figure = ModSpine::Create(prefab, true);
    auto asset = std::make_shared<BtlCardAsset>(BtlCardAsset{Texture::Error(), "plain", {}});
    auto* card = ModCard::Create(asset, nullptr, 1, {1, 2, 3}, {}, figure);
    EXPECT_EQ(PictureOf(card, "c_chara"), Texture::Error());
    EXPECT_EQ(PictureOf(card, "c_frame"), Texture::Error());
    card->SetTarget(true);
    card->SetColor(1, 1, 1);
    Frame(0.05);
    // Child 0 is the frame and 1 the attack mark, so 2 is the selection mark.
    auto* mark = card->Owner()->Child(2);
    // The card's alpha starts at 0, and selection needs 1.
    EXPECT_FALSE(mark->ActiveSelf()) << "it cannot be seen yet";
    card->SetAlpha(1);
    card->Enter();
    Frame(0.05);
    // The first frame after Enter still uses the start offset: 2 - 2 = 0, give or take the sway of
    // 0.07.
    EXPECT_LT(card->Owner()->Position().y, 0.5f);
    EXPECT_FALSE(mark->ActiveSelf()) << "it still rises";
    // Ten frames in all make 0.5 s, more than the 0.4 s of the rise, so only the sway is left in
    // the height.
    for (int32_t i = 0; i < 9; ++i) Frame(0.05);
    EXPECT_TRUE(mark->ActiveSelf());
    EXPECT_NEAR(card->Owner()->Position().y, 2, 0.08f);

    card->SetAnimation("10_atk", false, "");
    card->SetNextAnimation("00_wait", true, "");
    Frame(0.05);
    Frame(0.05);
    card->SetLocalScale({1, 1, 1});
    // The second frame computes 0.6 * sin(0.4 * PI) = 0.57, and the scale is about 1.57.
    EXPECT_GT(card->LocalScale().x, 1.3f);
    Frame(0.1);
    EXPECT_TRUE(figure->Owner()->ActiveSelf());
    EXPECT_GT(figure->SkAnime()->Pose()->m_Color.a, 0);
    // Another 1.25 s passes both the 0.8 s after which the next motion starts and the second for
    // which the character is shown.
    for (int32_t i = 0; i < 25; ++i) Frame(0.05);
    EXPECT_FALSE(figure->Owner()->ActiveSelf());
    EXPECT_EQ(card->AnimNameNow(), "00_wait");
    card->SetLocalScale({1, 1, 1});
    EXPECT_EQ(card->LocalScale().x, 1);

    // Stops the sway, so that the position changes by the turn alone. The wider tolerance for y
    // covers the last step of the sway, which is only drawn now.
    ModSpine::SetRootAnimSpeed(0);
    card->SetBoneAddRotBase(90);
    Vec3 before = card->Owner()->Position();
    Frame(0.05);
    EXPECT_NEAR(card->Owner()->Position().x, 1 - 3, 1e-4f);
    EXPECT_NEAR(card->Owner()->Position().y, before.y - 3, 0.03f);
    EXPECT_NEAR(card->Owner()->Rotation().EulerDegrees().z, 90, 1e-2f);
    ModSpine::SetRootAnimSpeed(1);
}

// --- Models that an animator moves

TEST_F(Cards, AnimatorsGetTheirValuesOnce) {
    auto data = std::make_shared<AnimatorData>();
    data->clips = {{"a", 1, true, {}, {}}, {"b", 1, true, {}, {}}};
    data->states = {{"a", "a", 1}, {"b", "b", 1}};
    data->changes = {{"a", "b", "go", "trigger", 0, 0}, {"b", "a", "rate", "above", 2, 0}};
    auto* prefab =
        TemplateStore::Make("stage", [&](SceneObject& root) { root.Add<Animator>([&](auto& a) { a.m_Data = data; }); });
    EXPECT_FALSE(Model::Create(nullptr));
    auto* model = Model::Create(prefab, "stage");
    auto* animator = model->Get<Animator>();
    // Must be harmless: the trigger would otherwise lead to "b", but the next check still finds
    // "a".
    model->ModMotion()->SetParamFlag(0, true);  // no list yet
    model->ModMotion()->InitParamList({"go", "rate"});
    Frame();
    EXPECT_EQ(animator->CurrentState(), Animator::Hash("a"));
    model->ModMotion()->SetParamFlag(0, false);
    Frames(2);
    EXPECT_EQ(animator->CurrentState(), Animator::Hash("b")) << "a trigger fires whatever its flag";
    // Two values before one frame: the later 3 lies above the limit of 2 and leads back to "a"; 1
    // would not.
    model->ModMotion()->SetParamFlag(1, 1.0f);
    model->ModMotion()->SetParamFlag(1, 3.0f);
    Frames(2);
    EXPECT_EQ(animator->CurrentState(), Animator::Hash("a"));
    // A Ref, unlike the plain pointer, turns empty when the model is deleted, so it can be checked
    // afterwards.
    Ref<Model> held = model;
    Model::Delete(model);
    EXPECT_FALSE(held);
}

// --- Cuts of cut scenes

TEST_F(Cards, CutsFadeAndEnd) {
    auto* common = SceneObject::Create("common");
    auto* fade = SceneObject::CreateRect("fade", common)->Add<RawImageEx>();
    auto data = std::make_shared<AnimatorData>();
    // The track switches the "sound" child off and on twice within the 4 seconds of the clip.
    data->clips = {{"cut", 4, false, {{"sound", "active", true, {{0, 0}, {1, 1}, {2, 0}, {3, 1}}}}, {}}};
    data->states = {{"cut", "cut", 1}};
    auto* prefab = TemplateStore::Make("cut", [&](SceneObject& root) {
        SceneObject::Create("sound", &root)->Add<CutSceneSound>([](auto& s) {
            s.cueSheet = "talk_sp_vo_1", s.cueName = "a";
        });
        root.Add<Animator>([&](auto& a) { a.m_Data = data; });
    });
    auto* player = SceneObject::Create("player")->Add<CutScenePlayPrefab>();
    EXPECT_TRUE(player->IsPlayEnd());
    // 1 and 2 are the seconds of fading at the start and the end, as the alphas below show.
    player->PreLoad(prefab, common, 1, 2, "", "");
    EXPECT_FALSE(player->Owner()->ActiveSelf());
    EXPECT_EQ(player->total_time, 4);
    ASSERT_EQ(player->sound_list.size(), 1u);
    EXPECT_TRUE(player->IsReady());
    player->Play();
    std::string alphas;
    for (int32_t i = 0; i < 8; ++i) {
        EXPECT_FALSE(player->IsPlayEnd());
        Frame(0.5);
        alphas += std::to_string(int(fade->Color().a * 100 + 0.5f)) + " ";
    }
    // Taken at 0, 0.5, 1 s and so on: clear after the first second, and rising again from 2 s
    // towards the end at 4 s.
    EXPECT_EQ(alphas, "100 50 0 0 0 25 50 75 ");
    // Eight frames of 0.5 s fill the clip, and the loop has checked that it did not end earlier.
    EXPECT_TRUE(player->IsPlayEnd());
    auto* still = SceneObject::Create("player")->Add<CutScenePlayPrefab>();
    still->PreLoad(MakeTestModel("still"), nullptr, 0, 0, "", "");
    still->Play();
    EXPECT_TRUE(still->IsPlayEnd()) << "nothing moves it";
}
