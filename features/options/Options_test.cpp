#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "features/options/ConfigGaugeForm.h"
#include "features/options/ConfigInheritance.h"
#include "features/options/ConfigLayoutForm.h"
#include "features/options/ConfigPages.h"
#include "features/options/ConfigVolumeContentsForm.h"
#include "features/options/MenuConfig2.h"
#include "game/GameUpdate.h"
#include "scenes/GameAssetInstall.h"
#include "scenes/HomeSceneTest.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Tab = SceneHome::SceneTab;
using Kind = ConfigLayoutFormTypes::eTabKind;
using Btn = eUiBtnType_;

struct Options : HomeScene {
    Options() {
        ReadSampleData();
        Clock::FollowFrames(DateTime::UtcNow());
        GameOption::Reset();
    }
    static MenuConfig2& Menu() { return *MenuMan::m_MenuCurrent->MenuFind<MenuConfig2>(); }
    template <class T>
    static T& Form() {
        for (auto& form : Menu().m_FormList)
            if (T* found = As<T>(form)) return *found;
        throw std::logic_error("no such form");
    }
    static void Run(int32_t frames) {
        while (frames--) Frame();
    }
    template <class F>
    static bool Until(F condition) {
        for (int32_t i = 0; i < 600 && !condition(); ++i) Frame();
        return condition();
    }
    static void Press(UiButtonAnimeBase* button) {
        ASSERT_TRUE(button);
        button->OnDown(), button->OnClick();
        Run(20);
    }
    static void Press(const ConfigPageForm& page, eUiBtnType type) { Press(page.UiObject()->GetButton(type)); }
    // Presses that button of a dialog or window, when it is there.
    static bool Answer(SceneObject* window, eUiBtnType type) {
        const auto find = [&]() -> UiButtonAnimeBase* {
            for (auto* button : window->GetAllBelow<UiButtonAnimeBase>(eSearch::ACTIVE))
                if (button->UiBtnType() == type && button->IsEnableTouch()) return button;
            return nullptr;
        };
        if (!Until(find)) return false;
        Run(20);
        Press(find());
        return true;
    }
    static bool AnswerDialog(eUiBtnType type) {
        return Until([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }) &&
               Answer(GameUpdate::GetCanvasSystem()->Owner(), type);
    }
};

TEST_F(Options, ChangesAreKept) {
    Go(Tab::SCENE_CONFIG);
    Run(10);
    auto& sounds = Form<ConfigVolumeContentsForm>();
    Press(sounds, Btn::Btn00);
    GameOption::m_VolBgm = 55;
    GameOption::ContLoad();
    EXPECT_EQ(GameOption::m_VolBgm, 0);
    EXPECT_EQ(GameOption::m_SaveVolBgm, 100) << "the gauge stays";
    Press(sounds, Btn::Btn01);
    EXPECT_EQ(GameOption::m_VolBgm, 100);

    auto& frame = Form<ConfigLayoutForm>();
    frame.CallBackBtnDecideLayout(Btn::Btn01, 0);
    frame.CallBackBtnDecideLayout(Btn::Btn00, 0);  // back before it was gone
    frame.CallBackBtnDecideLayout(Btn::Btn01, 0);
    Run(20);
    auto& notices = Form<ConfigPushContentsForm>();
    EXPECT_TRUE(notices.UiObject()->GetActive());
    EXPECT_FALSE(notices.UiObject()->GetButton(Btn::Btn00)->IsEnableTouch()) << "all are on";
    Press(notices, Btn::Btn05);
    GameOption::ContLoad();
    EXPECT_EQ(GameOption::m_PushNoticeFg, (std::array{true, false, true, true}));
    EXPECT_TRUE(notices.UiObject()->GetButton(Btn::Btn00)->IsEnableTouch());
    Press(notices, Btn::Btn01);
    EXPECT_EQ(GameOption::m_PushNoticeFg, (std::array<bool, 4>{}));
    EXPECT_FALSE(notices.UiObject()->GetButton(Btn::Btn01)->IsEnableTouch());
    Back();
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
    EXPECT_FALSE(GameAssetInstall::Instance());
}

TEST_F(Options, TheSparePageKeepsItsSwitchesToItself) {
    Go(Tab::SCENE_CONFIG, New<ConfigLayoutFormTypes::sConfigTransitionArgument>(Kind::PUSH));
    Run(20);
    auto page = Menu().FormCreate<ConfigContentsForm>()->Setup(Form<ConfigPushContentsForm>().UiObject());
    Run(20);
    const struct {
        eUiBtnType press;
        std::array<bool, 4> switches;
        bool allOn, allOff;  // can be pressed
    } rows[] = {{Btn::Btn03, {false, true, true, true}, true, true},
                {Btn::Btn02, {true, true, true, true}, false, true},
                {Btn::Btn01, {}, true, false},
                {Btn::Btn00, {true, true, true, true}, false, true}};
    for (auto& row : rows) {
        Press(*page, row.press);
        EXPECT_EQ(page->PushNoticeFlg(), row.switches) << int32_t(row.press);
        EXPECT_EQ(page->UiObject()->GetButton(Btn::Btn00)->IsEnableTouch(), row.allOn) << int32_t(row.press);
        EXPECT_EQ(page->UiObject()->GetButton(Btn::Btn01)->IsEnableTouch(), row.allOff) << int32_t(row.press);
    }
    EXPECT_EQ(GameOption::m_PushNoticeFg, (std::array{true, true, true, true}));
}

TEST_F(Options, VibrationAtTheEndOfAFightNeedsVibration) {
    // The page for item codes has no tab of its own; the last one opens.
    Go(Tab::SCENE_CONFIG, New<ConfigLayoutFormTypes::sConfigTransitionArgument>(Kind::CODE_INPUT));
    Run(20);
    auto& frame = Form<ConfigLayoutForm>();
    EXPECT_EQ(frame.TabKind(), Kind::VIBLATION);
    auto& page = Form<ConfigVibrationContentsForm>();
    const auto saved = [] { return std::pair{GameOption::m_VibrationSettingMaster, GameOption::m_VibrationSettingBE}; };
    const auto end = page.UiObject()->GetButton(Btn::Btn02);
    EXPECT_FALSE(end->IsEnableTouch());
    Press(page, Btn::Btn00);
    EXPECT_EQ(saved(), (std::pair{1, 1}));
    Press(page, Btn::Btn03);
    EXPECT_EQ(saved(), (std::pair{1, 0}));
    EXPECT_TRUE(end->IsEnableTouch());
    Press(page, Btn::Btn01);
    Press(page, Btn::Btn00);
    EXPECT_EQ(saved(), (std::pair{1, 1}));

    frame.CallBackBtnDecideLayout(Btn::Btn00, 0);
    Run(20);
    auto& sounds = *Form<ConfigVolumeContentsForm>().UiObject();
    EXPECT_TRUE(sounds.GetActive());
    EXPECT_FALSE(sounds.GetBtnText(Btn::Btn06)->Text().empty()) << "it was not the first page";
}

TEST_F(Options, AFailedResetGoesToTheErrorPage) {
    server.AddFault({"/Login/authReset", "code -10121"});
    Go(Tab::SCENE_CONFIG);
    Form<ConfigLayoutForm>().CallBackBtnDecideLayout(Btn::Btn04, 0);
    Run(20);
    Press(Form<ConfigOtherContentsForm>(), Btn::Btn00);
    ASSERT_TRUE(AnswerDialog(Btn::Yes) && AnswerDialog(Btn::Yes));
    EXPECT_TRUE(Until([] { return GameUpdate::Instance()->GetNowScene() == GameUpdate::SceneType::ERROR; }));
    EXPECT_FALSE(GameAssetInstall::Instance());
}

TEST_F(Options, ARegisteredPasswordIsThereNextTime) {
    GameOption::SetCustomerCode("SAMPLE0001");
    Go(Tab::SCENE_CONFIG);
    Form<ConfigLayoutForm>().CallBackBtnDecideLayout(Btn::Btn04, 0);
    Run(20);
    Press(Form<ConfigOtherContentsForm>(), Btn::Btn02);
    GameUser::m_CustomerPassward = "Aa123456";
    const auto window = [](const char* number) {
        return GameUpdate::GetCanvasOver()->Owner()->FindBelow(std::string("root_title_service_") + number +
                                                               "_layout_root(Clone)");
    };
    ASSERT_TRUE(Until([&] { return window("1"); }) && Answer(window("1"), Btn::Btn00));
    ASSERT_TRUE(Until([&] { return window("2"); }) && Answer(window("2"), Btn::Btn04));
    ASSERT_TRUE(Until([&] { return window("3")->ActiveInHierarchy(); }));
    auto log = server.Log();
    EXPECT_NE(std::ranges::find(log, "/Login/setCustomerPwd"), log.end());
    Run(30);
    for (int32_t i = 0; i < 2; ++i) {  // the password's window, then the first one
        Input::AddBack();
        Run(40);
    }
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_CONFIG);
    EXPECT_EQ(GameUser::m_CustomerPassward, "Aa123456");
    Input::AddBack();
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
}

TEST_F(Options, TheStonesOfAnItemCodeShowAtOnce) {
    Go(Tab::SCENE_CONFIG);
    const int64_t before = GameUser::AllStone();
    Form<ConfigItemCodeContentsForm>().CodeInputBtnFunc();
    Run(5);
    ComKeyboard::Instance()->m_InputField->SetText("NAGINO2026");
    ComKeyboard::Instance()->OnClickSubmit();
    EXPECT_TRUE(Until([&] { return GameUser::AllStone() == before + 100; }));
    EXPECT_TRUE(AnswerDialog(Btn::Ok));
}
}  // namespace

TEST(StaffRoll, TheFirstNameBelowAPositionCarriesIt) {
    std::string roll;
    for (auto& [type, first, second] :
         MenuConfig2::MakeStaffRoll("Roll", {"A", "[t]:Part", "[p]:None", "[p]:Post", "B", "C", "[p]:", "[t]"}))
        roll += std::to_string(type) + first + "," + second + " ";
    EXPECT_EQ(roll, "0Roll, 3,A 4, 1Part, 4, 4, 3Post,B 3,C 3,[p]: 3,[t] ");
}

TEST(License, IsCutAtItsMarks) {
    using Lines = std::vector<std::string>;
    EXPECT_EQ(MenuConfig2::SplitLicense("a"), Lines{"a"});
    EXPECT_EQ(MenuConfig2::SplitLicense("a[br]b[br]"), (Lines{"<size=16>a</size>", "<size=16>b</size>", ""}));
}

TEST(VolumeGauge, FollowsTheFinger) {
    for (auto [x, value] : {std::pair{0.0f, 0}, {100, 0}, {101.9f, 0}, {102, 1}, {299, 99}, {300, 100}, {999, 100}})
        EXPECT_EQ(ConfigGaugeForm::ValueAt(x, 100, 300), value) << x;
}
