#include "platform/AdjustManagerQeld.h"

#include "engine/base/Number.h"
#include "engine/device/Services.h"
#include "engine/scene/SceneObject.h"

using M = AdjustManagerQeld;

M::Tokens& M::Setting() {
    static auto* tokens = new Tokens;
    return *tokens;
}

void M::Awake() {
    if (s_Inst) return Owner()->Destroy();
    s_Inst = this;
    Owner()->KeepOverScenes();
}

void M::Initialize(bool productFlag) {
    if (!s_Inst || std::exchange(s_Inst->m_EnableFlag, true)) return;
    AnalyticsClient::Start(Setting().APP_TOKEN, productFlag);
}

void M::_eventTrack(const std::string& token, const std::string& name, const std::string& userId) {
    if (!s_Inst || !s_Inst->m_EnableFlag) return;
    AnalyticsClient::Event event{token, name, {}};
    if (!userId.empty()) {
        AnalyticsClient::SetSessionValue("user_id", userId);
        event.values["user_id"] = userId;
    }
    AnalyticsClient::Send(std::move(event));
}

void M::SetSessionCallbackParameter(int64_t userId) {
    if (s_Inst && s_Inst->m_EnableFlag) AnalyticsClient::SetSessionValue("user_id", ToText(userId));
}
void M::EventPayment(int32_t yen) {
    if (s_Inst && s_Inst->m_EnableFlag)
        AnalyticsClient::Send({Setting().EVENT_TOKEN_Payment, "", {{"revenue", ToText(yen)}, {"currency", "JPY"}}});
}
void M::EventUserRegist(const std::string& userId) { _eventTrack(Setting().EVENT_TOKEN_UserRegist, "regist", userId); }
void M::EventLogin(const std::string& userId) { _eventTrack(Setting().EVENT_TOKEN_Login, "login", userId); }
void M::EventClearStoryChapter(int32_t chapterNo) {
    auto& tokens = Setting().EVENT_TOKEN_ClearStoryChapter;
    if (chapterNo >= 1 && chapterNo <= static_cast<int32_t>(tokens.size()))
        _eventTrack(tokens[chapterNo - 1], "chap" + ToText(chapterNo));
}
void M::EventClearTutorial() { _eventTrack(Setting().EVENT_TOKEN_ClearTutorial, "tut"); }
void M::EventJoinGuild() { _eventTrack(Setting().EVENT_TOKEN_JoinGuild, "guild"); }
void M::EventPlayGvGBattle() { _eventTrack(Setting().EVENT_TOKEN_PlayGvGBattl, "gvg"); }
void M::EventAgreeToTermsOfUse() { _eventTrack(Setting().EVENT_TOKEN_AgreeToTermsOfUse, "term"); }
void M::EventChangeEquip() { _eventTrack(Setting().EVENT_TOKEN_ChangeEquip, "equip"); }
void M::EventEditStoryParty() { _eventTrack(Setting().EVENT_TOKEN_EditStoryParty, "party"); }
void M::EventCharacterLevelUp() { _eventTrack(Setting().EVENT_TOKEN_CharacterLevelUp, "level"); }
void M::EventCharacterLimitBreak() { _eventTrack(Setting().EVENT_TOKEN_CharacterLimitBreak, "limit"); }
void M::EventStartFirstDownload() { _eventTrack(Setting().EVENT_TOKEN_StartFirstDownload, "start_dl"); }
void M::EventCompleteFirstDownload() { _eventTrack(Setting().EVENT_TOKEN_CompleteFirstDownload, "comp_dl"); }
