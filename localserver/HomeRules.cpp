#include <algorithm>

#include "engine/base/Codec.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/People.h"
#include "localserver/PresentRules.h"
#include "localserver/QuestBook.h"
#include "localserver/QuestRules.h"
#include "localserver/ServerRules.h"
#include "localserver/ShopRules.h"
#include "localserver/WarDay.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
// From the lesson of the quest map's other panels on, until he has won them all.
bool LeadsToWars(GameServer& server) {
    constexpr int64_t LESSON = 24, WARS = 27;
    const QuestBook book(server);
    if (book.Clears(LESSON) < 1) return false;
    for (auto& kind : book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            if (part["mPartId"].AsLong() == WARS)
                return !std::ranges::all_of(part["folders"].Items(), [&](auto& folder) { return book.IsDone(folder); });
    return false;
}
void ListTutorials(GameServer& server, Call& call) {
    constexpr int64_t BANNER_TO_WARS = 31;  // no lesson: the home screen has it as long as this is open
    Json open = server.State()["tutorialList"] ? server.State()["tutorialList"] : Json::MakeArray();
    if (LeadsToWars(server)) open.Add(Object({{"tutorialId", BANNER_TO_WARS}}));
    call.Set("tutorialList", std::move(open));
}

// Not those of what begins later. The buttons that have their pictures lead to what goes on.
void ListBanners(GameServer& server, Call& call) {
    Json banners = Json::MakeArray();
    for (const Json home = server.Sample("/Home/getHomeList"); auto& banner : home["bannerList"].Items())
        if (!banner["startDt"] || server.HasPassed(banner["startDt"]))
            if (Json& told = banners.Add(banner); server.HasPassed(banner["eventEndDt"]))
                for (const char* picture : {"backImgId", "iconBackImgId"}) told.Set(picture, 0);
    call.Set("bannerList", std::move(banners));
}
void ClearTutorial(GameServer& server, Call& call) {
    const int64_t id = call.Number("tutorialId");
    const bool open = CloseTutorial(server, id);
    if (const Json rewards = (*call.reply)["_rewards"][ToText(id)]; open && rewards) {
        for (auto& reward : rewards.Items()) Belongings::AddReward(server, reward);
        call.Set("rewardList", rewards);
    }
}
// Some begin when the player comes from his first quest of a later day, some after a certain quest.
void OpenTutorials(GameServer& server, Call& call) {
    constexpr int64_t GUILD_TUTORIAL = 10;
    static constexpr struct {
        int64_t day, quest, first, last;
        const char* shown;
    } LATER[] = {{0, 5, 3, 3, "corpsShown"},                // after some companions have come
                 {0, 12, 6, 6, "attributesShown"},          // in the second chapter's first fight
                 {0, 24, 14, 15, "lessonShown"},            // the quest map's other panels, and the wars
                 {1, 0, GUILD_TUTORIAL, 12, "guildShown"},  // his guild, the decks for its war, and its house
                 {2, 0, 7, 8, "dispatchShown"},             // who is sent to other places
                 {3, 0, LEGION_TUTORIAL, LEGION_TUTORIAL, "legionShown"}};
    const Json& state = server.State();
    for (auto& [day, quest, first, last, shown] : LATER) {
        if (state["bonusDays"].AsLong() < day || state[shown]) continue;
        // Whoever wins it again knows his way.
        const bool isWon = call.Number("userQuestId", quest) == quest && QuestBook(server).Clears(quest) == 1;
        if (quest > 0 && !isWon) continue;
        if (first == LEGION_TUTORIAL && state["legion"]["id"].AsLong() > 0) continue;  // he found the way himself
        if (first == GUILD_TUTORIAL && WarDay::IsFighting(server)) continue;           // it changes who fights
        Json tutorials = state["tutorialList"] ? state["tutorialList"] : Json::MakeArray();
        for (int64_t id = first; id <= last; ++id) {
            tutorials.Add(Object({{"tutorialId", id}, {"orderNo", id}}));
        }
        server.Keep("tutorialList", std::move(tutorials));
        return server.Keep(shown, 1);
    }
}

constexpr int32_t DAILY_GIFT = 1002;  // what a present says
constexpr const char *DAYS = "bonusDays", *VIP_DAYS = "vipGiftDays", *BACK_DAYS = "backGiftDays";
// By which count a list of gifts goes on; none: he gets nothing of it. Beginners see theirs through once, and whoever
// comes back after a long time his.
const char* CountOf(GameServer& server, const Json& gifts) {
    enum eGifts { BEGINNER = 2, COME_BACK, VIP };
    const auto isOver = [&](const char* count) {
        return server.State()[count].AsLong() >= std::ssize(gifts["loginBonusRewardList"].Items());
    };
    switch (gifts["type"].AsLong()) {
        case BEGINNER:
            return isOver(DAYS) ? nullptr : DAYS;
        case COME_BACK:
            return !server.State()[BACK_DAYS] || isOver(BACK_DAYS) ? nullptr : BACK_DAYS;
        case VIP:
            return VipPass::Effect(server, VipPass::GIFT) > 0 ? VIP_DAYS : nullptr;
        default:
            return DAYS;
    }
}
// The daily gifts come with the first look at home on each day after the player's first one. A fight's end asks, too,
// but shows nothing of it.
void ListHome(GameServer& server, Call& call) {
    const bool isShown = call.Number(ServerRules::SHOWN, 1) != 0;
    ListTutorials(server, call);
    ListBanners(server, call);
    call.Set("profileList", VipPass::ProfileList(server));
    ShopPass::ShowAtHome(server, *call.reply, isShown);
    for (auto [flag, list] : {std::pair{"userCharacterListFlg", "userCharaList"},
                              {"userEquipListFlg", "userEquipList"},
                              {"userItemListFlg", "userItemList"},
                              {"corpsDataListFlg", "corpsDataList"},
                              {"raidCorpsListFlg", "raidCorpsList"},
                              {"towerCorpsListFlg", "towerCorpsList"},
                              {"systemParamFlg", "systemParam"},
                              {"profileListFlg", "profileList"},
                              {"tutorialListFlg", "tutorialList"},
                              {"urlListFlg", "urlList"}})
        if (call.Number(flag, 1) == 0) call.Set(list, {});
    const Json samples = (*call.reply)["loginBonusList"];
    Json bonuses = Json::MakeArray();
    const std::string today = server.Now().Date().ToText();
    const Json& state = server.State();
    if (isShown && state["bonusDay"].AsText() != today) {
        constexpr double LONG = 14;
        const auto last = DateTime::Parse(state["bonusDay"].AsText());
        if (last && (server.Now().Date() - *last).TotalDays() >= LONG) server.Keep(BACK_DAYS, 0);
        for (auto& sample : samples.Items()) {
            const char* count = CountOf(server, sample);
            if (!count) continue;
            const auto length = static_cast<int64_t>(sample["loginBonusRewardList"].Items().size());
            const int64_t day = length > 0 ? state[count].AsLong() % length : 0;
            Json bonus = sample, rewards = Json::MakeArray();
            for (auto& one : sample["loginBonusRewardList"].Items()) {
                Json reward = one;
                reward.Set("rewardFlg", int64_t(static_cast<int64_t>(rewards.Items().size()) <= day));
                rewards.Add(reward);
            }
            PresentBox::Send(server, sample["loginBonusRewardList"][static_cast<size_t>(day)], DAILY_GIFT);
            bonus.Set("days", day + 1);
            bonus.Set("loginBonusRewardList", std::move(rewards));
            bonuses.Add(std::move(bonus));
        }
        if (VipPass::Effect(server, VipPass::GIFT) > 0) server.Keep(VIP_DAYS, state[VIP_DAYS].AsLong() + 1);
        if (state[BACK_DAYS]) server.Keep(BACK_DAYS, state[BACK_DAYS].AsLong() + 1);
        server.Keep(DAYS, state[DAYS].AsLong() + 1);
        server.Keep("bonusDay", today);
    }
    // New characters are introduced with the first gifts.
    if (bonuses.Items().empty() || state["bonusDays"].AsLong() > 1)
        call.Set("announceCharacterIdList", Json::MakeArray());
    constexpr int64_t FIRST_LESSON = 1, ITS_FIGHT = 1;  // a lesson that he has not finished begins with it, won or not
    const int64_t next = IsTutorialOpen(server, FIRST_LESSON) ? ITS_FIGHT : QuestBook(server).NextStory();
    call.Set({{"loginBonusList", std::move(bonuses)}, {"userQuestId", next}});
    Json player = Object({{"userId", server.UserId()}});
    call.Set({{"tutorialMarkFlg", int64_t(!server.HasPassed(People::BeginnerUntil(server, player)))},
              {"achieveRewardCount", Achievements::Waiting(server)}});
}
// What a code brings, each once a player.
constexpr int32_t UNKNOWN = -21701, USED = -21703;
Json Redeem(GameServer& server, Call& call, const std::string& code) {
    const Json codes = server.Sample("/rules/codes")["codes"];
    const auto known = std::ranges::find(codes.Items(), code, [](auto& one) { return one["code"].AsText(); });
    call.code = known == codes.Items().end()    ? UNKNOWN
                : server.State()["codes"][code] ? USED
                                                : static_cast<int32_t>((*known)["refusal"].AsLong());
    if (call.code != 0) return Json::MakeArray();
    server.Keep("codes", code, 1);
    return (*known)["rewardList"];
}
void RedeemCode(GameServer& server, Call& call) {
    const Json rewards = Redeem(server, call, call.Text("serialCode"));
    Json told = Json::MakeArray();
    for (auto& reward : rewards.Items()) {
        Belongings::AddReward(server, reward);
        Json& line = told.Add(Json::MakeObject());
        for (const char* what : {"kind", "value", "count"}) line.Set(what, reward[what]);
    }
    call.Set("rewardList", std::move(told));
}
// qeld.atom://gift/CODE has opened the game. The title tells only of refusals, so what it brings waits as a present.
void RedeemLink(GameServer& server, Call& call) {
    constexpr int32_t GIFT = 1009, TAKEN = -22502;
    const auto uri = FromBase64(call.Text("uri"));
    const std::string link(uri ? ByteView(*uri).Text() : "");
    const Json rewards = Redeem(server, call, link.substr(link.rfind('/') + 1));
    for (auto& reward : rewards.Items())
        reward["card"] ? Belongings::AddReward(server, reward)  // no present keeps what somebody has learnt
                       : PresentBox::Send(server, reward, GIFT);
    if (call.code == USED) call.code = TAKEN;
}

// One vote a player, until the next poll.
void Vote(GameServer& server, Call& call) { server.Keep("vote", call.Number("selectCharaId")); }
void ListVotes(GameServer& server, Call& call) {
    Json list = Json::MakeArray();
    for (Json enquete : (*call.reply)["enqueteList"].Items()) {
        enquete.Set("selectCharaId", server.State()["vote"].AsLong());
        list.Add(std::move(enquete));
    }
    call.Set("enqueteList", std::move(list));
}

void ListBelongings(GameServer& server, Call& call) {
    for (auto [flag, list] : {std::pair{"commonListFlg", "commonList"},
                              {"eventCharaListFlg", "eventCharaList"},
                              {"userCharacterListFlg", "userCharaList"},
                              {"userItemListFlg", "userItemList"},
                              {"userEquipListFlg", "userEquipList"}})
        if (call.Number(flag) != 0) call.Set(list, Belongings::Get(server, list));
    server.Save();  // a fight that goes on begins with this, and the next login has to know its number
}
}  // namespace

void HomeRules(ServerRules& rules) {
    rules.OfEvents({"vote"});
    rules.Answer({
        {"/Home/getHomeList", ListHome},
        {"/Home/getBannerList", ListBanners},
        {"/User/getTutorialList", ListTutorials},
        {"/User/editTutorialData", ClearTutorial},
        {"/Common/getCommonList", ListBelongings},
        {"/SpecialFavor/registSerialCode", RedeemCode},
        {"/SpecialFavor/getSerialReward", RedeemLink},
        {"/Enquete/answer", Vote},
        {"/Enquete/getEnqueteList", ListVotes},
    });
    rules.AtHome("userBondListFlg", [](GameServer& server, Call&) { Belongings::Tell(server, "userBondList"); });
    rules.After("/Quest/endQuestBattle", OpenTutorials);
}
