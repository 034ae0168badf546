#include "features/presents/PresentRules.h"

#include <algorithm>

#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"

using eFilter = PresentSortLayoutFormTypes::eFilter;
using eAlignment = PresentSortLayoutFormTypes::eAlignmentSequence;

namespace {
template <class F>
PresentRules::PresentList Keep(const PresentRules::PresentList& list, F keep) {
    PresentRules::PresentList kept;
    std::ranges::copy_if(list, std::back_inserter(kept), [&](auto& present) { return keep(*present); });
    return kept;
}
}  // namespace

bool PresentRules::FilterDecision(int32_t kind, int32_t filter) {
    static constexpr std::pair<int32_t, int32_t> KINDS[] = {{eFilter::UNIT, eRewardKind::CHARA},
                                                            {eFilter::ITEM, eRewardKind::ITEM},
                                                            {eFilter::STONE, eRewardKind::MAG_STONE},
                                                            {eFilter::MONEY, eRewardKind::MONEY},
                                                            {eFilter::TOKU, eRewardKind::TOKU}};
    return std::ranges::find(KINDS, std::pair{filter, kind}) != std::end(KINDS);
}

int32_t PresentRules::GetMasterRarity(int32_t kind, int32_t id) {
    const auto rarity = [](auto* data, int32_t item) { return data ? data->GetParam(item) : 0; };
    switch (kind) {
        case eRewardKind::ITEM:
            return rarity(GameParam::GetItemFromDataIdOrNull(id), ParamItem::RARITY);
        case eRewardKind::CHARA:
            return rarity(GameParam::GetCharaFromDataIdOrNull(id), ParamChara::RARITY);
        case eRewardKind::EQUIP:
            return rarity(GameParam::GetEquipFromDataIdOrNull(id), ParamEquip::RARITY);
        default:
            return 0;
    }
}
int32_t PresentRules::GetPrezentRarity(int32_t kind, int32_t id) {
    const int32_t rarity = GetMasterRarity(kind, id);
    return kind == eRewardKind::ITEM && rarity > 4 ? rarity - 1 : rarity;
}

PresentRules::PresentList PresentRules::GetSortPresentList(const PresentList& list) {
    ENUM(eKinds, ALL, EQUIP, CHARA, BOTH);
    ENUM(eOrder, NEWEST, RARITY_UP, OLDEST, RARITY_DOWN);
    const int32_t kinds = GameOption::m_PresentFilter, bound = GameOption::m_PresentRarity;
    PresentList view = Keep(list, [&](const sPresentData& present) {
        const bool chara = present.kind == eRewardKind::CHARA, equip = present.kind == eRewardKind::EQUIP;
        if (kinds == eKinds::EQUIP   ? !equip
            : kinds == eKinds::CHARA ? !chara
                                     : kinds == eKinds::BOTH && !chara && !equip)
            return false;
        return bound < 1 || bound > 5 || GetPrezentRarity(present.kind, present.value) < bound;  // 1: rarity 0
    });
    const auto rarity = [](auto& present) { return GetPrezentRarity(present->kind, present->value); };
    const auto sent = [](auto& present) { return present->sendDt; };
    switch (GameOption::m_PresentOrder) {
        case eOrder::NEWEST:
            std::ranges::stable_sort(view, std::greater<>(), sent);
            break;
        case eOrder::RARITY_UP:
            std::ranges::stable_sort(view, {}, rarity);
            break;
        case eOrder::OLDEST:
            std::ranges::stable_sort(view, {}, sent);
            break;
        case eOrder::RARITY_DOWN:
            std::ranges::stable_sort(view, std::greater<>(), rarity);
            break;
        default:
            break;
    }
    return view;
}

PresentRules::PresentList PresentRules::FilterList(const PresentList& list,
                                                   const PresentSortLayoutFormTypes::FilterValues& filter) {
    PresentList kept = Keep(list, [&](auto& present) {
        return std::ranges::none_of(filter.filter, [&](int32_t out) { return FilterDecision(present.kind, out); });
    });
    if (filter.alignmentSequence == eAlignment::UP) std::ranges::reverse(kept);
    return kept;
}

int32_t PresentRules::CountItems(const PresentList& list) {
    return static_cast<int32_t>(
        std::ranges::count_if(list, [](auto& present) { return present->kind != eRewardKind::CHARA; }));
}

bool PresentRules::CanGetPresent(int32_t kind, int32_t id, int64_t count) {
    switch (kind) {
        case eRewardKind::ITEM: {
            const int32_t held = GameUser::GetOwnerItemNumFromDbId(id);
            auto* item = GameParam::GetItemFromDataIdOrNull(id);
            return held < 1 || !item || held + count <= item->GetParam(ParamItem::MAX_DISP);
        }
        case eRewardKind::CHARA:
            return GameUser::GetHaveCharaNum() + count <= GameUser::m_UnitCapacity;
        case eRewardKind::MAG_STONE:
            return GameUser::AllStone() + count <= GameDefine::MaxMagicStone();
        case eRewardKind::MONEY:
            return GameUser::m_Money + count <= GameDefine::MaxFunds();
        case eRewardKind::TOKU:
            return GameUser::m_Toku + count <= GameDefine::MaxVirtues();
        case eRewardKind::EQUIP:
            return GameUser::GetHaveEquipNum() + count <= GameUser::m_EquipCapacity;
        case eRewardKind::MEDAL:
        case eRewardKind::HOSTESS:
            return true;
        default:
            return false;
    }
}

PresentRules::Check PresentRules::CheckList(const PresentList& list, eCandidates candidates, int32_t alignment) {
    struct sItemCheck {
        int16_t itemKind;
        int32_t itemId;  // only of items
        std::vector<int64_t> presentId;
    };
    std::vector<sItemCheck> groups;
    Check check;
    const auto isCandidate = [&](const sPresentData& present) {
        return candidates == eCandidates::ALL || present.checkFlg;
    };
    PresentList scan = list;
    if (alignment == eAlignment::DOWN) std::ranges::reverse(scan);
    for (auto& first : list) {
        if (!isCandidate(*first)) continue;
        if (first->recevedFlg == 1) break;
        const bool byId = first->kind == eRewardKind::ITEM || first->kind == eRewardKind::STORE;
        if (std::ranges::any_of(groups, [&](auto& group) {
                return group.itemKind == first->kind &&
                       (first->kind != eRewardKind::ITEM || group.itemId == first->value);
            }))
            continue;
        auto& group = groups.emplace_back(sItemCheck{first->kind, first->value, {}});
        int64_t sum = 0;
        for (auto& present : scan) {
            if (!isCandidate(*present) || present->recevedFlg == 1 || present->kind != first->kind ||
                (byId && present->value != first->value))
                continue;
            if (CanGetPresent(first->kind, first->value, sum + present->count)) {
                group.presentId.push_back(present->userPresentId);
                sum += present->count;
                continue;
            }
            check.all = false;
            if (present->kind == eRewardKind::CHARA)
                check.noRoom.push_back({present->kind, present->value, present->userPresentId, present->count});
        }
    }
    for (auto& group : groups) check.ids.insert(check.ids.end(), group.presentId.begin(), group.presentId.end());
    return check;
}
