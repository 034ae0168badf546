#pragma once
#include "battle/GameBattleData.h"
#include "features/pvp/ArenaResult.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/home/MenuHomeBase.h"

// What a fight in the arena has brought. The figures count up one after the other.
class PvpResultStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

// An opponent's four by themselves, to be put into any screen.
class PvpResultDeck : public Object {
public:
    void Init();
    bool IsReady() const;
    void Set(const PvpOpList& opponent);
    void Destroy();
    GameUiObject* UiObject() const { return m_UiObject; }
    const ArenaCardRow& Cards() const { return *m_Cards; }

private:
    Ptr<GameUiObject> m_UiObject;
    Ptr<ArenaCardRow> m_Cards;
};

class PvpResultForm : public ArenaResultForm {
public:
    void SetPvpPt(int32_t pt);
    void SetPvpTotalPt(const std::string& pt);
    void SetPvpNextPt(const std::string& pt);
    void SetRanking(int32_t rank);  // below 1: none
    void SetRank(int32_t level);
    void SetChain(int32_t count);
    void SetChainBonus(int32_t type, int32_t percent);  // BtlCalcDefine::ePvpBonusType

protected:
    void Fill() override;

private:
    void FillTest(const PvPAIBattleDataClass& battle);
    void FillBattle(const NetPvpEndPvpBattle::DecodeData& reply);
    void SetFit(Part part, int32_t text, const std::string& words);
};

class PvpResultMenu : public MenuHomeBase {
public:
    ~PvpResultMenu() override;
    // In percent; of the arena's bonuses, or what so many strikes in a row earn.
    static int32_t GetBonusRate(int32_t type, const ReplyList<PvpAtkBonusList>& bonusList);
    static int32_t GetBonusRate(int32_t type, int32_t chain);

    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    struct CountUp {
        int32_t before = 0, after = 0;
        std::function<void(int32_t now)> cbUpdate;
        std::function<void()> cbEnd;
        float time = 0;
        bool Step(float seconds);  // true when it has arrived
        void End();
    };

private:
    ENUM(eStep, LOAD, LOGO, COUNT, END);
    void CountBattle();
    void CountTest();
    void Add(int32_t before, int32_t after, std::function<void(int32_t)> update, std::function<void()> end = {});
    void Next();

    Ptr<ArenaResultRes> m_Res;
    Ptr<PvpResultForm> m_Form;
    std::vector<CountUp> countUpList;
    eStep m_Step = eStep::LOAD;
    int32_t m_GaugeSe = -1;
    bool m_IsSkip = false;
};
