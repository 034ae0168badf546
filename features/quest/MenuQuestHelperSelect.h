#pragma once
#include <array>

#include "features/quest/MenuQuest2Types.h"
#include "features/quest/MenuQuestHelperSelectStack.h"
#include "features/quest/MenuQuestHelperSort.h"
#include "features/quest/QuestHelperPanel.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

class CardILayoutRes;
class UiScrollList;

// What stands around the list of helpers: a background and five parts at the edges of the screen.
class QuestHelperSelectRes : public HomeResBase {
public:
    ENUM(eAnchorPos, tr, tl, fr, tc, bc, NUM);
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;
    std::array<Ptr<GameUiObject>, eAnchorPos::NUM> m_UiObject;
    Ptr<GameUiObject> m_BgObj;
};

class QuestHelperSelectForm : public HomeFormBase {
public:
    using eAnchorPos = QuestHelperSelectRes::eAnchorPos;
    QuestHelperSelectForm* Setup(bool eventBoostFlg, bool eventBoostSortFlg) {
        m_EventBoostFlg = eventBoostFlg, m_EventBoostSortFlg = eventBoostSortFlg;
        return this;
    }
    void SetRootLayout(ResBase* res) override { m_Res = As<QuestHelperSelectRes>(res); }
    void SetActive(bool active) override;
    void ContInitStart() override;
    void InitLayout();
    void SetInAnim() { PlayAll("s_00", "e_00"); }
    void SetOutAnim() { PlayAll("s_02", "e_02"); }
    bool IsOutAnimEnd() const;
    void SetSortText();

    std::function<void()> PushSortBtn, PushOrderChangeBtn;
    std::function<void(bool boostSortFlg)> PushEventBoostSortBtnFunc;
    std::function<int32_t()> GetSortFunc;

private:
    void PlayAll(const char* from, const char* to);
    void CallBackBtnDecideLayout(eUiBtnType type);
    void SetBoostText();
    Ref<QuestHelperSelectRes> m_Res;
    bool m_EventBoostFlg = false, m_EventBoostSortFlg = false;
};

// The list of helpers: friends first, in the order and with the filters that the player chose last.
class MenuQuestHelperSelect : public MenuBase {
public:
    ENUM(JOB_MODE, IDLE, LIST_ADD, PANEL_ANIM, FINISH);
    ENUM(eListStep, LOAD, SET_ITEM, END);
    ENUM(eAlignmentSequence, UP, DOWN);
    using eSort = QuestHelperSortLayoutForm::eSort;
    using Helper = MenuQuest2Types::sReserveUnitList;
    using Helpers = std::vector<Helper>;
    static constexpr int32_t CELL_CACHE_COUNT = 12, SIDE_LINE_UP = 2;
    static constexpr const char *PANEL_LAYOUT = "Layout/m_quest/sub_m_quest_helper_panel_layout_root",
                                *CARD_LAYOUT = "Layout/res_card/Resources/sub_res_card_i_layout_root";

    MenuQuestHelperSelect();
    ~MenuQuestHelperSelect() override;
    void ResInsert() override;
    void FormInsert() override;
    bool Stands() override { return m_IsReady; }

    // When it is made: whom to offer. Below a cost of 1 nobody earns a reward.
    void SetFriendData(const Helpers& friendDataList);
    void SetFriendData(const std::vector<RsvUnitList>& in_friendDataList, int32_t cost);
    void SetEventId(int32_t eventId);
    std::function<void(const Helper&)> SelectHelperFunc;
    std::function<void()> PrevFunc;       // the player goes back
    std::function<void()> ReadyMenuFunc;  // the list is shown

    void SetOutAnim();
    bool IsOutAnimEnd() const { return !m_HelperSelectForm || m_HelperSelectForm->IsOutAnimEnd(); }
    void DisplayEnable(bool onFlg);
    void SetFinish();
    void Release();
    void SetIdle();
    void ReloadSet();
    bool IsReady() const { return m_IsReady; }

    struct Order {
        int32_t sort, alignment;
        bool eventFirst;
        int32_t eventId;
    };
    static Helpers Filter(const Helpers& all, int32_t attributes, int32_t types);
    static void Sort(Helpers& list, const Order& order);
    static bool IsEventChara(int32_t charaId, int32_t eventId);
    static bool OtherSort(const Helper& support01, const Helper& support02);  // among equals: the first goes ahead
    void CheckEventBoost(int32_t charaId, int32_t checkCharaId, bool& eventBoost, bool& checkEventBoost) const {
        eventBoost = IsEventChara(charaId, m_EventId), checkEventBoost = IsEventChara(checkCharaId, m_EventId);
    }

private:
    QuestHelperPanelForm* GetForm();
    void UnitTextureSet(const Helper& unit, int32_t cardIIndex, int32_t totalPower);
    void SelectHelper(const Helper& friendData);
    void HelperSortMenuOpen();
    void SetMenuSort(MenuQuestHelperSort* menu);
    void SetSortAndFilter(int32_t sort, int32_t filterAttribute, int32_t filterType);
    void MenuPrev();
    void OrderChange();
    void EventBoostSortChange(bool boostSortFlg);
    void SetOrderText();
    void Remember();
    void FilterAndSort();
    void ShowList();
    void BindList(bool resetScroll);
    void Prev();
    void JobExec();

    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    eListStep m_ListStep = eListStep::LOAD;
    Helpers m_FriendDataListOriginal, m_FriendDataList;
    int32_t m_PanelFormIndex = 0, m_CellCacheCount = 0, m_AnimPanelIndex = 0, m_EventId = -1;
    int32_t m_Sort = eSort::LV, m_Aliment = eAlignmentSequence::DOWN;
    int32_t m_FilterAttribute = 0, m_FilterType = 0;  // a bit for each kind, 0 = all
    bool m_IsReady = false, m_EventBoostFlg = true, m_EventBoostSortFlg = true;
    Ptr<QuestHelperSelectRes> m_HelperSelectRes;
    Ptr<QuestHelperPanelRes> m_HelperPanelRes;
    Ptr<CardILayoutRes> m_CardILayoutRes;
    Ptr<QuestHelperSelectForm> m_HelperSelectForm;
    std::vector<Ptr<QuestHelperPanelForm>> m_PanelForm;
    std::vector<Ptr<CardILayoutForm>> m_CardForm;
    Ref<UiScrollList> m_UiScrollList;
    Ref<MenuQuestHelperSort> m_MenuSort;
    BackKey m_BackKey;
    HeaderBack m_HeaderBack;
};
