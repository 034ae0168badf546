#include "battle/effect/BtlSound.h"

#include "assets/GameSound.h"
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/core/BtlCalcUnitData.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"

namespace {
GameSound* Music() { return GameOption::VolBgm() != 0 ? GameSound::Instance() : nullptr; }
GameSound* Sounds() { return GameOption::VolSe() != 0 ? GameSound::Instance() : nullptr; }
GameSound* Voices() { return GameOption::VolVoice() != 0 ? GameSound::Instance() : nullptr; }

std::string VoiceFile(const BtlCalcUnitData& unit) {
    const auto* person = unit.Chara() ? unit.Chara()->GetPerson() : nullptr;
    return person ? person->GetVoiceFileName() : "";
}
}  // namespace

void BtlSound::SetPlayBgm(eBgm bgm) {
    if (auto* sound = Music()) sound->PlayBgm(bgm);
}
void BtlSound::SetPlayBgm(const std::string& file) {
    if (auto* sound = Music()) sound->PlayBgm(file);
}
void BtlSound::SetStopBgm() {
    if (auto* sound = Music()) sound->StopBgm();
}
void BtlSound::SetBgmFadeout(float sec) {
    if (auto* sound = Music()) sound->StopBgmFadeout(sec);
}
void BtlSound::SetPlaySe(int32_t se, float rag) {
    if (auto* sound = Sounds()) sound->PlaySeBattle(static_cast<eSeBattle>(se), false, 1, 1, rag);
}
void BtlSound::SetPlaySeQueName(const std::string& name, float rag) {
    if (auto* sound = Sounds()) sound->PlaySeBattleQueName(name, false, 1, 1, rag);
}
int32_t BtlSound::SetPlaySeLoop(int32_t se, float rag) {
    auto* sound = Sounds();
    return sound ? sound->PlaySeBattle(static_cast<eSeBattle>(se), true, 1, 1, rag) : -1;
}
void BtlSound::SetStopSeLoop(int32_t buffer) {
    if (auto* sound = Sounds()) sound->StopLoopSeBattle(buffer);
}
void BtlSound::ContUnloadSeData() {
    auto* sound = GameSound::Instance();
    if (!sound) return;
    sound->StopLoopSeBattleAll();
    sound->UnloadSeDataBattle();
}

// --- Voices

BtlCalcUnitData* BtlSound::UnitData(int32_t teamNo, int32_t unitPos) const {
    return m_BattleMain.Unit(teamNo, unitPos).m_UnitData;
}

bool BtlSound::ContCriVoiceDownload(int32_t frames) {
    auto* sound = Voices();
    if (!sound) return true;
    if (frames == 0) {
        for (auto& team : m_BattleMain.m_TeamMain)
            for (auto& wave : team->m_UnitData)
                for (auto& unit : wave)
                    if (std::string file = unit ? VoiceFile(*unit) : ""; !file.empty())
                        m_VoiceFiles.Fetch(file + ".awb");
        return false;
    }
    return m_VoiceFiles.State() != CriFiles::eState::LOADING;  // who has no voice is silent
}

void BtlSound::ContLoadPlayerVoiceData(int32_t teamNo) {
    auto* sound = Voices();
    if (!sound) return;
    for (int32_t pos = 0; pos < 5; pos++) {
        auto* unit = UnitData(teamNo, pos);
        if (!unit) continue;
        std::string file = GetOverrideVoiceName(unit->GetSpineNo());
        if (file.empty()) file = VoiceFile(*unit);
        if (file.empty()) continue;
        auto place = std::ranges::find(m_VoiceFileList, file);
        if (place == m_VoiceFileList.end()) {
            place = std::ranges::find(m_VoiceFileList, "");
            if (place == m_VoiceFileList.end()) {  // those of earlier waves that nobody needs any more
                for (int32_t i = 0; i < VOICE_NUM; i++) UnloadUnused(*sound, i);
                place = std::ranges::find(m_VoiceFileList, "");
            }
            if (place != m_VoiceFileList.end()) {
                *place = file;
                sound->LoadVoice(file, static_cast<int32_t>(place - m_VoiceFileList.begin()));
            }
        }
        unit->m_VoiceBuffNo =
            place == m_VoiceFileList.end() ? -1 : static_cast<int32_t>(place - m_VoiceFileList.begin());
    }
}

void BtlSound::ContUnloadPlayerVoiceData(int32_t teamNo) {
    auto* sound = Voices();
    if (!sound) return;
    for (int32_t pos = 0; pos < 5; pos++) {
        auto* unit = UnitData(teamNo, pos);
        int32_t place = unit ? std::exchange(unit->m_VoiceBuffNo, -1) : -1;
        if (place >= 0) UnloadUnused(*sound, place);
    }
}

void BtlSound::UnloadUnused(GameSound& sound, int32_t place) {
    for (int32_t team : {0, 1})
        for (int32_t pos = 0; pos < 5; pos++)
            if (const auto* unit = UnitData(team, pos); unit && unit->m_VoiceBuffNo == place) return;
    sound.UnloadVoiceFile(place);
    m_VoiceFileList[place].clear();
}

void BtlSound::SetPlayVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType) {
    auto* sound = Voices();
    const auto* unit = UnitData(teamNo, unitPos);
    if (!sound || !unit || unit->m_VoiceBuffNo < 0) return;
    int32_t place = unit->m_VoiceBuffNo, checkId = unitPos + teamNo * 10;
    int32_t& last = m_LastVoiceType[teamNo][unitPos];
    if (last >= 0 && sound->ChkVoicePlay(static_cast<eVoice>(last), place, checkId)) return;
    sound->PlayVoice(static_cast<eVoice>(voiceType), place, 1, checkId);
    last = voiceType;
}

std::string BtlSound::GetOverrideVoiceName(int32_t spineNo) {
    const GameParam::Row row = GameParam::GetEnemyAgonyData(spineNo);
    const int32_t number = row ? row[GameParam::eEnemyAgonyItem::VOICE_ID] : 0;
    return number > 0 && number <= OVERRIDE_VOICE_NUM ? "gv_enemy_" + ToTextPadded(number, 2) : "";
}
