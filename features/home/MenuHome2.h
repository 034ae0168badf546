#pragma once
#include "features/home/HomeGetListAccess.h"
#include "features/home/MenuHome2Types.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "ui/home/MenuHomeBase.h"

class HomeLayoutRootForm;
class HomeLayoutRootRes;
class QuestRoad;
class TalkQuest;

// The home screen: over the town, with everything that an arrival brings, one after the other.
class MenuHome2 : public MenuHomeBase, public MenuHome2Types {
public:
    static constexpr const char* MODEL_SCENE_NAME = "HomeStage";
    ENUM(eCheckInitStep, INIT_LOGBO, LOGIN_BONUS, GREET, INIT_GVG_RANK, GVG_RANK, INIT_GVG_START, GVG_START,
         INIT_GVG_WAR, GVG_WAR, INIT_UPDATE_POP, UPDATE_POP, INIT_EVENT_POP, EVENT_POP, INIT_PVP_RANK, PVP_RANK, INFO,
         CHKCK_PASSPORT, DISP_PASSPORT_REWARD, CHECK_CHAT, CHECK_TOWN_MODE, END);
    ENUM(eTutoStep, NONE, PLAY, END);
    ENUM(eLoginBonusType, NONE, LOGIN_BONUS, START_DASH, COME_BACK, VIP, END);
    using Reply = NetHomeGetHomeList::DecodeData;
    using LoginBonus = NetHomeGetHomeList::sLoginBonusList;

    MenuHome2();
    ~MenuHome2() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    // For the screens that open over the town and go back to it.
    static void AllLayoutInOutAnim(bool open);
    static void MoveDispatchCamera(bool toTown);
    static void MoveShrineCamera(bool toShrine);

private:
    Reply& Data() const { return m_NetHomeGetHomeList->data; }
    void DecideArrival();
    void AddBackKey();
    eInitTownType DecideTownView() const;
    void UpdateHomeDataAccess();
    void TakeReply(Ptr<NetHomeGetHomeList> command);
    void ShowReply();
    void RefreshForm();
    void SetUpQuest(int64_t userQuestId);
    bool isDispBeginnerIcon() const;
    int32_t getLeaderAchieveCompleteCount() const;
    void InitGacha();
    void ContVip();
    void ContGachaTime();
    void Cheer();

    void ContTutorial();
    void PickTutorial();
    void ContTutorialInput();
    void ContArrival();
    eCheckInitStep NextArrivalStep();
    eCheckInitStep ShowInfo();
    void SortLoginBonusList();
    void SetLoginBonus();

    Ptr<NetHomeGetHomeList> m_NetHomeGetHomeList;
    Ptr<HomeLayoutRootRes> m_RootHomeLayout;
    Ptr<HomeLayoutRootForm> m_RootHomeLayoutForm;
    Ptr<QuestRoad> m_Quest;  // the player's next one
    Ptr<TalkQuest> m_TalkQuest;
    bool m_InitSkipFlag = false, m_EventBonusFlag = false, m_GachaTimeLimitFlag = false;
    eInitTownType m_InitTownMode = eInitTownType::HOME;
    eCheckInitStep m_InitStep = eCheckInitStep::INIT_LOGBO;
    size_t m_LoginBonusListIndex = 0;
    BackKey m_BackKey, m_LoginBonusBackKey;
    int32_t m_NowPlayTutoid = -1;
    eTutoStep m_TutoStep = eTutoStep::NONE;
    std::vector<LoginBonus> m_SortLoginBonusList;

    static inline Ref<MenuHome2> Instance;
    static OfPlayer<std::vector<BannerList>> m_DispInitBannerList, m_DispInformationBannerList;
};
