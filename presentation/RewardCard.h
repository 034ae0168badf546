#pragma once
#include "data/RewardKind.h"
#include "engine/base/Base.h"

class CardILayout;
class CardItemLayout;
class GameUiObject;

// How many, as a card says it: "×1,200", and money without the sign. With its value a stamp or a plate, which nobody
// has twice, has no number.
std::string RewardCount(int32_t kind, int64_t count, int32_t value = 0);

// What a reward looks like: the card of a character, or the square one of anything else.
class RewardCard {
public:
    ENUM(eFrame, HIDDEN, SHOWN);  // of the square one, in the colour of its rarity
    void Load(eFrame frame = eFrame::HIDDEN);
    bool IsReady() const;
    void Release();
    void AddTo(GameUiObject& part, const std::string& exid, const std::string& parent = {});
    void Show(int32_t kind, int32_t value);   // eRewardKind
    void SetNumber(const std::string& text);  // how many
    void Hide();
    GameUiObject& Character() const;  // the card of one

private:
    eFrame m_Frame = eFrame::HIDDEN;
    Ptr<CardILayout> m_CardI;
    Ptr<CardItemLayout> m_CardItem;
};
