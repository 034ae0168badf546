#pragma once
#include "features/legion/LegionLeaderVoice.h"
#include "features/legion/LegionScreen.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/home/HeaderAndBar.h"

class UiNoticeLayout;

// The legion's first screen: the leader and what he says, the member's position and points, the day's goals, news, the
// leader's tasks and the festival's gauge, and the ways from here.
class LegionTopMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class LegionTopRes : public LegionRes {
public:
    ENUM(eUiObj, BG, BG_TL, BG_TR, BR, TL, TR, CR, LEADER_COMMENT);
    LegionTopRes();
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;
    void Update_News();
    void UpdateLeaderComment();

private:
    void ShowMember();
    void ShowGoals();
    void ShowTaskBanner();
    void ShowGauge();
    void Update_Notice(Ptr<UiNoticeLayout>& badge, eUiObj part, const std::string& parent);
    Ptr<UiNoticeLayout> m_UiNoticeAchieve, m_UiNoticeCollection;
    LegionLeaderVoice m_LeaderVoice;
};

class LegionTopMenu : public WholeScreen {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override;
    void OpenForum();

protected:
    void Shown() override;
    void Cont() override;

private:
    using eUiObj = LegionTopRes::eUiObj;
    void OnButton(eUiObj part, eUiBtnType type);
    void OpenInfoWindow();
    void OpenFeverPoint();
    void OpenAudience();
    void ContNews();
    void ContComment();

    Ptr<LegionTopRes> m_Res;
    HeaderBack m_HeaderBack;
    Ptr<LegionGetLegionNewsListCom> m_ComGetLegionNewsList;
    std::optional<LegionMgr::NewsList> m_LegionNewsList;  // until the screen is idle
    float m_NewsListUpdateCount = 0, m_LeaderCommentUpdateCount = 0;
    enum { NONE, WAIT, UPDATE } m_LeaderCommentUpdateMode = NONE;
    bool m_Explained = true;  // false while the first visit's pictures are shown
};
