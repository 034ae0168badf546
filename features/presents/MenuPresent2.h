#pragma once
#include "features/presents/MenuPresent2Types.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "framework/screen/MenuStackBase.h"
#include "net/commands/Home.h"
#include "ui/home/HeaderAndBar.h"

class MenuPresentList;
class MenuPresentSort;

// The present box: the player's own or his guild's.
class MenuPresentStack : public MenuStackBase, public MenuPresent2Types {
public:
    explicit MenuPresentStack(int32_t boxKind = ePresentBoxKind::NORMAL) : m_BoxKind(boxKind) {}
    void MenuInsert() override;
    const int32_t m_BoxKind;
};

// Holds the presents and the filters, and opens what follows when some were received. What is seen is MenuPresentList,
// which it pushes over itself and talks to by callbacks.
class MenuPresent2 : public MenuBase, public MenuPresent2Types {
public:
    ENUM(JOB_MODE, IDLE, PRESENT_LIST_INIT_WAIT, PRESENT, SORT, DISP_DIALOG, PARTIALLY_UNRECEIVED, CARD_UNRECEIVED,
         CHARA_MAX_EXTENTION_CHECK, CHARA_MAX_CHARGE_COM, CHARA_FRAME_MAX, CARD_NEW_GET, CARD_NEW_GET_END, QUEST_UNLOCK,
         SHOP_TRANSITION);
    using FilterData = PresentSortLayoutFormTypes::FilterData;
    using Records = ReplyList<NetHomeGetPresent::sPresentList>;  // of every reply
    using Rewards = ReplyList<NetHomeGetPresent::sRewardList>;

    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;

    void SetMenuPresentList(Ptr<MenuPresentList> menu);
    void TabChange(eTabType tab);
    void SortFilterWindowOpen();
    void SetFilter(Ptr<FilterData> filterData);
    void ChangeFilter();  // shows what was not received, as the player's options say
    void FilterSet();     // shows what was received

    // What the server answered
    void Fill(const Records& presentList);
    void Received(const Records& presentList, const Rewards& rewardList);
    void SetPresentDataBySale(const Records& presentList);
    void ReloadPresentDataList(const Records& presentList);
    static std::shared_ptr<sPresentData> PresentDataConversion(const NetHomeGetPresent::sPresentList& record);
    static MenuRewardGetWindow::RewardList RewardRows(const Rewards& rewardList);

    int32_t m_PresentBoxKind = ePresentBoxKind::NORMAL;

private:
    void JobExec();
    void PresentInfoReset();
    void ShowTab();
    void ShowList(PresentList list);

    // After a receive
    void RewardGetWindowClose();
    void OpenQuestUnlock();
    void RewardGetDialogRender();  // what stayed, if anything
    void NotGetPresent();
    void GetPresentListCom();
    void OfferEnded(bool bought);
    void RetryLeftOver();

    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    std::optional<PresentList> m_PresentDataList, m_GetDataList;  // waiting, and received before
    Ptr<FilterData> m_FilterData;
    Rewards m_RewardList;
    eTabType m_TabType = eTabType::NO_GET;
    eNoGetType m_RewardAllGetFlg = eNoGetType::RECEIVE_ALL_ITEMS;
    int32_t NotReceivedNum = 0, NotReceivedItemNum = 0;
    HeaderAndBarOff m_BarsOff;  // under the rewards
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
    Ref<MenuPresentList> m_MenuPresentList;
    Ref<MenuPresentSort> m_MenuPresentSort;
};
