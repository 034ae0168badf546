#include <linux/close_range.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <thread>

#include "client/PlayCommands.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/base/WorkSeconds.h"
#include "engine/device/Device.h"
#include "engine/device/GameLoop.h"
#include "engine/device/MainWindow.h"
#include "engine/device/PlayScript.h"
#include "engine/http/HttpClient.h"
#include "engine/render/Graphics.h"
#include "engine/render/ObjectFile.h"
#include "engine/render/PictureWorkers.h"
#include "engine/render/Texture.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"
#include "framework/layout/MissingParts.h"
#include "framework/layout/PictureAtlas.h"
#include "net/GameAddress.h"
#include "scenes/GameScenes.h"
#ifdef DEVTOOLS
#include "devtools/DevTools.h"
#endif

// How the heap is set up: what large pictures took goes back at once, all else after half a second. Memory that is new
// to the program costs more than what is done with it, so the next screen takes what the last one had, whoever had it.
extern "C" {
const char* malloc_conf =
    "oversize_threshold:2097152,dirty_decay_ms:500,muzzy_decay_ms:0,narenas:2,background_thread:true";
int mallctl(const char*, void*, size_t*, void*, size_t) __attribute__((weak));  // the sanitizers have their own heap
}

namespace {
constexpr char USAGE[] = R"(client [options]
  --headless     draws off screen
  --fast         frames of 1/30 s as fast as they go
  --play FILE    follows a script of taps (commands: engine/device/PlayScript.h, client/PlayCommands.cpp)
                 "--play -" follows what is typed, one command after the other; the game stands still between them
  --from N       begins behind its first N commands
  --size WxH     the screen's size in pixels, 1334x750 at first
  --server URL   the game server
  --url LINK     the link that launched the game, like qeld.atom://...
  --phone        as on a phone: web pages open in the game
  --later N      its clock is N seconds ahead of the machine's
  --data DIR     where the player's files are kept
  --scene NAME   begins in that scene; "Debug" lists them (developer builds)
  --layout NAME  the layout that the scene "Layout" shows, like c_win/root_c_win_s (developer builds)
)";

struct Options {
    bool headless = false, fast = false, help = false;
    int32_t width = 1334, height = 750, from = 0;
    std::string play, scene = "Start";
};

// Says what is wrong; empty when nothing is.
std::string Read(int count, char** words, Options& options) {
    std::string wrong;
    for (int i = 1; i < count && wrong.empty(); ++i) {
        const std::string word = words[i];
        auto value = [&]() -> std::string {
            if (i + 1 < count && !std::string_view(words[i + 1]).starts_with("--")) return words[++i];
            wrong = word + " needs a value.";
            return "";
        };
        if (word == "--headless")
            options.headless = true;
        else if (word == "--fast")
            options.fast = true;
        else if (word == "--help")
            options.help = true;
        else if (word == "--play")
            options.play = value();
        else if (word == "--from")
            options.from = std::atoi(value().c_str());
        else if (word == "--later")
            Clock::Move(TimeSpan::FromSeconds(std::atoi(value().c_str())));
        else if (word == "--server")
            Application::SetOption("server", value());
        else if (word == "--url")
            Application::SetOption("url", value());
        else if (word == "--phone")
            Application::SetOption("phone", "1");
#ifdef DEVTOOLS
        else if (word == "--layout")
            Application::SetOption("layout", value());
        else if (word == "--scene")
            options.scene = value();
#endif
        else if (word == "--data")
            Folders().persistent = value(), Folders().cache = JoinPath(Folders().persistent, "cache");
        else if (word == "--size") {
            const std::string size = value();
            char more = 0;
            if (wrong.empty() &&
                (std::sscanf(size.c_str(), "%dx%d%c", &options.width, &options.height, &more) != 2 ||
                 std::min(options.width, options.height) < 16 || std::max(options.width, options.height) > 8192))
                wrong = word + " " + size + " is no size from 16x16 to 8192x8192.";
        } else
            wrong = "What is \"" + word + "\"?";
    }
    return wrong;
}

// What the program has asked of its heap and not given back, in MB.
double Held() {
    if (!mallctl) return 0;
    uint64_t now = 1;
    size_t bytes = 0, size = sizeof bytes;
    mallctl("epoch", nullptr, nullptr, &now, sizeof now);  // else it answers what it counted before
    mallctl("stats.allocated", &bytes, &size, nullptr, 0);
    return static_cast<double>(bytes) / 1e6;
}

// "measure NAME": prints the longest and the mean of the frames that were not drawn since the last such line, what the
// heap holds, all memory in use, and the longest change of screens.
struct Frames {
    double longest = 0, sum = 0;  // seconds
    int32_t count = 0;
} g_Frames;
bool Measure(const std::string& name) {
    int64_t pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    const Frames frames = std::exchange(g_Frames, {});
    std::printf("%s: %.1f ms %.3f ms %.1f MB %.0f MB %.2f s\n", name.c_str(), frames.longest * 1000,
                frames.sum * 1000 / std::max(frames.count, 1), Held(),
                static_cast<double>(pages * sysconf(_SC_PAGESIZE)) / 1e6, LongestWay());
    std::fflush(stdout);
    return true;
}

// What a player by hand asks next, several commands with " ; " between them; nothing when he is done.
std::optional<PlayScript> Typed(const std::string& lastError) {
    std::puts(lastError.empty() ? "ok" : (lastError + "\nfailed").c_str());
    std::fflush(stdout);
    std::string line;
    if (!std::getline(std::cin, line) || line == "quit") return {};
    return PlayScript(Replace(line, " ; ", "\n"), 30);
}

// "restart": the program ends in the middle of whatever it does, as when the system takes its memory, and begins anew.
void Restart(char** words, int32_t from) {
    const std::string number = std::to_string(from);
    std::vector<char*> all;
    for (char** word = words; *word; ++word)
        if (!std::strcmp(*word, "--from"))
            ++word;
        else
            all.push_back(*word);
    for (const char* word : {"--from", number.c_str()}) all.push_back(const_cast<char*>(word));
    all.push_back(nullptr);
    close_range(3, ~0u, CLOSE_RANGE_CLOEXEC);
    execv("/proc/self/exe", all.data());
    std::perror("restart");
}
}  // namespace

int main(int count, char** words) {
    using Time = std::chrono::steady_clock;
    Options options;
    if (const std::string wrong = Read(count, words, options); !wrong.empty()) {
        std::fprintf(stderr, "%s\n%s", wrong.c_str(), USAGE);
        return 2;
    }
    if (options.help) {
        std::fputs(USAGE, stdout);
        return 0;
    }
    AddPlayCommands();
    PlayScript::AddCommand("measure", Measure);
#ifdef DEVTOOLS
    DevTools::AddCommands();
#endif
    std::optional<PlayScript> script;
    PlayScript::AddCommand("restart", [&](const std::string&) {
        Restart(words, script->Done() + 1);
        return false;
    });
    const bool typed = options.play == "-";
    if (typed)
        script = PlayScript("");
    else if (!options.play.empty()) {
        auto read = PlayScript::Read(options.play);
        if (!read) {
            std::fprintf(stderr, "%s\n", read.Error().c_str());
            return 1;
        }
        script = std::move(*read);
        script->Skip(options.from);
    }
    // The content lies beside the programs' folder, where ./run packs it.
    std::error_code failed;
    auto built = std::filesystem::read_symlink("/proc/self/exe", failed).parent_path().parent_path();
    if (!failed && FolderExists(built / "content")) Folders().shipped = built / "content";
    PictureAtlas::Prepare();
    Screen::SetShapes(4.0f / 3, 20.0f / 9);  // what the screens are laid out for
    bool open = options.headless ? MainWindow::OpenOffScreen(options.width, options.height)
                                 : MainWindow::Open("グラナクONLINE", options.width, options.height);
    if (!open) {
        if (!options.headless)
            std::fputs("The game cannot open a window here. With --headless it runs off screen.\n", stderr);
        return 1;
    }
    if (auto read = AppPreferences().Open(JoinPath(Folders().persistent, "preferences")); !read)
        std::fprintf(stderr, "%s\n", read.Error().c_str());
#ifdef DEVTOOLS
    MissingParts::s_File = JoinPath(Folders().persistent, "missing-parts.txt");
#endif
    if (options.fast) Clock::FollowFrames(DateTime::UtcNow());
    GameAddress::ReadSettings();
    if (std::string server = Application::Option("server"); !server.empty())
        GameAddress::GameAddressSetting.BootUrl = server;
    SoundMixer::Start(options.headless ? SoundMixer::eOutput::SILENT : SoundMixer::eOutput::DEVICE);
    ObjectFile::ReadShippedTemplates();
    RegisterGameScenes();
#ifdef DEVTOOLS
    DevTools::Start();
    if (!ScenePlayer::IsRegistered(options.scene)) {
        std::fprintf(stderr, "There is no scene \"%s\". Those for developers:\n", options.scene.c_str());
        for (auto& scene : DevTools::Scenes()) std::fprintf(stderr, "  %s\n", scene.name.c_str());
        return 1;
    }
#endif
    ScenePlayer::Load(options.scene);

    using Seconds = std::chrono::duration<double>;
    Time::time_point last = Time::now(), picture;
    int32_t awaited = 0;  // ms
    double pace = 1.0 / 30;
    for (int64_t frame = 0; !Application::IsQuitting() && !(script && script->IsFinished()); ++frame) {
        const Time::time_point now = Time::now();
        const double elapsed = options.fast ? pace : std::min(Seconds(now - last).count(), 0.25);
        last = now;
        // In a hurry many frames come between two pictures, and nobody sees any while the window is minimised.
        const bool due = !Application::IsPaused() &&
                         (pace > GameLoop::QUICK || Seconds(now - picture).count() * Application::FrameRate() >= 1);
        // Nobody looks at a fast run off screen but its script; now and then a frame is drawn all the same.
        const bool drawn =
            options.fast && options.headless ? frame % 60 == 0 || (script && script->WantsDrawing()) : due;
        const double began = WorkSeconds();
        GameLoop::Frame(elapsed, drawn ? GameLoop::eDrawing::DRAW : GameLoop::eDrawing::SKIP);
        if (!drawn) {
            const double took = WorkSeconds() - began;
            g_Frames = {std::max(g_Frames.longest, took), g_Frames.sum + took, g_Frames.count + 1};
        }
        if (script) script->Step(drawn);
        while (typed && script && script->IsFinished()) script = Typed(script->Error());
        if (typed && !script) break;
        if (drawn) {
            MainWindow::Present();
            picture = Time::now();
        }
        pace = GameLoop::Pace();
        // Pictures are decoded in real time, too: a fast run that went on would seem to wait long for them.
        if (!options.fast || PictureWorkers::IsDecoding())
            std::this_thread::sleep_until(now + Seconds(options.fast ? GameLoop::QUICK : pace));
        // Game time must not run away from a server that answers in real time, and a busy machine changes nothing: the
        // game stands still until the answer is there. When none comes for long, it goes on slowly.
        constexpr int32_t PATIENCE = 500, FRAME = 5;
        for (int32_t i = 0; options.fast && RunningTransfers() > 0 && (awaited < PATIENCE || i < FRAME); ++i, ++awaited)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        if (RunningTransfers() == 0) awaited = 0;
    }
    int result = 0;
    if (script && !script->Error().empty()) {
        GameLoop::Frame(0, GameLoop::eDrawing::DRAW);
        const auto seen = std::filesystem::path(options.play).stem().string() + "-failed.png";
        std::filesystem::create_directories("build", failed);
        const auto png = EncodePng(Graphics::ReadScreen());
        std::ofstream("build/" + seen, std::ios::binary)
            .write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
        std::fprintf(stderr, "%s: %s (build/%s)\n", options.play.c_str(), script->Error().c_str(), seen.c_str());
        result = 1;
    }
    GameLoop::Shutdown();
    return result;
}
