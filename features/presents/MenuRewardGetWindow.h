#pragma once
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuStackBase.h"

// Shows a list of rewards until the player closes it. Whoever opened it releases it then.
class MenuRewardGetWindow : public MenuBase {
public:
    struct sRewardDataList {
        int32_t kind = 0, value = 0, count = 0, levelMax = 0, level = 0, awaken = 0, transcends = 0;
        bool bonusFlg = false;
    };
    void FormInsert() override;
    bool IsFinish() override { return m_Finished; }
    void Release();

    std::function<void()> MenuClose;
    std::vector<sRewardDataList> m_RewardList;
    std::string m_Title;

private:
    void JobExec();
    bool m_Finished = false;
};

class MenuRewardGetWindowStack : public MenuStackBase {
public:
    using Rewards = std::vector<MenuRewardGetWindow::sRewardDataList>;
    MenuRewardGetWindowStack(Rewards list, std::function<void(MenuRewardGetWindow*)> menuSet, bool countDisplay,
                             std::string title, bool getSound, std::string topText);
    void MenuInsert() override;

private:
    Rewards m_List;
    std::function<void(MenuRewardGetWindow*)> m_MenuSet;
    std::string m_Title;
};
