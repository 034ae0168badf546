/*
 * Plays a small story on served bundles and checks what the screen parts do with it. The fixture
 * serves three models and three pictures, writes a script that stops at a touch, and begins a
 * normal scene; each test then calls the parts directly and lets frames run. Numbers without a
 * bundle, such as 77, stand for missing pictures. Loads end some frames later, so results are
 * waited for and not read at once. Frame counts in the tests go by 30 frames a second.
 */
#include "story/GameUiEventScriptMain.h"

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/ResourceStore.h"
#include "engine/scene/TemplateStore.h"
#include "engine/skeleton/SkelPlayer.h"
#include "presentation/ModSpine.h"
#include "story/AdvBgEffectManager.h"
#include "story/GameEventScriptMain.h"
#include "story/GameEventScriptPlay.h"
#include "story/GameEventScriptSpineInfo.h"
#include "ui/OverlaysFixture.h"

namespace {
using eContStep = GameEventScriptMain::eContStep;
using Spine = GameEventScriptSpineInfo;
// The first three get a model from SetUp. NOBODY is named in the script but has no bundle, and the
// number decides the kind: 12 at the front makes a hostess, 13 does not.
constexpr int32_t REN = 1300001, CHINATSU = 1300002, HOSTESS = 1200001, NOBODY = 1399998;

// A model without a picture, with the motions and faces that a test names.
Asset MakeModel(const std::string& name, ByteView) {
    // The two kinds have different clips but the same skins, so the tests can tell a choice made
    // by kind from one made by what the model contains.
    bool hostess = name.starts_with("spn12");
    std::string clips, skins;
    // Joins the clips with commas: the first opens with a quote, the later ones with a comma and a
    // quote.
    for (const char* clip :
         hostess ? std::vector{"00_wait", "10_joy_loop"} : std::vector{"00_wait", "10_atk", "40_down"})
        clips += (clips.empty() ? "\"" : ",\"") + std::string(clip) + "\": {\"length\": 1}";
    // Each skin starts with a comma because it follows the "default" skin in the text below.
    for (const char* skin : {"00_nml", "01_nml_dmg", "10_sml", "50_joy"}) skins += ",\"" + std::string(skin) + "\": {}";
    std::string text =
        R"({"size": [9, 9], "bones": [{"name": "root"}], "slots": [{"name": "body", "bone": "root", "key": "b"}],
        "regions": {"b": [0, 0, 1, 1]}, "skins": {"default": {"body": {"b": {"image": "b", "width": 2, "height": 2}}})" +
        skins + "}, \"clips\": {" + clips + "}}";
    return TemplateStore::Make(name, [&](SceneObject& root) {
        root.Add<SkelPlayer>([&](SkelPlayer& player) { player.m_Data = SkelData::Read(text, Texture::White(), name); });
        root.Add<SkelRenderer>();
    });
}

// A story that waits, with its characters listed, so that a test can move what is on the stage.
struct Stage : Overlays {
    static GameEventScriptMain& Main() { return *GameEventScriptMain::Instance(); }
    static GameUiEventScriptMain& Ui() { return *Main().Play()->m_UiMain; }
    // Bundles and script must be in place before Begin, which starts to load them.
    void SetUp() override {
        Overlays::SetUp();
        SystemManager::BinaryEncryptFg = false;
        ResourceStore::AddMaker(".stagemodel", &MakeModel);
        for (int32_t id : {REN, CHINATSU, HOSTESS}) {
            std::string name = "spn" + std::to_string(id);
            // The content is a mere dash, since MakeModel ignores the bytes and goes by the name.
            ServeBundle(name + "_set", {{name + ".stagemodel", "-"}});
        }
        for (const char* name : {"res_bg_0000005", "res_bg_l_0000005", "res_cutin_0000005"}) {
            // Each picture is packed into a set, and that set is served inside a bundle of the
            // same name.
            const auto picture = Picture({200, 100, 50, 255});
            const auto set = AssetBundle::Pack({{"base.png", picture}});
            ServeBundle(std::string(name) + "_set", {{std::string(name) + "_set.set", set}});
        }
        // The script halts at WAIT_TOUCH, so it does not interfere with the stage while a test
        // moves things. The characters are named after that line.
        std::string script = "x\nx,1,7\nSTART\nWAIT_TOUCH\n";
        for (int32_t id : {REN, CHINATSU, HOSTESS, NOBODY})
            script += "SET_MODEL_CHARA,CH" + std::to_string(id) + ",1\n";
        ASSERT_TRUE(WriteFile(folder + "/content/data/Com/Event/stage.bytes", ByteView(script + "END\n")));
        Begin(GameEventScriptDefine::eLayoutType::NORMAL);
    }
    // Waits for the script to run and for the late layouts too, since SetAsyncRes goes on handing
    // those in after the start.
    static void Begin(GameEventScriptMain::eLayoutType type) {
        Main().SetEventStartReq("stage.bytes", false, false, type);
        ASSERT_TRUE(Wait([] { return Main().Step() == eContStep::CONT_SCRIPT_MAIN && Ui().IsAsyncResLoaded(); }));
    }
    // Ends the story and its menus completely, so that a test can begin another one in the same
    // run.
    static void Stop() {
        Main().ForceStop();
        Main().InitAll();
        MenuMan::DestroyMenuStack();
        MenuMan::DestroyCurrentMenu();
    }
    // The story goes first, then the effects that hung in it. The extra Update lets their
    // destruction take place before the base fixture is taken down.
    void TearDown() override {
        Stop();
        AdvBgEffectManager::DestroyAll();
        AdvBgEffectManager::Update();
        Overlays::TearDown();
    }
    // Placing is tried again each frame until the model has loaded. It uses EXPECT, as ASSERT
    // cannot be used in a function that returns a value.
    static Spine& Actor(int32_t id) {
        EXPECT_TRUE(Wait([&] { return Ui().m_Chara.SetCharaPos(id, 4, 0); }));
        return *Ui().m_Chara.Find(id);
    }
    static Color Tint(int32_t id) { return Ui().m_Chara.Find(id)->Anim()->Pose()->m_Color; }
    static RawImageEx* Normal(int32_t work) { return Ui().m_Bg.GetUiBgObjectCom(work)->GetRawImageEx("res_bg"); }
    static CanvasRect* Work(int32_t work) { return Ui().m_Bg.GetUiBgObject(work)->Root()->GetRect(); }
};
}  // namespace

TEST_F(Stage, PicturesAppearWhenTheyAreThere) {
    auto& bg = Ui().m_Bg;
    auto shown = [&](int32_t work) { return bg.GetUiBgObjectCom(work)->GetActive(); };
    // The fields are set directly and nothing is tinted yet, so the background has to pick up the
    // colour by itself when its picture arrives.
    Ui().m_Color.m_ColorType = 2, Ui().m_Color.m_ColorTarget = GameUiEventScriptColor::eColorTarget::BG;
    bg.SetBgTexture(1, 5, 0);
    EXPECT_FALSE(shown(1));
    ASSERT_TRUE(Wait([&] { return shown(1); }));
    EXPECT_EQ(Normal(1)->Texture()->Width(), 2);
    EXPECT_TRUE(Normal(1)->Material()) << "sepia from its first frame";

    // The added code selects the large picture of number 5, which has its own image. The small one
    // of the same work has to vanish.
    bg.SetBgTexture(1, GameUiEventScriptBg::LARGE_SIZE_BG_CODE + 5, 1);
    auto* large = bg.GetUiBgObject(1)->GetRawImageEx("res_bg_l");
    ASSERT_TRUE(Wait([&] { return large->IsEnabled(); }));
    EXPECT_FALSE(shown(1));

    // What is missing stays dark and holds up nothing.
    bg.SetBgTexture(2, 77, 0);
    bg.SetBgTexture(9, 5, 0);
    // There is no work -1, and the call has to put up with it.
    bg.SetBgAnime(-1, GameUiEventScriptBg::eBgAnim::ON, 1, false);
    Run(60);
    EXPECT_FALSE(shown(2));
}

TEST_F(Stage, TheCameraTravelsAndPlacesGrow) {
    auto& bg = Ui().m_Bg;
    // With a time of 0 the zoom is there after a single frame.
    bg.BgZoom(0, 1.5f, 30, -20, 0);
    Run();
    EXPECT_EQ(Work(0)->Owner()->LocalScale().x, 1.5f);
    EXPECT_EQ(Work(0)->AnchoredPosition(), Vec2(30, -20));
    // From 1.5 to 1 in 0.5 s. After 8 frames 8/30 = 0.267 s have gone, a share of 0.533, so the
    // scale is 1.5 - 0.5 * 0.533 = 1.233. After 17 frames the time is over and it rests at 1.
    bg.BgZoom(0, 1, 0, 0, 0.5f);
    Run(8);
    EXPECT_NEAR(Work(0)->Owner()->LocalScale().x, 1.233f, 0.01f);
    Run(9);
    EXPECT_NEAR(Work(0)->Owner()->LocalScale().x, 1, 1e-5f);

    auto* base = Ui().Base()->Root()->GetRect();
    // The way runs from one side to its mirror image in about 60 frames, so it crosses the middle
    // near frame 30 and ends at the opposite value.
    bg.InitBgScroll(4, 6, 0.5f, 0);
    float from = base->AnchoredPosition().x;
    EXPECT_GT(from, 100);
    Run(30);
    EXPECT_NEAR(base->AnchoredPosition().x, 0, 1);
    Run(31);
    EXPECT_EQ(base->AnchoredPosition().x, -from);

    bg.SetBgAnime(0, GameUiEventScriptBg::eBgAnim::ON, 1, false);
    // 0.2 s are 6 frames: the shake still plays after 3 and has ended after 11.
    bg.SetAllShake(1, 0.2f);
    Run(3);
    auto playing = [&] { return bg.GetUiBgObject(0)->ChkLayerAnimePlayingSibling("sub_adv_bg_img_adv_bg_dummy"); };
    EXPECT_TRUE(playing());
    Run(8);
    EXPECT_FALSE(playing());
}

TEST_F(Stage, ActorsHaveFacesAndMotionsOfTheirKind) {
    // Motions and faces that do not suit the kind fall back on the waiting clip and a plain skin.
    // The first actor's H_JOY gives "00_nml" although its model does have a "50_joy" skin, so the
    // kind decides and not the model. The rows run in order on the same actors: 10077 expects
    // "10_sml", the skin that the row before it set.
    struct {
        int32_t id, face;
        const char* skin;
        int32_t motion;
        const char* clip;
    } const cases[] = {
        {REN, Spine::eCharaSkinType::NML_DMG, "01_nml_dmg", Spine::eCharaAnimeType::ACT_10_ATK, "10_atk"},
        {REN, Spine::eCharaSkinType::H_JOY, "00_nml", Spine::eCharaAnimeType::ACT_H10_JOY, "00_wait"},
        {REN, 9999, "00_nml", 99, "00_wait"},
        {REN, 10010, "10_sml", Spine::eCharaAnimeType::ACT_40_DOWN, "40_down"},
        {REN, 10077, "10_sml", -5, "00_wait"},
        {HOSTESS, Spine::eCharaSkinType::SML, "10_sml", Spine::eCharaAnimeType::ACT_H10_JOY, "10_joy_loop"},
        {HOSTESS, Spine::eCharaSkinType::H_JOY, "50_joy", Spine::eCharaAnimeType::ACT_H20_SRW, "00_wait"}};
    for (auto& c : cases) {
        Spine& actor = Actor(c.id);
        // The answer is true for unknown faces too, so that a script does not wait for them.
        EXPECT_TRUE(actor.SetSkin(c.face));
        EXPECT_EQ(actor.Anim()->Pose()->Skin(), c.skin) << c.face;
        actor.SetAnim(c.motion, -1);
        EXPECT_EQ(actor.Model()->AnimNameNow(), c.clip) << c.motion;
    }
}

TEST_F(Stage, ActorsStandAtTheirPlacesAndMove) {
    Spine& actor = Actor(REN);
    auto at = [](Spine& one) { return one.Model()->LocalPosition(); };
    float home = at(actor).x;
    actor.IO_MoveInit(Spine::eMoveDierction::RIGHT, true);  // comes from the left
    actor.Update();
    // Starts 1 to the left and moves 5 a second, so after one frame 1 - 5/30 = 0.833 is left. The
    // whole way takes 0.2 s or 6 frames, and the frames below let it finish exactly at home.
    EXPECT_NEAR(at(actor).x, home - 1 + 5 / 30.0f, 1e-4f);
    EXPECT_TRUE(actor.CheckMove());
    Run(6);
    EXPECT_EQ(at(actor).x, home);
    EXPECT_FALSE(actor.CheckMove());
    actor.FadeOut(1);
    // A new place during the fade has to cancel it, or he would be invisible 8 frames later.
    ASSERT_TRUE(actor.SetPosition(5, true));  // back again before he was gone
    Run(8);
    EXPECT_EQ(Tint(REN).a, 1);
    EXPECT_TRUE(actor.SetScale(0.8f));
    EXPECT_EQ(actor.Model()->Get<Renderer>()->m_SortingOrder, -1);

    // During a battle there are two places.
    auto talker =
        New<Spine>(CHINATSU, "spn1300002", "spn1300002_set", 0, GameEventScriptDefine::eLayoutType::BATTLE, false);
    for (int32_t place : {0, 3}) {
        // This one was made by the test and not by the stage, so nobody else updates it while its
        // model loads.
        ASSERT_TRUE(Wait([&] { return talker->Update(), talker->SetPosition(place, true); }));
        Vec3 there = at(*talker);
        // Place 0 of a battle lies where place 2 of a normal scene does, and place 3 where 6 does.
        actor.SetPosition(place ? 6 : 2, true);
        EXPECT_EQ(there.x, at(actor).x) << place;
    }
}

TEST_F(Stage, WhoDoesNotSpeakStandsInTheDark) {
    using Anime = GameEventScriptDefine::eCharaAnimType;
    auto& chara = Ui().m_Chara;
    // A reference to the list in use, so the assignment further down changes who speaks.
    auto& speakers = Main().Play()->HighlightCharaIdList();
    Actor(REN), Actor(CHINATSU);
    chara.SetCharaAnime(REN, Anime::DISP_ON, 1);
    chara.SetCharaAnime(CHINATSU, Anime::DISP_FADE_IN_LEFT, 1);
    // The one who appeared last has become the only speaker.
    EXPECT_EQ(speakers, std::vector<int32_t>{CHINATSU});
    Run();
    EXPECT_EQ(Tint(REN).r, 0.6f);
    speakers = {REN};
    chara.SetCharaAnime(REN, Anime::DISP_ON, -1);
    Run(2);
    EXPECT_EQ(Tint(REN).r, 1);
    // She is no longer a speaker, but the dark has to wait until her entrance is over.
    EXPECT_EQ(Tint(CHINATSU).r, 1) << "still on her way";
    Run(8);
    EXPECT_EQ(Tint(CHINATSU).r, 0.6f);
    EXPECT_EQ(Tint(CHINATSU).a, 1);
    chara.SetCharaAnime(CHINATSU, Anime::DISP_FADE_OUT, -1);
    Run(5);
    EXPECT_EQ(Tint(CHINATSU).a, 0);

    // Nobody waits for a character without a model.
    EXPECT_TRUE(Wait([&] { return chara.SetCharaPos(NOBODY, 1, 0); }));
    EXPECT_TRUE(chara.SetSpineSkin(NOBODY, 1, "") && chara.SetCharaAnime(NOBODY, Anime::DISP_ON, 1));
    // This number is not even named in the script, and still the answer is true.
    EXPECT_TRUE(chara.SetCharaPos(12345, 1, 0));
}

TEST_F(Stage, TintsDifferAndGoAgain) {
    auto& color = Ui().m_Color;
    // Fetched anew each time, as a tint may put another material on the model.
    auto material = [](int32_t id) { return Actor(id).Model()->Get<Renderer>()->m_SharedMaterials.at(0); };
    auto own = material(REN)->Shader();
    struct {
        int32_t type;
        Color color0, color1;
    } const cases[] = {{1, {0.257f, 0.504f, 0.098f, 1}, {1, 1, 1, 1}},
                       {2, {1, 1, 1, 1}, {72 / 255.f, 60 / 255.f, 44 / 255.f, 1}},
                       {3, {1, 1, 1, 1}, {0, 0, 0, 1}}};
    for (auto& c : cases) {
        color.ChangeColorType(c.type, GameUiEventScriptColor::eColorTarget::CHARACTER, REN);
        EXPECT_NE(material(REN)->Shader(), own);
        EXPECT_EQ(material(REN)->GetColor("_Color0"), c.color0) << c.type;
        EXPECT_EQ(material(REN)->GetColor("_Color1"), c.color1) << c.type;
        // The tint was for one id, so the other actor keeps its own shader.
        EXPECT_EQ(material(CHINATSU)->Shader(), own);
    }
    auto* filter = Ui().Cockpit("CC")->Root()->FindBelow("ColorFilter");
    color.ChangeColorType(1, GameUiEventScriptColor::eColorTarget::ALL, -1);
    EXPECT_TRUE(filter->ActiveSelf());
    // The black of the last row is still on the actor: a tint on ALL touches only the filter.
    EXPECT_NE(material(REN)->Shader(), own) << "the whole screen leaves characters as they are";
    // Type 0 on ALL is the exception that clears the characters along with the filter.
    color.ChangeColorType(0, GameUiEventScriptColor::eColorTarget::ALL, -1);
    EXPECT_FALSE(filter->ActiveSelf());
    EXPECT_EQ(material(REN)->Shader(), own);
    color.ChangeColorType(2, GameUiEventScriptColor::eColorTarget::CHARACTER, -1);
    // The material is kept by hand to see what becomes of it after the actors are gone. It has to
    // get its own shader back, or the next user of the model would appear in sepia.
    auto kept = material(REN);
    Ui().m_Chara.WorkInit();
    EXPECT_EQ(kept->Shader(), own) << "others show the same model";
}

TEST_F(Stage, MissingPicturesEndTheirWaits) {
    // First a picture that exists, to show that the wait really begins and ends.
    Ui().m_Insert.BgInsertIn(5);
    EXPECT_FALSE(Ui().m_Insert.IsInsertLoaded());
    ASSERT_TRUE(Wait([] { return Ui().m_Insert.IsInsertLoaded(); }));
    // No bundle has this number. The load still has to finish, otherwise a script that waits for
    // the picture would hang.
    Ui().m_Insert.BgInsertChange(77);
    EXPECT_TRUE(Wait([] { return Ui().m_Insert.IsInsertLoaded(); }));
    ASSERT_TRUE(Ui().m_Caption.SetCapTitleAnime(77));
    EXPECT_FALSE(Ui().m_Caption.ChkTitleEnd());
    EXPECT_TRUE(Wait([] { return Ui().m_Caption.ChkTitleEnd(); }));
    auto* moving = Actor(REN).Model();
    Ui().m_Caption.SetCapCharaAnime(77);
    // The caption stops the actors while it is up. Even with its picture missing it must end, set
    // them moving again and leave the colour type at 0.
    EXPECT_TRUE(Wait([&] { return moving->GetAnimSpeed() == 0; })) << "all stand still for a name";
    EXPECT_TRUE(Wait([] { return Ui().m_Caption.ChkAppearEnd(); }));
    EXPECT_EQ(Ui().m_Color.m_ColorType, 0);
    EXPECT_EQ(moving->GetAnimSpeed(), 1);
}

TEST_F(Stage, ATalkOverABattleHasFramesInPlaceOfBackgrounds) {
    Actor(REN);
    EXPECT_TRUE(ScenePlayer::Find("Event Spine Camera"));
    Stop();
    EXPECT_FALSE(ScenePlayer::Find("Event Spine Camera") || Ui().IsCockpit() || Ui().m_Chara.Find(REN));
    // The first release emptied the cockpit, so this call finds nothing to do and still answers
    // true.
    EXPECT_TRUE(Ui().ContReleaseMain()) << "once more";

    Begin(GameEventScriptDefine::eLayoutType::BATTLE);
    // A battle has no background pictures, so these calls must pass without effect, which the
    // position below confirms.
    Ui().m_Bg.SetBgTexture(0, 5, 0);
    Ui().m_Bg.SetBgAnime(0, 0, 1, false);
    Ui().m_Bg.SetAllShake(1, 0.1f);
    Ui().m_Bg.SetBgParam(0, 2, 50, 0);
    EXPECT_EQ(Work(0)->AnchoredPosition(), Vec2());
    Ui().m_Insert.BgInsertIn(5);
    Ui().m_Insert.InsertMask(1);
    // The insert has no layout in a battle, so the request never raised the flag.
    EXPECT_TRUE(Ui().m_Insert.IsInsertLoaded());
    // Only frames 0 and 1 exist, and no picture hangs in them.
    EXPECT_FALSE(Ui().m_Bg.GetUiBgObject(2) || Ui().m_Bg.GetUiBgObjectCom(0));
    auto* frame = Ui().m_Bg.GetUiBgObject(1);
    EXPECT_FALSE(frame->GetActive());
    Ui().m_Chara.SetCharaInEffect(1);
    EXPECT_TRUE(frame->GetActive());
    // A few frames with such a sparse stage, to see that the updates cope with it.
    Run(10);
}

TEST_F(Stage, LightFallsOverBackgrounds) {
    using Row = ParamAdvBgEffect::eParam;
    const std::string name = "root_adv_ef_bg_light_layout_root";
    // The light uses the real layout from the content folder, so the test needs that file.
    auto source = ReadFile("content/bundles/" + name + "_set/" + name + ".layout");
    ASSERT_TRUE(source);
    ServeBundle(name + "_set", {{name + ".layout", *source}});
    auto& rows = GameParam::GetParamAdvEffectList();
    // Three rows for backgrounds 5, 6 and 7; only the first leads to an effect that can be shown.
    rows.assign(3, {});
    for (int32_t i = 0; i < 3; ++i) rows[i].SetParam(Row::BGID, 5 + i);
    rows[0].SetParam(Row::COMMON, ParamAdvBgEffect::eCommonEffectType::CENTER);
    rows[1].SetParam(Row::UNIQ, 1);  // a layout that does not exist
    rows[2].SetParam(Row::UNIQ, 2);  // an effect in space that does not exist

    Ui().m_Bg.SetBgTexture(0, 5, 0);
    Ui().m_Bg.SetBgAnime(0, GameUiEventScriptBg::eBgAnim::ON, 1, false);
    auto light = [] { return Ui().Base()->Root()->FindBelow("img_adv_bg_ef_light (AbsoluteLayout)"); };
    ASSERT_TRUE(Wait([&] { return light() && light()->ActiveInHierarchy(); }));
    // Gives the light time to come up before its strength is measured.
    Run(50);
    auto* ray = light()->GetBelow<RawImageEx>();
    EXPECT_TRUE(ray->Owner()->ActiveInHierarchy());
    EXPECT_GT(ray->Color().a, 0.4f);
    EXPECT_NEAR(light()->GetRect()->WorldCenter().x, Ui().Base()->Root()->GetRect()->WorldCenter().x, 5);
    AdvBgEffectManager::DisableAll(false);
    Run(2);
    EXPECT_FALSE(light()->ActiveInHierarchy());

    // No row has this background, so there is nothing to create.
    EXPECT_FALSE(AdvBgEffectManager::Create(99, nullptr, "", ""));
    // Neither of these can load. They are made so that the clearing up at the end has to deal with
    // them as well.
    AdvBgEffectManager::Create(6, Ui().Base(), "sub_adv_bg_00", "tag");
    AdvBgEffectManager::Create(7, Ui().Base(), "sub_adv_bg_00", "tag");
    // Made without a parent: it gets ready but has no form until SetAddView gives it a place.
    auto late = AdvBgEffectManager::Create(5, nullptr, "", "");
    ASSERT_TRUE(Wait([&] { return late->IsReady(); }));
    EXPECT_TRUE(late->Form().empty());
    late->SetAddView(Ui().Base(), "root_adv_bg_sub_adv_bg_03");
    Run(3);
    EXPECT_EQ(late->Form().size(), 1u);
    // Three ways to remove effects: by tag, by background number and on the object itself, here
    // after the others may have reached it already. Destruction takes frames, hence the wait.
    AdvBgEffectManager::Destroy("tag");
    AdvBgEffectManager::Destroy(5);
    late->DestroyAdvBgEffectMenu();
    EXPECT_TRUE(Wait([] { return AdvBgEffectManager::IsDestroyAll(); }));
    EXPECT_FALSE(light());
}
