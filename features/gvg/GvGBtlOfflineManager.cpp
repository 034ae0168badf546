#include "features/gvg/GvGBtlOfflineManager.h"

#include <algorithm>

#include "battle/GameBattle.h"
#include "data/GameClock.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Random.h"
#include "features/gvg/GvGBtlStateContext.h"

namespace {
using State = GvGBtlStateContext;

GvG::WarRules Rules() {
    GvG::WarRules rules;
    rules.Hp = [](int32_t id, int32_t level) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(id);
        return chara ? chara->GetParamAddLevel(ParamChara::HP, level, 0, 0) : 0;
    };
    rules.NeedBp = [](int32_t id) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(id);
        return chara ? chara->GetParam(ParamChara::NEED_BP) : 0;
    };
    rules.Ougi = [](int32_t id) -> std::optional<GvG::WarOugi> {
        auto* ougi = GameParam::GetOugiFromDataIdOrNull(id);
        if (!ougi) return {};
        return GvG::WarOugi{ougi->GetParam(ParamOugi::eParam::EFFECT_TYPE),
                            ougi->GetParam(ParamOugi::eParam::NEED_POINT), ougi->GetParam(ParamOugi::eParam::IS_GOUREI),
                            GameParam::IsKachikomiOugi(id)};
    };
    rules.OrderOugi = [](int32_t order) {
        auto* ougi = GameParam::GetGoureiOugi(order);
        return ougi ? ougi->GetParam(ParamOugi::eParam::DATA_ID) : 0;
    };
    rules.Random = [](int32_t count) { return RandomInt(0, count); };
    rules.Now = [] { return State::GetNowUnixTime() * 1000; };
    rules.ServerTime = &State::GetClientTimeUTCms;
    rules.goreiCountUp = State::m_SystemGoreiCountUpValue = 750;
    rules.recoveryRate = State::m_SystemRecoveryRate = 0.2f;
    rules.revivalPercent = State::m_SystemRateRecoveryOffense;
    return rules;
}

void AddCard(std::vector<GvG::WarUnit>& units, int64_t id, bool isAttacker) {
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(id);
    if (!card) return;
    units.push_back(
        {card->m_OwnerChara->GetMasterParam(ParamChara::DATA_ID), card->m_OwnerChara->Level(), isAttacker, id});
}

GvG::WarSide SideOf(const PveGuildList& from) {
    GvG::WarSide side;
    side.name = from.guildName;
    side.emblem = from.emblemId;
    side.chara = from.bossMCharaId;
    side.point = static_cast<int32_t>(std::clamp<int64_t>(from.tough, 0, INT32_MAX));
    side.goreiCount = from.goreiCount;
    for (const PveUserList& user : from.pveUserList) {
        GvG::WarMember& member = side.members.emplace_back();
        member.name = user.userName;
        for (const PveUnitList& unit : user.pveUnitList)
            member.units.push_back({unit.mCharaId, unit.level, unit.unitNo < 6});
    }
    return side;
}

int32_t LeaderOfPlayer() {
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(GameUser::UserCharaId());
    return card ? card->m_OwnerChara->GetMasterParam(ParamChara::DATA_ID) : 0;
}
}  // namespace

bool GvGBtlOfflineManager::SetupGuild(const NetQuestStartPveBattle::DecodeData& data) {
    if (data.pveGuildList.size() < 2) return false;
    std::array<GvG::WarSide, 2> sides{SideOf(data.pveGuildList[0]), SideOf(data.pveGuildList[1])};
    for (const auto& side : sides)
        if (std::ranges::any_of(side.members, [](auto& member) { return member.units.empty(); })) return false;

    std::vector<GvG::WarUnit> units;
    State::m_UseFixUnit = !data.pveFixedCorpsList.empty();
    for (const PveFixCrpList& unit : data.pveFixedCorpsList)
        units.push_back({unit.mCharaId, unit.level, unit.unitNo < 6});
    if (!State::m_UseFixUnit) {
        for (int64_t id :
             {data.userCharaId1, data.userCharaId2, data.userCharaId3, data.userCharaId4, data.userCharaId5})
            AddCard(units, id, true);
        for (int64_t id :
             {data.userCharaId6, data.userCharaId7, data.userCharaId8, data.userCharaId9, data.userCharaId10})
            AddCard(units, id, false);
    }
    Begin(GvG::PlanQuestWar(GameUser::UserId(), std::move(units), std::move(sides), GameBattle::m_PvEClass),
          TimeSpan::FromSeconds(data.limitTime));
    return true;
}

void GvGBtlOfflineManager::SetupDefaultGuild(int32_t enemies) {
    using Corps = OwnerGvGCorps::eCorpType;
    std::vector<GvG::WarUnit> units;
    if (auto* corps = GameUser::GvGCorps().Corps())
        for (auto type : {Corps::ATTACK, Corps::DEFENCE})
            for (int64_t id : corps->GetUnitDbIdListForGvG(type)) AddCard(units, id, type == Corps::ATTACK);
    Begin(GvG::PlanPracticeWar(GameUser::UserId(), std::move(units), enemies), TimeSpan::FromMinutes(15));
}

void GvGBtlOfflineManager::Begin(const GvG::WarPlan& plan, TimeSpan length) {
    State& state = *State::CreateInstance();
    State::m_OfflineTime = GameClock::ServerNow();
    State::BattleTimeSpan = {};
    if (State::m_UseFixUnit && plan.kind == GvG::eWarKind::QUEST) {
        std::vector<State::GvGBtlReplayContext::CpuUnit> fixed;
        for (const GvG::WarUnit& unit : plan.units) fixed.push_back({unit.isAttacker ? 1 : 6, unit.chara, unit.level});
        state.SetupFixUnitInfoList(fixed);
    } else {
        state.UnitInfoListOwner.clear();
        for (const GvG::WarUnit& unit : plan.units)
            state.AddUnit(unit.card,
                          unit.isAttacker ? OwnerGvGCorps::eCorpType::ATTACK : OwnerGvGCorps::eCorpType::DEFENCE);
    }
    m_War.emplace(Rules(), plan);
    // The first values count as the oldest, whatever clock an earlier battle went by.
    constexpr int64_t OLDEST = 1;
    NetWSCmdUpdateTime::Reset();
    for (int32_t side : {GvG::GuildWar::OWN, GvG::GuildWar::ENEMY}) {
        const GvG::WarSide& from = plan.sides[static_cast<size_t>(side)];
        const auto& players = m_War->m_Sides[side].players;
        std::vector<DisputeMemberList> members;
        auto add = [&](const std::string& name, int32_t leader) {
            DisputeMemberList& member = members.emplace_back();
            member.userId = players[members.size() - 1].USER_ID;
            member.userName = name;
            member.postType = m_War->GetPost(member.userId);
            member.leaderCharaList.mCharaId = leader;
        };
        if (side == GvG::GuildWar::OWN) add(GameUser::UserName(), LeaderOfPlayer());
        for (const GvG::WarMember& member : from.members) add(member.name, member.units[0].chara);
        state.InitializeGuildInfo(side, members);
        State::GuildInfo& info = state.GuildInfoList[static_cast<size_t>(side)];
        info.GuildId = from.guildId;
        info.mCharaId = from.chara;
        info.Name = from.name;
        info.EmblemNo = from.emblem;

        GvG::sAttackResultGuild guild;
        static_cast<GvG::sGuildStatus&>(guild) = m_War->m_Sides[side].status;
        guild.PLAYER_STATE_LIST = {players[0]};
        state.InitializeGuildBtlInfo(side, guild, OLDEST);
    }
    state.GvGEndTime = State::GetNow() + length;
    state.SetGvGBtlState(State::eGvGBtlState::BATTLE);
    state.SetGvGBtlResult(State::eGvGBtlResult::NONE);
    state.PlayerBtlInfoOwner.UsableOugiList = m_War->m_OugiList;
}
