#pragma once
#include "engine/base/Base.h"

// The links that launched the game and whose rewards are still to be fetched.
class AtomManager {
public:
    static AtomManager* Instance();
    std::string GetURLScheme() const;  // the first one, or empty
    int32_t GetURLSchemeNum() const;
    void AddURLScheme(const std::string& urlScheme);
    void EraseURLScheme(const std::string& urlScheme);
    void ClearStoredURLScheme();
};
