#include <set>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "story/GameEventScriptCommandList.h"
#include "tools/content/Content.h"

// Story scripts (docs/stories.md): counts what the game's format wants counted and checks that every jump has its
// target.

namespace {
using Define = GameEventScriptDefine;
using eCommand = Define::eCommand;

std::string ReadScript(const std::string& file) {
    std::vector<std::string> lines = Split(ReadSource(file), '\n');
    auto isText = [&](size_t at) { return at < lines.size() && lines[at].starts_with("  "); };
    std::string script;
    int32_t entries = 0;
    for (size_t at = 0; at < lines.size(); ++at) {
        if (lines[at].empty() || lines[at][0] == '#') continue;
        auto fail = [&, number = at + 1](const std::string& why) {
            throw FormatError(file + ":" + ToText(static_cast<int32_t>(number)) + ": " + why);
        };
        std::vector<std::string> fields = Split(lines[at], ',');
        auto command = static_cast<eCommand>(Define::Find(Define::m_CommandList, fields[0]));
        if (command == eCommand::NONE) fail("there is no command \"" + fields[0] + "\"");
        bool talk = command == eCommand::TALK || command == eCommand::TALK_L || command == eCommand::TALK_R;
        std::string text;
        int32_t count = 0;
        for (; isText(at + 1); ++at, ++count) text += lines[at + 1].substr(2) + "\n";
        if (talk || command == eCommand::MESSAGE || command == eCommand::CENTER_MES) {
            if (!count) fail("its text is missing");
            // An answer of a choice has one line, and its number is its worth.
            size_t place = talk ? 6 : 2;
            if (fields.size() > place) fail("it has too many fields");
            fields.resize(place);
            fields.push_back(ToText(count));
        } else if (count) {
            fail("it has no text");
        }
        script += Join(fields, ",") + "\n" + text;
        ++entries;
    }
    return "story\n" + std::string(WithoutExtension(FileName(file))) + ",1," + ToText(entries) + "\n" + script;
}

// Whether the character that is shown speaking may have that name. The master data were read before.
bool IsCalled(int32_t model, int32_t person) {
    bool isKnown = false;
    for (int32_t i = 0; i < GameParam::m_ParamCharaMax; ++i) {
        const ParamChara& chara = GameParam::m_ParamChara[i];
        if (chara.GetSpineNo() != model) continue;
        if (chara.m_Param[ParamChara::PERSONAL_ID] == person) return true;
        isKnown = true;
    }
    return !isKnown;
}

void Check(const std::string& file, const std::string& script) {
    GameEventScriptCommandList list;
    auto must = [&](bool good, const std::string& why) {
        if (!good) throw FormatError(file + ": " + why);
    };
    must(list.SetCommandList(script), "it is not a whole script");
    must(!list.m_DataList.empty() && list.m_DataList.back().m_Command == eCommand::END, "END is missing at its end");
    std::set<std::pair<int32_t, int32_t>> answers;
    std::set<int32_t> places;
    for (auto& data : list.m_DataList) {
        using Talk = Define::eComTalk;
        if (data.m_Command == eCommand::TALK && data[Talk::PERSON_ID] > 0)
            must(IsCalled(data[Talk::CHARA_DATA_NO_1], data[Talk::PERSON_ID]),
                 "person " + ToText(data[Talk::PERSON_ID]) + " is not who says \"" + data.MainText() + "\"");
        if (data.m_Command == eCommand::JUMP_SELECT) answers.emplace(data[0], data[1]);
        if (data.m_Command == eCommand::FORCED_JUMP_PLACE) places.insert(data[0]);
    }
    for (auto& [id, select] : list.m_SelectInfo)
        for (int32_t answer = 0; answer < std::ssize(select.Text()); ++answer)
            must(answers.contains({id, answer}),
                 "answer " + ToText(answer) + " of choice " + ToText(id) + " leads nowhere");
    for (auto& data : list.m_DataList)
        if (data.m_Command == eCommand::FORCED_JUMP)
            must(places.contains(data[0]), "there is no place " + ToText(data[0]) + " to jump to");
}
}  // namespace

void PackStories(const std::string& from, const std::string& to) {
    for (auto& file : ListFiles(from)) {
        std::string script = ReadScript(file);
        Check(file, script);
        std::string name = GameEventScriptUtility::ConvEventNoToFileName(std::string(WithoutExtension(FileName(file))));
        if (name.empty()) throw FormatError(file + ": a script is named by its number");
        WriteData(std::string(FolderOf(to)), "Event/" + name, ByteView(script));
    }
}
