#pragma once
#include "assets/SoundTypes.h"
#include "features/events/EventQuestOp.h"
#include "features/events/scratch/EventScratchGameRes.h"
#include "framework/screen/UiButtonTypes.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "ui/home/HomeFormBase.h"

// Scratching a card: the player opens boxes until it stops, the rest opens by itself, and its grade is shown. Then come
// the rewards, perhaps a chance time of the lottery, and the question whether he wants another one. In the quick game
// cards follow each other by themselves.
class EventScratchGameForm : public HomeForm<EventScratchGameRes> {
public:
    using Event_t = EventQuestOp::sUserQuestOpList;
    using Action = std::function<void()>;
    using eUI = EventScratchGameRes::eUI;
    static constexpr float FAST_REPEAT_ANIM_SPEED = 1.2f, FAST_REPEAT_ARRIVAL_DIALOG_WAIT_SEC = 2.5f;

    void Setup(Event_t& event, bool gold);
    void SetScratchRewardData(const ScratchCard::Reply& reply, int32_t cards);
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    bool InitForm() const;
    void Open();  // the card comes in

    Action OnFinishedToTop, OnFinishedToGacha, OnFinishedToRetry, OnFinishedToHome, OnRequestRepeat;

    static inline OfPlayer<bool> m_FastRepeatFlag = false;

private:
    GameUiObject& Ui(eUI part) const { return (*m_Res)[part]; }
    GameUiObject& Box(size_t box) const { return *m_Res->m_boxFoilObjectList[box]; }
    bool IsOpened(size_t box) const;
    void SetTouch(bool on);
    void Sound(eSeSys se, float wait = 0);

    void SetupBox();
    void SetupGrade();
    void SetupInfo();
    void PressedRoot(eUiBtnType type);
    void OnClickBox(size_t box);
    void OpenBox(size_t box);
    void OnAnimEndBoxOpen();
    void PlayReachEffect();
    void OpenRest(size_t until);
    void ExecAllOpen(bool automatic);  // for one card after the other
    void OnAnimEndGradeOpen();
    void OnClickGradeToNext();

    // --- After the card, each of them leads on
    void AfterGrade();
    void AfterRewards();
    void AfterArrival();
    bool ExecRetryOrRepeat();
    bool IsChance() const;
    void OpenChanceDialog();
    void CloseChance(Action then);
    void OpenRetryDialog();
    void OpenRepeatDialog();
    void RepeatAnswered(eUiBtnType answer);
    void SetFastRepeat(bool on);
    void Leave(const Action& where);

    ScratchCard::Grades m_gradeList;
    Event_t* m_QuestOpData = nullptr;  // the menu's
    bool m_Gold = false, m_initForm = false, m_TouchOn = true, m_Playing = false, m_isAutoOpen = false;
    ScratchCard m_Card;
    ScratchCard::Reply m_resDrawScratch;
    int32_t m_Cards = 1, m_reachCount = 0, m_openBoxAnimCount = 0;
    std::vector<size_t> m_openedBoxList;
    struct LateSound {
        eSeSys se;
        float rest;
    };
    std::vector<LateSound> m_Sounds;
    BackKey m_BackKey;
};
