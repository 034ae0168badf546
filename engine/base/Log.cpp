/*
 * Sends a log line either to standard error or to the innermost living LogCapture, not to both.
 * Captures nest through m_Outer and must end in the reverse order of their making, since each
 * destructor puts its own m_Outer back in g_Capture.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <string>
#include <vector>

struct LogCapture::Lines {
    std::vector<std::string> list;
};

namespace {
std::mutex g_Lock;
LogCapture* g_Capture = nullptr;
}  // namespace

void Log(LogLevel level, std::string_view text) {
    std::lock_guard lock(g_Lock);
    if (g_Capture) {
        g_Capture->m_Lines->list.emplace_back(text);
        return;
    }
    const char* mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
    // A string_view need not end in a zero byte, so its length goes along as the precision.
    std::fprintf(stderr, "%s%.*s\n", mark, static_cast<int>(text.size()), text.data());
}

LogCapture::LogCapture() : m_Outer(g_Capture), m_Lines(new Lines) {
    std::lock_guard lock(g_Lock);
    g_Capture = this;
}

LogCapture::~LogCapture() {
    std::lock_guard lock(g_Lock);
    g_Capture = m_Outer;
    delete m_Lines;
}

int LogCapture::Count(std::string_view part) const {
    std::lock_guard lock(g_Lock);
    int count = 0;
    // A line counts once however often it holds the part; an empty part is found in every line, so
    // Count() gives the number of lines.
    for (const auto& line : m_Lines->list) count += line.find(part) != std::string::npos;
    return count;
}

bool LogCapture::Has(std::string_view part) const { return Count(part) > 0; }

void VerifyFailed(const char* file, int line, const char* condition) {
    std::fprintf(stderr, "%s:%d: this must hold: %s\n", file, line, condition);
    std::abort();
}
