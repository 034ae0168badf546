#pragma once
#include "engine/base/Base.h"

class GameUiObject;
class ParamChara;

void ShowImage(GameUiObject& card, const std::string& name, bool shown);
inline void ShowImages(GameUiObject& card, std::initializer_list<const char*> names, bool shown) {
    for (auto* name : names) ShowImage(card, name, shown);
}

// Whose card a master id stands for; 0 or less is nobody.
const ParamChara* CharaOfCard(int32_t id);

// What the small and the large card of a character have in common: frame, class, attribute, attack type and stars.
struct CardRank {
    ENUM(eSize, ICON, LARGE);
    ENUM(eRarity, PLAIN_MAX = 3, VEZ, UR);
    ENUM(eSpecial, NONE, BC, SC);
    int32_t rarity = 0, type = 0, atkType = 0, special = 0, stars = 0;

    CardRank(const ParamChara& chara, int32_t awakening);
    void Draw(GameUiObject& card, eSize size) const;
    static void HideClass(GameUiObject& card);  // each class has an image of its own
};

// The small mark of an event on a card, which is a layout of its own.
struct CardBoostMark {
    static void Nest(GameUiObject& card, GameUiObject& mark);
    static void Play(GameUiObject& mark, bool isEvent);
};
