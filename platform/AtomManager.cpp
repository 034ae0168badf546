#include "platform/AtomManager.h"

#include "engine/base/Preferences.h"
#include "engine/base/Text.h"

namespace {
constexpr const char* KEY = "AtomScheme";
std::vector<std::string> Stored() {
    std::vector<std::string> links;
    for (auto& link : Split(AppPreferences().Text(KEY), ';'))
        if (!link.empty()) links.emplace_back(link);
    return links;
}
void Store(const std::vector<std::string>& links) {
    std::string text;
    for (auto& link : links) text += (text.empty() ? "" : ";") + link;
    AppPreferences().SetText(KEY, text);
}
}  // namespace

AtomManager* AtomManager::Instance() {
    static auto* manager = new AtomManager;
    return manager;
}
std::string AtomManager::GetURLScheme() const {
    auto links = Stored();
    return links.empty() ? "" : links.front();
}
int32_t AtomManager::GetURLSchemeNum() const { return static_cast<int32_t>(Stored().size()); }
void AtomManager::AddURLScheme(const std::string& urlScheme) {
    if (!urlScheme.starts_with("qeld.atom:") || urlScheme.find(';') != std::string::npos) return;
    auto links = Stored();
    links.push_back(urlScheme);
    Store(links);
}
void AtomManager::EraseURLScheme(const std::string& urlScheme) {
    auto links = Stored();
    if (std::erase(links, urlScheme) > 0) Store(links);
}
void AtomManager::ClearStoredURLScheme() { Store({}); }
