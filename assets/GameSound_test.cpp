#include "assets/GameSound.h"
#include "assets/ComAssetBundle.h"

#include "assets/AssetsTest.h"
#include "assets/CriDataMan.h"
#include "assets/GameSoundData.h"
#include "assets/GameSoundMan.h"
#include "data/player/GameOption.h"

namespace {
using Sound = GameSound;
using Category = GameSound::SoundCategory;
using Acb = GameSound::AcbType;

// A tone of some tenths of a second at half the loudest level.
Bytes Tone(int32_t tenths) {
    Bytes bytes;
    auto put = [&](const void* data, size_t size) {
        bytes.insert(bytes.end(), static_cast<const uint8_t*>(data), static_cast<const uint8_t*>(data) + size);
    };
    auto number = [&](uint32_t value, size_t size) { put(&value, size); };
    uint32_t frames = uint32_t(tenths) * 4800;
    put("RIFF", 4), number(36 + frames * 2, 4), put("WAVEfmt ", 8), number(16, 4), number(1, 2), number(1, 2);
    number(48000, 4), number(96000, 4), number(2, 2), number(16, 2), put("data", 4), number(frames * 2, 4);
    for (uint32_t i = 0; i < frames; ++i) number(i / 50 % 2 ? 16384 : uint32_t(-16384), 2);
    return bytes;
}

struct GameSounds : AssetsTest {
    GameSounds() {
        SoundMixer::Start(SoundMixer::eOutput::SILENT);
        GameOption::SetVolume(100, 100, 100);
        std::string list;
        auto serve = [&](const std::string& name, ByteView bytes) {
            Serve("Assets/cri/" + name, bytes);
            list += Row(name, bytes);
        };
        for (const char* name : {"one", "two"}) serve(std::string(name) + ".hca", Tone(30));
        std::vector<std::pair<SoundSheet::Cue, Bytes>> cues;
        for (auto& [id, name] : std::vector<std::pair<int32_t, std::string>>{
                 {0, "dec"}, {1, "swing"}, {2, "swing2"}, {3, "swing3"}, {69, "heal"}, {50, "talk_laugh"}}) {
            cues.push_back({{}, Tone(3)});
            cues.back().first.id = id, cues.back().first.name = name;
        }
        for (const char* name : {"se_sys_cmn", "se_btl_cmn", "se_talk_cmn", "amb", "voice_a", "voice_b"}) {
            serve(std::string(name) + ".acb", SoundSheet::Write(cues));
            serve(std::string(name) + ".awb", "-");
        }
        SceneObject::Create("GameSoundMan")->Add<GameSoundMan>();
        SceneObject::Create("CriDataMan")->Add<CriDataMan>();
        Serve("Assets/cri/cri_list.csv", list);
        Frame();
        CriDataMan::DownloadStart();
        EXPECT_TRUE(Run([] { return CriDataMan::IsIdle(); }));
        sound = New<GameSound>();
        manager = GameSoundMan::Instance();
    }
    ~GameSounds() override {
        sound->SetRelease();
        SoundMixer::End();
    }
    // One frame of the game; the loudest level in it.
    float Step() {
        std::this_thread::sleep_for(std::chrono::microseconds(200));
        sound->ContUpdate();
        Frame();
        float peak = 0;
        for (float level : SoundMixer::Listen(1.0 / 30)) peak = std::max(peak, std::abs(level));
        return peak;
    }
    template <class F>
    bool Until(F done) {
        for (int i = 0; i < 3000; ++i) {
            if (done()) return true;
            Step();
        }
        return false;
    }
    float Steps(int count) {
        float last = 0;
        while (count-- > 0) last = Step();
        return last;
    }
    bool Plays(const std::string& bgm) {
        return Until([&] { return sound->NowBGM() == bgm && (bgm.empty() || Step() > 0.01f); });
    }
    bool Load(Acb bank, Category category) {
        sound->LoadAcb(bank, category, true);
        return Until([&] { return sound->IsReadyAcb(bank); });
    }
    // How many sounds have begun.
    static int32_t Begun(const std::string& name) {
        int32_t count = 0;
        while (SoundMixer::HasBegun(name)) ++count;
        return count;
    }

    Ptr<GameSound> sound;
    GameSoundMan* manager;
};
constexpr float FULL = 0.25f;  // half a tone's level, as music is played

TEST_F(GameSounds, MusicFadesInNineStepsAndTheNextBegins) {
    sound->PlayBgm("one");
    ASSERT_TRUE(Plays("one"));
    EXPECT_NEAR(Steps(5), FULL, 0.01f);
    sound->PlayBgm("one");
    EXPECT_NEAR(Steps(3), FULL, 0.01f) << "asked for twice";
    sound->PlayBgm("two");
    float before = FULL;
    for (int i = 0; i < 9; ++i) {
        float now = Step();
        EXPECT_LT(now, before + 0.001f);
        before = now;
    }
    EXPECT_EQ(sound->NowBGM(), "one");
    ASSERT_TRUE(Plays("two"));
    EXPECT_NEAR(Steps(5), FULL, 0.01f);
    EXPECT_EQ(Begun("one.hca"), 1);

    // Longer than the piece: it goes on from its start.
    EXPECT_GT(Steps(100), 0.2f);

    sound->StopBgmFadeout(1);
    Steps(29);
    EXPECT_FALSE(sound->ChkBgmFadeout());
    Steps(1);
    EXPECT_TRUE(sound->ChkBgmFadeout());
    EXPECT_EQ(Steps(2), 0);
}

TEST_F(GameSounds, MusicAskedForAgainComesBack) {
    // At any moment of its fade, and right after its end.
    for (int steps = 1; steps <= 12; ++steps) {
        sound->PlayBgm("one");
        ASSERT_TRUE(Plays("one")) << steps;
        sound->StopBgm();
        Steps(steps);
        sound->PlayBgm("one");
        ASSERT_TRUE(Plays("one")) << steps;
        EXPECT_NEAR(Steps(12), FULL, 0.01f) << steps;
        EXPECT_TRUE(sound->ChkBgmFadeout()) << steps;
    }
    Begun("one.hca");
    manager->UnloadBgmAll();
    Steps(3);
    EXPECT_EQ(Begun("one.hca"), 1) << "unloaded by somebody else";
}

TEST_F(GameSounds, MusicFollowsOptionDuckingAndPause) {
    sound->PlayBgm("one");
    ASSERT_TRUE(Plays("one"));
    sound->m_DuckingRateReq = 0.4f;
    EXPECT_NEAR(Steps(10), FULL * 0.4f, 0.01f);
    GameOption::SetVolume(50, 100, 100);
    EXPECT_NEAR(Steps(10), FULL * 0.2f, 0.01f);
    sound->SetDuckingRate(1);
    EXPECT_NEAR(Steps(10), FULL * 0.5f, 0.01f);
    sound->BgmPause(true);
    EXPECT_EQ(Steps(2), 0);
    sound->BgmPause(false);
    EXPECT_NEAR(Steps(5), FULL * 0.5f, 0.01f);
    // A piece that cannot be had is silence, and does not keep the next one from playing.
    sound->PlayBgm("missing");
    Steps(15);
    EXPECT_EQ(sound->NowBGM(), "missing");
    sound->PlayBgm("one");
    EXPECT_TRUE(Plays("one"));
    // A chosen piece that the master data lack leaves the usual one at home.
    for (int32_t chosen : {0, 12345}) {
        GameOption::SetCustomeHomeBGMCollectionId(chosen);
        sound->PlayBgmHome();
        EXPECT_TRUE(Until([&] { return sound->NowBGM() == "bgm_sys_home"; })) << chosen;
        sound->StopBgm();
        Steps(12);
    }
    GameOption::SetCustomeHomeBGMCollectionId(0);
}

TEST_F(GameSounds, EffectsWaitForTheirBankAndEnd) {
    sound->PlaySeSys(eSeSys::DECIDE);
    sound->LoadAcb(Acb::SYS, Category::SYSTEM, true);
    sound->PlaySeSys(eSeSys::DECIDE);
    for (int no : {-2, -1, int(eSeSys::NUM)}) sound->PlaySeSys(static_cast<eSeSys>(no));
    sound->PlaySeSys("no such name");
    ASSERT_TRUE(Until([&] { return sound->IsReadyAcb(Acb::SYS); }));
    Steps(3);
    EXPECT_EQ(Begun("dec"), 1) << "the one before the bank was loaded is gone";
    EXPECT_TRUE(Until([&] { return Step() == 0; }));

    // Asked for in each frame: many at once stay bounded, and all of them end.
    float peak = 0;
    for (int i = 0; i < 60; ++i) sound->PlaySeSys(eSeSys::DECIDE), peak = std::max(peak, Step());
    EXPECT_TRUE(Until([&] { return (peak = std::max(peak, Step())) > 0.9f; }));  // decoded beside the game
    EXPECT_LE(peak, 1);
    EXPECT_EQ(Begun("dec"), 60);
    EXPECT_TRUE(Until([&] { return Steps(12) == 0; }));

    // Loops share one playback, so either ends both; the next one is new.
    EXPECT_EQ(sound->PlaySeSysLoop(eSeSys::DECIDE), 0);
    EXPECT_EQ(sound->PlaySeSysLoop(eSeSys::DECIDE), 1);
    EXPECT_GT(Steps(30), 0.4f);
    EXPECT_EQ(Begun("dec"), 1);
    sound->StopSeSysLoop(1);
    EXPECT_EQ(sound->PlaySeSysLoop(eSeSys::DECIDE), 1);
    EXPECT_GT(Steps(30), 0.4f);
    sound->UnloadAcb(Acb::SYS);
    EXPECT_EQ(Steps(2), 0);
    EXPECT_FALSE(sound->IsReadyAcb(Acb::SYS));
}

TEST_F(GameSounds, BattleSoundsQueue) {
    ASSERT_TRUE(Load(Acb::BTL, Category::BATTLE));
    EXPECT_EQ(sound->PlaySeBattle(eSeBattle::HEAL), 0);
    EXPECT_EQ(sound->PlaySeBattle(eSeBattle::HEAL), 1);
    Steps(2);
    EXPECT_EQ(Begun("heal"), 1) << "the same one twice in a frame";
    sound->SetBattleSpeed(0.1f);
    sound->PlaySeBattle(eSeBattle::HEAL);
    sound->PlaySeBattle(eSeBattle::HEAL, false, 1, 1, 0.45f);
    Steps(4);
    EXPECT_EQ(Begun("heal"), 1);
    Steps(2);
    EXPECT_EQ(Begun("heal"), 1) << "delayed";
    std::set<std::string> heard;
    for (int i = 0; i < 60; ++i) {
        sound->PlaySeBattle(eSeBattle::ATK_SWING_NORMAL_S, false, 3);
        Steps(1);
        for (const char* name : {"swing3", "swing2", "swing"})
            if (Begun(name)) heard.insert(name);
    }
    EXPECT_EQ(heard.size(), 3u);
    int32_t loop = sound->PlaySeBattleQueName("heal", true);
    EXPECT_GT(Steps(40), 0.4f);
    sound->StopLoopSeBattle(-1);
    EXPECT_GT(Steps(2), 0.4f);
    sound->StopLoopSeBattle(loop);
    EXPECT_EQ(Steps(2), 0);
    // Stopped before it has begun.
    loop = sound->PlaySeBattleQueName("heal", true);
    sound->StopLoopSeBattle(loop);
    sound->PlaySeBattleQueName("heal", true, 1, 1, 0.3f);
    sound->StopLoopSeBattleAll();
    EXPECT_EQ(Steps(10), 0);
    for (int i = 0; i < 16; ++i) EXPECT_GE(sound->PlaySeBattle(eSeBattle::HEAL, false, 1, 1, 9), 0);
    EXPECT_EQ(sound->PlaySeBattle(eSeBattle::HEAL), -1);
    EXPECT_EQ(sound->PlaySeBattle(static_cast<eSeBattle>(eSeBattle::NUM)), -1);
}

TEST_F(GameSounds, TalkAndSurroundings) {
    ASSERT_TRUE(Load(Acb::TALK, Category::TALK));
    ASSERT_TRUE(Load(Acb::AMB, Category::AMB));
    for (auto [number, level] : {std::pair{-1, 0.0f}, {INT32_MIN, 0.0f}, {1, 0.5f}, {50, 0.93f}}) {
        sound->PlaySeTalk(number);
        float peak = 0;
        for (int i = 0; i < 8 || (level > 0 && peak == 0 && i < 3000); ++i) peak = std::max(peak, Step());
        EXPECT_NEAR(peak, level, 0.03f) << number;
        Steps(10);
    }
    // The same surroundings twice in a row go on sounding.
    for (int i = 0; i < 2; ++i) {
        sound->PlaySeTalk(0, Acb::AMB);
        EXPECT_TRUE(Until([&] { return Step() > 0.4f; }));  // decoding takes its time
        EXPECT_GT(Steps(30), 0.4f);
    }
    sound->StopLoopSeAmb();
    EXPECT_EQ(Steps(2), 0);
}

TEST_F(GameSounds, AnimationEventsPlayTheirCues) {
    ServeBundle("spn_eff_set", {{"SpineSound.sounds", ByteView("hit,1,heal\nstep,0,dec\n")}});
    Sound::Create();
    LoadAssetList("");
    ASSERT_TRUE(Load(Acb::BTL, Category::BATTLE) && Load(Acb::SYS, Category::SYSTEM));
    for (bool there : {true, false}) {
        if (!there) {
            ComAssetBundle::SetAssetBundleUnloadAll(true);
            ServeBundle("spn_eff_set", {});
            Frames(3);
        }
        sound->InitStart();
        ASSERT_TRUE(Until([&] { return sound->ContLoadMain(); }));
        for (const char* event : {"hit", "step", "other"}) sound->PlaySpineSound(event);
        Steps(2);
        EXPECT_EQ(Begun("heal"), there) << there;
        EXPECT_EQ(Begun("dec"), there) << there;
    }
}

TEST_F(GameSounds, VoicesShareTheirFiles) {
    EXPECT_FALSE(sound->LoadVoice("voice_a", -1));
    for (int32_t id : {0, 1, 2}) EXPECT_TRUE(sound->LoadVoice("voice_a", id));
    auto speaks = [&](int32_t id) {
        sound->PlayVoice(eVoice::TALK_LAUGH, id, 1, 7);
        bool heard = Until([&] { return !sound->IsEnableVoice(id) || Begun("talk_laugh"); }) &&
                     sound->ChkVoicePlay(eVoice::NONE, id, 7);
        EXPECT_FALSE(sound->ChkVoicePlay(eVoice::NONE, id, 8));
        sound->StopVoice(id);
        EXPECT_TRUE(Until([&] { return !sound->IsEnableVoice(id); }));
        return heard;
    };
    EXPECT_TRUE(speaks(0) && speaks(2));
    for (int32_t id : {0, 2}) sound->PlayVoice(eVoice::TALK_LAUGH, id, 1, 7);
    Steps(3);
    EXPECT_EQ(Begun("talk_laugh"), 1) << "who cry out together are heard as one";
    sound->StopAllVoice();
    EXPECT_TRUE(Until([&] { return !sound->IsEnableVoice(0); }));
    sound->UnloadVoiceFile(0);
    sound->UnloadVoiceFile(-1);
    EXPECT_TRUE(speaks(1)) << "another one let go of the same file";
    EXPECT_FALSE(speaks(0));
    EXPECT_TRUE(sound->LoadVoice("voice_b", 1));
    EXPECT_TRUE(speaks(2)) << "another one took another file";
    for (int32_t id : {1, 2}) sound->UnloadVoiceFile(id);
    EXPECT_FALSE(manager->IsLoadSound("voice_a", Category::VOICE));
    sound->UnloadAllVoiceFile();
    for (int32_t id = 0; id < Sound::VOICE_MAX; ++id) EXPECT_TRUE(sound->LoadVoice("voice_a", id));
    EXPECT_FALSE(sound->LoadVoice("voice_a", 15));
    sound->UnloadVoiceFile(4);
    EXPECT_TRUE(sound->LoadVoice("voice_a", 15));
    sound->SetRelease();
    EXPECT_FALSE(manager->IsLoadSound("voice_a", Category::VOICE));
    Step();
    int32_t max = 0, rest = 0;
    float part = 0;
    CriDataMan::Instance()->DownloadProgressAll(max, rest, part);
    EXPECT_EQ(max, 0) << "files stay registered";
}

TEST(SoundTables, NameWhatTheNumbersMean) {
    const std::pair<int, const char*> pieces[] = {{-2, ""},
                                                  {-1, ""},
                                                  {0, "bgm_arena_match"},
                                                  {24, "bgm_sys_title"},
                                                  {93, "bgm_story_c23_20"},
                                                  {94, "bgm002"},
                                                  {95, "bgm003"},
                                                  {96, ""}};
    for (auto& [number, name] : pieces) EXPECT_EQ(CriSound::GetBgmFileName(number), name) << number;
    EXPECT_EQ(GameSoundData::m_SeSysData[eSeSys::GACHA_SHRINE_BELL].m_DataNo,
              SysSeCmn::CRI_SE_SYS_CMN_175_GACHA_SHRINE_BELL);
    EXPECT_EQ(GameSoundData::m_SeBtlData[eSeBattle::SKILL_ATK_GUN_AIR].m_DataNo,
              BtlSeCmn::CRI_SE_BTL_CMN_066_SKILL_ATK_GUN_AIR);
    EXPECT_EQ(GameSoundData::m_SeEventData[eSeEvent::EVENT_CMN_029_WASSHOI_VO_GAYA].m_DataNo,
              EventSeCmn::CRI_SE_EVENT_CMN_029_WASSHOI_VO_GAYA);
}
}  // namespace
