#pragma once
#include "features/events/EventUiSpine.h"

// A raid's boss on a screen; some come as a pair. Their places are NAME, or NAME_2_0 and NAME_2_1.
class RaidBossModels {
public:
    enum class eShown { ALL, FIRST };  // of a pair
    void Create(int32_t imageId, const std::string& place, eShown shown = eShown::ALL);
    bool ContLoad();  // once a frame; true when they stand, or there is none
    void Show(bool shown);
    void Fall();  // beaten
    void Release();

private:
    std::vector<Ptr<EventUiSpine>> m_Models;
};
