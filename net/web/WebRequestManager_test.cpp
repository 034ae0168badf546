#include "net/web/WebRequestManager.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/http/HttpClient.h"
#include "engine/render/Texture.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "localserver/HttpServer.h"
#include "net/GameAddress.h"
#include "net/web/NetBase.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/GameSceneBase.h"

namespace {
struct Ask : NetBase {
    explicit Ask(const std::string& url) : NetBase(url) {
        AddParam("param", "first");
        AddRetryParam("param", "again");
    }
    void ResultEvent() override { code = mReturnCode == -1 ? (m_ResultJson ? 0 : -5) : int32_t(mReturnCode); }
    void DoResult() override {
        ++handled;
        if (fails) throw std::out_of_range("a handler's own mistake");
    }
    int32_t code = 1, handled = 0;
    bool fails = false;
};

struct Download : NetFileBase {
    using NetFileBase::NetFileBase;
    void DoResult() override { mReturnCode = 0; }
};

struct Pipeline : testing::Test {
    Pipeline()
        : server({.request = [this](const ServerRequest& request) { return Answer(request); }, .anyHost = true}) {
        WebRequestManager::Create();
        manager = WebRequestManager::Instance();
        manager->SetRetryChkCallback([this] { return ++questions, answer; });
    }
    ~Pipeline() override {
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
        ScenePlayer::Reset();
        FreeReleasedObjects();
    }
    ServerReply Answer(const ServerRequest& request) {
        sent.push_back(request.path + (request.form.count("param") ? " " + request.form.at("param") : ""));
        ServerReply good{.body = R"({"param":{"sc":"0"}})"};
        return misbehave > 0 && misbehave-- ? bad : good;
    }
    // Steps frames of `seconds` until nothing is on its way any more; answers the game time that it took.
    double Run(double seconds = 1.0 / 30) {
        double start = Clock::GameSeconds();
        for (int i = 0; i < 20000 && manager->IsConnect(); ++i) {
            std::this_thread::sleep_for(std::chrono::microseconds(500));
            Clock::NextFrame(seconds);
            ScenePlayer::Frame(float(seconds));
        }
        EXPECT_FALSE(manager->IsConnect());
        return Clock::GameSeconds() - start;
    }
    Ptr<Ask> Send(const std::string& path = "/ask") {
        auto ask = New<Ask>(server.Url() + path);
        manager->Request(ask);
        return ask;
    }
    WebRequestManager* manager;
    std::vector<std::string> sent;  // the server's thread writes it while the main thread waits
    ServerReply bad;
    int32_t misbehave = 0, questions = 0, answer = 2;
    HttpServer server;
};

// Whom the settings name may be spoken to in the clear, nobody else: a login could be read on the way.
TEST_F(Pipeline, SaysNothingInTheClearToForeignHosts) {
    LogCapture log;
    const std::string foreign = "http://0.0.0.0" + server.Url().substr(server.Url().rfind(':'));
    for (bool named : {false, true}) {
        GameAddress::GameAddressSetting.BootUrl = named ? foreign : "https://0.0.0.0";
        auto ask = New<Ask>(foreign + "/ask");
        manager->Request(ask);
        Run();
        EXPECT_EQ(ask->code, named ? 0 : -5);
        EXPECT_EQ(sent.size(), named ? 1u : 0u);
        EXPECT_TRUE(log.Has("0.0.0.0: ")) << "the terminal tells why";
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
    }
    GameAddress::GameAddressSetting.BootUrl.clear();
}

// The rule looks at the host to which the connection goes.
TEST(WebRequestEngine, KnowsThisMachineByItsWholeAddress) {
    const std::pair<const char*, bool> cases[] = {{"http://127.0.0.1:80/x", true},
                                                  {"ws://[::1]:80", true},
                                                  {"http://localhost", true},
                                                  {"http://127.0.0.1.elsewhere.example/", false},
                                                  {"http://127.0.0.1@elsewhere.example/", false},
                                                  {"ws://127.0.0.1:80@elsewhere.example/", false},
                                                  {"ws://elsewhere.example:80@127.0.0.1/", true},
                                                  {"http://127.0.0.1\\@elsewhere.example/", false}};
    for (auto& [url, allowed] : cases) EXPECT_EQ(WebRequestEngine::IsPlainAllowed(url), allowed) << url;
}

TEST_F(Pipeline, AReplyHasAnEnd) {
    bad = {.body = std::string(100'000, 'x'), .pieces = 20}, misbehave = 3;
    const auto fetch = [&](int64_t bytes, int32_t seconds) {
        auto transfer = StartHttp({.url = server.Url() + "/ask", .mostBytes = bytes, .mostSeconds = seconds});
        while (!transfer->IsDone()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return transfer;
    };
    EXPECT_EQ(fetch(100'000, 100)->Body().size(), 100'000u);
    EXPECT_TRUE(fetch(99'999, 100)->IsNetworkError());
    bad = {.silent = true};
    EXPECT_TRUE(fetch(1, 1)->IsNetworkError());
}

TEST_F(Pipeline, EndsWhateverTheServerDoes) {
    struct Case {
        const char* name;
        ServerReply bad;
        int32_t times;
        int32_t answer;
        int32_t code, sends, questions;
        double step = 1.0 / 30;
    };
    const std::string body = R"({"param":{"sc":"0"}})";
    const Case cases[] = {
        {"in parts", {.body = body, .pieces = 7}, 1, 2, 0, 1, 0},
        {"cut off once", {.body = body, .cutAfter = 9}, 1, 2, 0, 2, 0},
        {"error status three times", {.status = 500, .body = "no"}, 3, 2, 0, 4, 0},
        {"error status, player gives up", {.status = 500, .body = "no"}, 99, 2, -5, 4, 1},
        {"refused, player tries again", {.refuse = true}, 4, 1, 0, 5, 1},
        {"no answer, player tries again", {.silent = true}, 1, 1, 0, 2, 1, 1.0},
        {"no answer, player gives up", {.silent = true}, 99, 2, -5, 1, 1, 1.0},
        {"no JSON", {.body = "<html>"}, 1, 2, -21, 1, 0},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        LogCapture log;
        bad = c.bad, misbehave = c.times, answer = c.answer, questions = 0;
        sent.clear();
        auto ask = Send();
        double seconds = Run(c.step);
        EXPECT_EQ(ask->code, c.code);
        EXPECT_EQ(int32_t(sent.size()), c.sends);
        EXPECT_EQ(questions, c.questions);
        for (size_t i = 0; i < sent.size(); ++i) EXPECT_EQ(sent[i], i ? "/ask again" : "/ask first");
        EXPECT_GE(seconds, c.bad.silent ? 40 : 0);
        EXPECT_EQ(GameSceneBase::ErrorCode(), c.code == -5 ? -5 : 0);
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
        misbehave = 0;
        auto next = Send();
        Run();
        EXPECT_EQ(next->code, 0);
    }
}

TEST_F(Pipeline, GoesOnAfterAFailedHandlerAndACancel) {
    LogCapture log;
    auto first = New<Ask>(server.Url() + "/1"), second = New<Ask>(server.Url() + "/2");
    first->fails = true;
    manager->AddRequest(first);
    manager->AddRequest(second);
    manager->BeginRequest();
    auto third = Send("/3");  // waits for the next batch
    EXPECT_EQ(manager->GetRequestCount(WebRequestManager::BufferId::URL), 1);
    Run();
    EXPECT_EQ(first->code, -20);
    EXPECT_EQ(second->code, 0);
    EXPECT_EQ(third->code, 0);

    sent.clear();
    Ptr<Ask> batch[3];
    for (auto& ask : batch) manager->AddRequest(ask = New<Ask>(server.Url() + "/batch"));
    manager->BeginRequest();
    auto dropped = Send("/dropped");
    manager->CancelAll();
    auto after = Send("/after");
    Run();
    EXPECT_EQ(sent, (std::vector<std::string>{"/batch first", "/after first"}));
    EXPECT_EQ(batch[0]->code, 0);
    EXPECT_FALSE(batch[1]->ChkCompleted());
    EXPECT_FALSE(dropped->ChkCompleted());
    EXPECT_EQ(after->code, 0);
    EXPECT_EQ(GameSceneBase::ErrorCode(), 0);
}

// Answers whatever the test says, without a network.
struct Fake : IWebRequest {
    explicit Fake(int64_t& bytes) : received(bytes) {}
    void Send() override {}
    bool IsDone() const override { return received < 0; }
    int64_t Received() const override { return received; }
    std::string Text() const override { return R"({"param":{}})"; }
    void Abort() override {}
    int64_t& received;
};

TEST_F(Pipeline, PicturesLeaveTheLineToWhatAScreenWaitsFor) {
    int64_t comes = 0, asked = 0;
    int32_t sends = 0;
    const auto pass = [] {
        for (int i = 0; i < 5; ++i) Clock::NextFrame(0.1), ScenePlayer::Frame(0.1f);
    };
    WebRequest::SetFactory([&] { return std::make_unique<Fake>(++sends == 1 ? asked : comes); });
    Send();
    for (const char* name : {"/1.png", "/2.png", "/3.png", "/4.png"})
        manager->RequestPicture(New<Download>(std::make_shared<TextureDownloadFile>(), server.Url() + name));
    pass();
    EXPECT_EQ(sends, 3);
    asked = -1;
    pass();
    EXPECT_EQ(sends, 5);
    comes = -1;
    pass();
    WebRequest::SetFactory({});
}

TEST_F(Pipeline, NobodyWaitsForACancelledRequest) {
    for (bool silent : {true, false}) {
        SCOPED_TRACE(silent);
        bad = silent ? ServerReply{.silent = true} : ServerReply{.status = 500, .body = "no"}, misbehave = 1;
        sent.clear();
        auto old = Send();
        for (int i = 0; i < 2000 && sent.empty(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        manager->CancelAll();
        auto next = Send("/next");
        EXPECT_LT(Run(0.1), 30);
        EXPECT_EQ(old->code, -5);
        EXPECT_EQ(next->code, 0);
        EXPECT_EQ(sent, (std::vector<std::string>{"/ask first", "/next first"}));
        EXPECT_EQ(questions, 0);
        EXPECT_EQ(GameSceneBase::ErrorCode(), 0);
    }
}

TEST_F(Pipeline, SendsNothingWhileTheErrorPageIsUp) {
    LogCapture log;
    MenuMan::m_MenuCurrent = New<ErrorPageStackBase>();
    auto ask = Send();
    EXPECT_TRUE(manager->IsConnect());
    EXPECT_FALSE(manager->IsExecuting());
    manager->CancelAll();
    EXPECT_FALSE(manager->IsConnect());
    MenuMan::m_MenuCurrent = nullptr;

    // What was under way when it came leaves its reason alone.
    bad = {.silent = true}, misbehave = 1;
    Send();
    GameSceneBase::SetErrorPage(-10, "new data");
    MenuMan::m_MenuCurrent = New<ErrorPageStackBase>();
    Run(1);
    EXPECT_EQ(GameSceneBase::ErrorCode(), -10);
    MenuMan::m_MenuCurrent = nullptr;
}

TEST_F(Pipeline, OutlivesARequestThatCannotBeMade) {
    LogCapture log;
    struct Broken : Ask {
        using Ask::Ask;
        void Request() override { throw std::out_of_range("no such player"); }
    };
    manager->AddRequest(New<Broken>(server.Url() + "/broken"));
    auto next = Send();
    Run();
    EXPECT_EQ(next->code, 0);
    EXPECT_EQ(GameSceneBase::ErrorCode(), -5);
}

TEST_F(Pipeline, KeepsADownloadOnlyWhenItIsWhole) {
    const std::string path = "build/test_download/file.png", part = path + "_dl";
    auto download = [&] {
        auto file = std::make_shared<FileDownloadFile>();
        auto request = New<Download>(file, server.Url() + "/file.png", path);
        manager->Request(request);
        Run();
        return request->mReturnCode;
    };
    ASSERT_TRUE(MakeFolder("build/test_download"));
    LogCapture log;
    for (auto& reply : {ServerReply{.status = 404, .body = "not here"}, ServerReply{.body = "half", .cutAfter = 2}}) {
        bad = reply, misbehave = 99;
        EXPECT_EQ(download(), -1);
        EXPECT_FALSE(FileExists(path));
        EXPECT_FALSE(FileExists(part));
        GameSceneBase::SetErrorPageClear();
    }
    misbehave = 1;
    const double began = Clock::GameSeconds();
    EXPECT_EQ(download(), 0);
    EXPECT_LT(Clock::GameSeconds() - began, 5) << "cut once, it comes anew at once";
    EXPECT_EQ(ReadTextFile(path).ValueOr(""), R"({"param":{"sc":"0"}})");
    EXPECT_FALSE(FileExists(part));

    // Asked for again on its way, it is not written by two.
    ASSERT_TRUE(DeleteFile(path));
    bad = {.body = std::string(200'000, 'x'), .pieces = 20}, misbehave = 1;
    const auto ask = [&] {
        auto file = New<Download>(std::make_shared<FileDownloadFile>(), server.Url() + "/file.png", path);
        manager->Request(file);
        return file;
    };
    auto first = ask();
    for (int i = 0; i < 2000 && first->Progress() <= 0; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Clock::NextFrame(0.01), ScenePlayer::Frame(0.01f);
    }
    ask();
    Run();
    EXPECT_EQ(ReadTextFile(path).ValueOr(""), bad.body);

    bad = {.status = 404, .body = "no picture"}, misbehave = 1;
    auto picture = std::make_shared<TextureDownloadFile>();
    manager->Request(New<Download>(picture, server.Url() + "/picture.png"));
    Run();
    EXPECT_TRUE(picture->mIsErrorTexture);
    EXPECT_EQ(picture->mTextureData, Texture::Error());
    ASSERT_TRUE(DeleteFolder("build/test_download"));
}

TEST_F(Pipeline, WaitsAsLongAsBytesArrive) {
    int64_t bytes = 0;
    WebRequest::SetFactory([&] { return std::make_unique<Fake>(bytes); });
    auto ask = Send();
    auto pass = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) Clock::NextFrame(1), ScenePlayer::Frame(1);
    };
    for (int i = 0; i < 5; ++i) pass(39), ++bytes, pass(1);
    EXPECT_EQ(questions, 0);
    EXPECT_FALSE(ask->ChkCompleted());
    bytes = -1;
    pass(2);
    EXPECT_EQ(ask->code, 0);
    WebRequest::SetFactory({});
}

TEST_F(Pipeline, WhoGivesUpWaitsForNoOtherFile) {
    int64_t first = 0, stuck = 0;
    int32_t sends = 0;
    WebRequest::SetFactory([&] { return std::make_unique<Fake>(sends++ ? stuck : first); });
    for (const char* name : {"/1", "/2", "/3", "/4"})
        manager->Request(New<Download>(std::make_shared<BinaryDownloadFile>(), server.Url() + name));
    EXPECT_EQ(sends, 1) << "one after the other";
    first = -1;
    int32_t seconds = 0;
    for (; seconds < 200 && GameSceneBase::ErrorCode() == 0; ++seconds) Clock::NextFrame(1), ScenePlayer::Frame(1);
    EXPECT_LT(seconds, 50);
    manager->CancelAll();
    Run(1);
    WebRequest::SetFactory({});
}
}  // namespace
