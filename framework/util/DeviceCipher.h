#pragma once
#include <string>
#include <string_view>

// Enciphers what identifies this installation, so that a copy is of no use on another device.
class DeviceCipher {
public:
    static constexpr std::string_view VERSION = "V02:";
    static inline std::string Salt = "qeldclientdevice";  // a build setting

    static std::string Encipher(std::string_view text);
    static std::string Decipher(
        std::string_view text);  // a text without the mark is a clear one; "" = not readable here
};
