#include "features/status/CardDataUtil.h"

#include "data/Records.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "ui/OverlaysFixture.h"

namespace {
struct SkillBox : Overlays {};
}  // namespace

TEST_F(SkillBox, SaysWhatACardHasLearnedOrWhyNothing) {
    auto box = GameUiObject::Create("Layout/mw_status/sub_mw_status_unit_learnskill_layout_root",
                                    GameUiObject::eCanvasType::UI);
    ASSERT_TRUE(Wait([&] { return box->ChkInitLayout(); }));
    constexpr int32_t SKILL = 201, FROM = 1, RARE = 3;
    auto& skill = *GameParam::GetSkillFromDataId(SKILL);
    ASSERT_EQ(skill.GetParam(ParamSkill::DATA_ID), SKILL);
    skill.SetParam(ParamSkill::COOL_TIME, 2999);
    const auto ui = [](int32_t id) { return GameMessage::GetUiMes(id); };
    const struct {
        int32_t rarity;
        bool isRelease;
        int32_t from, level, exLevel;
        std::string name, text;
        int32_t shown;
    } cases[] = {{RARE - 1, true, FROM, 3, 0, ui(118), ui(483), 0},
                 {RARE, false, FROM, 3, 0, GameMessage::GetComMes(common_SoulBoardMessage018), ui(463), 0},
                 {RARE, true, 0, 3, 0, ui(118), "", 0},
                 {RARE, true, FROM, 3, 0, skill.GetName(), skill.GetContentText(3), 3},
                 {RARE, true, FROM, 3, 2, skill.GetName(), skill.GetContentText(2), 2}};
    for (auto& one : cases) {
        CardDataUtil::SetCurrentLearnSkillLayout(box, nullptr, one.isRelease, one.from, SKILL, one.level, one.exLevel,
                                                 one.rarity);
        EXPECT_EQ(box->GetText(28)->Text(), one.name);
        EXPECT_EQ(box->GetText(31)->Text(), one.text);
        EXPECT_EQ(box->GetText(29)->Text(),
                  one.shown ? GameMessage::GetComMes(common_UnitListPanel009, {one.shown, skill.MAXLEVEL()}) : "");
        EXPECT_EQ(box->GetText(30)->Text(), one.shown ? GameMessage::GetComMes(common_UnitListPanel011, {2}) : "");
    }
    box->SetRelease();
}

TEST_F(SkillBox, AHelperIsSeenLikeACardOfThePlayers) {
    MenuQuest2Types::sReserveUnitList helper;
    helper.mCharaId = 2, helper.level = 40, helper.skillAttackLv = 4, helper.ExSkillAttackLv = 1;
    helper.mEquipId2 = 4, helper.equipLevel2 = 7;
    auto card = CardDataUtil::GetReserveUnit2CardDataAdapter(helper);
    EXPECT_EQ(card->POwnerChara()->DataID(), 2);
    EXPECT_EQ(card->GetCardNormalSkillData(GameCardDataAdapter::SkillKind::SKILLATTACK).Level, 4);
    EXPECT_EQ(card->GetCardNormalSkillData(GameCardDataAdapter::SkillKind::OUGI).Level, 1);
    EXPECT_EQ(card->POwnerChara()->CharaList()->equipId2.userEquipId, -1);
    EXPECT_EQ(card->POwnerChara()->CharaList()->equipId2.mEquipId, 4);
    EXPECT_FALSE(GameUser::GetOwnerCharaFromDbIdOrNull(-1));
}
