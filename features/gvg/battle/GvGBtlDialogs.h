#pragma once
// The windows over the battle screen.
#include "features/gvg/battle/GvGBtlDialog.h"
#include "features/gvg/core/GvGCommands.h"
#include "ui/UiScrollList.h"

class CardItemLayout;

// What the player does about his losses: recovery that takes time, revival for battle points, items for points, and
// asking the guild for help.
class MenuGvGBtlFormRecoveryDialog : public GvGBtlDialog {
public:
    ENUM(eMode, NONE, RECOVER_ATTACKER, ITEM_BP_FULL_BY_DIAMOND, ITEM_BP_FULL, ITEM_BP_HALF, ITEM_BP_10, ITEM_BP_30,
         RECOVER_DEFENDER, SPEND_COST_REV);
    void Open();
    void Close() override;  // with its question
    void Update() override;
    void Destroy() override;
    void UpdateCostRecoveryButton();
    void OpenConfirmDialog(int32_t mode);
    void ButtonDisable();
    void ButtonEnable();

private:
    void Init() override;
    void Confirmed(eUiBtnType answer);
    void UseItem(int32_t item);
    void AskHelp();
    enum { NONE, OPEN_CONFIRM_DLG, WAIT_COM } m_State = NONE;
    int32_t m_Mode = eMode::NONE;
    float m_OpenConfirmTimer = -1;
    Ptr<CardItemLayout> m_ItemIconList[2];
};

// The special moves of the player's corps and the guild's orders.
class MenuGvGBtlFormOugiDialog : public GvGBtlDialog {
public:
    void Open();
    void Update() override;
    void Destroy() override;
    void AllDisable();
    void CellOugiButtonEnable(bool raidsOnly = false) { EnableCells(m_ScrollListOugi, raidsOnly); }
    void CellGoureiButtonEnable() { EnableCells(m_ScrollListGourei); }

private:
    void Init() override;
    void Use(const GvG::sOugi& ougi);
    void EnableCells(UiScrollList* list, bool raidsOnly = false);
    std::vector<GvG::sOugi> m_GoreiOugiList, m_NormalOugiList;
    Ref<UiScrollList> m_ScrollListOugi, m_ScrollListGourei;
};

// How both guilds stand, member by member.
class MenuGvGBtlFormGuildStatusDialog : public GvGBtlDialog {
public:
    void Open();
    void Close() override;
    void Update() override;
    void Destroy() override;

private:
    void Init() override;
    void Fill();
    Ref<UiScrollList> m_ScrollList[2];  // the own guild's, the enemy's
    bool m_IsWaiting = false;
    float m_TimeOutTimer = 0;
};

// What lasts now on a side; MenuGvGBtlFormRootOugiDuringIcon fills it.
class MenuGvGBtlFormOugiDuringDialog : public GvGBtlDialog {
public:
    void Open() { Show(); }

private:
    void Init() override;
};
class MenuGvGBtlFormOugiDuringEnemyDialog : public GvGBtlDialog {
public:
    void Open();

private:
    void Init() override;
};

// One of them. It takes no notice of hasty touches.
class MenuGvGBtlFormOugiDuringInfoDialog : public GvGBtlDialog {
public:
    void Open(int32_t ougiId);
    void Close() override;
    void Update() override;

private:
    void Init() override { Setup(GameUiOugiDuringInfoDialog, GOES_BELOW); }
    float m_WaitTimer = 0;
};
