#include "engine/base/File.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <utility>

#include "engine/base/Number.h"
#include "engine/base/Path.h"

namespace fs = std::filesystem;

namespace {
Failure Failed(const std::string& path) { return {path + ": " + std::strerror(errno)}; }

struct Descriptor {
    int number;
    ~Descriptor() {
        if (number >= 0) ::close(number);
    }
};

// A file is always written under the same other name: what a killed program has left there is taken by the next write.
// Who writes at the same time waits until it has its own name.
int OpenBeside(const std::string& beside, mode_t mode) {
    for (;;) {
        Descriptor file{::open(beside.c_str(), O_WRONLY | O_CREAT | O_NOFOLLOW | O_CLOEXEC, 0600)};
        struct stat held {};
        struct stat there {};
        if (file.number < 0 || ::flock(file.number, LOCK_EX) != 0 || ::fstat(file.number, &held) != 0) return -1;
        if (::stat(beside.c_str(), &there) != 0 || there.st_ino != held.st_ino) continue;
        if (::fchmod(file.number, mode) != 0 || ::ftruncate(file.number, 0) != 0) return -1;
        return std::exchange(file.number, -1);
    }
}

void SyncFolder(const std::string& path) {
    std::string folder(FolderOf(path));
    Descriptor file{::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    if (file.number >= 0) ::fsync(file.number);
}
}  // namespace

Result<Bytes> ReadFile(const std::string& path) {
    Descriptor file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.number < 0) return Failed(path);
    struct stat info {};
    if (::fstat(file.number, &info) != 0) return Failed(path);
    if (S_ISDIR(info.st_mode)) return Failure{path + ": is a folder"};
    Bytes bytes(static_cast<size_t>(info.st_size) + 1);  // one more finds the end without growing
    size_t done = 0;
    for (;;) {
        if (done == bytes.size()) bytes.resize(done + 65536);  // it has grown
        ssize_t got = ::read(file.number, bytes.data() + done, bytes.size() - done);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) return Failed(path);
        if (got == 0) break;
        done += static_cast<size_t>(got);
    }
    bytes.resize(done);
    return bytes;
}

Result<std::string> ReadTextFile(const std::string& path) {
    auto bytes = ReadFile(path);
    if (!bytes) return Failure{bytes.Error()};
    std::string_view text = ByteView(*bytes).Text();
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    return std::string(text);
}

Result<void> WriteFile(const std::string& path, ByteView bytes, FileAccess access) {
    if (auto made = MakeFolder(std::string(FolderOf(path))); !made) return made;
    const std::string beside = path + ".new";
    Descriptor file{OpenBeside(beside, access == FileAccess::Private ? 0600 : 0644)};
    if (file.number < 0) return Failed(path);
    auto give_up = [&] {
        Failure failure = Failed(path);
        ::unlink(beside.c_str());
        return failure;
    };
    for (size_t done = 0; done < bytes.size();) {
        ssize_t put = ::write(file.number, bytes.data() + done, bytes.size() - done);
        if (put < 0 && errno == EINTR) continue;
        if (put < 0) return give_up();
        done += static_cast<size_t>(put);
    }
    if (::fsync(file.number) != 0) return give_up();
    if (::rename(beside.c_str(), path.c_str()) != 0) return give_up();
    SyncFolder(path);
    return {};
}

Result<void> MoveFile(const std::string& from, const std::string& to) {
    if (auto made = MakeFolder(std::string(FolderOf(to))); !made) return made;
    if (::rename(from.c_str(), to.c_str()) != 0) return Failed(from);
    return {};
}
Result<std::string> KeepAside(const std::string& path) {
    std::string aside = path + ".damaged";
    for (int32_t i = 2; FileExists(aside); ++i) aside = path + ".damaged" + ToText(i);
    if (auto moved = MoveFile(path, aside); !moved) return Failure{moved.Error()};
    return aside;
}

bool FileExists(const std::string& path) {
    std::error_code error;
    return fs::is_regular_file(path, error);
}
bool FolderExists(const std::string& path) {
    std::error_code error;
    return fs::is_directory(path, error);
}

Result<void> MakeFolder(const std::string& path) {
    std::error_code error;
    if (!path.empty()) fs::create_directories(path, error);
    if (error) return Failure{path + ": " + error.message()};
    return {};
}

Result<void> DeleteFile(const std::string& path) {
    if (::unlink(path.c_str()) != 0 && errno != ENOENT) return Failed(path);
    return {};
}

Result<void> DeleteFolder(const std::string& path) {
    std::error_code error;
    Result<void> result;
    std::vector<fs::path> entries;
    for (fs::directory_iterator entry(path, error), end; !error && entry != end; entry.increment(error))
        entries.push_back(entry->path());
    if (error == std::errc::no_such_file_or_directory) return {};
    if (error) return Failure{path + ": " + error.message()};
    for (auto& entry : entries) {
        bool folder = fs::is_directory(fs::symlink_status(entry, error));
        auto deleted = folder ? DeleteFolder(entry.string()) : DeleteFile(entry.string());
        if (!deleted && result) result = deleted;
    }
    if (result && ::rmdir(path.c_str()) != 0) return Failed(path);
    return result;
}

std::vector<std::string> ListFiles(const std::string& folder) {
    std::vector<std::string> files;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        std::error_code ignored;
        if (entry->is_regular_file(ignored)) files.push_back(entry->path().string());
    }
    std::sort(files.begin(), files.end());
    return files;
}

int32_t FreeSpaceMiB(const std::string& folder) {
    struct statvfs info {};
    fs::path there = folder;  // or what will hold it
    while (::statvfs(there.empty() ? "." : there.c_str(), &info) != 0) {
        if (errno != ENOENT || there.empty()) return 99999999;
        there = there.parent_path();
    }
    uint64_t space = static_cast<uint64_t>(info.f_bavail) * info.f_frsize >> 20;
    return static_cast<int32_t>(std::min<uint64_t>(space, 99999999));
}
