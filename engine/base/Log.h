#pragma once
#include <string_view>

// Lines go to standard error and, while a test listens, to the test. No secret (ids, passwords, receipts) is ever
// logged.
enum class LogLevel { Info, Warning, Error };
void Log(LogLevel level, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogLevel::Info, text); }
inline void LogWarning(std::string_view text) { Log(LogLevel::Warning, text); }
inline void LogError(std::string_view text) { Log(LogLevel::Error, text); }

// Collects what is logged while it lives, instead of printing it.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    bool Has(std::string_view part) const;
    int Count(std::string_view part = {}) const;

private:
    LogCapture* m_Outer;
    struct Lines;
    Lines* m_Lines;
    friend void Log(LogLevel, std::string_view);
};

// For our own mistakes only: ends the program with the place and the text.
[[noreturn]] void VerifyFailed(const char* file, int line, const char* condition);
#define VERIFY(condition) ((condition) ? void(0) : VerifyFailed(__FILE__, __LINE__, #condition))
