/*
 * Finds registered players by name, raising an exception for unknown ones, and releases every
 * player before dropping them.
 */
#include "framework/layout/SwfManager.h"

#include <stdexcept>

SwfBase* SwfManager::GetSwf(const std::string& name) const {
    auto found = swfDic.find(name);
    if (found == swfDic.end()) throw std::out_of_range("SwfManager.GetSwf(" + name + ")  is not exist.");
    return found->second;
}

void SwfManager::Release() {
    for (auto& [name, swf] : swfDic) swf->Release();
    swfDic.clear();
}
