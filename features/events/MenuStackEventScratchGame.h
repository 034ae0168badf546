#pragma once
#include "scenes/StackInWork.h"

// Plays the scratch cards of a draw.
class MenuStackEventScratchGame : public StackInWork {
public:
    MenuStackEventScratchGame() : StackInWork("スクラッチ") {}
    ENUM(eScratchType, SILVER = 1, GOLD);
    static inline eScratchType m_ScratchType = eScratchType::SILVER;  // of the draw being played
};
