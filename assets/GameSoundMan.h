#pragma once
#include "assets/CriSound.h"
#include "engine/scene/Component.h"

// Holds the loaded cue sheets and pieces of music and drives their playbacks. Callers keep small handles; what they ask
// for is done in the next frame, or as soon as the files are there.
class GameSoundMan : public Component, public GameSoundManTypes {
public:
    ENUM(MODE, WAIT, IDLE);
    ENUM(ResSeStatus, DOWNLOAD, DOWNLOAD_ACB_WAIT, DOWNLOAD_AWB_WAIT, LOAD, READY);
    ENUM(PlayStatus, WAIT, PLAY, REQ_STOP);
    ENUM(ResBgmStatus, DOWNLOAD, WAIT, READY, ERROR);
    static constexpr int32_t SoundIDNone = 0, SoundIDStart = 1;

    static GameSoundMan* Instance() { return m_Instance; }
    void Awake() override;
    void Update() override;
    void OnDestroy() override;

    // --- Cue sheets. A sheet is loaded once for each category; one release ends it for everybody.
    bool IsLoadSound(const std::string& sound_pack_name, SoundCategory category) const;
    SePack LoadSound(const std::string& sound_pack_name, SoundCategory category, bool none_awb = false);
    bool IsReadySound(SePack se_pack) const;  // also when there is no such pack
    void UnloadSound(SePack se_pack);
    void UnloadSound(SoundCategory category);
    void UnloadSoundAll();
    // A cue that loops already gets the new volume only.
    SePlay PlaySound(SePack se_pack, const std::string& cuename, float volume, bool loop);
    SePlay PlaySound(SePack se_pack, int32_t cueid, float volume, bool loop);
    void SetSoundVolume(SePlay se_play, float volume);
    void StopSound(SePlay se_play);
    bool SoundIsEnable(SePlay se_play) const;  // waits, plays or stops
    bool IsExistCue(SePack se_pack, const std::string& cue_name) const;
    const std::vector<SoundSheet::Cue>* GetCueInfo(SePack se_pack) const;
    static SePlay SoundIdNone() { return {}; }
    void StopSe();
    void StopAcbSe();

    // --- Music
    BgmPlay LoadBGM(const std::string& bgm_name, SoundCategory category);
    BgmPlay LoadBGM(eBgm bgm_type, SoundCategory category) { return LoadBGM(GetBgmFilename(bgm_type), category); }
    static std::string GetBgmFilename(eBgm bgm_type) { return CriSound::GetBgmFileName(bgm_type); }
    bool IsLoadBgm(BgmPlay bgm_play) const { return Find(bgm_play); }
    void PlayBGM(BgmPlay bgm_play);
    void StopBGM(BgmPlay bgm_play);  // it stays where it is
    void SetVolumeBGM(BgmPlay bgm_play, float volume);
    bool IsReadyBgm(BgmPlay bgm_play) const;  // also when there is no such piece, or it cannot be had
    bool ChkBgmPlay(BgmPlay bgm_play) const;
    void UnloadBgm(BgmPlay bgm_play);
    void UnloadBgm(SoundCategory category);
    void UnloadBgmAll();

private:
    struct SePlayData {
        PlayStatus status = PlayStatus::WAIT;
        SePlay id;
        std::string cuename;
        int32_t cueid = -1;  // -1: by name
        bool loop = false;
        float set_volume = 1, play_volume = -1;
        SoundId playback = 0;
    };
    struct SePackData {
        ResSeStatus status = ResSeStatus::DOWNLOAD;
        SePack id;
        std::string cue_sheet;
        bool none_awb = false;
        int32_t download_acb = -1, download_awb = -1;  // -1: not asked for
        int32_t PlayIDCount = SoundIDStart;
        std::shared_ptr<SoundSheet> sheet;
        std::vector<SePlayData> soundplay_list;
    };
    struct BgmData {
        ResBgmStatus status = ResBgmStatus::DOWNLOAD;
        BgmPlay id;
        std::string bgm_filename;
        float set_volume = 0, play_volume = -1;
        bool play = false, is_play = false, loop = true;
        int32_t download_hca = -1;
        SoundDataPtr player;
        SoundId playback = 0;
    };

    void Step(SePackData& pack);
    void Step(BgmData& bgm);
    bool StepPlay(SePackData& pack, SePlayData& play);  // false: it is over
    void Release(SePackData& pack);
    void Release(BgmData& bgm);
    SePlay AddPlay(SePack se_pack, SePlayData play);
    const SePackData* Find(SePack se_pack) const;
    const BgmData* Find(BgmPlay bgm_play) const;
    const SePlayData* Find(SePlay se_play) const;
    template <class T>
    auto* Edit(T id) {
        auto* found = Find(id);
        return const_cast<std::remove_const_t<std::remove_pointer_t<decltype(found)>>*>(found);
    }

    static inline Ref<GameSoundMan> m_Instance;
    Ptr<CriSound> m_CriSound;
    std::vector<BgmData> bgm_data_list;
    std::vector<SePackData> se_pack_data_list;
    int32_t BgmDataIDCount = SoundIDStart, SeDataIDCount = SoundIDStart;
    MODE m_Mode = MODE::WAIT;
};
