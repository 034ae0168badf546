#pragma once
#include "features/events/EventUiSpine.h"
#include "features/events/MenuEventBase.h"
#include "features/pvp/ArenaOpponents.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/PartsRes.h"

class UiDLTexture;
class UiNoticeLayout;

// The scout arena's front: decks and rankings on the left, opponents, cost and scouts on the right.
class EventScoutArenaLayoutRes : public PartsRes {
public:
    ENUM(ePart, BG, TL, TR, BL, BR, NUM);
    EventScoutArenaLayoutRes();
    ~EventScoutArenaLayoutRes() override;
    void Setup(const MenuEventBase::Event_t& event) { m_Event = &event; }
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    GameUiSpine* SpineObj() const { return m_Host ? m_Host->SpineObj() : nullptr; }

    Ptr<UiDLTexture> m_BgTexture;

private:
    const MenuEventBase::Event_t* m_Event = nullptr;  // the menu's
    Ptr<EventUiSpine> m_Host;
};

class EventScoutArenaLayoutForm : public HomeForm<EventScoutArenaLayoutRes> {
public:
    ENUM(ePress, INFORMATION, DECK_EDIT, RECOVERY_COST, GUILD_BUFF, RESET_OP_LIST, BATTLE_START, GOLD_SCOUT,
         SILVER_SCOUT, SHOP, MISSION, RANKING, GACHA, OWN_REWARD, GUILD_REWARD);
    std::function<void(ePress)> OnClick;
    std::function<void(const ArenaOpponentCell&)> OnClickCell;

    EventScoutArenaLayoutForm();
    ~EventScoutArenaLayoutForm() override;
    void Setup(const MenuEventBase::Event_t& event, bool ended) { m_questOpData = &event, m_EventEndFlag = ended; }
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    bool IsShown() const { return m_Opponents && m_Opponents->IsFilled(); }

    void
    BattleStartButtonActive();  // as the choice of an opponent allows; too little cost leads to where it is refilled
    void ShowCost();
    void ShowRestTime();
    void UpdateGuildBuffStr();
    void UpdateBonusValue(int32_t winBonus);
    void UpdateUserItem();
    void UpdateSelectedCorps();
    void UpdateRankingText(bool isGuildRank);
    void SetResetEnable(bool enable);
    void ResetOpList() { m_Opponents->Reset(); }

    Ref<GameUiObject> m_ConnectObject;  // the badge of a campaign
    bool m_IsGuildRank = false;  // the guild's are shown
    int32_t m_GuildRank = 0;
    int64_t m_GuildPoint = 0;

private:
    using Part = EventScoutArenaLayoutRes::ePart;
    GameUiObject& Ui(Part part) const { return (*m_Res)[part]; }
    void SetTexts();
    void SetPictures();
    void ShowEnd();
    const MenuEventBase::Event_t* m_questOpData = nullptr;
    Ptr<ArenaOpponents> m_Opponents;
    Ptr<UiNoticeLayout> m_UiNoticeLayout;
    bool m_EventEndFlag = false;
};
