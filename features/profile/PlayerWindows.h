#pragma once
#include "scenes/StackInWork.h"

// The deck of a player in the arena's ranking.
class PvPRankingDeckWindowMenu : public MenuInWork {
public:
    void FadeOut() { NotBuilt("PvPRankingDeckWindowMenu::FadeOut"); }
};
class PvPRankingDeckWindowMenuStack : public StackInWork {
public:
    PvPRankingDeckWindowMenuStack() : StackInWork("闘技場ランキング") {}
};
