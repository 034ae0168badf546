#pragma once
#include "features/cards/CardChoice.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"

// Whose skill is learned by whom, and what it takes.
struct SkillInheritanceChoice {
    int64_t learner = -1, source = -1;
    std::vector<int64_t> materials;  // in the order of choice
    std::vector<int16_t> items;
    std::vector<int32_t> counts;
    int32_t Rarity() const;  // of all of them
    int32_t Rate() const;    // of success, in percent
};

// First from whom, then with whose help. What is chosen is kept here, by card; the cells only draw it.
class SkillInheritanceForm : public CardChoiceForm {
public:
    SkillInheritanceForm() : CardChoiceForm(SortUnitTypes::eUseType::SKILLLEARN) {}
    SkillInheritanceChoice m_Choice;
    std::function<void()> PrevAct, NextAct;  // out of the first step, out of the second one

    void Back();
    void OnClickCell(int64_t dbId) override;
    bool IsEnabled(int64_t dbId) const override;
    bool CanClick(int64_t dbId) const override { return IsEnabled(dbId) && (!m_IsMulti || dbId != m_Choice.source); }
    bool IsCursor(int64_t dbId) const override { return dbId == m_Choice.source; }
    int32_t GetSelectNo(int64_t dbId) const override;
    int32_t ClickSe() const override { return m_IsMulti ? eSeSys::TAB_SELECT : eSeSys::DECIDE; }

protected:
    bool IsListed(int64_t dbId) const override;
    void Listed(std::vector<int64_t>& ids) override;
    void PressedFooter(eUiBtnType type) override;
    void ShowChoice() override;

private:
    bool m_IsMulti = false;
};

// The screen on which a character's learning is prepared. `back` ends it and shows the opener again.
class SkillInheritanceMenuStack : public MenuStackBase {
public:
    SkillInheritanceMenuStack(int64_t learner, std::function<void()> back)
        : m_OriginalDbId(learner), m_BackBtn(std::move(back)) {}
    void MenuInsert() override;
    int64_t m_OriginalDbId;
    std::function<void()> m_BackBtn;
};

class SkillInheritanceMenu : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override { m_HeaderBack.Clear(); }
    int64_t OriginalDbId = -1;
    std::function<void()> BackAct;

private:
    Ptr<CardChoiceRes> m_Res;
    Ptr<SkillInheritanceForm> m_Form;
    BackKey m_BackKey;
    HeaderBack m_HeaderBack;
};
