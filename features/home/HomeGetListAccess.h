#pragma once
#include "framework/screen/ComBase.h"
#include "framework/util/OfPlayer.h"
#include "net/CommandCom.h"
#include "net/commands/Home.h"

// What the server tells only once.
struct HomeNews {
    using Reply = NetHomeGetHomeList::DecodeData;
    void Take(const Reply& reply);

    decltype(Reply::loginBonusList) loginBonusList;
    decltype(Reply::announceCharacterIdList) announceCharacterIdList;
    decltype(Reply::imageIdList) imageIdList;
    decltype(Reply::raidImageIdList) raidImageIdList;
    decltype(Reply::pvpResultList) pvpResultList;
    decltype(Reply::couponList) couponList;  // with the day's reward of one
    int32_t gvgRankBefore = 0, gvgRankAfter = 0, gvgTournamentNoticeFlg = 0;
    std::optional<Reply> leagueEnd;
};

// "/Home/getHomeList": takes the player's state over from the reply.
struct HomeGetListAccess : Access<NetHomeGetHomeList> {
    static inline OfPlayer<HomeNews> News;     // waits until the home screen has shown it, whichever way leads there
    static inline OfPlayer<DateTime> NewsDay;  // of which it was asked for
    static DateTime Today();                   // a little late: the server, too, has begun the day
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
