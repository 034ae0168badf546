#include "battle/effect/BtlSound.h"

#include "assets/GameSound.h"
#include "data/player/GameOption.h"

namespace {
GameSound* Music() { return GameOption::VolBgm() != 0 ? GameSound::Instance() : nullptr; }
GameSound* Sounds() { return GameOption::VolSe() != 0 ? GameSound::Instance() : nullptr; }
}  // namespace

void BtlSound::SetPlayBgm(eBgm bgm) {
    if (auto* sound = Music()) sound->PlayBgm(bgm);
}
void BtlSound::SetPlayBgm(const std::string& file) {
    if (auto* sound = Music()) sound->PlayBgm(file);
}
void BtlSound::SetStopBgm() {
    if (auto* sound = Music()) sound->StopBgm();
}
void BtlSound::SetBgmFadeout(float sec) {
    if (auto* sound = Music()) sound->StopBgmFadeout(sec);
}
void BtlSound::SetPlaySe(int32_t se, float rag) {
    if (auto* sound = Sounds()) sound->PlaySeBattle(static_cast<eSeBattle>(se), false, 1, 1, rag);
}
void BtlSound::SetPlaySeQueName(const std::string& name, float rag) {
    if (auto* sound = Sounds()) sound->PlaySeBattleQueName(name, false, 1, 1, rag);
}
int32_t BtlSound::SetPlaySeLoop(int32_t se, float rag) {
    auto* sound = Sounds();
    return sound ? sound->PlaySeBattle(static_cast<eSeBattle>(se), true, 1, 1, rag) : -1;
}
void BtlSound::SetStopSeLoop(int32_t buffer) {
    if (auto* sound = Sounds()) sound->StopLoopSeBattle(buffer);
}
