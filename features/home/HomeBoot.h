#pragma once
#include "battle/GameBattle.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuHomeBase.h"

struct NetHomeGetHomeList;

// The first menu of the home scene, also after every battle: fetches the player's state, brings up header and bar, and
// decides where the player goes.
class HomeBoot : public MenuHomeBase {
public:
    HomeBoot();
    void ComInsert() override;
    void ContMain() override;

private:
    ENUM(eStep, START = 1, WAIT_COMMON, FIRST_TUTORIAL, LOAD_TUTORIAL, DONE);
    using eReturnScene = GameBattle::eReturnScene;
    void CreateCommon();  // header and bar
    void StartFirstBattle();
    void InitTransition();
    void Leave();
    bool StartTutorial();
    void ReturnFromQuest(eReturnScene scene);
    void ReturnFromOther(eReturnScene scene);
    void GoHome();

    eStep m_Step = eStep::START;
    Ptr<NetHomeGetHomeList> m_NetHomeGetList;
    bool m_TutorialStarted = false;
    HeaderAndBarHidden m_BarsHidden;  // in the first tutorial
};
