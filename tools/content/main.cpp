#include <fcntl.h>
#include <sys/file.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <set>
#include <thread>

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "tools/content/Content.h"

namespace {
const ContentPacker PACKERS[] = {
    {"bundles", PackBundles}, {"films", PackFilms},        {"images", PackImages},     {"layouts", PackLayouts},
    {"master", PackMaster},   {"people", PackPeople},      {"pictures", PackPictures}, {"sounds", PackSounds},
    {"story", PackStories},   {"tutorial", PackTutorials},
};

const char* const USAGE = R"(contenttool COMMAND
  pack CONTENT TARGET       checks the content's sources and writes what the game and its server read
  layouts MISSING CONTENT   adds to the layouts the parts that the client noted in the file MISSING, and empties it
)";

std::set<std::string> g_Results;

std::string Slashed(std::string path) { return path.ends_with("/") ? path : path + "/"; }

// Which files there are, and when each was written.
std::string Times(const std::string& folder, std::string_view ending = "") {
    std::string times;
    for (auto& file : ListFiles(folder)) {
        std::error_code gone;
        if (file.ends_with(ending))
            times += file.substr(Slashed(folder).size()) + " " +
                     ToText(std::filesystem::last_write_time(file, gone).time_since_epoch().count()) + "\n";
    }
    return times;
}

int PackAll(const std::string& content, const std::string& target) {
    std::set<std::string> folders;
    for (auto& file : ListFiles(content)) {
        auto name = file.substr(Slashed(content).size());
        if (auto slash = name.find('/'); slash != std::string::npos) folders.insert(name.substr(0, slash));
    }
    int failed = 0;
    std::vector<std::string> order(folders.begin(), folders.end());
    std::ranges::stable_partition(order, [](auto& folder) { return folder == "pictures"; });  // layouts look at them
    for (auto& folder : order) {
        void (*pack)(const std::string&, const std::string&) = CopyContent;
        for (auto& packer : PACKERS)
            if (folder == packer.folder) pack = packer.pack;
        try {
            pack(JoinPath(content, folder), JoinPath(target, folder));
        } catch (const FormatError& error) {
            std::fprintf(stderr, "%s\n", error.what());
            ++failed;
        }
    }
    try {
        WriteLists(target);
    } catch (const FormatError& error) {
        std::fprintf(stderr, "%s\n", error.what());
        ++failed;
    }
    return failed ? 1 : 0;
}

// While the sources, this program and what it has made are as the last pack left them, there is nothing to do.
int Pack(const std::string& content, const std::string& target) {
    // Whoever packs at the same time waits, and then has nothing to do either.
    (void)MakeFolder(target);
    ::flock(::open(target.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC), LOCK_EX);
    const std::string programs = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::string sources = Times(content) + Times(programs, "contenttool") + Times(programs, ".so"),
                      stamp = target + ".stamp";
    const auto state = [&] { return ToHex(Md5(ByteView(sources + Times(target)))); };
    const auto before = Split(ReadTextFile(stamp).ValueOr(""), '\n');  // the state, then what had been made
    if (before[0] == state()) return 0;
    const int failed = PackAll(content, target);
    for (size_t i = 1; i < before.size(); ++i) {
        const std::string file = JoinPath(target, before[i]);
        if (failed)
            KeepResult(file);
        else if (!g_Results.contains(file))
            (void)static_cast<bool>(DeleteFile(file));
    }
    std::string made;
    for (auto& file : g_Results) made += "\n" + file.substr(Slashed(target).size());
    (void)WriteFile(stamp, (failed ? "" : state()) + made);  // without it the next pack looks at all once more
    return failed;
}
}  // namespace

std::string ReadSource(const std::string& file) {
    auto text = ReadTextFile(file);
    if (!text) throw FormatError(text.Error());
    return *text;
}
void KeepResult(const std::string& file) {
    static std::mutex lock;
    std::lock_guard guard(lock);
    g_Results.insert(file);
}
const std::set<std::string>& Results() { return g_Results; }
void WriteResult(const std::string& file, ByteView bytes) {
    KeepResult(file);
    if (FileExists(file) && ReadFile(file).ValueOr({}) == bytes.Copy()) return;
    if (auto done = WriteFile(file, bytes); !done) throw FormatError(done.Error());
}

void Parallel(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::mutex lock;
    std::string errors;
    {
        std::vector<std::jthread> threads;
        for (size_t t = 0; t < std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++t)
            threads.emplace_back([&] {
                for (size_t i; (i = next++) < count;) {
                    try {
                        work(i);
                    } catch (const FormatError& error) {
                        std::lock_guard guard(lock);
                        errors += (errors.empty() ? "" : "\n") + std::string(error.what());
                    }
                }
            });
    }
    if (!errors.empty()) throw FormatError(errors);
}

void CopyContent(const std::string& from, const std::string& to) {
    for (auto& file : ListFiles(from)) {
        auto bytes = ReadFile(file);
        if (!bytes) throw FormatError(bytes.Error());
        WriteResult(JoinPath(to, file.substr(Slashed(from).size())), *bytes);
    }
}

int main(int count, char** words) {
    std::string command = count > 1 ? words[1] : "";
    if (command == "pack" && count == 4) return Pack(words[2], words[3]);
    if (command == "layouts" && count == 4) {
        try {
            std::printf("%d parts added\n", AddMissingParts(words[2], words[3]));
            return 0;
        } catch (const FormatError& error) {
            std::fprintf(stderr, "%s\n", error.what());
            return 1;
        }
    }
    std::fputs(USAGE, stderr);
    return 2;
}
