#pragma once
#include <array>

#include "assets/CriFiles.h"
#include "assets/SoundTypes.h"
#include "engine/base/Base.h"

class BtlCalcBattleMain;
class BtlCalcUnitData;
class GameSound;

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
    void ContUnloadSeData();  // at the fight's end: nothing goes on sounding

    // Voices: fetched before the fight, loaded wave by wave; a unit lets its last words end before it speaks again.
    bool ContCriVoiceDownload(int32_t frames);  // each frame, with the number of frames before; true when it is done
    void ContLoadPlayerVoiceData(int32_t teamNo);
    void ContUnloadPlayerVoiceData(int32_t teamNo);
    void SetPlayVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType);
    static std::string GetOverrideVoiceName(int32_t spineNo);  // of enemies that share a voice; else empty

    static constexpr int32_t VOICE_NUM = 15, OVERRIDE_VOICE_NUM = 11;
    std::array<std::string, VOICE_NUM> m_VoiceFileList;  // by place in the sound service; empty: free
    std::array<std::array<int32_t, 5>, 2> m_LastVoiceType = {{{-1, -1, -1, -1, -1}, {-1, -1, -1, -1, -1}}};
    BtlCalcBattleMain& m_BattleMain;

private:
    BtlCalcUnitData* UnitData(int32_t teamNo, int32_t unitPos) const;
    void UnloadUnused(GameSound& sound, int32_t place);  // unless a unit speaks with it
    CriFiles m_VoiceFiles;
};
