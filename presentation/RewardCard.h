#pragma once
#include "engine/base/Base.h"

class CardILayout;
class CardItemLayout;
class GameUiObject;

// What a reward looks like: the card of a character, or the square one of anything else.
class RewardCard {
public:
    void Load();
    bool IsReady() const;
    void Release();
    void AddTo(GameUiObject& part, const std::string& exid, const std::string& parent = {});
    void Show(int32_t kind, int32_t value);   // eRewardKind
    void SetNumber(const std::string& text);  // how many
    void Hide();

private:
    Ptr<CardILayout> m_CardI;
    Ptr<CardItemLayout> m_CardItem;
};
