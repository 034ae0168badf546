#pragma once
#include <string>
#include <string_view>

#include "engine/base/Error.h"

// The one way from a name that a server or a downloaded file gave to a path below `root`. Refuses empty and absolute
// names, "..", schemes ("file://", "C:"), backslashes and control characters.
Result<std::string> SafePath(std::string_view root, std::string_view name);

// Whether a path that was put together elsewhere still lies below `root`, after its "." and ".." are worked out.
bool IsBelow(std::string_view root, std::string_view path);

std::string JoinPath(std::string_view folder, std::string_view name);
std::string_view FileName(std::string_view path);   // behind the last "/"
std::string_view FolderOf(std::string_view path);   // before it, "" when there is none
std::string_view Extension(std::string_view path);  // with its dot, "" when there is none
std::string_view WithoutExtension(std::string_view path);

// Where the program keeps its files; set once at start, before anything is read.
struct AppFolders {
    std::string persistent = "userdata";    // what the player must not lose
    std::string cache = "userdata/cache";   // what can be fetched again
    std::string shipped = "build/content";  // comes with the program, read only
};
AppFolders& Folders();
