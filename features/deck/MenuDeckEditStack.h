#pragma once
#include "features/deck/MenuDeckEdit2.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"

// The corps screen with its windows; a tab of its own, or above the screen whose fight is prepared.
class MenuDeckEditStack : public MenuStackBase {
public:
    using ReturnMenu = std::function<void(MenuDeckEdit2* menu)>;  // may choose the kind and keep the screen
    explicit MenuDeckEditStack(ReturnMenu returnMenu = {}, bool BoostDispFlg = true)
        : ReturnMenuFunc(std::move(returnMenu)), m_BoostDispFlg(BoostDispFlg) {}
    void MenuInsert() override;

    ReturnMenu ReturnMenuFunc;
    // Of the last one.
    static inline OfPlayer<DeckEditTypes::DeckEditType> m_EditType = DeckEditTypes::DeckEditType::STORY;
    bool m_BoostDispFlg;
};
