#pragma once
#include <array>

#include "features/legion/LegionLeaderVoice.h"
#include "features/legion/LegionScreen.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "net/commands/Achieve.h"
#include "presentation/RewardCard.h"
#include "ui/home/HeaderAndBar.h"

// The tasks that the leader sets, a page at a time. Those that were done since the last visit are stamped one after
// the other and bring their rewards; a full page brings one more, and the next page.
class LeaderTaskMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class LeaderTaskRes : public LegionRes {
public:
    ENUM(eLayoutAnchorPos, BG, bc, bl, cl, cr);
    static constexpr size_t PANELS = 9;  // places on the page
    LeaderTaskRes();
    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;

    size_t m_PanelNum = 0;
    std::vector<Ptr<GameUiObject>> m_PanelObj;
    std::vector<RewardCard> m_Cards;  // of the panels, and that of the whole page

private:
    Ptr<UiDLTexture> m_LeaderTexture;
};

class LeaderTaskMenu : public WholeScreen {
public:
    using sAchieveData = NetAchieveGetAchieveCompleteList::DecodeData;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void MissionModeChange(SceneHomeTypes::eSceneTranType tranType);

protected:
    void Shown() override;
    void Cont() override;

private:
    void SetUp();
    void ShowPanel(size_t panel);
    int32_t GetCheck() const;  // the next task that is to be stamped, or -1
    void ClearNext();
    void OnClickRewardDialog();
    void OnClickCompleteDialog();
    void Wait();

    Ptr<LeaderTaskRes> m_res;
    sAchieveData m_AchieveData;
    std::vector<LegionRewardList> m_AchieveRewardList, m_CompleteRewardList;
    LegionLeaderVoice m_LeaderVoice;
    HeaderBack m_HeaderBack;
    BackKey m_BackKey;          // while tasks are stamped
    HeaderAndBarOff m_BarsOff;  // then, too
    int32_t m_AbsIndex = -1;
    bool m_Waiting = false;
};
