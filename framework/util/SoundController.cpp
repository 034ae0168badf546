#include "framework/util/SoundController.h"

#include <cmath>

#define WITH_INSTANCE(...)              \
    SoundController* self = Instance(); \
    if (!self) return __VA_ARGS__

void SoundController::Awake() {
    if (!CheckInstance()) return;
    Owner()->KeepOverScenes();
    mSeSourceList.resize(static_cast<size_t>(std::max(maxSeChannels, 0)));
    mLoopSeSourceList.resize(static_cast<size_t>(std::max(maxLoopSeChannels, 0)));
}

float SoundController::Gain(const char* group) const { return std::pow(10.0f, m_Decibel.at(group) / 20); }

template <class F>
void SoundController::ForAll(F visit) {
    visit(mBgmSource);
    for (auto* list : {&mDefaultSeSources, &mSeSourceList, &mLoopSeSourceList})
        for (Source& source : *list) visit(source);
}

void SoundController::Start(Source& source, const std::vector<SoundDataPtr>& clips, int32_t clip, float volume,
                            bool loop) {
    Stop(source);
    if (clip < 0 || clip >= std::ssize(clips) || !clips[static_cast<size_t>(clip)]) return;
    source.volume = volume;
    source.id = SoundMixer::Play(clips[static_cast<size_t>(clip)], volume * Gain(source.group), loop);
}
void SoundController::Stop(Source& source) { SoundMixer::Stop(std::exchange(source.id, 0)); }

void SoundController::SetMixerDecibel(const std::string& name, float decibel) {
    WITH_INSTANCE();
    self->m_Decibel[name] = decibel;
    self->ForAll([&](Source& source) { SoundMixer::SetVolume(source.id, source.volume * self->Gain(source.group)); });
}
float SoundController::GetMixerDecibel(const std::string& name) {
    WITH_INSTANCE(0);
    auto found = self->m_Decibel.find(name);
    return found == self->m_Decibel.end() ? 0 : found->second;
}
void SoundController::SetMixerVolume(const std::string& name, float volume) {
    SetMixerDecibel(name, std::abs(volume) < 0.0001f ? -80 : 20 * std::log10(std::abs(volume)));
}
float SoundController::GetMixerVolume(const std::string& name) { return std::pow(10.0f, GetMixerDecibel(name) / 20); }

namespace {
void SetClip(std::vector<SoundDataPtr>& clips, int32_t id, SoundDataPtr clip) {
    if (id < 0) return;
    if (id >= std::ssize(clips)) clips.resize(static_cast<size_t>(id) + 1);
    clips[static_cast<size_t>(id)] = std::move(clip);
}
}  // namespace

void SoundController::SetupBgmClip(int32_t bgmId, SoundDataPtr clip) {
    WITH_INSTANCE();
    SetClip(self->bgmClips, bgmId, std::move(clip));
}
void SoundController::SetupSeClip(int32_t seId, SoundDataPtr clip) {
    WITH_INSTANCE();
    SetClip(self->seClips, seId, std::move(clip));
}
int32_t SoundController::bgmClipCount() {
    WITH_INSTANCE(0);
    return static_cast<int32_t>(self->bgmClips.size());
}
int32_t SoundController::seClipCount() {
    WITH_INSTANCE(0);
    return static_cast<int32_t>(self->seClips.size());
}

void SoundController::PlayBgm(int32_t bgmId, float volume, bool loop) {
    WITH_INSTANCE();
    self->Start(self->mBgmSource, self->bgmClips, bgmId, volume, loop);
}
void SoundController::StopBgm() {
    WITH_INSTANCE();
    Stop(self->mBgmSource);
}
bool SoundController::IsBgmPlaying() {
    WITH_INSTANCE(false);
    return SoundMixer::State(self->mBgmSource.id) == eSoundState::PLAYING;
}
void SoundController::PauseBgm(bool paused) {
    WITH_INSTANCE();
    SoundMixer::SetPaused(self->mBgmSource.id, paused);
}

void SoundController::PlaySe(int32_t seId, float volume, int32_t channel) {
    WITH_INSTANCE();
    if (channel >= 0) {
        if (channel < std::ssize(self->mSeSourceList))
            self->Start(self->mSeSourceList[static_cast<size_t>(channel)], self->seClips, seId, 1, false);
        return;
    }
    std::erase_if(self->mDefaultSeSources,
                  [](const Source& source) { return SoundMixer::State(source.id) == eSoundState::REMOVED; });
    self->Start(self->mDefaultSeSources.emplace_back(), self->seClips, seId, volume, false);
}
void SoundController::PlayLoopSe(int32_t seId, float, int32_t channel) {
    WITH_INSTANCE();
    if (channel >= 0 && channel < std::ssize(self->mLoopSeSourceList))
        self->Start(self->mLoopSeSourceList[static_cast<size_t>(channel)], self->seClips, seId, 1, true);
}
void SoundController::StopLoopSe(int32_t channel) {
    WITH_INSTANCE();
    if (channel >= 0 && channel < std::ssize(self->mLoopSeSourceList))
        Stop(self->mLoopSeSourceList[static_cast<size_t>(channel)]);
}
void SoundController::StopAllSe() {
    WITH_INSTANCE();
    for (auto* list : {&self->mDefaultSeSources, &self->mSeSourceList, &self->mLoopSeSourceList})
        for (Source& source : *list) Stop(source);
}
