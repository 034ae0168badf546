#pragma once
#include <map>

#include "features/deck/EquipCells.h"
#include "framework/screen/MenuStackBase.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/UiScrollList.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class OwnerEquip;

// What the two screens about equipment have in common: a list on the right, a table on the left that compares, and a
// menu that serves the form's requests one after the other.

class EquipListRes : public HomeResBase {
public:
    static constexpr int32_t LIST_CASH_NUM = 28, LIST_ROW_NUM = 4;
    bool IsResReady() override;
    void Destroy() override;
    // By the corner in which each stands: "FR" has the list, "TR" its pages and order, "TL" the place of the table.
    const std::map<std::string, Ptr<GameUiObject>>& UiObject() const { return m_UiObject; }
    GameUiObject& Ui(const char* key) const { return *m_UiObject.at(key); }
    GameUiObject& TableLayout() const { return *m_TableLayout; }
    UiScrollList* ScrollList() const { return m_ScrollList; }
    template <class Cell>
    void InitializeList() {
        m_ScrollList->Initialize<Cell>(LIST_CASH_NUM, LIST_ROW_NUM, 0, 0, 0, 0);
    }

protected:
    struct Part {
        const char *key, *path;
        AnchorPosition anchor;
        bool adjust = false;
    };
    void CreateParts(std::initializer_list<Part> parts, const char* table);
    static Ptr<CardItemLayout> CreateCard();
    virtual void InitializeFirstList() = 0;

private:
    std::map<std::string, Ptr<GameUiObject>> m_UiObject;
    Ptr<GameUiObject> m_UiBgObject, m_TableLayout;
    Ref<UiScrollList> m_ScrollList;
};

class EquipListForm : public HomeFormBase {
public:
    // The last three are the show after a strengthening.
    ENUM(Step, WAIT, LOAD, SET_ITEM, IN_ANIM, LV_UP_GAUGE, LV_UP_FONT, ABI_LV_UP_FONT);
    ENUM(LayoutAnimeType, IN, OUT);
    void SetActive(bool active) override;
    void ContWaitMain() override;
    void StartAnime(LayoutAnimeType type);
    void SetScreenActive(bool active);            // with the header and the bar
    bool InitForm() const { return m_InitForm; }  // the first list is there

protected:
    virtual EquipListRes* Res() const = 0;
    virtual const char* TableLayer() const = 0;
    virtual void ListLoaded(bool) {}    // whether it is the first one
    virtual int32_t SetItemList() = 0;  // gives the list what it shows; the number
    virtual int32_t EmptyMessage() const = 0;
    virtual void ContShow() {}  // in the steps of the show
    virtual std::vector<CardItemLayout*> TouchCards() const = 0;
    virtual void CallbackListLayoutBtnAnimEnd(int32_t type) = 0;
    virtual void CallbackConfirmentLayoutBtnAnimEnd(int32_t type) = 0;

    void SetUpParts(const char* tablePlace);
    template <class Cell>
    void ResetScrollItem() {  // the list comes anew
        Res()->ScrollList()->ContReleaseMain();
        Res()->InitializeList<Cell>();
        m_Step = Step::LOAD;
    }
    template <class Cell = EquipPanelCell, class F>
    void ForCells(F act) const {
        if (auto* list = Res() ? Res()->ScrollList() : nullptr)
            for (auto& cell : list->Cells())
                if (auto* one = As<Cell>(cell)) act(*one);
    }
    GameUiObject& Table() const { return Res()->TableLayout(); }
    void ShowTabs(int32_t count, int32_t chosen);
    void SetSortText(const std::string& caption, bool reverse);
    void ReverseSort(bool& option, bool reverse);

    // What a piece can do, each with its text and its button in the table; none for no piece.
    static bool CanHavePotential(const OwnerEquip& equip);
    void ShowPotential(const OwnerEquip* equip, int32_t text, int32_t button);
    static std::string GetAbiltyLevelText(int32_t level, int32_t maxLevel, bool isLevelUp = false);
    void Enable(int32_t button, bool enable);
    static bool IsInTenths(int32_t effectType);
    static std::string DifferenceText(float difference, int32_t effectType);

    Step m_Step = Step::WAIT;
    int32_t m_AnimeIndex = 0;
    bool m_InitForm = false, m_IsInAnime = false;

private:
    HeaderAndBarOff m_BarsOff;
};

// A menu that acts by steps.
class EquipStepMenu : public MenuHomeBase {
public:
    void ContMain() override;

protected:
    virtual void ContStep() = 0;
    bool IsFirstFrame() const { return m_CntStepMain == 0; }
    int32_t m_CntStepMain = -1, m_StepMain = -1, m_StepMainReq = -1;
};

class MenuEquipBase : public EquipStepMenu {
public:
    bool Stands() override { return Form() && Form()->InitForm(); }
    void StartOutAnim();
    // The header, the bar, and the windows that the screen can open.
    static void MenuInsert(MenuStackBase& stack, HomeResourceTypes::eModeType mode);

protected:
    virtual EquipListForm* Form() const = 0;
    void TakeHeader();
    bool StartScreen();  // when its first list is there
    static bool IsLeft(SceneHomeTypes::SceneTab tab);
    // A window about a piece; then the screen can be touched again.
    void ShowAbility(const OwnerEquip* equip, int32_t nextLevel = 0);
    void ShowPotentials(const OwnerEquip* equip);

private:
    HeaderBack m_HeaderBack;
    bool m_Started = false;
};
