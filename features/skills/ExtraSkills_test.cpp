#include <gtest/gtest.h>

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "engine/device/Input.h"
#include "features/skills/ExtraWindowForm.h"
#include "features/skills/MenuSoulBoardTopTypes.h"
#include "features/skills/MenuStackOpenExtraSkillAccess.h"
#include "features/skills/SkillLearnWindow.h"
#include "features/skills/learn/SkillInheritance.h"
#include "framework/screen/MenuMan.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiDialogMain.h"

namespace {
using Form = ExtraWindowForm;
using Mode = Form::eExtraKind;

struct ExtraSkills : HomeScene {
    ExtraSkills() { ReadSampleData(); }
    template <class F>
    static bool Wait(F done) {
        for (int32_t i = 0; i < 600; ++i) {
            if (done()) return true;
            Frame();
        }
        return false;
    }
};
}  // namespace

TEST(ExtraSkillSteps, FollowTheLevel) {
    const struct {
        const char* name;
        bool ready;
        int32_t level, max;
        bool opens, raises;
        int32_t raisedTo;
    } cases[] = {{"the skill itself is not at its best", false, 0, 5, false, false, 1},
                 {"closed", true, 0, 5, true, false, 1},
                 {"opened", true, 1, 5, false, true, 2},
                 {"before the last level", true, 4, 5, false, true, 5},
                 {"at its best", true, 5, 5, false, false, 5}};
    for (auto& one : cases) {
        GameCardDataAdapter::SkillData data;
        data.EnableRelease = one.ready, data.Level = one.level, data.MaxLevel = one.max,
        data.IsReleaseSkill = one.level > 0;
        EXPECT_EQ(Form::CanStep(Mode::EXTRA_ADD, data), one.opens) << one.name;
        EXPECT_EQ(Form::CanStep(Mode::EXTRA_UP, data), one.raises) << one.name;
        EXPECT_EQ(Form::TargetLevel(Mode::EXTRA_ADD, data), 1) << one.name;
        EXPECT_EQ(Form::TargetLevel(Mode::EXTRA_UP, data), one.raisedTo) << one.name;
    }
}

// What the server refuses is told, and only then does the opener hear of it; what it grants is paid for at once.
TEST_F(ExtraSkills, ArePaidForOnTheServer) {
    const auto ask = [](int64_t skill, int64_t material, int16_t byItem) {
        auto stack = New<MenuStackOpenExtraSkillAccess>();
        std::optional<std::pair<bool, int32_t>> answer;
        stack->m_CharaId = 1, stack->m_ExtraSkillId = skill, stack->m_useCharaId = material, stack->m_useItem = byItem;
        stack->DecideFunc = [&](bool success, int32_t code) { answer = {success, code}; };
        MenuMan::MenuStackPush(stack);
        auto* dialog = GameUiDialogMain::Instance();
        EXPECT_TRUE(Wait([&] {
            if (!answer && dialog->GetDialogOpen()) dialog->ForceClose();
            return answer.has_value();
        }));
        EXPECT_TRUE(Wait(
            [] { return !MenuMan::FindStackType<MenuStackOpenExtraSkillAccess>() && MenuMan::IsCurrentMenuReady(); }));
        return answer.value_or(std::pair{false, 0});
    };
    const auto level = [] {
        return GameUser::GetOwnerCharaFromDbId(1)->POwnerChara()->CharaList()->extraSkillList.skillAttackLv;
    };
    const int64_t money = GameUser::m_Money;
    const int32_t books = GameUser::GetOwnerItemNumFromDbId(12);
    EXPECT_EQ(ask(2, 0, 1), std::pair(false, -21110));  // the second level first
    EXPECT_EQ(ask(1, 2, 0), std::pair(false, -21102));  // for somebody else's card
    EXPECT_EQ(GameUser::m_Money, money);
    EXPECT_EQ(ask(1, 0, 1), std::pair(true, 0));
    EXPECT_EQ(level(), 1);
    EXPECT_EQ(GameUser::m_Money, money - 2000);
    EXPECT_EQ(GameUser::GetOwnerItemNumFromDbId(12), books - 1);
}

TEST_F(ExtraSkills, NeverUseUpWhomThePlayerNeeds) {
    const auto refused = &MenuSoulBoardTopTypes::CallbackUnitSelectFilter;
    GameUser::GetOwnerCharaFromDbId(2)->POwnerChara()->m_SupportCharaList = {{.userCharaId = 7}};
    EXPECT_EQ(refused(-1), 1);
    EXPECT_EQ(refused(1), 1);  // leads the corps
    EXPECT_EQ(refused(7), 1);  // supports another card
    EXPECT_EQ(refused(6), 0);
    GameUser::m_UserReserveId = 6;
    EXPECT_EQ(refused(6), 1);
}

// The chat leads from the list to the own page, and there a card that is chosen already can become the player's face.
TEST_F(ExtraSkills, AreNotTaughtByWhomThePlayerNeedsMeanwhile) {
    struct List : SkillInheritanceForm {
        using SkillInheritanceForm::PressedFooter;
    };
    for (int64_t id : {1, 6})  // only his like can teach him
        GameParam::GetCharaFromDataId(GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->DataID())
            ->SetParam(ParamChara::RARITY, 2);
    MenuMan::MenuStackPush(New<SkillInheritanceMenuStack>(1, [] {}));
    Ptr<SkillInheritanceForm> list;
    ASSERT_TRUE(Wait([&] {
        auto menu = MenuMan::m_MenuCurrent->MenuFind<SkillInheritanceMenu>();
        if (menu && !menu->m_FormList.empty()) list = As<SkillInheritanceForm>(menu->m_FormList[0]);
        return list && list->Stands();
    }));
    int32_t taught = 0;
    list->NextAct = [&] { ++taught; };
    const auto press = [&] { (*list.*&List::PressedFooter)(eUiBtnType::Btn00); };
    list->OnClickCell(6);
    press();
    press();
    EXPECT_EQ(taught, 1);
    GameUser::m_UserAvaterId = 6;
    press();
    EXPECT_EQ(taught, 1);
    list->Back();
    press();
    EXPECT_EQ(list->m_Choice.source, -1);
}

// Why a switch was refused is told, and then the window closes.
TEST_F(ExtraSkills, ASwitchThatIsRefusedIsExplained) {
    for (int32_t code : {-21136, -21125, -21124, -21123, -21122, -21121, -21120})
        EXPECT_FALSE(SkillLearnWindowMenu::ErrorText(code).empty()) << code;
    EXPECT_TRUE(SkillLearnWindowMenu::ErrorText(-21117).empty());
    MenuMan::MenuStackPush(New<SkillLearnWindowMenuStack>(1, nullptr));
    ASSERT_TRUE(
        Wait([] { return MenuMan::IsCurrentMenuType<SkillLearnWindowMenuStack>() && MenuMan::IsCurrentMenuReady(); }));
    Run(30);  // it takes the key once it can be seen
    Input::AddBack();
    EXPECT_TRUE(Wait([] { return !MenuMan::FindStackType<SkillLearnWindowMenuStack>(); }));
}
