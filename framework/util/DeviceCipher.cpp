/*
 * Binds a text to the unique id of the device, which serves as the password. A mark in front tells
 * enciphered texts from clear ones on the way back.
 */
#include "framework/util/DeviceCipher.h"

#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "framework/util/Cipher.h"

std::string DeviceCipher::Encipher(std::string_view text) {
    // An empty text gets no mark, so Decipher returns it unchanged.
    if (text.empty()) return "";
    return std::string(VERSION) + CipherRijndael(DeviceInfo::UniqueId(), Salt).EncryptToBase64(text);
}

std::string DeviceCipher::Decipher(std::string_view text) {
    if (!text.starts_with(VERSION)) return std::string(text);
    try {
        return CipherRijndael(DeviceInfo::UniqueId(), Salt).DecryptFromBase64(text.substr(VERSION.size()));
    } catch (const std::runtime_error&) {
        LogWarning("the stored device identity cannot be read on this device");
        return "";
    }
}
