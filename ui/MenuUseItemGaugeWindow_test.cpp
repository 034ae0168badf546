#include "ui/MenuUseItemGaugeWindow.h"

#include "data/master/ParamItem.h"
#include "engine/base/Number.h"
#include "ui/DialogsFixture.h"

namespace {
struct Gauge : Dialogs {
    using Stack = MenuUseItemGaugeWindowStack;
    UseItemGaugeWindowForm& Open(Stack::eUseType type, int32_t param, int64_t held) {
        GameUser::m_FreeStone = static_cast<int32_t>(held), GameUser::m_PayStone = 0;
        MenuMan::MenuStackPush(
            New<Stack>(Stack::sArgument{.UseType = type,
                                        .GetNowValue = [this] { return now; },
                                        .GetMaxValue = [this] { return max; },
                                        .ItemKind = eRewardKind::MAG_STONE,
                                        .ItemValue = 1,
                                        .Param = param,
                                        .ConfirmAction = [this] { heard += "confirmed ", MenuMan::MenuStackPop(); },
                                        .CloseAction = [this] { heard += "closed ", MenuMan::MenuStackPop(); }}));
        Run(30);
        form = As<UseItemGaugeWindowForm>(MenuMan::m_MenuCurrent->m_MenuDataList.at(0).menu->m_FormList.at(0));
        form->NetBossLevelUpAccess = [this](int32_t rarity, int32_t item, int32_t count,
                                            std::function<void()> completed) {
            heard += ToText(rarity) + "," + ToText(item) + "," + ToText(count) + " ";
            done = completed;
        };
        return *form;
    }
    GameUiObject& Element() { return form->Window(); }
    std::string Text(int32_t number) { return Element().GetText(number)->Text(); }
    // Of confirm, minus and plus: which take touches.
    std::string Enabled() {
        std::string on;
        for (auto type : {Btn::Btn00, Btn::Btn02, Btn::Btn03})
            on += Element().GetButton(type)->IsEnableTouch() ? '1' : '0';
        return on;
    }
    int32_t now = 3, max = 10;
    std::string heard;
    std::function<void()> done;
    Ref<UseItemGaugeWindowForm> form;
};
}  // namespace

TEST_F(Gauge, NoMoreThanHelpsCanBeChosen) {
    struct Row {
        Gauge::Stack::eUseType type;
        int32_t now, max, param, held, most;
    } rows[] = {{Stack::eUseType::RAID, 3, 10, 2, 10, 4},    {Stack::eUseType::RAID, 3, 10, 2, 3, 3},
                {Stack::eUseType::RAID, 10, 10, 2, 9, 0},    {Stack::eUseType::RAID, 3, 10, 0, 9, 0},
                {Stack::eUseType::SCRATCH, 0, 5, 3, 7, 2},   {Stack::eUseType::SCRATCH, 0, 1, 3, 70, 1},
                {Stack::eUseType::SCRATCH, 0, 100, 3, 2, 0}, {Stack::eUseType::SCRATCH, 0, 100, 0, 9, 0}};
    for (auto& row : rows) {
        now = row.now, max = row.max;
        auto& window = Open(row.type, row.param, row.held);
        EXPECT_EQ(window.m_Count->HaveMaxNum(), row.most);
        EXPECT_EQ(Enabled(), row.most < 1 ? "000" : row.most < 2 ? "100" : "101");
        window.m_Count->SlideGauge(2000);
        EXPECT_EQ(window.m_Count->UseNum(), std::max(row.most, 1));
        Back();
        Run(12);
        EXPECT_EQ(std::exchange(heard, ""), "closed ");
    }
}

TEST_F(Gauge, CountsByButtonsAndByTheLever) {
    auto& window = Open(Stack::eUseType::RAID, 2, 10);
    EXPECT_EQ(Text(6), "ボスのレベル 3 → 5");
    using eState = UiButtonTypes::eState;
    window.m_Count->Step(1);
    window.m_Count->Hold(eState::Down, 1);
    EXPECT_EQ(window.m_Count->UseNum(), 2);
    EXPECT_EQ(Enabled(), "111");
    EXPECT_EQ(Text(3), "所持数 10 → 8");
    for (int32_t i = 0; i < 20; ++i) window.m_Count->Hold(eState::DownIdle, 1);
    EXPECT_EQ(window.m_Count->UseNum(), 2) << "held for less than 0.7 seconds";
    for (int32_t i = 0; i < 20; ++i) window.m_Count->Hold(eState::DownIdle, 1);
    EXPECT_EQ(window.m_Count->UseNum(), 4);
    EXPECT_EQ(Enabled(), "110");
    EXPECT_EQ(Text(6), "ボスのレベル 3 → 10");
    for (auto [x, count] : {std::pair{0, 1}, {466, 1}, {601, 1}, {602, 2}, {873, 3}, {874, 4}, {5000, 4}}) {
        window.m_Count->SlideGauge(static_cast<float>(x));
        EXPECT_EQ(window.m_Count->UseNum(), count) << x;
    }
}

TEST_F(Gauge, WhatIsBeingSpentCannotBeTakenBack) {
    Open(Stack::eUseType::RAID, 2, 10);
    Press(Element(), Btn::Btn00);
    Run(20);
    Back();
    Run(20);
    EXPECT_EQ(heard, "3,1,1 ");
    done();
    Run(3);
    EXPECT_EQ(heard, "3,1,1 confirmed ");
    EXPECT_TRUE(MenuMan::IsCurrentMenuType<BelowStack>());
}
