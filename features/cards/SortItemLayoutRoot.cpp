#include "features/cards/SortItemLayoutRoot.h"

#include <algorithm>

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"

using Sort = SortItemLayoutRoot::eSortType;

void SortItemLayoutRootForm::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    m_SortLayout->RootLayout()->SetInOutLayer("root_mw_sort_item_set_mw_sort_item");
    SortWindowForm::ContInitStart();
}
const std::vector<SortGroup>& SortItemLayoutRootForm::Groups() const {
    static const std::vector<SortGroup> GROUPS = {
        {&SortChoice::m_SortType, SortGroup::ONE, 11, Sort::NUM, SortGroup::TEXT, {}, 136}};
    return GROUPS;
}
SortChoice SortItemLayoutRootForm::Remembered() const { return {.m_SortType = GameOption::m_ItemSortType}; }
void SortItemLayoutRootForm::Remember(const SortChoice& choice) { GameOption::m_ItemSortType = choice.m_SortType; }

std::string SortItemLayoutRoot::GetSortTypeText() {
    const int32_t type = GameOption::m_ItemSortType;
    return type >= Sort::ITEM && type < Sort::NUM ? GameMessage::GetUiMes(136 + type) : "";
}
void SortItemLayoutRoot::SortId(std::vector<int32_t>& id_list) { SortId(id_list, GameOption::m_ItemSortType, true); }

void SortItemLayoutRootForm::SortId(std::vector<int32_t>& id_list, int32_t type, bool apply_reverse) {
    const auto item = [](int32_t id) { return GameUser::GetOwnerItemFromDbId(id); };
    std::ranges::stable_sort(id_list);  // what decides among equals
    switch (type) {
        case Sort::ITEM:
            std::ranges::reverse(id_list);
            break;
        case Sort::RARITY:
            std::ranges::stable_sort(id_list, std::greater(), [&](int32_t id) {
                return item(id)->GetMasterParam()->GetParam(ParamItem::RARITY);
            });
            break;
        case Sort::GET:
            std::ranges::stable_sort(id_list, std::less(), [&](int32_t id) { return item(id)->GetTime(); });
            break;
        case Sort::CATEGORY:
            std::ranges::stable_sort(id_list, std::less(),
                                     [&](int32_t id) { return item(id)->GetMasterParam()->GetCategory(); });
            break;
        default:
            break;
    }
    if (apply_reverse && GameOption::m_ItemSortReverse) std::ranges::reverse(id_list);
}
