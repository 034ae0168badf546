#pragma once
#include <filesystem>
#include <map>

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "tools/content/Content.h"

// What has been drawn before from the same sources by the same tool stays as it is.
class Stamps {
public:
    // The program's file changes with everything that it is linked to, its sources only with what it draws.
    Stamps(std::string file, const std::string& tool) : m_File(std::move(file)), m_Tool(Sources(tool)) {
        const std::string engine = JoinPath(ProgramFolder(), "libengine.so");
        for (const std::string& part : {engine, std::string(m_Tool.empty() ? "/proc/self/exe" : "")})
            if (FileExists(part)) m_Tool += ToHex(Md5(ReadFile(part).ValueOr({})));
        const std::string before = ReadTextFile(m_File).ValueOr("");
        for (auto line : Lines(before))
            if (auto words = Split(line, ' '); words.size() == 2) m_Before[words[0]] = words[1];
    }
    bool IsNew(const std::string& name, const std::string& sources) {
        const std::string all = m_Tool + sources;
        return m_Before[name] != (m_Now[name] = ToHex(Md5(ByteView(all))));
    }
    bool Has(const std::string& name) const { return m_Now.contains(name); }
    void Keep() const {
        std::string text;
        for (auto& [name, stamp] : m_Now) text += name + " " + stamp + "\n";
        WriteResult(m_File, text);
    }
    static std::string Sources(const std::string& folder) {
        std::string all;
        for (auto& file : ListFiles(folder)) all += file.substr(folder.size()) + "\n" + ReadSource(file);
        return all;
    }

private:
    static std::string ProgramFolder() {
        std::error_code failed;
        return std::filesystem::read_symlink("/proc/self/exe", failed).parent_path().string();
    }
    std::string m_File, m_Tool;
    std::map<std::string, std::string> m_Before, m_Now;
};
