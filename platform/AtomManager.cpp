#include "platform/AtomManager.h"

#include <algorithm>

#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/ScenePlayer.h"

namespace {
std::vector<std::string> Links(const std::string& text, const std::string& delimiter) {
    std::vector<std::string> links;
    for (auto& link : Split(text, delimiter[0]))
        if (!link.empty()) links.emplace_back(link);
    return links;
}
// Any program can start the game with any text.
bool IsOwn(const std::string& link, const std::string& scheme, const std::string& delimiter) {
    return link.starts_with(scheme + ":") && link.find(delimiter) == std::string::npos &&
           std::ranges::all_of(link, [](char c) { return static_cast<unsigned char>(c) > ' '; });
}
}  // namespace

std::string AtomHandler::GetURLSchemeList(const std::string& key) { return AppPreferences().Text(key); }
void AtomHandler::SetURLSchemeList(const std::string& key, const std::string& text) {
    AppPreferences().SetText(key, text);
}

bool AtomHandler::AnalyzeCustomScheme() {
    using P = AppPreference;
    std::string link = Application::Option("url");
    Application::SetOption("url", "");
    if (IsOwn(link, P::s_CustomScheme, P::s_Delimiter)) {
        std::string list = GetURLSchemeList(P::s_PrefsKey);
        SetURLSchemeList(P::s_PrefsKey, list.empty() ? link : list + P::s_Delimiter + link);
    } else if (!link.empty()) {
        LogWarning("the address that launched the game is not one of its own");
    }
    return s_Ready = true;
}

AtomManager::AtomManager()
    : m_Mode({{"None"},
              {"Init",
               [this] {
                   AtomHandler::s_Ready = false;
                   AppPreference::AtomDefinition_setCustomScheme(CustomScheme());
                   AppPreference::AtomDefinition_setPrefsKeyCustomScheme(PrefsKeyCustomScheme());
                   AppPreference::AtomDefinition_setCustomSchemeDelimiter(CustomSchemeDelimiter());
               },
               [this] {
                   LogInfo("looks for a link that launched the game");
                   if (AtomHandler::AnalyzeCustomScheme()) m_Mode.set(State::WaitAnalyze);
               }},
              {"WaitAnalyze",
               {},
               [this] {
                   LogInfo("waits for the link that launched the game");
                   if (AtomHandler::IsReady()) m_Mode.set(State::SendURLScheme);
               }},
              {"SendURLScheme"}}) {}

void AtomManager::Start() {
    m_Mode.enabledChangeStateLog = true;
    m_Mode.set(State::Init);
}
void AtomManager::OnPause(bool paused) {
    if (!paused && !IsRequestBusy()) m_Mode.set(State::Init);
}

std::vector<std::string> AtomManager::Stored() const {
    return Links(AtomHandler::GetURLSchemeList(PrefsKeyCustomScheme()), CustomSchemeDelimiter());
}
void AtomManager::Store(const std::vector<std::string>& links) {
    std::string text;
    for (auto& link : links) text += (text.empty() ? "" : CustomSchemeDelimiter()) + link;
    AtomHandler::SetURLSchemeList(PrefsKeyCustomScheme(), text);
}
std::string AtomManager::GetURLScheme() const {
    auto links = Stored();
    return links.empty() ? "" : links.front();
}
int32_t AtomManager::GetURLSchemeNum() const { return static_cast<int32_t>(Stored().size()); }
void AtomManager::AddURLScheme(const std::string& urlScheme) {
    if (!IsOwn(urlScheme, CustomScheme(), CustomSchemeDelimiter())) return;
    auto links = Stored();
    links.push_back(urlScheme);
    Store(links);
}
void AtomManager::EraseURLScheme(const std::string& urlScheme) {
    auto links = Stored();
    if (std::erase(links, urlScheme) > 0) Store(links);
}
void AtomManager::ClearStoredURLScheme() { Store({}); }

bool AtomManagerQeld::AtomReward(const std::string& urlScheme, std::function<void(bool)> resultCallback) {
    url = urlScheme;
    m_ResultCallback = std::move(resultCallback);
    return false;
}

void AtomManagerApp::EraseNotAtomURLScheme() {
    auto links = Stored();
    std::erase_if(links, [&](auto& link) { return link.find(CustomScheme()) == std::string::npos; });
    Store(links);
}
std::string AtomManagerApp::GetURLSchemeByKeyword(const std::string& prefix) const {
    auto links = Stored();
    auto found =
        std::find_if(links.rbegin(), links.rend(), [&](auto& link) { return link.find(prefix) != std::string::npos; });
    return found == links.rend() ? "" : *found;
}

void AtomInitializer::Awake() {
    SceneObject* object = ScenePlayer::Find(gameObjectName);
    if (!object) object = SceneObject::Create(gameObjectName, Owner()->Parent());
    if (classNameManager == "AtomManagerQeld" && !object->Get<AtomManagerQeld>()) object->Add<AtomManagerQeld>();
    Owner()->Destroy();
}
