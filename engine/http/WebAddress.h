#pragma once
#include <optional>
#include <string>

// An address as the connections read it. Whoever judges an address by its host reads it with this, too.
struct WebAddress {
    std::string scheme, host, port, target;  // IPv6 without its brackets; target: the path and what follows it

    static std::optional<WebAddress> Parse(const std::string& url);
    bool IsSecure() const { return scheme == "https" || scheme == "wss"; }
    bool IsThisMachine() const;
};
