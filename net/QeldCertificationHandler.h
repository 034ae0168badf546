#pragma once
#include "engine/base/Base.h"

// The keys that the game's servers may have. While there are any, no connection is made to a server with another one;
// the ordinary checks of its certificate hold as well.
class QeldCertificationHandler {
public:
    // RSA keys in DER form as hexadecimal digits; a setting of the build.
    static void SetPubKeys(const std::vector<std::string>& keys);
    static const std::vector<std::string>& PubKeys();
};
