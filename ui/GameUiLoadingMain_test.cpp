#include "ui/GameUiLoadingMain.h"

#include "assets/ComNetFile.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Texture.h"
#include "ui/OverlaysFixture.h"
#include "ui/home/ScreenCover.h"

namespace {
struct Loading : Overlays {
    void SetUp() override {
        Overlays::SetUp();
        overlay = GameUiLoadingMain::Instance();
        Run(5);
    }
    // How many frames it took to go.
    int32_t Finish() {
        for (int32_t i = 0; i < 100; ++i, Run())
            if (overlay->SetLoadingFinish()) return i;
        return -1;
    }
    GameUiLoadingMain* overlay = nullptr;
};
constexpr char SIMPLE[] = "root_c_load_02_cc", WORDS[] = "root_c_load_07_br", PICTURE[] = "root_c_load_06_cc",
               MARK[] = "root_c_load_04";
}  // namespace

TEST_F(Loading, ComesFadesAndGoes) {
    EXPECT_FALSE(Shown(SIMPLE) || Shown(WORDS) || Shown(MARK) || overlay->IsDispLayout());
    EXPECT_TRUE(overlay->SetLoadingFinish());
    overlay->SetLoadingStart();
    EXPECT_TRUE(overlay->IsFading());
    Run();
    EXPECT_TRUE(Shown(SIMPLE) && Shown(WORDS) && overlay->IsFading() && !overlay->IsDispComp());
    Run(20);
    EXPECT_TRUE(overlay->IsDispComp() && !overlay->IsFading());
    overlay->SetLoadingLogoDisp(false);
    Run();
    EXPECT_FALSE(Shown(WORDS));
    overlay->SetLoadingStart();  // dropped: one is shown
    int32_t frames = Finish();
    EXPECT_TRUE(frames > 5 && frames < 30) << frames;
    Run(5);
    EXPECT_FALSE(Shown(SIMPLE) || Shown(WORDS) || overlay->IsDispLayout());

    overlay->SetLoadingStart();
    EXPECT_FALSE(overlay->SetLoadingFinish());
    Run();
    EXPECT_FALSE(Shown(SIMPLE)) << "asked to end before it began";
    EXPECT_TRUE(overlay->SetLoadingFinish());

    overlay->SetLoadingStart(false);
    Run(2);
    EXPECT_TRUE(overlay->IsDispComp()) << "without a fade";
    EXPECT_GT(Finish(), 0);
}

TEST_F(Loading, ClosesForACoverAlsoWhileAnOlderOneGoes) {
    for (int32_t frames : {0, 1, 5, 12}) {  // since the older one was told to go
        overlay->SetLoadingStart(false);
        Run(frames ? 2 : 0);
        overlay->SetLoadingFinish();
        Run(frames);
        ScreenCover cover;
        cover.Set(true);
        EXPECT_FALSE(cover.IsClosed()) << frames;
        for (int32_t i = 0; i < 60 && !cover.IsClosed(); ++i) Run();
        EXPECT_TRUE(cover.IsClosed() && Shown(SIMPLE)) << frames;
        Run(20);
        EXPECT_TRUE(Shown(SIMPLE)) << frames;
        EXPECT_GT(Finish(), 0);
    }
}

TEST_F(Loading, TheConnectingMarkStaysForThreeFrames) {
    overlay->SetAccessDispReq();
    std::string seen;
    for (int32_t i = 0; i < 5; ++i) Run(), seen += Shown(MARK) ? '1' : '0';
    EXPECT_EQ(seen, "11100");
    for (int32_t i = 0; i < 10; ++i) {
        overlay->SetAccessDispReq();
        Run();
        EXPECT_TRUE(Shown(MARK));
    }
}

TEST_F(Loading, ABackgroundIsShownWhenItsPictureIsThere) {
    ServeBundle("res_bg_0000200_set", {{"res_bg_0000200_set.set", Picture({255, 0, 0})}});
    m_Server->AddFault({"/data", "delay 0.1"});
    overlay->SetLoadingBgStart(200);
    Run(3);
    EXPECT_TRUE(overlay->IsDispLayout() && !Shown(PICTURE) && !overlay->IsDispComp());
    ASSERT_TRUE(Wait([] { return Shown(PICTURE) != nullptr; }));
    EXPECT_TRUE(Shown(WORDS));
    auto* image = Shown(PICTURE)->FindBelow("res_bg (ImageView)")->Get<RawImageEx>();
    ASSERT_TRUE(image->Texture() && image->IsEnabled());
    EXPECT_EQ(image->Texture()->Width(), 2);
    EXPECT_EQ(image->UvRect(), (Rect{0, 0, 1, 1}));
    EXPECT_GT(Finish(), 0);
    EXPECT_FALSE(image->Texture()) << "the picture is given up with the screen";

    overlay->SetLoadingBgStart(201);  // there is none
    ASSERT_TRUE(Wait([] { return Shown(PICTURE) != nullptr; }));
    EXPECT_FALSE(image->IsEnabled());
    EXPECT_GT(Finish(), 0);
}

TEST_F(Loading, ASmallGaugeFollowsDownloads) {
    using Scene = GameUpdate::SceneType;
    for (auto [scene, gauge] :
         {std::pair(Scene::HOME, "root_c_load_02_bl"), std::pair(Scene::TITLE, "root_c_load_01_bl")}) {
        GameUpdate::Instance()->SetNowScene(scene);
        Serve("And/" + std::string(gauge), "content");
        m_Server->AddFault({"/data", "delay 0.05"});
        const auto load = [&, name = gauge] {
            return New<ComNetFile>(std::make_shared<StringDownloadFile>(),
                                   m_Server->Url() + "/data/1/Assets/And/" + name, false, true);
        };
        auto net = load();
        overlay->SetLoadingGaugeDisp(true, net);
        Run(2);
        EXPECT_TRUE(Shown(gauge)) << gauge;
        EXPECT_TRUE(Wait([&, name = gauge] { return !Shown(name); })) << gauge;
        EXPECT_EQ(net->GetProgress(), 1);
        overlay->SetLoadingGaugeDisp(true, net);
        Run(2);
        EXPECT_FALSE(Shown(gauge)) << "it is complete already";

        m_Server->AddFault({"/data", "delay 0.05"});
        auto quick = load();
        EXPECT_TRUE(Wait([&] {
            if (quick->GetProgress() >= 1) return true;
            overlay->SetLoadingGaugeDisp(false);
            overlay->SetLoadingGaugeDisp(true, quick);
            return false;
        }));
        overlay->SetLoadingGaugeDisp(true, quick);
        Run(3);
        EXPECT_FALSE(Shown(gauge)) << "it came within the gauge's first frame, and a complete one followed";
    }
}
