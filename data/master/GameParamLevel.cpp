// GameParam: levels and growth.
#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/PoolSearch.h"

int32_t GameParam::GetPlayerLevelParam(int32_t level, int32_t item) {
    return Cell(m_PlayerLevelList, std::min(level, m_PlayerLevelMax), item, "player level");
}
int32_t GameParam::GetPlayerLevelExp(int32_t level) {
    return level > m_PlayerLevelMax ? 0 : GetPlayerLevelParam(level, ePlayerLevelListItem::EXP);
}

void GameParam::GetPlayerLevelPerFromExp(int32_t& level, float& per, int32_t exp) {
    per = 0;
    for (level = 1; level < m_PlayerLevelMax; ++level) {
        const int32_t start = GetPlayerLevelExp(level), next = GetPlayerLevelExp(level + 1);
        if (next < 1) return;  // the table ends here
        if (start <= exp && exp < next) {
            per = static_cast<float>(static_cast<double>(exp - start) / (next - start));
            return;
        }
    }
    level = std::max(m_PlayerLevelMax, 1);
}
int32_t GameParam::GetPlayerLevelFromExp(int32_t exp) {
    if (exp < 0) return 1;
    int32_t level;
    float per;
    GetPlayerLevelPerFromExp(level, per, exp);
    return std::min(level, m_PlayerLevelMax);
}
float GameParam::GetPlayerLevelPerFromExp(int32_t exp) {
    if (exp < 1) return 1.0f;
    int32_t level;
    float per;
    GetPlayerLevelPerFromExp(level, per, exp);
    return static_cast<float>(std::min(level, m_PlayerLevelMax)) + per;
}

int32_t GameParam::GetUnitLevelMaxParam(int32_t rarity, int32_t limit_break_num) {
    return GetUnitLimitBreakParam(rarity, limit_break_num, eCharaLimitBreakItem::LEVEL_MAX);
}
int32_t GameParam::GetUnitLimitBreakParam(int32_t rarity, int32_t limit, int32_t item) {
    if (rarity >= 0 && rarity < 8 && limit >= 0 && limit < 5 && item >= 0 && item < eCharaLimitBreakItem::NUM)
        return m_UnitLevelMaxList[rarity][limit][item];
    LogOutside("limit break row", rarity * 100 + limit);
    return item == eCharaLimitBreakItem::LEVEL_MAX ? -1 : 0;
}
int32_t GameParam::GetCharaLevelUpParam(int32_t level, int32_t item) {
    return Cell(m_CharaLevelUpParamList, level, item, "character level");
}

int32_t GameParam::GetCharaStrengthData(int32_t list_no, int32_t item) {
    return Cell(m_CharaStrengthDataList, list_no, item, "character strengthening row");
}
int32_t GameParam::GetCharaStrengthDataListNoFromLevel(int32_t pattern, int32_t type, int32_t level) {
    return RowNo(m_CharaStrengthDataList, {{eCharaStrengthListItem::STRENGTH_PATTERN, pattern},
                                           {eCharaStrengthListItem::TYPE, type},
                                           {eCharaStrengthListItem::LEVEL, level}});
}

int32_t GameParam::GetCharaAwakenData(int32_t list_no, int32_t item) {
    return Cell(m_CharaAwakenDataList, list_no, item, "awakening row");
}
int32_t GameParam::GetCharaAwakenDataListNoFromAwakeType(int32_t awakeType, int32_t awakeNum) {
    return RowNo(m_CharaAwakenDataList,
                 {{eCharaAwakenListItem::TYPE, awakeType}, {eCharaAwakenListItem::LEVEL, awakeNum}});
}
int32_t GameParam::GetCharaAwakenDataFromAwakeType(int32_t awakeType, int32_t awakeNum, int32_t item) {
    const int32_t row = GetCharaAwakenDataListNoFromAwakeType(awakeType, awakeNum);
    return row < 0 ? 0 : GetCharaAwakenData(row, item);
}
int32_t GameParam::GetAwakeStrenghtData(int32_t list_no, int32_t item) {
    return Cell(m_AwakeStrDataList, list_no, item, "awakening strength row");
}
int32_t GameParam::GetAwakeStrenghDataFromRarity(int32_t rarity, int32_t awakeNum, int32_t item) {
    Row row =
        FindRow(m_AwakeStrDataList, {{eAwakeStrenghtItem::RARITY, rarity}, {eAwakeStrenghtItem::AWAKE, awakeNum}});
    return row ? row[item] : 0;
}

GameParam::Row GameParam::GetSoulBoardData(int32_t inId) {
    return RowOrFirst(m_SoulBoardDataList,
                      inId >= 0 && inId < GetSoulBoardNum() ? m_SoulBoardDataList[inId].data() : nullptr);
}
int32_t GameParam::GetSoulBoardId(int32_t inUnlockLv, int32_t inPatten) {
    return std::max(0, RowNo(m_SoulBoardDataList,
                             {{eSoulBoardItem::UNLOCK_LEVEL, inUnlockLv}, {eSoulBoardItem::BOARD_PATTEN, inPatten}}));
}
int32_t GameParam::GetSoulBoardNumForUnlockLv(int32_t inUnlockLv, int32_t inPatten) {
    return CountRows(m_SoulBoardDataList,
                     {{eSoulBoardItem::UNLOCK_LEVEL, inUnlockLv}, {eSoulBoardItem::BOARD_PATTEN, inPatten}});
}
int32_t GameParam::GetSoulBoardPanelNum(int32_t inPatten) {
    return CountRows(m_SoulBoardDataList, {{eSoulBoardItem::BOARD_PATTEN, inPatten}});
}
int32_t GameParam::GetSoulBoardPanelNum(int32_t inPatten, int32_t inType) {
    return CountRows(m_SoulBoardDataList,
                     {{eSoulBoardItem::BOARD_PATTEN, inPatten}, {eSoulBoardItem::PANEL_TYPE, inType}});
}
