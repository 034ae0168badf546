#pragma once
#include <set>
#include <string>

#include "engine/base/Bytes.h"

// One kind of content below content/: checks its sources in `from` and writes what the game reads to `to`. Raises
// FormatError for a source that is wrong. Folders without a packer are copied as they are.
struct ContentPacker {
    const char* folder;
    void (*pack)(const std::string& from, const std::string& to);
};
void PackLayouts(const std::string& from, const std::string& to);
void PackPictures(const std::string& from, const std::string& to);
void PackFilms(const std::string& from, const std::string& to);
void PackImages(const std::string& from, const std::string& to);  // banners and the like, one file each
void PackPeople(const std::string& from, const std::string& to);
void PackBundles(const std::string& from, const std::string& to);
void PackSounds(const std::string& from, const std::string& to);
void PackMaster(const std::string& from, const std::string& to);
void PackStories(const std::string& from, const std::string& to);
void PackTutorials(const std::string& from, const std::string& to);

// Both raise FormatError; a result that has not changed stays as it is.
std::string ReadSource(const std::string& file);
void WriteResult(const std::string& file, ByteView bytes);
// For what need not be made again: results of an earlier pack that this one neither writes nor keeps are deleted.
void KeepResult(const std::string& file);
const std::set<std::string>& Results();  // written or kept so far

// Runs work(0) ... work(count - 1) on all cores; what one of them throws comes out at the end.
void Parallel(size_t count, const std::function<void(size_t)>& work);

// Once everything is packed: the lists by which clients fetch asset bundles and sounds.
void WriteLists(const std::string& target);

// Writes a file ("Param/x.bytes") as the data server delivers it: plain, and encrypted as "x_conv.bytes".
void WriteData(const std::string& target, const std::string& name, ByteView bytes);

// Copies the files that have changed.
void CopyContent(const std::string& from, const std::string& to);

// Adds to the layouts below `content` what the client noted in `missing`; how many parts that were.
int AddMissingParts(const std::string& missing, const std::string& content);
