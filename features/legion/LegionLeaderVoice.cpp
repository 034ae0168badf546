#include "features/legion/LegionLeaderVoice.h"

#include "assets/GameSound.h"
#include "features/legion/LegionMgr.h"

namespace {
void Load() {
    static constexpr const char* queSheet[] = {"gv_kumi_sys_hesket", "gv_kumi_sys_wendral", "gv_kumi_sys_falvin"};
    const int32_t legion = LegionMgr::LegionId();
    if (legion < 1 || legion > std::ssize(queSheet)) return;
    GameSound::Instance()->LoadVoice(queSheet[legion - 1], LegionLeaderVoice::VOICE_ID);
}
}  // namespace

LegionLeaderVoice::LegionLeaderVoice() { Load(); }
LegionLeaderVoice::~LegionLeaderVoice() {
    if (auto* sound = GameSound::Instance()) sound->UnloadVoiceFile(VOICE_ID);
}

void LegionLeaderVoice::PlayVoice(const std::string& queName) {
    auto* sound = GameSound::Instance();
    if (queName.empty() || queName == "0" || sound->IsEnableVoice(VOICE_ID)) return;
    sound->StopVoice(VOICE_ID);
    Load();  // the screen before this one may have gone later than this one was made
    sound->PlayVoice(queName, VOICE_ID);
}
void LegionLeaderVoice::StopVoice() { GameSound::Instance()->StopVoice(VOICE_ID); }

const char* LegionLeaderVoice::ClickCue() {
    const int32_t position = LegionMgr::PlayerPosition();
    return position <= LEGIONLEVEL::LOW      ? "talk_kumi_low"
           : position <= LEGIONLEVEL::MIDDLE ? "talk_kumi_mid"
                                             : "talk_kumi_high";
}
