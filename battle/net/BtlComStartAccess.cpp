#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/net/BtlComAccess.h"
#include "battle/scene/SceneBtl.h"
#include "battle/unit/BtlCalcUnitDataUtil.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "net/LegionComBase.h"
#include "net/commands/Quest.h"

namespace {
using Start = NetQuestStartQuestBattle;
using Int = GameBattle::eQuestInt;
using Long = GameBattle::eQuestLong;

// A wave or a place that no battle has is left out.
void SetWave(BtlCalcMain& calc, int32_t i, const Start::sCpuCorpsList& wave) {
    auto& battle = *calc.m_BattleMain;
    if (wave.battleFieldNo >= 1) calc.m_WaveBgTexNo[i] = wave.battleFieldNo;
    calc.m_WaveBgEffectName[i] = wave.bgEffect;
    calc.m_EventScriptName[i] = wave.beforeDramaId;
    calc.m_WaveCaptionNo[i] = ParseInt(wave.afterDramaId, -1);
    calc.m_WaveBgmNo[i] = wave.bgmId;
    battle.m_Setting->SetWaveBtlItemGroupId(i, wave.dropItemGroupId);
    battle.m_WinCondList.push_back({wave.winCond, wave.winCondNum});
    calc.m_WaveEnemyBaseLavel[i] = wave.baseLv;
    calc.m_WaveEnemyBossLavel[i] = wave.bossLv;
    for (const auto& unit : wave.cpuUnitList) {
        int32_t pos = unit.unitNo - 1;
        if (pos < 0 || pos >= BtlCalcDefine::UNIT_NUM) continue;
        auto& slot = *battle.m_TeamMain[eTeamNo::ENEMY]->m_UnitData[i][pos];
        slot.SetServerUnitNo(unit.unitNo);
        slot.SetUnitData(eCharaMasterType::ENEMY, -1, unit.mCharaId, unit.level, 0, 0, unit.hpCorrection, -1,
                         unit.charaName, 0);
        if (unit.bossFlg) slot.SetUnitBossFg(battle.m_EnemyBossUnitPosFg[i][pos] = true);
        slot.SetUnitSpineId(unit.spineId);
    }
}

void SetQuestParam(BtlCalcMain& calc, const Start::DecodeData& reply) {
    auto& battle = *calc.m_BattleMain;
    auto& setting = *battle.m_Setting;
    for (auto& team : battle.m_TeamMain)
        for (auto& row : team->m_UnitData)
            for (auto& slot : row) slot->SetClear();
    int32_t waves = std::min(static_cast<int32_t>(reply.cpuCorpsList.size()), BtlCalcMain::WAVE_NUM);
    battle.m_WinCondList.clear();
    for (int32_t i = 0; i < waves; i++) SetWave(calc, i, reply.cpuCorpsList[i]);
    int32_t pos = 0;
    for (int64_t card : {reply.userCharaId1, reply.userCharaId2, reply.userCharaId3, reply.userCharaId4})
        BtlCalcUnitDataUtil::SetUnitData(&calc, eTeamNo::PLAYER, pos++, card, 0, 0);
    battle.m_TeamMain[eTeamNo::PLAYER]->m_FriendUnitPosNo = -1;
    setting.InitWaveData(waves, 1);
    setting.m_LimitSec = static_cast<float>(reply.limitTime);
    setting.InitBtlItem();
    setting.InitWaveResult();
    setting.SetQuestName(reply.folderName, reply.questName);
    NotBuilt("helpers, chests and missions of a quest");
}
}  // namespace

Ptr<GameNetStepBase> BtlComStartAccess::CreateAccess() {
    Start::Keys keys;
    keys.userQuestId = GameBattle::m_QuestListLong[Long::USER_QUEST_ID];
    keys.corpsNo = static_cast<int16_t>(GameBattle::m_QuestListInt[Int::CORPS_NO]);
    keys.cost = GameBattle::GetQuestParam(false).m_QuestCost;
    return New<Access<Start>>(keys, [](Start& command) {
        if (auto* calc = SceneBtl::CalcMain()) SetQuestParam(*calc, command.data);
        GameUser::SetCommonParamAccess(command.data.commonList);
    });
}
bool BtlComStartAccess::TakeStatus(int32_t) { return false; }
