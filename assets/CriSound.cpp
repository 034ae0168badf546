#include "assets/CriSound.h"

#include "assets/CriDataMan.h"
#include "assets/CriInstall.h"
#include "assets/GameSoundData.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"

namespace {
constexpr int32_t SHIPPED_BGM = std::size(CriSoundData::m_BgmList1), SHIPPED_SE = std::size(CriSoundData::m_SeList1);

SoundDataPtr LoadIfThere(const std::string& path) { return FileExists(path) ? SoundData::Load(path) : nullptr; }
}  // namespace

void CriSound::SetRelease() {
    for (auto* player : {&m_PlayerBgm, &m_PlayerSe, &m_PlayerSePack}) Stop(*player);
}

void CriSound::Stop(std::vector<SoundId>& playbacks) {
    for (SoundId id : std::exchange(playbacks, {})) SoundMixer::Stop(id);
}

SoundId CriSound::Start(std::vector<SoundId>& playbacks, const SoundDataPtr& sound, float volume, bool loop) {
    std::erase_if(playbacks, [](SoundId id) { return SoundMixer::State(id) == eSoundState::REMOVED; });
    if (!sound) return 0;
    return playbacks.emplace_back(SoundMixer::Play(sound, volume, loop));
}

std::string CriSound::GetBgmFileName(int32_t bgm_no) {
    if (bgm_no < 0 || bgm_no >= eBgm::NUM) return {};
    return bgm_no < SHIPPED_BGM ? CriSoundData::m_BgmList1[bgm_no] : CriSoundData::m_BgmList2[bgm_no - SHIPPED_BGM];
}

// --- Cues

SoundId CriSound::PlayAcbSound(const Sheet& sheet, const std::string& cue_name, float volume, bool loop) {
    auto* cue = sheet ? sheet->Find(cue_name) : nullptr;
    return cue ? Start(m_PlayerSePack, cue->sound, volume * cue->volume, loop || cue->loop) : 0;
}
void CriSound::SetAcbVolume(const Sheet& sheet, SoundId playback, const std::string& cue_name, float volume) {
    if (auto* cue = sheet ? sheet->Find(cue_name) : nullptr) SoundMixer::SetVolume(playback, volume * cue->volume);
}
void CriSound::StopAcbSe() { Stop(m_PlayerSePack); }

// --- Whole files

SoundId CriSound::PreloadHca(const SoundDataPtr& player, bool loop, float vol) {
    return SoundMixer::Play(player, vol, loop, true);
}

void CriSound::PlayBgm(int32_t bgm_no, float vol) {
    const std::string name = GetBgmFileName(bgm_no) + ".hca";
    auto* files = CriDataMan::Instance();
    if (bgm_no < 0 || bgm_no >= eBgm::NUM || !files) return;
    StopBgm();
    Start(m_PlayerBgm, LoadIfThere(files->GetInstallPath(name)), vol, true);
}
void CriSound::StopBgm() { Stop(m_PlayerBgm); }
void CriSound::SetBgmVolume(float vol) {
    for (SoundId id : m_PlayerBgm) SoundMixer::SetVolume(id, vol);
}
bool CriSound::ChkBgmPlay() const {
    return std::ranges::any_of(m_PlayerBgm, [](SoundId id) { return SoundMixer::State(id) == eSoundState::PLAYING; });
}

void CriSound::PlaySe(int32_t se_no, float vol) {
    if (se_no < 0 || se_no >= SHIPPED_SE + int32_t(std::size(CriSoundData::m_SeList2))) return;
    std::string path;
    if (se_no < SHIPPED_SE)
        path = JoinPath(Folders().shipped, std::string("StreamingAssets/") + CriSoundData::m_SeList1[se_no]);
    else if (auto* install = CriInstall::Instance())
        path = JoinPath(install->InstallPathSound(), CriSoundData::m_SeList2[se_no - SHIPPED_SE]);
    Start(m_PlayerSe, LoadIfThere(path + ".hca"), vol, false);
}
void CriSound::StopSe() { Stop(m_PlayerSe); }
