/*
 * Gathers helpers without state of their own for binary data, UNIX time, stored files, scene
 * objects and text. The binary getters go through Read, which carries the caller's offset from one
 * call to the next, so fields have to be read in the order they are stored. The storage calls pass
 * their path through StoragePath and touch no file when it refuses. Both searches by name share
 * one depth-first walk and differ only in how they compare names.
 */
#include "framework/util/Utility.h"

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ScenePlayer.h"

namespace {
template <class F>
auto Read(ByteView bytes, int32_t& offset, F read) {
    Reader reader(bytes, "binary data");
    reader.Seek(offset);
    auto value = read(reader);
    // Written only after the read has succeeded, so an exception leaves the caller's offset where
    // it was.
    offset = static_cast<int32_t>(reader.At());
    return value;
}

Result<std::string> StoragePath(std::string_view given) {
    std::string path = Replace(given, "file://", "");
    for (auto& root : {Folders().persistent, Folders().cache, Folders().shipped})
        if (IsBelow(root, path)) return path;
    return Failure{"refused a path outside the program's folders: " + path};
}

template <class F>
SceneObject* Search(const SceneObject* root, F matches) {
    if (!root) return nullptr;
    for (auto& child : root->Children()) {
        // A child is tested before its own children, and the first match ends the whole search.
        if (matches(child->Name())) return child;
        if (auto* found = Search(child.Get(), matches)) return found;
    }
    return nullptr;
}
}  // namespace

uint8_t Utility::GetValueByte(ByteView bytes, int32_t& offset) {
    return Read(bytes, offset, [](Reader& r) { return r.Byte(); });
}
int16_t Utility::GetValueInt16(ByteView bytes, int32_t& offset) {
    return Read(bytes, offset, [](Reader& r) { return r.Int16(); });
}
uint16_t Utility::GetValueUInt16(ByteView bytes, int32_t& offset) {
    return Read(bytes, offset, [](Reader& r) { return r.UInt16(); });
}
int32_t Utility::GetValueInt32(ByteView bytes, int32_t& offset) {
    return Read(bytes, offset, [](Reader& r) { return r.Int32(); });
}
uint32_t Utility::GetValueUInt32(ByteView bytes, int32_t& offset) {
    return Read(bytes, offset, [](Reader& r) { return r.UInt32(); });
}
float Utility::GetValueFloat(ByteView bytes, int32_t& offset) {
    return Read(bytes, offset, [](Reader& r) { return r.Float(); });
}
std::string Utility::GetAsciiString(ByteView bytes, int32_t& offset, int32_t length) {
    return Read(bytes, offset, [&](Reader& r) { return r.Ascii(length); });
}
std::string Utility::GetString(ByteView bytes, int32_t length, int32_t& offset) {
    return Read(bytes, offset, [&](Reader& r) { return r.Utf16(length); });
}
std::string Utility::GetString(ByteView bytes, int32_t& offset) {
    // Length and text come from the same reader, so the offset ends behind both.
    return Read(bytes, offset, [](Reader& r) { return r.Utf16(r.Int16("length")); });
}

bool Utility::IsWithinPeriod(int64_t current, int64_t start, int64_t end) {
    // Both bounds belong to the period: with an end of 100, 100 is still inside and 101 is not.
    return (start == 0 || current >= start) && (end == 0 || current <= end);
}
bool Utility::IsAcrossHour(int64_t prev, int64_t next) {
    // The second test catches equal hours on different days: 10:05 and 10:10 a day later share the
    // hour but lie 86,700 seconds apart.
    return GetLocalDateTime(prev).Hour() != GetLocalDateTime(next).Hour() || next - prev > 3599;
}
bool Utility::IsAcrossDay(int64_t prev, int64_t next) {
    // Two minutes around local midnight count as a change of day. The second test covers the same
    // day of another year.
    return GetLocalDateTime(prev).DayOfYear() != GetLocalDateTime(next).DayOfYear() || next - prev > 86399;
}

bool Utility::ExistStorageFile(std::string_view path) {
    auto safe = StoragePath(path);
    return safe && FileExists(*safe);
}
Result<void> Utility::SaveToStorage(std::string_view path, ByteView bytes, bool overwrite) {
    auto safe = StoragePath(path);
    if (!safe) return Failure{safe.Error()};
    // Keeping an existing file counts as success, so the result does not tell the caller whether
    // anything was written.
    if (!overwrite && FileExists(*safe)) return {};
    return WriteFile(*safe, bytes);
}
Result<void> Utility::UpdateToStorage(std::string_view path, const std::function<void(Bytes&)>& callback) {
    auto bytes = LoadFromStorage(path);
    if (!bytes) return Failure{bytes.Error()};
    // Runs only on bytes that were loaded; after a failed load nothing is written.
    callback(*bytes);
    return SaveToStorage(path, *bytes, true);
}
Result<Bytes> Utility::LoadFromStorage(std::string_view path) {
    auto safe = StoragePath(path);
    if (!safe) return Failure{safe.Error()};
    return ReadFile(*safe);
}
Result<void> Utility::DeleteFromStorage(std::string_view path) {
    auto safe = StoragePath(path);
    if (!safe) return Failure{safe.Error()};
    return DeleteFile(*safe);
}

SceneObject* Utility::FindGameObject(std::string_view name) { return ScenePlayer::Find(name); }
void Utility::SetActiveGameObject(SceneObject* go, bool active) {
    // Null is ignored, so the result of a search can be passed on unchecked.
    if (go) go->SetActive(active);
}
void Utility::SetLayerRecursively(SceneObject* go, int32_t layer) {
    if (go) go->SetLayerBelow(layer);
}
SceneObject* Utility::SearchGameObjectRecursively(std::string_view name, const SceneObject* root) {
    return Search(root, [&](const std::string& other) { return other == name; });
}
SceneObject* Utility::SearchContainsTransformRecursively(std::string_view name, const SceneObject* root) {
    // Part of a name is enough: "Icon" also finds "IconFrame" if the walk meets that first.
    return Search(root, [&](const std::string& other) { return Contains(other, name); });
}

void Utility::DestroyMaterial(SceneObject* go) {
    // Materials go with their last holder.
    ForEachComponent<Renderer>(go, true, [](Renderer* renderer) { renderer->m_SharedMaterials.clear(); });
}

bool Utility::IsPointerOverGameObject() {
    auto& touches = Input::Touches();
    return !touches.empty() && Canvas::TopHit(touches[0].position);
}

int32_t Utility::GetTextLineCount(std::string_view text) {
    // An empty text has one line, and a line break at the end opens another: "a\n" has two.
    return static_cast<int32_t>(std::count(text.begin(), text.end(), '\n')) + 1;
}

std::string Utility::RemoveRichTextTag(std::string_view text) {
    std::vector<std::string> lines = Split(text, '\n');
    for (auto& line : lines) {
        size_t open = line.find('<'), close = line.rfind('>');
        // Text between two tags goes as well: "<b>a</b>c" leaves "c". A bare "<>" stays, because
        // at least one character has to stand between the brackets.
        if (open != line.npos && close != line.npos && close > open + 1) line.erase(open, close + 1 - open);
    }
    return Join(lines, "\n");
}

std::string Utility::RemoveRichTextTag2(std::string_view text) {
    std::string out;
    while (!text.empty()) {
        // Without a "<" the search starts at the text's end, finds nothing, and the rest is
        // appended whole. "a<b\nc<i>d" becomes "a<b\ncd": the line break ends the first try, and
        // only "<i>" is removed.
        size_t open = text.find('<'), close = text.find_first_of(">\n", open == text.npos ? text.size() : open);
        if (close == text.npos) return out += text;
        bool tag = text[close] == '>';  // a tag never goes over a line's end
        out += text.substr(0, tag ? open : close + 1);
        text.remove_prefix(close + 1);
    }
    return out;
}

std::string Utility::RemoveNewLineCodeText(std::string_view text) { return Replace(text, "\n", ""); }
void Utility::ReplaceRichTextTag(std::string& text) { text = Replace(Replace(text, "<size", ""), "<b>", ""); }

std::vector<int32_t> Utility::SearchStringIndex(std::string_view text, std::string_view searchWord) {
    // An empty word would match without moving forward, and the loop below would not end on a text
    // that has characters.
    if (searchWord.empty()) return {-1};
    std::vector<int32_t> list;
    for (size_t from = 0;;) {
        size_t found = text.find(searchWord, from);
        list.push_back(found == text.npos ? -1 : ByteToUnit(text, found));
        // Matches do not overlap: "aa" in "aaa" gives 0 and -1. "ab" in "abab" gives 0 and 2
        // without -1, since the last match reaches the end.
        from = found + searchWord.size();
        if (found == text.npos || from >= text.size()) return list;
    }
}

std::string Utility::MakeWebsafeBase64(std::string_view input) {
    std::string text = ToBase64(input);
    // "+" and "/" have meanings of their own in URLs; "=" is not replaced.
    std::replace(text.begin(), text.end(), '+', '-');
    std::replace(text.begin(), text.end(), '/', '_');
    return text;
}

int32_t Utility::GetVersionValue(std::string_view versionString) {
    int64_t value = 0;
    for (auto& part : Split(versionString, '.')) {
        auto number = ParseInt(part);
        if (!number)
            throw FormatError("version: \"" + std::string(versionString) + "\" holds a part that is no number");
        // Each part is worth ten times the next, so a part above 9 carries over: "1.10.0" gives
        // 200, the same as "2.0.0".
        value = value * 10 + *number;
    }
    return static_cast<int32_t>(value);
}

int32_t Utility::CalculateSdbmHash(ByteView bytes, int32_t initValue) {
    auto hash = static_cast<uint32_t>(initValue);
    // Unsigned arithmetic wraps at 32 bits, where signed overflow would be undefined. From 0, the
    // bytes 1 and 2 give 65601.
    for (uint8_t byte : bytes) hash = hash * 65599u + byte;
    return static_cast<int32_t>(hash);
}

std::vector<int32_t> Utility::SepalateDigit(int64_t number) {
    // A minus sign would otherwise enter the list as a digit of -3.
    if (number < 0) throw FormatError("SepalateDigit: " + ToText(number) + " has a sign");
    std::vector<int32_t> digits;
    // The highest digit comes first: 120 gives 1, 2, 0.
    for (char digit : ToText(number)) digits.push_back(digit - '0');
    return digits;
}
