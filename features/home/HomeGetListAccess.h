#pragma once
#include "framework/screen/ComBase.h"
#include "net/CommandCom.h"
#include "net/commands/Home.h"

// "/Home/getHomeList": takes the player's state over from the reply.
struct HomeGetListAccess : Access<NetHomeGetHomeList> {
    explicit HomeGetListAccess(NetHomeGetHomeList::Keys flags);
    NetHomeGetHomeList* GetNetAccess() const { return As<NetHomeGetHomeList>(m_NetAccess); }
};

// Asks once, and hands the finished command on. Only the first question since the start needs everything.
class HomeGetListComAccess : public ComBase {
public:
    ENUM(eStepAccess, START, WAIT, COMPLETE);
    using Task = std::function<void(Ptr<NetHomeGetHomeList>)>;
    HomeGetListComAccess() { JobAdd(&HomeGetListComAccess::CallbackContAccess); }
    bool IsReady() override;
    void SetSendData(bool needOption, Task task, bool checkCharacter, bool pvpResultDisplay);

    Ptr<HomeGetListAccess> m_NetAccess;
    eStepAccess m_StepAccess = eStepAccess::START;
    bool m_NeedOptionFlg = false, m_GetCheckNewCharacterFlg = false, m_PvpResultDisplay = false;
    Task m_Task;

private:
    void CallbackContAccess();
};
