/*
 * Holds a parsed command and the whole script made of such commands. One SetCommandList call fills
 * the list, and the accessors then read what it left. A command keeps its arguments in integer
 * slots, whose positions are named by the enums of GameEventScriptDefine, with texts beside them
 * for arguments given as names.
 */
#pragma once
#include <array>
#include <map>

#include "story/GameEventScriptDefine.h"
#include "story/GameEventScriptInfo.h"

class GameEventScriptUtility {
public:
    static constexpr int32_t SUBSTRING_INDEX = 2;
    // "10203": evmain_00/evmain_00_01_02_03.bytes. Empty for what is not a number.
    static std::string ConvEventNoToFileName(const std::string& eventNo);
};

// One command of a story script.
class GameEventScriptCommandData {
public:
    using eCommand = GameEventScriptDefine::eCommand;
    // No field pattern may need more slots than this, since SetCommandData writes them without a
    // bounds check.
    static constexpr int32_t DATA_INT_MAX = 20;

    explicit GameEventScriptCommandData(int32_t listId = 0) : m_ListId(listId) {}
    void SetCommandData(const std::string& line);
    std::string SetValiable(std::string text);
    void SetMainText(const std::string& text);  // and its emphasis
    static std::string GetCharaID(const std::string& text);
    static int32_t GetSystemSeID(const std::string& name);

    int32_t operator[](int32_t slot) const { return m_DataInt[slot]; }
    // Undoes the scaling of decimal fields: 2500 gives 2.5. It suits only slots stored in
    // thousandths.
    float Decimal(int32_t slot) const { return static_cast<float>(m_DataInt[slot]) * 0.001f; }
    int32_t ListId() const { return m_ListId; }
    const std::string& DataString() const { return m_DataString; }
    const std::string& DataString2() const { return m_DataString2; }
    const std::string& DataString3() const { return m_DataString3; }
    const std::string& TalkOption() const { return m_TalkOption; }
    const std::string& MainText() const { return m_MainText; }
    const std::string& EmphasisText() const { return m_EmphasisText; }

    // Read passes the position that the command will have in m_DataList.
    int32_t m_ListId;
    eCommand m_Command = eCommand::NONE;
    std::array<int32_t, DATA_INT_MAX> m_DataInt{};
    // Their content depends on the command: for SET_VOICE the first is a voice given by name and
    // the second the character's id.
    std::string m_DataString, m_DataString2, m_DataString3;
    std::vector<std::string> m_EmphasisList, m_ValiableArray;
    std::string m_TalkOption;

private:
    void SetChara(const std::vector<std::string>& fields);
    void SetTalk(const std::vector<std::string>& fields);
    void SetAction(const std::vector<std::string>& fields);

    std::string m_MainText, m_EmphasisText;
};

// A story script and what it needs.
class GameEventScriptCommandList {
public:
    using Define = GameEventScriptDefine;
    // False for a text that is not a whole script; the list is empty then.
    bool SetCommandList(const std::string& file);
    // Takes the marks of emphasised words out of a line and adds the words to the list.
    static std::string GetEmphasis(std::string line, std::vector<std::string>& words);
    bool IsListed(int32_t fullId) const;
    // Null for an unknown id. The pointer ends with the next SetCommandList, which clears the map.
    GameEventScriptSelectInfo* Select(int32_t id);

    const std::vector<GameEventScriptCommandData>& DataList() const { return m_DataList; }
    int32_t TexCharaNum() const { return m_TexCharaNum; }
    const std::vector<int32_t>& TexBgList() const { return m_TexBgList; }
    const std::vector<std::string>& VoiceCharaList() const { return m_VoiceCharaList; }
    bool MotionStop() const { return m_MotionStop; }

    std::vector<GameEventScriptCommandData> m_DataList;
    int32_t CommandMax() const { return static_cast<int32_t>(m_DataList.size()); }
    std::string m_DataName;
    int32_t m_VersionNo = 0;
    std::vector<int32_t> m_TexBgList;
    // Parallel arrays: one index means the same character in all four. Entries from m_TexCharaNum
    // on are unused and hold -1 once SetCommandList has run.
    std::array<int32_t, Define::CHARA_TEX_MAX> m_TexCodeList, m_TexCharaList, m_TexFullList, m_ModelTypeList;
    int32_t m_TexCharaNum = 0, m_TexItemNum = 0;
    std::array<int32_t, Define::ITEM_TEX_MAX> m_TexItemList;
    std::vector<std::string> m_VoiceCharaList;
    std::map<int32_t, GameEventScriptSelectInfo> m_SelectInfo;
    bool m_MotionStop = false;

private:
    void Reset();
    bool Read(const std::string& file);
    void ListResources();
};
