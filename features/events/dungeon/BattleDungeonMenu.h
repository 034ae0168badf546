#pragma once
#include "features/events/EventDramas.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Challenge.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuFlow.h"
#include "ui/home/MenuHomeBase.h"

class BattleDungeonForm_Dungeon;
class BattleDungeonForm_Top;

using GetChallengelEventListCom = CommandCom<NetChallengeGetChalEventList>;
using EditChallengeCorpsCom = CommandCom<NetChallengeEditChalCorps>;
using SallyChallengeCom = CommandCom<NetChallengeSallyChal>;
using EscapeChallengeCom = CommandCom<NetChallengeEscapeChal>;

// The challenge dungeon: the player picks one and who goes, and then fights battle after battle with the life that is
// left. Shows either the dungeons or, while he is in one, its floor; from one to the other the screen opens anew.
class BattleDungeonStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class BattleDungeonMenu : public MenuFlow<MenuHomeBase> {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;

private:
    using Dungeon = UChalList;
    void OpenAnew();
    void SayOver();

    // --- The dungeons
    const Dungeon* Find(int32_t chalId);
    void OpenDungeon(int32_t chalId);
    void OpenAgain(int32_t chalId);  // after another window has gone
    void ChooseCorps(int32_t chalId);
    void AskSally(const Dungeon& dungeon);
    void AskPayment(const Dungeon& dungeon, bool item);
    void GotoDungeon(const Dungeon& dungeon, int32_t kind, int32_t cost);
    void CheckForcedEventScript(size_t event);

    // --- In one of them
    void ShowLastFight();
    static bool IsTouched();
    void PushFloorBtn(int32_t press);
    void OpenBtlDetail();
    void GotoBattle(const std::vector<int64_t>& corp);

    NetChallengeGetChalEventList::DecodeData m_DungeonDataList;
    bool m_HasList = false, m_WasInside = false;
    EventDramaOnlyMode m_Drama;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
    Ptr<HomeResBase> m_Res;
    Ptr<BattleDungeonForm_Top> m_TopForm;
    Ptr<BattleDungeonForm_Dungeon> m_DungeonForm;
    static inline OfPlayer<bool> m_FirstDungeonFlg = false;        // the way in has just been paid
    static inline OfPlayer<std::optional<ChalTryList>> m_MapCach;  // the try whose fight is on
};
