#include "features/presents/Present2SortWindow.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "ui/GameUiObject.h"

void Present2SortWindowMenuStack::MenuInsert() { MenuCreate<Present2SortWindowMenu>()->mAct = mAct; }

void Present2SortWindowMenu::ResInsert() {
    MenuHomeBase::ResInsert();
    m_Res = ResCreate<Present2SortWindowRes>();
}
void Present2SortWindowMenu::Decided() {
    auto act = mAct;
    MenuClose();
    if (act) act();
}

// Kinds: equipment 1, characters 2, both 3. A rarity stands for all below it; 1 for 0 alone.
const std::vector<SortGroup>& Present2SortWindowForm::Groups() const {
    using Group = SortGroup;
    static const std::vector<Group> GROUPS = {
        {&SortChoice::m_FilterFlag, Group::SOME, 0, 3, Group::TEXT, {}, 1, {}, {15, 124, 123}},
        {&SortChoice::m_FilterTypeFlag, Group::PART, 3, 4, Group::TEXT, {}, 1, {}, {15, 162, 163, 164}},
        {&SortChoice::m_FilterTypeFlag, Group::PART, 11, 2, Group::TEXT, {}, 1, {4, 5}, {618, 619}},
        {&SortChoice::m_SortType, Group::ONE, 7, 4, Group::TEXT, {}, 1, {}, {187, 137, 187, 137}}};
    return GROUPS;
}
void Present2SortWindowForm::SetTexts(GameUiObject& window) {
    for (int32_t text : {2, 3}) window.SetText(text, UiMes(ui_Sort));
}

SortChoice Present2SortWindowForm::Remembered() const {
    return {.m_SortType = GameOption::m_PresentOrder,
            .m_FilterFlag = GameOption::m_PresentFilter,
            .m_FilterTypeFlag = GameOption::m_PresentRarity};
}
void Present2SortWindowForm::Remember(const SortChoice& choice) {
    GameOption::m_PresentOrder = choice.m_SortType, GameOption::m_PresentFilter = choice.m_FilterFlag,
    GameOption::m_PresentRarity = choice.m_FilterTypeFlag;
}
