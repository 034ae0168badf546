#include <gtest/gtest.h>

#include "features/quest/QuestSelectPanelForm.h"
#include "features/quest/QuestSelectTitleForm.h"

namespace {
using Types = MenuQuest2Types;

TEST(QuestMap, TheMarkOfAQuest) {
    const struct {
        const char* what;
        int32_t clears, goals, reached, mark;
    } rows[] = {{"not won yet", 0, 3, 0, 0},        {"won without a goal", 1, 3, 0, 3}, {"some goals", 2, 3, 2, 1},
                {"all goals", 1, 3, 3, 2},          {"without goals, won", 1, 0, 0, 2}, {"without goals", 0, 0, 0, 0},
                {"goals without a win", 0, 3, 1, 0}};
    for (auto& row : rows) {
        Types::sUserQuestList quest;
        quest.clearCount = row.clears;
        int16_t* kinds[] = {&quest.attainKind1, &quest.attainKind2, &quest.attainKind3};
        int16_t* flags[] = {&quest.attainFlg1, &quest.attainFlg2, &quest.attainFlg3};
        for (int32_t i = 0; i < 3; ++i) *kinds[i] = i < row.goals, *flags[i] = i < row.reached;
        EXPECT_EQ(QuestSelectPanelForm::GetClearOrb(quest), row.mark) << row.what;
    }
}

TEST(QuestMap, FoldersBeginLargeWithTheirNumberOrFirstCharacter) {
    using Title = QuestSelectTitleForm;
    EXPECT_EQ(Title::NameText("12章 灯"), "<size=36>12</size><size=24>章 灯</size>");
    EXPECT_EQ(Title::NameText("港の朝"), "<size=36>港</size><size=24>の朝</size>") << "by characters, not by bytes";
    EXPECT_EQ(Title::NameText("7"), "<size=36>7</size><size=24></size>");
    EXPECT_EQ(Title::NameText(""), "<size=36></size><size=24></size>");
    EXPECT_EQ(QuestSelectCharaTitleForm::NameText("あいうえおかきくけ"), "あいうえおかきくけ");
    EXPECT_EQ(QuestSelectCharaTitleForm::NameText("あいうえおかきくけこ"), "あいうえおかきく…");
}
}  // namespace
