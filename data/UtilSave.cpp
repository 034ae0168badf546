#include "data/UtilSave.h"

#include "data/GameClock.h"
#include "engine/base/Log.h"

void UtilSave::SetWrite() {
    if (auto saved = AppPreferences().Save(); !saved) LogError(saved.Error());
}

bool UtilSave::Read(std::string_view name, const ValueType& type, void* data) {
    std::string text = GetString(name);
    if (text.empty()) return false;
    try {
        ReadJson(text, type, data, name);
        return true;
    } catch (const FormatError& error) {
        LogWarning(error.what());
        return false;
    }
}

void UtilJsonMapper::Initialize() {
    if (initialzed) return;
    initialzed = true;
    SetJsonDateReader([](std::string_view text) {
        auto date = DateTime::Parse(text, DATE_TIME_FORMAT);
        return date ? GameClock::ToClientTime(*date) : DateTime();
    });
}

void UtilJsonMapper::Unregister() { SetJsonDateReader(nullptr); }
