/*
 * Feeds small hand-made inputs to the readers, ciphers, storage helpers and text makers and
 * compares the exact output, including what damaged or missing input gives. BankFile builds
 * message banks in memory for the bank and manager tests, and UtilGameTexts puts such a bank in
 * place of the common messages to show which message and arguments UtilGame chose. Several tests
 * change shared state: folders, saved values, the common bank, skill rows and player flags. What
 * they replace must be put back, or later tests in the same run would see it.
 */
#include <gtest/gtest.h>

#include "data/GameClock.h"
#include "data/Records.h"
#include "data/UtilSave.h"
#include "data/master/GameParam.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "framework/util/Cipher.h"
#include "framework/util/CsvReader.h"
#include "framework/util/JsonUtil.h"
#include "framework/util/MessageManager.h"
#include "framework/util/UtilMes.h"
#include "framework/util/Utility.h"
#include "framework/util/XmlUtil.h"
#include "game/UtilGame.h"
#include "scenes/SceneHomeTypes.h"

namespace {
using Row = std::vector<std::string>;

TEST(CsvReader, ReadsRows) {
    // Blanks around unquoted fields are dropped, and a last line end adds no row. Inside quotes,
    // commas and line ends are content and a doubled quote stands for one; what follows the
    // closing quote up to the comma is dropped. A quote inside an unquoted field is an ordinary
    // character.
    struct {
        const char *name, *text;
        CsvReader::Rows rows;
    } cases[] = {
        {"empty", "", {{""}}},
        {"only line ends", "\r\n\n", {{""}}},
        {"spaces around fields", "a, b\t ,c \r\nd", {{"a", "b", "c"}, {"d"}}},
        {"comma at the end", "a,\nb", {{"a", ""}, {"b"}}},
        {"comma ends the text", "a,", {{"a", ""}}},
        {"empty line", "a\n\nb", {{"a"}, {""}, {"b"}}},
        {"quoted", "\"a\"\"b\",\" c,\nd \"x y,e", {{"a\"b", " c,\nd ", "e"}}},
        {"quote inside", "a\"b,c", {{"a\"b", "c"}}},
        {"quote ends the text", "\"a\"", {{"a"}}},
    };
    for (auto& c : cases) EXPECT_EQ(CsvReader::CsvToArrayList(c.text), c.rows) << c.name;
    // A quote that is never closed is an error, not a field that runs to the end.
    EXPECT_THROW(CsvReader::CsvToArrayList("a,\"b\nc"), FormatError);
    // No bytes give no rows, whereas an empty text above gives one row with an empty field.
    EXPECT_TRUE(CsvReader::LoadCsvFromBytes({}).empty());
}

TEST(JsonUtil, TakesNumbersAsTextsToo) {
    Json json = Json::Parse(R"({"i":7,"l":5000000000,"t":" 12","x":"a","f":1.5,"n":-1,"a":[{"b":1}],"o":{}})");
    EXPECT_EQ(JsonUtil::GetInt(json, "i"), 7);
    // 5000000000 does not fit in 32 bits and gives 0 rather than its low bits.
    EXPECT_EQ(JsonUtil::GetInt(json, "l"), 0);
    EXPECT_EQ(JsonUtil::GetInt(json, "t"), 12);
    // The default stands in only for a missing key; a value that cannot be read gives 0.
    EXPECT_EQ(JsonUtil::GetInt(json, "x", 9), 0);
    EXPECT_EQ(JsonUtil::GetInt(json, "none", 9), 9);
    EXPECT_EQ(JsonUtil::GetLong(json, "l"), 5000000000);
    EXPECT_EQ(JsonUtil::GetFloat(json, "i"), 7.0f);
    EXPECT_EQ(JsonUtil::GetString(json, "l"), "5000000000");
    // Only whole numbers turn into text; a fraction gives an empty one.
    EXPECT_EQ(JsonUtil::GetString(json, "f"), "");
    // -1 is neither yes nor no, so the default decides.
    EXPECT_FALSE(JsonUtil::GetFlag(json, "n"));
    EXPECT_TRUE(JsonUtil::GetFlag(json, "n", true));
    EXPECT_EQ(JsonUtil::GetInt(*JsonUtil::GetArrayObject(json, "a", 0), "b"), 1);
    EXPECT_EQ(JsonUtil::GetArrayObject(json, "a", 1), nullptr);
    // A value of the wrong kind answers null, just like an index past the end.
    EXPECT_EQ(JsonUtil::GetObject(json, "a"), nullptr);

    JsonWriter writer;
    Json properties = Json::Parse(R"({"a":1,"b":true,"c":"x","d":null})");
    JsonUtil::WriteObject(writer, "", properties);
    // Every value is written as text, true becomes "True", and null entries are left out.
    EXPECT_EQ(writer.Result(), R"({"a":"1","b":"True","c":"x"})");
}

TEST(XmlUtil, WalksInAndOutOfElements) {
    Xml root = Xml::Parse("<a><p:b n='5' t='x'/>text</a>", "f");
    XmlReader reader(root);
    std::string seen;
    while (reader.Read()) {
        seen += reader.IsEndElement() ? "/" : "";
        seen += reader.Node()->name + " ";
        // The name is compared without its prefix, so "b" finds p:b.
        if (XmlUtil::IsEndElement(reader, "b")) seen += "(end of b) ";
        int32_t n = XmlUtil::GetIntAttribute(reader, "n", 1);
        // At the end of an element the default comes back, although the node itself still has the
        // attribute.
        EXPECT_EQ(n, reader.Node()->name == "p:b" && !reader.IsEndElement() ? 5 : 1);
    }
    // Even the self-closing element is visited twice, going in and coming out. The text has an
    // empty name, which leaves the double space.
    EXPECT_EQ(seen, "a p:b /p:b (end of b)  /a ");
    // The attribute exists but is no number, so the result is 0 and not the default 3.
    EXPECT_EQ(XmlUtil::GetElementIntValue(root.children[0], "t", "3"), 0);
    EXPECT_EQ(XmlUtil::GetElementIntValue(root.children[0], "none", "3"), 3);
}

TEST(Cipher, EncryptsTheSameTextAlikeAndRefusesShortSalts) {
    // Two separate objects with equal password and salt must agree, since one has to read what the
    // other wrote.
    CipherRijndael one("password", "あいうえおかきく"), two("password", "あいうえおかきく");
    std::string secret = one.EncryptToBase64("漢字 text");
    EXPECT_EQ(secret, two.EncryptToBase64("漢字 text"));
    EXPECT_EQ(two.DecryptFromBase64(secret), "漢字 text");
    // Padding fills an empty text up to one block of 16 bytes, which Base64 writes as 24
    // characters.
    EXPECT_EQ(one.EncryptToBase64("").size(), 24u);
    EXPECT_EQ(one.DecryptFromBase64(one.EncryptToBase64("")), "");
    // Seven bytes are too short for a salt, and the constructor itself refuses them.
    EXPECT_THROW(CipherRijndael("password", "1234567"), std::runtime_error);
    // A wrong password ends in an exception instead of a garbled text.
    EXPECT_THROW(CipherRijndael("other", "あいうえおかきく").DecryptFromBase64(secret), std::runtime_error);
    EXPECT_THROW(one.DecryptFromBase64("no Base64"), std::runtime_error);
    EXPECT_THROW(CipherRsa().EncryptToBase64("a"), std::runtime_error);
}

TEST(UtilMes, CutsMarkupWellFormed) {
    const std::string text = "ab<b>cd</b>ef";
    // Only visible characters count, and tags still open at the cut are closed. At 2 the opening
    // tag right after "ab" is still taken along. A negative or too large count keeps the whole
    // text.
    struct {
        int32_t count;
        const char* cut;
    } cases[] = {{0, ""},
                 {2, "ab<b></b>"},
                 {3, "ab<b>c</b>"},
                 {4, "ab<b>cd</b>"},
                 {5, "ab<b>cd</b>e"},
                 {99, text.c_str()},
                 {-1, text.c_str()}};
    for (auto& c : cases) EXPECT_EQ(UtilMes::GetTextSpeNumChara(text, c.count, true), c.cut) << c.count;
    // Without the flag, tags count like other characters and may be cut in two.
    EXPECT_EQ(UtilMes::GetTextSpeNumChara(text, 4, false), "ab<b");
    // The emoji takes two UTF-16 units, so after two characters it does not fit into a limit of 3
    // and is left out whole.
    EXPECT_EQ(UtilMes::GetTextSpeNumChara("漢<color=#fff>字<i>😀</i>x</color>", 3, true),
              "漢<color=#fff>字<i></i></color>");
    EXPECT_EQ(UtilMes::ContTextTagCheck("<x><b>no end <size=3>a</size>", 0).kind, 3);
}

TEST(Utility, ReadsValuesAndTexts) {
    // Four bytes of ASCII, then a two-byte length of 4, then "xy" in UTF-16, low byte first.
    const Bytes bytes{'a', 'b', 0, 'c', 4, 0, 'x', 0, 'y', 0};
    int32_t offset = 0;
    // The text ends at the zero byte, but the offset moves on by all four bytes, or the next read
    // would start at "c".
    EXPECT_EQ(Utility::GetAsciiString(bytes, offset, 4), "ab");
    EXPECT_EQ(Utility::GetString(bytes, offset), "xy");
    EXPECT_EQ(offset, 10);
    EXPECT_THROW(Utility::GetValueByte(bytes, offset), FormatError);
    // A negative offset must be refused as well as one at the end.
    offset = -1;
    EXPECT_THROW(Utility::GetValueByte(bytes, offset), FormatError);

    // The -1 marks a search that went on and found nothing more; it is absent when the match ends
    // the text.
    EXPECT_EQ(Utility::SearchStringIndex("a<b>c", "<b>"), (std::vector<int32_t>{1, -1}));
    // Positions count characters: the first one takes three bytes in UTF-8, yet the tag is at 1.
    EXPECT_EQ(Utility::SearchStringIndex("漢<b>", "<b>"), std::vector<int32_t>{1});
    EXPECT_EQ(Utility::SearchStringIndex("abc", ""), std::vector<int32_t>{-1});
    // Takes the text between the tags away too, while the second variant keeps it and leaves a tag
    // broken by a line end alone.
    EXPECT_EQ(Utility::RemoveRichTextTag("a<b>c</b>d\n<e>"), "ad\n");
    EXPECT_EQ(Utility::RemoveRichTextTag2("a<b>c</b>d <\ne> f"), "acd <\ne> f");
    // The parts weigh 100, 10 and 1, so 1.10.0 gives 100 + 100 + 0.
    EXPECT_EQ(Utility::GetVersionValue("1.2.3"), 123);
    EXPECT_EQ(Utility::GetVersionValue("1.10.0"), 200);
    EXPECT_THROW(Utility::GetVersionValue("1.x"), FormatError);
    EXPECT_EQ(Utility::CalculateSdbmHash({}), 65599);
    EXPECT_EQ(Utility::SepalateDigit(1203), (std::vector<int32_t>{1, 2, 0, 3}));
    EXPECT_TRUE(Utility::IsWithinPeriod(5, 0, 5));
    EXPECT_FALSE(Utility::IsWithinPeriod(5, 6, 0));
    // The same hour one day later still counts as another hour.
    EXPECT_TRUE(Utility::IsAcrossHour(0, 86400));
}

TEST(Utility, KeepsFilesInsideTheProgramsFolders) {
    // A copy, because the folders are shared by the whole program and are put back below.
    AppFolders before = Folders();
    std::string root = testing::TempDir() + "utility_test";
    Folders().cache = root + "/cache";
    // The file prefix is taken off, and the missing folders on the way are created.
    EXPECT_TRUE(Utility::SaveToStorage("file://" + root + "/cache/a/b", "one", false));
    // Without the overwrite flag an existing file is kept and the call still reports success, so
    // "one" is read next.
    EXPECT_TRUE(Utility::SaveToStorage(root + "/cache/a/b", "two", false));
    EXPECT_EQ(ByteView(*Utility::LoadFromStorage(root + "/cache/a/b")).Text(), "one");
    EXPECT_TRUE(Utility::UpdateToStorage(root + "/cache/a/b", [](Bytes& bytes) { bytes[0] = 'O'; }));
    EXPECT_EQ(ByteView(*Utility::LoadFromStorage(root + "/cache/a/b")).Text(), "One");
    // The path starts in the cache folder but climbs out of it, so it is refused even with
    // overwriting allowed.
    EXPECT_FALSE(Utility::SaveToStorage(root + "/cache/../c", "x", true));
    // Taking off one prefix leaves another, which must not turn into a path outside the folders.
    EXPECT_FALSE(Utility::SaveToStorage("file://file:///tmp/c", "x", true));
    EXPECT_TRUE(Utility::DeleteFromStorage(root + "/cache/a/b"));
    EXPECT_FALSE(Utility::ExistStorageFile(root + "/cache/a/b"));
    Folders() = before;
    EXPECT_TRUE(DeleteFolder(root));
}

TEST(UtilSave, KeepsListsAndDictionaries) {
    // Clears the shared store so that values from earlier tests cannot answer.
    UtilSave::SetDeleteAll();
    EXPECT_TRUE((UtilSave::GetDictionary<int32_t, bool>("d").empty()));
    // A missing list is told apart from an empty one, whereas a missing dictionary is simply
    // empty.
    EXPECT_FALSE(UtilSave::GetList<int32_t>("l"));
    UtilSave::SetDictionary<int32_t, bool>("d", {{3, true}, {5, false}});
    EXPECT_EQ(UtilSave::GetString("d"), R"({"keys":[3,5],"values":[true,false]})");
    EXPECT_EQ((UtilSave::GetDictionary<int32_t, bool>("d")), (std::map<int32_t, bool>{{3, true}, {5, false}}));
    UtilSave::SetList<std::string>("l", {"a", "b"});
    EXPECT_EQ(UtilSave::GetString("l"), R"({"target":["a","b"]})");
    EXPECT_EQ(UtilSave::GetList<std::string>("l")->at(1), "b");
    UtilSave::SetInt("b", 2);
    EXPECT_TRUE(UtilSave::GetBool("b"));
    // Keys and values are paired only as far as both lists reach: 3 gets 7, while 5 and the second
    // 3 have no value.
    UtilSave::SetString("d", R"({"keys":[3,5,3],"values":[7]})");
    EXPECT_EQ((UtilSave::GetDictionary<int32_t, int32_t>("d")), (std::map<int32_t, int32_t>{{3, 7}}));
    LogCapture log;
    // Text that ends too early gives an empty dictionary and a log entry instead of an exception.
    UtilSave::SetString("d", R"({"keys":[3,)");
    EXPECT_TRUE((UtilSave::GetDictionary<int32_t, int32_t>("d").empty()));
    EXPECT_TRUE(log.Has("d"));
    UtilSave::SetDeleteAll();
}

// A bank file: every row holds its texts and then its label.
Bytes BankFile(int32_t columns, const std::vector<Row>& rows) {
    Bytes file, texts;
    auto add = [](Bytes& to, int32_t value) {
        // Lowest byte first, whatever the byte order of the machine.
        for (int shift = 0; shift < 32; shift += 8) to.push_back(static_cast<uint8_t>(value >> shift));
    };
    // Four numbers of 4 bytes form the header of 16 bytes.
    add(file, static_cast<int32_t>(rows.size()));
    add(file, columns);
    add(file, -1);
    add(file, -1);
    // Each text has an entry of 8 bytes, its position and its length, and a row has at least one
    // column plus the label. Two rows of one column put the texts at 16 + 2 * 2 * 8 = 48. Rows
    // with another number of texts would make every position wrong.
    size_t start = 16 + rows.size() * static_cast<size_t>(std::max(columns, 1) + 1) * 8;
    for (auto& row : rows)
        for (auto& text : row) {
            Bytes units = Encode(text, Encoding::Utf16);
            // The position must be taken before the text is appended. Both numbers count bytes,
            // not characters.
            add(file, static_cast<int32_t>(start + texts.size()));
            add(file, static_cast<int32_t>(units.size()));
            texts.insert(texts.end(), units.begin(), units.end());
        }
    file.insert(file.end(), texts.begin(), texts.end());
    return file;
}

TEST(MessageBank, AnswersByLabelRowAndColumn) {
    auto bank = New<MessageBank>();
    bank->Setup(BankFile(2, {{"漢{%0}", "second", "ラベル"}, {"x", "y", "b"}}));
    EXPECT_EQ(bank->count(), 2);
    EXPECT_EQ(bank->GetMessageByLabelAdd("ラベル", {5}), "漢5");
    EXPECT_EQ(bank->GetMessageByLabel("ラベル", 1), "second");
    EXPECT_EQ(bank->GetMessageByIndex(1, 1), "y");
    // A row number past the end gives an empty text; a missing label gives a visible mark, with
    // the column added when it is not the first.
    EXPECT_EQ(bank->GetMessageByIndex(2), "");
    EXPECT_EQ(bank->GetMessageByLabel("none"), "!!!-none-!!!");
    EXPECT_EQ(bank->GetMessageByLabel("b", 2), "!!!-b_c0002-!!!");
    EXPECT_FALSE(bank->GetMessageOrNullByLabel("none"));
    // A second Setup replaces the whole content, so label "b" is gone afterwards. A column count
    // of 0 is read as 1.
    bank->Setup(BankFile(0, {{"one", "a"}}));
    EXPECT_EQ(bank->GetMessageByLabel("a"), "one");
    EXPECT_FALSE(bank->IsExist("b"));
    bank->Setup(BankFile(1, {}));
    EXPECT_EQ(bank->count(), 0);
}

TEST(MessageBank, RefusesDamagedFilesWithoutReadingPastThem) {
    Bytes good = BankFile(1, {{"one", "a"}, {"two", "b"}});
    // Stops one byte before the full length, so each shortened copy must be refused.
    for (size_t length = 0; length < good.size(); ++length) {
        Bytes cut(good.begin(), good.begin() + static_cast<std::ptrdiff_t>(length));
        EXPECT_THROW(New<MessageBank>()->Setup(cut), FormatError) << length;
    }
    auto bank = New<MessageBank>();
    // A label used twice is an error; the first row has been taken in by then.
    EXPECT_THROW(bank->Setup(BankFile(1, {{"one", "a"}, {"two", "a"}})), FormatError);
    ASSERT_EQ(bank->count(), 1);  // what came before stays whole
    EXPECT_EQ(bank->GetMessageByIndex(0), "one");
    // Aims at the row count, the column count and the first entry's position and length. Changing
    // the top byte makes them huge with 0x7F or negative with 0xFF.
    for (size_t at : {0, 4, 16, 20})
        for (uint8_t value : {0x7F, 0xFF}) {
            Bytes damaged = good;
            damaged[at + 3] = value;
            // Either outcome is accepted here, but no other exception and no read past the data.
            try {
                New<MessageBank>()->Setup(damaged);
            } catch (const FormatError&) {
            }
        }
}

TEST(MessageManager, KeepsTheOldBankWhenTheNewOneIsDamaged) {
    auto manager = New<MessageManager>();
    Bytes one = BankFile(1, {{"one", "a"}}), two = BankFile(1, {{"two", "a"}}),
          twice = BankFile(1, {{"x", "a"}, {"y", "a"}});
    EXPECT_TRUE(manager->RegisterBank("UI", one, false));
    // Without the replace flag the first bank stays, and false tells the caller so.
    EXPECT_FALSE(manager->RegisterBank("UI", two, false));
    EXPECT_EQ(manager->GetMessage("UI", "a"), "one");
    EXPECT_TRUE(manager->RegisterBank("UI", two, true));
    // The damaged bank must fail before the old one is given up, so "two" is still found.
    EXPECT_THROW(manager->RegisterBank("UI", twice, true), FormatError);
    EXPECT_EQ(manager->GetMessage("UI", "a"), "two");
    manager->ReleaseBank("UI");
    EXPECT_THROW(manager->GetBank("UI"), std::runtime_error);
}

// Common messages that show their number and arguments.
struct UtilGameTexts : testing::Test {
    Ptr<MessageBank> bank = New<MessageBank>();
    // Read when the members are set up, before the constructor body replaces the shared entry.
    MessageBank* before = GameMessage::m_MsgBank[GameMessage::eMesType::COMMON];
    UtilGameTexts() {
        std::vector<Row> rows;
        // Row numbers equal message numbers, and 2700 rows reach past 2647, the highest number
        // that UtilGame asks for.
        for (int i = 0; i < 2700; ++i)
            rows.push_back({"[" + std::to_string(i) + ":{%0},{%1}]", "l" + std::to_string(i)});
        bank->Setup(BankFile(1, rows));
        GameMessage::m_MsgBank[GameMessage::eMesType::COMMON] = bank;
    }
    // Runs before the members are destroyed, so the shared entry no longer refers to this bank
    // when the fixture lets go of it.
    ~UtilGameTexts() override { GameMessage::m_MsgBank[GameMessage::eMesType::COMMON] = before; }
};

TEST_F(UtilGameTexts, Money) {
    // "[737:1,]" means message 737 with 1 as its first argument and no second. The two rows for
    // 100000000 differ only in cut, which drops the zero units.
    struct {
        int64_t money;
        bool yen, cut;
        const char* text;
    } cases[] = {
        {123456789, false, true, "[737:1,][736:2345,][735:6789,]"},
        {100000000, false, true, "[737:1,]"},
        {100000000, false, false, "[737:1,][736:0000,][735:0000,]"},
        {50000, false, true, "[736:5,]"},
        {7, true, false, "[734:[735:7,],]"},
        {0, false, true, "0"},
    };
    for (auto& c : cases) EXPECT_EQ(UtilGame::GetMoneyMsg(c.money, c.yen, c.cut), c.text) << c.money;
    EXPECT_EQ(UtilGame::GetMoneyMsgShort(123456789), "[734:[737:1,][736:2345,],]");
    // The unit size is 20 - 2 = 18, and the zeros below 10^4 are written without a message.
    EXPECT_EQ(UtilGame::GetMoneyMsg2(50000, false, 20), "<size=20>[740:5,18]0000<size=18>萬</size></size>");
    EXPECT_EQ(UtilGame::GetMoneyMsgComma(1234567, true), "[742:1,234,567,]");
}

TEST_F(UtilGameTexts, Times) {
    // Only the largest unit is shown, and the rest is cut: 29 hours are 1 day. Under a minute the
    // remaining time shows 0 minutes, while message 69 gets no arguments and keeps its
    // placeholders.
    struct {
        TimeSpan span;
        const char *rest, *clock, *ago;
    } cases[] = {
        {TimeSpan::Of(29, 0, 0), "[63:1,]", "[63:1,]", "[66:1,]"},
        {TimeSpan::Of(5, 59, 9), "[64:5,]", "[70:5:59:09,]", "[67:5,]"},
        {TimeSpan::Of(0, 59, 0), "[65:59,]", "[70:0:59:00,]", "[68:59,]"},
        {TimeSpan::Of(0, 0, 30), "[65:0,]", "[70:0:00:30,]", "[69:{%0},{%1}]"},
    };
    for (auto& c : cases) {
        EXPECT_EQ(DateTimeExtension::ToStringRestTime(c.span), c.rest);
        EXPECT_EQ(DateTimeExtension::ToStringRestTime_HH_MM_SS(c.span), c.clock);
        EXPECT_EQ(DateTimeExtension::ToStringPrevTime(c.span), c.ago);
    }
    DateTime past = GameClock::ServerNow().AddHours(-1);
    EXPECT_EQ(DateTimeExtension::GetRestTimeString(past, std::string("over"), false), "over");
    EXPECT_FALSE(UtilGame::GetGachaChanceRestTime(past));
    EXPECT_EQ(UtilGame::GetStrikeLineString(3), "");
    // Length 6 gives two copies and length 4 gives one, so the sizes differ by exactly a factor of
    // two.
    EXPECT_EQ(UtilGame::GetStrikeLineString(6).size(), 2 * UtilGame::GetStrikeLineString(4).size());
}

TEST(UtilGame, FillsSkillTexts) {
    ParamSkillContext row;
    row.m_id = ParamSkillContext::DODGE_PLUS;
    row.m_Param[0] = "{%0} {%1} {%2} {%3} {%4} {%5} {%6} {%7} {%8} {%9}";
    // Swaps in a single row and keeps the real list, which is moved back at the end.
    auto before = std::exchange(GameParam::m_ParamSkillContextsList, {row});
    // Values come in pairs for this level and the next: 50 and 50 + 10. The pairs after that are
    // the same values divided by 1000 and by 10, then the times 1500 and 1750 divided by 1000.
    EXPECT_EQ(UtilGame::GetSkillContext(row.m_id, 1, 50, 10, 1500, 250), "50 60 0.05 0.06 5 6 1.5 1.75 1.5 1.75");
    // Level 2 gives -50 - 10 = -60; the pair divided by 10 loses its sign.
    EXPECT_EQ(UtilGame::GetSkillContext(row.m_id, 2, -50, -10, 0, 0), "-60 -70 -0.06 -0.07 6 7 0 0 0 0");
    EXPECT_EQ(UtilGame::GetSkillContext(row.m_id, 6, 10, 10, 10, 10), "60 70 0.06 0.07 6 7 0.06 0.07 0.06 0.07");
    EXPECT_EQ(UtilGame::GetSkillContext(row.m_id + 1, 2, -50, -10, 0, 0), "");
    GameParam::m_ParamSkillContextsList = std::move(before);
}

TEST(UtilGame, BannersLeadOnlyWhereThePlayerMayGo) {
    BannerList banner;
    banner.tranType = SceneHomeTypes::eSceneTranType::SCENE_BATTING_CAGE;
    int calls = 0;
    GameUser::m_SalonFlag = false;
    UtilGame::BannerTransition(banner, [&] { ++calls; });
    // The closed scene ends the call before the callback.
    EXPECT_EQ(calls, 0);
    GameUser::m_SalonFlag = true;
    UtilGame::BannerTransition(banner, [&] { ++calls; });
    EXPECT_EQ(calls, 1);
    GameUser::m_SalonFlag = false;
    // No flag locks this target, so the call gets as far as the check for a way and stops there,
    // still before the callback.
    banner.tranType = SceneHomeTypes::eSceneTranType::SCENE_ARENA;  // nothing is there
    UtilGame::BannerTransition(banner, [&] { ++calls; });
    EXPECT_EQ(calls, 1);

    banner.tranType = SceneHomeTypes::eSceneTranType::NONE;
    for (auto link : {"file:///etc/passwd", "javascript:x", ""}) {
        banner.link = link;
        // A new capture for each link, so an earlier warning cannot satisfy a later check.
        LogCapture log;
        UtilGame::BannerTransition(banner);
        EXPECT_TRUE(log.Has("refused")) << link;
    }
}
}  // namespace
