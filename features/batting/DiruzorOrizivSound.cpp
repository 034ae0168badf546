#include "features/batting/DiruzorOrizivSound.h"

using Sound = DiruzorOrizivSound;

namespace {
constexpr auto EVENT = GameSound::AcbType::EVENT;
template <class F>
auto WithSound(F act) -> decltype(act(*GameSound::Instance())) {
    if (auto* sound = GameSound::Instance()) return act(*sound);
    return decltype(act(*GameSound::Instance()))();
}
}  // namespace

void Sound::PlaySe(const std::string& cuename, float vol) {
    WithSound([&](GameSound& sound) { sound.PlaySe(EVENT, cuename, vol); });
}
void Sound::PlayVoice(const std::string& cuename) {
    WithSound([&](GameSound& sound) { sound.PlayVoice(cuename, VOICE_ID); });
}
GameSound::SePlay Sound::PlaySeLoop(const std::string& cuename, float vol) {
    return WithSound([&](GameSound& sound) { return sound.PlaySeLoop(EVENT, cuename, vol); });
}
void Sound::StopSeLoop(GameSound::SePlay seplay) {
    WithSound([&](GameSound& sound) { sound.StopSeLoop(seplay); });
}
void Sound::PlayBgm(eBgm bgm_id, float vol) {
    WithSound([&](GameSound& sound) { sound.PlayBgm(bgm_id, vol); });
}
void Sound::SetBgmDuckingRate(float rate) {
    WithSound([&](GameSound& sound) { sound.SetDuckingRate(rate); });
}

void Sound::Load() {
    GameSound::Instance()->LoadAcb(EVENT, GameSound::SoundCategory::EVENT);
    Load_Voice();
}
void Sound::Load_Voice() { GameSound::Instance()->LoadVoice("gv_morwick", VOICE_ID); }
bool Sound::IsLoaded() { return GameSound::Instance()->IsReadyAcb(EVENT); }
void Sound::Release() {
    GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
    GameSound::Instance()->UnloadAcb(EVENT);
}
