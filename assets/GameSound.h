/*
 * Declares the one object through which music, effects and voices are started, stopped and
 * stepped. Loaded banks sit in m_SePack under their AcbType, and effects are asked for by bank and
 * cue. Battle sounds have a table of requests besides their table of loops, while system and event
 * loops go through one pair of helpers that work on spans. Music keeps a current and a next piece,
 * each with its volume, so that a change can outlast the call that asked for it.
 */
#pragma once
#include <array>
#include <map>
#include <span>

#include "assets/SoundTypes.h"
#include "assets/SpineSoundSetting.h"
#include "engine/sound/SoundSheet.h"

class AssetBundleHandle;
struct GameSoundTypes : GameSoundManTypes {
    ENUM(AcbType, SYS, BTL, TALK, AMB, VORN_LOGO, EVENT, NUM);
    ENUM(eStepLoad, INIT_START, LOAD_SPINE_SOUND, LOAD_SPINE_SOUND_WAIT, FINISH, NUM);
    struct VoiceData {
        // Both start at -1, so an untouched slot does not match the id 0 that the voice calls take
        // by default.
        int32_t m_Id = -1, m_CheckId = -1;
        SePack m_SePack;
        SePlay m_SePlay;
    };
    // The defaults are those of PlaySeBattle. m_QueName matters when m_SeNo is QUE_NAME_SE_NO,
    // since the number then names no cue.
    struct BattleSeRequest {
        float m_Vol = 1, m_Rag = 0;
        int32_t m_SeNo = -1, m_RandMax = 1, m_ListNo = -1;  // m_SeNo: a cue's id, QUE_NAME_SE_NO, or -1 = free
        bool m_LoopFg = false;
        std::string m_QueName;
    };
    // Battle, system and event loops share this type but not the meaning of m_ListNo: 0 is a free
    // slot for the last two and a taken one for battle, so a test for free slots must not be
    // carried over.
    struct BattleSeLoopData {
        SePlay m_SePlay;
        int32_t m_ListNo;  // battle: -1 = free; others: 0 = free, 1 = used
    };
};

// Music, sounds and voices by number or name; volumes are fractions of a sound's own level. A sound whose bank is still
// loading waits for it.
class GameSound : public Object, public GameSoundTypes {
public:
    static constexpr float BGM_FADEOUT_SEC = 0.3f, MASTER_BGM_VOLUME = 0.5f;
    // QUE_NAME_SE_NO has to stay clear of real cue ids, or that cue would be taken for a request
    // by name; the highest id in BtlSeCmn is 145.
    static constexpr int32_t BATTLE_SE_REQ_MAX = 16, BATTLE_SAME_SE_REQ_MAX = 1, BATTLE_SE_DATA_MAX = 32,
                             SYS_SE_LOOP_MAX = 8, EVENT_SE_LOOP_MAX = 8, VOICE_MAX = 15, QUE_NAME_SE_NO = 999999;

    GameSound();
    static GameSound* Create();
    static GameSound* Instance() { return m_Instance; }
    void InitStart();
    bool ContLoadMain();
    void ContUpdate();
    void SetRelease();

    // --- Music. An empty name is silence; a change fades the old piece out first.
    void PlayBgm(const std::string& bgm_name, float vol = 1);
    void PlayBgm(eBgm bgm_no, float vol = 1);
    void PlayBgmHome(float vol = 1);
    void StopBgm();
    void StopBgmFadeout(float sec);
    bool ChkBgmFadeout() const;
    void BgmPause(bool pause);
    // Stores the wanted rate and nothing else; the rate in effect is a separate field,
    // m_DuckingRate.
    void SetDuckingRate(float rate) { m_DuckingRateReq = rate; }
    // Refers to the member itself, so the text changes with the music; copy it to compare before
    // and after.
    const std::string& NowBGM() const { return m_BgmPlay; }
    PROPERTY(float, BattleSpeed, m_BattleSpeed)

    // --- Banks
    void LoadAcb(AcbType acb_type, SoundCategory sound_category, bool none_awb = false);
    void UnloadAcb(AcbType acb_type);
    bool IsReadyAcb(AcbType acb_type) const;
    const std::vector<SoundSheet::Cue>* GetCueInfo(AcbType acb_type) const;  // none while it is not loaded
    void LoadSeDataBattle();
    // Empty on purpose of pairing with LoadSeDataBattle: the battle bank is still there
    // afterwards. UnloadAcb is the call that takes a bank by type.
    void UnloadSeDataBattle() {}
    void LoadSeDataTalk();
    void UnloadSeDataTalk();

    // --- Sounds. What starts a loop answers by what it is stopped.
    void PlaySeSys(eSeSys se_no, float vol = 1);
    void PlaySeSys(const std::string& quename, float vol = 1);
    void PlaySeSysQueName(const std::string& quename, float vol = 1);
    // The number belongs to StopSeSysLoop alone. System, event and battle loops have tables of
    // their own, so the same number means another sound in each.
    int32_t PlaySeSysLoop(eSeSys se_no, float vol = 1);
    void StopSeSysLoop(int32_t buf_no);
    void PlaySeEvent(eSeEvent se_no, float vol = 1);
    void PlaySeEvent(const std::string& quename, float vol = 1);
    int32_t PlaySeEventLoop(eSeEvent se_no, float vol = 1);
    void StopSeEventLoop(int32_t buf_no);
    int32_t PlaySeBattle(eSeBattle se_no, bool loop = false, int32_t rand_max = 1, float vol = 1, float rag = 0);
    int32_t PlaySeBattle(const std::string& quename, bool loop = false, int32_t rand_max = 1, float vol = 1,
                         float rag = 0);
    int32_t PlaySeBattleQueName(const std::string& name, bool loop = false, int32_t rand_max = 1, float vol = 1,
                                float rag = 0);
    void PlaySeTalk(int32_t se_no, AcbType type = AcbType::TALK, float vol = 1);
    void StopLoopSeAmb();
    void PlaySe(AcbType acb_type, const std::string& quename, float vol = 1);
    // The caller has to keep the returned playback, as StopSeLoop takes that and not a slot
    // number.
    SePlay PlaySeLoop(AcbType acb_type, const std::string& quename, float vol = 1);
    void StopSeLoop(SePlay se_play);
    float CalcOptionVolume(float vol) const;
    // Returns nothing by number; a caller that needs the playback has to go by name.
    void PlayAcbSe(AcbType acb_type, int32_t se_no, float vol = 1);
    SePlay PlayAcbSe(AcbType acb_type, const std::string& cuename, float vol = 1);
    SePlay PlayAcbSeLoop(AcbType acb_type, int32_t se_no, float vol = 1);
    SePlay PlayAcbSeLoop(AcbType acb_type, const std::string& cuename, float vol = 1);
    void PlayAcbSeWithOption(AcbType acb_type, int32_t se_no);
    void PlayAcbSeWithOption(AcbType acb_type, const std::string& cuename);
    void StopAcbSe();
    void StopSe();
    void StopLoopSeBattle(int32_t buf_no);
    void StopLoopSeBattleAll();
    int32_t GetSeBattleNoFromBtlSeCmnNo(int32_t se_no) const;
    void PlaySpineSound(const std::string& name);
    int32_t PlaySpineSoundLoop(const std::string& name);
    void SetSpineSoundSetting(std::shared_ptr<const SpineSoundSetting> setting);

    // --- Voices: a file in a slot under an id of the caller's choice.
    bool LoadVoice(const std::string& filename, int32_t id = 0);
    void UnloadVoiceFile(int32_t id = 0);
    void UnloadAllVoiceFile();
    void PlayVoice(eVoice voiceType, int32_t id = 0, float vol = 1, int32_t check_id = -1);
    void PlayVoice(const std::string& cueName, int32_t id = 0, float vol = 1);
    void PlayVoiceZoverad(eVoice voiceType, int32_t id = 0, float vol = 1);
    void PlayVoiceSecretary(eSysVoice voiceType, int32_t id = 0, float vol = 1);
    bool ChkVoicePlay(eVoice voiceType, int32_t id = 0, int32_t check_id = -1) const;
    bool IsEnableVoice(int32_t id = 0) const;
    void StopVoice(int32_t id = 0);
    void StopAllVoice();
    VoiceData* GetVoice(int32_t id = 0);

    float m_DuckingRateReq = 1;

private:
    static inline Ptr<GameSound> m_Instance;
    // One template for cues given by number and by name. Its body is not in the class, so it can
    // be instantiated only where the definition is visible.
    template <class Cue>
    SePlay Play(AcbType acb_type, const Cue& cue, float vol, bool loop);
    void UpdateBgm();
    void UpdateBattleSe();
    void StepBgmFadeout();
    void SetBgmStart(const std::string& name, float vol);
    void SetBgmVolume(float rate);
    void ReleaseBgm();
    int32_t AddBattleSe(BattleSeRequest request);
    // A span lets one body serve tables of different lengths. The slots given to StopLoop must be
    // the same table, or buf_no points at an unrelated loop.
    int32_t PlayLoop(std::span<BattleSeLoopData> slots, AcbType acb_type, int32_t cue, float vol);
    void StopLoop(std::span<BattleSeLoopData> slots, int32_t buf_no);
    bool IsShared(const VoiceData& voice) const;
    void FreeVoice(VoiceData& voice);
    void SetVoice(const std::string& cueName, int32_t id, float vol, int32_t check_id);

    std::array<BattleSeRequest, BATTLE_SE_REQ_MAX> m_BattleSeRequest;
    std::array<BattleSeLoopData, BATTLE_SE_DATA_MAX> m_BattleSeLoopData;
    // The braces set m_ListNo to 0, which is what marks these slots free. Battle slots need -1
    // instead, which zeroing cannot give.
    std::array<BattleSeLoopData, SYS_SE_LOOP_MAX> m_SysSeLoopPlayback{};
    std::array<BattleSeLoopData, EVENT_SE_LOOP_MAX> m_EventSeLoopPlayback{};
    std::array<VoiceData, VOICE_MAX> m_VoiceData;
    std::shared_ptr<const SpineSoundSetting> m_SpineSoundSetting;
    Ptr<AssetBundleHandle> m_SpineSoundBundle;
    SePlay m_AmbLoopPlayback;
    std::string m_BgmPlay, m_BgmNext, m_BgmPlayName;
    eStepLoad m_StepLoad = eStepLoad::INIT_START;
    float m_BgmVolNow = 1, m_BgmVolNext = 1, m_BgmVolRequest = 1, m_DuckingRate = 1, m_BattleSpeed = 1,
          m_BgmFadeOutRest = 0;  // seconds
    int32_t m_BgmVolumeMaster = 0, m_BattleListNo = -1;
    // A const method has to look up with find or at: operator[] is not const and would add an
    // empty pack for a missing bank.
    std::map<AcbType, SePack> m_SePack;
    BgmPlay m_BgmPlayId;
};
