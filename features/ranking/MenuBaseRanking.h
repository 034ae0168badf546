#pragma once
#include "features/ranking/RankingPage.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/MenuHomeBase.h"

class RankingForm;
class RankingRes;
struct RankingKind;

// The menu of the ranking screen: its layouts, its music, and the way out when a league takes no part in the ranking.
class MenuBaseRanking : public MenuHomeBase {
public:
    void Setup(const RankingKind& kind, RankingPagePtr first, RankingPagePtr members);
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;

private:
    void PlayBgm() const;
    static void LeaveForGuild(eUiBtnType answer);

    const RankingKind* m_Kind = nullptr;
    RankingPagePtr m_First, m_Members;
    Ptr<RankingRes> m_RankingRes;
    Ptr<RankingForm> m_RankingForm;
    bool m_Shown = false;
};

// The guilds' classes of the week by themselves, with their rewards. No screen leads here yet.
class MenuBaseGvGRanking : public MenuBaseRanking {
public:
    void SetGvGRankingMy(RankingPagePtr own);
};
