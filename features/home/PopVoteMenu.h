#pragma once
#include "game/BackKey.h"
#include "net/CommandCom.h"
#include "net/commands/Enquete.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class CardILayout;

// The candidates of the current vote for the most popular character.
class EnqueteGetEnqueteListComAccess : public CommandCom<NetEnqueteGetEnqueteList> {};

class PopVoteRes : public HomeResBase {
public:
    void ContLoad() override;
    Ptr<GameUiObject> m_RootLayout, m_ListLayout, m_WebLayout, m_BgLayout;
};

class PopVoteForm : public HomeForm<PopVoteRes> {
public:
    ENUM(eListStep, LOAD, SET_ITEM, END);
    static constexpr int32_t PANEL_CELL_MAX = 25, CELL_PER_NUM = 5;
    using Enquete = NetEnqueteGetEnqueteList::sEnqueteList;

    void SetNetAccess(const Enquete& enquete) { m_EnqueteList = enquete; }
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

private:
    void CallbackLayoutBtnAnimEnd(eUiBtnType type);
    void CallbackListBtnAnimEnd(eUiBtnType type);
    void CloseList();
    void WebViewLayoutCallBack();
    void CallbackPanelBtnAnimEnd(const ScrollValue& candidate);
    void UnitStatusCallBack_Yes();
    void Voted();

    Enquete m_EnqueteList;
    Ref<UiScrollList> m_ScrollList;
    eListStep m_ListStep = eListStep::LOAD;
    int32_t m_SelectUnitId = 0;
    BackKey m_BackKey;  // while the list is open
};

// One vote a player. Leads home once he has voted, or when there is nothing to vote on.
class PopVoteMenu : public MenuHomeBase {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    static void LeaveHome(eUiBtnType answer);

private:
    Ptr<PopVoteRes> m_PopVoteRes;
    Ptr<PopVoteForm> m_PopVoteForm;
    Ptr<EnqueteGetEnqueteListComAccess> m_EnqueteListAccess;
    bool m_NoVoteFlag = false;
};

// A character by its id; a touch chooses it.
class VotePanelCharaCell : public UiScrollList::CellBase {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override;

protected:
    Ptr<CardILayout> m_CardLayout;
    int32_t m_UnitId = -1;
};
