#pragma once
#include <map>
#include <span>

#include "features/quest/MenuQuest2Types.h"
#include "features/quest/QuestDropBalloon.h"
#include "features/quest/QuestSelectRes.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"

class BoostDtlForm;
class ScrollArea;
class UiButtonAnimeBase;
class UiDLTexture;

struct QuestSelectFormTypes {
    // The places of the board, and those of the ways beside the list.
    ENUM(eTopPanelArrangement, MAIN_STORY, VASK, SUB, CHARA, EVENT, HIGHT_LV, LIMIT_EVENT, GOLD);
    ENUM(eTabKindListPosNum, NONE = -1, MAIN_STORY, GOLD, VASK, SUB, CHARA, EVENT, LIMIT_EVENT);
};

// The quest map around its lists: the board with the kinds of quests, the ways from one kind to another, the header
// with parts, difficulty and order, and the banners of events. It keeps no quests; it asks the menu, which gives it its
// callbacks.
class QuestSelectForm : public FormBase, public MenuQuest2Types, public QuestSelectFormTypes {
public:
    ENUM(MODE, INIT, BTN_INIT, UPDATE, TOP_LAYOUT_OPEN, TOP_LAYOUT_OPEN_END, TOP_LAYOUT_CLOSE, TOP_LAYOUT_CLOSE_END,
         CH_LAYOUT_OPEN, CH_LAYOUT_OPEN_END, HD_TAB_CHANGE, SIDE_TAB_CHANGE, IDLE);
    static constexpr int32_t HD_TAB_MAX = QuestSelectResTypes::HD_TAB_NUM;
    static constexpr const char* QUEST_TEXTURE_PACK_3 = "m_quest_pack_03_set";
    using Events = std::vector<std::shared_ptr<sOpEventList>>;
    using Parts = std::vector<std::shared_ptr<sUserQuestPartList>>;
    using Drops = std::vector<sDropItemData>;
    using Icon = Ptr<CardItemLayoutForm>;

    QuestSelectForm();
    ~QuestSelectForm() override;
    Ptr<QuestSelectForm> Setup(Ptr<QuestSelectRes> res, std::vector<Icon> topDropItemForm, Icon sideDropItemForm);
    Ptr<QuestSelectForm> SetupTopLayout(Ptr<QuestSelectRes> res, std::vector<Icon> topDropItemForm);
    Ptr<QuestSelectForm> SetupMainLayout(Ptr<QuestSelectRes> res, Icon sideDropItemForm);
    Ptr<QuestSelectForm> SetupEventItemIcon(Icon preItem, Icon eventItem);
    void Destroy() override;

    // --- From one view to another
    void TopLayoutOpen();
    void TopLayoutClose();
    bool TopLayoutPrevClose();
    void CharaQuestSelect(int32_t charaId);
    void DisplayEnable(bool onFlg);
    void SetActive(bool active) override;  // its touches, for a while
    void SetBtnEnable(bool active);
    void SetBtnEnable(bool active, bool scr);
    void SetScrEnable(bool active);
    void MainCallbackSet();  // the touches of what has come
    void InitLayout();
    void InitTopLayout() { TopInitLayout(); }
    void InitEventLayout() { EventInitLayout(); }
    GameUiObject* UiObj() const { return m_Res ? m_Res->m_UiObject[2].Get() : nullptr; }
    void SetNowTab(eTabKind tab) { m_NowTab = tab; }
    PROPERTY(eDifficultyState, DifficultyState, m_DifficultyState)

    // --- The board
    void TopInitLayout();
    void TopDataLoadEndUpdate(eTabKind tab);
    bool IsSelectTopPanelAnimEnd() const;
    void SetTutorialMarkTopPanel(bool shown);
    static eTopPanelArrangement GetPanelKindArrangement(eTabKind tab);
    static eTabKind GetPanelTabKind(eTopPanelArrangement panel);
    static eTabKind GetPanelTabKind(eTabKindListPosNum place);
    static eTabKindListPosNum GetPanelKindTabNum(eTabKind tab);
    static int32_t ChkTabChangeHLVtoGOLD(int32_t tabIndex);

    // --- Beside the list
    void SideBtnTextureUpdate();
    void SideBtnUpdate();
    void SideDataLoadEndUpdate(eTabKind tab);
    void SideNewIconUpdate(eTabKind tab);
    void UpdateSideInfo(int32_t partIndex);
    int32_t GetSidePanelBtnNum(eTabKindListPosNum kind) const;
    int32_t GetSideBadgeArrangement(eTabKindListPosNum kind) const { return GetSidePanelBtnNum(kind); }
    void SetTutorialMarkSidePanel(bool shown);

    // --- The header
    void HdTabChange();
    void HdTabUpdate(const Parts& partList);
    void HdTabUpdate(const Events& eventList);
    void DifficultyDispUpdate(eDifficultyState difState);
    void SetPartBoostDtl(std::vector<Ptr<BoostDtlForm>> boost);
    void KeyItemHaveTextUpdate();
    void SetKeyItemHaveActive(bool flg);

    // --- Events
    void EventBannerUpdate(const std::string& bannerId);
    void EventPreBannerUpdate(const std::string& bannerId, bool advanceQuestIsClose);

    std::function<bool(eTabKind tab)> TabChange;  // true: it is there
    std::function<void(eTabKind tab)> TopPanelSelectFunc;
    std::function<void()> TopPanelClickFunc;  // a panel was pressed; it is chosen when its animation has ended
    std::function<void(int32_t index)> PartSelectFunc;
    std::function<void(eDifficultyState state)> DifficultyStateChangeFunc;
    std::function<void(int32_t order)> PushOrderChangeBtnFunc;  // QuestSortLayoutForm's eAlignmentSequence
    std::function<void()> SelectEventFunc, SelectEventTutoFunc, EventResouceTouchFunc, EventMissionTouchFunc,
        EventRankingTouchFunc, PushSortBtnFunc, TopLayoutCloseEndFunc, HdTabUpdateFunc;
    std::function<int32_t()> GetSelectPartIndexFunc;
    std::function<const QuestDataList&()> GetQuestDataListFunc;
    std::function<const Events&()> GetEventDataListFunc;
    std::function<bool()> GetInitTopFlgFunc, GetInitMainFlgFunc, GetInitEventFlgFunc;
    std::function<float()> GetDropItemIconAnimTimeFunc;
    int32_t m_AlignmentSwquence = 1;  // 0 up, 1 down

private:
    struct TabRow;
    static std::span<const TabRow> Tabs();  // in the order of the ways beside the list
    static const TabRow* RowOf(eTabKind tab);
    struct HdTab {
        std::string name;
        bool unread = false;
    };

    void JobExec();
    void ContTopOpen();
    void ContTopOpenEnd();
    void ContCharaOpen();
    void InitMainLayout();
    static bool Is(const std::function<bool()>& ask) { return ask && ask(); }
    static bool IsMoving(GameUiObject* part);
    static void Play(GameUiObject* part, const char* from, const char* to);
    template <class F>
    void ForParts(F act) const;  // all that is seen, but the lists

    const sQuestDataList* DataOf(eTabKind tab) const;
    const sUserDifficultyList* DifficultyOf(eTabKind tab, int32_t difficulty = 0) const;
    bool HasData(eTabKind tab) const;  // something to play
    const Events& GetEvents() const;
    const sOpEventList* SelectedEvent() const;
    int32_t SelectedIndex() const { return GetSelectPartIndexFunc ? GetSelectPartIndexFunc() : 0; }
    int32_t TabScrVal() const { return SelectedIndex() / HD_TAB_MAX * HD_TAB_MAX; }  // which stands first in the header
    float Clock() const { return GetDropItemIconAnimTimeFunc ? GetDropItemIconAnimTimeFunc() : 0; }

    ENUM(eView, NONE, BOARD, LIST, CHARACTER);  // what is shown; the rest needs no way out
    ENUM(eLook, LIVE, GREY, TUTORIAL);
    void SetPanelLook(eTopPanelArrangement panel, eLook look);
    void SetPanelSlice(GameUiObject& panel, const std::string& slice);
    // Out of a pack that is still to come, unless another picture is wanted by then.
    void SetPanelPack(GameUiObject& panel, const char* pack, const std::string& slice);
    void CallBackTopPanelBtnOnClick(eUiBtnType type);
    void CallBackTopPanelBtnDecide(eUiBtnType type, int32_t panel);
    Drops EventDrops() const;  // of all events

    std::vector<eTabKind> SideTabs() const;  // the ways that are shown
    void SideInitLayout();
    void SideBtnTouchInit();
    void ShowSideSlots();
    void ShowSidePanel();
    void ShowSideDrops(bool shown, const Drops& drops);
    void OnClickButtonSide(int32_t slot);

    void HdInitLayout();
    void ShowHdTabs();
    void InitArrowBtn();
    void SetHdTab(int32_t place, bool selected);
    void CallBackHd01BtnDecide(eUiBtnType type);
    std::string DifficultyName() const;

    void EventInitLayout();
    void ShowBanner(GameUiObject& part, const std::string& bannerId);
    static void ShowRanking(GameUiObject& part, bool shown);
    void ShowEventPanel();
    void CallBackEventBtnDecide(eUiBtnType type);

    MODE m_Mode = MODE::INIT;
    eView m_View = eView::NONE;
    Ptr<QuestSelectRes> m_Res;
    std::vector<QuestDropBalloon> m_TopPanelDrop;
    QuestDropBalloon m_SidePanelDrop;
    Icon m_EventItemForm, m_EventPreItemForm;
    Ref<ScrollArea> m_TitleScrollRect, m_CharaScrollRect;
    eTabKind m_NowTab = eTabKind::NONE;
    eDifficultyState m_DifficultyState = eDifficultyState::NORMAL;
    std::vector<HdTab> m_HdTabs;  // the parts or events that the header shows
    std::vector<Ptr<BoostDtlForm>> m_PartBoostDtl;
    std::map<std::string, Ptr<UiDLTexture>> m_Packs;
    Ptr<UiNoticeLayout> m_UiNoticeLayout;
    int32_t m_SelectCharaId = -1, m_SidePicture = 0;
    bool m_Displayed = true, m_SubLayoutActive = false, m_ChLayoutActive = false, m_SideChangeFlg = false,
         m_BtnEnable = true;
};
