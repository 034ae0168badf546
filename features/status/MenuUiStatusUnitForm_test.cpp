#include "features/status/MenuUiStatusUnitForm.h"

#include "data/Records.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "engine/canvas/CanvasText.h"
#include "features/status/MenuUiStatusUnit.h"
#include "presentation/CardItemLayout.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Root = MenuUiStatusUnitRes::eRootLayout;

struct UnitForm : HomeScene {
    UnitForm() {
        ReadSampleData();
        for (auto* card : GameUser::GetOwnerCharaAll()) card->SetParam(card->POwnerChara()->CharaList());
    }
    template <class F>
    MenuUiStatusUnit& Open(F open) {
        MenuUiStatusUnit::Request([=] { open(*MenuUiStatusUnit::Instance()); });
        const auto shown = [] {
            return MenuUiStatusUnit::Instance() && MenuUiStatusUnit::Instance()->IsOpenComplete();
        };
        for (int32_t i = 0; i < 600 && !shown(); ++i) Frame();
        EXPECT_TRUE(shown());
        return *MenuUiStatusUnit::Instance();
    }
    static std::string Text(GameUiObject* layout, int32_t number) { return layout->GetText(number)->Text(); }
};
using On = MenuUiStatusUnit::eCanvasType;
}  // namespace

TEST_F(UnitForm, TellsWhatEquipmentAndSupportsAdd) {
    auto* supported = GameUser::GetOwnerCharaFromDbId(1);
    const auto record = supported->POwnerChara()->CharaList();
    record->supportCharaList.resize(4);
    auto& support = record->supportCharaList[0];
    support.userCharaId = 7, support.mCharaId = 3, support.level = 1;
    supported->SetParam(record);
    auto& res = *Open([](auto& window) { window.Open(int64_t{1}, On::OVER); }).m_MenuUiStatusUnitRes;
    const struct {
        GameUiObject* layout;
        int32_t number;
        const char* text;
    } texts[] = {{res.StatusLayout(), 22, "+79"},
                 {res.StatusLayout(), 23, "+35"},
                 {res.StatusLayout(), 25, ""},
                 {res.EquipLayout(), 0, "古びた木刀"},
                 {res.EquipLayout(), 2, ""},
                 {res.m_SubUnitSupportLayouts[0], 33, "Lv.1"},
                 {res.m_SubUnitSupportLayouts[1], 33, ""}};
    for (auto& [layout, number, text] : texts) EXPECT_EQ(Text(layout, number), text) << number;
}

TEST_F(UnitForm, AHelpersEquipmentCanBeLookedAtARivalsCannot) {
    for (bool rival : {false, true}) {
        auto& window = Open([=](auto& opened) {
            opened.SetIsOpChara(rival);
            opened.Open(1, *GameUser::GetOwnerCharaFromDbId(1)->POwnerChara()->CharaList(), On::OVER);
        });
        auto* icon = window.m_MenuUiStatusUnitRes->m_EquipIcon[0]->RootLayout();
        EXPECT_EQ(icon->GetButton(eUiBtnType::Btn00)->IsEnableTouch(), !rival);
        window.Close();
        for (int32_t i = 0; i < 600 && MenuUiStatusUnit::Instance(); ++i) Frame();
    }
}

// The tower event shows its characters fully grown, and leaves them as they are.
TEST_F(UnitForm, ABoostEndsWithTheOpening) {
    GameUser::SetUserEventCharaList(std::make_shared<std::vector<EventCharaList>>(1));
    GameUser::m_EventCharaList->front().mCharaId = 1;
    auto& window = Open([](auto& opened) {
        opened.SetIsTower(true);
        opened.Open(int64_t{1}, On::OVER);
    });
    EXPECT_NE(Text(window.m_MenuUiStatusUnitRes->RootLayout(Root::STATUS), 1).find("100"), std::string::npos);
    auto& card = *GameUser::GetOwnerCharaFromDbId(1)->POwnerChara();
    EXPECT_EQ(card.Level(), 8);
    EXPECT_EQ(card.CharaList()->normalSkillList.heatActionSkillLv, 1);
    GameUser::SetUserEventCharaList(nullptr);
}

TEST(UnitFormExStatus, CountsTheKindsThatTheCharacterHas) {
    GameParam::Reset();
    const auto add = [](int32_t id, int32_t heat2, int32_t leader) {
        GameParamExSkill row{};
        row.CharaID = id;
        row.OugiID = row.SkillAttackID = row.AbilityAID = row.AbilityBID = row.AbilityCID = -1;
        row.HeatActionID = -1, row.HeatAction2ID = heat2, row.LeaderSkillID = leader, row.MaxLeaderSkillLevel = 5;
        GameParam::m_ParamExSkillBuf.push_back(row);
    };
    add(1, -1, 7);
    add(2, 5, -1);
    const struct {
        const char* name;
        int32_t chara, leaderLevel, status;
    } cases[] = {{"no extra skills", 9, 3, -1},
                 {"none open", 1, 0, 0},
                 {"one open", 1, 4, 1},
                 {"all at their highest", 1, 5, 2},
                 {"only a second heat action", 2, 0, 2}};
    for (auto& c : cases) {
        MenuUiStatusUnitForm::ExLevels levels{};
        levels[GameParamExSkill::Kind::LEADERSKILLID] = c.leaderLevel;
        EXPECT_EQ(MenuUiStatusUnitForm::GetExStatus(c.chara, levels), c.status) << c.name;
    }
    GameParam::Reset();
}
