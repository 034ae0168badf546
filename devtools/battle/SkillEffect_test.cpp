/*
 * Pins the exact wording that developers read in battle logs. The first test feeds raw numbers to
 * two separate catalogues of skill effects and compares whole sentences, so a changed unit, sign
 * or space fails it. The others check the fixed pieces of log lines and a viewer that holds text
 * by kind and drops its oldest detail lines.
 */
#include <gtest/gtest.h>

#include "devtools/battle/BtlCalcDebugLog.h"
#include "devtools/battle/BtlCalcDebugShowBattleLog.h"
#include "devtools/battle/BtlCalcDebugSkillEffectData.h"

namespace {
using Util = BtlCalcDebugSkillEffectUtil;
using Data = BtlCalcDebugSkillEffectData;

TEST(SkillEffect, IsExplainedWithItsValues) {
    // The values stand in the order of GetSkillEffectDetailStr's arguments, time last and in
    // milliseconds; a BtlCalcDebugSkillEffectSet takes the time before the two values.
    struct Row {
        int32_t item, fix, level, time;
        const char* text;
    };
    // How a value is read depends on the effect: level 25 of item 77 is in tenths and gives 2.5%,
    // while level -50 of item 88 stays -50%. Item 104 spreads its level over the seconds, 60 over
    // 12 being 5%. Items without a text fall back to their enum name, and 500, which has none, to
    // its digits.
    for (auto& row : {Row{98, 1000, 30, 60000, "出血付与(60秒間でHP30%減少)"},
                      {88, 0, -50, 0, "攻撃力が-50%低下"},
                      {88, 0, -50, 60000, "攻撃力60秒間-50%低下"},
                      {68, 0, 50, 60000, "ＣＴ60秒間50%加速"},
                      {77, 0, 25, 500, "回避率を.5秒間2.5%上昇"},
                      {84, 10150, 30, 60000, "カウンター付与(30%の確率で防御力150%反撃)"},
                      {84, 150, 30, 60000, "カウンター付与(30%の確率で攻撃力150%反撃)"},
                      {69, 2, 50, 60000, "ヒートゲージ上昇量"},
                      {104, 1000, 60, 12000, "HPを12秒間1秒毎に5%回復"},
                      {104, 1000, 60, 0, "HPを秒間1秒毎に%回復"},
                      {116, 3, 250, 0, "気絶ダメージを25%軽減"},
                      {116, 11, 250, 0, "11ダメージを25%軽減"},
                      {158, 2, 0, 1500, "1.5秒間の阻害[ク]付与"},
                      {190, 0, 5000, 30000, "泥酔の30秒間付与(行動毎5000ダメージ)"},
                      {3, 0, 0, 0, "ＨＰ％回復"},
                      {0, 0, 0, 0, "HP_DAMAGE_PER"},
                      {-1, 0, 0, 0, "NONE"},
                      {193, 0, 0, 0, "NUM"},
                      {500, 0, 0, 0, "500"}})
        EXPECT_EQ(Util::GetSkillEffectDetailStr(row.item, row.fix, row.level, row.time), row.text);

    const auto& list = Data::DebugSkillEffectList();
    EXPECT_EQ(list.size(), 82u);
    EXPECT_EQ(Data::GetSkillEffectExplanatoryText(list[0]), "NONE");
    // Time 60000, fixed value 0, level 1000: the level is in tenths here and makes 100%.
    EXPECT_EQ(Data::GetSkillEffectExplanatoryText({114, 60000, 0, 1000}), "60秒間会心率100%上昇 会心ダメージ率0%上昇");
    EXPECT_EQ(Data::GetSkillEffectExplanatoryText({76, 60000, 1, 50}), "不死付与(50%で致死ダメージをHP1で耐える)");
    EXPECT_EQ(Data::GetSkillEffectExplanatoryText({119, 60000, 1000, 200}),
              "60秒間会心率100%上昇と会心時の攻撃力200%上昇");
    EXPECT_EQ(Data::GetSkillEffectExplanatoryText({93, 60000, 0, 0}), "BUFF_NO_ABNORMAL_STATE");
    EXPECT_EQ(Data::GetSkillEffectName(190), "BUFF_DRUNK");
    EXPECT_EQ(Data::GetSkillEffectName(173), "かばう");
}

TEST(BattleLog, LinesHaveFixedParts) {
    using Log = BtlCalcDebugLog;
    const std::string line(57, '-');
    EXPECT_EQ(Log::GetLineLog(0, 0), " ▼" + line);
    // The first argument adds 20 hyphens a step, 60 at 3, yet none at 7; the second picks the
    // mark.
    EXPECT_EQ(Log::GetLineLog(1, 1), "   " + line + std::string(20, '-'));
    EXPECT_EQ(Log::GetLineLog(3, 2), " △" + line + std::string(60, '-'));
    EXPECT_EQ(Log::GetLineLog(7, 5), "   " + line);
    EXPECT_EQ(Log::GetLogVerb(9), "ＤＥＡＤ");
    EXPECT_EQ(Log::GetLogVerb(12), "");
    EXPECT_EQ(Log::GetLogCharType(3), "体");
    EXPECT_EQ(Log::GetLogCharType(6), "無");
    EXPECT_EQ(Log::GetBattleLogVarbLength("リクエスト"), 5);
    EXPECT_EQ(Log::GetBattleLogTitleLength(std::string(40, 'a')), 0);
}

TEST(BattleLog, KeepsTheLatestLinesOfEachKind) {
    using Kind = BtlCalcDebugLog::BattleLogDetailKind;
    BtlCalcDebugShowBattleLog viewer;
    for (int32_t i = 0; i < 200; ++i) viewer.SetLogText("line " + std::to_string(i), Kind::Detail, 0);
    viewer.SetLogText("simple", Kind::Simple, 0);
    EXPECT_EQ(viewer.battleDetailLogDisplayedOnScreen.size(), 159u);
    EXPECT_EQ(viewer.battleDetailLogDisplayedOnScreen.front(), "line 41\n");
    EXPECT_EQ(viewer.sbSimpleLog, "simple\n");
    viewer.isLogUpdateMode.ChangeMode();
    // Text that comes while updating is off is dropped, not kept for later.
    viewer.SetLogText("never shown", Kind::Simple, 0);
    viewer.isLogUpdateMode.ChangeMode();
    EXPECT_EQ(viewer.sbSimpleLog, "simple\n");
}
}  // namespace
