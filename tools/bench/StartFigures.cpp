#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Preferences.h"
#include "engine/base/WorkSeconds.h"
#include "engine/device/GameLoop.h"
#include "engine/device/PlayScript.h"
#include "engine/http/HttpClient.h"
#include "engine/render/ObjectFile.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"
#include "framework/screen/MenuMan.h"
#include "localserver/GameServer.h"
#include "net/GameAddress.h"
#include "scenes/GameScenes.h"
#include "scenes/SceneHome.h"
#include "tools/bench/Bench.h"

namespace {
using Time = std::chrono::steady_clock;
const std::string FOLDER = "build/bench_start";

struct Game {
    Game() : server({.content = Folders().shipped, .stateFile = FOLDER + "/player.json"}) {
        Folders().persistent = FOLDER, Folders().cache = FOLDER + "/cache";
        (void)AppPreferences().Open(FOLDER + "/preferences");
        Clock::FollowFrames(DateTime::UtcNow());
        GameAddress::GameAddressSetting.BootUrl = server.Url();
        SoundMixer::Start(SoundMixer::eOutput::SILENT);
        ObjectFile::ReadShippedTemplates();
        RegisterGameScenes();
        ScenePlayer::Load("Start");
    }
    ~Game() { GameLoop::Shutdown(); }
    void Play(const char* lines) {
        PlayScript script(lines);
        while (!script.IsFinished()) {
            GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
            script.Step(false);
            if (RunningTransfers() > 0) std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        if (!script.Error().empty()) throw std::runtime_error(script.Error());
    }
    struct Way {
        double scene = 0, screen = 0;  // seconds until the home scene runs; until its first screen can be used
    };
    // At the pace of a real screen.
    Way ToHome() {
        Way way;
        const double start = WorkSeconds();
        double last = start;
        while (SceneHome::GetNowScene() != SceneHome::SceneTab::SCENE_HOME || SceneHome::IsTransition() ||
               !MenuMan::IsCurrentMenuReady()) {
            const double now = WorkSeconds();
            GameLoop::Frame(now - std::exchange(last, now), GameLoop::eDrawing::SKIP);
            std::this_thread::sleep_for(std::chrono::duration<double>(now + GameLoop::Pace() - WorkSeconds()));
            if (way.scene == 0 && MenuMan::GetCurrentSceneName() == "Home") way.scene = WorkSeconds() - start;
            if (now - start > 60) throw std::runtime_error("the home screen does not come");
        }
        way.screen = WorkSeconds() - start;
        return way;
    }
    GameServer server;
};

constexpr const char* TO_TITLE = "wait caution\nframes 15\ntouch\nwait root_title_bc_layout_root/code\nframes 120\n";

// A player comes back who fetched everything before, as another process.
Game::Way Return() {
    (void)DeleteFolder(FOLDER);
    const pid_t earlier = fork();
    if (earlier == 0) {
        try {
            Game game;
            for (const char* name : {"uuid", "userName"}) game.server.Keep(name, "earlier");  // no lesson awaits him
            game.Play(TO_TITLE);
            game.Play(
                "tap root_title_bc_layout_root/con_btn_02\n"
                "tap root_title_agr_1_layout_root/con_btn_00\ntap Submit\n"
                "tap root_c_win_s_layout_root/con_btn_01\nframes 1");
            game.ToHome();
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            _exit(1);
        }
        (void)AppPreferences().Save();
        _exit(0);
    }
    int status = 0;
    waitpid(earlier, &status, 0);
    if (status != 0) return {1e9, 1e9};
    Game game;
    game.Play(TO_TITLE);
    game.Play("tap root_title_bc_layout_root/con_btn_02");
    return game.ToHome();
}
const Game::Way& Returned() {
    static const Game::Way way = Return();
    return way;
}

const Figure g_Scene{"from the title's start button to the home scene, s", "1.2 s with everything cached", 1.2, [] {
                         return Figure::Result{Returned().scene, "at the pace of a real screen"};
                     }};
const Figure g_Screen{"from the title's start button to the home screen's first button, s", "2 s", 2, [] {
                          return Figure::Result{Returned().screen, "the same way"};
                      }};

double FirstPicture() {
    (void)DeleteFolder(FOLDER);
    const std::string script = FOLDER + "/first.play";
    const std::string picture = FOLDER + "/first.png";
    (void)WriteFile(script, ByteView("shot " + picture + "\nquit\n"));
    const std::string client = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "client";
    auto start = Time::now();
    pid_t game = fork();
    if (game == 0) {
        execl(client.c_str(), "client", "--headless", "--data", FOLDER.c_str(), "--server", "http://127.0.0.1:1",
              "--play", script.c_str(), nullptr);
        _exit(1);
    }
    int status = 0;
    while (!FileExists(picture) && waitpid(game, &status, WNOHANG) == 0)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const double seconds = std::chrono::duration<double>(Time::now() - start).count();
    double computed = 0, waited = 0;  // for a busy processor; ns
    std::ifstream("/proc/" + std::to_string(game) + "/schedstat") >> computed >> waited;
    if (!FileExists(picture)) return 1e9;
    waitpid(game, &status, 0);
    return seconds - waited / 1e9;
}
const Figure g_Frame{"from the start of the process to its first picture, s", "at most 0.4 s", 0.4, [] {
                         std::vector<double> starts;
                         for (int i = 0; i < 5; ++i) starts.push_back(FirstPicture());
                         return Figure::Result{Middle(starts), "off screen, on the device"};
                     }};
}  // namespace
