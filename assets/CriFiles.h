#pragma once
#include <map>
#include <string>

#include "engine/base/Base.h"

// The sound and film files that somebody waits for: his own alone, as long as he has this.
//     m_Voices.Fetch("gv_0001.awb");   if (m_Voices.State() == CriFiles::eState::LOADING) return;
class CriFiles {
public:
    ENUM(eState, LOADING, READY, FAILED);  // FAILED: none is on its way any more, but not all could be had
    CriFiles() = default;
    CriFiles(const CriFiles&) = delete;
    CriFiles& operator=(const CriFiles&) = delete;
    ~CriFiles() { Release(); }

    void Fetch(const std::string& file);
    eState State() const;
    void Release();

private:
    std::map<std::string, int32_t> m_Files;  // with their numbers
};
