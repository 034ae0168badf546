#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "story/TutoPlayMain.h"
#include "tools/content/Content.h"

// Tutorial scripts (docs/tutorials.md): one command a line, its texts behind commas.

namespace {
constexpr size_t FIELDS = 1 + TutoPlayMain::COMMAND_PARAM_NUM;
constexpr const char* MESSAGES = "master/messages/msg_tutorial_jp.txt";

std::string ReadScript(const std::string& file, const std::string& messages) {
    std::string script;
    int32_t count = 0, number = 0;
    for (auto& line : Split(ReadSource(file), '\n')) {
        ++number;
        if (line.empty() || line[0] == '#') continue;
        auto fail = [&](const std::string& why) { throw FormatError(file + ":" + ToText(number) + ": " + why); };
        auto add = [&](std::vector<std::string> fields) {
            fields.resize(FIELDS);
            script += Join(fields, ",") + '\0';
            ++count;
        };
        auto fields = Split(line, ',');
        // What follows stands at that place, whatever comes before it.
        if (line.starts_with("at ")) {
            int32_t place = ParseInt(line.substr(3), -1);
            if (place < count) fail("there are " + ToText(count) + " commands already");
            while (count < place) add({"HideArrow"});
            continue;
        }
        if (fields.size() > FIELDS) fail("it has too many fields");
        add(fields);
        auto read = TutoPlayMain::ReadScript(ByteView(script));
        if (static_cast<int32_t>(read.size()) != count || !read.back().m_Operation) fail("nobody can play that");
        auto& command = read.back();
        bool message = command.m_CommandName == "SetMessage", window = command.m_CommandName == "DispWindow";
        if ((message || window) && !Contains("\n" + messages, "\n" + command.m_Param[message ? 1 : 0] + ": "))
            fail("there is no such text in " + std::string(MESSAGES));
    }
    return script;
}
}  // namespace

void PackTutorials(const std::string& from, const std::string& to) {
    const std::string messages = ReadSource(JoinPath(std::string(FolderOf(from)), MESSAGES));
    for (auto& file : ListFiles(from))
        WriteData(std::string(FolderOf(to)), "Param/" + std::string(WithoutExtension(FileName(file))) + ".bytes",
                  ByteView(ReadScript(file, messages)));
}
