#pragma once
#include "localserver/GameServer.h"

// A card's figures, as the game reckons them: to the last digit, for the player sees both.
namespace CardFigures {
enum eFigure { HP, ATTACK, DEFENCE, SPEED };
int32_t Own(GameServer& server, const Json& card, eFigure figure);  // by its level, awakening and limit breaks
int32_t BySupports(GameServer& server, const Json& card, eFigure figure);
int32_t ByEquip(GameServer& server, const Json& card, eFigure figure, int32_t base);  // a share counts of that
int32_t Power(GameServer& server, const Json& card);                                  // 戦力
}  // namespace CardFigures
