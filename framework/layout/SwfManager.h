#pragma once
#include <map>

#include "framework/layout/SwfBase.h"

// Sprite animation players by name.
class SwfManager {
public:
    std::map<std::string, Ptr<SwfBase>> swfDic;

    void Register(Ptr<SwfBase> swf) { swfDic.emplace(swf->name, swf); }  // the first of a name stays
    SwfBase* GetSwf(const std::string& name) const;                      // raises std::out_of_range for another name
    void Release();
};
