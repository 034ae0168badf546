#include "features/guild/GuildRequests.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Dialog = GameUiDialogMain;
constexpr int32_t SERVERS_TEXT = 0, NO_TEXT = -1;
enum eRooms { NONE, REQUESTS, ALL };  // of the chat, which are out of date

struct Refusal {
    int32_t code, message = SERVERS_TEXT;
    eRooms rooms = NONE;
    int32_t elsewhere = 0;       // where the guild's screens are not open
    int32_t inChat = 0;          // while the chat's window is open, which is emptied
    const char* text = nullptr;  // of none of the banks
};
// When the asker hears of a refusal: once it has been read, which a touch anywhere may do, or with its message. ALWAYS:
// also of what leads to the error page.
enum eHears { AFTER, AFTER_TOUCH, AT_ONCE, ALWAYS };
struct Rule {
    std::string_view url;
    eHears hears = AFTER;
    std::vector<Refusal> refusals = {};  // those that say something else here
};

using R = eRefusal;
// What a refusal says, unless the request has other words for it.
const Refusal USUAL[] = {{R::RANKS_UPDATE, 1260},
                         {R::WAR_COUNTS, 1261},
                         {R::IN_WAR, 1262},
                         {R::WAR_GONE, 1266},
                         {R::GUILD_GONE, 1267},
                         {R::MEMBER_GONE, 1269},
                         {R::REQUEST_GONE, 1270},
                         {R::PERSON_GONE, 1271},
                         {R::ASKED_BEFORE, 1274},
                         {R::HAS_GUILD, 1274},
                         {R::GUILD_FULL, 1275},
                         {R::OFFERS_FULL, 1278},
                         {R::ALL_OFFERED, 1279},
                         {R::WITHDRAWN, 1281},
                         {R::BOSS_STAYS, 1282},
                         {R::IS_ALONE, 1283},
                         {R::GUILD_UNKNOWN, 1287},
                         {R::GUILD_HAS_GROWN, 1290},
                         {R::CHEERED, 1291},
                         {R::CHEERS_CLOSED, 1291},
                         {R::STAYS_FOR_ARENA, 1294},
                         {R::STAYS, 2307},
                         {R::MEMBER_STAYS, 2308},
                         {R::WAR_CHANGES, 2309},
                         {R::NO_GUILD, 1284, ALL},
                         {R::POST_CHANGED, 1286, REQUESTS},
                         {R::OTHER_GUILD, 1288, REQUESTS},
                         {.code = R::HAS_MEMBERS, .text = "メンバーが存在しています。"}};
const Refusal LEFT{R::NO_GUILD, 1285, ALL}, ROOMS_STAY{R::OTHER_GUILD, 1288};

Rule RuleOf(std::string_view url) {
    static const Rule RULES[] = {
        // Joining and leaving
        {NetGuildApplyGuild::URL,
         AFTER,
         {ROOMS_STAY,
          {R::WITHDRAWN, 1280},
          {R::STAYS_FOR_ARENA},
          {R::ALL_OFFERED},
          {R::OFFERS_FULL},
          {R::GUILD_FULL},
          {R::ASKED_BEFORE},
          {R::PERSON_GONE},
          {R::GUILD_GONE}}},
        {NetGuildApplyAggregation::URL, AFTER, {ROOMS_STAY}},
        {NetGuildWalkout::URL, ALWAYS, {LEFT}},
        // Applications and offers
        {NetGuildGetGuildAcceptList::URL,
         AFTER,
         {{.code = R::POST_CHANGED, .message = 1286, .rooms = REQUESTS, .inChat = 991}}},
        {NetGuildAcceptGuild::URL,
         ALWAYS,
         {{R::OTHER_GUILD, 1288, REQUESTS, 1289},
          {R::POST_CHANGED, 1286, REQUESTS, 562},
          {R::WITHDRAWN, 1280},
          {R::GUILD_FULL, 1276}}},
        {NetGuildAcceptScout::URL,
         ALWAYS,
         {{R::OTHER_GUILD, 1288, REQUESTS, 1289},
          {R::NO_GUILD, 1284, ALL, 2307},
          {R::GUILD_FULL, 1277},
          {R::WAR_CHANGES, 1262},
          {R::STAYS, 1262}}},
        {NetGuildApplyGuildReject::URL,
         AFTER,
         {ROOMS_STAY, {.code = R::POST_CHANGED, .message = 1286, .inChat = 990}, {R::NO_GUILD}, {R::REQUEST_GONE}}},
        {NetGuildApplyScoutReject::URL, AFTER, {ROOMS_STAY, {R::NO_GUILD}, {R::REQUEST_GONE}}},
        // Players without a guild
        {NetGuildApplyScout::URL, AT_ONCE},
        {NetGuildApplyScoutMulti::URL, AT_ONCE, {LEFT}},
        {NetGuildApplyScoutCancel::URL, AT_ONCE},
        {NetGuildSearchRandomSolo::URL, AFTER, {{R::ALL_OFFERED, 1272}, {R::GUILD_FULL, 1272}}},
        // Posts and profile
        {NetGuildSetPostType::URL, ALWAYS, {LEFT, {R::WAR_CHANGES, NO_TEXT}, {R::GUILD_FULL, NO_TEXT}}},
        {NetGuildExpulsion::URL, ALWAYS, {LEFT, {R::STAYS_FOR_ARENA, 1295}}},
        {NetGuildSetProfile::URL, ALWAYS, {LEFT}},
        {NetGuildSetRankUp::URL, AT_ONCE, {ROOMS_STAY, {R::NO_GUILD, 1285}, {R::IN_WAR, 1264}}},
        {NetGuildApplyBossShift::URL, AFTER, {LEFT, {R::ASKED_BEFORE, 1272}}},
        {NetGuildAcceptBossShift::URL, AFTER_TOUCH, {{R::REQUEST_GONE}}},
        {NetGuildSetBossComment::URL, AFTER_TOUCH},
        {NetGuildSetBossCharacter::URL,
         AFTER_TOUCH,
         {{R::POST_CHANGED, 1286}, {R::RANKS_UPDATE, 1282}, {R::IN_WAR, 1282}}},
        // Guild battles
        {NetDisputeSetSupport::URL, ALWAYS, {{R::NO_GUILD, 1285}, {R::IN_WAR, 1263}}},
        {NetDisputeSetProxyEntry::URL, AFTER, {{R::NO_GUILD, 1285, REQUESTS}}},
        {NetDisputeGetDisputeResultLog::URL, AFTER, {{R::NO_GUILD, 1285}}}};
    const auto* found = std::ranges::find(RULES, url, &Rule::url);
    return found == std::end(RULES) ? Rule{url} : *found;
}
Refusal RefusalOf(const Rule& rule, int32_t code) {
    if (auto own = std::ranges::find(rule.refusals, code, &Refusal::code); own != rule.refusals.end()) return *own;
    const auto* usual = std::ranges::find(USUAL, code, &Refusal::code);
    return usual == std::end(USUAL) ? Refusal{code} : *usual;
}

std::string TextOf(std::string_view url, const Refusal& refusal, const std::string& serversText) {
    constexpr int32_t NO_SUCH_OPPONENT = 1268;
    using Tab = SceneHome::SceneTab;
    const auto tab = SceneHome::GetNowScene();
    if (refusal.text) return refusal.text;
    if (refusal.message == SERVERS_TEXT) return serversText;
    auto* battle = GvGBtlStateContext::Instance();
    if (url == NetGuildGetGuildInfo::URL && tab == Tab::SCENE_GVG_TOP && battle &&
        battle->GvGBtlState() == GvGBtlStateContext::eGvGBtlState::WAIT)
        return GameMessage::GetComMes(NO_SUCH_OPPONENT);
    return GameMessage::GetComMes(refusal.elsewhere && tab != Tab::SCENE_GUILD ? refusal.elsewhere : refusal.message);
}

void Tell(const Rule& rule, const Refusal& refusal, const std::string& serversText) {
    using Room = HomeBottomButton::eChatType;
    if (refusal.message == NO_TEXT) return;
    auto* bar = HomeBottomButton::Instance();
    const bool chat = refusal.inChat && bar && bar->IsOpenChat();
    if (chat && rule.url == NetGuildApplyGuildReject::URL) {
        bar->CloseChat(true);
    } else if (chat) {
        bar->ResetChat(Room::NONE);
        if (auto* header = HomeResource::Instance()) header->UpdateHomeList();
    }
    auto& dialog = *Dialog::Instance();
    const std::string text = chat ? GameMessage::GetComMes(refusal.inChat) : TextOf(rule.url, refusal, serversText);
    if (rule.url == NetGuildGetGuildInfo::URL)
        dialog.SetDispDialogClose(Dialog::eDialogSize::SIZE_S, text);
    else
        dialog.SetDispDialogOk(Dialog::eDialogSize::SIZE_S, text);
    if (rule.hears == AFTER_TOUCH) dialog.SetDispDialogScrButton();
    if (!bar || refusal.rooms == NONE) return;
    if (refusal.rooms == ALL) bar->ResetChat(Room::ALL_GUILD);
    bar->ResetChat(Room::SCOUT);
    bar->ResetChat(Room::SUBSCRIPTION);
}
// While screens change nothing can be told.
Task TellLater(Rule rule, Refusal refusal, std::string serversText) {
    while (SceneHome::IsTransition()) co_await NextFrame();
    Tell(rule, refusal, serversText);
}
}  // namespace

GuildRequestCore::GuildRequestCore(std::string_view url) : m_Url(url) { JobAdd(&GuildRequestCore::JobCom); }

bool GuildRequestCore::IsReady() { return GameSceneBase::ChkErrorAccess() || m_Mode == FINISH; }
void GuildRequestCore::Destroy() {
    m_Access = nullptr;
    m_Mode = FINISH;
    ComBase::Destroy();
}

void GuildRequestCore::JobCom() {
    if (m_Mode == INIT) {
        m_Access = CreateAccess();
        m_Mode = IDLE;
    }
    if (m_Mode == IDLE) {
        const int32_t status = m_Access->ContMain();
        const bool lost = status == 0 && GameSceneBase::ChkErrorAccess();
        if (status == 0 && !lost) return;
        if (status == GameNetStepBase::eAccessStat::COMPLETE) {
            m_Mode = FINISH;
            m_Access = nullptr;
            if (auto* bar = HomeBottomButton::Instance(); bar && m_Url == NetGuildWalkout::URL) {
                bar->ResetGuildChat();
                bar->ResetChat(HomeBottomButton::eChatType::ALL_GUILD);
            }
            return Answer(GuildRequestResult::SUCCESS);
        }
        Refused(m_Access->GetErrorCode(), !lost);
    } else if (m_Mode == ERROR && !Dialog::Instance()->GetDialogInitialize()) {
        m_Mode = FINISH;
        Answer(m_ErrorCode);
    }
}

void GuildRequestCore::Refused(int32_t code, bool isClaimed) {
    const Rule rule = RuleOf(m_Url);
    const std::string text = m_Access->GetErrorMessage();
    m_Access = nullptr;
    m_ErrorCode = code;
    if (isClaimed) GameManager::Instance()->StartTask(TellLater(rule, RefusalOf(rule, code), text));
    m_Mode = isClaimed && rule.hears < AT_ONCE ? ERROR : FINISH;
    if (m_Mode == FINISH && (isClaimed || rule.hears == ALWAYS)) Answer(code);
}

void GuildSupport::TakeReward(const NetDisputeSetSupport::DecodeData& reply) {
    GameUser::SetItemParamAccess(reply.userItemList);
    std::string name;
    int32_t count = 0, item = -1;
    if (!reply.rewardList.empty()) {
        const auto& reward = reply.rewardList[0];
        name = GameParam::GetRewardNameFromRewardKind(reward.kind, reward.value, true);
        count = reward.count, item = reward.value;
    }
    auto& dialog = *Dialog::Instance();
    dialog.SetDispDialogUseOk(item, GameMessage::GetComMes(common_SupportReward),
                              GameMessage::GetComMes(common_EventScratchItemNameAndNum, {name, count}),
                              GameMessage::GetComMes(common_SupportThanks), {});
    dialog.SetOpenSe(eSeSys::CHAT_NEW1);
}
