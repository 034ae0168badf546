#pragma once
#include "framework/screen/MenuHomeBase.h"

// The first menu of the home scene: fetches the player's state, brings up header and bar, and goes to the first tab.
class HomeBoot : public MenuHomeBase {
public:
    HomeBoot();
    void ComInsert() override;
    void ContMain() override;
    bool IsFinish() override;

private:
    ENUM(eStep, START = 1, WAIT_COMMON, DONE = 5);
    eStep m_Step = eStep::START;
};
