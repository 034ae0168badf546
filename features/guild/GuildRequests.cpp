#include "features/guild/GuildRequests.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/gvg/GvGBtlStateContext.h"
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
    eHears hears;
    std::vector<Refusal> refusals;
};

const std::vector<Rule>& Rules() {
    static const std::vector<Rule> RULES = {
        {NetGuildGetGuildInfo::URL, AFTER, {{-20901, 1267}}},
        // Joining and leaving
        {NetGuildApplyGuild::URL,
         AFTER,
         {{-20918, 2309},
          {-20917, 1288},
          {-20909, 1280},
          {-20509, 2307},
          {-20128, 1262},
          {-20125, 1261},
          {-20124, 1260},
          {-20919},
          {-20908},
          {-20907},
          {-20906},
          {-20905},
          {-20904},
          {-20901}}},
        {NetGuildApplyGuildCancel::URL,
         AFTER,
         {{-20914, 1284, ALL}, {-20904, 1271}, {-20903, 1270}, {-20917, 1288, REQUESTS}}},
        {NetGuildApplyAggregation::URL,
         AFTER,
         {{-20917, 1288}, {-20912, 1274}, {.code = -20911, .text = "メンバーが存在しています。"}, {-20125, 1261}}},
        {NetGuildApplyAggregationCancel::URL, AFTER, {{-20125, 1261}}},
        {NetGuildWalkout::URL,
         ALWAYS,
         {{-20919, 1294},
          {-20918, 2309},
          {-20917, 1288, REQUESTS},
          {-20915, 1286, REQUESTS},
          {-20914, 1285, ALL},
          {-20913, 1283},
          {-20509, 2307},
          {-20128, 1262},
          {-20124, 1260}}},
        // Applications and offers
        {NetGuildGetGuildAcceptList::URL, AFTER, {{.code = -20915, .message = 1286, .rooms = REQUESTS, .inChat = 991}}},
        {NetGuildGetScoutAcceptList::URL, AFTER, {}},
        {NetGuildAcceptGuild::URL,
         ALWAYS,
         {{-20919, 1294},
          {-20918, 2309},
          {-20917, 1288, REQUESTS, 1289},
          {-20915, 1286, REQUESTS, 562},
          {-20914, 1284, ALL},
          {-20909, 1280},
          {-20906, 1276},
          {-20903, 1270},
          {-20901, 1267},
          {-20509, 2307},
          {-20128, 1262},
          {-20125, 1261},
          {-20124, 1260}}},
        {NetGuildAcceptScout::URL,
         ALWAYS,
         {{-20919, 1294},
          {-20918, 1262},
          {-20917, 1288, REQUESTS, 1289},
          {-20914, 1284, ALL, 2307},
          {-20909, 1281},
          {-20906, 1277},
          {-20903, 1270},
          {-20901, 1267},
          {-20509, 1262},
          {-20128, 1262},
          {-20125, 1261},
          {-20124, 1260}}},
        {NetGuildApplyGuildReject::URL,
         AFTER,
         {{-20917, 1288}, {.code = -20915, .message = 1286, .inChat = 990}, {-20914}, {-20903}}},
        {NetGuildApplyScoutReject::URL, AFTER, {{-20917, 1288}, {-20914}, {-20903}}},
        // Players without a guild
        {NetGuildApplyScout::URL,
         AT_ONCE,
         {{-20917, 1288, REQUESTS},
          {-20915, 1286, REQUESTS},
          {-20914, 1284, ALL},
          {-20909, 1281},
          {-20908, 1279},
          {-20907, 1278},
          {-20906, 1275},
          {-20905, 1274},
          {-20904, 1271},
          {-20125, 1261}}},
        {NetGuildApplyScoutMulti::URL,
         AT_ONCE,
         {{-20917, 1288, REQUESTS},
          {-20915, 1286, REQUESTS},
          {-20914, 1285, ALL},
          {-20908, 1279},
          {-20906, 1275},
          {-20125, 1261}}},
        {NetGuildApplyScoutRandomSolo::URL, AFTER, {{-20908, 1279}, {-20906, 1275}}},
        {NetGuildApplyScoutCancel::URL,
         AT_ONCE,
         {{-20917, 1288, REQUESTS}, {-20915, 1286, REQUESTS}, {-20914, 1284, ALL}, {-20904, 1271}, {-20903, 1270}}},
        {NetGuildGetScoutEntryList::URL, AFTER, {{-20915, 1286, REQUESTS}}},
        {NetGuildSearchScout::URL, AFTER, {{-20915, 1286, REQUESTS}}},
        {NetGuildSearchRandomSolo::URL, AFTER, {{-20908, 1272}, {-20906, 1272}, {-20915, 1286, REQUESTS}}},
        // Posts and profile
        {NetGuildSetPostType::URL,
         ALWAYS,
         {{-20918, NO_TEXT},
          {-20917, 1288, REQUESTS},
          {-20915, 1286, REQUESTS},
          {-20914, 1285, ALL},
          {-20906, NO_TEXT},
          {-20128, 1262},
          {-20124, 1260}}},
        {NetGuildExpulsion::URL,
         ALWAYS,
         {{-20919, 1295},
          {-20918, 2309},
          {-20917, 1288, REQUESTS},
          {-20915, 1286, REQUESTS},
          {-20914, 1285, ALL},
          {-20902, 1269},
          {-20510, 2308},
          {-20509, 2307},
          {-20128, 1262},
          {-20124, 1260}}},
        {NetGuildSetProfile::URL,
         ALWAYS,
         {{-20917, 1288, REQUESTS},
          {-20915, 1286, REQUESTS},
          {-20914, 1285, ALL},
          {-20509, 2307},
          {-20128, 1262},
          {-20125, 1261},
          {-20124, 1260}}},
        {NetGuildSetRankUp::URL,
         AT_ONCE,
         {{-22201, 1290}, {-20917, 1288}, {-20916, 1287}, {-20914, 1285}, {-20128, 1264}, {-20124, 1260}}},
        {NetGuildApplyBossShift::URL,
         AFTER,
         {{-20905, 1272}, {-20914, 1285, ALL}, {-20915, 1286, REQUESTS}, {-20917, 1288, REQUESTS}}},
        {NetGuildApplyBossShiftCancel::URL,
         AFTER,
         {{-20903, 1270}, {-20914, 1284, ALL}, {-20915, 1286, REQUESTS}, {-20917, 1288, REQUESTS}}},
        {NetGuildAcceptBossShift::URL,
         AFTER_TOUCH,
         {{-20903},
          {-20914, 1284, ALL},
          {-20915, 1286, REQUESTS},
          {-20917, 1288, REQUESTS},
          {-20918, 2309},
          {-20128, 1262},
          {-20124, 1260}}},
        {NetGuildSetBossComment::URL, AFTER_TOUCH, {{-20915, 1286, REQUESTS}, {-20128, 1262}, {-20124, 1260}}},
        // Guild battles
        {NetDisputeSetSupport::URL,
         ALWAYS,
         {{-20914, 1285}, {-20128, 1263}, {-20124, 1260}, {-20502, 1291}, {-20506, 1291}}},
        {NetDisputeSetProxyEntry::URL, AFTER, {{-20914, 1285, REQUESTS}, {-20917, 1288, REQUESTS}}},
        {NetDisputeSetEntry::URL, AFTER, {{-19999, SERVERS_TEXT}}},
        {NetDisputeGetDisputeResultLog::URL, AFTER, {{-20914, 1285}}},
        {NetDisputeGetTournamentResultLog::URL, AFTER, {{-20508, 1266}}},
        {NetGuildSetBossCharacter::URL, AFTER_TOUCH, {{-20910, 1282}, {-20915, 1286}, {-20124, 1282}, {-20128, 1282}}}};
    return RULES;
}
const Rule& RuleOf(std::string_view url) {
    static const Rule OTHER{{}, AFTER, {}};
    auto found = std::ranges::find(Rules(), url, &Rule::url);
    return found == Rules().end() ? OTHER : *found;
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
        Refused(m_Access->GetErrorCode());
    } else if (m_Mode == ERROR && !Dialog::Instance()->GetDialogInitialize()) {
        m_Mode = FINISH;
        Answer(m_ErrorCode);
    }
}

void GuildRequestCore::Refused(int32_t code) {
    const Rule& rule = RuleOf(m_Url);
    const std::string text = m_Access->GetErrorMessage();
    m_Access = nullptr;
    m_ErrorCode = code;
    auto refusal = std::ranges::find(rule.refusals, code, &Refusal::code);
    if (refusal == rule.refusals.end()) {
        m_Mode = FINISH;
        if (rule.hears == ALWAYS) Answer(code);
        return;
    }
    Tell(rule, *refusal, text);
    m_Mode = rule.hears < AT_ONCE ? ERROR : FINISH;
    if (m_Mode == FINISH) Answer(code);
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
    dialog.SetDispDialogUseOk(item, GameMessage::GetComMes(1230), GameMessage::GetComMes(2066, {name, count}),
                              GameMessage::GetComMes(1231), {});
    dialog.SetOpenSe(eSeSys::CHAT_NEW1);
}
