/*
 * Provides logging, assertion and on-screen text calls whose bodies are empty, so code that uses
 * them compiles and runs without output. They are functions, not macros: a caller still evaluates
 * its arguments, including any message it builds. The queries answer false.
 */
#pragma once
#include <map>

#include "engine/base/Base.h"
#include "engine/base/Math.h"

// The grouped log, assertions and on-screen texts of the framework are silent; the calls stay for whoever makes them.
class DebugLog {
public:
    static constexpr const char* DEFAULT_GROUP_NAME = "default";
    class GroupInfo {
    public:
        // The default name makes the class default-constructible, which operator[] of the map
        // below needs.
        explicit GroupInfo(std::string name = {}) : mName(std::move(name)) {}
        const std::string& Name() const { return mName; }
        void SetDisplay(bool display) { mDisplay = display; }
        bool IsDisplay() const { return mDisplay; }

    private:
        std::string mName;
        bool mDisplay = true;
    };
    // Belongs to each DebugLog object and starts with the default group; the static functions
    // below do not touch it.
    std::map<std::string, GroupInfo> mDicGroup{{DEFAULT_GROUP_NAME, GroupInfo(DEFAULT_GROUP_NAME)}};

    static void AddGroup(std::string_view) {}
    static void RemoveGroup(std::string_view) {}
    static void SetDisplay(std::string_view, bool) {}
    static void Info(std::string_view, std::string_view = {}) {}  // (group, message), or the message alone
    static void Warning(std::string_view, std::string_view = {}) {}
    static void Error(std::string_view, std::string_view = {}) {}
    static bool IsDisp() { return false; }
    // False for the default group as well, whatever SetDisplay was given.
    static bool IsEnabled(std::string_view) { return false; }
};

struct DebugAssert {
    // Execution goes on after a false condition, so callers cannot rely on it to stop them. Side
    // effects in the condition still happen.
    static void IsTrue(bool, std::string_view = {}) {}
    static void Break(std::string_view) {}
    template <class T>
    static void IsNotNull(const T&, std::string_view = {}) {}
};

struct DebugText {
    using Colors = std::vector<Color>;
    static inline bool enabled = true;
    static void DrawUR(std::string_view, const Colors& = {}) {}
    static void DrawUL(std::string_view, const Colors& = {}) {}
    static void DrawLR(std::string_view, const Colors& = {}) {}
    static void DrawLL(std::string_view, const Colors& = {}) {}
    static void DrawNext(std::string_view, const Colors& = {}) {}
    static void SetBasePosition(float, float) {}
};
