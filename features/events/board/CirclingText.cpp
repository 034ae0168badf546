#include "features/events/board/CirclingText.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace {
void SkipBreak(std::string& text) {
    if (text.starts_with('\r')) text.erase(0, 1);
    if (text.starts_with('\n')) text.erase(0, 1);
}
}  // namespace

CirclingText CirclingText::Read(const std::string& text) {
    constexpr std::string_view OPEN = "<voice>", CLOSE = "</voice>";
    const size_t end = text.find(CLOSE);
    CirclingText read;
    read.body = text;
    if (!text.starts_with(OPEN) || end == std::string::npos) return read;
    read.voice = text.substr(OPEN.size(), end - OPEN.size());
    read.body = text.substr(end + CLOSE.size());
    SkipBreak(read.body);
    return read;
}

CirclingText CirclingText::ReadTalk(const std::string& text) {
    CirclingText read = Read(text);
    const size_t line = read.body.find('\n');
    if (line == std::string::npos) return read;
    std::string head = read.body.substr(0, line);
    if (head.ends_with('\r')) head.pop_back();
    const auto parts = Split(head, '-');
    const int32_t person = ParseInt(parts[0], -1), figure = parts.size() > 2 ? ParseInt(parts[1], -1) : -1;
    if (person < 0 || figure < 0) return read;
    read.person = person, read.figure = figure;
    read.skin = head.substr(parts[0].size() + parts[1].size() + 2);
    read.body.erase(0, line + 1);
    return read;
}
