/*
 * Checks the script reader from single fields up to whole scripts: file names, slots and texts of
 * a command, emphasis masks, variables, resource lists and the refusal of incomplete input. Tables
 * of cases run through one loop, and several print the input on failure to tell which row it was.
 */
#include "story/GameEventScriptCommandList.h"

#include <gtest/gtest.h>

#include "data/player/GameUser.h"

namespace {
using Define = GameEventScriptDefine;
using Command = GameEventScriptCommandData;
using eCommand = Define::eCommand;

// The reader passes over the first line, and 3 is the version. The entries must include choices
// and END_SELECT but not text lines.
std::string Script(int32_t entries, const std::string& lines) {
    return "x\nname,3," + std::to_string(entries) + "\n" + lines;
}
}  // namespace

TEST(GameEventScriptUtility, FileNames) {
    // Short numbers are padded to eight digits and nine digits to ten; the last rows expect no
    // name at all.
    struct {
        const char *event, *file;
    } const cases[] = {{"0", "evmain_00/evmain_00_00_00_00.bytes"},
                       {"123", "evmain_00/evmain_00_00_01_23.bytes"},
                       {"12345678", "evmain_12/evmain_12_34_56_78.bytes"},
                       {"123456789", "evmain_01/evmain_01_23_45_67_89.bytes"},
                       {"", ""},
                       {"-1", ""},
                       {"../../12", ""}};
    for (auto& c : cases) EXPECT_EQ(GameEventScriptUtility::ConvEventNoToFileName(c.event), c.file) << c.event;
}

TEST(GameEventScriptCommandData, Arguments) {
    // The slots are compared only as far as they are listed, but the three texts always, so an
    // empty one demands that nothing was stored there.
    struct {
        const char* line;
        eCommand command;
        std::vector<int32_t> slots;
        std::string text, text2, text3;
    } const cases[] = {
        {"WAIT_SEC,2.5", eCommand::WAIT_SEC, {2500}, "", "", ""},
        {"WAIT_SEC,-0.5", eCommand::WAIT_SEC, {-500}, "", "", ""},
        {"WAIT_SEC,soon", eCommand::WAIT_SEC, {0}, "", "", ""},
        {"SET_BG_ZOOM,1,1.5", eCommand::SET_BG_ZOOM, {1, 1500, 0, 0, 0}, "", "", ""},
        {"START_MES_SHAKE,1,2,0.3", eCommand::START_MES_SHAKE, {1000, 2000, 300}, "", "", ""},
        {"START_MES_SHAKE,1,-1,-5", eCommand::START_MES_SHAKE, {1000, -1000, -5}, "", "", ""},
        {"SET_SE_SYSTEM,CHAPTER_TITLE", eCommand::SET_SE_SYSTEM, {57}, "", "", ""},
        {"SET_SE_SYSTEM,NOISE", eCommand::SET_SE_SYSTEM, {-1}, "", "", ""},
        {"SET_ANIM_BG,0,WHITE_OUT,1", eCommand::SET_ANIM_BG, {0, 6, 1000}, "", "", ""},
        {"SET_ACTION_CHARA,CH0100023,3,ACT_00_WAIT",
         eCommand::SET_ACTION_CHARA,
         {100023, 10003, 1},
         "",
         "ACT_00_WAIT",
         ""},
        {"SET_ACTION_CHARA,CH0100023,face_10_sml,wink,00_wait",
         eCommand::SET_ACTION_CHARA,
         {100023, 3, -1},
         "face_10_sml",
         "wink",
         "00_wait"},
        {"SET_MODEL_CHARA,CH01000023,2,10_atk,DISP_ON,1",
         eCommand::SET_MODEL_CHARA,
         {1, 23, 100023, 2, -1, 1, 1000},
         "10_atk",
         "",
         ""},
        {"SET_TEX_CHARA,77,1,0,NOWHERE", eCommand::SET_TEX_CHARA, {-1, 77, 77, 1, 0, -1, 0}, "", "", ""},
        {"SET_VOICE,CH0100023,4", eCommand::SET_VOICE, {0, 4}, "", "0100023", ""},
        {"SET_VOICE,boss,laugh", eCommand::SET_VOICE, {0, -1}, "laugh", "boss", ""},
        {"TALK_R,-,0,CH0100023&CH0100024,1,NONE,2", eCommand::TALK, {-1, 0, 100023, 100024, 0, 1, 0, 2}, "-", "", ""},
        {"TALK", eCommand::TALK, {-1, 0, 0, 0, 0, 0, 0, 0}, "", "", ""},
        {"talk,1", eCommand::NONE, {0}, "", "", ""}};
    for (auto& c : cases) {
        // A new object per row, as texts of an earlier line would otherwise remain.
        Command data;
        data.SetCommandData(c.line);
        EXPECT_EQ(data.m_Command, c.command) << c.line;
        for (size_t i = 0; i < c.slots.size(); ++i) EXPECT_EQ(data[i], c.slots[i]) << c.line << " slot " << i;
        EXPECT_EQ(data.m_DataString, c.text) << c.line;
        EXPECT_EQ(data.m_DataString2, c.text2) << c.line;
        EXPECT_EQ(data.m_DataString3, c.text3) << c.line;
    }
}

TEST(GameEventScriptCommandList, EmphasisIsTakenOutOfTheText) {
    struct {
        // A null mask means that the text alone is compared, for rows with unpaired marks.
        const char *line, *text, *mask;
    } const cases[] = {{"<Emphasis>A</Emphasis>b<Emphasis>cd</Emphasis>", "Abcd", "・　・・"},
                       {"あ<Emphasis>い</Emphasis>う・い", "あいう・い", "　・　　・"},
                       {"a<Emphasis></Emphasis>b", "ab", "　　"},
                       {"</Emphasis>a<Emphasis>", "</Emphasis>a<Emphasis>", nullptr},
                       {"</Emphasis><Emphasis>a</Emphasis>", "</Emphasis>a", nullptr}};
    for (auto& c : cases) {
        Command data;
        data.SetMainText(GameEventScriptCommandList::GetEmphasis(c.line, data.m_EmphasisList));
        EXPECT_EQ(data.MainText(), c.text);
        if (c.mask) {
            EXPECT_EQ(data.EmphasisText(), c.mask) << c.line;
        }
    }
}

TEST(GameEventScriptCommandList, VariablesAndOptionsOfATalk) {
    GameUser::m_UserName = "ミナト";
    // Exceeds 32 bits, so a narrowing on the way to the text would show.
    GameUser::m_Money = 5'000'000'000;
    GameEventScriptCommandList list;
    // The first talk has two text lines and three names; the text has no "{2}", so the third name
    // becomes the option. The last line has no line end.
    ASSERT_TRUE(list.SetCommandList(Script(2,
                                           "TALK,1,2,,1,USER_NAME/USER_MONEY/UP,2\r\n{0},{1}\r\n{0}\r\n"
                                           "TALK,1,2,,1,NONE,1\r\nhello")));
    EXPECT_EQ(list.m_DataList[0].MainText(), "ミナト,5000000000\nミナト");
    EXPECT_EQ(list.m_DataList[0].m_TalkOption, "UP");
    EXPECT_EQ(list.m_DataList[1].m_TalkOption, "NONE");
}

TEST(GameEventScriptCommandList, ListsWhatTheScriptNeeds) {
    GameEventScriptCommandList list;
    // Both backgrounds are number 5 at size 1 and both voices name one character, so each pair
    // must give a single entry. The "noise" line must be passed over.
    std::string lines =
        "SET_TEX_BG,0,5,1\nSET_TEX_BG,1,5,1\nSET_VOICE,CH0100023,1\nSET_VOICE_CABA,CH0100023,1\n"
        "SET_SELECT,7,5,0\nMESSAGE,10\nyes\nnoise\nMESSAGE\nno\nEND_SELECT\nSPINE_MOTION_STOP\n";
    // Halving i gives 15 different characters, each named twice. The next loop offers 30 more, of
    // which 10 fit before the list is full at 25.
    for (int32_t i = 0; i < 30; ++i) lines += "SET_MODEL_CHARA,CH01" + std::to_string(10000 + i / 2) + ",1\n";
    for (int32_t i = 0; i < 30; ++i) lines += "SET_MODEL_CHARA,CH02" + std::to_string(10000 + i) + ",1\n";
    for (int32_t i = 0; i < 6; ++i) lines += "SET_TEX_ITEM," + std::to_string(i) + "\n";
    // The second 4 is SET_SELECT, two choices and END_SELECT. They end up as one command, so the
    // list is 3 shorter than the count.
    ASSERT_TRUE(list.SetCommandList(Script(4 + 4 + 1 + 60 + 6, lines)));
    EXPECT_EQ(list.CommandMax(), 4 + 1 + 1 + 60 + 6);
    EXPECT_EQ(list.m_TexBgList, std::vector<int32_t>{10000005});
    EXPECT_EQ(list.m_VoiceCharaList, std::vector<std::string>{"0100023"});
    EXPECT_EQ(list.m_TexCharaNum, 25);
    EXPECT_EQ(list.m_TexItemNum, 5);
    EXPECT_TRUE(list.m_MotionStop);
    EXPECT_TRUE(list.IsListed(110000));
    EXPECT_FALSE(list.IsListed(210029));
    const GameEventScriptSelectInfo* select = list.Select(7);
    ASSERT_TRUE(select);
    EXPECT_EQ(select->m_SelectText, (std::vector<std::string>{"yes", "no"}));
    // The second choice gives no number, so -1 is stored.
    EXPECT_EQ(select->m_Point, (std::vector<int32_t>{10, -1}));
    EXPECT_EQ(select->Limit(), 5);
}

TEST(GameEventScriptCommandList, RefusesWhatIsNotWhole) {
    // In order: no line, no header, no count, a count that is no number, a negative one, too few
    // commands, a text one line short and a selection without its end.
    const char* const cases[] = {"",
                                 "x",
                                 "x\nname,1\nSTART",
                                 "x\nname,1,many\nSTART",
                                 "x\nname,1,-1\nSTART",
                                 "x\nname,1,2\nSTART\n",
                                 "x\nname,1,1\nMESSAGE,2,3\none\ntwo\n",
                                 "x\nname,1,4\nSET_SELECT,1\nMESSAGE\nyes\n"};
    // One object serves all rows and the good script after them, so leftovers of a refused script
    // would show in the count.
    GameEventScriptCommandList list;
    for (const char* text : cases) {
        EXPECT_FALSE(list.SetCommandList(text)) << text;
        EXPECT_EQ(list.CommandMax(), 0);
    }
    EXPECT_TRUE(list.SetCommandList("x\nname,1,1\nSTART"));
}
