#pragma once
#include <string>

#include "engine/base/Base.h"

class GameUiObject;
class UiDLTexture;

// One of two guilds that stand face to face.
struct GvGSide {
    std::string name;
    int64_t point = 0, pointMax = 0;
    int32_t rank = 0, emblem = 0, chara = 0;
    int64_t guildId = 1;  // below 1: there is nobody yet
};
// How a screen shows them.
struct GvGSideLook {
    const char* nobody;   // instead of the name; none: the name as it is
    const char* noLevel;  // of a guild without one
    bool fullWithout;     // the gauge of a guild without points
    bool keepsLast;       // a guild with points left never shows 0.0%
    bool smallPoints;     // the unit behind the points

    static const GvGSideLook WAIT, BATTLE, RESULT, HISTORY;
};
ENUM(eGvGSide, OWNER, ENEMY);

void ShowGvGSide(GameUiObject& ui, eGvGSide which, const GvGSide& side, const GvGSideLook& look);
// The attribute of a guild's leader; hidden for nobody.
void ShowLeaderStyle(GameUiObject& ui, const std::string& image, int32_t chara, const std::string& parent = {});
// The banner and the sound of an eGvGBtlResult. `sheet`: how the banner's layout begins its names; `great`: nothing is
// left of the enemy.
void ShowGvGOutcome(GameUiObject& ui, const std::string& sheet, int32_t result, bool great);
void PlayGvGOutcome(int32_t result);
// That of the war's event, or else the usual one. Keep what it answers as long as the screen.
Ptr<UiDLTexture> LoadGvGBackground(int32_t eventType, int32_t imageId, GameUiObject& ui);
// A league's logo on that image, once it has come.
void ShowGvGLogo(GameUiObject& ui, const std::string& image, int32_t number);
