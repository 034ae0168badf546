#pragma once
#include "features/events/EventScratchDrawScratchCom.h"
#include "features/events/scratch/EventScratchGameForm.h"
#include "framework/util/OfPlayer.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuHomeBase.h"

// Plays the cards of a draw, and draws the next one itself in the quick game.
class MenuEventScratchGame : public MenuHomeBase {
public:
    MenuEventScratchGame();
    ~MenuEventScratchGame() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    // The event; kept for the next menu while the player draws again.
    static inline OfPlayer<std::shared_ptr<EventQuestOp::sUserQuestOpList>> m_QuestOpData;

private:
    void DrawNext();
    void Drawn(const ScratchCard::Reply& reply);
    void DrawFailed();
    void Leave(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {},
               bool is_prev_transition = false);

    std::shared_ptr<EventQuestOp::sUserQuestOpList> m_Event;  // the one being played
    Ptr<EventScratchGameRes> m_ResBase;
    Ptr<EventScratchGameForm> m_FormBase;
    HeaderAndBarHidden m_HeaderHidden{HeaderAndBarHidden::HEADER};
    int32_t m_prevScratchPoint = 0;
    bool m_Started = false, m_Shown = false;
};
