#include "data/messages/GameMessage.h"

#include <gtest/gtest.h>

#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "data/messages/PlainText.h"
#include "data/source/SampleData.h"
#include "engine/base/Text.h"

namespace {
using Type = GameMessage::eMesType;
using Result = GameNgWord::eResult;

void SetBank(int32_t type, const std::vector<std::string>& texts) {
    std::string source;
    for (auto& text : texts) source += ": " + text + "\n";
    GameMessage::m_MsgBank[type] = MessageManager::Create()->RegisterBank(
        GameMessage::m_BankName[type], MasterSource::BuildBank(source, "test"), true);
}
struct Words : testing::Test {
    Words() {
        ReadSampleData();
        SetBank(Type::NGWORD, {"n-g_w-o-r-d", "king", "n-g_w-o-r-d", "バカ", "ガイド", "あーあ", "abc", "***", "ﾎﾟﾝ"});
        SetBank(Type::CHATNGWORD, {"バカ"});
        GameNgWord::InitStart();
    }
    ~Words() override { GameParam::Reset(); }
};

TEST(GameMessage, MissingTextsAreSeenAndDoNoHarm) {
    GameMessage::m_MsgBank.fill(nullptr);
    GameMessage::m_ErrorCodeList.clear();
    EXPECT_EQ(GameMessage::GetComErrorCodeMes(12345, {"as sent"}), "as sent");
    EXPECT_EQ(GameMessage::GetComErrorCodeMes(12345), "");
    EXPECT_EQ(GameMessage::GetComMes(common_Name001), "");
    ReadSampleData();
    EXPECT_EQ(GameMessage::GetComMes(2729), "");
    EXPECT_EQ(GameMessage::GetComMes(-1), "");
    EXPECT_EQ(GameMessage::GetMes(Type::UI, "nothing"), "!!!-nothing-!!!");
    EXPECT_EQ(GameMessage::GetCycleMes(1, true), GameMessage::GetMes(Type::CYCLE, "Title_0001"));
    EXPECT_TRUE(GameMessage::GetCycleAreaMes(1, 1, 20, 1).has_value());
    EXPECT_FALSE(GameMessage::GetCycleAreaMes(18, 1, 20, 1).has_value());
    EXPECT_TRUE(Contains(GameMessage::GetComErrorCodeMes(-22504), "22504"));
    SetBank(Type::ERRORCODE, {"code {%0}", "x", "ab10104"});
    GameMessage::InitErrorCodeData();
    EXPECT_EQ(GameMessage::GetComErrorCodeMes(-12345), "code 12345");
    EXPECT_EQ(GameMessage::GetComErrorCodeMes(7), "code 00007");
    EXPECT_EQ(GameMessage::GetComErrorCodeMes(-10104), "ab10104");
    GameParam::Reset();
}

TEST(GameTextData, FillsItsPlaceholders) {
    using Text = GameTextData::eTextNo;
    EXPECT_TRUE(Contains(GameTextData::GetTextData(Text::ACCOUNT_CONNECT_013, {"20229"}), "20229"));
    EXPECT_FALSE(GameTextData::GetErrorTextData(-20918).has_value());
    EXPECT_FALSE(GameTextData::GetErrorTextData(20919).has_value());
    EXPECT_TRUE(GameTextData::GetErrorTextData(20918).has_value());
    EXPECT_EQ(GameTextData::GetTextData(Text::TITLE_BTN_DECIDE), "はい");
}

TEST_F(Words, AreFoundHoweverTheyAreTyped) {
    const struct {
        const char *typed, *left;
        Result result;
        GameNgWord::eSearchType type = GameNgWord::eSearchType::ALL;
    } cases[] = {
        {"", "", Result::OK},
        {"", "", Result::NO_INPUT, GameNgWord::eSearchType::CHECK_NAME},
        {"なにもない", "なにもない", Result::OK},
        {"あバカう", "あ**う", Result::NG_WORD},
        {"あばかう", "あ**う", Result::NG_WORD},
        {"あﾊﾞｶう", "あ***う", Result::NG_WORD},
        {"あは゛かう", "あ***う", Result::NG_WORD},
        {"ｶﾞｲﾄﾞ", "*****", Result::NG_WORD},
        {"xＡBｃy", "x***y", Result::NG_WORD},
        {"a゛bc", "a゛bc", Result::OK},  // a mark behind a letter belongs to nothing
        {"king", "king", Result::OK},
        {"king", "king", Result::NG_NAME, GameNgWord::eSearchType::CHECK_NAME},
        {"　　", "　　", Result::SPACE, GameNgWord::eSearchType::CHECK_NAME},
        {"　　", "　　", Result::OK},
        {"灯★守", "灯*守", Result::SURROGATE_CHARA, GameNgWord::eSearchType::CHECK_NAME},
        {"灯😀守", "灯*守", Result::SURROGATE_CHARA},
        {"<b>hi</b>", "<b>hi</b>", Result::NG_WORD},
        {"<b>バカ</b>", "<b>**</b>", Result::NG_WORD},
        {"<b></b>", "", Result::NO_INPUT, GameNgWord::eSearchType::CHECK_NAME},
        {"***", "***", Result::OK},
    };
    for (auto& one : cases) {
        std::string text = one.typed;
        EXPECT_EQ(GameNgWord::ChkNgWord(text, one.type), one.result) << one.typed;
        EXPECT_EQ(text, one.left) << one.typed;
        text = MakePlain(one.typed);
        EXPECT_EQ(GameNgWord::ChkNgWord(text, one.type), one.result)
            << "as the text panel hands it over: " << one.typed;
    }
    std::string text = "ばか";
    EXPECT_EQ(GameNgWord::ChkChatNgWord(text), Result::NG_WORD);
    EXPECT_EQ(text, "**");
}

TEST_F(Words, AreFoldedOneWayOnly) {
    EXPECT_EQ(GameNgWord::m_NgNameWordNum, 3);
    EXPECT_EQ(GameNgWord::ConvKatakana("ｶﾞｲﾄﾞ"), "ガイド");
    EXPECT_EQ(GameNgWord::ConvKatakana("か゛"), "が");
    EXPECT_EQ(GameNgWord::ConvKatakana("ｰ"), "-");
    EXPECT_EQ(GameNgWord::DeletaSurrogateWord("a#b☆c😀"), "ab☆c");
    for (auto [word, good] : {std::pair{"abcDEF12", true},
                              {"abcdef12", false},
                              {"abcDEF1_", false},
                              {"abcDEF12\n", true},
                              {"", false},
                              {"abcDEFgh", false}})
        EXPECT_EQ(GameNgWord::ChkPassword(word), good) << word;
}
}  // namespace
