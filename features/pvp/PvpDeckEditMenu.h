#pragma once
#include "features/pvp/ArenaDeckEdit.h"

// The decks of the arena.
class PvpDeckEditMenuForm : public ArenaDeckEditForm {
public:
    PvpDeckEditMenuForm();
    static std::string ChangeTotalPowerString(int32_t value);
    std::function<void()> TestBattleFunc;

    int32_t GetTotalCost(eKind kind) const { return Corps(kind).GetCorpBattleCost(); }
    int32_t GetTotalPower(eKind kind) const;

protected:
    void ShowTexts() override;
    void Save(eKind kind) override;
    void PushSpecialBtn() override {
        if (TestBattleFunc) TestBattleFunc();
    }
};

class PvpDeckEditMenuStack : public HomeWindowStack {
public:
    PvpDeckEditMenuStack(std::function<void()> switchFunc, std::function<void()> testBattleFunc)
        : SwitchFunc(std::move(switchFunc)), TestBattleFunc(std::move(testBattleFunc)) {}
    void MenuInsert() override;

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const std::function<void()> SwitchFunc, TestBattleFunc;
};
