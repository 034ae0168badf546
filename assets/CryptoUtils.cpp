#include "assets/CryptoUtils.h"

#include "data/DataKeys.h"
#include "data/GameDefine.h"
#include "engine/base/Codec.h"
#include "framework/sys/SystemManager.h"

constexpr std::string_view CryptoUtils::AesKey = DATA_AES_KEY;

Result<Bytes> CryptoUtils::GetByteData(ByteView data) {
    if (!SystemManager::BinaryEncryptFg) return Inflate(data);
    auto secret = FromBase64(data.Text());
    auto key = FromBase64(AesKey);
    auto vector = FromBase64(GameDefine::AesIv());
    for (auto* part : {&secret, &key, &vector})
        if (!*part) return Failure{part->Error()};
    auto plain = AesDecrypt(*secret, *key, *vector);
    if (!plain) return Failure{plain.Error()};
    return Inflate(*plain);
}

Result<std::string> CryptoUtils::GetStringData(ByteView data) {
    auto bytes = GetByteData(data);
    if (!bytes) return Failure{bytes.Error()};
    return std::string(ByteView(*bytes).Text());
}

Result<std::string> CryptoUtils::Encrypt(ByteView data, std::string_view iv) {
    auto key = FromBase64(AesKey), vector = FromBase64(iv);
    if (!key) return Failure{key.Error()};
    if (!vector) return Failure{vector.Error()};
    auto secret = AesEncrypt(data, *key, *vector);
    if (!secret) return Failure{secret.Error()};
    return ToBase64(*secret);
}
