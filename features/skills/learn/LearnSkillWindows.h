#pragma once
#include <array>

#include "features/skills/learn/SkillInheritance.h"
#include "ui/home/HomeResBase.h"

class CardILayout;
class CardItemLayout;

// A window over the screen that prepares learning: one layout with its way in and out, which the close button and the
// back key close, too.
class LearnWindowMenu : public MenuHomeBase {
public:
    SkillInheritanceChoice m_Choice;
    void SetActive(bool active) override;  // no touches while a request lies over it
    void ContMain() override;

protected:
    void Open(GameUiObject* window, const char* layer);
    // It leaves; then its stack goes, and the next thing happens.
    void Close(std::function<void()> then = {});
    virtual void Pressed(eUiBtnType type) = 0;
    bool IsOpen() const { return m_IsOpen; }

private:
    Ref<GameUiObject> m_Window;
    std::function<void()> m_Then;
    BackKey m_BackKey;
    bool m_IsOpen = false, m_IsClosing = false;
};

template <class Menu>
class LearnWindowStack : public MenuStackBase {
public:
    explicit LearnWindowStack(SkillInheritanceChoice choice) : m_Choice(std::move(choice)) {}
    void MenuInsert() override { MenuCreate<Menu>()->m_Choice = m_Choice; }

private:
    SkillInheritanceChoice m_Choice;
};

// How many of two items are added.
class LearnSkillItemWinRes : public HomeResBase {
public:
    void ContLoad() override;
    void Destroy() override;
    Ptr<GameUiObject> m_UiObj;
    std::array<Ptr<CardItemLayout>, 2> m_Items;
};
class LearnSkillItemWinMenu : public LearnWindowMenu {
public:
    void ResInsert() override;
    void FormInsert() override;
    static std::array<int16_t, 2> ItemsFor(int32_t rarity);  // 0: none

    void SlideGauge(size_t item, float x);  // units of the layouts, from the left

private:
    static constexpr int32_t SLIDE_LIMIT_LEFT = 560, SLIDE_LIMIT_RIGHT = 950;
    void Pressed(eUiBtnType type) override;
    void Refresh();
    Ptr<LearnSkillItemWinRes> m_Res;
    std::array<int32_t, 2> m_Limits{};  // how many fit into what is missing to certainty, at most what he has
};
using LearnSkillItemWinMenuStack = LearnWindowStack<LearnSkillItemWinMenu>;

// The last question; then the server decides.
class LearnSkillConfirmWinRes : public HomeResBase {
public:
    void ContLoad() override;
    void Destroy() override;
    Ptr<GameUiObject> m_UiObj, m_CurrentLearnObj, m_NextLearnObj;
    Ptr<CardILayout> m_CurrentCardLayout, m_NextCardLayout;
};
class LearnSkillConfirmWinMenu : public LearnWindowMenu {
public:
    void ResInsert() override;
    void FormInsert() override;
    static int32_t ErrorText(int32_t code);  // UI message; 0: none

private:
    void Pressed(eUiBtnType type) override;
    Ptr<LearnSkillConfirmWinRes> m_Res;
};
using LearnSkillConfirmWinMenuStack = LearnWindowStack<LearnSkillConfirmWinMenu>;
