#include "platform/AdjustManagerQeld.h"

void AdjustManagerQeld::Initialize(bool) { NotBuilt("AdjustManagerQeld::Initialize"); }
void AdjustManagerQeld::SetSessionCallbackParameter(int64_t) {
    NotBuilt("AdjustManagerQeld::SetSessionCallbackParameter");
}
void AdjustManagerQeld::EventPayment(int32_t) { NotBuilt("AdjustManagerQeld::EventPayment"); }
void AdjustManagerQeld::EventUserRegist(const std::string&) { NotBuilt("AdjustManagerQeld::EventUserRegist"); }
void AdjustManagerQeld::EventLogin(const std::string&) { NotBuilt("AdjustManagerQeld::EventLogin"); }
void AdjustManagerQeld::EventClearTutorial() { NotBuilt("AdjustManagerQeld::EventClearTutorial"); }
void AdjustManagerQeld::EventJoinGuild() { NotBuilt("AdjustManagerQeld::EventJoinGuild"); }
void AdjustManagerQeld::EventPlayGvGBattle() { NotBuilt("AdjustManagerQeld::EventPlayGvGBattle"); }
void AdjustManagerQeld::EventClearStoryChapter(int32_t) { NotBuilt("AdjustManagerQeld::EventClearStoryChapter"); }
void AdjustManagerQeld::EventAgreeToTermsOfUse() { NotBuilt("AdjustManagerQeld::EventAgreeToTermsOfUse"); }
void AdjustManagerQeld::EventChangeEquip() { NotBuilt("AdjustManagerQeld::EventChangeEquip"); }
void AdjustManagerQeld::EventEditStoryParty() { NotBuilt("AdjustManagerQeld::EventEditStoryParty"); }
void AdjustManagerQeld::EventCharacterLevelUp() { NotBuilt("AdjustManagerQeld::EventCharacterLevelUp"); }
void AdjustManagerQeld::EventCharacterLimitBreak() { NotBuilt("AdjustManagerQeld::EventCharacterLimitBreak"); }
void AdjustManagerQeld::EventStartFirstDownload() { NotBuilt("AdjustManagerQeld::EventStartFirstDownload"); }
void AdjustManagerQeld::EventCompleteFirstDownload() { NotBuilt("AdjustManagerQeld::EventCompleteFirstDownload"); }
