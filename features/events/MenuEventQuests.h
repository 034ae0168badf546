#pragma once
#include "features/events/MenuEventBase.h"
#include "features/quest/QuestRoad.h"
#include "ui/home/HeaderAndBar.h"

// The base of the events whose quests are fought from their own screen: their stories, the road into a fight, and the
// fight that the player wants to repeat when he comes back.
class MenuEventQuests : public MenuEventBase {
public:
    ~MenuEventQuests() override;
    void FormInsert() override;  // overriders call it last
    void ContMain() override;
    bool Stands() override;

protected:
    using MenuEventBase::MenuEventBase;
    bool IsClose() const;
    bool IsIdle() const { return m_Step == eStep::IDLE && !m_Road->IsWalking() && !SceneHome::IsTransition(); }
    // A quest's stories, or one of the event's; then the screen is there again.
    void PlayDrama(const std::string& start, const std::string& end);
    void PlayQuestDrama(const Quest& quest) { PlayDrama(quest->beforeDramaId, quest->afterDramaId); }
    void PlayDramaOnlyQuest(const Quest& quest);  // clears it; the screen begins anew

    virtual bool IsFormReady() const = 0;
    virtual void ShowForm(bool shown) = 0;  // at once
    virtual void MoveForm(bool in) = 0;
    virtual void ShowGuide() = 0;  // by itself before the first visit
    virtual void Retry(const Quest& quest) = 0;
    virtual std::string AutoDrama() const { return CheckAutoDrama(); }  // the story of the first visit
    void AnimOut() override { MoveForm(false); }

    Ptr<QuestRoad> m_Road;

private:
    ENUM(eStep, INIT, IDLE, DRAMA, LEFT);
    void Begin();
    void ReturnFromDrama();
    eStep m_Step = eStep::INIT;
    std::string m_AutoDrama;
    bool m_AutoTutorial = false;
    int64_t m_DramaQuestId = -1;
    HeaderAndBarOff m_BarsOff;
};
