#pragma once
#include "features/ranking/RankingPage.h"
#include "ui/home/HeaderAndBar.h"

// The screen of every ranking. Who opens it names the kind:
//     SceneHome::Transition(Tab::SCENE_RANKING, New<MenuStackRanking::sRankingTransitionArgument>(kind));
class MenuStackRanking : public MenuStackBase, public MenuStackRankingTypes {
public:
    void ComInsert() override;
    void MenuInsert() override;

    static const sRankingTransitionArgument& Opened();  // how this screen was

private:
    HeaderBack m_HeaderBack;
    RankingPagePtr m_First, m_Members;
    bool m_Answered = false;
};
