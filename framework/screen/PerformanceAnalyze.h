#pragma once
#include "engine/scene/Component.h"

// A hook for measuring; nothing measures through it.
class PerformanceAnalyze : public Component {
public:
    void StartTime(const std::string& /*name*/) {}
    void EndTime() {}
    bool update_analyze() { return false; }
};
