#include "data/master/GameParam.h"

#include <gtest/gtest.h>

#include "battle/core/BtlMasterEnums.h"
#include "data/Records.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamAbilityFund.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamShop.h"
#include "data/master/ParamSkill.h"
#include "data/source/SampleData.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/skeleton/SkelPlayer.h"

namespace {
struct Master : testing::Test {
    Master() { ReadSampleData(); }
    ~Master() override { GameParam::Reset(); }
};
using Load = Master;

TEST_F(Master, BattlePowerAndStatsFollowTheirFormulas) {
    auto set = [](int32_t slot, int32_t value) { GameParam::m_BtlOtherDataList[slot] = value; };
    using enum BtlOtherData_::Type;
    for (auto [slot, value] : {std::pair{POW_CALC_DEF_HP, 100},
                               {POW_CALC_DEF_DEF, 10},
                               {POW_CALC_ATK_ATK, 100},
                               {POW_CALC_ATK_SPD, 10},
                               {POW_CALC_SKILL_BASE, 100},
                               {POW_CALC_SKILL_LVL, 500},
                               {POW_CALC_ABI_RANK1, 30},
                               {POW_CALC_ABI_RANK2, 70},
                               {POW_CALC_EXSKILL_BASE, 1000},
                               {POW_CALC_EXOUGI_BASE, 5000},
                               {POW_CALC_EXLEADERSKILL_BASE, 20000}})
        set(slot, value);
    ParamChara& chara = GameParam::m_ParamChara[0];
    for (auto [item, value] : {std::pair{ParamChara::HP, 1000},
                               {ParamChara::ATTACK, 200},
                               {ParamChara::DEFENSE, 100},
                               {ParamChara::ACT_GAUGE_SPEED, 50}})
        chara.SetParam(item, value);
    EXPECT_EQ(chara.GetBattlePower(1), 1310);
    auto power = [&](int32_t heat, int32_t ab1, int32_t exHeat, int32_t exAb1, int32_t exOugi, int32_t exLeader) {
        return chara.GetBattlePower(1, 0, 0, heat, 0, ab1, 0, 0, 0, 0, -1, 1, -1, 1, -1, 1, exHeat, 0, exAb1, 0, 0,
                                    exOugi, exLeader, nullptr) -
               1310;
    };
    EXPECT_EQ(power(3, 0, 0, 0, 0, 0), 115);   // (1 + 3 * 500 * 0.0001) * 100
    EXPECT_EQ(power(3, 0, 1, 0, 0, 0), 1050);  // the extra form alone
    EXPECT_EQ(power(0, 2, 0, 0, 0, 0), 30);
    EXPECT_EQ(power(0, 0, 0, 1, 0, 0), 70);
    EXPECT_EQ(power(0, 0, 0, 0, 1, 1), 25000);

    GameParam::m_CharaLevelUpParamList[20] = {3333};
    GameParam::m_CharaAwakenDataList = {{chara.GetParam(ParamChara::AWAKE_TYPE), 2, 777, 0, 0}};
    GameParam::m_UnitLevelMaxList[chara.GetParam(ParamChara::RARITY)][3] = {80, 11, 12, 13, 14};
    // 1000 * 1.3333 = 1333.3; * 1.0777 = 1436.9; + 11
    EXPECT_EQ(chara.GetParamAddLevel(ParamChara::HP, 20, 2, 3), 1447);
    EXPECT_EQ(chara.GetParamAddLevel(ParamChara::ACT_GAUGE_SPEED, 20, 2, 3), 64);
    EXPECT_EQ(chara.GetParamAddLevel(ParamChara::RARITY, 20, 2, 3), chara.GetParam(ParamChara::RARITY));

    ParamEquip equip(0);
    equip.SetParam(ParamEquip::EFF_A_TYPE, eSkillEffType::PARAM_SPEED_PER);
    equip.SetParam(ParamEquip::EFF_A_VALUE_LV1, 55);
    int32_t hp, attack, defence, speed;
    equip.GetEffectAddParam(hp, attack, defence, speed, 1, 0, 0, 0, 1000, -1);
    EXPECT_EQ(speed, 55);
    EXPECT_EQ(equip.GetEquipSkillParam(0, eSkillEffType::PARAM_ATTACK_PER, 3), 0);
}

// The server computes the same numbers: every compiler and every optimisation has to give them to the last digit.
TEST_F(Master, StatsAreTheSameOnEveryMachine) {
    uint32_t seed = 1, hash = 2166136261;
    auto random = [&](int32_t end) { return static_cast<int32_t>((seed = seed * 1664525 + 1013904223) >> 8) % end; };
    auto add = [&](int32_t value) { hash = (hash ^ static_cast<uint32_t>(value)) * 16777619; };
    GameParam::Reset();
    GameParam::m_BtlOtherDataList.resize(BtlOtherData::NUM);
    for (int32_t& weight : GameParam::m_BtlOtherDataList) weight = random(2000);
    for (auto& row : GameParam::m_CharaLevelUpParamList) row[0] = random(90000);
    for (int32_t awake = 0; awake < 6; ++awake) {
        auto& row = GameParam::m_CharaAwakenDataList.emplace_back();
        row = {0, awake, 0, 0, 0};
        for (size_t i = 2; i < row.size(); ++i) row[i] = random(9000);
    }
    for (auto& rarity : GameParam::m_UnitLevelMaxList)
        for (auto& row : rarity)
            for (int32_t& cell : row) cell = random(900);
    constexpr int32_t records = 40;
    GameParam::m_ParamCharaMax = records;
    for (int32_t id = 0; id < records; ++id) {
        ParamEquip& equip = GameParam::m_ParamEquip[static_cast<size_t>(id)];
        equip.SetParam(ParamEquip::DATA_ID, id);
        for (int32_t item = ParamEquip::EFF_A_VALUE_LV1; item <= ParamEquip::EFF_B_VALUE_ADD; ++item)
            equip.SetParam(item, random(80));
        for (int32_t item : {ParamEquip::EFF_A_TYPE, ParamEquip::EFF_B_TYPE})
            equip.SetParam(item, eSkillEffType::PARAM_ATTACK_ADD + random(8));
        ParamChara& chara = GameParam::m_ParamChara[static_cast<size_t>(id)];
        chara.SetParam(ParamChara::DATA_ID, id + 1);
        chara.SetParam(ParamChara::RARITY, random(6));
        chara.SetParam(ParamChara::ATK_TYPE, random(4));
    }
    for (int32_t i = 0; i < 20000; ++i) {
        ParamChara& chara = GameParam::m_ParamChara[static_cast<size_t>(i % records)];
        for (int32_t item : {ParamChara::HP, ParamChara::ATTACK, ParamChara::DEFENSE, ParamChara::ACT_GAUGE_SPEED})
            chara.SetParam(item, random(60000));
        const int32_t level = random(200), awake = random(6), limit = random(5), equip1 = random(records),
                      equip2 = random(records);
        std::vector<UserSupportCharaList> supports(4);
        for (auto& support : supports) {
            support.mCharaId = 1 + random(records);
            support.level = random(200), support.awaken = random(6), support.transcends = random(5);
        }
        int32_t r[14];
        for (int32_t& value : r) value = random(4);
        add(chara.GetParamAddLevel(ParamChara::HP, level, awake, limit));
        add(chara.GetBattlePower(level, awake, limit, r[0], r[1], r[2], r[3], r[4], r[5], r[6], equip1, 1 + level,
                                 equip2, 5, -1, 1, r[7], r[8], r[9], r[10], r[11], r[12], r[13], &supports));
    }
    EXPECT_EQ(hash, 1966115482u);
}

TEST_F(Master, LevelsComeFromExperience) {
    GameParam::SetPlayerLevelParam(3);
    GameParam::m_PlayerLevelList = {{0, 0, 0}, {0, 0, 0}, {100, 0, 0}, {300, 0, 0}};
    const struct {
        int32_t exp, level;
        float part, whole;
    } cases[] = {{-5, 1, 0, 1},          {0, 1, 0, 1},   {50, 1, 0.5f, 1.5f}, {100, 2, 0, 2},
                 {250, 2, 0.75f, 2.75f}, {300, 3, 0, 3}, {9999, 3, 0, 3}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.exp);
        EXPECT_EQ(GameParam::GetPlayerLevelFromExp(one.exp), one.level);
        EXPECT_EQ(GameParam::GetPlayerLevelPerFromExp(one.exp), one.whole);
        int32_t level;
        float part;
        GameParam::GetPlayerLevelPerFromExp(level, part, one.exp);
        EXPECT_TRUE(one.exp < 0 || std::pair(level, part) == std::pair(one.level, one.part)) << level << " " << part;
    }
    EXPECT_EQ(GameParam::GetPlayerLevelExp(4), 0);
    EXPECT_EQ(GameParam::GetPlayerLevelParam(4, GameParam::ePlayerLevelListItem::EXP), 300);
    GameParam::m_PlayerLevelList[3][0] = 0;  // the table ends here
    EXPECT_EQ(GameParam::GetPlayerLevelFromExp(5000), 2);
    for (auto [rarity, breaks] : {std::pair{7, 4}, {8, 0}, {-1, 0}, {0, 5}, {0, -1}})
        EXPECT_EQ(GameParam::GetUnitLevelMaxParam(rarity, breaks), -1);

    GameParam::m_BondLevelDataList = {{1, 100}, {2, 200}, {3, 0}};
    EXPECT_EQ(GameParam::GetBondLevelTotalPoint(1), 0);
    EXPECT_EQ(GameParam::GetBondLevelTotalPoint(4), 300);
    EXPECT_EQ(GameParam::GetBondLevelPerFromTotalPoint(0), 1);
}

TEST_F(Master, LookUpsMissInTheirOwnWays) {
    EXPECT_EQ(GameParam::GetCharaFromDataIdOrNull(-1), nullptr);
    EXPECT_FALSE(GameParam::m_FailLoadCharaData);
    EXPECT_EQ(GameParam::GetCharaFromDataId(-1), &GameParam::m_ParamChara[0]);
    EXPECT_TRUE(GameParam::m_FailLoadCharaData);
    EXPECT_EQ(GameParam::GetPersonFromDataIdOrNull(-1)->ListId(), 18);  // the first empty one
    EXPECT_EQ(GameParam::GetItem(1024), &GameParam::m_ParamItem[0]);
    EXPECT_EQ(GameParam::GetItemOrNull(1024), nullptr);
    EXPECT_EQ(GameParam::GetEquipFromDataIdOrNull(-1), nullptr);
    EXPECT_TRUE(GameParam::GetSkillFromDataIdOrNull(10001));  // what lies about in a fight
    for (int32_t id : {-1, 256, INT32_MAX}) EXPECT_EQ(GameParam::GetOugi(id)->GetParam(0), 0) << id;
    for (int32_t id : {-3, 6, INT32_MAX}) EXPECT_EQ(GameParam::GetPvPHonor(id), &GameParam::m_ParamPvPHonor[0]) << id;
    EXPECT_EQ(GameParam::GetTrouble(256)->ListId(), 0);
    EXPECT_EQ(GameParam::GetBtlOtherData(368), 0);
    EXPECT_EQ(GameParam::GetBgmFileName(-7), "bgm_sys_title");
    EXPECT_EQ(GameParam::GetGoureiOugi(0)->GetParam(ParamOugi::eParam::DATA_ID), 0);

    // Ids are found again after a record has changed its own.
    ParamChara& chara = GameParam::m_ParamChara[5];
    EXPECT_EQ(GameParam::GetCharaFromDataIdOrNull(6), &chara);
    chara.SetParam(ParamChara::DATA_ID, 9999);
    EXPECT_EQ(GameParam::GetCharaFromDataIdOrNull(6), nullptr);
    EXPECT_EQ(GameParam::GetCharaFromDataIdOrNull(9999), &chara);

    GameParam::m_GuildRankDataList = {{1, 0, 0, 0, 5, 10}, {3, 0, 0, 0, 5, 20}};
    for (auto [rank, value] : {std::pair{0, 0}, {1, 10}, {2, 10}, {3, 20}, {9, 20}})
        EXPECT_EQ(GameParam::GetGuildEffectFormRank(rank, 5), value);
}

TEST_F(Master, TheCharacterBookEndsAtTheLastRelease) {
    int32_t row = 0;
    for (auto [id, number] : {std::pair{10, 1}, {20, 0}, {30, 2}}) {
        GameParam::m_ParamChara[row].SetParam(ParamChara::DATA_ID, id);
        GameParam::m_ParamChara[row++].SetParam(ParamChara::DICTIONALY_NO, number);
    }
    GameParam::m_ParamCharaMax = 3;
    GameParam::m_FailLoadCharaData = false;
    EXPECT_EQ(GameParam::GetLastCharaId(20), 1);
    EXPECT_EQ(GameParam::GetLastCharaId(25), 1);
    GameParam::GetLastCharaId(99);
    EXPECT_FALSE(GameParam::m_FailLoadCharaData);

    LogCapture log;
    GameParamLoad::SetLastReleasedChara(20);
    EXPECT_EQ(GameParam::m_ParamCharaMax, 2);
    GameParamLoad::SetLastReleasedChara(12345);  // the data are too old
    EXPECT_EQ(GameParam::m_ParamCharaMax, 2) << "the others stay";
    EXPECT_TRUE(std::exchange(GameParam::m_FailLoadCharaData, false)) << "the player is told";
    GameParamLoad::SetLastReleasedChara(12345);
    EXPECT_FALSE(GameParam::m_FailLoadCharaData) << "once";
    EXPECT_TRUE(log.Has("12345"));
}

TEST_F(Master, TextsShowTheValuesOfTheirLevel) {
    ParamSkill skill(0);
    for (auto [item, value] : {std::pair{ParamSkill::EFF_A_VALUE_LV, 150},
                               {ParamSkill::EFF_A_VALUE_ADD, 10},
                               {ParamSkill::EFF_B_TIME_MIN, 3000},
                               {ParamSkill::EFF_B_TIME_ADD, 500}})
        skill.SetParam(item, value);
    skill.SetContentText("{%0} {%1} {%10} {%99} {%0");
    EXPECT_EQ(skill.GetContentText(3), "170 0.17 17  {%0");
    EXPECT_EQ(skill.GetContentText(0), skill.GetContentText(1));
    ParamAbility ability(0);
    ability.SetParam(ParamAbility::EFF_A_VALUE_LV1, 150);
    ability.SetParam(ParamAbility::EFF_A_VALUE_ADD, 10);
    ability.SetContentText("{%0} {%1} {%10}");
    EXPECT_EQ(ability.GetContentText(5, false), "190 0.19 19");
    ability.SetParam(ParamAbility::EFF_A_VALUE_LV1, 500);
    ability.SetContentText("{%14} {%16}");
    EXPECT_EQ(ability.GetContentText(1, false), "25.0 0.0");
    EXPECT_EQ(GameParam::GetOugi(1)->GetParamNeedPoint(11), 999);

    EXPECT_EQ(GameParam::GetQuestMissionText(0, 5, false), "");
    EXPECT_EQ(GameParam::GetQuestMissionText(1, 0, false), GameMessage::GetComMes(common_ConditionNobodyFalls));
    EXPECT_EQ(GameParam::GetQuestMissionText(1, 3, false), GameMessage::GetComMes(common_BattleAttain_001b, {3}));

    EXPECT_EQ(ParamItem::CategorySort(8), 3);
    EXPECT_GE(ParamItem::CategorySort(77), 8);
}

TEST_F(Master, CutTextsKeepTheirColours) {
    const struct {
        const char *text, *cut;
        int32_t length;
    } abilities[] = {{"abcdef", "abc…", 4},
                     {"abc", "abc", 4},
                     {"ab<color=#ff0000>cdef</color>gh", "ab<color=#ff0000>cd</color>…", 5},
                     {"abc\n", "abc\n", 4},
                     {"炎の一撃をあたえる", "炎の一撃…", 5},
                     {"1<color=#f00>2</color>34567", "1<color=#f00>2</color>34…", 5}};
    for (auto& one : abilities) EXPECT_EQ(ParamAbility::GetContentTextwithLengthCut(one.text, one.length), one.cut);
    EXPECT_EQ(GameParam::CutName("灯守衆の提灯", 3), "灯守衆…");
    EXPECT_EQ(GameParam::CutName("<color=red>灯</color>守", 2), "<color=red>灯</color>守");
    // Damaged markup ends with the text.
    for (const char* text : {"<color=red>abcdef", "<color=", "a</color>bcdef", "<color=#123456>",
                             "</color></color>abcd", "abcd<color=red>ef"})
        for (int32_t length = -1; length < 8; ++length)
            GameParam::CutName(text, length), ParamAbility::GetContentTextwithLengthCut(text, length);
}

TEST_F(Master, RecordsReadTheirSmallFormats) {
    ParamCharaTrait trait;
    for (auto [item, value] : {std::pair{1, 5}, {2, 0}, {3, 3}, {4, 0}}) trait.SetParam(item, value);
    EXPECT_EQ(trait.traitList, (std::vector<int32_t>{0, 0, 3, 5}));
    EXPECT_EQ(trait.GetNameTraitList().size(), 2u);
    ParamSalonHostess hostess(0);
    hostess.SetNoBlinkAnimIdArray("3,,7");
    EXPECT_EQ(hostess.m_NoBlinkAnimIdArray, (std::vector<int32_t>{3, -1, 7}));

    EXPECT_FALSE(GameParamSpineEff::IsValid("1,2"));
    GameParamSpine spine(0);
    for (int32_t i = 0; i < 9; ++i) spine.SetEffectDataString("x");
    EXPECT_EQ(spine.m_EffNum, 8);
    EXPECT_EQ(spine.GetParam(GameParamSpine::eKindType::HOME, GameParamSpine::eParamItem::SCALE), 1);
    GameParam::m_ParamSpine.clear();
    float x = 5, y = 5, rotation = 5, scale = 5, speed = 5;
    GameParam::GetSpineParam(x, y, rotation, scale, speed, 7, 0);
    EXPECT_EQ(std::tuple(x, y, rotation, scale, speed), std::tuple(0, 0, 0, 1, 1));
}

TEST_F(Master, ModelsBlendTheirMotionsByTheRules) {
    auto data = SkelData::Read(
        R"({"size": [1, 1], "bones": [{"name": "root"}], "slots": [], "regions": {}, "skins": {"default": {}}, "clips":
        {"00_wait": {"length": 1, "bones": {"root": {"move": [[0, 0, 0], [1, 8, 0]]}}}, "10_atk": {"length": 1}}})",
        Texture::White(), "model");
    ASSERT_TRUE(data);
    // How far the model has moved half a second after its motion changed.
    auto moved = [&](int32_t id, bool setDefault) {
        auto object = SceneObject::Create("model");
        auto player = object->Add<SkelPlayer>([&](SkelPlayer& p) { p.m_Data = data; });
        player->Play("00_wait", false);
        player->Advance(1);
        GameSpineUtility::SetDefaultSpineAnimBrend(id, player, setDefault);
        player->Play("10_atk", false);
        player->Advance(0.5f);
        const float x = player->Pose()->FindBone("root")->x;
        object->Destroy();
        return x;
    };
    GameParam::m_SpineAnimBrendList.clear();
    EXPECT_EQ(moved(123456, true), 0);
    GameParam::m_SpineAnimBrendList = {
        {"0", "a", "b", 2}, {"123456", "00_wait", "10_atk", 1}, {"123456", "00_wait", "none", 9}};
    EXPECT_EQ(moved(123456, false), 4);
    EXPECT_EQ(moved(7, true), 6);
    EXPECT_EQ(moved(7, false), 0);
}

TEST_F(Load, ASecondReadReplacesTheFirst) {
    ParamItem* item = GameParam::GetItemFromDataId(11);
    const size_t prices = item->m_SellParam.size(),
                 stores = GameParam::GetAreaFromDataId(1)->m_StoreLimitParam[1].size();
    ASSERT_GT(prices, 0u);
    ASSERT_GT(stores, 0u);
    for (size_t i = 0; i < MasterFiles().size(); ++i) ASSERT_TRUE(ReadTable(i, SampleFile(MasterFiles()[i].name)));
    EXPECT_EQ(item->m_SellParam.size(), prices);
    EXPECT_EQ(GameParam::GetAreaFromDataId(1)->m_StoreLimitParam[1].size(), stores);
}

TEST_F(Load, RowsWithoutAPlaceAreLeftOut) {
    auto table = [](std::vector<int32_t> cells) {
        Bytes bytes(cells.size() * 4);
        std::memcpy(bytes.data(), cells.data(), bytes.size());
        return bytes;
    };
    auto read = [&](const char* name, std::vector<int32_t> cells) {
        LogCapture log;
        for (size_t i = 0; i < MasterFiles().size(); ++i)
            EXPECT_TRUE(MasterFiles()[i].name != std::string_view(name) || ReadTable(i, table(cells)));
        EXPECT_EQ(log.Count(), 1) << name;
    };
    read("m_character_level_int", {2, 8, 0, 99, 1, 1, 1, 1, 1, 0, 55, 1, 1, 1, 1});
    EXPECT_EQ(GameParam::GetUnitLevelMaxParam(1, 0), 55);
    read("m_character_level_up_int", {2, 5, 123, 201, 9});
    EXPECT_EQ(GameParam::GetCharaLevelUpParam(5, 0), 123);
    const auto prices = GameParam::m_ParamItem[0].m_SellParam.size();
    read("m_item_sale_int", {1, 7777, 1, 2, 3});
    EXPECT_LE(GameParam::m_ParamItem[0].m_SellParam.size(), prices);
    std::vector<int32_t> honours = {8};
    for (int32_t i = 0; i < 8; ++i) honours.insert(honours.end(), {i + 100, 0, 0, i});
    read("m_pvp_honor_int", honours);
    EXPECT_EQ(GameParam::GetPvPHonor(0)->GetParam(0), 100);
    EXPECT_EQ(GameParam::GetPvPHonor(5)->GetParam(0), 105);
}

// No table fills these yet: a row lies in their columns as in all others, and an empty one has no cost.
TEST(Records, OfTablesToComeHoldTheirRows) {
    ParamShop lineup(3);
    EXPECT_EQ(lineup.GetParam(ParamShop::DATA_ID), -1);
    const int32_t row[] = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};
    lineup.SetRow(row);
    EXPECT_EQ(lineup.GetParam(ParamShop::REWORD_NUM), 9);
    EXPECT_EQ(lineup.GetParam(ParamShop::EFFECT_TIME), ParamShop::PARAM_ITEM_NUM - 1);
    ParamAbilityFund fund(0);
    fund.SetRow(std::span(row).subspan(5));
    EXPECT_EQ(fund.GetParam(ParamAbilityFund::COST), 6);
    fund.SetClear();
    EXPECT_EQ(fund.GetParam(ParamAbilityFund::COST), -1);
}
}  // namespace
