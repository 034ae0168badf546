#pragma once
// A battle's settings and tallies. The start requests fill it; the end requests read it and write back the answer.
#include <array>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcBattleMain;
class BtlCalcCore;
class BtlResultStatus;       // what the server granted, for the result screens
struct BtlTowerEventResult;  // the tower event's answer, likewise

// The treasure chests that one enemy carries.
struct BtlWaveDropItem {
    std::array<int32_t, BtlCalcDefine::eDropItemColor::NUM> m_ItemNum{};
    int32_t m_WaveNo = -1, m_UnitNo = -1;
};

// One of a quest's three missions, as the pause menu shows it.
class BtlCompMissionData {
public:
    int32_t m_ListId = -1, m_MissionId = 0, m_MissionValue = 0;
    bool m_ClearFg = false;  // achieved in an earlier play
    void SetClear() { m_MissionId = m_MissionValue = 0, m_ClearFg = false; }
    void SetMissionId(int32_t id, int32_t value, bool achievedBefore) {
        m_MissionId = id, m_MissionValue = value, m_ClearFg = achievedBefore;
    }
};

class BtlCalcSetting : public BtlCalcDefine {
public:
    ENUM(eBtlItemListItem, GROUP_NO, SKILL_ID, SKILL_LEVEL, UNIT_POS, NUM);

    explicit BtlCalcSetting(BtlCalcBattleMain& battleMain);

    BtlCalcCore* m_CalcMain;
    BtlCalcBattleMain* m_BattleMain;
    std::vector<BtlWaveDropItem> m_DropItemList;
    std::array<BtlCompMissionData, 3> m_CompMissionList;
    std::shared_ptr<BtlResultStatus> m_ResultStatus;
    std::shared_ptr<BtlTowerEventResult> m_TowerEvent;
    std::string m_QuestName1, m_QuestName2;
    std::array<float, WAVE_NUM> m_AggregateWaveSec{};
    float m_PlaySpeedRate = 1, m_WaveStartSec = 0, m_BattleStartSec = 0, m_LimitSec = 270;
    std::array<std::array<int32_t, eBtlItemListItem::NUM>, WAVE_NUM> m_BtlItemList;
    std::array<int64_t, UNIT_NUM> m_AggregateDamage{};
    std::array<int64_t, WAVE_NUM> m_AggregateWaveDamage{};
    std::array<int32_t, WAVE_NUM> m_WaveAliveUnitCount{};
    int32_t m_WaveMax = 3, m_WaveNo = 1;
    int32_t m_GameSpeed = eGameSpeed::NORMAL;
    int32_t m_GuildLevel = 1;
    int32_t m_CirclingEnemyLevel = 0, m_CirclingEnemyHp = 0;
    bool m_ResultPlayerExpUpFg = false, m_ResultKizunaExpUpFg = false, m_ResultFundUpFg = false,
         m_ResultRewardCountUpFg = false, m_ResultRewardRateUpFg = false, m_ResultEventCharaUpFg = false;
    bool enableTraitIcon = false;
    int32_t m_Result = eBattleResult::NONE;
    bool VipPointUpFlg = false, VipPlayerExpUpFlg = false, VipRewardCountUpFlg = false, VipUseStaminaDownFlg = false;

    void InitWaveData(int32_t waveMax, int32_t startWave);
    void SetWaveNo(int32_t wave);
    void SetQuestName(const std::string& name1, const std::string& name2) {
        m_QuestName1 = name1, m_QuestName2 = name2;
    }
    void InitWaveResult();
    void SetAggregateWaveSec(int32_t wave, float sec);
    void SetAggregateDamageAdd(int32_t unitPos, int32_t damage);
    void SetAggregateWaveDamageAdd(int32_t damage);
    void SetWaveAliveUnitCount(int32_t wave, int32_t count);
    void SetDataClear() { m_Result = eBattleResult::NONE; }
    int32_t GetGameSpeedMax() const;
    void SetGameSpeedNext();
    void SetGameSpeedDefault() { m_GameSpeed = eGameSpeed::NORMAL; }

    // Battle items and chests.
    void SetWaveBtlItemGroupId(int32_t waveIndex, int32_t groupNo);
    void InitBtlItem();
    int32_t ChkWaveBtlItem(int32_t waveNo, int32_t unitPos, int32_t& level) const;
    int32_t ChkWaveDropItem(int32_t waveNo, int32_t unitPos) const;
};
