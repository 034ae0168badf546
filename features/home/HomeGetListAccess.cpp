#include "features/home/HomeGetListAccess.h"

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "data/player/VipUtils.h"
#include "game/GameUpdate.h"
#include "net/ApplyReply.h"
#include "scenes/GameLocalNotification.h"
#include "scenes/GameSceneBase.h"
#include "story/GameTuto.h"

using Reply = NetHomeGetHomeList::DecodeData;
using Tuto = GameTuto::eTutoDef;

namespace {
void ApplyDecks(const Reply& reply) {
    if (reply.corpsDataList.IsPresent()) GameUser::Corps().SetCorpsListAccess(reply.corpsDataList);
    for (auto& list : reply.gvgCorpsList)
        for (size_t i = 0; i < std::min<size_t>(list.corpsList.size(), OwnerGvGCorps::CORPS_LIST_MAX); ++i)
            if (auto* deck = GameUser::GvGCorps().GetCorps(static_cast<int32_t>(i))) deck->SetCorps(list.corpsList[i]);
    if (!reply.pvpCorpsList.empty()) GameUser::PvpCorps().SetCorpsListAccess(reply.pvpCorpsList);
    if (!reply.raidCorpsList.empty()) GameUser::RaidCorps().SetCorps(reply.raidCorpsList);
    if (!reply.towerCorpsList.empty()) GameUser::TowerCorps().SetCorps(reply.towerCorpsList);
}

void ApplyStamps(const Reply& reply) {
    if (reply.stampList.IsPresent()) {
        GameUser::m_StampInfoList.clear();
        for (auto& stamp : reply.stampList) {
            GameUser::StampInfo info;
            info.itemId = stamp.itemId;
            if (auto* item = GameParam::GetItemFromDataIdOrNull(stamp.itemId))
                info.stampId = item->GetParam(ParamItem::EFFICACY1);
            info.orderNo = stamp.seq + 1;
            info.isFavorite = stamp.favoriteFlag == 1;
            if (info.isFavorite) info.hopeOrderNo = info.orderNo;
            GameUser::m_StampInfoList.push_back(info);
        }
    }
    // The list names the same four each time.
    auto& four = reply.profileFavoriteCharaCorpList;
    if (four.ucharaId1 || four.ucharaId2 || four.ucharaId3 || four.ucharaId4)
        GameUser::m_FavoriteCharaList = {four.ucharaId1, four.ucharaId2, four.ucharaId3, four.ucharaId4};
}

void ApplySwitches(const Reply& reply) {
    const auto& tuto = *GameTuto::Instance();
    for (auto [flag, id] : {std::pair{&GameUser::m_DispatchFlag, Tuto::STEP_TUTO_FLAG104},
                            {&GameUser::m_GuildFlag, Tuto::STEP_TUTO_FLAG105},
                            {&GameUser::m_SalonFlag, Tuto::STEP_TUTO_FLAG106},
                            {&GameUser::m_EquipUnlockFlag, Tuto::STEP_TUTO_FLAG108},
                            {&GameUser::m_LegionFlag, Tuto::STEP_TUTO_FLAG103}})
        *flag |= tuto.ChkClear(id);
    for (auto [flag, value] : {std::pair{&GameUser::m_StrengBoostFlag, reply.boostStrengthFlg},
                               {&GameUser::m_QuestBoostFlag, reply.boostQuestFlg},
                               {&GameUser::m_AreaBoostFlag, reply.boostAreaFlg},
                               {&GameUser::m_GvGBoostFlag, reply.boostDisputeFlg},
                               {&GameUser::m_EventBoostFlag, reply.boostEventFlg},
                               {&GameUser::m_AdvanceEventBoostFlag, reply.boostAdvanceEventFlg},
                               {&GameUser::m_PvPOpen, reply.pvpOpenStatus},
                               {&GameUser::m_ReviewTargetUserFlg, reply.reviewTargetFlg}})
        *flag = value == 1;
    GameUser::m_PvPOpenStatus = reply.pvpOpenStatus;
    if (!reply.shrineStatus.empty()) {
        GameUser::m_ShrineVisitFlg = reply.shrineStatus[0].visitFlg;
        GameUser::m_ShrineOfferingFlg = reply.shrineStatus[0].offeringFlg;
        GameUser::m_ShrineBoostFlg = reply.boostShrineFlg;
    }
    GameUser::m_TaskKind = reply.legionAchieveCompleteKbn;
    GameUser::SetVipList(&reply.vipList);
}

// Reminds of the guild's next battles, three days ahead: once to make up the deck, once just before they begin.
void PlanReminders(const Reply& reply) {
    using Use = GameLocalNotification::eUseType;
    auto* plan = GameUpdate::Instance() ? GameUpdate::Instance()->LocalNotification() : nullptr;
    if (!plan) return;
    for (int32_t use = Use::CORP_GVG_AM_1; use <= Use::START_GVG_PM_3; ++use) plan->SetNotificationCancel(use);
    if (!GameTuto::Instance()->ChkClear(Tuto::STEP_TUTO_FLAG013)) return;
    const DateTime now = GameClock::ServerNow();
    const auto remind = [&](DateTime first, int32_t message, int32_t use) {
        const auto seconds = static_cast<int32_t>((first - now).TotalSeconds());
        for (int32_t day = 0; day < 3; ++day)
            if (first.AddDays(day).DayOfWeek() == 0)
                plan->SetNotificationCancel(use + day);
            else
                plan->SetNotificationRequest(ComMes(message), seconds + 86400 * day, use + day);
    };
    const auto series = [&](int32_t type, std::array<std::string, 3> times, int32_t deckUse, int32_t startUse) {
        constexpr int32_t DECK = 83, START = 84, DECK_AHEAD = 15, START_AHEAD = 5;
        if (type < 1 || type > 3) return;  // no battle at that time of the day
        const auto time = DateTime::Parse(times[size_t(type - 1)], GameDefine::GVG_TIME_FORMAT);
        if (!time) return;
        DateTime begin = now.Date() + time->TimeOfDay();
        if (begin < now) begin = begin.AddDays(1);
        remind(begin.AddMinutes(-(GameDefine::GvgReMatchTime() + DECK_AHEAD)), DECK, deckUse);
        remind(begin.AddMinutes(-START_AHEAD), START, startUse);
    };
    series(reply.gvgDtType1, {GameDefine::GvgNoonTime1(), GameDefine::GvgNoonTime2(), GameDefine::GvgNoonTime3()},
           Use::CORP_GVG_AM_1, Use::START_GVG_AM_1);
    series(reply.gvgDtType2, {GameDefine::GvgNightTime1(), GameDefine::GvgNightTime2(), GameDefine::GvgNightTime3()},
           Use::CORP_GVG_PM_1, Use::START_GVG_PM_1);
}

void Apply(NetHomeGetHomeList& command) {
    const Reply& reply = command.data;
    if (!reply.systemParam.empty()) GameDefine::SetSystemParamAccess(reply.systemParam[0]);
    ApplyReply(reply);
    ApplyDecks(reply);
    if (!reply.profileList.empty()) GameUser::SetProfileParamAccess(reply.profileList);
    if (reply.tutorialList.IsPresent()) GameTuto::Instance()->SetTutoListSave(reply.tutorialList);
    if (reply.dispatchList.IsPresent()) GameUser::Town().SetDispatchCorp(reply.dispatchList);
    ApplySwitches(reply);
    for (size_t i = 0; i < reply.urlList.size(); ++i)
        UrlDefine::SetUrl(static_cast<int32_t>(i), reply.urlList[i].androidUrl, reply.urlList[i].linkDisplayType == 2);
    PlanReminders(reply);
    ApplyStamps(reply);
    GameUser::m_LastCharacterData = reply.lastCharacterDate;
    GameUser::m_LegionId = reply.legionId;
    GameUser::m_LegionFeverFlag = reply.legionFeverFlg != 0;
    HomeGetListAccess::News.Take(reply);
}
}  // namespace

void HomeNews::Take(const Reply& reply) {
    const auto keep = [](auto& to, const auto& from) {
        if (!from.empty()) to = from;
    };
    keep(loginBonusList, reply.loginBonusList), keep(announceCharacterIdList, reply.announceCharacterIdList);
    keep(imageIdList, reply.imageIdList), keep(raidImageIdList, reply.raidImageIdList);
    keep(pvpResultList, reply.pvpResultList);
    if (std::ranges::any_of(reply.couponList, [](auto& coupon) { return coupon.rewardFlg == 1; }))
        couponList = reply.couponList;
    if (reply.gvgRankBefore > 0 && reply.gvgRankAfter > 0)
        gvgRankBefore = reply.gvgRankBefore, gvgRankAfter = reply.gvgRankAfter;
    if (reply.gvgTournamentNoticeFlg == 1) gvgTournamentNoticeFlg = 1;
    if (reply.unityNoticeFlg == 1) leagueEnd = reply;
}

HomeGetListAccess::HomeGetListAccess(NetHomeGetHomeList::Keys flags) : Access(flags, Apply) {
    if (flags.pvpResultDisplayFlg) NewsDay = Today();
}
DateTime HomeGetListAccess::Today() {
    const DateTime now = GameClock::ServerNow().AddSeconds(-3);
    return (now - (GameClock::ToClientTime(now) - now)).Date();  // the server's day, also for who travels
}

void HomeGetListComAccess::SetSendData(bool needOption, Task task, bool checkCharacter, bool pvpResultDisplay) {
    m_NeedOptionFlg = needOption;
    m_Task = std::move(task);
    m_GetCheckNewCharacterFlg = checkCharacter;
    m_PvpResultDisplay = pvpResultDisplay;
}

bool HomeGetListComAccess::IsReady() {
    return GameSceneBase::ChkErrorAccess() || m_StepAccess == eStepAccess::COMPLETE;
}

void HomeGetListComAccess::CallbackContAccess() {
    using Stat = GameNetStepBase::eAccessStat;
    if (m_StepAccess == eStepAccess::START) {
        auto* vip = GameUser::VipList();
        const bool expired = std::exchange(GameUser::m_VipEffectTypeCharacterChargeExpired, false);
        const bool boxChanged =
            vip && (expired || VipUtils::IsVipEffectExpired(vip->effect,
                                                            VipSettings::VipEffectType::VipEffectTypeCharacterCharge));
        const auto all = static_cast<int16_t>(m_NeedOptionFlg);
        const auto also = [&](bool flag) { return static_cast<int16_t>(m_NeedOptionFlg || flag); };
        m_NetAccess =
            New<HomeGetListAccess>(NetHomeGetHomeList::Keys{.userCharacterListFlg = all,
                                                            .userItemListFlg = 1,
                                                            .corpsDataListFlg = all,
                                                            .gvgCorpsListFlg = all,
                                                            .systemParamFlg = all,
                                                            .profileListFlg = also(boxChanged),
                                                            .tutorialListFlg = 1,
                                                            .userBondListFlg = all,
                                                            .dispatchListFlg = 1,
                                                            .checkNewCharacterFlg = also(m_GetCheckNewCharacterFlg),
                                                            .raidCorpsListFlg = all,
                                                            .gvgRankChkFlg = all,
                                                            .chkMagicStone = all,
                                                            .userEquipListFlg = all,
                                                            .urlListFlg = 1,
                                                            .chalCorpsListFlg = 1,
                                                            .pvpCorpsListFlg = 1,
                                                            .towerCorpsListFlg = 1,
                                                            .pvpResultDisplayFlg = also(m_PvpResultDisplay),
                                                            .stampListFlg = 1});
        m_StepAccess = eStepAccess::WAIT;
    }
    if (m_StepAccess != eStepAccess::WAIT) return;
    const int32_t status = m_NetAccess->ContMain();
    if (status != Stat::COMPLETE && status != Stat::FAILED && status != Stat::ERROR) return;
    m_StepAccess = eStepAccess::COMPLETE;
    if (status == Stat::COMPLETE && m_Task) m_Task(m_NetAccess->GetNetAccess());
}
