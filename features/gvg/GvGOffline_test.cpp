#include <gtest/gtest.h>

#include "battle/GameBattle.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GameNetWSCmdManager.h"
#include "features/gvg/GvGBtlOfflineCmdManager.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGBtlStateOfflineContext.h"

namespace {
using State = GvGBtlStateContext;

template <class Command>
struct Receiver : NetWSCmd<Command> {
    explicit Receiver(std::string& log) : m_Log(log) {}
    void OnRecv() override { m_Log += std::string(this->COMMAND) + " "; }
    std::string& m_Log;
};

class GvGOfflineTest : public testing::Test {
protected:
    GvGOfflineTest() {
        ReadSampleData();
        State::CreateInstance()->Initialize(EnGvGSetType::SetPvE);
        GvGBtlOfflineManager::CreateInstance();
        GvGBtlOfflineCmdManager::CreateInstance();
        GvGBtlOfflineCmdManager::Instance()->Clear();
        std::swap(m_Others, NetWSCmdReceiverList::LIST);
    }
    ~GvGOfflineTest() override {
        std::swap(m_Others, NetWSCmdReceiverList::LIST);
        State::Instance()->Initialize(EnGvGSetType::SetGvG);
        GameUser::Clear();
        GameParam::Reset();
    }
    static PveGuildList Side(const std::string& name, int64_t points, int32_t users) {
        PveUnitList attacker, defender;
        attacker.unitNo = 1, attacker.mCharaId = 2, attacker.level = 3;
        defender.unitNo = 6, defender.mCharaId = 2, defender.level = 3;
        PveUserList user;
        user.userName = name + "'s member";
        user.pveUnitList = {attacker, defender};
        PveGuildList side;
        side.guildName = name;
        side.tough = points;
        side.pveUserList = std::vector(static_cast<size_t>(users), user);
        return side;
    }
    static NetQuestStartPveBattle::DecodeData Reply() {
        NetQuestStartPveBattle::DecodeData reply;
        reply.limitTime = 3900;
        reply.pveGuildList = {Side("we", 9000, 1), Side("they", 12000, 2)};
        PveFixCrpList unit;
        unit.unitNo = 1, unit.mCharaId = 2, unit.level = 5;
        reply.pveFixedCorpsList = {unit};
        return reply;
    }
    std::string m_Log;
    decltype(NetWSCmdReceiverList::LIST) m_Others;
};

TEST_F(GvGOfflineTest, AQuestsReplyBecomesAWarAndTheBattlesState) {
    State& state = *State::Instance();
    state.PlayerBtlInfoOwner.SetBP(0, 7, INT64_MAX);  // from a battle whose clock ran ahead
    ASSERT_TRUE(GvGBtlOfflineManager::Instance()->SetupGuild(Reply()));
    EXPECT_EQ(state.GuildBtlInfoEnemy().Point(), 12000);
    EXPECT_EQ(state.GuildInfoEnemy().Name, "they");
    EXPECT_EQ(state.GuildInfoEnemy().PlayerInfoList.size(), 2);
    EXPECT_EQ(state.GetPlayerInfo(GameUser::UserId() + 1)->Name, "we's member");
    EXPECT_EQ(state.PlayerBtlInfoOwner.BP(), 200);
    EXPECT_EQ(state.GvGEndTime, State::GetNow().AddMinutes(65));
    EXPECT_GT(GvGBtlOfflineManager::Instance()->War()->GetPlayerUnitHp(0), 0);

    // Somebody may stand in both lines of a fixed corps.
    auto twice = Reply();
    twice.pveFixedCorpsList.push_back(twice.pveFixedCorpsList[0]);
    twice.pveFixedCorpsList[1].unitNo = 6;
    EXPECT_TRUE(GvGBtlOfflineManager::Instance()->SetupGuild(twice));
    ASSERT_GE(state.UnitInfoListOwner.size(), 2u);
    for (auto& unit : state.UnitInfoListOwner) EXPECT_EQ(unit.HP > 0, unit.m_UnitMasterId > 0);

    auto lacksSide = Reply();
    lacksSide.pveGuildList.pop_back();
    EXPECT_FALSE(GvGBtlOfflineManager::Instance()->SetupGuild(lacksSide));
    auto lacksUnits = Reply();
    lacksUnits.pveGuildList[1].pveUserList[1].pveUnitList.clear();
    EXPECT_FALSE(GvGBtlOfflineManager::Instance()->SetupGuild(lacksUnits));
}

TEST_F(GvGOfflineTest, MovesInEffectAreKeptByGuild) {
    auto& state = *State::Instance();
    state.GuildInfoOwner().GuildId = 7, state.GuildInfoEnemy().GuildId = 8;
    GvGBtlStateOfflineContext context;
    EXPECT_EQ(context.GetOugiList().size(), 3);
    ASSERT_TRUE(context.StartOugi(1, 7, 70));
    auto lasting = context.StartOugi(1, 8, 80);  // of the user's guild first
    ASSERT_EQ(lasting->size(), 2);
    EXPECT_EQ((*lasting)[0].GUILD_LIST.at(0).USER_ID, 80);
    EXPECT_EQ((*lasting)[1].GUILD_LIST.at(0).TIME_LIMIT, State::GetNowUnixTime() * 1000 + 30000);
    EXPECT_TRUE(context.StartOugi(1, 9, 90)->empty());
    EXPECT_EQ(context.GuildA.AbilityListDuring.GUILD_LIST.size(), 1);
}

TEST_F(GvGOfflineTest, AnswersComeOneACallInTheirOrder) {
    ASSERT_TRUE(GvGBtlOfflineManager::Instance()->SetupGuild(Reply()));
    auto& list = NetWSCmdReceiverList::LIST;
    list["STRIKE_BEGIN"] = std::make_shared<Receiver<GvG::STRIKE_BEGIN>>(m_Log);
    list["USE_ABILITY"] = std::make_shared<Receiver<GvG::USE_ABILITY>>(m_Log);
    list["GET_UNIT_INFO"] = std::make_shared<Receiver<GvG::GET_UNIT_INFO>>(m_Log);
    list["GET_ABILITY_INFO"] = std::make_shared<Receiver<GvG::GET_ABILITY_INFO>>(m_Log);

    auto manager = New<GameNetWSCmdManager>(true);
    manager->Initialize(1, 2);
    EXPECT_TRUE(manager->IsInitialized());
    NetWSCmd<GvG::USE_ABILITY> ability([](auto& send) { send.ABILITY_ID = 1; });
    NetWSCmd<GvG::STRIKE_BEGIN> strike;
    NetWSCmd<GvG::GET_ABILITY_INFO> info;
    NetWSCmd<GvG::GET_JOIN> join;
    for (GameNetWSCmdBase* command : std::initializer_list<GameNetWSCmdBase*>{&ability, &strike, &info, &join})
        manager->Send(*command);
    EXPECT_EQ(m_Log, "GET_ABILITY_INFO ");
    auto* answers = GvGBtlOfflineCmdManager::Instance();
    answers->Update();
    EXPECT_EQ(m_Log, "GET_ABILITY_INFO USE_ABILITY ");
    while (!answers->IsEmpty()) answers->Update();
    EXPECT_EQ(m_Log, "GET_ABILITY_INFO USE_ABILITY GET_UNIT_INFO STRIKE_BEGIN ");
}
}  // namespace
