/*
 * Turns the text of a story script into a list of commands with integer slots, and gathers the
 * backgrounds, characters, items and voices they name. SetCommandList clears the object, lets Read
 * walk the lines and then has ListResources scan the result. For a command line, SetCommandData
 * fills slots by a pattern of letters, then treats fields that may be a number or a name. Talks
 * and messages also take the text lines below them: emphasis marks come out first, variables go in
 * next, and the dot mask is built last.
 */
#include "story/GameEventScriptCommandList.h"

#include <algorithm>

#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

using Define = GameEventScriptDefine;
using eCommand = Define::eCommand;

std::string GameEventScriptUtility::ConvEventNoToFileName(const std::string& eventNo) {
    // Letters may stand before the digits only: the legion's begin with "lg".
    const size_t digit = eventNo.find_first_not_of("abcdefghijklmnopqrstuvwxyz");
    // Only digits may follow the optional letters, so a sign, a dot or a slash gives an empty
    // name, as do an empty text and letters alone.
    if (digit == std::string::npos || eventNo.find_first_not_of("0123456789", digit) != std::string::npos) return {};
    // An even length of at least 8 splits into whole pairs: "123" becomes "00000123", and nine
    // digits become ten.
    size_t length = std::max<size_t>((eventNo.size() + 1) / SUBSTRING_INDEX * SUBSTRING_INDEX, 8);
    std::string digits = std::string(length - eventNo.size(), '0') + eventNo;
    std::string name = "evmain_" + digits.substr(0, SUBSTRING_INDEX) + "/evmain";
    for (size_t i = 0; i < length; i += SUBSTRING_INDEX) name += "_" + digits.substr(i, SUBSTRING_INDEX);
    return name + ".bytes";
}

// --- One command

namespace {
// Indexed by command value, so the macro's order must match eCommand. A letter tells how the field
// at its position is read; '*' leaves the rest to the code after the loop.
constexpr const char* FIELDS[] = {
#define EVENT_SCRIPT_FIELDS(Name, Fields) Fields,
    EVENT_SCRIPT_COMMANDS(EVENT_SCRIPT_FIELDS)
#undef EVENT_SCRIPT_FIELDS
};
constexpr int32_t CHAPTER_TITLE_SE = 57;

// A missing trailing field reads as an empty one. The result may refer into the vector, which must
// outlive it.
const std::string& Field(const std::vector<std::string>& fields, size_t index) {
    static const std::string NONE;
    return index < fields.size() ? fields[index] : NONE;
}
void Thousandths(const std::string& text, int32_t& slot) {
    if (auto value = ParseFloat(text)) slot = ToInt(*value * 1000);
}
bool IsTalk(eCommand command) {
    return command == eCommand::TALK || command == eCommand::TALK_L || command == eCommand::TALK_R;
}
}  // namespace

// Clears the integer slots but not the texts or lists, so each line needs a new object, as in
// Read. An unknown command becomes NONE with all slots 0.
void GameEventScriptCommandData::SetCommandData(const std::string& line) {
    m_DataInt = {};
    std::vector<std::string> fields = Split(line, ',');
    m_Command = static_cast<eCommand>(Define::Find(Define::m_CommandList, fields[0]));
    if (m_Command == eCommand::NONE) return;

    int32_t slot = 0;
    // An unknown name becomes entry 0 here, whereas SetChara and SetAction keep the -1 from Find.
    auto name = [&](Define::Names names, const std::string& text) { return std::max(Define::Find(names, text), 0); };
    // Slot n reads field n + 1, as field 0 is the command. A 't' also uses up a slot, though its
    // text goes to m_DataString.
    for (const char* kind = FIELDS[m_Command]; *kind && *kind != '*'; ++kind, ++slot) {
        const std::string& text = Field(fields, slot + 1);
        int32_t& value = m_DataInt[slot];
        switch (*kind) {
            case 'i':
                value = ParseInt(text, 0);
                break;
            case 'd':
                Thousandths(text, value);
                break;
            case 'm':
                // A negative number is kept unscaled: "-5" gives -5, while "0.3" gives 300.
                if (float number = ParseFloat(text, 0); number < 0)
                    value = ToInt(number);
                else
                    Thousandths(text, value);
                break;
            case 'c':
                value = ParseInt(GetCharaID(text), 0);
                break;
            case 't':
                m_DataString = text;
                break;
            case 'b':
                value = name(Define::m_BgAnimType, text);
                break;
            case 'a':
                value = name(Define::m_CharaAnimType, text);
                break;
            case 'e':
                value = name(Define::m_EffectAnimType, text);
                break;
            case 'o':
                value = GetSystemSeID(text);
                break;
        }
    }
    // Folding into TALK must wait until here, as the loop above picks its pattern by the original
    // command. The switch below and Read then test for TALK alone.
    if (IsTalk(m_Command)) {
        SetTalk(fields);
        m_Command = eCommand::TALK;
    }
    // A number, or a name in its place.
    auto numberOrName = [&](size_t field, int32_t target, int32_t other) {
        // For a name, the slot gets the value of other and the name goes to m_DataString. A
        // missing field counts as an empty name.
        auto number = ParseInt(Field(fields, field));
        m_DataInt[target] = number.value_or(other);
        if (!number) m_DataString = Field(fields, field);
    };
    switch (m_Command) {
        case eCommand::SET_TEX_CHARA:
        case eCommand::SET_MODEL_CHARA:
            SetChara(fields);
            numberOrName(3, Define::eComSetSpineChara::MOT_INIT, -1);
            break;
        case eCommand::SET_VOICE:
        case eCommand::SET_VOICE_CABA:
            m_DataString2 = GetCharaID(Field(fields, 1));
            numberOrName(2, Define::eComSetVoice::VOICE_NO, -1);
            break;
        case eCommand::SET_INSERT_IN:
        case eCommand::SET_INSERT_CHANGE:
            numberOrName(1, Define::eComBgInsertIn::BG_DATA_NO, 0);
            break;
        case eCommand::TALK:
            numberOrName(1, Define::eComTalk::PERSON_ID, -1);
            break;
        case eCommand::SET_ACTION_CHARA:
            SetAction(fields);
            break;
        default:
            break;
    }
}

void GameEventScriptCommandData::SetChara(const std::vector<std::string>& fields) {
    using Slot = Define::eComSetSpineChara;
    std::string id = GetCharaID(Field(fields, 1));
    // From five characters on, the first two are the code: "0100023" gives code 1, number 23 and
    // full number 100023. A shorter "77" gives code -1, with 77 as both number and full number.
    bool coded = Units(id) >= 5;
    m_DataInt[Slot::CHARA_FULL_NO] = ParseInt(id, 0);
    m_DataInt[Slot::CHARA_CODE_NO] = coded ? ParseInt(CutUnits(id, 2), 0) : -1;
    m_DataInt[Slot::CHARA_DATA_NO] = ParseInt(coded ? SubUnits(id, 2) : id, 0);
    m_DataInt[Slot::DISP_POS] = ParseInt(Field(fields, 2), 0);
    m_DataInt[Slot::IN_ANIME] = Define::Find(Define::m_CharaAnimType, Field(fields, 4));
    Thousandths(Field(fields, 5), m_DataInt[Slot::SCALE]);
}

void GameEventScriptCommandData::SetTalk(const std::vector<std::string>& fields) {
    using Slot = Define::eComTalk;
    m_DataInt[Slot::TEXT_SPEED] = ParseInt(Field(fields, 2), 0);
    // Speakers are joined by '&' and fill consecutive slots; those after the third are dropped.
    std::vector<std::string> speakers = Split(Field(fields, 3), '&');
    for (size_t i = 0; i < std::min<size_t>(speakers.size(), 3); ++i)
        m_DataInt[Slot::CHARA_DATA_NO_1 + i] = ParseInt(GetCharaID(speakers[i]), 0);
    m_DataInt[Slot::SIZE] = ParseInt(Field(fields, 4), 0);
    if (fields.size() > 5) m_ValiableArray = Split(fields[5], '/');
    m_DataInt[Slot::LINE] = ParseInt(Field(fields, 6), 0);
}

void GameEventScriptCommandData::SetAction(const std::vector<std::string>& fields) {
    using Slot = Define::eCharaAction;
    m_DataInt[Slot::CHARA_DATA_NO] = ParseInt(GetCharaID(Field(fields, 1)), 0);
    // A number is shifted to keep it apart from table positions: 3 becomes 10003. A name is looked
    // up in capitals but stored as written, so one that the table lacks gives -1 and can still be
    // read from the text.
    auto set = [&](size_t field, int32_t slot, Define::Names names, std::string& text) {
        if (auto number = ParseInt(Field(fields, field)))
            m_DataInt[slot] = *number + Define::SPINE_DIRECT_REF_CODE;
        else
            m_DataInt[slot] = Define::Find(names, ToUpper(text = Field(fields, field)));
    };
    set(2, Slot::FACE, Define::m_CharaFaceType, m_DataString);
    set(3, Slot::MOTION, Define::m_CharaActionType, m_DataString2);
    if (!ParseInt(Field(fields, 4))) m_DataString3 = Field(fields, 4);
}

// Brings long numeric ids to two digits plus at least five: "CH01000023" and "CH0100023" both give
// "0100023". Short ids and names such as "boss" are not padded.
std::string GameEventScriptCommandData::GetCharaID(const std::string& text) {
    std::string id = Contains(text, "CH") ? SubUnits(text, 2) : text;
    if (id.size() < 5 || !ParseInt(id)) return id;
    return ToTextPadded(ParseInt(id.substr(0, 2), -1), 2) + ToTextPadded(ParseInt(id.substr(2), -1), 5);
}
int32_t GameEventScriptCommandData::GetSystemSeID(const std::string& name) {
    return name == "CHAPTER_TITLE" ? CHAPTER_TITLE_SE : Define::Find(Define::m_SetSeSystemItem, name);
}

// A name whose place is absent from the text becomes the talk's option, the last one winning. With
// "{0},{1}" and USER_NAME/USER_MONEY/UP there is no "{2}", so the option is UP. An unknown name
// that has a place leaves it standing.
std::string GameEventScriptCommandData::SetValiable(std::string text) {
    m_TalkOption.clear();
    for (size_t i = 0; i < m_ValiableArray.size(); ++i) {
        const std::string& name = m_ValiableArray[i];
        std::string place = "{" + ToText(static_cast<int32_t>(i)) + "}";
        if (!Contains(text, place))
            m_TalkOption = name;
        else if (name == "USER_NAME")
            text = Replace(text, place, GameUser::m_UserName);
        else if (name == "USER_MONEY")
            text = Replace(text, place, ToText(GameUser::m_Money));
        else if (name == "USER_LEVEL")
            text = Replace(text, place, ToText(GameUser::m_UserLevel));
    }
    return text;
}

// The mask has one character per UTF-16 unit: a dot for emphasis, a wide blank elsewhere, and line
// breaks kept so that it lines up with the text.
void GameEventScriptCommandData::SetMainText(const std::string& text) {
    constexpr char16_t DOT = u'・', BLANK = u'　';
    m_MainText = text;
    std::u16string mask = ToUtf16(text);
    // The text's own dots must go first, or they would pass for emphasis at the end.
    std::replace(mask.begin(), mask.end(), DOT, BLANK);
    for (const std::string& emphasised : m_EmphasisList) {
        std::u16string word = ToUtf16(emphasised);
        if (word.empty()) continue;
        for (size_t at = 0; (at = mask.find(word, at)) != std::u16string::npos; at += word.size())
            std::fill_n(mask.begin() + at, word.size(), DOT);
    }
    for (char16_t& unit : mask)
        if (unit != DOT && unit != u'\n') unit = BLANK;
    m_EmphasisText = FromUtf16(mask);
}

// --- The whole script

namespace {
// Takes \n, \r or \r\n as a line end. Blank lines are returned, but a line end that closes the
// text adds no further line. It only views the text, which must outlive it.
class LineReader {
public:
    explicit LineReader(std::string_view text) : m_Rest(text) {}
    bool Next(std::string& line) {
        if (m_Rest.empty()) return false;
        size_t end = std::min(m_Rest.find_first_of("\r\n"), m_Rest.size());
        line = m_Rest.substr(0, end);
        m_Rest.remove_prefix(std::min(end + (m_Rest.substr(end, 2) == "\r\n" ? 2 : 1), m_Rest.size()));
        return true;
    }

private:
    std::string_view m_Rest;
};

template <class List>
void AddOnce(List& list, const typename List::value_type& value) {
    if (std::find(list.begin(), list.end(), value) == list.end()) list.push_back(value);
}
}  // namespace

std::string GameEventScriptCommandList::GetEmphasis(std::string line, std::vector<std::string>& words) {
    constexpr std::string_view OPEN = "<Emphasis>", CLOSE = "</Emphasis>";
    size_t open = 0, close = 0;
    // A closing mark with no opening one before it stays in the text; an opening mark that is
    // never closed ends the search.
    while ((open = line.find(OPEN, open)) != std::string::npos &&
           (close = line.find(CLOSE, open)) != std::string::npos) {
        std::string word = line.substr(open + OPEN.size(), close - open - OPEN.size());
        line.replace(open, close + CLOSE.size() - open, word);
        open += word.size();
        if (!word.empty()) words.push_back(std::move(word));
    }
    return line;
}

void GameEventScriptCommandList::Reset() {
    m_DataList.clear(), m_TexBgList.clear(), m_VoiceCharaList.clear(), m_SelectInfo.clear();
    // Unused entries hold -1. The item list has another length and thus another type, so it is
    // filled apart.
    for (auto* list : {&m_TexCodeList, &m_TexCharaList, &m_TexFullList, &m_ModelTypeList}) list->fill(-1);
    m_TexItemList.fill(-1);
    m_TexCharaNum = m_TexItemNum = 0;
    m_MotionStop = false;
}

bool GameEventScriptCommandList::SetCommandList(const std::string& file) {
    Reset();
    // A script that breaks off leaves the commands read so far, so they are cleared again.
    if (!Read(file)) {
        Reset();
        return false;
    }
    ListResources();
    return true;
}

bool GameEventScriptCommandList::Read(const std::string& file) {
    LineReader reader(file);
    std::string line;
    // The first line is passed over; the second holds name, version and entry count.
    if (!reader.Next(line) || !reader.Next(line)) return false;
    std::vector<std::string> header = Split(line, ',');
    auto count = ParseInt(Field(header, 2));
    if (!count || *count < 0) return false;
    m_DataName = header[0];
    m_VersionNo = ParseInt(Field(header, 1), 0);

    // Text lines are not part of the count, but the choices and END_SELECT of a SET_SELECT are,
    // hence the extra ++entry in that branch.
    for (int32_t entry = 0; entry < *count; ++entry) {
        if (!reader.Next(line)) return false;
        GameEventScriptCommandData data(CommandMax());
        data.SetCommandData(line);
        bool talk = data.m_Command == eCommand::TALK;
        if (talk || data.m_Command == eCommand::MESSAGE || data.m_Command == eCommand::CENTER_MES) {
            std::string text;
            // The line count sits in a different slot for talks; the unary plus turns both
            // enumerators into int for the one expression. A count of 0 still takes one line.
            for (int32_t i = 0, lines = data[talk ? +Define::eComTalk::LINE : +Define::eComMessage::LINE];
                 i < std::max(lines, 1); ++i) {
                if (!reader.Next(line)) return false;
                text += (i ? "\n" : "") + GetEmphasis(line, data.m_EmphasisList);
            }
            // Variables go in before the mask is made, so that it matches the final text in
            // length.
            data.SetMainText(data.SetValiable(text));
        } else if (data.m_Command == eCommand::SET_SELECT) {
            GameEventScriptSelectInfo select;
            select.SetLimit(static_cast<float>(data[Define::eComSetSelect::TIME]));
            for (;;) {
                if (!reader.Next(line)) return false;
                bool end = Contains(line, "END_SELECT");
                if (!end && !Contains(line, "MESSAGE")) continue;
                ++entry;
                if (end) break;
                select.m_Point.push_back(ParseInt(Field(Split(line, ','), 1), -1));
                if (!reader.Next(line)) return false;
                select.m_SelectText.push_back(line);
            }
            m_SelectInfo[data[Define::eComSetSelect::ID]] = std::move(select);
        } else if (data.m_Command == eCommand::SPINE_MOTION_STOP) {
            m_MotionStop = true;
        }
        m_DataList.push_back(std::move(data));
    }
    return true;
}

void GameEventScriptCommandList::ListResources() {
    using Chara = Define::eComSetSpineChara;
    for (const GameEventScriptCommandData& data : m_DataList) switch (data.m_Command) {
            case eCommand::SET_TEX_BG:
                // The size is folded into the number, so one background in two sizes makes two
                // entries: number 5 at size 1 gives 10000005.
                AddOnce(m_TexBgList, data[Define::eComSetTexBg::BG_DATA_NO] +
                                         data[Define::eComSetTexBg::SIZE] * Define::LARGE_SIZE_BG_CODE);
                break;
            case eCommand::SET_TEX_ITEM: {
                auto end = m_TexItemList.begin() + m_TexItemNum;
                if (end != m_TexItemList.end() && std::find(m_TexItemList.begin(), end, data[0]) == end)
                    m_TexItemList[m_TexItemNum++] = data[0];
                break;
            }
            case eCommand::SET_TEX_CHARA:
            case eCommand::SET_MODEL_CHARA:
                // Characters beyond CHARA_TEX_MAX are dropped. The full number decides what is a
                // repeat, so one number under two codes takes two entries.
                if (m_TexCharaNum == Define::CHARA_TEX_MAX || IsListed(data[Chara::CHARA_FULL_NO])) break;
                m_TexCharaList[m_TexCharaNum] = data[Chara::CHARA_DATA_NO];
                m_TexCodeList[m_TexCharaNum] = data[Chara::CHARA_CODE_NO];
                m_TexFullList[m_TexCharaNum] = data[Chara::CHARA_FULL_NO];
                m_ModelTypeList[m_TexCharaNum++] = 1;
                break;
            case eCommand::SET_VOICE:
            case eCommand::SET_VOICE_CABA:
                AddOnce(m_VoiceCharaList, data.m_DataString2);
                break;
            default:
                break;
        }
}

bool GameEventScriptCommandList::IsListed(int32_t fullId) const {
    // Searching the filled part alone keeps the -1 of unused entries from matching.
    auto end = m_TexFullList.begin() + m_TexCharaNum;
    return std::find(m_TexFullList.begin(), end, fullId) != end;
}
GameEventScriptSelectInfo* GameEventScriptCommandList::Select(int32_t id) {
    auto found = m_SelectInfo.find(id);
    return found == m_SelectInfo.end() ? nullptr : &found->second;
}
