#pragma once
#include "features/gacha/MenuGachaSelectCard.h"
#include "net/commands/ScoutArena.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeWindow.h"

class CardLLayout;

// Scouts characters for the scout arena: a call comes in, each of them appears on a large card, and then all together.
class MenuStackScoutArenaScout : public HomeWindowStack {
public:
    ENUM(eScoutType, GOLD = 1, SILVER, NONE);
    static constexpr int32_t SCOUT_GACHA_USE_ITEM_KIND = 2, SCOUT_GACHA_USE_ITEM_COUNT = 1,
                             SCOUT_GACHA_USE_ITEM_COUNT_MULTI = 10;
    // `again` becomes true when the player wants the same once more.
    MenuStackScoutArenaScout(eScoutType type, int32_t ticket, int32_t count, std::shared_ptr<bool> again)
        : m_ScoutType(type), m_ItemId(ticket), m_Count(count), m_Again(std::move(again)) {}
    void ComInsert() override;
    void MenuInsert() override;

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    void Take(const NetScoutArenaExecScout::DecodeData& reply);
    const eScoutType m_ScoutType;
    const int32_t m_ItemId, m_Count;
    const std::shared_ptr<bool> m_Again;
    std::vector<int32_t> m_ScoutCharaList;
    int32_t m_ArenaCoinAmount = 0;
};

class ScoutArenaScoutForm : public HomeWindowForm {
public:
    ENUM(eStep, PHONE_IN, PHONE_WAIT, PHONE_OUT, ALL_CARD_CUTIN, RESULT_CARD_LOAD, ALL_DISP_INIT, ALL_DISP_WAIT);
    struct Draw {
        bool gold;
        int32_t ticket, coins;
        std::vector<int32_t> charas;
        std::shared_ptr<bool> again;
    };
    explicit ScoutArenaScoutForm(Draw draw);
    ~ScoutArenaScoutForm() override;
    void ContRelease() override;

protected:
    void Fill() override;
    void FillList() override;
    void Cont() override;
    bool MayClose() override { return m_Step == eStep::ALL_DISP_WAIT; }  // who has come is seen first
    void PushBtn(eUiBtnType type) override;

private:
    static bool IsVEZUp(int32_t chara);  // a rare one
    void SetStep(eStep step);
    void CutIn();
    void LoadResults();
    void ShowCoins();
    void ShowStatus(int32_t chara);
    void Play(const char* view, const char* from, const char* to, bool loop = false);
    const Draw m_Draw;
    eStep m_Step = eStep::PHONE_IN;
    size_t m_CharaIndex = 0;
    float m_AnimLeft = 0;
    Ptr<CardLLayout> m_CardL;
    std::vector<Ptr<CardLLayout>> m_CardResultArray;  // of ten, all together
    bool m_StatusOpen = false;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
};

// Characters of the scout arena to look at, with their skills fully grown: those that a scout can bring, or that came.
class MenuStackScoutArenaCharaDialog : public MenuGachaSelectCardStack {
public:
    ENUM(eNowScene, NONE, SCOUT, GACHA);
    MenuStackScoutArenaCharaDialog(std::vector<Card> charas, eNowScene now, std::function<void()> close = {});
    static Card Grown(int32_t chara);
};
