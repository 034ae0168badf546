#pragma once
#include "engine/base/Base.h"

// Which proxy the WebSocket connection uses: a fixed one, or that of the environment.
class Proxy {
public:
    ENUM(SettingType, Defaut, Manual, Env, System, Nothing);
    // The proxy for an address; false when it is reached directly.
    static bool isUseProxy(const std::string& url, std::string& proxyUri);
    static void GetSystemProxySetting();
    static void Reset();

    static inline SettingType setting = SettingType::Defaut;
    static inline std::string proxyHost, noProxy;  // noProxy: hosts, separated by commas

private:
    struct Choice {
        std::string address;
        std::vector<std::string> bypass;
    };
    static void Make(const std::string& address, const std::string& hosts);
    static inline std::optional<Choice> _proxy;
};
