#pragma once
#include "features/events/EventDramas.h"
#include "features/events/board/MenuEventCirclingTypes.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "features/quest/MenuQuest2Types.h"
#include "net/commands/Quest.h"
#include "presentation/RewardCard.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeWindow.h"

// The windows that open over the board as stacks of their own.

// What helps on the way: dice with one number, two dice at once, a drink that brings more; or the way to the shop.
class EventCirclingDiceItemUseForm : public HomeWindowForm, public MenuEventCirclingTypes {
public:
    using UseItem = std::function<void(eCycleItemKind kind, int32_t itemId)>;
    explicit EventCirclingDiceItemUseForm(DateTime boostEnd);
    UseItem UseItemFunc;

protected:
    void Fill() override;
    void Cont() override;
    void PushBtn(eUiBtnType type) override;

private:
    struct Choice {
        int32_t itemId, message;
        eCycleItemKind kind;
    };
    static std::optional<Choice> ChoiceOf(eUiBtnType type);
    void Answered(eUiBtnType answer);
    DateTime m_CircleBoostEndDt;
    Choice m_Choice{};
};
class MenuEventCirclingDiceItemUseStack : public HomeWindowStack {
public:
    MenuEventCirclingDiceItemUseStack(DateTime boostEnd, EventCirclingDiceItemUseForm::UseItem use,
                                      std::function<void()> close)
        : m_BoostEnd(boostEnd), m_Use(std::move(use)), m_Close(std::move(close)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    DateTime m_BoostEnd;
    EventCirclingDiceItemUseForm::UseItem m_Use;
    std::function<void()> m_Close;
};

// The event's stories: the player can see again what his laps have opened.
class EventCirclingStoryWindowForm : public HomeWindowForm {
public:
    using Stories = std::vector<CircleStoryList>;
    EventCirclingStoryWindowForm(Stories stories, int32_t laps);
    // With its beginning and its end, which are open once they were played; without those that have nothing to show.
    static Stories SetCircleStoryList(const UserQuestOpList& event);
    static bool IsOpen(const CircleStoryList& story, int32_t laps) { return story.circleLower < laps; }
    std::function<void(bool shown)> EventMenuRenderFunc;
    std::function<void()> ChangeBgmFunc;

protected:
    void Fill() override;
    void FillList() override;
    void Cont() override;

private:
    void Play(const ScrollValue& index);
    void Show(bool shown);
    void Played();
    Stories m_CircleStoryList;
    int32_t m_CycleNum;
    Ref<UiVariableSizeScrollList> m_List;
    EventDramaPlayer m_Drama;
    bool m_Playing = false, m_Hidden = false;
};

// What waits on a square.
class EventCirclingDetailsForm : public HomeWindowForm {
public:
    using Quest = std::shared_ptr<MenuQuest2Types::sUserQuestList>;
    using Rewards = std::vector<NetQuestGetQuestReward::sQuestRewardList>;
    static constexpr size_t DISP_REWARD_NUM = 5;
    EventCirclingDetailsForm(Quest quest, Rewards rewards);
    // Asks for the rewards, and opens the window; for a square without a fight only their list.
    static void Open(MenuBase& screen, Quest quest, std::function<void()> close);
    static Rewards Different(const Rewards& rewards);  // each once, as many as the window shows
    static MenuRewardGetWindowTypes::RewardList ToList(const Rewards& rewards);
    std::function<void()> YesFunc, NoFunc;  // both: the player is asked

protected:
    void Fill() override;
    void ContRelease() override;
    void PushBtn(eUiBtnType type) override;

private:
    void ShowEnemies();
    Quest m_QuestData;
    Rewards m_RewardList;
    std::array<RewardCard, DISP_REWARD_NUM> m_Cards;
};
