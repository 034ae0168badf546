#pragma once
// How a battle opens, what a strike brought, and how the battle ended.
#include "features/gvg/battle/GvGBtlForm.h"

// Both guilds face each other when the player joins. In a quest there is none.
class MenuGvGBtlFormOpening : public GvGBtlForm {
public:
    void StartEffect();
    bool Update();
    void Skip();

private:
    void Init() override;
    void ShowScreen();
    enum { DONE, OWN, ENEMY, PLAY, END } m_Step = DONE;
    float m_WaitTimer = 0;
    bool m_TitleSeCallFlag = false, m_EnemyLeaderStart = false;
};

class MenuGvGBtlFormBattleResult : public GvGBtlForm {
public:
    void StartResult();
    bool UpdateResult();

private:
    void Init() override;
    void ShowInPlaceOfMission(bool shown);
    enum { LOAD, PLAY, DONE } m_Step = DONE;
};

class MenuGvGBtlFormBattleFrontResult : public GvGBtlForm {
public:
    void StartResult(int32_t result);  // EnGvGResult
    bool UpdateResult();

private:
    void Init() override;
    void Leave();
    enum { SHOW, HOLD, DONE } m_Step = SHOW;
    float m_WaitTimer = 0;
    int32_t m_Result = 0;
};
