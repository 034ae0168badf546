#pragma once
#include "assets/SoundTypes.h"
#include "engine/base/Base.h"

class BtlCalcBattleMain;

// Music, sounds and the units' voices in a fight, each only while its volume is not 0.
class BtlSound : public Object {
public:
    explicit BtlSound(BtlCalcBattleMain& battleMain) : m_BattleMain(battleMain) {}

    void SetPlayBgm(eBgm bgm);
    void SetPlayBgm(const std::string& file);
    void SetStopBgm();
    void SetBgmFadeout(float sec);
    void SetPlaySe(int32_t se, float rag = 0);  // eSeBattle; after seconds of the fight
    void SetPlaySeQueName(const std::string& name, float rag);
    int32_t SetPlaySeLoop(int32_t se, float rag = 0);  // by what it is stopped, or -1
    void SetStopSeLoop(int32_t buffer);

    bool ContCriVoiceDownload(int32_t /*frames*/) {
        NotBuilt("BtlSound::ContCriVoiceDownload");
        return true;
    }
    void ContLoadPlayerVoiceData(int32_t /*teamNo*/) { NotBuilt("BtlSound::ContLoadPlayerVoiceData"); }
    void ContUnloadPlayerVoiceData(int32_t /*teamNo*/) { NotBuilt("BtlSound::ContUnloadPlayerVoiceData"); }
    void SetPlayVoice(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*eVoice*/) {
        NotBuilt("BtlSound::SetPlayVoice");
    }

    BtlCalcBattleMain& m_BattleMain;
};
