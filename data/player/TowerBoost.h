#pragma once
#include <memory>

class GameCardDataAdapter;
struct UserCharaList;

// The tower event counts its characters as if they were fully grown: while this lives, such a card is as strong as
// there, and marked when that is more than it is by itself.
class TowerBoost {
public:
    TowerBoost(bool inTower, GameCardDataAdapter* card);
    ~TowerBoost();
    TowerBoost(const TowerBoost&) = delete;
    TowerBoost& operator=(const TowerBoost&) = delete;

private:
    GameCardDataAdapter* m_Card = nullptr;
    std::unique_ptr<UserCharaList> m_Before;
    bool m_Marked = false;
};
