#pragma once
#include "features/gvg/GameNetWSCmdManager.h"
#include "framework/screen/ComBase.h"
#include "framework/util/OfPlayer.h"
#include "net/CommandCom.h"
#include "net/commands/Quest.h"

// Connects to the battle, or to its simulation, and waits until everything about it is known. The connection outlives
// the screen while the player is away in a strike.
class MenuGvGBtlCom : public ComBase {
public:
    ENUM(STATE, INIT_WEB_SOCKET, WAIT_WEB_SOCKET, BTL_INFO_REINIT, BTL_INFO_INITIALIZING, DONE);
    static constexpr float CONNECT_TIME_OUT = 60, RES_TIME_OUT = 60;

    MenuGvGBtlCom();
    static GameNetWSCmdManager* WSCmdMan() { return s_WSCmdMan; }
    void Initialize();
    bool IsReady() override { return m_State == STATE::DONE; }
    void Destroy() override;

private:
    void JobExec();
    void StartQuest();
    void TimeOut();
    bool IsLate(float limit);

    static inline OfPlayer<Ptr<GameNetWSCmdManager>> s_WSCmdMan;
    int32_t m_State = STATE::INIT_WEB_SOCKET;
    float m_TimeOutTimer = 0;
    Ptr<Access<NetQuestStartPveBattle>> m_StartPveNetAccess;
};

// Uses an item of the battle, or its resource without one; `onComplete` runs once the server has taken it.
void UseGvGResource(int32_t itemID, std::function<void()> onComplete);
