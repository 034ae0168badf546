#pragma once
#include <array>

#include "battle/menu/BtlScreen.h"
#include "framework/screen/MenuStackBase.h"

class CardILayout;
class MenuRewardGetWindow;
struct BtlTowerEventResult;

// After a fight in the tower: what it was worth, part by part, how the members' bonds have grown, and what the score
// brings. Then comes the window that sums it up (TowerEventTotalResultWindow.h).
class TowerEventResultStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class TowerEventResultRes : public BtlScreenRes {
public:
    ENUM(eLayout, TL, TC, CL, CR, CL_NORMAL, NUM);
    static constexpr size_t UNITS = 5;
    TowerEventResultRes();
    ~TowerEventResultRes() override;
    void Destroy() override;
    void SetActive(bool active);  // touches
    GameUiObject& operator[](eLayout layout) const { return *m_Layouts[layout]; }
    GameUiObject& Score() const;  // that of the fight's difficulty

    // Comes, stays and leaves with it.
    void Move(const char* from, const char* to);
    bool IsMoving() const;

    // The sign of automatic repetition, which the next window has, too. Its button ends the repetition.
    void ShowRepeat(std::function<void()> ended);
    void EndRepeat();
    void HideRepeat();

    std::array<Ptr<GameUiObject>, UNITS> m_UnitLayouts;
    std::array<Ptr<CardILayout>, UNITS> m_CardLayouts;

protected:
    void ContInitLayout() override;
    bool ChkCards() override;

private:
    std::array<Ptr<GameUiObject>, eLayout::NUM> m_Layouts;
    Ptr<GameUiObject> m_RepeatLayout;
};

class TowerEventResultForm : public BtlScreenForm {
public:
    // The first two are those of any form.
    ENUM(eStep, INIT_START, ENTER, ENTER_ANIMATION, SCORE_ANIMATION, BEST_SCORE_ANIMATION, WAIT_BEST_SCORE_ANIMATION,
         TOTAL_REWARD, WAIT_TOTAL_REWARD, ARRIVAL_REWARD, WAIT_ARRIVAL_REWARD, WAIT_BUTTON, WINDOW, WAIT_WINDOW,
         EXIT_ANIMATION, EXIT, FINISH);
    static constexpr float REWARD_SECONDS = 3;  // a repeated fight's rewards close by themselves
    explicit TowerEventResultForm(Ptr<TowerEventResultRes> res);
    ~TowerEventResultForm() override;
    void Destroy() override;
    void SetActive(bool active) override;

private:
    void ContInitStart() override;
    void ContForm() override;
    void InitUnits();
    void ContScore();
    void ShowScore(size_t part, int32_t value, bool best);
    void StopSound();
    template <class Rewards>
    void OpenRewards(const Rewards& rewards, std::string title, std::string text, int32_t next);
    void ContRewards();

    const Ptr<TowerEventResultRes> m_Res;
    Ref<MenuRewardGetWindow> m_RewardWindow;
    size_t m_Part = 0;  // that counts up
    int32_t m_Se = -1;
    float m_AnimationTime = 0;
};

class TowerEventResultMenu : public MenuBase {
public:
    void ResInsert() override;
    void FormInsert() override;

private:
    Ptr<TowerEventResultRes> m_Res;
    Ptr<TowerEventResultForm> m_Form;
};

// What both windows ask of the fight.
struct TowerEventFight {
    static const BtlTowerEventResult& Result();
    static bool IsHard();
    static bool IsBest();
    static std::string Points(int32_t points, bool best = false);  // the best are gold
};
