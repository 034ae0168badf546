#include "ui/ComKeyboard.h"

#include <gtest/gtest.h>

#include "data/messages/GameTextData.h"
#include "data/messages/PlainText.h"
#include "engine/base/Clock.h"
#include "engine/base/Path.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/GameLoop.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/GameExitDialog.h"
#include "ui/ComMesDisp.h"
#include "ui/GameUiDialogMain.h"

namespace {
using Type = ComKeyboard::eHeaderType;

struct TextPanel : testing::Test {
    void SetUp() override {
        m_Before = Folders().shipped;
        Folders().shipped = "content";
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        ComUpdate::Create();
        Run(2);
    }
    void TearDown() override {
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
        Folders().shipped = m_Before;
    }
    static void Run(int32_t frames = 1) {
        while (frames--) GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
    }
    ComKeyboard& Open(Type type, const std::string& text, int32_t max = 999, bool area = false) {
        auto& panel = *ComKeyboard::Instance();
        EXPECT_TRUE(panel.Open(
            nullptr, text, type,
            [this](ComKeyboard*, const ComKeyboardEventArgs& e) { heard += (e.Canceled ? "x " : "= ") + e.Text + ";"; },
            max, area, "info", "head"));
        return panel;
    }
    static InputField& Field(ComKeyboard& panel) {
        for (auto* field : {panel.m_InputArea3.Get(), panel.m_InputArea5.Get()})
            if (field->Owner()->ActiveInHierarchy()) return *field;
        return *panel.m_InputField;
    }
    static void Type_(ComKeyboard& panel, const std::string& text) {
        Field(panel).Focus();
        TextEntry::AddText(text);
        Run(2);
    }
    std::string heard, m_Before;
};
}  // namespace

TEST_F(TextPanel, HasTheLinesAndHeadingOfWhatIsEntered) {
    struct Row {
        Type type;
        int32_t layout;
        const char* heading;
    } rows[] = {{Type::NONE, 0, nullptr},
                {Type::INPUT_NAME, 0, "名前入力"},
                {Type::INPUT_COMMENT, 1, "コメント入力"},
                {Type::INPUT_MESSAGE, 2, "メッセージ入力"},
                {Type::INPUT_SCOUT, 2, "コメント入力"},
                {Type::INPUT_APPRO, 0, "コメント入力"},
                {Type::INPUT_SERIAL_CODE, 0, "特典コード入力"},
                {Type::INPUT_USERCOMMENT, 2, "コメント入力"},
                {Type::NUM, 0, nullptr}};
    for (auto& row : rows) {
        auto& panel = Open(row.type, "a");
        for (int32_t i = 0; i < ComKeyboard::LAYOUTS; ++i) {
            auto lines = panel.LinesOf(i);
            EXPECT_EQ(lines.field->Owner()->ActiveInHierarchy(), i == row.layout) << row.type;
            if (i != row.layout) continue;
            EXPECT_EQ(lines.info->Text() + lines.infoUp->Text() + lines.placeholder->Text(),
                      "infohead入力してください");
        }
        EXPECT_EQ(panel.m_HeaderText->Owner()->ActiveInHierarchy(), row.heading != nullptr);
        EXPECT_EQ(panel.m_HeaderText->Text(), row.heading ? row.heading : "");
        EXPECT_FALSE(panel.Open(nullptr, "second", Type::NONE, {}));
        panel.OnClickCancel();
        EXPECT_FALSE(ComKeyboard::GetInstance());
    }
}

TEST_F(TextPanel, HandsOverWhatMayBeHandedOver) {
    auto& name = Open(Type::INPUT_NAME, "前", 10);
    Type_(name, "あいう😀えおかきくけこさし");
    EXPECT_EQ(Field(name).Text(), "あいうえおかきくけこさし") << "no emoji";
    name.OnClickSubmit();
    Run(5);
    EXPECT_EQ(heard, "") << "the button blinks first";
    Run(8);
    EXPECT_EQ(std::exchange(heard, ""), "= あいうえおかきくけこ;");

    auto& cancelled = Open(Type::INPUT_NAME, "前", 10);
    Type_(cancelled, "後");
    cancelled.OnClickCancel();
    EXPECT_EQ(std::exchange(heard, ""), "x 前;");

    auto& back = Open(Type::INPUT_NAME, "前", 10);
    Type_(back, "後");
    Run();
    Input::AddBack();
    Run(2);
    EXPECT_EQ(std::exchange(heard, ""), "x 前;");
    EXPECT_FALSE(ComKeyboard::GetInstance());

    auto& direct = Open(Type::INPUT_NAME, "", 3);
    direct.SetUseSubmitButton(false);
    Type_(direct, "あい😀うえお");
    Field(direct).Unfocus();
    EXPECT_EQ(std::exchange(heard, ""), "= あいう;") << "cut and cleaned also without a button";

    auto& marked = Open(Type::INPUT_NAME, "", 10);
    marked.SetUseSubmitButton(false);
    Type_(marked, "<b>");
    Field(marked).Unfocus();
    EXPECT_EQ(std::exchange(heard, ""), "= " + MakePlain("<b>") + ";") << "wherever it is shown, it is no mark";

    auto& secret = Open(Type::INPUT_PASSWARD, "");
    Type_(secret, "Abc1");
    EXPECT_EQ(Field(secret).m_TextComponent->Text(), "****");
    secret.OnClickCancel();
}

TEST_F(TextPanel, KeepsToItsLines) {
    for (bool area : {true, false}) {
        auto& panel = Open(Type::INPUT_MESSAGE, "", 999, area);
        Type_(panel, "1\n2\n3\n4\n5\n6");
        EXPECT_EQ(Field(panel).Text(), area ? "1\n2\n3\n4\n5" : "1\n2\n3\n4\n5\n6");
        panel.OnClickCancel();
    }
}

TEST_F(TextPanel, RestsUnderADialog) {
    auto& panel = Open(Type::INPUT_NAME, "");
    Type_(panel, "abc");
    GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, "m");
    Run(20);
    EXPECT_FALSE(Field(panel).IsFocused());
    EXPECT_FALSE(panel.m_Canvas->IsEnabled());
    GameUiDialogMain::Instance()->ForceClose();
    Run(3);
    EXPECT_TRUE(panel.m_Canvas->IsEnabled());
    GameManager::GameExitDialog()->SetOnApplicationQuit();
    Run(3);
    EXPECT_FALSE(panel.m_Canvas->IsEnabled()) << "it would hide that question";
    GameManager::GameExitDialog()->DialogClose();
    Run(3);
    EXPECT_TRUE(panel.m_Canvas->IsEnabled());
    EXPECT_EQ(Field(panel).Text(), "abc");
}

// --- Text that types itself

namespace {
struct Typewriter : testing::Test {
    void SetUp() override { Clock::FollowFrames(DateTime(2026, 1, 1)); }
    void TearDown() override { Clock::Reset(); }
    static std::string After(ComMesDisp& text, int32_t frames, bool space = false) {
        std::string shown;
        while (frames--) {
            GameLoop::Frame(1 / 60.0, GameLoop::eDrawing::SKIP);
            shown = text.GetTextMessage(space);
        }
        return shown;
    }
};
}  // namespace

TEST_F(Typewriter, ShowsACharacterEveryThreeFrames) {
    auto text = New<ComMesDisp>();
    text->InitDispStart("灯ノ<color=red>町の</color>夜");
    EXPECT_EQ(After(*text, 2), "");
    EXPECT_EQ(After(*text, 2), "灯");
    EXPECT_EQ(After(*text, 6), "灯ノ<color=red>町</color>");
    EXPECT_FALSE(text->ChkTextFinish());
    text->SetDispAll();
    EXPECT_EQ(After(*text, 1), "灯ノ<color=red>町の</color>夜");
    EXPECT_TRUE(text->ChkTextFinish());

    text->InitDispStart("灯ノ\na町");
    EXPECT_EQ(After(*text, 4, true), "灯　\n 　") << "what is hidden keeps its place";
    EXPECT_EQ(text->ChangeDispSpeedFrm(0), 3);
    EXPECT_EQ(After(*text, 1, true), "灯ノ\na町");
    text->SetDispReset();
    EXPECT_EQ(text->TextLengthNow(), 0);
}
