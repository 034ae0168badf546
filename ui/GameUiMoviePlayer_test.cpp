#include "ui/GameUiMoviePlayer.h"

#include "assets/CriDataMan.h"
#include "data/player/GameOption.h"
#include "engine/base/Codec.h"
#include "engine/canvas/Canvas.h"
#include "engine/sound/FilmFile.h"
#include "engine/sound/MovieImage.h"
#include "engine/sound/Synth.h"
#include "ui/OverlaysFixture.h"

namespace {
struct Movies : Overlays {
    void SetUp() override {
        Overlays::SetUp();
        player = GameUiMoviePlayer::Instance();
        layer = ScenePlayer::Find("MovieImageLayer");
        // A second of grey pictures, and a file that is no movie.
        const Bytes film = FilmFile{.width = 16, .height = 16, .perSecond = 10, .frames = 10}.Make([](int32_t) {
            return ImageData{16, 16, std::vector<Color32>(256, Color32(128, 128, 128, 255))};
        });
        const std::string movie(ByteView(film).Text());
        Serve("cri/cut.usm", movie);
        Serve("cri/text.usm", "text");
        std::string list;
        for (auto& [name, bytes] : {std::pair<std::string, std::string>("cut.usm", movie), {"text.usm", "text"}})
            list += name + "," + ToHex(Md5(bytes)) + "," + std::to_string(bytes.size()) + "\n";
        list += "gone.usm," + ToHex(Md5("gone")) + ",4\n";
        Serve("cri/cri_list.csv", list);
        CriDataMan::DownloadStart();
        ASSERT_TRUE(Wait([] { return CriDataMan::IsIdle(); }));
    }
    bool Plays() { return player->ChkMoviePlayerPlay(); }
    MovieImage& Movie() { return *layer->Get<MovieImage>(); }
    GameUiMoviePlayer* player = nullptr;
    Ref<SceneObject> layer;
};
}  // namespace

// A film of our own: its cues come in the order of their times, and its sound lies in the same file.
TEST_F(Movies, TellTheirCues) {
    const std::vector<float> noise(48000, 0.1f);
    const FilmFile film{.width = 16,
                        .height = 16,
                        .perSecond = 10,
                        .frames = 5,
                        .cues = {{0.3, "later 2"}, {0, "setting 3,500"}},
                        .sound = Synth::Encode(noise, 2, 32000)};
    const Bytes file = film.Make([](int32_t frame) {
        return ImageData{16, 16, std::vector<Color32>(256, Color32(uint8_t(40 * frame), 0, 0, 255))};
    });
    const std::string path = folder + "/film.usm";
    ASSERT_TRUE(WriteFile(path, file));
    const SoundDataPtr sound = SoundData::Load(path);
    while (!sound->IsReady()) std::this_thread::yield();
    EXPECT_NEAR(sound->Seconds(), 0.5, 0.1);
    std::vector<std::pair<std::string, double>> told;
    Movie().m_CuePoint.Add([&](const std::string& cue) { told.emplace_back(cue, Movie().Time()); });
    ASSERT_TRUE(Movie().Open(path));
    Movie().Play();
    ASSERT_TRUE(Wait([&] { return !Movie().IsPlaying(); }));
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told[0].first, "setting 3,500");
    EXPECT_EQ(told[1].first, "later 2");
    EXPECT_NEAR(told[1].second, 0.3, 0.05);
}

TEST_F(Movies, AreFetchedPlayedAndPaused) {
    GameOption::m_VolSe = 40;
    player->SetMoviePlayerStart("cut.usm");
    EXPECT_TRUE(Plays()) << "from the request on";
    ASSERT_TRUE(Wait([&] { return Movie().IsPlaying(); }));
    EXPECT_FLOAT_EQ(Movie().m_Volume, 0.4f);
    const Vec2 film = layer->GetRect()->Size(), canvas = layer->Parent()->GetRect()->Size();
    EXPECT_TRUE(film.x > canvas.x - 1 && film.y > canvas.y - 1) << "it covers the canvas";
    Run(6);
    player->SetMoviePlayerPause();
    double at = Movie().Time();
    EXPECT_GT(at, 0.1);
    Run(10);
    EXPECT_TRUE(Plays());
    EXPECT_EQ(Movie().Time(), at);
    player->SetMoviePlayerRestart();
    Run(5);
    EXPECT_GT(Movie().Time(), at);
    EXPECT_TRUE(Wait([&] { return !Plays(); }));

    EXPECT_TRUE(player->SetMoviePlayerDownload("cut.usm"));
    player->SetMoviePlayerStart("cut.usm");
    EXPECT_TRUE(Movie().IsPlaying()) << "at once: it is installed";
    player->SetMoviePlayerStop();
    EXPECT_FALSE(Plays());
}

TEST_F(Movies, EndWhereNothingCanBePlayed) {
    player->SetMoviePlayerStart("cut.usm");
    player->SetMoviePlayerStop();
    EXPECT_TRUE(Wait([&] { return player->SetMoviePlayerDownload("cut.usm"); }));
    Run(5);
    EXPECT_FALSE(Plays()) << "stopped before it came";
    for (auto* name : {"unknown.usm", "text.usm", "../cut.usm"}) {
        player->SetMoviePlayerStart(name);
        EXPECT_TRUE(Wait([&] { return !Plays(); })) << name;
    }
    EXPECT_FALSE(player->SetMoviePlayerDownload("text.usm")) << "it comes anew";
    // The server lists one that it does not have: the player is asked, and the error page drops the request.
    player->SetMoviePlayerStart("gone.usm");
    EXPECT_TRUE(Wait([] { return Service().GetDialogOpen(); }));
    EXPECT_TRUE(Plays());
    player->ForgetRequests();
    CriDataMan::DownloadAllBreak();
    EXPECT_FALSE(Plays());
    int32_t all, rest;
    float part;
    EXPECT_TRUE(CriDataMan::Instance()->DownloadProgressAll(all, rest, part)) << "nobody waits for it any more";
}

TEST_F(Movies, StandOnTheLayerOfTheirScreen) {
    player->SetMovieCanvasLayer(GameUpdate::eCanvasType::UI);
    player->SetMoviePlayerScale(2);
    EXPECT_EQ(layer->Parent(), GameUpdate::GetCanvasUI()->Owner());
    EXPECT_EQ(layer->LocalScale(), Vec3(2, 2, 2));
}
