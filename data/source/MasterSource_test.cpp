#include "data/source/MasterSource.h"

#include <gtest/gtest.h>

#include "battle/calc/BtlMasterRules.h"
#include "battle/core/BtlCalcUnitSkill.h"
#include "battle/core/BtlRunFile.h"
#include "data/master/GameParamExSkill.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/source/SampleData.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace {
struct Folder {
    Folder() {
        Write("tables.txt",
              "value gold=3\nint m_a things ID KIND={1..2}\nint m_b things ID KIND=7 X_{a,b}:eSkillTarget=9\n"
              "text m_c things NAME TEXT|block TEXT|group TEXT|flag");
        Write("tables/things.csv", "ID,KIND,NAME,TEXT\n1,gold,one,\"x\ny\"\n2,,two,\n");
        Write("messages/m.txt", "3 Three: {%0}\\nend\nFour:\neach 5 6\nN_@@@@: no @\nend\ntotal 9\n");
    }
    ~Folder() { EXPECT_TRUE(DeleteFolder(path)); }
    void Write(const std::string& name, const std::string& text) { EXPECT_TRUE(WriteFile(path + "/" + name, text)); }
    std::string Why() const {
        try {
            MasterSource::Build(path);
        } catch (const FormatError& error) {
            return error.what();
        }
        return "";
    }
    std::string path = "build/test_master_source";
};

TEST(MasterSource, WritesTablesAndBanks) {
    Folder folder;
    folder.Write("tables.txt",
                 "value gold=3\nint m_a things ID KIND=7 X_{a,b}:eSkillTarget=ENEMY_ALL\n"
                 "text m_c things NAME\n TEXT|block TEXT|group TEXT|flag\n");
    auto files = MasterSource::Build(folder.path);
    ASSERT_EQ(files.size(), 3u);
    IntTable numbers("a", files[0].data);
    EXPECT_EQ(numbers.header, 2);
    EXPECT_EQ(std::vector<int32_t>(numbers.cells.begin(), numbers.cells.end()),
              (std::vector<int32_t>{1, 3, 4, 4, 2, 7, 4, 4}));
    EXPECT_EQ(ByteView(files[1].data).Text(), "m_c\n2\none\n2\nx\ny\n2\nx\ny\n3\n\nx\ny\ntwo\n1\n\n0\n1\n\n");
    MessageBank bank;
    bank.Setup(files[2].data);
    EXPECT_EQ(bank.count(), 9);
    EXPECT_EQ(bank.GetMessageByLabel("Three"), "{%0}\nend");
    EXPECT_EQ(bank.GetMessageByIndex(0), "［0］");
    EXPECT_EQ(bank.GetMessageByLabel("Four"), "［Four］");
    EXPECT_EQ(bank.GetMessageByLabel("N_0006"), "no 6");
    EXPECT_EQ(bank.GetMessageByIndex(8), "［8］");
    const Bytes packed = MasterSource::Pack(files);
    auto pack = ReadPack(packed);
    ASSERT_EQ(pack.size(), 3u);
    EXPECT_EQ(pack[1].name, "m_c.bytes");
    EXPECT_EQ(pack[1].data.Copy(), files[1].data);
}

TEST(MasterSource, NamesThePlaceOfAMistake) {
    Folder folder;
    folder.Write("tables.txt", "int m_a things ID KIND\ntext m_c things NAME TEXT|block");
    EXPECT_NE(folder.Why().find("row 2, KIND: \"gold\""), std::string::npos) << folder.Why();
    folder.Write("tables.txt", "value gold=3\nint m_a things ID KIND\ntext m_c things NAME");
    EXPECT_NE(folder.Why().find("column TEXT"), std::string::npos) << folder.Why();
    folder.Write("tables/things.csv", "ID,KIND,NAME\n1,gold\n");
    EXPECT_NE(folder.Why().find("row 2: 2 cells"), std::string::npos) << folder.Why();
    folder.Write("tables/things.csv", "ID,KIND,NAME\n1,gold,one\n");
    folder.Write("messages/m.txt", "a: x\nb: y\n1 c: z\n");
    EXPECT_NE(folder.Why().find("line 3: number 1 is taken"), std::string::npos) << folder.Why();
}

TEST(IntTable, IgnoresWhatFollowsTheLastRow) {
    const Bytes bytes = {1, 0, 0, 0, 7, 0, 0, 0, 8, 0, 0, 0, 6, 0, 0, 0, 9, 9};
    IntTable table("a", bytes);
    EXPECT_EQ(table.Rows(1).size(), 1u);
    EXPECT_EQ(table.WholeRows(1).size(), 3u);
    EXPECT_EQ(table.WholeRows(2).size(), 2u);
    EXPECT_THROW(table.Rows(4), FormatError);
}

// Shortens a file from its end and changes its count.
TEST(SampleData, ReadersRefuseWhatIsCutOrMiscounted) {
    // Their headers say nothing, so that whole rows can be missing.
    const std::set<std::string> uncounted = {"m_area_int",
                                             "m_area_level_int",
                                             "m_area_store_limit_int",
                                             "m_dispatch_trouble_int",
                                             "m_store_int",
                                             "m_item_sale_int",
                                             "m_legion_int",
                                             "m_legion_collection_group",
                                             "m_legion_fever_category_int",
                                             "m_legion_reward_lineup",
                                             "m_legion_love_level_int",
                                             "m_legion_donate_rank_border",
                                             "m_legion_talk",
                                             "m_achieve_complete_category_int",
                                             "m_character_extra_skill_int",
                                             "m_extra_skill_strength_int",
                                             "m_pvp_season_reward_lineup",
                                             "m_pvp_season_tier_border",
                                             "m_pvp_season_rank_border",
                                             "m_learn_skill_rate_int",
                                             "m_enemy_chara_int"};
    // The last record may be missing: some count from 0, some from 1.
    const std::set<std::string> fromZero = {"m_secret_string", "m_equip_string", "m_gvg_round_effect_string",
                                            "m_legion_collection_string"};
    LogCapture log;
    ReadSampleData();
    for (size_t i = 0; i < MasterFiles().size(); ++i) {
        const std::string name = MasterFiles()[i].name;
        SCOPED_TRACE(name);
        const ByteView whole = SampleFile(name);
        if (name == "m_batting_center_param_string") continue;  // nobody splits it
        if (!MasterFiles()[i].IsText()) {
            const size_t step = std::max<size_t>(whole.size() / 97, 1);
            for (size_t size = whole.size() - 1, at = 0; at < 97 && size > 0;
                 ++at, size -= std::min(size, at < 8 ? 1 : step))
                EXPECT_FALSE(ReadTable(i, whole.first(size)) && !uncounted.contains(name)) << size;
            for (int32_t change : {1, 0x10000000, INT32_MIN}) {
                Bytes bytes = whole.Copy();
                int32_t count;
                std::memcpy(&count, bytes.data(), 4);
                count = static_cast<int32_t>(static_cast<uint32_t>(count) + static_cast<uint32_t>(change));
                std::memcpy(bytes.data(), &count, 4);
                EXPECT_FALSE(ReadTable(i, bytes) && !uncounted.contains(name)) << change;
            }
        } else {
            std::vector<std::string> lines = Split(whole.Text(), '\n');
            lines.pop_back();
            const bool named =
                lines.size() > 2 &&
                ReadTable(i, lines[0] + "\nno number\n" + Join({lines.begin() + 2, lines.end()}, "\n") + "\n");
            int32_t accepted = 0;
            for (size_t count = lines.size() - 1; count > 0 && lines.size() - count < 60; --count)
                accepted +=
                    ReadTable(i, Join({lines.begin(), lines.begin() + static_cast<ptrdiff_t>(count)}, "\n") + "\n");
            // An empty last line needs no end, so that one may be missing besides.
            EXPECT_LE(accepted, 1 + 2 * fromZero.contains(name));
            EXPECT_TRUE(ReadTable(i, whole.Text().substr(0, whole.size() - 1)));
            EXPECT_TRUE(ReadTable(i, std::string(whole.Text()) + "what others read\n"));
            for (const char* count : {"-1", "99999999", "x", ""}) {
                auto changed = lines;
                changed[1] = count;
                EXPECT_FALSE(!named && count != lines[1] && ReadTable(i, Join(changed, "\n") + "\n")) << count;
            }
        }
        EXPECT_TRUE(ReadTable(i, whole));
    }

    auto refuses = [](ByteView whole, auto read) {
        for (size_t size = whole.size(), step = std::max<size_t>(size / 300, 1); size > step; size -= step)
            EXPECT_THROW(read(whole.first(size - 1)), FormatError) << size;
    };
    refuses(SampleFile("msg_ui_jp"), [](ByteView part) { MessageBank().Setup(part); });
    refuses(MasterSource::Pack(SampleFiles()), [](ByteView part) { ReadPack(part); });
    ReadSampleData();
}

TEST(SampleData, HasWhatTheGameExpects) {
    LogCapture log;
    ReadSampleData();
    EXPECT_EQ(log.Count(), 0);
    const int32_t counts[GameMessage::eMesType::NUM] = {2729, -1, -1, 62, 76, 338, 50, -1, 1089, 382, 26, 620, 73};
    for (int32_t i = 0; i < GameMessage::eMesType::NUM; ++i)
        EXPECT_GE(GameMessage::m_MsgBank[i]->count(), counts[i]) << GameMessage::m_BankName[i];
    EXPECT_TRUE(Contains(GameMessage::GetComErrorCodeMes(-10121), "お休み中"));
    for (int32_t kind :
         {eItemKind::MAG_STONE, eItemKind::QUEST_POINT, eItemKind::BTL_CONTINUE, eItemKind::CIRCLING_BOOST_DRINK})
        EXPECT_EQ(GameParam::GetItemFromItemKind(kind)->GetParam(ParamItem::TYPE), kind);
    // What is for everybody on a side leaves nobody out.
    const auto forAll = [](int32_t target) {
        return target == eSkillTarget::ALLY_TEAM || target == eSkillTarget::ENEMY_ALL;
    };
    for (auto& ability : GameParam::m_ParamAbility)
        EXPECT_FALSE(forAll(ability.GetParam(ParamAbility::TARGET_TYPE)) && ability.GetParam(ParamAbility::TARGET_MAX))
            << ability.m_Name;
    for (auto& skill : GameParam::m_ParamSkill)
        for (int32_t at = 0; at < 4 * ParamSkill::EFFECT_WIDTH; at += ParamSkill::EFFECT_WIDTH)
            EXPECT_FALSE(forAll(skill.GetParam(ParamSkill::EFF_A_TARGET_TYPE + at)) &&
                         skill.GetParam(ParamSkill::EFF_A_TARGET_MAX + at))
                << skill.m_Name;
    // More hits than a unit can take from one action would be lost.
    for (auto& skill : GameParam::m_ParamSkill)
        EXPECT_LE(skill.GetAttackTimes(), BtlCalcUnitSkill::SKILL_EFF_SAME_MAX) << skill.m_Name;
    // Every extra skill has its price.
    using Panel = GameParamExSkillLevelUp::PanelKind;
    for (auto& extra : GameParam::m_ParamExSkillBuf)
        for (auto [id, panel] : {std::pair{extra.SkillAttackID, Panel::EXSKILLATTACK},
                                 {extra.HeatActionID, Panel::EXHEATACTION},
                                 {extra.OugiID, Panel::EXOUGI},
                                 {extra.LeaderSkillID, Panel::EXLEADERABILITY},
                                 {extra.AbilityAID, Panel::EXABILITYA},
                                 {extra.AbilityBID, Panel::EXABILITYB},
                                 {extra.AbilityCID, Panel::EXABILITYC}})
            EXPECT_FALSE(id >= 0 && GameParamExSkillLevelUpExtensions::GetGameParamExSkillLevelUpArray(
                                        GameParam::m_ParamExSkillLevelUpBuf, extra.PatternID, panel)
                                        .empty())
                << extra.CharaID << " " << panel;
}

TEST(SampleData, FightsAreWonByThoseWhoTrain) {
    ReadSampleData();
    const struct {
        std::vector<int32_t> party;
        int32_t level;
        std::vector<int32_t> enemies;
        int32_t enemyLevel, result;
    } fights[] = {{{1, 2, 6}, 1, {1, 2}, 1, eBattleResult::WIN},
                  {{1, 2, 6, 15}, 10, {12}, 10, eBattleResult::LOSE},
                  {{18, 19, 13, 24}, 60, {12}, 20, eBattleResult::WIN}};
    for (auto& fight : fights) {
        BtlRunCase run;
        run.m_Rules = CreateBtlRules();
        run.m_Launch.m_OptionBtlAuto = BtlCalcDefine::eAiLevel::AUTO;
        for (size_t i = 0; i < fight.party.size(); ++i) run.m_Player[i] = {fight.party[i], fight.level};
        run.m_WaveList.resize(1);
        for (size_t i = 0; i < fight.enemies.size(); ++i) run.m_WaveList[0][i] = {fight.enemies[i], fight.enemyLevel};
        const BtlRunResult result = run.Run();
        EXPECT_EQ(result.m_Result, fight.result) << fight.enemies[0];
        EXPECT_LT(result.m_BattleSec, 180);
    }
}
}  // namespace
