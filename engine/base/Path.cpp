#include "engine/base/Path.h"

#include <filesystem>

AppFolders& Folders() {
    static AppFolders folders;
    return folders;
}

Result<std::string> SafePath(std::string_view root, std::string_view name) {
    auto refuse = [&](const char* why) {
        std::string shown;
        for (char c : name.substr(0, 100)) shown += static_cast<unsigned char>(c) < 32 || c == 127 ? '?' : c;
        return Failure{"refused the file name \"" + shown + "\": " + why};
    };
    if (name.empty()) return refuse("it is empty");
    if (name.front() == '/') return refuse("it is absolute");
    for (char c : name)
        if (static_cast<unsigned char>(c) < 32 || c == 127) return refuse("it holds control characters");
    if (name.find('\\') != name.npos) return refuse("it holds a backslash");
    if (size_t colon = name.find(':'); colon != name.npos && colon < name.find('/')) return refuse("it has a scheme");
    for (std::string_view rest = name; !rest.empty();) {
        size_t end = rest.find('/');
        if (rest.substr(0, end) == "..") return refuse("it leads upwards");
        rest.remove_prefix(end == rest.npos ? rest.size() : end + 1);
    }
    return JoinPath(root, name);
}

bool IsBelow(std::string_view root, std::string_view path) {
    if (path.find('\0') != path.npos) return false;
    auto normal = [](std::string_view text) {
        std::error_code error;
        auto absolute = std::filesystem::absolute(std::filesystem::path(text), error).lexically_normal().string();
        while (absolute.size() > 1 && absolute.back() == '/') absolute.pop_back();
        return absolute;
    };
    std::string top = normal(root), full = normal(path);
    return full.size() > top.size() && full.starts_with(top) && (top == "/" || full[top.size()] == '/');
}

std::string JoinPath(std::string_view folder, std::string_view name) {
    std::string path(folder);
    if (!path.empty() && path.back() != '/') path += '/';
    return path += name;
}

std::string_view FileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }
std::string_view FolderOf(std::string_view path) {
    size_t slash = path.rfind('/');
    return slash == path.npos ? std::string_view() : path.substr(0, slash);
}
std::string_view Extension(std::string_view path) {
    std::string_view name = FileName(path);
    size_t dot = name.rfind('.');
    return dot == name.npos ? std::string_view() : name.substr(dot);
}
std::string_view WithoutExtension(std::string_view path) {
    return path.substr(0, path.size() - Extension(path).size());
}
