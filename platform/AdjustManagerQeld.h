#pragma once
#include "engine/scene/Component.h"

// The milestones that the analytics service is told of. Put into a scene once, it stays for the run; without it, and
// until Initialize, nothing is sent.
class AdjustManagerQeld : public Component {
public:
    // The account's own; settings of the build.
    struct Tokens {
        std::string APP_TOKEN = "quondaleapp1";
        std::string EVENT_TOKEN_Payment = "evpaym", EVENT_TOKEN_Login = "evlogi", EVENT_TOKEN_UserRegist = "evregi",
                    EVENT_TOKEN_ClearTutorial = "evtuto", EVENT_TOKEN_PlayGvGBattl = "evgvgb",
                    EVENT_TOKEN_AgreeToTermsOfUse = "evterm", EVENT_TOKEN_ChangeEquip = "evequi",
                    EVENT_TOKEN_CharacterLevelUp = "evleve", EVENT_TOKEN_CharacterLimitBreak = "evlimi",
                    EVENT_TOKEN_EditStoryParty = "evpart", EVENT_TOKEN_JoinGuild = "evguil",
                    EVENT_TOKEN_StartFirstDownload = "evstdl", EVENT_TOKEN_CompleteFirstDownload = "evcodl";
        std::vector<std::string> EVENT_TOKEN_ClearStoryChapter = {"evch01", "evch02", "evch03", "evch04", "evch05",
                                                                  "evch06", "evch07", "evch08", "evch09", "evch10",
                                                                  "evch11", "evch12", "evch13", "evch14"};
    };
    static Tokens& Setting();

    static void Initialize(bool productFlag);
    static void SetSessionCallbackParameter(int64_t userId);
    static void EventPayment(int32_t yen);
    static void EventUserRegist(const std::string& userId);
    static void EventLogin(const std::string& userId);
    static void EventClearTutorial();
    static void EventJoinGuild();
    static void EventPlayGvGBattle();
    static void EventClearStoryChapter(int32_t chapterNo);
    static void EventAgreeToTermsOfUse();
    static void EventChangeEquip();
    static void EventEditStoryParty();
    static void EventCharacterLevelUp();
    static void EventCharacterLimitBreak();
    static void EventStartFirstDownload();
    static void EventCompleteFirstDownload();

    void Awake() override;

private:
    static void _eventTrack(const std::string& token, const std::string& name, const std::string& userId = {});
    static inline Ref<AdjustManagerQeld> s_Inst;
    bool m_EnableFlag = false;  // the service was started
};
