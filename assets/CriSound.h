#pragma once
#include "assets/SoundTypes.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/SoundSheet.h"

// What the sound manager needs of the engine's mixer: players for cues, for whole files and for single effects.
class CriSound : public Object {
public:
    using Sheet = std::shared_ptr<SoundSheet>;
    ~CriSound() override { SetRelease(); }
    void SetRelease();  // ends everything

    static std::string GetBgmFileName(int32_t bgm_no);  // without extension; empty for what is no music

    Sheet LoadAcbFile(const std::string& acb, const std::string& awb) const { return SoundSheet::Load(acb, awb); }
    SoundId PlayAcbSound(const Sheet& sheet, const std::string& cue_name, float volume, bool loop);
    void SetAcbVolume(const Sheet& sheet, SoundId playback, const std::string& cue_name, float volume);
    static void StopAcbSePlayback(SoundId playback) { SoundMixer::Stop(playback); }
    void StopAcbSe();

    SoundDataPtr LoadHcaBgm(const std::string& path) const { return SoundData::Load(path); }
    SoundId PreloadHca(const SoundDataPtr& player, bool loop = false, float vol = 1);  // ready, but silent
    static void PlayHca(SoundId playback) { SoundMixer::SetPaused(playback, false); }
    static void StopHca(SoundId playback) { SoundMixer::SetPaused(playback, true); }  // it stays where it is
    static void SetHcaVolume(SoundId playback, float vol) { SoundMixer::SetVolume(playback, vol); }
    static void UnloadHca(SoundId playback) { SoundMixer::Stop(playback); }

    // Single files by number: music, and the small effects outside the sheets.
    void PlayBgm(int32_t bgm_no, float vol = 1);
    void StopBgm();
    void SetBgmVolume(float vol);
    bool ChkBgmPlay() const;
    void PlaySe(int32_t se_no, float vol = 1);
    void StopSe();

private:
    static void Stop(std::vector<SoundId>& playbacks);
    static SoundId Start(std::vector<SoundId>& playbacks, const SoundDataPtr& sound, float volume, bool loop);
    std::vector<SoundId> m_PlayerBgm, m_PlayerSe, m_PlayerSePack;  // what sounds through each
};
