#pragma once
#include "engine/base/Base.h"

class UtilEvent {
public:
    // Pictures as pages, without the empty paths; with a page of UrlDefine::eUrlType also a button that opens it.
    static void ShowTutorialWindow(std::vector<std::string> images, int32_t urlType = -1);
};
