#include "net/web/Proxy.h"

#include <cstdlib>

#include "engine/base/Text.h"
#include "engine/http/WebAddress.h"

namespace {
std::string Environment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

bool Matches(std::string_view host, std::string_view entry) {
    if (entry == "*") return true;
    while (entry.starts_with('*') || entry.starts_with('.')) entry.remove_prefix(1);
    if (entry.empty() || !host.ends_with(entry)) return false;
    return host.size() == entry.size() || host[host.size() - entry.size() - 1] == '.';
}
}  // namespace

void Proxy::Reset() {
    _proxy.reset();
    setting = SettingType::Defaut;
    proxyHost.clear();
    noProxy.clear();
}

void Proxy::Make(const std::string& address, const std::string& hosts) {
    _proxy = Choice{address, {}};
    for (size_t at = 0; at < hosts.size();) {
        size_t end = std::min(hosts.find(',', at), hosts.size());
        if (std::string host = Trim(hosts.substr(at, end - at)); !host.empty()) _proxy->bypass.push_back(host);
        at = end + 1;
    }
}

void Proxy::GetSystemProxySetting() {
    std::string address = Environment("http_proxy");
    if (!address.empty()) Make(address, Environment("no_proxy"));
}

bool Proxy::isUseProxy(const std::string& url, std::string& proxyUri) {
    proxyUri.clear();
    if (setting == SettingType::Nothing) return false;
    if (setting == SettingType::System) {
        GetSystemProxySetting();
    } else {
        if (setting != SettingType::Env && !_proxy && !proxyHost.empty()) Make(proxyHost, noProxy);
        if (setting != SettingType::Manual && !_proxy) {
            if (std::string address = Environment("HTTP_PROXY"); !address.empty())
                Make(address, Environment("NO_PROXY"));
            if (setting != SettingType::Env && !_proxy) GetSystemProxySetting();
        }
    }
    if (!_proxy) {
        setting = SettingType::Nothing;
        return false;
    }
    const auto address = WebAddress::Parse(url);
    if (!address || address->IsThisMachine() || !Contains(address->host, ".") ||
        std::ranges::any_of(_proxy->bypass, [&](auto& entry) { return Matches(address->host, entry); }))
        return false;
    proxyUri = _proxy->address;
    return true;
}
