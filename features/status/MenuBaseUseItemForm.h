#pragma once
#include "features/status/UseItemKinds.h"
#include "features/status/UseItemListCell.h"
#include "game/BackKey.h"
#include "ui/UseCountWindow.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CardItemLayout;
class GameUiDialogMain;
class UiScrollList;

class MenuBaseUseItemRes : public HomeResBase {
public:
    static constexpr const char *LAYOUT_PATH_WINDOW = "Layout/c_win/root_c_win_stm_layout_root",
                                *SELECT_WINDOW = "Layout/c_win/root_c_win_item_layout_root",
                                *SCR_LINE = "Layout/c_win/sub_c_win_stm_line_layout_root";
    void ContLoad() override;
    void Destroy() override;

    Ptr<GameUiObject> m_UiWindowObject, m_SelectLayout, m_UseLayout, m_ScrLineLayout;
    Ptr<CardItemLayout> m_UseItemLayout, m_SelectItemLayout;
};

// The list of what can be used, the window in which its number is chosen, and the one in which an item raises either of
// two maximums. The requests come from the menu.
class MenuBaseUseItemForm : public HomeFormBase, public MenuUseItemStackTypes {
public:
    ENUM(eScrollStep, LOAD, SET_ITEM, END);
    using Task = std::function<void()>;

    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_ResBase = As<MenuBaseUseItemRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    void SetCellBtnActive(bool active);
    void Open();  // for the row that was chosen
    void Close();
    void Refresh();  // after something was used

    std::function<void(int32_t item_id, int32_t count, int16_t type, Task task)> NetUseItemAccess;
    std::function<void(Task task)> NetUseDiamondAccess;
    std::function<void(int64_t equipDbid, int32_t itemId, std::vector<int16_t> slotInfo)> NetOpenPotentialAbilityAccess;
    int32_t NeedPoint = 0;
    std::string Caption0, Caption1;
    std::function<void(int32_t, int32_t)> GetItemSuccess;
    std::function<void(bool)> closeAction;
    sArgument Argument;
    bool ItemUsed = false;
    const Ptr<UseCountWindow> m_Count = New<UseCountWindow>();

private:
    GameUiObject& Window() const { return *m_ResBase->m_UiWindowObject; }
    int32_t Now() const { return Argument.GetNowValue ? Argument.GetNowValue() : 0; }
    int32_t Max() const { return Argument.GetMaxValue ? Argument.GetMaxValue() : 0; }
    bool Lacks() const { return Now() < NeedPoint; }
    bool IsBuff() const { return Argument.UseType == eUseType::SCOUT_ARENA_GUILD_BUFF; }
    bool IsStrengthen() const { return Argument.UseType == eUseType::EQUIP_STENGHTEN_ITEM; }
    void SetUseType();
    void SetTitle();
    void SetStatusLine();
    void SetGuildBuffText();
    void SetUpSelectWindow();
    void Choose(const UseItemListCell::sShowParam& row);
    void ChooseStones();
    void AskGuildBuff(int32_t useNum);
    // helps: otherwise the player can only say no.
    void AskToUse(bool helps, const std::function<void(GameUiDialogMain&)>& window);
    void AskAgain();  // after the legal notice
    void Answered(eUiBtnType answer);
    void ContShops();
    int32_t HaveMaxNum() const;
    void UpdateUseItemText();
    void Decide();
    void HideCountWindow();
    void Select(eUiBtnType type);

    Ref<MenuBaseUseItemRes> m_ResBase;
    Ref<UiScrollList> m_ScrollList;
    UseItemKind m_Kind;
    std::vector<UseItemListCell::sShowParam> ITEM_ID_LIST;
    sTownReward m_ItemReward;
    BackKey m_BackKey, m_UseBackKey;  // of the list, and of what lies over it
    int32_t m_BeforeNum = 0;
    eScrollStep m_ScrollStep = eScrollStep::LOAD;
    bool m_ExitFlag = false, m_OpenMiniShopFlag = false, m_OpenShrineShopFlag = false, m_Helps = false,
         m_SelectOpen = false;
};
