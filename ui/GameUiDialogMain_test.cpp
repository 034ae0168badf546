#include "ui/GameUiDialogMain.h"

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameCardDataAdapter.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/events/ScoutArenaMgr.h"
#include "game/BackKey.h"
#include "scenes/GameExitDialog.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/DialogsFixture.h"
#include "ui/UiScrollList.h"

namespace {
using Size = GameUiDialogMain::eDialogSize;
using B = GameUiDialogMain::eBtnType;

// "Yes=はい No=いいえ": what is shown, with its labels.
std::string ShownButtons(GameUiObject& window) {
    std::string shown;
    for (auto& button : window.ButtonList()) {
        if (!button->Owner()->ActiveInHierarchy()) continue;
        auto* label = window.GetBtnText(button->UiBtnType());
        shown += (shown.empty() ? "" : " ") + ButtonTypeName(button->UiBtnType());
        if (label && !label->Text().empty()) shown += "=" + label->Text();
    }
    return shown;
}
}  // namespace

TEST_F(Dialogs, EachKindShowsItsButtonsAndAnswers) {
    auto& d = Service();
    struct Row {
        const char* name;
        std::function<void()> ask;
        const char* buttons;
        eUiBtnType back, press;  // None: the back key does nothing, a button has to
    } rows[] = {
        {"ok", [&] { d.SetDispDialogOk(Size::SIZE_S, "m"); }, "Scr Ok=OK", Btn::Ok, {}},
        {"yes no", [&] { d.SetDispDialogYesNo(Size::SIZE_M, "m"); }, "Scr Yes=はい No=いいえ", Btn::No, {}},
        {"decide", [&] { d.SetDispDialogDecideCancel(Size::SIZE_S, "m"); }, "Scr Decide=はい Cancel=いいえ", Btn::None,
         Btn::Decide},
        {"close", [&] { d.SetDispDialogClose(Size::SIZE_L, "m"); }, "Scr Close", Btn::Close, {}},
        {"law", [&] { d.SetDispDialogTransactionLaw(Size::SIZE_L, "m"); }, "Close", Btn::Close, {}},
        {"one", [&] { d.SetDispDialogButton1(Size::SIZE_S, "m", "a"); }, "Scr Btn00=a", Btn::None, Btn::Btn00},
        {"two", [&] { d.SetDispDialogButton2(Size::SIZE_S, "m", "a", "b"); }, "Scr Btn01=a Btn02=b", Btn::None,
         Btn::Btn02},
        {"two, close", [&] { d.SetDispDialogButton2Close(Size::SIZE_S, "m", "a", "b"); }, "Scr Close Btn01=a Btn02=b",
         Btn::None, Btn::Close},
        {"three", [&] { d.SetDispDialogButton3(Size::SIZE_M, "m", "a", "b", "c"); }, "Scr Btn03=a Btn04=b Btn05=c",
         Btn::None, Btn::Btn04},
        {"two, cancel",
         [&] { d.SetDispDialogButton2Cancel(Size::SIZE_M, "m", "a", "b"); },
         "Scr Cancel=いいえ Btn03=a Btn04=b",
         Btn::Cancel,
         {}},
        {"three, close",
         [&] { d.SetDispDialogButton3Cancel(Size::SIZE_M, "m", "a", "b", "c"); },
         "Scr Close Btn03=a Btn04=b Btn05=c",
         Btn::Cancel,
         {}},
        {"review",
         [&] { d.SetDispDialogAppReviewAndroid(Size::APP_REVIEW, "m", "a", "b"); },
         "Yes=a No=b",
         Btn::No,
         {}},
        {"rewards", [&] { d.SetDispDialogRewardListYesNo({}); }, "Scr Close Yes=はい No=いいえ", Btn::No, {}},
        {"own back key",
         [&] { d.SetDispDialogButton2(Size::SIZE_S, "m", "a", "b"), d.AndroidBackKeyBtn = Btn::Btn01; },
         "Scr Btn01=a Btn02=b",
         Btn::Btn01,
         {}},
    };
    int32_t below = 0;
    BackKey screen;
    screen.Set([&] { ++below; });
    for (auto& row : rows) {
        SCOPED_TRACE(row.name);
        std::vector<eUiBtnType> answers;
        row.ask();
        d.SetAnswer([&](eUiBtnType answer) { answers.push_back(answer); });
        EXPECT_TRUE(d.GetDialogInitialize());
        EXPECT_FALSE(d.GetDialogOpen());
        Appear();
        EXPECT_EQ(ShownButtons(Window()), row.buttons);
        Back();
        Back();
        if (row.press) Press(Window(), row.press);
        Run(12);
        EXPECT_TRUE(d.GetDialogCloseComp());
        EXPECT_EQ(answers, std::vector{row.press ? row.press : row.back}) << "it answers once";
        EXPECT_EQ(below, 0) << "no key reaches the screen below";
    }
    Back();
    EXPECT_EQ(below, 1);
}

TEST_F(Dialogs, AnAnswerMayLeadToTheNextQuestion) {
    auto& d = Service();
    std::string heard;
    GameUiDialogMain::Answer hear = [&](eUiBtnType button) {
        heard += ButtonTypeName(button) + " ";
        if (button == Btn::Yes) d.SetDispDialogTransactionLaw(Size::SIZE_L, "law", {}, {}, false), d.SetAnswer(hear);
        if (button == Btn::Close) d.OpenBackupDialog(), d.SetAnswer(hear);
    };
    d.SetDispDialogYesNo(Size::SIZE_S, "first");
    d.SetAnswer(hear);
    Appear();
    EXPECT_EQ(Text(1), "first");
    Press(Window(), Btn::Yes);
    Run(10);
    Appear();
    EXPECT_EQ(Text(1), "law");
    Back();
    Run(10);
    Appear();
    EXPECT_EQ(Text(1), "first") << "the question before";
    Back();
    Run(12);
    EXPECT_EQ(heard, "Yes Close No ");
    EXPECT_TRUE(d.GetDialogCloseComp());
}

TEST_F(Dialogs, ARequestThatComesWhileTheWindowIsMadeIsAskedOnce) {
    auto& d = Service();
    d.SetDispDialogYesNo(Size::SIZE_S, "first");
    Run(2);
    EXPECT_TRUE(d.GetDialogOpen());
    d.SetDispDialogYesNo(Size::SIZE_S, "second");
    eUiBtnType answer;
    d.SetAnswer([&](eUiBtnType button) { answer = button; });
    Appear();
    EXPECT_EQ(Text(1), "second");
    Back();
    Run(12);
    EXPECT_TRUE(d.GetDialogCloseComp());
    EXPECT_EQ(answer, Btn::No);
}

TEST_F(Dialogs, OnlyTheAskerHearsTheAnswerOnce) {
    static std::string heard;
    struct Screen : Object {
        std::string name;
        explicit Screen(const char* called) : name(called) {}
        void Answered(eUiBtnType button) { heard += name + ButtonTypeName(button) + " "; }
        void Read() { heard += name + " "; }
    };
    auto take = [] { return std::exchange(heard, {}); };
    auto& d = Service();
    auto a = New<Screen>("a"), b = New<Screen>("b");
    heard.clear();

    Ask({.text = "first"}, a.Get(), &Screen::Answered);
    Appear();
    EXPECT_EQ(Text(1), "first");
    Ask({.text = "second", .buttons = eAsk::OK}, b.Get(), &Screen::Read);  // waits for its turn
    Press(Window(), Btn::Yes);
    Run(10);
    EXPECT_EQ(take(), "aYes ");
    Appear();
    EXPECT_EQ(Text(1), "second");
    Back();
    Run(12);
    EXPECT_EQ(take(), "b ");

    struct Row {
        const char* name;
        std::function<void()> end;
    } rows[] = {{"replaced", [&] { d.SetDispDialogOk(Size::SIZE_S, "other"); }},
                {"closed", [&] { Appear(), d.Close(); }},
                {"closed at once", [&] { Appear(), d.ForceClose(); }},
                {"its screen went", [&] { Appear(), MenuMan::DestroyCurrentMenu(); }},
                {"its screen went early", [&] { Run(2), MenuMan::DestroyCurrentMenu(); }}};
    for (auto& row : rows) {
        SCOPED_TRACE(row.name);
        Ask({.text = "a"}, a.Get(), &Screen::Answered);
        row.end();
        Run(12);
        EXPECT_EQ(take(), "aNone ");
        d.ForceClose();
        Run(2);
    }

    Ask({.text = "a"}, a.Get(), &Screen::Answered);
    Appear();
    a = nullptr;
    Back();
    Run(12);
    EXPECT_EQ(take(), "") << "he is gone";
}

TEST_F(Dialogs, CloseByTimeByCallAndWithTheirScene) {
    auto& d = Service();
    d.SetDispDialogButtonNone(Size::SIZE_S, 2.5f, "saved");
    Appear();
    Run(55);
    EXPECT_TRUE(d.GetDialogOpen());
    Run(30);
    EXPECT_TRUE(d.GetDialogCloseComp());

    d.SetDispDialogButtonNone(Size::SIZE_S, 0, "stays");
    Run(300);
    EXPECT_TRUE(d.GetDialogOpen());
    d.SetDispDialogOk(Size::SIZE_S, "forced");  // comes next, with its own words
    d.UpdateTextMain("changed");
    EXPECT_EQ(Text(1), "changed");
    d.Close();
    Run(12);
    Appear();
    EXPECT_EQ(Text(1), "forced");
    d.ForceClose();
    EXPECT_FALSE(Window().GetActive());
    Run();
    EXPECT_TRUE(d.GetDialogCloseComp());

    d.SetDispDialogOk(Size::SIZE_S, "of a screen");
    Appear();
    MenuMan::DestroyCurrentMenu();
    MenuMan::DestroyMenuStack();
    Run(2);
    EXPECT_TRUE(d.GetDialogCloseComp());
    GameUiContDialog::SetReleaseLayout();  // the windows are made again
    d.SetDispDialogOk(Size::SIZE_S, "next");
    Appear();
    EXPECT_TRUE(d.GetDialogOpen());
}

TEST_F(Dialogs, AWindowKeepsNothingOfItsLastUse) {
    auto& d = Service();
    auto face = [&] { return Window().GetRawImageEx("btn", "btn", "con_btn_05")->UvRect(); };
    auto ask = [&] { d.SetDispDialogButton3(Size::SIZE_M, "m", "a", "b", "c"); };
    ask();
    Appear();
    Rect plain = face();
    for (auto change : {&GameUiDialogMain::SetGreyButtonImageUseFg, &GameUiDialogMain::SetRedButtonImageUseFg}) {
        d.ForceClose();
        Run();
        d.SetDispDialogButtonDispatch(Size::SIZE_M, "m", "a", "b", "c");
        (d.*change)(B::BTN3_3, true);
        d.SetButtonDisable(B::BTN3_3);
        Appear();
        EXPECT_NE(face(), plain);
        EXPECT_FALSE(Window().GetButton(Btn::Btn05)->IsEnableTouch());
        EXPECT_FLOAT_EQ(Window().GetBtnText(Btn::Btn05)->LineSpacing(), 0.6f);
        d.ForceClose();
        Run();
        ask();
        Appear();
        EXPECT_EQ(face(), plain);
        EXPECT_TRUE(Window().GetButton(Btn::Btn05)->IsEnableTouch());
        EXPECT_FLOAT_EQ(Window().GetBtnText(Btn::Btn05)->LineSpacing(), 1);
    }
}

TEST_F(Dialogs, HeadersAreTexts) {
    struct Row {
        const char *image, *text;
        bool shown;
    } rows[] = {{"", "確認", true},
                {"img_c_win_hd_01", "確認", true},
                {"img_c_win_hd_42", "お願い", true},
                {"img_c_win_hd_13", "img_c_win_hd_13", true},
                {" ", " ", false}};
    for (auto& row : rows) {
        Service().SetDispDialogOk(Size::SIZE_S, "m", {}, row.image);
        Appear();
        EXPECT_EQ(Text(2), row.text);
        EXPECT_EQ(Window().GetLayerDisp("img_titlebase_bkgrd", false), row.shown) << row.image;
        Service().ForceClose();
        Run();
    }
}

TEST_F(Dialogs, RewardsAreListed) {
    using Row = GameUiDialogMain::sRewardList;
    auto rewards = std::make_shared<std::vector<Row>>(std::vector<Row>{{eRewardKind::ITEM, 8, 12345},
                                                                       {eRewardKind::CHARA, 2, 12345},
                                                                       {eRewardKind::ITEM, 99999, 3},
                                                                       {eRewardKind::EQUIP, 1, 0}});
    for (int32_t i = 0; i < 500; ++i) rewards->push_back({eRewardKind::MAG_STONE, 0, i + 1});
    Service().SetDispDialogRewardList(rewards);
    Appear();
    std::string rows;
    auto* list = Window().Root()->GetBelow<UiScrollList>();
    ASSERT_EQ(list->Cells().size(), 8u);
    for (int32_t i = 0; i < 4; ++i) {
        auto& row = *list->Cells()[i]->m_UiObject;
        rows += row.GetText(0)->Text() + "|" + row.GetText(1)->Text() + "\n";
    }
    EXPECT_EQ(rows,
              "握り飯|×12,345\n" + GameParam::GetCharaFromDataId(2)->GetFullName() + "|×12345\n|\n未鑑定の木刀|\n");
    Back();
    Run(12);
    EXPECT_TRUE(rewards->empty()) << "the caller's own list";
}

TEST_F(Dialogs, TextIsEnteredFromTheInputWindow) {
    auto& d = Service();
    auto enter = [&](const std::string& text, bool submit) {
        Press(Window(), Btn::Btn00);
        Run(20);
        auto* panel = ComKeyboard::GetInstance();
        ASSERT_TRUE(panel && panel->IsOpen());
        panel->m_InputField->SetText(text);
        if (submit)
            panel->OnClickSubmit();
        else
            panel->OnClickCancel();
        Run(30);
        EXPECT_TRUE(Window().GetActive());
        EXPECT_FALSE(ComKeyboard::GetInstance());
    };
    eUiBtnType answer;
    auto ask = [&] {
        d.SetDispDialogInput2("はじめ");
        d.SetAnswer([&](eUiBtnType button) { answer = button; });
        Appear();
    };
    std::string letters = "あいうえおかきくけこさしすせそたちつてとなにぬねの";  // 25
    ask();
    enter(letters, true);
    EXPECT_EQ(d.GetInputString(), letters);
    EXPECT_EQ(Text(1), CutUnits(letters, 20) + "…");
    int32_t below = 0;
    BackKey screen;
    screen.Set([&] { ++below; });
    Press(Window(), Btn::Yes);
    Run(12);
    EXPECT_EQ(answer, Btn::Yes);
    EXPECT_FALSE(Window().GetActive()) << "nothing is left that takes touches";

    ask();
    enter(letters + letters + letters + letters + letters, true);
    EXPECT_EQ(Units(d.GetInputString()), 100);
    Back();
    Run(12);
    EXPECT_EQ(answer, Btn::No) << "the back key also answers the window alone";
    EXPECT_EQ(below, 0);

    ask();
    enter(letters, false);
    EXPECT_EQ(d.GetInputString(), "はじめ");
    Press(Window(), Btn::No);
    Run(12);

    std::string heard;
    auto asker = New<BelowStack>();
    Ask([](auto& dialog) { dialog.SetDispDialogInput2("はじめ"); }, asker.Get(),
        [&](eUiBtnType button) { heard += ButtonTypeName(button); });
    Appear();
    Press(Window(), Btn::Btn00);
    Run(20);
    Back();
    Run(30);
    EXPECT_FALSE(ComKeyboard::GetInstance());
    EXPECT_EQ(heard, "") << "typing is no answer, nor is the key that ends it";
    Press(Window(), Btn::Yes);
    Run(12);
    EXPECT_EQ(heard, "Yes");
}

TEST_F(Dialogs, UsingItemsTellsWhatIsLeft) {
    auto& d = Service();
    auto shown = [&] {
        Appear();
        std::string texts = Text(1) + "|" + Text(2) + "|" + Text(3) + "|";
        for (auto type : {Btn::Btn00, Btn::Btn03, Btn::Btn04})
            if (auto* button = Window().GetButton(type); button && button->Owner()->ActiveInHierarchy())
                texts += ButtonTypeName(type) + (button->IsEnableTouch() ? " " : "- ");
        d.ForceClose();
        Run();
        return texts;
    };
    d.SetDispDialogUse(eRewardKind::MAG_STONE, 1, 5, "main", "sub", "");
    EXPECT_EQ(shown(), "main|123 → 118|sub|Btn00 ") << "with the legal notice";
    d.SetDispDialogUse(eRewardKind::ITEM, 5, 5, "main", "sub", "", -1, -1, 12345);
    EXPECT_EQ(shown(), "main|12,345 → 12,340|sub|");
    d.SetDispDialogUseThreeButton(eRewardKind::ITEM, 5, 5, "main", "sub", "", "c", -1, -1, 0);
    EXPECT_EQ(shown(), "main|0 → 0|sub|Btn03 Btn04- ");
    d.SetDispDialogUseFourButton(eRewardKind::ITEM, 5, 2, 9, "main", "sub", "", "a", "b", "c", 5);
    EXPECT_EQ(shown(), "main|所持数 5|sub|Btn03- Btn04 ");

    auto* arena = ScoutArenaMgr::Instance();
    arena->m_AttackBonus = arena->m_DefenseBonus = arena->m_CriticalBonus = 4;
    arena->m_AttackBonusConst = arena->m_DefenseBonusConst = arena->m_CriticalBonusConst = 2;
    d.SetButtonDisable(B::YES);
    d.SetDispDialogGuildBuff(eRewardKind::MAG_STONE, 1, 3, 2, 10, false, false);
    Appear();
    EXPECT_EQ(Text(3), "123 → 120");
    EXPECT_EQ(Text(6), "攻撃+4% (最大20%)\n防御+4% (最大20%)\n会心+4% (最大20%)");
    EXPECT_EQ(Text(7), "攻撃+6% (最大20%)\n防御+6% (最大20%)\n会心+6% (最大20%)");
    EXPECT_FALSE(Window().GetButton(Btn::Yes)->IsEnableTouch()) << "what its caller has set before stays";
}

TEST_F(Dialogs, UnlockedSkillsAreNamed) {
    auto& d = Service();
    UserCharaList card;
    card.userCharaId = 1, card.mCharaId = 2, card.level = 1;
    GameUser::SetParamCharaAccess(std::vector{card});
    using Kind = GameCardDataAdapter::SkillKind;
    auto name = [](Kind kind) {
        auto& skill =
            GameUser::GetOwnerCharaFromDbId(1)->GetCardSkillData(GameCardDataAdapter::SkillDataKind::CURRENT, kind);
        return "【" + skill.Name() + "】を解放しました。";
    };
    struct Row {
        std::vector<int32_t> panel;
        int64_t card;
        std::string text;
    } rows[] = {{{0, 2}, 1, name(Kind::SKILLATTACK)}, {{0, 4}, 1, name(Kind::OUGI)}, {{0, 6}, 1, name(Kind::ABILITYA)},
                {{0, 5}, 1, "を解放しました。"},      {{}, 1, "を解放しました。"},   {{0, 2}, 77, "を解放しました。"}};
    for (auto& row : rows) {
        d.SetDispDialogUnlockSkill(row.panel, row.card);
        EXPECT_EQ(d.DialogData().m_TextMain, row.text);
        Appear();
        EXPECT_EQ(Text(1), row.text);
        d.ForceClose();
        Run();
    }
}

TEST_F(Dialogs, TextEntryEndsWithItsScreen) {
    bool called = false;
    ComKeyboard::Instance()->Open(nullptr, "half a na", ComKeyboard::eHeaderType::INPUT_NAME,
                                  [&](ComKeyboard*, auto&) { called = true; });
    MenuMan::MenuStackPush(New<BelowStack>());
    Run(2);
    MenuMan::MenuStackPop();
    Run(2);
    EXPECT_TRUE(ComKeyboard::GetInstance()) << "a window over the screen has gone";
    MenuMan::MenuStackNext(New<BelowStack>());
    Run(4);
    EXPECT_FALSE(ComKeyboard::GetInstance());
    EXPECT_FALSE(called) << "whoever asked is gone";
}

TEST_F(Dialogs, TheBackKeyAnswersTheUppermostQuestionOnly) {
    eUiBtnType answer = Btn::None;
    Service().SetDispDialogYesNo(Size::SIZE_S, "go on?");
    Service().SetAnswer([&](eUiBtnType button) { answer = button; });
    Appear();
    auto& quit = *GameManager::GameExitDialog();
    for (bool lesson : {false, true}) {
        GameTuto::Instance()->m_TutoPlayFg = lesson;
        quit.SetOnApplicationQuit();
        Run(30);
        ASSERT_TRUE(quit.ChkDialogDisp());
        Back();
        Run(20);
        EXPECT_FALSE(quit.ChkDialogDisp());
        EXPECT_EQ(answer, Btn::None);
    }
    GameTuto::Instance()->m_TutoPlayFg = false;
    Back();
    Run(12);
    EXPECT_EQ(answer, Btn::No);
}

TEST_F(Dialogs, TheBackKeyDoesNotTakeAnAnswerBack) {
    auto& d = Service();
    for (int32_t later = 0; later < 14; ++later) {
        eUiBtnType answer;
        d.SetDispDialogYesNo(Size::SIZE_S, "m");
        d.SetAnswer([&](eUiBtnType button) { answer = button; });
        Appear();
        auto* yes = Window().GetButton(Btn::Yes);
        yes->OnDown();
        Run(6);
        yes->OnClick();
        Run(later);
        Back();
        Run(20);
        ASSERT_TRUE(d.GetDialogCloseComp());
        EXPECT_EQ(answer, Btn::Yes) << later;
    }
}
