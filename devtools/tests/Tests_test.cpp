/*
 * Checks the benchmarks, samples, wireframe and developer scenes by their results. The first three
 * tests call static functions or step frames by hand, while those on DeveloperScenes run against
 * the fixture's server and step frames until a condition holds. Login data, session id and
 * sequence number are shared by the whole program, so the fixture or the test itself puts them
 * back for the next one.
 */
#include "data/player/GameUser.h"
#include "devtools/authoring/CardSetting.h"
#include "devtools/authoring/Wireframe.h"
#include "devtools/samples/FileSamples.h"
#include "devtools/samples/SpriteSamples.h"
#include "devtools/tests/Benchmarks.h"
#include "devtools/tests/MediaTests.h"
#include "devtools/tests/TestStacks.h"
#include "devtools/tests/UrlAccessTest.h"
#include "devtools/tests/WebSocketTest.h"
#include "engine/base/Json.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameNetPostBase.h"
#include "scenes/SceneTest.h"

// Proc() leaves its results in static members, which are compared with the known final values of
// Dhrystone. The record behind Ptr_Glob is read too, so Release() has to come last.
TEST(Benchmarks, EndAsTheyAlwaysDo) {
    using B = Benchmark_Dhrystone;
    B::Proc();
    EXPECT_EQ(B::Int_Glob, 5);
    EXPECT_TRUE(B::Bool_Glob);
    EXPECT_EQ(B::Ch_1_Glob, 'A');
    EXPECT_EQ(B::Ch_2_Glob, 'B');
    // Depends on the number of runs, unlike the other values here; whoever changes the loop count
    // must change this too.
    EXPECT_EQ(B::Arr_2_Glob[8][7], 1'000'009);
    EXPECT_EQ(B::Arr_1_Glob[8], 7);
    EXPECT_EQ(B::Ptr_Glob->Discr, B::Ident_1);
    EXPECT_EQ(B::Ptr_Glob->Enum_Comp, B::Ident_3);
    EXPECT_EQ(B::Ptr_Glob->Int_Comp, 17);
    B::Release();

    // Each swap has a partner within the list.
    std::vector<int32_t> mem(1 << 22);
    Benchmark_Memory::MemorySet(mem, 1);
    const int32_t sum = Benchmark_Memory::MemoryRead(mem);
    // Swapping only moves values, so the sum must stay the same, while the changed first entry
    // shows that something did move. A partner outside the list would bring in a foreign value.
    Benchmark_Memory::MemorySwap(mem);
    EXPECT_NE(mem[0], 1);
    EXPECT_EQ(Benchmark_Memory::MemoryRead(mem), sum);
}

TEST(Samples, WrapTheirValues) {
    const struct {
        int32_t value, min, max;
        bool loop;
        int32_t expected;
    } numbers[] = {{-1, 0, 29, true, 29}, {35, 0, 29, true, 0}, {205, 0, 200, false, 200}, {-3, 0, 200, false, 0}};
    for (auto& c : numbers) EXPECT_EQ(SampleSwf::Limit(c.value, c.min, c.max, c.loop), c.expected) << c.value;
    // The same rule for 300 rows: 350 gives 0, not 50, and -50 gives 299, not 250.
    const struct { int32_t index, expected; } rows[] = {{350, 0}, {-50, 299}, {299, 299}, {300, 0}, {1000, 0}};
    for (auto& c : rows) EXPECT_EQ(SampleMessage::WrapIndex(c.index, 300), c.expected) << c.index;
    // Three characters for each byte and one more after each full row of 16: 20 bytes give 48 + 1
    // + 12 = 61.
    EXPECT_EQ(SampleFileSave::Dump(Bytes(20, 0xaf)).size(), 16 * 3 + 1 + 4 * 3u);
    // The dump ends after 256 bytes, which are 16 full rows: 768 + 16 = 784.
    EXPECT_EQ(SampleFileSave::Dump(Bytes(300)).size(), 256 * 3 + 16u);
    // Speeds are held between 0.5 and 3, and an empty text gives no speed at all.
    EXPECT_EQ(TestMovie::SpeedOf("5"), 3);
    EXPECT_EQ(TestMovie::SpeedOf("0.1"), 0.5f);
    EXPECT_FALSE(TestMovie::SpeedOf(""));
}

TEST(Wireframe, ShowsEdgesAndPutsTheTrianglesBack) {
    auto* object = SceneObject::Create("shape");
    auto* renderer = object->Add<MeshRenderer>();
    renderer->m_Mesh = Mesh::Quad();
    const MaterialPtr own = std::make_shared<Material>();
    renderer->m_SharedMaterials = {own};
    const std::vector<uint16_t> triangles = renderer->m_Mesh->m_Indices;
    auto* lines = object->Add<Wireframe>();
    // Several rounds show that switching off brings back the real triangles and material, and not
    // something kept from an earlier round.
    for (int32_t i = 0; i < 3; ++i) {  // again and again
        lines->ON = true;
        ScenePlayer::Frame(0.1f);
        const auto& edges = renderer->m_Mesh->m_Indices;
        ASSERT_EQ(edges.size(), 12u);
        // Pairs of indices are lines. A triangle a, b, c becomes a-b, c-a and c-b, six indices, so
        // the quad's two triangles make 12.
        EXPECT_EQ((std::vector(edges.begin(), edges.begin() + 6)),
                  (std::vector{triangles[0], triangles[1], triangles[2], triangles[0], triangles[2], triangles[1]}));
        EXPECT_NE(renderer->m_SharedMaterials[0], own);
        lines->ON = false;
        ScenePlayer::Frame(0.1f);
        EXPECT_EQ(renderer->m_Mesh->m_Indices, triangles);
        EXPECT_EQ(renderer->m_SharedMaterials[0], own);
    }
    EXPECT_EQ(Mesh::Quad()->m_Indices, triangles) << "others keep the mesh";
    Mesh two;
    two.m_Indices = {0, 1, 2, 0, 2, 3};
    Wireframe::polygonToTwoEdgeLine(two);
    // This form draws two edges of each triangle, a-b and c-a, and leaves out b-c: 0, 1, 2 becomes
    // 0-1 and 2-0.
    EXPECT_EQ(two.m_Indices, (std::vector<uint16_t>{0, 1, 2, 0, 0, 2, 3, 0}));
    ScenePlayer::Reset();
}

namespace {
struct DeveloperScenes : SceneTest {
    DeveloperScenes() : SceneTest(testing::TempDir() + "developer_scenes") {
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
    }
    // These members are static and would carry one test's user into the next.
    ~DeveloperScenes() override { GameUser::Clear(), GameUser::m_LoginId.clear(); }
    template <class F>
    static bool Wait(F done) {
        for (int32_t i = 0; i < 20000 && !done(); ++i) {  // quick, unless the machine is busy
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    }
};
}  // namespace

TEST_F(DeveloperScenes, TalkOverSockets) {
    // Cuts off "http" and puts "ws" in its place; an "https" would turn into "wss" the same way.
    const std::string socket = "ws" + server.Url().substr(4) + "/websocket/gvg/";
    auto* scene = SceneObject::Create("Socket")->Add<SceneTestWebSocket>();
    scene->Connect(socket + "1");
    // The first message has to be in before the list is overwritten below, or it could arrive
    // later and spoil the comparison.
    ASSERT_TRUE(Wait([&] { return !scene->m_MsgList.empty(); }));
    scene->m_MsgList = "c\nb\na";
    scene->SendMessage(scene->CreateCommand("chat_message", "d"));
    EXPECT_TRUE(Wait([&] { return scene->m_MsgList == "d\nc\nb\na"; })) << scene->m_MsgList;

    GameUser::m_UserId = 7;
    GameNetPostBase::SetSessionId("secret");
    GameNetPostBase::SetSeqNo(41);
    {
        LogCapture log;
        scene->SendMessage(scene->CreateCommand("php", "x"));
        // The number going from 41 to 42 is the sign that the command was carried out. Only then
        // can the log be searched for the session id.
        ASSERT_TRUE(Wait([&] { return GameNetPostBase::SeqNo() == 42; }));
        EXPECT_FALSE(log.Has("secret"));
    }
    // Handed straight to the receiver, without the server: an empty text, JSON without a command,
    // and something that isn't JSON. Each answer is the error followed by the text received.
    for (auto& [text, expected] : {std::pair<std::string, std::string>{"", "エラー:メッセージが空です。\n"},
                                   {"{}", "エラー:command キーが見つかりませんでした。\n{}"},
                                   {"<", "エラー:JSONではありません。\n<"}}) {
        scene->OnReceiveMessage(text);
        EXPECT_EQ(scene->m_PHPResponce, expected);
    }
    GameNetPostBase::SetSessionId({});
    GameNetPostBase::SetSeqNo(-1);

    // What cannot be reached says so, and nothing goes in the clear to others.
    for (const char* url : {"ws://127.0.0.1:1/", "ws://203.0.113.1/"}) {
        scene->Disconnect();
        scene->Connect(url);
        EXPECT_TRUE(Wait([&] { return scene->m_Error.has_value(); })) << url;
        EXPECT_FALSE(scene->IsConnected());
    }
    // A stress test of zero must not leave the scene marked as busy.
    scene->StressTest(0);
    EXPECT_FALSE(scene->m_IsExecStressTest);
}

TEST_F(DeveloperScenes, ARefusedLoginChangesNothing) {
    auto* scene = SceneObject::Create("Login")->Add<SceneTestUrlAccess>();
    GameUser::m_LoginId = "nobody";
    GameUser::m_UserId = 5;
    scene->m_LoginStep = SceneTestUrlAccess::eLoginStep::INIT_START;
    ASSERT_TRUE(
        Wait([&] { return scene->m_NetDebugLogin && scene->m_LoginStep == SceneTestUrlAccess::eLoginStep::NONE; }));
    EXPECT_EQ(GameUser::m_UserId, 5);
}

TEST_F(DeveloperScenes, StacksFollowEachOther) {
    MenuMan::MenuStackPush(New<TestMenuStackA>());
    // Looks the stack up anew each time, since the title pushed later is another object.
    auto title = [] { return MenuMan::FindStackType<TestMenuStackA>(); };
    ASSERT_TRUE(Wait([&] { return title() && title()->IsCreate(); }));
    Ptr<TestMenuA> menu = title()->MenuFind<TestMenuA>();
    ASSERT_TRUE(Wait([&] { return menu->m_TestFormA && menu->m_TestFormA->m_Mode == TestFormA::MODE::IDLE; }));
    menu->m_TestFormA->Pressed(eUiBtnType::Btn04);
    Frame();
    // One frame handles WAIT_INIT, which sums up the stored answers as 1 + 30 + 30. A second frame
    // would already have counted down to 60.
    EXPECT_EQ(menu->m_WaitFrame, 61);
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<TestMenuStackB>(); }));
    // The shared menu was taken over; a second title finds its answers stored.
    EXPECT_TRUE(MenuMan::MenuCmnGet<TestMenuC>(MenuMan::MenuType::VORN_TEST));
    MenuMan::MenuStackPush(New<TestMenuStackA>());
    LogCapture log;
    // Once the form exists, FormInsert() has run a second time, and storing the answers again
    // would have shown in the log.
    EXPECT_TRUE(Wait([&] { return title()->IsCreate() && title()->MenuFind<TestMenuA>()->m_TestFormA; }));
    EXPECT_FALSE(log.Has("stored already"));
}
