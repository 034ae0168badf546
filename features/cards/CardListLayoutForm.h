#pragma once
#include "features/cards/AllListCells.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/util/OfPlayer.h"
#include "ui/GameObjectPool.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"

class CardListLayoutRes;
class GameUiDialogMain;
class MultiCorpListOugiLayoutForm;
class UiVariableSizeScrollList;

// The list of the player's characters, items or equipment, from which he chooses one or some, or at which he only
// looks. What it is for says MenuListStack::NowArgument().
class CardListLayoutForm : public HomeFormBase, public CardListLayoutFormTypes {
public:
    ENUM(eUpdateStep, NONE, UPDATE_LIST, END_UPDATE_LIST, LIST_IN, FORCE_IN, TUTORIAL_CHK, TUTORIAL, CONT_MAIN,
         EXTENSION_CHK, NEED_STONE, OPEN_STATUS, CHK_STATUS, EQUIP_CHANGE_CHECK, END);
    static constexpr int32_t DispNumOnScreen_SMALL = 42, DispNumOnScreen_LARGE = 12, DispNumRor_LARGE = 2,
                             DispNumOnScreen_EquipUnit = 12, DispNumRor_EquipUnit = 2;
    using Action = std::function<void()>;
    using Ids = std::vector<int64_t>;
    using eBtnTab = MenuListStack::eBtnTab;
    using Cells = std::vector<Ptr<UiScrollCell>>;
    using UnitValue = AllCardListCell::PanelUnit01Value;
    using EquipValue = AllEquipListCell::PanelItemValue;

    // From the menu: what follows a choice, and its requests, which tell when they have succeeded.
    Action DecideAction;
    std::function<void(Action done)> CharaPossessionCharge, EquipPossessionCharge;
    std::function<bool(const Ids& selection, int64_t dbid)> CheckSelectable;
    std::function<void(const Ids& list, eBtnTab tab, Action done)> SellAccess;
    std::function<void(int64_t charaDbid, const Ids& equips, Action done)> EquipAccess;

    CardListLayoutForm();
    ~CardListLayoutForm() override;
    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    virtual void SelectAction(int32_t select_max, UnitValue& obj);
    virtual void UnitFavorite_at_Status(int64_t dbid);
    virtual void EquipFavorite_and_Remove_at_Status(int64_t dbid);
    virtual void EquipReleasePotentialAbility(int64_t dbid);
    virtual bool CallbackPanelTouch(int64_t dbid, bool select, bool playSe, bool ForceSelect);

    // --- The list
    void UpdateList(bool need_make_obj);
    virtual void UpdateListByExSkill();
    void ResetList() { m_UpdateStep = eUpdateStep::UPDATE_LIST; }
    bool GetReady() const { return m_IsReady; }
    const Ids& ReturnArry() const { return m_ReturnArry; }
    bool IsTouchable() const;  // not once it is being left: the touch of before may still come
    void SetStep(eUpdateStep step) { m_UpdateStep = step; }
    void EndStep() { m_UpdateStep = eUpdateStep::END; }
    void SetIsChkPanelTouchFlg_Tutorial(bool flag) { m_IsChkPanelTouchFlg_Tutorial = flag; }
    // The cell of the row in view, from which the panels come in; position: 1 = the top.
    static int32_t FirstCell(float position, int32_t count, int32_t cells);

    bool Stands() override { return m_Stands; }

    // --- Touch and movement
    void SetRootLayoutInOutAnim(bool is_in, bool setAmount);
    void SetTouchEnable(bool enable);
    void SetLayoutTouchEnable(bool enable);
    void SetFooterButtonEnable(eUiBtnType inBtn, bool active);
    void OpenStatus();
    void SetOugiLayoutForm(Ptr<MultiCorpListOugiLayoutForm> form);
    void SetOugiSelect(bool in_isActive, bool in_isUpdateCard);
    void StartInOutAnim_OugiForm(bool in_isInAnim);

    // --- What may be chosen
    static bool CheckSelectCharacter(int32_t limit);  // bits of eLimitType
    bool CheckEnableCharacter(int64_t dbId) const;
    bool CheckSelectSameCharacter(int64_t dbId) const;
    bool CheckSelectSameGroupCharacter(int64_t dbId) const;
    bool CheckSelectSameGroupScoutArenaCharacter(int64_t dbId) const;
    bool CheckAtkDefCorpsSameCharaScoutArenaCharacter(int64_t dbId) const;
    void ChkEnableEquipList(bool is_sale);
    void EquipUpDataDecide(int64_t charaDbid, const Ids& array);

    // Its cells stay for the next list.
    void KeepCells();
    static void PoolCard();
    static inline OfPlayer<Cells> m_SmallCardList, m_LargeCardList, m_EquipList, m_ItemList, m_EquipUnitList;

protected:
    // Empty once the screen is being left, so that late touches find nothing to do.
    static const MenuListStack::sListArgument& Argument() {
        static const Ptr<MenuListStack::sListArgument> none = New<MenuListStack::sListArgument>();
        return MenuListStack::NowArgument() ? *MenuListStack::NowArgument() : *none;
    }
    static bool IsTutorial(std::initializer_list<int32_t> steps);  // one of them plays
    static bool IsListTutorial();
    GameUiObject* Root(const char* key) const;
    UiVariableSizeScrollList* ScrollList() const;
    AllListCell& Cell(size_t index) const;
    Ids& WorkList();  // of what is chosen now
    const Ids& WorkList() const { return const_cast<CardListLayoutForm*>(this)->WorkList(); }
    UnitValue* FindUnit(int64_t dbid) const;
    EquipValue* FindEquip(int64_t id) const;
    // The panels that show them now.
    static ListPanelUnit01Layout* PanelOf(const UnitValue& value);
    static ListPanelItemLayout* PanelOf(const EquipValue& value);
    void SetEnable(UnitValue& value, bool enable);
    void SetEnable(EquipValue& value, bool enable);
    void SelectEquip(int32_t select_max, EquipValue& obj);
    void CheckSelectNum();
    void SetItemCallBack();
    void OpenUnitStatusWindow(int64_t dbid);
    void OpenItemStatusWindow(int32_t id);
    void OpenEquipStatusWindow(int64_t id);
    void ShowBand(const std::string& text);
    void RestoreOrder();   // as the player last had it on this page
    void RememberPlace();  // how far down the player is

    Ref<CardListLayoutRes> m_ListLayout;
    HomeResource::eModeType m_InitHeadderType = HomeResource::eModeType::LIST;
    eUpdateStep m_UpdateStep = eUpdateStep::NONE;
    Ids m_ReturnArry, m_SellArry;
    int32_t m_SelectMax = 0, m_DispListCount = 0, m_AnimeIndex = 0, m_DispNumRor_SMALL = 7;
    bool m_Stands = false, m_IsReady = false, m_IsEndAnim = false, m_IsReverse = true, m_IsSpecial = true;
    Ptr<MultiCorpListOugiLayoutForm> m_ougiLayoutForm;
    HeaderAndBarOff m_BarsOff;

private:
    struct Grid;
    static const Grid GRIDS[];
    const Grid* NowGrid() const;
    void SetUpPages();
    void SetUpParts();
    void SetUpSort();
    void SetUpTutorial();
    void ShowHeader(bool shown);

    void BuildUnits(bool need_make_obj);
    void BuildItems(bool need_make_obj);
    void BuildEquips(bool need_make_obj);
    void BuildEquipUnits(bool need_make_obj);
    void SetUpGrid(bool need_make_obj);
    void SetUpUnit(UnitValue& value);
    void ShowOrder(int32_t sortType);
    void ShowEmpty(int32_t message);
    void AddRemovePanelLayout();
    void SetItems();
    void EndUpdateList();
    void ContListIn();
    void ForceIn();
    void ListIsIn();
    void StartTutorial();
    void SetPanelSelectFeedback();

    void CallbackListLayoutBtnAnimEnd(eUiBtnType type);
    void ReverseOrder();
    void ChangeSpecial();
    bool IsEquipExtension() const;
    bool AskExtension(bool equip);  // false: no more room can be bought
    void AskAboutExtension(const std::function<void(GameUiDialogMain&)>& window);
    void AnsweredExtension(eUiBtnType answer);
    void AnsweredNeedStone(eUiBtnType answer);
    void EndExtension();
    void EquipExtended();
    void CharaExtended();
    void TellExtended(bool full, const std::string& text);

    // A touch that lasts fills a ring and opens the status of what it is on.
    template <class Panel>
    void Hold(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args, Panel* panel, const Action& open);
    void CallbackMaterialBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void CallbackItemBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void CallbackEquipBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void ContStatus();
    void StrenghtBtnAction(int64_t dbid);
    void EquipBtnAction(int64_t dbid);
    void EquipBtnAction_EquipUnit(int64_t dbid);
    void EquipFavorite_and_Remove_and_RlsPotenAbil_at_Status_EquipUnit(int64_t dbid);
    std::pair<AllEquipUnitListCell::Value, int32_t> WearerOf(int64_t equipId) const;
    void GoToEquipChange(int64_t charaDbid, int32_t place);

    CardILayoutBase::eDispStatusType m_DispStatusType_BeforeOugiSelect = CardILayoutBase::eDispStatusType::NONE;
    float m_UiCardLongPressTimer = 0;
    Ref<MenuListStack::sListArgument> m_List;
    UnitStatusWatch m_Status;
    bool m_IsWaitRmoveLayoutInit = false, m_IsReloadAfterSell = false, m_IsUnitInitialized = false,
         m_IsItemInitialized = false, m_IsEquipInitialized = false, m_IsChkPanelTouchFlg_Tutorial = true,
         m_IsOugiSelect = false, m_ExtentionEquipCapacityFromEquipUnitList = false, m_CellsAreAway = false;
};
