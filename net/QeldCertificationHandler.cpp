#include "net/QeldCertificationHandler.h"

#include "engine/http/HttpClient.h"
#include "net/web/IWebRequest.h"

namespace {
std::vector<std::string>& Keys() {
    static auto* keys = new std::vector<std::string>;
    return *keys;
}
}  // namespace

const std::vector<std::string>& QeldCertificationHandler::PubKeys() { return Keys(); }
void QeldCertificationHandler::SetPubKeys(const std::vector<std::string>& keys) {
    Keys() = keys;
    auto& pins = WebRequestEngine::Pins;
    pins.clear();
    for (auto& key : keys) {
        pins.push_back(HttpPin(key));
        // A key that cannot be read must not open the door to all.
        if (pins.back().empty()) LogError("a pinned key cannot be read"), pins.back() = "sha256//";
    }
}
