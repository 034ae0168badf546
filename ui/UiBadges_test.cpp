#include "ui/UiBadges.h"

#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "ui/BoostForms.h"
#include "ui/DialogsFixture.h"
#include "ui/UiMenuBase.h"

namespace {
struct Badges : Dialogs {
    void SetUp() override {
        Dialogs::SetUp();
        screen = GameUiObject::Create("Layout/samples/root_overlays_layout_root", GameUpdate::eCanvasType::UI);
        Run(3);
    }
    void TearDown() override {
        screen = nullptr;
        Dialogs::TearDown();
    }
    static bool Shows(GameUiObject& part, const std::string& sheet, const std::string& slice) {
        auto* uv = part.UguiRuntime()->m_uvMan->GetUVData(slice);
        return uv && part.GetRawImageEx("layer", sheet)->UvRect() == LayoutUGUIUtility::MakeEngineUVRect(*uv);
    }
    // The numbers of the pictures that a detail badge shows, in the order in which they come.
    static std::string Turns(GameUiObject& part, int32_t frames) {
        std::string turns;
        int32_t last = 0;
        for (int32_t i = 0; i < frames; ++i, Run())
            for (int32_t type = 1; type <= 9; ++type)
                if (Shows(part, "img_c_parts_boost_dtl", "img_c_parts_boost_dtl_0" + ToText(type)) && last != type)
                    turns += ToText(last = type);
        return turns;
    }
    SceneObject* Place(const std::string& name) { return screen->Root()->FindBelow(name + " (AbsoluteLayout)"); }
    Ptr<GameUiObject> screen;
};
using Boost = UiBoostDtlLayout::eBoostType;
using Notice = UiNoticeLayout;
}  // namespace

TEST_F(Badges, BoostsTakeTurns) {
    auto badge = UiBoostDtlLayout::Create(screen, "dtl");
    GameUiObject& part = *badge->UiObject();
    Run(3);
    EXPECT_FALSE(part.GetActive()) << "nothing to show yet";
    EXPECT_TRUE(part.Root()->IsBelow(Place("dtl")));
    badge->AddBoostType(Boost::GET_MONEY_UP);
    EXPECT_TRUE(part.GetActive());
    EXPECT_EQ(Turns(part, 250), "3");
    badge->AddBoostType(Boost::EXP_BOOST);
    EXPECT_EQ(Turns(part, 400).substr(0, 4), "3838");
    badge->StopBoostAnime();
    EXPECT_EQ(Turns(part, 250).size(), 1u);
    badge->ClearBoostList();
    EXPECT_FALSE(part.GetActive());
    badge->AddBoostType(Boost::ALL_OPEN);
    EXPECT_TRUE(part.GetActive());
    badge->SetRelease();
    EXPECT_FALSE(badge->UiObject());
    badge->SetActive(true);
    badge->SetRelease();
}

TEST_F(Badges, SmallOnesKeepWhatTheyWereToldEarly) {
    auto badge = UiBoostSLayout::Create(Place("small"));
    badge->SetType(UiBoostSLayout::eBoostSType::EVENT);
    Run(3);
    EXPECT_TRUE(Shows(*badge->UiObject(), "img_c_parts_boost_s", "img_c_parts_boost_s_03"));
    badge->SetType(UiBoostSLayout::eBoostSType::GUILD_BOUNE);
    EXPECT_TRUE(Shows(*badge->UiObject(), "img_c_parts_boost_s_ef", "img_c_parts_boost_s_02"));
    EXPECT_EQ(badge->UiObject()->Root()->GetRect()->SizeDelta(), Place("small")->GetRect()->SizeDelta());

    auto at = UiEventBoostLayout::Create(screen, "badges_large", "", UiEventBoostLayout::eKind::LARGE);
    auto large = UiEventBoostLLayout::Create(screen, "badges_event");
    auto free = UiNew02Layout::Create();
    Run(3);
    EXPECT_TRUE(at->UiObject()->Root()->IsBelow(Place("large")) && large->UiObject()->Root()->IsBelow(Place("event")));
    EXPECT_FALSE(free->UiObject()->Root()->Parent());
    EXPECT_EQ(at->UiObject()->UiBase()->AnimInOutAbs()->EXID(), "sub_c_parts_boost_event_l_img_c_parts_boost_s_04_ef");
    EXPECT_EQ(large->UiObject()->UiBase()->AnimInOutAbs()->EXID(), "sub_c_parts_boost_event_l_img_c_parts_boost_s_04");
}

TEST_F(Badges, NoticesCount) {
    auto early = Notice::Create(screen, "few", Notice::eUseType::NUMBER);
    auto unset = Notice::Create(screen, "many", Notice::eUseType::NUMBER);
    auto mark = Notice::Create(screen, "mark", Notice::eUseType::EXCLAMATION);
    early->SetValue(5);
    mark->ChangeColor(true);
    Run(3);
    auto* text = early->UiObject()->GetText(0);
    EXPECT_TRUE(early->IsActive() && mark->IsActive() && !unset->IsActive());
    EXPECT_EQ(text->Text(), "5");
    EXPECT_TRUE(Shows(*mark->UiObject(), "img_c_parts_notice_icon", "img_c_parts_notice_icon_b2"));
    mark->ChangeColor(false);
    EXPECT_TRUE(Shows(*mark->UiObject(), "img_c_parts_notice_icon", "img_c_parts_notice_icon_b"));
    for (auto [count, shown, size] : {std::tuple(9, "9", 24), {10, "10", 18}, {99, "99", 18}, {100, "99+", 18}}) {
        early->SetValue(count);
        EXPECT_EQ(text->Text(), shown);
        EXPECT_EQ(text->Style().m_Size, size) << count;
    }
    early->SetValue(0);
    EXPECT_FALSE(early->IsActive());
    early->SetRelease();
    early->SetValue(3);
    EXPECT_FALSE(early->IsActive());
}

TEST_F(Badges, FormsShowTheirListsInTurns) {
    auto add = [](auto form, auto res) {
        for (int32_t i = 0; i < 10 && !res->IsReady(); ++i) Run();
        form->SetResBase(res);
        Run(3);
        return form;
    };
    auto detail = add(New<BoostDtlForm>(), New<BoostDtlRes>());
    detail->StartBoostAnime();  // an empty list starts nothing
    for (auto type : {BoostDtlForm::eBoostType::AFFINITY_UP_UP, BoostDtlForm::eBoostType::EXP_GET_UP})
        detail->AddBoostType(type);
    detail->StartBoostAnime();
    EXPECT_EQ(Turns(*detail->RootLayout(), 400).substr(0, 4), "3838");
    detail->SetDispActive(false);
    EXPECT_FALSE(detail->RootLayout()->GetActive());
    Ptr<GameUiObject> part = detail->RootLayout();
    detail->Destroy();
    Run(3);
    EXPECT_FALSE(part->Root());

    auto small = add(New<BoostSForm>(), New<BoostSRes>());
    small->StartBoostAnime();
    Run(2);
    small->AddBoostType(BoostSForm::eBoostSType::EVENT);
    Run(2);
    EXPECT_TRUE(Shows(*small->RootLayout(), "img_c_parts_boost_s", "img_c_parts_boost_s_03")) << "without waiting";
    small->Destroy();
    Run(3);
}
