#pragma once
#include "features/ranking/RankingPage.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Tower.h"
#include "ui/home/HeaderAndBar.h"

// The screen of every ranking. Who opens it names the kind:
//     SceneHome::Transition(Tab::SCENE_RANKING, New<MenuStackRanking::sRankingTransitionArgument>(kind));
class MenuStackRanking : public MenuStackBase, public MenuStackRankingTypes {
public:
    void ComInsert() override;
    void MenuInsert() override;

    static const sRankingTransitionArgument& Opened();                      // how this screen was
    static inline OfPlayer<NetTowerGetTowerEventList::DecodeData> m_Tower;  // it asks for this one itself

private:
    HeaderBack m_HeaderBack;
    RankingPagePtr m_First, m_Members;
    bool m_Answered = false;
};
