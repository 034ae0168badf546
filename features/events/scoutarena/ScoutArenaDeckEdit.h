#pragma once
#include "features/pvp/ArenaDeckEdit.h"

// The decks of the scout arena. From here the record of others' attacks opens.
class EventScoutArenaDeckEditMenuForm : public ArenaDeckEditForm {
public:
    EventScoutArenaDeckEditMenuForm();

protected:
    void ShowTexts() override;
    void Save(eKind kind) override;
    void PushSpecialBtn() override;
    void AttackDeckSwitched() override { Save(eKind::ATTACK); }
};

class EventScoutArenaDeckEditMenuStack : public HomeWindowStack {
public:
    explicit EventScoutArenaDeckEditMenuStack(std::function<void()> act) : SwitchFunc(std::move(act)) {}
    void MenuInsert() override;

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const std::function<void()> SwitchFunc;
};
