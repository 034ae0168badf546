#pragma once
#include "assets/SoundTypes.h"
#include "features/cards/SortUnitTypes.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiScrollListBase.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CardChoiceForm;
class CardILayout;
class ListPanelUnit01Layout;
class UiScrollList;

// One of the player's cards.
class CardChoiceCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) override;  // a db id
    void Draw();
    bool StartInAnim();  // false: it shows nobody

    Ref<CardChoiceForm> m_Form;
    bool m_Waits = false;  // to come in

private:
    void Held(const UiButtonAnimeEventArgs& args);
    Ref<ListPanelUnit01Layout> m_PanelObject;
    Ptr<CardILayout> m_CardLayout;
    int64_t m_DbId = -1;
    float m_UiCardLongPressTimer = 0;
};

class CardChoiceRes : public HomeResBase {
public:
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    std::string m_Footer, m_FooterView;  // mw_list/root_mw_list_FOOTER: what the choice leads to
    Ptr<GameUiObject> m_Bg, m_Fr, m_Tr, m_Tl, m_Br;
    Ref<UiScrollList> scrollList;
};

// The player's cards in a grid, as he has ordered and filtered them. Screens on which he chooses some of them say which
// they are and what a choice means; what is chosen is kept by them, the cells only draw it.
class CardChoiceForm : public HomeForm<CardChoiceRes> {
public:
    explicit CardChoiceForm(SortUnitTypes::eUseType use) : m_Use(use) {}
    void ContInitStart() override;
    void ContWaitMain() override;
    void SetActive(bool active) override;
    virtual void OnClickCell(int64_t dbId) = 0;
    virtual bool IsEnabled(int64_t dbId) const = 0;
    virtual bool CanClick(int64_t dbId) const { return IsEnabled(dbId); }
    virtual bool IsCursor(int64_t /*dbId*/) const { return false; }
    virtual int32_t GetSelectNo(int64_t dbId) const = 0;             // from 1; -1: it is not chosen
    virtual bool IsTarget(int64_t /*dbId*/) const { return false; }  // somebody who is wanted
    virtual int32_t ClickSe() const { return eSeSys::NO_SOUND; }     // of a card
    const SortUnitTypes::eUseType m_Use;

protected:
    virtual bool IsListed(int64_t dbId) const = 0;
    virtual void Listed(std::vector<int64_t>& /*ids*/) {}  // in their order
    virtual void PressedFooter(eUiBtnType type) = 0;
    virtual void ShowChoice();
    void SetScrollItem(bool reset);
    bool m_ComesIn = false;  // the cards do so one after the other

private:
    void Pressed(eUiBtnType type);
    UnitStatusWatch m_Status;
    size_t m_AnimeIndex = 0;  // the next cell to come in
};
