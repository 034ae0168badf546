#include "ui/GameUiCutSceneMain.h"
#include "assets/ComAssetBundle.h"

#include "ui/GameUiLoadingMain.h"
#include "ui/OverlaysFixture.h"

namespace {
struct CutScenes : Overlays {
    void SetUp() override {
        Overlays::SetUp();
        runner = GameUiCutSceneMain::Instance();
        ServeCut("cs_cmn");
    }
    void ServeCut(const std::string& name) { ServeBundle(name, {{name + ".set", Picture({})}}); }
    void ServeData(const std::string& name, const std::string& common, const std::string& cuts) {
        std::string data = R"({"fade_in_time":1,"fade_out_time":2,"common_cutscene":")" + common +
                           R"(","cutscene_tbl":[)" + cuts + "]}";
        ServeBundle("cspd_" + name, {{"cspd_" + name + ".cutscene", data}});
    }
    // The scenes that were there, in the order in which they came; empty when it never ended.
    std::string Play(const std::string& name) {
        runner->SetPlayStart(name);
        if (!Wait([&] { return !runner->ChkPlayFinish(); })) return "never began";
        std::string seen;
        auto look = [&] {
            if (auto* scene = ScenePlayer::Find("ObjCutScene"))
                for (auto& child : scene->Children())
                    if (seen.find(child->Name()) == seen.npos) seen += child->Name() + " ";
            return runner->ChkPlayFinish();
        };
        if (!Wait(look)) return "never ended";
        Run(2);
        EXPECT_FALSE(ScenePlayer::Find("ObjCutScene"));
        return seen;
    }
    GameUiCutSceneMain* runner = nullptr;
};
}  // namespace

TEST_F(CutScenes, PlayTheirCutsInOrder) {
    for (auto* name : {"frame", "one", "two", "three"}) ServeCut(name);
    ServeData("talk01", "frame", R"("one","two","three")");
    ServeData("talk02", "", R"("two","gone","three")");
    EXPECT_TRUE(runner->ChkPlayFinish());
    EXPECT_EQ(Play("Talk01"), "frame one two three ");
    EXPECT_EQ(Play("talk02"), "two ") << "a cut that cannot be had ends the run";
    ComAssetBundle::SetAssetBundleUnloadAll(false);
    EXPECT_TRUE(Wait([] { return !ComAssetBundle::IsCached(); })) << "nothing is kept in use";
}

TEST_F(CutScenes, EndWhatCannotBePlayed) {
    ServeCut("one");
    ServeData("empty", "", "");
    ServeData("noname", "", R"("","one")");
    ServeData("nofirst", "one", R"("gone","one")");
    ServeBundle("cspd_broken", {{"cspd_broken.cutscene", "{"}});
    for (auto* name : {"unknown", "broken", "empty", "noname", "nofirst"}) EXPECT_EQ(Play(name), "") << name;
}

TEST_F(CutScenes, ALateCutBringsUpTheLoadingScreen) {
    ServeCut("one");
    auto* loading = GameUiLoadingMain::Instance();
    for (auto* late : {"late", "lost"}) {
        if (late == std::string("late")) ServeCut(late);
        ServeData(late, "", R"("one",")" + std::string(late) + '"');
        m_Server->AddFault({"/data/1/Assets/And/" + std::string(late), "delay 3"});
        runner->SetPlayStart(late);
        EXPECT_TRUE(Wait([] { return ScenePlayer::Find("ObjCutScene/one"); })) << late;
        EXPECT_TRUE(Wait([&] { return loading->IsDispLayout(); }, 0.5)) << late;
        EXPECT_FALSE(runner->ChkPlayFinish());
        // Short frames, so that the request does not count as unanswered meanwhile.
        bool ended = false;
        for (int32_t i = 0; i < 10 && !ended; ++i)
            ended = Wait([&] { return !loading->IsDispLayout() && runner->ChkPlayFinish(); }, 0.0005);
        EXPECT_TRUE(ended) << late;
    }
}

TEST_F(CutScenes, ASkipDropsWhatStillComes) {
    for (auto* name : {"one", "two", "three"}) ServeCut(name);
    ServeData("long", "", R"("one","two","three")");
    m_Server->AddFault({"/data/1/Assets/And/two", "delay 0.05"});
    runner->SetPlayStart("long");
    std::string seen;
    ASSERT_TRUE(Wait([&] { return ScenePlayer::Find("ObjCutScene/one"); }));
    runner->SetPlayStop();
    EXPECT_TRUE(Wait([&] {
        if (ScenePlayer::Find("ObjCutScene/two") || ScenePlayer::Find("ObjCutScene/three")) seen = "more";
        return runner->ChkPlayFinish();
    }));
    EXPECT_EQ(seen, "");
}
