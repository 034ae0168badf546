#pragma once
#include "features/deck/SallyWindow.h"
#include "features/status/MenuUseItemStack.h"

class BoostDtlForm;
struct BoostDtlRes;

// The last step before a fight in the tower: its cost, and the deck that goes. Characters whom the event favours are
// shown as strong as they are there.
class EventTowerSallyConfirmationForm : public SallyWindowForm {
public:
    EventTowerSallyConfirmationForm(int32_t difficulty, bool boost);
    ~EventTowerSallyConfirmationForm() override;
    void ContRelease() override;
    static MenuUseItemStack::sArgument Recovery();  // of the strength for these fights

protected:
    void Fill() override;
    bool IsFilled() const override;
    void FillList() override;
    void Cont() override;
    void PushBtn(eUiBtnType type) override;

private:
    void Sally(bool repeat);
    void Recover();
    const int32_t m_Difficulty;  // NetTowerCache::QUEST_DIFFICULTY
    const bool m_BoostFlg;       // a campaign makes it cheaper
    Ptr<BoostDtlRes> m_BoostRes;
    Ptr<BoostDtlForm> m_BoostForm;
};

class EventTowerSallyConfirmationMenuStack : public HomeWindowStack {
public:
    struct Argument {
        int32_t diffuculty = 0;
        bool boostFlg = false;
    };
    explicit EventTowerSallyConfirmationMenuStack(Argument argument) : m_Param(std::move(argument)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const Argument m_Param;
};
