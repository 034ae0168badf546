#pragma once
#include <map>

#include "engine/sound/SoundMixer.h"
#include "framework/sys/Singleton.h"

// Plays music and effects by number, without cue sheets. Volumes of the groups "BGM" and "SE" are in decibels.
class SoundController : public SingletonBehaviour<SoundController> {
public:
    static constexpr const char *EXPOSENAME_BGM = "BGM", *EXPOSENAME_SE = "SE";
    int32_t maxSeChannels = 4, maxLoopSeChannels = 8;
    std::vector<SoundDataPtr> bgmClips, seClips;

    static void SetMixerVolume(const std::string& name, float volume);
    static float GetMixerVolume(const std::string& name);
    static void SetMixerDecibel(const std::string& name, float decibel);
    static float GetMixerDecibel(const std::string& name);
    static void SetBgmMixerDecibel(float decibel, const std::string& name = EXPOSENAME_BGM) {
        SetMixerDecibel(name, decibel);
    }
    static float GetBgmMixerDecibel(const std::string& name = EXPOSENAME_BGM) { return GetMixerDecibel(name); }
    static void SetBgmMixerVolume(float volume, const std::string& name = EXPOSENAME_BGM) {
        SetMixerVolume(name, volume);
    }
    static float GetBgmMixerVolume(const std::string& name = EXPOSENAME_BGM) { return GetMixerVolume(name); }

    static void SetupBgmClip(int32_t bgmId, SoundDataPtr clip);
    static void SetupSeClip(int32_t seId, SoundDataPtr clip);
    static int32_t bgmClipCount();
    static int32_t seClipCount();

    static void PlayBgm(int32_t bgmId, float volume = 1, bool loop = true);
    static void StopBgm();
    static bool IsBgmPlaying();
    static void PauseBgm(bool paused);
    static void Pause(bool paused) { PauseBgm(paused); }
    static void PlaySe(int32_t seId, float volume = 1,
                       int32_t channel = -1);  // the volume counts without a channel only
    static void PlayLoopSe(int32_t seId, float volume, int32_t channel);
    static void StopLoopSe(int32_t channel);
    static void StopAllSe();
    static void StopAll() { StopBgm(), StopAllSe(); }

    void Awake() override;

private:
    struct Source {
        SoundId id = 0;
        float volume = 1;
        const char* group = EXPOSENAME_SE;
    };
    void Start(Source& source, const std::vector<SoundDataPtr>& clips, int32_t clip, float volume, bool loop);
    static void Stop(Source& source);
    template <class F>
    void ForAll(F visit);
    float Gain(const char* group) const;

    Source mBgmSource{0, 1, EXPOSENAME_BGM};
    std::vector<Source> mDefaultSeSources;  // what plays over each other on the default source
    std::vector<Source> mSeSourceList, mLoopSeSourceList;
    std::map<std::string, float> m_Decibel{{EXPOSENAME_BGM, 0}, {EXPOSENAME_SE, 0}};
};
