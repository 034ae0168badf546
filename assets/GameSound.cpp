#include "assets/GameSound.h"

#include "assets/ComAssetBundle.h"
#include "assets/GameSoundData.h"
#include "assets/GameSoundMan.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/player/GameOption.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/scene/ResourceStore.h"

namespace {
using SePlay = GameSoundManTypes::SePlay;

constexpr const char* m_AcbList[] = {"se_sys_cmn", "se_btl_cmn", "se_talk_cmn", "amb", "vorn_logo", "se_event_cmn"};
static_assert(std::size(m_AcbList) == GameSound::AcbType::NUM);

float OptionSe() { return float(GameOption::VolSe()) * 0.01f; }

// What plays a number of a table; none when it is outside.
const GameVolumeData* DataOf(std::span<const GameVolumeData> table, int32_t se_no) {
    return se_no >= 0 && se_no < int32_t(table.size()) ? &table[size_t(se_no)] : nullptr;
}
int32_t NumberOf(std::span<const GameVolumeData> table, const std::string& quename) {
    auto found = std::ranges::find(table, quename, &GameVolumeData::m_Cuename);
    return found == table.end() ? -1 : int32_t(found - table.begin());
}
float VolumeOf(const GameVolumeData& data, float vol) { return float(data.m_Volume / 100) * vol * OptionSe(); }

// The sound manager lives as long as the game; a screen in a test may have none.
template <class F>
auto With(F action) -> decltype(action(*GameSoundMan::Instance())) {
    if (auto* manager = GameSoundMan::Instance()) return action(*manager);
    return decltype(action(*GameSoundMan::Instance()))();
}
}  // namespace

// --- Animation sounds' table

const SpineSoundSetting::SoundData* SpineSoundSetting::Find(const std::string& sound_name) const {
    auto found = std::ranges::find(sound_data_list, sound_name, &SoundData::sound_name);
    return found == sound_data_list.end() ? nullptr : &*found;
}

std::shared_ptr<SpineSoundSetting> SpineSoundSetting::Read(const std::string& name, ByteView bytes) {
    auto setting = std::make_shared<SpineSoundSetting>();
    for (auto& row : ReadAssetList(std::string(bytes.Text()), name))
        if (row.size() >= 3) setting->sound_data_list.push_back({row[0], ParseInt(row[1], -1), row[2]});
    return setting;
}

// --- Life

GameSound::GameSound() { m_BattleSeLoopData.fill({{}, -1}); }

GameSound* GameSound::Create() {
    if (m_Instance) return m_Instance;
    ResourceStore::AddMaker(".sounds", &SpineSoundSetting::Read);
    return m_Instance = New<GameSound>();
}

void GameSound::InitStart() { m_StepLoad = eStepLoad::INIT_START; }

bool GameSound::ContLoadMain() {
    switch (m_StepLoad) {
        case eStepLoad::INIT_START:
            m_StepLoad = eStepLoad::LOAD_SPINE_SOUND;
            return false;
        case eStepLoad::LOAD_SPINE_SOUND:
            m_StepLoad = eStepLoad::LOAD_SPINE_SOUND_WAIT;
            m_SpineSoundBundle =
                ComAssetBundle::Load("spn_eff_set", "SpineSound", [self = Ref<GameSound>(this)](const Asset& asset) {
                    if (!self) return;
                    self->m_SpineSoundSetting = asset.As<SpineSoundSetting>();
                    self->m_StepLoad = eStepLoad::FINISH;
                });
            return false;
        case eStepLoad::FINISH:
            if (auto bundle = std::exchange(m_SpineSoundBundle, nullptr)) bundle->Release();
            return true;
        default:
            return false;
    }
}

void GameSound::ContUpdate() {
    UpdateBgm();
    UpdateBattleSe();
}

void GameSound::SetRelease() { UnloadAllVoiceFile(); }

// --- Music

void GameSound::PlayBgm(const std::string& bgm_name, float vol) { m_BgmNext = bgm_name, m_BgmVolNext = vol; }
void GameSound::PlayBgm(eBgm bgm_no, float vol) { PlayBgm(CriSound::GetBgmFileName(bgm_no), vol); }
void GameSound::PlayBgmHome(float vol) {
    const int32_t chosen = GameOption::CustomHomeBGMCollectionId();
    auto* collection = chosen ? GameParam::GetLegionCollectionFromId(chosen) : nullptr;
    collection ? PlayBgm(collection->m_BgmFileName, vol) : PlayBgm(eBgm::SYS_HOME, vol);
}
void GameSound::StopBgm() { PlayBgm(std::string()); }
void GameSound::StopBgmFadeout(float sec) {
    StopBgm();
    m_BgmFadeOutRest = sec;
}
bool GameSound::ChkBgmFadeout() const { return m_BgmFadeOutRest <= 0; }
void GameSound::BgmPause(bool pause) {
    With([&](GameSoundMan& manager) { pause ? manager.StopBGM(m_BgmPlayId) : manager.PlayBGM(m_BgmPlayId); });
}

void GameSound::UpdateBgm() {
    auto* manager = GameSoundMan::Instance();
    if (!manager) return;
    // One that somebody else has unloaded begins anew.
    if (!m_BgmNext.empty() && m_BgmNext == m_BgmPlay && manager->IsLoadBgm(m_BgmPlayId)) {
        // Asked for again while it faded out.
        const bool faded = !ChkBgmFadeout();
        m_BgmFadeOutRest = 0;
        if (faded || m_BgmVolumeMaster != GameOption::VolBgm() || m_DuckingRate != m_DuckingRateReq)
            SetBgmVolume(m_DuckingRateReq);
        m_DuckingRate = m_DuckingRateReq;
        return;
    }
    if (manager->ChkBgmPlay(m_BgmPlayId)) return StepBgmFadeout();
    if (!m_BgmNext.empty()) SetBgmStart(m_BgmNext, m_BgmVolNext);
    m_BgmPlay = m_BgmNext;
}

void GameSound::StepBgmFadeout() {
    constexpr float INAUDIBLE = 0.001f;  // seconds
    if (m_BgmFadeOutRest <= 0) m_BgmFadeOutRest = BGM_FADEOUT_SEC;
    const float rest = std::exchange(m_BgmFadeOutRest, m_BgmFadeOutRest - Clock::UnscaledFrameSeconds());
    if (m_BgmFadeOutRest < INAUDIBLE) {
        m_BgmFadeOutRest = m_BgmVolNow = 0;
        return ReleaseBgm();
    }
    m_BgmVolNow *= m_BgmFadeOutRest / rest;
    GameSoundMan::Instance()->SetVolumeBGM(m_BgmPlayId, m_BgmVolNow);
}

void GameSound::ReleaseBgm() {
    GameSoundMan::Instance()->StopBGM(m_BgmPlayId);
    GameSoundMan::Instance()->UnloadBgm(m_BgmPlayId);
}

// Ducking begins to count when it or the option changes.
void GameSound::SetBgmStart(const std::string& name, float vol) {
    auto* manager = GameSoundMan::Instance();
    m_BgmPlayName = name;
    m_BgmVolRequest = vol;
    ReleaseBgm();
    m_BgmPlayId = manager->LoadBGM(name, SoundCategory::BGM);
    manager->PlayBGM(m_BgmPlayId);
    SetBgmVolume(1);
    m_BgmFadeOutRest = 0;
}

void GameSound::SetBgmVolume(float rate) {
    m_BgmVolumeMaster = GameOption::VolBgm();
    m_BgmVolNow = rate * ((m_BgmVolRequest * MASTER_BGM_VOLUME) * (float(m_BgmVolumeMaster) * 0.01f));
    GameSoundMan::Instance()->SetVolumeBGM(m_BgmPlayId, m_BgmVolNow);
}

// --- Banks

void GameSound::LoadAcb(AcbType acb_type, SoundCategory sound_category, bool none_awb) {
    With([&](GameSoundMan& manager) {
        m_SePack[acb_type] = manager.LoadSound(m_AcbList[acb_type], sound_category, none_awb);
    });
}
void GameSound::UnloadAcb(AcbType acb_type) {
    auto found = m_SePack.find(acb_type);
    if (found == m_SePack.end()) return;
    With([&](GameSoundMan& manager) { manager.UnloadSound(found->second); });
    m_SePack.erase(found);
}
bool GameSound::IsReadyAcb(AcbType acb_type) const {
    auto found = m_SePack.find(acb_type);
    return found != m_SePack.end() && With([&](GameSoundMan& manager) { return manager.IsReadySound(found->second); });
}
const std::vector<SoundSheet::Cue>* GameSound::GetCueInfo(AcbType acb_type) const {
    auto found = m_SePack.find(acb_type);
    if (found == m_SePack.end()) return nullptr;
    return With([&](GameSoundMan& manager) { return manager.GetCueInfo(found->second); });
}
void GameSound::LoadSeDataBattle() { LoadAcb(AcbType::BTL, SoundCategory::BATTLE, true); }
void GameSound::LoadSeDataTalk() {
    LoadAcb(AcbType::TALK, SoundCategory::TALK);
    LoadAcb(AcbType::AMB, SoundCategory::AMB);
}
void GameSound::UnloadSeDataTalk() {
    UnloadAcb(AcbType::TALK);
    UnloadAcb(AcbType::AMB);
}

// --- Sounds of a bank

template <class Cue>
SePlay GameSound::Play(AcbType acb_type, const Cue& cue, float vol, bool loop) {
    auto found = m_SePack.find(acb_type);
    if (found == m_SePack.end()) return {};
    return With([&](GameSoundMan& manager) { return manager.PlaySound(found->second, cue, vol, loop); });
}
void GameSound::PlayAcbSe(AcbType acb_type, int32_t se_no, float vol) { Play(acb_type, se_no, vol, false); }
SePlay GameSound::PlayAcbSe(AcbType acb_type, const std::string& cuename, float vol) {
    return Play(acb_type, cuename, vol, false);
}
SePlay GameSound::PlayAcbSeLoop(AcbType acb_type, int32_t se_no, float vol) { return Play(acb_type, se_no, vol, true); }
SePlay GameSound::PlayAcbSeLoop(AcbType acb_type, const std::string& cuename, float vol) {
    return Play(acb_type, cuename, vol, true);
}
void GameSound::PlayAcbSeWithOption(AcbType acb_type, int32_t se_no) { Play(acb_type, se_no, OptionSe(), false); }
void GameSound::PlayAcbSeWithOption(AcbType acb_type, const std::string& cuename) {
    Play(acb_type, cuename, OptionSe(), false);
}
float GameSound::CalcOptionVolume(float vol) const { return float(GameOption::VolSe()) * vol * 0.01f; }
void GameSound::PlaySe(AcbType acb_type, const std::string& quename, float vol) {
    Play(acb_type, quename, CalcOptionVolume(vol), false);
}
SePlay GameSound::PlaySeLoop(AcbType acb_type, const std::string& quename, float vol) {
    return Play(acb_type, quename, CalcOptionVolume(vol), true);
}
void GameSound::StopSeLoop(SePlay se_play) {
    With([&](GameSoundMan& manager) { manager.StopSound(se_play); });
}
void GameSound::StopAcbSe() {
    With([](GameSoundMan& manager) { manager.StopAcbSe(); });
}
void GameSound::StopSe() {
    With([](GameSoundMan& manager) { manager.StopSe(); });
}

// --- Sounds of screens and events, by number

int32_t GameSound::PlayLoop(std::span<BattleSeLoopData> slots, AcbType acb_type, int32_t cue, float vol) {
    auto slot = std::ranges::find(slots, 0, &BattleSeLoopData::m_ListNo);
    if (slot == slots.end()) return -1;
    *slot = {PlayAcbSeLoop(acb_type, cue, vol), 1};
    return int32_t(slot - slots.begin());
}
void GameSound::StopLoop(std::span<BattleSeLoopData> slots, int32_t buf_no) {
    if (buf_no < 0 || buf_no >= int32_t(slots.size()) || slots[size_t(buf_no)].m_ListNo == 0) return;
    StopSeLoop(slots[size_t(buf_no)].m_SePlay);
    slots[size_t(buf_no)] = {};
}

void GameSound::PlaySeSys(eSeSys se_no, float vol) {
    if (auto* data = DataOf(GameSoundData::m_SeSysData, se_no))
        PlayAcbSe(AcbType::SYS, data->m_DataNo, VolumeOf(*data, vol));
}
void GameSound::PlaySeSys(const std::string& quename, float vol) {
    PlaySeSys(static_cast<eSeSys>(NumberOf(GameSoundData::m_SeSysData, quename)), vol);
}
void GameSound::PlaySeSysQueName(const std::string& quename, float vol) {
    PlayAcbSe(AcbType::SYS, quename, OptionSe() * vol);
}
int32_t GameSound::PlaySeSysLoop(eSeSys se_no, float vol) {
    auto* data = DataOf(GameSoundData::m_SeSysData, se_no);
    return data ? PlayLoop(m_SysSeLoopPlayback, AcbType::SYS, data->m_DataNo, VolumeOf(*data, vol)) : -1;
}
void GameSound::StopSeSysLoop(int32_t buf_no) { StopLoop(m_SysSeLoopPlayback, buf_no); }

void GameSound::PlaySeEvent(eSeEvent se_no, float vol) {
    if (auto* data = DataOf(GameSoundData::m_SeEventData, se_no))
        PlayAcbSe(AcbType::EVENT, data->m_DataNo, VolumeOf(*data, vol));
}
void GameSound::PlaySeEvent(const std::string& quename, float vol) {
    PlaySeEvent(static_cast<eSeEvent>(NumberOf(GameSoundData::m_SeEventData, quename)), vol);
}
int32_t GameSound::PlaySeEventLoop(eSeEvent se_no, float vol) {
    auto* data = DataOf(GameSoundData::m_SeEventData, se_no);
    return data ? PlayLoop(m_EventSeLoopPlayback, AcbType::EVENT, data->m_DataNo, VolumeOf(*data, vol)) : -1;
}
void GameSound::StopSeEventLoop(int32_t buf_no) { StopLoop(m_EventSeLoopPlayback, buf_no); }

void GameSound::PlaySeTalk(int32_t se_no, AcbType type, float vol) {
    if (se_no < 0) return;
    vol *= GameSoundData::MasterVolumeSeEvent(se_no) * OptionSe();
    if (type == AcbType::TALK) return PlayAcbSe(AcbType::TALK, se_no, vol);
    StopLoopSeAmb();
    m_AmbLoopPlayback = PlayAcbSeLoop(AcbType::AMB, se_no, vol);
}
void GameSound::StopLoopSeAmb() { StopSeLoop(std::exchange(m_AmbLoopPlayback, {})); }

// --- Sounds of the fight: a queue, with delays in the fight's time

int32_t GameSound::AddBattleSe(BattleSeRequest request) {
    auto free = std::ranges::find(m_BattleSeRequest, -1, &BattleSeRequest::m_SeNo);
    if (free == m_BattleSeRequest.end()) return -1;
    request.m_ListNo = ++m_BattleListNo;
    *free = std::move(request);
    return m_BattleListNo;
}
int32_t GameSound::PlaySeBattle(eSeBattle se_no, bool loop, int32_t rand_max, float vol, float rag) {
    auto* data = DataOf(GameSoundData::m_SeBtlData, se_no);
    if (!data) return -1;
    return AddBattleSe({float(data->m_Volume) * 0.01f * vol * OptionSe(), rag, data->m_DataNo, rand_max, -1, loop, {}});
}
int32_t GameSound::PlaySeBattle(const std::string& quename, bool loop, int32_t rand_max, float vol, float rag) {
    return PlaySeBattle(static_cast<eSeBattle>(NumberOf(GameSoundData::m_SeBtlData, quename)), loop, rand_max, vol,
                        rag);
}
int32_t GameSound::PlaySeBattleQueName(const std::string& name, bool loop, int32_t rand_max, float vol, float rag) {
    return AddBattleSe({OptionSe() * vol, rag, QUE_NAME_SE_NO, rand_max, -1, loop, name});
}

void GameSound::UpdateBattleSe() {
    auto& requests = m_BattleSeRequest;
    for (auto& request : requests)
        if (request.m_Rag > 0) request.m_Rag -= m_BattleSpeed;
    auto isDue = [](const BattleSeRequest& request) { return request.m_SeNo != -1 && request.m_Rag <= 0; };
    for (size_t i = 0; i < requests.size(); ++i) {
        auto& request = requests[i];
        if (!isDue(request)) continue;
        auto same = std::count_if(requests.begin(), requests.begin() + int64_t(i), [&](const BattleSeRequest& other) {
            return isDue(other) && other.m_SeNo == request.m_SeNo &&
                   (request.m_SeNo != QUE_NAME_SE_NO || other.m_QueName == request.m_QueName);
        });
        if (same >= BATTLE_SAME_SE_REQ_MAX) continue;
        auto play = [&](const auto& cue) {
            if (!request.m_LoopFg) return void(Play(AcbType::BTL, cue, request.m_Vol, false));
            auto slot = std::ranges::find(m_BattleSeLoopData, -1, &BattleSeLoopData::m_ListNo);
            if (slot != m_BattleSeLoopData.end())
                *slot = {Play(AcbType::BTL, cue, request.m_Vol, true), request.m_ListNo};
        };
        if (request.m_SeNo == QUE_NAME_SE_NO)
            play(request.m_QueName);
        else
            play(request.m_SeNo + (request.m_RandMax >= 2 ? RandomInt(0, request.m_RandMax) : 0));
    }
    for (auto& request : requests)
        if (request.m_Rag <= 0) request.m_SeNo = -1;
}

void GameSound::StopLoopSeBattle(int32_t buf_no) {
    if (buf_no < 0) return;
    // One that has not begun yet would never end.
    for (auto& request : m_BattleSeRequest)
        if (request.m_LoopFg && request.m_ListNo == buf_no) request.m_SeNo = -1;
    auto slot = std::ranges::find(m_BattleSeLoopData, buf_no, &BattleSeLoopData::m_ListNo);
    if (slot == m_BattleSeLoopData.end()) return;
    StopSeLoop(slot->m_SePlay);
    *slot = {{}, -1};
}
void GameSound::StopLoopSeBattleAll() {
    for (auto& request : m_BattleSeRequest)
        if (request.m_LoopFg) request.m_SeNo = -1;
    for (auto& slot : m_BattleSeLoopData)
        if (slot.m_ListNo >= 0) StopLoopSeBattle(slot.m_ListNo);
}
int32_t GameSound::GetSeBattleNoFromBtlSeCmnNo(int32_t se_no) const {
    auto found = std::ranges::find(GameSoundData::m_SeBtlData, se_no, &GameVolumeData::m_DataNo);
    return found == std::end(GameSoundData::m_SeBtlData) ? -1 : int32_t(found - GameSoundData::m_SeBtlData);
}

// --- Sounds of skeletal animations

void GameSound::PlaySpineSound(const std::string& name) {
    auto* sound = m_SpineSoundSetting && GameOption::VolSe() >= 1 ? m_SpineSoundSetting->Find(name) : nullptr;
    if (sound && sound->type == 1) PlaySeBattleQueName(sound->cuename);
    if (sound && sound->type == 0) PlaySeSysQueName(sound->cuename);
}
int32_t GameSound::PlaySpineSoundLoop(const std::string& name) {
    auto* sound = m_SpineSoundSetting && GameOption::VolSe() > 0 ? m_SpineSoundSetting->Find(name) : nullptr;
    return sound && sound->type == 1 ? PlaySeBattleQueName(sound->cuename, true) : -1;
}
void GameSound::SetSpineSoundSetting(std::shared_ptr<const SpineSoundSetting> setting) {
    m_SpineSoundSetting = std::move(setting);
}

// --- Voices

// Another voice in use has the same file.
bool GameSound::IsShared(const VoiceData& voice) const {
    return std::ranges::any_of(m_VoiceData, [&](auto& other) {
        return &other != &voice && other.m_Id >= 0 && other.m_SePack == voice.m_SePack;
    });
}
void GameSound::FreeVoice(VoiceData& voice) {
    if (!IsShared(voice)) With([&](GameSoundMan& manager) { manager.UnloadSound(voice.m_SePack); });
    voice = {};
}

bool GameSound::LoadVoice(const std::string& filename, int32_t id) {
    auto* manager = GameSoundMan::Instance();
    auto slot = std::ranges::find_if(m_VoiceData, [&](auto& voice) { return voice.m_Id == id || voice.m_Id < 0; });
    if (id < 0 || slot == m_VoiceData.end() || !manager) return false;
    const bool loaded = manager->IsLoadSound(filename, SoundCategory::VOICE);
    if (!loaded || manager->LoadSound(filename, SoundCategory::VOICE) != slot->m_SePack) FreeVoice(*slot);
    slot->m_Id = id;
    slot->m_SePack = manager->LoadSound(filename, SoundCategory::VOICE);
    return true;
}

void GameSound::UnloadVoiceFile(int32_t id) {
    for (auto& voice : m_VoiceData)
        if (id >= 0 && voice.m_Id == id) FreeVoice(voice);
}
void GameSound::UnloadAllVoiceFile() {
    for (auto& voice : m_VoiceData)
        if (voice.m_Id >= 0) FreeVoice(voice);
}

GameSound::VoiceData* GameSound::GetVoice(int32_t id) {
    auto found = std::ranges::find(m_VoiceData, id, &VoiceData::m_Id);
    return id < 0 || found == m_VoiceData.end() ? nullptr : &*found;
}

void GameSound::SetVoice(const std::string& cueName, int32_t id, float vol, int32_t check_id) {
    auto* voice = GetVoice(id);
    auto* manager = GameSoundMan::Instance();
    if (!voice || !manager) return;
    voice->m_SePlay = manager->PlaySound(voice->m_SePack, cueName, float(GameOption::VolVoice()) / 100 * vol, false);
    voice->m_CheckId = check_id;
}
void GameSound::PlayVoice(const std::string& cueName, int32_t id, float vol) { SetVoice(cueName, id, vol, -1); }
void GameSound::PlayVoice(eVoice voiceType, int32_t id, float vol, int32_t check_id) {
    if (voiceType >= 0 && voiceType < eVoice::NUM) SetVoice(CriSoundData::m_VoiceList1[voiceType], id, vol, check_id);
}
void GameSound::PlayVoiceZoverad(eVoice voiceType, int32_t id, float vol) {
    if (voiceType >= 0 && size_t(voiceType) < std::size(CriSoundData::m_CabaVoiceList1))
        PlayVoice(std::string(CriSoundData::m_CabaVoiceList1[voiceType]), id, vol);
}
void GameSound::PlayVoiceSecretary(eSysVoice voiceType, int32_t id, float vol) {
    if (voiceType >= 0 && size_t(voiceType) < std::size(CriSoundData::m_SysVoiceList1))
        PlayVoice(std::string(CriSoundData::m_SysVoiceList1[voiceType]), id, vol);
}

bool GameSound::ChkVoicePlay(eVoice, int32_t id, int32_t check_id) const {
    auto found = std::ranges::find_if(
        m_VoiceData, [&](auto& voice) { return id >= 0 && voice.m_Id == id && voice.m_CheckId == check_id; });
    if (found == m_VoiceData.end()) return false;
    return With([&](GameSoundMan& manager) { return manager.SoundIsEnable(found->m_SePlay); });
}
bool GameSound::IsEnableVoice(int32_t id) const {
    auto* voice = const_cast<GameSound*>(this)->GetVoice(id);
    return voice && With([&](GameSoundMan& manager) { return manager.SoundIsEnable(voice->m_SePlay); });
}
void GameSound::StopVoice(int32_t id) {
    if (auto* voice = GetVoice(id)) StopSeLoop(voice->m_SePlay);
}
void GameSound::StopAllVoice() {
    for (auto& voice : m_VoiceData) StopSeLoop(voice.m_SePlay);
}
