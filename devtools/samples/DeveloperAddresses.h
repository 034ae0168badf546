#pragma once
#include "engine/base/Base.h"

// Where the samples of the network look. Each is a setting in the file "developer.json" of the player's folder; what it
// leaves empty lies on the server that the client was started with, and without one on none.
struct DeveloperAddresses {
    std::string Socket;  // a user's id is appended
    std::string FileVersion, Picture, Bundle;
    std::string ProxyCheck, Page;  // web pages
    void each(auto&& f) {
        f("Socket, FileVersion, Picture, Bundle, ProxyCheck, Page", Socket, FileVersion, Picture, Bundle, ProxyCheck,
          Page);
    }
    static const DeveloperAddresses& Get();
};
