#pragma once
#include "engine/base/Base.h"

class UtilEvent {
public:
    static void ShowTutorialWindow(const std::vector<std::string>& images);  // without the empty paths
};
