#include "features/gvg/lobby/GvGResult.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/status/CardDataUtil.h"

using MVP = GvGResult::PersonalRecord::MVP;

namespace {
constexpr const char* NOBODY = "該当者なし";

template <class Reply>
GvGResult::Guild Own(const Reply& reply) {
    return {reply.allyGuildId,    reply.allyGuildName, reply.allyEmblemId,  reply.allyMCharaId,
            reply.allyPoint,      reply.allyPointMax,  reply.allyComboMax,  reply.allyDefeatTotal,
            reply.allyGuildRank,  reply.allyHonorData, reply.allyPointRank, reply.allyEventVictory,
            reply.allyEventDefeat};
}
template <class Reply>
GvGResult::Guild Enemy(const Reply& reply) {
    return {reply.enemyGuildId,    reply.enemyGuildName, reply.enemyEmblemId,  reply.enemyMCharaId,
            reply.enemyPoint,      reply.enemyPointMax,  reply.enemyComboMax,  reply.enemyDefeatTotal,
            reply.enemyGuildRank,  reply.enemyHonorData, reply.enemyPointRank, reply.enemyEventVictory,
            reply.enemyEventDefeat};
}

GvGResult::PersonalRecord RecordOf(const DisputeMvpList& from) {
    GvGResult::PersonalRecord record;
    record.SocreOwner = {from.point,     from.attack, from.officeBreak,       from.defeat,           from.secretSkill,
                         from.damageMax, from.combo,  from.defeatUserCounter, from.countDefenseAlive};
    record.rewardList = from.rewardList;
    for (const auto& user : from.mvpUserList) {
        if (user.mvpType < 1 || user.mvpType > MVP::eItem::NUM) continue;
        const auto& leader = user.leaderCharaList;
        MVP& best = record.MVPList[size_t(user.mvpType - 1)];
        best = {user.mvpType - 1, user.userId,     user.userId ? user.userName : NOBODY,
                user.value,       leader.mCharaId, leader.level};
        if (user.userId)
            best.exSkillStatus = CardDataUtil::GetExSkillStatus(*CardDataUtil::GetUserChara2CardDataAdapter(leader));
    }
    return record;
}
}  // namespace

GvGResult::PersonalRecord::PersonalRecord() {
    for (int32_t i = 0; i < MVP::eItem::NUM; ++i) MVPList[size_t(i)].m_item = i;
}

template <class Reply>
void GvGResult::Take(const Reply& reply) {
    GuildOwner = Own(reply), GuildEnemy = Enemy(reply);
    Result = reply.sallyStatus;
    for (const auto& from : reply.conditionRewardList) {
        auto& reward = RewardList.emplace_back();
        reward = {from.trigger,  from.kind,  from.value,  from.count,
                  from.levelMax, from.level, from.awaken, from.transcends};
        reward.entryAddRewardCount = reply.entryAddRewardCount;
        if (reward.Trigger != Reward::eTrigger::WIN) continue;
        reward.PostRewardCount = reply.postRewardCount;
        reward.winAddRewardCount = reply.winAddRewardCount;
        reward.greatAddRewardCount = reply.greatAddRewardCount;
    }
    if (!reply.mvpList.empty()) Record = RecordOf(reply.mvpList[0]);
    for (const auto& row : reply.userRankingList) {
        const auto &own = row.allyLeaderCharaList, &enemy = row.enemyLeaderCharaList;
        RankingInGuild.push_back({row.rank,
                                  {row.userId, row.userName, own.mCharaId, own.level, row.point, row.attack, row.defeat,
                                   row.secretSkill, row.combo, row.defeatUserCounter, row.countDefenseAlive},
                                  {row.enemyUserId, row.enemyUserName, enemy.mCharaId, enemy.level, row.enemyPoint,
                                   row.enemyAttack, row.enemyDefeat, row.enemySecretSkill, row.enemyCombo,
                                   row.enemyDefeatUserCounter, row.enemyCountDefenseAlive}});
    }
    if (reply.boostDisputeFlg == 1)
        for (const auto& boost : reply.boostDisputeFlgList) {
            if (boost.allBoostFlg != 1 && boost.joinBoostFlg < 1 && boost.winBoostFlg < 1) continue;
            BoostFlg = true, AllBoostFlg = boost.allBoostFlg == 1;
            JoinBoostFlg = std::max(boost.joinBoostFlg, 0), WinBoostFlg = std::max(boost.winBoostFlg, 0);
            break;
        }
    gvgEventType = reply.gvgEventType, gvgBackImageId = reply.gvgBackImageId;
    allyWinMarkTotal = reply.allyWinMarkTotal, allyWinMark = reply.allyWinMark;
    allyLeagueBonus = reply.allyLeagueBonus, allyMemberCount = reply.allyMemberCount;
    enemyWinMarkTotal = reply.enemyWinMarkTotal, enemyWinMark = reply.enemyWinMark, myWinMark = reply.myWinMark;
}

void GvGResult::InitializeFormInfo(const NetDisputeGetDisputeInfo::DecodeData& info) {
    *this = {};
    YMD = DateTimeExtension::ToIntYYYYMMDD(info.startDt), Round = info.round;
    GameUser::m_GvGEventBackWaterFormationValue = info.backwaterFormationValue;
    Take(info);
}
void GvGResult::InitializeFormResult(int32_t ymd, int32_t round, const NetDisputeGetDisputeResult::DecodeData& result) {
    *this = {};
    YMD = ymd, Round = round;
    Take(result);
}

void GvGResult::SetupTutorialData() {
    constexpr int32_t RIVAL = 76, MEDAL = 24;
    *this = {};
    Round = Result = 1;
    auto* avatar = GameUser::GetOwnerCharaFromDbIdOrNull(GameUser::m_UserAvaterId);
    GuildOwner = {.ID = GameUser::m_UserId,
                  .Name = ComMes(common_GvGBtlOfflineGuildNameOwner, {GameUser::UserName()}),
                  .mCharaId = avatar ? avatar->m_OwnerChara->DataID() : 0,
                  .Point = 9999,
                  .ChainNum = GameOption::m_GvGTutorialComboMax,
                  .Defeat = GameOption::m_GvGTutorialDefeatNum,
                  .GuildRank = 1,
                  .WinCount = 1,
                  .LoseCount = 1};
    GuildEnemy = {.Name = ComMes(common_GvGBtlOfflineGuildNameEnemy),
                  .mCharaId = RIVAL,
                  .GuildRank = 2,
                  .WinCount = 2,
                  .LoseCount = 2};
    RewardList = {{.Trigger = Reward::eTrigger::JOIN, .Value = MEDAL, .Count = 5}};
}

// --- The battles before

void GvGHistory::Initialize(const NetDisputeGetDisputeInfo::DecodeData& info) {
    HistoryList.clear();
    for (const auto& record : info.recordList)
        HistoryList.push_back({record, DateTimeExtension::ToIntYYYYMMDD(record.startDt)});
    IsExistYDay1stLog = info.oldRecordFlg1 > 0, IsExistYDay2ndLog = info.oldRecordFlg2 > 0;
}
