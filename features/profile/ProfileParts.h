#pragma once
#include "net/commands/User.h"

class CardLLayout;
class GameUiObject;
class RankingTitleLayout;

// What the player's own profile and another player's show in the same way.
struct ProfileParts {
    using Data = NetUserGetUserData::DecodeData;
    static void SetGuild(GameUiObject& sheet, RankingTitleLayout& title, const Data& user, const std::string& rank);
    static void SetLegion(GameUiObject& card, const Data& user);
    static void SetLikes(GameUiObject& likes, int32_t count);
};

// The large card in its place, which it takes when it is drawn.
class ProfileCard {
public:
    void Reset(GameUiObject& place, GameUiObject* view);  // before another character is set
    void Cont(GameUiObject& place, GameUiObject* view, CardLLayout& card, bool isOpen);

private:
    bool m_Drawn = false, m_Shown = false;
};
