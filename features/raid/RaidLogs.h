#pragma once
#include "features/raid/NetRaidCache.h"
#include "ui/home/HomeWindow.h"

class UiScrollList;

// Who has struck the chosen boss, and how hard. A touch opens his profile.
class RaidBattleLogForm : public HomeWindowForm {
public:
    RaidBattleLogForm() : HomeWindowForm({"m_raid/root_m_raid_log"}) {}

protected:
    void Fill() override;
    void FillList() override;
    void PushBtn(eUiBtnType type) override;

private:
    Ref<UiScrollList> m_List;
};

// The bosses that the player has fought, the newest first. Each leads to how it ended.
class RaidBattleHistoryForm : public HomeWindowForm {
public:
    RaidBattleHistoryForm() : HomeWindowForm({"m_raid/root_m_raid_btlhistory_pop_cc"}) {}

protected:
    void Fill() override;
    void FillList() override;

private:
    void OpenResult(NetRaid::BossId boss);
    void ShowResult(bool success);
    Ref<UiScrollList> m_List;
};
