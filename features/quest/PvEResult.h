#pragma once
#include <array>

#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "net/CommandCom.h"
#include "net/commands/Quest.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class CardItemLayout;

// After a quest that was a war between two guilds: its last story, then what it brought.

class MenuPvEResultRes : public HomeResBase {
public:
    ENUM(eLayout, CC, CL, TC, TL, BC, CR, NUM);
    void ContLoad() override;
    void Destroy() override;
    std::array<Ptr<GameUiObject>, eLayout::NUM> m_UiObject;
    std::array<Ptr<GameUiObject>, 2> m_UiCompItemObject;  // for full completion, and for the first clear
    std::array<Ptr<CardItemLayout>, 2> m_CardItemObject;
};

class MenuPvEResultFormRoot : public HomeForm<MenuPvEResultRes> {
public:
    void ContInitStart() override;
    void ContWaitMain() override;
    std::array<bool, 2> m_IsGiven{};  // by this fight

private:
    GameUiObject& Ui(int32_t part) const { return *m_Res->m_UiObject[static_cast<size_t>(part)]; }
    void Move(const char* from, const char* to);
    void ShowGoals();
    void ShowPrize(size_t prize);
    void Touched();

    std::array<bool, 2> m_IsOpen{};
    float m_WaitTimer = 0, m_ExitAnimTimer = -1;  // below 0: the player has not touched yet
    BackKey m_BackKey;
    bool m_IsSettled = false, m_IsLeft = false;   // the first prize lies there; the home scene leads on
};

// Whichever screen comes first reports the war: who closes the game in the last story has won.
class MenuPvEReport : public MenuHomeBase {
public:
    void ComInsert() override;
    void ResInsert() override;

protected:
    static inline OfPlayer<std::optional<NetQuestEndPveBattle::DecodeData>> s_Reply;  // until the result is shown

private:
    Ptr<CommandCom<NetQuestEndPveBattle>> m_Com;
};

class MenuPvEResult : public MenuPvEReport {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;

private:
    Ptr<MenuPvEResultRes> m_Res;
};

class MenuPvEEvent : public MenuPvEReport {
public:
    void FormInsert() override;
    void ContMain() override;

private:
    bool m_IsInitialized = false, m_IsPlaying = false;
};

class MenuPvEResultStack : public MenuStackBase {
public:
    void MenuInsert() override;

private:
    HeaderAndBarHidden m_BarsHidden;
};
class MenuPvEEventStack : public MenuStackBase {
public:
    void MenuInsert() override { MenuCreate<MenuPvEEvent>(); }
};
