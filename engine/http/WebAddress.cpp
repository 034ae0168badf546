#include "engine/http/WebAddress.h"

#include <arpa/inet.h>
#include <curl/curl.h>

#include <memory>

#include "engine/base/Text.h"

std::optional<WebAddress> WebAddress::Parse(const std::string& url) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), CURLU_NON_SUPPORT_SCHEME)) return {};
    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        curl_url_get(parts.get(), which, &text, 0);
        const std::unique_ptr<char, decltype(&curl_free)> kept(text, curl_free);
        return std::string(text ? text : "");
    };
    WebAddress address{part(CURLUPART_SCHEME), ToLower(part(CURLUPART_HOST)), part(CURLUPART_PORT),
                       part(CURLUPART_PATH)};
    if (address.host.starts_with('[')) address.host = address.host.substr(1, address.host.size() - 2);
    if (address.port.empty()) address.port = address.IsSecure() ? "443" : "80";
    if (const std::string query = part(CURLUPART_QUERY); !query.empty()) address.target += "?" + query;
    return address;
}

bool WebAddress::IsThisMachine() const {
    in_addr number{};
    return host == "localhost" || host == "::1" ||
           (inet_pton(AF_INET, host.c_str(), &number) == 1 && ntohl(number.s_addr) >> 24 == 127);
}
