#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"

// Plays the scratch cards of a draw.
class MenuStackEventScratchGame : public MenuStackBase {
public:
    ENUM(eScratchType, SILVER = 1, GOLD);
    static inline OfPlayer<eScratchType> m_ScratchType = eScratchType::SILVER;  // of the draw being played
    void MenuInsert() override;
};
