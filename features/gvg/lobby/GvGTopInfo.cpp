#include "features/gvg/lobby/GvGTopInfo.h"

#include <algorithm>
#include <limits>

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/player/GameUser.h"
#include "features/gvg/GvGBtlStateContext.h"

using State = GvGBtlStateContext;

namespace {
constexpr int64_t OLDEST = 1;  // whatever the battle itself says is newer

void TakeGuild(State& state, int32_t guild, State::GuildInfo info, int32_t rank, int64_t point, int64_t pointMax,
               const ReplyList<DisputeMemberList>& members) {
    constexpr int64_t MOST = std::numeric_limits<int32_t>::max();
    state.GuildInfoList[size_t(guild)] = std::move(info);
    auto& battle = state.GuildBtlInfoList[size_t(guild)];
    battle.SetGuildRank(guild, rank, OLDEST);
    battle.SetPoint(guild, static_cast<int32_t>(std::min(point, MOST)), OLDEST);
    battle.SetPointMax(guild, static_cast<int32_t>(std::min(pointMax, MOST)), OLDEST);
    state.InitializeGuildInfo(guild, members);
}
State::GuildInfo::Honor HonorOf(const HonorInfo& honor) { return {honor.honorId, honor.year, honor.month}; }

void TakeDates(State& state, const NetDisputeGetDisputeInfo::DecodeData& info) {
    using Phase = State::eGvGBtlState;
    using Outcome = State::eGvGBtlResult;
    const auto take = [](DateTime& to, DateTime from) {
        if (!DateTimeExtension::isDefaultValue(from)) to = from;
    };
    const int64_t own = state.GuildBtlInfoOwner().Point(), enemy = state.GuildBtlInfoEnemy().Point();
    state.m_GvGBtlResult = Outcome::NONE;
    switch (info.status) {
        case Phase::WAIT:
        case Phase::TOTALING:
            take(state.NextGvGStartTime, info.startDt);
            take(state.GvGEndTime, info.endDt);
            if (info.sallyStatus >= Outcome::WIN && info.sallyStatus <= Outcome::DRAW)
                state.m_GvGBtlResult = info.sallyStatus;
            break;
        case Phase::BATTLE:
            state.GvGEndTime = info.endDt;
            take(state.NextGvGStartTime, info.startDt);
            break;
        case Phase::RESULT:
            state.m_GvGBtlResult = own > enemy ? Outcome::WIN : own < enemy ? Outcome::LOSE : Outcome::DRAW;
            break;
        default:
            break;
    }
}

}  // namespace

void GvGTopDisputeGetDisputeInfoAccess::Apply(const NetDisputeGetDisputeInfo::DecodeData& info) {
    State& state = *State::CreateInstance();
    TakeGuild(state, State::eGuild::OWNER,
              {.Name = info.allyGuildName,
               .GuildId = info.allyGuildId,
               .EmblemNo = info.allyEmblemId,
               .mCharaId = info.allyMCharaId,
               .HonorData = HonorOf(info.allyHonorData),
               .PointRank = info.allyPointRank,
               .EventVivtory = info.allyEventVictory,
               .EventDefeat = info.allyEventDefeat},
              info.allyGuildRank, info.allyPoint, info.allyPointMax, info.allyMemberList);
    TakeGuild(state, State::eGuild::ENEMY,
              {.Name = info.enemyGuildName,
               .GuildId = info.enemyGuildId,
               .EmblemNo = info.enemyEmblemId,
               .mCharaId = info.enemyMCharaId,
               .HonorData = HonorOf(info.enemyHonorData),
               .PointRank = info.enemyPointRank,
               .EventVivtory = info.enemyEventVictory,
               .EventDefeat = info.enemyEventDefeat},
              info.enemyGuildRank, info.enemyPoint, info.enemyPointMax, info.enemyMemberList);
#define EFFECT(n)                                                                                 \
    {info.roundEffectNum##n,           info.roundEffectStatus##n, info.roundEffectId##n,          \
     info.displayPattern##n,           info.roundEffectValue##n,  int16_t(info.secretSkillId##n), \
     int16_t(info.secretSkillLevel##n)}
    state.RoundEffectList = {{EFFECT(1), EFFECT(2), EFFECT(3)}};
#undef EFFECT
    state.IsEnableAgencyEntry = info.gvgProxyEntryFlg > 0;
    state.gvgRankUpdateFlg = info.gvgRankUpdateFlg > 0;
    state.gvgBattleFlg = info.gvgBattleFlg;
    state.MatchID = info.matchId;
    state.UnlockOrderNum = info.goreiNum, state.BoostDisputeFlg = info.boostDisputeFlg;
    state.m_GvGBtlState = info.status;
    state.RankEffectList.clear();
    for (const auto& effect : info.RankEffectList)
        state.RankEffectList.push_back({effect.secretId, effect.secretLevel});
    TakeDates(state, info);
    TakeTimes(info);

    state.gvgEventType = info.gvgEventType;
    state.gvgImageId = {info.gvgImageId1, info.gvgImageId2, info.gvgImageId3, info.gvgImageId4, info.gvgImageId5};
    state.gvgBackImageId = info.gvgBackImageId;
    state.gvgEventNoticeFlg = info.gvgEventNoticeFlg == 1;
    state.allyWinMarkTotal = info.allyWinMarkTotal, state.allyWinMark = info.allyWinMark;
    state.allyLeagueBonus = info.allyLeagueBonus, state.allyMemberCount = info.allyMemberCount;
    state.enemyWinMarkTotal = info.enemyWinMarkTotal, state.enemyWinMark = info.enemyWinMark;
    state.myWinMark = info.myWinMark;

    GameUser::m_GvGEventBackWaterFormationValue = info.backwaterFormationValue;
    GameUser::SetCommonParamAccess(info.commonList);
    GameUser::SetParamCharaAccess(info.userCharaList);
    GameUser::SetItemParamAccess(info.userItemList);
    GameUser::m_GvGBattleFlg = info.gvgBattleFlg == 1;
    GameParam::SetKizunaParamListAccess(info.userBondList);
}
