/*
 * Writes a tab-separated list of layout parts that screens tried to use but that were not found.
 * NotFound remembers the latest failed search, and Lost turns it into a line of the file once
 * something was really sent to that part. Allow takes names out of the report. With an empty
 * s_File nothing is remembered or written.
 */
#include "framework/layout/MissingParts.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <memory>
#include <set>

#include "engine/base/Text.h"
#include "framework/layout/LayoutUGUIRuntime.h"

std::string MissingParts::s_File;

namespace {
struct Part {
    std::string path, kind, name, parent, parent2;
};
// References to heap objects that are not deleted, so no destructor runs at exit while late calls
// may still use them.
auto& g_Last = *new Part;
auto& g_Allowed = *new std::set<std::pair<std::string, std::string>>;

// Who asked the elements of screens for it: "QuestSelectPanelForm::Fill".
std::string Caller() {
    void* frames[24];
    const int count = backtrace(frames, std::size(frames));
    // Starts at 2 to pass over the innermost frames, this function and the one that called it.
    for (int i = 2; i < count; ++i) {
        Dl_info info;
        if (!dladdr(frames[i], &info) || !info.dli_sname) continue;  // a function of one file only
        int failed = 0;
        // __cxa_demangle returns memory from malloc, so it has to go back through free, not
        // delete.
        const std::unique_ptr<char, decltype(&std::free)> plain(
            abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &failed), &std::free);
        if (failed) continue;
        std::string_view name = plain.get();
        // Cuts off the parameters: "QuestSelectPanelForm::Fill(int)" becomes
        // "QuestSelectPanelForm::Fill".
        name = name.substr(0, name.find('('));
        // The type may also follow a space, because the demangled name of a template function
        // begins with its return type.
        auto is = [&](std::string_view type) {
            return name.starts_with(type) || Contains(name, " " + std::string(type));
        };
        // Helpers that merely pass the call on are skipped; the first frame outside them is the
        // answer.
        if (!is("MissingParts::") && !is("GameUiObject::") && !is("UiMenuBase::") && !is("LayoutUGUIUtility::") &&
            !is("UiTexture::") && !is("UiDLTexture") && !is("std::"))
            return std::string(name);
    }
    return {};
}
}  // namespace

void MissingParts::NotFound(const std::string& layoutPath, const std::string& kind, const std::string& name,
                            const std::string& parent, const std::string& parent2) {
    // Each search that fails replaces the one before, so Lost must follow its own NotFound
    // directly.
    if (!s_File.empty()) g_Last = {layoutPath, kind, name, parent, parent2};
}
void MissingParts::NotFound(const SceneObject* object, const std::string& kind, const std::string& name,
                            const std::string& parent, const std::string& parent2) {
    if (s_File.empty()) return;
    auto* runtime = object ? object->GetAbove<LayoutUGUIRuntime>() : nullptr;
    NotFound(runtime && runtime->m_layout ? runtime->m_layout->m_SourcePath : std::string(), kind, name, parent,
             parent2);
}

void MissingParts::Lost() {
    // Taking the part out empties g_Last, so a second Lost without a new NotFound does nothing.
    const Part part = std::exchange(g_Last, {});
    if (s_File.empty() || part.path.empty()) return;
    // A suffix is ignored for the allowed names: "Icon (2)" is looked up as "Icon".
    if (g_Allowed.contains({part.path, part.name.substr(0, part.name.find(" ("))})) return;
    static auto& known = *new std::set<std::string>;
    const std::string line = Join({part.path, part.kind, part.name, part.parent, part.parent2}, "\t");
    // The caller is not part of the key: a part is noted once a run, with whoever lost it first.
    if (!known.insert(line).second) return;
    const std::string noted = line + "\t" + Caller() + "\n";
    // Opened for appending and closed again for each entry, so earlier lines stay and each new one
    // is flushed at once.
    if (auto* file = std::fopen(s_File.c_str(), "ab")) {
        std::fwrite(noted.data(), 1, noted.size(), file);
        std::fclose(file);
    }
}

void MissingParts::Allow(const std::string& layoutPath, const std::vector<std::string>& names) {
    for (auto& name : names) g_Allowed.emplace(layoutPath, name);
}
