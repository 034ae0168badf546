#include "ui/GameUiSpine.h"

#include "data/master/GameParam.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/scene/ResourceStore.h"
#include "engine/skeleton/SkelPlayer.h"
#include "presentation/ModSpine.h"
#include "presentation/SpineDispSetting.h"
#include "presentation/TestModel.h"
#include "ui/GameUiKizunaDialog.h"
#include "ui/OverlaysFixture.h"

namespace {
using Type = GameUiSpine::eCharaAnimeType;
struct Characters : Overlays {
    void SetUp() override {
        Overlays::SetUp();
        ResourceStore::AddMaker(".testmodel",
                                [](const std::string& name, ByteView) { return Asset(MakeTestModel(name)); });
    }
    void ServeModel(const std::string& name) { ServeBundle(name + "_set", {{name + ".testmodel", "-"}}); }
    Ptr<GameUiSpine> Load(Ptr<GameUiSpine> spine, const std::string& name) {
        ServeModel(name);
        spine->InitModelStartAssetbundle(name, name + "_set");
        EXPECT_FALSE(spine->IsReady() || spine->SetActiveFg(true));
        EXPECT_TRUE(Wait([&] { return spine->ContMain(false), spine->IsReady(); }));
        return spine;
    }
    static void Step(GameUiSpine& spine, int32_t frames) {
        for (; frames > 0; --frames) Run(), spine.ContMain();
    }
    static Vec3 Place(GameUiSpine& spine) { return spine.GetModSpineGameObject()->Position(); }
};
}  // namespace

TEST_F(Characters, StandBeforeTheirOwnCamera) {
    auto spine = Load(New<GameUiSpine>(3), "spn1300001");
    auto* camera = ScenePlayer::Find("SpineCamera03");
    ASSERT_TRUE(camera);
    EXPECT_EQ(camera->Position().x, 600);
    EXPECT_EQ(spine->ModelId(), "1300001");
    EXPECT_EQ(spine->GetCurrentAnim(), "00_wait");
    EXPECT_EQ(Place(*spine), Vec3(600, 0, 10));
    spine->SetPos(10, 0, 10);
    EXPECT_EQ(spine->GetPos(), Vec3(10, 0, 10));
    Step(*spine, 1);
    EXPECT_EQ(Place(*spine), Vec3(610, 0, 10));

    spine->MoveSpineAnim({-4, 0, 0}, {2, 0, 0}, 0.5f, true);
    auto alpha = [&] { return spine->GetModSpineGameObject()->Get<SkelPlayer>()->Pose()->m_Color.a; };
    Step(*spine, 1);
    EXPECT_EQ(alpha(), 0);
    EXPECT_EQ(Place(*spine).x, 606);
    Step(*spine, 8);
    EXPECT_NEAR(alpha(), 0.53f, 0.02f);
    Step(*spine, 8);
    EXPECT_EQ(alpha(), 1);
    EXPECT_EQ(Place(*spine).x, 612);

    auto picture = GameUiObject::Create("Layout/samples/root_overlays_layout_root", GameUpdate::eCanvasType::UI);
    auto* image = picture->Root()->GetBelow<RawImageEx>();
    spine->SetLayer(image, false, 0, 300);
    EXPECT_EQ(image->Texture()->Width(), 512);
    int32_t width = 0, height = 0;
    spine->GetResourceSize(width, height);
    EXPECT_EQ(width * 1000 + height, 100200);
    spine->SetRelease();
    EXPECT_FALSE(ScenePlayer::Find("SpineCamera03") || spine->GetModSpineGameObject());
    spine->SetRelease();
    spine->GetResourceSize(width, height);
    EXPECT_EQ(width, 0);
    EXPECT_TRUE(ScenePlayer::Find("SpineCamera03") == nullptr && New<GameUiSpine>(-3) &&
                ScenePlayer::Find("SpineCamera-03"));
}

TEST_F(Characters, PlayTheMotionsOfTheirKind) {
    auto spine = Load(New<GameUiSpine>(RenderTextureMan::TYPE::SOUL_BOARD), "spn1300001");
    EXPECT_EQ(spine->GetModSpineGameObject()->Layer(), 16);
    spine->SetAnimeType(Type::DOWN);
    EXPECT_EQ(spine->GetCurrentAnim(), "40_down");
    for (auto type : {Type::H_WAIT, Type::H_TCH3, Type::NONE}) {  // not in its list
        spine->SetAnimeType(type);
        EXPECT_EQ(spine->GetCurrentAnim(), "40_down") << type;
        EXPECT_FALSE(spine->IsSetNextAnim());
    }
    spine->SetNextAnimeType(Type::WAIT, true);
    EXPECT_TRUE(spine->IsSetNextAnim());
    EXPECT_TRUE(spine->HasMotion("10_atk") && !spine->HasMotion("99_none"));

    auto hostess = Load(New<GameUiSpine>(RenderTextureMan::TYPE::KIZUNA), "spn1200001");
    hostess->SetAnimeType(Type::DOWN);
    EXPECT_EQ(hostess->GetCurrentAnim(), "00_wait");
    hostess->SetAnimeType(Type::H_TCH);
    EXPECT_EQ(hostess->GetCurrentAnim(), "32_tch03");
    hostess->SetAnimeType(Type::H_TCH2);
    EXPECT_EQ(hostess->GetCurrentAnim(), "32_tch03");
    auto brief = Load(New<GameUiSpine>(4), "ab");
    EXPECT_EQ(brief->ModelId(), "");
    brief->SetAnimeType(Type::ATTACK);
    EXPECT_EQ(brief->GetCurrentAnim(), "10_atk");
    for (auto& one : {spine, hostess, brief}) one->SetRelease();
}

TEST_F(Characters, StandAtNamedPlaces) {
    auto setting = std::make_shared<GameSpineSetting>();
    setting->settings = {{"here", GameSpineSetting::ANCHOR::CC, 2, 1, 1, 7, false}};
    SpineDispSetting::Instance()->m_SpineSettings = setting;
    auto spine = Load(New<GameUiSpine>(2), "spn1300001");
    spine->SetDispPos(1300001, "nowhere");
    EXPECT_EQ(spine->GetPos(), Vec3(0, 0, 10));
    spine->SetDispPos(1300001, "here");
    float offx, offy, rotz, scale, speed;
    GameParam::GetSpineParam(offx, offy, rotz, scale, speed, 1300001, 11);
    EXPECT_NEAR(spine->GetPos().x, 2 + offx, 1e-3f);
    EXPECT_NEAR(spine->GetDispPos(1300001, "here").x, 2 + offx, 1e-3f);
    EXPECT_EQ(ScenePlayer::Find("SpineCamera02")->Get<Camera>()->m_Depth, 7);
    spine->SetPos(spine->GetPos() + Vec3(1, 0, 0));
    Screen::SetResolution(750, 750);
    Run();
    EXPECT_LT(spine->GetDispPos(1300001, "here").x, 1.9f) << "a narrow window has less room";
    EXPECT_NEAR(spine->GetPos().x, spine->GetDispPos(1300001, "here").x + 1, 1e-3f) << "as far from there as before";
    EXPECT_NEAR(Place(*spine).x, spine->GetPos().x + 400, 1e-3f) << "also on a screen that no longer steps it";
    Screen::SetResolution(1334, 750);
    Run();
    Vec3 at = GameUiSpine::GetDispPos(5, 6, 3, 0, 1, 1300001, spine->GetModSpineGameObject(), 4);
    EXPECT_NEAR(Place(*spine).x, at.x + 5, 1e-3f);
    EXPECT_NEAR(Place(*spine).z, 4, 1e-3f);
    spine->SetRelease();
}

TEST_F(Characters, WhoseModelIsMissingHoldUpNobody) {
    auto spine = New<GameUiSpine>(2);
    spine->InitModelStartAssetbundle("spn1309999", "spn1309999_set");
    EXPECT_TRUE(Wait([&] { return spine->ContMain(), spine->IsReady(); }));
    spine->SetAnimeType(Type::DOWN);
    spine->SetColor(1, 0, 0);
    EXPECT_FALSE(spine->HasMotion("00_wait"));
    EXPECT_TRUE(spine->GetModSpineGameObject());
    spine->SetRelease();
}

TEST_F(Characters, ShowThatTheirBondHasGrown) {
    auto window = GameUiObject::Create("Layout/mw_kizuna/root_mw_kizuna_layout_root", GameUpdate::eCanvasType::TOP);
    Run(3);
    auto dialog = New<GameUiKizunaDialog>(window, false);
    EXPECT_TRUE(dialog->IsClose());
    auto text = [&](int32_t number) { return window->GetText(number)->Text(); };
    auto level = [&](int32_t number) {  // how many points it takes
        for (int32_t points = 0;; points += 50)
            if (ToInt(GameParam::GetBondLevelPerFromTotalPoint(points)) >= number || points > 100000) return points;
    };
    constexpr int32_t chara = 1;
    struct Row {
        int32_t level;
        bool unlock;
        const char *before, *opens;
    };
    for (auto& row :
         {Row{1, true, "0", ""}, {2, true, "1", "新しい声を聞けるようになりました！"}, {2, false, "1", ""}}) {
        dialog->SetDispDialog(chara, level(row.level), GameUpdate::eCanvasType::TOP, row.unlock);
        EXPECT_EQ(dialog->UnitKizunaLevel(), row.level);
        EXPECT_EQ(text(1), row.before);
        EXPECT_EQ(text(5), row.opens);
    }
    EXPECT_EQ(dialog->RtPos(), RenderTextureMan::Instance()->EnableDrawRect(RenderTextureMan::TYPE::KIZUNA));
    auto tap = [&] { dialog->CallBackBtnLayout(nullptr, {eUiBtnType::Scr, 0}); };
    tap();
    for (int32_t i = 0; i < 4; ++i) dialog->ContUpdate(), Run();
    EXPECT_FALSE(dialog->IsClose()) << "not during its animations";
    tap();
    dialog->ContUpdate();
    EXPECT_TRUE(dialog->IsClose());
    dialog->SetRelease();
}
