#pragma once
#include "devtools/DevScene.h"

struct NetDebugLogin;
struct NetDebugRegistLoginId;
struct NetDebugRegistUserName;
struct NetHomeGetHomeList;

// Logs in by a developer's id, which the title then uses too, and tries one command.
class SceneTestUrlAccess : public DevScene {
public:
    ENUM(eLoginIdStep, NONE, INIT_START, WAIT_ACCESS, COMP, NUM);
    ENUM(eLoginStep, NONE, INIT_START, WAIT_ACCESS, COMP, NUM);
    ENUM(eUserNameStep, NONE, INIT_START, WAIT_ACCESS, COMP, NUM);
    ENUM(eAccessStep, NONE, INIT_START, WAIT_ACCESS, NUM);
    void DoAwake() override;
    void DoUpdateMain() override;
    void Draw() override;

    Ptr<NetDebugLogin> m_NetDebugLogin;
    Ptr<NetDebugRegistLoginId> m_NetDebugRegistLoginId;
    Ptr<NetDebugRegistUserName> m_NetDebugRegistUserName;
    Ptr<NetHomeGetHomeList> m_NetHomeGetHomeList;
    eLoginIdStep m_LoginIdStep = eLoginIdStep::NONE;
    eLoginStep m_LoginStep = eLoginStep::NONE;
    eUserNameStep m_UserNameStep = eUserNameStep::NONE;
    eAccessStep m_AccessStep = eAccessStep::NONE;
    std::string m_AccessText, m_MakeUserName;

private:
    void ContLogin();
    void ContLoginId();
    void ContUserName();
    void ContAccessTest();
    std::string m_Refused;  // what the server said to the last login or registration
};
