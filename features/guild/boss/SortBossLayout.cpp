#include "features/guild/boss/SortBossLayout.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "features/cards/SortNoteLayoutRoot.h"

using Window = MenuSortBossLayout;
using Form = SortBossLayoutForm;

namespace {
SortChoice Chosen() {
    return {.m_SortType = GameOption::m_BossSortType,
            .m_OugiSort = GameOption::m_BossOugiSort,
            .m_FilterFlag = GameOption::m_BossSortFilter,
            .m_FilterTypeFlag = GameOption::m_BossSortTypeFilter};
}
}  // namespace

void Form::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    m_SortLayout->RootLayout()->SetInOutLayer("root_mw_sort_boss_set_mw_sort_boss");
    SortWindowForm::ContInitStart();
}
const std::vector<SortGroup>& Form::Groups() const {
    using Group = SortGroup;
    static const std::vector<Group> GROUPS = {
        {&SortChoice::m_FilterFlag, Group::BITS, 0, 6, Group::STYLE, {0, 1, 2, 3, 4, 5}},
        {&SortChoice::m_FilterTypeFlag, Group::BITS, 23, 5, Group::TYPE, {-1, 1, 2, 3, 4}},
        {&SortChoice::m_OugiSort, Group::ONE, 6, 3, Group::TEXT, {33, 34, 35}, 116},
        {&SortChoice::m_SortType,
         Group::ONE,
         11,
         Window::eSortType::NUM,
         Group::TEXT,
         {1, 32, 13, 23},
         0,
         {},
         {104, 241, 242, 140}}};
    return GROUPS;
}
SortChoice Form::Remembered() const { return Chosen(); }
void Form::Remember(const SortChoice& choice) {
    GameOption::m_BossSortType = choice.m_SortType, GameOption::m_BossOugiSort = choice.m_OugiSort;
    GameOption::m_BossSortFilter = choice.m_FilterFlag, GameOption::m_BossSortTypeFilter = choice.m_FilterTypeFlag;
}
void Form::Opened() { GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN); }

// --- The list

// What is equal stays as the book has it.
void Form::SortId(std::vector<int32_t>& list, int32_t type) {
    if (type == Window::eSortType::NAME)
        return SortNoteLayoutRootForm::SortId(list, SortNoteLayoutRoot::eSortType::NAME, false);
    if (type < Window::eSortType::RARITY || type > Window::eSortType::TYPE) return;
    std::ranges::stable_sort(list, {}, [type](int32_t id) {
        const ParamChara& chara = *GameParam::GetCharaFromDataId(id);
        return type == Window::eSortType::RARITY      ? -chara.GetParam(ParamChara::RARITY)
               : type == Window::eSortType::ATTRIBUTE ? chara.GetParam(ParamChara::TYPE)
                                                      : chara.GetParam(ParamChara::ATK_TYPE);
    });
}

std::string Window::GetSortTypeText() {
    constexpr int32_t TEXTS[] = {230, 239, 238, 241};
    const int32_t type = GameOption::m_BossSortType;
    return type >= 0 && type < eSortType::NUM ? GameMessage::GetComMes(TEXTS[type]) : "";
}
bool Window::IsFilterCheck(int32_t id) { return SortNoteLayoutRootForm::Passes(id, Chosen()); }
std::vector<int32_t> Window::GetNoteIdList() const {
    std::vector<int32_t> list;
    std::ranges::copy_if(m_ComNoteIdList, std::back_inserter(list), IsFilterCheck);
    Form::SortId(list, GameOption::m_BossSortType);
    return list;
}
