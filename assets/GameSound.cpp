#include "assets/GameSound.h"

GameSound* GameSound::Create() {
    if (!m_Instance) m_Instance = New<GameSound>();
    return m_Instance;
}
void GameSound::InitStart() { NotBuilt("GameSound::InitStart"); }
bool GameSound::ContLoadMain() {
    NotBuilt("GameSound::ContLoadMain");
    return true;
}
void GameSound::ContUpdate() { NotBuilt("GameSound::ContUpdate"); }
void GameSound::SetRelease() { NotBuilt("GameSound::SetRelease"); }
void GameSound::PlayBgm(const std::string&, float) { NotBuilt("GameSound::PlayBgm"); }
void GameSound::PlayBgm(eBgm, float) { NotBuilt("GameSound::PlayBgm"); }
void GameSound::PlayBgmHome(float) { NotBuilt("GameSound::PlayBgmHome"); }
void GameSound::StopBgm() { NotBuilt("GameSound::StopBgm"); }
void GameSound::StopBgmFadeout(float) { NotBuilt("GameSound::StopBgmFadeout"); }
bool GameSound::ChkBgmFadeout() const {
    NotBuilt("GameSound::ChkBgmFadeout");
    return true;
}
void GameSound::BgmPause(bool) { NotBuilt("GameSound::BgmPause"); }
void GameSound::LoadAcb(AcbType, SoundCategory, bool) { NotBuilt("GameSound::LoadAcb"); }
void GameSound::UnloadAcb(AcbType) { NotBuilt("GameSound::UnloadAcb"); }
bool GameSound::IsReadyAcb(AcbType) const {
    NotBuilt("GameSound::IsReadyAcb");
    return true;
}
void GameSound::LoadSeDataBattle() { NotBuilt("GameSound::LoadSeDataBattle"); }
void GameSound::LoadSeDataTalk() { NotBuilt("GameSound::LoadSeDataTalk"); }
void GameSound::UnloadSeDataTalk() { NotBuilt("GameSound::UnloadSeDataTalk"); }
void GameSound::PlaySeSys(eSeSys, float) { NotBuilt("GameSound::PlaySeSys"); }
void GameSound::PlaySeSys(const std::string&, float) { NotBuilt("GameSound::PlaySeSys"); }
void GameSound::PlaySeSysQueName(const std::string&, float) { NotBuilt("GameSound::PlaySeSysQueName"); }
int32_t GameSound::PlaySeSysLoop(eSeSys, float) {
    NotBuilt("GameSound::PlaySeSysLoop");
    return {};
}
void GameSound::StopSeSysLoop(int32_t) { NotBuilt("GameSound::StopSeSysLoop"); }
void GameSound::PlaySeEvent(eSeEvent, float) { NotBuilt("GameSound::PlaySeEvent"); }
void GameSound::PlaySeEvent(const std::string&, float) { NotBuilt("GameSound::PlaySeEvent"); }
int32_t GameSound::PlaySeEventLoop(eSeEvent, float) {
    NotBuilt("GameSound::PlaySeEventLoop");
    return {};
}
void GameSound::StopSeEventLoop(int32_t) { NotBuilt("GameSound::StopSeEventLoop"); }
int32_t GameSound::PlaySeBattle(eSeBattle, bool, int32_t, float, float) {
    NotBuilt("GameSound::PlaySeBattle");
    return {};
}
int32_t GameSound::PlaySeBattle(const std::string&, bool, int32_t, float, float) {
    NotBuilt("GameSound::PlaySeBattle");
    return {};
}
int32_t GameSound::PlaySeBattleQueName(const std::string&, bool, int32_t, float, float) {
    NotBuilt("GameSound::PlaySeBattleQueName");
    return {};
}
void GameSound::PlaySeTalk(int32_t, AcbType, float) { NotBuilt("GameSound::PlaySeTalk"); }
void GameSound::StopLoopSeAmb() { NotBuilt("GameSound::StopLoopSeAmb"); }
void GameSound::PlaySe(AcbType, const std::string&, float) { NotBuilt("GameSound::PlaySe"); }
GameSound::SePlay GameSound::PlaySeLoop(AcbType, const std::string&, float) {
    NotBuilt("GameSound::PlaySeLoop");
    return {};
}
void GameSound::StopSeLoop(SePlay) { NotBuilt("GameSound::StopSeLoop"); }
float GameSound::CalcOptionVolume(float) const {
    NotBuilt("GameSound::CalcOptionVolume");
    return {};
}
void GameSound::PlayAcbSe(AcbType, int32_t, float) { NotBuilt("GameSound::PlayAcbSe"); }
GameSound::SePlay GameSound::PlayAcbSe(AcbType, const std::string&, float) {
    NotBuilt("GameSound::PlayAcbSe");
    return {};
}
GameSound::SePlay GameSound::PlayAcbSeLoop(AcbType, int32_t, float) {
    NotBuilt("GameSound::PlayAcbSeLoop");
    return {};
}
GameSound::SePlay GameSound::PlayAcbSeLoop(AcbType, const std::string&, float) {
    NotBuilt("GameSound::PlayAcbSeLoop");
    return {};
}
void GameSound::PlayAcbSeWithOption(AcbType, int32_t) { NotBuilt("GameSound::PlayAcbSeWithOption"); }
void GameSound::PlayAcbSeWithOption(AcbType, const std::string&) { NotBuilt("GameSound::PlayAcbSeWithOption"); }
void GameSound::StopAcbSe() { NotBuilt("GameSound::StopAcbSe"); }
void GameSound::StopSe() { NotBuilt("GameSound::StopSe"); }
void GameSound::StopLoopSeBattle(int32_t) { NotBuilt("GameSound::StopLoopSeBattle"); }
void GameSound::StopLoopSeBattleAll() { NotBuilt("GameSound::StopLoopSeBattleAll"); }
int32_t GameSound::GetSeBattleNoFromBtlSeCmnNo(int32_t) const {
    NotBuilt("GameSound::GetSeBattleNoFromBtlSeCmnNo");
    return {};
}
void GameSound::PlaySpineSound(const std::string&) { NotBuilt("GameSound::PlaySpineSound"); }
int32_t GameSound::PlaySpineSoundLoop(const std::string&) {
    NotBuilt("GameSound::PlaySpineSoundLoop");
    return {};
}
void GameSound::SetSpineSoundSetting(std::shared_ptr<const SpineSoundSetting>) {
    NotBuilt("GameSound::SetSpineSoundSetting");
}
bool GameSound::LoadVoice(const std::string&, int32_t) {
    NotBuilt("GameSound::LoadVoice");
    return {};
}
void GameSound::UnloadVoiceFile(int32_t) { NotBuilt("GameSound::UnloadVoiceFile"); }
void GameSound::UnloadAllVoiceFile() { NotBuilt("GameSound::UnloadAllVoiceFile"); }
void GameSound::PlayVoice(eVoice, int32_t, float, int32_t) { NotBuilt("GameSound::PlayVoice"); }
void GameSound::PlayVoice(const std::string&, int32_t, float) { NotBuilt("GameSound::PlayVoice"); }
void GameSound::PlayVoiceZoverad(eVoice, int32_t, float) { NotBuilt("GameSound::PlayVoiceZoverad"); }
void GameSound::PlayVoiceSecretary(eSysVoice, int32_t, float) { NotBuilt("GameSound::PlayVoiceSecretary"); }
bool GameSound::ChkVoicePlay(eVoice, int32_t, int32_t) const {
    NotBuilt("GameSound::ChkVoicePlay");
    return {};
}
bool GameSound::IsEnableVoice(int32_t) const {
    NotBuilt("GameSound::IsEnableVoice");
    return {};
}
void GameSound::StopVoice(int32_t) { NotBuilt("GameSound::StopVoice"); }
void GameSound::StopAllVoice() { NotBuilt("GameSound::StopAllVoice"); }
GameSound::VoiceData* GameSound::GetVoice(int32_t) {
    NotBuilt("GameSound::GetVoice");
    return {};
}
void GameSound::SetVoiceDownload(const std::string&) { NotBuilt("GameSound::SetVoiceDownload"); }
bool GameSound::GetVoiceDownloadProgress(int32_t&, int32_t&, float&) const {
    NotBuilt("GameSound::GetVoiceDownloadProgress");
    return {};
}
