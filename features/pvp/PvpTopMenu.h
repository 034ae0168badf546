#pragma once
#include "features/pvp/PvPMgr.h"
#include "framework/screen/UiButtonTypes.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuFlow.h"
#include "ui/home/MenuHomeBase.h"

class PvpTopCom;
class PvpTopForm;
class PvpTopRes;

// The arena: the player chooses whom he fights, and his decks. What happened since his last visit is told first.
class PvpTopMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class PvpTopMenu : public MenuFlow<MenuHomeBase>, public PvpTopTypes {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;

private:
    void TakeInfo(const NetPvpGetPvpInfo::DecodeData& reply);
    void SayClosed();
    void Pressed(int32_t press);

    void Begin();  // tells what is to be told, one after the other
    void ShowInfoWindow();
    void ShowAtkBonusWindow();
    void ShowClassUp();
    void EditDeck();
    void RecoverCost(int32_t needed);
    void Leave(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});

    void StartBattle();
    template <class Reply>
    void Fight(const Reply& reply);
    void AskTestBattle();
    void StartTestBattle(eUiBtnType answer);
    void RenewRefused(eUiBtnType);  // the chosen one is not offered any more
    void AskRenewal();
    void Renew(eUiBtnType answer);
    void TakeOpponents(const ReplyList<PvpOpList>& opponents, DateTime nextTime);

    Ptr<PvpTopCom> m_ComPvpTop;
    Ptr<PvpTopRes> m_Res;
    Ptr<PvpTopForm> m_Form;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
    bool m_EnableCostCount = true, m_ReloadEnable = false;
};
