#pragma once
#include "features/cards/CardChoice.h"
#include "features/events/dungeon/SallyLimits.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"

// Chooses who goes into a dungeon, under its limits.
class BattleDungeonForm_Corp : public CardChoiceForm {
public:
    BattleDungeonForm_Corp() : CardChoiceForm(SortUnitTypes::eUseType::DUNGEON_CORP) { m_ComesIn = true; }
    void ContInitStart() override;
    void OnClickCell(int64_t dbId) override;
    bool IsEnabled(int64_t dbId) const override { return IsCanCorp(dbId); }
    int32_t GetSelectNo(int64_t dbId) const override;
    bool IsTarget(int64_t dbId) const override;
    bool IsCanCorp(int64_t dbId) const;

    SallyLimits::Limits m_LimitList;
    std::vector<int64_t> m_SelectList;  // in the order of choice
    int32_t m_CorpMax = 0;
    std::function<void()> Chosen;

protected:
    bool IsListed(int64_t) const override { return true; }
    void Listed(std::vector<int64_t>& ids) override;
    void PressedFooter(eUiBtnType type) override;
    void ShowChoice() override;

private:
    bool IsErrorCorpList();
};

class BattleDungeonCorpStack : public MenuStackBase {
public:
    using End = std::function<void(const std::vector<int64_t>* chosen)>;  // none: he went back
    BattleDungeonCorpStack(SallyLimits::Limits limits, std::vector<int64_t> selected, int32_t max, End end)
        : EndAction(std::move(end)),
          m_LimitList(std::move(limits)),
          m_InitSelectList(std::move(selected)),
          m_CorpMax(max) {}
    void MenuInsert() override;

    const End EndAction;
    const SallyLimits::Limits m_LimitList;
    const std::vector<int64_t> m_InitSelectList;
    const int32_t m_CorpMax;
};

class BattleDungeonCorpMenu : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override { m_HeaderBack.Clear(); }
    Ref<BattleDungeonCorpStack> m_Stack;

private:
    void Leave(bool chosen);
    Ptr<CardChoiceRes> m_CorpRes;
    Ptr<BattleDungeonForm_Corp> m_CorpForm;
    BackKey m_BackKey;
    HeaderBack m_HeaderBack;
};
