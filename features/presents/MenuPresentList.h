#pragma once
#include "features/presents/PresentAccess.h"
#include "features/presents/PresentRules.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

class CardILayoutRes;
class GlowingRowsRes;
class PresentLayoutForm;
class PresentLayoutRes;
class PresentPanelForm;
class UiScrollList;
class MenuPresentList;

// Asks for the box's content, and shows it when it is there.
class MenuPresentListStack : public MenuStackBase {
public:
    using SetMenu = std::function<void(Ptr<MenuPresentList>)>;
    using SetData = NetHomeGetPresentListAccess::ListFunc;
    MenuPresentListStack(SetMenu setMenuFunc, SetData setFunc, int32_t boxKind)
        : SetMenuFunc(std::move(setMenuFunc)), SetPresentDataListFunc(std::move(setFunc)), m_BoxKind(boxKind) {}
    void ComInsert() override;
    void MenuInsert() override;

private:
    SetMenu SetMenuFunc;
    SetData SetPresentDataListFunc;
    const int32_t m_BoxKind;
    bool comCompFlg = false;
};

// The present box as it is seen: the list with its tabs, marks and buttons, and the requests to receive. MenuPresent2
// has the presents and wires the callbacks.
class MenuPresentList : public MenuBase, public MenuPresent2Types {
public:
    static constexpr int32_t SIDE_LINE_UP = 1, PANEL_CACHE_COUNT_MAX = 8;
    ENUM(JOB_MODE, IDLE, PRESENT_DATA_COM, LIST_ADD, PANEL_ANIM, PRESENT_GET_COM, PRESENT_GET_RESULT, UNIT_NOT_GET,
         CHARA_MAX_EXTENTION_CHECK, CHARA_MAX_CHARGE_COM, SHOP_TRANSITION, EXPIRED_ERROR, FINISH);
    ENUM(eListStep, LOAD, SET_ITEM, END);
    using sNotGetItem = PresentRules::sNotGetItem;
    using Records = ReplyList<NetHomeGetPresent::sPresentList>;
    using Rewards = ReplyList<NetHomeGetPresent::sRewardList>;

    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    JOB_MODE JobMode() const { return m_JobMode; }  // FINISH: all has come in

    // --- For MenuPresent2
    void SetPresentDataList(PresentList dataList, int32_t alliment);
    void SetPresentDataReloadList(PresentList dataList, int32_t alliment);  // after an expired present
    void SetFilterData();
    void ChangeFilter(PresentList dataList) { m_PresentDataList = std::move(dataList), SetFilterData(); }
    void PanelCheckReset();
    bool NotGetCardGetComStart(bool& comStart);  // once more for those who had no room; true: all have it now
    void SetGetComFlg(bool flg) { m_GetComFlg = flg; }
    bool IsLayoutActive() const;
    int32_t GetPresentCount() const { return m_GetPresentCount; }

    std::function<void(const Records&, const Rewards&)> SetPresentDataListFunc;
    std::function<void(const Records&)> SetPresentDataListSaleFunc;
    std::function<void()> OpenSortWindowFunc, NotGetPresentFunc, GetPresentListFunc, ChangeSort;
    std::function<void(eTabType)> TabChangeFunc;
    std::function<void(eNoGetType)> SetGetTypeFunc;
    int32_t NotReceivedNum = 0, NotReceivedItemNum = 0, m_BoxKind = ePresentBoxKind::NORMAL;
    eTabType NowTabType = eTabType::NO_GET;

    // --- What the player asks for
    void SelectPresentGet() { CheckAndGet(PresentRules::eCandidates::MARKED); }
    void AllPresentGet() { CheckAndGet(PresentRules::eCandidates::ALL); }
    void ItemRewardGet();  // all that are not characters

private:
    void JobExec();
    void SetUpRow(size_t i);
    void SetUpList();
    PresentPanelForm* GetPresentPanelForm();
    void ContListAdd();
    void ContPanelAnim();
    void TabChange(eTabType tabType);
    void GoBackHome();
    void SetCheckChange(bool on);
    void PanelCheckFlgReset();
    void SetAllBtnEnableTouch(bool enable);
    void SetRowsActive(bool active);
    void LoopAnimStartKeySync();
    void ShowItems();

    // --- Receiving
    void CheckAndGet(PresentRules::eCandidates candidates);
    void PresentGetComStart(int64_t presentsId);
    void PresentGetComStart(std::vector<int64_t> presentsId);
    void ReceiveReply(const Records& presentList, const Rewards& rewardList);
    void EndRequest();
    void ExpiredError();
    void ExpiredTold();

    // --- Room for a character, asked for by his row
    void NotGetUnit(std::vector<sNotGetItem> presentData);
    void OfferEnded(bool bought);
    void ContCharge();

    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    eListStep m_ListStep = eListStep::LOAD;
    PresentList m_PresentDataList;
    int32_t m_NowSetPanelIndex = 0, m_AlignmentSequence = PresentSortLayoutFormTypes::eAlignmentSequence::DOWN,
            m_CheckNum = 0, m_GetPresentCount = 0;
    std::vector<int64_t> m_ChkPresentIdList;      // marks that come back after the receipt of one present
    std::vector<sNotGetItem> m_PresentNoGetData;  // characters without room
    size_t m_ScrAnimPanelIndex = 0;
    bool m_TabChangeFlg = false, m_GetComFlg = false;
    BackKey m_BackKey;
    HeaderAndBarOff m_BarsOff;
    Ptr<PresentLayoutRes> m_PresentLayoutRes;
    Ptr<GlowingRowsRes> m_PresentPanelRes;
    Ptr<CardILayoutRes> m_CardILayoutRes, m_CardItemLayoutRes;
    Ptr<PresentLayoutForm> m_PresentLayoutForm;
    std::vector<Ptr<PresentPanelForm>> m_PresentPanelForm;
    Ref<UiScrollList> m_UiScrollList;
};
