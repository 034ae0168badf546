#include "assets/ComAssetBundle.h"
#include "ui/GameUiInstallMain.h"

#include "engine/canvas/CanvasImage.h"
#include "ui/OverlaysFixture.h"

namespace {
struct PictureBook : Overlays {
    void ServePictures(int32_t count) {
        std::vector<std::vector<uint8_t>> pictures;
        std::vector<AssetBundle::Entry> entries;
        for (int32_t i = 0; i < count; ++i) pictures.push_back(EncodePng({i + 1, 1, std::vector<Color32>(i + 1)}));
        for (int32_t i = 0; i < count; ++i) entries.push_back({std::to_string(i) + ".png", pictures[i]});
        Bytes spots = AssetBundle::Pack(entries);
        ServeBundle("res_spot_set", {{"ResSpotSetting.spots", spots}});
    }
    void Open(bool stop) {
        book = New<GameUiInstallMain>();
        book->m_StopButtonFg = true;
        ASSERT_TRUE(Wait([&] { return book->ContLoadMain(stop); }));
        EXPECT_FALSE(book->StopButtonFg());
        Run(15);
    }
    static void Tap(const std::string& button) {
        auto* object = ScenePlayer::Find(button);
        ASSERT_TRUE(object) << button;
        object->Get<UiButtonAnimeBase>()->OnDown();
        Run(6);
        object->Get<UiButtonAnimeBase>()->OnClick();
        Run(15);
    }
    // Which picture is shown, by its width.
    static int32_t Page() {
        return Shown("root_c_load_03_cc")->FindBelow("res_spot (ImageView)")->Get<RawImageEx>()->Texture()->Width() - 1;
    }
    static std::string Counter() {
        return Shown("root_c_load_03_bl")->FindBelow("count (TextView)")->Get<CanvasText>()->Text();
    }
    Ptr<GameUiInstallMain> book;
};
constexpr char LEFT[] = "con_btn_01 (AbsoluteLayout)", RIGHT[] = "con_btn_02 (AbsoluteLayout)",
               STOP[] = "con_btn_00 (AbsoluteLayout)";
}  // namespace

TEST_F(PictureBook, IsPagedRoundAndStopped) {
    ServePictures(7);
    Open(true);
    EXPECT_EQ(Page(), 0);
    Tap(LEFT);
    EXPECT_EQ(Page(), 6);
    Tap(RIGHT);
    EXPECT_EQ(Page(), 0);
    Tap(RIGHT);
    EXPECT_EQ(Page(), 1);
    book->ContMain();
    EXPECT_EQ(Counter(), "/");
    book->SetDownloadText("12", "40");
    book->ContMain();
    EXPECT_EQ(Counter(), "12/40");
    EXPECT_FALSE(book->StopButtonFg());
    Tap(STOP);
    EXPECT_TRUE(book->StopButtonFg());
    book->SetStopButtonFg(false);
    Input::AddBack();
    Run();
    book->ContMain();
    EXPECT_TRUE(book->StopButtonFg());
    book->SetRelease();
    EXPECT_FALSE(Shown("root_c_load_03_cc") || ComAssetBundle::IsBundleChache("res_spot_set"));
    book->SetRelease();
}

TEST_F(PictureBook, TakesFewerPicturesOrNone) {
    for (int32_t count : {3, 0}) {
        if (count)
            ServePictures(count);
        else
            ServeBundle("res_spot_set", {});
        Open(false);
        EXPECT_FALSE(ScenePlayer::Find(STOP)) << "nobody can stop it";
        Tap(LEFT);
        int32_t left = Page();
        Tap(RIGHT);
        if (count) {
            EXPECT_EQ(left, count - 1);
            EXPECT_EQ(Page(), 0);
        }
        book->SetRelease();
        Run(2);
        ComAssetBundle::SetAssetBundleCleanCacheAll();
    }
}
