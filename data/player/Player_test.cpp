#include <gtest/gtest.h>

#include "data/GameDefine.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerEquip.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerItem.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "data/source/SampleData.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "net/ApplyReply.h"
#include "net/commands/Home.h"
#include "scenes/GameLocalNotification.h"

namespace {
constexpr int64_t BIG = (int64_t{1} << 40) + 2;  // what 32 bits would take for card 2

UserCharaList Card(int64_t id, int32_t character) {
    UserCharaList card;
    card.userCharaId = id, card.mCharaId = character, card.level = 1;
    return card;
}
// The sample player, as the home screen gets him.
struct Player : testing::Test {
    Player() {
        ReadSampleData();
        GameUser::Clear();
        decltype(NetHomeGetHomeList::data) home;
        ReadJson(*ReadTextFile("content/server/Home/getHomeList.json"), home);
        ApplyReply(home);
        GameUser::SetProfileParamAccess(home.profileList);
        GameUser::Corps().SetCorpsListAccess(home.corpsDataList);
        GameParamLoad::SetLastReleasedChara(home.cDataNum);
    }
    ~Player() override {
        GameUser::Clear();
        GameParam::Reset();
    }
    static OwnerChara& Owned(int64_t id) { return *GameUser::GetOwnerCharaFromDbId(id)->POwnerChara(); }
};

TEST_F(Player, HasWhatTheReplySays) {
    EXPECT_EQ(GameUser::m_Money, 25000);
    EXPECT_EQ(GameUser::GetHaveCharaNum(), 7);
    EXPECT_EQ(GameUser::GetHaveEquipNum(), 13);
    EXPECT_EQ(GameUser::GetOwnerItemNumFromDbId(11), 20);
    EXPECT_EQ(GameUser::GetOwnerItemNumFromDbId(1), GameUser::AllStone());
    EXPECT_EQ(GameParam::GetCharaFromDataIdOrNull(278)->GetParam(ParamChara::DATA_ID), 278);
    EXPECT_FALSE(GameParam::m_FailLoadCharaData);
    OwnerChara& card = Owned(1);
    EXPECT_EQ(card.GetMasterParam()->GetCardName(), "灯野\u00a0蓮");
    EXPECT_EQ(card.GetCurrentSkillId(eSkillKind::SKILL_ATTACK), card.GetMasterParam(ParamChara::SKILL_ATTACK_ID));
    EXPECT_GT(card.GetBattlePower(-1, true), card.GetBattlePower(-1, false));
    EXPECT_GT(card.GetParamAddLevel(ParamChara::ATTACK, 0, -1, -1, true, false),
              card.GetParamAddLevel(ParamChara::ATTACK, 0, -1, -1, false, false));
    EXPECT_TRUE(GameUser::GetOwnerCharaFromDbId(1)->HaveExSkill());
    EXPECT_FALSE(GameUser::GetOwnerCharaFromDbId(2)->HaveExSkill());
    EXPECT_GT(GameUser::Corps().GetActiveTotalPower(), 0);
    EXPECT_FALSE(GameUser::IsEnableSellUnit(1));
    EXPECT_TRUE(GameUser::IsEnableSellUnit(6));
    EXPECT_TRUE(GameUser::IsEnableSellEquip(3));
}

TEST_F(Player, ReplacesPoolsWhole) {
    LogCapture log;
    GameUser::SetParamCharaAccess({});  // the reply has no such list
    EXPECT_EQ(GameUser::GetHaveCharaNum(), 7);
    GameUser::SetParamCharaAccess(std::vector{Card(BIG, 2), Card(2, 3)});
    EXPECT_EQ(GameUser::GetHaveCharaNum(), 2);
    EXPECT_EQ(Owned(BIG).DataID(), 2);
    EXPECT_EQ(Owned(2).DataID(), 3);
    EXPECT_EQ(GameUser::GetOwnerCharaFromDbIdOrNull(1), nullptr);
    EXPECT_EQ(log.Count(), 0);
    std::vector<UserCharaList> many(GameUser::OWNER_CHARA_MAX + 5, Card(7, 1));
    GameUser::SetParamCharaAccess(many);
    EXPECT_EQ(GameUser::GetHaveCharaNum(), GameUser::OWNER_CHARA_MAX);
    EXPECT_EQ(log.Count(), 1);
    GameUser::SetItemParamAccess(std::vector<UserItemList>(GameUser::OWNER_ITEM_MAX + 1));
    GameUser::SetEquipParamAccess(std::vector<UserEquipList>(GameUser::OWNER_EQUIP_MAX + 1));
    EXPECT_EQ(log.Count(), 3);
    GameUser::SetItemParamAccess(std::vector<UserItemList>{{11, 20, {}}});
    GameUser::SetItemParamAccess(ReplyList<UserItemList>(0));
    EXPECT_EQ(GameUser::GetOwnerItemNumFromItemKind(0), 0);  // the emptied slot keeps its count
    GameUser::SetParamCharaAccess(ReplyList<UserCharaList>(0));
    EXPECT_EQ(GameUser::GetHaveCharaNum(), 0);
    // With nothing there, questions answer nothing.
    EXPECT_EQ(GameUser::GetOwnerChara(0)->POwnerChara()->GetBattlePower(-1, true), 0);
    EXPECT_FALSE(GameUser::IsEnableSellUnit(99));
    EXPECT_FALSE(GameUser::IsEnableSellEquip(99));
    EXPECT_TRUE(GameUser::GetSameCharaOwnerCharaDbIdListFromDbId(99).empty());
}

TEST_F(Player, KnowsWhoWearsWhat) {
    UserEquipList piece;
    piece.userEquipId = 50, piece.equipId = 1, piece.userCharacterId = int64_t{1} << 32;
    GameUser::SetEquipParamAccess(std::vector{piece});
    EXPECT_FALSE(GameUser::IsEnableSellEquip(50));
    piece.userCharacterId = 0;
    GameUser::SetEquipParamAccess(std::vector{piece});
    EXPECT_TRUE(GameUser::IsEnableSellEquip(50));

    OwnerEquip equip(0);
    piece.level = 5;
    piece.potentialAbilityList = std::vector<UserEquipPotentialAbilityList>{{3001}, {3002}};
    equip.SetParamAccess(piece);
    EXPECT_EQ(equip.GetParam(OwnerEquip::POTENTIAL_ABILITY1), 0);
    piece.potentialAbilityList = std::vector<UserEquipPotentialAbilityList>{{3001}, {3002}, {3003}, {3004}};
    equip.SetParamAccess(piece);
    EXPECT_EQ(equip.GetParam(OwnerEquip::POTENTIAL_ABILITY3), 3003);
    EXPECT_EQ(equip.GetEquipSkillParam(0, 0), equip.GetMasterParam()->GetEquipSkillParam(0, 0, 5));
}

TEST_F(Player, SupportsStayWithTheirCard) {
    UserCharaList carrier = Card(1, 1);
    carrier.supportCharaList = std::vector<UserSupportCharaList>{{2, 2, 0, 0, 6}};
    GameUser::SetParamCharaAccess(std::vector{Card(2, 2), carrier});
    EXPECT_EQ(Owned(1).m_SupportCharaList[0].userCharaId, 2);
    EXPECT_FALSE(GameUser::IsEnableSellUnit(2));
    EXPECT_GT(Owned(1).GetParamAddLevel(ParamChara::HP, 0, -1, -1, false, true),
              Owned(1).GetParamAddLevel(ParamChara::HP, 0, -1, -1, false, false));
    // Now in another slot, and without the list.
    GameUser::SetParamCharaAccess(std::vector{Card(1, 1), Card(2, 2)});
    EXPECT_EQ(Owned(1).m_SupportCharaList[0].userCharaId, 2);
    EXPECT_TRUE(Owned(2).m_SupportCharaList.empty() || Owned(2).m_SupportCharaList[0].userCharaId == 0);
    // The same for a record that a screen uses for one card after another.
    OwnerChara shown(0);
    shown.SetParamAccess(carrier);
    shown.SetParamAccess(Card(1, 1));
    EXPECT_EQ(shown.m_SupportCharaList.size(), 1u);
    shown.SetParamAccess(Card(2, 2));
    EXPECT_TRUE(shown.m_SupportCharaList.empty());
}

TEST_F(Player, ExtraSkillsReplaceNormalOnesOnceTheyHaveALevel) {
    using Kind = GameCardDataAdapter::SkillKind;
    const OwnerChara empty(0);
    EXPECT_EQ(std::tuple(empty.DataID(), empty.DbId(), empty.GetMasterParam(ParamChara::HP), empty.GetCharaCost()),
              std::tuple(-1, -1, 0, 0));
    for (int32_t slot = 0; slot < eSkillKind::NUM; ++slot) EXPECT_EQ(empty.GetSkillName(slot), "") << slot;

    UserCharaList card = Card(1, 1);
    card.normalSkillList.heatActionSkillLv = 4;
    card.bondLevel = 70000;
    GameUser::SetParamCharaAccess(std::vector{card, Card(2, 2)});
    EXPECT_EQ(Owned(1).KizunaLevel(), 4464);
    EXPECT_EQ(Owned(1).GetCurrentSkillId(eSkillKind::HEAT), Owned(1).GetMasterParam(ParamChara::HEAT_ACTION_ID));
    EXPECT_EQ(Owned(1).GetCurrentSkillLevel(eSkillKind::HEAT), 4);
    EXPECT_FALSE(GameUser::GetOwnerCharaFromDbId(1)->AnyReleaseExSkill());
    card.extraSkillList.heatActionSkillLv = 1;
    GameUser::SetParamCharaAccess(std::vector{card, Card(2, 2)});
    EXPECT_EQ(Owned(1).GetCurrentSkillId(eSkillKind::HEAT), GameParam::m_ParamExSkillBuf[0].HeatActionID);
    EXPECT_EQ(Owned(1).GetCurrentSkillLevel(eSkillKind::HEAT), 1);
    EXPECT_TRUE(GameUser::GetOwnerCharaFromDbId(1)->AnyReleaseExSkill());

    const GameCardDataAdapter& plain = *GameUser::GetOwnerCharaFromDbId(2);
    for (int32_t slot = eSkillKind::EXOUGI; slot <= eSkillKind::EXLEADER; ++slot)
        EXPECT_EQ(Owned(2).GetSkillParam(slot, OwnerChara::SKILL_DATA_ID), -1);
    for (Kind kind : {Kind::OUGI, Kind::HEATACTION, Kind::ABILITYA})
        EXPECT_FALSE(plain.GetCardExSkillData(kind).HaveExSkill);
    EXPECT_EQ(plain.GetCardExSkillData(Kind::ABILITYC).MaxLevel, 0);
    const Kind order[] = {Kind::LEADERSKILL, Kind::OUGI,     Kind::SKILLATTACK, Kind::HEATACTION, Kind::ABILITYA,
                          Kind::ABILITYB,    Kind::ABILITYC, Kind::ABILITYD,    Kind::ABILITYE,   Kind::HEATACTIONB};
    auto list = plain.GetNormalSkillDataList();
    ASSERT_EQ(list.size(), std::size(order));
    for (size_t i = 0; i < list.size(); ++i) EXPECT_EQ(list[i].Name(), plain.GetCardNormalSkillData(order[i]).Name());
}

TEST_F(Player, DecksAddUpTheirCards) {
    auto power = [](int64_t id) { return Owned(id).GetBattlePower(-1, true); };
    std::vector<CorpsDataList> reply(1);
    reply[0].corpsList = std::vector<CorpsList>{{0, "", 2, 3, 0, 0, 0}, {1, "", 2, 99, 0, 0, 0}};
    GameUser::Corps().SetCorpsListAccess(reply);
    EXPECT_EQ(GameUser::Corps().GetActiveTotalPower(), power(2) + power(3));
    EXPECT_EQ(GameUser::Corps().m_CorpsList[1].m_TotalPower,
              power(2) + power(1));  // a card that is gone counts as the first
    std::vector<PvpCorpsList> pvp(2);
    pvp[1].corpsList = std::vector<CorpsList>{{0, "", 4, 5, 0, 0, 0}};
    GameUser::PvpCorps().SetCorpsListAccess(pvp);
    EXPECT_TRUE(GameUser::PvpCorps().IsSameDeck(4, 5));
    EXPECT_EQ(GameUser::PvpCorps().m_CorpsList[1].m_CorpsList[0].m_BattleCost,
              Owned(4).GetCharaCost() + Owned(5).GetCharaCost());
    // Another card of the same person stands for him too.
    GameUser::SetParamCharaAccess(std::vector{Card(1, 1), Card(4, 19), Card(5, 5)});
    GameUser::RaidCorps().m_CorpsList[0].SetChara({1});
    EXPECT_TRUE(GameUser::RaidCorps().CheckSameGroupCharacter(4));
    EXPECT_FALSE(GameUser::RaidCorps().CheckSameGroupCharacter(5));
}

TEST_F(Player, RecoversStaminaOverTime) {
    std::vector<CommonList> common(1);
    common[0].questPoint = 5, common[0].questPointMax = 10, common[0].questPointUpdDt = DateTime(2026, 5, 1, 12, 0, 0);
    GameDefine::SetQuestPointRecoverySec(180);
    GameUser::SetCommonParamAccess(common);
    const DateTime full = GameLocalNotification::m_StaminaRecorveryTime;
    EXPECT_EQ(full, DateTime(2026, 5, 1, 12, 12, 0));
    common[0].questPointUpdDt = {}, common[0].funds = 77;
    GameUser::SetCommonParamAccess(common);
    EXPECT_EQ(GameLocalNotification::m_StaminaRecorveryTime, full);
    EXPECT_EQ(GameUser::m_Money, 77);
    GameUser::SetCommonParamAccess({});
    GameUser::SetProfileParamAccess({});
    EXPECT_EQ(GameUser::m_Money, 77);
    GameUser::m_FreeStone = -1, GameUser::m_PayStone = 30;
    EXPECT_EQ(GameUser::AllStone(), 30);
}

TEST_F(Player, StoryDecksTakeWhatTheyCanHold) {
    OwnerCorps& decks = GameUser::Corps();
    EXPECT_EQ(decks.m_CorpsList[0].m_CorpsName, "灯の一番隊");
    EXPECT_EQ(decks.m_CorpsList[2].m_CorpsName, GameMessage::GetComMes(common_CorpsNumber, {3}));
    EXPECT_EQ(decks.m_CorpsList[0].m_CharaDbId, (std::array<int64_t, 5>{1, 2, 3, 4, 0}));
    EXPECT_TRUE(decks.CheckCharacterCoop(0));
    EXPECT_TRUE(decks.IsSameDeck(1, 4));
    EXPECT_FALSE(decks.IsSameDeck(1, 5));
    EXPECT_TRUE(decks.CheckEnableSetSupportCharaInDeck(1, 6));
    EXPECT_FALSE(decks.CheckEnableSetSupportCharaInDeck(7, 6));
    std::vector<CorpsDataList> reply(1);
    reply[0].activeNo = 99;
    reply[0].corpsList =
        std::vector<CorpsList>{{5, "x", 1, 2, 3, 4, 5}, {-1, "x", 1, 2, 3, 4, 5}, {4, "", BIG, 0, 0, 0, 0}};
    decks.SetCorpsListAccess(reply);
    EXPECT_EQ(decks.m_ActiveDataNo, 0);
    EXPECT_EQ(decks.m_CorpsList[4].m_CorpsName, GameMessage::GetComMes(common_CorpsNumber, {5}));
    EXPECT_TRUE(GameUser::IsInCorpUnit(BIG));
    EXPECT_FALSE(GameUser::IsInCorpUnit(2));
}

TEST_F(Player, GuildDecksAreRanked) {
    using Param = GvGCorps::Param;
    auto rank = [](int32_t number, int32_t hp, int32_t speed) {
        Param param;
        param.UnitNum = number, param.TotalHP = hp, param.TotalSpeed = speed;
        param.CalcRank();
        return std::pair(param.RankHP, param.RankSpeed);
    };
    EXPECT_EQ(rank(1, 132110, 0).first, 0);
    EXPECT_EQ(rank(1, 132109, 0).first, 1);
    EXPECT_EQ(rank(1, 16000, 0).first, 19);
    EXPECT_EQ(rank(1, 1, 0).first, 19);
    EXPECT_EQ(rank(2, 0, 941).second, 17);
    GvGCorps deck(0);
    deck.SetChara({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12});
    deck.SetChara(OwnerGvGCorps::eCorpType::DEFENCE, {BIG, 2});
    EXPECT_EQ(deck.m_CharaDbId, (std::array<int64_t, 10>{1, 2, 3, 4, 5, BIG, 2, 0, 0, 0}));
    EXPECT_EQ(deck.GetUnitCorpTypeFromDbId(BIG), OwnerGvGCorps::eCorpType::DEFENCE);
    std::vector<GvgCorpsList> reply(1);
    reply[0].activeNo = 7;
    reply[0].corpsList = std::vector<GvGCorpsData>(8);
    GameUser::GvGCorps().SetCorps(reply);
    EXPECT_EQ(GameUser::GvGCorps().Corps()->m_CorpsName, GameMessage::GetComMes(common_CorpsNumber, {1}));
}

TEST_F(Player, EventDecksNeedALeader) {
    RaidCorpsData deck(0);
    deck.SetChara({0, 2});
    EXPECT_FALSE(deck.isSallyEnable());
    deck.SetChara({7, 2});
    EXPECT_EQ(deck.m_CharaDbId, (std::array<int64_t, 5>{7, 2, 0, 0, 0}));
    EXPECT_TRUE(deck.isSallyEnable());
    EXPECT_GT(deck.GetTotalBattlePower(), 0);
    std::vector<RaidCorpsList> raid(1);
    raid[0].activeNo = -3;
    raid[0].corpsList = std::vector<CorpsList>(9, {1, "", 1, 0, 0, 0, 0});
    GameUser::RaidCorps().SetCorps(raid);
    EXPECT_EQ(GameUser::m_SelectRaidCorpsNo, 0);
    EXPECT_EQ(GameUser::RaidCorps().m_CorpsList[4].m_CorpsName, "");
    std::vector<PvpCorpsList> pvp(1);
    pvp[0].corpsList = std::vector<CorpsList>{{2, "", 1, 2, 3, 4, 5}};
    GameUser::PvpCorps().SetCorpsListAccess(pvp);  // one set of two
    EXPECT_EQ(GameUser::PvpCorps().m_CorpsList[0].m_CorpsList[2].m_CharaDbId[4], 0);
}

TEST_F(Player, TownPartiesComeBackAsTheyWere) {
    OwnerTown& town = GameUser::Town();
    std::vector<DispatchList> parties(2);
    parties[0].areaId = 1, parties[0].ucharaId1 = 5, parties[0].ucharaId2 = 6;
    parties[1].areaId = 3, parties[1].status = OwnerTown::sDispatchStatus::RETURN;
    town.SetDispatchCorp(parties);
    EXPECT_TRUE(town.IsAnyDispatch());
    EXPECT_FALSE(town.IsAllCorp(1));
    EXPECT_FALSE(town.IsAllCorp(77));
    EXPECT_EQ(town.GetCorpTotalPower(-1), -1);
    EXPECT_EQ(town.GetCorpTotalPower(2), -1);
    EXPECT_EQ(town.GetCorpTotalPower(1), 0);
    town.SetDispatchCorp(0, {7, 0, 0, 0, 0});
    EXPECT_TRUE(town.CheckCharacterCoop(7));
    town.ClearDispatchCorp(0);
    EXPECT_EQ(town.GetDispatchCorp(1)->ucharaId1, 5);
    OwnerArea area(0);
    area.SetDetailImageId({3, 0, 12, -1, 7});
    EXPECT_EQ(area.m_DetailImageId, (std::vector<int32_t>{3, 12, 7}));
}
}  // namespace
