#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

Result<Bytes> ReadFile(const std::string& path);
Result<std::string> ReadTextFile(const std::string& path);  // without byte-order mark

// Writes beside the old file, syncs and renames, so that either the old or the new one is there, whole. Makes missing
// folders. A private file can be read by its owner only.
enum class FileAccess { Usual, Private };
Result<void> WriteFile(const std::string& path, ByteView bytes, FileAccess access = FileAccess::Usual);
Result<void> MoveFile(const std::string& from, const std::string& to);  // replaces `to`
Result<std::string> KeepAside(const std::string& path);  // one that cannot be read; under which name it is there now

bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);
Result<void> MakeFolder(const std::string& path);
Result<void> DeleteFile(const std::string& path);  // a missing one is no failure
// Goes on after a file that cannot be deleted and then names the first such one; a missing folder is no failure.
Result<void> DeleteFolder(const std::string& path);
// The files below a folder at any depth, in the order of their names; links are not followed.
std::vector<std::string> ListFiles(const std::string& folder);
int32_t FreeSpaceMiB(const std::string& folder);  // 99999999 when unknown
