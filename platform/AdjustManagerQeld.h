#pragma once
#include "engine/base/Base.h"

// The milestones that the analytics service is told of.
class AdjustManagerQeld {
public:
    static void Initialize(bool productFlag);
    static void SetSessionCallbackParameter(int64_t userId);
    static void EventPayment(int32_t amount);
    static void EventUserRegist(const std::string& userId);
    static void EventLogin(const std::string& userId);
    static void EventClearTutorial();
    static void EventJoinGuild();
    static void EventPlayGvGBattle();
    static void EventClearStoryChapter(int32_t chapter);
    static void EventAgreeToTermsOfUse();
    static void EventChangeEquip();
    static void EventEditStoryParty();
    static void EventCharacterLevelUp();
    static void EventCharacterLimitBreak();
    static void EventStartFirstDownload();
    static void EventCompleteFirstDownload();
};
