#pragma once
#include "features/deck/MenuDeckEdit2.h"
#include "framework/screen/MenuStackBase.h"

// The corps screen with its windows; a tab of its own, or above the screen whose fight is prepared.
class MenuDeckEditStack : public MenuStackBase {
public:
    using Use = MenuDeckEdit2::sDeckEditTypeTransitionArgument;
    explicit MenuDeckEditStack(Ptr<Use> use) : m_Use(std::move(use)) {}
    void MenuInsert() override;

private:
    const Ptr<Use> m_Use;
};
