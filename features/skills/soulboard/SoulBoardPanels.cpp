#include "features/skills/soulboard/SoulBoardPanels.h"

#include <algorithm>
#include <limits>

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"

namespace {
using Boost = eStrenghtBoostType;
using Tab = eSBStausDispType;
using Show = eSoulBoardAnimeNo;
constexpr SoulBoardPanels::Look LOOKS[] = {
    {1988, Boost::AWAKE, "btn_m_soul_panel_03", Tab::PARAM, Show::AWAKE_UP},
    {1989, Boost::LIMIT_BREAK, "btn_m_soul_panel_01", Tab::PARAM, Show::LIMIT_BREAK},
    {1990, Boost::SKILL_ATK, "btn_m_soul_panel_06", Tab::LEADER_SKILL, Show::SKILL_ATK_LVUP},
    {1991, Boost::HEAT_ACT, "btn_m_soul_panel_05", Tab::LEADER_SKILL, Show::HEAT_LVUP},
    {0, Boost::NONE, "btn_m_soul_panel_02", Tab::LEADER_SKILL, Show::ABILITY_LVUP},
    {0, Boost::LEADER_ABI, "btn_m_soul_panel_04_a", Tab::LEADER_SKILL, Show::ABILITY_LVUP},
    {1994, Boost::ABILITY, "btn_m_soul_panel_04_a", Tab::ABILITY_SKILL, Show::ABILITY_LVUP},
    {2016, Boost::ABILITY, "btn_m_soul_panel_04_b", Tab::ABILITY_SKILL, Show::ABILITY_LVUP},
    {2611, Boost::ABILITY, "btn_m_soul_panel_04_c", Tab::ABILITY_SKILL, Show::ABILITY_LVUP},
    {0, Boost::NONE, "btn_m_soul_panel_04_a", Tab::ABILITY_SKILL, Show::ABILITY_LVUP},
    {0, Boost::NONE, "btn_m_soul_panel_04_a", Tab::ABILITY_SKILL, Show::ABILITY_LVUP},
    {2027, Boost::LEVEL_BREAK, "btn_m_soul_panel_01", Tab::PARAM, Show::LEVEL_LIMIT_BREAK}};
}  // namespace

// --- What a panel asks for

std::string SoulBoardUtility::GetSelectSkillPanelString(int32_t panelNo) {
    const int32_t name = SoulBoardPanels::LookOf(panelNo).name;
    return name > 0 ? ComMes(name) : std::string();
}

bool SoulBoardUtility::ChkNeedItemNum(int32_t panelNo, bool items, int64_t cardDbId) {
    using Item = SoulBoardPanels::Item;
    if (!items) {
        const auto* card = cardDbId > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(cardDbId) : nullptr;
        return card && SoulBoardPanels::IsBreak(panelNo) &&
               GameUser::GetOwnerCharaNumFromDbId(card->POwnerChara()->DataID()) >= 2;
    }
    const auto row = GameParam::GetSoulBoardData(panelNo);
    for (int32_t item : {Item::NEED_ITEM_1, Item::NEED_ITEM_2, Item::NEED_ITEM_3})
        if (row[item] > 0 && GameUser::GetOwnerItemNumFromDbId(row[item]) < row[item + 1]) return false;
    return true;
}

int64_t SoulBoardUtility::Discounted(int64_t price, int32_t percent) {
    if (percent < 1) return price;
    return static_cast<int64_t>(static_cast<float>(price) * static_cast<float>(100 - percent) / 100.0f);
}

// --- The board

const SoulBoardPanels::Look& SoulBoardPanels::LookOf(int32_t panelNo) {
    return LOOKS[std::clamp<int32_t>(KindOf(panelNo), 0, Kind::LEVEL_BREAK)];
}
bool SoulBoardPanels::IsBreak(int32_t panelNo) {
    const int32_t kind = KindOf(panelNo);
    return kind == Kind::LIMIT || kind == Kind::LEVEL_BREAK;
}
int32_t SoulBoardPanels::BandOf(int32_t rarity) { return 70 + 10 * std::clamp(rarity, 0, 3); }

const OwnerChara* SoulBoardPanels::Unit() const {
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbId);
    return card ? card->POwnerChara() : nullptr;
}

void SoulBoardPanels::SetUnlockIdList(const std::vector<int32_t>& ids) {
    m_unlockSkillPanel.resize(static_cast<size_t>(std::max(1, GameParam::GetSoulBoardNum())), false);
    m_unlockSkillPanel[0] = true;  // before which nothing is
    for (int32_t id : ids)
        if (id > 0 && id < GameParam::GetSoulBoardNum()) m_unlockSkillPanel[static_cast<size_t>(id)] = true;
}

void SoulBoardPanels::SetStrenghtBoostList(const std::vector<StrengthBoostList>& campaigns) {
    m_correctionFunds.fill(0);
    for (auto& campaign : campaigns) {
        if (GameUser::m_UserLevel < campaign.playerLevel) continue;
        for (auto& one : campaign.strengthBoostDtl)
            if (one.strengthBoostType > 0 && one.strengthBoostType < Boost::NUM)
                m_correctionFunds[static_cast<size_t>(one.strengthBoostType)] = std::clamp(one.correctionFunds, 0, 100);
    }
}

void SoulBoardPanels::PlacePanels() {
    m_PanelDataList.clear();
    const OwnerChara* unit = Unit();
    if (!unit) return;
    const int32_t pattern = unit->GetMasterParam(ParamChara::SOULBOARD);
    for (int32_t row = 0; row < SUBLAYOUT_NUM; ++row) {
        for (int32_t half = 0; half < 2; ++half) {
            int32_t level = 10 * row + 10 + 5 * half;
            if (row == LEVEL_BREAK_PANEL_NO && half == 0) level = std::clamp(unit->Level(), level, LEVEL_BREAK_END - 1);
            const int32_t first = GameParam::GetSoulBoardId(level, pattern),
                          count = first > 0 ? GameParam::GetSoulBoardNumForUnlockLv(level, pattern) : 0;
            int32_t ordinary = half * ePlace::SECOND_HALF;
            for (int32_t no = first; no < first + count; ++no) {
                const int32_t kind = KindOf(no);
                if (kind == Kind::LEVEL_BREAK && half == 1) continue;  // the next one has to wait
                const int32_t place = kind == Kind::LEVEL_BREAK ? int32_t(ePlace::LEVEL_BREAK)
                                      : kind == Kind::LIMIT     ? ePlace::LIMIT_1 + half
                                                                : ordinary++;
                if (kind != Kind::LEVEL_BREAK && kind != Kind::LIMIT && place >= ePlace::LIMIT_1) continue;
                m_PanelDataList.push_back({row, no, kind, place});
            }
        }
    }
}

const SoulBoardPanels::Panel* SoulBoardPanels::Find(int32_t panelNo) const {
    auto found = std::ranges::find(m_PanelDataList, panelNo, &Panel::m_PanelNo);
    return found == m_PanelDataList.end() ? nullptr : &*found;
}
const SoulBoardPanels::Panel* SoulBoardPanels::GetPanelBtnData(int32_t panelNo) const {
    const Panel* before = nullptr;
    for (auto& panel : m_PanelDataList) {
        if (panel.m_PanelNo == panelNo) return before;
        if (panel.m_PanelType == KindOf(panelNo) && panel.m_PanelNo < panelNo) before = &panel;
    }
    return nullptr;
}
int32_t SoulBoardPanels::GetClosedBefore(int32_t panelNo) const {
    const Panel* before = IsBreak(panelNo) ? nullptr : GetPanelBtnData(panelNo);
    if (before && !IsOpen(before->m_PanelNo)) return before->m_PanelNo;
    const int32_t under = GameParam::GetSoulBoardData(panelNo)[Item::UNLOCK_ID];
    return IsOpen(under) ? -1 : under;
}
int32_t SoulBoardPanels::GetSamePanelBtnCountNo(int32_t panelNo) const {
    int32_t count = 0;
    for (auto& panel : m_PanelDataList) {
        count += panel.m_PanelType == KindOf(panelNo);
        if (panel.m_PanelNo == panelNo) break;
    }
    return count;
}
int32_t SoulBoardPanels::GetLimitBreakPanelNo() const {
    for (auto& panel : m_PanelDataList)
        if (panel.m_PanelType == Kind::LIMIT && !IsOpen(panel.m_PanelNo)) return panel.m_PanelNo;
    return -1;
}
int32_t SoulBoardPanels::GetLevelBreakPanelNo() const {
    const OwnerChara* unit = Unit();
    for (auto& panel : m_PanelDataList)
        if (unit && panel.m_PanelType == Kind::LEVEL_BREAK && !IsOpen(panel.m_PanelNo) &&
            GameParam::GetSoulBoardData(panel.m_PanelNo)[Item::UNLOCK_LEVEL] == unit->Level())
            return panel.m_PanelNo;
    return -1;
}

bool SoulBoardPanels::IsOpen(int32_t panelNo) const {
    return panelNo >= 0 && static_cast<size_t>(panelNo) < m_unlockSkillPanel.size() &&
           m_unlockSkillPanel[static_cast<size_t>(panelNo)];
}

bool SoulBoardPanels::ChkUnlockAbirity(int32_t panelType) const {
    using Skill = GameCardDataAdapter::SkillKind;
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbId);
    const auto grown = [&](Skill kind) { return !card || card->GetCardNormalSkillData(kind).Level != 1; };
    return panelType == Kind::OUGI       ? grown(Skill::OUGI)
           : panelType == Kind::PASIVE_1 ? grown(Skill::ABILITYA)
           : panelType == Kind::PASIVE_2 ? grown(Skill::ABILITYB)
           : panelType == Kind::PASIVE_3 ? grown(Skill::ABILITYC)
                                         : true;
}

int64_t SoulBoardPanels::GetUnitTotalPower(int32_t panelNo) const {
    using Value = OwnerChara::eAjustKind;
    using Side = OwnerGvGCorps::eCorpType;
    const OwnerChara* unit = Unit();
    const GvGCorps* deck = GameUser::GvGCorps().Corps();
    if (!unit || !deck || !std::ranges::count(deck->CharaDbId(), m_UnitDbId)) return 0;
    const auto with = [&](int32_t kind, int32_t value) { return int64_t{unit->GetBattlePower(-1, true, kind, value)}; };
    const auto raised = [&](int32_t ability) {
        return with(Value::ABILITY_1 + ability, unit->GetAbilityParam(ability, OwnerChara::ABILITY_LEVEL) + 1);
    };
    const int64_t now = with(Value::NONE, 0), others = int64_t{deck->GetTotalBattlePower(Side::ATTACK)} +
                                                       deck->GetTotalBattlePower(Side::DEFENCE) - now;
    switch (const int32_t kind = KindOf(panelNo)) {
        case Kind::AWAKE: {
            constexpr int32_t TEACHES_ABILITY = 5;
            const int32_t awake = unit->AwakeNum() + 1;
            const int32_t taught =
                GameParam::GetAwakeStrenghDataFromRarity(unit->GetMasterParam(ParamChara::RARITY), awake,
                                                         GameParam::eAwakeStrenghtItem::STRENGHT_TYPE) -
                TEACHES_ABILITY;
            const bool teaches =
                taught >= 0 && taught <= 2 && unit->GetAbilityParam(taught, OwnerChara::ABILITY_DATA_ID) > 0;
            return others + with(Value::AWAKE, awake) + (teaches ? raised(taught) - now : 0);
        }
        case Kind::LIMIT:
            return others + with(Value::LIMIT, unit->LimitBreakNum() + 1);
        case Kind::SKILL:
            return others +
                   with(Value::SKILL_ATK, unit->GetSkillParam(eSkillKind::SKILL_ATTACK, OwnerChara::SKILL_LEVEL) + 1);
        case Kind::HEAT:
            return others + with(Value::HEAT, unit->GetSkillParam(eSkillKind::HEAT, OwnerChara::SKILL_LEVEL) + 1);
        case Kind::PASIVE_1:
        case Kind::PASIVE_2:
        case Kind::PASIVE_3:
            return others + raised(kind - Kind::PASIVE_1);
        default:
            return others;
    }
}

bool SoulBoardPanels::IsLevelReached(int32_t panelNo, int32_t addLevel) const {
    const OwnerChara* unit = Unit();
    return unit && unit->Level() + addLevel >= GameParam::GetSoulBoardData(panelNo)[Item::UNLOCK_LEVEL];
}

SoulBoardPanels::eState SoulBoardPanels::State(int32_t panelNo, int32_t addLevel) const {
    const OwnerChara* unit = Unit();
    if (!unit) return eState::LOCKED;
    if (IsOpen(panelNo)) return eState::OPEN;
    const int32_t kind = KindOf(panelNo);
    if (GetClosedBefore(panelNo) >= 0) return eState::LOCKED;
    if (kind == Kind::LEVEL_BREAK && (unit->Level() < LEVEL_BREAK_START || unit->Level() >= LEVEL_BREAK_END))
        return eState::LOCKED;
    if (kind != Kind::LIMIT && !IsLevelReached(panelNo, addLevel)) return eState::LOCKED;
    const bool paid = SoulBoardUtility::ChkNeedItemNum(panelNo, true, 0) ||
                      SoulBoardUtility::ChkNeedItemNum(panelNo, false, m_UnitDbId);
    return paid && GameUser::m_Money >= GetNeedMoney(panelNo) ? eState::READY : eState::SHORT;
}

int64_t SoulBoardPanels::GetNeedMoney(int32_t panelNo) const {
    return SoulBoardUtility::Discounted(GameParam::GetSoulBoardData(panelNo)[Item::NEED_MONEY],
                                        Discount(LookOf(panelNo).boost));
}

// --- Levels

SoulBoardLevelUp::Cost SoulBoardLevelUp::Next() const {
    using Column = GameParam::eCharaStrengthListItem;
    Cost cost;
    const OwnerChara* unit = m_Panels.Unit();
    if (!unit ||
        (unit->Level() + m_AddLevel >= unit->LevelMax() && unit->LimitBreakNum() == SoulBoardPanels::ALL_BREAKS))
        return cost;
    const int32_t row = GameParam::GetCharaStrengthDataListNoFromLevel(
        unit->GetMasterParam(ParamChara::STRENGTH_PATTERN), unit->GetMasterParam(ParamChara::TYPE),
        unit->Level() + m_AddLevel + 1);
    if (row < 0) return cost;
    for (int32_t i = 0; i < 3; ++i)
        cost.items[static_cast<size_t>(i)] = {GameParam::GetCharaStrengthData(row, Column::NEED_ITEM_ID + 2 * i),
                                              GameParam::GetCharaStrengthData(row, Column::NEED_NUM + 2 * i)};
    cost.fullMoney = GameParam::GetCharaStrengthData(row, Column::NEED_MONEY);
    cost.money = SoulBoardUtility::Discounted(cost.fullMoney, m_Panels.Discount(Boost::LEVEL_UP));
    return cost;
}

int32_t SoulBoardLevelUp::Held(int32_t itemId) const {
    const auto used = m_UseItemFixNumDic.find(itemId);
    return GameUser::GetOwnerItemNumFromDbId(itemId) - (used == m_UseItemFixNumDic.end() ? 0 : used->second);
}

bool SoulBoardLevelUp::CanAdd() const {
    const OwnerChara* unit = m_Panels.Unit();
    const Cost cost = Next();
    return unit && unit->Level() + m_AddLevel < unit->LevelMax() && GameUser::m_Money >= cost.money &&
           m_UseMoney + cost.money <= std::numeric_limits<int32_t>::max() &&  // what the request carries
           std::ranges::all_of(cost.items,
                               [&](auto& item) { return item.first < 1 || Held(item.first) >= item.second; });
}

void SoulBoardLevelUp::Add() {
    const Cost cost = Next();
    for (auto& [id, count] : cost.items)
        if (id > 0) m_UseItemFixNumDic[id] += count;
    GameUser::m_Money -= cost.money;
    m_UseMoney += cost.money;
    ++m_AddLevel;
}

void SoulBoardLevelUp::GiveBack() {
    GameUser::m_Money += m_UseMoney;
    Accepted();
}
void SoulBoardLevelUp::Accepted() {
    m_UseMoney = 0, m_AddLevel = 0;
    m_UseItemFixNumDic.clear();
}
