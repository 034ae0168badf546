#include "features/deck/EquipStrenghtenRules.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "game/UtilGame.h"

using Column = GameParam::eEquipExpItem;

namespace {
const OwnerEquip* Owned(int64_t id) { return id > 0 ? GameUser::GetOwnerEquipFromDataIdOrNull(id) : nullptr; }
int32_t Master(const OwnerEquip& equip, int32_t item) { return equip.GetMasterParam()->GetParam(item); }
int32_t OfRarity(int32_t rarity, Column column) {
    return std::max(GameParam::GetEquipExpDataParamFromRarity(rarity, column), 0);
}
// Items know one rarity more.
int32_t OfItem(int32_t itemId, Column column) {
    const int32_t rarity = GameParam::GetItemFromDataId(itemId)->GetParam(ParamItem::RARITY);
    return OfRarity(rarity > 4 ? rarity - 1 : rarity, column);
}
int32_t ExpOf(const OwnerEquip& equip) {
    const bool material = Master(equip, ParamEquip::STRENGH_TYPE) == ParamEquip::eSTRENGH_TYPE::STRENGH;
    return OfRarity(Master(equip, ParamEquip::RARITY), material ? Column::S_EXP : Column::EXP);
}
int32_t MoneyOf(const OwnerEquip& equip) { return OfRarity(Master(equip, ParamEquip::RARITY), Column::MONEY); }
int32_t Percent(int32_t part, int32_t whole) {
    return whole < 1 ? 100 : ToInt(static_cast<float>(part) / static_cast<float>(whole) * 100);
}
}  // namespace

const OwnerEquip* EquipStrenghtenRules::Base() const { return Owned(m_EquipDbId); }
int32_t EquipStrenghtenRules::Need(int32_t level) const {
    const OwnerEquip* base = Base();
    return base ? GameParam::GetEquipStrExpFromRarity(Master(*base, ParamEquip::RARITY), level) : 0;
}
int32_t EquipStrenghtenRules::AbilityMax() const { return Base() ? Base()->GetAbilityMaxLevel() : 0; }
int32_t EquipStrenghtenRules::ItemMoney(int32_t itemId) { return OfItem(itemId, Column::MONEY); }
bool EquipStrenghtenRules::IsAffordable() const { return GameUser::m_Money >= m_EchMoney; }

void EquipStrenghtenRules::Forecast() {
    const OwnerEquip* base = Base();
    if (!base) return;
    m_NowLevel = m_NextLevel = base->GetParam(OwnerEquip::LEVEL);
    m_NowAbilityLevel = m_NextAbilityLevel = base->GetParam(OwnerEquip::ABILITY_LVL);
    m_NowExp = base->GetParam(OwnerEquip::EXP);
    m_NextExpNeed = base->GetParam(OwnerEquip::EXP_NEXT);
    m_EchMoney = 0;
    for (auto& material : m_SelectedMaterial) {
        if (material.m_Type == eMaterialTab::ITEM) {
            const auto item = static_cast<int32_t>(material.m_Id);
            if (GameUser::GetOwnerItemNumFromDbId(item) < 1) continue;
            m_NowExp += OfItem(item, Column::S_EXP) * material.m_Count;
            m_EchMoney += int64_t(ItemMoney(item)) * material.m_Count;
        } else if (const OwnerEquip* piece = Owned(material.m_Id)) {
            m_NowExp += ExpOf(*piece);
            m_EchMoney += MoneyOf(*piece);
            if (piece->GetParam(OwnerEquip::ABILITY_LVL) >= 1 && m_NextAbilityLevel < AbilityMax() &&
                Master(*piece, ParamEquip::ABILITY_GROUP_ID) == Master(*base, ParamEquip::ABILITY_GROUP_ID))
                ++m_NextAbilityLevel;
        }
        while (m_NextExpNeed >= 1 && m_NowExp >= m_NextExpNeed) {
            m_NowExp -= m_NextExpNeed;
            ++m_NextLevel;
            m_NextExpNeed = NextNeed();
            if (m_NextExpNeed < 1) m_NowExp = m_NextExpNeed = 0;
        }
    }
}
int32_t EquipStrenghtenRules::GetNowRate() const {
    const OwnerEquip* base = Base();
    return base ? Percent(base->GetParam(OwnerEquip::EXP), base->GetParam(OwnerEquip::EXP_NEXT)) : 0;
}
int32_t EquipStrenghtenRules::GetNextRate() const { return std::min(Percent(m_NowExp, m_NextExpNeed), 100); }

std::string EquipStrenghtenRules::GetTextLevelByMaterial(int32_t itemId, int32_t count) const {
    int32_t exp = m_NowExp, level = m_NextLevel;
    if (GameUser::GetOwnerItemNumFromDbId(itemId) >= 1) exp += OfItem(itemId, Column::S_EXP) * count;
    for (int32_t next = Need(level + 1); next > 0 && exp >= next; next = Need(level + 1)) {
        exp -= next;
        ++level;
    }
    return GameMessage::GetComMes(common_EquipLevelFromTo, {m_NextLevel, level});
}
std::string EquipStrenghtenRules::GetTextNeedMoneyByMaterial(int32_t itemId, int32_t count) const {
    const int64_t total = int64_t(ItemMoney(itemId)) * count + m_EchMoney;
    return GameMessage::GetComMes(GameUser::m_Money < total ? common_EquipCostShort : common_EquipCost,
                                  {UtilGame::GetMoneyMsgIcon(total)});
}
int32_t EquipStrenghtenRules::GetMaxExpItemCount(int32_t itemId) const {
    int64_t missing = -int64_t(m_NowExp);
    int32_t level = m_NextLevel;
    for (int32_t next; (next = Need(level + 1)) > 0; ++level) missing += next;
    const int32_t each = OfItem(itemId, Column::S_EXP);
    if (level == m_NextLevel || each < 1 || GameUser::GetOwnerItemNumFromDbId(itemId) < 1) return 0;
    return static_cast<int32_t>((missing + each - 1) / each);
}

// --- What may be used

bool EquipStrenghtenRules::CheckEnableEquip(int64_t equipId) const {
    const OwnerEquip *base = Base(), *piece = Owned(equipId);
    if (!base || !piece || !IsAffordable() || piece->m_UserCharacterId >= 1 || piece->GetParam(OwnerEquip::FAVORITE) ||
        Master(*piece, ParamEquip::SELL_DISABLE))
        return false;
    return !IsCapped() || (m_NextAbilityLevel != AbilityMax() && Master(*piece, ParamEquip::ABILITY_ID) >= 1 &&
                           Master(*piece, ParamEquip::ABILITY_GROUP_ID) == Master(*base, ParamEquip::ABILITY_GROUP_ID));
}
bool EquipStrenghtenRules::CheckEnableItem(int32_t) const { return !IsCapped() && IsAffordable(); }

bool EquipStrenghtenRules::CanSelectEquip() const {
    return m_SelectedMaterial.size() < EQUIP_MATERIAL_MAX && IsAffordable() &&
           !(IsCapped() && m_NextAbilityLevel == AbilityMax());
}
bool EquipStrenghtenRules::CanSelectItem(int32_t itemId) const {
    return m_SelectedMaterial.size() < EQUIP_MATERIAL_MAX && CheckEnableItem(itemId) && GetMaxExpItemCount(itemId) > 0;
}

std::vector<int64_t> EquipStrenghtenRules::ChooseEquips(const std::vector<int64_t>& candidates) const {
    std::vector<int64_t> chosen;
    const OwnerEquip* base = Base();
    if (!base) return chosen;
    int32_t level = base->GetParam(OwnerEquip::LEVEL), exp = base->GetParam(OwnerEquip::EXP),
            need = base->GetParam(OwnerEquip::EXP_NEXT), ability = base->GetParam(OwnerEquip::ABILITY_LVL);
    int64_t cost = 0;
    for (int64_t id : candidates) {
        const OwnerEquip* piece = Owned(id);
        if (!piece) continue;
        const bool capped = need < 1, same = Master(*piece, ParamEquip::DATA_ID) == Master(*base, ParamEquip::DATA_ID);
        if (capped && (!same || ability >= AbilityMax())) continue;
        if (!capped) exp += ExpOf(*piece);
        cost += MoneyOf(*piece);
        ability += same;
        if (GameUser::m_Money < cost) break;  // the next ones cost even more
        while (need >= 1 && exp >= need) {
            exp -= need;
            need = Need(++level + 1);
        }
        chosen.push_back(id);
        if (chosen.size() == EQUIP_MATERIAL_MAX) break;
    }
    return chosen;
}
