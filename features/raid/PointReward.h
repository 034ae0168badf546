#pragma once
#include "data/Records.h"
#include "ui/home/HomeWindow.h"

// What the points bring that a fight has reached; in fights that repeat themselves the window closes after a while.
class PointRewardForm : public HomeWindowForm {
public:
    ENUM(eAutoClose, NO, WHILE_REPEATING);
    using List = std::vector<RaidArrivalRewardList>;
    PointRewardForm(List rewards, std::string title, eAutoClose autoClose = eAutoClose::NO)
        : HomeWindowForm({"c_win/root_c_win_m"}),
          m_ArrivalReward(std::move(rewards)),
          m_Title(std::move(title)),
          m_AutoClose(autoClose) {}

    // Over the present screen.
    static void OpenRaid(const List& rewards, int32_t bossRarity, std::function<void()> gone);
    static void OpenEvent(const ReplyList<reply::ArrivalReward>& rewards);
    static int64_t Highest(const List& rewards);

protected:
    void Fill() override;
    void FillList() override;
    void Cont() override;

private:
    const List m_ArrivalReward;
    const std::string m_Title;
    const eAutoClose m_AutoClose;
    float m_TimeForAutoClose = 0;
    Ref<class UiScrollList> m_List;
};
