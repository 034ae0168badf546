#pragma once
#include "features/events/MenuEventQuestList.h"
#include "framework/screen/FormBase.h"

class UiNoticeLayout;

class EventScratchLayoutRes : public EventLayoutResBase {
public:
    ENUM(eUI, FR, BL, TL, TR);  // the last one lies above the others
    ENUM(eIcon, SILVER, GOLD, SILVER_BUTTON, GOLD_BUTTON, POINTS, NUM);
    EventScratchLayoutRes();
    void SetPictures(const UserQuestOpList& event);
    void ContInit() override;

private:
    std::string m_Logo, m_Words, m_Gacha, m_ScratchGacha;
};

// What stands around the quests: the tickets and the way to scratch them, the points and what they bring next.
class EventScratchLayoutForm : public FormBase {
public:
    using eUI = EventScratchLayoutRes::eUI;
    void Setup(Ptr<EventScratchLayoutRes> res, MenuEventBase::Event_t& event);
    void Destroy() override;
    void SetActive(bool active) override;
    void UpdateRankingText();
    void UpdateScratchButton();
    void UpdateChance(bool closed);  // each frame
    void ShowClosed();               // cards are no longer scratched

private:
    GameUiObject& Ui(eUI part) const { return (*m_Res)[part]; }
    Ptr<EventScratchLayoutRes> m_Res;
    MenuEventBase::Event_t* m_questOpData = nullptr;  // the menu's
    Ptr<UiNoticeLayout> m_UiNoticeLayout;
    std::optional<bool> m_Chance;
};

// The event whose fights bring tickets, with which cards are scratched.
class MenuEventScratch : public MenuEventQuestList {
public:
    MenuEventScratch();
    ~MenuEventScratch() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;

private:
    bool IsFormReady() const override { return m_eventLayoutForm; }
    std::string AutoDrama() const override { return CheckAutoDrama(Event()->epilogueFlg != AUTOMATIC); }
    void ShowForm(bool shown) override;
    void ShowGuide() override;
    void SelectQuest(const Quest& quest) override { m_Road->Fetch(quest->userQuestId); }
    void Retry(const Quest& quest) override { SelectQuest(quest); }
    void UpdateRankingText() override;
    void PressedRight(eUiBtnType type);
    void PressedLeft(eUiBtnType type);
    void Scratch(bool gold);
    void TellEnd(int32_t message);

    Ptr<EventScratchLayoutRes> m_eventLayoutRes;
    Ptr<EventScratchLayoutForm> m_eventLayoutForm;
    bool m_Closed = false;
};
