#pragma once
#include "features/ranking/RankingPage.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Tower.h"
#include "ui/home/HeaderAndBar.h"

// The screen of every ranking. Who opens it names the kind, and hands over here what no cache has:
//     MenuStackRanking::m_CirclingData = {laps, lap, bgm};
//     SceneHome::Transition(SceneHome::SceneTab::SCENE_RANKING,
//     New<MenuStackRanking::sRankingTransitionArgument>(kind));
class MenuStackRanking : public MenuStackBase, public MenuStackRankingTypes {
public:
    MenuStackRanking();
    void ComInsert() override;
    void MenuInsert() override;

    static inline OfPlayer<eRankingType> m_RankingType = eRankingType::GVG;  // of the last visit
    static inline OfPlayer<eRankingInitWindow> m_InitWindow = eRankingInitWindow::TOP;
    static inline OfPlayer<ReplyList<ScratchArrivalList>> m_ScratchArrivalRewardList;
    static inline OfPlayer<int32_t> m_ScratchPoint = 0;
    static inline OfPlayer<std::string> m_ScratchBgmName;
    static inline OfPlayer<CirclingData> m_CirclingData;
    static inline OfPlayer<NetTowerGetTowerEventList::DecodeData> m_Tower;  // it asks for this one itself

private:
    HeaderBack m_HeaderBack;
    RankingPagePtr m_First, m_Members;
    bool m_Answered = false;
};
