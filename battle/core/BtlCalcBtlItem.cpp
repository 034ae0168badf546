// Battle items and treasure chests: what a wave's enemies carry, and the two item slots of the player's side.
#include "battle/core/BtlCalcBattleMain.h"

void BtlCalcSetting::SetWaveBtlItemGroupId(int32_t waveIndex, int32_t groupNo) {
    if (waveIndex >= 0 && waveIndex < WAVE_NUM) m_BtlItemList[waveIndex][eBtlItemListItem::GROUP_NO] = groupNo;
}

void BtlCalcSetting::InitBtlItem() {
    for (auto& row : m_BtlItemList) row[eBtlItemListItem::SKILL_ID] = -1;
    if (m_CalcMain->m_BattleSkipFg || m_CalcMain->ChkBtlReplay() ||
        m_CalcMain->IsBattleKind({eBattleKind::GVG, eBattleKind::PvP, eBattleKind::SCOUT_ARENA}))
        return;
    if (m_CalcMain->m_View.ChkTutoPlay()) {
        if (m_CalcMain->m_View.ChkPlayId(BtlCalcCore::eTutoId::STEP_TUTO_FLAG002)) {
            auto& row = m_BtlItemList[0];
            row[eBtlItemListItem::SKILL_ID] = m_CalcMain->GetBtlOtherDataList(BtlOtherData::TUTO_B_DROP_ITEM_SKILL_ID);
            row[eBtlItemListItem::SKILL_LEVEL] = 1;
            row[eBtlItemListItem::UNIT_POS] = 0;
        }
        return;
    }
    const auto& groups = m_CalcMain->m_Rules.m_BtlItemGroupList;
    for (int32_t wave = 0; wave < m_WaveMax; wave++) {
        int32_t group = m_BtlItemList[wave][eBtlItemListItem::GROUP_NO];
        if (group <= 0) continue;
        int32_t total = 0;
        for (const auto& row : groups)
            if (row[eBtlItemGroupItem::GROUP_ID] == group) AddCount(total, row[eBtlItemGroupItem::DROP_PER]);
        int32_t r = m_BattleMain->GetRandRange(0, std::max(total, 100));
        const std::array<int32_t, 4>* drawn = nullptr;
        for (const auto& row : groups)
            if (row[eBtlItemGroupItem::GROUP_ID] == group && !drawn) {
                AddCount(r, -row[eBtlItemGroupItem::DROP_PER]);
                if (r <= 0) drawn = &row;
            }
        if (!drawn) continue;

        std::vector<int32_t> carriers;
        const auto& units = m_BattleMain->m_TeamMain[eTeamNo::ENEMY]->m_UnitData[wave];
        for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
            bool chest = std::any_of(m_DropItemList.begin(), m_DropItemList.end(),
                                     [&](auto& item) { return item.m_WaveNo == wave + 1 && item.m_UnitNo == pos; });
            if (!units[pos]->IsEmpty() && units[pos]->m_Chara && !chest) carriers.push_back(pos);
        }
        if (carriers.empty()) continue;
        int32_t k = m_BattleMain->GetRandRange(0, static_cast<int32_t>(carriers.size()) - 1);
        m_BtlItemList[wave] = {group, (*drawn)[eBtlItemGroupItem::SKILL_ID], (*drawn)[eBtlItemGroupItem::SKILL_LEVEL],
                               carriers[k]};
    }
}

int32_t BtlCalcSetting::ChkWaveBtlItem(int32_t waveNo, int32_t unitPos, int32_t& level) const {
    level = 1;
    if (waveNo < 1 || waveNo > WAVE_NUM) return -1;
    const auto& row = m_BtlItemList[waveNo - 1];
    if (row[eBtlItemListItem::UNIT_POS] != unitPos) return -1;
    level = row[eBtlItemListItem::SKILL_LEVEL];
    return row[eBtlItemListItem::SKILL_ID];
}

int32_t BtlCalcSetting::ChkWaveDropItem(int32_t waveNo, int32_t unitPos) const {
    for (const auto& item : m_DropItemList) {
        if (item.m_WaveNo != waveNo || item.m_UnitNo != unitPos) continue;
        for (int32_t color = 0; color < eDropItemColor::NUM; color++)
            if (item.m_ItemNum[color] > 0) return color;
        break;
    }
    return eDropItemColor::NONE;
}

int32_t BtlCalcTeamMain::SetBtlItemSkillReq(int32_t actionType) {
    for (int32_t pos = 0; pos < UNIT_NUM; pos++)
        if (m_UnitMain[pos]->m_UnitAliveFg)
            return m_BattleMain->SetActionReq(m_TeamNo, pos, actionType, -1, false) ? pos : -1;
    return -1;
}

void BtlCalcTeamMain::SetBtlItemSkillId(int32_t skillId, int32_t level, int32_t type, int32_t dropUnitPos) {
    if (!m_BtlItemSkillFg) m_BtlItemSkillList[type] = {skillId, level, dropUnitPos};
}

int32_t BtlCalcTeamMain::GetBtlItemSkillId(int32_t& skillId, int32_t& level, int32_t type) const {
    const auto& slot = m_BtlItemSkillList[type];
    skillId = slot[eBtlItemItem::SKILL_ID];
    level = slot[eBtlItemItem::SKILL_LEVEL];
    return slot[eBtlItemItem::DROP_UNIT_POS];
}

void BtlCalcTeamMain::SetBtlItemFromFieldToStock() {
    auto &field = m_BtlItemSkillList[eBtlItemType::FIELD], &stock = m_BtlItemSkillList[eBtlItemType::STOCK];
    if (field[eBtlItemItem::SKILL_ID] < 0) return;
    stock = field;
    field = {-1, 1, -1};
}
